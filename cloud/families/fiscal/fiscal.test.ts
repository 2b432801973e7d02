/*
 * Runs sales, refunds, voids and bookings through a test REST interface and compares what is then
 * on record for the Spanish and the Dominican tax office. `open` prepares a fresh store, a member
 * and a practice office for one country, and the helpers below read these shared variables when
 * called, so it has to come first. Records are written while requests are handled; they reach the
 * office when `send` makes the outbox due and has `FiscalPost` look at it. Spanish results are
 * mostly read per order with `chainOf`, Dominican ones from `ecf-documents`.
 */
import { addDays, setHours } from 'date-fns';
import { roundToTwoDecimals } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { readTable } from '../../readTable';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { PracticeTaxOffice } from '../../simulator/PracticeTaxOffice';
import { practiceCertificate } from '../../simulator/practiceCertificate';
import { openPractice } from './document';
import { inSantoDomingo, takeTaxNumber } from './ranges';
import { FiscalPost } from './sending';
import { dayInSpain } from './verifactu';

/**
 * Shared by the helpers and set anew in each test. Two tests fill `rest` and `elena` themselves
 * instead of calling `open`; they leave `office` as it was, so `send` is not for them.
 */
let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let office: PracticeTaxOffice;

async function open(country: 'es' | 'do') {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const { records, owner, cafe } = rest;
  // The detail is spread first because the update hands over a whole `businessDetail`; without
  // that the address would be missing from it.
  records.update(cafe, {
    businessDetail: { ...cafe.businessDetail, taxId: country === 'es' ? 'B00000000' : '130000001' },
  });
  openPractice(records, owner, country);
  // The office works on the records of this very store, so it has to be made again whenever `rest`
  // is.
  office = new PracticeTaxOffice(records);
}
// Each test has a store of its own, which is why the numbers expected below start from 1 every
// time.
afterEach(() => rest.store.close());

/**
 * Taking off 31 days leads into an earlier calendar month from any date: from the 31st it is the
 * last day of the month before. It is worked out once, when the module loads.
 */
const lastMonth = addDays(new Date(), -31).toISOString();
/**
 * Each product gets a reference of its own by its place, so that the same name given twice makes
 * two lines, as with the two lattes in `takeOneOff`.
 */
const saleOf = (...names: string[]) => ({
  businessId: rest.cafe.id,
  orderStatus: 'completed',
  products: names.map((name, at) => ({ ...rest.itemOf(name), orderReference: `line ${at}` })),
});
const place = (...names: string[]) => rest.ask(elena, 'POST', 'v1/users/me/orders', saleOf(...names));
/**
 * Takes nothing but `id` and `total` from the row, so a test pays a part by passing an object with
 * a smaller total. The tender is exactly that amount, without change or tip.
 */
const pay = ({ id, total }: Row) =>
  rest.ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
/**
 * The Spanish records of one order alone. Those of several orders have to be put together and
 * sorted by `chainPosition` to see the chain as it was written.
 */
const chainOf = async ({ id }: Row): Promise<Row[]> =>
  (await rest.ask(elena, 'GET', `v1/${rest.owner}/verifactu/order-records?orderId=${id}`)).records;

/** As if all waiting were over. */
async function send() {
  // Entries wait for their `dueAt`; a day long past makes them due at once, also those put off
  // after a failed attempt.
  for (const entry of rest.records.list('tax-outbox')) rest.records.update(entry, { dueAt: '2020-01-01' });
  // The post is made anew for each round while `office` stays, so a mood that a test has set holds
  // for the sending.
  await new FiscalPost(rest.tools, office).look();
}

test('what was sold, given back and called off adds a link each, and the office takes the chain', async () => {
  await open('es');
  const orders = [await place('Latte'), await place('Cold Brew')];
  // Both are paid at the same time on purpose of the check below: the two tickets must still get
  // numbers and places in the chain that follow each other.
  const [first, second] = await Promise.all(orders.map(pay));
  const [{ id: refunded }] = first.transactions;
  const [{ id: voided }] = second.transactions;
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${refunded}/refund`, { amount: 2 });
  // A void differs from a refund on record: it writes a cancellation with the ticket's own number
  // and a total of 0, whereas money given back takes a number from the R series and a negative
  // total.
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${voided}/void`);
  // After the void the order is open again. Paying it is a new sale with a new number, T-000003,
  // since T-000002 has been called off.
  await pay(second);

  const told = [...(await chainOf(first)), ...(await chainOf(second))];
  // `chainOf` answers order by order; sorting by position restores the sequence across both, in
  // which the refund of the first order stands between records of the second.
  told.sort((one, other) => one.chainPosition - other.chainPosition);
  expect(
    told.map(({ sourceKind, invoiceNumber, invoiceType, total }) => [sourceKind, invoiceNumber, invoiceType, total]),
  ).toEqual([
    ['order', 'T-000001', 'F2', 5.4],
    ['order', 'T-000002', 'F2', 5.13],
    ['refund', 'R-000001', 'R5', -2],
    ['cancellation', 'T-000002', 'F2', 0],
    ['order', 'T-000003', 'F2', 5.13],
  ]);
  // A latte is 5 net, and 8 % of that is 0.4, which makes the 5.4 of the ticket.
  expect(told[0].rates).toEqual([{ rate: 0.08, net: 5, tax: 0.4 }]);
  await send();
  expect((await chainOf(second)).map(({ state }) => state)).toEqual(['accepted', 'accepted', 'accepted']);
  // The search takes a number in small letters as well, and a refund's number leads to the order
  // whose money went back.
  const find = (number: string) => rest.ask(elena, 'GET', `v1/${rest.owner}/orders?search=${number}`);
  expect(await find('t-000003')).toMatchObject({ orders: [{ id: second.id }] });
  expect(await find('R-000001')).toMatchObject({ orders: [{ id: first.id }] });
});

test('what was ordered last month is sold on the day on which it is paid', async () => {
  await open('es');
  const order = await place('Latte');
  // Only the order is moved back, before it is paid. If the record took its day from the order,
  // the sale would fall into a month that may have been reported already.
  rest.records.update(rest.records.get('orders', order.id)!, { createdAt: lastMonth });
  const { transactions } = await pay(order);
  expect(await chainOf(order)).toMatchObject([{ day: dayInSpain(new Date()), issueDate: transactions[0].createdAt }]);
});

/** Two share two lattes; one has her money back in the end and takes none. Then the other does, too. */
async function takeOneOff() {
  const { ask, owner } = rest;
  const open = { ...saleOf('Latte', 'Latte'), orderStatus: 'in-progress' };
  const { id, total } = await ask(elena, 'POST', 'v1/users/me/orders', open);
  // The total is 10.8, so each pays 5.4. The answer to the second payment lists both transactions,
  // in the order in which they were made.
  const half = { id, total: total / 2 } as Row;
  await pay(half);
  const { transactions } = await pay(half);
  const [first, second] = transactions.map((one: Row) => one.id);
  await ask(elena, 'POST', `v1/${owner}/transactions/${second}/void`);
  // The order is read again after the void, because the whole of it is sent back with the change
  // and should be what it is by then.
  const order = await ask(elena, 'GET', `v1/users/me/orders/${id}`);
  // With one latte less the order costs 5.4, which the first payment covers by itself. That
  // settles it without a further payment.
  await ask(elena, 'PUT', `v1/users/me/orders/${id}`, { ...order, products: order.products.slice(1) });
  return { id, first };
}

test('whoever has a payment undone and takes less has a new ticket for that, which her receipt then names', async () => {
  await open('es');
  const { id, first } = await takeOneOff();
  const told = async () => (await chainOf({ id })).map(one => [one.sourceKind, one.invoiceNumber, one.total, one.tax]);
  // The two halves make one ticket of 10.8, not two of 5.4. It goes back as a whole, with its tax
  // of 0.8, and a new ticket says what is left: 10.8 - 10.8 + 5.4 = 5.4.
  const cheaper = [
    ['order', 'T-000001', 10.8, 0.8],
    ['refund', 'R-000001', -10.8, -0.8],
    ['order', 'T-000002', 5.4, 0.4],
  ];
  expect(await told()).toEqual(cheaper);
  // The last payment is undone now. What is called off must be T-000002, the ticket that stands,
  // and not T-000001, which has been given back already.
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${first}/void`);
  expect(await told()).toEqual([...cheaper, ['cancellation', 'T-000002', 0, 0]]);
});

/**
 * Two equal visits a week ahead, at 11 and 13 with the same professional, and goods if there are
 * any. Without goods half of the total is the price of one visit, on which several tests rely.
 */
const bookTwo = (...goods: string[]) =>
  rest.ask(elena, 'POST', 'v1/users/me/orders', {
    products: goods.map(name => rest.itemOf(name)),
    ...{ businessId: rest.cafe.id, orderStatus: 'in-progress', behavior: 'appointment', type: 'local' },
    services: [11, 13].map(hour => ({
      ...{ reference: `at ${hour}`, professionalUserId: rest.member('Aisha').id },
      serviceItems: [rest.itemOf('Coffee Tasting')],
      reservationDate: setHours(addDays(new Date(), 7), hour).toISOString(),
    })),
  });
/**
 * Cancels the visit by its own id. It needs a row that still has `services`, and it moves no
 * money: what was paid too much has to be refunded by a step of its own.
 */
const callOffFirst = ({ services }: Row) => rest.ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/canceled`);

test.each([
  ['before', 0],
  ['after', 1],
])('whoever has money back %s her appointment is called off leaves the sale to the others on record', async (_, at) => {
  await open('es');
  const order = await bookTwo();
  const half = { id: order.id, total: order.total / 2 };
  const { transactions } = await pay(half);
  // No amount is given, so the whole payment goes back, here half of the order.
  const refund = () => rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${transactions[0].id}/refund`);
  const callOff = () => callOffFirst(order);
  // `at` turns the two steps around. They have to be awaited one by one, as their order is what is
  // tested.
  for (const step of at ? [callOff, refund] : [refund, callOff]) await step();
  await pay(half);
  const told = (await chainOf(order)).map(({ total }) => total);
  // One visit is left and paid for, so the records must add up to its price in both cases. How
  // many records lead there is not fixed here.
  expect(told.reduce((sum, total) => sum + total, 0)).toBe(half.total);
});

test.each([0.75, 1])(
  'what was paid for a visit stays on record until it has gone back: %s of the order',
  async part => {
    await open('es');
    const order = await bookTwo();
    // With two equal visits at 50 each, 0.75 pays 75 and 1 pays 100. Once one is called off the
    // order costs 50, so 25 or 50 is overpaid.
    const paid = order.total * part;
    await pay({ id: order.id, total: paid } as Row);
    await callOffFirst(order);
    const { overpaid, moneyBack } = await rest.ask(elena, 'GET', `v1/users/me/orders/${order.id}`);
    const refund = `v1/${rest.owner}/transactions/${moneyBack.transactionId}/refund`;
    await rest.ask(elena, 'POST', refund, { amount: overpaid });
    // The ticket says what was paid, not the lower price after the visit was called off. The
    // difference leaves the record only with the refund: 75 - 25 or 100 - 50, both 50.
    expect((await chainOf(order)).map(({ total }) => total)).toEqual([paid, -overpaid]);
  },
);

test('whoever has money back for a visit without tax leaves the tax of what she keeps on record', async () => {
  await open('es');
  // The mug bears tax and the visits bear none, so a refund that shared out the order's tax by
  // amount would show at once.
  const order = await bookTwo('Enamel Mug');
  await pay(order);
  await callOffFirst(order);
  const read = () => rest.ask(elena, 'GET', `v1/users/me/orders/${order.id}`);
  const { total, tax, overpaid, moneyBack } = await read();
  // The money goes back in two parts, because each of them has to find out by itself that it
  // belongs to the visit and carries no tax.
  for (const amount of [10, overpaid - 10])
    await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${moneyBack.transactionId}/refund`, { amount });
  // The tax is read after the visit was called off and still equals that of the first ticket. The
  // last total is the second refund with its sign turned: -(overpaid - 10).
  expect((await chainOf(order)).map(one => [one.total, one.tax])).toEqual([
    [order.total, tax],
    [-10, 0],
    [10 - overpaid, 0],
  ]);
  // The refunds change what is paid, not what the order costs: `total` and `tax` stay, and `paid`
  // has come down to `total`.
  expect(await read()).toMatchObject({ total, tax, overpaid: 0, paid: total });
});

test.each([
  ['all of it, where visits bear no tax', 1],
  ['half of it, where all bear one and a cent is left of rounding', 2],
])('whoever has money back before her visit is called off keeps her ticket: %s', async (_, payments) => {
  await open('es');
  const { records, owner, ask } = rest;
  // In the second case all items bear 21 %, contained in their prices, and the mug costs 3.33, so
  // that halves and their taxes do not come out in whole cents.
  if (payments === 2) {
    const { id } = records.insert('taxes', owner, { name: 'IVA', rate: 0.21, enabled: true });
    for (const item of records.list('items', owner)) records.update(item, { itemTaxIds: [id] });
    records.update(records.list('items', owner, { name: 'Enamel Mug' })[0], { price: 3.33 });
    for (const options of records.list('entity-options', owner)) records.update(options, { taxSaleIncluded: true });
  }
  const order = await bookTwo('Enamel Mug', 'Latte');
  const first = roundToTwoDecimals(order.total / payments);
  const { transactions } = await pay({ id: order.id, total: first } as Row);
  // The second payment is what the first leaves, not another rounded half, so that both add up to
  // the total to the cent. With a single payment nothing is left and this is skipped.
  if (first < order.total) await pay({ id: order.id, total: roundToTwoDecimals(order.total - first) } as Row);
  await ask(elena, 'POST', `v1/${owner}/transactions/${transactions[0].id}/refund`);
  await callOffFirst(order);
  // The refund has been told by the time the visit is called off. Calling it off must add neither
  // a cancellation nor a new ticket over a cent of difference.
  expect((await chainOf(order)).map(({ sourceKind }) => sourceKind)).toEqual(['order', 'refund']);
});

test.each(['es', 'do'] as const)(
  'goods with tax that she takes in place of a visit without are told with their tax: %s',
  async country => {
    await open(country);
    if (country === 'do') {
      // Electronic receipts need the certificate and a range for each kind: 32 for the sale and 34
      // for the credit note.
      await upload('true');
      for (const type of ['do-32', 'do-34']) await grant(type, 1);
    }
    const { ask, owner, records, itemOf } = rest;
    const { id, services, total } = await bookTwo();
    const { transactions } = await pay({ id, total } as Row);
    // Order and payment are both moved back after the first record was written, so a later record
    // that took its day from either of them would carry an earlier one.
    records.update(records.get('orders', id)!, { createdAt: lastMonth });
    records.update(records.get('transactions', transactions[0].id)!, { createdAt: lastMonth });
    await callOffFirst({ id, services } as Row);
    const read = () => ask(elena, 'GET', `v1/users/me/orders/${id}`);
    const products = [{ ...itemOf('Enamel Mug'), orderReference: 'mug' }];
    // The order is sent back whole with a mug added. It is cheaper than the visit that was called
    // off, so a part of the payment is still to go back.
    await ask(elena, 'PUT', `v1/users/me/orders/${id}`, { ...(await read()), products });
    const { moneyBack, overpaid } = await read();
    await ask(elena, 'POST', `v1/${owner}/transactions/${moneyBack.transactionId}/refund`, { amount: overpaid });
    const left = await read();
    const told = country === 'es' ? await chainOf({ id } as Row) : records.list('ecf-documents', owner);
    // Dominican credit notes have positive amounts and are told by their type, so they are
    // subtracted here. Spanish refunds are negative already and are added as they are.
    const signOf = ({ type }: Row) => (type === 'do-34' ? -1 : 1);
    const sum = (field: string) => sumOf(told, one => signOf(one) * one[field]);
    // Without this the comparison of the taxes would also hold if both were 0, and would say
    // nothing about the mug.
    expect(left.tax).toBeGreaterThan(0);
    expect([sum('total'), sum('tax')]).toEqual([left.total, left.tax]);
    // None of it is added to the month in which she paid.
    expect(new Set(told.map(({ day }: Row) => day)).size).toBe(1);
  },
);

test.each([
  ['before', 0],
  ['after', 1],
])('whoever brings goods back %s her visit is called off has the money for both', async (_, at) => {
  await open('es');
  const { ask, owner } = rest;
  const order = await bookTwo('Enamel Mug');
  await pay(order);
  await ask(elena, 'PUT', `v1/users/me/orders/${order.id}/complete`);
  // Goods come back in two steps: the return is written down first, and the money for it is handed
  // out with the second request.
  const bringBack = async () => {
    const items = [{ productId: order.products[0].id, quantity: 1, inventoryType: 'return' }];
    const address = `v1/${owner}/order-refunds`;
    const refund = await ask(elena, 'POST', `${address}?orderId=${order.id}`, { items, serviceItems: [] });
    await ask(elena, 'POST', `${address}/${refund.id}/cash`);
  };
  const callOff = () => callOffFirst(order);
  for (const step of at ? [callOff, bringBack] : [bringBack, callOff]) await step();
  const { overpaid, moneyBack } = await ask(elena, 'GET', `v1/users/me/orders/${order.id}`);
  // What the goods cost has gone back with them, so only the visit is overpaid, whichever came
  // first. Counting the goods twice or not at all would show here.
  expect(overpaid).toBe(order.services[0].total);
  await ask(elena, 'POST', `v1/${owner}/transactions/${moneyBack.transactionId}/refund`, { amount: overpaid });
  expect(await ask(elena, 'GET', `v1/users/me/orders/${order.id}`)).toMatchObject({ overpaid: 0 });
  // Mug and first visit are both gone from the sum; the second visit is all that remains sold.
  expect(sumOf(await chainOf(order), one => one.total)).toBe(order.services[1].total);
});

test.each([
  ['all of a payment goes back', false],
  ['somebody had begun to pay for it on a bill of her own, with a tip', true],
])('once the money for a visit has gone back, the office knows of what is left: %s', async (_, isShared) => {
  await open('es');
  const order = await bookTwo('Enamel Mug');
  const { id, total, products, services } = order;
  const [first, second] = services;
  const split = {
    orderId: id,
    bills: [first, second].map(one => ({ products: one === first ? [] : products, services: [one] })),
  };
  const { bills } = isShared ? await rest.ask(elena, 'POST', 'v1/users/me/orders/split-payment', split) : { bills: [] };
  const payPart = (amount: number, tip: number, paymentBillId?: number) => {
    // The tender covers amount and tip together, while the tip is also named apart, so that it
    // does not count towards the price.
    const money = { tenders: [{ type: 'cash', amount: amount + tip }], tips: [{ amount: tip }], paymentBillId };
    return rest.ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, money);
  };
  // All but the first visit is paid first, in one payment. Without a split there are no bills, and
  // the bill's id stays undefined.
  await payPart(total - first.total, 0, bills[1]?.id);
  // On a shared bill 10 of the visit's price stay unpaid and 5 are added as a tip; otherwise the
  // second payment is exactly the price of the visit.
  await (isShared ? payPart(first.total - 10, 5, bills[0].id) : payPart(first.total, 0));
  await callOffFirst(order);
  const read = () => rest.ask(elena, 'GET', `v1/users/me/orders/${id}`);
  const { transactionId, amount } = (await read()).moneyBack;
  // The amount comes from `moneyBack`, which says both how much to return and from which payment.
  // Afterwards neither an overpayment nor a tip may be left.
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${transactionId}/refund`, { amount });
  const [left, told] = [await read(), await chainOf(order)];
  expect(left).toMatchObject({ overpaid: 0, tip: 0 });
  expect([sumOf(told, one => one.total), sumOf(told, one => one.tax)]).toEqual([left.total, left.tax]);
});

test('the book of issued invoices tells goods by their rates, and ends on its day what was called off', async () => {
  await open('es');
  const { ask, owner, records, store } = rest;
  // A minute on either side of now, so that all that the test writes falls into the period.
  const [dateFrom, dateTo] = [-1, 1].map(minutes => new Date(Date.now() + minutes * 60_000).toISOString());
  const days = new URLSearchParams({ dateFrom, dateTo });
  const [account] = records.list('tax-accounts', owner);
  // Without an active registration the report is refused with 409. The latte paid in the meantime
  // gets no record, and the book mentions it in a last line instead.
  records.update(account, { activationStatus: 'none' });
  const early = ask(elena, 'GET', `v1/${owner}/reports/generate?${days}&reportType=issued`);
  await expect(early).rejects.toThrow('409');
  await pay(await place('Latte'));
  records.update(account, { activationStatus: 'active' });
  // Of which 8 % are no whole cents.
  records.update(records.list('items', owner, { name: 'Latte' })[0], { price: 4.3 });
  // What was free is no line of its own.
  records.update(records.list('items', owner, { name: 'Butter Croissant' })[0], { price: 0 });
  const first = await pay(await place('Latte', 'Enamel Mug', 'Butter Croissant'));
  const ana = records.insert('customers', owner, { fullName: 'Ana', taxId: '12345678Z' });
  const hers = await place('Latte');
  // The customer is set before paying, so her number and name are on the record and in the book.
  records.update(records.get('orders', hers.id)!, { requestCustomerId: ana.id });
  const second = await pay(hers);
  const mug = first.products.find(({ name }: Row) => name === 'Enamel Mug');
  const items = [{ productId: mug.id, quantity: 1, inventoryType: 'return' }];
  const refund = await ask(elena, 'POST', `v1/${owner}/order-refunds?orderId=${first.id}`, { items, serviceItems: [] });
  await ask(elena, 'POST', `v1/${owner}/order-refunds/${refund.id}/cash`);
  await ask(elena, 'POST', `v1/${owner}/transactions/${second.transactions[0].id}/void`);
  // Her friend pays for it.
  const { id: friend } = await place('Cold Brew');
  // The voided order is merged into another one. Its ticket and the cancellation must keep their
  // rows in the book all the same.
  await ask(elena, 'POST', `v1/users/me/orders/${friend}/merge`, { orderIds: [second.id] });
  const taxDetails = records.list('taxes', owner, { rate: 0.08 }).slice(0, 1);
  // The tax is contained in the 5: 5 / 1.08 is 4.63 net, which leaves 0.37.
  const work = [{ title: 'Work', quantity: 1, amount: 5, taxIncluded: true, taxDetails }];
  const bill = await ask(elena, 'POST', `v1/${owner}/invoices`, { requestCustomerId: ana.id, items: work });
  const { sequence } = await ask(elena, 'PUT', `v1/${owner}/invoices/${bill.id}/status`, { invoiceStatus: 'open' });

  const { resourceUrl } = await ask(elena, 'GET', `v1/${owner}/reports/generate?${days}&reportType=issued`);
  const code = resourceUrl.split('/').at(-1);
  // The last part of the address is the code under which the file is stored; its body is read
  // straight from the table.
  const lines = readTable(store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(code) as Buffer);
  // Two tickets, a refund, a cancellation and an invoice; the sale from before the registration is
  // not among them.
  expect(records.list('verifactu-records')).toHaveLength(5);
  // `pop` also takes the closing remark off, so that only the heading has to be skipped in the
  // comparison that follows.
  expect(lines.pop()).toEqual([expect.stringContaining('before the shop was registered')]);
  // The first and the third cell of a row are left out. Rows without a buyer are two cells
  // shorter. T-000001 has a row for each rate, and the cancelled T-000002 comes again with its
  // amounts negated, although its record has a total of 0.
  expect(lines.slice(1).map(line => [line[1], ...line.slice(3)])).toEqual([
    ['T-000001', 8, 4.3, 0.34, 4.64],
    ['T-000001', 5.5, 16, 0.88, 16.88],
    ['T-000002', '12345678Z', 'Ana', 8, 4.3, 0.34, 4.64],
    ['R-000001', 5.5, -16, -0.88, -16.88],
    ['T-000002', '12345678Z', 'Ana', 8, -4.3, -0.34, -4.64],
    [sequence, '12345678Z', 'Ana', 8, 4.63, 0.37, 5],
  ]);
});

async function readPaper(report: string) {
  const { resourceUrl } = await rest.ask(elena, 'POST', `v1/${rest.owner}/reports/${report}`);
  const code = resourceUrl.split('/').at(-1);
  // The stored bytes are turned into text as they are, so the tests can look for words and drawing
  // operators in the page.
  return String(rest.store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(code));
}

test('a document for the customer has the code of her sale, and says who sells to whom', async () => {
  await open('es');
  const { records, owner } = rest;
  const [account] = records.list('tax-accounts', owner);
  // This number differs from that of the business, so the checks show that the seller is named as
  // in the tax account.
  records.update(account, { taxId: '89890001K' });
  const ana = records.insert('customers', owner, { fullName: 'Ana', taxId: '12345678Z' });
  records.insert('customer-addresses', owner, { customerId: ana.id, firstLine: 'Calle Mayor 1', city: 'Madrid' });
  const latte = await place('Latte');
  records.update(records.get('orders', latte.id)!, { requestCustomerId: ana.id });
  const { id, reference } = await pay(latte);
  // Asked without a member, as by a customer who has nothing but the reference of her order.
  const shared = await rest.ask(null, 'GET', `v1/public/orders/quick-look?orderCode=${reference}`);
  expect(shared.ownInvoice).toMatchObject({ invoiceNumber: 'T-000001', taxId: '89890001K' });
  expect(shared.ownInvoice.qrUrl).toContain('T-000001');
  // The parts must come in this order. Each `re` is a rectangle of the drawn code, and at least
  // 500 of them have to follow its caption directly; the `s` flag lets the gaps span lines.
  expect(await readPaper(`order-invoice?orderId=${id}`)).toMatch(
    /QR tributario:\) Tj ET\n([\d. ]+ re\n){500,}.*VERI\*FACTU.*Invoice T-000001.*PRACTICE.*89890001K.*12345678Z.*Calle Mayor 1.*Latte/s,
  );
});

test('what did not reach the office, or whose answer was lost, is sent again as it was', async () => {
  await open('es');
  const order = await pay(await place('Latte'));
  // Read before anything is sent, to have the record as it was first written.
  const [written] = await chainOf(order);
  // Two rounds fail, once because the office is closed and once because its answer is lost. `send`
  // makes the entry due again each time, so the third round can succeed.
  for (const mood of ['closed', 'lost-answers', 'open'] as const) {
    office.mood = mood;
    await send();
  }
  // Only attempts, state and the time of change may differ. All other fields are compared with the
  // first reading, since a record that is sent again must not be written anew.
  const [{ attempts, state, updatedAt, ...record }, ...more] = await chainOf(order);
  expect(written).toMatchObject(record);
  expect([state, more.length, attempts.map((one: Row) => one.transportState)]).toEqual([
    'accepted',
    0,
    ['failed', 'failed', 'answered'],
  ]);
});

test('a buyer whom the office does not know is put right with a record more, under the same number', async () => {
  await open('es');
  const { records, owner, ask, cafe } = rest;
  // The last character of such a number is a check letter that follows from the digits: 12345678
  // leaves 14 when divided by 23, which stands for Z. With an A it is refused.
  const [wrong, right] = ['12345678A', '12345678Z'].map(taxId =>
    records.insert('customers', owner, { fullName: 'Ana', taxId }),
  );
  const order = await ask(elena, 'POST', 'v1/users/me/orders', { ...saleOf('Latte'), requestCustomerId: wrong.id });
  await pay(order);
  await send();
  // A function, because the list is asked for twice: with the refused record, and empty after the
  // correction was accepted.
  const attention = async () =>
    (await ask(elena, 'GET', `v1/businesses/${cafe.id}/verifactu/attention-records`)).records;
  const [refused] = await attention();
  expect(refused).toMatchObject({ state: 'rejected', subsanacionReasons: ['customer'], invoiceType: 'F1' });
  expect(records.list('messages', `users/${elena.id}`)).toMatchObject([
    { type: 'order', entityId: order.id, title: 'The tax office has refused T-000001' },
  ]);
  const address = `v1/businesses/${cafe.id}/verifactu/records/${refused.id}/subsanacion`;
  await ask(elena, 'POST', address, { kind: 'customer', customerId: right.id });
  await send();
  // The refused record stays in the chain and the correction follows it, so the second one is
  // looked at here.
  const [, corrected] = await chainOf(order);
  expect(corrected).toMatchObject({
    sourceKind: 'correction',
    state: 'accepted',
    invoiceNumber: refused.invoiceNumber,
  });
  expect(await attention()).toEqual([]);
});

test('a customer who asks for an invoice after paying gets one in place of her ticket, and gives back on that', async () => {
  await open('es');
  const { ask, cafe, owner, records } = rest;
  const { id, total, transactions } = await pay(await place('Latte', 'Cold Brew'));
  const giveBack = (way: string, body = {}) =>
    ask(elena, 'POST', `v1/${owner}/transactions/${transactions[0].id}/${way}`, body);
  // Given back while there is only a ticket, hence an R5. The invoice that comes later is for what
  // is left: 10.53 - 2 = 8.53.
  await giveBack('refund', { amount: 2 });
  const [ticket] = await chainOf({ id });
  expect(ticket.subsanacionReasons).toEqual(['customer']);
  const name = (taxId: string | null) => {
    const { id: customerId } = records.insert('customers', owner, { fullName: 'Ana', taxId });
    const address = `v1/businesses/${cafe.id}/verifactu/records/${ticket.id}/subsanacion`;
    // `send` answers with the status, where `ask` would throw on a refusal.
    return rest.send(elena, 'POST', address, { kind: 'customer', customerId });
  };
  // Refused without a tax number, granted with one, and refused again, as the ticket has its
  // invoice by then. The answers depend on each other, so the calls run one after another.
  const answers = [await name(null), await name('12345678Z'), await name('12345678Z')];
  expect(answers.map(({ status }) => status)).toEqual([409, 200, 409]);
  expect(await readPaper(`order-invoice?orderId=${id}`)).toMatch(/Invoice S-000001.*12345678Z/s);
  await giveBack('refund', { amount: 1 });
  // Without an amount it is the rest, 10.53 - 3 = 7.53. Both later refunds refer to the invoice
  // and are therefore R1, not R5.
  await giveBack('refund');

  const told = await chainOf({ id });
  expect(told.map(one => [one.invoiceNumber, one.invoiceType, one.total, one.subsanacionReasons])).toEqual([
    ['T-000001', 'F2', total, []],
    ['R-000001', 'R5', -2, []],
    ['S-000001', 'F3', Number((total - 2).toFixed(2)), []],
    ['R-000002', 'R1', -1, []],
    ['R-000003', 'R1', -(total - 3).toFixed(2), []],
  ]);
});

test('whoever sells in her own name is proposed under it, and receipts name her once she is registered', async () => {
  // `open` is not used, since it would set up the practice account, while here the registration
  // itself is followed from its start. That is why the country is set by hand below.
  rest = await openTestRest();
  elena = rest.member('Elena');
  const { ask, cafe, owner, records } = rest;
  const taxId = '50123456Q';
  const address = { ...cafe.businessDetail.address, country: { id: 1, isoCode2: 'es' } };
  const setTaxId = (number: string) =>
    records.update(records.get('businesses', cafe.id)!, { businessDetail: { address, taxId: number } });
  const proposed = async () => (await ask(elena, 'GET', `v1/${owner}/lite-verifactu/state`)).legalName;
  // With a company's number the name of the business is proposed, with a person's number the name
  // of the member.
  setTaxId('B12345674');
  expect(await proposed()).toBe(cafe.name);
  setTaxId(taxId);
  const legalName = await proposed();
  expect(legalName).toBe(`${elena.firstName} ${elena.lastName}`);
  await ask(elena, 'PUT', `v1/${owner}/lite-verifactu/fiscal`, { verifactuMode: 'tandrel', taxId, legalName });
  // The business gets another number than the one registered, so that it can be seen which of them
  // a receipt names.
  setTaxId('B12345674');
  const onReceipts = () => ask(elena, 'GET', `v1/${owner}/tax-detail`);
  expect(await onReceipts()).toEqual({ taxId: 'B12345674' });
  const [account] = records.list('tax-accounts', owner as never);
  // Until the account is active, receipts keep to the number of the business and give no legal
  // name; the fiscal details alone do not change that.
  records.update(account, { activationStatus: 'active' });
  expect(await onReceipts()).toEqual({ taxId, legalName });
});

test('an invoice is registered under its own number when it is issued, and called off with it', async () => {
  await open('es');
  const { ask, owner, records } = rest;
  const customer = records.insert('customers', owner, { fullName: 'Ana', taxId: '12345678Z' });
  const items = [{ title: 'Work', quantity: 1, amount: 100, taxDetails: [] }];
  const path = `v1/${owner}/invoices`;
  const draft = await ask(elena, 'POST', path, { requestCustomerId: customer.id, items });
  const issued = await ask(elena, 'PUT', `${path}/${draft.id}/status`, { invoiceStatus: 'open' });
  // The paper is read while the invoice is open, before the next step calls it off.
  expect(await readPaper(`invoice-invoice?invoiceId=${draft.id}`)).toMatch(/QR tributario:.*VERI\*FACTU.*Work/s);
  await ask(elena, 'PUT', `${path}/${draft.id}/status`, { invoiceStatus: 'canceled' });
  const told = await ask(elena, 'GET', `v1/${owner}/verifactu/invoice-records?invoiceId=${draft.id}`);
  // The list has to have exactly these two: the draft left no record, and both carry the invoice's
  // own number instead of one from the T series.
  expect(told.records).toMatchObject([
    { id: issued.verifactuRecordId, invoiceNumber: issued.sequence, invoiceType: 'F1', total: 100 },
    { sourceKind: 'cancellation', invoiceNumber: issued.sequence },
  ]);
});

/** A customer without a tax number, who buys on credit. */
function openCredit() {
  // Reads `rest` when called, so it belongs after `open`. The functions that it returns share one
  // customer, and a test may give her a tax number between two purchases.
  const { ask, owner, records } = rest;
  const profile = records.insert('credit-profiles', owner, { name: 'Firms', active: true, limitAmount: 100 });
  const customer = records.insert('customers', owner, { fullName: 'Ana', creditProfileId: profile.id });
  return {
    customer,
    buy: async (name: string) => {
      const order = await ask(elena, 'POST', 'v1/users/me/orders', { ...saleOf(name), requestCustomerId: customer.id });
      const onCredit = { amount: order.total, creditProfileId: profile.id };
      return ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-client-credit`, onCredit);
    },
    invoiceNow: () => ask(elena, 'POST', `v1/${owner}/collections/invoice-now`, { customerId: customer.id }),
    // All records of the owner in the order in which they were written, not those of one order,
    // because an invoice here stands for several.
    told: () => records.list('verifactu-records', owner).map(one => [one.invoiceNumber, one.invoiceType, one.total]),
  };
}

test('an invoice takes the place of the tickets that its customer got without a tax number, until it is called off', async () => {
  await open('es');
  const { ask, owner, records } = rest;
  const { customer, buy, invoiceNow, told } = openCredit();
  const giveBack = ({ transactions: [{ id }] }: Row, way: string, body = {}) =>
    ask(elena, 'POST', `v1/${owner}/transactions/${id}/${way}`, body);
  // Bought one after the other, so that the latte is T-000001 and the brew T-000002.
  const [latte, brew] = [await buy('Latte'), await buy('Cold Brew')];
  await giveBack(latte, 'refund', { amount: 2 });
  // From here on her purchases are invoices by themselves, so the next latte is an F1. The two
  // earlier tickets remain without a buyer until the invoice replaces them.
  records.update(customer, { taxId: '12345678Z' });
  const named = await buy('Latte');
  const invoice = await invoiceNow();
  // Latte and brew now belong to the invoice, so what goes back on them is an R1. This holds for
  // the void as well, which writes a refund of the whole instead of cancelling a replaced ticket.
  await giveBack(latte, 'refund', { amount: 1 });
  await giveBack(brew, 'void');
  await ask(elena, 'PUT', `v1/${owner}/invoices/${invoice.id}/status`, { invoiceStatus: 'canceled' });

  // The invoice is registered with 5.4 + 5.13 - 2 = 8.53, only what the tickets still stood for.
  // Calling it off adds a record of 0 under the same number.
  expect(told()).toEqual([
    ['T-000001', 'F2', latte.total],
    ['T-000002', 'F2', brew.total],
    ['R-000001', 'R5', -2],
    // She has an invoice for this one already.
    ['T-000003', 'F1', named.total],
    [invoice.sequence, 'F3', 8.53],
    ['R-000002', 'R1', -1],
    ['R-000003', 'R1', -brew.total],
    [invoice.sequence, 'F3', 0],
  ]);
  // To the customer it is an invoice for all three: 8.53 and the 5.4 of the named sale, which is
  // not registered a second time.
  expect(invoice.total).toBe(13.93);
  await send();
  expect(records.list('verifactu-records', owner).every(({ state }) => state === 'accepted')).toBe(true);
});

test('an invoice in place of tickets stays one when its buyer is put right', async () => {
  await open('es');
  const { owner, records, cafe } = rest;
  const { customer, buy, invoiceNow, told } = openCredit();
  const { total } = await buy('Latte');
  records.update(customer, { taxId: '12345678A' });
  const { sequence } = await invoiceNow();
  await send();
  const right = records.insert('customers', owner, { fullName: 'Ana', taxId: '12345678Z' });
  const [ticket, refused] = records.list('verifactu-records', owner);
  const correct = ({ id }: Row) =>
    rest.send(elena, 'POST', `v1/businesses/${cafe.id}/verifactu/records/${id}/subsanacion`, { customerId: right.id });
  // The ticket cannot be corrected any more, as the invoice has taken its place; the refused
  // invoice can. The state was read before, so it is still that of the refusal.
  expect([refused.state, (await correct(ticket)).status, (await correct(refused)).status]).toEqual([
    'rejected',
    409,
    200,
  ]);
  // The correction repeats number, type and total. As an F1 it would no longer say that it
  // replaces the ticket, and the sale would count twice.
  expect(told().slice(1)).toEqual([
    [sequence, 'F3', total],
    [sequence, 'F3', total],
  ]);
});

const sequences = () => `v1/${rest.owner}/tax-receipt-sequences`;
/**
 * `sequence` is the next number, either bare or written out with its prefix. Without
 * `lastSequence` and `expiredAt` the range has no end. The answer carries the status, so a refusal
 * can be checked.
 */
const grant = (
  type: string,
  sequence: number | string,
  lastSequence: number | null = null,
  expiredAt: string | null = null,
) => rest.send(elena, 'PUT', sequences(), { type, sequence, lastSequence, expiredAt });

/**
 * The certificate is made with one fixed password, so the argument alone decides whether it can be
 * opened.
 */
function upload(password: string) {
  const form = new FormData();
  form.set('ecf', 'true');
  form.set('password', password);
  form.set('certificate', new File([new Uint8Array(practiceCertificate('Harbor', 'true'))], 'harbor.p12'));
  return rest.send(elena, 'POST', `v1/${rest.owner}/tax-receipt-certificate`, form);
}

test('with a certificate each sale gets a signed receipt, and what goes back a credit note', async () => {
  await open('do');
  const { ask, owner, records } = rest;
  expect((await upload('wrong')).status).toBe(400);
  // Whoever calls it "true" means the word.
  expect((await upload('true')).status).toBe(200);
  const early = await pay(await place('Latte'));
  expect(early.taxReceiptSequence ?? null).toBeNull();
  await grant('do-32', 'E320000000007');
  await grant('do-34', 1);
  // The sale had no number for want of a range. Granting one makes up for it, so the early order
  // takes 7 and the next sale 8.
  expect(records.get('orders', early.id)).toMatchObject({ taxReceiptSequence: 'E320000000007' });

  const order = await pay(await place('Latte'));
  await ask(elena, 'POST', `v1/${owner}/transactions/${order.transactions[0].id}/refund`, {});
  // Whatever is done with the order later, nothing was sold a second time.
  await ask(elena, 'PUT', `v1/users/me/orders/${order.id}/complete`);
  await send();
  const { documents } = await ask(elena, 'GET', `v1/${owner}/orders/${order.id}/dgii-documents`);
  expect(documents).toMatchObject([
    { encf: 'E320000000008', status: 'accepted', dgiiEnv: 'testecf' },
    { encf: 'E340000000001', status: 'accepted', ncfModificado: 'E320000000008' },
  ]);
  // The code consists of base64 characters, among which `+`, `/` and `=` would change the address,
  // so it is there in its escaped form.
  expect(documents[0].consultaUrl).toContain(`&codigoseguridad=${encodeURIComponent(documents[0].securityCode)}`);
});

test('whoever has a payment undone and takes less gets a new receipt for that, and a credit note for it later', async () => {
  await open('do');
  await upload('true');
  for (const type of ['do-32', 'do-34']) await grant(type, 1);
  const { first } = await takeOneOff();
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${first}/void`);
  const told = rest.records.list('ecf-documents', rest.owner);
  // Credit notes have positive amounts here. The first takes back the whole 10.8 before the new
  // receipt over 5.4, and the second belongs to that new one.
  expect(told.map(one => [one.encf, one.total, one.tax, one.modificationCode])).toEqual([
    ['E320000000001', 10.8, 0.8, null],
    ['E340000000001', 10.8, 0.8, 1],
    ['E320000000002', 5.4, 0.4, null],
    ['E340000000002', 5.4, 0.4, 1],
  ]);
});

test.each([
  ['do-32', 'do-34'],
  ['do-01', 'do-04'],
])('what went back before there was a %s for the sale is told with it, as a %s', async (type, creditNote) => {
  await open('do');
  const { ask, owner, records } = rest;
  const isOnPaper = type === 'do-01';
  // Receipts on paper need the shop's setting, electronic ones the certificate; the rest of the
  // test is the same for both.
  if (isOnPaper) records.update(records.list('entity-options', owner)[0], { taxReceipt: true });
  else await upload('true');
  const { id: requestCustomerId } = records.insert('customers', owner, { fullName: 'Old Port', taxReceiptType: type });
  const sale = await ask(elena, 'POST', 'v1/users/me/orders', { ...saleOf('Latte'), requestCustomerId });
  const { transactions } = await pay(sale);
  await ask(elena, 'POST', `v1/${owner}/transactions/${transactions[0].id}/refund`, { amount: 1 });
  // The credit note's range comes first. When the sale gets its number with the next line, there
  // is already one to take for the euro or peso that went back before.
  await grant(creditNote, 1);
  await grant(type, 1);
  const { documents } = await ask(elena, 'GET', `v1/${owner}/orders/${sale.id}/dgii-documents`);
  expect(documents.at(-1)).toMatchObject({ type: creditNote, total: 1 });
});

test("the month's report on paper keeps what was sold with a visit that was called off, beside its credit note", async () => {
  await open('do');
  const { ask, owner, records, store } = rest;
  for (const type of ['do-01', 'do-04']) await grant(type, 1);
  records.update(records.list('entity-options', owner)[0], { taxReceipt: true });
  const hotel = records.insert('customers', owner, { fullName: 'Hotel', taxReceiptType: 'do-01' });
  const order = await bookTwo();
  // She booked it last month, of which the office has read already.
  records.update(records.get('orders', order.id)!, { requestCustomerId: hotel.id, createdAt: lastMonth });
  const { transactions } = await pay(order);
  await callOffFirst(order);
  const half = order.total / 2;
  await ask(elena, 'POST', `v1/${owner}/transactions/${transactions[0].id}/refund`, { amount: half });
  const day = new Date().toISOString();
  // Both ends are the same moment, so the report has to go by whole days to include what was
  // written just before it.
  const days = new URLSearchParams({ dateFrom: day, dateTo: day, reportType: 'dgii-607' });
  const { resourceUrl } = await ask(elena, 'GET', `v1/${owner}/reports/generate?${days}`);
  const code = resourceUrl.split('/').at(-1);
  const lines = String(store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(code)).split('\r\n');
  // The first and the last piece of the file are dropped. The credit note names the receipt that
  // it changes, and the sale keeps its full amount: subtracting there as well would count the
  // refund twice.
  expect(lines.slice(1, -1).map(line => [2, 3, 7].map(at => line.split('|')[at]))).toEqual([
    ['B0400000001', 'B0100000001', half.toFixed(2)],
    ['B0100000001', '', order.total.toFixed(2)],
  ]);
});

test('an electronic receipt says what was done and what that costs, without what was called off', async () => {
  await open('do');
  await upload('true');
  await grant('do-32', 1);
  const order = await bookTwo();
  await callOffFirst(order);
  // `order.total` is still that of both visits, so half of it is the price of the one that
  // remains.
  await pay({ id: order.id, total: order.total / 2 } as Row);
  const [{ lines }] = rest.records.list('ecf-documents', rest.owner);
  expect(lines).toMatchObject([{ name: 'Coffee Tasting', quantity: 1, amount: order.total / 2, isService: true }]);
});

test('a customer who asks for a receipt in her name after paying gets one, and the other is called off', async () => {
  await open('do');
  const { ask, owner, records } = rest;
  await upload('true');
  for (const type of ['do-31', 'do-32', 'do-34']) await grant(type, 1);
  const order = await pay(await place('Latte'));
  const company = records.insert('customers', owner, {
    fullName: 'Old Port',
    taxId: '130000002',
    taxReceiptType: 'do-01',
  });
  const issue = () =>
    ask(elena, 'PUT', `v1/${owner}/orders/${order.id}/tax-receipt-generate`, { customerId: company.id });
  // Asking again gives the same number and uses up none, so a repeated request does no harm.
  for (const _ of ['first', 'again']) expect(await issue()).toMatchObject({ taxReceiptSequence: 'E310000000001' });
  const { documents } = await ask(elena, 'GET', `v1/${owner}/orders/${order.id}/dgii-documents`);
  // The consumer's receipt is taken back by a credit note before the new one is written; otherwise
  // the sale would be told twice. The paper type of the customer becomes kind 31, as the shop has
  // a certificate.
  expect(documents.map(({ encf }: Row) => encf)).toEqual(['E320000000001', 'E340000000001', 'E310000000001']);
});

test('an invoice for orders that have receipts of their own gets one for the rest alone', async () => {
  await open('do');
  // Renamed because `send` is the function of this module that empties the outbox.
  const { ask, send: sendTo, owner, records } = rest;
  await upload('true');
  for (const type of ['do-31', 'do-32', 'do-34']) await grant(type, 1);
  const profile = records.insert('credit-profiles', owner, { name: 'Firms', active: true, limitAmount: 100 });
  const customer = records.insert('customers', owner, { fullName: 'Old Port', creditProfileId: profile.id });
  const order = await ask(elena, 'POST', 'v1/users/me/orders', { ...saleOf('Latte'), requestCustomerId: customer.id });
  const onCredit = { amount: order.total, creditProfileId: profile.id };
  await ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-client-credit`, onCredit);
  expect(records.get('orders', order.id)).toMatchObject({ taxReceiptSequence: 'E320000000001' });
  const { id } = await ask(elena, 'POST', `v1/${owner}/collections/invoice-now`, { customerId: customer.id });
  const address = `v1/${owner}/invoices/${id}/tax-receipt-generate`;
  // The only order on the invoice has its receipt, so nothing is left to write one for. The
  // refusal must not leave a document behind either.
  expect(await sendTo(elena, 'PUT', address, { customerId: customer.id })).toMatchObject({ status: 409 });
  expect(records.list('ecf-documents', owner)).toHaveLength(1);
  const [payment] = records.list('transactions', null, { orderId: order.id });
  await ask(elena, 'POST', `v1/${owner}/transactions/${payment.id}/void`);
  // The void still finds the order's own receipt and writes its credit note, although the order is
  // on an invoice by now.
  expect(records.list('ecf-documents', owner).map(({ type }) => type)).toEqual(['do-32', 'do-34']);
});

test('an electronic receipt says until when it is to be paid what was sold on credit', async () => {
  await open('do');
  const { ask, owner, records } = rest;
  await upload('true');
  await grant('do-32', 1);
  const profile = records.insert('credit-profiles', owner, { name: 'Firms', active: true, invoiceDueDays: 15 });
  const customer = records.insert('customers', owner, { fullName: 'Old Port', creditProfileId: profile.id });
  await pay(await place('Latte'));
  const order = await ask(elena, 'POST', 'v1/users/me/orders', { ...saleOf('Latte'), requestCustomerId: customer.id });
  const onCredit = { amount: order.total, creditProfileId: profile.id };
  await ask(elena, 'POST', `v1/users/me/orders/${order.id}/pay-client-credit`, onCredit);
  const items = [{ title: 'Catering', quantity: 1, amount: 200, taxDetails: [] }];
  const invoice = { requestCustomerId: customer.id, invoiceStatus: 'open', items, dueDate: '2040-02-28' };
  await ask(elena, 'POST', `v1/${owner}/invoices`, invoice);
  await send();
  // The day is taken from the shop's clock, not from UTC, and turned from `yyyy-mm-dd` into
  // `dd-mm-yyyy`.
  const inTwoWeeks = clockOf(records, owner).dayOf(addDays(new Date(), 15)).slice(0, 10).split('-').reverse().join('-');
  // Takes all from the way of payment to the end of `IdDoc`, so a last day that should not be
  // there would show up for the cash sale.
  const told = records.list('ecf-documents', owner).map(({ xml }) => /<TipoPago>.*(?=<\/IdDoc>)/.exec(xml)?.[0]);
  expect(told).toEqual([
    '<TipoPago>1</TipoPago>',
    `<TipoPago>2</TipoPago><FechaLimitePago>${inTwoWeeks}</FechaLimitePago>`,
    '<TipoPago>2</TipoPago><FechaLimitePago>28-02-2040</FechaLimitePago>',
  ]);
});

test('no number comes twice, and a range holds through its last day in Santo Domingo', async () => {
  await open('do');
  const { records, owner } = rest;
  const today = inSantoDomingo(new Date()).slice(0, 10);
  const take = () => takeTaxNumber(records, owner, 'do-01')?.number ?? null;
  await grant('do-01', 5, 6, today);
  // The range has two numbers and ends today, so both can still be taken, and the third call finds
  // nothing.
  expect([take(), take(), take()]).toEqual(['B0100000005', 'B0100000006', null]);
  const again = await grant('do-01', 6, 9);
  // Number 6 has been used, so a range that starts with it is refused, and the answer names 7, the
  // first that is free.
  expect([again.status, again.text]).toEqual([409, expect.stringContaining('B0100000007')]);
  // The prefix has to fit the type: B02 is not a number for `do-01`.
  expect((await grant('do-01', 'B0200000007')).status).toBe(400);
  await grant('do-01', 7, null, '2020-01-01');
  // The numbers from 7 on are unused, yet their last day is long past, so none is given out.
  expect(take()).toBeNull();
});

test('a shop that is not marked for practice is told that no office is connected', async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const order = await pay(await place('Latte'));
  const customer = rest.records.insert('customers', rest.owner, { fullName: 'Ana', taxReceiptType: 'do-31' });
  const address = `v1/${rest.owner}/orders/${order.id}/tax-receipt-generate`;
  expect((await rest.send(elena, 'PUT', address, { customerId: customer.id })).status).toBe(501);
  // Paying went through as usual, but nothing was queued for an office that is not there.
  expect(rest.records.list('tax-outbox')).toEqual([]);
});
