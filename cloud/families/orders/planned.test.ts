/*
 * Checks under a fake clock that dishes ordered for later reach the kitchen's screen when it is
 * time to begin, while their printed tickets are due at once. Before each test a fresh shop gets
 * one kitchen tag with a screen, a printer and a preparation time, and the planner is started. The
 * tests then save orders over REST, let minutes pass and compare the tasks on the screen.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { beginPlanned } from './workstationTasks';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeEach(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const { records, owner } = rest;
  const stove = records.insert('workstations', owner, { name: 'Stove', type: 'kitchen-display' });
  const printer = records.insert('printers', owner, { name: 'Kitchen', type: 'network' });
  const [tag] = records.list('tags', owner, { name: 'Kitchen' });
  // With 20 minutes to make it, a dish wanted in 180 minutes has to begin at minute 160.
  records.update(tag, { workstationId: stove.id, printerId: printer.id, estimatedCompletionTime: 20 });
  // The clock is faked before the planner starts, so that its timers follow `pass`. The three
  // functions left real let the asynchronous work of the REST calls go on while the clock stands
  // still.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'], now: new Date(2026, 4, 4, 9) });
  beginPlanned(records);
});
afterEach(() => {
  jest.useRealTimers();
  rest.store.close();
});

const ask = (method: string, path: string, body?: object) => rest.ask(elena, method, path, body);
const MINUTE_MS = 60_000;
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * MINUTE_MS).toISOString();
/**
 * The asynchronous variant lets pending promises run between the timers.
 */
const pass = (minutes: number) => jest.advanceTimersByTimeAsync(minutes * MINUTE_MS);
const shown = () => rest.records.list('workstation-tasks').map(({ name, quantity }) => [name, quantity]);

/**
 * `ready` is when the dish is to be done, `delivery` when the order is to go out. `more` comes
 * last and can replace the goods and the plan.
 */
const save = (type: string, ready: string, delivery: string | null, more: object = {}) =>
  ask('POST', 'v1/users/me/orders', {
    businessId: rest.cafe.id,
    type,
    orderStatus: 'in-progress',
    products: [{ ...rest.itemOf('Lemon Tart', 2), orderReference: 'tart' }],
    fulfillmentSetup: {
      expectedDeliveryAt: delivery,
      items: [{ index: 0, fulfilledQuantity: 0, status: 'pending', expectedCompletionAt: ready }],
    },
    ...more,
  });

// The last value of a row is the minutes until the dish is wanted. Orders are functions because
// neither the shop nor the fake clock exists while the table is built. In the delivery row the
// ready time is now, which does not count as later, so the 180 minutes of the delivery decide.
test.each([
  ['to be ready tomorrow', () => save('take-out', inMinutes(27 * 60), null), 27 * 60],
  ['to be brought in three hours', () => save('delivery', inMinutes(0), inMinutes(180)), 180],
  [
    'for an event of next week',
    () => {
      const { itemId } = rest.itemOf('Lemon Tart');
      const serviceItems = [{ itemId, name: 'Lemon Tart', price: 5, quantity: 2 }];
      const visit = { reference: 'event', status: 'scheduled', professionalUserId: elena.id, serviceItems };
      const services = [{ ...visit, reservationDate: inMinutes(7 * 24 * 60) }];
      // Without goods or a plan, the time can only come from the visit's reservation.
      return save('local', inMinutes(0), null, { products: [], fulfillmentSetup: null, services });
    },
    7 * 24 * 60,
  ],
])('the kitchen’s screen shows what is %s when it is time to begin, and as new', async (_, order, minutes) => {
  const wantedAt = inMinutes(minutes);
  await order();
  expect(shown()).toEqual([]);
  // For 180 minutes this stops at 159, one before the beginning; the next two reach 161, which
  // leaves the planner's regular look time to notice.
  await pass(minutes - 21);
  expect(shown()).toEqual([]);
  await pass(2);
  const [task, ...others] = rest.records.list('workstation-tasks');
  expect([task.name, others]).toEqual(['Lemon Tart', []]);
  expect(task.estimatedCompletionAt).toBe(wantedAt);
  // The task must date from its appearance, not from the order placed hours or days before.
  expect(Date.now() - Date.parse(task.updatedAt)).toBeLessThan(2 * MINUTE_MS);
});

test('a planned order follows its new time, and is not made again for who has had it already', async () => {
  // Fetches what is due, reports the first such ticket as printed and returns the time on it;
  // undefined means that nothing was due.
  const tickets = async ({ id }: Row) => {
    const path = `v1/users/me/orders/${id}/kitchen-tickets`;
    const { order } = await ask('POST', path);
    const [ticket] = (order?.kitchenTickets ?? []).filter(({ dueSince }: Row) => dueSince);
    if (ticket) await ask('PUT', path, { ticket, outcome: 'printed' });
    return ticket?.lines[0].wantedAt;
  };
  const at = (path: string, id: number) => `v1/businesses/${rest.cafe.id}/${path}/${id}`;
  const [noon, sooner] = [inMinutes(180), inMinutes(60)];
  const order = await save('take-out', noon, noon);
  const other = await save('take-out', noon, noon);
  // The second call finds nothing, since the first has reported the ticket as printed.
  expect([await tickets(order), await tickets(order)]).toEqual([noon, undefined]);
  // A new time makes the printed ticket due again, now with that time on it.
  await ask('PUT', at('fulfillment-items', order.products[0].id), { expectedCompletionAt: sooner });
  expect(await tickets(order)).toBe(sooner);
  // Wanted at minute 60, the first order begins at 40 and shows at 41; the other would not begin
  // before 160.
  await pass(41);
  expect(shown()).toEqual([['Lemon Tart', 2]]);
  // Picked up before its beginning, the other order must add no task, even long after minute 160.
  await ask('PUT', at('deliveries', other.id), { status: 'picked-up' });
  await pass(180);
  expect(shown()).toEqual([['Lemon Tart', 2]]);
});

test('what is split off a planned order still waits for its own time', async () => {
  const [today, tomorrow] = [inMinutes(180), inMinutes(27 * 60)];
  const products = ['today', 'tomorrow'].map(orderReference => ({ ...rest.itemOf('Lemon Tart', 1), orderReference }));
  const plan = { fulfilledQuantity: 0, status: 'pending' };
  // The index ties each time to the product at the same place in the order.
  const items = [today, tomorrow].map((expectedCompletionAt, index) => ({ ...plan, index, expectedCompletionAt }));
  const order = await save('take-out', today, null, { products, fulfillmentSetup: { items } });
  const bills = order.products.map((line: Row) => ({ products: [line], services: [] }));
  await ask('POST', 'v1/users/me/orders/split', { orderId: order.id, bills });
  await pass(180);
  expect(shown()).toHaveLength(1);
  // 1,620 minutes have now passed in all, and tomorrow's tart had to begin at 1,600.
  await pass(24 * 60);
  expect(shown()).toHaveLength(2);
});
