/*
 * Runs PaymentCodes against a hand-made screen and a lookUp that knows two coupons: first one scan
 * during a charge, then four at once.
 */
import * as scanning from '@/features/scanning/lookUp';
import { Order } from '@/models/orders/Order';
import { Coupon } from '@/models/prices/Coupon';
import { PaymentCodes } from './PaymentCodes';
import type { PaymentScreen } from './PaymentScreen';

test('coupons wait for a card that is being charged; of those scanned faster than the cloud answers none is lost or taken twice', async () => {
  const coupons = ['A', 'B'].map(name => new Coupon().deserialize({ id: name.charCodeAt(0), name }));
  jest.spyOn(scanning, 'lookUp').mockImplementation(async (mode, { code }) => ({
    answer: { mode, coupon: coupons.find(({ name }) => name === code) },
  }));
  const running = new Set<string>();
  let isCharging = true;
  const screen = {
    totals: { order: new Order(), isPaid: () => false },
    submission: { isPaying: false },
    isCharging: () => isCharging,
    ask: () => {},
    // As every screen does it: once at a time.
    async act(tag: string, run: () => Promise<unknown>, done?: (answer: unknown) => void) {
      // A call under a running tag is dropped silently, so scans that did not queue would lose a
      // coupon here.
      if (running.has(tag)) return;
      running.add(tag);
      done?.(await run());
      running.delete(tag);
    },
  } as unknown as PaymentScreen;
  let known = '';
  const codes = new PaymentCodes(screen, async ({ name }) => {
    // Read before the pause and written after it: overlapping calls would both start from '' and
    // leave one letter instead of 'AB'.
    const before = known;
    await new Promise(resolve => setTimeout(resolve));
    known = before + name;
  });
  // The card would pay the price from before.
  await codes.handleOnScannerReceive({ code: 'A' } as never);
  expect(known).toBe('');
  isCharging = false;
  // All four arrive before the first answer, so the later two A are still waiting and get ignored,
  // while B queues behind the first.
  await Promise.all(['A', 'A', 'B', 'A'].map(code => codes.handleOnScannerReceive({ code } as never)));
  expect(known).toBe('AB');
});
