import { ConnectionManager } from '@/api/ConnectionManager';
import { error } from '@/foundation/errors';
import { ServerError } from '@/foundation/ServerError';
import { sumOf, toAmount } from '@/models/amounts';
import { type Order, PaymentAcceptType } from '@/models/Order';
import { ApplicationManager } from '@/shell/ApplicationManager';
import { OrderManager } from '../../sale/OrderManager';
import { isDue } from '../totals';
import { log } from './log';
import type { PaymentScreen } from './PaymentScreen';

/** What the customer gave, and gets back. */
export interface Received {
  amount: number;
  change: number;
}

type Send = (userId: number | null) => Promise<Order>;

interface Paid {
  order: Order;
  received: Received;
}

const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** A refusal counts for nothing; anything else may have happened although nobody said so. */
const isRefused = (failure: unknown) => failure instanceof ServerError && Number(failure.status) < 500;

/** Tells the server of the payments that this screen takes itself, each exactly once. */
export class PaymentSubmission {
  isPaying = false;
  /** The payments of the order before the one whose answer was lost. */
  private knownBefore: Set<number | null> | null = null;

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
      ConnectionManager.getInstance().cashPaymentReceived(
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
      ConnectionManager.getInstance().orderRequestPaymentCompletion(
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
    const { totals, tenders, tips, completion } = this.screen;
    const billId = totals.bill?.id ?? null;
    log(operation, { orderId: totals.order.id, billId, ...received });
    await this.screen.act(
      `ServicePaymentActionView/${operation}`,
      async () => {
        try {
          const paid = await this.payOnce(received, send);
          tenders.clear(billId);
          tips.clear();
          return { ...paid, isSettled: await completion.takeOrder(paid.order) };
        } finally {
          this.isPaying = false;
        }
      },
      paid => completion.goOn(paid.isSettled, paid.received),
    );
  }

  /** After a lost answer the order itself tells whether the payment counted; only then is anything sent again. */
  private async payOnce(received: Received, send: Send): Promise<Paid> {
    if (this.knownBefore) {
      const found = await this.findPayment(received);
      if (found) return found;
    }
    this.knownBefore ??= new Set(this.screen.totals.order.transactions?.map(({ id }) => id));
    try {
      const order = await send(userId());
      this.knownBefore = null;
      return { order, received };
    } catch (failure) {
      if (isRefused(failure)) this.knownBefore = null;
      else {
        const found = await this.findPayment(received).catch(unread =>
          error('ServicePaymentActionView/findPayment', unread),
        );
        if (found) return found;
      }
      throw failure;
    }
  }

  private async findPayment({ amount, change }: Received): Promise<Paid | null> {
    const order = await OrderManager.getInstance().retrieveOrder(userId(), this.screen.totals.order.id, {
      hydrateExtras: 'transactions',
    });
    const ours = order
      .getPurchaseTransactions()
      .find(one => !this.knownBefore?.has(one.id) && !isDue(Math.abs(toAmount(one.amount) - (amount - change))));
    if (!ours) return null;
    this.knownBefore = null;
    const given = toAmount(ours.change);
    return { order, received: { amount: toAmount(ours.amount) + given, change: given } };
  }
}
