/** @jest-environment node */
import { death, openTestTill, type TestTill } from '@/features/payments/testing';

let box: Awaited<ReturnType<typeof openTestTill>>;
beforeAll(async () => {
  box = await openTestTill();
});
afterAll(() => box.close());
afterEach(() => jest.restoreAllMocks());

/**
 * In minor units: 500 and 40 of tax make 540, so a card that pays it all is asked for 5.40.
 */
const LATTE = { lines: [], subtotalMinor: 500, taxMinor: 40, totalMinor: 540 };

/**
 * Prepares a till for selling. It has to be called again after each restart, because the terminal,
 * the menu item and the manager must belong to the till that is running now.
 */
async function counter(till: TestTill) {
  const { LiteCheckoutManager } = await import('./LiteCheckoutManager');
  const { OrderProduct } = await import('@/models/orders/OrderProduct');
  const { ProcessorTerminal } = await import('@/models/payments/ProcessorTerminal');
  const { records } = box;
  const cafe = { id: Number(till.app.getBusiness()!.id) };
  const [known] = records.list('terminals', `businesses/${cafe.id}`);
  // CardPart.charge refuses to begin without a terminal that has an id. The mock goes away with
  // restoreAllMocks, and the next call of counter sets it again.
  jest.spyOn(till.app, 'getTerminal').mockReturnValue(new ProcessorTerminal().copyWith({ id: known.id }));
  const items = (await till.client.retrieveItemsCategories(null, cafe.id)).flatMap(one => one.items ?? []);
  const latte = new OrderProduct().loadFromItem(items.find(({ name }) => name === 'Latte')!);
  const checkouts = LiteCheckoutManager.getInstance();
  return {
    ...till,
    checkouts,
    latte,
    sell: (payment?: Parameters<typeof checkouts.charge>[3]) => checkouts.charge([latte], LATTE, false, payment),
    // Counts approvals in the terminal's own ledger, so it tells what the card really paid,
    // whatever the till believes.
    charged: async () => (await till.terminal.state()).ledger.filter(({ respCode }) => respCode === '00').length,
  };
}
type Counter = Awaited<ReturnType<typeof counter>>;

/**
 * Records outlive a single test in the shared box, so tests compare these counts with those taken
 * at their start.
 */
const sold = () => ({
  orders: box.records.list('orders', null).length,
  payments: box.records.list('transactions', null).length,
});

/** Where the power goes, and whether the card had paid by then. */
const stops: Record<string, [isPaid: boolean, stop: (till: Counter, dead: () => void) => void]> = {
  'before the terminal hears of it': [
    false,
    ({ payments }, dead) => {
      // By now CardPart has put the checkout on the disk with isCharging set, but the terminal has
      // not been asked.
      jest.spyOn(payments, 'sale').mockImplementation(() => {
        dead();
        return death();
      });
    },
  ],
  'before the card is presented': [
    false,
    ({ terminal }, dead) => {
      jest.spyOn(terminal, 'perform').mockImplementation(() => {
        dead();
        return death();
      });
    },
  ],
  'before the terminal answers': [
    true,
    ({ terminal }, dead) => {
      // Taken before the spy replaces it; otherwise the mock would call itself. The real charge
      // runs to its end, and only its answer is lost.
      const { perform } = terminal;
      jest.spyOn(terminal, 'perform').mockImplementation((...given) =>
        perform(...given)
          .then(dead)
          .then(death),
      );
    },
  ],
  'before the cloud is told': [
    true,
    ({ client }, dead) => {
      jest.spyOn(client, 'liteCheckout').mockImplementation(() => {
        dead();
        return death();
      });
    },
  ],
  'before the answer of the cloud': [
    true,
    ({ client }, dead) => {
      // The cloud handles the request in full before the power goes, so sending the sale again
      // after the restart must not make a second order. Apply keeps the client as this.
      const { liteCheckout } = client;
      jest
        .spyOn(client, 'liteCheckout')
        .mockImplementation((...given) => liteCheckout.apply(client, given).then(dead).then(death));
    },
  ],
};

test.each(Object.entries(stops))(
  'the power goes %s: there is one sale that the card has paid, or neither',
  async (_, [isPaid, stop]) => {
    const before = sold();
    const till = await counter(await box.startNew());
    // Goes on as soon as the stop calls dead; the sale itself is not waited for, since its answer
    // is withheld. A sale that fails before the stop fails the test.
    await new Promise<void>((resolve, reject) => {
      stop(till, resolve);
      till.sell().catch(reject);
    });
    // The faults must be gone before the restarted till tries again.
    jest.restoreAllMocks();

    const again = await counter(await box.restart());
    await again.checkouts.retryNow();
    const checking = await again.checkouts.loadChecking();
    // The cashier has looked at the terminal; it is believed once no card can be charged any more.
    for (const { checkoutId } of checking) {
      // Only a charge that the card has not paid may still be in doubt after the retry; a paid one
      // must have been settled by it.
      expect(isPaid).toBe(false);
      // With an entry in the ledger of charges, setting aside leaves the checkout in its list,
      // hence the one that is still expected below. Without an entry it would be removed at once.
      await again.checkouts.setAsideCharge(checkoutId);
      expect(await again.checkouts.loadChecking()).toHaveLength(1);
      const now = Date.now();
      // The clock is read before it is mocked, then stands still four minutes ahead, and this
      // retry has to clear what was set aside.
      jest.spyOn(Date, 'now').mockReturnValue(now + 240_000);
      await again.checkouts.retryNow();
    }
    const count = isPaid ? 1 : 0;
    expect(await again.charged()).toBe(count);
    expect(sold()).toEqual({ orders: before.orders + count, payments: before.payments + count });
    expect(await again.checkouts.getPendingCount()).toBe(0);
    expect(await again.payments.findPendingTransaction(String(checking[0]?.checkoutId))).toBeNull();
  },
);

test('a refused card leaves nothing behind, and a silent terminal a sale that is being checked', async () => {
  const before = sold();
  const till = await counter(await box.startNew());
  // A refusal leaves no entry in the ledger of charges, so charge removes the checkout from the
  // disk and throws the failure on.
  till.script({ answer: 'declined' });
  await expect(till.sell()).rejects.toThrow();
  expect(await till.checkouts.getPendingCount()).toBe(0);
  // The card is charged but the till hears nothing. The entry stays open, so charge answers null
  // instead of failing, and the sale is reported as pending.
  till.script({ answer: 'nothing', charges: true });
  expect(await till.sell()).toMatchObject({ pending: true, order: null });
  expect(await till.checkouts.loadChecking()).toHaveLength(1);
  till.script({ answer: '00' });
  // settle asks the terminal what became of the charge and never charges, so the ledger still
  // shows one approval.
  await till.checkouts.retryNow();
  expect(await till.charged()).toBe(1);
  expect(sold()).toEqual({ orders: before.orders + 1, payments: before.payments + 1 });
});

test('the money of a refused sale goes back to its card once, over a lost answer and a restart', async () => {
  const till = await counter(await box.startNew());
  // The totals add up, 5000 and 40 to 5040, but do not fit a latte of 500. The card pays 50.40
  // first, and the cloud refuses the sale afterwards.
  const wrong = { ...LATTE, subtotalMinor: 5000, totalMinor: 5040 };
  const { failed } = await till.checkouts.charge([till.latte], wrong, false);
  expect(failed?.reference).toBe('order/lite_total_mismatch');
  const [refused] = await till.checkouts.loadFailed();
  till.script({ answer: 'nothing', charges: true });
  // The refund goes through without an answer, so nobody knows its end and the result is null. Its
  // reference was kept before the terminal was asked.
  expect(await till.checkouts.refundFailed(refused)).toBeNull();
  // The failed sale is loaded again to have that reference with it; while the refund is in doubt,
  // the sale may not be sent once more.
  await expect(till.checkouts.retryFailed((await till.checkouts.loadFailed())[0])).rejects.toThrow();

  const again = await counter(await box.restart());
  again.script({ answer: '00' });
  const [kept] = await again.checkouts.loadFailed();
  // Both presses carry the reference kept before the restart. endOfRefund finds the earlier refund
  // approved, so both answer true and the ledger below holds a single refund.
  const presses = [again.checkouts.refundFailed(kept), again.checkouts.refundFailed(kept)];
  expect(await Promise.all(presses)).toEqual([true, true]);
  const { ledger } = await again.terminal.state();
  expect(ledger.map(({ tranType, approvedAmount }) => [tranType, approvedAmount])).toEqual([
    ['refund', 50.4],
    ['sale', 50.4],
  ]);
  expect([await again.checkouts.getFailedCount(), await again.preference('PAYMENT_TRANSACTIONS_PENDING')]).toEqual([
    0,
    '[]',
  ]);
});

test('of a sale paid both ways, the card is charged its share of the tax', async () => {
  const till = await counter(await box.startNew());
  const sale = jest.spyOn(till.payments, 'sale');
  const { order } = await till.sell({ cashMinor: 200, tenderedMinor: 500 });
  // Cash covers 200 of 540, which leaves 340 for the card. Its tax is 40 * 340 / 540 = 25.19,
  // rounded to 25, so 0.25.
  expect(sale.mock.calls[0][0]).toMatchObject({ amount: 3.4, tax: 0.25 });
  expect(order).toMatchObject({ paid: 5.4, paymentStatus: 'completed' });
});

test('a card that has less than was asked pays its part, and the order says what is left', async () => {
  const till = await counter(await box.startNew());
  till.script({ answer: 'partial' });
  const { order } = await till.sell();
  const [{ approvedAmount }] = (await till.terminal.state()).ledger;
  expect(approvedAmount).toBeLessThan(5.4);
  // paid follows what the terminal approved and not what was asked, while the total stays at 5.40,
  // so the difference remains open.
  expect(order).toMatchObject({ paid: approvedAmount, total: 5.4 });
});
