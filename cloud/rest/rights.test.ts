/*
 * Checks which permission opens which address, by sending requests as one member whose role is
 * changed for each attempt. Two tables drive most of it: `acts` are refused to a member without a
 * role, `entries` are open to her and closed only by a role that does not list them. Every attempt
 * of `getsWith` runs in a transaction that is rolled back, so all of them meet the same order and
 * subscriber made at the start. The tests after the tables cover what does not fit that pattern.
 */
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import type { Row } from './records';
import { openTestRest } from './testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let aisha: Row;
let order: Row;
let member: Row;
beforeAll(async () => {
  rest = await openTestRest();
  const { cafe, ask, itemOf, records, owner } = rest;
  aisha = rest.member('Aisha');
  const elena = rest.member('Elena');
  // The next payment is so far ahead that it cannot fall due while the tests run.
  member = records.insert('subscribers', owner, { status: 'active', nextPaymentAt: '2999-01-01' });
  // The visit is Elena's and she places the order too, so Aisha has no part in either and reaches
  // them only by a right for all.
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: elena.id, reservationDate: new Date() };
  const services = [{ ...visit, serviceItems: [itemOf('Coffee Tasting')] }];
  order = await ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: cafe.id,
    products: [itemOf('Latte')],
    services,
  });
});
afterAll(() => rest.store.close());

/** What Aisha gets with a role that lists these permissions, or without one. Nothing that she does is kept. */
async function getsWith(listed: Permission[] | null, method: string, address: string, body = {}) {
  const { records, owner, cafe, store, send } = rest;
  // Covers the role, the membership and whatever the request itself changes, so a cancelled order
  // is open again for the next attempt.
  store.exec('BEGIN');
  const rolePermissions = listed?.map(permissionId => ({ id: permissionId, permissionId }));
  // Null means no role at all, which is not the same as a role that lists nothing: an empty list
  // would still insert one.
  const role = listed && records.insert('roles', owner, { name: 'Barista', rolePermissions });
  const [membership] = records.list('business-users', owner, { userId: aisha.id });
  records.update(membership, { customRoleId: role?.id ?? null });
  // `…/orders` becomes `v1/businesses/5/orders` for a café with the number 5; addresses that start
  // with `users/me` only get the `v1/`.
  const { status, text } = await send(aisha, method, `v1/${address.replace('…', `businesses/${cafe.id}`)}`, body);
  store.exec('ROLLBACK');
  // The type tells the outcome: a string is an answer, a number is the status of a refusal.
  return status === 200 ? text : status;
}

/**
 * These take something away from whoever has them, so they must stay out of `others`: there they
 * would close addresses for a reason that has nothing to do with the permission under test.
 */
const limits = [Permission.LIMIT_CUSTOMER_INFORMATION, Permission.LIMIT_STATS_VIEW];
/**
 * A numeric enum also maps its numbers back to names, so its values hold both; the check for
 * numbers drops the names.
 */
const others = (permission: Permission) =>
  Object.values(Permission).filter(
    (one): one is Permission => typeof one === 'number' && one !== permission && !limits.includes(one),
  );

interface Act {
  permission: keyof typeof Permission;
  /**
   * A function, because the tables are built while the file loads, and `order`, `member` and
   * `rest` are set only later in `beforeAll`.
   */
  ask: () => [method: string, address: string, body?: object];
  /** Finds what the right is about in an answer that everybody gets. */
  shows?: () => string;
}
/**
 * The quotes and the comma make it exact: with the number 12, neither `"orderId":12,` nor
 * `"id":123,` matches.
 */
const ofOrder = () => `"id":${order.id},`;

/**
 * Without `shows` an answer with status 200 is enough. The lists need it, since they answer
 * everybody and merely leave out what is not hers.
 */
const acts: Act[] = [
  { permission: 'ALLOW_CATALOG_MANAGEMENT', ask: () => ['POST', '…/item-categories', { name: 'Soup' }] },
  { permission: 'ALLOW_DEVICE_MANAGEMENT', ask: () => ['POST', '…/printers', { name: 'Bar' }] },
  { permission: 'ORDER_CANCEL', ask: () => ['PUT', `users/me/orders/${order.id}/canceled`] },
  { permission: 'ORDER_REOPEN', ask: () => ['PUT', `users/me/orders/${order.id}/in-progress`] },
  { permission: 'VIEW_ALL_ORDERS', ask: () => ['GET', '…/orders'], shows: ofOrder },
  {
    permission: 'VIEW_ALL_APPOINTMENTS',
    ask: () => ['GET', '…/services/advanced-search'],
    // Services have numbers of their own, so the visit is recognised by the order that it names.
    shows: () => `"orderId":${order.id},`,
  },
  {
    permission: 'VIEW_ALL_APPOINTMENTS',
    ask: () => {
      // The visit got its number when the order was placed, so it is looked up here by that order.
      const [visit] = rest.records.list('services', rest.owner, { orderId: order.id });
      return ['PUT', `users/me/services/${visit.id}/completed`];
    },
  },
  { permission: 'ORDER_CANCEL', ask: () => ['GET', '…/order-refunds'] },
  { permission: 'LAUNCHER_FINANCIAL_ACCOUNTS', ask: () => ['GET', '…/finance/accounts'] },
  { permission: 'LAUNCHER_FINANCIAL_ACCOUNTS', ask: () => ['GET', '…/bank-connection'] },
  { permission: 'ORDER_CANCEL', ask: () => ['DELETE', `…/subscribers/${member.id}`] },
];
/**
 * Here a member without a role gets everything; having a role is what narrows it to the entries
 * listed.
 */
const entries: Act[] = [
  {
    permission: 'LAUNCHER_PLACE_ORDER',
    ask: () => ['POST', 'users/me/orders', { businessId: rest.cafe.id, products: [rest.itemOf('Latte')] }],
  },
  { permission: 'LAUNCHER_TRANSACTIONS_TENDER', ask: () => ['GET', '…/transactions/tender-summary'] },
  { permission: 'LAUNCHER_BATCHES', ask: () => ['GET', '…/users/me/batches'] },
  { permission: 'LAUNCHER_ANALYTICS', ask: () => ['GET', '…/transactions/earnings?segment=month'] },
  { permission: 'LAUNCHER_ANALYTICS', ask: () => ['GET', '…/orders/item-summary-segment?segment=month'] },
  {
    permission: 'LAUNCHER_ANALYTICS',
    ask: () => ['GET', '…/reports/generate?reportType=items&dateFrom=2026-01-01&dateTo=2026-01-02'],
  },
  { permission: 'LAUNCHER_FULFILLMENT', ask: () => ['GET', '…/deliveries'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', '…/stats/customers'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', '…/subscribers?from=0&limit=9'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', '…/subscribers/advanced-search?'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', `…/subscribers/${member.id}`] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['POST', '…/subscribers/search'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', '…/platform-cards'] },
  { permission: 'LAUNCHER_CUSTOMERS', ask: () => ['GET', '…/platform-cards/gift-manage'] },
  { permission: 'LAUNCHER_INVENTORY', ask: () => ['GET', '…/inventory-stats'] },
  { permission: 'LAUNCHER_INVENTORY', ask: () => ['GET', '…/inventories?from=0&limit=9'] },
  { permission: 'LAUNCHER_INVOICES', ask: () => ['GET', '…/invoices'] },
  { permission: 'LAUNCHER_TEAM', ask: () => ['GET', '…/users/me/shift-records'] },
];

/** Whether each role gets it: one that lists the permission alone, one that lists all others, and none at all. */
const tryAct = async ({ permission, ask, shows = () => '' }: Act) => {
  const number = Permission[permission];
  const answers: boolean[] = [];
  // The first shows that the permission is enough, the second that no other one replaces it, the
  // third what holds without a role.
  for (const listed of [[number], others(number), null]) {
    // One after another, as the attempts share one store and its transaction; side by side they
    // would see each other's roles.
    const answer = await getsWith(listed, ...ask());
    // Every text includes the empty string, so without `shows` any answer counts. A refusal must
    // also be a 403, or a mistyped address with its 404 or 501 would pass for a missing right.
    answers.push(typeof answer === 'string' && answer.includes(shows()));
    if (typeof answer === 'number') expect(answer).toBe(403);
  }
  return answers;
};

test.each(acts)('it takes $permission', async act => {
  expect(await tryAct(act)).toEqual([true, false, false]);
});

test('nobody gets a right by writing herself into an order', async () => {
  const { ask, records } = rest;
  const own = `v1/users/me/orders/${order.id}`;
  for (const act of ['canceled', 'in-progress']) {
    // Rolling back to a savepoint leaves it open, so it is also released below; otherwise the
    // second round would nest in the first.
    rest.store.exec('SAVEPOINT attempt');
    // Both steps start from a completed order, so that `in-progress` means reopening it.
    records.update(records.get('orders', order.id)!, { orderStatus: 'completed' });
    // Whether this is accepted does not matter and is not checked; what counts is that the step
    // after it is still refused.
    await ask(aisha, 'PUT', `${own}/checkout-customer`, { requestUserId: aisha.id, requestCustomerId: null });
    expect(await rest.send(aisha, 'PUT', `${own}/${act}`)).toMatchObject({ status: 403 });
    rest.store.exec('ROLLBACK TO attempt; RELEASE attempt');
  }
});

test.each(entries)('whoever has a role finds what $permission opens only if it lists that', async act => {
  expect(await tryAct(act)).toEqual([true, false, true]);
});

test('a till shows the tables to whoever sells there, whatever her role lists', async () => {
  // Any string will do, as a refusal would come back as a number.
  expect(await getsWith([Permission.LAUNCHER_ORDERS], 'GET', '…/tables')).toEqual(expect.any(String));
});

test('reservations are for whoever works with appointments, orders or tables', async () => {
  const { LAUNCHER_APPOINTMENTS, LAUNCHER_ORDERS, LAUNCHER_FINE_DINING, LAUNCHER_CUSTOMERS } = Permission;
  for (const permission of [LAUNCHER_APPOINTMENTS, LAUNCHER_ORDERS, LAUNCHER_FINE_DINING])
    expect(await getsWith([permission], 'GET', '…/reservations')).toEqual(expect.any(String));
  // An entry that is none of the three does not help, so having a role is not enough by itself.
  expect(await getsWith([LAUNCHER_CUSTOMERS], 'GET', '…/reservations')).toBe(403);
});

test('a role can keep the figures from somebody, and what customers tell of themselves', async () => {
  const [customer] = rest.records.list('customers', rest.owner);
  const [known, figures] = [`…/customers/${customer.id}/extended`, '…/transactions/earnings?segment=month'];
  // `others` has to leave one out, and neither address depends on this one, as the first
  // expectation in the loop proves.
  const listed = others(Permission.ALLOW_MANUAL_DRAWER_OPEN);
  for (const [limit, address] of [
    [Permission.LIMIT_CUSTOMER_INFORMATION, known],
    [Permission.LIMIT_STATS_VIEW, figures],
  ] as const) {
    expect(await getsWith(listed, 'GET', address)).toEqual(expect.any(String));
    // The only difference to the line above is the added limit, so it outweighs all the rights
    // listed beside it.
    expect(await getsWith([...listed, limit], 'GET', address)).toBe(403);
  }
  // Whoever serves them still sees who they are and how many.
  for (const address of ['…/stats/customers', '…/stats/subscriptions']) {
    // Proves that the figures are there without the limit; otherwise their absence below would say
    // nothing.
    expect(await getsWith(listed, 'GET', address)).toMatch(/revenue/i);
    // The lookahead starts at the beginning and refuses the text if `revenue` or `mrr` stands
    // anywhere in it, while `kpi` must still be there. The dot stops at line breaks, which is
    // enough because the JSON is written on one line.
    expect(await getsWith([...listed, Permission.LIMIT_STATS_VIEW], 'GET', address)).toMatch(
      /^(?!.*(revenue|mrr)).*kpi/i,
    );
  }
});
