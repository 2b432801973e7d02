import { ConnectionManager } from '@/api/ConnectionManager';
import { takeOver } from '@/api/core/once';
import { type LiteCash, OrdersApi } from '@/api/orders';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { noteCutOff } from '@/features/draft/cutOff';
import { type calculateLiteCart, fromMinor, toMinor } from '@/features/draft/liteCart';
import { OrderInProgress } from '@/features/draft/OrderInProgress';
import { setProductsUnassigned } from '@/features/draft/orderLines';
import { getOrder } from '@/features/draft/orderMapping';
import { initializeForSale } from '@/features/draft/orderStart';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { cloudNow } from '@/foundation/cloudTime';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { newUuid } from '@/foundation/uuid';
import type { Customer } from '@/models/customers/Customer';
import type { Json } from '@/models/Model';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { Order, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { asWritten } from '../asWritten';
import type { PaymentAttempt } from '../charge/payOnce';
import { CardPart, cardMinorOf, chargedOf, elsewhereMinorOf } from './CardPart';
import { CheckoutList } from './CheckoutList';
import { isPermanentRejection, type LiteCheckoutFailure, NO_SESSION, toFailure } from './failures';
import { countLost, settleLost, whileCounted } from './waitingCount';

export { chargedOf, elsewhereMinorOf } from './CardPart';
export { type LiteCheckoutFailure, liteCheckoutErrorMessage } from './failures';

export type LiteCartTotals = ReturnType<typeof calculateLiteCart>;

/** How a sale is paid, in hundredths. What is not cash is charged to a card. */
export interface LitePayment {
  cashMinor: number;
  /** What the customer handed over. */
  tenderedMinor: number;
  /** What is in it for the team. */
  tips?: LiteCash['tips'];
  /** The card was charged at a terminal of another system. */
  isElsewhere?: boolean;
}
export const cardLitePayment = (): LitePayment => ({ cashMinor: 0, tenderedMinor: 0 });

/** One guest's part of a saved order that several share. */
export interface PaidBill {
  id: number;
  /** Nobody else has still to pay. */
  isLast: boolean;
}

/** A sale that is over and paid, on its way to the cloud. */
export interface LiteCheckout {
  /** Also the key under which the cloud takes it once, and the card terminal's reference. */
  checkoutId: string;
  userId: number;
  /** Null for a professional who works alone. */
  businessId: number | null;
  terminalId: number | null;
  /** The terminal was asked to charge a card, and nothing on this record says yet what came of it. */
  isCharging?: boolean;
  totals: LiteCartTotals;
  taxIncluded: boolean;
  payment: LitePayment;
  /** What the terminal answered. */
  paymentPayload: Json | null;
  surcharge: number;
  createdAt: string;
  /** Sold at the simple till, which has worked out the total by itself. */
  isSimple?: boolean;
  /** What was sold. */
  order: Json;
  /** What was paid, where that is not all of the order. */
  bill?: PaidBill;
  /** The name under which the till had begun to save it, when the network went. */
  lostAct?: string | null;
  /** What its kitchen must be told, on the disk with the sale: a till that dies now tells it at its next start. */
  kitchenTickets?: KitchenTicket[];
}

export interface LiteFailedCheckout extends LiteCheckout {
  failure: LiteCheckoutFailure;
  failedAt: string;
  /** Under which the terminal was asked to give its money back. */
  refundReference?: string;
}

/** One of the three is set. */
export interface LiteCheckoutResult {
  order: Order | null;
  /** The sale is safe on this device, and the cloud does not have it; or nobody knows yet whether the card has paid. */
  pending: boolean;
  failed: LiteCheckoutFailure | null;
  checkoutId: string;
}

const AGAIN_MS = 20_000;

const app = () => ApplicationManager.getInstance();
const client = () => ConnectionManager.getInstance(OrdersApi);
const log = (event: string, data?: object) => opsLog(LogAction.PAYMENT, `LiteCheckoutManager/${event}`, data);

/**
 * Takes sales that are over and paid to the cloud, each once, however long it is out of reach. They lie on the device's
 * disk until the cloud has them; what it refuses lies there until somebody has dealt with it.
 */
export class LiteCheckoutManager {
  private static instance: LiteCheckoutManager | null = null;
  static getInstance() {
    return (LiteCheckoutManager.instance ??= new LiteCheckoutManager());
  }

  /** Sent since the application began. */
  private resolvedOrders = new Map<string, Order>();
  /** On their way to the cloud now: nobody sends one of them a second time meanwhile. */
  private sending = new Map<string, Promise<Order>>();
  /** Their customers still stand at the till, and its screen prints what they take along. */
  private atCounter = new Set<string>();
  private refunding = new Map<string, Promise<boolean | null>>();
  private retryPromise: Promise<Order[]> | null = null;
  private watchers = new Set<() => void>();
  private announce = () => {
    for (const watcher of this.watchers) watcher();
  };
  private pending = new CheckoutList<LiteCheckout>(
    ApplicationPreference.LITE_PENDING_CHECKOUTS,
    this.announce,
    whileCounted,
  );
  private failed = new CheckoutList<LiteFailedCheckout>(ApplicationPreference.LITE_FAILED_CHECKOUTS, this.announce);
  private card = new CardPart(this.pending);
  private subscriptions: Subscriber[] = [];
  private stops: (() => void)[] = [];
  private again: ReturnType<typeof setTimeout> | undefined;

  /** Called whenever one of the lists has changed. Returns how to stop. */
  watch(watcher: () => void) {
    this.watchers.add(watcher);
    return () => void this.watchers.delete(watcher);
  }

  // What lies on the disk ----------------------------------------------------------------------------------------------

  loadPending = this.pending.load;
  savePending = this.pending.save;
  loadFailed = this.failed.load;
  getPendingCount = async () => (await this.loadPending()).length;
  /** Paid sales that a browser has deleted before the cloud had them. */
  getLostCount = async () => countLost(await this.getPendingCount());
  settleLost = () => settleLost().then(this.announce);
  getFailedCount = async () => (await this.loadFailed()).length;
  /** Whether a saved order, or this bill of it, was paid here, of which the cloud has still to hear. */
  holdsPaymentOf = async ({ id }: Order, billId?: number | null) =>
    (await this.loadPending()).some(
      ({ order, bill }) => id && order?.id === id && (!bill || (billId ? bill.id === billId : bill.isLast)),
    );
  /** What guests at a table have ordered and paid without a network. The cloud gives it a number later. */
  loadSoldAt = async (sessionId: number | null): Promise<Order[]> =>
    (await this.loadPending())
      .filter(({ order }) => order && !order.id && sessionId && order.restaurantTableSessionId === sessionId)
      .map(kept => {
        const order = asWritten(this.buildOrder(kept));
        const [orderStatus, paymentStatus] = [OrderStatus.COMPLETED, OrderPaymentStatus.COMPLETED];
        return order.copyWith({ orderStatus, paymentStatus, paid: order.total });
      });
  getFailedCheckout = (checkoutId: string) => this.failed.find(checkoutId);
  /** Neither here nor among the failed ones: the cloud has it, or the card was not charged. */
  getPendingCheckout = (checkoutId: string) => this.pending.find(checkoutId);
  /** Of these nobody knows yet whether the card has paid. The next customer can be served all the same. */
  loadChecking = async () =>
    (await this.loadPending()).filter(one => one.isCharging && this.isOfHere(one) && !this.card.isAtWork(one));
  /** Somebody has seen on the terminal that no card was charged. It goes once the terminal cannot say otherwise any more. */
  setAsideCharge = (checkoutId: string) => this.card.setAside(checkoutId).then(this.retryNow);

  async markFailed(checkout: LiteCheckout, failure: LiteCheckoutFailure) {
    await this.failed.put({ ...checkout, failure, failedAt: new Date().toISOString() });
    await this.pending.remove(checkout.checkoutId);
  }

  /** Somebody has put right what the server did not like. */
  async retryFailed({ failure, failedAt, refundReference, ...checkout }: LiteFailedCheckout) {
    if ((await this.card.endOfRefund(refundReference)) !== false) throw new Error('Its money may have gone back');
    log('retryFailed', { checkoutId: checkout.checkoutId, reference: failure.reference });
    await this.pending.put(checkout);
    await this.failed.remove(checkout.checkoutId);
    return this.syncCheckout(checkout.checkoutId);
  }

  /** Somebody has entered the sale anew. */
  async dropFailed(checkout: LiteFailedCheckout) {
    const { checkoutId, totals, createdAt, failure } = checkout;
    log('dropFailed', { checkoutId, createdAt, totalMinor: totals.totalMinor, reference: failure.reference });
    await this.failed.remove(checkoutId);
    await this.card.forget(checkout);
    this.joinKitchen(checkout, null);
  }

  /** The card gets back what it has paid, and the sale is gone. Else false, or null while nobody knows. */
  refundFailed({ checkoutId }: LiteFailedCheckout): Promise<boolean | null> {
    const run =
      this.refunding.get(checkoutId) ?? this.refund(checkoutId).finally(() => this.refunding.delete(checkoutId));
    this.refunding.set(checkoutId, run);
    return run;
  }

  private async refund(checkoutId: string) {
    const refused = await this.getFailedCheckout(checkoutId);
    if (!refused) return true;
    let tried = refused;
    const isBack = await this.card.refund(refused, refundReference => {
      tried = { ...refused, refundReference };
      return this.failed.update(tried);
    });
    if (isBack) await this.dropFailed(tried);
    return isBack;
  }

  // A sale with its payment --------------------------------------------------------------------------------------------

  private begin(fields: Pick<LiteCheckout, 'totals' | 'taxIncluded' | 'payment'>): Omit<LiteCheckout, 'order'> {
    const owner = app().getOwner();
    const userId = app().getUser()?.id;
    if (!userId || !owner) throw new Error(NO_SESSION);
    const nothing = { terminalId: null, paymentPayload: null, surcharge: 0 };
    const createdAt = cloudNow().toISOString();
    return { checkoutId: newUuid(), userId, businessId: owner.businessId, ...fields, ...nothing, createdAt };
  }

  /**
   * Keeps the sale, charges what is not cash to a card, and sends it. It fails where no card was charged, and then nothing
   * is kept.
   */
  async charge(
    products: readonly OrderProduct[],
    totals: LiteCartTotals,
    taxIncluded: boolean,
    payment = cardLitePayment(),
    customer: Customer | null = null,
  ): Promise<LiteCheckoutResult> {
    const begun = this.begin({ totals, taxIncluded, payment });
    const { checkoutId } = begun;
    const order = this.describe(products, begun, customer);
    const result = { order: null, pending: false, failed: null, checkoutId };
    let checkout: LiteCheckout | null = { ...begun, isSimple: true, order };
    this.atCounter.add(checkoutId);
    try {
      if (cardMinorOf(checkout) > 0) checkout = await this.card.charge(checkout);
      else await this.pending.put(checkout);
    } catch (failure) {
      this.atCounter.delete(checkoutId);
      throw failure;
    }
    if (!checkout) {
      this.tryLater();
      return { ...result, pending: true };
    }
    try {
      return { ...result, order: await this.sync(checkout) };
    } catch (failure) {
      error('LiteCheckoutManager/charge/sync', failure);
      if (isPermanentRejection(failure)) return { ...result, failed: toFailure(failure) };
      this.tryLater();
      return { ...result, pending: true };
    }
  }

  /** An order of its own: the one that is being built at the till stays as it is. */
  private describe(
    products: readonly OrderProduct[],
    { totals, createdAt }: Pick<LiteCheckout, 'totals' | 'createdAt'>,
    customer: Customer | null,
  ): Json {
    const draft = new OrderInProgress();
    initializeForSale(draft, app().getUser(), app().getBusiness());
    setProductsUnassigned(draft, [...products]);
    const [subtotal, tax, total] = [totals.subtotalMinor, totals.taxMinor, totals.totalMinor].map(fromMinor);
    const requested = { requestCustomer: customer, requestCustomerId: customer?.id ?? null };
    const sold = this.recordOf(
      getOrder(draft)!.copyWith({ subtotal, tax, total, createdAt: new Date(createdAt), ...requested }),
    );
    // The cloud keeps to the prices that the customer was told, though the catalog may change.
    return { ...sold, products: sold.products.map((line: Json) => ({ ...line, basePrice: line.price })) };
  }

  /** The server knows everybody by her id, except whom only this device knows. */
  private recordOf(sold: Order): Json {
    const customer = sold.requestCustomer;
    return { ...client().buildOrderPayload(sold), ...(customer && !customer.id && { requestCustomer: customer }) };
  }

  /**
   * Keeps a sale that a till without a network was paid for in cash. It is on the disk when this resolves, and goes out by
   * itself. `lostAct` names what the till had begun before: it may have counted.
   */
  async keepSale(
    order: Order,
    payment: LitePayment,
    lostAct: string | null = null,
    bill?: PaidBill,
  ): Promise<LiteCheckout> {
    const [subtotalMinor, taxMinor, totalMinor] = [order.subtotal, order.tax, order.total].map(toMinor);
    const totals = { lines: [], subtotalMinor, taxMinor, totalMinor };
    const taxIncluded = app().getEntityOption()?.taxSaleIncluded === true;
    const checkout = this.begin({ totals, taxIncluded, payment });
    const { createdAt, userId } = checkout;
    // The discounts of a new order are those of the moment in which its total was told, though paying takes a while.
    const toldAt = order.id ? null : order.createdAt;
    const sold = order.copyWith({
      createdAt: toldAt ?? new Date(createdAt),
      sellerUserId: order.sellerUserId ?? userId,
    });
    // What guests share was cooked before.
    const kitchenTickets = bill
      ? []
      : PrinterManager.getInstance().ticketsHere(sold.copyWith({ paymentStatus: OrderPaymentStatus.COMPLETED }));
    const kept = { ...checkout, order: this.recordOf(sold), bill, lostAct, kitchenTickets };
    // It fails unless the sale lies on the disk: nobody may give change for one that nothing remembers.
    await this.pending.put(kept);
    log('keepSale', { checkoutId: kept.checkoutId, totalMinor });
    this.retryNow();
    return kept;
  }

  // To the cloud -------------------------------------------------------------------------------------------------------

  resolvePayment = ({ payment }: LiteCheckout) => payment ?? cardLitePayment();

  buildOrder({ order }: LiteCheckout): Order {
    if (!app().getUser()) throw new Error(NO_SESSION);
    return new Order().deserialize(order);
  }

  /** Whoever is signed in sends it; the record says who has sold. */
  sync(checkout: LiteCheckout): Promise<Order> {
    const { checkoutId } = checkout;
    const known = this.resolvedOrders.get(checkoutId);
    if (known) return Promise.resolve(known);
    const run = this.sending.get(checkoutId) ?? this.sendOnce(checkout).finally(() => this.sending.delete(checkoutId));
    this.sending.set(checkoutId, run);
    return run;
  }

  private async sendOnce(checkout: LiteCheckout): Promise<Order> {
    let record = checkout;
    const join = async (joined: LiteCheckout) => {
      record = joined;
      await this.pending.update(joined);
    };
    try {
      const sold = (await this.settleLostAct(checkout, join)) ?? (await this.send(record));
      noteCutOff(null);
      this.resolvedOrders.set(checkout.checkoutId, sold);
      await this.card.forget(checkout);
      await this.pending.remove(checkout.checkoutId);
      this.joinKitchen(checkout, sold.id);
      if (checkout.isSimple && !this.atCounter.has(checkout.checkoutId)) this.printLate(sold);
      EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, sold);
      return sold;
    } catch (failure) {
      if (isPermanentRejection(failure)) await this.markFailed(record, toFailure(failure));
      throw failure;
    }
  }

  /** The next customer is served. A ticket that was still to come is printed when the cloud has its number. */
  leaveCounter(checkoutId: string, isWaiting: boolean) {
    this.atCounter.delete(checkoutId);
    const sold = this.resolvedOrders.get(checkoutId);
    if (isWaiting && sold) this.printLate(sold);
  }

  /** It was promised, so nobody is asked again. */
  private async printLate(sold: Order) {
    try {
      if (await PrinterManager.getInstance().canPrintAutomatic())
        await PrinterManager.getInstance().printLiteTicket(sold, 'invoice');
    } catch (failure) {
      error('LiteCheckoutManager/printLate', failure);
    }
  }

  /** What has yet to be printed for it belongs to the order from now on. */
  private joinKitchen = ({ kitchenTickets = [] }: LiteCheckout, orderId: number | null) =>
    PrinterManager.getInstance()
      .joinKitchen(kitchenTickets, orderId)
      .catch(failure => error('LiteCheckoutManager/joinKitchen', failure));

  /** Tells the kitchens what a till that died had no time for. */
  async tellKitchens() {
    for (const { order, kitchenTickets } of await this.loadPending())
      if (kitchenTickets)
        await PrinterManager.getInstance()
          .printOrderItemsFromTags(new Order().deserialize({ ...order, kitchenTickets }))
          .catch(failure => error('LiteCheckoutManager/tellKitchens', failure));
  }

  private async send(checkout: LiteCheckout): Promise<Order> {
    const { checkoutId, terminalId, paymentPayload, taxIncluded, isSimple } = checkout;
    const { cashMinor, tenderedMinor, tips } = this.resolvePayment(checkout);
    const hasCard = cardMinorOf(checkout) > 0;
    const { amount, surcharge } = chargedOf(checkout);
    const order = this.buildOrder(checkout);
    order.kitchenTickets = await PrinterManager.getInstance().toldHere(checkout.kitchenTickets ?? []);
    const customer = order.requestCustomer;
    if (customer && !customer.id)
      order.requestCustomerId = (await CustomerManager.getInstance().trySyncUnsyncedCustomer(customer)).id;
    return client().liteCheckout(
      app().getUser()?.id,
      checkoutId,
      hasCard ? terminalId : null,
      order,
      amount,
      hasCard ? paymentPayload : null,
      cashMinor > 0
        ? { amount: fromMinor(cashMinor), tendered: fromMinor(tenderedMinor), tips, paymentBillId: checkout.bill?.id }
        : null,
      surcharge,
      { taxIncluded, simple: isSimple },
      fromMinor(elsewhereMinorOf(checkout)),
    );
  }

  /**
   * The till may have saved the order before the network went, or told of its payment, and never heard of it. An order that
   * was saved is the one that is paid now; one that was paid is answered, and nothing is left to send. If only a part of it
   * was paid, the cloud refuses the whole, so that somebody looks at the money.
   */
  private async settleLostAct(
    { lostAct, order, ...checkout }: LiteCheckout,
    join: (joined: LiteCheckout) => Promise<void>,
  ): Promise<Order | null> {
    if (!lostAct) return null;
    let paid: Order | null = null;
    const { bill } = checkout;
    await takeOver<OrdersApi, Order, PaymentAttempt | null>(
      client(),
      lostAct,
      answering => answering.createOrder(null, new Order()),
      async (found, about) => {
        const hasPaid = bill ? about?.billId === bill.id : found.isPaid();
        if (order.id && !hasPaid) return join({ ...checkout, order });
        if (order.id) {
          paid = found;
          return this.pending.remove(checkout.checkoutId);
        }
        const ids = new Map(found.products?.map(({ orderReference, id }) => [orderReference, id]));
        const products = order.products.map((line: Json) => ({ ...line, id: ids.get(line.orderReference) ?? null }));
        return join({ ...checkout, order: { ...order, id: found.id, products } });
      },
    );
    return paid;
  }

  /** The order of a checkout, sent now if need be; null while the cloud does not have it. */
  async syncCheckout(checkoutId: string): Promise<Order | null> {
    const known = () => this.resolvedOrders.get(checkoutId) ?? null;
    if (known()) return known();
    if (this.retryPromise) {
      await this.retryPromise;
      return known();
    }
    try {
      const kept = await this.pending.find(checkoutId);
      const checkout = kept && (await this.card.settle(kept));
      return checkout && (await this.sync(checkout));
    } catch (failure) {
      error('LiteCheckoutManager/syncCheckout', failure);
      return null;
    }
  }

  /** A colleague sends them too: money must not wait for the person who took it to come back. */
  isOfHere = ({ businessId, userId }: LiteCheckout) =>
    businessId ? businessId === app().getBusiness()?.id : userId === app().getUser()?.id;

  /** Sends what waits, in the order in which it was sold. Whoever asks meanwhile gets the same run. It never fails. */
  retryPending = (): Promise<Order[]> =>
    (this.retryPromise ??= this.sendAll()
      .catch((failure): Order[] => {
        error('LiteCheckoutManager/sendAll', failure);
        return [];
      })
      .finally(() => {
        this.retryPromise = null;
      }));

  /** For news of a sale or of the network: a run that is under way knows nothing of them, and may wait in vain. */
  retryNow = () => Promise.resolve(this.retryPromise).then(this.retryPending);

  private async sendAll(): Promise<Order[]> {
    clearTimeout(this.again);
    const sent: Order[] = [];
    let isLeft = false;
    const waiting = app().isLogged() ? (await this.loadPending()).filter(this.isOfHere) : [];
    for (const kept of waiting)
      try {
        const checkout = await this.card.settle(kept);
        if (checkout) sent.push(await this.sync(checkout));
        else isLeft = true;
      } catch (failure) {
        error('LiteCheckoutManager/retryPending', failure);
        isLeft ||= !isPermanentRejection(failure);
        // Each of the others would wait as long for no answer.
        if (hasNoAnswer(failure)) break;
      }
    if (isLeft) this.tryLater();
    return sent;
  }

  private tryLater() {
    clearTimeout(this.again);
    if (this.stops.length) this.again = setTimeout(this.retryPending, AGAIN_MS);
  }

  // For as long as the application runs --------------------------------------------------------------------------------

  initialize() {
    const resume = () => {
      this.tellKitchens();
      return this.retryPending();
    };
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOAD_SOFT, resume),
      events.subscribeEvent(EventType.APPLICATION_OPENNED, this.retryPending),
    ];
    this.stops = [device.watchNetwork(({ isConnected }) => isConnected && this.retryNow())];
  }

  release() {
    clearTimeout(this.again);
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    for (const stop of this.stops.splice(0)) stop();
  }
}
