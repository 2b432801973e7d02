/*
 * Checks over the REST routes who is owed what from payments, how payouts settle it, and what the
 * money accounts show afterwards. A test brings in money with `sell`, which calls the order code
 * directly, then mostly goes through `rest` for voids, refunds, payouts and accounts. Open shares
 * come from `openOf`, `linesOf` turns them into payout lines, and `payOut` sends these back. The
 * helpers read `rest` and the three members when they are called, so they work only once
 * `beforeEach` has filled them. `toMatchObject` compares the length of arrays too, so one share
 * too many fails a test.
 */
import { sumOf } from '@/models/amounts';
import { inNameOf } from '../rest/inNameOf';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { recordPayment } from './orders/pay';
import { createOrder } from './orders/save';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let [elena, marcus, aisha]: Row[] = [];
// Each test gets a store of its own, because payments or payouts left by another would change the
// sums it expects.
beforeEach(async () => {
  rest = await openTestRest();
  [elena, marcus, aisha] = ['Elena', 'Marcus', 'Aisha'].map(rest.member);
});
afterEach(() => rest.store.close());

const at = (path: string) => `v1/businesses/${rest.cafe.id}/finance/${path}`;
/**
 * The last 24 hours, reckoned anew at each call: a fixed end would leave out payments made later
 * in the same test.
 */
const days = () => `dateFrom=${new Date(Date.now() - 86_400_000).toISOString()}&dateTo=${new Date().toISOString()}`;

/** A latte with a tip for Aisha, paid in cash unless something else is said. */
function sell(tip: number, way: object = { type: 'cash' }): Row {
  const { tools, owner, cafe, itemOf } = rest;
  const call = inNameOf(tools, owner);
  const order = createOrder(call, {
    businessId: cafe.id,
    behavior: 'sale',
    type: 'local',
    products: [itemOf('Latte')],
  });
  // Adding total and tip as floating point can leave a tail, as 0.1 + 0.2 gives
  // 0.30000000000000004; rounding in cents makes it 0.3 again, so that exact comparisons hold.
  const amount = Math.round((order.total + tip) * 100) / 100;
  // Without a tip the list stays empty, so no share of zero is reported for Aisha.
  const tips = tip ? [{ userId: aisha.id, amount: tip }] : [];
  const report = { tenders: [{ ...way, amount }], amount, tips, cashDiscount: false, billId: null };
  return recordPayment(call, { order, owner, byStaff: true }, report);
}
/**
 * Checks the answer itself, so that a refused void fails here and not later as a wrong sum.
 */
const takeBack = async ({ id }: Row) =>
  expect(await rest.send(elena, 'POST', `v1/businesses/${rest.cafe.id}/transactions/${id}/void`)).toMatchObject({
    status: 200,
  });
/**
 * A member asks for her own open shares, `null` for those of the business.
 */
const openOf = (user: Row | null) =>
  rest.ask(elena, 'GET', at(`payouts?${days()}&${user ? `target=member&memberUserId=${user.id}` : 'target=business'}`));

/**
 * Claims the whole remainder of each share. A test that wants to pay less, or to send an outdated
 * claim, passes its own `lines` to `payOut`.
 */
const linesOf = ({ transfers }: { transfers: Row[] }) =>
  transfers.map(({ id, remainder }) => ({ transactionTransferId: id, amount: remainder }));
/**
 * Pays Aisha all she has open unless `more` says otherwise: it is spread last and so replaces the
 * target, the member or the lines. The raw answer is returned, so that refusals can be checked by
 * their status.
 */
const payOut = async (by: Row, more: object = {}, headers = {}) => {
  const body = { target: 'member', memberUserId: aisha.id, lines: linesOf(await openOf(aisha)), ...more };
  return rest.send(by, 'POST', at('payouts'), body, headers);
};

// The tip of 1.15 goes to Aisha and the rest to the business. Both together must be exactly the
// two payments that stand; the voided one, with its tip of 3, appears on neither side.
it('shares out to the cent what payments have brought, and what went back no more', async () => {
  const [payment, other] = [sell(1.15), sell(0)];
  const voided = sell(3);
  await takeBack(voided);
  const [ofAisha, ofBusiness] = [await openOf(aisha), await openOf(null)];
  expect(ofAisha.transfers).toMatchObject([{ type: 'tip', remainder: 1.15, orderId: payment.orderId }]);
  expect(sumOf([...ofAisha.transfers, ...ofBusiness.transfers] as Row[], one => one.remainder)).toBe(
    sumOf([payment, other], one => one.amount),
  );
});

// Three sales, but only the cash of the first is there to bank: the single expected share is as
// large as that one payment.
it('has nothing to bank of what was bought on credit or with a gift card', async () => {
  const { amount } = sell(0);
  for (const type of ['client-credit', 'gift-card']) sell(0, { type });
  expect((await openOf(null)).transfers).toMatchObject([{ type: 'sale', remainder: amount }]);
});

// At a rate of 0.125 the charge of 1.25 stands for goods of 10. It belongs to Aisha as the seller,
// and the business keeps the total less 1.25.
it('gives a service charge that counts as a tip to whoever has served, and takes it back with the goods', async () => {
  const { records, owner, cafe, ask, itemOf } = rest;
  records.insert('taxes', owner, {
    ...{ name: 'Service', type: 'order', category: 'fee', fixed: 0, rate: 0.125 },
    ...{ enabled: true, autoDineIn: true, generateTips: true },
  });
  const products = [itemOf('Latte', 2)];
  const sale = { businessId: cafe.id, type: 'dine-in', orderStatus: 'completed', sellerUserId: aisha.id, products };
  const order = await ask(elena, 'POST', 'v1/users/me/orders', sale);
  const path = `v1/users/me/orders/${order.id}/pay-cash`;
  // Two payments, 4 and the rest, so the charge has to come out at 1.25 over both and not once for
  // each.
  for (const amount of [4, order.total - 4]) await ask(elena, 'POST', path, { tenders: [{ type: 'cash', amount }] });
  // Summed, since her share may lie in more than one transfer.
  const tipsOf = async () => sumOf((await openOf(aisha)).transfers as Row[], one => one.remainder);
  expect([order.tip, await tipsOf()]).toEqual([1.25, 1.25]);
  expect((await openOf(null)).transfers).toMatchObject([{ remainder: order.total - 1.25 }]);
  // What a guest gives beside that stays with whom she has given it to.
  const [payment] = records.list('transactions', null, { orderId: order.id });
  // Elena gets this tip although Aisha has sold the goods, which tells a given tip apart from the
  // service charge.
  const tips = [{ userId: elena.id, amount: 2 }];
  await ask(elena, 'POST', `v1/${owner}/transactions/${payment.id}/tip`, { amount: 2, tips });
  const items = [{ productId: order.products[0].id, quantity: 2, inventoryType: 'return' }];
  const { id } = await ask(elena, 'POST', `v1/${owner}/order-refunds?orderId=${order.id}`, { items });
  await ask(elena, 'POST', `v1/${owner}/order-refunds/${id}/cash`);
  // With both lattes returned, the charge and the takings are gone, while the 2 for Elena remain
  // open.
  expect([await tipsOf(), (await openOf(null)).transfers]).toEqual([0, []]);
  expect((await openOf(elena)).transfers).toMatchObject([{ remainder: 2 }]);
});

// A commission of 1 lies on the category of the latte. The order is paid in two parts and only the
// latte comes back, so the commission must vanish whichever of the payments the refund is taken
// from.
it('owes nobody a commission for what came back, whichever payment gives its money back', async () => {
  const { records, owner, cafe, ask, itemOf } = rest;
  const [member] = records.list('business-users', owner, { userId: aisha.id });
  records.update(member, { commission: true });
  const [latte, loaf] = ['Latte', 'Sourdough Loaf'].map(name => itemOf(name));
  const { itemCategoryId } = records.get('items', latte.itemId)!;
  // A fixed value and no rate: the expected 1 does not depend on the price.
  records.insert('commissions', owner, {
    businessUserId: member.id,
    itemId: null,
    itemCategoryId,
    value: 1,
    rate: null,
  });
  const sale = { businessId: cafe.id, orderStatus: 'completed', sellerUserId: aisha.id, products: [latte, loaf] };
  const { id: orderId, total, products } = await ask(elena, 'POST', 'v1/users/me/orders', sale);
  const path = `v1/users/me/orders/${orderId}/pay-cash`;
  for (const amount of [7, total - 7]) await ask(elena, 'POST', path, { tenders: [{ type: 'cash', amount }] });
  expect(sumOf((await openOf(aisha)).transfers as Row[], one => one.remainder)).toBe(1);
  const items = [{ productId: products[0].id, quantity: 1, inventoryType: 'return' }];
  const { id } = await ask(elena, 'POST', `v1/${owner}/order-refunds?orderId=${orderId}`, { items });
  await ask(elena, 'POST', `v1/${owner}/order-refunds/${id}/cash`);
  expect((await openOf(aisha)).transfers).toEqual([]);
});

// A repeated request with the same key gets the same answer and pays nothing again: of 5, one
// payout of 2 leaves 3, not 1.
it('pays a share out once, at two devices and after a lost answer', async () => {
  sell(5);
  // Read before the first payout, so these lines still claim the full 5. Marcus is refused with
  // them, and succeeds once `payOut` has read the remaining 3 afresh.
  const lines = linesOf(await openOf(aisha));
  const headers = { 'x-tandrel-idempotency-key': 'one payout' };
  const first = await payOut(elena, { lines: [{ ...lines[0], amount: 2 }] }, headers);
  expect(await payOut(elena, { lines: [{ ...lines[0], amount: 2 }] }, headers)).toEqual(first);
  expect((await openOf(aisha)).transfers).toMatchObject([{ remainder: 3 }]);
  expect(await payOut(marcus, { lines })).toMatchObject({ status: 409 });
  expect(await payOut(marcus)).toMatchObject({ status: 200 });
  expect((await openOf(aisha)).transfers).toEqual([]);
});

// Aisha was paid 5 for a sale that is then voided. Of her next 8 she gets 3, and after that
// nothing is owed either way.
it('takes what has gone back after a payout off what that member has open next', async () => {
  const payment = sell(5);
  await payOut(elena);
  await takeBack(payment);
  sell(8);
  // The open list keeps the 8 whole and names the 5 beside it, whereas the overview below shows
  // the difference of 3.
  expect(await openOf(aisha)).toMatchObject({ transfers: [{ remainder: 8 }], takenBack: 5 });
  const { people } = await rest.ask(elena, 'GET', at(`payouts/overview?${days()}`));
  expect(people).toContainEqual(expect.objectContaining({ userId: aisha.id, remainder: 3 }));
  expect(JSON.parse((await payOut(elena)).text)).toMatchObject({ amount: 3, takenBack: 5 });
  expect(await openOf(aisha)).toEqual({ transfers: [], takenBack: 0 });
});

// The dollar sale must not show among the euros, neither as a share nor as something owed back.
it('owes back what the business was paid of each currency', async () => {
  sell(0);
  const euros = sell(0);
  rest.records.update(euros, { currency: 'eur' });
  const ofBusiness = () => rest.ask(elena, 'GET', at(`payouts?${days()}&target=business&currency=eur`));
  const { transfers } = await ofBusiness();
  expect(transfers).toMatchObject([{ remainder: euros.amount, currency: 'eur' }]);
  // The target and the empty member replace what `payOut` would send for Aisha.
  const paid = await payOut(elena, { target: 'business', memberUserId: null, lines: linesOf({ transfers }) });
  expect(paid).toMatchObject({ status: 200 });
  await takeBack(euros);
  expect(await ofBusiness()).toMatchObject({ takenBack: euros.amount });
});

// Two sales and one latte given back without an order leave one amount to bank. Once that is paid
// out, a second return finds no open share and is shown as `takenBack`.
it('banks no more than is there after goods came back without their sale', async () => {
  const { amount } = sell(0);
  const { id: itemId } = rest.records.update(rest.records.list('items', rest.owner, { name: 'Latte' })[0], {
    supportUnreferencedRefund: true,
  });
  // The refund is first written down and then paid in cash; both steps are needed before money has
  // left.
  const giveBack = async () => {
    const refunds = `v1/${rest.owner}/order-refunds`;
    const { id } = await rest.ask(elena, 'POST', `${refunds}/unreferenced`, { items: [{ itemId, quantity: 1 }] });
    await rest.ask(elena, 'POST', `${refunds}/${id}/cash`);
  };
  sell(0);
  await giveBack();
  const open = await openOf(null);
  expect(open.transfers).toMatchObject([{ remainder: amount }]);
  await payOut(elena, { target: 'business', memberUserId: null, lines: linesOf(open) });
  await giveBack();
  const owed = await rest.ask(elena, 'GET', at(`payouts?${days()}&target=business&currency=usd`));
  expect(owed).toMatchObject({ takenBack: amount });
});

// A refund on a day without sales has no takings of its own to lessen, so it comes off the two
// sales of today and leaves one of them.
it('takes what a quiet day has lost off the days around it', async () => {
  const { records } = rest;
  const [payment, { amount }] = [sell(0), sell(0)];
  const yesterday = new Date(Date.now() - 86_400_000).toISOString();
  // The copy keeps the amount of the payment, but drops its id and its order, so that it stands as
  // a record of its own.
  records.insert('transactions', rest.owner, {
    ...{ ...payment, id: undefined, orderId: null, type: 'refund', createdAt: yesterday },
  });
  expect((await openOf(null)).transfers).toMatchObject([{ remainder: amount }]);
});

// The gift card has brought no cash, yet its return costs some: two cash sales less one refund
// leave a single amount.
it('has less to bank once cash was given for goods that a gift card has paid', async () => {
  const { records, owner, ask } = rest;
  const { amount } = sell(0);
  sell(0);
  const { orderId } = sell(0, { type: 'gift-card' });
  const { products } = records.update(records.get('orders', orderId)!, { orderStatus: 'completed' });
  const refunds = `v1/${owner}/order-refunds`;
  const items = [{ productId: products[0].id, quantity: 1, inventoryType: 'return' }];
  const { id } = await ask(elena, 'POST', `${refunds}?orderId=${orderId}`, { items });
  await ask(elena, 'POST', `${refunds}/${id}/cash`);
  expect((await openOf(null)).transfers).toMatchObject([{ remainder: amount }]);
});

// The refund of 1 comes after the first sale was banked, so the next payout bears it: the amount
// less 1. The last check proves that it is not taken off a second time.
it('takes off once what went back on a day that was banked before its last sale', async () => {
  const bank = async () =>
    JSON.parse((await payOut(elena, { target: 'business', lines: linesOf(await openOf(null)) })).text);
  const { id, amount } = sell(0);
  expect(await bank()).toMatchObject({ amount });
  await rest.ask(elena, 'POST', `v1/${rest.owner}/transactions/${id}/refund`, { amount: 1 });
  sell(0);
  expect(await bank()).toMatchObject({ amount: amount - 1, takenBack: 1 });
  expect(await openOf(null)).toMatchObject({ transfers: [], takenBack: 0 });
});

// The second payout was 8 less 5, so 3. Voiding it opens the 8 and the 5 again and brings the
// account back to 100.
it('opens again what a void payout had paid, what came off it too, and no account has paid it', async () => {
  const account = { name: 'Checking', type: 'checking', use: 'business', currency: 'usd', openingBalance: 100 };
  const { id: financialAccountId } = await rest.ask(elena, 'POST', at('accounts'), {
    ...account,
    openingDate: '2026-01-01',
  });
  const first = sell(5);
  const { id: early } = JSON.parse((await payOut(elena)).text);
  await takeBack(first);
  sell(8);
  const { id } = JSON.parse((await payOut(elena, { financialAccountId })).text);
  // The second void must answer like the first, without giving the money back to the account
  // twice.
  for (const _ of ['once', 'pressed twice'])
    expect(await rest.ask(elena, 'POST', at(`payouts/${id}/void`))).toMatchObject({ status: 'void', amount: 3 });
  expect(await openOf(aisha)).toMatchObject({ transfers: [{ remainder: 8 }], takenBack: 5 });
  expect((await rest.ask(elena, 'GET', at('accounts'))).accounts).toMatchObject([{ balance: 100 }]);
  // She never got the money that went back.
  await rest.ask(elena, 'POST', at(`payouts/${early}/void`));
  expect(await openOf(aisha)).toMatchObject({ transfers: [{ remainder: 8 }], takenBack: 0 });
});

// She is paid 5, then 8 - 5 = 3. Without the first payout she has had 3 of the 8 and is owed 5
// more, hence -5, and with the new 1 she gets 6. Without the second she has had 6 of 9, which is 8
// open less 5.
it('knows what somebody has got too much, in whichever order her payouts are called off', async () => {
  const pay = async () => JSON.parse((await payOut(elena)).text);
  const callOff = ({ id }: Row) => rest.ask(elena, 'POST', at(`payouts/${id}/void`));
  const gone = sell(5);
  const first = await pay();
  await takeBack(gone);
  sell(8);
  const second = await pay();
  await callOff(first);
  sell(1);
  expect(await pay()).toMatchObject({ amount: 6, takenBack: -5 });
  await callOff(second);
  expect(await openOf(aisha)).toMatchObject({ transfers: [{ remainder: 8 }], takenBack: 5 });
});

describe('accounts', () => {
  const account = (more: object) => ({
    ...{ name: 'Checking', type: 'checking', use: 'business', currency: 'usd', openingBalance: 1000 },
    ...{ openingDate: '2026-01-01', ...more },
  });
  const open = (more = {}) => rest.ask(elena, 'POST', at('accounts'), account(more));
  const balances = async () =>
    (await rest.ask(elena, 'GET', at('accounts'))).accounts.map(({ balance }: Row) => balance);
  const summary = () => rest.ask(elena, 'GET', at(`summary?${days()}`));

  // Checking goes 1000 + 50 - 30 - 200 - 5 = 815; the pending 7 does not count. The card goes from
  // -200 to 0. Expenses are 30 and the payout of 5, while the transfer is in neither sum.
  it('count each movement once, and transfers neither as income nor as expense', async () => {
    const checking = await open();
    const card = await open({ name: 'Card', type: 'credit_card', openingBalance: 200, creditLimit: 500 });
    const move = (movement: object) => rest.ask(elena, 'POST', at(`accounts/${checking.id}/transactions`), movement);
    await move({ type: 'income', amount: 50 });
    await move({ type: 'expense', amount: 30 });
    await move({ type: 'expense', amount: 7, status: 'pending' });
    const transfer = await move({ type: 'transfer', amount: 200, counterAccountId: card.id });
    sell(5);
    await payOut(elena, { financialAccountId: checking.id });
    expect(await balances()).toEqual([815, 0]);
    expect(await summary()).toMatchObject({ companyCash: 815, companyCardDebt: 0, income: 50, expense: 35, net: 15 });
    // Deleting the transfer at one account undoes it at both: 815 + 200 = 1015, and the card owes
    // 200 again, which leaves 300 of its 500.
    await rest.ask(elena, 'DELETE', at(`accounts/${checking.id}/transactions/${transfer.id}`));
    expect(await balances()).toEqual([1015, -200]);
    expect(await summary()).toMatchObject({ companyCardDebt: 200, availableCredit: 300 });
  });

  // Opening days at the very edge of a month would slip into the neighbouring one if they were
  // shifted between time zones. December has no entry, as no account existed then.
  it('hold nothing before the month in which they were opened, wherever the shop is', async () => {
    const { records, owner } = rest;
    records.update(records.list('schedules', owner)[0], { timezone: 'America/Santo_Domingo' });
    await open({ openingDate: '2026-03-01' });
    await open({ openingDate: '2026-01-31' });
    const { series } = await rest.ask(elena, 'GET', at('summary?dateFrom=2025-12-15T12:00Z&dateTo=2026-03-15T12:00Z'));
    expect(series.map(({ key, cash }: Row) => [key, cash])).toEqual([
      ['2026-01', 1000],
      ['2026-02', 1000],
      ['2026-03', 2000],
    ]);
  });

  it('pay bills, and the money leaves them with that', async () => {
    const { id: financialAccountId } = await open();
    const { records, owner } = rest;
    const bill = { total: 40, paid: 0, expenseStatus: 'open', currency: 'usd', transactions: [] };
    const { id } = records.insert('expenses', owner, { ...bill, createdAt: new Date().toISOString() });
    const payment = { amount: 40, paymentType: 'bank-transfer', financialAccountId };
    await rest.ask(elena, 'POST', `v1/businesses/${rest.cafe.id}/expenses/${id}/payment`, payment);
    expect(await balances()).toEqual([960]);
    expect(await summary()).toMatchObject({ expense: 40, latest: [{ expenseId: id, amount: 40 }] });

    // On the first of a month in Santo Domingo, which is no day of the month before.
    records.update(records.list('schedules', owner)[0], { timezone: 'America/Santo_Domingo' });
    // Midnight in Santo Domingo is 04:00 UTC, so the payment day must be stored as that moment.
    // The list runs from the newest, which puts this earlier payment last.
    const other = records.insert('expenses', owner, { ...bill, createdAt: new Date().toISOString() });
    const early = { ...payment, paymentDate: '2026-03-01' };
    await rest.ask(elena, 'POST', `v1/businesses/${rest.cafe.id}/expenses/${other.id}/payment`, early);
    const { transactions } = await rest.ask(elena, 'GET', at(`accounts/${financialAccountId}/transactions`));
    expect(transactions.at(-1).transactionDate).toBe('2026-03-01T04:00:00.000Z');
  });

  // Both payouts are refused, and the tip must still be open afterwards: a refusal may not use up
  // the share.
  it('take nothing more once they are closed, nor another currency', async () => {
    const [closed, euros] = [await open(), await open({ currency: 'eur' })];
    await rest.ask(elena, 'POST', at(`accounts/${closed.id}/close`));
    sell(5);
    const income = { type: 'income', amount: 1 };
    expect(await rest.send(elena, 'POST', at(`accounts/${closed.id}/transactions`), income)).toMatchObject({
      status: 409,
    });
    for (const { id } of [closed, euros])
      expect(await payOut(elena, { financialAccountId: id })).toMatchObject({ status: 409 });
    expect((await openOf(aisha)).transfers).toHaveLength(1);
  });

  // Aisha is a member of the team but may not see these figures, not even the overview that has
  // her own share in it.
  it('are not for everybody', async () => {
    for (const path of ['accounts', `summary?${days()}`, `payouts/overview?${days()}`])
      expect(await rest.send(aisha, 'GET', at(path))).toMatchObject({ status: 403 });
  });
});
