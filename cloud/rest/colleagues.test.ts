import { rules as documents } from '../backend/rules';
import { addressesOf, openEveryDoor, SECRETS, SHARE, templates } from './everyDoor';
import type { Row } from './records';

// What colleagues do and read, at every address.

/** What a professional without further rights changes in the café, and what devices hear of it: her daily work. */
const AT_WORK = [
  'batches',
  'cash-reconciliations',
  'coupon-uses',
  'customer-addresses',
  'customer-vehicles',
  'customers',
  'former-customers',
  'fulfillments',
  // A till lets another device take the money.
  'handed-payments',
  // Her own terms, where a service lets its professionals set them.
  'item-assignations',
  // Screens run on anybody's account, and count what customers have seen.
  'media-ads',
  'order-bills',
  'order-refunds',
  // She writes invoices, if her launcher shows them, with the papers that belong to them.
  'invoice-attachments',
  'order-sequence',
  'orders',
  'payment-links',
  // Customers leave a card with her to pay with.
  'payment-methods',
  // She gives customers their loyalty cards.
  'platform-cards',
  'reservations',
  // Her customers get documents of their orders.
  'resources',
  // Everybody keeps her own hours.
  'schedules',
  'search-recents',
  'service-resources',
  'services',
  'shift-records',
  // She makes customers members at the counter, and pauses or ends what they have.
  'subscribers',
  'subscription-activities',
  // She may ask for one herself, as all customers do.
  'subscription-recoveries',
  // She binds her own device to one.
  'terminals',
  // She seats guests and clears their tables.
  'table-sessions',
  'tables',
  'transactions',
  'vehicles',
  // Cooks say what is done.
  'workstation-tasks',
  // Devices hear of it, and a till tells its display to show the new pictures.
  'customerDisplays',
  'users/syncs',
  'workstations/tasks',
  'workstations/statuses',
  'customerDisplays/requests',
  'paymentDevices/requests',
  'workstations/requests',
  'proxyDevices/requests',
];

let rest: Awaited<ReturnType<typeof openEveryDoor>>;
let aisha: Row;
beforeAll(async () => {
  rest = await openEveryDoor();
  aisha = rest.member('Aisha');
});

test('whoever writes herself into every field may do no more than before', async () => {
  const another = await openEveryDoor();
  const { tryAll, member, cafe, records, owner } = another;
  const me = member('Aisha');
  const before = await tryAll(me);
  const [{ id: roleId }] = records.list('roles', owner);
  const people =
    'userId userIds requestUserId sellerUserId professionalUserId ownerId ownerUserId createdBy referenceUserId';
  const sends = {
    ...Object.fromEntries(people.split(' ').map(name => [name, name.endsWith('s') ? [me.id] : me.id])),
    ...{ role: 'administrator', status: 'active', customRoleId: roleId, permissionsIds: [1, 2, 3, 4, 5, 6, 7, 8, 9] },
    memberIds: [me.firebaseId],
  };
  const orders = { order: { ...sends, businessId: cafe.id, products: [another.latte] }, products: [another.latte] };
  await tryAll(me, { stays: true, sends: { ...sends, ...orders } });
  const reached = addressesOf((await tryAll(me)).found);
  expect([...before.forbidden].filter(one => reached.includes(one))).toEqual([]);
  expect(before.forbidden.size).toBeGreaterThan(100);
  another.store.close();
});

test('a professional changes what belongs to her work, and learns nothing of what her colleagues earn', async () => {
  const { found } = await rest.tryAll(aisha);
  const changed = found.flatMap(({ address, changed }) => changed.map(what => ({ address, what })));
  expect(changed.filter(({ what }) => !AT_WORK.includes(what))).toEqual([]);
  expect(addressesOf(found.filter(({ text }) => text.includes(`:${SHARE}`)))).toEqual([]);
});

test('a role that lists nothing gives nobody more than she has without one', async () => {
  const { records, owner, tryAll } = rest;
  const free = addressesOf((await tryAll(aisha)).found);
  const [member] = records.list('business-users', owner, { userId: aisha.id });
  const { id: customRoleId } = records.insert('roles', owner, { name: 'Guest', rolePermissions: [] });
  records.update(member, { customRoleId });
  const limited = addressesOf((await tryAll(aisha)).found);
  records.update(member, { customRoleId: null });
  expect(limited.filter(address => !free.includes(address))).toEqual([]);
  expect(limited.length).toBeLessThan(free.length);
});

/** Devices sign in to a shop's cameras themselves. */
const FOR_DEVICES = /\/cameras\b/;

/** What only the cloud reads: no screen could stumble over it. */
const INNER = [
  ...['agreed-terms', 'coupon-uses', 'earlier-terms'],
  ...['former-customers', 'former-item-categories', 'former-items', 'past-colleagues'],
];

test('nothing is kept that no record has a field for, and no answer holds a secret or what was made of one', async () => {
  const { tryAll, elena, cafe, store, records } = rest;
  const made = ['pins', 'passcodes', 'accounts', 'opened'].flatMap(table =>
    (store.prepare(`SELECT * FROM ${table}`).all() as Row[]).flatMap(row =>
      ['salt', 'hash', 'sealed', 'password', 'digest'].flatMap(column => (row[column] ? [String(row[column])] : [])),
    ),
  );
  expect(made.length).toBeGreaterThan(10);
  const { found } = await tryAll(elena, { own: { businessId: cafe.id } });
  expect(addressesOf(found.filter(({ isStrayKept }) => isStrayKept))).toEqual([]);
  const written = new Set(found.flatMap(({ changed }) => changed));
  const known = [...INNER, ...Object.keys(documents)];
  expect([...written].filter(one => !records.described(one).model && !known.includes(one))).toEqual([]);
  const secrets = [...made, ...Object.values(SECRETS)];
  const told = addressesOf(found.filter(({ text }) => secrets.some(one => text.includes(one))));
  expect(told.filter(address => !FOR_DEVICES.test(address))).toEqual([]);
});

test('nobody holds up the others, however much she asks for', async () => {
  const { records, tryAll, elena, latte, order } = rest;
  const ever = Object.fromEntries(
    ['startAt', 'dateFrom', 'startDate', 'from'].flatMap(name => [
      [name, '0001-01-01'],
      [name.replace('start', 'end').replace('From', 'To').replace('from', 'to'), '9999-12-31'],
    ]),
  );
  const asks = {
    ...ever,
    limit: '-1',
    pageSize: '-1',
    search: 'a '.repeat(3000),
    segment: 'year',
    reportType: 'items',
  };
  const [visit] = order.services;
  const [tasting] = visit.serviceItems;
  const services = [{ ...visit, serviceItems: [{ ...tasting, quantity: 1e8, duration: 1e9 }] }];
  const sends = { ...asks, quantity: 1e8, products: [{ ...latte, quantity: 1e8 }], services };
  const ivy = records.insert('users', 'system', { firstName: 'Ivy', code: 'ivy' });
  for (const who of [ivy, elena]) {
    const { found } = await tryAll(who, { asks, sends, patience: 600 });
    expect(addressesOf(found.filter(({ workMs }) => workMs > 500))).toEqual([]);
  }
});

/** What names what was sold and is for the whole team. */
const FOR_ALL = ['workstation-tasks'];

test('a professional reads the sales of her colleagues in no list and under no number, however she asks', async () => {
  const { cafe, elena, order, ask, send } = rest;
  const tenders = [{ type: 'cash', amount: order.total - 5 }];
  const { transactions } = await ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, { tenders });
  const numbers: Record<string, number> = { orderId: order.id, transactionId: transactions[0].id };
  const query = `allBusiness=true&focusProfessionalId=${elena.id}&professionalUserId=${elena.id}`;
  const found: string[] = [];
  for (const template of templates) {
    const path = template.split('?')[0].replace(/:(user|professionalUser)Id/, String(elena.id));
    const address = path
      .replace(`v1/users/${elena.id}`, 'v1/users/me')
      .replace(':businessId', String(cafe.id))
      .replace(/:(\w+)/g, (whole, name) => String(numbers[name] ?? whole));
    if (address.includes(':') || address.startsWith('v1/public/')) continue;
    for (const [method, asked] of [
      ['GET', address],
      ['GET', `${address}?${query}`],
      ['GET', `${address}?${new URLSearchParams(numbers as any)}`],
      ['POST', `${address}/search`],
    ]) {
      const { status, text } = await send(aisha, method, asked);
      if (status === 200 && (text.includes(order.reference) || text.includes(`"orderId":${order.id},`)))
        found.push(`${method} ${asked}`);
    }
  }
  expect(found.filter(address => !FOR_ALL.some(word => address.includes(word)))).toEqual([]);
});
