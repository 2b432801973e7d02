/** @jest-environment node */
import { death, openTestTill, type TestTill } from './testing';

let box: Awaited<ReturnType<typeof openTestTill>>;
let till: TestTill;
beforeAll(async () => {
  box = await openTestTill();
});
afterAll(() => box.close());

/** Where the application stops. In the last case the server has the payment already, and must not hear of it again. */
const stops: Record<string, (till: TestTill, dead: () => void) => void> = {
  'before the charge': ({ terminal }, dead) => {
    // The real perform is never called, so the ledger can gain its entry only after the restart.
    jest.spyOn(terminal, 'perform').mockImplementation(() => {
      dead();
      return death();
    });
  },
  'before its answer': ({ terminal }, dead) => {
    // The real method is taken out before the spy replaces it; looked up later, it would be the
    // mock calling itself.
    const { perform } = terminal;
    jest.spyOn(terminal, 'perform').mockImplementation((...given) =>
      perform(...given)
        .then(dead)
        .then(death),
    );
  },
  'before it is resolved': ({ terminal, store }, dead) => {
    const { perform } = terminal;
    jest.spyOn(terminal, 'perform').mockImplementation(async (...given) => {
      const reply = await perform(...given);
      // Replaced only once the reply is there, so that reads of the store before and during the
      // charge still work. The stop comes at the first read after it.
      jest.spyOn(store, 'getPreference').mockImplementation(() => {
        dead();
        return death();
      });
      return reply;
    });
  },
  'before it is reported': ({ client }, dead) => {
    jest.spyOn(client, 'cardPaymentReceive').mockImplementation(() => {
      dead();
      return death();
    });
  },
  'before its record is removed': ({ client }, dead) => {
    const { cardPaymentReceive } = client;
    jest
      .spyOn(client, 'cardPaymentReceive')
      .mockImplementation((...given) => cardPaymentReceive.apply(client, given).then(dead).then(death));
  },
};

test.each(Object.entries(stops))(
  'stopped %s, a card is charged once and its payment counts once',
  async (moment, stop) => {
    till = await box.startNew();
    const order = await till.order();
    // Ends when the stop is reached, not when the payment does: pay is deliberately not awaited.
    // Should it fail earlier, its rejection fails the test at once instead of leaving it to time
    // out.
    await new Promise<void>((resolve, reject) => {
      stop(till, resolve);
      till.pay(order).catch(reject);
    });

    till = await box.restart();
    // Set before the recovery, so that the reports it makes are counted. The spy still calls
    // through to the real method.
    const report = jest.spyOn(till.client, 'cardPaymentReceive');
    await till.payments.recoverPendingPaymentOnStartup();
    // Where the start could not settle it alone, it has led to the payment screen, which goes on from there.
    for (const { recoveryReference } of till.led) {
      const { open } = await till.recover(order, recoveryReference);
      // The cashier has looked: no card was charged.
      if (open === 'missing') await till.payments.setAsidePendingSales({ orderId: order.id });
    }
    // Pays again only if the recovery has not brought the order to its full total.
    if ((await till.reload(order)).paid !== order.total) await till.pay(order);

    const { ledger, overlaps } = await till.terminal.state();
    // A second charge, a refused one or a partial amount would each change this list.
    expect(ledger.map(entry => [entry.respCode, entry.approvedAmount])).toEqual([['00', order.total]]);
    expect(overlaps).toEqual([]);
    // In the last case the real call ran before the stop, so another report would be a repeat.
    expect(report).toHaveBeenCalledTimes(moment === 'before its record is removed' ? 0 : 1);
    const { paid, transactions } = await till.reload(order);
    expect([paid, transactions?.length]).toEqual([order.total, 1]);
    expect(await till.payments.hasRecoverablePendingSaleForOrder(order.id)).toBe(false);
  },
);
