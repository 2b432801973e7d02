import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OrderManager } from '../order/OrderManager';
import { log, outlineOf } from '../order/orderLog';

interface TotalsHost {
  /** Runs before each request, for what the server must know besides the cart. */
  prepare(): void;
  onLoading(): void;
  /** The order with its new totals, or with the ones it had after a failure. Loading: another request follows. */
  onSettled(order: Order, loading: boolean, failure: unknown): void;
}

/** The log and the customer's display can wait until the cashier has seen her change. */
const afterFrame = (run: () => void) => requestAnimationFrame(() => setTimeout(run));

/**
 * Keeps the totals of the order in progress up to date. One request is out at a time, and whatever changes meanwhile leads
 * to exactly one more. An answer for other discounts, or for an order that has been left, reaches nobody.
 */
export class TotalsCycle {
  private calculationsInFlight = false;
  private loadCalculationsPending = false;
  private released = false;

  constructor(private readonly host: TotalsHost) {}

  release() {
    this.released = true;
  }

  load = () => {
    if (this.calculationsInFlight) {
      this.loadCalculationsPending = true;
      return;
    }
    this.calculationsInFlight = true;
    this.host.onLoading();
    this.perform();
  };

  private async perform(): Promise<void> {
    const manager = OrderManager.getInstance();
    const generation = manager.getOrderGeneration();
    const version = manager.getRelatedDiscountsVersion();
    let totals: OrderTotals | null = null;
    let failure: unknown = null;
    try {
      totals = await this.ask();
    } catch (thrown) {
      failure = thrown;
    }
    const order = manager.getOrder();
    if (this.released || !order) {
      this.calculationsInFlight = false;
      return;
    }
    const sameOrder = manager.getOrderGeneration() === generation;
    if (!sameOrder || manager.getRelatedDiscountsVersion() !== version) this.loadCalculationsPending = true;
    else if (totals) this.take(totals);

    const again = this.loadCalculationsPending;
    this.loadCalculationsPending = false;
    this.calculationsInFlight = again;
    this.host.onSettled(manager.getOrder()!, again, sameOrder ? failure : null);
    if (again) await this.perform();
  }

  private async ask(): Promise<OrderTotals | null> {
    this.host.prepare();
    const manager = OrderManager.getInstance();
    const order = manager.getOrder();
    if (!order) return null;
    const userId = ApplicationManager.getInstance().getUser()?.id;
    const answer = ConnectionManager.getInstance(OrdersApi).retrieveOrderTotals(userId, order);
    afterFrame(() => log('order', { order: outlineOf(order), lastAddedItem: manager.getLastAddedItem()?.id ?? null }));
    return answer;
  }

  private take(orderTotals: OrderTotals) {
    const manager = OrderManager.getInstance();
    manager.setOrderTotals(orderTotals);
    const generation = manager.getOrderGeneration();
    const order = manager.getOrder();
    afterFrame(() => {
      // The sale may have been left within this moment, and the display with it.
      if (this.released || manager.getOrderGeneration() !== generation) return;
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
