import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let path: string;
beforeAll(async () => {
  rest = await openTestRest();
  path = `v1/businesses/${rest.cafe.id}/customers`;
});

test('devices read all customers once, and then follow the changes of everybody', async () => {
  const { ask, member, documents } = rest;
  const tom = member('Tom');
  const { customers } = await ask(tom, 'GET', path);
  expect(customers).toHaveLength(60);
  const { value } = await ask(tom, 'GET', path.replace('customers', 'counters'));
  const phoneNumber = { countryId: customers[0].phoneNumber.country.id, digits: '2075550199' };
  const ana = await ask(tom, 'POST', path, { fullName: 'Ana Sol', phoneNumber, forceCreation: true });
  await ask(member('Elena'), 'PUT', `${path}/${ana.id}`, { fullName: 'Ana Soler' });
  await ask(tom, 'DELETE', `${path}/${ana.id}`);

  const feed = documents.find({
    collection: `users/${member('Aisha').firebaseId}/syncs`,
    where: [['entity', '==', 'customer']],
    orderBy: ['version', 'asc'],
  });
  const changes = feed.map(({ data }) => data!).filter(change => Number(change.version) > value);
  expect(changes).toMatchObject([
    { action: 'created', entityId: ana.id, payload: { phoneNumber: { country: { isoCode2: 'us' } } } },
    { action: 'updated', payload: { fullName: 'Ana Soler' } },
    { action: 'deleted' },
  ]);
});

test('one customer stands for all who give no name', async () => {
  const { ask, member, records, owner } = rest;
  const marcus = member('Marcus');
  const walkIn = await ask(marcus, 'POST', path, { fullName: 'Walk-in', default: true });
  expect((await ask(marcus, 'GET', `${path}/default`)).id).toBe(walkIn.id);
  const isDefault = (customer: Row) => customer.default === true;
  expect(records.list('customers', owner).filter(isDefault)).toHaveLength(1);
});
