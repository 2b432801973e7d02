/** @jest-environment ./tests/support/inNewYork.js */

import { texts } from '../texts/Localization';
import {
  convertTo12Hour,
  convertTo24Hour,
  desfragmentTime,
  formatTime,
  provideClock,
  shownIn,
  validateHourInput,
  wholeDaysIn,
} from './clock';

const show24Hours = (is24Hour: boolean) => provideClock({ is24Hour: () => is24Hour });
afterEach(() => provideClock(null));

test('converts hour texts between both clocks', () => {
  expect(['12:00 am', '12:45 pm', '01:30 pm', '09:15 am', '09:15'].map(convertTo24Hour)).toEqual([
    '00:00',
    '12:45',
    '13:30',
    '09:15',
    '09:15',
  ]);
  expect(['00:15', '09:05', '12:30', '13:00', '7:5'].map(convertTo12Hour)).toEqual([
    '12:15 am',
    '09:05 am',
    '12:30 pm',
    '01:00 pm',
    '7:5',
  ]);
});

test('an hour field takes what its clock can show', () => {
  const wrong = (text: string) => validateHourInput(text).value;
  show24Hours(true);
  expect(['23:59', '24:00', '9:30', '12:60', '12:  ', ''].map(wrong)).toEqual([false, true, true, true, true, true]);
  show24Hours(false);
  expect(['00:30', '13:00'].map(wrong)).toEqual([false, true]);
  expect(validateHourInput(null)).toEqual({ value: true, text: texts.word_wrong_time });
  expect(['0930', '093', '12345', 'x'].map(formatTime)).toEqual(['09:30', '09:3', '12:345', '']);
});

test('a shift that ends in the morning is not moved to the evening while its hours are edited', () => {
  show24Hours(false);
  expect(desfragmentTime('09:00', 'pm')).toEqual({ time: '09:00', aa: 'am' });
  expect(desfragmentTime('17:15')).toEqual({ time: '05:15', aa: 'pm' });
  expect(desfragmentTime('05:1', 'pm')).toEqual({ time: '05:1', aa: 'pm' });
  show24Hours(true);
  expect(desfragmentTime('05:15 pm').time).toBe('17:15');
});

test.each([
  ['Asia/Tokyo', '2026-03-02T16:00Z', '2026-03-02T15:00:00.000Z', '2026-03-03T14:59:59.999Z'],
  ['America/New_York', '2026-03-03T04:59Z', '2026-03-02T05:00:00.000Z', '2026-03-03T04:59:59.999Z'],
  // The clocks move that night.
  ['Europe/Madrid', '2026-03-29T12:00Z', '2026-03-28T23:00:00.000Z', '2026-03-29T21:59:59.999Z'],
  // They skip its first hour.
  ['America/Santiago', '2024-09-08T12:00Z', '2024-09-08T04:00:00.000Z', '2024-09-09T02:59:59.999Z'],
])('the day in %s is that of its own clocks', (zone, moment, from, to) => {
  expect(wholeDaysIn(zone, new Date(moment))).toEqual({ from: new Date(from), to: new Date(to) });
});

test('the time of another place is right on the night on which the clocks here go forward', () => {
  expect(shownIn('Europe/Madrid', new Date('2026-03-08T05:30:00.500Z'))).toEqual(new Date(2026, 2, 8, 6, 30, 0, 500));
});
