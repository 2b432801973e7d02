/*
 * Drives the API clients for orders, payments, transactions, tenders, displays and terminals
 * against one test cloud, through whole stories from cart to payout. The tests share that cloud,
 * its catalog and the signed-in account, so they are not independent: one that switches accounts
 * signs the main one in again before it goes on or ends. Calls go through a proxy that notes each
 * operation by name, and a test near the end compares those names with what the client classes
 * offer. It therefore needs the tests before it to have run. The last test removes a member of the
 * team whom earlier ones still sign in.
 */
import { WebSocket } from 'ws';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { DisplaysApi } from '@/api/displays';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import { TeamApi } from '@/api/team';
import { TendersApi } from '@/api/tenders';
import { TerminalsApi } from '@/api/terminals';
import { TransactionsApi } from '@/api/transactions';
import type { Item } from '@/models/catalog/Item';
import { Printer } from '@/models/devices/Printer';
import { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { Location } from '@/models/places/Location';
import type { Query } from '@/platform/backend/contract';
import { openTestCloud } from '../../testing';

/**
 * Filled by the proxy below and read by the test that looks for operations nobody has called.
 */
const called = new Set<string>();
const all = ConnectionManager.getInstance(
  CatalogApi,
  DisplaysApi,
  OrderStatesApi,
  OrdersApi,
  PaymentsApi,
  TendersApi,
  TerminalsApi,
  TransactionsApi,
);
/**
 * Notes each name that is read and hands out the method bound to the real object. Calls that one
 * method makes to another therefore bypass the proxy and are not noted; an operation counts only
 * when a test asks for it.
 */
const client = new Proxy(all, {
  get(_, name: keyof typeof all) {
    called.add(name);
    const member = all[name];
    return typeof member === 'function' ? (member as Function).bind(all) : member;
  },
});

/**
 * Set once in beforeAll, so these are not usable while the tests are being declared, only inside
 * them.
 */
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let elena: number;
let businessId: number;
let items: Item[];

beforeAll(async () => {
  cloud = await openTestCloud();
  const { origin } = cloud;
  // As a page does, which tells where it comes from.
  globalThis.WebSocket = class extends WebSocket {
    /**
     * Takes nothing but the address, as a browser's constructor may be called, and adds the origin
     * as an option, because the ws library sends none by itself.
     */
    constructor(url: string) {
      super(url, { origin });
    }
  } as unknown as typeof globalThis.WebSocket;
  elena = cloud.user.id!;
  businessId = cloud.user.businesses![0].id!;
  // Flattened across categories; a category without items adds nothing.
  items = (await client.retrieveItemsCategories(null, businessId)).flatMap(category => category.items ?? []);
});
afterAll(() => cloud.close());

/**
 * A name that is not in the catalog yields undefined in spite of the type, and the first use of a
 * field then throws.
 */
const itemOf = (name: string) => items.find(item => item.name === name)!;
/**
 * Turns a refusal into its reference so that it can be compared. Work that succeeds gives null, so
 * an expected refusal that does not come fails the test and does not slip through.
 */
const refused = (work: Promise<unknown>) =>
  work.then(
    () => null,
    failure => failure.reference,
  );
/**
 * Never reset, so the references of lines and visits stay distinct through all tests in the one
 * cloud.
 */
let count = 0;

/** An order in progress, as the sale screen hands it out. */
function cart(names: string[], fields: object = {}) {
  // Each name becomes a line of its own with quantity 1, even when it is repeated. Fields given by
  // the caller are spread last and can replace these products altogether.
  const products = names.map(name => {
    const { id: itemId, type, price } = itemOf(name);
    return { orderReference: `line ${++count}`, itemId, name, type, price, quantity: 1 };
  });
  return new Order().deserialize({ businessId, type: 'local', behavior: 'sale', currency: 'usd', products, ...fields });
}

/**
 * An order without products and with a single visit of a single item. The visit's time and
 * professional are what the calendar checks work on.
 */
function appointment(name: string, professionalUserId: number, reservationDate: Date, status = 'scheduled') {
  const { id: itemId, price, duration } = itemOf(name);
  const serviceItems = [{ itemId, name, price, duration, modifiersDetails: [] }];
  const services = [{ reference: `visit ${++count}`, status, professionalUserId, reservationDate, serviceItems }];
  return cart([], { behavior: 'appointment', services });
}

/**
 * What a terminal would report about a charge. The id tells one charge from another, and the last
 * four digits come back as last4.
 */
const charge = (transactionId: string) => ({ resultCode: '00', transactionId, maskedPan: '************4242' });

test('a sale is totalled, saved, changed at the checkout and paid', async () => {
  const order = cart(['Latte', 'Butter Croissant']);
  // Asked before anything is saved: 5 and 4.25 make 9.25, 8% of that is 0.74, and together they
  // come to 9.99.
  expect(await client.retrieveOrderTotals(elena, order)).toMatchObject({
    subtotal: 9.25,
    tax: 0.74,
    total: 9.99,
    cashTotal: 9.99,
    taxDetails: [{ name: 'Meals tax', rate: 0.08, amount: 0.74 }],
  });
  // Completing an order and paying it are separate: the order is completed while its payment is
  // still pending and nothing is paid.
  const saved = await client.createOrder(elena, order, 'completed');
  expect(saved).toMatchObject({ orderStatus: 'completed', paymentStatus: 'pending', total: 9.99, paid: 0 });
  // Saved lines come back with their catalog item and its tags, although the cart sent only an
  // item id.
  expect(saved.products![0].item!.itemTagAssignations![0].tag!.name).toBe('Bar');
  expect(await client.retrieveOrderCashDiscountTotals(elena, saved.id)).toMatchObject({ total: 9.99 });
  expect(await client.editOrderAtCheckout(elena, saved.id, saved, 'disabled')).toMatchObject({
    id: saved.id,
    allowCashDiscount: false,
  });
  const guest = cloud.user.id;
  expect((await client.editOrderCustomerAtCheckout(elena, saved.id, guest, null)).requestUser!.firstName).toBe('Elena');
  expect((await client.updateOrderPaymentMethod(elena, saved.id, 'present', null)).paymentAcceptType).toBe('present');
  await client.assignOrderRevenueCenter(elena, saved.id, 7);

  // 20 is handed over for 9.99, so 10.01 is change. The payment is recorded as 9.99, not 20, and
  // the revenue center assigned before it is still there.
  const paid = await client.cashPaymentReceived(elena, saved.id, [{ type: 'cash', value: 20 }], 10.01, false, 0, []);
  expect(paid).toMatchObject({ paid: 9.99, paymentStatus: 'completed', revenueCenterId: 7 });
  expect(paid.transactions![0]).toMatchObject({
    amount: 9.99,
    change: 10.01,
    tenders: [{ type: 'cash', amount: 9.99 }],
  });
  expect(await client.retrieveOrder(null, saved.id)).toMatchObject({ id: saved.id, paid: 9.99 });
  expect(await client.retrieveOrderTransactions(elena, saved.id)).toHaveLength(1);
  expect(await client.retrieveOrderRelatedDiscounts(elena, saved.id)).toEqual([]);
  expect(await client.retrieveOrderOwnership(elena, saved.id)).toMatchObject({ business: { name: 'Harbor Café' } });
  // Found by its reference, not its id. This view shows the payment but leaves out who took it:
  // principalUser is null.
  const shown = await client.retrieveOrderFromQuickLook(saved.reference!);
  const seen = { amount: 9.99, change: 10.01, tenders: [{ type: 'cash', amount: 9.99 }], principalUser: null };
  expect(shown).toMatchObject({ id: saved.id, transactions: [seen] });
});

// Follows one order through its states: a completed order refuses edits until it is put back in
// progress, and it can still be canceled after being completed again.
test('an open order changes until it is closed', async () => {
  const saved = await client.createOrder(elena, cart(['Espresso']), 'in-progress');
  const edited = await client.editOrder(elena, saved.id, cart(['Espresso', 'Oat Cookie']), 'completed');
  expect(edited).toMatchObject({ id: saved.id, subtotal: 6.5, orderStatus: 'completed' });
  expect(await refused(client.editOrder(elena, saved.id, edited))).toBe('order/not_editable');
  await client.updateOrderInProgress(elena, saved.id);
  const [cookie] = edited.products!.filter(line => line.name === 'Oat Cookie');
  cookie.quantity = 3;
  // 9.75 is three cookies at 3.25, so the products sent take the place of those on the order and
  // the espresso is gone.
  expect(await client.updateOrderProducts(elena, saved.id, [cookie])).toMatchObject({ subtotal: 9.75 });
  await client.updateOrderComplete(elena, saved.id);
  expect((await client.retrieveOrder(elena, saved.id)).orderStatus).toBe('completed');
  await client.updateOrderCanceled(elena, saved.id, 'business-decision', 'Ran out');
  expect(await client.retrieveOrder(elena, saved.id)).toMatchObject({
    orderStatus: 'canceled',
    cancellationReasonComment: 'Ran out',
  });
  // A second order, since the first is canceled by now and the other way of canceling needs one
  // that is still open.
  const other = await client.createOrder(elena, cart(['Espresso']), 'in-progress');
  await client.updateOrderCanceledProtected(elena, other.id);
});

test('a delivery is ready when its rider hears so, and only who may calls orders off', async () => {
  // The source is what sets the delivery apart from the sale below, which is otherwise the same
  // and may not be given a ready time.
  const rider = { sourceEntity: 'uber-eats' };
  const delivery = await client.createOrder(elena, cart(['Latte'], rider), 'in-progress');
  // Ten minutes ahead. The time is expected back unchanged to the millisecond, since toEqual
  // compares the dates in full.
  const ready = new Date(Date.now() + 600_000);
  await client.updateOrderReadyTime(elena, delivery.id, ready);
  expect((await client.retrieveOrder(elena, delivery.id)).readyForPickupTime).toEqual(ready);
  const sale = await client.createOrder(elena, cart(['Latte']), 'in-progress');
  expect(await refused(client.updateOrderReadyTime(elena, sale.id, ready))).toBe('order/not_editable');

  // This account belongs to the team but lacks the right, so both calls are refused as forbidden
  // and the sale stays as it was.
  await cloud.signIn('tom@harbor.example');
  expect(await refused(client.updateOrderCanceled(null, sale.id))).toBe('auth/forbidden');
  expect(await refused(client.updateOrderInProgress(null, sale.id))).toBe('auth/forbidden');
  // The session is shared by the whole file; without this, the tests that follow would run with
  // the lesser rights.
  await cloud.signIn('elena@harbor.example');
});

test('what is typed at the counter joins the catalog once, and managers alone change taxes and the price for cash', async () => {
  const [{ itemCategoryId }] = items;
  // A line without an item id: name and price are typed in, and customPricing marks the price as
  // set by hand.
  const typed = {
    type: 'product',
    name: 'Birthday cake',
    price: 30,
    customPrice: 30,
    customPricing: true,
    quantity: 1,
  };
  // The same orderReference is sent in both saves, which lets the second one be recognised as the
  // same line.
  const cake = { ...typed, orderReference: 'cake', addToInventory: true, itemCategoryId };
  const order = cart([], { products: [cake] });
  const { total } = await client.retrieveOrderTotals(elena, order);
  const saved = await client.createOrder(elena, order, 'in-progress');
  // Its device may not have heard of the first save.
  const again = await client.editOrder(elena, saved.id, cart([], { products: [cake] }), 'in-progress');
  // Neither saving nor sending the line again, still without an item id, may change the total that
  // was quoted before.
  expect([saved.total, again.total]).toEqual([total, total]);
  const catalog = (await client.retrieveItemsCategories(null, businessId)).flatMap(category => category.items ?? []);
  // Exactly one cake is in the catalog after two saves, and the line of the second save points to
  // it.
  expect(catalog.filter(({ name }) => name === 'Birthday cake').map(({ id }) => id)).toEqual([
    again.products![0].itemId,
  ]);

  // An empty list overrides the taxes with none at all, which is not the same as leaving the
  // override out.
  const untaxed = { taxConfigurationOverride: { taxIds: [] } };
  await cloud.signIn('tom@harbor.example');
  expect(await refused(client.createOrder(null, cart(['Latte'], untaxed), 'in-progress'))).toBe('auth/forbidden');
  // Tried on an order that exists: first the taxes, then the cash price. Each is refused by
  // itself, so one right does not hide the lack of the other.
  expect(await refused(client.editOrderAtCheckout(null, saved.id, saved, null, { taxIds: [] }))).toBe('auth/forbidden');
  expect(await refused(client.editOrderAtCheckout(null, saved.id, saved, 'disabled'))).toBe('auth/forbidden');
  await cloud.signIn('elena@harbor.example');
  // The same change by an account that may make it. With no taxes left, the total is the typed
  // price of 30.
  expect(await client.editOrderAtCheckout(elena, saved.id, again, null, { taxIds: [] })).toMatchObject({ total: 30 });
});

test('guests share a bill, a table or an order', async () => {
  const saved = await client.createOrder(elena, cart(['Lobster Roll', 'Tomato Soup', 'Lemonade']), 'completed');
  // Relies on saved lines keeping the order in which the cart named them.
  const [roll, soup, lemonade] = saved.products!;
  const { bills } = await client.splitOrderPayment(elena, {
    orderId: saved.id!,
    bills: [
      { products: [roll], services: [] },
      { products: [soup, lemonade], services: [] },
    ],
  });
  // The bills add up to the order: 25.92 and 13.17 make 39.09. The second holds the soup at 7.95
  // and the lemonade at 4.25, together 12.20.
  expect(bills.map(bill => [bill.subtotal, bill.tax, bill.total])).toEqual([
    [24, 1.92, 25.92],
    [12.2, 0.97, 13.17],
  ]);
  expect(await client.previewBillCashDiscountTotals(elena, saved.id, bills[1].id)).toMatchObject({ total: 13.17 });
  expect(await client.retrieveOrderPaymentBills(elena, saved.id)).toHaveLength(2);
  // One way of splitting has to be undone before the next is tried on the same order.
  expect((await client.deleteOrderPaymentBills(elena, saved.id)).action).toBe('deleted');
  const amounts = [{ cardAmount: 20, cashAmount: 20 }];
  const byAmount = await client.splitOrderPaymentAmount(elena, { orderId: saved.id!, amounts });
  // One amount of 20 leads to two bills, and the second is the remainder: 39.09 - 20 = 19.09.
  expect(byAmount.bills.map(bill => bill.total)).toEqual([20, 19.09]);
  await client.deleteOrderPaymentBills(elena, saved.id);
  // The order was saved as completed; it is opened again before its lines are moved to other
  // orders.
  await client.updateOrderInProgress(elena, saved.id);

  const { originalOrder, newOrders } = await client.splitOrder(elena, {
    orderId: saved.id!,
    bills: [
      { products: [roll, soup], services: [] },
      { products: [lemonade], services: [] },
    ],
  });
  // Splitting an order moves lines, unlike splitting its payment: 24 + 7.95 = 31.95 stay, and the
  // lemonade at 4.25 goes to a new order.
  expect([originalOrder.subtotal, newOrders[0].subtotal]).toEqual([31.95, 4.25]);
  // The line is taken from the answer of the split, so the id that is sent on is the one it has
  // now.
  const [, soupNow] = originalOrder.products!;
  const lines = [{ id: soupNow.id!, quantity: 1 }];
  const sent = await client.sendOrderProducts(elena, null, originalOrder.id, newOrders[0].id, lines, []);
  // The soup joins the lemonade: 4.25 + 7.95 = 12.20.
  expect(sent).toMatchObject({ id: newOrders[0].id, subtotal: 12.2 });
  const merged = await client.mergeOrders(null, businessId, originalOrder.id, [newOrders[0].id]);
  // Merging brings back the subtotal of 36.20 and the total of 39.09 that the order had before it
  // was split. The order that gave up its lines is left empty and canceled.
  expect(merged).toMatchObject({ id: originalOrder.id, subtotal: 36.2, total: 39.09 });
  expect(await client.retrieveOrder(elena, newOrders[0].id)).toMatchObject({ orderStatus: 'canceled', products: [] });
});

test('guests who shared a bill before the network went pay in cash, each her own and once', async () => {
  const saved = await client.createOrder(elena, cart(['Lobster Roll', 'Tomato Soup', 'Lemonade']), 'in-progress');
  const [roll, ...others] = saved.products!;
  // The roll goes on the first bill, and the soup and lemonade on the second; the payments below
  // refer to them by that position.
  const shares = [[roll], others].map(products => ({ products, services: [] }));
  const { bills } = await client.splitOrderPayment(elena, { orderId: saved.id!, bills: shares });
  // Sends what a device would after being offline: a copy of the order dated ten minutes back,
  // with the total of one bill. The key identifies the payment, so the same key means the same
  // payment sent again.
  const pay = ({ id, total }: (typeof bills)[number], key: string) => {
    const order = saved.copyWith({ total, orderStatus: 'completed', createdAt: new Date(Date.now() - 600_000) });
    const cash = { amount: Number(total), tendered: 30, paymentBillId: id! };
    return client.liteCheckout(elena, key, null, order, 0, null, cash);
  };
  // The copy carries 13.17 as its total, yet the order keeps 39.09 and is paid in part only.
  expect(await pay(bills[1], 'her bill')).toMatchObject({ paid: 13.17, paymentStatus: 'partial', total: 39.09 });
  // The same key once more. The answer still holds a single payment, because toMatchObject also
  // compares the length of an array; 30 - 13.17 = 16.83 is the change.
  expect((await pay(bills[1], 'her bill')).transactions).toMatchObject([{ amount: 13.17, change: 16.83 }]);
  // Under a new key it counts as another payment, and this bill has nothing left to pay.
  expect(await refused(pay(bills[1], 'her bill again'))).toBe('payment/amount_exceeds_due');
  // The remaining 25.92 settles the order, which becomes completed along with its payment.
  expect(await pay(bills[0], 'his bill')).toMatchObject({ paymentStatus: 'completed', orderStatus: 'completed' });
  // A bill id that is not among those of this order, so the payment has nowhere to go.
  const missing = bills[0].copyWith({ id: 1 });
  expect(await refused(pay(missing, 'nobody’s'))).toBe('order/payment_split');

  // He did not like it: her payment has nothing to do with that.
  const lines = [{ productId: roll.id!, quantity: 1, inventoryType: 'return' as const }];
  // Only the roll comes back, and it stands on the first bill alone.
  const refund = await client.createOrderRefund(null, businessId, saved.id, lines, []);
  await client.refundOrderRefundCash(null, businessId, refund.id);
  const { transactions } = await client.retrieveOrder(elena, saved.id);
  // States are looked up by bill, so the order in which payments are listed does not matter. The
  // payment for the roll has gone back in full, and the other is untouched.
  const given = bills.map(({ id }) => transactions!.find(one => one.orderPaymentBillId === id)!.state);
  expect(given).toEqual(['refunded', 'processed']);
});

test('an amount off one order still counts once that has joined another, and so does its coupon', async () => {
  const { records } = cloud;
  const discount = { name: 'Three off', value: 3, type: 'manual', general: true };
  // The discount and its coupon are written straight to the records of the business, as no client
  // here creates them.
  const { id: discountId } = records.insert('discounts', `businesses/${businessId}`, discount);
  const coupon = { name: 'Once', type: 'order', behavior: 'manual', code: 'ONCE', maxUse: 1, discountId };
  const { id: couponId } = records.insert('coupons', `businesses/${businessId}`, coupon);
  // 2 given by hand and 3 from the coupon make the discount of 5. The coupon allows one use, which
  // matters once the orders are merged.
  const relatedDiscounts = [{ discount: { name: 'Sorry', value: 2 } }, { couponId }];
  const order = await client.createOrder(elena, cart(['Lobster Roll'], { relatedDiscounts }), 'in-progress');
  const other = await client.createOrder(elena, cart(['Tomato Soup']), 'in-progress');
  expect(order).toMatchObject({ subtotal: 24, discount: 5 });
  // Both reductions move along, and the single use of the coupon does not stand in the way. The
  // order they came from must not keep them, or they would count twice.
  expect(await client.mergeOrders(null, businessId, other.id, [order.id])).toMatchObject({ discount: 5 });
  expect((await client.retrieveOrder(elena, order.id)).relatedDiscounts ?? []).toEqual([]);
});

test('friends who share everything alike pay the same', async () => {
  const saved = await client.createOrder(elena, cart(['Sourdough Loaf', 'Lobster Roll', 'Tomato Soup']), 'completed');
  // Each column adds up to one line: 2.83 + 2.83 + 2.84 = 8.50, three times 8 is 24, and three
  // times 2.65 is 7.95.
  const shares = [
    [2.83, 8, 2.65],
    [2.83, 8, 2.65],
    [2.84, 8, 2.65],
  ];
  const { bills } = await client.splitOrderPayment(elena, {
    orderId: saved.id!,
    bills: shares.map(prices => ({
      products: saved.products!.map(({ id }, at) => ({ id, price: prices[at], quantity: 1 })),
      services: [],
    })),
  });
  // The third guest's lines come to 13.49 and those of the others to 13.48, yet the bills must be
  // equal: 43.68 / 3 = 14.56.
  expect([saved.total, ...bills.map(bill => bill.total)]).toEqual([43.68, 14.56, 14.56, 14.56]);
});

test('an appointment runs from the request to its photos', async () => {
  // Times are taken relative to now and kept in variables, since the same instants are compared
  // again further down.
  const tomorrow = new Date(Date.now() + 24 * 3_600_000);
  const dayAfter = new Date(tomorrow.getTime() + 24 * 3_600_000);
  const class1 = appointment('Latte Art Class', elena, tomorrow, 'requested');
  const order = await client.createOrder(elena, class1, null);
  const [visit] = order.services!;
  expect(visit).toMatchObject({ status: 'requested', total: 65, professionalUser: { firstName: 'Elena' } });
  // A visit that is only requested already blocks the time of its professional, so a second one at
  // the same moment is refused.
  expect(await refused(client.createOrder(elena, appointment('Coffee Tasting', elena, tomorrow)))).toBe(
    'order/service_overlap_error',
  );
  const { reservations } = await client.retrieveAvailabilities(elena, businessId, tomorrow, dayAfter);
  // The reservation lasts 90 minutes from its start; it is the only one between the two days.
  expect(reservations).toEqual([{ startAt: tomorrow, endAt: new Date(tomorrow.getTime() + 90 * 60_000) }]);

  const here = new Location(43.65, -70.25, 5);
  // Reads the visit from the cloud each time, as the commands below are awaited without looking at
  // their answers.
  const status = async () => (await client.retrieveService(elena, visit.id)).status;
  await client.updateOrderServiceScheduled(elena, visit.id, null);
  // Moves the visit to the day after. This also frees tomorrow, which the later appointments in
  // this test need.
  await client.rescheduleOrderService(elena, visit.id, elena, dayAfter);
  // Setting out needs a position. The refusal changes nothing, so the same call with a location
  // goes through right after it.
  expect(await refused(client.updateOrderServiceOnTheWay(elena, visit.id, null))).toBe('user/missing_location');
  await client.updateOrderServiceOnTheWay(elena, visit.id, here);
  await client.updateOrderServiceWaiting(elena, visit.id, here);
  // Going back to scheduled is possible while the visit is waiting; from there it is started
  // directly, without the steps in between.
  await client.resetOrderServiceToScheduled(elena, visit.id, here);
  expect(await status()).toBe('scheduled');
  await client.updateOrderServiceStarted(elena, visit.id, here);
  // The order cannot be completed while its visit is running, and the error names that visit.
  await expect(client.updateOrderComplete(elena, order.id)).rejects.toMatchObject({
    reference: 'order/service_running',
    details: { serviceId: visit.id },
  });
  await client.updateOrderServiceCompleted(elena, visit.id, here);
  // The end is filled in on completion. The reservation still shows the new day, not the one first
  // asked for.
  expect(await client.retrieveService(null, visit.id)).toMatchObject({
    status: 'completed',
    reservationDate: dayAfter,
    endAt: expect.any(Date),
  });

  const more = await client.createAdditionalService(elena, visit.id, itemOf('Coffee Tasting').id, 0);
  // 65 for the class and 35 for the tasting make 100; the added item comes second, which is why
  // index 1 is removed next.
  expect(more).toMatchObject({ total: 100, serviceItems: [{ name: 'Latte Art Class' }, { name: 'Coffee Tasting' }] });
  const less = await client.deleteAdditionalService(elena, visit.id, more.serviceItems![1].id);
  expect(less.total).toBe(65);
  await client.addServiceTip(elena, visit.id, 5);
  // A tip on the visit shows on its order: 65 + 5 = 70.
  expect(await client.retrieveOrder(elena, order.id)).toMatchObject({ tip: 5, total: 70 });

  const other = await client.createOrder(elena, appointment('Coffee Tasting', elena, tomorrow));
  await client.updateOrderServiceCanceled(elena, other.services![0].id, null);
  // This was the only visit of the order, so canceling it cancels the order too and leaves nothing
  // to pay.
  expect(await client.retrieveOrder(elena, other.id)).toMatchObject({ orderStatus: 'canceled', total: 0 });

  const week = new Date(tomorrow.getTime() + 7 * 24 * 3_600_000);
  // Newest first, up to a week past tomorrow, with an optional professional to narrow it down.
  // Canceled visits are listed as well.
  const list = (focus?: number) =>
    client.retrieveUserProfessionalServices(elena, businessId, new Date(), week, 0, 30, false, focus, null, 'desc');
  expect((await list()).map(one => one.id)).toEqual([visit.id, other.services![0].id]);
  expect(await list(elena)).toHaveLength(2);
  // The same time tomorrow can be booked again, because the visit that held it was canceled.
  const ahead = await client.createOrder(elena, appointment('Coffee Tasting', elena, tomorrow));
  // The next visits leave out the completed and the canceled one, so only this one remains.
  expect((await client.retrieveUserProfessionalNextServices(null)).map(one => one.id)).toEqual([ahead.services![0].id]);
  const done = { statuses: 'completed', search: 'latte' };
  // Status and search text must both fit. Only the class is completed, and its name contains the
  // text in another case.
  expect((await client.advancedSearchBusinessServices(businessId, done)).map(one => one.id)).toEqual([visit.id]);
  expect(await client.advancedSearchUserServices(elena, done)).toHaveLength(1);
  await client.updateOrderServiceAbsent(elena, ahead.services![0].id, null);
  // An absent customer has the same effect on an order with one visit as a cancellation.
  expect(await client.retrieveOrder(elena, ahead.id)).toMatchObject({ orderStatus: 'canceled' });

  const file = { uri: 'data:image/png;base64,iVBORw0KGgo=', type: 'image/png', name: 'cup.png' };
  const details = { type: 'after', access: 'public', note: 'A rosetta' };
  const photo = await client.createServiceResource(elena, visit.id, file, details);
  expect(photo).toMatchObject({ ...details, serviceId: visit.id, resourceUrl: expect.stringContaining('http') });
  expect(await client.updateServiceResource(elena, visit.id, photo.id, { note: 'Two' })).toMatchObject({ note: 'Two' });
  expect(await client.retrieveServiceResources(elena, visit.id)).toHaveLength(1);
  expect(await client.retrieveServiceResourceHistory(elena, visit.id)).toEqual([]);
  // Posted to the wall of the business without a visit, unlike the photo above.
  const posted = await client.createServiceResourceWall(null, businessId, file, details);
  await client.updateServiceResourceWall(null, businessId, posted.id, { access: 'private' });
  const wall = { access: 'public', order: 'newest', from: 0, limit: 30 } as const;
  // The second post was made private, so a search for public ones finds only the photo of the
  // visit, and nothing follows it.
  expect(await client.retrieveServiceResourceWall(null, businessId, wall)).toMatchObject({
    resources: [{ id: photo.id }],
    nextFrom: null,
  });
  await client.deleteServiceResourceWall(null, businessId, posted.id);
});

test('a customer orders at the prices of the house, and the house decides', async () => {
  // Creating the user also makes it the current one of the auth backend, whose token is then used
  // to log in as a guest.
  await cloud.backend.auth.createUser('guest@mail.example', 'a guest password');
  const guest = await client.login(await cloud.backend.auth.idToken());
  const wish = cart(['Latte']);
  // The guest tries to set a price of 0.01 and, on the next line, a discount of the whole amount.
  // Both must be ignored.
  Object.assign(wish.products![0], { customPricing: true, customPrice: 0.01 });
  wish.relatedDiscounts = [new OrderDiscount().deserialize({ discount: { name: 'My own', rate: 1 } })];
  const order = await client.createOrder(guest.id, wish, 'completed');
  // The total is 5 plus 0.40 tax, as the house has it. Asking for a completed order yields only a
  // request that awaits approval.
  expect(order).toMatchObject({ total: 5.4, orderStatus: 'requested', orderState: 'pending-request-approval' });
  const home = await client.retrieveUserCustomerlHome(null, 43.6, -70.2);
  expect(home.quickpicks.businesses).toContainEqual(expect.objectContaining({ name: 'Harbor Café' }));
  expect(home.orders).toMatchObject([{ id: order.id }]);
  const pay = [{ type: 'cash', value: 5.4 }];
  // The guest may not report cash as received, not even for her own order.
  expect(await refused(client.cashPaymentReceived(guest.id, order.id, pay, 0, false, 0, []))).toBe('auth/forbidden');

  await cloud.signIn('elena@harbor.example');
  await client.cashPaymentReceived(elena, order.id, pay, 0, false, 0, []);
  const decline = client.updateOrderStateWithDecision(elena, businessId, order.id, 'decline');
  // The order has been paid meanwhile, so it can no longer be declined; approving it is still
  // possible and opens it.
  expect(await refused(decline)).toBe('order/has_successful_transactions');
  await client.updateOrderStateWithDecision(elena, businessId, order.id, 'approved');
  expect(await client.retrieveOrder(elena, order.id)).toMatchObject({ orderStatus: 'in-progress', orderState: null });
});

test('payments are taken in every way, and found in every list', async () => {
  const [counter] = await client.retrieveTerminals(null, businessId);
  // One latte, 5.40 with tax, so that each way of paying gets an order of its own.
  const newOrder = () => client.createOrder(elena, cart(['Latte']), 'completed');

  const first = await newOrder();
  const byCard = await client.cardPaymentReceive(elena, first.id, counter.id, false, 0, [], 5.4, charge('T1'));
  expect(byCard).toMatchObject({ paymentStatus: 'completed', hasTransactions: true });
  const [sale] = byCard.transactions!;
  // last4 comes from the masked number in the report, and the reference is the id of the charge,
  // T1.
  expect(sale.getTerminalPaymentTender()!.processorTerminalTransaction).toMatchObject({
    last4: '4242',
    providerReference: 'T1',
    terminalId: counter.id,
  });

  const second = await newOrder();
  const recovered = await client.recoverHistorySale(elena, second.id, counter.id, 5.4, charge('T2'));
  // A recovered charge is kept but not yet counted: the order shows nothing paid until the payment
  // is applied, and 5.40 afterwards.
  expect(recovered.isHistoryRecoveredUnapplied()).toBe(true);
  expect((await client.retrieveOrder(elena, second.id)).paid).toBe(0);
  expect((await client.applyRecoveredHistoryPayment(null, businessId, recovered.id)).id).toBe(recovered.id);
  expect((await client.retrieveOrder(elena, second.id)).paid).toBe(5.4);

  const third = await newOrder();
  // The arguments that several payment calls have in common. "as const" keeps it a tuple, which a
  // spread into fixed parameters needs.
  const pay = [elena, third.id, 5.4, false, 0, []] as const;
  // No gift card or client credit has this id. All four refusals leave the third order unpaid, so
  // it adds nothing to the sums below.
  expect(await refused(client.giftCardPaymentReceived(...pay, 99))).toBe('request/not_found');
  expect(await refused(client.clientCreditPaymentReceived(...pay, 99))).toBe('request/not_found');
  expect(await refused(client.loyaltyCreditPaymentReceived(...pay))).toBe('loyalty/points');
  expect(await refused(client.orderRequestPaymentCompletion(elena, third.id, false, 0, []))).toBe('request/not_found');

  const found = await client.retrieveTransactionsFromProvider(null, businessId, counter.id, ['T2', 'T9']);
  // T9 is unknown and simply missing from the answer; it is not an error.
  expect(found.map(one => one.id)).toEqual([recovered.id]);
  expect(await client.retrieveTransaction(null, businessId, sale.id)).toMatchObject({
    amount: 5.4,
    order: { id: first.id, subtotal: 5 },
    business: { name: 'Harbor Café' },
  });
  // Raises the sale by a tip of 1, which appears as a transfer to the person named.
  await client.tipAdjustmentTransaction(null, businessId, sale.id, [{ userId: elena, amount: 1 }], 1, charge('T3'));
  expect(await client.retrieveTransactionTransfers(null, businessId, sale.id)).toMatchObject([
    { type: 'tip', amount: 1, user: { firstName: 'Elena' } },
  ]);
  await client.voidTransaction(null, businessId, recovered.id, charge('T4'));
  const latest = await client.retrieveLatestTransactionByOriginalTransactionId(null, businessId, recovered.id);
  // The void is a transaction of its own for the full 5.40, found through the payment that it
  // undoes.
  expect(latest).toMatchObject({ type: 'void', amount: 5.4 });

  const [from, to] = [new Date(Date.now() - 3_600_000), new Date(Date.now() + 3_600_000)];
  const ofBusiness = await client.retrieveBusinessTransactions(businessId, from, to, 0, 100, true);
  expect(ofBusiness.map(one => one.id)).toContain(sale.id);
  // The voided payment is missing from this list, while the sale with its tip stays in it.
  expect(ofBusiness.map(one => one.id)).not.toContain(recovered.id);
  expect(await client.retrieveProfessionalTransactions(elena, from, to, 0, 2)).toHaveLength(2);
  expect(await client.retrieveUserCustomerTransactions(elena, from, to, 0, 10)).toHaveLength(1);
  const cards = { tenderTypes: 'present', last4: '4242', startCreatedAt: from, endCreatedAt: to, limit: 25 };
  // Found by card digits and tender type; one of the three is the void, as the next search shows.
  expect(await client.advancedSearchBusinessTransactions(businessId, cards)).toHaveLength(3);
  expect(await client.advancedSearchUserTransactions(elena, { ...cards, transactionTypes: 'void' })).toHaveLength(1);
  // Both sales are counted, but the sums hold only the one that still stands: 5 + 0.40 + 1 = 6.40.
  // The other appears as a void of 5.40.
  const summary = { salesCount: 2, subtotal: 5, tax: 0.4, tip: 1, grandTotal: 6.4, voidCount: 1, voidTotal: 5.4 };
  expect(await client.retrieveBusinessTransactionTenderSummary(businessId, from, to, 'present')).toMatchObject(summary);
  expect(await client.retrieveUserTransactionTenderSummary(elena, from, to, 'present')).toMatchObject(summary);
  // Comes after the summaries, which would otherwise have to include it.
  await client.refundTransaction(null, businessId, sale.id, charge('T5'), 2);

  const batch = (await client.retrieveCurrentOpenTerminalBatch(null, businessId, counter.merchantId, counter.id))!;
  // 5.40 with a tip of 1, less the refund of 2, leaves 4.40; the second sale and its void cancel
  // each other out.
  expect(batch).toMatchObject({ status: 'open', salesCount: 2, voidCount: 1, refundCount: 1, netAmount: 4.4 });
  expect(await client.retrieveOpenBatchesForEntity(null, businessId, { terminalId: counter.id })).toHaveLength(1);
  expect(await client.retrieveTerminalBatches(null, businessId, counter.merchantId, counter.id)).toHaveLength(1);
  expect(await client.retrieveTerminalBatch(null, businessId, counter.merchantId, counter.id, batch.id)).toEqual(batch);
  const closed = await client.closeTerminalBatch(null, businessId, counter.merchantId, counter.id, batch.id);
  expect(closed).toMatchObject({ id: batch.id, status: 'closed', closedAt: expect.any(Date) });
  // Closing leaves no open batch behind, and asking for one gives null, not an error.
  expect(await client.retrieveCurrentOpenTerminalBatch(null, businessId, counter.merchantId, counter.id)).toBeNull();
  expect(await client.retrieveEntityBatches(null, businessId, { status: 'closed', limit: 25 })).toHaveLength(1);
});

test('goods come back', async () => {
  const order = await client.createOrder(elena, cart(['Enamel Mug', 'Latte']), 'completed');
  const [mug] = order.products!;
  // productId is the id of the line on the order, not that of the item in the catalog.
  const lines = [{ productId: mug.id!, quantity: 1, inventoryType: 'return' }];
  // Nothing has been paid yet, so there is nothing to refund. The same call works after the
  // payment below.
  expect(await refused(client.createOrderRefund(null, businessId, order.id, lines))).toBe(
    'payment/refund_order_not_completed',
  );
  await client.cashPaymentReceived(elena, order.id, [{ type: 'cash', value: 22.28 }], 0, false, 0, []);
  // The mug alone: 16 and 0.88 tax. The other 5.40 of the 22.28 paid belongs to the latte.
  expect(await client.calculateOrderRefund(null, businessId, order.id, lines)).toMatchObject({
    subtotal: 16,
    tax: 0.88,
    total: 16.88,
  });
  const canceled = await client.createOrderRefund(null, businessId, order.id, lines);
  await client.cancelOrderRefund(null, businessId, canceled.id);
  // Only one mug was sold, so a second refund of it is possible just because the first was
  // canceled.
  const refund = await client.createOrderRefund(null, businessId, order.id, lines);
  expect([refund.getOutstanding(), refund.isCancellable()]).toEqual([16.88, true]);
  const paidOut = await client.refundOrderRefundCash(null, businessId, refund.id);
  expect([paidOut.status, paidOut.getOutstanding()]).toEqual(['completed', 0]);
  const refunds = await client.retrieveOwnerOrderRefunds(null, businessId);
  // The canceled refund stays in the list beside the one that was paid out.
  expect(refunds.filter(({ orderId }) => orderId === refund.orderId)).toHaveLength(2);

  const loose = (name: string) => [{ itemId: itemOf(name).id!, quantity: 1, inventoryType: 'return' }];
  // Goods without their sale need an item that allows it: the latte does not, while the mug is
  // valued at today's 16.88.
  expect(await refused(client.createUnreferencedRefund(null, businessId, loose('Latte')))).toBe('order_refund/item');
  expect((await client.createUnreferencedRefund(null, businessId, loose('Enamel Mug'))).getTotal()).toBe(16.88);
  expect(await refused(client.refundOrderRefundCard(null, businessId, refund.id, null))).toBe(
    'processor/not_connected',
  );

  // The terminal is asked to pay the last one, and declines.
  const [{ id: orderRefundId }] = await client.retrieveOwnerOrderRefunds(null, businessId);
  // Reserves the full amount under the key T1, as is done before a terminal is asked.
  await client.holdRefund(null, businessId, 'T1', { type: 'refund', amount: 16.88, orderRefundId }, []);
  // While the money is held for the terminal, the counter may not hand it out as well. Releasing
  // the hold makes the same call succeed.
  expect(await refused(client.refundOrderRefundCash(null, businessId, orderRefundId))).toBe('refund/under_way');
  await client.releaseRefund(null, businessId, 'T1');
  await client.refundOrderRefundCash(null, businessId, orderRefundId);
});

test('the settings around a payment', async () => {
  expect(await client.retrieveOrderCosts(null, businessId)).toMatchObject({ platformRate: 0 });
  // There is no setting until the first update creates one.
  expect(await refused(client.retrieveCashDiscountSetting(null, businessId))).toBe('cash_discount/not_found');
  const rates = { rate: 0.04, processingRate: 0.035 };
  expect(await client.updateCashDiscountSettings(null, businessId, 0.04, 0.035)).toMatchObject(rates);
  // Saving the rates does not switch the discount on; enabled is still false.
  expect(await client.retrieveCashDiscountSetting(elena, businessId)).toMatchObject({ ...rates, enabled: false });
  await client.updateTipSettings(null, businessId, 0.1, 0.12, 0.15, 0.2);
  expect(await client.retrieveTipSetting(elena, businessId)).toMatchObject({ rate1: 0.1, rate4: 0.2 });
  await client.updateSurchargeSettings(null, businessId, 0.3, 3, true);
  expect(await client.retrieveSurchargeSettings(null, businessId)).toMatchObject({ fixed: 0.3, rate: 3 });
  expect(await client.retrieveSurchargePolicy(null, businessId)).toEqual({ enabled: true, fixed: 0.3, rate: 3 });

  const voucher = new TransactionTenderTypeCustom().deserialize({ name: 'Voucher' });
  const created = await client.createTransactionTenderTypeCustomForBusiness(businessId, voucher);
  // Changed on the object that creation returned, which carries the id needed for the update.
  created.name = 'Town voucher';
  await client.updateTransactionTenderTypeCustomForBusiness(businessId, created);
  expect(await client.retrieveTransactionTenderTypeCustomByBusiness(businessId, created.id)).toMatchObject({
    name: 'Town voucher',
  });
  expect(await client.retrieveTransactionTenderTypesCustomByBusiness(businessId)).toHaveLength(1);
  // The same voucher for a person. It is counted apart from that of the business: each list holds
  // one, and deleting this one empties only the personal list.
  const own = await client.createTransactionTenderTypeCustomForUser(elena, voucher);
  await client.updateTransactionTenderTypeCustomForUser(elena, own);
  expect((await client.retrieveTransactionTenderTypeCustomByUser(elena, own.id)).name).toBe('Voucher');
  expect(await client.retrieveTransactionTenderTypesCustomByUser(elena)).toHaveLength(1);
  await client.deleteTransactionTenderTypeCustom(elena, null, own.id);
  expect(await client.retrieveTransactionTenderTypesCustomByUser(elena)).toHaveLength(0);

  const account = new BankTransferInformation().deserialize({
    bankName: 'Camden National',
    bankAccountNumber: '00123',
  });
  const kept = await client.createBankTransferInformation(null, businessId, account);
  kept.bankAccountHolder = 'Harbor Café LLC';
  expect(await client.updateBankTransferInformation(null, businessId, kept)).toMatchObject({
    bankAccountNumber: '00123',
  });
  expect(await client.retrieveBanksTransferInformation(null, businessId)).toHaveLength(1);
  expect((await client.deleteBankTransferInformation(null, businessId, kept.id)).action).toBe('deleted');

  const order = await client.createOrder(elena, cart(['Latte']), 'completed');
  const count = { currency: 'usd', cashierReviewedTotal: 120, cashReconciliationDetails: [{ orderId: order.id }] };
  const counted = await client.createCashReconciliation(
    elena,
    businessId,
    new CashReconciliation().deserialize(count),
    null,
  );
  expect(counted).toMatchObject(count);
  // A minute to either side of now, so that small differences between clocks do not hide the count
  // just made.
  const day = { startCreatedAt: new Date(Date.now() - 60_000), endCreatedAt: new Date(Date.now() + 60_000) };
  expect(await client.retrieveCashReconciliation(elena, businessId, { ...day, limit: 20 })).toHaveLength(1);

  const inAMonth = new Date(Date.now() + 30 * 24 * 3_600_000);
  const link = await client.generateOrderPaymentLink(elena, businessId, order.id, false, false, inAMonth);
  expect([link.isValid(), link.type]).toEqual([true, 'card']);
  // The order already has a link that is valid for a month, and a second one beside it is refused.
  expect(await refused(client.generateOrderPaymentLink(elena, businessId, order.id, false, false, inAMonth))).toBe(
    'order/payment_link_exists',
  );
  expect(await client.retrieveOrderPaymentLinks(elena, businessId, order.id)).toMatchObject([{ code: link.code }]);
  // No invoice has this number. Only the fact of a refusal is checked, not which one.
  expect(await refused(client.generateInvoicePaymentLink(null, businessId, 9, false, false, inAMonth))).toBeTruthy();
  expect(await refused(client.retrieveInvoicePaymentLinks(null, businessId, 9))).toBeTruthy();
});

test('lite mode sends a sale with its money, once', async () => {
  const order = cart(['Latte']);
  Object.assign(order, { subtotal: 5, tax: 0.4, total: 5.4 });
  // The key stays the same on every call, as when a device sends again because it heard no answer.
  const send = () => client.liteCheckout(elena, 'lite 1', null, order, 0, null, { amount: 5.4, tendered: 10 });
  const sold = await send();
  expect(sold).toMatchObject({ paymentStatus: 'completed', paid: 5.4, orderStatus: 'completed' });
  // Sent twice, paid once: the second call answers with the order and its single payment.
  expect((await send()).transactions).toHaveLength(1);
  order.total = 1;
  // Under a new key the sale is read as new, and a stated total of 1 does not match the 5.40 of
  // its lines.
  expect(await refused(client.liteCheckout(elena, 'lite 2', null, order, 0, null, null))).toBe(
    'order/lite_total_mismatch',
  );
});

test('a sale made without a network counts for the hour, the person and the prices of the counter', async () => {
  const aisha = cloud.records.list('users', 'system', { firstName: 'Aisha' })[0].id;
  const createdAt = new Date(Date.now() - 600_000);
  // The amounts of that hour: 4 and 8% tax of 0.32 make 4.32. They must hold although the catalog
  // asks for more by now.
  const sold = { sequence: 'K123', sellerUserId: aisha, createdAt, subtotal: 4, tax: 0.32, total: 4.32 };
  const order = cart(['Latte'], sold);
  // The catalog asks 5 by now.
  order.products![0] = order.products![0].copyWith().deserialize({ basePrice: 4 });
  // 5 handed over for 4.32 gives 0.68 change. The order stays the same object, and only the key
  // tells the two payments apart.
  const pay = (key: string) => client.liteCheckout(elena, key, null, order, 0, null, { amount: 4.32, tendered: 5 });
  // Nobody puts cash into the drawer of a colleague who was never at this till.
  expect((await pay('by nobody else')).transactions).toMatchObject([{ collectorUserId: elena }]);
  // Signing in once is enough to make the colleague known at this till; the main account then
  // returns and sends the sale.
  await cloud.signIn('aisha@harbor.example');
  await cloud.signIn('elena@harbor.example');
  const paid = await pay('lite 3');
  expect(paid).toMatchObject({
    sequence: 'K123',
    sellerUserId: aisha,
    createdAt,
    total: 4.32,
    paymentStatus: 'completed',
  });
  // The cash now counts for the seller, and for the time of the sale, not for the account and the
  // moment that sent it.
  expect(paid.transactions).toMatchObject([{ amount: 4.32, change: 0.68, collectorUserId: aisha, createdAt }]);
});

test('a visit sold without a network counts for who served and when, once, whatever the calendar holds', async () => {
  const [aisha] = cloud.records.list('users', 'system', { firstName: 'Aisha' });
  const reservationDate = new Date(Date.now() - 3_600_000);
  // Takes up the same professional at the same time beforehand. A normal booking would be refused
  // for the overlap, but the visit below has already taken place.
  await client.createOrder(elena, appointment('Coffee Tasting', aisha.id, reservationDate));
  // The catalog asks 35 by now.
  const order = appointment('Coffee Tasting', aisha.id, reservationDate, 'completed');
  const [line] = order.services![0].serviceItems!;
  // The price that was asked at the time; the total of 30 is checked against it and not against
  // today's price.
  line.deserialize({ basePrice: 30 });
  Object.assign(order, { subtotal: 30, tax: 0, total: 30 });
  const send = () => client.liteCheckout(elena, 'lite 4', null, order, 0, null, { amount: 30, tendered: 50 });
  const sold = await send();
  expect(sold).toMatchObject({ total: 30, paymentStatus: 'completed', orderStatus: 'completed' });
  expect(sold.services).toMatchObject([
    { status: 'completed', professionalUserId: aisha.id, reservationDate, total: 30 },
  ]);
  // The same key leads to the same order, with one payment and no second visit sold.
  expect(await send()).toMatchObject({ id: sold.id, transactions: [{ amount: 30 }] });
});

test('merchants, terminals and printers', async () => {
  const [merchant] = await client.retrieveMerchants(null, businessId);
  expect(merchant.processorTerminals).toHaveLength(2);
  expect((await client.retrieveMerchant(null, businessId, merchant.id)).mid).toBe('887000003191');
  const [, reader] = merchant.processorTerminals!;
  await client.updateTerminalReference(null, businessId, reader.id, 'tablet 1');
  expect((await client.retrieveTerminal(null, businessId, reader.id)).reference).toBe('tablet 1');
  expect(await refused(client.retrieveTerminalMastercardToken(null, businessId, reader.id))).toBe(
    'processor/not_connected',
  );
  expect(await refused(client.startGoDaddySignup(null, businessId))).toBe('processor/not_connected');
  // A copy without an id, so that it is added as a new terminal and the original stays as it is.
  const bought = reader.copyWith({ id: null, name: 'Terrace', serialNumber: 'C1' });
  const added = await client.createTerminal(null, businessId, bought);
  // Only the name differs in what is sent, and the serial number has to survive the update.
  const renamed = await client.updateTerminal(null, businessId, added.copyWith({ name: 'Garden' }));
  expect(renamed).toMatchObject({ id: added.id, name: 'Garden', serialNumber: 'C1' });
  await client.deleteTerminal(null, businessId, added.id);
  const printer = new Printer().deserialize({ name: 'Bar', type: 'network', reference: '10.0.0.9', size: 48 });
  const kept = await client.createPrinter(null, businessId, printer);
  kept.name = 'Kitchen';
  await client.updatePrinter(null, businessId, kept);
  // Looks for the id among the others, since the business may have printers already.
  expect((await client.retrievePrinters(null, businessId)).map(({ id }) => id)).toContain(kept.id);
  expect(await client.retrievePrinter(null, businessId, kept.id)).toMatchObject({ name: 'Kitchen', size: 48 });
  expect(await refused(client.requestPrinterPrint(null, businessId, kept.id, '{}'))).toBe('server/not_available');
  expect((await client.deletePrinter(null, businessId, kept.id)).action).toBe('deleted');
});

test('other devices print, pay and close their batch when asked', async () => {
  const { documents } = cloud.backend;
  const display = await client.createCustomerDisplay(businessId, { name: 'Counter', mode: 'normal', terminalId: null });
  expect(await client.retrieveCustomerDisplays(businessId)).toMatchObject([{ id: display.id, terminalId: null }]);
  await client.updateCustomerDisplay(businessId, display.id, { ...display, localIp: '10.0.0.7' });
  expect((await client.retrieveCustomerDisplay(businessId, display.id)).localIp).toBe('10.0.0.7');
  const phone = await client.createPaymentDevice(businessId, { name: 'Phone' });
  await client.updatePaymentDevice(businessId, phone.id, { name: 'Terrace' });
  expect(await client.retrievePaymentDevices(businessId)).toMatchObject([{ name: 'Terrace' }]);
  const proxy = await client.createProxyDevice(businessId, 'Kitchen');
  expect((await client.updateProxyDevice(businessId, proxy.id, 'Bar')).memberIds).toHaveLength(4);
  expect(await client.retrieveProxyDevices(businessId)).toMatchObject([{ name: 'Bar' }]);

  /** Does what the device would: it says how the request that it finds went. */
  const device = (path: string, status: string) =>
    new Promise<Record<string, unknown>>((resolve, reject) => {
      const query = { collection: `${path}/requests`, where: [['status', 'in', ['none', 'pending']]] } as Query;
      const stop = documents.listenToQuery(
        query,
        async ([request]) => {
          // The first answer of a listener can be empty, when the request has not been written
          // yet; it then waits for the next one.
          if (!request) return;
          // Stops listening before it answers. A request that is set to "pending" still matches
          // the query and would be handled a second time.
          stop();
          await documents.update(request.path, { status });
          resolve(request.data!);
        },
        reject,
      );
    });
  // The device at work completes a request unless a test asks for another outcome.
  const atDisplay = (status = 'completed') => device(`customerDisplays/${display.id}`, status);
  const atPhone = (status = 'completed') => device(`paymentDevices/${phone.id}`, status);

  const order = await client.createOrder(elena, cart(['Latte']), 'completed');
  const paid = await client.cashPaymentReceived(elena, order.id, [{ type: 'cash', value: 5.4 }], 0, false, 0, []);
  const { id } = paid.transactions![0];
  const tips = [{ userId: elena, amount: 1, currency: 'usd' }];
  // The call waits until the device has answered, so both must run side by side; awaiting one
  // before the other would never end.
  const [printed] = await Promise.all([
    atDisplay(),
    client.printCustomerDisplay(businessId, display.id, '{"data":[]}'),
  ]);
  expect(printed).toMatchObject({ requestType: 'print', requestPayload: '{"data":[]}' });
  const [asked, payment] = await Promise.all([
    atDisplay(),
    client.processCustomerDisplayRemote(businessId, display.id, id, 'tip-adjustment', tips),
  ]);
  expect([asked.tips, payment.id]).toMatchObject([tips, id]);
  // When the device reports a failure, the waiting call is refused. Only the refusal is of
  // interest here, so the first result is skipped.
  const [, failure] = await Promise.all([
    atDisplay('failed'),
    refused(client.closeCustomerDisplayBatch(businessId, display.id)),
  ]);
  expect(failure).toBe('payment/remote_failed');
  // Nobody plays the device this time: this call reports that it was sent and does not wait for an
  // answer.
  expect((await client.reloadCustomerDisplayAds(businessId, display.id)).action).toBe('sent');

  const due = await client.createOrder(elena, cart(['Latte']), 'completed');
  const collector = async () => (await client.retrieveOrder(elena, due.id)).collector;
  // Pending is enough for this call to return. The order then names the device that is collecting,
  // and other devices are refused until that ends.
  await Promise.all([atPhone('pending'), client.processOrderRemote(businessId, phone.id, due.id)]);
  expect(await collector()).toMatchObject({ name: 'Terrace' });
  expect(await refused(client.processOrderRemote(businessId, phone.id, due.id))).toBe('payment/handed_over');
  await atPhone('canceled'); // the guest wants to pay at the till after all
  expect(await collector()).toBeNull();
  await Promise.all([atDisplay('pending'), client.processOrderAtDisplay(businessId, display.id, due.id)]);
  expect(await collector()).toMatchObject({ name: 'Counter' });
  await atDisplay('canceled');
  // Written straight to the records, as the client used here does not create workstations.
  const kiosk = cloud.records.insert('workstations', `businesses/${businessId}`, {
    name: 'Door',
    type: 'kiosk-display',
  });
  // Answers at once with a pending request, without a device taking part, and the order is already
  // handed over to the kiosk.
  const request = await client.processOrderAtKiosk(businessId, kiosk.id, due.id);
  expect([request.status, await collector()]).toMatchObject(['pending', { name: 'Door' }]);
  expect(await refused(client.processOrderRemote(businessId, phone.id, due.id))).toBe('payment/handed_over');
  // Cancels the request by its path, as the kiosk would, which frees the order again.
  await documents.update(`workstations/${kiosk.id}/requests/${request.id}`, { status: 'canceled' });
  expect(await collector()).toBeNull();
  // The first order is paid, so there is nothing left to collect on a device.
  expect(await refused(client.processOrderRemote(businessId, phone.id, order.id))).toBe('payment/paid');
  // The call is started here and awaited on the next line together with the phone that answers it.
  const refund = client.processPaymentDeviceTransactionRemote(businessId, phone.id, id, 'refund', null, null, 2);
  await Promise.all([atPhone(), refund]);
  await Promise.all([atPhone(), client.printPaymentDevice(businessId, phone.id, '{}')]);
  await Promise.all([
    device(`proxyDevices/${proxy.id}`, 'completed'),
    client.printProxyDevice(businessId, proxy.id, ''),
  ]);

  await client.deleteCustomerDisplay(businessId, display.id);
  await client.deletePaymentDevice(businessId, phone.id);
  await client.deleteProxyDevice(businessId, proxy.id);
  // Once deleted, the display is not found, and the call is refused without waiting for a device.
  expect(await refused(client.printCustomerDisplay(businessId, display.id, ''))).toBe('payment/display_not_found');
});

test('every operation of these families was called', () => {
  const families = [OrdersApi, OrderStatesApi, PaymentsApi, TransactionsApi, TendersApi, DisplaysApi, TerminalsApi];
  // Methods that belong to the classes themselves: the constructor and helpers that the operations
  // call.
  const inner = ['constructor', 'saveOrder', 'commandService', 'reportPayment'];
  // They need no server, or leave it.
  const elsewhere = ['buildOrderPayload', 'getOrderHydrateMode', 'mapOrderTotalsFromResponse', 'magensaDirectSale'];
  // Reads the names from the prototypes, so a method added to one of these classes fails this test
  // until a test calls it or one of the lists above names it.
  const operations = families.flatMap(({ prototype }) => Object.getOwnPropertyNames(prototype));
  // Compared with an empty list and not by length, so a failure prints the names that are missing.
  expect(operations.filter(name => ![...inner, ...elsewhere].includes(name) && !called.has(name))).toEqual([]);
});

test('cash that somebody took before she was removed from the team stays hers', async () => {
  // Signs this person in while the account still belongs to the team; its id is needed after the
  // removal.
  const tom = (await cloud.signIn('tom@harbor.example')).id!;
  await cloud.signIn('elena@harbor.example');
  // Sends a sale in that person's name with a given time, and returns whose cash it is held to be.
  const pay = async (key: string, createdAt: Date) => {
    const order = cart(['Latte'], { sellerUserId: tom, createdAt, subtotal: 5, tax: 0.4, total: 5.4 });
    const sold = await client.liteCheckout(elena, key, null, order, 0, null, { amount: 5.4, tendered: 5.4 });
    return sold.transactions![0].collectorUserId;
  };
  // Reached through its own instance, because the team client is not part of the combined one
  // above.
  await ConnectionManager.getInstance(TeamApi).businessUserDelete(businessId, tom);
  // One minute back, and so before the removal that has just taken place.
  const before = new Date(Date.now() - 60_000);
  // Lets the clock move on, so that the second sale is clearly later than the removal and does not
  // share its millisecond.
  await new Promise(resolve => setTimeout(resolve, 20));
  // The time of the sale decides, not the time of sending: the earlier cash stays with the person
  // removed, the later falls to the account that sends it.
  expect([await pay('his', before), await pay('not his', new Date())]).toEqual([tom, elena]);
});
