/*
 * Keeps a customer waiting while the display takes her payment, and tells its owner when to see
 * how that went. Mounting starts two sources side by side: reports from the display, which are
 * merged into the state, and a repeating timer that calls onEnded even if no report arrives. Once
 * a report says that the payment is called off, two more timers run one after the other, the first
 * to the silent state, the second to onLeave. The outcomes leave through callbacks in the props.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { followHostPayment, type HostProgress } from '@/features/payments/displays/hostPayment';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { textsOf } from '@/foundation/texts/Localization';
import { tender } from '@/foundation/texts/tender';
import type { Collector } from '@/models/orders/Collector';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(kioskOrder, tender);

interface Props {
  collector: Collector;
  order: Order;
  /** Asks for the payment back; the display stops its terminal first. */
  onPressCancel: () => void;
  /** The display does not answer: only the cashier can find out what has been paid there. */
  onLeave: () => void;
  /** It has ended there, or may have. */
  onEnded: (wantsCash: boolean) => void;
}

/** The live request may not be heard for a while; the order itself says the same. */
const LOOK_AGAIN_MS = 15_000;
/** So long the display may take to stop its terminal. */
const STOP_MS = 15_000;
/** For whoever reads where to ask. */
const LEAVE_MS = 30_000;

/**
 * isSilent belongs to the screen: noteSilence sets it, nothing takes it back, and merging a report
 * leaves it as it is.
 */
interface State extends HostProgress {
  isSilent: boolean;
}

const styles = (colors: Palette) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 28, textAlign: 'center', color: colors.primaryText },
  text: { maxWidth: 440, fontFamily: FontFamily.regular, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  number: {
    alignItems: 'center',
    paddingHorizontal: 20,
    paddingVertical: 12,
    backgroundColor: colors.primaryContent,
    borderRadius: 12,
  },
  label_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  number_text: { fontFamily: FontFamily.black, fontSize: 40, color: colors.primaryText },
  cancel: { width: '100%', maxWidth: 440, height: 72 },
  cancel_surface: { height: 72, borderRadius: 8 },
  cancel_text: { fontSize: 22 },
});

/** What a kiosk shows while its customer pays at the display beside it. */
class ServicePaymentActionWaitingKioskComponent extends ManagedComponent<Props, State> {
  override state: State = { status: 'pending', isSilent: false };
  /**
   * Does nothing until mounting replaces it, so unmounting can call it without a check.
   */
  private stop = () => {};

  override componentDidMount() {
    this.stop = followHostPayment(this.props.collector, {
      onProgress: this.handleOnProgress,
      onCompleted: (_, wantsCash) => this.props.onEnded(wantsCash),
    });
    this.lookAgain();
  }

  override componentWillUnmount() {
    this.stop();
    super.componentWillUnmount();
  }

  /** She is still there, though she touches another screen. */
  private handleOnProgress = (progress: HostProgress) => {
    WorkstationManager.getInstance().touchSession();
    // Only the change to called off starts the wait, judged against the state before this report
    // is merged; a later report that repeats it starts no second timer.
    if (progress.isCalledOff && !this.state.isCalledOff) this.later(STOP_MS, this.noteSilence);
    this.setState(progress);
  };

  /**
   * Reached 15 s after the calling off was reported. The customer then gets a button to leave by,
   * and after another 30 s, 45 s in all, onLeave is called without her.
   */
  private noteSilence = () => {
    this.setState({ isSilent: true });
    this.later(LEAVE_MS, this.props.onLeave);
  };

  /**
   * Calls at 15 s, 30 s, 45 s and so on, because each round arms the next. The owner must
   * therefore bear onEnded while nothing has ended yet; false, since nobody has asked to pay cash.
   */
  private lookAgain = () =>
    this.later(LOOK_AGAIN_MS, () => {
      this.props.onEnded(false);
      this.lookAgain();
    });

  override render() {
    const { order, onPressCancel, onLeave } = this.props;
    // Between calling off and silence there is no button, so a cancellation under way cannot be
    // asked for twice. When it returns, it leads to onLeave instead of onPressCancel.
    const { isCalledOff, isSilent } = this.state;
    const title = isCalledOff ? texts.kiosk_stopping : texts.kiosk_pay_at_display;
    return (
      <View style={this.styles.page} testID="kiosk-waiting">
        {isCalledOff ? (
          <ActivityIndicator size="large" color={this.colors.primaryAccent} />
        ) : (
          <Icon name="credit-card-wireless-outline" size={160} color={this.colors.secondaryAccent} />
        )}
        <Text style={this.styles.title} accessibilityRole="header" aria-live="polite">
          {isSilent ? texts.tender_customer_checked : title}
        </Text>
        {isSilent && <Text style={this.styles.text}>{texts.tender_customer_checked_number}</Text>}
        <View style={this.styles.number}>
          <Text style={this.styles.label_text}>{texts.kiosk_number}</Text>
          <Text style={this.styles.number_text}>{order.sequence ?? order.id}</Text>
        </View>
        {(!isCalledOff || isSilent) && (
          <ButtonComponent
            title={isSilent ? texts.word_done : texts.word_back}
            inverse
            onPress={isSilent ? onLeave : onPressCancel}
            style={this.styles.cancel}
            buttonStyle={this.styles.cancel_surface}
            textStyle={this.styles.cancel_text}
            testID="kiosk-waiting-cancel"
          />
        )}
      </View>
    );
  }
}

export default withAppearance(ServicePaymentActionWaitingKioskComponent, styles);
