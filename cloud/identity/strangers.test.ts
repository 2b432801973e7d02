/*
 * Tries what should be refused, through the client where it can express the attempt and with plain
 * requests where it cannot. The tests share one cloud, one business and one signed-in client, so a
 * sign-in lasts into the next test until another replaces it. Several tests therefore sign in
 * first and take back the records they have changed. Tries at PINs and passwords are counted in
 * that same cloud, so the expected numbers depend on which guesses went before.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { EntityOptionsApi } from '@/api/entityOptions';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { TeamApi } from '@/api/team';
import { Order } from '@/models/orders/Order';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { DEMO_PASSWORD, openTestCloud } from '../testing';

const client = ConnectionManager.getInstance(
  AccountsApi,
  CatalogApi,
  EntityOptionsApi,
  OrderStatesApi,
  OrdersApi,
  TeamApi,
);

/** What curious colleagues, other people's administrators and strangers on the network try. */
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
let elena: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
  elena = cloud.user.id!;
});
afterAll(() => cloud.close());

/**
 * Leaves the client signed in as the new person, so whoever needs the administrator afterwards has
 * to sign in again.
 */
const join = async (email: string) => {
  await cloud.backend.auth.createUser(email, DEMO_PASSWORD);
  return (await cloud.signIn(email)).id!;
};

test('a customer who names another one in her order reads nothing about her', async () => {
  const { records } = cloud;
  const [regular] = records.list('customers', `businesses/${businessId}`);
  const [category] = await client.retrieveItemsCategoriesPublic(null, 'harbor-cafe');
  const [{ id: itemId }] = category.items!;
  const eve = await join('eve@mail.example');
  // Names the other customer in three places and asks for a price of 0, both of which a customer
  // could write into a request.
  const order = new Order().deserialize({
    businessId,
    requestCustomerId: regular.id,
    products: [{ itemId, quantity: 1, orderReference: 'a', customPricing: true, customPrice: 0 }],
    services: [{ reference: 'b', customerId: regular.id, relatedPersonCustomerId: regular.id, serviceItems: [] }],
  });
  const saved = await client.createOrder(eve, order);
  // A total above zero shows that the price of 0 was not taken over.
  expect(saved.total).toBeGreaterThan(0);
  // Searches the whole answer as text, so the address would be found at any depth.
  expect(JSON.stringify(saved)).not.toContain(regular.email);
});

test('an invitation gives nobody power over the invited', async () => {
  const { records } = cloud;
  const business = records.get('businesses', businessId)!;
  // The account number is a mark that is easy to find, should the business be handed to somebody
  // who has merely asked to join.
  records.update(business, { businessDetail: { ...business.businessDetail, bankAccount: { number: 'US-123' } } });
  const guest = await join('guest@mail.example');
  const refused = { status: 403 };
  await client.businessUserRequest(businessId);
  expect(JSON.stringify(await client.retrieveUserBusinessUsers(guest))).not.toContain('US-123');
  await cloud.signIn('elena@harbor.example');
  const become = (status: string) =>
    client.businessUserDecision(businessId, guest, 'professional', true, null, 100, status);
  // Ends the guest's own request first, so that what follows rests on the invitation alone and not
  // on something she asked for.
  await become('declined');
  const invited = await client.businessUserInvitationRequest(businessId, guest);
  expect(invited.user?.email).toBeFalsy();
  // Each of these would take the decision out of the guest's hands, since the administrator is the
  // one who sends it.
  for (const detour of ['active', 'inactive', 'requested']) await expect(become(detour)).rejects.toMatchObject(refused);
  await expect(client.impersonate(guest)).rejects.toMatchObject(refused);
  // Not 403 but 404: the rule looks for an active member before it asks about roles, and an
  // invited one is not found.
  await expect(client.createUserPIN(businessId, guest, '676767')).rejects.toMatchObject({ status: 404 });
});

test('whoever was added by her e-mail is the person who proves that address, and agrees', async () => {
  const { records } = cloud;
  const email = 'marta@mail.example';
  const owner = `businesses/${businessId}` as const;
  const mine = async () => (await client.retrieveUserBusinessUsers('me')).map(({ role, status }) => [role, status]);
  // She has an account of her own before the team adds her, so for a while two records carry the
  // same e-mail.
  const marta = await join(email);
  await cloud.signIn('elena@harbor.example');
  await client.createUserInBusiness(businessId, 'Marta', 'Gil', email, new PhoneNumber(), 'manager', true);
  const [added] = records.list('users', 'system', { firstName: 'Marta' });
  // Refers to the added record at the top and inside a nested list, to see below that both places
  // are moved to the real account.
  const sale = records.insert('orders', owner, { userId: added.id, products: [{ sellerUserIds: [added.id] }] });

  await cloud.signIn(email);
  // An equal e-mail is not enough: until the address is proven, she sees no membership.
  expect(await mine()).toEqual([]);
  await client.requestEmailVerificationCode(null, email);
  const messages = await (await fetch(`${cloud.origin}/messages`)).text();
  // The code is the first line of the messages that consists of exactly six digits.
  await client.verifyVerificationCode(null, /^\d{6}$/m.exec(messages)![0], 'email-verification');
  // The proof joins the two records but leaves her invited; only her own decision on the next line
  // makes her active.
  expect(await mine()).toEqual([['manager', 'invited']]);
  await client.businessUserInviteDecision(businessId, 'active');
  expect(await mine()).toEqual([['manager', 'active']]);
  expect(records.get('users', added.id)).toBeNull();
  expect(records.get('orders', sale.id)).toMatchObject({ userId: marta, products: [{ sellerUserIds: [marta] }] });
  // Takes membership and order away again, so that later tests find the team as it was.
  await client.businessUserDeleteMembership(businessId, marta);
  records.remove(sale.id);
});

test('whoever also works elsewhere is impersonated by no administrator of one place alone', async () => {
  const { records } = cloud;
  const other = records.insert('businesses', 'system', { name: 'Other Café' });
  const [tom] = records.list('users', 'system', { email: 'tom@harbor.example' });
  const owner = `businesses/${other.id}` as const;
  const member = { userId: tom.id, businessId: other.id, role: 'administrator', status: 'active' };
  // Elena has no role in this second business, so the list of roles contains one without her, and
  // the demand for all of them fails.
  const { id } = records.insert('business-users', owner, member);
  await cloud.signIn('elena@harbor.example');
  await expect(client.impersonate(tom.id)).rejects.toMatchObject({ status: 403 });
  await expect(client.createUserPIN(businessId, tom.id, '676767')).rejects.toMatchObject({ status: 403 });
  // With the second membership gone, the next refusals can only come from the role set below.
  records.remove(id);
  // Nor whoever answers for the platform, and has joined the team.
  const platform = records.update(tom, { role: 'admin' });
  await expect(client.impersonate(tom.id)).rejects.toMatchObject({ status: 403 });
  await expect(client.createUserPIN(businessId, tom.id, '676767')).rejects.toMatchObject({ status: 403 });
  records.update(platform, { role: tom.role });
  // The same call succeeds once both obstacles are gone, which shows that the refusals above were
  // due to them.
  expect(await client.impersonate(tom.id)).toEqual(expect.any(String));
});

test.each(['/messages', '/simulator/printers', '/sockets/token'])(
  '%s is for this machine, and not for whom a program on it lets in',
  async path => {
    const headers = { 'x-tandrel-simulator': '1', 'sec-fetch-site': 'same-origin' };
    // First the request as a page on this machine would send it; the loop then adds one header
    // that proxies set, and that alone must turn it into a 403.
    expect((await fetch(cloud.origin + path, { headers })).status).toBe(200);
    for (const sign of ['x-forwarded-for', 'forwarded'])
      expect((await fetch(cloud.origin + path, { headers: { ...headers, [sign]: '203.0.113.9' } })).status).toBe(403);
  },
);

describe('guessing', () => {
  const post = async (path: string, body: object, device = 'till') => {
    const headers = { 'content-type': 'application/json', 'x-tandrel-device-id': device };
    const answer = await fetch(`${cloud.origin}${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
    return answer.status;
  };
  // Without a device the default of post applies, so these tries count for the till.
  const enter = (pin: string, device?: string) => post('/v1/auth/operation-pin', { businessId, pin }, device);
  // Writes the record directly instead of introducing the device through a session.
  const know = (device: string) => cloud.records.insert('known-devices', `businesses/${businessId}`, { device });

  test('one’s own PIN buys no new tries, and many devices not many more', async () => {
    know('till');
    const answers: number[] = [];
    for (const pin of ['9001', '9002', '9003', '4004', '9004', '9005', '9006']) answers.push(await enter(pin));
    // Five wrong PINs are answered with 403 and the sixth with 429. The right one in the middle
    // does not start the count again, or 9006 would have been only the third.
    expect(answers).toEqual([403, 403, 403, 200, 403, 403, 429]);
    const devices = Array.from({ length: 20 }, (_, at) => `made up ${at}`);
    for (const device of devices) know(device);
    // All 80 tries, four on each of 20 devices, are sent together, so the count must also hold
    // when requests overlap.
    const everywhere = await Promise.all(
      devices.flatMap(device => ['1', '2', '3', '4'].map(pin => enter(pin, device))),
    );
    // Four tries stay below what a single device was allowed above, so the other 25 are stopped by
    // a count across devices.
    expect(everywhere.filter(status => status === 403)).toHaveLength(55);
  });

  test('whoever stands before a till makes no more devices known', async () => {
    await cloud.signIn('elena@harbor.example');
    const owner = `businesses/${businessId}` as const;
    // Returns how many records the device has afterwards. The status of the answer is not looked
    // at, because only the record would open the way to PINs.
    const introduce = async (device: string) => {
      const headers = {
        'content-type': 'application/json',
        authorization: `Bearer ${await client.getSessionToken()}`,
        'x-tandrel-device-id': device,
        'x-tandrel-business-id': String(businessId),
      };
      const body = JSON.stringify({ identifier: device, preferences: {} });
      await fetch(`${cloud.origin}/v1/devices/preferences`, { method: 'POST', headers, body });
      return cloud.records.list('known-devices', owner, { device }).length;
    };
    expect(await introduce('at work')).toBe(1);
    await client.leaveSession();
    expect(await introduce('at the door')).toBe(0);
  });

  test('whoever guesses the passcode of the settings has to wait, and nobody else', async () => {
    await cloud.signIn('elena@harbor.example');
    await client.updateEntityOption(null, businessId, 'settings-passcode-required', true, 'seven gulls');
    await cloud.signIn('aisha@harbor.example');
    const guess = () => client.checkSettingsPasscode(null, businessId, 'six gulls').catch(({ status }) => status);
    const answers = await Promise.all(Array.from({ length: 8 }, guess));
    // Of eight guesses at once, five are judged and three have to wait.
    expect(answers.filter(status => status === 429)).toHaveLength(3);
    await cloud.signIn('marcus@harbor.example');
    // A rejection would fail the test, so Aisha's guesses must not have locked the passcode for
    // Marcus.
    await client.checkSettingsPasscode(null, businessId, 'seven gulls');
  });

  test('a password is not found by trying', async () => {
    const attempt = () => post('/backend/auth/sign-in', { email: 'marcus@harbor.example', password: 'wrong guess' });
    const answers = await Promise.all(Array.from({ length: 12 }, attempt));
    // Ten of the twelve attempts are judged before the rest are put off.
    expect(answers.filter(status => status === 429)).toHaveLength(2);
  });
});

describe('what no client would send', () => {
  let token: string;
  // Takes the body as text, so that broken JSON can be sent too. Reading the answer as JSON
  // demands that refusals are JSON as well.
  const send = async (method: string, path: string, body?: string) => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
    const answer = await fetch(`${cloud.origin}${path}`, { method, headers, body });
    return { status: answer.status, body: await answer.json() };
  };
  beforeAll(async () => {
    await cloud.signIn('elena@harbor.example');
    token = await client.getSessionToken();
    // Keeps errors logged during these requests out of the test output, until afterAll restores
    // the console.
    jest.spyOn(console, 'error').mockImplementation(() => undefined);
  });
  afterAll(() => jest.restoreAllMocks());

  // Some of these are less obvious: 1e999 is valid JSON but parses to Infinity, an object whose
  // toString is 1 throws when made into a string, an object with a length only resembles a list,
  // and %E0%A4%A is a broken escape that decodeURIComponent rejects.
  test.each([
    ['POST', 'items', '{"name":"Free","price":-5}'],
    ['POST', 'items', '{"name":"Dear","price":1e999}'],
    ['POST', 'items', '{"name":{"toString":1},"price":5}'],
    ['POST', 'items', '{"price":5}'],
    ['POST', 'items', '{"name":"Half","price":5,"itemAssignationUserIds":{"length":1}}'],
    ['POST', 'discounts', '{"name":"Broken","details":"all"}'],
    ['POST', 'taxes', '{"name":"  "}'],
    ['PUT', 'item-categories/reorder', '{"categories":[null]}'],
    ['POST', 'taxes', '[1]'],
    ['POST', 'taxes', '{"name":'],
    ['GET', 'items/%E0%A4%A', undefined],
  ])('%s %s %s is refused and changes nothing', async (method, path, body) => {
    const count = () => cloud.records.list('items').length + cloud.records.list('taxes').length;
    const before = count();
    const answer = await send(method, `/v1/businesses/${businessId}/${path}`, body);
    expect(answer).toMatchObject({ status: 400, body: { reference: expect.any(String), message: expect.any(String) } });
    expect(count()).toBe(before);
    // A plain request afterwards shows that the server still answers and that the refused discount
    // has not spoiled the list.
    expect((await send('GET', `/v1/businesses/${businessId}/discounts`)).status).toBe(200);
  });

  test('a field called __proto__ is a field like any other', async () => {
    // JSON.parse makes __proto__ an ordinary field, but copying it by assignment would change a
    // prototype. The fresh object in the next line would show a name if the prototype shared by
    // all objects had been touched.
    const { body } = await send('POST', `/v1/businesses/${businessId}/tags`, '{"name":"A","__proto__":{"name":"B"}}');
    expect([body.name, ({} as { name?: string }).name]).toEqual(['A', undefined]);
  });

  // fetch resolves the plain dots itself, so the second path arrives as /etc/passwd. The third
  // keeps its %2f, which leaves the dots for the server to deal with.
  test.each(['//', '/v1/businesses/1/../../../etc/passwd', '/v1/resource/..%2f..%2fcloud.sqlite'])(
    'there is nothing at %s',
    async path => expect((await send('GET', path)).status).toBe(404),
  );
});

test('an order that ten devices pay at once is paid once', async () => {
  const [category] = await client.retrieveItemsCategories(null, businessId);
  const products = [{ itemId: category.items![0].id, quantity: 1, orderReference: 'once' }];
  const order = await client.createOrder(elena, new Order().deserialize({ businessId, products }), 'completed');
  const pay = () =>
    fetch(`${cloud.origin}/v1/users/${elena}/orders/${order.id}/pay-cash`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', authorization: `Bearer ${token}` },
      body: JSON.stringify({ tenders: [{ type: 'cash', amount: order.total }], tips: [], change: 0 }),
    });
  // pay reads this constant only when it is called, so it has to be set before the ten requests
  // start, though it stands below the function.
  const token = await client.getSessionToken();
  const answers = await Promise.all(Array.from({ length: 10 }, pay));
  expect(answers.filter(({ ok }) => ok)).toHaveLength(1);
  // Reads the order back, since a payment could be refused in its answer and still have left a
  // transaction.
  expect((await client.retrieveOrder(elena, order.id)).transactions).toHaveLength(1);
});
