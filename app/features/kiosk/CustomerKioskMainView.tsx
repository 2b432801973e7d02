/*
 * Shows the resting screen of a kiosk and closes a visit whenever control comes back to it.
 * Gaining focus ends the visit and loads the offer, at once and then at intervals; losing focus
 * stops the timer and starts the session. Touches keep that session alive, and its events first
 * bring up the sheet that asks whether somebody is still there, then end the visit. Loading
 * settles isPayable in the state, which feeds isOpen, and isOpen decides both what the screen says
 * and whether a press begins a visit.
 */
import { StackActions } from '@react-navigation/native';
import React from 'react';
import { Text, View } from 'react-native';
import { findWays } from '@/features/checkout/charge/offeredWays';
import { callOffLeftOrders } from '@/features/checkout/kiosk/cancelCustomerOrder';
import { canPayAtKiosk } from '@/features/checkout/kiosk/canPayAtKiosk';
import { isAllowPayAtCounter } from '@/features/checkout/kiosk/kioskSettings';
import { settleLeftPayment } from '@/features/checkout/kiosk/settleLeftPayment';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { MediaAdRailManager } from '@/features/media/rail/MediaAdRailManager';
import ScreenAds from '@/features/media/rail/ScreenAds';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { SESSION_WARNING_BEFORE_MS } from '@/features/workstations/kioskSession';
import { WorkstationBoard } from '@/features/workstations/WorkstationBoard';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { Workstation } from '@/models/workstations/Workstation';
import { Screens } from '@/shell/navigation/Screens';
import { fetchAhead } from '@/shell/navigation/screenFiles';
import { watchTouches } from '@/shell/root/touches';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { getLogo } from '@/ui/parts/logos/getLogo';
import StillThereSheet from './StillThereSheet';
import { beginKioskVisit, bindKioskDisplay, endKioskVisit, freeDisplay, provideFirstScreen } from './visit';

const texts = textsOf(kioskVisit);

/** Where a first touch may lead. */
const AHEAD = [
  Screens.CUSTOMER_KIOSK_ORDER_TYPE,
  Screens.CUSTOMER_KIOSK_PHONE,
  Screens.CUSTOMER_KIOSK_NAME,
  Screens.CUSTOMER_KIOSK_FLOW_STEP,
  Screens.CUSTOMER_ORDER_SALE,
];
/**
 * Three minutes between two loads while the screen rests.
 */
const AVAILABLE_SYNC_INTERVAL_MS = 180_000;
/**
 * How long the sheet outlives a touch, in milliseconds.
 */
const ANSWER_MS = 600;

/**
 * The styles ending in _over are laid on top of their namesakes while ads fill the screen: the
 * words move to the bottom and the foot becomes a row.
 */
const styles = (colors: Palette) => ({
  screen: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  block: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 24 },
  business: { fontFamily: FontFamily.special_bold, fontSize: 36, textAlign: 'center', color: colors.primaryText },
  touch: {
    minHeight: 80,
    marginTop: 24,
    paddingHorizontal: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    backgroundColor: colors.primaryAccent,
    borderRadius: 40,
  },
  touch_text: { flexShrink: 1, fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.textOnDark },
  closed: { alignItems: 'center', gap: 8, padding: 24, borderRadius: 16, backgroundColor: colors.secondaryContent },
  closed_title: { fontFamily: FontFamily.special_bold, fontSize: 24, textAlign: 'center', color: colors.primaryText },
  closed_text: { fontFamily: FontFamily.regular, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  foot: { alignItems: 'center', paddingBottom: 24 },
  foot_over: { flexDirection: 'row', justifyContent: 'center', gap: 8, paddingBottom: 16 },
  station: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  station_over: { color: colors.textOnDark },
  over: { justifyContent: 'flex-end', paddingBottom: 12 },
  settings: { position: 'absolute', top: 24, right: 24 },
  // Over pictures of any colour.
  settings_over: { backgroundColor: colors.secondaryContent, borderRadius: 22 },
});

const report = (failure: unknown) => error('CustomerKioskMainView/loadData', failure);

interface More {
  hasAds: boolean;
  /** Whoever must pay here can do so. */
  isPayable: boolean;
}

/** What a kiosk shows between two customers. A touch anywhere begins a visit, and each visit ends here. */
class CustomerKioskMainView extends WorkstationBoard<Workstation, More> {
  private stillThere = React.createRef<InstanceType<typeof StillThereSheet>>();
  private sync: ReturnType<typeof setInterval> | undefined;
  /**
   * The display last bound, undefined before the first. It is kept outside the state because
   * changing it must not draw anything.
   */
  private displayId: number | null | undefined;

  /**
   * Payment counts as possible until the first load has found out, so the kiosk does not look
   * closed for want of a terminal while it is still starting.
   */
  protected override more() {
    return { hasAds: false, isPayable: true };
  }

  about() {
    return {
      name: 'CustomerKioskMainView',
      testID: 'customer-kiosk-main',
      event: 'WORKSTATION_CHANGED',
      key: 'workstation',
    } as const;
  }

  protected override offersLogout() {
    return false;
  }

  override componentDidMount() {
    super.componentDidMount();
    const { navigation } = this.props;
    // The visit module has no navigation of its own for this, so it is handed the way back to the
    // first screen.
    provideFirstScreen(() => navigation.dispatch(StackActions.popToTop()));
    // The end of the countdown is reckoned when the warning arrives, not when the listener is set
    // up.
    this.listen(EventType.KIOSK_SESSION_ABOUT_TO_EXPIRE, () =>
      this.stillThere.current?.present({ until: Date.now() + SESSION_WARNING_BEFORE_MS }),
    );
    // Open screens first settle what they have begun.
    this.listen(EventType.KIOSK_SESSION_EXPIRED, () => this.later(0, () => this.endVisit('handleOnSessionExpired')));
    // Whatever is added to releases must be undone with the screen. The last one reads this.sync
    // only when it runs, so it stops the timer that is current then and not the one of today.
    this.releases.add(watchTouches(this.handleOnTouch));
    this.releases.add(navigation.addListener('focus', this.handleOnScreenFocus));
    this.releases.add(navigation.addListener('blur', this.handleOnScreenBlur));
    this.releases.add(() => clearInterval(this.sync));
    fetchAhead(AHEAD);
  }

  override componentDidUpdate(_: unknown, before: { isConnected: boolean }) {
    const { workstation, isConnected } = this.state;
    // Only the change from offline to online loads again; further updates while connected do not.
    if (isConnected && !before.isConnected) void this.loadOffer();
    if (workstation?.kiosk?.customerDisplayId === this.displayId) return;
    // Remembered before the binding starts. Loading the offer changes the state and leads back
    // here, and without the new id in place the display would be bound again with each round. If
    // the workstation disappears, the id returns to undefined and a later one is compared afresh.
    this.displayId = workstation?.kiosk?.customerDisplayId;
    // The offer is loaded after the display is bound, since the ways to pay may hang on it. A
    // failed binding is reported and loads nothing.
    if (workstation) bindKioskDisplay(workstation).then(this.loadOffer, report);
  }

  /**
   * Expiry, starting over and coming back into focus all pass through here. The sheet is closed
   * first, so it cannot stay open over the resting screen. The reason tells them apart, as in
   * "CustomerKioskMainView.handleOnStartOver".
   */
  private endVisit(reason: string) {
    this.stillThere.current?.dismiss();
    endKioskVisit(`CustomerKioskMainView.${reason}`);
  }

  /**
   * The session is prolonged at once, but the sheet waits 600 ms. Closed immediately, it could
   * vanish under the finger before its own button has answered.
   */
  private handleOnTouch = () => {
    WorkstationManager.getInstance().touchSession();
    // After what the finger has pressed there.
    this.later(ANSWER_MS, () => this.stillThere.current?.dismiss());
  };

  /** Whoever goes back all the way has left, too. */
  handleOnScreenFocus = () => {
    this.endVisit('handleOnScreenFocus');
    // Focus may come twice without a blur in between. Clearing first keeps it to one timer.
    clearInterval(this.sync);
    this.sync = setInterval(() => {
      freeDisplay('CustomerKioskMainView.sync');
      void this.loadOffer();
    }, AVAILABLE_SYNC_INTERVAL_MS);
    void this.loadOffer();
  };

  /** No visit stays open for ever, nor the settings that a colleague forgets. */
  handleOnScreenBlur = () => {
    // Loading rests while another screen is in front, and the session runs from this moment,
    // whichever screen that is.
    clearInterval(this.sync);
    WorkstationManager.getInstance().startSession();
  };

  protected override async start() {
    await super.start();
    this.keep({ items: [] });
    const payments = PaymentManager.getInstance();
    // The handler for payments left behind has to be in place before the listener starts, which
    // may come upon one straight away.
    payments.settleLeftPaymentsWith(settleLeftPayment);
    // A payment that was interrupted goes on, and tills may ask for one.
    await payments.initializePaymentListener();
    // Not waited for: calling off old orders may take its time or fail without holding up the
    // offer.
    callOffLeftOrders().catch(report);
    await this.loadOffer();
  }

  /** At hand before somebody asks for it, and as it is now. What cannot be had is tried again with the next visit. */
  private loadOffer = async () => {
    // All three are started together. Each catches its own failure, so Promise.all does not
    // reject, and isPayable is judged even when one of them could not be had.
    const loads = [ItemManager.getInstance().loadData(), TaxSettingManager.getInstance().loadTaxSettings(), findWays()];
    await Promise.all(loads.map(load => load.catch(report)));
    this.note({ isPayable: this.isPayable() });
  };

  private isPayable() {
    // Payment is no obstacle where it is not required, where the counter takes it, or where the
    // kiosk itself can. With payment required and no counter, canPayAtKiosk alone decides. Without
    // a workstation the answer is yes, and isOpen stays false for another reason.
    const kiosk = this.state.workstation?.kiosk;
    return !kiosk?.paymentRequired || isAllowPayAtCounter(kiosk) || canPayAtKiosk();
  }

  /** An order that cannot be sent or paid is not begun. */
  private get isOpen() {
    // This reads isPayable from the state, as the last load left it, and does not work it out
    // again.
    const { workstation, isConnected, isRefused, isPayable } = this.state;
    return !!workstation && isConnected && !isRefused && isPayable;
  }

  handleOnPressScreen = () => {
    // The ads hear of the touch even when the kiosk is closed and no visit begins.
    MediaAdRailManager.getInstance().noteTouch();
    const { workstation } = this.state;
    if (workstation && this.isOpen) beginKioskVisit(this.props.navigation, workstation);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderInvitation() {
    // The line about the terminal appears only when payment is the obstacle. A kiosk that is
    // merely offline shows just the first two.
    if (!this.isOpen)
      return (
        <View style={this.styles.closed} role="alert">
          <Text style={this.styles.closed_title}>{texts.kiosk_closed}</Text>
          <Text style={this.styles.closed_text}>{texts.kiosk_closed_text}</Text>
          {!this.state.isPayable && <Text style={this.styles.station}>{texts.kiosk_no_terminal}</Text>}
        </View>
      );
    return (
      <View style={this.styles.touch}>
        <Icon name="gesture-tap" size={36} color={this.colors.textOnDark} />
        <FitText style={this.styles.touch_text}>{texts.kiosk_touch}</FitText>
      </View>
    );
  }

  /** Leaves the screen to the ads where there are any. */
  private renderWelcome({ id, name }: Workstation) {
    const { hasAds } = this.state;
    const business = ApplicationManager.getInstance().getBusiness();
    // Ads can have any colour, so the logo for dark grounds is chosen then; otherwise the palette
    // decides. There may be no logo at all, which the foot allows for.
    const Logo = getLogo(hasAds ? { logoType: 'dark' } : this.colors);
    return (
      <>
        <View style={[this.styles.block, hasAds && this.styles.over]}>
          {!hasAds && (
            <>
              <AvatarComponent size={180} source={business?.resourceUrl} placeholderIcon="storefront-outline" />
              <Text style={this.styles.business} role="heading">
                {business?.name}
              </Text>
            </>
          )}
          {this.renderInvitation()}
        </View>
        <View style={[this.styles.foot, hasAds && this.styles.foot_over]}>
          {Logo && <Logo {...(hasAds ? { width: 24, height: 24 } : { width: 90, height: 60 })} />}
          <Text style={[this.styles.station, hasAds && this.styles.station_over]}>{`${name} - KS:${id}`}</Text>
        </View>
      </>
    );
  }

  override board() {
    const { workstation, isGone, hasAds } = this.state;
    // A workstation that is gone comes first, as it has a view of its own; one that has not
    // arrived yet shows nothing.
    if (isGone) return this.renderGone();
    if (!workstation) return null;
    // The order is the stacking: ads at the bottom, the touch area over the whole screen, then
    // sheet and settings. Placed before the touch area, the settings button would be covered, and
    // pressing it would begin a visit.
    return (
      <>
        <ScreenAds
          deviceId={workstation.id}
          navigation={this.props.navigation}
          onChange={ads => this.note({ hasAds: ads })}
        />
        <Touchable
          style={this.styles.screen}
          activeOpacity={1}
          onPress={this.handleOnPressScreen}
          accessibilityLabel={this.isOpen ? texts.kiosk_touch : texts.kiosk_closed}
          testID="customer-kiosk-main-screen"
        >
          {this.renderWelcome(workstation)}
        </Touchable>
        <StillThereSheet ref={this.stillThere} onStartOver={() => this.endVisit('handleOnStartOver')} />
        <IconButton
          icon="cog-outline"
          label={texts.kiosk_settings}
          onPress={this.handleOnPressSettings}
          style={[this.styles.settings, hasAds && this.styles.settings_over]}
          testID="customer-kiosk-main-settings"
        />
      </>
    );
  }
}

export default withAppearance(CustomerKioskMainView, styles);
