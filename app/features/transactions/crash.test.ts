/** @jest-environment node */
import { death, openTestTill, type TestTill } from '@/features/payments/testing';
import type { Order } from '@/models/orders/Order';
import type { TerminalOperation } from './terminalOperation';

/**
 * The box serves all tests, while the till is replaced by startNew and again by restart. The
 * helpers read this variable when they are called, so after a restart they act on the new till.
 */
let box: Awaited<ReturnType<typeof openTestTill>>;
let till: TestTill;
beforeAll(async () => {
  box = await openTestTill();
});
afterAll(() => box.close());

/**
 * Imported on each call and not at the top, so that manager and clients belong to the modules
 * loaded at that moment, also after a restart.
 */
const api = async () => {
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { TerminalsApi } = await import('@/api/terminals');
  const { TransactionsApi } = await import('@/api/transactions');
  return ConnectionManager.getInstance(TerminalsApi, TransactionsApi);
};

/** A coffee paid by card, whose batch is closed, as the day after. */
async function payYesterday() {
  const order = await till.order();
  await till.pay(order);
  const client = await api();
  const businessId = till.app.getBusiness()!.id;
  const { id: terminalId, merchantId } = till.app.getTerminal()!;
  // Closing the open batches is what turns the sale into one of yesterday. The refunds by card of
  // a sale start from here; voids and tips act on a sale whose batch is left open.
  for (const { id } of await client.retrieveOpenBatchesForEntity(null, businessId))
    await client.closeTerminalBatch(null, businessId, merchantId, terminalId, id);
  return order;
}

/** Its payment. */
const read = async (order: Order) => {
  // The payment id is known only through the order, so that is reloaded first. The original
  // payment has to stay the first entry, also once a refund has added a second.
  const { transactions } = await till.reload(order);
  return (await api()).retrieveTransaction(null, till.app.getBusiness()!.id, transactions![0].id);
};

const operate = async (operation: TerminalOperation) =>
  (await import('./terminalOperation')).terminalOperation(operation);

/**
 * A stop calls `dead` at the moment it stands for, which lets the test go on to the restart, and
 * gives death() to the code that was waiting for an answer.
 */
type Stop = (till: TestTill, dead: () => void) => Promise<void> | void;

/** Where the application stops. In the last case the server knows already. */
const stops: Record<string, Stop> = {
  'before the terminal is asked': ({ terminal }, dead) => {
    // Taken before the spy is set, so that what is let through reaches the real terminal and not
    // the mock again.
    const { perform } = terminal;
    jest.spyOn(terminal, 'perform').mockImplementation((operation, ...given) => {
      // The application may still ask what became of the sale.
      if (operation === 'transactions') return perform(operation, ...given);
      dead();
      return death();
    });
  },
  'before the terminal has answered': ({ terminal }, dead) => {
    const { perform } = terminal;
    jest.spyOn(terminal, 'perform').mockImplementation(async (operation, ...given) => {
      // The terminal does its work first and only the reply is lost. Its ledger already has the
      // entry, and recovery must not cause another.
      const reply = await perform(operation, ...given);
      if (operation === 'transactions') return reply;
      dead();
      return death();
    });
  },
  'before the report': async (_, dead) => {
    const client = await api();
    // All three are stopped, since a stop does not know which act its case will run.
    for (const report of ['voidTransaction', 'refundTransaction', 'tipAdjustmentTransaction'] as const)
      jest.spyOn(client, report).mockImplementation(() => {
        dead();
        return death();
      });
  },
  'before the answer to the report': async (_, dead) => {
    const client = await api();
    for (const name of ['voidTransaction', 'refundTransaction', 'tipAdjustmentTransaction'] as const) {
      const report = client[name] as (...given: any[]) => Promise<void>;
      jest.spyOn(client, name).mockImplementation(function (this: unknown, ...given: any[]) {
        // `dead` runs only after the server has finished, so the restart cannot overtake the
        // report. A plain function is used because an arrow function would lose the `this` that
        // the real method needs.
        return report.apply(this, given).then(dead).then(death);
      });
    }
  },
};

const { VOID, REFUND, TIP_ADJUSTMENT } = { VOID: 'void', REFUND: 'refund', TIP_ADJUSTMENT: 'tip-adjustment' } as const;

/** Each with what the server shows of it afterwards. */
const acts = [
  { type: VOID, amount: 5.4, left: { state: 'voided', refundedAmount: 0, amount: 5.4 } },
  { type: REFUND, amount: 2, left: { state: 'partial-refunded', refundedAmount: 2, amount: 5.4 } },
  { type: TIP_ADJUSTMENT, amount: 1, left: { state: 'captured', tips: 1, amount: 6.4 } },
];
/**
 * Three acts at four moments make twelve cases.
 */
const cases = acts.flatMap(act => Object.entries(stops).map(([moment, stop]) => ({ ...act, moment, stop })));

// Presses once, stops the application, restarts it and lets it recover. Whichever way a case
// takes, the terminal's ledger may grow by one entry only, without overlaps.
test.each(cases)('a $type that is stopped $moment happens once', async ({ type, amount, left, moment, stop }) => {
  till = await box.startNew();
  const order = type === REFUND ? await payYesterday() : await till.order();
  if (type !== REFUND) await till.pay(order);
  const before = (await till.terminal.state()).ledger.length;
  const press = async () => operate({ type, transaction: await read(order), amount, currency: 'usd' });
  // Resolves through `dead` alone. If the press comes back before that, with a result or an error,
  // the promise rejects and the case fails, because nothing was interrupted.
  await new Promise<void>((resolve, reject) => {
    Promise.resolve(stop(till, resolve)).then(press).then(reject, reject);
  });

  till = await box.restart();
  const { id: transactionId } = await read(order);
  await till.payments.recoverPendingPaymentOnStartup();
  // At the other three moments recovery has to finish the work without another press. Here the
  // terminal was never asked, so the sale is still captured and the act has to be pressed again.
  if (moment === 'before the terminal is asked') {
    expect((await read(order)).state).toBe('captured');
    if (type !== TIP_ADJUSTMENT) {
      // The terminal knows nothing of it, which somebody has to confirm before money moves again.
      expect(await press()).toEqual({ name: 'missing' });
      // Without this the next press would meet the same open operation again; a tip goes through
      // without it.
      await till.payments.setAsideOperations({ transactionId });
    }
    expect(await press()).toEqual({ name: 'done', amount });
  }

  // A refund of 2 leaves the amount at 5.4 and is counted beside it, while a tip of 1 raises the
  // amount to 6.4.
  expect(await read(order)).toMatchObject(left);
  const { ledger, overlaps } = await till.terminal.state();
  expect([ledger.length - before, overlaps]).toEqual([1, []]);
  const { transactions } = await till.reload(order);
  // A void or a refund is a transaction of its own beside the sale; a tip changes the sale itself.
  expect(transactions).toHaveLength(type === TIP_ADJUSTMENT ? 1 : 2);
  expect(await till.payments.hasOpenOperation({ transactionId })).toBe(false);
});

test('a refund counts once, whatever becomes of its answers', async () => {
  till = await box.startNew();
  const order = await payYesterday();
  const press = async (amount: number) =>
    operate({ type: REFUND, transaction: await read(order), amount, currency: 'usd' });
  till.script({ answer: 'nothing' });
  expect(await press(1)).toEqual({ name: 'done', amount: 1 });
  till.script({ answer: 'declined' });
  expect(await press(1)).toMatchObject({ name: 'declined' });
  till.script({ answer: '00' });
  // After the first refund 4.4 of the 5.4 are left, so 5 is too much; the ledger below shows that
  // none of it was paid.
  expect(await press(5)).toEqual({ name: 'outdated' });

  const server = await api();
  const { id: transactionId } = await read(order);
  // The terminal pays the 2, but the server does not hear of it: the end is unsaved and the
  // operation stays open.
  const report = jest.spyOn(server, 'refundTransaction').mockRejectedValue(new Error('No connection'));
  expect(await press(2)).toMatchObject({ name: 'unsaved' });
  expect(await till.payments.hasOpenOperation({ transactionId })).toBe(true);
  report.mockRestore();
  // Whoever presses again hears of it, and nothing more goes back.
  const both = await Promise.all([press(2), press(2)]);
  expect(both).toEqual([{ name: 'found', type: REFUND, amount: 2 }, both[0]]);
  // 1 and 2 make 3. Had one of the two simultaneous presses paid again, this would be 5.
  expect((await read(order)).refundedAmount).toBe(3);
  const { ledger } = await till.terminal.state();
  const given = ledger.filter(({ tranType, respCode }) => tranType === 'refund' && respCode === '00');
  // The newest entry comes first, and the declined refund is filtered out by its response code.
  expect(given.map(({ approvedAmount }) => approvedAmount)).toEqual([2, 1]);
});

test('money that another till is giving back does not reach the terminal here', async () => {
  till = await box.startNew();
  const order = await payYesterday();
  const press = async (amount: number) =>
    operate({ type: REFUND, transaction: await read(order), amount, currency: 'usd' });
  const server = await api();
  const businessId = till.app.getBusiness()!.id;
  const { id: transactionId } = await read(order);
  const before = (await till.terminal.state()).ledger.length;
  const { device } = await import('@/platform/device');
  // Only the hold is made under the other id. The spread calls profile while the spy still passes
  // through to the real method, so everything but uniqueId stays as it is.
  const other = jest.spyOn(device, 'profile').mockReturnValue({ ...device.profile(), uniqueId: 'the other till' });
  await server.holdRefund(null, businessId, 'OTHER', { type: REFUND, amount: 5, transactionId }, []);
  other.mockRestore();
  expect(await press(5)).toMatchObject({ name: 'failed', failure: { reference: 'refund/under_way' } });
  // The refusal comes before the terminal is asked, and it leaves no open operation behind.
  expect((await till.terminal.state()).ledger).toHaveLength(before);
  expect(await till.payments.hasOpenOperation({ transactionId })).toBe(false);

  // What this terminal declines is free for the others again.
  await server.releaseRefund(null, businessId, 'OTHER');
  till.script({ answer: 'declined' });
  expect(await press(5)).toMatchObject({ name: 'declined' });
  // Needs no expectation: if the declined refund of 5 still held its part, holding the full 5.4
  // would reject and fail the test.
  await server.holdRefund(null, businessId, 'OTHER', { type: REFUND, amount: 5.4, transactionId }, []);
});

test('a refund without a sale is paid out to one card, also when the application ends before its report', async () => {
  till = await box.startNew();
  const server = await api();
  const businessId = till.app.getBusiness()!.id;
  const [item] = (await till.client.retrieveItemsCategories(null, businessId)).flatMap(one => one.items ?? []);
  await till.client.bulkEditItemsFlags(null, businessId, { itemIds: [item.id!], supportUnreferencedRefund: true });
  const items = [{ itemId: item.id!, quantity: 1, inventoryType: 'return' as const }];
  const refund = await server.createUnreferencedRefund(null, businessId, items);
  const amount = refund.getTotal();
  // There is no payment to refer to, so the order refund id alone says what is paid out.
  const press = () =>
    operate({ type: REFUND, transaction: null, orderRefundId: refund.id, amount, currency: refund.currency });
  await new Promise<void>((resolve, reject) => {
    // Stops at the report, when the terminal has already paid; `resolve` does here what `dead`
    // does in the cases above.
    jest.spyOn(server, 'refundOrderRefundCard').mockImplementation(() => {
      resolve();
      return death();
    });
    press().then(reject, reject);
  });
  till = await box.restart();
  await till.payments.recoverPendingPaymentOnStartup();
  const [paid] = await (await api()).retrieveOwnerOrderRefunds(null, businessId);
  expect([paid.status, paid.getRefunded()]).toEqual(['completed', amount]);
  // A single entry shows that recovery reported the payout and did not repeat it.
  expect((await till.terminal.state()).ledger.map(entry => entry.approvedAmount)).toEqual([amount]);
});

test('a refund in cash whose answer was lost is not given again', async () => {
  till = await box.startNew();
  const order = await till.order();
  const userId = till.app.getUser()!.id;
  await till.client.cashPaymentReceived(userId, order.id, [{ type: 'cash', value: 5.4 }], 0, false, 0, []);
  const press = async (amount: number) => {
    const { carryOut } = await import('./carryOut');
    // Goes through carryOut and not the terminal operation, because cash is given back by way of
    // the server.
    return carryOut({ type: REFUND, transaction: await read(order), amount, currency: 'usd' }, () => {});
  };
  const stop = stops['before the answer to the report'];
  await new Promise<void>((resolve, reject) => {
    Promise.resolve(stop(till, resolve))
      .then(() => press(2))
      .then(reject, reject);
  });
  till = await box.restart();
  // What is wanted by now may be something else: it has not been done either.
  expect(await press(3)).toEqual({ name: 'found', type: REFUND, amount: 2 });
  expect(await press(3)).toEqual({ name: 'done', amount: 3 });
  // The 2 whose answer was lost and the 3 of the last press; the press between them added nothing.
  expect((await read(order)).refundedAmount).toBe(5);
});
