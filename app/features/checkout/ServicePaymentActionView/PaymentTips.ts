import { PaymentManager } from '@/features/payments/PaymentManager';
import { askForTip } from '@/features/tips/askForTip';
import { within } from '@/foundation/attempts';
import type { EventPayload } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { TransactionType } from '@/models/payments/Transaction';
import { Screens } from '@/shell/navigation/Screens';
import { fetchScreen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TipLine } from '../charge/tenders';
import { followBase, getTipBase, getTipsTotal, hasOwnTip } from '../charge/tips';
import type { PriceKind } from '../charge/totals';
import { isKioskTipsEnabled } from '../kiosk/kioskSettings';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

const { CUSTOMER_DISPLAY, CUSTOMER_KIOSK } = ApplicationFocus;
const application = () => ApplicationManager.getInstance();

/** How long a payment waits for a question that is still on its way. */
const PATIENCE_MS = 5_000;

/** The tips that go with the payment, and the question for them. */
export class PaymentTips {
  /** For all of the order, before several people pay for it. */
  private shared: readonly TipLine[];
  /** Each payer of a split order gives her own. */
  private byBill = new Map<number, readonly TipLine[]>();
  /** The payers who were asked, by their bills: nobody is asked twice without a press of her own. */
  private asked = new Set<number | null>();
  /** The payment that waits for the answer. */
  private waiting: (() => void) | null = null;

  constructor(private readonly screen: PaymentScreen) {
    this.shared = screen.params.tips ?? [];
  }

  private get billId() {
    return this.screen.totals.bill?.id ?? null;
  }

  private get given() {
    const { billId } = this;
    return (billId && this.byBill.get(billId)) || this.shared;
  }

  /** A percentage that was given for all is part of each bill; an amount goes with the first one that has it. */
  private keep(billId: number | null, tips: readonly TipLine[]) {
    if (billId) this.byBill.set(billId, tips);
    this.shared = billId ? this.shared.filter(({ rate }) => rate) : tips;
  }

  private getBase(kind: PriceKind) {
    return getTipBase(this.screen.totals.payable, kind, application().isSaleTipIncludeTax());
  }

  /** As they are paid: those in percent are a part of what is paid. */
  get lines(): readonly TipLine[] {
    const { totals } = this.screen;
    return hasOwnTip(totals.payable) ? [] : followBase(this.given, this.getBase(totals.priceKind));
  }

  getTotal(kind: PriceKind) {
    return getTipsTotal(this.screen.totals.payable, this.given, this.getBase(kind));
  }

  /** They have reached the server. */
  clear(billId: number | null) {
    this.keep(billId, []);
  }

  // Asking ---------------------------------------------------------------------------------------------------------------

  canAdd() {
    const { totals } = this.screen;
    return application().isSaleTip() && !hasOwnTip(totals.payable) && !totals.isPaid() && totals.getTotal() !== null;
  }

  private asksFirst(isCard: boolean) {
    const { autoRecoverPendingPayment, skipTipOnRecovery, autoTriggerBankTransfer, workstation } = this.screen.params;
    const focus = application().getApplicationFocus();
    if (this.asked.has(this.billId) || this.given.length || !this.canAdd()) return false;
    // Before a display the customer herself is asked, once she has chosen how she pays: there she cannot offer it.
    if (focus === CUSTOMER_DISPLAY)
      return !autoRecoverPendingPayment && !application().isLimitCustomerInteractionEnabled();
    if (focus === CUSTOMER_KIOSK) return !autoRecoverPendingPayment && isKioskTipsEnabled(workstation?.kiosk);
    if (!application().isSaleTipPopup()) return false;
    if ((autoRecoverPendingPayment && skipTipOnRecovery) || autoTriggerBankTransfer) return false;
    return !application().isSaleTipOnlyCardPayment() || isCard;
  }

  /** Begins a payment; where the shop wants it, the customer is asked for a tip before. */
  before(isCard: boolean, pay: () => void) {
    const asks = this.asksFirst(isCard);
    // Whoever has changed her mind pays in one way only.
    this.waiting = asks ? pay : null;
    return asks ? this.ask() : pay();
  }

  handleOnPressAddTip = () => this.ask();

  /** Under the overlay: whoever pressed again meanwhile would pay without the question. */
  private ask() {
    this.asked.add(this.billId);
    return this.screen.act(
      'ServicePaymentActionView/tips',
      async () => !(await this.hasOpenCharge()) && (await this.isReady()),
      isPossible => void (isPossible ? this.open() : this.goOn()),
    );
  }

  /** A card that may have paid already is settled at the price that it was charged. */
  private async hasOpenCharge() {
    const { id } = this.screen.totals.order;
    try {
      const open = id ? await PaymentManager.getInstance().getPendingTransactionsForOrder(id) : [];
      const isOpen = open.some(({ transactionType }) => transactionType === TransactionType.SALE);
      if (isOpen) log('handleOnPressAddTip skip tip — recoverable pending sale', [id, this.waiting !== null]);
      return isOpen;
    } catch (failure) {
      error('ServicePaymentActionView/handleOnPressAddTip', failure);
      return false;
    }
  }

  /** Without a network the question may not be here yet, and a payment does not wait for it. */
  private async isReady() {
    try {
      await within('ServicePaymentActionView/tips', PATIENCE_MS, () => fetchScreen(Screens.TIP));
      return true;
    } catch (failure) {
      error('ServicePaymentActionView/tips', failure);
      return false;
    }
  }

  private open() {
    const { totals, navigation } = this.screen;
    const { order, priceKind } = totals;
    const subtotal = this.getBase(priceKind);
    const isAsked = askForTip(navigation, { order, currency: order.currency, subtotal, total: totals.getTotal() ?? 0 });
    if (isAsked) PaymentManager.getInstance().tellStep('tip');
    else this.goOn();
  }

  // The answer -----------------------------------------------------------------------------------------------------------

  /** A tip that is known already is replaced. Without one the payment goes on all the same. */
  handleOnAddTips = ({ draft, tip, tips = tip ? [tip] : [] }: EventPayload<'TIP_CHANGED'>) => {
    if (draft) return;
    const added = tips as TipLine[];
    const others = this.given.filter(({ id }) => !added.some(one => one.id === id));
    this.keep(this.billId, [...others, ...added]);
    if (added.length) log('handleOnAddTips', this.given);
    this.screen.redraw();
    this.goOn();
  };

  private goOn() {
    PaymentManager.getInstance().tellStep(null);
    const { waiting } = this;
    this.waiting = null;
    waiting?.();
  }

  handleOnRemoveTips = ({ id }: TipLine) => {
    this.keep(
      this.billId,
      this.given.filter(tip => tip.id !== id),
    );
    this.screen.redraw();
  };
}
