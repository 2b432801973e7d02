import { Text, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import { reopenOrder } from '@/features/draft/saveOrder';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { cancelHostPaymentSession, takeKioskPayment } from '@/features/payments/displays/hostPayment';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { EventType } from '@/foundation/EventManager';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { displayPayment } from '@/foundation/texts/customers/displayPayment';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { isDue } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { Workstation } from '@/models/workstations/Workstation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { KioskSystemLockHook } from '@/ui/sheets/KioskSystemLockHook';
import { isElsewhere } from '../charge/handOver';
import { offeredWays } from '../charge/offeredWays';
import { abandonCustomerOrder } from '../kiosk/cancelCustomerOrder';
import KioskNumber from '../kiosk/KioskNumber';
import { navigateToKioskOrderEdit } from '../kiosk/kioskCustomer';
import { isAllowPayAtCounter, workstationMatchesKioskBindedDisplayCheckout } from '../kiosk/kioskSettings';
import { returnPoints } from '../kiosk/returnPoints';
import ServicePaymentActionWaitingKioskComponent from '../kiosk/ServicePaymentActionWaitingKioskComponent';
import { followLeftPayment } from '../kiosk/settleLeftPayment';
import type { ReceiptOffer } from './PaymentCompletion';
import { styles as displayStyles, ServicePaymentCDActionCore } from './ServicePaymentCDActionView';

const texts = textsOf(displayPayment, kioskOrder);

/** For whoever has not said yet whether she wants a receipt. */
const RECEIPT_MS = 60_000;
/** For whoever reads that the cashier knows more about her card. */
const UNCLEAR_MS = 30_000;

const payments = () => PaymentManager.getInstance();

const styles = (colors: Palette) => ({
  ...displayStyles(colors),
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: colors.primaryBackground,
  },
  label: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.secondaryText },
  total: { marginVertical: 12, fontFamily: FontFamily.bold, fontSize: 64, color: colors.primaryText },
  ways: { width: '100%', maxWidth: 440, gap: 12, marginTop: 32 },
  way: { width: '100%', maxWidth: 'auto', height: 72 },
  way_surface: { height: 72, borderRadius: 8 },
  way_text: { fontSize: 22 },
});

/**
 * The payment as the customer of a kiosk makes it: by card, at its own terminal or at the display beside it. Then she reads
 * her number. Whatever happens meanwhile, what she owes and has paid stands in the cloud, and this screen finds it again.
 */
class ServicePaymentKSActionView extends ServicePaymentCDActionCore {
  protected override thanksMs = 20_000;
  private workstation: Workstation | null = this.params.workstation ?? null;
  private hasBegun = false;
  /** The display beside the kiosk has her order, or had it last. */
  private wasElsewhere = false;
  /** She pays the cashier. */
  private isLeftToCounter = false;
  /** Nobody's time runs out while her card is being charged. */
  private letVisitGo: (() => void) | null = null;

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.KIOSK_SESSION_EXPIRED, this.abandon);
  }

  override componentWillUnmount() {
    this.letVisitGo?.();
    super.componentWillUnmount();
  }

  // How she pays ---------------------------------------------------------------------------------------------------------

  protected override executeInstantPayment(): void {
    const { totals, completion, params } = this;
    if (this.thanks) return;
    if (totals.isPaid()) {
      this.hasBegun = true;
      // What was wanted on paper has come out there.
      if (this.wasElsewhere) this.thank(null);
      else completion.goOn(true, null);
      return;
    }
    if (totals.priceKind === 'cash') totals.handleOnPressTotal('card');
    if (this.hasBegun) return;
    this.hasBegun = true;
    if (params.isInterrupted) this.settleInterrupted();
    else if (params.autoRecoverPendingPayment) return;
    else if (!this.costsMore()) this.pay();
    else if (!this.payDisplay) this.begin(() => {});
  }

  /** A colleague may have changed a price since she pressed: then she decides anew. */
  private costsMore() {
    const { toldTotal } = this.params;
    const { totals, tips } = this;
    const price = (totals.getResolvedPending() ?? 0) - tips.getTotal(totals.priceKind);
    return toldTotal !== undefined && isDue(price - toldTotal);
  }

  /** The display beside the kiosk, where the shop wants its customers to pay there, or nothing else takes cards. */
  private get payDisplay() {
    const isWanted = workstationMatchesKioskBindedDisplayCheckout(this.workstation) || !offeredWays().hasTerminal;
    return isWanted ? this.tenders.display : null;
  }

  private pay = () => {
    const { payDisplay, tenders } = this;
    if (payDisplay) return tenders.handleOnPressPaymentDevice(payDisplay);
    return this.begin(tenders.handleOnPressExtendedCard);
  };

  /** From here on the cloud knows that she stands here, also after the kiosk was switched off. */
  private begin(then: () => unknown) {
    return this.act(
      'ServicePaymentKSActionView/pay',
      async () => {
        const workstation =
          this.workstation ?? ((await ApplicationManager.getInstance().getWorkstation()) as Workstation);
        this.workstation = workstation;
        await payments().beginPaymentRequest(() => takeKioskPayment(this.totals.order, workstation));
      },
      then,
    );
  }

  /** The kiosk was switched off while she paid. If her card did not, nobody knows whether she is still there. */
  private async settleInterrupted() {
    const { order } = this.totals;
    if (await payments().hasRecoverablePendingSaleForOrder(order.id))
      return this.recovery.handlePendingPaymentRecoveryRequired({ orderId: order.id });
    await this.abandon();
    this.leave(order, false);
  }

  protected override noteWork(isAtWork: boolean) {
    this.turn('work');
    if (isAtWork) this.letVisitGo ??= WorkstationManager.getInstance().holdSession();
    else this.letGoWhenClear().catch(failure => error('ServicePaymentKSActionView/noteWork', failure));
  }

  /** Where nobody can say whether her card was charged, she asks at the counter, and the next customer need not wait. */
  private async letGoWhenClear() {
    const { order } = this.totals;
    const isUnclear = () => payments().hasRecoverablePendingSaleForOrder(order.id);
    if (await isUnclear()) {
      const isCurrent = this.turn('work');
      this.later(UNCLEAR_MS, async () => {
        if (!isCurrent() || this.thanks || !(await isUnclear())) return;
        payments().leavePaymentRequest();
        this.leave(order, false);
      });
      return;
    }
    this.letVisitGo?.();
    this.letVisitGo = null;
  }

  /** The next customer waits. */
  protected override thank(receipt: ReceiptOffer | null) {
    super.thank(receipt);
    if (receipt) this.later(RECEIPT_MS, this.handleOnPressDone);
  }

  // At the display beside her --------------------------------------------------------------------------------------------

  private handleOnEndedAtDisplay = async (wantsCash: boolean) => {
    this.wasElsewhere = true;
    await this.loadData();
    if (this.totals.isPaid()) void tellKitchen(this.totals.order);
    else this.wasElsewhere = isElsewhere(this.totals.order);
    if (wantsCash && !this.totals.isPaid()) this.handleOnPressCounter();
  };

  private handleOnLeaveDisplay = () => {
    followLeftPayment(this.totals.order);
    this.leave(this.totals.order, false);
  };

  // What she decides instead ---------------------------------------------------------------------------------------------

  /** Gives the money back to the tills before anything else happens to the order. */
  private giveBack = (operation: string, run: () => Promise<unknown>, done: () => void) =>
    this.submission.whenClear(() =>
      this.act(
        `ServicePaymentKSActionView/${operation}`,
        async () => {
          await payments().cancelPaymentRequest(undefined, { stays: true });
          await run();
        },
        done,
      ),
    );

  handleOnPressChange = () => {
    let order: Order | null = null;
    const reopen = async () => {
      await returnPoints(this.totals.order);
      order = await reopenOrder(this.totals.order.id!);
    };
    this.giveBack('handleOnPressChange', reopen, () => {
      // A colleague has finished it meanwhile.
      if (!order) return this.loadData();
      const draft = OrderManager.getInstance();
      const { loyaltyCreditApplyAmount: amount, loyaltyCreditApplyPoints: points } = draft;
      draft.setOrderForUpdate(order);
      // What she wants to pay with her points she need not say again.
      if (amount && points) draft.setLoyaltyCreditApply(amount, points);
      return navigateToKioskOrderEdit(this.navigation, this.workstation!);
    });
  };

  handleOnPressCounter = () =>
    this.giveBack(
      'handleOnPressCounter',
      async () => {},
      () => {
        this.isLeftToCounter = true;
        this.thank(null);
      },
    );

  private handleOnPressDone = () => this.leave(this.totals.order, false);

  /** She has left without paying. */
  private abandon = async () => {
    const { order } = this.totals;
    if (this.thanks || this.totals.isPaid()) return;
    await payments().cancelPaymentRequest(undefined, { stays: true });
    abandonCustomerOrder(order);
  };

  // What she sees --------------------------------------------------------------------------------------------------------

  private renderWay = (title: string, name: string, onPress: () => void, isMain = false) => (
    <ButtonComponent
      title={title}
      inverse={!isMain}
      onPress={onPress}
      style={this.styles.way}
      buttonStyle={[this.styles.way_surface, isMain && this.theme.background_positive]}
      textStyle={this.styles.way_text}
      testID={`kiosk-payment-${name}`}
    />
  );

  private renderCounter = () =>
    isAllowPayAtCounter(this.workstation?.kiosk) &&
    this.renderWay(texts.kiosk_pay_at_the_counter, 'counter', this.handleOnPressCounter);

  private renderWays() {
    const { totals } = this;
    const pending = totals.getResolvedPending();
    if (!totals.isLoaded || pending === null || totals.isPaid()) return null;
    return (
      <View style={this.styles.page}>
        <Text style={this.styles.label}>{texts.kiosk_to_pay}</Text>
        <Text style={this.styles.total} testID="kiosk-payment-total">
          {formatAmount(totals.order.currency, pending)}
        </Text>
        {this.costsMore() && <Text style={this.styles.text}>{texts.kiosk_costs_more}</Text>}
        <View style={this.styles.ways}>
          {this.renderWay(texts.kiosk_pay_by_card, 'card', this.pay, true)}
          {this.renderCounter()}
          {this.renderWay(texts.kiosk_change_order, 'change', this.handleOnPressChange)}
        </View>
      </View>
    );
  }

  private describeNext({ currency, loyaltyReceiptPointsEarned: earned }: Order) {
    if (this.isLeftToCounter) return texts.kiosk_pay_next;
    const points =
      earned && fillText(texts.customer_display_points, { points: formatNumber(String(earned), currency) });
    return [texts.kiosk_prepared, points].filter(Boolean).join('\n');
  }

  private renderStep() {
    const { order } = this.totals;
    if (this.thanks) {
      const { receipt } = this.thanks;
      return (
        <KioskNumber order={order} workstation={this.workstation} text={this.describeNext(order)}>
          {receipt ? this.renderReceipt(receipt) : this.renderWay(texts.word_done, 'done', this.handleOnPressDone)}
        </KioskNumber>
      );
    }
    if (!isElsewhere(order) || this.totals.isPaid()) return this.renderWays();
    const collector = order.collector!;
    return (
      <ServicePaymentActionWaitingKioskComponent
        key={collector.request}
        collector={collector}
        order={order}
        onPressCancel={() => cancelHostPaymentSession(collector)}
        onLeave={this.handleOnLeaveDisplay}
        onEnded={this.handleOnEndedAtDisplay}
      />
    );
  }

  override render() {
    return this.frame(
      null,
      <KioskSystemLockHook navigation={this.props.navigation}>
        <View style={this.theme.flex_1}>
          {this.renderSheets()}
          {this.renderStep()}
        </View>
      </KioskSystemLockHook>,
    );
  }
}

export default withAppearance(ServicePaymentKSActionView, styles);
