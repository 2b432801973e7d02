import { texts } from '../texts/Localization';
import { convertTo24Hour, isDayFirst } from './clock';
import { formatDateHour, localizedFormat, startOfDay } from './dates';
import { rightInput, wrongInput } from './money';
import { type DateInput, isValidDate, toDate } from './readDate';
import { inShop } from './shopDays';

/** Dates as people type them: the device's order of day and month, parts apart by "/". */

type Text = string | null | undefined;

/** The spaced form is what a date field shows while it is typed. */
export const getDateFormat = (spaced = false) =>
  (isDayFirst() ? ['dd', 'MM', 'yyyy'] : ['MM', 'dd', 'yyyy']).join(spaced ? ' / ' : '/');

/** What a field for a day asks for. */
export const getDateHint = () => {
  const [day, month, year] = texts.word_date_letters.split('/');
  return (isDayFirst() ? [day, month, year] : [month, day, year]).join('/');
};

export const getFormattedDate = (date: DateInput) => localizedFormat(date, getDateFormat());
export const getUnmutableFormattedDate = getFormattedDate;
/** One line of a receipt, by the clocks of the shop. */
export const formatPrintDate = (moment: DateInput) => {
  const date = inShop(moment);
  return `${getFormattedDate(date)} ${formatDateHour(date)}`.trim();
};
/** Short enough for summary tiles. */
export const formatDateYearShort = (date: DateInput) => localizedFormat(date, getDateFormat().replace('yyyy', 'yy'));

/** A date of its own for the day picked in a calendar, since callers set its hours. */
export const getUnmutableDate = toDate;

export const formatDate = (typed: Text) => {
  const digits = (typed ?? '').replace(/\D/g, '');
  const parts = [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)];
  return parts.filter(Boolean).join(' / ');
};

const read = (text: Text) => {
  const parts = /^\s*(\d\d)\s*\/\s*(\d\d)\s*\/\s*(\d{4})\s*$/.exec(text ?? '');
  if (!parts) return null;
  const [first, second, year] = parts.slice(1).map(Number);
  const [day, month] = isDayFirst() ? [first, second] : [second, first];
  const date = new Date(year, month - 1, day);
  // 31 February would move on to March, and the year 24 to 1924.
  return date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day ? date : null;
};

export const validateDate = (text: Text) => read(text) !== null;
export const validateDateInput = (text: Text) =>
  validateDate(text) ? rightInput() : wrongInput(texts.word_wrong_date);

export const getDateFromFormat = (text: Text, fallback: Date = new Date()) => read(text) ?? fallback;

/** A copy of the date at that 24-hour time; an invalid date when either is wrong. */
export const getDateFromDateAndString = (date: Date | null | undefined, hourText: Text) => {
  const [, hours, minutes] = /^\s*(\d{1,2})\s*:\s*(\d{1,2})\s*$/.exec(hourText ?? '') ?? [];
  if (!isValidDate(date) || !hours || Number(hours) > 23 || Number(minutes) > 59) return new Date(Number.NaN);
  const copy = startOfDay(date);
  copy.setHours(Number(hours), Number(minutes));
  return copy;
};

export const getDateFromStrings = (dateText: Text, hourText: Text) =>
  getDateFromDateAndString(read(dateText), convertTo24Hour(hourText));
