/*
 * Drives PaymentTips against a hand-made screen: opening the question is only a recorded call, and
 * the answer is whatever a test hands to handleOnAddTips. A payment goes into before() as a
 * callback, and the tests count how often it ran beside how often the question opened. Spies on
 * the shared ApplicationManager, together with `pending`, decide whether anybody is asked; they
 * are set anew before each test.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import { Order } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { TipLine } from '../charge/tenders';
import type { PaymentScreen } from './PaymentScreen';
import { PaymentTips } from './PaymentTips';

const mockOpen = jest.fn();
// Jest lifts this above the imports, when mockOpen has no value yet; the arrow reads it only once
// somebody navigates.
jest.mock('@/shell/navigation/navigate', () => ({ navigate: (...asked: unknown[]) => mockOpen(...asked) }));
const mockFetch = jest.fn(async () => {});
jest.mock('@/shell/navigation/screenFiles', () => ({ fetchScreen: () => mockFetch() }));

const application = ApplicationManager.getInstance();
/**
 * The key alone counts: { onlyCard: false } would switch the setting on too.
 */
const choose = (options: object) =>
  jest.spyOn(application, 'isSaleTipOnlyCardPayment').mockReturnValue('onlyCard' in options);
let pending: object[];

function begin() {
  const order = new Order().deserialize({ id: 7, subtotal: 100, total: 108, currency: 'usd' });
  const totals = {
    order,
    payable: { order, bill: null, cashTotals: null },
    bill: null,
    priceKind: 'card',
    isPaid: () => false,
    isCashDiscountEnable: () => false,
    getTotal: () => 108,
  };
  // Settles only after `done` has run, so awaiting before() is enough to see the question opened
  // or the payment begun.
  const act = async (_: string, run: () => Promise<unknown>, done: (answer: unknown) => void) => done(await run());
  return new PaymentTips({ params: {}, totals, act, redraw: () => {} } as unknown as PaymentScreen);
}

beforeEach(() => {
  mockOpen.mockClear();
  pending = [];
  jest.spyOn(application, 'isSaleTip').mockReturnValue(true);
  jest.spyOn(application, 'isSaleTipPopup').mockReturnValue(true);
  jest.spyOn(application, 'getUser').mockReturnValue({ id: 1, getSerialized: () => null } as never);
  // Reads `pending` at each call, so a test may still replace the list after this setup.
  jest
    .spyOn(PaymentManager.getInstance(), 'getPendingTransactionsForOrder')
    .mockImplementation(async () => pending as never);
  choose({});
});

test('a payment waits for the answer and then begins once, with the tip or without', async () => {
  const tips = begin();
  const pay = jest.fn();
  await tips.before(true, pay);
  expect(mockOpen).toHaveBeenCalledTimes(1);
  tips.handleOnAddTips({ draft: true, tips: [] });
  expect(pay).not.toHaveBeenCalled();
  tips.handleOnAddTips({ tips: [{ id: 'a', rate: 0.15, amount: 0 } as TipLine] });
  // The first answer emptied the waiting payment before running it, so a second one finds nothing
  // to start.
  tips.handleOnAddTips({ cancelled: true });
  expect(pay).toHaveBeenCalledTimes(1);
  // 15% of the subtotal 100, not of the total 108; the 0 passed in is worked out anew.
  expect(tips.lines.map(({ amount }) => amount)).toEqual([15]);
  // Whoever was asked is not asked again.
  await tips.before(true, pay);
  expect([pay.mock.calls.length, mockOpen.mock.calls.length]).toEqual([2, 1]);
});

test('of two ways to pay that were pressed, only the later one is taken', async () => {
  const tips = begin();
  const [byCard, inCash] = [jest.fn(), jest.fn()];
  await tips.before(true, byCard);
  // The order counts as asked by now, so cash begins at once and the waiting card payment is
  // dropped.
  await tips.before(false, inCash);
  // The question is gone from the screen before it says so.
  tips.handleOnAddTips({ cancelled: true });
  expect([byCard.mock.calls.length, inCash.mock.calls.length]).toEqual([0, 1]);
});

test('each payer of a split order gives her own tip, and her part of one in percent that was for all', async () => {
  const tips = begin();
  const { totals } = (tips as unknown as { screen: PaymentScreen }).screen;
  const payFor = (id: number) => {
    totals.bill = new OrderPaymentBill().deserialize({ id, subtotal: id * 10 });
    // The bill is held twice: its id picks the tips, while payable gives the base for percentages.
    Object.assign(totals.payable, { bill: totals.bill });
  };
  const amounts = () => tips.lines.map(({ amount }) => amount);
  tips.handleOnAddTips({ tips: [{ id: 'percent', rate: 0.1 } as TipLine, { id: 'coin', amount: 2 } as TipLine] });
  payFor(3);
  expect(amounts()).toEqual([3, 2]);
  // The coin leaves the shared tips with bill 3; the percentage stays, and gives 10% of 40 for
  // bill 4.
  tips.clear(3);
  payFor(4);
  expect(amounts()).toEqual([4]);
  // Kept under bill 4 alone, so bill 5 sees just the shared 10% of 50.
  tips.handleOnAddTips({ tips: [{ id: 'own', amount: 1 } as TipLine] });
  payFor(5);
  expect(amounts()).toEqual([5]);
});

test('at a counter, where nobody in particular has served, the whole team can get the tip', async () => {
  jest.spyOn(application, 'getBusiness').mockReturnValue({ id: 1, name: 'Harbor Café' } as never);
  await begin().handleOnPressAddTip();
  expect(mockOpen.mock.calls[0][2]).toMatchObject({ preSelectedUsersSerialized: [], allowGeneralTip: true });
});

// The cash row is turned away by the settings; the card row gets further and is stopped by the
// pending sale.
test.each([
  ['pays in cash where cards alone are asked', { onlyCard: true }, false, []],
  ['may have paid by card already', {}, true, [{ transactionType: 'sale' }]],
])('nobody is asked who %s', async (_, options, isCard, open) => {
  choose(options);
  pending = open;
  const pay = jest.fn();
  await begin().before(isCard, pay);
  expect([pay.mock.calls.length, mockOpen.mock.calls.length]).toEqual([1, 0]);
});

test('a network that swallows the question holds up no payment', async () => {
  jest.useFakeTimers();
  mockFetch.mockReturnValueOnce(new Promise(() => {}));
  const pay = jest.fn();
  // Not awaited, as it cannot settle until the clock below is moved past the five seconds of
  // patience.
  begin().before(true, pay);
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect([pay.mock.calls.length, mockOpen.mock.calls.length]).toEqual([1, 0]);
});
