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
  const { id: requestCustomerId } = records.insert('customers', owner, { fullName: '=1+1 (Núñez)' });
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

  const table = contentOf(await ask(elena, 'POST', `${reports}/order?orderStatuses=in-progress`));
  expect(table).toContain("'=1+1");
  const stranger = records.insert('users', 'system', { firstName: 'Rosa', email: 'rosa@mail.example' });
  expect((await send(stranger, 'POST', `${reports}/order-receipt?orderId=${id}`)).status).toBeGreaterThan(400);
});
