import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import type { PaymentsApi } from '@/api/payments';
import { OrderManager } from '@/features/draft/OrderManager';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { isRefused, within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { type Order, OrderStatus, PaymentAcceptType } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { findLostHandOver, isElsewhere } from '../charge/handOver';
import { findLostPayment, type Paid, type PaymentAttempt, payOnce, type Received } from '../charge/payOnce';
import { isHidden } from './isHidden';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

type Send = (client: PaymentsApi) => Promise<Order>;

/** How long a customer with her card in hand waits for the cloud. */
const PATIENCE_MS = 3_000;

type Debt = Pick<Order | OrderPaymentBill, 'total' | 'paid'>;
/** To the cent: a card must not be charged less than is due. */
const differs = (one: unknown, other: unknown) => isDue(Math.abs(toAmount(one) - toAmount(other)));
export const isSameDebt = (one: Debt, other: Debt) =>
  !differs(one.total, other.total) && !differs(one.paid, other.paid);
const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Tells the server of the payments that this screen takes itself, each exactly once. */
export class PaymentSubmission {
  isPaying = false;
  /** Somebody has pressed a way to pay, and it is not clear yet whether it may go ahead. */
  private isAsking = false;

  constructor(private readonly screen: PaymentScreen) {}

  handleOnPressPaid = () => {
    const { totals, tenders } = this.screen;
    const pending = totals.getResolvedPending();
    if (pending === null) return;
    if (totals.isPaid()) this.screen.completion.handlePopToTop();
    else if (totals.order.paymentAcceptType === PaymentAcceptType.ONLINE) this.submitPaymentOnlineCapture();
    else if (isDue(pending)) tenders.handleOnPressAnyTender();
    else this.submitPaymentReceived();
  };

  /** Records what was entered on this screen. The tenders go out as they were handed over, the change beside them. */
  submitPaymentReceived = () => {
    const { received, send } = this.describeEntered();
    return this.pay('submitPaymentReceived', received, send);
  };

  private describeEntered(): { received: Received; send: Send } {
    const { totals, tenders, tips } = this.screen;
    const { order, bill } = totals;
    const change = Math.max(0, -(totals.getResolvedPending() ?? 0));
    const amount = sumOf(tenders.entered, tender => tender.value);
    const send: Send = client =>
      client.cashPaymentReceived(
        userId(),
        order.id,
        tenders.entered,
        change,
        totals.priceKind === 'cash',
        totals.getSkippedTotal(),
        tips.lines,
        bill?.id,
        PaymentManager.getInstance().getPaymentRequestId(),
      );
    return { received: { amount, change }, send };
  }

  /** Money on the counter would be forgotten if the application ended while a card pays the rest. */
  recordEntered = async () => {
    const { totals, tenders, completion } = this.screen;
    if (!tenders.entered.length) return;
    const { received, send } = this.describeEntered();
    const { order, billId } = await this.payOnce({ billId: totals.bill?.id ?? null, received }, send);
    tenders.clear(billId);
    await completion.takeOrder(order, billId);
    this.screen.redraw();
  };

  /** Charges what was accepted online, or a stored card with all that is due. */
  submitPaymentOnlineCapture = (card?: PaymentMethod) => {
    const { totals, tips } = this.screen;
    const { order, bill } = totals;
    const amount = totals.getResolvedPending() ?? 0;
    const send: Send = client =>
      client.orderRequestPaymentCompletion(
        userId(),
        order.id,
        totals.priceKind === 'cash',
        totals.getSkippedTotal(),
        tips.lines,
        bill?.id,
        null,
        card?.id,
      );
    // The server charges the rest, so it has to know what lies on the counter.
    return this.pay('submitPaymentOnlineCapture', { amount, change: 0 }, send, this.recordEntered);
  };

  private async pay(operation: string, received: Received, send: Send, before?: () => Promise<void>) {
    if (this.isPaying) return;
    this.isPaying = true;
    const { totals } = this.screen;
    const attempt: PaymentAttempt = { billId: totals.bill?.id ?? null, received };
    log(operation, { orderId: totals.order.id, billId: attempt.billId, ...received });
    await this.screen.act(
      `ServicePaymentActionView/${operation}`,
      async () => {
        try {
          await before?.();
          return await this.settle(await this.payOnce(attempt, send));
        } finally {
          this.isPaying = false;
        }
      },
      this.goOn,
    );
  }

  private async payOnce(attempt: PaymentAttempt, send: Send): Promise<Paid> {
    try {
      return await payOnce(this.screen.totals.order, attempt, send);
    } catch (failure) {
      // Somebody else may have paid or changed it meanwhile. Whether it is over must be known before anything is said.
      if (isRefused(failure)) await this.screen.loadData();
      throw failure;
    }
  }

  private async settle(paid: Paid) {
    this.screen.tenders.clear(paid.billId);
    // A payment smaller than the tip does not carry it: the next one will.
    if (toAmount(paid.order.tip) > 0) this.screen.tips.clear(paid.billId);
    return { ...paid, isSettled: await this.screen.completion.takeOrder(paid.order, paid.billId) };
  }

  private goOn = ({ isSettled, received }: Paid & { isSettled: boolean }) =>
    this.screen.completion.goOn(isSettled, received);

  // Before money is taken ----------------------------------------------------------------------------------------------

  /** Nobody pays in another way while a card may have paid already. */
  whenClear(then: () => void) {
    return this.goAhead('whenClear', then, async () => !(await this.screen.recovery.hasOpenCharge()));
  }

  /** The server refuses money that is not due; a card terminal takes it. */
  whenStillDue(then: () => void) {
    return this.goAhead('whenStillDue', then, () => this.isStillDue());
  }

  /** First of all it must be known whether the payment counted whose answer was lost. */
  private goAhead(operation: string, then: () => void, isRight: () => Promise<boolean>) {
    if (this.isPaying || this.isAsking) return;
    // The order that the screen was opened with may be an old one.
    if (!this.screen.totals.isLoaded) return this.screen.loadData();
    return this.screen.act(
      `ServicePaymentActionView/${operation}`,
      async () => {
        this.isAsking = true;
        try {
          if (await findLostHandOver(this.screen.totals.order)) return this.screen.loadData;
          const found = await this.findLost();
          if (!found) return (await isRight()) ? then : () => {};
          const settled = await this.settle(found);
          return () => this.goOn(settled);
        } finally {
          this.isAsking = false;
        }
      },
      next => next(),
    );
  }

  /** Somebody may have paid or changed the order on another device. Without the cloud, a card can be charged all the same. */
  private async isStillDue() {
    const { order, bill } = this.screen.totals;
    const read = async () => {
      const now = await OrderManager.getInstance().retrieveOrder(userId(), order.id);
      if (!bill || isSameDebt(now, order)) return { now, isSame: isSameDebt(now, order) };
      // Others may pay their bills meanwhile.
      const bills = await ConnectionManager.getInstance(OrdersApi).retrieveOrderPaymentBills(userId(), order.id);
      return { now, isSame: bills.some(one => one.id === bill.id && isSameDebt(one, bill)) };
    };
    let isCanceled = false;
    try {
      const { now, isSame } = await within('ServicePaymentActionView/isStillDue', PATIENCE_MS, read);
      if (isSame && now.orderStatus === order.orderStatus && !isElsewhere(now)) return true;
      isCanceled = now.orderStatus === OrderStatus.CANCELED;
    } catch (failure) {
      error('ServicePaymentActionView/isStillDue', failure);
      if (!isHidden(failure)) return true;
      this.screen.tellOver();
      return false;
    }
    await this.screen.loadData();
    if (isCanceled) this.screen.tellOver();
    else this.screen.tellChanged();
    return false;
  }

  private async findLost(): Promise<Paid | null> {
    const { order } = this.screen.totals;
    const attempt = await findLostPayment(order);
    if (!attempt) return null;
    const extras = { hydrateExtras: 'transactions' } as const;
    return { ...attempt, order: await OrderManager.getInstance().retrieveOrder(userId(), order.id, extras) };
  }
}
