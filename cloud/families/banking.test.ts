/*
 * These tests run the bank routes against a fresh test server and its practice bank, both through
 * requests and by looking into the stored records. Each one first inserts the bills or batches it
 * needs and only then links the bank, because linking fetches the lines and looks for their
 * matches in the same step. Anything inserted later needs a rescan before it can be suggested.
 */
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeEach(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
afterEach(() => rest.store.close());

const at = (path: string) => `v1/businesses/${rest.cafe.id}/${path}`;
const ask = (method: string, path: string, body = {}) => rest.ask(elena, method, at(path), body);
const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toISOString();

/**
 * Posts back exactly the link that the server hands out, so the connection is made in the way a
 * shop would make it.
 */
const linkBank = async () => {
  const { link } = await ask('GET', 'bank-connection/practice');
  return ask('POST', 'bank-connection', link);
};
/**
 * An unpaid bill carries no transactions and is open; bill(84, 84) carries one transfer of 84 and
 * is paid. That transfer is what confirming a line must find again instead of paying twice.
 */
const bill = (total: number, paid = 0) => {
  const { records, owner } = rest;
  const supplier = records.insert('suppliers', owner, { name: 'Harbor Roasters' });
  const payment = { id: 1, amount: paid, paymentType: 'bank-transfer', paymentDate: day(3), createdAt: day(3) };
  const transactions = paid ? [payment] : [];
  const expenseStatus = paid === total ? 'paid' : 'open';
  const fields = { total, paid, transactions, expenseStatus, supplierId: supplier.id, currency: 'usd' };
  return records.insert('expenses', owner, { ...fields, createdAt: day(4), invoiceDate: day(4).slice(0, 10) });
};
const queue = () => ask('GET', 'bank-reconciliation');
/**
 * It looks only in the queue, which leaves out ignored and matched lines, so undefined can also
 * mean that a line is done.
 */
const lineOf = async (name: string): Promise<Row> =>
  (await queue()).items.map(({ transaction }: Row) => transaction).find((one: Row) => one.merchantName === name);

it('links only the bank of a shop that practises, and asks no address of a link', async () => {
  const { link } = await ask('GET', 'bank-connection/practice');
  // Each wrong field replaces one field of a good link, so the refusal can only come from that
  // field.
  for (const wrong of [{ code: 'guessed' }, { api: `http://127.0.0.1:9/` }])
    expect(await rest.send(elena, 'POST', at('bank-connection'), { ...link, ...wrong })).toMatchObject({ status: 400 });
  expect(await linkBank()).toMatchObject({ storeId: 'wow-partner', isPractice: true });
  for (const merchant of rest.records.list('merchants', rest.owner))
    rest.records.update(merchant, { isPractice: false });
  expect(await ask('GET', 'bank-connection/practice')).toEqual({ link: null });
});

it('suggests the card batch and the expense that a line belongs to, and nothing again that was rejected', async () => {
  const { records, owner } = rest;
  const batch = records.insert('batches', owner, {
    ...{ status: 'closed', netAmount: 120.5, closedAt: day(2), currency: 'usd', sequenceNumber: 7 },
  });
  const paid = bill(84, 84);
  await linkBank();
  // Both lines are read before anything is decided, since a confirmed one would no longer be in
  // the queue.
  const [deposit, transfer] = [await lineOf('Card deposit'), await lineOf('Harbor Roasters')];
  expect(deposit.links).toMatchObject([
    { entityType: 'batch', entityId: batch.id, entityName: '7', status: 'suggested' },
  ]);
  // The bill has neither a bill number nor a sequence here, so its link is named after the
  // supplier.
  expect(transfer.links).toMatchObject([
    { entityType: 'expense', entityId: paid.id, entityName: 'Harbor Roasters', status: 'suggested' },
  ]);
  await ask('POST', `bank-reconciliation/${deposit.links[0].id}/confirm`);
  await ask('POST', `bank-reconciliation/${transfer.links[0].id}/reject`);
  // The confirmed deposit is the one match, and the rejected transfer must not come back as a
  // possible one.
  expect((await ask('POST', 'bank-reconciliation/rescan')).counts).toMatchObject({ matched: 1, possibleMatch: 0 });
  const again = at(`bank-reconciliation/${transfer.links[0].id}/confirm`);
  expect(await rest.send(elena, 'POST', again)).toMatchObject({ status: 409 });
});

it('asks about an account at another bank only when it is told to', async () => {
  const { bank } = rest.tools.practice;
  await linkBank();
  const savings = async () => (await ask('GET', 'bank-summary?period=month')).accounts[1];
  const [connection] = rest.records.list('bank-connections', rest.owner);
  // Without a refresh the other account is shown as of the day of linking, so moving that day back
  // 21 days makes the reading old.
  rest.records.update(connection, { createdAt: day(21) });
  expect(await savings()).toMatchObject({ ...bank.outsideAccount(rest.owner, day(21)), source: 'EXTERNAL' });
  await ask('POST', 'bank-accounts/practice-2/balance-refresh');
  expect((await savings()).currentBalance).toBe(bank.outsideAccount(rest.owner, day(21)).currentBalance + 300);
  // The linked account itself has no such refresh: only the id of the outside account is accepted.
  expect(await rest.send(elena, 'POST', at('bank-accounts/practice-1/balance-refresh'))).toMatchObject({ status: 404 });
});

it('pays an open bill once with the line that has paid it', async () => {
  const open = bill(38.5);
  await linkBank();
  const parking = (await queue()).items.find(({ transaction }: Row) => transaction.merchantName === 'City Parking');
  const path = `bank-transactions/${parking.transaction.id}`;
  expect((await ask('GET', `${path}/expense-candidates`)).data).toMatchObject([{ pendingAmount: 38.5 }]);
  await ask('POST', `${path}/reconcile-expense`, { expenseId: open.id });
  // The first call left a matched link on the line, and that is what refuses the second.
  expect(await rest.send(elena, 'POST', at(`${path}/reconcile-expense`), { expenseId: open.id })).toMatchObject({
    status: 409,
  });
  expect(rest.records.get('expenses', open.id)).toMatchObject({ paid: 38.5, expenseStatus: 'paid' });
  // The bank has told of that money already.
  await ask('POST', 'bank-reconciliation/rescan');
  // The bill's supplier is Harbor Roasters, so a line under that name would tell of the same 38.5
  // again.
  expect(await lineOf('Harbor Roasters')).toBeUndefined();
});

it('takes what a line has paid out of the account once, whether the bill was open or said to be paid', async () => {
  const account = await ask('POST', 'finance/accounts', {
    ...{ name: 'Checking', type: 'checking', use: 'business', currency: 'usd', openingBalance: 500 },
    openingDate: day(90),
  });
  const [open, paid] = [bill(38.5), bill(84, 84)];
  await linkBank();
  const [parking, transfer] = [await lineOf('City Parking'), await lineOf('Harbor Roasters')];
  await ask('POST', `bank-transactions/${parking.id}/reconcile-expense`, { expenseId: open.id });
  await ask('POST', `bank-reconciliation/${transfer.links[0].id}/confirm`);
  // The second confirmation finds the link matched already and returns it without paying.
  await ask('POST', `bank-reconciliation/${transfer.links[0].id}/confirm`);
  expect(rest.records.get('expenses', paid.id)).toMatchObject({ paid: 84, transactions: [{ amount: 84 }] });
  const moved = (await ask('GET', `finance/accounts/${account.id}/transactions`)).transactions;
  // The open bill got a new payment of 38.5, while the paid one had its old payment of 84 booked
  // to the account: one movement each.
  expect(moved.map(({ amount, expenseId }: Row) => [amount, expenseId]).sort()).toEqual([
    [38.5, open.id],
    [84, paid.id],
  ]);
});
