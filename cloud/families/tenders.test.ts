/*
 * Tests cash counts and payment links through REST requests against one store that all the tests
 * share. Each test prepares payments, expenses or orders, then asks what is still expected in the
 * drawer or which links an order has. Nothing is cleaned up in between, so the tests that insert
 * dated records keep to a day of their own: 2 March, 2 April and 2 May 2026.
 */
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});
afterAll(() => rest.store.close());

test('a drawer is counted by when its cash was paid, and others see only their own', async () => {
  const { records, owner, member, cafe } = rest;
  const [elena, tom] = [member('Elena'), member('Tom')];
  const address = `v1/businesses/${cafe.id}/orders/cash-reconciliation?startCreatedAt=2026-03-02T08:00:00.000Z&endCreatedAt=2026-03-02T20:00:00.000Z`;
  // Inserted directly, because a request could not choose createdAt. The report groups payments by
  // their bare orderId.
  const pay = (orderId: number, collectorUserId: number, createdAt: string) =>
    records.insert('transactions', owner, {
      ...{ orderId, collectorUserId, createdAt, type: 'sale', status: 'completed', tenders: [] },
    });
  // One second before the period starts, so order 11 must show one transaction and not two.
  pay(11, tom.id, '2026-03-02T07:59:59.000Z');
  pay(11, tom.id, '2026-03-02T12:00:00.000Z');
  pay(12, elena.id, '2026-03-02T12:00:00.000Z');

  // Reduces the answer to pairs of order id and number of transactions: [11, 1] is order 11 with
  // one payment.
  const ask = async (...given: Parameters<typeof rest.ask>) =>
    (await rest.ask(...given)).orders.map((order: { id: number; transactions: object[] }) => [
      order.id,
      order.transactions.length,
    ]);
  expect(await ask(tom, 'GET', address)).toEqual([[11, 1]]);
  expect(await ask(elena, 'GET', `${address}&allBusiness=true`)).toEqual([
    [11, 1],
    [12, 1],
  ]);
  expect(await ask(elena, 'GET', `${address}&focusProfessionalId=${tom.id}`)).toEqual([[11, 1]]);
  // A manager can count for each of them, whoever has left since.
  const { collectors } = await rest.ask(elena, 'GET', `${address}&allBusiness=true`);
  // Collectors follow their payments in order of createdAt. Both paid at 12:00, so the stable sort
  // leaves them as they were found.
  expect(collectors).toMatchObject([{ firstName: 'Tom' }, { firstName: 'Elena' }]);
  // Either parameter reaches beyond Tom's own drawer, and requireManager refuses that before any
  // payment is read.
  for (const more of ['allBusiness=true', `focusProfessionalId=${elena.id}`])
    expect((await rest.send(tom, 'GET', `${address}&${more}`)).status).toBe(403);
});

test('what was counted is in no other count, and what a till tells late is in the next one', async () => {
  const { ask, send, records, owner, member, cafe } = rest;
  const [elena, tom] = [member('Elena'), member('Tom')];
  // Date.UTC counts months from 0, so 3 is April.
  const hour = (at: number) => new Date(Date.UTC(2026, 3, 2, at)).toISOString();
  const pay = (collectorUserId: number, createdAt: string, more = {}) =>
    records.insert('transactions', owner, {
      ...{ orderId: 5, collectorUserId, createdAt, type: 'sale', status: 'completed', tenders: [], ...more },
    }).id;
  // Asks as the manager and flattens the orders to the ids of their transactions, in the order of
  // the report.
  const expected = async (from: number, to: number, whose: string) => {
    const query = `startCreatedAt=${hour(from)}&endCreatedAt=${hour(to)}&${whose}`;
    const { orders } = await ask(elena, 'GET', `v1/businesses/${cafe.id}/orders/cash-reconciliation?${query}`);
    return orders.flatMap(({ transactions }: { transactions: { id: number }[] }) => transactions.map(({ id }) => id));
  };
  const count = `v1/businesses/${cafe.id}/users/me/cash-reconciliations`;
  const [hers, his] = [pay(elena.id, hour(9)), pay(tom.id, hour(10))];
  // A refund without a sale has no order. It is grouped under null and still counts for the
  // drawer.
  const unsold = pay(elena.id, hour(11), { orderId: null, type: 'refund' });
  expect(await expected(8, 12, 'allBusiness=true')).toEqual([hers, his, unsold]);

  // The 404 comes from looking up the payment, ahead of the check for a manager, which would
  // answer 403.
  expect((await send(tom, 'POST', count, { transactionIds: [hers] })).status).toBe(404);
  await ask(tom, 'POST', count, { transactionIds: [his] });
  expect(await expected(8, 12, 'allBusiness=true')).toEqual([hers, unsold]);
  // One payment that is already counted refuses the whole request. The check runs before anything
  // is written, so hers is still free for the count below.
  expect((await send(elena, 'POST', count, { transactionIds: [hers, his] })).status).toBe(409);
  const tomorrow = new Date(Date.now() + 86_400_000).toISOString();
  const saved = await ask(elena, 'POST', count, { transactionIds: [hers, unsold], reconciliationEndDate: tomorrow });
  // ISO times in UTC sort as text, so this shows that the end was cut from tomorrow to the
  // present.
  expect(saved.reconciliationEndDate <= new Date().toISOString()).toBe(true);

  // Paid at 10 and heard of at 13: its createdAt lies before the period from 12 to 14, so only
  // heardAt can bring it in.
  const late = pay(tom.id, hour(10), { heardAt: hour(13) });
  expect(await expected(12, 14, 'allBusiness=true')).toEqual([late]);
  expect(await expected(12, 14, `focusProfessionalId=${tom.id}`)).toEqual([late]);
});

test('money that goes back after its sale was counted is missing at the next count', async () => {
  const { ask, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  const at = `v1/businesses/${cafe.id}`;
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  const pay = { tenders: [{ type: 'cash', amount: 5.4 }] };
  const { transactions } = await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, pay);
  // The sale has to be counted before the refund, or the report below would list both.
  await ask(elena, 'POST', `${at}/users/me/cash-reconciliations`, { transactionIds: [transactions[0].id] });
  await ask(elena, 'POST', `${at}/transactions/${transactions[0].id}/refund`);
  // The test of payment links also takes cash at the present time and leaves it uncounted, so it
  // has to run after this one.
  const from = new Date(Date.now() - 60_000).toISOString();
  const { orders } = await ask(elena, 'GET', `${at}/orders/cash-reconciliation?startCreatedAt=${from}`);
  // The refund is a transaction of its own and in no count yet. Its amount is positive, and the
  // type tells which way the money went.
  expect(orders).toMatchObject([{ id, transactions: [{ type: 'refund', amount: 5.4 }] }]);
});

test('what a supplier got in cash is missing in the drawer it came from, once', async () => {
  const { ask, records, owner, member, cafe } = rest;
  const [elena, tom] = [member('Elena'), member('Tom')];
  const hour = (at: number) => new Date(Date.UTC(2026, 4, 2, at)).toISOString();
  const paid = (amount: number, at: number, more = {}) => ({
    ...{ id: at, amount, paymentType: 'cash', paymentDate: null, userId: elena.id, createdAt: hour(at), ...more },
  });
  // Between 8 and 18 only 20 and 5 came from a drawer: 7 went by card, 8 bears a payment date in
  // April, and 9 was paid at 20:00.
  const transactions = [
    paid(20, 9),
    paid(5, 10, { userId: tom.id }),
    paid(7, 11, { paymentType: 'card' }),
    paid(8, 12, { paymentDate: '2026-04-20' }),
    paid(9, 20),
  ];
  records.insert('expenses', owner, { transactions, updatedAt: hour(20) });
  const period = { reconciliationStartDate: hour(8), reconciliationEndDate: hour(18) };
  const expected = async (whose: string) => {
    const query = `startCreatedAt=${hour(8)}&endCreatedAt=${hour(18)}&${whose}`;
    return (await ask(elena, 'GET', `v1/businesses/${cafe.id}/orders/cash-reconciliation?${query}`)).cashExpenses;
  };
  expect([await expected('allBusiness=true'), await expected(`focusProfessionalId=${tom.id}`)]).toEqual([25, 5]);
  // No transactionIds are needed for expenses: the period and the person select them, so this
  // covers Tom's 5 and leaves Elena's 20.
  await ask(tom, 'POST', `v1/businesses/${cafe.id}/users/me/cash-reconciliations`, { ...period, allBusiness: false });
  expect(await expected('allBusiness=true')).toBe(20);
  // At his own address he counts for nobody else, whatever he says.
  await ask(tom, 'POST', 'v1/users/me/cash-reconciliations', { ...period, allBusiness: true });
  // Had allBusiness been followed, Elena's 20 would be counted too and this would be 0.
  expect(await expected('allBusiness=true')).toBe(20);
});

test('a link for paying ends with the payment, and with the order', async () => {
  const { ask, send, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  const expiredAt = new Date(Date.now() + 86_400_000).toISOString();
  const endings: [string, string, object][] = [
    ['POST', 'pay-cash', { tenders: [{ type: 'cash', amount: 5.4 }] }],
    ['PUT', 'canceled', {}],
  ];
  for (const [method, ending, body] of endings) {
    const { id } = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
    const address = `v1/businesses/${cafe.id}/orders/${id}/payment-link`;
    await ask(elena, 'POST', address, { expiredAt });
    await ask(elena, method, `v1/users/me/orders/${id}/${ending}`, body);
    const { links } = await ask(elena, 'GET', address);
    // The link stays in the list, but its expiry has moved to before the one asked for.
    expect(links.map((link: { expiredAt: string }) => link.expiredAt < expiredAt)).toEqual([true]);
    // A paid or canceled order owes nothing, so it gets no new link either.
    expect((await send(elena, 'POST', address, { expiredAt })).status).toBe(409);
  }
});
