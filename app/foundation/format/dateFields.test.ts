import { provideClock } from './clock';
import {
  formatDate,
  getDateFormat,
  getDateFromDateAndString,
  getDateFromFormat,
  getDateFromStrings,
  getFormattedDate,
  getUnmutableDate,
  validateDate,
} from './dateFields';
import { isValidDate } from './readDate';

const dayFirst = (isDayFirst: boolean) => provideClock({ isDayFirst: () => isDayFirst });
afterEach(() => provideClock(null));

test('the same text is another day where the month comes first', () => {
  dayFirst(true);
  expect(getDateFromFormat('03 / 04 / 2024')).toEqual(new Date(2024, 3, 3));
  expect([getFormattedDate(new Date(2024, 3, 3)), getDateFormat(true)]).toEqual(['03/04/2024', 'dd / MM / yyyy']);
  dayFirst(false);
  expect(getDateFromFormat('03 / 04 / 2024')).toEqual(new Date(2024, 2, 4));
  expect([getFormattedDate(new Date(2024, 2, 4)), getDateFormat()]).toEqual(['03/04/2024', 'MM/dd/yyyy']);
});

test('separates the parts while they are typed', () => {
  expect(['01', '0102', '01 / 022', '01022024', 'x'].map(formatDate)).toEqual([
    '01',
    '01 / 02',
    '01 / 02 / 2',
    '01 / 02 / 2024',
    '',
  ]);
});

test('refuses days that do not exist and unfinished dates', () => {
  dayFirst(true);
  expect(['29/02/2024', '29/02/2023', '31/04/2024', '01/13/2024', '01/02/24', ''].map(validateDate)).toEqual([
    true,
    false,
    false,
    false,
    false,
    false,
  ]);
  const fallback = new Date(2020, 0, 1);
  expect(getDateFromFormat('29/02/2023', fallback)).toBe(fallback);
});

test('joins a day and an hour into a date of its own', () => {
  dayFirst(true);
  const day = new Date(2024, 2, 4, 18, 20, 30);
  expect(getDateFromDateAndString(day, '09:05')).toEqual(new Date(2024, 2, 4, 9, 5));
  expect(day).toEqual(new Date(2024, 2, 4, 18, 20, 30));
  expect(getDateFromStrings('04 / 03 / 2024', '09:05 pm')).toEqual(new Date(2024, 2, 4, 21, 5));
  for (const hour of ['', '0905', '24:00', '09:60', 'a:b'])
    expect(isValidDate(getDateFromDateAndString(day, hour))).toBe(false);
  expect(isValidDate(getDateFromStrings('soon', '09:05'))).toBe(false);
  expect(getUnmutableDate(day)).not.toBe(day);
  expect(getUnmutableDate(null)).toBeNull();
});
