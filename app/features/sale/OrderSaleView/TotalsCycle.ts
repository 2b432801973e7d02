import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { OrderInProgress } from '../order/OrderInProgress';
import { OrderManager } from '../order/OrderManager';
import { log, outlineOf } from '../order/orderLog';

interface TotalsHost {
  onLoading(): void;
  /** The order with its new totals, or with the ones it had after a failure. Loading: another request follows. */
  onSettled(order: Order, loading: boolean, failure: unknown): void;
  /** The server asks other prices for the lines than the catalog said. */
  onOtherPrices(): void;
}

/** Besides its lines and discounts, an order costs what it does because of these. */
const PRICED_BY = [
  'generation',
  'relatedDiscountsVersion',
  'orderType',
  'requestCustomerId',
  'requestSubscriptionSubscriberId',
  'addressId',
  'catalogMenuId',
  'taxConfigurationOverride',
] as const satisfies (keyof OrderInProgress)[];

/** Lines are replaced when they change, so the same values cost the same. */
const basisOf = (order: OrderInProgress): unknown[] => [
  ...PRICED_BY.map(field => order[field]),
  ...order.services,
  ...order.products,
];

/** The log and the customer's display can wait until the cashier has seen her change, and so can the request. */
const afterFrame = (run: () => void) => requestAnimationFrame(() => setTimeout(run));

/**
 * Keeps the totals of the order in progress up to date: it alone decides when new ones are due. One request is out at a
 * time, and whatever changes meanwhile leads to exactly one more. An answer for other discounts, or for an order that has
 * been left, reaches nobody.
 */
export class TotalsCycle {
  /** What the last request was about. */
  private asked: unknown[] = [];
  private isAsking = false;
  private isReleased = false;

  constructor(private readonly host: TotalsHost) {}

  release() {
    this.isReleased = true;
  }

  /** Call it whenever the order may have changed. */
  follow = () => {
    if (!this.isDue()) return;
    this.host.onLoading();
    afterFrame(this.run);
  };

  /** Asks again though nothing has changed, as after a failure. */
  load = () => {
    this.asked = [];
    this.follow();
  };

  private isDue() {
    const order = OrderManager.getInstance();
    const basis = basisOf(order);
    // An order that has been empty from the start costs nothing.
    if (!order.isOpen || (!order.orderTotals && basis.length === PRICED_BY.length)) return false;
    return basis.length !== this.asked.length || basis.some((part, at) => part !== this.asked[at]);
  }

  private run = async () => {
    if (this.isAsking) return;
    this.isAsking = true;
    while (!this.isReleased && this.isDue()) await this.ask();
    this.isAsking = false;
  };

  private async ask() {
    const manager = OrderManager.getInstance();
    const asked = manager.getOrder()!;
    const generation = manager.getOrderGeneration();
    const version = manager.getRelatedDiscountsVersion();
    this.asked = basisOf(manager);
    afterFrame(() => log('order', { order: outlineOf(asked), lastAddedItem: manager.getLastAddedItem()?.id ?? null }));
    let totals: OrderTotals | null = null;
    let failure: unknown = null;
    try {
      const userId = ApplicationManager.getInstance().getUser()?.id;
      totals = await ConnectionManager.getInstance(OrdersApi).retrieveOrderTotals(userId, asked);
    } catch (thrown) {
      failure = thrown;
    }
    const isSameOrder = manager.getOrderGeneration() === generation;
    if (this.isReleased || !manager.isOpen) return;
    if (totals && isSameOrder && manager.getRelatedDiscountsVersion() === version) this.take(totals);
    this.host.onSettled(manager.getOrder()!, this.isDue(), isSameOrder ? failure : null);
  }

  private take(orderTotals: OrderTotals) {
    const manager = OrderManager.getInstance();
    const isCurrent = !this.isDue();
    const before = manager.products;
    manager.setOrderTotals(orderTotals);
    // The lines now carry what the answer says of them, which is no change to ask about.
    if (isCurrent) this.asked = basisOf(manager);
    if (manager.products.some((line, at) => line !== before[at])) this.host.onOtherPrices();
    const generation = manager.getOrderGeneration();
    const order = manager.getOrder();
    afterFrame(() => {
      // The sale may have been left within this moment, and the display with it.
      if (this.isReleased || manager.getOrderGeneration() !== generation) return;
      const { total, tax, discount } = orderTotals;
      log('totals', { total, tax, discount });
      log('sendcustomerdisplayorderupdate_caller', { message: 'OrderSaleView.performLoadCalculations' });
      const update = { order, state: CustomerDisplayState.ORDERING, orderTotals };
      PaymentManager.getInstance()
        .sendCustomerDisplayOrderUpdate(update)
        .catch(failure => error('OrderSaleView/sendCustomerDisplayOrderUpdate', failure));
      EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order });
    });
  }
}
