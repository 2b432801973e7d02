/*
 * Plays buying on credit, invoicing, paying and giving back against a test server, and checks the
 * sums that come out. openAccount gives one customer credit terms and returns short calls that the
 * tests chain: an order is paid on credit, open sales are put on an invoice, and the invoice is
 * paid or called off. The order of the calls matters, because each one works on the records that
 * the one before has left. The table of period ends calls nextEnd directly instead.
 */
import { addDays } from 'date-fns/addDays';
import { list } from '@/api/core/answers';
import { readPayments } from '@/features/cash/cashCount';
import { getTimeZone } from '@/foundation/format/clock';
import { readDay, writeDay } from '@/foundation/format/readDate';
import { sumOf } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { Clock } from '../rest/clocks';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { invoiceEndedPeriods, nextEnd } from './collections/periods';

type Fields = Record<string, any>;

/**
 * Opened anew before each test, so no debt carries over to the next. openAccount reads it when it
 * is called, and so has to be called inside a test.
 */
let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

/** A customer who may owe up to 100, and what people do with her. */
function openAccount(limitAmount = 100) {
  const { ask, send, owner, cafe, records, member, itemOf } = rest;
  const elena = member('Elena');
  const profile = records.insert('credit-profiles', owner, {
    name: 'Firms',
    active: true,
    limitAmount,
    invoiceDueDays: 15,
  });
  // The shop already has a customer; here she is tied to the terms. The orders, sales and invoices
  // below are found by her id.
  const customer = records.update(records.list('customers', owner)[0], { creditProfileId: profile.id });
  // ask resolves to the body of the answer, send to an answer with its status and text. Calls
  // whose refusal a test wants to see therefore go through send, as pay and tryAccount do.
  const account = (method: string, path: string, body?: object) => ask(elena, method, `v1/${owner}/${path}`, body);
  const pay = (way: string, orderId: number, body: object) =>
    send(elena, 'POST', `v1/users/me/orders/${orderId}/pay-${way}`, body);
  return {
    customer,
    profile,
    account,
    tryAccount: (method: string, path: string, body?: object) => send(elena, method, `v1/${owner}/${path}`, body),
    /** An order of so many lobster rolls, at 25.92 each. */
    order: (rolls = 1): Promise<Row> =>
      ask(elena, 'POST', 'v1/users/me/orders', {
        businessId: cafe.id,
        requestCustomerId: customer.id,
        orderStatus: 'completed',
        products: [itemOf('Lobster Roll', rolls)],
      }),
    inCash: (orderId: number, amount: number) => pay('cash', orderId, { tenders: [{ type: 'cash', amount }] }),
    onCredit: (orderId: number, amount: number) =>
      pay('client-credit', orderId, { amount, creditProfileId: profile.id }),
    // Paid in cash, so what comes in for an invoice also shows in the drawer that day() works out.
    payInvoice: (id: number, amount: number): Promise<Fields> =>
      account('POST', `invoices/${id}/payment`, { tenders: [{ type: 'cash', amount }] }),
    open: (): Promise<Fields> => account('GET', `collections/uninvoiced-customer?customerId=${customer.id}`),
    invoiceNow: (): Promise<Fields> => account('POST', 'collections/invoice-now', { customerId: customer.id }),
    /** What today has brought, by the way of paying, and the cash that should be in the drawer. */
    async day() {
      // The same day is asked of three reports, and `earned` holds their totals side by side: a
      // sale that one of them missed or counted twice would make the three numbers differ.
      const { summary, breakdown } = await account('GET', 'transactions/earnings?segment=day');
      const { orders } = await account('GET', 'orders/cash-reconciliation?allBusiness=true');
      const report = await account('GET', 'transactions/tender-summary');
      const { cashierCashTotal, cashierRefunds, salesTotal } = readPayments(list(Order, 'orders')({ orders }));
      return {
        earned: [summary.today, report.summary.grandTotal, salesTotal],
        ways: Object.fromEntries(breakdown.map(({ tenderType, amount }: Fields) => [tenderType, amount])),
        drawer: sumOf([cashierCashTotal, -cashierRefunds], amount => amount),
      };
    },
  };
}

test('whoever is at her limit pays a part of her invoice, and buys on credit again for as much', async () => {
  const { order, onCredit, invoiceNow, payInvoice } = openAccount();
  const buy = async (rolls: number) => onCredit((await order(rolls)).id, 25.92 * rolls);
  expect((await buy(3)).status).toBe(200);
  // Three rolls make 77.76 and leave 22.24 of the 100. A fourth at 25.92 does not fit, and the
  // refusal names what is left.
  expect(await buy(1)).toMatchObject({ status: 409, text: expect.stringContaining('22.24') });
  const { id, total } = await invoiceNow();
  expect(total).toBe(77.76);
  // An invoice only moves the debt from uninvoiced to unpaid. owedBy adds up both, so there is no
  // more room than before.
  expect((await buy(1)).status).toBe(409);
  // 3.67 brings the debt down to 74.09, and 74.09 + 25.92 = 100.01 is a cent too much. The next
  // cent makes it exactly 100, which is allowed: the limit itself may be reached.
  await payInvoice(id, 3.67);
  expect((await buy(1)).status).toBe(409);
  await payInvoice(id, 0.01);
  expect((await buy(1)).status).toBe(200);
  expect((await buy(1)).status).toBe(409);
});

test('not yet invoiced is what was bought on credit alone, less what came back, and each order is invoiced once', async () => {
  const { order, onCredit, inCash, open, invoiceNow, tryAccount, account, customer } = openAccount(1000);
  const half = await order(2);
  rest.records.update(rest.records.get('orders', half.id)!, { metadata: [{ licensePlate: 'VA 1003' }] });
  await inCash(half.id, 25.92);
  await onCredit(half.id, 25.92);
  const returned = await order(1);
  await onCredit(returned.id, 25.92);
  const [sale] = rest.records.list('transactions', null, { orderId: returned.id });
  await account('POST', `transactions/${sale.id}/refund`, { amount: 5.92 });
  // Of the first order only the half on credit counts, 25.92; of the second 25.92 - 5.92 = 20. A
  // refund before the invoice lowers the sale itself, so the invoice asks for 20 from the start.
  expect(await open()).toMatchObject({ amount: 45.92, orders: [{ onCredit: 25.92 }, { onCredit: 20 }] });

  const invoice = await invoiceNow();
  expect(invoice).toMatchObject({
    total: 45.92,
    type: 'on-demand',
    invoiceStatus: 'open',
    requestCustomerId: customer.id,
  });
  expect(invoice.items.map(({ orderId, total }: Fields) => [orderId, total])).toEqual([
    [half.id, 25.92],
    [returned.id, 20],
  ]);
  // Of ten cars, the customer has to know which.
  expect(invoice.items[0].description).toMatch(/ · VA1003 · 2 × Lobster Roll$/);
  expect(await open()).toMatchObject({ amount: 0, orders: [] });
  const again = { customerId: customer.id };
  expect((await tryAccount('POST', 'collections/invoice-now', again)).status).toBe(409);
  // An invoice written by hand is held to the same rule: billSales finds sales for this order but
  // none that is open, and refuses.
  const twice = { requestCustomerId: customer.id, invoiceStatus: 'open' };
  const items = [{ title: 'Again', amount: 20, orderId: returned.id }];
  expect((await tryAccount('POST', 'invoices', { ...twice, items })).status).toBe(409);

  // Called off, it sets them free.
  await account('PUT', `invoices/${invoice.id}/status`, { invoiceStatus: 'canceled' });
  // A canceled invoice is neither open nor paid, so billSales wants no orders on it, takes the
  // invoice off each sale and opens those again that still have an amount.
  expect((await open()).amount).toBe(45.92);
  expect((await invoiceNow()).total).toBe(45.92);
});

test('what comes back after the invoice is taken off what she still has to pay', async () => {
  const { order, onCredit, invoiceNow, account, payInvoice } = openAccount();
  const { id: orderId } = await order(1);
  await onCredit(orderId, 25.92);
  const { id } = await invoiceNow();
  const [sale] = rest.records.list('transactions', null, { orderId });
  await account('POST', `transactions/${sale.id}/refund`, { amount: 5.92 });
  // The sale keeps its billed 25.92 while its amount falls to 20. The difference of 5.92 counts as
  // paid, so 20 in cash settles the rest.
  expect(await account('GET', `invoices/${id}`)).toMatchObject({ paid: 5.92, invoiceStatus: 'open' });
  expect(await payInvoice(id, 20)).toMatchObject({ invoiceStatus: 'paid' });
});

test('what guests have bought on credit before they ask for one bill comes off their invoice when it is taken back', async () => {
  const { order, onCredit, invoiceNow, account } = openAccount();
  const { records, owner, ask, member } = rest;
  const { id: restaurantTableSessionId } = records.insert('table-sessions', owner, { customersCount: 2 });
  const [bill, early] = [await order(), await order()];
  for (const { id } of [bill, early]) records.update(records.get('orders', id)!, { restaurantTableSessionId });
  await onCredit(early.id, 10);
  // The merge brings the early payment over to the bill, which is why it is looked up under
  // bill.id below. syncCreditSales knows a sale by its transaction, so the sale gets the new order
  // and is not recorded a second time.
  await ask(member('Elena'), 'POST', `v1/${owner}/orders/${bill.id}/merge`, { orderIds: [early.id] });
  const { id } = await invoiceNow();
  const [payment] = records.list('transactions', null, { orderId: bill.id });
  await account('POST', `transactions/${payment.id}/void`);
  expect(await account('GET', `invoices/${id}`)).toMatchObject({ total: 10, paid: 10 });
});

test('of two who share an order on credit each is asked for her own part', async () => {
  const { order, onCredit, invoiceNow, profile } = openAccount();
  const { records, owner } = rest;
  const { id } = await order();
  await onCredit(id, 10);
  const friend = records.insert('customers', owner, { fullName: 'Ana', creditProfileId: profile.id });
  // The order changes hands between the two payments, so 10 is owed by the first customer and
  // 15.92 by her friend. billSales takes only the sales of the customer on the invoice if she has
  // any, and the friend's stays open.
  records.update(records.get('orders', id)!, { requestCustomerId: friend.id });
  await onCredit(id, 15.92);
  expect((await invoiceNow()).total).toBe(10);
  const open = records.list('credit-sales', owner, { isOpen: 1 });
  expect(open.map(({ customerId, amount }) => [customerId, amount])).toEqual([[friend.id, 15.92]]);
});

test('invoices that become one take their orders along', async () => {
  const { order, onCredit, invoiceNow, account, open } = openAccount();
  const invoices: Fields[] = [];
  for (const _ of [1, 2]) {
    await onCredit((await order(1)).id, 25.92);
    invoices.push(await invoiceNow());
  }
  const [first, second] = invoices;
  await account('POST', `invoices/${first.id}/merge`, { invoiceIds: [second.id] });
  expect((await open()).amount).toBe(0);
  // Calling off the first invoice shows which sales it holds: 2 × 25.92 = 51.84 come free. Had the
  // second sale stayed behind, it would be 25.92 only.
  await account('PUT', `invoices/${first.id}/status`, { invoiceStatus: 'canceled' });
  expect((await open()).amount).toBe(51.84);
});

test('paying for what was bought on credit brings money, not a second sale, and can be taken back', async () => {
  const { order, onCredit, invoiceNow, payInvoice, account, day, customer } = openAccount();
  await onCredit((await order(1)).id, 25.92);
  // A sale on credit is earned on the day it is bought, though no cash has come in.
  expect(await day()).toEqual({ earned: [25.92, 25.92, 25.92], ways: { 'client-credit': 25.92 }, drawer: 0 });
  const { id } = await invoiceNow();
  await payInvoice(id, 10);
  const { transactions } = await payInvoice(id, 15.92);
  // The cash settles a sale that is already counted, so 'earned-before' takes as much off again:
  // 25.92 + 25.92 - 25.92 is still 25.92.
  expect(await day()).toEqual({
    ...{ earned: [25.92, 25.92, 25.92], drawer: 25.92 },
    ways: { cash: 25.92, 'client-credit': 25.92, 'earned-before': -25.92 },
  });

  // The answer to the second payment lists both, the 10 first. Without it 15.92 stays paid, and
  // the invoice is open again.
  await account('POST', `transactions/${transactions[0].id}/void`);
  expect(await account('GET', `invoices/${id}`)).toMatchObject({ paid: 15.92, invoiceStatus: 'open' });
  // Of 15.92 this leaves 10, so another 15.92 is due. Earnings stay as they are, since only the
  // drawer has changed.
  await account('POST', `transactions/${transactions[1].id}/refund`, { amount: 5.92 });
  expect(await day()).toMatchObject({ earned: [25.92, 25.92, 25.92], drawer: 10 });
  await payInvoice(id, 15.92);
  expect(await day()).toMatchObject({ earned: [25.92, 25.92, 25.92], drawer: 25.92 });

  // Work that no order has sold is earned when it is paid.
  const items = [{ title: 'Consulting', amount: 40 }];
  // The item names no order, so no credit sale stands behind it, and its 40 raises both earnings
  // and drawer from 25.92 to 65.92.
  const work = await account('POST', 'invoices', { requestCustomerId: customer.id, invoiceStatus: 'open', items });
  await payInvoice(work.id, 40);
  expect(await day()).toMatchObject({ earned: [65.92, 65.92, 65.92], drawer: 65.92 });
});

test('goods that were half bought on credit come back for half the cash; the rest comes off the credit', async () => {
  const { order, onCredit, inCash, account, open, tryAccount } = openAccount();
  const { id: orderId } = await order(2);
  await inCash(orderId, 25.92);
  await onCredit(orderId, 25.92);
  const [{ id: productId }] = rest.records.get('orders', orderId)!.products;
  const refund = await account('POST', `order-refunds?orderId=${orderId}`, {
    items: [{ productId, quantity: 2 }],
  });
  // Two rolls cost 51.84, but only 25.92 came in as cash, and no more goes out that way. The other
  // half is due to the credit, and the refund stays partial until then.
  expect(refund).toMatchObject({ creditDue: 25.92 });
  const paidOut = await account('POST', `order-refunds/${refund.id}/cash`);
  expect(paidOut).toMatchObject({ status: 'partial', transactions: [{ amount: 25.92 }] });
  expect((await tryAccount('POST', `order-refunds/${refund.id}/cash`)).status).toBe(409);
  expect((await open()).amount).toBe(25.92);
  // The order has a cash sale as well, so the one on credit is picked by its tender.
  const sale = rest.records
    .list('transactions', null, { orderId })
    .find(one => one.tenders[0].type === 'client-credit')!;
  await account('POST', `transactions/${sale.id}/refund`, { orderRefundId: refund.id });
  expect((await open()).amount).toBe(0);
});

test('at the end of a period each customer gets one invoice, unless the shop invoices by itself', async () => {
  const { order, onCredit, profile, account, customer, open } = openAccount();
  // Fields that a call leaves out keep their last value: the third call below still runs with
  // generateInvoicesOnDemand set to false by the second.
  const end = (more: object) => {
    rest.records.update(rest.records.get('credit-profiles', profile.id)!, { billingPeriod: 'monthly', ...more });
    invoiceEndedPeriods(rest.tools);
  };
  for (const _ of [1, 2]) await onCredit((await order(1)).id, 25.92);
  const yesterday = addDays(new Date(), -1);
  // Two reasons for no invoice, one at a time: first the period is over but the shop invoices on
  // demand, then the shop leaves it to the period but that ends only today.
  end({ periodEnd: yesterday.toISOString(), generateInvoicesOnDemand: true });
  end({ periodEnd: new Date().toISOString(), generateInvoicesOnDemand: false });
  expect((await open()).amount).toBe(51.84);
  end({ periodEnd: yesterday.toISOString() });
  expect((await open()).amount).toBe(0);
  const { invoices } = await account('GET', `invoices?requestCustomerId=${customer.id}`);
  expect(invoices).toMatchObject([{ total: 51.84, type: 'balance-renewal', invoiceStatus: 'open' }]);
  // Nobody had asked for it, and only the shop can send it.
  expect(rest.records.list('messages', null, { entityId: invoices[0].id }).map(({ type }) => type)).toContain(
    'invoice',
  );
  // The end has to move on with the invoice, or the next run would find the same period over once
  // more.
  expect(Date.parse(rest.records.get('credit-profiles', profile.id)!.periodEnd)).toBeGreaterThan(Date.now());
});

// A period that ends on the last day of a month goes on doing so: 28 February is followed by 31
// March, not by the 28th. A day in the middle keeps its number.
test.each([
  ['monthly', '2026-01-31', '2026-02-28'],
  ['monthly', '2026-02-28', '2026-03-31'],
  ['monthly', '2026-01-15', '2026-02-15'],
  ['yearly', '2025-12-31', '2026-12-31'],
])('a %s period that ends on %s is followed by one that ends on %s', (billingPeriod, last, next) => {
  const periodEnd = readDay(last)!;
  expect(
    writeDay(new Date(nextEnd({ billingPeriod, periodEnd }, new Clock(getTimeZone()), addDays(periodEnd, 1)))),
  ).toBe(next);
});

test('a visit that was bought on credit and is called off is asked for neither on the invoice nor on the order', async () => {
  const { customer, onCredit, invoiceNow, account } = openAccount();
  const { ask, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  // Two visits at the same price, so that calling off one of them halves the total.
  const services = [7, 14].map(days => ({
    ...{ reference: `in ${days} days`, professionalUserId: member('Aisha').id, status: 'scheduled' },
    ...{ reservationDate: addDays(new Date().setHours(12, 0, 0, 0), days).toISOString() },
    serviceItems: [itemOf('Coffee Tasting')],
  }));
  const fields = { businessId: cafe.id, requestCustomerId: customer.id, orderStatus: 'in-progress' };
  const { id, total, ...order } = await ask(elena, 'POST', 'v1/users/me/orders', { ...fields, services });
  await onCredit(id, total);
  const invoice = await invoiceNow();
  await ask(elena, 'PUT', `v1/users/me/services/${order.services[0].id}/canceled`);
  const half = total / 2;
  expect(await ask(elena, 'GET', `v1/users/me/orders/${id}`)).toMatchObject({ total: half, paid: half, overpaid: 0 });
  // The invoice keeps the total it was written with. The half that was called off counts as paid,
  // and the other half is still due.
  expect(await account('GET', `invoices/${invoice.id}`)).toMatchObject({ total, returned: half, paid: half });
});

test('whoever brings everything back owes nothing, and her invoice can be called off; once she has paid, somebody is told to give it back', async () => {
  const { order, onCredit, invoiceNow, account, payInvoice, open, day } = openAccount();
  const { records, member } = rest;
  const buy = async () => {
    const { id: orderId } = await order(1);
    await onCredit(orderId, 25.92);
    const [sale] = records.list('transactions', null, { orderId });
    // What buy returns is tied to the sale on credit, not to an invoice, so it can be used before
    // and after that sale is billed.
    return (amount: number) => account('POST', `transactions/${sale.id}/refund`, { amount });
  };
  const giveBack = await buy();
  const first = await invoiceNow();
  await giveBack(5.92);
  // What counts as paid here is returned goods and no money, so the invoice can still be called
  // off. It sets free 20, not 25.92.
  await account('PUT', `invoices/${first.id}/status`, { invoiceStatus: 'canceled' });
  expect((await open()).amount).toBe(20);

  const second = await invoiceNow();
  await payInvoice(second.id, 20);
  await giveBack(4);
  const { transactions, ...paid } = await account('GET', `invoices/${second.id}`);
  // 20 in cash and 4 given back stand against 20 asked for: 4 too much, which is the sum that the
  // message names.
  expect(paid).toMatchObject({ invoiceStatus: 'paid', overpaid: 4 });
  const told = records.list('messages', `users/${member('Elena').id}`, { type: 'invoice' });
  expect(told).toMatchObject([{ entityId: second.id, title: expect.stringContaining('$4.00') }]);
  await account('POST', `transactions/${transactions[0].id}/refund`, { amount: 4 });
  expect(await account('GET', `invoices/${second.id}`)).toMatchObject({ invoiceStatus: 'paid', overpaid: 0 });
  // Earned is 25.92 - 5.92 - 4 = 16, and the drawer took in 20 and gave back 4.
  expect(await day()).toMatchObject({ earned: [16, 16, 16], drawer: 16 });
});
