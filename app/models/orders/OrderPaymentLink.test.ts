/*
 * Checks when a payment link can be opened and which shop page it leads to.
 */
import { shopSite } from '@/foundation/shopSite';
import { InvoicePaymentLink, OrderPaymentLink } from './OrderPaymentLink';

const now = new Date('2026-03-02T09:30:00.000Z');
// A frozen clock lets the cases below test expiry to the millisecond.
beforeAll(() => jest.useFakeTimers({ now }));
afterAll(() => jest.useRealTimers());

// Expiry must be later than now: one millisecond ahead passes, the same instant fails. A canceled
// link fails even with a week left.
test.each([
  ['completed', '2026-03-02T09:30:00.001Z', true],
  ['requested', '2026-03-02T09:30:00.000Z', false],
  ['canceled', '2026-03-09T09:30:00.000Z', false],
  ['expired', '2026-03-09T09:30:00.000Z', false],
  ['requested', null, false],
])('a link that is %s until %p can be opened: %p', (status, expiredAt, valid) => {
  expect(new OrderPaymentLink().deserialize({ status, expiredAt }).isValid()).toBe(valid);
});

test('orders and invoices are paid on their own pages of the shop', () => {
  const shop = shopSite();
  expect(new OrderPaymentLink().deserialize({ code: 'a1' }).generatePaymentLink()).toBe(
    `${shop}/order/payment?code=a1`,
  );
  expect(new InvoicePaymentLink().deserialize({ code: 'a1' }).generatePaymentLink()).toBe(
    `${shop}/invoice/payment?code=a1`,
  );
});
