import * as scanning from '@/features/scanning/lookUp';
import { Order } from '@/models/orders/Order';
import { Coupon } from '@/models/prices/Coupon';
import { PaymentCodes } from './PaymentCodes';
import type { PaymentScreen } from './PaymentScreen';

test('of coupons that are scanned faster than the cloud answers each joins those before it, and none twice', async () => {
  const coupons = ['A', 'B'].map(name => new Coupon().deserialize({ id: name.charCodeAt(0), name }));
  jest.spyOn(scanning, 'lookUp').mockImplementation(async (mode, { code }) => ({
    answer: { mode, coupon: coupons.find(({ name }) => name === code) },
  }));
  const running = new Set<string>();
  const screen = {
    totals: { order: new Order(), isPaid: () => false },
    submission: { isPaying: false },
    // As every screen does it: once at a time.
    async act(tag, run, done) {
      if (running.has(tag)) return;
      running.add(tag);
      done?.(await run());
      running.delete(tag);
    },
  } as Partial<PaymentScreen> as PaymentScreen;
  let known = '';
  const codes = new PaymentCodes(screen, async ({ name }) => {
    const before = known;
    await new Promise(resolve => setTimeout(resolve));
    known = before + name;
  });
  await Promise.all(['A', 'A', 'B', 'A'].map(code => codes.handleOnScannerReceive({ code } as never)));
  expect(known).toBe('AB');
});
