/*
 * Puts the weekdays, hours and dates of a validity into one line. Each part is worked out on its
 * own, and an empty one is dropped before joining, so no stray separator appears.
 */
import { shownHour } from '../format/clock';
import { formatDateYear } from '../format/dates';
import { nameFromWeekdaysBitwise } from '../format/weekdays';
import { textsOf } from '../texts/Localization';
import { validity } from '../texts/validity';

/**
 * Looked up out here because the parameter of describeValidity hides the imported family of the
 * same name.
 */
const texts = textsOf(validity);

interface Validity {
  days: number | null;
  dayStartHour: string | null;
  dayEndHour: string | null;
  startedAt: Date | null;
  endedAt: Date | null;
}

/**
 * Null and 0 are both falsy, so they read as every day, just like a mask that names all seven
 * weekdays.
 */
export const describeDays = (days: number | null) =>
  days && nameFromWeekdaysBitwise(days).length < 7
    ? nameFromWeekdaysBitwise(days).join(', ')
    : texts.validity_every_day;

/** "12:00 – 15:00", by the clock that people here read; nothing for the whole day. */
export const describeHours = ({ dayStartHour, dayEndHour }: Pick<Validity, 'dayStartHour' | 'dayEndHour'>) =>
  dayStartHour && dayEndHour ? `${shownHour(dayStartHour)} – ${shownHour(dayEndHour)}` : '';

/**
 * A null date passes through as null, which the filter in describeValidity drops.
 */
const describeDate = (caption: string, date: Date | null) => date && `${caption}: ${formatDateYear(date)}`;

/** "Monday, Tuesday · 12:00 – 15:00 · First day: Jan 3, 2027" */
export const describeValidity = (validity: Validity) =>
  [
    describeDays(validity.days),
    describeHours(validity),
    describeDate(texts.validity_start, validity.startedAt),
    describeDate(texts.validity_end, validity.endedAt),
  ]
    .filter(Boolean)
    .join(' · ');
