/** @jest-environment node */
import type { Order } from '@/models/orders/Order';
import type { TerminalScript } from '@/platform/terminal/simulated/script';
import { openTestTill, type TestTill } from './testing';

let box: Awaited<ReturnType<typeof openTestTill>>;
let till: TestTill;
beforeAll(async () => {
  box = await openTestTill();
});
beforeEach(async () => {
  till = await box.startNew();
  till.script({ answer: '00', charges: true, cancel: 'obeyed', history: 'honest', service: 'ready' });
});
afterAll(() => box.close());

/**
 * Counts sales on the terminal's own ledger, leaving out those with '05', the code of a declined
 * card. Together with paid() it shows both sides: [1, order.total] means one charge, and the order
 * paid by it.
 */
const charged = async () =>
  (await till.terminal.state()).ledger.filter(entry => entry.tranType === 'sale' && entry.respCode !== '05').length;
const paid = async (order: Order) => (await till.reload(order)).paid;
const pending = (order: Order) => till.payments.getPendingTransactionsForOrder(order.id);

test('a declined card leaves nothing behind, and the next one pays', async () => {
  const order = await till.order();
  till.script({ answer: 'declined' });
  await expect(till.pay(order)).rejects.toMatchObject({ mayHaveCharged: false, resultCode: '05' });
  // A refusal is a definite answer, so no pending record stays behind that would hold up the next
  // try.
  expect(await pending(order)).toEqual([]);
  expect((await till.pay(order)).paid).toBe(order.total);
});

describe('when the answer of a charge is lost', () => {
  test.each(['nothing', 'throws', 'silent'] as const)('(%s), the card is not charged again', async answer => {
    const order = await till.order();
    till.script({ answer });
    await expect(till.pay(order)).rejects.toMatchObject({ mayHaveCharged: true });
    // The second try is turned away while the first is open. Which of the two messages it gets
    // depends on how the answer was lost.
    await expect(till.pay(order)).rejects.toMatchObject({ message: expect.stringMatching(/not settled|not answered/) });
    while ((await till.terminal.state()).running); // it may not have noticed
    expect(await till.recover(order)).toMatchObject({ open: null, paid: { paid: order.total } });
    expect([await charged(), await pending(order)]).toEqual([1, []]);
  });

  test('and nothing was charged, the cashier decides before the next try', async () => {
    const order = await till.order();
    till.script({ answer: 'nothing', charges: false });
    await expect(till.pay(order)).rejects.toMatchObject({ mayHaveCharged: true });
    // 'missing' means that the history was read and does not show the charge, unlike 'unknown',
    // where it could not tell. Neither lets the next sale through by itself here; the cashier has
    // to set the pending one aside first.
    expect(await till.recover(order)).toEqual({ open: 'missing', paid: null });
    await till.payments.setAsidePendingSales({ orderId: order.id });
    await till.pay(order);
    expect([await charged(), await paid(order)]).toEqual([1, order.total]);
  });

  test('but comes after all, the payment is on its way without another card', async () => {
    const order = await till.order();
    till.script({ answer: 'late', cancel: 'too-late' });
    await expect(till.pay(order)).rejects.toMatchObject({ mayHaveCharged: true });
    // Another customer need not wait: nobody is being charged any more as far as the cashier knows.
    const next = till.payments.tryBeginTerminalSale({ trigger: 'card', entityKey: 'order:1', remainingAmount: 1 });
    expect(next).toMatchObject({ ok: true });
    // No second pay() is made: the late answer alone fills till.led, and recover() then finds the
    // order paid by the one charge.
    while (!till.led.length) await new Promise(resolve => setTimeout(resolve, 20));
    expect(await till.recover(order)).toMatchObject({ open: null, paid: { paid: order.total } });
    expect(await charged()).toBe(1);
  });
});

test.each<[TerminalScript['history'], boolean]>([
  ['unfiltered', true],
  ['anonymous', true],
  ['settled', true],
  ['nothing', false],
  ['failing', false],
])('a history that is %s is believed as far as it goes', async (history, isFound) => {
  // Another sale comes first, so that the history also holds a charge that does not belong to the
  // order in question.
  const other = await till.order();
  await till.pay(other);
  const order = await till.order();
  till.script({ answer: 'nothing' });
  await till.pay(order).catch(() => {});
  till.script({ history });
  expect((await till.recover(order)).open).toBe(isFound ? null : 'unknown');
  // Two charges exist in each row, one per order. Where the history is of no use, the second stays
  // 'unknown' and the order unpaid, rather than being taken for uncharged.
  expect([await charged(), await paid(order)]).toEqual([2, isFound ? order.total : 0]);
});

/** Terminals of this type answer for every reference: what they do not know was never charged. */
async function useAllKnowingTerminal() {
  const terminal = await till.app.getBindedTerminal();
  // The type is set at each lookup, so whoever asks for the terminal again also gets the changed
  // one.
  jest.spyOn(till.app, 'getBindedTerminal').mockImplementation(async () => {
    terminal!.type = 'sunmi-sunbay';
    return terminal;
  });
}
/** No terminal waits for a card that long. */
const afterAWhile = () => {
  // Date.now() stands still 200 seconds ahead from here on. Timers and new Date() are not touched.
  const now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now + 200_000);
};

test('a terminal that knows every reference settles alone that nothing was charged, but only if it answers', async () => {
  await useAllKnowingTerminal();
  const order = await till.order();
  till.script({ answer: 'nothing', charges: false });
  await till.pay(order).catch(() => {});
  afterAWhile();
  till.script({ history: 'nothing' });
  // An empty history is no answer about this reference, so the sale stays open. The honest one
  // says that it is not known, which for this type of terminal is enough to settle it without the
  // cashier.
  expect((await till.recover(order)).open).toBe('unknown');
  till.script({ history: 'honest' });
  expect((await till.recover(order)).open).toBe(null);
  expect((await till.pay(order)).paid).toBe(order.total);
});

test('a card that is presented only after a restart pays once', async () => {
  const order = await till.order();
  till.script({ answer: 'by-hand' });
  // Not awaited, because the answer comes only when the card is pressed. The empty catch keeps a
  // rejection of the abandoned call from failing the run.
  till.pay(order).catch(() => {});
  while (!(await till.terminal.state()).running);
  till = await box.restart();
  await useAllKnowingTerminal();
  till.script({ history: 'hasty' });
  // The sale is still recent, with no afterAWhile() before it, so even a terminal that knows every
  // reference is not believed yet: a card may still be presented.
  expect(await till.recover(order)).toEqual({ open: 'unknown', paid: null });
  await till.terminal.press('card');
  while ((await till.terminal.state()).running);
  expect(await till.recover(order)).toMatchObject({ open: null, paid: { paid: order.total } });
  expect([await charged(), await pending(order)]).toEqual([1, []]);
});

test('a card that is presented after the cashier said that it was not charged pays once', async () => {
  const order = await till.order();
  till.script({ answer: 'by-hand' });
  till.pay(order).catch(() => {});
  while (!(await till.terminal.state()).running);
  till = await box.restart();
  till.script({ history: 'hasty' });
  expect((await till.recover(order)).open).toBe('missing');
  await till.payments.setAsidePendingSales({ orderId: order.id });
  // Setting aside takes the sale out of the way but does not forget it: the recover() below still
  // finds the charge once the card has been presented.
  expect(await till.payments.hasRecoverablePendingSaleForOrder(order.id)).toBe(false);
  await till.terminal.press('card');
  while ((await till.terminal.state()).running);
  // The screen looks before it charges again.
  expect(await till.recover(order)).toMatchObject({ open: null, paid: { paid: order.total } });
  expect([await charged(), await pending(order)]).toEqual([1, []]);
});

test('the sale of another customer over the same amount stays hers', async () => {
  await till.pay(await till.order());
  const order = await till.order();
  till.script({ answer: 'nothing', charges: false });
  await till.pay(order).catch(() => {});
  // The earlier sale is of the same amount and the history does not say whose it is. Matching by
  // amount alone would mark this order as paid with another customer's money.
  till.script({ history: 'anonymous' });
  expect(await till.recover(order)).toEqual({ open: 'missing', paid: null });
});

test('two equal bills of one order take two cards', async () => {
  const order = await till.order();
  const half = { cardAmount: order.total! / 2, cashAmount: order.total! / 2 };
  const split = { orderId: order.id!, amounts: [half, half] };
  const { bills } = await till.client.splitOrderPaymentAmount(till.app.getUser()!.id, split);
  // The two payments share order and amount and differ only in the bill id, which keeps the second
  // from passing for a repeat of the first. They run one after the other, since a sale under way
  // refuses another.
  for (const bill of bills) await till.pay(order, bill.total!, bill.id);
  expect([await charged(), await paid(order)]).toEqual([2, order.total]);
});

test('two cashiers in a hurry cannot charge at once, and the terminal does one thing at a time', async () => {
  const [one, other] = [await till.order(), await till.order()];
  const first = till.pay(one);
  // A second sale is refused at once, while the refund and the history query below are accepted
  // and wait their turn. The terminal notes any calls that overlap, and there must be none.
  await expect(till.pay(other)).rejects.toThrow('IN_FLIGHT');
  const refund = till.payments.refund({ amount: 1, currency: 'usd' });
  await Promise.all([first, refund, till.payments.queryTransactionsFirstPage()]);
  expect((await till.terminal.state()).overlaps).toEqual([]);
});

test('a second try that waits behind a sale cancelled too late charges nothing', async () => {
  const order = await till.order();
  till.script({ answer: 'by-hand', cancel: 'too-late' });
  const first = till.pay(order);
  while (!(await till.terminal.state()).running);
  await till.payments.cancelTerminalTransaction();
  // By the time of its turn, the first payment is with the server and off the ledger.
  const between = till.payments.refund({ amount: 1, currency: 'usd' });
  // The cancel has let this sale begin although the first is still running at the terminal. It
  // therefore has to check again when its turn comes, and ends with mayHaveCharged instead of a
  // second charge.
  const second = till.pay(order);
  await till.terminal.press('card');
  await Promise.all([first, between, expect(second).rejects.toMatchObject({ mayHaveCharged: true })]);
  expect([await charged(), await paid(order)]).toEqual([1, order.total]);
});

test('a charge outlives its sign-out, and waits for the person who took it', async () => {
  const order = await till.order();
  // The terminal has charged by now and only the report to the server fails, so the charge exists
  // on the ledger and nowhere else.
  jest.spyOn(till.client, 'cardPaymentReceive').mockRejectedValueOnce(new Error('No connection'));
  await expect(till.pay(order)).rejects.toThrow('No connection');
  await till.app.logout();

  till = await box.restart();
  await till.signIn('marcus@harbor.example');
  await till.payments.recoverPendingPaymentOnStartup();
  // Another person has signed in, and startup recovery must not lead her or him to a charge that
  // somebody else took.
  expect(till.led).toEqual([]);
  await till.app.logout();
  await till.signIn('elena@harbor.example');
  await till.payments.recoverPendingPaymentOnStartup();
  expect(till.led).toHaveLength(1);
  await till.recover(order);
  expect([await charged(), await paid(order)]).toEqual([1, order.total]);
});

test('whoever serves the next customer is led to an open charge only after her', async () => {
  const order = await till.order();
  jest.spyOn(till.client, 'cardPaymentReceive').mockRejectedValueOnce(new Error('No connection'));
  await expect(till.pay(order)).rejects.toThrow('No connection');
  const open = jest.spyOn(till.app, 'getOpenNavigationRouteNames').mockReturnValue(['home', 'order_sale']);
  const { EventManager, EventType } = await import('@/foundation/EventManager');
  const { keepScreenFile } = await import('@/shell/navigation/screenFiles');
  const { Screens } = await import('@/shell/navigation/Screens');
  // She comes to the counter while the payment screen is on its way.
  keepScreenFile(Screens.SERVICE_PAYMENT_ACTION, async () => {
    EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order });
    return { default: () => null };
  });
  await till.payments.recoverPendingPaymentOnStartup();
  await till.payments.recoverPendingPaymentOnStartup();
  expect(till.led).toEqual([]);
  // With the sale screen gone from the open routes, the same call goes through. The two calls that
  // held back have not used up the open charge.
  open.mockReturnValue(['home']);
  await till.payments.recoverPendingPaymentOnStartup();
  expect(till.led).toHaveLength(1);
});

test('a refund whose answer was lost is not given twice', async () => {
  const order = await till.order();
  const { transactions } = await till.pay(order);
  // A function, because each call has to be a new attempt at the same refund.
  const refund = () => till.payments.refund({ amount: 2, currency: 'usd' }, { transactionId: transactions![0].id });
  till.script({ answer: 'nothing' });
  await expect(refund()).rejects.toMatchObject({ mayHaveCharged: true });
  // The terminal would approve now, so only the record of the first attempt can stop the second.
  till.script({ answer: '00' });
  await expect(refund()).rejects.toThrow('not settled');
  const { ledger } = await till.terminal.state();
  expect(ledger.filter(entry => entry.tranType === 'refund')).toHaveLength(1);
});

test('no card charged, no record kept: a ledger that cannot be written stops the sale', async () => {
  const order = await till.order();
  // The write reports success but stores nothing, so the sale cannot rely on an error from it. It
  // has to stop before the terminal is asked, as the count of 0 shows.
  jest.spyOn(till.store, 'setPreference').mockResolvedValue();
  await expect(till.pay(order)).rejects.toThrow('could not be stored');
  expect(await charged()).toBe(0);
});

test('nothing of the card reaches the log, not even to be masked there', async () => {
  const records: unknown[] = [];
  const { provideReporting } = await import('@/foundation/logs/reporting');
  // Both channels are collected, ordinary records and crashes, while the steps below go through a
  // lost answer, a recovery, a normal sale and a reading of the batch.
  provideReporting({ record: (_, data) => records.push(data), crash: failure => records.push(String(failure)) });
  const order = await till.order();
  till.script({ answer: 'nothing' });
  await till.pay(order).catch(() => {});
  await till.recover(order);
  await till.pay(await till.order());
  await till.payments.getOpenBatchTransactions();
  const text = JSON.stringify(records);
  // Proves that the sale was logged at all; with no records the next expectation would hold for
  // nothing.
  expect(text).toContain('PaymentModule sale');
  expect(text).not.toMatch(/ALEX EXAMPLE|476173/);
});

test('the open batch lists what was taken since the last settlement', async () => {
  await till.pay(await till.order());
  await till.payments.closeBatch();
  till.script({ answer: 'declined' });
  await till.pay(await till.order()).catch(() => {});
  for (let count = 0; count < 21; count++) await till.payments.refund({ amount: 1, currency: 'usd' });
  const { sale, refund } = await till.payments.getOpenBatchTransactions();
  // The first sale was settled before and the second was declined, so no sale is listed, but all
  // 21 refunds are.
  expect([sale.length, refund.length]).toEqual([0, 21]);
  await till.payments.closeBatch();
  // Closing again straight away is not an error: it resolves with a message that there was nothing
  // to settle.
  expect(await till.payments.closeBatch()).toMatchObject({ resultMessage: 'The batch is empty' });
});
