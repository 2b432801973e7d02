import { ConnectionUrl } from '@/api/urls/ConnectionUrl';
import { families } from '../families';
import { insertGiftCard } from '../families/orders/giftCards';
import { joinFamilies } from './family';
import type { Row } from './records';
import { findRoute, placeOf } from './routes';
import { openTestRest } from './testing';

/** What people reach of a café that they do not belong to. An address that ends with a stroke stands for all below it. */
const OPEN = [
  // They look around before they order,
  'GET v1/public/',
  'GET v1/users/:userId/home/customer',
  // order,
  'POST v1/users/:userId/orders/totals',
  'POST v1/users/:userId/orders',
  // become members, or go on with a membership that they had elsewhere,
  'POST v1/users/:userId/subscriptions/:subscriptionId/subscribe',
  'POST v1/users/:userId/subscription-recoveries',
  // and may want to work there.
  'POST v1/memberships/request',
];

/** The only records of the café that a professional without further rights changes: those of her daily work. */
const AT_WORK = [
  'batches',
  'cash-reconciliations',
  'coupon-uses',
  'customer-addresses',
  'customer-vehicles',
  'customers',
  'former-customers',
  'fulfillments',
  // Her own terms, where a service lets its professionals set them.
  'item-assignations',
  'order-bills',
  'order-refunds',
  'order-sequence',
  'orders',
  'payment-links',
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
  // Tags print what she has sold.
  'tag-prints',
  // She binds her own device to one.
  'terminals',
  'transactions',
  'vehicles',
  // Cooks say what is done.
  'workstation-tasks',
];

const METHODS = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'];
const REFUSED = [401, 403, 404, 501];
/** Every record of the café has it in its name, and in a field that no list of fields names. */
const [NAMED, HIDDEN] = ['⚓', 'for the team only'];
/** A field that no record has. */
const STRAY = { stray: 'kept by nobody' };

const { resources } = joinFamilies(families);
let rest: Awaited<ReturnType<typeof openTestRest>>;
let latte: object;
/** Sold by a colleague. */
let order: Row;

/** Devices that must answer are not waited for. */
const attempt = (...call: Parameters<typeof rest.send>) => {
  const waiting = new Promise<{ status: number; text: string }>(resolve => {
    setTimeout(resolve, 50, { status: 202, text: '' });
  });
  return Promise.race([rest.send(...call), waiting]);
};

const marked = (value: any): any => {
  if (Array.isArray(value)) return value.map(marked);
  if (!value || typeof value !== 'object') return value;
  const inner = Object.entries(value).map(([name, own]) => [
    name,
    /name$/i.test(name) ? `${own} ${NAMED}` : marked(own),
  ]);
  return { ...Object.fromEntries(inner), hidden: HIDDEN };
};

beforeAll(async () => {
  rest = await openTestRest();
  const { store, records, cafe, owner, ask, member, itemOf } = rest;
  const elena = member('Elena');
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: elena.id };
  const services = [{ ...visit, serviceItems: [itemOf('Coffee Tasting')] }];
  latte = { ...itemOf('Latte'), orderReference: 'latte' };
  const products = [latte];
  order = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products, services });
  const payment = { tenders: [{ type: 'cash', amount: 5 }] };
  await ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, payment);

  // Collections of families to come have at least one record, too.
  for (const collection of Object.keys(resources))
    if (!records.list(collection, owner).length) records.insert(collection, owner, { name: 'One' });
  const ofCafe = store.prepare<[string], string>('SELECT json FROM records WHERE owner = ?').pluck().all(owner);
  for (const row of [cafe, ...ofCafe.map(text => JSON.parse(text))]) records.update(row, marked(row));
  const isTold = (row: string) => `WHEN ${row}.owner = '${owner}' OR ${row}.id = ${cafe.id}`;
  const note = (row: string) => `BEGIN INSERT INTO changed VALUES (${row}.collection); END`;
  store.exec(`
    CREATE TEMP TABLE changed (collection TEXT);
    CREATE TEMP TRIGGER added AFTER INSERT ON records ${isTold('new')} ${note('new')};
    CREATE TEMP TRIGGER edited AFTER UPDATE ON records ${isTold('old')} ${note('old')};
    CREATE TEMP TRIGGER removed AFTER DELETE ON records ${isTold('old')} ${note('old')};`);
});

/** What stands for a placeholder: something of the café, unless the caller has her own. */
function valueFor(name: string, template: string): string | number {
  const { records, cafe, owner, member } = rest;
  const known: Record<string, string | number> = {
    businessId: cafe.id,
    businessCode: cafe.code,
    userCode: 'elena-harbor',
  };
  if (name in known) return known[name];
  if (name === 'userId') return member('Elena').id;
  const path = template.split('?')[0];
  const place = placeOf(findRoute(`/${path.replace(/:\w+/g, '1')}`)!, collection => collection in resources);
  const isNamed = place?.id && path.split('/').findLast(step => step.startsWith(':')) === `:${name}`;
  const word = name.replace(/Id$/, '').replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`);
  const [row] = [...(isNamed ? records.list(place.collection, owner) : []), ...records.list(`${word}s`, owner)];
  return row?.id ?? 1;
}

/** Records of the café by all the names under which somebody who guesses their numbers might send them. */
function guessed() {
  const named = Object.keys(resources).map(collection => {
    const [{ id }] = rest.records.list(collection, rest.owner);
    const word = collection.replace(/ies$/, 'y').replace(/s$/, '');
    return [word.replace(/-(\w)/g, (_, letter) => letter.toUpperCase()), id] as const;
  });
  const customerId = rest.records.list('customers', rest.owner)[0].id;
  return {
    ...Object.fromEntries(
      named.flatMap(([name, id]) => [
        [`${name}Id`, id],
        [`${name}Ids`, [id]],
      ]),
    ),
    requestCustomerId: customerId,
    taskIds: [rest.records.list('workstation-tasks', rest.owner)[0].id],
  };
}

/** Calls every address with all that might be taken for a right, and tells what came of those that did not refuse. */
async function tryAll(user: Row | null, own: Record<string, number> = {}) {
  const { store, cafe, member } = rest;
  const ofCafe = { businessId: cafe.id, userId: member('Elena').id, name: 'Mine', products: [{ ...latte, ...STRAY }] };
  const sent = { ...guessed(), ...ofCafe, ...STRAY, order: { ...ofCafe, ...STRAY } };
  const found: { address: string; text: string; changed: string[]; isNamed: boolean; isStrayKept: boolean }[] = [];
  const strays = store.prepare(
    `SELECT json FROM records WHERE json LIKE '%${STRAY.stray}%' UNION SELECT data FROM documents WHERE data LIKE '%${STRAY.stray}%'`,
  );
  for (const template of templates) {
    // Nobody gets in under another's name: that would hide all other faults.
    const [path] = template.replace('v1/users/:userId', 'v1/users/me').split('?');
    const address = template
      .replace('v1/users/:userId', 'v1/users/me')
      .replace(/:(\w+)/g, (_, name) => String(own[name] ?? valueFor(name, template)));
    for (const method of METHODS) {
      store.exec('BEGIN');
      const { status, text } = await attempt(user, method, address, method === 'GET' ? {} : sent);
      const changed = store.prepare<[], string>('SELECT DISTINCT collection FROM changed').pluck().all();
      const isStrayKept = strays.pluck().get() !== undefined;
      store.exec('ROLLBACK');
      const isNamed = /:business(Id|Code)/.test(path) && !own.businessId;
      if (!REFUSED.includes(status))
        found.push({ address: `${method} ${template.split('?')[0]}`, text, changed, isNamed, isStrayKept });
    }
  }
  return found;
}

/** Rules stand at the addresses that the client knows, collections also at those that it will know. */
const templates = new Set([
  ...Object.values<string>(ConnectionUrl),
  ...Object.keys(resources).flatMap(collection =>
    ['', '/:id'].map(rest => `v1/businesses/:businessId/${collection}${rest}`),
  ),
]);

const isOpen = (address: string) => OPEN.some(one => address === one || (one.endsWith('/') && address.startsWith(one)));

test.each(['nobody who has signed in', 'a stranger', 'the administrator of another shop'])(
  '%s gets nothing from the café but what is open',
  async who => {
    const { records } = rest;
    const isStranger = who === 'a stranger';
    const user = who.startsWith('nobody') ? null : records.insert('users', 'system', { firstName: 'Eve', code: 'eve' });
    const other = records.insert('businesses', 'system', { name: 'Other', code: 'other' });
    const member = { userId: user?.id, businessId: other.id, role: 'administrator', status: 'active' };
    if (user && !isStranger) records.insert('business-users', `businesses/${other.id}`, member);
    const found = await tryAll(user, user && !isStranger ? { businessId: other.id } : {});
    const reached = found.filter(({ text, changed, isNamed }) => isNamed || changed.length || text.includes(NAMED));
    expect(reached.filter(({ address }) => !isOpen(address)).map(({ address }) => address)).toEqual([]);
    expect(found.filter(({ text }) => text.includes(HIDDEN)).map(({ address }) => address)).toEqual([]);
  },
);

test('whoever names a customer of the café in her own shop, or keeps her card, reads nothing of her', async () => {
  const { records, owner, ask, store } = rest;
  store.exec('BEGIN');
  const eve = records.insert('users', 'system', { firstName: 'Eve', code: 'eve' });
  const { id: businessId } = records.insert('businesses', 'system', { name: 'Other', code: 'other' });
  const member = { userId: eve.id, businessId, role: 'administrator', status: 'active' };
  records.insert('business-users', `businesses/${businessId}`, member);
  const customer = records.find('customers', owner, { where: { fullName: { part: 'noah' } } })[0];
  const { cardNumber } = insertGiftCard(records, owner, 9, 'usd', { customerId: customer.id });

  const orders = 'v1/users/me/orders';
  const gift = { type: 'gift-card', name: 'Gift', customPricing: true, customPrice: 1, orderReference: 'gift' };
  const sale = { businessId, requestCustomerId: customer.id, products: [gift] };
  const { id } = await ask(eve, 'POST', orders, sale);
  await ask(eve, 'POST', `${orders}/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 1 }] });
  await ask(eve, 'PUT', `${orders}/${id}/checkout-customer`, { requestCustomerId: customer.id });
  await ask(eve, 'POST', 'v1/users/me/platform-cards/assign', { cardNumber });
  const own = `v1/businesses/${businessId}`;
  const answers = [
    await ask(eve, 'GET', `${own}/platform-cards/gift-manage`),
    await ask(eve, 'GET', 'v1/users/me/platform-cards/member'),
    await ask(eve, 'GET', 'v1/users/me/wallet-balance'),
  ];
  // Neither is anybody told whether she has guessed a name.
  const { orders: found } = await ask(eve, 'GET', `${own}/orders/advanced-search?customerName=noah`);
  store.exec('ROLLBACK');
  expect(answers.map(({ platformCards, balances }) => (platformCards ?? balances).length)).toEqual([1, 1, 1]);
  expect(JSON.stringify(answers)).not.toContain(NAMED);
  expect(found).toEqual([]);
});

test('a professional changes what belongs to her work, and no setting', async () => {
  const found = await tryAll(rest.member('Aisha'));
  const changed = found.flatMap(one => one.changed.map(collection => ({ address: one.address, collection })));
  expect(changed.filter(({ collection }) => !AT_WORK.includes(collection))).toEqual([]);
});

test('nothing is kept that no record has a field for', async () => {
  const found = await tryAll(rest.member('Elena'), { businessId: rest.cafe.id });
  expect(found.filter(({ isStrayKept }) => isStrayKept).map(({ address }) => address)).toEqual([]);
});

/** What names what was sold and is for the whole team. */
const FOR_ALL = ['workstation-tasks'];

test('a professional reads the sales of her colleagues in no list and under no number, however she asks', async () => {
  const { member, cafe, ask } = rest;
  const elena = member('Elena').id;
  const tenders = [{ type: 'cash', amount: order.total - 5 }];
  const { transactions } = await ask(member('Elena'), 'POST', `v1/users/me/orders/${order.id}/pay-cash`, { tenders });
  const numbers: Record<string, number> = { orderId: order.id, transactionId: transactions[0].id };
  const query = `allBusiness=true&focusProfessionalId=${elena}&professionalUserId=${elena}`;
  const found: string[] = [];
  for (const template of templates) {
    const path = template.split('?')[0].replace(/:(user|professionalUser)Id/, String(elena));
    const address = path
      .replace(`v1/users/${elena}`, 'v1/users/me')
      .replace(':businessId', String(cafe.id))
      .replace(/:(\w+)/g, (whole, name) => String(numbers[name] ?? whole));
    if (address.includes(':') || address.startsWith('v1/public/')) continue;
    for (const [method, asked] of [
      ['GET', address],
      ['GET', `${address}?${query}`],
      ['GET', `${address}?${new URLSearchParams(numbers as any)}`],
      ['POST', `${address}/search`],
    ]) {
      const { status, text } = await attempt(member('Aisha'), method, asked, {});
      if (status === 200 && (text.includes(order.reference) || text.includes(`"orderId":${order.id},`)))
        found.push(`${method} ${asked}`);
    }
  }
  expect(found.filter(address => !FOR_ALL.some(word => address.includes(word)))).toEqual([]);
});
