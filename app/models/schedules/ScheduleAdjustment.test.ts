/*
 * Checks the period that a new adjustment starts with, and when a single or a repeated one is
 * over.
 */
import { ScheduleAdjustment } from './ScheduleAdjustment';

// Both the field defaults and `isInactive` read the clock, so it stands still at 14:37:12.
beforeEach(() => jest.useFakeTimers({ now: new Date('2026-05-12T14:37:12') }));
afterEach(() => jest.useRealTimers());

const at = (time: string) => new Date(`2026-05-12T${time}`);

test('a new adjustment covers the current hour, and each of its dates can be changed alone', () => {
  const { startAt, endAt, finalizeAt } = new ScheduleAdjustment();
  expect([startAt, endAt, finalizeAt]).toEqual([at('14:00'), at('15:00'), at('15:00')]);
  // This changes the Date in place; if `finalizeAt` were the same object, it would move to 20:00
  // too.
  endAt!.setHours(20);
  expect(finalizeAt).toEqual(at('15:00'));
});

test.each([
  ['none', '14:37:11', null, true],
  [null, '14:37:11', null, true],
  ['none', '14:37:13', '12:00', false],
  ['weekly', '09:00', '15:00', false],
  ['weekly', '09:00', null, false],
  ['weekly', '09:00', '14:00', true],
])('repeated %s, with its end at %s and its last moment at %s, it is over: %s', (frequency, end, last, over) => {
  const finalizeAt = last && at(last).toISOString();
  const adjustment = new ScheduleAdjustment().deserialize({ frequency, endAt: at(end).toISOString(), finalizeAt });
  // A repeated one is judged by its last moment alone, so a weekly one without any is never over,
  // though its first end has passed.
  expect(adjustment.isInactive()).toBe(over);
});
