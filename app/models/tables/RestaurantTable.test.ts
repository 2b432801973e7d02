/*
 * Checks that a table session can be serialized and read back although its table refers to it, and
 * that a table's code is escaped in its link.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { Order } from '../orders/Order';
import { RestaurantTable } from './RestaurantTable';
import { RestaurantTableSession } from './RestaurantTableSession';

test('a session whose table points back to it can be passed on', () => {
  const session = new RestaurantTableSession().deserialize({
    id: 1,
    openedAt: '2026-03-02T09:30:00.000Z',
    orders: [{ id: 5, createdAt: '2026-03-02T09:31:00.000Z' }, { id: 6 }],
    restaurantTable: { id: 2, label: 'T2', floorPlan: { id: 3, name: 'Terrace' } },
  });
  // Closes the circle from session to table and back, on which a plain JSON.stringify throws.
  session.restaurantTable!.currentSession = session;

  const { payload } = session.getSerialized();
  expect(JSON.parse(payload).restaurantTable).not.toHaveProperty('currentSession');

  // Reading back restores class instances and Dates; `currentSession` was left out of the text, so
  // it keeps its default of null.
  const copy = session.getSerialized().deserialize();
  expect(copy.orders?.map(order => order.id)).toEqual([5, 6]);
  expect(copy.orders?.[0]).toBeInstanceOf(Order);
  expect(copy.orders?.[0].createdAt).toEqual(new Date('2026-03-02T09:31:00.000Z'));
  expect(copy.restaurantTable).toMatchObject({ label: 'T2', currentSession: null, floorPlan: { name: 'Terrace' } });
});

// A raw slash would begin another path segment and a question mark the query, hence %2F and %3F.
test.each([
  ['T-12a', 'T-12a'],
  ['a/b?c', 'a%2Fb%3Fc'],
])("the code %s cannot leave its place in the table's link", (code, part) => {
  const link = new RestaurantTable().deserialize({ code }).generateShareLink();
  expect(link).toBe(`${DeveloperConstants.TANDREL_SHOP}/tables/${part}`);
});
