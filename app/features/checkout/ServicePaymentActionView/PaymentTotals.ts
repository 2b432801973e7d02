import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { type OrderPaymentBill, OrderPaymentBillStatus } from '@/models/orders/OrderPaymentBill';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { CashRequest } from '../CashWithoutNetwork/CashWithoutNetwork';
import { isBenefitBill } from '../charge/ebt';
import { nameOfPayment } from '../charge/payOnce';
import {
  cashDiscountTotalsFromEmbedded,
  getPaid,
  getPending,
  getPriceKind,
  getTotal,
  type Payable,
  type PriceKind,
} from '../charge/totals';
import { LiteCheckoutManager } from '../LiteCheckoutManager/LiteCheckoutManager';
import type { PaymentScreen } from './PaymentScreen';

/** Everything that is known of an order's debt at one moment. */
interface LoadedOrder {
  order: Order;
  bills: OrderPaymentBill[];
  bill: OrderPaymentBill | null;
  cashTotals: OrderTotals | null;
}

const isOpen = ({ status }: OrderPaymentBill) => status === OrderPaymentBillStatus.PENDING;
const asPaid = (bill: OrderPaymentBill) => bill.copyWith({ status: OrderPaymentBillStatus.PAID, paid: bill.total });
/** How guests share their orders, as this device has seen it last, for a time without a network. */
const seen = new Map<number | null, OrderPaymentBill[]>();
const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** What is due: of the whole order, or of the bill that is being paid. */
export class PaymentTotals {
  order: Order;
  bills: OrderPaymentBill[] = [];
  bill: OrderPaymentBill | null = null;
  private cashTotals: OrderTotals | null;
  private shown: { of: Order; bill: OrderPaymentBill; order: Order } | null = null;
  /** The figures can be believed: false until the bills of a split order are here. */
  private initialized: boolean;
  /** The server has been asked since the screen opened. */
  isLoaded = false;

  constructor(
    private readonly screen: PaymentScreen,
    order: Order,
  ) {
    const bills = order.isPaid() ? undefined : seen.get(order.id);
    this.order = bills ? order.copyWith({ paymentSplit: true }) : order;
    this.initialized = !!order.id && (!order.paymentSplit || !!bills);
    if (bills) this.bills = bills;
    this.bill = bills?.find(({ id }) => id === screen.params.orderPaymentBill?.id) ?? bills?.find(isOpen) ?? null;
    this.cashTotals = cashDiscountTotalsFromEmbedded(order.calculations?.[0]);
  }

  /** Of an order that several pay for by what they had, what this one had; else all of it. */
  getShownOrder(): Order {
    const { order, bill, shown } = this;
    if (!bill?.products?.length && !bill?.services?.length) return order;
    if (shown?.of !== order || shown.bill !== bill)
      this.shown = { of: order, bill, order: Order.loadFromPaymentBill(order, bill) };
    return this.shown!.order;
  }

  // Figures ------------------------------------------------------------------------------------------------------------

  get payable(): Payable {
    return { order: this.order, bill: this.bill, cashTotals: this.cashTotals };
  }

  get priceKind(): PriceKind {
    return getPriceKind(this.order);
  }

  /** Those who pay in cash pay less. */
  isCashDiscountEnable() {
    return this.order.allowCashDiscount === true;
  }

  /** A split order is paid by the bill only. */
  private get isPayable() {
    return this.initialized && (!this.order.paymentSplit || this.bill !== null);
  }

  /** Null while it is not known. */
  getTotal(kind = this.priceKind) {
    return this.isPayable ? getTotal(this.payable, kind, this.screen.tips.getTotal(kind)) : null;
  }

  /** What is still due; below zero, what is to be given back. Null while it is not known. */
  getResolvedPending() {
    if (this.isPaid()) return 0;
    if (!this.isPayable) return null;
    const { tips, tenders } = this.screen;
    const pending = getPending(this.payable, this.priceKind, tips.getTotal(this.priceKind), tenders.entered);
    if (pending === null) return null;
    const here = this.withoutRest(pending);
    // Below nothing is the change for what was entered here, and only that.
    return tenders.entered.length ? here : Math.max(0, here);
  }

  private withoutRest = (amount: number) => roundToTwoDecimals(amount - (this.screen.params.leaves ?? 0));

  /** What this device was to take is paid, though the order is not. */
  isShareSettled() {
    const pending = this.screen.params.leaves ? this.getResolvedPending() : null;
    return pending !== null && !isDue(pending);
  }

  /** What would be due by card or in cash, before anything that was entered here. */
  getFigure(kind: PriceKind) {
    const total = this.getTotal(kind);
    return total === null ? null : Math.max(0, this.withoutRest(total - getPaid(this.payable)));
  }

  getSkippedTotal() {
    return Number((this.bill ?? this.order).skippedTotal) || 0;
  }

  isPaid() {
    return this.order.isPaid();
  }

  /** The order, or the bill of who pays now, as cash pays it without the cloud; null where something else decides. */
  describeCashSale(): CashRequest | null {
    const { order, bill, bills, cashTotals } = this;
    const { tips, tenders } = this.screen;
    const isKnown = bill ? isOpen(bill) && !isBenefitBill(bill) : !order.paymentSplit;
    const isPlain = isKnown && !getPaid(this.payable) && !this.isPaid();
    if (!order.id || !isPlain || (this.isCashDiscountEnable() && !cashTotals)) return null;
    const { subtotal, discount, tax, total } = this.isCashDiscountEnable() ? cashTotals! : (bill ?? order);
    // A part that was handed over, or what was no cash, may have counted already.
    const inCash = tenders.entered.filter(({ type }) => type === TransactionTenderType.CASH);
    const given = tenders.entered.length ? sumOf(inCash, ({ value }) => value) : undefined;
    const due = toAmount(total) + sumOf(tips.lines, ({ amount }) => amount);
    if (given !== undefined && isDue(due - given)) return null;
    return {
      order: order.copyWith({ subtotal, discount, tax, total }),
      tips: tips.lines,
      lostAct: nameOfPayment(order),
      given,
      ...(bill && { bill: { id: bill.id!, isLast: bills.filter(isOpen).length === 1 } }),
    };
  }

  /** A guest has paid her bill, of which the cloud has still to hear. True while others have to pay theirs. */
  closeBill(): boolean {
    const { order, bill } = this;
    if (!bill) return false;
    this.bills = this.bills.map(one => (one.id === bill.id ? asPaid(one) : one));
    seen.set(order.id, this.bills);
    const next = this.bills.find(isOpen);
    if (next) this.handleOnPressBill(next);
    return !!next;
  }

  // Loading ------------------------------------------------------------------------------------------------------------

  /** Reads what an order does not carry itself. With the bill that was asked for, else the next one that is open. */
  async loadOrderExtraData(order: Order): Promise<LoadedOrder> {
    if (!order.paymentSplit)
      return { order, bills: [], bill: null, cashTotals: await this.retrieveCashDiscount(order) };
    const told = await ConnectionManager.getInstance(OrdersApi).retrieveOrderPaymentBills(userId(), order.id);
    const isHeld = (bill: OrderPaymentBill) => LiteCheckoutManager.getInstance().holdsPaymentOf(order, bill.id);
    const bills = await Promise.all(told.map(async bill => ((await isHeld(bill)) ? asPaid(bill) : bill)));
    const wanted = this.bill?.id ?? this.screen.params.orderPaymentBill?.id;
    const bill = bills.find(one => one.id === wanted && isOpen(one)) ?? bills.find(isOpen) ?? null;
    return { order, bills, bill, cashTotals: bill && (await this.resolveBillCashDiscountTotals(order, bills, bill)) };
  }

  apply({ order, bills, bill, cashTotals }: LoadedOrder) {
    if (bills.length) seen.set(order.id, bills);
    else seen.delete(order.id);
    Object.assign(this, { order, bills, cashTotals, initialized: true, isLoaded: true });
    this.choose(bill);
  }

  private async retrieveCashDiscount(order: Order): Promise<OrderTotals | null> {
    if (!order.allowCashDiscount) return null;
    return (
      cashDiscountTotalsFromEmbedded(order.calculations?.[0]) ??
      ConnectionManager.getInstance(OrdersApi).retrieveOrderCashDiscountTotals(userId(), order.id)
    );
  }

  private async resolveBillCashDiscountTotals(order: Order, bills: OrderPaymentBill[], bill: OrderPaymentBill) {
    if (!order.allowCashDiscount) return null;
    return (
      cashDiscountTotalsFromEmbedded(bill.calculations?.[0]) ??
      cashDiscountTotalsFromEmbedded(order.calculations?.[bills.indexOf(bill)]) ??
      ConnectionManager.getInstance(OrdersApi).previewBillCashDiscountTotals(userId(), order.id, bill.id)
    );
  }

  /** Everything is paid, whatever was known of single bills. */
  close(order: Order) {
    seen.delete(order.id);
    Object.assign(this, { order, bill: null, bills: this.bills.map(asPaid) });
  }

  /** The order was split anew: what was known of its bills holds no longer. */
  forgetBills(paymentSplit: boolean) {
    seen.delete(this.order.id);
    this.order = this.order.copyWith({ paymentSplit });
    Object.assign(this, { bills: [], bill: null, initialized: false });
  }

  // Choosing -----------------------------------------------------------------------------------------------------------

  private choose(bill: OrderPaymentBill | null) {
    this.bill = bill;
    if (isBenefitBill(bill) && this.isCashDiscountEnable()) this.order = this.order.copyWith({ cashDiscount: true });
  }

  /** Until its own price for cash is here, a bill can be paid by card only: another bill's price would be wrong. */
  handleOnPressBill = (bill: OrderPaymentBill) => {
    const isShown = bill.id === this.bill?.id && (this.cashTotals || !this.isCashDiscountEnable());
    if (isShown || !isOpen(bill)) return;
    this.cashTotals = null;
    this.choose(bill);
    this.screen.redraw();
    this.screen.showToCustomer();
    this.screen.act(
      'ServicePaymentActionView/handleOnPressBill',
      () => this.resolveBillCashDiscountTotals(this.order, this.bills, bill),
      cashTotals => {
        if (this.bill !== bill) return;
        this.cashTotals = cashTotals;
        this.screen.redraw();
      },
    );
  };

  handleOnPressTotal = (kind: PriceKind) => {
    this.order = this.order.copyWith({ cashDiscount: kind === 'cash' });
    this.screen.redraw();
  };
}
