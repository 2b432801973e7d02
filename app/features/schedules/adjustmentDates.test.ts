/*
 * Checks that an adjustment form turns into the right moments and back again without loss. Most
 * cases go through one helper that fills a complete form, so that each test names just the fields
 * it is about. The last test puts the shop in another time zone by mocking the session.
 */
import * as known from '@/foundation/session';
import { ScheduleAdjustment } from '@/models/schedules/ScheduleAdjustment';
import { readAdjustment, writeAdjustment } from './adjustmentDates';

/**
 * Months count from zero, so 2 is March.
 */
const day = (date: number) => new Date(2027, 2, date);
const written = (form: object) => {
  const usual = { ...readAdjustment(new ScheduleAdjustment()), date: day(27), startHour: '12:00', endHour: '13:00' };
  return writeAdjustment({ ...usual, lastDate: day(27), ...form });
};

// Whole days end at the midnight after the last one: 27 to 29 gives the 30th. With a frequency the
// last day is ignored, so the end is the 28th.
test.each([
  ['hours of one day', {}, new Date(2027, 2, 27, 12), new Date(2027, 2, 27, 13)],
  ['a holiday, over the night in which summer time begins', { wholeDays: true, lastDate: day(29) }, day(27), day(30)],
  [
    'a day of each year, whatever last day was named',
    { wholeDays: true, lastDate: day(29), allowFrequency: true },
    day(27),
    day(28),
  ],
])('keeps %s, and reads it back', (_, form, startAt, endAt) => {
  const kept = written(form);
  expect([kept.startAt, kept.endAt]).toEqual([startAt, endAt]);
  // The id makes it a saved adjustment; for a new one the reader leaves out any end of the
  // repetition.
  const read = readAdjustment(new ScheduleAdjustment().deserialize({ id: 1, ...kept }));
  expect(writeAdjustment(read)).toEqual(kept);
});

test('what repeats goes on, unless it is given an end, whose day still counts', () => {
  const weekly = { allowFrequency: true, frequency: 'weekly' };
  expect(written(weekly)).toMatchObject({ frequency: 'weekly', finalizeAt: null });
  const until = written({ ...weekly, allowFinalization: false, finalizationDate: day(30) });
  expect(until.finalizeAt).toEqual(new Date(2027, 2, 30, 23, 59, 59, 999));
  expect(written({ frequency: 'weekly' }).frequency).toBe('none');
});

test('whoever is away closes the days of her shop', () => {
  const shop = { getBusiness: () => ({ timezone: 'Asia/Tokyo' }) };
  const spy = jest.spyOn(known, 'session').mockReturnValue(shop as never);
  const kept = written({ wholeDays: true });
  // Tokyo is nine hours ahead of UTC, so its midnight of the 27th is 15:00Z on the 26th.
  expect(kept).toMatchObject({ startAt: new Date('2027-03-26T15:00Z'), endAt: new Date('2027-03-27T15:00Z') });
  const read = readAdjustment(new ScheduleAdjustment().deserialize({ id: 1, ...kept }));
  expect(read).toMatchObject({ date: day(27), lastDate: day(27), wholeDays: true });
  spy.mockRestore();
});
