import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});

const contentOf = ({ resourceUrl }: { resourceUrl: string }) => {
  const code = resourceUrl.split('/').at(-1)!;
  return (rest.store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(code) as Buffer).toString('latin1');
};

test('an order becomes a document for its customer, and all orders a table', async () => {
  const { ask, send, records, cafe, owner, member, itemOf } = rest;
  const elena = member('Elena');
  const { id: requestCustomerId } = records.insert('customers', owner, { fullName: '=1+1 (Núñez);=2+2\r=3+3' });
  const sale = { businessId: cafe.id, sellerUserId: elena.id, requestCustomerId, products: [itemOf('Latte', 2)] };
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', sale);

  const reports = `v1/businesses/${cafe.id}/reports`;
  const receipt = contentOf(await ask(elena, 'POST', `${reports}/order-receipt?orderId=${id}`));
  expect(receipt).toMatch(/^%PDF-1\.4.*\(2 \\327 Latte\).*%%EOF\n$/s);
  // Readers find each object by its place in the file.
  const places = [...receipt.matchAll(/^(\d{10}) 00000 n/gm)].map(([, place]) => Number(place));
  expect(places.map(place => Number.parseInt(receipt.slice(place), 10))).toEqual(places.map((_, at) => at + 1));

  const [{ id: paymentId }] = (
    await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 5 }] })
  ).transactions;
  const paid = contentOf(await ask(elena, 'POST', `${reports}/transaction-receipt?transactionId=${paymentId}`));
  expect(paid).toContain('$5.00');
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${paymentId}/refund`, { amount: 1 });
  const inSpanish = { 'accept-language': 'es-ES,es;q=0.9' };
  const afterwards = contentOf(await ask(elena, 'POST', `${reports}/order-receipt?orderId=${id}`, {}, inSpanish));
  expect(afterwards).toMatch(/Recibo.*Total.*\(Efectivo, .*\(\$5\.00\).*, Efectivo, .*\(-\$1\.00\)/s);

  const table = contentOf(await ask(elena, 'POST', `${reports}/order?orderStatuses=in-progress`));
  // Whatever a spreadsheet takes for the end of a cell, none begins with a formula.
  expect(table.match(/.=\d/g)).toEqual(["'=1", "'=2", "'=3"]);
  const stranger = records.insert('users', 'system', { firstName: 'Rosa', email: 'rosa@mail.example' });
  expect((await send(stranger, 'POST', `${reports}/order-receipt?orderId=${id}`)).status).toBeGreaterThan(400);
});

test('whoever keeps the books gets tables of some days, and finds them again', async () => {
  const { ask, records, cafe, owner, member, itemOf } = rest;
  const [elena, tom] = ['Elena', 'Tom'].map(member);
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: cafe.id,
    sellerUserId: elena.id,
    products: [itemOf('Blueberry Muffin', 3)],
  });
  await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 4 }] });
  const times = { clockInTime: new Date(), clockOutTime: new Date(), createdAt: new Date() };
  for (const userId of [elena.id, tom.id]) records.insert('shift-records', owner, { userId, ...times });

  const days = `dateFrom=${new Date(Date.now() - 60_000).toISOString()}&dateTo=${new Date(Date.now() + 60_000).toISOString()}`;
  const make = async (who: typeof elena, kind: string) =>
    contentOf(await ask(who, 'GET', `v1/businesses/${cafe.id}/reports/generate?${days}&reportType=${kind}`));
  expect(await make(elena, 'items')).toContain('\r\nBlueberry Muffin,3,');
  expect(await make(elena, 'payments')).toMatch(/Cash,4\.00,.*,Elena Ruiz\r\n/);
  expect((await make(elena, 'hours')).split('\r\n')).toHaveLength(4);
  // Her colleagues' hours are not hers to see.
  expect(await make(tom, 'hours')).not.toContain('Elena');

  const { reports } = await ask(tom, 'GET', `v1/users/me/reports?businessId=${cafe.id}`);
  expect(reports).toEqual([expect.objectContaining({ type: 'hours', resourceUrl: expect.any(String) })]);
  const [membership] = records.list('business-users', owner, { userId: tom.id });
  records.update(membership, { status: 'inactive' });
  expect(await ask(tom, 'GET', 'v1/users/me/reports')).toEqual({ reports: [] });
});
