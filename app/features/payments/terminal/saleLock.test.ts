/*
 * Checks the sale lock together with the gate rules it relies on. Each row of the table brings a
 * fresh lock into some state, tries one more sale and names the expected refusal, or null where
 * the sale may start. The later tests cover late endings, the order of the rules, rounding to
 * cents and the watchdog.
 */
import { amountsMatchForSaleGate, createTerminalSaleWatchdog } from './saleGate';
import { SaleLock, type SaleStart } from './saleLock';

const recovering = new Set<string | null>();
/**
 * Support for history queries makes the lock fill in the channel "sunmi", without which a pending
 * payment would not be refused.
 */
const open = () =>
  new SaleLock({ isPendingRecoveryInProgress: key => recovering.has(key), supportsTerminalHistoryQuery: () => true });
const start = (changes: Partial<SaleStart> = {}): SaleStart => ({
  trigger: 'card',
  entityKey: 'order:1',
  remainingAmount: 25.5,
  ...changes,
});
const auto = (autoSelectRequestId?: string) => start({ trigger: 'cd_auto_select', autoSelectRequestId });

type Case = [name: string, before: (lock: SaleLock) => void, start: SaleStart, refusal: string | null];

test.each<Case>([
  ['nothing stands in the way', () => {}, start(), null],
  [
    'another order is being charged',
    lock => lock.tryBeginTerminalSale(start()),
    start({ entityKey: 'order:2' }),
    'IN_FLIGHT',
  ],
  ['an earlier charge is unknown', () => {}, start({ pendingKind: 'pending' }), 'SUNMI_PENDING_GATE'],
  ['the same money was just taken', approve, start({ remainingAmount: 25.504 }), 'LAST_APPROVED_SAME_REMAINING'],
  ['another amount is left', approve, start({ remainingAmount: 25.49 }), null],
  ['another order costs the same', approve, start({ entityKey: 'order:2' }), null],
  [
    'the money was given back',
    lock => {
      approve(lock);
      // Naming another order changes nothing; only the next call matches the approved sale and
      // lifts the block.
      lock.invalidateLastApprovedSale('order:2');
      lock.invalidateLastApprovedSale('order:1');
    },
    start(),
    null,
  ],
  ['a display asks twice with one request', lock => end(lock, 'approved', auto('a')), auto('a'), 'AUTOSELECT_CONSUMED'],
  ['a display starts by itself after a cancelled sale', lock => end(lock, 'cancelled'), auto(), 'CANCEL_NO_AUTORETRY'],
  ['a display brings a new request after a cancelled sale', lock => end(lock, 'cancelled'), auto('b'), null],
])('a sale is judged when %s', (_, before, next, refusal) => {
  const lock = open();
  before(lock);
  expect(lock.tryBeginTerminalSale(next)).toMatchObject(refusal ? { ok: false, reason: refusal } : { ok: true });
});

function end(lock: SaleLock, outcome: 'approved' | 'cancelled', from = start()) {
  lock.tryBeginTerminalSale(from);
  // The 1 is not what the lock remembers: while the sale is held, its own remaining amount of 25.5
  // wins. That is why 25.504 is refused (2550 cents both times) and 25.49 is not (2549).
  lock.completeTerminalSale(outcome, { entityKey: outcome === 'approved' ? from.entityKey : null, amount: 1 });
}
function approve(lock: SaleLock) {
  end(lock, 'approved');
}

test('the end of a sale that was given up leaves the next one its lock', () => {
  const lock = open();
  const first = lock.tryBeginTerminalSale(start());
  lock.releaseTerminalSaleLockIfHeld('failed', 'watchdog', { entityKey: 'order:1' });
  lock.tryBeginTerminalSale(start());
  // The late end names sale 1 while sale 2 holds the lock, so nothing is released. By its order
  // alone it would match, since both sales are for order:1. The 0 only satisfies the type, as sale
  // numbers start at 1.
  lock.completeTerminalSale('failed', { entityKey: 'order:1', sale: first.ok ? first.sale : 0 });
  expect(lock.tryBeginTerminalSale(start())).toEqual({ ok: false, reason: 'IN_FLIGHT' });
});

test('a recovery comes before everything else', () => {
  // The set is shared by the whole file and order:1 stays in it, so tests that start a sale for
  // that order belong above this one.
  recovering.add('order:1');
  const lock = open();
  // With order:2 holding the lock, both refusals apply, and the answer shows which is checked
  // first.
  lock.tryBeginTerminalSale(start({ entityKey: 'order:2' }));
  expect(lock.tryBeginTerminalSale(start())).toEqual({ ok: false, reason: 'RECOVERY_IN_PROGRESS' });
});

test('amounts are compared in whole cents, halves upward', () => {
  // 0.125 is 12.5 cents and rounds to 13, which equals 0.13 but not 0.12.
  expect([amountsMatchForSaleGate(0.125, 0.13), amountsMatchForSaleGate(0.125, 0.12)]).toEqual([true, false]);
});

test('an answer and the end of the time exclude each other', () => {
  jest.useFakeTimers();
  const give = jest.fn();
  const [answered, silent] = [createTerminalSaleWatchdog(give), createTerminalSaleWatchdog(give)];
  expect(answered.trySettle()).toBe(true);
  // Only the unanswered watchdog fires: settling the other one cleared its timer. Firing settles
  // too, so an answer after that gets false.
  jest.advanceTimersByTime(120_000);
  expect([give.mock.calls.length, silent.trySettle()]).toEqual([1, false]);
});
