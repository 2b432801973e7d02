/** @jest-environment node */
import '@cloud/testPage';

import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { renewAssignedDiscounts } from '@/features/draft/caches/AssignedDiscounts';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { withDiscount } from '@/features/draft/orderDiscounts';
import { openTestShop } from '@/features/draft/testing';
import type { Order } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { Discount } from '@/models/prices/Discount';
import { device } from '@/platform/device';

const client = ConnectionManager.getInstance(OrdersApi);

/**
 * Opened once and shared by all tests, so whatever a test changes in its records has to be put
 * back.
 */
let shop: Awaited<ReturnType<typeof openTestShop>>;
/**
 * Only the type is imported here; the module itself is loaded in beforeEach, when the shop is
 * already open.
 */
let cycle: import('./TotalsCycle').TotalsCycle;
/** Requests that were sent and wait for their turn to be answered. */
let waiting: Record<'answer' | 'fail' | 'lose', () => void>[] = [];
/**
 * Names of the lines for which the cycle reported other prices.
 */
let news: (string | null)[] = [];
/**
 * Plays the network's return. Each new cycle registers its own listener, so this belongs to the
 * latest one.
 */
let returnNetwork: () => void;
/**
 * One entry for each onSettled, in order.
 */
let shown: { total: number | null; loading: boolean; failed: boolean }[] = [];

beforeAll(async () => {
  // Node has no frames, and the cycle puts off its requests until after one.
  globalThis.requestAnimationFrame = run => setTimeout(run, 0) as never;
  shop = await openTestShop();
  jest.spyOn(device, 'watchNetwork').mockImplementation(listener => {
    returnNetwork = () => listener({ isConnected: true, isInternetReachable: true });
    return () => {};
  });
  // Bound before the spy takes its place; otherwise the replacement would call itself.
  const ask = client.retrieveOrderTotals.bind(client);
  jest.spyOn(client, 'retrieveOrderTotals').mockImplementation((userId, order: Order) => {
    // The real request starts at once, with the order as it is now. Only the delivery of its
    // answer is held back, so a test can change the order in between.
    const totals = ask(userId, order);
    return new Promise<OrderTotals>((resolve, reject) => {
      waiting.push({
        answer: () => resolve(totals),
        fail: () => reject(new Error('out of order')),
        // Counts as a network without an answer, so the cycle is cut off; the error above is an
        // ordinary failure.
        lose: () => reject(new Error('AxiosError: Network Error')),
      });
    });
  });
});
afterAll(() => shop.close());

/**
 * Has no limit of its own: a condition that never comes true ends with the timeout of the test.
 */
const until = async (isSo: () => boolean) => {
  while (!isSo()) await new Promise(resolve => setTimeout(resolve, 5));
};
/** The next request gets its answer, or none, and the screen what follows from it. */
const settleNext = async (way: 'answer' | 'fail' | 'lose' = 'answer') => {
  await until(() => waiting.length > 0);
  // Counted before the answer is released, so that the wait below ends with what this very request
  // brings about.
  const before = shown.length;
  waiting.shift()![way]();
  await until(() => shown.length > before);
};
const sell = (...names: string[]) => {
  // Lines are added to those already there, and the old ones stay the same objects, which the
  // cycle compares by identity.
  shop.orders.setProducts('unassigned', null, [...shop.orders.products, ...names.map(name => shop.line(name))]);
  cycle.follow();
};
/** As soon as the next request is out. */
const asked = () => until(() => waiting.length > 0);

// Stops timers and loops of the old cycle before the next test works on the same order manager.
afterEach(() => cycle.release());
beforeEach(async () => {
  const { TotalsCycle } = await import('./TotalsCycle');
  waiting = [];
  shown = [];
  news = [];
  shop.orders.initializeForSale(shop.user, shop.business);
  cycle = new TotalsCycle({
    onLoading: () => {},
    onOtherPrices: lines => void news.push(...lines.map(({ name }) => name)),
    onSettled: ({ total }, { loading, failure }) => shown.push({ total, loading, failed: failure !== null }),
  });
});

it('asks once more for all that changed while a request was out', async () => {
  sell('Espresso');
  await asked();
  // The cycle is still asking, so these three calls start nothing themselves; its loop finds the
  // order due again after the first answer.
  for (const name of ['Oat Cookie', 'Latte', 'Butter Croissant']) sell(name);
  await settleNext();
  await settleNext();
  expect(waiting).toEqual([]);
  // The first answer is shown for the Espresso alone, with loading still true; one second request
  // then covers all four lines.
  expect(shown).toEqual([
    { total: 3.51, loading: true, failed: false },
    { total: 17.01, loading: false, failed: false },
  ]);
});

it('drops an answer for other discounts, and one for an order that has been left', async () => {
  sell('Espresso');
  await asked();
  const half = new Discount().deserialize({ type: 'manual', general: true, rate: 0.5, value: 0 });
  // No follow is called: the discount version differs from the one noted when asking, which is
  // enough to drop the answer and ask again.
  shop.orders.setRelatedDiscounts(withDiscount([], half));
  await settleNext();
  expect(shown).toEqual([{ total: null, loading: true, failed: false }]);
  shop.orders.initializeForSale(shop.user, shop.business);
  shop.orders.setProducts('unassigned', null, [shop.line('Oat Cookie')]);
  // This answers the request with the discount, whose order has been left by now. Only the one
  // after it is about the new order.
  await settleNext();
  await settleNext();
  expect(shown.at(-1)).toEqual({ total: 3.51, loading: false, failed: false });
  expect(shop.orders.getOrder()!.relatedDiscounts).toEqual([]);
});

it('leaves a price as it was typed while an earlier answer was on its way', async () => {
  sell('Special Order');
  await asked();
  const [line] = shop.orders.products;
  // The copy is another object than the line that was asked about, and so the earlier answer
  // leaves it out.
  shop.orders.updateProduct(line.copyWith({ customPricing: true, customPrice: 72.5, price: 72.5 }));
  cycle.follow();
  for (const _ of ['earlier', 'later']) {
    await settleNext();
    expect(shop.orders.products.map(({ price }) => price)).toEqual([72.5]);
  }
});

it('keeps the old totals after a failure, and still asks for what changed meanwhile', async () => {
  sell('Espresso');
  await settleNext();
  sell('Oat Cookie');
  await asked();
  sell('Latte');
  await settleNext('fail');
  await settleNext();
  // The first entry, from the Espresso, is skipped. After the failure its total of 3.51 stays, and
  // loading is true because the Latte was not yet asked about; 12.42 is the sum for all three.
  expect(shown.slice(1)).toEqual([
    { total: 3.51, loading: true, failed: true },
    { total: 12.42, loading: false, failed: false },
  ]);
});

it('reckons by itself while the network is gone, and asks again once it is back', async () => {
  // Without the cloud the totals are worked out from these settings, so they must be on the device
  // before the request is lost.
  await Promise.all([TaxSettingManager.getInstance().ensureTaxSettingsLoaded(), renewAssignedDiscounts()]);
  sell('Espresso');
  await settleNext('lose');
  sell('Oat Cookie');
  await until(() => shown.length === 2);
  // While cut off, the second line is reckoned here and sends no request.
  expect(waiting).toEqual([]);
  returnNetwork();
  await asked();
  // The first request after the return only finds out whether the cloud answers; its totals are
  // not used. The regular one follows it.
  waiting.shift()!.answer();
  await settleNext();
  const here = [3.51, 7.02].map(total => ({ total, loading: false, failed: false }));
  // Two totals reckoned here, 3.51 and 7.02, then 7.02 again for the news that the cloud is back
  // and once more for its own answer.
  expect(shown).toEqual([...here, here[1], here[1]]);
});

it('asks for whatever an order is priced by, and for nothing else', async () => {
  sell('Espresso');
  await settleNext();
  // None of these changes the price: the last one makes a new array, but with the same lines in
  // it.
  for (const change of [
    () => shop.orders.setNotes('To go'),
    () => shop.orders.setCommissionUserId(shop.user.id),
    () => shop.orders.setProducts('unassigned', null, [...shop.orders.products]),
  ]) {
    change();
    cycle.follow();
  }
  // Long enough for a request put off until after a frame to show up, if there were one.
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(waiting).toEqual([]);
  shop.orders.setCatalogMenuId(404);
  cycle.follow();
  await settleNext();
  // One for the Espresso and one for the other menu.
  expect(shown).toHaveLength(2);
});

it('takes the price that the server asks once the catalog has changed, and says so', async () => {
  const [cookie] = shop.records.list('items', null, { name: 'Oat Cookie' });
  const { price } = cookie;
  shop.records.update(cookie, { price: 4 });
  sell('Oat Cookie');
  await settleNext();
  // The answer replaced the line with one at the new price. As no earlier totals came from another
  // menu, the change is reported by name.
  expect([shop.orders.products[0].price, news]).toEqual([4, ['Oat Cookie']]);
  // The records outlive this test, so the old price is put back.
  shop.records.update(cookie, { price });
});
