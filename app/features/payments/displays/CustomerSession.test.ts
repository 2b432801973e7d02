import { Localization } from '@/foundation/texts/Localization';
import { CustomerSession } from './CustomerSession';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const MINUTE_MS = 60_000;
const order = { id: 42, products: [{ reference: 'A' }] };
const free = jest.fn(async () => {});
let isBusy = false;

beforeEach(() => {
  jest.useFakeTimers();
  free.mockClear();
  isBusy = false;
});
afterEach(() => jest.useRealTimers());

const begin = () => new CustomerSession({ isBusy: () => isBusy, free });

it.each([
  [undefined, 10],
  [null, 10],
  [-5, 10],
  [3, 3],
  ['12abc', 12],
  [100_000, 100_000],
])('with %p minutes set, a forgotten order goes after %i', (orderingIdleMinutes, minutes) => {
  begin().take({ state: 'ordering', order, orderingIdleMinutes: orderingIdleMinutes as number });
  // One millisecond short of the limit nothing may happen. The 100,000 minutes are 6,000,000,000
  // ms, more than one timer can hold, so the session chains 69 full days and a rest of 640
  // minutes.
  jest.advanceTimersByTime(minutes * MINUTE_MS - 1);
  expect(free).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(free).toHaveBeenCalledTimes(1);
});

it.each([
  ['0 minutes are set', { state: 'ordering', order, orderingIdleMinutes: 0 }],
  ['nothing is in it', { state: 'ordering', order: { id: 42 } }],
  ['the customer is paying', { state: 'selecting-total', order }],
] as const)('an order stays while %s', (_, display) => {
  begin().take(display);
  jest.advanceTimersByTime(60 * MINUTE_MS);
  expect(free).not.toHaveBeenCalled();
});

it('waits anew for whoever touches the display, or pays there', () => {
  const session = begin();
  session.take({ state: 'ordering', order });
  jest.advanceTimersByTime(9 * MINUTE_MS);
  session.wait();
  jest.advanceTimersByTime(9 * MINUTE_MS);
  // The touch at minute 9 moved the end to minute 19. It finds the customer paying and starts
  // another ten minutes, so the release comes at minute 29.
  isBusy = true;
  jest.advanceTimersByTime(9 * MINUTE_MS);
  expect(free).not.toHaveBeenCalled();
  isBusy = false;
  jest.advanceTimersByTime(10 * MINUTE_MS);
  expect(free).toHaveBeenCalledTimes(1);
});

it('speaks the language of each customer, and its own between them', () => {
  const session = begin();
  for (const [language, spoken] of [
    ['es', 'es'],
    ['zh', 'zh'],
    ['xx', 'en'],
    ['ca', 'ca'],
    [null, 'en'],
  ]) {
    // The rows build on one another: 'en' is remembered at the first switch, not overwritten by
    // 'zh', and restored for the unknown 'xx'.
    session.take({ state: 'ordering', order, language });
    expect(Localization.getLanguage()).toBe(spoken);
  }
});
