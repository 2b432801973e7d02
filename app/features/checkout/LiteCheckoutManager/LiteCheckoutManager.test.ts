/** @jest-environment node */
import { openTestDevice, type TestDevice } from '@/shell/session/testing';

/**
 * One box serves all the tests here, so its cloud gathers orders and payments from one test to the
 * next. That is why the tests count from a `before` or look at the last record, and do not expect
 * an empty cloud.
 */
let box: Awaited<ReturnType<typeof openTestDevice>>;
beforeAll(async () => {
  box = await openTestDevice();
});
afterAll(() => box.close());

const ELENA = 'elena@harbor.example';
const MARCUS = 'marcus@harbor.example';
/** A latte with its tax, for a note of ten. */
const PRICE = { subtotal: 5, tax: 0.4, total: 5.4 };
/**
 * In hundredths: 540 is the total of 5.4, so cash covers it all and no card is charged. Of the
 * 1000 handed over, 460 go back, which the cloud shows as a change of 4.6.
 */
const CASH = { cashMinor: 540, tenderedMinor: 1000 };

const ordersInCloud = () => box.records.list('orders', null);
const paymentsInCloud = () => box.records.list('transactions', null);

/**
 * The modules are imported here and not at the top of the file, so that the managers are first
 * asked for once a device has been started.
 */
async function open(device: TestDevice) {
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { CatalogApi } = await import('@/api/catalog');
  const { PaymentManager } = await import('@/features/payments/PaymentManager');
  const { OrderManager } = await import('@/features/draft/OrderManager');
  const { OrderProduct } = await import('@/models/orders/OrderProduct');
  const { LiteCheckoutManager } = await import('./LiteCheckoutManager');
  const client = ConnectionManager.getInstance(CatalogApi);
  const orders = OrderManager.getInstance();
  const { app } = device;
  return {
    ...device,
    orders,
    payments: PaymentManager.getInstance(),
    checkouts: LiteCheckoutManager.getInstance(),
    /** Puts a latte into the cart. */
    async add() {
      const categories = await client.retrieveItemsCategories(null, app.getBusiness()!.id);
      const latte = categories.flatMap(({ items }) => items ?? []).find(({ name }) => name === 'Latte')!;
      orders.initializeForSale(app.getUser(), app.getBusiness());
      orders.setProducts('unassigned', null, [new OrderProduct().loadFromItem(latte)]);
      return orders.getOrder()!.copyWith(PRICE);
    },
    /** Until `jest.restoreAllMocks`, no request gets through, or no answer comes back. */
    lose(what: 'requests' | 'answers') {
      // Taken before the spy replaces it: a call of `client.http.request` from inside the mock
      // would end in the mock again.
      const { request } = client.http;
      jest.spyOn(client.http, 'request').mockImplementation(async config => {
        // The real request runs to its end first, so the cloud has done its work by the time the
        // till sees a failure. With 'requests' the cloud hears nothing.
        if (what === 'answers') await request.call(client.http, config);
        throw Object.assign(new Error('Network Error'), { name: 'AxiosError' });
      });
    },
  };
}
const openNew = async (email = ELENA) => {
  const till = await open(await box.startNew());
  // The wait for the event begins before the sign-in, which could otherwise be over before anybody
  // listens.
  await Promise.all([till.next('USER_LOAD_SOFT'), till.signIn(email)]);
  return till;
};

afterEach(() => jest.restoreAllMocks());

test('sales made without a network reach the cloud once, over a lost answer and a restart', async () => {
  const before = ordersInCloud().length;
  const till = await openNew();
  const order = await till.add();
  till.lose('requests');
  await till.checkouts.keepSale(order, CASH);
  // The same order kept again is a second sale, since each call draws its own `checkoutId`. Hence
  // two orders are expected at the end.
  await till.checkouts.keepSale(order, CASH);
  // A run does not reject when the network is gone. It logs the failure, leaves the sales on the
  // disk and answers with what it has sent, here nothing.
  expect(await till.checkouts.retryPending()).toEqual([]);
  jest.restoreAllMocks();

  const again = await open(await box.start());
  await again.app.initializeSession();
  again.lose('answers');
  // The run stops at the first sale without an answer, though the cloud may have taken that one.
  // Both stay on the list, and the one that is sent again goes out under the same `checkoutId`, so
  // it must not become a third order.
  expect(await again.checkouts.retryPending()).toEqual([]);
  expect(await again.checkouts.getPendingCount()).toBe(2);
  jest.restoreAllMocks();
  expect(await again.checkouts.retryPending()).toHaveLength(2);
  expect(await again.preference('LITE_PENDING_CHECKOUTS')).toBeNull();
  expect(ordersInCloud().slice(before)).toMatchObject([
    { paymentStatus: 'completed', paid: 5.4 },
    { paymentStatus: 'completed', paid: 5.4 },
  ]);
});

test('a colleague sends what was sold before her, in the name of who sold it', async () => {
  const till = await openNew();
  const elena = till.app.getUser()!.id;
  const order = await till.add();
  till.lose('requests');
  await till.checkouts.keepSale(order, CASH);
  // Waits until the attempt that `keepSale` has started is over. Were it still under way when the
  // network returns, Elena's own session might deliver the sale.
  await till.checkouts.retryPending();
  jest.restoreAllMocks();
  await till.app.logout();
  await till.signIn(MARCUS);
  // Marcus may send it because `isOfHere` compares the business where there is one, not the user.
  // The seller was written into the record when the sale was kept.
  expect(await till.checkouts.retryPending()).toMatchObject([{ sellerUserId: elena }]);
  expect(paymentsInCloud().at(-1)).toMatchObject({ collectorUserId: elena, amount: 5.4, change: 4.6 });
});

test('the simple till sells at the price that its customer was told, though the catalog has changed since', async () => {
  const till = await openNew();
  const { products } = await till.add();
  const { calculateLiteCart } = await import('@/features/draft/liteCart');
  const latte = box.records.list('items', null, { name: 'Latte' })[0];
  // The latte in the cart was loaded at 5, and the catalog says 6 before the sale is sent.
  // `charge` sends each line's own price as its `basePrice`, so the total stays 5 + 0.4 = 5.4.
  box.records.update(latte, { price: 6 });
  const sold = await till.checkouts.charge(products!, calculateLiteCart(products!, false), false, CASH);
  // Put back before the expectation, so that a mismatch there does not leave the later tests with
  // a latte at 6.
  box.records.update(latte, { price: 5 });
  expect(sold).toMatchObject({ failed: null, order: { total: 5.4, paid: 5.4 } });
});

test('a sale has the discounts of the moment in which its total was told, not of the one in which it was paid', async () => {
  const till = await openNew();
  const createdAt = new Date(Date.now() - 120_000);
  const order = await till.add();
  // Two minutes lie between the telling and the paying. The order has no id yet, so `keepSale`
  // takes over its `createdAt` instead of the present moment.
  await till.checkouts.keepSale(order.copyWith({ createdAt }), CASH);
  expect(await till.checkouts.retryPending()).toMatchObject([{ createdAt }]);
});

test('the order that a till had begun to save when the network went is the one that is paid', async () => {
  const till = await openNew();
  const order = await till.add();
  const before = ordersInCloud().length;
  till.lose('answers');
  const { saveOrder } = await import('@/features/draft/saveOrder');
  await expect(saveOrder('completed')).rejects.toThrow();
  expect(ordersInCloud()).toHaveLength(before + 1);
  // The last argument names the save that got no answer. Under it the order in the cloud is found,
  // and its id and those of its lines are put into the kept sale, which then pays that order
  // instead of creating another.
  await till.checkouts.keepSale(order.copyWith({ sequence: 'K007' }), CASH, `new order ${till.orders.key}`);
  jest.restoreAllMocks();
  const [paid] = await till.checkouts.retryPending();
  expect(ordersInCloud()).toHaveLength(before + 1);
  expect(paid).toMatchObject({ id: ordersInCloud().at(-1)!.id, paymentStatus: 'completed', sequence: 'K007' });
});

test.each([
  ['all of it was paid', 'requests', 5.4, 0],
  ['all of it was paid', 'answers', 5.4, 0],
  ['a part of it was paid, and somebody has to look at the rest', 'answers', 2, 1],
] as const)('a saved order is not paid twice: %s when the %s were lost', async (_, what, value, refused) => {
  const till = await openNew();
  const { saveOrder } = await import('@/features/draft/saveOrder');
  const { payOnce, nameOfPayment } = await import('../charge/payOnce');
  await till.add();
  const saved = await saveOrder('completed');
  const before = paymentsInCloud().length;
  till.lose(what);
  const attempt = { billId: null, received: { amount: value, change: 0 } };
  const tenders = [{ type: 'cash', value }] as never[];
  const { id } = till.app.getUser()!;
  const pay = payOnce(saved, attempt, client => client.cashPaymentReceived(id, saved.id, tenders, 0, false, 0, []));
  await expect(pay).rejects.toThrow();
  await till.checkouts.keepSale(saved, CASH, nameOfPayment(saved));
  expect(await till.checkouts.holdsPaymentOf(saved)).toBe(true);
  jest.restoreAllMocks();
  await till.checkouts.retryPending();
  expect(await till.checkouts.getPendingCount()).toBe(0);
  expect(await till.checkouts.getFailedCount()).toBe(refused);
  // The array must match in length too, so a second payment of the same order would fail here.
  expect(paymentsInCloud().slice(before)).toMatchObject([{ orderId: saved.id, amount: value }]);
});

test('a guest whose payment counted as the network went has not paid her part of a shared bill twice', async () => {
  const till = await openNew();
  const { saveOrder } = await import('@/features/draft/saveOrder');
  const { payOnce, nameOfPayment } = await import('../charge/payOnce');
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { OrdersApi } = await import('@/api/orders');
  await till.add();
  const saved = await saveOrder('completed');
  const before = paymentsInCloud().length;
  const { id } = till.app.getUser()!;
  const amounts = [{ cardAmount: 2, cashAmount: 2 }];
  const { bills } = await ConnectionManager.getInstance(OrdersApi).splitOrderPaymentAmount(id, {
    orderId: saved.id!,
    amounts,
  });
  // One amount was given and two bills come back: hers of 2, and his with the remaining 3.4.
  const [hers, his] = bills.map(bill => bill.id!);
  till.lose('answers');
  const attempt = { billId: hers, received: { amount: 2, change: 0 } };
  const tenders = [{ type: 'cash', value: 2 }] as never[];
  const pay = payOnce(saved, attempt, one => one.cashPaymentReceived(id, saved.id, tenders, 0, false, 0, [], hers));
  await expect(pay).rejects.toThrow();
  // Both guests' sales name the same lost payment. The `billId` noted with the attempt tells them
  // apart: hers counts as paid and is dropped, while his is sent.
  const keep = (total: number, bill: { id: number; isLast: boolean }) =>
    till.checkouts.keepSale(
      saved.copyWith({ total }),
      { cashMinor: total * 100, tenderedMinor: 1000 },
      nameOfPayment(saved),
      bill,
    );
  await keep(2, { id: hers, isLast: false });
  // Without a bill the question is whether the whole order is paid, which holds once the last
  // guest's part is kept. Asked for her bill, the answer is yes already.
  expect([await till.checkouts.holdsPaymentOf(saved), await till.checkouts.holdsPaymentOf(saved, hers)]).toEqual([
    false,
    true,
  ]);
  await keep(3.4, { id: his, isLast: true });
  expect(await till.checkouts.holdsPaymentOf(saved)).toBe(true);
  jest.restoreAllMocks();
  // Not `retryPending`, which would join a run begun while answers were lost. `retryNow` waits for
  // such a run and then starts a new one.
  await till.checkouts.retryNow();
  expect([await till.checkouts.getPendingCount(), await till.checkouts.getFailedCount()]).toEqual([0, 0]);
  expect(paymentsInCloud().slice(before)).toMatchObject([{ amount: 2 }, { amount: 3.4 }]);
});

test('what the cloud refuses stays with its reason until somebody has dealt with it', async () => {
  const till = await openNew();
  const order = await till.add();
  const before = ordersInCloud().length;
  // The total is ten times too high and the cash agrees with it, so nothing is left for a card and
  // the cloud has to notice the mismatch with what was sold.
  const { checkoutId } = await till.checkouts.keepSale(order.copyWith({ total: 54 }), { ...CASH, cashMinor: 5400 });
  await till.checkouts.retryPending();
  // The refused sale has left the pending list, so another run finds nothing to send and the
  // reason stays as it was.
  await till.checkouts.retryPending();
  const refused = await till.checkouts.getFailedCheckout(checkoutId);
  expect(refused).toMatchObject({ failure: { reference: 'order/lite_total_mismatch' } });
  expect([await till.checkouts.getPendingCount(), ordersInCloud().length]).toEqual([0, before]);
  // This puts the sale back among the pending ones and sends it at once. Refused again, it returns
  // to the failed list, which therefore still holds one.
  expect(await till.checkouts.retryFailed(refused!)).toBeNull();
  expect(await till.checkouts.getFailedCount()).toBe(1);
});

test('says how many sales have gone with the databases of a browser, until they are entered anew', async () => {
  const till = await openNew();
  const { DatabaseManager } = await import('@/foundation/store/DatabaseManager');
  const { ApplicationPreference } = await import('@/foundation/store/ApplicationPreference');
  const { checkouts } = till;
  const order = await till.add();
  till.lose('requests');
  await checkouts.keepSale(order, CASH);
  await checkouts.keepSale(order, CASH);
  expect(await checkouts.getLostCount()).toBe(0);
  // Deletes the stored list without going through the manager, as a browser would, so the count of
  // waiting sales does not follow.
  await DatabaseManager.getInstance().removePreference(ApplicationPreference.LITE_PENDING_CHECKOUTS);
  expect(await checkouts.getLostCount()).toBe(2);
  await checkouts.keepSale(order, CASH);
  // The new sale waits on the disk and must not be set off against the two that are gone.
  expect(await checkouts.getLostCount()).toBe(2);
  await checkouts.settleLost();
  expect(await checkouts.getLostCount()).toBe(0);
});

test('a list that cannot be read is kept for support, and its sales count as lost', async () => {
  const till = await openNew();
  const { checkouts } = till;
  // Compared with at the end, so the test does not depend on what earlier ones have left in the
  // count.
  const lost = await checkouts.getLostCount();
  const order = await till.add();
  till.lose('requests');
  await checkouts.keepSale(order, CASH);
  // Without its last character the stored text is incomplete. The next `keepSale` must set it
  // aside unchanged and begin a new list: one sale pending, one more lost.
  const damaged = (await till.preference('LITE_PENDING_CHECKOUTS'))!.slice(0, -1);
  await till.keep('LITE_PENDING_CHECKOUTS', damaged);
  await checkouts.keepSale(order, CASH);
  expect(await till.preference('LITE_CHECKOUTS_UNREADABLE')).toBe(damaged);
  expect([await checkouts.getPendingCount(), await checkouts.getLostCount()]).toEqual([1, lost + 1]);
});
