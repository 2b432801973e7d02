/*
 * Drives the table endpoints as requests to a test server and checks both the answers and the
 * stored records. Every test gets a fresh floor plan with three tables of two seats, and Elena
 * sends whatever no other member is named for. The helpers form a chain: seating gives a session,
 * ordering hangs an order on it, paying settles that order, and closing ends the session. The
 * state of the whole plan is read back as one short array per table, so a single expectation
 * covers all three.
 */
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { newTable } from './tables/tableRecords';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let plan: Row;
let tables: Row[];
beforeEach(async () => {
  rest = await openTestRest();
  const { records, owner } = rest;
  elena = rest.member('Elena');
  plan = records.insert('floor-plans', owner, { name: 'Terrace' });
  tables = ['1', '2', '3'].map(label => records.insert('tables', owner, newTable(plan.id, { label, seats: 2 })));
});
afterEach(() => rest.store.close());

const at = (path: string) => `v1/businesses/${rest.cafe.id}/${path}`;
const seat = (table: Row, more = {}, who = elena): Promise<Row> =>
  rest.ask(who, 'POST', at('table-sessions/open'), { restaurantTableId: table.id, customersCount: 2, ...more });
const order = (session: Row, ...items: string[]): Promise<Row> =>
  rest.ask(elena, 'POST', 'v1/users/me/orders', {
    ...{ businessId: rest.cafe.id, behavior: 'sale', restaurantTableSessionId: session.id },
    products: items.map(name => rest.itemOf(name)),
  });
const pay = ({ id }: Row, amount: number) =>
  rest.ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount }] });
const move = (session: Row, table: Row) =>
  rest.ask(elena, 'PUT', at(`table-sessions/${session.id}/transfer`), { tableId: table.id });
/**
 * Goes through send, which gives back the status of a refusal for comparison. The helpers built on
 * ask reject instead, as the expectations with toThrow('409') show.
 */
const close = (session: Row) => rest.send(elena, 'PUT', at(`table-sessions/${session.id}/close`));
const read = (session: Row): Promise<Row> => rest.ask(elena, 'GET', at(`table-sessions/${session.id}`));
/**
 * A table with a party gives its status, orders and guests, such as ['in-progress', 1, 2]; one
 * without gives its status alone. Tests pick tables by position, so the order of the answer
 * matters.
 */
const shown = async () => {
  const { restaurantTables } = await rest.ask(elena, 'GET', at(`tables?floorplanId=${plan.id}`));
  return restaurantTables.map(({ status, currentSession: party }: Row) =>
    party ? [status, party.ordersCount, party.customersCount] : [status],
  );
};

test('two who open one table at the same moment end with the same party', async () => {
  // Both requests are under way before either is answered, and come from two members, so neither
  // can know of the other's session.
  const [one, other] = await Promise.all([seat(tables[0]), seat(tables[0], {}, rest.member('Aisha'))]);
  expect(other.id).toBe(one.id);
  expect(rest.records.list('table-sessions')).toHaveLength(1);
});

test('an order that was being typed follows its party to another table, and to the guests who sit there', async () => {
  const party = await seat(tables[0]);
  const hosts = await seat(tables[2]);
  await move(party, tables[1]);
  expect((await order(party, 'Latte')).restaurantTableSessionId).toBe(party.id);
  expect(await shown()).toEqual([['available'], ['in-progress', 1, 2], ['in-progress', 0, 2]]);

  // Moving onto a taken table joins the parties: the answer names the session of those who already
  // sat there, not the one that moved.
  expect(await move(party, tables[2])).toEqual({ sessionId: hosts.id });
  // Still sent with the old session of the party, as a till would that has not heard of the move.
  expect((await order(party, 'Latte')).restaurantTableSessionId).toBe(hosts.id);
  // One order each makes 2, and two guests each make 4.
  expect(await shown()).toEqual([['available'], ['available'], ['in-progress', 2, 4]]);
});

test('a table is free once everything is paid, and takes no order of those who have left', async () => {
  const party = await seat(tables[0]);
  const latte = await order(party, 'Latte');
  // The latte is still unpaid, so closing is refused and the party stays.
  expect((await close(party)).status).toBe(409);
  await pay(latte, latte.total);
  // A colleague who comes by sees that these have paid.
  const { orders } = await rest.ask(rest.member('Aisha'), 'GET', at(`table-sessions/${party.id}`));
  expect(orders).toMatchObject([{ id: latte.id, paymentStatus: 'completed' }]);
  // Marked while the party still sits there: closing must keep this status rather than make the
  // table available.
  await rest.ask(elena, 'PUT', at(`tables/${tables[0].id}/dirty`));
  expect((await close(party)).status).toBe(200);
  expect((await shown())[0]).toEqual(['dirty']);
  expect(rest.records.get('orders', latte.id)!.orderStatus).toBe('completed');
  await expect(order(party, 'Latte')).rejects.toThrow('409');
  // A session number that does not exist is refused in the same way as one that is closed.
  await expect(order({ id: 999_999 } as Row, 'Latte')).rejects.toThrow('409');
});

test('one order goes to a free table, and the kitchen does not make it again', async () => {
  const { records, owner } = rest;
  const kitchen = records.insert('workstations', owner, { name: 'Kitchen', type: 'kitchen-display' });
  // Must come before the order, so that the latte finds a kitchen screen to make its task for.
  records.update(records.list('tags', owner, { name: 'Bar' })[0], { workstationId: kitchen.id });
  const party = await seat(tables[0]);
  const latte = await order(party, 'Latte');
  const tasks = () => records.list('workstation-tasks', owner).map(task => [task.orderCustomerName, task.quantity]);
  expect(tasks()).toEqual([['Terrace 1', 1]]);
  const path = at(`table-sessions/${party.id}/order-transfer?orderId=${latte.id}`);
  await rest.ask(elena, 'PUT', path, { tableId: tables[1].id });
  // Still a single task of quantity 1, now under the name of the other table: it was renamed, not
  // made a second time.
  expect(tasks()).toEqual([['Terrace 2', 1]]);
  // The party keeps its table and its 2 guests without an order. The order opens a session of its
  // own, whose number of guests is null because nobody has told it.
  expect(await shown()).toEqual([['in-progress', 0, 2], ['in-progress', 1, null], ['available']]);
});

test('guests who have paid a part ask for one bill', async () => {
  const party = await seat(tables[0]);
  const [latte, mocha] = [await order(party, 'Latte'), await order(party, 'Mocha')];
  await pay(latte, 2);
  const joined = await rest.ask(elena, 'POST', at(`orders/${mocha.id}/merge`), { orderIds: [latte.id] });
  // The 2 already paid for the latte count towards the joint bill. The total may differ by less
  // than 0.05, which leaves room for rounding.
  expect(joined).toMatchObject({ paid: 2, total: expect.closeTo(latte.total + mocha.total, 1) });
  await pay(joined, joined.total - 2);
  expect((await close(party)).status).toBe(200);
  expect((await read(party)).orders).toHaveLength(1);
});

test('the drawing makes the tables, and keeps those at which guests sit', async () => {
  const draw = (...drawn: object[]) =>
    rest.send(elena, 'PUT', at(`floor-plans/${plan.id}`), {
      name: 'Terrace',
      layout: { objects: drawn.map(metadata => ({ type: 'Group', metadata })) },
    });
  const [one, two] = tables;
  await seat(one);
  // Leaves out table 1, where guests sit, and table 3. The refusal must hold for the whole
  // drawing, so all three tables are still there afterwards.
  expect((await draw({ id: two.id, label: '2', seats: 2 })).status).toBe(409);
  expect(await shown()).toHaveLength(3);
  const kept = { id: one.id, label: '1', seats: 4 };
  // The first shape with this id keeps the record, the second becomes a table of its own, and the
  // one without an id is new. Tables 2 and 3 are not drawn and go, which again makes three.
  expect((await draw(kept, kept, { label: 'New', seats: 6 })).status).toBe(200);
  const { restaurantTables } = await rest.ask(elena, 'GET', at(`tables?floorplanId=${plan.id}`));
  expect(restaurantTables.map(({ label, seats }: Row) => [label, seats])).toEqual([
    ['1', 4],
    ['1', 4],
    ['New', 6],
  ]);
  // Whoever calls can reserve it, at any hour here, and it waits for her.
  for (const { id } of rest.records.list('schedules', rest.owner)) rest.records.remove(id);
  const { spaces } = await rest.ask(elena, 'GET', at('reservation-spaces'));
  const [space] = spaces.filter(({ capacity }: Row) => capacity === 6);
  expect(space.name).toBe('Terrace New');
  const body = { reservationsSpaceId: space.id, partySize: 5, durationMinutes: 90, guestName: 'Ruth' };
  // Rounds up to the next full quarter of an hour, 900,000 ms: 10:07 becomes 10:15.
  const reservedAt = new Date(Math.ceil(Date.now() / 900_000) * 900_000);
  const { id } = await rest.ask(elena, 'POST', at('reservations'), { ...body, reservedAt });
  expect((await shown())[2]).toEqual(['reserved']);
  // She comes late, and it is hers until she sits there.
  const late = new Date(Date.now() - 40 * 60_000).toISOString();
  rest.records.update(rest.records.get('reservations', id)!, { reservedAt: late });
  await rest.ask(elena, 'POST', at(`reservations/${id}/action?action=check-in`));
  // Checking in does not seat anybody yet; only opening a session takes the table.
  expect((await shown())[2]).toEqual(['reserved']);
  // Nothing was ordered, so the session closes at once, and that completes the reservation.
  await close(await seat(restaurantTables[2]));
  expect(await rest.ask(elena, 'GET', at(`reservations/${id}`))).toMatchObject({ status: 'completed' });
  const { layout } = await rest.ask(elena, 'GET', at(`floor-plans/${plan.id}`));
  // The stored drawing carries the number of each record, also for the copy and the new shape.
  expect(layout.objects.map(({ metadata }: Row) => metadata.id)).toEqual(restaurantTables.map(({ id }: Row) => id));
});
