import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { cutOffBy, isCutOff, noteCutOff } from '@/features/draft/cutOff';
import type { OrderInProgress } from '@/features/draft/OrderInProgress';
import { OrderManager } from '@/features/draft/OrderManager';
import { log, outlineOf } from '@/features/draft/orderLog';
import { readPriceBook } from '@/features/draft/priceBook';
import { findCloudMatter, totalHere } from '@/features/draft/totalsHere';
import type { CustomerDisplayUpdate } from '@/features/payments/displays/displaySession';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { within } from '@/foundation/attempts';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

export interface TotalsState {
  /** Another request follows. */
  loading: boolean;
  /** Why the order has the totals that it had before. */
  failure: unknown;
  /** The cloud cannot be reached: without a failure, the totals were worked out here. */
  isCutOff: boolean;
}

/** The cloud answers again, and is asked for the totals next. */
const NEWS: TotalsState = { loading: false, failure: null, isCutOff: false };

interface TotalsHost {
  onLoading(): void;
  onSettled(order: Order, state: TotalsState): void;
  /** The server asks other prices than the catalog said, for these lines without a reason that the cashier knows. */
  onOtherPrices(lines: OrderProduct[]): void;
  /** What the customer's display is told besides. */
  describeShown?(): Partial<CustomerDisplayUpdate>;
}

/** Besides its lines and discounts, an order costs what it does because of these. */
const PRICED_BY = [
  'generation',
  'relatedDiscountsVersion',
  'orderType',
  'requestCustomerId',
  // Each copy of it may allow something else.
  'requestSubscriptionSubscriber',
  'addressId',
  'catalogMenuId',
  'taxConfigurationOverride',
  // The cars: a membership is for one of them.
  'metadata',
] as const satisfies (keyof OrderInProgress)[];

/** Lines are replaced when they change, so the same values cost the same. */
const basisOf = (order: OrderInProgress): unknown[] => [
  ...PRICED_BY.map(field => order[field]),
  ...order.services,
  ...order.products,
];

/** The log and the customer's display can wait until the cashier has seen her change, and so can the request. */
const afterFrame = (run: () => void) => requestAnimationFrame(() => setTimeout(run));

const AGAIN_MS = 5_000;
const NOTICED_MS = 1_000;

const client = () => ConnectionManager.getInstance(OrdersApi);
const askCloud = (order: Order, asked = client()) =>
  asked.retrieveOrderTotals(ApplicationManager.getInstance().getUser()?.id, order);

/** What this device can say for certain, or nothing. */
function reckonHere(order: Order): OrderTotals | null {
  const book = findCloudMatter(order) ? null : readPriceBook();
  return book && totalHere(order, book);
}

/** Without the lines that were changed since they were asked about: a price that was typed meanwhile stays. */
function ofUnchanged(totals: OrderTotals, { products, services }: Order): OrderTotals {
  const now = OrderManager.getInstance();
  const changed = new Set([
    ...now.products.filter(line => !products?.includes(line)).map(line => line.orderReference),
    ...now.services.filter(line => !services?.includes(line)).map(line => line.reference),
  ]);
  return {
    ...totals,
    productsTotals: totals.productsTotals?.filter(({ orderReference }) => !changed.has(orderReference)),
    servicesTotals: totals.servicesTotals?.filter(({ reference }) => !changed.has(reference)) ?? null,
  };
}

/**
 * Keeps the totals of the order in progress up to date: it alone decides when new ones are due. One request is out at a
 * time, and whatever changes meanwhile leads to exactly one more. An answer for other discounts, or for an order that has
 * been left, reaches nobody. While the cloud is out of reach the device reckons by itself, and asks again now and then.
 */
export class TotalsCycle {
  /** What the last request was about. */
  private asked: unknown[] = [];
  private isAsking = false;
  private isReleased = false;
  /** From which the last totals were made. */
  private menuId: number | null | undefined;
  private again: ReturnType<typeof setTimeout> | undefined;

  private readonly unwatch: () => void;

  constructor(private readonly host: TotalsHost) {
    if (isCutOff()) this.knockLater();
    this.unwatch = device.watchNetwork(({ isConnected }) => isConnected && isCutOff() && this.knock());
  }

  release() {
    this.isReleased = true;
    this.unwatch();
    clearTimeout(this.again);
  }

  /** Call it whenever the order may have changed. */
  follow = () => {
    if (!this.isDue()) return;
    if (isCutOff()) return afterFrame(this.settleHere);
    this.host.onLoading();
    afterFrame(this.run);
  };

  /** Asks again though nothing has changed, as after a failure. */
  load = () => {
    if (isCutOff()) return this.knock();
    this.asked = [];
    this.follow();
  };

  /** What the cloud has asked for the order as it is; null while newer totals are on their way. */
  getSettledTotals(): OrderTotals | null {
    return isCutOff() || this.isAsking || this.isDue() ? null : OrderManager.getInstance().orderTotals;
  }

  // Without the cloud --------------------------------------------------------------------------------------------------

  /** From now on the device reckons by itself, as after any request of the sale that got no answer. */
  cutOff(failure: unknown) {
    noteCutOff(failure);
    this.knockLater();
    this.settleHere();
  }

  private settleHere = () => {
    const manager = OrderManager.getInstance();
    if (this.isReleased || !manager.isOpen) return;
    this.asked = basisOf(manager);
    const totals = reckonHere(manager.getOrder()!);
    if (totals) this.take(totals);
    const failure = totals ? null : cutOffBy();
    this.host.onSettled(manager.getOrder()!, { loading: false, failure, isCutOff: true });
  };

  /** For somebody who is about to be paid: she learns it before she notices that she waits. */
  isBack = async (): Promise<boolean> => {
    await within('TotalsCycle/isBack', NOTICED_MS, this.knock).catch(() => {}); // still out, or slower than that
    return !isCutOff();
  };

  private knockLater() {
    clearTimeout(this.again);
    this.again = setTimeout(this.knock, AGAIN_MS);
  }

  /** Nobody at the till waits for the answer. */
  private knock = async () => {
    const order = OrderManager.getInstance().getOrder();
    if (this.isReleased) return;
    // The order may still be on its way.
    if (!order) return this.knockLater();
    const isOut = await askCloud(order, client().anew()).then(() => false, hasNoAnswer);
    if (this.isReleased) return;
    if (isOut) return this.knockLater();
    noteCutOff(null);
    this.host.onSettled(OrderManager.getInstance().getOrder() ?? order, NEWS);
    this.load();
    // What was sold meanwhile finds its way too.
    LiteCheckoutManager.getInstance().retryNow();
  };

  // With it ------------------------------------------------------------------------------------------------------------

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
      totals = await askCloud(asked);
    } catch (thrown) {
      failure = thrown;
    }
    if (this.isReleased || !manager.isOpen) return;
    if (hasNoAnswer(failure)) return this.cutOff(failure);
    const isSameOrder = manager.getOrderGeneration() === generation;
    if (totals && isSameOrder && manager.getRelatedDiscountsVersion() === version)
      this.take(ofUnchanged(totals, asked));
    const state = { loading: this.isDue(), failure: isSameOrder ? failure : null, isCutOff: false };
    this.host.onSettled(manager.getOrder()!, state);
  }

  private take(orderTotals: OrderTotals) {
    const manager = OrderManager.getInstance();
    const isCurrent = !this.isDue();
    const before = manager.products;
    manager.setOrderTotals(orderTotals);
    // The lines now carry what the answer says of them, which is no change to ask about.
    if (isCurrent) this.asked = basisOf(manager);
    const changed = manager.products.filter((line, at) => line !== before[at]);
    const isOtherMenu = this.menuId !== undefined && this.menuId !== manager.catalogMenuId;
    this.menuId = manager.catalogMenuId;
    if (changed.length) this.host.onOtherPrices(isOtherMenu ? [] : changed);
    const generation = manager.getOrderGeneration();
    const order = manager.getOrder();
    afterFrame(() => {
      // The sale may have been left within this moment, and the display with it.
      if (this.isReleased || manager.getOrderGeneration() !== generation) return;
      const { total, tax, discount } = orderTotals;
      log('totals', { total, tax, discount });
      log('sendcustomerdisplayorderupdate_caller', { message: 'OrderSaleView.performLoadCalculations' });
      const update = { order, state: CustomerDisplayState.ORDERING, orderTotals, ...this.host.describeShown?.() };
      PaymentManager.getInstance()
        .sendCustomerDisplayOrderUpdate(update)
        .catch(failure => error('OrderSaleView/sendCustomerDisplayOrderUpdate', failure));
      EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order });
    });
  }
}
