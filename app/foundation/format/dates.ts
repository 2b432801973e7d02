import { format } from 'date-fns/format';
import { ca } from 'date-fns/locale/ca';
import { enUS } from 'date-fns/locale/en-US';
import { es } from 'date-fns/locale/es';
import { textsOf } from '../texts/Localization';
import { time } from '../texts/time';
import { hourText, is24HourClock, shownAt, twoDigits } from './clock';
import { capitalize } from './names';
import { type DateInput, toDate } from './readDate';

const texts = textsOf(time);
type TimeKey = keyof typeof time;

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Of the date's day, or of one so many days on. In some places the clocks skip midnight: that day begins at 01:00. */
export const startOfDay = (date: Date, daysOn = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + daysOn);

const LATEST_END = 6 * HOUR;
/** Whoever is still at work after midnight has begun the day before. */
export const startOfWork = (now = new Date()) => startOfDay(new Date(now.getTime() - LATEST_END));

export const endOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate(), 23, 59, 59, 999);

// Texts ---------------------------------------------------------------------------------------------------------------

const locales = { es, ca, en: enUS, zh: enUS };

/** The date in a Unicode date-field pattern, with the month and weekday names of the interface language. */
export const localizedFormat = (value: DateInput, pattern: string) => {
  const date = toDate(value);
  return date ? format(date, pattern, { locale: locales[texts.getLanguage()] }) : '';
};

/** Day and month in the order of the interface language. */
const dayMonth = () => (locales[texts.getLanguage()] === enUS ? 'MMM d' : 'd MMM');
export const getDateFormatMedium = () => (locales[texts.getLanguage()] === enUS ? 'MMM d, yyyy' : 'd MMM yyyy');

export const formatDateHour = (value: DateInput) => {
  const date = toDate(value);
  return date ? hourText(date.getHours(), date.getMinutes()) : '';
};
export const formatDate24Hour = (value: DateInput) => {
  const date = toDate(value);
  return date ? `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}` : '';
};

const withHour = (text: string, value: DateInput) => text && `${text}, ${formatDateHour(value)}`;

export const formatDateYear = (date: DateInput) => localizedFormat(date, getDateFormatMedium());
export const formatDateMonthYear = (date: DateInput) => capitalize(localizedFormat(date, 'LLLL yyyy'));
export const getPrettyDateSmallDayMonth = (date: DateInput) => localizedFormat(date, dayMonth());
export const formatDateDayHour = (date: DateInput) => withHour(getPrettyDateSmallDayMonth(date), date);
/** A moment that somebody plans with, by the clocks of a place: "today, 11:15", or "Fri Jan 29, 11:15". */
export const formatPlannedHour = (value: DateInput, timezone: string | null = null) => {
  const moment = toDate(value);
  const shown = moment && shownAt(timezone, moment);
  const isToday = dayDifference(shown, shownAt(timezone, new Date())) === 0;
  return withHour(isToday ? texts.today : localizedFormat(shown, `EEE ${dayMonth()}`), shown);
};
/** Callers capitalise it: the weekday comes first. */
export const formatOrderDate = (date: DateInput) => localizedFormat(date, `EEE, ${getDateFormatMedium()}`);
export const getPrettyDateForOrder = formatOrderDate;
export const formatOrderDateWithHour = (date: DateInput) => withHour(formatDateYear(date), date);
/** Lists open a new section when it changes, so it names the year too. */
export const getPrettyDateForTitle = (date: DateInput) =>
  capitalize(localizedFormat(date, `EEEE, ${getDateFormatMedium()}`));
/** As the card terminals write a moment. */
export const formatStandardDate = (date: DateInput) => localizedFormat(date, 'yyyy-MM-dd HH:mm:ss');

/** From when to when; the day only shows when the span runs into another one. */
export const getPrettyTimeSpan = (start: DateInput, end: DateInput) => {
  const text = dayDifference(start, end) ? formatDateDayHour : formatDateHour;
  return [text(start), text(end)].filter(Boolean).join(' - ');
};

export const formatYearMonthDayHour = (date: DateInput, longWeekday = true) =>
  localizedFormat(date, `${longWeekday ? 'EEEE' : 'EEE'} dd, ${is24HourClock() ? 'HH:mm' : 'hh:mm aaa'}. MMM yyyy`);

export const getMonthOfDate = (date: DateInput) => localizedFormat(date, 'LLLL');
export const getShortMonthOfDate = (date: DateInput) => capitalize(getMonthOfDate(date)).slice(0, 3);
export const getMonthNameFromDate = getMonthOfDate;
export const getDayOfWeek = (date: DateInput) => localizedFormat(date, 'EEEE');
/** 0 is Sunday, as 1 January 2023 was. */
export const getDayOfWeekByIndex = (index: number) => getDayOfWeek(new Date(2023, 0, 1 + index));

export const getDesfragmentedDate = (date: DateInput) => ({
  day: localizedFormat(date, 'dd'),
  year: localizedFormat(date, 'yyyy'),
  month: getMonthOfDate(date),
  dayOfWeek: getDayOfWeek(date),
});

export const formatCompactDateRange = (first: DateInput, last: DateInput) => {
  const from = toDate(first);
  const to = toDate(last);
  if (!from || !to) return getPrettyDateForTitle(from ?? to);
  if (dayDifference(from, to) === 0) return getPrettyDateForTitle(from);
  const day = (date: Date) => `${getDayOfWeek(date).slice(0, 3)} ${twoDigits(date.getDate())}`;
  const sameYear = from.getFullYear() === to.getFullYear();
  const end = (date: Date) => `${day(date)} ${getShortMonthOfDate(date)}${sameYear ? '' : ` ${date.getFullYear()}`}`;
  const isOneMonth = sameYear && from.getMonth() === to.getMonth();
  return `${isOneMonth ? day(from) : end(from)} - ${end(to)}`;
};

// Spans ---------------------------------------------------------------------------------------------------------------

/** Calendar days from the first date to the second. Rounded, since a day of the clock change has 23 or 25 hours. */
const calendarDays = (first: Date, second: Date) =>
  Math.round((startOfDay(second).getTime() - startOfDay(first).getTime()) / DAY);

/** Calendar days between the dates, the same whichever comes first. */
export const dayDifference = (first: DateInput, second: DateInput) => {
  const [from, to] = [toDate(first), toDate(second)];
  return from && to && Math.abs(calendarDays(from, to));
};

/** Whole minutes, negative when the second date is the earlier one; 0 when one is missing. */
export const timeDifferenceMinutes = (first: DateInput, second: DateInput) => {
  const [from, to] = [toDate(first), toDate(second)];
  return from && to ? Math.trunc((to.getTime() - from.getTime()) / MINUTE) + 0 : 0;
};

const counted = (number: number, singular: TimeKey, plural: TimeKey) =>
  `${number} ${texts[number === 1 ? singular : plural]}`;

export const timeDifference = (start: DateInput, end: DateInput) => {
  const [from, to] = [toDate(start), toDate(end)];
  if (!from || !to) return null;
  const minutes = Math.max(Math.floor((to.getTime() - from.getTime()) / MINUTE), 0);
  const parts = [];
  if (minutes >= 60) parts.push(counted(Math.floor(minutes / 60), 'hour', 'hours'));
  if (minutes % 60) parts.push(counted(minutes % 60, 'minute', 'minutes'));
  return parts.join(` ${texts.word_and} `);
};

/** Unlike the other texts, 0 takes the singular here. */
export const getPrettyDuration = (duration: number | string | null | undefined) => {
  const minutes = Math.trunc(Number(duration) || 0);
  const text = (number: number, singular: TimeKey, plural: TimeKey) =>
    `${number} ${texts[number > 1 ? plural : singular]}`;
  if (minutes < 60) return text(minutes, 'minute', 'minutes');
  const hours = text(Math.floor(minutes / 60), 'hour', 'hours');
  return minutes % 60 ? `${hours} ${text(minutes % 60, 'minute', 'minutes')}` : hours;
};

/** The distance between two moments; `countDown` tells whether the second is still ahead of the first. */
export const getCountTimeDifference = (first: DateInput, second: DateInput, keepOrder = false) => {
  const [from, to] = [toDate(first), toDate(second)];
  const ahead = from && to ? to.getTime() - from.getTime() : 0;
  const distance = Math.abs(ahead);
  return {
    days: twoDigits(Math.floor(distance / DAY)),
    hours: twoDigits(Math.floor(distance / HOUR) % 24),
    minutes: twoDigits(Math.floor(distance / MINUTE) % 60),
    seconds: twoDigits(Math.floor(distance / SECOND) % 60),
    countDown: keepOrder || ahead >= 0,
  };
};

// How long ago --------------------------------------------------------------------------------------------------------

const ago = (number: number, singular: TimeKey, plural: TimeKey) =>
  texts[number === 1 ? singular : plural].replace('%value%', String(number));

export const timeDifferenceAgo = (value: DateInput) => {
  const date = toDate(value);
  if (!date) return null;
  const elapsed = Math.max(Date.now() - date.getTime(), 0);
  const count = (unit: number) => Math.floor(elapsed / unit);
  if (elapsed <= 10 * SECOND) return texts.now;
  if (elapsed < MINUTE) return ago(count(SECOND), 'second_ago', 'seconds_ago');
  if (elapsed < HOUR) return ago(count(MINUTE), 'minute_ago', 'minutes_ago');
  if (elapsed < DAY) return ago(count(HOUR), 'hour_ago', 'hours_ago');
  if (elapsed < 30 * DAY) return ago(count(DAY), 'day_ago', 'days_ago');
  if (elapsed < 365 * DAY) return ago(count(30 * DAY), 'month_ago', 'months_ago');
  return ago(count(365 * DAY), 'year_ago', 'years_ago');
};

export const timeDifferencePrettyDaysAgo = (value: DateInput) => {
  const date = toDate(value);
  if (!date) return null;
  const days = calendarDays(date, new Date());
  if (days < 1) return texts.today;
  if (days < 2) return texts.yesterday;
  if (days < 7) return ago(days, 'day_ago', 'days_ago');
  if (days < 28) return ago(Math.floor(days / 7), 'week_ago', 'weeks_ago');
  return ago(Math.floor(days / 28), 'month_ago', 'months_ago');
};

export const timeDifferencePrettyDays = (value: DateInput) => {
  const date = toDate(value);
  if (!date) return null;
  const days = calendarDays(date, new Date());
  if (days < 1) return texts.today;
  if (days < 2) return texts.yesterday;
  return localizedFormat(date, days < 7 ? 'EEEE' : 'MM/dd/yyyy');
};

export const timeDifferencePrettyDaysHour = (value: DateInput) => {
  const date = toDate(value);
  return date && calendarDays(date, new Date()) === 0 ? formatDateHour(date) : timeDifferencePrettyDays(date);
};
