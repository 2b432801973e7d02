/*
 * A bottom sheet that asks which terminal, customer display or payment device should take a card.
 * present collects the candidates and lets offer decide: if the matter is settled, onPress is
 * called straight away and no sheet opens; otherwise the candidates go into state and the sheet
 * appears. Pressing a row calls onPress with details and closes the sheet. While mounted, the
 * component also follows terminal changes, so an open sheet stays current.
 */
import { ScrollView, Text } from 'react-native';
import type { PaymentDeviceRecord } from '@/api/displays';
import { readDefaultTerminalId } from '@/features/checkout/charge/defaultTerminal';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { canAddTerminals } from './merchantRights';
import { describeTerminal, filterFor, offer, type TerminalBehavior } from './terminalChoice';

const texts = textsOf(terminalSettings);

/**
 * Derived from the method itself, so it follows any change to what that method returns, null
 * included.
 */
type BoundDisplay = Awaited<ReturnType<ApplicationManager['getCustomerDisplayBinded']>>;

/** Which kind of thing was chosen. */
interface TerminalDetails {
  /**
   * Null when a display or a payment device was chosen; the matching field below then says which
   * one.
   */
  terminal: ProcessorTerminal | null;
  customerDisplay?: NonNullable<BoundDisplay>;
  paymentDevice?: PaymentDeviceRecord;
}

interface TerminalSelectorProps {
  /**
   * Passed to offer and filterFor, which pick the suitable terminals. The value 'only-online' also
   * hides the button for adding one.
   */
  behavior?: TerminalBehavior;
  /**
   * The details are given when a row was pressed and left out when the answer came without a
   * question, so callers have to cope without them.
   */
  onPress: (terminal: ProcessorTerminal | null, details?: TerminalDetails) => void;
  includeCustomerDisplays?: boolean;
  includePaymentDevices?: boolean;
  /**
   * Needed for the button that adds a terminal; without it navigate receives null.
   */
  navigation?: Navigation;
  testID: string;
}

interface Offered {
  terminals: ProcessorTerminal[];
  customerDisplay: BoundDisplay;
  paymentDevices: PaymentDeviceRecord[];
}

/**
 * Serves both as the first state and as the answer of findOthers when other devices are out of the
 * question. It is one shared object, so it must not be changed in place.
 */
const NOTHING: Offered = { terminals: [], customerDisplay: null, paymentDevices: [] };
/** These take the cards themselves. */
const TAKING: readonly ApplicationFocus[] = [ApplicationFocus.CUSTOMER_DISPLAY, ApplicationFocus.PAYMENT];

const app = () => ApplicationManager.getInstance();

const styles = (colors: Palette) => ({
  content: { paddingBottom: 24 },
  title: { padding: 24, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  row: { paddingHorizontal: 24 },
  button: { marginHorizontal: 24, marginTop: 16 },
});

/** Chooses a card terminal, or whatever else could take the card. Where there is no question it answers at once. */
class TerminalListSelectorComponent extends SheetComponent<TerminalSelectorProps, void, Offered> {
  override state = NOTHING;
  /**
   * Number of the newest call to present. It is kept outside state because a change to it needs no
   * redraw.
   */
  private latest = 0;

  override componentDidMount() {
    // One that was added or taken away while the sheet is open.
    this.listen(EventType.TERMINAL_CHANGED, ({ action, terminal }) =>
      this.setState(({ terminals }) => {
        // Taking the old entry out first means that an update replaces a terminal instead of
        // doubling it. With ids 3 and 4, an update of 3 gives 4, 3 before filterFor runs, and a
        // deletion of 3 leaves 4.
        const others = terminals.filter(({ id }) => id !== terminal.id);
        return { terminals: action === 'delete' ? others : filterFor(this.props.behavior, [...others, terminal]) };
      }),
    );
  }

  /** Of two presses the later one counts. */
  override async present() {
    const { behavior, onPress } = this.props;
    // Each call takes the next number. If a second press raises latest from 1 to 2 while the first
    // still waits, the first finds 1 against 2 and stops.
    const request = ++this.latest;
    // The three lookups run side by side. If one of them rejects, present rejects too and the
    // sheet stays closed.
    const [others, defaultId, bound] = await Promise.all([
      this.findOthers(),
      readDefaultTerminalId(),
      app().getBindedTerminal(),
    ]);
    // An overtaken call ends before it can call onPress or open the sheet, so one answer at most
    // comes from the two presses.
    if (request !== this.latest) return;
    // The decision is left to offer, which learns about other devices only as a yes or no. They
    // count here because they too give the user something to choose.
    const { terminals, isSettled } = offer({
      behavior,
      terminals: app().getTerminals(),
      boundId: bound?.id ?? null,
      defaultId,
      isRequired: app().getEntityOption()?.requiredTerminalCardPayment === true,
      hasOthers: !!others.customerDisplay || others.paymentDevices.length > 0,
    });
    if (isSettled) return onPress(terminals[0]);
    // The sheet opens in the callback of setState, so its first appearance already has the new
    // lists and not those of the previous opening.
    this.setState({ ...others, terminals }, () => super.present());
  }

  private async findOthers(): Promise<Omit<Offered, 'terminals'>> {
    // On a device that serves as customer display or payment device itself, no other device is
    // looked up.
    if (TAKING.includes(app().getApplicationFocus())) return NOTHING;
    const { includeCustomerDisplays, includePaymentDevices } = this.props;
    const businessId = app().getBusiness()?.id;
    const display = includeCustomerDisplays ? await app().getCustomerDisplayBinded() : null;
    // A display without an id counts as none. Payment devices belong to a business, so without a
    // current business the list stays empty even if the caller asked for them.
    return {
      customerDisplay: display?.id ? display : null,
      paymentDevices:
        includePaymentDevices && businessId ? await PaymentManager.getInstance().getPaymentDevices(businessId) : [],
    };
  }

  /**
   * The caller hears of the choice first, then the sheet closes.
   */
  private choose(details: TerminalDetails) {
    this.props.onPress(details.terminal, details);
    this.dismiss();
  }

  /**
   * Closes the sheet before opening the form, so that it does not stay over the new screen.
   */
  handleOnPressAdd = () => {
    this.dismiss();
    navigate(this.props.navigation ?? null, Screens.TERMINAL_DETAIL, {});
  };

  protected override look() {
    return { snapPoints: ['75%' as const], label: texts.terminals_choose, testID: this.props.testID };
  }

  renderTerminal = (terminal: ProcessorTerminal) => (
    <OptionRowComponent
      key={terminal.id}
      icon="credit-card-wireless-outline"
      title={terminal.name ?? `#${terminal.id}`}
      subtitle={describeTerminal(terminal)}
      onPress={() => this.choose({ terminal })}
      style={this.styles.row}
      testID={`${this.props.testID}-terminal`}
    />
  );

  /**
   * Shared by customer displays and payment devices, which differ only in icon and texts. The
   * details passed in are what the caller receives on a press.
   */
  renderExtraRow(key: string, icon: string, title: string, subtitle: string, details: TerminalDetails) {
    return (
      <OptionRowComponent
        key={key}
        icon={icon}
        title={title}
        subtitle={subtitle}
        onPress={() => this.choose(details)}
        style={this.styles.row}
        testID={this.props.testID}
      />
    );
  }

  protected override content() {
    const { terminals, customerDisplay, paymentDevices } = this.state;
    // The help message appears only if all three sources are empty. The button for adding does not
    // depend on this and can stand below either the rows or the message.
    const isEmpty = !terminals.length && !customerDisplay && !paymentDevices.length;
    return (
      <ScrollView contentContainerStyle={this.styles.content}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.terminals_choose}
        </Text>
        {terminals.map(this.renderTerminal)}
        {customerDisplay &&
          this.renderExtraRow('display', 'tablet', customerDisplay.name ?? '', texts.terminals_display, {
            terminal: null,
            customerDisplay,
          })}
        {paymentDevices.map(paymentDevice =>
          this.renderExtraRow(
            `device-${paymentDevice.id}`,
            'cellphone',
            paymentDevice.name ?? '',
            texts.terminals_device,
            { terminal: null, paymentDevice },
          ),
        )}
        {isEmpty && (
          <HelpMessageComponent
            title={texts.terminals_none_here}
            icon="credit-card-off-outline"
            style={this.theme.mh24}
          />
        )}
        {this.props.behavior !== 'only-online' && canAddTerminals() && (
          <ButtonComponent
            title={texts.terminals_add}
            onPress={this.handleOnPressAdd}
            inverse
            style={this.styles.button}
            testID={`${this.props.testID}-add`}
          />
        )}
      </ScrollView>
    );
  }
}

export default withAppearance(TerminalListSelectorComponent, styles);
