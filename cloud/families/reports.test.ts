/*
 * Runs the report routes against one test server and reads back the files they store, as PDF text,
 * table cells or lines split at bars. The server and its records are shared by all the tests, so
 * settings changed in one of them stay changed for the next unless they are put back. Helpers go
 * from the resourceUrl in an answer to the stored bytes or the file name.
 */
import { readTable } from '../readTable';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});

/**
 * The last part of the URL is the code under which the file is stored; pluck gives the bare column
 * instead of a row.
 */
const fileOf = ({ resourceUrl }: { resourceUrl: string }) => {
  const code = resourceUrl.split('/').at(-1)!;
  return rest.store.prepare('SELECT body FROM files WHERE code = ?').pluck().get(code) as Buffer;
};
/**
 * Latin-1 makes one character of each byte, so a position in this text is also a byte offset in
 * the PDF. The check of object places below depends on that.
 */
const contentOf = (made: { resourceUrl: string }) => fileOf(made).toString('latin1');

const nameOf = (made: { resourceUrl: string }) => {
  const code = made.resourceUrl.split('/').at(-1)!;
  return rest.records.list('resources', null, { code })[0].originalName;
};

const cellsOf = (made: { resourceUrl: string }) => readTable(fileOf(made));

test('an order becomes a document for its customer, and all orders a table', async () => {
  const { ask, send, records, cafe, owner, member, itemOf } = rest;
  const elena = member('Elena');
  // The name begins like a formula and holds brackets, a semicolon, a carriage return and an
  // accent, which a PDF string or a table could garble.
  const { id: requestCustomerId } = records.insert('customers', owner, { fullName: '=1+1 (Núñez);=2+2\r=3+3' });
  const sale = { businessId: cafe.id, sellerUserId: elena.id, requestCustomerId, products: [itemOf('Latte', 2)] };
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', sale);

  const reports = `v1/businesses/${cafe.id}/reports`;
  const receipt = contentOf(await ask(elena, 'POST', `${reports}/order-receipt?orderId=${id}`));
  // \327 is the octal escape for the multiplication sign, so the line reads "2 × Latte". The s
  // flag lets the dots run across line breaks.
  expect(receipt).toMatch(/^%PDF-1\.4.*\(2 \\327 Latte\).*%%EOF\n$/s);
  // Readers find each object by its place in the file.
  const places = [...receipt.matchAll(/^(\d{10}) 00000 n/gm)].map(([, place]) => Number(place));
  // At each offset in the cross-reference table the number of an object must stand. Objects count
  // from 1, so the third place has to read 3.
  expect(places.map(place => Number.parseInt(receipt.slice(place), 10))).toEqual(places.map((_, at) => at + 1));

  // Less than the order costs, so that something stays owed for the check on the completed order
  // below.
  const [{ id: paymentId }] = (
    await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 5 }] })
  ).transactions;
  const paid = contentOf(await ask(elena, 'POST', `${reports}/transaction-receipt?transactionId=${paymentId}`));
  expect(paid).toContain('$5.00');
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${paymentId}/refund`, { amount: 1 });
  const inSpanish = { 'accept-language': 'es-ES,es;q=0.9' };
  const afterwards = contentOf(await ask(elena, 'POST', `${reports}/order-receipt?orderId=${id}`, {}, inSpanish));
  // The refund stands after the payment, with its own sign, and both under the Spanish word for
  // cash.
  expect(afterwards).toMatch(/Recibo.*Total.*\(Efectivo, .*\(\$5\.00\).*, Efectivo, .*\(-\$1\.00\)/s);

  const table = cellsOf(await ask(elena, 'POST', `${reports}/order?orderStatuses=in-progress`, {}, inSpanish));
  expect(table[0]).toContain('Cliente');
  // The cell has to hold the name exactly as typed, neither run as a formula nor split in two.
  expect(table[1]).toContain('=1+1 (Núñez);=2+2\r=3+3');
  // The table ends with what was paid and what went back: 5 and 1.
  expect(table[1].slice(-2)).toEqual([5, 1]);
  records.update(records.get('orders', id)!, { orderStatus: 'completed' });
  const [, handedOver] = cellsOf(await ask(elena, 'POST', `${reports}/order?orderStatuses=completed`, {}, inSpanish));
  // Handing an order over does not settle it: completed but partly paid still reads as awaiting
  // payment.
  expect(handedOver).toContain('Pendiente de pago');
  const stranger = records.insert('users', 'system', { firstName: 'Rosa', email: 'rosa@mail.example' });
  // Uses send, which gives the status of a refusal. The bound leaves out 400 itself, so a merely
  // malformed request would not pass for a refused stranger.
  expect((await send(stranger, 'POST', `${reports}/order-receipt?orderId=${id}`)).status).toBeGreaterThan(400);
});

test('papers and tables tell the time of the shop, wherever the cloud stands', async () => {
  const { ask, records, cafe, owner, member, itemOf } = rest;
  const elena = member('Elena');
  // The schedule without a userId belongs to the shop and not to a member; one is added if there
  // is none.
  const own = records.list('schedules', owner).find(({ userId }) => !userId);
  const hours = own ?? records.insert('schedules', owner, { userId: null });
  records.update(hours, { timezone: 'Asia/Tokyo' });
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // Tokyo is nine hours ahead of UTC, so 20:15 on 1 July is 05:15 on 2 July there. Both the hour
  // and the day would come out wrong if UTC were used.
  records.update(records.get('orders', id)!, { createdAt: '2026-07-01T20:15:00.000Z' });
  const reports = `v1/businesses/${cafe.id}/reports`;
  const inSpanish = { 'accept-language': 'es' };
  const receipt = contentOf(await ask(elena, 'POST', `${reports}/order-receipt?orderId=${id}`, {}, inSpanish));
  expect(receipt).toContain('2 jul 2026, 05:15');
  const [, ...lines] = cellsOf(await ask(elena, 'POST', `${reports}/order?orderStatuses=in-progress`));
  // In days since 1900.
  expect(lines.map(line => line[1])).toContainEqual(expect.closeTo(46_205 + 5.25 / 24, 4));

  // These ends are midnight on 1 December and the last millisecond of 31 December in Tokyo. Named
  // by UTC days, the file would begin with 30 November.
  const december = 'dateFrom=2026-11-30T15:00:00.000Z&dateTo=2026-12-31T14:59:59.999Z&reportType=payments';
  const made = await ask(elena, 'GET', `${reports}/generate?${december}`, undefined, inSpanish);
  expect(nameOf(made)).toBe('Cobros 2026-12-01 - 2026-12-31.xlsx');
  const christmas = 'startCreatedAt=2026-12-24T15:00:00.000Z&endCreatedAt=2026-12-25T14:59:59.999Z';
  // Both ends fall on 25 December in Tokyo, and a single day is named once. Without a language
  // header the name is English.
  expect(nameOf(await ask(elena, 'POST', `${reports}/order?${christmas}`))).toBe('Orders 2026-12-25.xlsx');
  // The server is shared, and the next test expects times on the clock of the machine that runs
  // it.
  records.update(hours, { timezone: own?.timezone ?? null });
});

test('whoever keeps the books gets tables of some days, and finds them again', async () => {
  const { ask, records, cafe, owner, member, itemOf } = rest;
  const [elena, tom] = ['Elena', 'Tom'].map(member);
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', {
    businessId: cafe.id,
    sellerUserId: elena.id,
    products: [itemOf('Blueberry Muffin', 3)],
  });
  // Two tenders in one payment, to see that they share a line of the table.
  const mixed = [
    { type: 'cash', amount: 1 },
    { type: 'bank-transfer', amount: 2 },
  ];
  await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: mixed });
  await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 4 }] });
  const times = { clockInTime: new Date(), clockOutTime: new Date(), createdAt: new Date() };
  for (const userId of [elena.id, tom.id]) records.insert('shift-records', owner, { userId, ...times });

  // A minute on either side takes in what the test has just made. Payments of earlier tests may
  // fall inside too, so the checks below look at the last lines or at sums.
  const days = `dateFrom=${new Date(Date.now() - 60_000).toISOString()}&dateTo=${new Date(Date.now() + 60_000).toISOString()}`;
  const make = async (who: typeof elena, kind: string) =>
    cellsOf(await ask(who, 'GET', `v1/businesses/${cafe.id}/reports/generate?${days}&reportType=${kind}`));
  expect(await make(elena, 'items')).toContainEqual(['Blueberry Muffin', 3, expect.any(Number)]);
  const payments = (await make(elena, 'payments')).slice(1);
  // The clock of the shop, in days since 1900.
  const clock = (Date.now() - new Date().getTimezoneOffset() * 60_000) / 86_400_000 + 25_569;
  // Lines run from old to new, so the payment of 4 comes last and the mixed one before it. Two
  // digits on the time allow about seven minutes.
  expect(payments.at(-1)).toEqual([
    expect.closeTo(clock, 2),
    'Sale',
    expect.any(String),
    'Cash',
    4,
    0,
    'Elena Ruiz',
    4,
  ]);
  expect(payments.at(-2)?.[3]).toBe('Cash $1.00, Transfer $2.00');
  const [, day] = await make(elena, 'taxes');
  // The line of a day carries the whole day number, without the fraction for the hour.
  expect(day).toEqual([Math.floor(clock), ...[1, 2, 3, 4].map(() => expect.any(Number)), expect.any(Number)]);
  // The day has to add up to the same money as the payments table, taken over every line of it.
  expect(day.at(-1)).toBeCloseTo(payments.reduce((sum, line) => sum + Number(line.at(-1)), 0));
  // A heading and the two shifts inserted above.
  expect(await make(elena, 'hours')).toHaveLength(3);
  // Her colleagues' hours are not hers to see.
  expect((await make(tom, 'hours')).flat()).not.toContain('Elena Ruiz');

  const { reports } = await ask(tom, 'GET', `v1/users/me/reports?businessId=${cafe.id}`);
  // The second member finds the hours table he made himself, and none of those the first one made.
  expect(reports).toEqual([expect.objectContaining({ type: 'hours', resourceUrl: expect.any(String) })]);
  const [membership] = records.list('business-users', owner, { userId: tom.id });
  records.update(membership, { status: 'inactive' });
  // Once the membership is inactive, the list is empty even though the file was made while it was
  // active.
  expect(await ask(tom, 'GET', 'v1/users/me/reports')).toEqual({ reports: [] });
});

test('what was sold at the price for cash counts with that', async () => {
  const { ask, records, owner, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  const [options] = records.list('entity-options', owner);
  // Switched on just while the order is made, so that the order is saved with a cash price.
  records.update(options, { cashDiscount: true });
  await ask(elena, 'PUT', `v1/${owner}/cash-discount-settings`, { rate: 0.04 });
  const order = { businessId: cafe.id, products: [itemOf('Lemon Tart', 3)] };
  const { id, total, cashTotal } = await ask(elena, 'POST', 'v1/users/me/orders', order);
  // Put back before the payment, which therefore has to work from the cash price saved with the
  // order.
  records.update(options, { cashDiscount: options.cashDiscount });
  const payment = { cashDiscount: true, tenders: [{ type: 'cash', amount: cashTotal }] };
  await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, payment);
  const days = `dateFrom=${new Date(Date.now() - 60_000).toISOString()}&dateTo=${new Date().toISOString()}`;
  const made = await ask(elena, 'GET', `v1/${owner}/reports/generate?${days}&reportType=items`);
  // Without this check the next one could pass with the ordinary total.
  expect(cashTotal).toBeLessThan(total);
  expect(cellsOf(made)).toContainEqual(['Lemon Tart', 3, cashTotal]);
});

test('the Dominican tax office gets the sales, the bills and the lost numbers of a month', async () => {
  const { ask, records, cafe, owner, member, itemOf } = rest;
  const elena = member('Elena');
  // Written with hyphens here; the files must show the bare digits, 130000001.
  records.update(cafe, { businessDetail: { ...cafe.businessDetail, taxId: '1-30-00000-1' } });
  records.update(records.list('entity-options', owner)[0], { taxReceipt: true });
  // The next number for sales is 7, so the receipts below run from B0100000007 upwards in the
  // order in which they are made.
  const numbers = { type: 'do-01', sequence: 7, lastSequence: null, expiredAt: null };
  await ask(elena, 'PUT', `v1/${owner}/tax-receipt-sequences`, numbers);
  const company = records.insert('customers', owner, {
    fullName: 'Hotel',
    taxId: '130000002',
    taxReceiptType: 'do-01',
  });
  // Sells one Latte for 5.40, paid with 3 in cash and the rest by transfer, and then asks for its
  // tax receipt. The mix lets the columns for the ways of paying be checked.
  const sell = async () => {
    const sale = { businessId: cafe.id, orderStatus: 'completed', products: [itemOf('Latte')] };
    const { id, total } = await ask(elena, 'POST', 'v1/users/me/orders', sale);
    const tenders = [
      { type: 'cash', amount: 3 },
      { type: 'bank-transfer', amount: total - 3 },
    ];
    await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders });
    return ask(elena, 'PUT', `v1/${owner}/orders/${id}/tax-receipt-generate`, { customerId: company.id });
  };
  // The first sale takes number 7 and is given back in two refunds; the second takes 8 and is
  // voided, which makes its number a lost one.
  const { id: returned, transactions: kept } = await sell();
  const { transactions } = await sell();
  await ask(elena, 'POST', `v1/${owner}/transactions/${transactions[0].id}/void`);
  // Nobody had thought of numbers for what goes back.
  for (const amount of [2.7, null])
    await ask(elena, 'POST', `v1/${owner}/transactions/${kept[0].id}/refund`, { amount });
  const told = records.list('messages', `users/${elena.id}`, { type: 'etax-sequence-alert' });
  // Two refunds without numbers for credit notes bring one alert, not two.
  expect(told).toMatchObject([{ content: expect.stringContaining('B04') }]);
  await ask(elena, 'PUT', `v1/users/me/orders/${returned}/canceled`);
  // The numbers arrive after the refunds, and yet the file below shows B0400000001 and B0400000002
  // for them.
  await ask(elena, 'PUT', `v1/${owner}/tax-receipt-sequences`, { ...numbers, type: 'do-04', sequence: 1 });
  const items = [{ title: 'Catering', quantity: 1, amount: 200, taxDetails: [] }];
  const bill = { requestCustomerId: company.id, invoiceStatus: 'open', items };
  // This invoice takes number 9, with 50 of its 200 paid on the same day. The one after it takes
  // 10 and is canceled.
  const open = await ask(elena, 'POST', `v1/${owner}/invoices`, bill);
  await ask(elena, 'POST', `v1/${owner}/invoices/${open.id}/payment`, { tenders: [{ type: 'cash', amount: 50 }] });
  const lost = await ask(elena, 'POST', `v1/${owner}/invoices`, bill);
  await ask(elena, 'PUT', `v1/${owner}/invoices/${lost.id}/status`, { invoiceStatus: 'canceled' });
  const supplier = records.insert('suppliers', owner, { name: 'Molinos | Sur', taxId: '00112345678' });
  const bought = { ncf: 'B0100000300', supplierId: supplier.id, type: 'cost-of-sales', expenseStatus: 'open' };
  const day = '2026-02-28';
  records.insert('expenses', owner, { ...bought, invoiceDate: day, subtotal: 100, tax: 18, total: 118 });

  // Both ends are the same moment, since the writer widens it to the whole month. The text ends
  // with a line break, so the last piece of the split is empty and dropped.
  const linesOf = async (type: string, dateFrom: string) => {
    const query = new URLSearchParams({ dateFrom, dateTo: dateFrom, reportType: type });
    const lines = contentOf(await ask(elena, 'GET', `v1/${owner}/reports/generate?${query}`)).split('\r\n');
    return lines.slice(0, -1).map(line => line.split('|'));
  };
  // Santo Domingo is four hours behind UTC all year, so its midnight is 04:00 UTC.
  const thisDay = new Date(Date.now() - 4 * 3_600_000).toISOString().slice(0, 10);
  const today = thisDay.replaceAll('-', '');
  const midnight = `${thisDay}T04:00:00.000Z`;
  const month = today.slice(0, 6);
  // Credit notes come from the registered documents and stand first, then orders with a number on
  // paper, then invoices.
  const [head, back, last, sale, onCredit] = await linesOf('dgii-607', midnight);
  expect(head).toEqual(['607', '130000001', month, '4']);
  // The first refund of 2.70 is 2.50 and 0.20 tax, half of the sale, and comes out as 1.50 cash
  // and 1.20 by transfer. The fourth field names the receipt it changes.
  expect(back.join('|')).toBe(`130000002|1|B0400000001|B0100000007|01|${today}||2.50|0.20||||||||1.50|1.20|||||`);
  expect(last.slice(2, 4)).toEqual(['B0400000002', 'B0100000007']);
  expect(sale).toHaveLength(23);
  // The sale stays whole although all of it went back, because the credit notes already take it
  // off.
  expect(sale.join('|')).toBe(`130000002|1|B0100000007||01|${today}||5.00|0.40||||||||3.00|2.40|||||`);
  // Of the 200, 50 stands under cash and the unpaid 150 under credit.
  expect(onCredit.join('|')).toBe(`130000002|1|B0100000009||01|${today}||200.00|0.00||||||||50.00|||150.00|||`);
  // The voided sale and the canceled invoice. The refunded order is absent, since its number still
  // counts as sold.
  expect(await linesOf('dgii-608', midnight)).toEqual([
    ['608', '130000001', month, '2'],
    ['B0100000008', today, '04'],
    ['B0100000010', today, '04'],
  ]);
  // A till without a network told of this in the next month.
  const late = { encf: 'E320000000001', day: '31-01-2026', total: 5, tax: 0, orderId: returned };
  // Stored on 1 February for a sale of 31 January: the day of the sale decides, so January lists
  // it and February has nothing but its head line.
  records.insert('ecf-documents', owner, { ...late, createdAt: '2026-02-01T12:00:00.000Z' });
  expect((await linesOf('dgii-607', '2026-01-31T12:00:00.000Z')).at(-1)?.[2]).toBe(late.encf);
  expect(await linesOf('dgii-607', '2026-02-20T12:00:00.000Z')).toHaveLength(1);
  // Twelve hours are added to the start before its month is read, so this evening of 31 January in
  // UTC stands for February, where the expense lies.
  const [, purchase] = await linesOf('dgii-606', '2026-01-31T23:00:00.000Z');
  expect(purchase).toHaveLength(23);
  // Eleven digits make the supplier a person, kind 2. The 100 stands under goods, the tax of 18 is
  // deducted in full, and 04 marks a bill with no payment yet.
  expect(purchase.join('|')).toBe('00112345678|2|09|B0100000300||20260228|||100.00|100.00|18.00||||18.00||||||||04');
});
