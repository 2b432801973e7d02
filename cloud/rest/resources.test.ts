/*
 * Sends requests to plain collections through the REST part and then looks straight into the
 * records, since the status alone does not tell what was kept. One `rest` is opened for the whole
 * run, so what a test stores is still there for the next. Setups that no request could make, such
 * as a record in another account, are written to the records directly.
 */
import { openTestRest } from './testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});
const call = (method: string, path: string, body: object = {}) =>
  rest.send(rest.member('Marcus'), method, `v1/businesses/${rest.cafe.id}/${path}`, body);

test('the numbers of orders go on whatever is deleted', async () => {
  const { records, owner } = rest;
  records.insert('order-sequence', owner, { sequence: 120 });
  // No rule exists for deleting without the number of a record, so this ends as 501 before any
  // record is touched.
  expect((await call('DELETE', 'order-sequence')).status).toBe(501);
  expect(records.list('order-sequence', owner)).toMatchObject([{ sequence: 120 }]);
});

test('records name only what their account has, and leave with what they belong to', async () => {
  const { records, owner } = rest;
  const foreign = records.insert('modifier-groups', 'users/99', { name: 'Theirs' });
  const add = (groupId: number) => call('POST', `modifiers?itemModifierGroupId=${groupId}`, { name: 'Honey' });
  // The group comes from the address and is checked as a reference, so one of another account is
  // as good as none.
  expect((await add(foreign.id)).status).toBe(404);
  const group = JSON.parse((await call('POST', 'modifier-groups', { name: 'Sweets', businessId: 99, id: 1 })).text);
  // The account's own fields are laid over what was sent, so the 99 is lost.
  expect(group.businessId).toBe(rest.cafe.id);
  await add(group.id);
  // Exactly one also proves that the refused attempt above stored nothing.
  expect(records.list('modifiers', owner, { name: 'Honey' })).toHaveLength(1);
  await call('DELETE', `modifier-groups/${group.id}`);
  expect(records.list('modifiers', owner, { name: 'Honey' })).toEqual([]);
});

test('a role stays while somebody holds it', async () => {
  const { records, owner, member } = rest;
  const role = JSON.parse((await call('POST', 'roles', { name: 'Barista' })).text);
  const [tom] = records.list('business-users', owner, { userId: member('Tom').id });
  records.update(tom, { customRoleId: role.id });
  expect((await call('DELETE', `roles/${role.id}`)).status).toBe(409);
  // `tom` is still the row as read before he had the role, so storing it without a change takes
  // the role away.
  records.update(tom);
  expect((await call('DELETE', `roles/${role.id}`)).status).toBe(200);
});

test.each([
  ['subscriptions', 'items', (itemId: number) => ({ name: 'Daily coffee', price: 9, items: [{ itemId }] })],
  ['events', 'addresses', (addressId: number) => ({ name: 'Tasting', startDate: '2027-05-01T18:00:00Z', addressId })],
])('%s whose %s are gone can still be changed', async (collection, named, fieldsWith) => {
  const { records, owner } = rest;
  const { id } = records.insert(named, owner, { name: 'One' });
  const row = JSON.parse((await call('POST', collection, fieldsWith(id))).text);
  records.remove(id);
  const change = (one: number) => call('PUT', `${collection}/${row.id}`, { ...fieldsWith(one), name: 'Weekly' });
  // A reference that the row already has may name something gone; a new one must exist. With an id
  // of 7, 7 passes and 1007 is refused.
  expect(await change(id)).toMatchObject({ status: 200 });
  expect(await change(id + 1000)).toMatchObject({ status: 404 });
});
