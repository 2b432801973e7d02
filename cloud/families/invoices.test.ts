/*
 * Drives invoices through the test server from draft to payment, merge and cancellation, and
 * checks numbers, totals, tax and stock on the way. A new store is opened for each test, and
 * openOffice, called first in each one, gives it a member, two customers and shortcuts for the
 * invoice paths. Of these, ask gives back the body and rejects when a request fails, whereas send
 * gives back the status, so refusals are mostly checked through send.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { earnedIn } from '@/models/payments/earned';
import { writePdf } from '../pdf';
import { openTestRest } from '../rest/testing';

type Fields = Record<string, any>;

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

const iva = { id: null, name: 'IVA', rate: 0.21, fixed: 0 };
/**
 * The amount is the price of one unit, before tax unless taxIncluded is set, and more overrides
 * the defaults.
 */
const line = (amount: number, more: Fields = {}) => ({ title: 'Work', quantity: 1, amount, taxDetails: [], ...more });

async function openOffice() {
  const { ask, send, owner, member, records } = rest;
  const elena = member('Elena');
  const [customer, other] = records.list('customers', owner).filter(one => !one.default);
  const path = `v1/${owner}/invoices`;
  const create = (items: Fields[], more: Fields = {}) =>
    ask(elena, 'POST', path, { requestCustomerId: customer.id, invoiceStatus: 'open', items, ...more });
  return {
    elena,
    customer,
    other,
    create,
    read: (id: number) => ask(elena, 'GET', `${path}/${id}`),
    // Here rest is the tail of the path and hides the outer variable of that name.
    ask: (method: string, rest: string, body?: object) => ask(elena, method, `${path}/${rest}`, body),
    send: (method: string, rest: string, body?: object) => send(elena, method, `${path}/${rest}`, body),
    cash: (id: number, amount: number) =>
      ask(elena, 'POST', `${path}/${id}/payment`, { tenders: [{ type: 'cash', amount }] }),
  };
}

test('invoices are numbered as they are issued: drafts and failures leave no gap, and no number comes twice', async () => {
  const { elena, create, ask, send } = await openOffice();
  const numbers = `v1/${rest.owner}/invoice-sequence`;
  await rest.ask(elena, 'PUT', numbers, { prefix: 'F', separator: '-', padLength: 3 });
  const draft = await create([line(10)], { invoiceStatus: 'draft' });
  expect(draft).toMatchObject({ sequence: null, invoiceStatus: 'draft' });
  expect((await create([line(10)])).sequence).toBe('F-001');
  // The refusal of an invoice without lines uses up no number, as F-002 below shows.
  await expect(create([])).rejects.toThrow(/no lines/);
  expect((await ask('PUT', `${draft.id}/status`, { invoiceStatus: 'open' })).sequence).toBe('F-002');
  // Neither a correction nor a second press changes it.
  await ask('PUT', `${draft.id}`, { items: [line(12)], invoiceStatus: 'open' });
  expect(await ask('PUT', `${draft.id}/status`, { invoiceStatus: 'open' })).toMatchObject({
    sequence: 'F-002',
    total: 12,
  });
  // Numbers 1 and 2 are given out already, so going back to either is refused; F-003 below shows
  // that the refusals move nothing.
  for (const back of [{ sequence: 1 }, { sequence: 2 }])
    expect(await rest.send(elena, 'PUT', numbers, back)).toMatchObject({ status: 409 });
  expect((await rest.send(elena, 'PUT', `${numbers}/reset`)).status).not.toBe(200);
  expect((await create([line(1)])).sequence).toBe('F-003');
  // No money has come in, and a status alone cannot make an invoice paid.
  expect(await send('PUT', `${draft.id}/status`, { invoiceStatus: 'paid' })).toMatchObject({ status: 409 });
});

test('an invoice for which nobody typed a day falls due by the terms of its customer, and else on no day', async () => {
  const { customer, other, create, ask } = await openOffice();
  const profile = rest.records.insert('credit-profiles', rest.owner, { name: 'Neighbours', invoiceDueDays: 15 });
  rest.records.update(customer, { creditProfileId: profile.id });
  const draft = await create([line(10)], { invoiceStatus: 'draft' });
  // Nothing sends a due day here, so the 15 days must come from the profile.
  const { dueDate } = await ask('PUT', `${draft.id}/status`, { invoiceStatus: 'open' });
  // The day of the shop may be another one than that of the machine.
  expect(Math.abs((Date.parse(dueDate) - Date.now()) / 86_400_000 - 15)).toBeLessThan(2);
  expect((await create([line(10)], { dueDate: '2030-01-31' })).dueDate).toMatch(/^2030-01-31/);
  expect((await create([line(10)], { requestCustomerId: other.id })).dueDate ?? null).toBeNull();
});

test('the preview, the invoice and an order of the same come to the same, whatever a device has worked out', async () => {
  const { elena, customer, create, ask } = await openOffice();
  const { records, itemOf } = rest;
  // Tax comes on top in the first line, 3 times 1.99 being 5.97 without it, and is part of the
  // second, where 12.10 holds 10.00 and 2.10 of tax.
  const items = [
    line(1.99, { quantity: 3, taxDetails: [iva], lineKey: 'one' }),
    line(12.1, { taxDetails: [iva], taxIncluded: true, lineKey: 'two' }),
  ];
  const discounts = [
    { name: 'All', rate: 0.1, general: true },
    { name: 'One', rate: 0, value: 0.5, lineKey: 'one' },
  ];
  const preview = await ask('POST', 'preview-totals', { items, discounts });
  // The total of 1 and the tax of 0 sent here must be ignored in favour of what the preview gave.
  const made = await create(items, { discounts, total: 1, tax: 0 });
  const { subtotal, discount, tax, total } = made;
  expect(preview).toMatchObject({ subtotal, discount, tax, total, itemCount: 2 });
  expect(subtotal - discount + tax).toBeCloseTo(total, 9);
  expect(made.items.map((one: Fields) => one.taxDetails[0].amount).reduce((a: number, b: number) => a + b)).toBeCloseTo(
    tax,
  );
  expect(made.discounts.map((one: Fields) => one.lineKey ?? null)).toEqual([null, 'one']);

  const order = await rest.ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: rest.cafe.id,
    requestCustomerId: customer.id,
    products: [itemOf('Latte', 3), itemOf('Cold Brew')],
  });
  // The line stands for the whole order. Its quantity of 4 must not multiply the total: the
  // figures are those of the order.
  const billed = await create([line(order.total, { orderId: order.id, quantity: 4 })]);
  const known = records.get('orders', order.id)!;
  expect(billed).toMatchObject({ subtotal: known.subtotal, tax: known.tax, total: known.total });
  // A tax of 79.39 in 520.50 is no round part of it.
  const cut = {
    subtotal: 441.11,
    tax: 79.39,
    total: 520.5,
    taxDetails: [{ name: 'ITBIS', rate: 0.18, amount: 79.39 }],
  };
  // Working the tax out again would give 79.40, as 18% of 441.11 is 79.3998. So 79.39 on the
  // invoice shows that the figures of the order are kept.
  records.update(known, cut);
  expect(await create([line(520.5, { orderId: order.id })])).toMatchObject({ subtotal: 441.11, tax: 79.39 });
});

test('what was typed becomes one product, also when a screen sends it that has not heard of it', async () => {
  const { create, ask } = await openOffice();
  const { records, owner } = rest;
  const itemCategoryId = records.list('item-categories', owner)[0].id;
  const items = [line(80, { title: 'Tasting at home', lineKey: 'one', addToInventory: true, itemCategoryId })];
  const { id } = await create(items, { invoiceStatus: 'draft' });
  // The same lines are sent again without the id of the product that the first save made; the list
  // below must still hold just one.
  await ask('PUT', `${id}`, { items });
  expect(records.list('items', owner, { name: 'Tasting at home' })).toMatchObject([{ price: 80 }]);
});

test('an invoice is paid in parts, never beyond what is due, and is owed again once money goes back', async () => {
  const { elena, create, read, cash, send } = await openOffice();
  const { id } = await create([line(100, { taxDetails: [iva] })]);
  expect(await cash(id, 21)).toMatchObject({ paid: 21, paymentStatus: 'partial', invoiceStatus: 'open' });
  // After 21 of 121 there are 100 left, so this is one cent too much.
  const tooMuch = { tenders: [{ type: 'bank-transfer', amount: 100.01 }] };
  expect(await send('POST', `${id}/payment`, tooMuch)).toMatchObject({ status: 409 });
  const done = await cash(id, 100);
  expect(done).toMatchObject({ paid: 121, paymentStatus: 'completed', invoiceStatus: 'paid' });
  // The tax of 21 is spread over the payments by their share of 121: 21 times 21 / 121 is 3.64 and
  // 100 times 21 / 121 is 17.36, together 21 again.
  expect(done.transactions.map(({ tax }: Fields) => tax)).toEqual([3.64, 17.36]);
  expect(await send('POST', `${id}/payment`, { tenders: [{ type: 'cash', amount: 1 }] })).toMatchObject({
    status: 409,
  });

  const [first, second] = done.transactions;
  // Voiding takes the whole payment away, 121 - 100 = 21, and the paid invoice is open again. The
  // refund after it takes a part: 21 - 1 = 20.
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${second.id}/void`);
  expect(await read(id)).toMatchObject({ paid: 21, paymentStatus: 'partial', invoiceStatus: 'open' });
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${first.id}/refund`, { amount: 1 });
  expect(await read(id)).toMatchObject({ paid: 20, invoiceStatus: 'open' });
  expect(await send('PUT', `${id}/status`, { invoiceStatus: 'canceled' })).toMatchObject({ status: 409 });
});

test('money that goes back in parts takes its tax with it, to the cent', async () => {
  const { elena, create, cash } = await openOffice();
  const { id, total, tax } = await create([line(9.99, { taxDetails: [iva] })]);
  const taxed = () => round(earnedIn(rest.records.list('transactions', null, { invoiceId: id }), one => one.tax));
  const pay = async (amount: number, ...back: number[]) => {
    const payment = (await cash(id, amount)).transactions.at(-1);
    for (const part of back)
      await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${payment.id}/refund`, { amount: part });
  };
  // The total is 12.09 with 2.10 of tax, so each half is 6.045 and not a whole cent; still no tax
  // may be left over.
  await pay(total, total / 2, total / 2);
  expect(taxed()).toBe(0);
  for (const amount of [3, 4]) await pay(amount, 1);
  // Payments of 3 and 4 keep 2 and 3 after their refunds. The last one brings the rest, 7.09, and
  // the tax must be whole again.
  await pay(total - 5);
  expect(taxed()).toBe(tax);
});

test.each([
  ['has called off', 0, 'canceled'],
  ['has had paid in cash', 100, 'paid'],
])('what a card pays on an invoice that somebody %s goes back, and managers hear of it', async (_, cashed, status) => {
  const { elena, create, ask, cash, read } = await openOffice();
  const { id } = await create([line(100)]);
  // Zero cashed means that the invoice is canceled instead of paid. Either way nothing is due when
  // the card payment arrives.
  await (cashed ? cash(id, cashed) : ask('PUT', `${id}/status`, { invoiceStatus: 'canceled' }));
  const payload = { resultCode: '00', transactionId: 'T1', maskedPan: '************4242' };
  // The payment is accepted and counted as overpaid, whereas the other payment path refuses more
  // than what is due.
  const late = await ask('POST', `${id}/card-payment`, { amount: 100, payload });
  expect(late).toMatchObject({ invoiceStatus: status, overpaid: 100 });
  const told = rest.records.list('messages', `users/${elena.id}`, { type: 'invoice' });
  expect(told).toMatchObject([{ entityId: id, title: expect.stringContaining('$100.00') }]);
  const charge = late.transactions.at(-1);
  // The refund has a transaction id of its own, T2. Asked for the latest of the charge, the server
  // then gives this refund.
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${charge.id}/refund`, {
    payload: { ...payload, transactionId: 'T2' },
  });
  const last = await rest.ask(elena, 'GET', `v1/${rest.owner}/transactions/${charge.id}/original-latest`);
  expect(last).toMatchObject({ type: 'refund', amount: 100 });
  expect(await read(id)).toMatchObject({ invoiceStatus: status, overpaid: 0 });
});

test('open invoices of one customer become one that costs as much', async () => {
  const { other, create, read, ask } = await openOffice();
  // Each invoice keeps its own discount: 15 less a fifth is 12, 7 less 2 is 5, together 17.
  // Applied to all lines together, they would give 15.60.
  const one = await create([line(10), line(5)], { discounts: [{ name: 'Fifth', rate: 0.2, general: true }] });
  const two = await create([line(7)], { discounts: [{ name: 'Two off', value: 2, general: true }] });
  await create([line(7)], { requestCustomerId: other.id });
  const { invoices } = await ask('GET', `${one.id}/merge-candidates`);
  expect(invoices.map(({ id }: Fields) => id)).toEqual([two.id]);
  const whole = await ask('POST', `${one.id}/merge`, { invoiceIds: [two.id] });
  expect(whole).toMatchObject({ total: 17, sequence: one.sequence });
  expect(await read(two.id)).toMatchObject({ invoiceStatus: 'void', sequence: two.sequence });
});

test('an invoice that was written on paper is drafted, and issued once somebody has said for whom it is', async () => {
  const { elena, customer, ask, send } = await openOffice();
  const read = async (...texts: string[]) => {
    const body = new FormData();
    const pdf = Buffer.from(writePdf(texts.map(text => ({ text }))));
    body.append('file', new File([pdf], 'note.pdf', { type: 'application/pdf' }));
    return rest.ask(elena, 'POST', `v1/${rest.owner}/invoices/from-file`, body);
  };
  const lines = ['Description  Quantity  Price  Amount', 'Crew lunch  12  9.50  114.00', 'Total 114.00'];
  // The customer is found by the full name in the first text, and the amount of the line is the
  // price of one, 9.50, not the 114 of all 12.
  expect(await read(customer.fullName, ...lines)).toMatchObject({
    ...{ invoiceStatus: 'draft', sequence: null, requestCustomerId: customer.id, total: 114 },
    items: [{ title: 'Crew lunch', quantity: 12, amount: 9.5 }],
  });
  // Without the name the draft has no customer, so issuing is refused until the second request
  // gives one. The number 1 shows that the refusal used none.
  const { id } = await read(...lines);
  expect(await send('PUT', `${id}/status`, { invoiceStatus: 'open' })).toMatchObject({ status: 409 });
  const named = { requestCustomerId: customer.id, items: [line(114)], invoiceStatus: 'open' };
  expect(await ask('PUT', `${id}`, named)).toMatchObject({ sequence: '1', invoiceStatus: 'open' });
});

test('what an invoice sells leaves the stock once, however it is corrected, and comes back when it is called off', async () => {
  const { create, ask } = await openOffice();
  const { records, owner } = rest;
  const [warehouse] = records.list('warehouses', owner);
  const place = { warehouseId: (warehouse ?? records.insert('warehouses', owner, { name: 'Cellar' })).id };
  const [{ id: itemCategoryId }] = records.list('item-categories', owner);
  const item = records.insert('items', owner, { name: 'Rice', type: 'product', itemCategoryId, allowedStock: true });
  const left = () => records.list('stocks', owner, { itemId: item.id }).reduce((sum, one) => sum + one.quantity, 0);
  records.insert('stocks', owner, { ...place, itemId: item.id, quantity: 10 });
  const rice = (quantity: number) => [line(5, { itemId: item.id, quantity })];
  const draft = await create(rice(2), { invoiceStatus: 'draft' });
  expect(left()).toBe(10);
  await ask('PUT', `${draft.id}/status`, { invoiceStatus: 'open' });
  expect(left()).toBe(8);
  // Only the third unit leaves now, as two are gone already: 8 - 1 = 7.
  await ask('PUT', `${draft.id}`, { items: rice(3), invoiceStatus: 'open' });
  expect(left()).toBe(7);
  const other = await create(rice(1));
  // The unit of the other invoice left when that was issued. Merging moves it over without taking
  // it again, so 6 stays.
  await ask('POST', `${draft.id}/merge`, { invoiceIds: [other.id] });
  expect(left()).toBe(6);
  // All four units come back, the three of the draft and the one it took over.
  await ask('PUT', `${draft.id}/status`, { invoiceStatus: 'canceled' });
  expect(left()).toBe(10);
});
