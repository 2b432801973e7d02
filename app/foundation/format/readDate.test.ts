/** @jest-environment ./tests/support/inNewYork.js */

import { InventoryLot } from '@/models/inventory/InventoryLot';
import { getDateFromFirestoreTimesTamp, getFirestoreTimestampFromDate, readDate } from './readDate';

/**
 * The 123 milliseconds show that fractions survive: they travel as 123000000 nanoseconds beside
 * 1700000000 whole seconds.
 */
const moment = new Date(1700000000123);
const { seconds, nanoseconds } = getFirestoreTimestampFromDate(moment);
const timestamps = [
  { seconds, nanoseconds },
  { _seconds: seconds, _nanoseconds: nanoseconds },
];

test.each([moment, moment.toISOString(), moment.getTime(), ...timestamps])('reads %j', value => {
  expect(readDate(value)).toEqual(moment);
  // A copy, so that whoever changes the result leaves the value in the record alone.
  expect(readDate(value)).not.toBe(value);
});

test('what is no date has none, or is now for a list that sorts by it', () => {
  jest.useFakeTimers({ now: moment });
  expect([null, undefined, ''].map(readDate)).toEqual([null, null, null]);
  expect(readDate('soon')?.getTime()).toBeNaN();
  // Zero seconds count as missing, and a bare number is refused here although readDate takes it
  // for milliseconds.
  for (const nothing of [{ seconds: 0 }, null, 5, 'soon'])
    expect(getDateFromFirestoreTimesTamp(nothing)).toEqual(moment);
  jest.useRealTimers();
});

// Midnight in UTC is still 28 February in New York, so it has to be read as a day; 05:00 in UTC is
// midnight there, and the last value loses its hour.
test.each(['2026-03-01', '2026-03-01T00:00:00.000Z', '2026-03-01T05:00:00.000Z', new Date(2026, 2, 1, 14)])(
  'a lot that expires on 1 March (%j) does so wherever the record is read',
  expirationDate => {
    const lot = new InventoryLot().deserialize({ expirationDate });
    expect(lot.expirationDate).toEqual(new Date(2026, 2, 1));
    expect(JSON.parse(JSON.stringify(lot))).toMatchObject({ expirationDate: '2026-03-01', productionDate: null });
  },
);
