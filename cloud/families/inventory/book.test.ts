/*
 * Drives stock through the REST interface as a device would, with purchases, counts, transfers,
 * orders and refunds, and checks what is left in each place. One store serves all tests, and each
 * test runs in a transaction that is rolled back, so none sees the goods of another. Before the
 * rollback, the quantities held are compared with the sum of all movements, so every test also
 * checks that the two agree. Helpers send the requests: `ask` gives the answer itself, `send`
 * gives its status, for requests that should be refused.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { changesOf, exact, placeOf } from './book';
import { movementsOf } from './stats';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let [cellar, bar, shelf]: Row[] = [];
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
// Opened before the places are inserted, so the rollback takes them away too and every test starts
// with an empty cellar, bar and shelf.
beforeEach(() => {
  rest.store.exec('BEGIN');
  const { records, owner } = rest;
  cellar = records.insert('warehouses', owner, { name: 'Cellar', priority: 2 });
  bar = records.insert('warehouses', owner, { name: 'Bar' });
  shelf = records.insert('bins', owner, { name: 'Left shelf', warehouseId: cellar.id, priority: 1 });
});
// The sums have to be checked first: after the rollback there is nothing left to compare.
afterEach(() => {
  requireSums();
  rest.store.exec('ROLLBACK');
});
afterAll(() => rest.store.close());

// Whatever has happened in a test, each place holds what its lines have changed of what is still in the catalog.
function requireSums() {
  // Keyed by the place written as JSON, since objects with equal fields are not equal as keys.
  // `placeOf` has to give the fields in the same order as `changesOf`, or equal places would not
  // meet.
  const sums: Record<string, number> = {};
  for (const { inventoryMovements } of rest.records.list('inventories', rest.owner))
    for (const { place, by } of inventoryMovements.flatMap(changesOf))
      if (rest.records.get('items', place.itemId))
        sums[JSON.stringify(place)] = exact((sums[JSON.stringify(place)] ?? 0) + by);
  const held = rest.records.list('stocks', rest.owner).map(row => [JSON.stringify(placeOf(row)), row.quantity]);
  // Sums of zero are left out, so a place that has been emptied must have no row in stocks at all,
  // not one with quantity 0.
  expect(Object.fromEntries(held)).toEqual(Object.fromEntries(Object.entries(sums).filter(([, sum]) => sum)));
}

/**
 * Reads the row anew each time, so a cost or setting changed by a request is seen.
 */
const itemOf = (name: string) => rest.records.list('items', rest.owner, { name })[0];
/**
 * Switches on the counting of stock for an item of the test catalog; `more` adds settings such as
 * `minStock` or a recipe.
 */
const track = (name: string, more = {}) => rest.records.update(itemOf(name), { allowedStock: true, ...more });
/**
 * Adds up bins and lots, of one warehouse or of all. An item without rows counts as 0.
 */
const stockOf = (item: Row, warehouse?: Row) =>
  exact(
    rest.records
      .list('stocks', rest.owner, { itemId: item.id })
      .filter(({ warehouseId }) => !warehouse || warehouseId === warehouse.id)
      .reduce((sum, { quantity }) => sum + quantity, 0),
  );

const address = (path: string) => `v1/businesses/${rest.cafe.id}/${path}`;
/**
 * Runs on through all tests. A document whose lines come with known references is answered with
 * the one that exists, so two purchases meant to be different need different references.
 */
let reference = 0;
/**
 * Goods go to the cellar unless `more` names another warehouse, since it is spread last.
 */
const line = (item: Row, more: object) => {
  reference += 1;
  return { reference: `line ${reference}`, itemId: item.id, warehouseId: cellar.id, ...more };
};
const write = (type: string, ...inventoryMovements: object[]): Promise<Row> =>
  rest.ask(elena, 'POST', address('inventories'), { type, inventoryMovements });
const buy = (item: Row, quantity: number, more = {}) => write('purchase', line(item, { quantity, ...more }));
/**
 * `balanceQuantity` says how much there is, not how much is added: a count of 4 where 5 lie takes
 * one away.
 */
const count = (item: Row, balanceQuantity: number, more = {}) =>
  write('opening-balance', line(item, { balanceQuantity, ...more }));

/**
 * Products are named by their position unless they bring a reference of their own, and `more` can
 * add services or replace the status.
 */
const order = (products: object[], more = {}): Promise<Row> =>
  rest.ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: rest.cafe.id,
    orderStatus: 'in-progress',
    products: products.map((product, at) => ({ orderReference: `product ${at}`, ...product })),
    ...more,
  });
const sell = (item: Row, quantity: number, more = {}) => order([{ itemId: item.id, quantity, ...more }]);

test('goods come, move between places, are counted and thrown away', async () => {
  const muffin = track('Blueberry Muffin');
  await buy(muffin, 12);
  // Ties the two halves of a transfer together: what goes out of the cellar and what comes into
  // the bar.
  const transferReference = 'to the bar';
  const lines = [
    line(muffin, { type: 'out', quantity: 5, transferReference }),
    line(muffin, { type: 'in', quantity: 5, transferReference, warehouseId: bar.id }),
  ];
  const moved = await write('transfer', ...lines);
  expect([stockOf(muffin, cellar), stockOf(muffin, bar)]).toEqual([7, 5]);
  // The answer carries the warehouse and item themselves, so a device can show their names without
  // asking again.
  expect(moved.inventoryMovements[1]).toMatchObject({ warehouse: { name: 'Bar' }, item: { name: 'Blueberry Muffin' } });

  await write('damage-loss', line(muffin, { quantity: 2 }));
  await count(muffin, 4, { warehouseId: bar.id });
  // Cellar: 12 bought, 5 moved, 2 thrown away leaves 5. Bar: 5 came, but the count says 4.
  expect([stockOf(muffin, cellar), stockOf(muffin, bar)]).toEqual([5, 4]);
  // The answer was lost, and the device sends it again.
  expect((await write('transfer', ...lines)).id).toBe(moved.id);
  expect(stockOf(muffin)).toBe(9);
  // A transfer with only its outgoing half would make 5 muffins vanish, so it is refused.
  expect(
    await rest.send(elena, 'POST', address('inventories'), { type: 'transfer', inventoryMovements: [lines[0]] }),
  ).toMatchObject({ status: 400 });
});

test('what was counted stands, whatever is told of earlier days', async () => {
  const muffin = track('Blueberry Muffin');
  // Bought onto the shelf, while the count below names only the cellar: a count without a bin
  // covers the bins of its warehouse too.
  const bought = await buy(muffin, 10, { inventoryBinId: shelf.id });
  const before = await sell(muffin, 1);
  const counted = await count(muffin, 8);
  const later = await buy(muffin, 3);

  // Sent back with its own fields, so that the change applies to the known line rather than adding
  // another.
  const [known] = bought.inventoryMovements;
  await rest.ask(elena, 'PUT', address(`inventories/${bought.id}`), {
    type: 'purchase',
    inventoryMovements: [{ ...known, quantity: 100 }],
  });
  // 8 counted and 3 bought later make 11. The 90 more bought before the count change nothing, as
  // the count had already settled that day.
  expect(stockOf(muffin)).toBe(11);
  await rest.ask(elena, 'DELETE', address(`inventories/${bought.id}`));
  expect(stockOf(muffin)).toBe(11);
  // What is changed after the count counts.
  await rest.ask(elena, 'PUT', `v1/users/me/orders/${before.id}/canceled`);
  // The sale was made before the count, but its muffin comes back after it: 11 + 1.
  expect(stockOf(muffin)).toBe(12);
  // A count that was wrong is corrected for its own day.
  await rest.ask(elena, 'PUT', address(`inventories/${counted.id}`), {
    type: 'opening-balance',
    inventoryMovements: [{ ...counted.inventoryMovements[0], balanceQuantity: 6 }],
  });
  // 6 counted, 3 bought and 1 come back make 10, so what followed the count is added again on top
  // of the corrected figure.
  expect(stockOf(muffin)).toBe(10);
  await rest.ask(elena, 'DELETE', address(`inventories/${later.id}`));
  // Without the count, only the sale and what came back of it are left.
  await rest.ask(elena, 'DELETE', address(`inventories/${counted.id}`));
  // With both purchases gone too, the sale of 1 and its return cancel each other out.
  expect(stockOf(muffin)).toBe(0);
});

test('a sale from before the count that is told later leaves it alone', async () => {
  const muffin = track('Blueberry Muffin');
  await buy(muffin, 10);
  await count(muffin, 6);
  // The time of the sale comes from the device, which may tell of it long after; that time, not
  // the time of arrival, decides on which side of the count it falls.
  const sale = (createdAt: Date, total: number) =>
    rest.ask(elena, 'POST', 'v1/users/me/orders/lite-checkout', {
      order: {
        businessId: rest.cafe.id,
        createdAt,
        products: [{ ...{ itemId: muffin.id, quantity: 2, orderReference: 'a' } }],
        ...{ subtotal: 8.5, tax: 0.68, total },
      },
      cash: { amount: total, tendered: total },
    });
  // An hour before the count: its 2 muffins were already missing when the 6 were counted.
  await sale(new Date(Date.now() - 60 * 60 * 1000), 9.18);
  expect(stockOf(muffin)).toBe(6);
  // Sold after the count, so this one does take its goods: 6 - 2 = 4.
  await sale(new Date(), 9.18);
  expect(stockOf(muffin)).toBe(4);
});

test('an order takes its goods once, however often it is saved, changed, canceled and opened', async () => {
  const [muffin, tart] = [track('Blueberry Muffin'), track('Lemon Tart')];
  await write('purchase', line(muffin, { quantity: 10 }), line(tart, { quantity: 10 }));
  const sold = await order([
    { itemId: muffin.id, quantity: 3 },
    // A till that remembers a warehouse of long ago still sells.
    { itemId: tart.id, quantity: 1, warehouseId: 424242 },
  ]);
  expect([stockOf(muffin), stockOf(tart)]).toEqual([7, 9]);
  const own = `v1/users/me/orders/${sold.id}`;
  const [first, second] = sold.products;
  // The unknown warehouse is dropped from the line instead of refusing the sale, and the tart is
  // still taken from stock.
  expect(second.warehouseId).toBeNull();
  // One muffin instead of three gives two back, and the tart left out of the list returns: 9 and
  // 10.
  const saved = await rest.ask(elena, 'PUT', own, { ...sold, products: [{ ...first, quantity: 1 }] });
  expect([stockOf(muffin), stockOf(tart)]).toEqual([9, 10]);
  await rest.ask(elena, 'PUT', own, { ...saved, products: saved.products });
  expect(stockOf(muffin)).toBe(9);
  // Neither completing nor opening again may move goods: they left when the order was first saved.
  for (const status of ['complete', 'in-progress']) await rest.ask(elena, 'PUT', `${own}/${status}`);
  expect(stockOf(muffin)).toBe(9);
  await rest.ask(elena, 'PUT', `${own}/canceled`);
  expect(stockOf(muffin)).toBe(10);
});

test('what is sold with an appointment leaves once, and comes back once if both are called off', async () => {
  const mug = track('Enamel Mug');
  await buy(mug, 10);
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: elena.id };
  const serviceItems = [rest.itemOf('Home Brewing Lesson')];
  const reservationDate = new Date(Date.now() + 86_400_000);
  const services = [{ ...visit, reservationDate, serviceItems }];
  // The mugs leave with the order, though the visit is only tomorrow: 10 - 2 = 8.
  const booked = await order([{ itemId: mug.id, quantity: 2 }], { behavior: 'appointment', services });
  expect(stockOf(mug)).toBe(8);
  // Completing the visit must not take the mugs of its order a second time, which would leave 6.
  await rest.ask(elena, 'PUT', `v1/users/me/services/${booked.services[0].id}/completed`);
  expect(stockOf(mug)).toBe(8);
  await rest.ask(elena, 'PUT', `v1/users/me/orders/${booked.id}/canceled`);
  expect(stockOf(mug)).toBe(10);
});

test('goods stay where they are while orders are joined, and come back with a refund that has no order', async () => {
  const muffin = track('Blueberry Muffin', { supportUnreferencedRefund: true });
  await buy(muffin, 10);
  const [one, other] = [await sell(muffin, 2), await sell(muffin, 3)];
  await rest.ask(elena, 'POST', address(`orders/${one.id}/merge`), { orderIds: [other.id] });
  // 10 - 2 - 3 = 5 before and after. If the joined order gave its goods back without the first one
  // taking them, there would be 8.
  expect(stockOf(muffin)).toBe(5);
  const items = [{ itemId: muffin.id, quantity: 1, inventoryType: 'return' }];
  const { id } = await rest.ask(elena, 'POST', address('order-refunds/unreferenced'), { items });
  expect(stockOf(muffin)).toBe(6);
  // Calling off the refund takes its muffin out again, so 6 goes back to 5.
  await rest.ask(elena, 'DELETE', address(`order-refunds/${id}/cancel`));
  expect(stockOf(muffin)).toBe(5);
});

test('a recipe takes its ingredients, each in its own unit, and loses no gram', async () => {
  const { records, owner } = rest;
  const weighed = { type: 'product', allowedStock: true, measure: 'weight', units: 'kilogram' };
  const beans = records.insert('items', owner, { name: 'Beans', ...weighed });
  // Milk is kept by the piece, and `baseEquivalent` says that one piece holds 1000 milliliters,
  // which lets a recipe in milliliters draw on it.
  const milk = records.insert('items', owner, {
    ...{ name: 'Milk', type: 'product', allowedStock: true },
    ...{ measure: 'volume', units: 'each', baseEquivalent: 1000 },
  });
  // 18 grams a cup, taken from beans that are kept in kilograms: 0.018 each time.
  track('Espresso', { stockRecipe: true, itemBundles: [{ referenceItemId: beans.id, quantity: 18, unit: 'gram' }] });
  const [modifier] = records.list('modifiers', owner);
  const splash = [{ referenceItemId: milk.id, quantity: 50, unit: 'milliliter' }];
  records.update(modifier, { stockRecipe: true, itemBundles: splash });
  await buy(beans, 5);
  await buy(milk, 2);
  await sell(itemOf('Espresso'), 99);
  const withMilk = await sell(itemOf('Espresso'), 1, {
    modifiersDetails: [{ itemModifierId: modifier.id, quantity: 2 }],
  });
  // 100 cups take 1.8 of the 5 kilograms. Two splashes of 50 milliliters are 0.1 of a piece, so
  // 1.9 are left. The comparison is exact, so no rounding error may build up.
  expect([stockOf(beans), stockOf(milk)]).toEqual([3.2, 1.9]);
  const [{ inventoryMovements }] = records.list('inventories', owner, { orderId: withMilk.id });
  // The movement is of the beans but remembers the espresso they were sold as.
  expect(inventoryMovements[0]).toMatchObject({ sourceItemId: itemOf('Espresso').id, quantity: 0.018 });
});

test('lots are used in their order, and what has expired only when nothing else is left', async () => {
  const muffin = track('Blueberry Muffin');
  const lot = (lotNumber: string, expirationDate: string | null, priority = 0) =>
    rest.records.insert('lots', rest.owner, { itemId: muffin.id, lotNumber, expirationDate, priority });
  const lots = [
    lot('expired', '2020-01-01'),
    lot('undated', null),
    lot('late', '2999-02-01'),
    lot('soon', '2999-01-01'),
    lot('first', '2999-03-01', 5),
  ];
  // One muffin in each lot, so the lots named by a sale show the order in which they were emptied.
  for (const { id } of lots) await buy(muffin, 1, { inventoryLotId: id });
  const used = async (quantity: number) => {
    const { id } = await sell(muffin, quantity);
    const [{ inventoryMovements }] = rest.records.list('inventories', rest.owner, { orderId: id });
    return inventoryMovements.map((one: Row) => lots.find(({ id }) => id === one.inventoryLotId)?.lotNumber);
  };
  // The higher priority goes before any date, though this lot expires last; after that comes the
  // earliest date.
  expect(await used(2)).toEqual(['first', 'soon']);
  // Only three are left for four sold. The missing one gets no line of its own, and the sale still
  // goes through, which brings stock to -1.
  expect(await used(4)).toEqual(['late', 'undated', 'expired']);
  expect(stockOf(muffin)).toBe(-1);
});

test('a refund brings goods back, or shows them as lost, and a canceled order never twice', async () => {
  const muffin = track('Blueberry Muffin');
  await buy(muffin, 10);
  const sold = await sell(muffin, 4);
  const own = `v1/users/me/orders/${sold.id}`;
  await rest.ask(elena, 'POST', `${own}/pay-cash`, { tenders: [{ type: 'cash', amount: sold.total }] });
  await rest.ask(elena, 'PUT', `${own}/complete`);
  const [{ id: productId }] = sold.products;
  const refund = (quantity: number, inventoryType: string) =>
    rest.ask(elena, 'POST', address(`order-refunds?orderId=${sold.id}`), {
      items: [{ productId, quantity, inventoryType }],
      serviceItems: [],
    });
  const returned = await refund(1, 'return');
  // 10 - 4 sold + 1 returned = 7.
  expect(stockOf(muffin)).toBe(7);
  const lost = await refund(2, 'damage-loss');
  // The two lost ones come in and go out again in the same document, so the quantity stays at 7
  // while the loss can still be seen.
  expect(stockOf(muffin)).toBe(7);
  expect(await rest.ask(elena, 'GET', address('inventories?types=damage-loss'))).toMatchObject({
    inventories: [
      {
        inventoryMovements: [
          { type: 'in', quantity: 2 },
          { type: 'out', quantity: 2 },
        ],
      },
    ],
  });
  // Nobody got her money back for the lost ones yet.
  await rest.ask(elena, 'DELETE', address(`order-refunds/${lost.id}/cancel`));
  expect(stockOf(muffin)).toBe(7);
  // Of 4 sold, 1 was returned and the refund of the 2 lost ones was called off, so 3 can still go
  // back.
  const all = await refund(3, 'return');
  for (const { id } of [returned, all]) await rest.ask(elena, 'POST', address(`order-refunds/${id}/cash`));
  expect(stockOf(muffin)).toBe(10);
  await rest.ask(elena, 'PUT', `${own}/canceled`);
  // All 4 came back with refunds already; bringing them back for the order as well would make 14.
  expect(stockOf(muffin)).toBe(10);
});

test('a refund that nobody has paid out goes with its order, once the payment is voided and the order canceled', async () => {
  const muffin = track('Blueberry Muffin');
  await buy(muffin, 10);
  const sold = await sell(muffin, 4);
  const own = `v1/users/me/orders/${sold.id}`;
  await rest.ask(elena, 'POST', `${own}/pay-cash`, { tenders: [{ type: 'cash', amount: sold.total }] });
  await rest.ask(elena, 'PUT', `${own}/complete`);
  const items = [{ productId: sold.products[0].id, quantity: 4, inventoryType: 'return' }];
  const { id } = await rest.ask(elena, 'POST', address(`order-refunds?orderId=${sold.id}`), {
    items,
    serviceItems: [],
  });
  // The payment is voided before the order is canceled, so the refund is left with no money to
  // give back.
  const [payment] = rest.records.list('transactions', null, { orderId: sold.id });
  await rest.ask(elena, 'POST', address(`transactions/${payment.id}/void`), {});
  await rest.ask(elena, 'PUT', `${own}/canceled`);
  expect(rest.records.get('order-refunds', id)?.status).toBe('canceled');
  // The 4 muffins are back once. Counted for both the refund and the order they would make 14.
  expect(stockOf(muffin)).toBe(10);
});

test('purchases make the cost of an item, corrections do not', async () => {
  const costs = { costBaseMethod: 'average', cost: 1 };
  const [muffin, tart] = [track('Blueberry Muffin', costs), track('Lemon Tart', { ...costs, costBaseMethod: 'last' })];
  for (const item of [muffin, tart]) {
    await buy(item, 10, { cost: 2 });
    await buy(item, 5, { cost: 5 });
    await count(item, 20, { cost: 99 });
  }
  // Average: 10 at 2 and 5 at 5 are 45 for 15 pieces, so 3. Last: simply the 5 of the latest
  // purchase. The count's 99 touches neither, and the first cost of 1 has no weight, as nothing
  // was in stock then.
  expect([itemOf('Blueberry Muffin').cost, itemOf('Lemon Tart').cost]).toEqual([3, 5]);
});

test('those who buy hear once of what has run low, and not of what only changes its place', async () => {
  const muffin = track('Blueberry Muffin', { minStock: 5 });
  // Titles of the low-stock messages among the 25 that one member is shown, so other messages do
  // not disturb the comparison.
  const told = async (firstName: string): Promise<string[]> =>
    (await rest.ask(rest.member(firstName), 'GET', 'v1/users/me/messages?from=0&limit=25')).messages
      .filter(({ type }: Row) => type === 'inventory-low-stock')
      .map(({ title }: Row) => title);
  await buy(muffin, 8);
  const lines = ['out', 'in'].map(type => ({ type, quantity: 6, transferReference: 'to the bar' }));
  // Leaves 2 in the cellar, under the minimum of 5, but still 8 in all. It is the total that
  // decides, so nobody is told.
  await write('transfer', line(muffin, lines[0]), line(muffin, { ...lines[1], warehouseId: bar.id }));
  await sell(muffin, 2);
  expect(await told('Elena')).toEqual([]);
  await sell(muffin, 1);
  await sell(muffin, 1);
  // Stock goes from 6 to 5 to 4 in two sales, yet there is one message, not one for each sale.
  expect(await told('Elena')).toEqual(['Running low: Blueberry Muffin']);
  await sell(muffin, 4);
  // At 0 the new message stands in place of the earlier one.
  expect(await told('Elena')).toEqual(['Out of stock: Blueberry Muffin']);
  expect(await told('Aisha')).toEqual([]);
});

test('the figures of the day count each movement once, and what is short comes first', async () => {
  // After the sale, 1 muffin is left against a minimum of 10, which is critical, while 4 tarts
  // against 2 are healthy. The cookie is tracked but was never bought, so it is out.
  const [muffin, tart] = [track('Blueberry Muffin', { minStock: 10 }), track('Lemon Tart', { minStock: 2 })];
  track('Oat Cookie');
  await write('purchase', line(muffin, { quantity: 4 }), line(tart, { quantity: 4 }));
  const transferReference = 'to the bar';
  await write(
    'transfer',
    line(muffin, { type: 'out', quantity: 2, transferReference }),
    line(muffin, { type: 'in', quantity: 2, transferReference, warehouseId: bar.id }),
  );
  await sell(muffin, 3);
  expect(await rest.ask(elena, 'GET', address('inventory-stats'))).toMatchObject({
    stockStatusMix: { healthy: 1, low: 0, critical: 1, out: 1 },
    topLowStockItems: [{ name: 'Oat Cookie' }, { name: 'Blueberry Muffin', currentStock: 1 }],
  });
  // Compared as text, '9999' comes after any present ISO date, so the range has no real end.
  const { from, to } = { from: new Date(Date.now() - 60_000).toISOString(), to: '9999' };
  // The transfer adds to neither side: 8 bought and 3 sold give 5. Its two lines are one movement
  // of 2, while the purchase counts both of its lines. How many lines the sale took is left open,
  // since its goods lie in two places.
  expect(await movementsOf(rest, { from, to })).toEqual({
    ...{ unitsIn: 8, unitsOut: 3, netUnits: 5 },
    typeCounts: [
      { type: 'purchase', count: 2, amount: 8 },
      { type: 'sale', count: expect.any(Number), amount: 3 },
      { type: 'transfer', count: 1, amount: 2 },
    ],
  });
});

test('what a count misses is gone from the lots, oldest first, and an empty lot can be deleted', async () => {
  const muffin = track('Blueberry Muffin');
  const [old, young] = ['old', 'young'].map(lotNumber =>
    rest.records.insert('lots', rest.owner, { itemId: muffin.id, lotNumber }),
  );
  await buy(muffin, 5, { inventoryLotId: old.id });
  await buy(muffin, 5, { inventoryLotId: young.id });
  // Names no lot, so it speaks for the whole cellar: 6 of 10 are missing, 5 from the old lot and 1
  // from the young one.
  await count(muffin, 4);
  expect(rest.records.list('stocks', rest.owner, { itemId: muffin.id })).toMatchObject([
    { inventoryLotId: young.id, quantity: 4 },
  ]);
  // Works only because the emptied lot has no row in stocks that still needs it.
  await rest.ask(elena, 'DELETE', address(`lots/${old.id}?itemId=${muffin.id}`));
  await count(muffin, 6);
  expect(stockOf(muffin, cellar)).toBe(6);
});

test('nobody deletes a place that holds something, and nobody names that of another', async () => {
  const [muffin, tart] = [track('Blueberry Muffin'), track('Lemon Tart')];
  const lot = rest.records.insert('lots', rest.owner, { itemId: tart.id, lotNumber: 'T1' });
  await buy(muffin, 1, { inventoryBinId: shelf.id });
  for (const path of [`warehouses/${cellar.id}`, `bins/${shelf.id}`])
    expect(await rest.send(elena, 'DELETE', address(path))).toMatchObject({ status: 409 });
  // An unknown warehouse, a bin that stands in another warehouse, and a lot that belongs to
  // another item.
  const wrong = [
    { warehouseId: 424242 },
    { warehouseId: bar.id, inventoryBinId: shelf.id },
    { inventoryLotId: lot.id },
  ];
  for (const more of wrong)
    expect(
      await rest.send(elena, 'POST', address('inventories'), {
        type: 'purchase',
        inventoryMovements: [line(muffin, { quantity: 1, ...more })],
      }),
    ).toMatchObject({ status: 404 });

  // What is sold no more keeps nothing from being tidied up.
  const { id } = await buy(muffin, 2);
  // Deleting the item has to clear its stock too: the check after the test skips its movements, so
  // a row left in stocks would fail it. After that, its document and the cellar can go as well.
  await rest.ask(elena, 'DELETE', address(`items/${muffin.id}`));
  await rest.ask(elena, 'DELETE', address(`inventories/${id}`));
  await rest.ask(elena, 'DELETE', address(`warehouses/${cellar.id}`));
});
