/*
 * Deletes accounts through the REST routes of a test store and then reads the records to see what
 * went and what stayed. A new store is opened before each test and closed after it, so a deletion
 * in one test leaves the others untouched. The cases follow the branches of deleteAccount: a team
 * that goes on, a team without a manager, a last member, a customer who owes, and somebody who
 * sells without a business.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

const PASSWORD = 'a demo password';
const place = { address: 'here' };

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

/**
 * The address has to match the account's own, so it is filled in unless a test passes another to
 * be refused.
 */
const remove = (user: Row, email = user.email) =>
  rest.send(user, 'POST', 'v1/users/me/profile/delete-account', { email });

/** What the records say that holds one of these words. */
const saying = (...words: string[]) =>
  (rest.store.prepare('SELECT collection, json FROM records').all() as { collection: string; json: string }[])
    .filter(({ json }) => words.some(word => json.includes(word)))
    .map(({ collection }) => collection);

test('an account goes with all by which somebody came in, and the business keeps its sales and its figures', async () => {
  const { records, owner, cafe, ask, itemOf, member, tools, documents } = rest;
  const [aisha, elena] = [member('Aisha'), member('Elena')];
  const members = { [aisha.firebaseId]: { fullName: 'Aisha Khan' }, [elena.firebaseId]: { fullName: 'Elena Ruiz' } };
  // The chat holds both full names, so the test can see one replaced and the other kept.
  documents.share('chats/beans', { id: 'beans', members });
  documents.get('chats/beans');
  const sale = { businessId: cafe.id, products: [itemOf('Latte')] };
  const order = await ask(aisha, 'POST', 'v1/users/me/orders', sale);
  await ask(aisha, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, {
    tenders: [{ type: 'cash', amount: order.total }],
  });
  // Read as a colleague who stays, since the one who leaves can no longer ask afterwards.
  const figures = () =>
    Promise.all(
      ['transactions/earnings?segment=month', 'orders/item-summary-segment?segment=month', 'transactions'].map(
        address => ask(elena, 'GET', `v1/${owner}/${address}`),
      ),
    );
  // The person in these objects is renamed by the deletion, so they are cut out before figures are
  // compared. The match stops at the first closing brace and so counts on no nested object inside.
  const withoutNames = (text: object) => JSON.stringify(text).replace(/"principalUser":\{.*?\}/g, '');
  const before = withoutNames(await figures());
  // Opened before the deletion, so that the same token can be shown to fail after it.
  const { token } = tools.sessions.open(aisha.id);

  // Somebody else's address is refused before anything changes; the next call shows that spaces
  // and capitals make no difference.
  expect(await remove(aisha, 'elena@harbor.example')).toMatchObject({ status: 400 });
  expect(await remove(aisha, ' Aisha@Harbor.example ')).toMatchObject({ status: 200 });

  // Searches the JSON of the whole records table. The search minds capitals, so the name and the
  // e-mail's lower-case form are both given.
  expect(saying('Aisha', 'Khan', 'aisha')).toEqual([]);
  expect(JSON.stringify(documents.get('chats/beans'))).toMatch(/Deleted account.*Elena Ruiz/);
  expect(withoutNames(await figures())).toBe(before);
  expect(records.get('orders', order.id)).toMatchObject({ id: order.id, paymentStatus: 'completed' });
  expect(() => tools.sessions.authenticate(token)).toThrow('Sign in again');
  expect(tools.pins.has('till', owner, aisha.id)).toBe(false);
  await expect(tools.identity.signInWithPassword(aisha.email, PASSWORD, place)).rejects.toThrow('wrong');

  // The address is free again. The old user record stays under its id with a null e-mail, so the
  // lookup by e-mail below finds the new one, which has no team and no orders.
  await tools.identity.createAccount(aisha.email, PASSWORD);
  const { idToken } = await tools.identity.signInWithPassword(aisha.email, PASSWORD, place);
  await ask(null, 'POST', 'v1/auth/session', { token: idToken });
  const [again] = records.list('users', 'system', { email: aisha.email });
  expect(again.id).not.toBe(aisha.id);
  expect(await ask(again, 'GET', 'v1/users/me/profile/extended')).toMatchObject({ businessUsers: [], businesses: [] });
  expect(await ask(again, 'GET', 'v1/users/me/orders/requested')).toMatchObject({ orders: [] });
});

test('a business in which others work keeps somebody who manages it', async () => {
  const { records, owner, member } = rest;
  const [elena, marcus] = [member('Elena'), member('Marcus')];
  const [manager] = records.list('business-users', owner, { userId: marcus.id });
  // With this role nobody else there can manage, so requireSuccessors has to stop the deletion.
  records.update(manager, { role: 'professional' });
  expect(await remove(elena)).toEqual({ status: 409, text: 'Somebody else has to manage Harbor Café first' });
  // The check runs before the first change, so a refusal leaves her record whole.
  expect(member('Elena').email).toBe('elena@harbor.example');
  records.update(manager, { role: 'manager' });
  expect(await remove(elena)).toMatchObject({ status: 200 });
  // A manager is enough to let her go, but as no other administrator is left, leave() raises him
  // to one and tells him with a single message.
  expect(records.get('business-users', manager.id)!.role).toBe('administrator');
  expect(records.list('messages', `users/${marcus.id}`)).toHaveLength(1);
});

test('whoever was the last one there leaves a closed shop, whose books stay and whose customers know', async () => {
  const { records, owner, cafe, member, ask, itemOf } = rest;
  const elena = member('Elena');
  const noor = records.insert('users', 'system', { firstName: 'Noor', email: 'noor@mail.example', code: 'noor' });
  const wanted = { businessId: cafe.id, products: [itemOf('Latte')] };
  const { id } = await ask(noor, 'POST', 'v1/users/me/orders', wanted);
  // With no other active member left, leave() closes the shop instead of looking for a successor.
  for (const one of records.list('business-users', owner)) if (one.userId !== elena.id) records.remove(one.id);
  expect(await remove(elena)).toMatchObject({ status: 200 });
  expect(records.list('web-presences', owner)).toEqual([]);
  // Closing takes the web pages and calls off the open order, but the items stay with the
  // business.
  expect(records.list('items', owner).length).toBeGreaterThan(10);
  expect(records.get('orders', id)!.orderStatus).toBe('canceled');
  expect(records.list('messages', `users/${noor.id}`)).toHaveLength(1);
});

test('a shop remembers its customer for as long as she owes it something', async () => {
  const { records, owner, cafe } = rest;
  const noor = records.insert('users', 'system', { firstName: 'Noor', email: 'noor@mail.example', code: 'noor' });
  const customer = { fullName: 'Noor Aziz', email: noor.email, referenceUserId: noor.id };
  // Two customer records of one shop lead to the same user, so one deletion shows both outcomes.
  const [free, owing] = [1, 2].map(() => records.insert('customers', owner, customer));
  // Leaves 9 - 0 = 9 owed on the second record. That one loses just its link to the user, while
  // the first, which owes nothing, also loses name and e-mail.
  records.insert('invoices', owner, {
    ...{ businessId: cafe.id, requestCustomerId: owing.id, invoiceStatus: 'open', total: 9, paid: 0 },
  });
  expect(await remove(noor)).toMatchObject({ status: 200 });
  expect(records.get('customers', free.id)).toMatchObject({ fullName: 'Deleted account', email: null });
  expect(records.get('customers', owing.id)).toMatchObject({ fullName: 'Noor Aziz', referenceUserId: null });
});

test('whoever has sold by herself leaves her books, and nothing else of her own', async () => {
  const { records, ask } = rest;
  const ines = records.insert('users', 'system', { firstName: 'Ines', email: 'ines@mail.example', code: 'ines' });
  const own = `users/${ines.id}` as const;
  const products = [{ type: 'product', name: 'Haircut', customPricing: true, customPrice: 20, orderReference: 'cut' }];
  const { id } = await ask(ines, 'POST', 'v1/users/me/orders', { userId: ines.id, products });
  records.insert('payment-methods', own, { userId: ines.id, last4: '4242' });
  // Makes sure that the order lies under her own path and not under a business; otherwise the
  // counts below would prove nothing.
  expect(records.ownerOf(id)).toBe(own);
  expect(await remove(ines)).toMatchObject({ status: 200 });
  // One order is enough to count as books, so clearOwn empties the private collections one by one
  // instead of removing the whole account.
  expect([records.count('orders', own), records.count('payment-methods', own)]).toEqual([1, 0]);
  expect(records.get('users', ines.id)).toMatchObject({ firstName: 'Deleted account', email: null });
});
