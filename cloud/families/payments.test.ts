/*
 * Plays payments through from sale to refund against one test cloud, and judges them by the sums,
 * the states and the refusals that come back. newOrder makes something to pay for, the client
 * pays, splits, voids or refunds it, and refused turns the outcome into a value to compare. All
 * tests share the cloud, its business and the signed-in user, so a test that signs in somebody
 * else must bring Elena back. Many sums rest on one catalog price: a Lobster Roll is 24 plus 1.92
 * tax, 25.92 in all.
 */
import type { InternalAxiosRequestConfig } from 'axios';
import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import { TerminalsApi } from '@/api/terminals';
import { TransactionsApi } from '@/api/transactions';
import { sumOf } from '@/models/amounts';
import { Order } from '@/models/orders/Order';
import { RefundInventoryType } from '@/models/orders/OrderRefund';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Row } from '../rest/records';
import { openTestCloud } from '../testing';

const client = ConnectionManager.getInstance(OrderStatesApi, OrdersApi, PaymentsApi, TerminalsApi, TransactionsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let elena: number;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  elena = cloud.user.id!;
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

/**
 * Null means that the work went through, so outcomes can be compared as plain values. A failure
 * gives its reference; one without a reference, such as the broken connection thrown below, gives
 * its message.
 */
const refused = (work: Promise<unknown>) =>
  work.then(
    () => null,
    failure => failure.reference ?? failure.message,
  );
/**
 * One tender for the whole amount; tests that pay in several ways at once list their tenders
 * themselves.
 */
const cash = (value: number) => [{ type: 'cash', value }];
/**
 * What a terminal reports of a charge. Each new charge needs a transactionId of its own, because a
 * known one is taken for the same charge told again.
 */
const charge = (transactionId: string, more: object = {}) => ({ resultCode: '00', transactionId, ...more });
/**
 * Counts through the whole run, so that no two lines made by newOrder share an orderReference.
 */
let count = 0;

/**
 * Sells one catalog item by its name; a name that the catalog lacks fails at the destructuring.
 * With customPricing off, the price is the catalog's. The status 'completed' says nothing about
 * money: such an order still has its whole total to pay.
 */
const newOrder = (name = 'Lobster Roll', quantity = 1, customerId: number | null = null, status = 'completed') => {
  const [{ id: itemId }] = cloud.records.list('items', `businesses/${businessId}`, { name });
  const products = [{ orderReference: `line ${++count}`, itemId, quantity, customPricing: false }];
  const order = { businessId, type: 'local', behavior: 'sale', products, requestCustomerId: customerId };
  return client.createOrder(elena, new Order().deserialize(order), status);
};
const read = (id: number | null) => client.retrieveOrder(elena, id);

/** What becomes of the next requests: the connection breaks before the server hears of them, or before it can answer. */
function breakNext(moment: 'before' | 'after', count: number) {
  // Keeps each request that was cut off, so that a test can send the very same one again later, as
  // if it had only been delayed.
  const broken: InternalAxiosRequestConfig[] = [];
  const { request, response } = client.http.interceptors;
  // push returns the new length, so the request that fills the count also removes the interceptor.
  // That one still fails like those before it; the next one goes through.
  const stop = (config: InternalAxiosRequestConfig): never => {
    if (broken.push(config) === count) {
      if (moment === 'before') request.eject(breaking);
      else response.eject(breaking);
    }
    throw new Error('The connection was lost');
  };
  // For 'after' the break sits on the response, when the server has already done its work and only
  // the answer is lost. stop names breaking before this line has set it, which works because stop
  // does not run until a request is made.
  const breaking = moment === 'before' ? request.use(stop) : response.use(({ config }) => stop(config));
  return broken;
}

describe('once', () => {
  // Ana and Ben pay under the same subject, the order, and differ only in who. That is how once
  // can find Ana's unsettled payment when Ben tries, and can tell him that it was hers.
  const payTen = (id: number | null, who: string) =>
    once(client, `payment of order ${id}`, who, keyed =>
      keyed.cashPaymentReceived(elena, id, cash(10), 0, false, 0, []),
    );

  it('tells whose payment it was that counted, when two friends pay the same', async () => {
    const { id } = await newOrder();
    // Two breaks use up both Ana's payment and the next request, with which once would have found
    // out about it. She is told that the connection was lost although her 10 has counted.
    breakNext('after', 2);
    expect(await refused(payTen(id, 'Ana'))).toContain('connection was lost');
    // Ben's first try brings the answer to Ana's payment and adds nothing: paid is 10, not 20.
    // Only his second try is a payment of his own. After that nothing is left open for findLost.
    expect(await payTen(id, 'Ben')).toMatchObject({ about: 'Ana', isEarlier: true, answer: { paid: 10 } });
    expect(await payTen(id, 'Ben')).toMatchObject({ about: 'Ben', isEarlier: false, answer: { paid: 20 } });
    expect(await findLost(client, `payment of order ${id}`)).toBeNull();
  });

  it('finds out at once when only the answer was lost', async () => {
    const { id } = await newOrder();
    // With one break instead of two, the request after the lost answer gets through. So the same
    // call still returns Ana's own result, and isEarlier stays false.
    breakNext('after', 1);
    expect(await payTen(id, 'Ana')).toMatchObject({ about: 'Ana', isEarlier: false, answer: { paid: 10 } });
  });

  it('lets a second try wait for the first', async () => {
    const { id } = await newOrder();
    // Both start in the same moment. Paid being 10 for Ana and 20 for Ben shows that his payment
    // was made after hers was settled, and that neither took the other's answer for his own.
    const both = await Promise.all([payTen(id, 'Ana'), payTen(id, 'Ben')]);
    expect(both.map(({ about, answer }) => [about, answer.paid])).toEqual([
      ['Ana', 10],
      ['Ben', 20],
    ]);
  });

  it('lets nothing count that arrives after it was given up', async () => {
    const { id } = await newOrder();
    // Neither the payment nor the request after it reaches the server, so nobody knows yet whether
    // the money counted. findLost then settles it: there was no such payment.
    const broken = breakNext('before', 2);
    await refused(payTen(id, 'Ana'));
    expect(await findLost(client, `payment of order ${id}`)).toBeNull();
    // The first payment arrives after all, unchanged and with its old key. It has to be refused
    // with 409, or the order would take money that Ana was told had not counted.
    await expect(client.http.request(broken[0])).rejects.toMatchObject({ response: { status: 409 } });
    expect((await read(id)).paid).toBe(0);
  });

  it('gives the same answer to the same key, and to nobody else', async () => {
    const { id } = await newOrder();
    // The same key twice is one payment: both answers say that 10 is paid, where two payments
    // would have made the second say 20.
    const pay = () => client.withKey('a key').cashPaymentReceived(elena, id, cash(10), 0, false, 0, []);
    expect([(await pay()).paid, (await pay()).paid]).toEqual([10, 10]);
    await cloud.backend.auth.createUser('guesser@mail.example', 'a guesser’s password');
    const { id: guesser } = await client.login(await cloud.backend.auth.idToken());
    // Somebody else with the same key must not get Elena's stored answer. The refusal is about the
    // person, since order, amount and key are all the same as before.
    const guess = client.withKey('a key').cashPaymentReceived(guesser, id, cash(10), 0, false, 0, []);
    expect(await refused(guess)).toBe('auth/forbidden');
    await cloud.signIn('elena@harbor.example');
  });

  it('carries out nothing else under a used key, and tells what came of the first', async () => {
    const { id } = await newOrder();
    // The amount may differ under a used key, and still the first answer comes back: after 10 and
    // then 5 the order has 10 paid, not 15.
    const pay = (amount: number) =>
      client.withKey('another key').cashPaymentReceived(elena, id, cash(amount), 0, false, 0, []);
    expect([(await pay(10)).paid, (await pay(5)).paid]).toEqual([10, 10]);
    // Built by hand, because the key has to go to quite another address than the payment did.
    // There the old answer would make no sense, so the server answers 409 and creates no tax.
    const headers = { ...(await client.buildHeader()), 'X-Tandrel-Idempotency-Key': 'another key' };
    const request = { method: 'POST', url: `${location.origin}/v1/businesses/${businessId}/taxes`, headers };
    const asked = client.http.request({ ...request, data: { name: 'Lost' } });
    await expect(asked).rejects.toMatchObject({ response: { status: 409, data: { reference: 'request/key_used' } } });
  });

  it('takes a charge for one order, however often and by whom it is reported', async () => {
    const [first, second] = [await newOrder(), await newOrder()];
    // Sent without a key of its own choosing, so it is the transactionId 'A1' by which the server
    // knows the charge again.
    const report = (id: number | null) =>
      client.cardPaymentReceive(elena, id, null, false, 0, [], 25.92, charge('A1', { approvalCode: '007' }));
    await report(first.id);
    // Reported twice for the first order, the charge stays one transaction; for the second order
    // it is refused, since one charge cannot pay two orders.
    expect((await report(first.id)).transactions).toHaveLength(1);
    expect(await refused(report(second.id))).toBe('payment/charge_of_other_order');
    // A charge with the result code '05' is refused and leaves no trace in what is paid, although
    // its transactionId is new.
    const declined = client.cardPaymentReceive(elena, second.id, null, false, 0, [], 25.92, {
      resultCode: '05',
      transactionId: 'A2',
    });
    expect(await refused(declined)).toBe('payment/authorization_failed');
    expect((await read(second.id)).paid).toBe(0);
  });
});

describe('never too much', () => {
  it('takes what is due, and change out of cash only', async () => {
    const { id } = await newOrder();
    // The value includes the tips, and the change is what goes back out of it. The two refusals
    // that come first must leave the order as it was, or the sums after them would not fit.
    const pay = (value: number, change: number, tips: { userId: number; amount: number }[] = []) =>
      client.cashPaymentReceived(elena, id, cash(value), change, false, 0, tips);
    expect(await refused(pay(30, 0))).toBe('payment/amount_exceeds_due');
    expect(await refused(pay(10, 20))).toBe('payment/change');
    // The tip raises the total from 25.92 to 30.92, and 15 of that is paid, so 15.92 is left. If
    // the tip were added again with the second payment, the order would still be owing 5.
    expect(await pay(15, 0, [{ userId: elena, amount: 5 }])).toMatchObject({ paid: 15, tip: 5, total: 30.92 });
    // The device still lists the tip, but no longer asks for it.
    expect(await pay(15.92, 0, [{ userId: elena, amount: 5 }])).toMatchObject({ paid: 30.92, tip: 5 });
    expect(await refused(pay(1, 0))).toBe('payment/amount_exceeds_due');
  });

  it.each([
    ['less than the tip', 20, [10, 35.92]],
    ['less than the tip, again and again', 20, [5, 5, 15, 20.92]],
    ['more than the goods and less than the tip', 40, [30, 35.92]],
  ])('takes the whole tip when the first payment is %s', async (_, tip, amounts) => {
    // In each row the amounts add up to 25.92 and the tip: 10 and 35.92 make 45.92, as do 5, 5, 15
    // and 20.92, and 30 and 35.92 make 65.92. A first payment smaller than the tip cannot carry
    // all of it.
    const { id } = await newOrder();
    let order = await read(id);
    // Each payment names the whole tip again, as a device would that still lists it. The server
    // has to spread it over the payments and not count it anew.
    for (const amount of amounts)
      order = await client.cashPaymentReceived(elena, id, cash(amount), 0, false, 0, [{ userId: elena, amount: tip }]);
    const total = 25.92 + tip;
    expect(order).toMatchObject({ total, tip, paid: total, paymentStatus: 'completed' });
    // The transfers are the parts of the tip that each payment carries. Together they must make
    // the tip once, and the taxes of the payments must make the 1.92 of the order, whatever the
    // parts were.
    const tips = cloud.records.list('transactions', null, { orderId: id! }).flatMap(payment => payment.transfers);
    expect(sumOf(tips, one => one.amount)).toBe(tip);
    expect(sumOf(order.transactions, payment => payment.tax)).toBe(1.92);
  });

  it('gives back what was paid, in parts and never twice', async () => {
    const { id } = await newOrder();
    const { transactions } = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
    const paymentId = transactions![0].id;
    // Without an amount, the refund takes whatever is left of the payment.
    const refund = (amount?: number) => client.refundTransaction(null, businessId, paymentId, null, amount);
    // 26 is more than the 25.92 paid. After 20 has gone back, another 20 is too much for the 5.92
    // that is left; the call without an amount returns just that.
    expect(await refused(refund(26))).toBe('transaction/refund_amount');
    await refund(20);
    expect(await refused(refund(20))).toBe('transaction/refund_amount');
    await refund();
    expect(await refused(refund())).toBe('transaction/not_refundable');
    // A payment from which money has gone back can no longer be voided, as that would return the
    // whole of it a second time.
    expect(await refused(client.voidTransaction(null, businessId, paymentId, null))).toBe('transaction/not_voidable');
    const after = await read(id);
    // The refund of the rest is still a partial one, since it returns 5.92 and not the 25.92 of
    // the sale. The sale keeps its full amount; refunds stand beside it as transactions of their
    // own.
    expect(after.transactions!.map(({ type, amount }) => [type, amount])).toEqual([
      ['sale', 25.92],
      ['partial-refund', 20],
      ['partial-refund', 5.92],
    ]);
    // All the money is back, and still the order asks for none: it counts as refunded, not as
    // unpaid. Hence it takes no new payment and cannot be merged into another order.
    expect(after.needPayment()).toBe(false);
    expect(await refused(client.cashPaymentReceived(elena, id, cash(1), 0, false, 0, []))).toBe(
      'payment/collect_order_refunded',
    );
    const other = await newOrder();
    expect(await refused(client.mergeOrders(null, businessId, other.id, [id!]))).toBe('order/not_editable');
  });

  it('refunds lines up to what was sold and paid', async () => {
    const { id, products } = await newOrder('Oat Cookie', 3);
    await client.cashPaymentReceived(elena, id, cash(10.53), 0, false, 0, []);
    // Three cookies cost 10.53 with tax, so two are 7.02 and one is 3.51. Two more are refused
    // after the first two, because only one of the three is left to come back.
    const lines = (quantity: number) => [{ productId: products![0].id!, quantity, inventoryType: 'return' }];
    const refund = await client.createOrderRefund(null, businessId, id, lines(2));
    expect(refund.getTotal()).toBe(7.02);
    expect(await refused(client.createOrderRefund(null, businessId, id, lines(2)))).toBe('order_refund/quantity');
    const last = await client.createOrderRefund(null, businessId, id, lines(1));
    expect(last.getTotal()).toBe(3.51);
    // Creating a refund by item only promises the money; this call pays out the 3.51 of the last
    // one, while the 7.02 of the first stays open.
    await client.refundOrderRefundCash(null, businessId, last.id);
    const payment = (await read(id)).getPurchaseTransactions()[0];
    // 8 is more than the 7.02 that this refund by item promises. The id of the refund ties the
    // money to it, so paying out the exact sum settles it.
    expect(await refused(client.refundTransaction(null, businessId, payment.id, null, 8, refund.id))).toBe(
      'order_refund/amount',
    );
    await client.refundTransaction(null, businessId, payment.id, null, 7.02, refund.id);
    const refunds = await client.retrieveOwnerOrderRefunds(null, businessId);
    expect(refunds.slice(0, 2).map(one => [one.status, one.getOutstanding()])).toEqual([
      ['completed', 0],
      ['completed', 0],
    ]);
  });

  it('gives back what stands on the shelf, where prices have their tax in them', async () => {
    const [options] = cloud.records.list('entity-options', `businesses/${businessId}`);
    // On only while the order is made, and put back at once because every test shares the options.
    // The order must remember how it was priced: 48 for two, tax included. A refund that went by
    // the options of the moment would add tax to 24 and give 25.92.
    cloud.records.update(options, { taxSaleIncluded: true });
    const { id, products } = await newOrder('Lobster Roll', 2);
    cloud.records.update(options, { taxSaleIncluded: false });
    await client.cashPaymentReceived(elena, id, cash(48), 0, false, 0, []);
    const one = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
    // Both pieces go back one at a time, so neither the first nor the last may gain or lose by
    // rounding.
    for (const _ of [1, 2]) expect((await client.createOrderRefund(null, businessId, id, one)).getTotal()).toBe(24);
  });

  it('owes no more for goods that came back once a payment was undone by itself', async () => {
    const { id, products } = await newOrder('Oat Cookie', 3);
    // Paid in two parts, 5 and 5.53, so that one can be undone while the other stands.
    await client.cashPaymentReceived(elena, id, cash(5), 0, false, 0, []);
    const { transactions } = await client.cashPaymentReceived(elena, id, cash(5.53), 0, false, 0, []);
    const lines = [{ productId: products![0].id!, quantity: 3, inventoryType: RefundInventoryType.RETURN }];
    // Promises all of the 10.53. Once the 5 is voided, that part is back with the guest already,
    // so only 5.53 may still be owed.
    const refund = await client.createOrderRefund(null, businessId, id, lines);
    await client.voidTransaction(null, businessId, transactions!.find(({ amount }) => amount === 5)!.id, null);
    const [limited] = await client.retrieveOwnerOrderRefunds(null, businessId);
    expect(limited.getOutstanding()).toBe(5.53);
    // It would be for what she has brought back.
    expect(await refused(client.cashPaymentReceived(elena, id, cash(5), 0, false, 0, []))).toBe(
      'payment/collect_order_refunded',
    );
    await client.refundOrderRefundCash(null, businessId, refund.id);
    // The refund counts as completed with 5.53 given back, though it was made out for 10.53: the
    // voided part does not hold it open.
    const [paid] = await client.retrieveOwnerOrderRefunds(null, businessId);
    expect([paid.status, paid.getRefunded()]).toEqual(['completed', 5.53]);
  });

  it('is given back only by whoever may cancel a sale', async () => {
    const { id } = await newOrder();
    const { transactions } = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
    await cloud.signIn('aisha@harbor.example');
    // The requests are already on their way when the list is built. All four must fail for lack of
    // rights, whatever else might be said against them.
    const ways = [
      client.refundTransaction(null, businessId, transactions![0].id, null, 1),
      client.tipAdjustmentTransaction(null, businessId, transactions![0].id, [], 1, null),
      client.voidTransaction(null, businessId, transactions![0].id, null),
      client.holdRefund(
        null,
        businessId,
        'hers',
        { type: 'refund', amount: 1, transactionId: transactions![0].id },
        [],
      ),
    ];
    expect(await Promise.all(ways.map(refused))).toEqual(ways.map(() => 'auth/forbidden'));
    await cloud.signIn('elena@harbor.example');
    // Elena gives back 1 of the same payment. This shows that the refusals were about Aisha, and
    // that her attempt to hold a refund has left nothing in the way.
    await client.refundTransaction(null, businessId, transactions![0].id, null, 1);
  });

  it('leaves no cent behind when the same goes back piece by piece', async () => {
    const { id, products } = await newOrder('Tomato Soup', 3);
    // One soup alone is 7.95 and 0.64 tax, 8.59. Three times that is 25.77, but three sold
    // together cost 25.76, so the last piece has to make up for the cent.
    const { total } = await read(id);
    // The bank transfer comes first on purpose of the check below: if refunds simply began with
    // the oldest payment, this one would lose its 5 before the cash did.
    await client.cashPaymentReceived(elena, id, [{ type: 'bank-transfer', value: 5 }], 0, false, 0, []);
    await client.cashPaymentReceived(elena, id, cash(total! - 5), 0, false, 0, []);
    const lines = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
    const giveOne = async () => {
      const refund = await client.createOrderRefund(null, businessId, id, lines);
      await client.refundOrderRefundCash(null, businessId, refund.id);
      return refund.getTotal();
    };
    const payments = async () =>
      (await read(id)).transactions!.filter(({ type }) => type === 'sale').map(one => one.refundedAmount);
    const first = await giveOne();
    // Out of the till, so from what was paid into it.
    expect(await payments()).toEqual([0, first]);
    expect(sumOf([first, await giveOne(), await giveOne()], amount => amount)).toBe(total);
    // The cash payment of 20.76 covers two pieces and a part of the third. Only when it is used up
    // does the rest come off the transfer, and then both are refunded in full.
    expect(await payments()).toEqual([5, total! - 5]);
    expect(await refused(giveOne())).toBe('order_refund/quantity');
  });

  it('takes what comes back off the payments of all who have paid for it, by how much each has', async () => {
    const { id, products } = await newOrder('Tomato Soup', 4);
    const { total } = await read(id);
    // Four soups cost 34.34, paid as 10 and 24.34.
    for (const part of [10, total! - 10]) await client.cashPaymentReceived(elena, id, cash(part), 0, false, 0, []);
    const lines = [{ productId: products![0].id!, quantity: 2, inventoryType: RefundInventoryType.RETURN }];
    const refund = await client.createOrderRefund(null, businessId, id, lines);
    await client.refundOrderRefundCash(null, businessId, refund.id);
    const payments = (await read(id)).transactions!.filter(({ type }) => type === 'sale');
    // Half of the goods is 17.17. Each payment gives back half of itself, 5 of the 10 and 12.17 of
    // the 24.34, and not the older one first. Both were in cash, so neither has precedence.
    expect(payments.map(one => one.refundedAmount)).toEqual([5, 12.17]);
  });

  it('gives back the surcharge of a card with the goods that it was paid for', async () => {
    const { id, products } = await newOrder('Oat Cookie', 3);
    // The cookies are 10.53 and the surcharge 0.32, which makes the charge 10.85.
    await client.cardPaymentReceive(elena, id, null, false, 0, [], 10.85, charge('U1'), null, null, null, 0.32);
    const giveBack = async (quantity: number) => {
      const lines = [{ productId: products![0].id!, quantity, inventoryType: RefundInventoryType.RETURN }];
      const refund = await client.createOrderRefund(null, businessId, id, lines);
      await client.refundOrderRefundCash(null, businessId, refund.id);
      return refund.getTotal();
    };
    // One cookie brings back 3.51 and a third of the surcharge, 3.62 when rounded. The other two
    // get what is left of the 10.85, which is 7.23, so the whole surcharge has gone back and no
    // more.
    expect([await giveBack(1), await giveBack(2)]).toEqual([3.62, 7.23]);
  });

  it('reports a day to the cent, in all and by each way of paying', async () => {
    // Taken now, so that the report leaves out what the tests before have paid.
    const start = new Date();
    const pay = async (tenders: { type: string; value: number }[], tips: { userId: number; amount: number }[] = []) =>
      client.cashPaymentReceived(elena, (await newOrder()).id, tenders, 0, false, 0, tips);
    // One order paid in two ways. It is one sale in the report of each way, yet counts once in the
    // report of all.
    await pay([...cash(10), { type: 'bank-transfer', value: 15.92 }]);
    const { transactions } = await pay(cash(28.92), [{ userId: elena, amount: 3 }]);
    await client.refundTransaction(null, businessId, transactions![0].id, null, 5);
    const report = async (type?: TransactionTenderType) => {
      const sums = await client.retrieveBusinessTransactionTenderSummary(businessId, start, new Date(), type);
      // Checked for each report that is asked for: goods, tax and tip must add up to the grand
      // total, also when only one way of paying is looked at.
      expect(sumOf([sums.subtotal, sums.tax, sums.tip], amount => amount)).toBe(sums.grandTotal);
      return [sums.salesCount, sums.grandTotal, sums.refundTotal];
    };
    // 25.92 and 28.92 less the refund of 5 is 49.84. In cash it is 10 and 28.92 less 5, so 33.92;
    // the transfer keeps its 15.92. The two ways together give the total of the day again.
    expect(await report()).toEqual([2, 49.84, 5]);
    expect(await report('cash')).toEqual([2, 33.92, 5]);
    expect(await report('bank-transfer')).toEqual([1, 15.92, 0]);

    // A third of ten goes back in each way, and together that is ten.
    const thirds = ['cash', 'bank-transfer', 'custom'].map(type => ({ type, value: 8.64 }));
    const payment = (await pay(thirds)).transactions![0];
    // A third of 10 is 3.33 when rounded, and three of them are only 9.99. One tender therefore
    // has to carry a cent more, and the same care is needed when the 10 is divided into goods, tax
    // and tip.
    await client.refundTransaction(null, businessId, payment.id, null, 10);
    const back = await client.retrieveLatestTransactionByOriginalTransactionId(null, businessId, payment.id);
    expect(sumOf(back.tenders, tender => tender.amount)).toBe(10);
    expect(sumOf([back.subtotal, back.tax, back.tips], amount => amount)).toBe(10);
  });

  it('gives the rest of a payment back with its part of the tax', async () => {
    const { id, products } = await newOrder();
    const { transactions } = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
    // Leaves 0.92 of the payment. The refund by item can promise no more than that, although the
    // goods cost 25.92, and it divides it as the order did: 0.85 for the goods and 0.07 tax.
    await client.refundTransaction(null, businessId, transactions![0].id, null, 25);
    const lines = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
    expect(await client.createOrderRefund(null, businessId, id, lines)).toMatchObject({ subtotal: 0.85, tax: 0.07 });
  });

  it('lets nobody else take goods back for money', async () => {
    const { id, products } = await newOrder();
    await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
    const lines = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
    // Made by Elena beforehand, so that Aisha has a real refund to pay out or to cancel.
    const refund = await client.createOrderRefund(null, businessId, id, lines);
    await cloud.signIn('aisha@harbor.example');
    const ways = [
      client.createOrderRefund(null, businessId, id, lines),
      client.createUnreferencedRefund(null, businessId, []),
      client.refundOrderRefundCash(null, businessId, refund.id),
      client.cancelOrderRefund(null, businessId, refund.id),
    ];
    expect(await Promise.all(ways.map(refused))).toEqual(ways.map(() => 'auth/forbidden'));
    await cloud.signIn('elena@harbor.example');
    // No money may have moved in spite of the four attempts, so the payment still has nothing
    // refunded.
    expect((await read(id)).getPurchaseTransactions()[0].refundedAmount).toBe(0);
  });

  it('is closed to strangers', async () => {
    const { id } = await newOrder();
    await cloud.backend.auth.createUser('stranger@mail.example', 'a stranger’s password');
    const stranger = await client.login(await cloud.backend.auth.idToken());
    // An order that is not hers looks to a stranger as if it did not exist, both when she reads it
    // and when she pays for it.
    expect(await refused(client.retrieveOrder(stranger.id, id))).toBe('request/not_found');
    expect(await refused(client.cashPaymentReceived(stranger.id, id, cash(25.92), 0, false, 0, []))).toBe(
      'request/not_found',
    );
    // Now the stranger names Elena's id while signed in as herself. The refusal is another one
    // here: she may not act for that user at all.
    expect(await refused(client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []))).toBe('auth/forbidden');
    await cloud.signIn('elena@harbor.example');
  });
});

it('lets one till at a time give the same money back at its terminal', async () => {
  const pay = async () => {
    const { id, products } = await newOrder();
    // The order's id makes the transactionId differ from pay to pay; with the same one, the second
    // charge would be refused as belonging to another order.
    const { transactions } = await client.cardPaymentReceive(elena, id, null, false, 0, [], 25.92, charge(`H${id}`));
    return { id, products, transactionId: transactions![0].id! };
  };
  /** Each till by the reference of what it does. */
  const hold = (reference: string, amount: number, subject: object, type: 'refund' | 'void' = 'refund') =>
    refused(client.holdRefund(null, businessId, reference, { type, amount, ...subject }, ['one', 'two']));
  // The key is the reference under which the refund was held. By it a till's report is matched
  // with its own hold, while the holds of other tills stand against it.
  const report = (reference: string, id: number, amount: number, refundId?: number | null) =>
    refused(
      client.withKey(reference).refundTransaction(null, businessId, id, charge(`${reference} ${id}`), amount, refundId),
    );
  // 25.92 is there to give back. With 15 held by the first till, another 15 does not fit, nor does
  // a void, which needs all of it; 10 does, and leaves 0.92 free.
  const { transactionId } = await pay();
  expect(await hold('one', 15, { transactionId })).toBeNull();
  expect(await hold('two', 15, { transactionId })).toBe('refund/under_way');
  expect(await hold('two', 25.92, { transactionId }, 'void')).toBe('refund/under_way');
  expect(await hold('two', 10, { transactionId })).toBeNull();
  // No till has held anything under 'three', so its 5 would have to come out of the free 0.92.
  expect(await report('three', transactionId, 5)).toBe('refund/under_way');
  // Gives the 10 of the second till free again. The first then reports its 15, which turns the
  // hold into a real refund.
  await client.releaseRefund(null, businessId, 'two');
  expect(await report('one', transactionId, 15)).toBeNull();
  // The same request as before, but refused for another reason: nothing is under way any more, and
  // only 10.92 of the payment is left.
  expect(await hold('two', 15, { transactionId })).toBe('transaction/refund_amount');

  // A refund by item is not paid out of the drawer while a terminal is at it, nor withdrawn.
  const { id, products, transactionId: other } = await pay();
  const lines = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
  const { id: orderRefundId } = await client.createOrderRefund(null, businessId, id, lines);
  // Holds the payment and the refund by item together, so that both the drawer and a cancellation
  // are kept off until the terminal has finished.
  expect(await hold('four', 25.92, { transactionId: other, orderRefundId })).toBeNull();
  const cashOut = () => refused(client.refundOrderRefundCash(null, businessId, orderRefundId));
  expect(await cashOut()).toBe('refund/under_way');
  expect(await refused(client.cancelOrderRefund(null, businessId, orderRefundId))).toBe('refund/under_way');
  expect(await report('four', other, 25.92, orderRefundId)).toBeNull();
  // Told again by another till, which has found it in the terminal's history.
  const again = client.refundTransaction(null, businessId, other, charge(`four ${other}`), 25.92, orderRefundId);
  // It comes without the key of the hold but with the same transactionId, so it is known as the
  // refund already made and goes through without giving the money back again.
  expect(await refused(again)).toBeNull();
  expect(await cashOut()).toBe('order_refund/paid_out');
});

it('asks for the money again when a payment is voided, until its batch is closed', async () => {
  // The first terminal of the list; its payments need a word from the terminal itself before they
  // can be voided.
  const [counter] = await client.retrieveTerminals(null, businessId);
  const { id } = await newOrder();
  const pay = (name: string) =>
    client.cardPaymentReceive(elena, id, counter.id, false, 0, [], 25.92, charge(name, { maskedPan: '****4242' }));
  const [first] = (await pay('B1')).transactions!;
  // Without a charge there is no proof that the terminal has undone anything, so the payment
  // stays. With one, the order is back to owing everything.
  expect(await refused(client.voidTransaction(null, businessId, first.id, null))).toBe('terminal/not_found');
  await client.voidTransaction(null, businessId, first.id, charge('B2'));
  expect(await read(id)).toMatchObject({ paid: 0, paymentStatus: 'pending' });

  const second = (await pay('B3')).getPurchaseTransactions()[0];
  const [batch, ...others] = await client.retrieveOpenBatchesForEntity(null, businessId);
  // The batch nets 25.92, the second payment alone, since the first was charged and voided within
  // it. The empty rest shows that no other batch is open.
  expect([batch.netAmount, others]).toEqual([25.92, []]);
  await client.closeTerminalBatch(null, businessId, counter.merchantId, counter.id, batch.id);
  // Closing the batch ends the time for voiding, even with a charge at hand. Money can then go
  // back only as a refund.
  expect(await refused(client.voidTransaction(null, businessId, second.id, charge('B4')))).toBe('transaction/settled');
  expect((await read(id)).getPurchaseTransactions()[0].canRefund()).toBe(true);
});

it('has the processor give back what a reader has read, and of other terminals only where the account allows it', async () => {
  const [counter, reader] = await client.retrieveTerminals(null, businessId);
  // Refunds 5 of a new sale without any report from a terminal, so it has to be the processor that
  // gives the money back.
  const give = async ({ id: terminalId }: typeof counter, name: string) => {
    const { id } = await newOrder();
    const paid = await client.cardPaymentReceive(elena, id, terminalId, false, 0, [], 25.92, charge(name));
    return refused(client.refundTransaction(null, businessId, paid.transactions![0].id, null, 5));
  };
  // A payment taken by the reader can be refunded in this way at once. One from the counter is
  // refused until the option of the business allows it.
  expect(await give(reader, 'R1')).toBeNull();
  expect(await give(counter, 'R2')).toBe('terminal/not_found');
  // The option stays on from here, so a refund that should fail for want of its terminal has to be
  // tested before this point.
  const [options] = cloud.records.list('entity-options', `businesses/${businessId}`);
  cloud.records.update(options, { allowTransactionOperationsWithoutTerminal: true });
  expect(await give(counter, 'R3')).toBeNull();
  const [merchant] = cloud.records.list('merchants', `businesses/${businessId}`);
  // With a merchant that is not for practice there is no processor to ask, and even the reader's
  // payment is refused. The row is read again before it is put back, since the tests below need it
  // as it was.
  cloud.records.update(merchant, { isPractice: false });
  expect(await give(reader, 'R4')).toBe('processor/not_connected');
  cloud.records.update(cloud.records.get('merchants', merchant.id)!, { isPractice: true });
});

it('counts a charge for the next open bill when it names none', async () => {
  const { id } = await newOrder();
  // One bill of 10 is asked for; the rest of the order, 15.92, becomes a second one.
  const amounts = [{ cardAmount: 10, cashAmount: 10 }];
  const { bills } = await client.splitOrderPaymentAmount(elena, { orderId: id!, amounts });
  // Cash must say which bill it is for. The card charge below names none either, but is counted
  // for the bill still open and completes the order.
  expect(await refused(client.cashPaymentReceived(elena, id, cash(10), 0, false, 0, []))).toBe('request/not_found');
  await client.cashPaymentReceived(elena, id, cash(10), 0, false, 0, [], bills[0].id);
  const paid = await client.cardPaymentReceive(elena, id, null, false, 0, [], 15.92, charge('D1'));
  expect(paid).toMatchObject({ total: 25.92, paid: 25.92, paymentStatus: 'completed' });
});

it('shares the rest of a split order anew once somebody has paid', async () => {
  const { id } = await newOrder();
  // Splits by sums that are the same in cash and by card; what they leave of the order becomes one
  // more bill.
  const split = (...sums: number[]) => {
    const amounts = sums.map(sum => ({ cardAmount: sum, cashAmount: sum }));
    return client.splitOrderPaymentAmount(elena, { orderId: id!, amounts });
  };
  const { bills } = await split(10);
  // The order has been split already and nobody has paid, so it cannot be split anew yet.
  expect(await refused(split(5))).toBe('order/payment_split');
  await client.cashPaymentReceived(elena, id, cash(10), 0, false, 0, [], bills[0].id);
  // After the first 10 only 15.92 is left to share, so 16 is too much.
  expect(await refused(split(16))).toBe('order/split_amount');
  // For a bill that will be no more.
  const [terminal] = await client.retrieveTerminals(null, businessId);
  // Found in the terminal's history, but not applied yet. The split that follows replaces the
  // bills, and the payment must still find its place afterwards.
  const found = await client.recoverHistorySale(elena, id, terminal.id, 5, charge('D2'));
  const shared = await split(5, 5);
  // The paid bill stays as it is. The open 15.92 is shared into 5, 5 and the 5.92 that is left
  // over, while the order keeps its own sums.
  expect(shared.bills.map(({ total, status }) => [total, status])).toEqual([
    [10, 'paid'],
    [5, 'pending'],
    [5, 'pending'],
    [5.92, 'pending'],
  ]);
  expect(await read(id)).toMatchObject({ subtotal: 24, tax: 1.92, total: 25.92, paid: 10 });
  // Counts 5 on top of the 10, though the bill that was open when the sale was found exists no
  // more.
  await client.applyRecoveredHistoryPayment(null, businessId, found.id);
  expect(await read(id)).toMatchObject({ total: 25.92, paid: 15 });
});

it('leaves the whole tax in the payments, though their bills were made anew meanwhile', async () => {
  const { id } = await newOrder('Lobster Roll', 5);
  const split = (...sums: number[]) =>
    client.splitOrderPaymentAmount(elena, {
      orderId: id!,
      amounts: sums.map(sum => ({ cardAmount: sum, cashAmount: sum })),
    });
  const pay = (value: number, billId: number | null = null) =>
    client.cashPaymentReceived(elena, id, cash(value), 0, false, 0, [], billId);
  // Five rolls cost 129.60 with tax. This payment is made before there are any bills and leaves
  // 25.17 to share.
  await pay(104.43);
  // What was paid stands first among the bills, then the 12.36 asked for, and last the remaining
  // 12.81, which is paid below in two parts, 4.81 and 8.
  const { bills } = await split(12.36);
  let order = await pay(4.81, bills.at(-1)!.id);
  order = await pay(12.36, bills[1].id);
  order = await pay(8, bills.at(-1)!.id);
  // Each payment rounds its own part of the tax, so the last one has to take what the others have
  // left over for the sum to be exact.
  expect([order.paymentStatus, sumOf(order.transactions, ({ tax }) => tax)]).toEqual(['completed', order.tax]);
});

describe('once money has gone back to one guest', () => {
  // Refunds the first payment of the order; without an amount, all of it.
  const refund = ({ transactions }: Order, amount?: number) =>
    client.refundTransaction(null, businessId, transactions![0].id, null, amount);

  it.each([
    ['whole', undefined],
    ['a part', 4],
  ])('takes from each other what is still hers to pay (%s)', async (_, amount) => {
    const { id } = await newOrder();
    // Three bills come of this: 10, 8 and the remaining 7.92.
    const amounts = [10, 8].map(sum => ({ cardAmount: sum, cashAmount: sum }));
    const { bills } = await client.splitOrderPaymentAmount(elena, { orderId: id!, amounts });
    const pay = (at: number, value: number) =>
      client.cashPaymentReceived(elena, id, cash(value), 0, false, 0, [], bills[at].id);
    await refund(await pay(0, 10), amount);
    // The first guest's bill takes no money again, whether all of it or only 4 went back. The
    // second bill still takes its 8 and not 9, so the refund is not passed on to the others.
    expect(await refused(pay(0, 10))).toBe('payment/collect_order_refunded');
    expect(await refused(pay(1, 9))).toBe('payment/amount_exceeds_due');
    await pay(1, 8);
    // Paid reaches the full 25.92 even though money was returned, because a refund does not reopen
    // what its payment had covered.
    expect(await pay(2, 7.92)).toMatchObject({ total: 25.92, paid: 25.92, paymentStatus: 'completed' });
  });

  it('leaves on the order what was given back, so that the others pay for all that they had', async () => {
    // Two rolls for 51.84, on an order still in progress, so that a refused edit is due to the
    // payment and not to the state of the order.
    const { id } = await newOrder('Lobster Roll', 2, null, 'in-progress');
    await refund(await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []));
    const order = await read(id);
    const products = order.products!.map(line => line.copyWith({ quantity: 1 }));
    // Cutting the line to one roll would take away what the refunded payment had paid for, and the
    // other guest would owe nothing.
    expect(await refused(client.editOrder(elena, id, order.copyWith({ products }), 'in-progress'))).toBe(
      'order/lines_paid',
    );
    // The second half brings paid to 51.84: the refunded 25.92 still covers its own roll.
    const paid = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
    expect(paid).toMatchObject({ total: 51.84, paid: 51.84, paymentStatus: 'completed' });
  });
});

it('sells and takes gift cards', async () => {
  const { id } = await newOrder('Gift Card $25');
  const cards = () => cloud.records.list('platform-cards');
  // No card exists until its order is paid. The list has to be empty here, so no test before this
  // one may have sold a gift card.
  expect(cards()).toEqual([]);
  const { transactions } = await client.cashPaymentReceived(elena, id, cash(25), 0, false, 0, []);
  const [card]: Row[] = cards();
  expect(card).toMatchObject({ status: 'active', balance: { amount: 25 } });

  const lunch = await newOrder();
  const pay = (amount: number) => client.giftCardPaymentReceived(elena, lunch.id, amount, false, 0, [], card.id);
  // The lunch costs 25.92 and the card holds 25. The payment is refused as a whole and not cut
  // down to what is there.
  expect(await refused(pay(25.92))).toBe('platform_card/insufficient_balance');
  const paid = await pay(25);
  expect([paid.paid, cards()[0].balance.amount]).toEqual([25, 0]);
  // Voiding the lunch puts the 25 back on the card. It has to come first: the sale of a card
  // cannot be voided while money from the card is spent.
  await client.voidTransaction(null, businessId, paid.transactions![0].id, null);
  expect(cards()[0].balance.amount).toBe(25);
  await client.voidTransaction(null, businessId, transactions![0].id, null);
  expect(cards()[0].status).toBe('inactive');
});

it('lets a customer buy on credit again once that was given back', async () => {
  const owner = `businesses/${businessId}` as const;
  const [customer] = cloud.records.list('customers', owner);
  // The limit of 30 has room for one roll at 25.92 but not for two, which would be 51.84.
  const profile = cloud.records.insert('credit-profiles', owner, { active: true, limitAmount: 30 });
  cloud.records.update(customer, { creditProfileId: profile.id });
  const buy = async () => {
    const { id } = await newOrder('Lobster Roll', 1, customer.id);
    return client.clientCreditPaymentReceived(elena, id, 25.92, false, 0, [], profile.id);
  };
  const { transactions } = await buy();
  expect(await refused(buy())).toBe('credit_profile/limit_reached');
  // Leaves 4.08 owed. Another roll then brings the debt to exactly 30, which the limit still
  // allows. Voiding it goes back to 4.08, so the last purchase fits as well.
  await client.refundTransaction(null, businessId, transactions![0].id, null, 21.84);
  await client.voidTransaction(null, businessId, (await buy()).getPurchaseTransactions()[0].id, null);
  await buy();
});

it('takes a tip from the gift card that has paid, as far as it goes', async () => {
  const sale = await newOrder('Gift Card $25');
  await client.cashPaymentReceived(elena, sale.id, cash(25), 0, false, 0, []);
  // Reads the card anew each time, because its balance changes with each payment, and finds it by
  // the order that sold it, since other tests have left cards behind.
  const read = () => cloud.records.list('platform-cards', null, { orderId: sale.id! })[0];
  const { id, total } = await newOrder('Espresso');
  const paid = await client.giftCardPaymentReceived(elena, id, total!, false, 0, [], read().id);
  const tip = (amount: number) =>
    client.tipAdjustmentTransaction(null, businessId, paid.transactions![0].id, [], amount, null);
  // The tip comes from the same card as the payment, so it cannot be more than the card still
  // holds.
  expect(await refused(tip(500))).toBe('platform_card/insufficient_balance');
  await tip(2);
  expect(read().balance.amount).toBeCloseTo(25 - total! - 2);
  // Gives back the payment and the tip of 2 together, so the card is full again.
  await client.voidTransaction(null, businessId, paid.transactions![0].id, null);
  expect(read().balance.amount).toBe(25);
});

it('lets gift cards follow what their order sells, and keeps the money of those that have paid', async () => {
  const sale = await newOrder('Gift Card $25');
  await client.cashPaymentReceived(elena, sale.id, cash(25), 0, false, 0, []);
  const cards = () => cloud.records.list('platform-cards', null, { orderId: sale.id! });
  const sell = async (name: string, quantity: number, rest?: number) => {
    // The order was completed when it was made, so it is set in progress before its lines are
    // changed.
    await client.updateOrderInProgress(elena, sale.id);
    const [{ id: itemId }] = cloud.records.list('items', `businesses/${businessId}`, { name });
    // The same orderReference in each edit, so that one line changes its item and its quantity.
    const swapped = { orderReference: 'swapped', itemId, quantity, customPricing: false };
    const other = { orderReference: 'rest', name: 'Basket', quantity: 1, customPricing: true, customPrice: rest };
    const products = rest ? [swapped, other] : [swapped];
    const order = { id: sale.id, businessId, type: 'local', behavior: 'sale', products };
    await client.editOrder(elena, sale.id, new Order().deserialize(order));
  };
  const isActive = () => cards().map(({ status }) => status === 'active');
  await sell('Gift Card $25', 2);
  // Two cards cost 50 and 25 was paid before, so this pays for the second one.
  await client.cashPaymentReceived(elena, sale.id, cash(25), 0, false, 0, []);
  expect(isActive()).toEqual([true, true]);
  // Two rolls cost 51.84, and no card is sold any more, so both go inactive. They are taken up
  // again when the order returns to two cards, and no new ones are made.
  await sell('Lobster Roll', 2);
  expect(isActive()).toEqual([false, false]);
  await sell('Gift Card $25', 2);
  expect(isActive()).toEqual([true, true]);

  const coffee = await newOrder('Espresso');
  // Spends from the second card, which from now on must neither be withdrawn by a void nor dropped
  // by an edit.
  await client.giftCardPaymentReceived(elena, coffee.id, coffee.total!, false, 0, [], cards()[1].id);
  const [payment] = await client.retrieveOrderTransactions(elena, sale.id);
  const voided = client.voidTransaction(null, businessId, payment.id, null);
  expect(await refused(voided)).toBe('platform_card/used');
  expect(await refused(sell('Lobster Roll', 2))).toBe('platform_card/used');
  // With its tax of 1.85 the basket costs what the other card did.
  await sell('Gift Card $25', 1, 23.15);
  // Of the two cards the unused one is given up, though it comes first. The order still costs 50,
  // which is what was paid for it.
  expect(isActive()).toEqual([false, true]);
});

it('voids cash at one of two tills, so that one drawer opens', async () => {
  const { id } = await newOrder();
  const { transactions } = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
  // Both voids start together. Either may win, so the outcomes are sorted before they are
  // compared; exactly one must go through.
  const tills = [1, 2].map(() => refused(client.voidTransaction(null, businessId, transactions![0].id, null)));
  expect((await Promise.all(tills)).sort()).toEqual([null, 'transaction/not_voidable'].sort());
});

it('gives money back once, whether by the refund that was promised or by the payment itself', async () => {
  const { id, products } = await newOrder();
  const { transactions } = await client.cashPaymentReceived(elena, id, cash(25.92), 0, false, 0, []);
  const items = [{ productId: products![0].id!, quantity: 1, inventoryType: RefundInventoryType.RETURN }];
  const refund = await client.createOrderRefund(null, businessId, id, items);
  // The void returns all of the money, so nothing is left of what the refund by item had promised,
  // and the drawer must not pay it out as well.
  await client.voidTransaction(null, businessId, transactions![0].id, null);
  expect(await refused(client.refundOrderRefundCash(null, businessId, refund.id))).toBe('order_refund/paid_out');
});

it('splits an order into bills that cost in cash what their part of it does', async () => {
  const { id } = await newOrder();
  const split = (cashAmount: number) =>
    client.splitOrderPaymentAmount(elena, { orderId: id!, amounts: [{ cardAmount: 25.92, cashAmount }] });
  // A bill for the whole 25.92 by card cannot cost 0.02 in cash. With the same sum in both, it
  // covers the entire order, and no second bill is left over.
  expect(await refused(split(0.02))).toBe('order/split_amount');
  expect((await split(25.92)).bills).toHaveLength(1);
});

it('lets guests pay less in cash, all of it or a part', async () => {
  const owner = `businesses/${businessId}` as const;
  // Switched off again at the end, because the prices of all other tests depend on it.
  cloud.records.update(cloud.records.list('entity-options', owner)[0], { cashDiscount: true });
  await client.updateCashDiscountSettings(null, businessId, 0.04, null);
  const order = await newOrder();
  // The price on the order is the one for cards: 24 and 4 percent is 24.96. The cash total stays
  // at the 25.92 that a roll costs otherwise.
  expect(order).toMatchObject({ subtotal: 24.96, total: 26.95, cashTotal: 25.92, allowCashDiscount: true });
  expect(await client.retrieveOrderCashDiscountTotals(elena, order.id)).toMatchObject({ subtotal: 24, total: 25.92 });
  const half = await client.cashPaymentReceived(elena, order.id, cash(12.96), 0, true, 0, []);
  // Half of the cash total is paid, so half of the difference of 1.03 falls away, and the total
  // goes from 26.95 to 26.44. The cash total does not move.
  expect([half.total, half.cashTotal]).toEqual([26.44, 25.92]);
  const whole = await client.cashPaymentReceived(elena, order.id, cash(12.96), 0, true, 0, []);
  // With the other half the whole difference is gone. The discount of 0.96 is counted before tax,
  // 24.96 less 24.
  expect(whole).toMatchObject({ total: 25.92, paid: 25.92, cashDiscountTotal: 0.96, paymentStatus: 'completed' });
  cloud.records.update(cloud.records.list('entity-options', owner)[0], { cashDiscount: false });
});

it('takes food benefits for food, without its tax', async () => {
  const owner = `businesses/${businessId}` as const;
  const [soup] = cloud.records.list('items', owner, { name: 'Tomato Soup' });
  cloud.records.update(soup, { snapEligible: true });
  const order = await newOrder('Tomato Soup', 2);
  // Two soups are 15.90 and 1.27 tax. Only the 15.90 can be paid with food benefits.
  expect(order).toMatchObject({ total: 17.17, calculations: [{ snapTotal: 15.9 }] });
  const amounts = [{ cardAmount: 7.95, cashAmount: 7.95, ebtAccountType: 'snap' }];
  const { bills } = await client.splitOrderPaymentAmount(elena, {
    orderId: order.id!,
    amounts,
    ebtAccountType: 'snap',
  });
  // Half of the tax of 1.27 falls away.
  expect(bills.map(({ tax, total, ebtAccountType }) => [tax, total, ebtAccountType])).toEqual([
    [0, 7.95, 'snap'],
    [0.64, 8.59, null],
  ]);
  const pay = [elena, order.id, null, false, 0, [], 7.95, charge('C1'), null, bills[0].id, 'snap'] as const;
  // The total falls from 17.17 to 16.54, as the 0.63 of tax on the goods paid with benefits is no
  // longer asked for. The other bill of 8.59 is what then remains.
  expect(await client.cardPaymentReceive(...pay)).toMatchObject({
    total: 16.54,
    paid: 7.95,
    snapPaidAmount: 7.95,
    snapTaxExempted: 0.63,
    paymentStatus: 'partial',
  });
  const rest = await client.cashPaymentReceived(elena, order.id, cash(8.59), 0, false, 0, [], bills[1].id);
  expect(rest.paymentStatus).toBe('completed');
  expect((await client.retrieveOrderPaymentBills(elena, order.id)).map(bill => bill.status)).toEqual(['paid', 'paid']);

  // They go back to their own card: the drawer gives back only what came into it.
  const { products, transactions } = await client.retrieveOrder(elena, order.id);
  const items = [{ productId: products![0].id!, quantity: 2, inventoryType: RefundInventoryType.RETURN }];
  const owed = await client.createOrderRefund(null, businessId, order.id, items);
  // The refund owes 16.54 in all, but the cash drawer only 8.59 of it. Asked with null,
  // getOutstandingFor leaves out the 7.95 that belongs to the food benefits.
  expect([owed.getTotal(), owed.getOutstandingFor(null)]).toEqual([16.54, 8.59]);
  const inCash = await client.refundOrderRefundCash(null, businessId, owed.id);
  expect([inCash.getOutstanding(), inCash.getOutstandingFor(null)]).toEqual([7.95, 0]);
  // The drawer has nothing more to give, although the refund itself is still open; only the
  // payment with benefits can return the rest.
  expect(await refused(client.refundOrderRefundCash(null, businessId, owed.id))).toBe('order_refund/paid_out');
  const paid = transactions!.find(payment => payment.hasFoodBenefits())!;
  expect(inCash.getOutstandingFor(paid)).toBe(7.95);
});

test('the payments of an order together have its tax, however it was shared', async () => {
  const { id, tax } = await newOrder('Latte');
  // Three guests share 5.40 evenly. A third of the 0.40 tax is 0.13 when rounded, and three of
  // those make 0.39, so one payment has to carry the missing cent.
  for (let guest = 0; guest < 3; guest++) await client.cashPaymentReceived(elena, id, cash(1.8), 0, false, 0, []);
  const payments = await client.retrieveOrderTransactions(elena, id);
  expect([tax, sumOf(payments, payment => payment.tax)]).toEqual([0.4, 0.4]);
});

test('a device sets the price of what the catalog leaves open, and of nothing else', async () => {
  const sell = async (name: string) => {
    const [{ id: itemId }] = cloud.records.list('items', `businesses/${businessId}`, { name });
    // Asks for a price of 1 whatever the item is. The catalog decides: the special order takes it,
    // while the latte stays at 5, both when the order is made and when it is edited.
    const line = { orderReference: name, itemId, quantity: 1, customPricing: true, customPrice: 1 };
    const order = new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products: [line] });
    const saved = await client.createOrder(elena, order, 'in-progress');
    return [saved.subtotal, (await client.editOrder(elena, saved.id, order)).subtotal];
  };
  expect([await sell('Special Order'), await sell('Latte')]).toEqual([
    [1, 1],
    [5, 5],
  ]);
});

test('what a customer has signed is kept with the payment, for the team alone', async () => {
  const { id } = await newOrder();
  // Six bytes before encoding, which is the size that the stored resource must show; the base64
  // text itself would be longer.
  const drawing = Buffer.from('<svg/>').toString('base64');
  const paid = await client.cardPaymentReceive(elena, id, null, false, 0, [], 25.92, charge('S1'), drawing);
  const { signatureResourceId } = cloud.records.get('transactions', paid.transactions![0].id!)!;
  const { code, access, size } = cloud.records.get('resources', signatureResourceId)!;
  expect([access, size]).toEqual(['private', 6]);
  // Asked for without signing in. Even with the right code the drawing is answered as if it did
  // not exist.
  expect((await fetch(`${cloud.origin}/v1/resource/${code}`)).status).toBe(404);
});
