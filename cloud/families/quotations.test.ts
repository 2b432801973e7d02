/*
 * Tries what becomes of a quotation once it is made: turned into an order, refused, or billed.
 * Each test calls offer for a fresh quotation in the shared store, so one that is already
 * converted does not disturb the next.
 */
import { openTestRest } from '../rest/testing';

type Fields = Record<string, any>;

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});
afterAll(() => rest.store.close());

async function offer(more: Fields = {}) {
  const { ask, owner, member, records } = rest;
  const [customer] = records.list('customers', owner).filter(one => !one.default);
  const [tax] = records.list('taxes', owner, { name: 'Meals tax' });
  const taxDetails = [{ id: tax.id, name: tax.name, rate: tax.rate, fixed: 0 }];
  const latte = records.list('items', owner, { name: 'Latte' })[0];
  // The three lines differ on purpose: tax added on top, tax included without a catalog item, and
  // no tax. Before discounts and added tax they come to 12.60 + 54 + 7 = 73.60.
  const items = [
    { title: 'Latte', itemId: latte.id, quantity: 3, amount: 4.2, taxDetails, lineKey: 'latte' },
    { title: 'Setting up', quantity: 1, amount: 54, taxDetails, taxIncluded: true, lineKey: 'work' },
    { title: 'Cups', itemId: latte.id, quantity: 1, amount: 7, taxDetails: [], lineKey: 'cups' },
  ];
  const discounts = [
    { name: 'Tenth', rate: 0.1, general: true },
    { name: 'Off', value: 2, lineKey: 'work' },
  ];
  // The extra fields come last so that a test can replace the open status or add an end date.
  const sent = { requestCustomerId: customer.id, quotationStatus: 'open', items, discounts, ...more };
  const elena = member('Elena');
  const path = `v1/${owner}/quotations`;
  const made = await ask(elena, 'POST', path, sent);
  // Converting is handed back as a function, so a test can change the catalog first or convert
  // twice.
  return { made, elena, convert: () => ask(elena, 'POST', `${path}/${made.id}/convert`), latte, path };
}

test('an order costs what was offered, though the catalog has changed, and there is only one', async () => {
  const { made, convert, latte } = await offer();
  // At the catalog's new price the three Lattes alone would cost 27 instead of 12.60, which the
  // comparison of totals would notice.
  rest.records.update(rest.records.get('items', latte.id)!, { price: 9 });
  const first = await convert();
  expect(first.quotation).toMatchObject({ quotationStatus: 'converted', orderId: first.order.id });
  expect(first.order.total).toBeCloseTo(made.total, 1);
  // Cups names the Latte's id as well, yet only the first line keeps it in the order.
  expect(first.order.products.map((one: Fields) => one.itemId ?? null)).toEqual([latte.id, null, null]);
  expect((await convert()).order.id).toBe(first.order.id);
});

test.each([
  ['is a draft', { quotationStatus: 'draft' }],
  ['has expired', { validUntil: '2020-01-01' }],
])('an offer that %s becomes no order', async (_, more) => {
  // The offer is made before the expectation begins, so only a refused conversion can satisfy it.
  await expect((await offer(more)).convert()).rejects.toThrow(/no longer holds/);
});

test('an offer that is billed is accepted, and billed once', async () => {
  const { made, elena, path } = await offer();
  const { requestCustomerId, items } = made;
  const bill = () =>
    rest.send(elena, 'POST', `v1/${rest.owner}/invoices`, { requestCustomerId, items, quotationId: made.id });
  expect(await bill()).toMatchObject({ status: 200 });
  expect(await rest.ask(elena, 'GET', `${path}/${made.id}`)).toMatchObject({ quotationStatus: 'converted' });
  // The first invoice has converted the quotation, so the same request now meets a conflict.
  expect(await bill()).toMatchObject({ status: 409 });
});
