import { OrderManager } from '@/features/draft/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { sumOf, toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import type { CreditQuote } from '@/models/loyalty/quoteLoyaltyCredit';
import type { Order } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';

/** An order whose customer spends her points, and what is left to pay of it. */
export interface PointsRequest {
  order: Order;
  pending: number;
}

/** What becomes of what she chooses. */
export interface Spending {
  setDiscounts(relatedDiscounts: OrderDiscount[]): Promise<unknown>;
  /** What follows waits until nothing lies over the screen any more. */
  payCredit(quote: CreditQuote): Promise<() => void>;
  /** Credit that was only promised can be taken back; what has paid already comes back with a refund. */
  removeCredit?(): void;
  /** The order is somebody else’s from now on. */
  setCustomer(customer: Customer): Promise<PointsRequest | null>;
}

/** Points that an order in progress promises, and that the cloud has not taken yet. */
export const promisedPoints = ({ relatedDiscounts, loyaltyCreditApplyPoints }: Order): number =>
  toAmount(loyaltyCreditApplyPoints) +
  sumOf(relatedDiscounts, ({ id, loyaltyReward }) => (id ? 0 : toAmount(loyaltyReward?.pointsRequired)));

/** At a kiosk the order is not saved yet: everything is written into it, and counts when it is sent. */
export function spendInProgress(onChanged: (order: Order) => void): Spending & { request(): PointsRequest | null } {
  const draft = OrderManager.getInstance();
  const request = () => {
    const order = draft.getOrder();
    const total = toAmount(draft.orderTotals?.total);
    return order && { order, pending: Math.max(0, total - toAmount(order.loyaltyCreditApplyAmount)) };
  };
  const changed = () => {
    const now = request();
    if (!now) return null;
    EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, now.order);
    onChanged(now.order);
    return now;
  };
  return {
    request,
    async setDiscounts(relatedDiscounts) {
      draft.setRelatedDiscounts(relatedDiscounts);
      changed();
    },
    async payCredit({ amount, points }) {
      draft.setLoyaltyCreditApply(amount, points);
      return () => void changed();
    },
    removeCredit() {
      draft.clearLoyaltyCreditApply();
      changed();
    },
    async setCustomer(customer) {
      draft.setRequestCustomer(customer);
      return changed();
    },
  };
}
