/*
 * Checks the sums behind the attendance card, then the card itself. Shift records are built from
 * plain fields around a clock-in at nine, so a test names just what differs. The last test renders
 * the card with a stopped clock and a shift placed in the shared manager, and presses one of the
 * offered hours.
 */
import { fireEvent, render } from '@testing-library/react';
import { provideClock } from '@/foundation/format/clock';
import { Shift } from '@/models/team/Shift';
import { ShiftRecord } from '@/models/team/ShiftRecord';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import AttendanceCard, { elapsedSince, progressOf } from './AttendanceCard';
import { ShiftManager } from './ShiftManager';

/**
 * Months count from zero, so 2 is March.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute);
/**
 * Fields given by a test come last and replace the defaults.
 */
const record = (fields: object) => new ShiftRecord().deserialize({ status: 'open', clockInTime: at(3, 9), ...fields });

it('counts the hours of somebody who forgot to leave', () => {
  // A day and 65 minutes: the hours run on past 24 instead of starting again.
  expect(elapsedSince(at(3, 9), at(4, 10, 5))).toBe('25:05:00');
});

it('counts the minutes between the times that are shown, whatever their seconds', () => {
  // Only 2 minutes 20 seconds pass, but the times read 15:03 and 15:06, so 3 is expected.
  const hours = { clockInTime: new Date(2026, 2, 3, 15, 3, 50), clockOutTime: new Date(2026, 2, 3, 15, 6, 10) };
  expect(record(hours).getPrettyWorkedTime()).toMatch(/^3 /);
});

/**
 * The plan is 480 minutes. Leaving at 17:08 is within the grace of 10 and counts as 480; at 17:20
 * the whole 500 count. The break lowers the least expected to 450, so 450 is enough and 440 is
 * not; without a break 450 is too little.
 */
const minutes = { freeTimeMinutes: 30, lateClockOutGraceMinutes: 10 };
it.each([
  ['went a little later', at(3, 17, 8), {}, [480, false]],
  ['stayed longer', at(3, 17, 20), {}, [500, false]],
  ['went without her break', at(3, 16, 30), {}, [450, false]],
  ['went earlier than that', at(3, 16, 20), {}, [440, true]],
  ['has no break', at(3, 16, 30), { freeTimeMinutes: null }, [450, true]],
])('counts the hours of somebody who %s', (_, clockOutTime, more, expected) => {
  const planned = { scheduledStartTime: at(3, 9), scheduledEndTime: at(3, 17) };
  const worked = record({ ...planned, ...minutes, clockOutTime, ...more });
  expect([worked.getWorkedMinutes(), worked.bellowExpectedDuration()]).toEqual(expected);
});

it.each([
  ['half of her hours', { scheduledStartTime: at(3, 9), scheduledEndTime: at(3, 17) }, at(3, 13), 0.5],
  ['past their end', { scheduledStartTime: at(3, 9), scheduledEndTime: at(3, 17) }, at(3, 20), 1],
  ['late, after all of them', { scheduledStartTime: at(3, 1), scheduledEndTime: at(3, 8) }, at(3, 10), 1],
  ['outside any hours', {}, at(3, 10), 1],
])('fills the bar of somebody who works %s', (_, hours, now, progress) =>
  expect(progressOf(record(hours), now)).toBe(progress),
);

it('lets a member pick the hours for which she has come, where there are several', () => {
  // This day is a Tuesday, which is why the hours below stand under tue.
  const now = at(3, 9);
  jest.useFakeTimers({ now });
  provideClock({ is24Hour: () => true });
  const entries = [
    { start: '08:00', end: '12:00' },
    { start: '09:00', end: '17:00' },
  ];
  const shift = new Shift().deserialize({ scheduleType: 'rotating', scheduleEntries: { tue: entries } });
  Object.assign(ShiftManager.getInstance(), { shift });
  const onPress = jest.fn();
  const waiting = record({ status: 'none', clockInTime: null });
  const page = render(
    <AppearanceProvider>
      <AttendanceCard shiftRecord={waiting} onPress={onPress} />
    </AppearanceProvider>,
  );
  fireEvent.click(page.getByText('09:00 – 17:00'));
  // The handler must receive the very hours pressed, the second entry, and not the first of the
  // day.
  expect(onPress).toHaveBeenCalledWith(entries[1]);
  // The clock and the timers are shared beyond this test, so both are put back.
  provideClock(null);
  jest.useRealTimers();
});
