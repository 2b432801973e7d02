/*
 * Plays out orders against a test server and checks what reaches a kitchen screen, a status board
 * and a car tunnel, along with how a camera's password is kept. Before each test a fresh server
 * gets a kitchen display and a status display, and the Kitchen tag is pointed at the first, so
 * that products with this tag become its tasks. Tests act mostly through requests and then read
 * either the live documents that devices follow or the stored records behind them.
 */
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let kitchen: Row;
let board: Row;
const url = (path: string) => `v1/businesses/${rest.cafe.id}/${path}`;

beforeEach(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  kitchen = await rest.ask(elena, 'POST', url('workstations'), { name: 'Stove', type: 'kitchen-display' });
  board = await rest.ask(elena, 'POST', url('workstations'), { name: 'Wall', type: 'status-display' });
  const [tag] = rest.records.list('tags', rest.owner, { name: 'Kitchen' });
  // The tag is linked directly in the records, and only after the kitchen exists, as its id is
  // needed. Without this link the orders below would not reach the kitchen by their tag.
  rest.records.update(tag, { workstationId: kitchen.id });
});
afterEach(() => rest.store.close());

const order = (...products: object[]) =>
  rest.ask(elena, 'POST', 'v1/users/me/orders', { businessId: rest.cafe.id, products });
/**
 * Sends the whole order back with other products. The undefined overwrites updatedAt, so the edit
 * does not carry the time of the copy it started from.
 */
const edit = (of: Row, products: object[]) =>
  rest.ask(elena, 'PUT', `v1/users/me/orders/${of.id}`, { ...of, products, updatedAt: undefined });
const line = (name: string, quantity: number, orderReference: string) => ({
  ...rest.itemOf(name, quantity),
  orderReference,
});
/** As the kitchen's screen hears of it: line, quantity, the one before, and how far it is. */
const heard = () =>
  rest.documents
    .find({ collection: `workstations/${kitchen.id}/tasks` })
    .map(({ data }) => data as Row)
    .map(({ name, quantity, previousData, status }) => [name, quantity, previousData?.quantity, status]);
const seen = () =>
  rest.documents
    .find({ collection: `workstations/${board.id}/statuses` })
    .map(({ data }) => [data!.orderId, data!.orderStatus]);
/**
 * Sends the ids of all tasks of the business in the name of the kitchen, so it works only while
 * they all belong to that station; a task of another one is refused with 400.
 */
const finish = (status = 'completed') =>
  rest.ask(elena, 'PUT', url(`workstation-tasks/status?workstationId=${kitchen.id}`), {
    taskIds: rest.records.list('workstation-tasks', rest.owner).map(({ id }) => id),
    status,
  });

test('cooks hear of a line that is taken out, and of more of what they had finished', async () => {
  const [croissant, muffin] = [line('Butter Croissant', 2, 'a'), line('Blueberry Muffin', 1, 'b')];
  const first = await order(croissant, muffin);
  const [savedCroissant] = first.products;
  await edit(first, [savedCroissant]);
  // The muffin does not vanish from the screen: it stays with quantity 0 and a previous 1, still
  // pending, until a cook takes note of it.
  expect(heard()).toEqual([
    ['Butter Croissant', 2, undefined, 'pending'],
    ['Blueberry Muffin', 0, 1, 'pending'],
  ]);
  // Both tasks are sent as completed, but the muffin has quantity 0 and so is stored as canceled.
  // Raising the croissant from 2 to 3 then reopens its finished task, with 2 as the previous
  // quantity.
  await finish();
  await edit(first, [{ ...savedCroissant, quantity: 3 }]);
  expect(heard()).toEqual([
    ['Butter Croissant', 3, 2, 'pending'],
    ['Blueberry Muffin', 0, 1, 'canceled'],
  ]);
});

test('what was cooked at one table is not cooked again when another takes the order over', async () => {
  const target = await order(line('Blueberry Muffin', 1, 'b'));
  const other = await order(line('Butter Croissant', 2, 'a'));
  await finish();
  // The croissant comes to the target order as finished work; were it to be cooked again, it would
  // show below as pending.
  await rest.ask(elena, 'POST', url(`orders/${target.id}/merge`), { orderIds: [other.id] });
  expect(heard()).toEqual([
    ['Blueberry Muffin', 1, undefined, 'completed'],
    ['Butter Croissant', 2, undefined, 'completed'],
  ]);
});

test('the board follows the kitchen, and forgets an order that is canceled', async () => {
  const { id } = await order(line('Butter Croissant', 1, 'a'));
  expect(seen()).toEqual([[id, 'preparing']]);
  await finish();
  expect(seen()).toEqual([[id, 'completed']]);
  await finish('preparing');
  expect(seen()).toEqual([[id, 'preparing']]);
  await rest.ask(elena, 'PUT', `v1/users/me/orders/${id}/canceled`, {});
  expect(seen()).toEqual([]);
});

test('the live documents are those of the last day, and the history stays', async () => {
  await order(line('Butter Croissant', 1, 'a'));
  await finish();
  expect(heard()).toHaveLength(1);
  const tomorrow = Date.now() + 25 * 60 * 60 * 1000;
  // Only the clock is moved, 25 hours on and so past the limit of one day. The listed timers stay
  // real; the loop below could not go on without a working setImmediate.
  jest.useFakeTimers({ now: tomorrow, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'setTimeout'] });
  await order(line('Blueberry Muffin', 1, 'b'));
  // The old document may go some time after the new order is answered, so the loop yields until
  // one is left.
  while (heard().length > 1) await new Promise(setImmediate);
  jest.useRealTimers();
  expect(heard()).toEqual([['Blueberry Muffin', 1, undefined, 'pending']]);
  expect(seen()).toHaveLength(1);
  expect(rest.records.list('workstation-tasks', rest.owner)).toHaveLength(2);
});

test('what a station gives up is given up on its records and on the board', async () => {
  await order(line('Butter Croissant', 1, 'a'));
  const [{ path }] = rest.documents.find({ collection: `workstations/${kitchen.id}/tasks` });
  // Writes the document as the station itself would. The family's handler hears of it, cancels the
  // stored task and takes the order off the board, as it has no other task left.
  rest.documents.update(path, { status: 'canceled' });
  expect(rest.records.list('workstation-tasks', rest.owner)).toMatchObject([{ status: 'canceled' }]);
  expect(seen()).toEqual([]);
});

test('a tunnel washes one car after the other, and knows them by the plates seen at the sale', async () => {
  const tunnel = await rest.ask(elena, 'POST', url('workstations'), { name: 'Tunnel', type: 'tunnel-display' });
  rest.records.update(rest.records.list('tags', rest.owner, { name: 'Kitchen' })[0], { workstationId: tunnel.id });
  const products = [line('Butter Croissant', 2, 'a')];
  const metadata = [{ licensePlate: 'TWK4821' }, { brand: 'Ford' }, { licensePlate: 'VAX7390' }];
  const first = await rest.ask(elena, 'POST', 'v1/users/me/orders', { businessId: rest.cafe.id, products, metadata });
  const washes = () =>
    rest.records
      .list('workstation-tasks', rest.owner)
      .map(({ quantity, status, licensePlate }) => [quantity, status, licensePlate]);
  // Two croissants make two washes of quantity 1, each with both plates; the entry that names only
  // a brand adds nothing.
  expect(washes()).toEqual(new Array(2).fill([1, 'pending', 'TWK4821 VAX7390']));
  await edit(first, [{ ...first.products[0], quantity: 1 }]);
  expect(washes().map(([, status]) => status)).toEqual(['pending', 'canceled']);

  // Whoever is known by name brings her own car.
  const [{ id: requestCustomerId }] = rest.records.list('customers', rest.owner);
  rest.records.insert('customer-vehicles', rest.owner, { customerId: requestCustomerId, licensePlate: 'VA AK-1000' });
  const sale = { businessId: rest.cafe.id, products: [line('Butter Croissant', 1, 'b')], requestCustomerId };
  await rest.ask(elena, 'POST', 'v1/users/me/orders', sale);
  // The plate saved as VA AK-1000 arrives without its space and hyphen.
  expect(washes().at(-1)).toEqual([1, 'pending', 'VAAK1000']);
});

test('a new tunnel washes from the first car that is paid, and what is left out of it later stays away', async () => {
  const [croissant, muffin] = [line('Butter Croissant', 1, 'a'), line('Blueberry Muffin', 1, 'b')];
  // With their tags removed, these items can reach the tunnel only through isWash.
  for (const { itemId } of [croissant, muffin])
    rest.records.update(rest.records.get('items', itemId)!, { isWash: true, itemTagIds: [] });
  const tunnel = await rest.ask(elena, 'POST', url('workstations'), { name: 'Tunnel', type: 'tunnel-display' });
  const waiting = () =>
    rest.records
      .list('workstation-tasks', rest.owner, { workstationId: tunnel.id })
      .map(({ name, tagId }) => [name, tagId]);
  const wash = async (product: object) => {
    const { id, total } = await order(product);
    // Counted after the order and before the payment, so the slice holds just what paying has
    // added.
    const known = waiting().length;
    await rest.ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
    return waiting().slice(known);
  };
  expect(await order(croissant).then(waiting)).toEqual([]);
  expect(await wash(croissant)).toEqual([['Butter Croissant', null]]);

  // Its own tag says what the tunnel switches on, and does not have to lead there.
  const tags = ['1,2', '3'].map(command =>
    rest.records.insert('tags', rest.owner, { name: command, command, triggerAfterPayment: true }),
  );
  rest.records.update(rest.records.get('items', croissant.itemId)!, { itemTagIds: [tags[0].id] });
  expect(await wash(croissant)).toEqual([['Butter Croissant', tags[0].id]]);
  // Once a tag leads to the tunnel, a wash that carries a different tag stays away, while the
  // muffin without any tag is still washed.
  rest.records.update(tags[1], { workstationId: tunnel.id });
  expect(await wash(croissant)).toEqual([]);
  expect(await wash(muffin)).toEqual([['Blueberry Muffin', null]]);
});

test('what waits at a station that has broken goes to the one that takes its place', async () => {
  await order(line('Butter Croissant', 1, 'a'));
  // Deleting the station clears the workstationId of its tag but leaves the waiting task in the
  // records. Giving the tag a new station then brings the task there.
  await rest.ask(elena, 'DELETE', url(`workstations/${kitchen.id}`));
  const next = await rest.ask(elena, 'POST', url('workstations'), { name: 'New stove', type: 'kitchen-display' });
  const [tag] = rest.records.list('tags', rest.owner, { name: 'Kitchen' });
  await rest.ask(elena, 'PUT', url(`tags/${tag.id}`), { ...tag, workstationId: next.id });
  const told = rest.documents.find({ collection: `workstations/${next.id}/tasks` }).map(({ data }) => data!.name);
  expect(told).toEqual(['Butter Croissant']);
});

test('the database does not tell the password of a camera, nor what was answered about it', async () => {
  const { ask, cafe, member, store } = await openTestRest();
  const cameras = `v1/businesses/${cafe.id}/cameras`;
  const key = { 'x-tandrel-idempotency-key': 'camera-1' };
  const sent = { name: 'Door', ip: '10.0.0.7', password: 'seagull' };
  const { id } = await ask(member('Elena'), 'POST', cameras, sent, key);
  await ask(member('Elena'), 'PUT', `${cameras}/${id}`, { name: 'Back door' });
  const { cameras: known } = await ask(member('Elena'), 'GET', cameras);
  expect(known).toMatchObject([{ name: 'Back door', password: 'seagull' }]);
  // The repeated key brings back the first camera's id with a readable password. The next check
  // makes sure that neither this answer nor the camera itself lies in the store as plain text.
  expect(await ask(member('Elena'), 'POST', cameras, sent, key)).toMatchObject({ id, password: 'seagull' });
  expect(store.serialize().includes('seagull')).toBe(false);
  // Tills take pictures without knowing it.
  const asked = { challenge: 'Digest realm="camera", qop="auth", nonce="1"', channel: 101 };
  const { authorization } = await ask(member('Marcus'), 'POST', `${cameras}/${id}/proof`, asked);
  // The camera was saved without a username, so that field is empty but still present. The uri has
  // to name channel 101, and the response is an MD5 hash, 32 characters in hex.
  expect(authorization).toMatch(
    /^Digest username="", realm="camera", nonce="1", uri="[^"]*101[^"]*", response="\w{32}"/,
  );
});

test('of two screens that begin the same work, the second one is refused', async () => {
  await order(line('Butter Croissant', 1, 'a'));
  const [{ id }] = rest.records.list('workstation-tasks', rest.owner);
  const begin = () =>
    rest.ask(elena, 'PUT', url(`workstation-tasks/status?workstationId=${kitchen.id}`), {
      taskIds: [id],
      status: 'completed',
      isFirst: true,
    });
  // The first call completes the task, so the second finds it no longer open and, because of
  // isFirst, gets a 409 instead of quietly changing nothing.
  await begin();
  await expect(begin()).rejects.toThrow('409');
});
