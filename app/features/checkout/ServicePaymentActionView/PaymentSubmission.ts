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

interface Attempt {
  billId: number | null;
  received: Received;
}
type Paid = Attempt & { order: Order };

const userId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** A refusal counts for nothing; anything else may have happened although nobody said so. */
const isRefused = (failure: unknown) => failure instanceof ServerError && Number(failure.status) < 500;

/** Tells the server of the payments that this screen takes itself, each exactly once. */
export class PaymentSubmission {
  isPaying = false;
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

  // After a lost answer ------------------------------------------------------------------------------------------------

  /**
   * Whatever takes money waits until it is known what became of the money before it: of a payment whose answer was lost,
   * and of a card that may have been charged. A card payment looks after the latter itself.
   */
  whenClear(then: () => void, isCard = false) {
    if (this.isPaying) return;
    const { totals, recovery } = this.screen;
    // The order that the screen was opened with may be an old one.
    if (!totals.isLoaded) return this.screen.loadData();
    return this.screen.act(
      'ServicePaymentActionView/whenClear',
      async () => {
        const found = await this.findLost();
        if (found) return this.settle(found);
        return !isCard && (await recovery.hasOpenCharge()) ? null : 'clear';
      },
      settled => {
        if (settled === 'clear') then();
        else if (settled) this.goOn(settled);
      },
    );
  }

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
      .find(one => !knownBefore.has(one.id) && !isDue(Math.abs(toAmount(one.amount) - amount)));
    return ours ? { order, billId, received } : null;
  }
}
