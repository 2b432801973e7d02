import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentsApi } from '@/api/payments';
import { OrderManager } from '@/features/sale/order/OrderManager';
import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payment';
import { sumOf, toAmount } from '@/models/amounts';
import { type Order, PaymentAcceptType } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isDue } from '../charge/totals';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(payment);

/** What the customer gave, and gets back. */
export interface Received {
  amount: number;
  change: number;
}

type Send = (userId: number | null) => Promise<Order>;

interface Attempt {
  billId: number | null;
  received: Received;
}
type Paid = Attempt & { order: Order };

/** How long a customer with her card in hand waits for the cloud. */
const PATIENCE_MS = 3_000;

const isSameAmount = (one: unknown, other: unknown) => !isDue(Math.abs(toAmount(one) - toAmount(other)));
const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** A refusal counts for nothing; anything else may have happened although nobody said so. */
const isRefused = (failure: unknown) => failure instanceof ServerError && Number(failure.status) < 500;

/** Tells the server of the payments that this screen takes itself, each exactly once. */
export class PaymentSubmission {
  isPaying = false;
  /** Somebody has pressed a way to pay, and it is not clear yet whether it may go ahead. */
  private isAsking = false;
  /** Nobody knows whether it counted. With the payments that the order had before. */
  private lost: (Attempt & { knownBefore: Set<number | null> }) | null = null;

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
    const { totals, tenders, tips } = this.screen;
    const { order, bill } = totals;
    const change = Math.max(0, -(totals.getResolvedPending() ?? 0));
    const amount = sumOf(tenders.entered, tender => tender.value);
    return this.pay('submitPaymentReceived', { amount, change }, user =>
      ConnectionManager.getInstance(PaymentsApi).cashPaymentReceived(
        user,
        order.id,
        tenders.entered,
        change,
        totals.priceKind === 'cash',
        totals.getSkippedTotal(),
        tips.lines,
        bill?.id,
      ),
    );
  };

  /** Charges what was accepted online. */
  submitPaymentOnlineCapture = () => {
    const { totals, tips } = this.screen;
    const { order, bill } = totals;
    const amount = totals.getResolvedPending() ?? 0;
    return this.pay('submitPaymentOnlineCapture', { amount, change: 0 }, user =>
      ConnectionManager.getInstance(PaymentsApi).orderRequestPaymentCompletion(
        user,
        order.id,
        totals.priceKind === 'cash',
        totals.getSkippedTotal(),
        tips.lines,
        bill?.id,
      ),
    );
  };

  private async pay(operation: string, received: Received, send: Send) {
    if (this.isPaying) return;
    this.isPaying = true;
    const { totals } = this.screen;
    const attempt: Attempt = { billId: totals.bill?.id ?? null, received };
    log(operation, { orderId: totals.order.id, billId: attempt.billId, ...received });
    await this.screen.act(
      `ServicePaymentActionView/${operation}`,
      async () => {
        try {
          return await this.settle((await this.findLost()) ?? (await this.payOnce(attempt, send)));
        } finally {
          this.isPaying = false;
        }
      },
      this.goOn,
    );
  }

  private async payOnce(attempt: Attempt, send: Send): Promise<Paid> {
    try {
      return { ...attempt, order: await send(userId()) };
    } catch (failure) {
      if (isRefused(failure)) {
        this.lost = null;
        // Somebody else may have paid or changed it meanwhile.
        this.screen.loadData();
        throw failure;
      }
      const known = this.screen.totals.order.transactions?.map(({ id }) => id);
      this.lost = { ...attempt, knownBefore: this.lost?.knownBefore ?? new Set(known) };
      const found = await this.findLost().catch(unread => error('ServicePaymentActionView/findLost', unread));
      if (found) return found;
      throw failure;
    }
  }

  private async settle(paid: Paid) {
    this.lost = null;
    this.screen.tenders.clear(paid.billId);
    this.screen.tips.clear();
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
    const { order } = this.screen.totals;
    const read = () => OrderManager.getInstance().retrieveOrder(userId(), order.id);
    try {
      const now = await within('ServicePaymentActionView/isStillDue', PATIENCE_MS, read);
      const isSame = now.orderStatus === order.orderStatus && isSameAmount(now.total, order.total);
      if (isSame && isSameAmount(now.paid, order.paid)) return true;
    } catch (failure) {
      error('ServicePaymentActionView/isStillDue', failure);
      return true;
    }
    this.screen.loadData();
    this.screen.ask({ title: texts.payment_changed });
    return false;
  }

  // After a lost answer ------------------------------------------------------------------------------------------------

  /** Another payment has gone through since. */
  forgetLost() {
    this.lost = null;
  }

  private async findLost(): Promise<Paid | null> {
    if (!this.lost) return null;
    const { knownBefore, billId, received } = this.lost;
    const order = await OrderManager.getInstance().retrieveOrder(userId(), this.screen.totals.order.id, {
      hydrateExtras: 'transactions',
    });
    const amount = received.amount - received.change;
    const ours = order
      .getPurchaseTransactions()
      .find(one => !knownBefore.has(one.id) && isSameAmount(one.amount, amount));
    return ours ? { order, billId, received } : null;
  }
}
