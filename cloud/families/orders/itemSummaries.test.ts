/*
 * Fills one week of March 2026 with orders, a refund and a booked service, and reads the sums back
 * through the client's API classes, narrowed in several ways. The rows are made once and shared.
 * The invoices of the last test are dated May 2025, outside that week, and leave its sums alone.
 * Who is signed in carries over from test to test, so the last one signs in again before it asks.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { type ItemSummaryFilters, OrderListsApi } from '@/api/orderLists';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import type { Row } from '../../rest/records';
import { openTestCloud } from '../../testing';

const client = ConnectionManager.getInstance(OrderListsApi);
/**
 * Months count from 0, so 2 is March. Monday at 9 lies within the shift made below, which has
 * hours on Mondays only.
 */
const [MONDAY, TUESDAY] = [new Date(2026, 2, 2, 9), new Date(2026, 2, 3, 15)];
const period = [new Date(2026, 2, 2), new Date(2026, 2, 8, 23, 59)] as const;

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
let wash: Row;
let wax: Row;
let shift: Row;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
  const insert = (collection: string, fields: object) =>
    cloud.records.insert(collection, `businesses/${businessId}`, fields);
  const aisha = cloud.records.list('users', 'system', { firstName: 'Aisha' })[0].id;
  const itemCategoryId = insert('item-categories', { name: 'Car care' }).id;
  wash = insert('items', { name: 'Wash', isWash: true, itemCategoryId });
  wax = insert('items', { name: 'Wax', itemCategoryId });
  shift = insert('shifts', { name: 'Mornings', scheduleType: 'fixed', monStart: '08:00', monEnd: '12:00' });
  // The additional fields are spread last, so they can replace the completed status.
  const order = (createdAt: Date, sellerUserId: number, products: object[], more = {}) =>
    insert('orders', { createdAt, sellerUserId, orderStatus: 'completed', products, ...more });
  const { id: orderId } = order(
    MONDAY,
    cloud.user.id!,
    [
      { id: 1, itemId: wash.id, quantity: 3 },
      { id: 2, name: 'Air freshener', quantity: 1 },
    ],
    { orderRefunds: true },
  );
  // One of the three washes comes back, which leaves 2.
  const products = [{ orderProductId: 1, quantity: 1 }];
  insert('order-refunds', { orderId, status: 'completed', products, serviceItems: [] });
  const { id: booked } = order(TUESDAY, aisha, [{ id: 3, itemId: wax.id, quantity: 1 }], { revenueCenterId: 7 });
  // The wash of the service counts as one more piece of the same order, beside its wax, and shares
  // its place 7.
  insert('services', { orderId: booked, status: 'completed', serviceItems: [{ id: 4, itemId: wash.id }] });
  // A canceled order with so many pieces that any sum would show it.
  order(TUESDAY, aisha, [{ id: 5, itemId: wash.id, quantity: 9 }], { orderStatus: 'canceled' });
});
afterAll(() => cloud.close());

test('a week is summed up by category and article, without what was given back', async () => {
  const { summaries, total } = await client.retrieveOrderItemsSummary(null, businessId, ...period);
  // 2 washes kept, 1 air freshener, 1 wax and 1 wash by the service.
  expect(total).toBe(5);
  expect(summaries).toMatchObject([
    {
      name: 'Car care',
      items: [
        { itemId: wash.id, name: 'Wash', quantity: 3 },
        { itemId: wax.id, quantity: 1 },
      ],
    },
    { name: null, items: [{ itemId: null, name: 'Air freshener', quantity: 1 }] },
  ]);
  // The last argument asks for washes only, so the air freshener and the wax drop out.
  const { dailySummaries } = await client.retrieveOrderItemsDailySummary(null, businessId, ...period, true);
  expect(dailySummaries.map(({ date, total: washes }) => [date, washes])).toEqual([
    ['2026-03-02', 2],
    ['2026-03-03', 1],
  ]);
});

// The filters are functions because the wax and the shift exist only after the setup has run.
// Weekdays are bits counted from Sunday, so 2 is Monday. That day and the shift both find 2 washes
// and the air freshener.
test.each<[string, number | null, () => ItemSummaryFilters | null, number]>([
  ['a place', 7, () => null, 2],
  ['Mondays', null, () => ({ weekdays: 2 }), 3],
  ['an article', null, () => ({ itemIds: [wax.id] }), 1],
  ['a shift', null, () => ({ shiftId: shift.id }), 3],
])('it is narrowed down to %s', async (_, place, filters, expected) => {
  const { total } = await client.retrieveOrderItemsSummary(null, businessId, ...period, false, place, filters());
  expect(total).toBe(expected);
});

test('whoever may not see all orders is told of her own sales', async () => {
  // No business is named here, so only the user's own sales count: the 3 pieces of Monday.
  expect(await client.retrieveOrderItemsSummary(cloud.user.id, null, ...period)).toMatchObject({ total: 3 });
  await cloud.signIn('aisha@harbor.example');
  // She asks for the whole business and still gets only her own wax and wash.
  expect(await client.retrieveOrderItemsSummary(null, businessId, ...period)).toMatchObject({ total: 2 });
});

test('what an invoice sells by itself counts, and what it asks for an order does not count again', async () => {
  const bill = (invoiceStatus: string, items: object[]) =>
    cloud.records.insert('invoices', `businesses/${businessId}`, {
      ...{ createdAt: '2025-05-06T12:00:00.000Z', invoiceStatus },
      items: items.map(item => ({ title: 'Catering', quantity: 2, total: 90, ...item })),
    });
  // The first line takes the defaults, the second is a wash, and the third belongs to an order and
  // is left out.
  bill('open', [{}, { itemId: wash.id, quantity: 1, total: 20 }, { orderId: 5 }]);
  // Another 2 pieces for 90, which makes 4 for 180 with those of the open invoice.
  bill('paid', [{}]);
  for (const status of ['draft', 'void', 'canceled']) bill(status, [{}]);
  await cloud.signIn('elena@harbor.example');
  const may = [new Date(2025, 4, 1), new Date(2025, 4, 31)] as const;
  const { orderItemSummaries } = await ConnectionManager.getInstance(
    CustomerListsApi,
  ).retrieveBusinessOperationsInsights(businessId, ScheduleSegment.TODAY, ...may);
  expect(orderItemSummaries).toMatchObject([
    { name: 'Catering', quantity: 4, amount: 180 },
    { name: 'Wash', quantity: 1, amount: 20 },
  ]);
});
