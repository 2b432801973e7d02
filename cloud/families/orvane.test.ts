/*
 * Plays the organization routes through with requests made as three people against one test store.
 * The fixture is built once before all tests, and each test then runs inside a transaction that is
 * rolled back, so none sees what another has changed. The single tests follow one course of events
 * each, while the table at the end holds requests that have to be refused, each with its status.
 */
import { openTestRest } from '../rest/testing';
import { leaveOrganizations } from './orvane/remove';

const ORGANIZATIONS = 'v1/orvane/organizations';

/** Elena's organization: Tom belongs to two of its groups, and Aisha has an invitation. */
async function open() {
  const rest = await openTestRest();
  const { ask, member } = rest;
  const [elena, tom, aisha] = ['Elena', 'Tom', 'Aisha'].map(member);
  const { id, code, rootNodeId, membership: hers } = await ask(elena, 'POST', ORGANIZATIONS, { name: 'Harbor' });
  const own = `${ORGANIZATIONS}/${id}`;
  // Joining has to work although the code arrives with a blank in front and in small letters.
  const { membership } = await ask(tom, 'POST', ORGANIZATIONS, { code: ` ${code.toLowerCase()}` });
  // personIds holds ids of memberships, not of users, since place() compares them with member.id.
  // Tom is therefore in both groups, once in the outer and once in the inner one.
  const group = (name: string, parentId: number) =>
    ask(elena, 'POST', `${own}/nodes`, { name, parentId, personIds: [membership.id] });
  const port = await group('Old Port', rootNodeId);
  const kitchen = await group('Kitchen', port.id);
  // The address is sent in capitals; invite() trims it and makes it small before it looks anybody
  // up or stores it.
  const invitation = await ask(elena, 'POST', `${own}/memberships/invite`, { email: aisha.email.toUpperCase() });
  return {
    ...rest,
    elena,
    tom,
    aisha,
    own,
    code,
    rootNodeId,
    port,
    kitchen,
    invitation,
    elenaId: hers.id,
    tomId: membership.id,
  };
}

/**
 * Filled by beforeAll, so it is still undefined while the tests are being collected. Read it only
 * inside hooks and tests.
 */
let rest: Awaited<ReturnType<typeof open>>;
beforeAll(async () => {
  rest = await open();
});
afterAll(() => rest.store.close());
beforeEach(() => void rest.store.exec('BEGIN'));
afterEach(() => void rest.store.exec('ROLLBACK'));

/**
 * A draft with 2 targets but 1 receiver, as Tom belongs to both groups. Nobody has been told
 * anything yet.
 */
const drafted = async () => {
  const { ask, elena, own, port, kitchen } = rest;
  const { id } = await ask(elena, 'POST', `${own}/broadcasts`, { title: 'Closed on Monday' });
  const address = `v1/orvane/broadcasts/${id}`;
  await ask(elena, 'POST', `${address}/targets`, { targets: [{ nodeId: port.id }, { nodeId: kitchen.id }] });
  return address;
};

test('an invitation is found by whom it is for, and counts her once she has accepted', async () => {
  const { ask, aisha, elena, own, invitation } = rest;
  const [asked] = (await ask(aisha, 'GET', ORGANIZATIONS)).items;
  expect(asked).toMatchObject({ name: 'Harbor', membership: { id: invitation.id, status: 'invited' } });
  expect(asked.code).toBeUndefined();
  // Elena and Tom make 2: an invitation does not count before it is accepted.
  expect((await ask(elena, 'GET', own)).peopleCount).toBe(2);
  // The answer to the first one may be lost.
  for (let time = 0; time < 2; time++) await ask(aisha, 'POST', `v1/orvane/memberships/${invitation.id}/accept`);
  expect((await ask(elena, 'GET', own)).peopleCount).toBe(3);
});

test('whoever has declined stays unknown, and may still join with the code', async () => {
  const { ask, aisha, elena, own, code, invitation } = rest;
  await ask(aisha, 'POST', `v1/orvane/memberships/${invitation.id}/decline`);
  // Relies on the list ending with Aisha's membership, the last of the three to be made.
  const declined = (await ask(elena, 'GET', `${own}/memberships`)).items.at(-1);
  expect([declined.status, declined.name]).toEqual(['declined', undefined]);
  await ask(aisha, 'POST', ORGANIZATIONS, { code });
  expect((await ask(elena, 'GET', own)).peopleCount).toBe(3);
});

test('a message reaches everybody once, goes out once, and tells who has read it', async () => {
  const { ask, records, elena, tom, own } = rest;
  const address = await drafted();
  expect(await ask(elena, 'POST', `${address}/preview`)).toEqual({ uniqueCount: 1 });
  // A draft has no deliveries, so for a plain member it is not there.
  expect((await ask(tom, 'GET', `${own}/broadcasts`)).items).toEqual([]);
  // The second round finds the message published and gets it back as it is, which is why Tom has
  // one notice and not two.
  for (let time = 0; time < 2; time++) await ask(elena, 'POST', `${address}/publish`);
  const told = records.list('messages', `users/${tom.id}`, { type: 'orvane-broadcast' });
  expect(told.map(({ title }) => title)).toEqual(['Closed on Monday']);

  expect((await ask(tom, 'GET', `${own}/broadcasts`)).items).toMatchObject([{ isUnread: true }]);
  await ask(tom, 'POST', `${address}/read`);
  expect((await ask(tom, 'GET', address)).isUnread).toBe(false);
  expect(await ask(elena, 'GET', address)).toMatchObject({ deliveryCount: 1, readCount: 1 });
  expect((await ask(elena, 'GET', `${address}/deliveries`)).items).toMatchObject([
    { id: tom.id, readAt: expect.any(String) },
  ]);
});

test('whoever deletes her account leaves no organization without a manager', async () => {
  const { ask, records, elena, tom } = rest;
  leaveOrganizations(records, elena);
  expect((await ask(tom, 'GET', ORGANIZATIONS)).items).toMatchObject([
    { peopleCount: 1, membership: { role: 'manager' } },
  ]);
});

test('a group that goes leaves its own groups to the one around it', async () => {
  const { ask, elena, own, port, kitchen, rootNodeId } = rest;
  await ask(elena, 'DELETE', `v1/orvane/nodes/${port.id}`);
  const { items } = await ask(elena, 'GET', `${own}/nodes`);
  // toMatchObject also compares the length of an array, so this proves as well that the removed
  // group is gone.
  expect(items).toMatchObject([
    { id: rootNodeId, peopleCount: 2 },
    { id: kitchen.id, parentId: rootNodeId, peopleCount: 1 },
  ]);
});

test('whoever was sent away does not come back with the code, and the last one takes all along', async () => {
  const { ask, send, records, elena, elenaId, tom, tomId, code, invitation } = rest;
  await ask(elena, 'DELETE', `v1/orvane/memberships/${tomId}`);
  // Her dismissal of Tom keeps his membership as an inactive one, and that is what the code runs
  // into here.
  expect((await send(tom, 'POST', ORGANIZATIONS, { code })).status).toBe(403);
  // With Tom gone Elena is the only active member, so revoke() removes the whole organization
  // instead of asking for another manager.
  await ask(elena, 'DELETE', `v1/orvane/memberships/${elenaId}`);
  expect(records.get('orvane-memberships', invitation.id)).toBeNull();
});

// Each row gives the end of the test's name, the expected status and a function that makes the
// request. It has to be a function, because the table is built before beforeAll has filled the
// fixture.
test.each<[string, number, (here: typeof rest) => [who: object, method: string, address: string, body?: object]]>([
  [
    'put a group below itself',
    409,
    ({ elena, port, kitchen }) => [elena, 'POST', `v1/orvane/nodes/${port.id}/move`, { parentId: kitchen.id }],
  ],
  ['leave without another manager', 409, ({ elena, elenaId }) => [elena, 'DELETE', `v1/orvane/memberships/${elenaId}`]],
  ['invite as a member', 403, ({ tom, own }) => [tom, 'POST', `${own}/memberships/invite`, { email: 'eve@x.example' }]],
  ['write to all as a member', 403, ({ tom, own }) => [tom, 'POST', `${own}/broadcasts`, { title: 'Hello' }]],
  [
    'send a colleague away as a member',
    403,
    ({ tom, invitation }) => [tom, 'DELETE', `v1/orvane/memberships/${invitation.id}`],
  ],
  ['look around before she accepts', 404, ({ aisha, own }) => [aisha, 'GET', `${own}/nodes`]],
  [
    'accept for somebody else',
    404,
    ({ tom, invitation }) => [tom, 'POST', `v1/orvane/memberships/${invitation.id}/accept`],
  ],
])('nobody can %s', async (_, status, call) => {
  // The first element is the person who asks, the rest are the method, the address and perhaps a
  // body.
  const [who, ...asked] = call(rest);
  expect((await rest.send(who as typeof rest.elena, ...asked)).status).toBe(status);
});
