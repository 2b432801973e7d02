/** How a date is read, whoever wrote it, and how a day without a time is written. */

export type DateInput = Date | string | number | null | undefined;

export const isValidDate = (date: unknown): date is Date => date instanceof Date && !Number.isNaN(date.getTime());

/** Of the document store. Read through the server's own serialisation it has underscores. */
type Timestamp = Partial<Record<'seconds' | 'nanoseconds' | '_seconds' | '_nanoseconds', number>>;

const readTimestamp = ({ seconds, nanoseconds, _seconds, _nanoseconds }: Timestamp) =>
  new Date((seconds || _seconds || Number.NaN) * 1000 + (nanoseconds ?? _nanoseconds ?? 0) / 1e6);

/**
 * A date of its own. A text of a day alone means that day here, not midnight in UTC. Nothing gives null, and what is no
 * date an invalid one.
 */
export const readDate = (value: unknown): Date | null => {
  if (value === null || value === undefined || value === '') return null;
  if (typeof value === 'object' && !(value instanceof Date)) return readTimestamp(value);
  const day = typeof value === 'string' && /^(\d{4})-(\d\d)-(\d\d)$/.exec(value);
  return day ? new Date(+day[1], +day[2] - 1, +day[3]) : new Date(value as Date | string | number);
};

/** Null for whatever is no date. */
export const toDate = (value: DateInput): Date | null => {
  const date = readDate(value);
  return isValidDate(date) ? date : null;
};

/** A day without a time, at its midnight here. Whoever can only keep moments sends it as midnight in UTC. */
export const readDay = (value: unknown) => {
  const day = readDate(typeof value === 'string' ? value.replace(/T00:00:00(\.0+)?Z$/, '') : value);
  day?.setHours(0, 0, 0, 0);
  return day;
};

/** `2026-03-01`, which is the same day in every time zone. */
export const writeDay = (day: Date | null | undefined) => {
  if (!isValidDate(day)) return day && null;
  return new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate())).toISOString().slice(0, 10);
};

/** Whatever is no date gives now. */
export const getDateFromFirestoreTimesTamp = (value: unknown): Date => {
  const date = typeof value === 'number' ? null : readDate(value);
  return isValidDate(date) ? date : new Date();
};

export const getFirestoreTimestampFromDate = (date: Date) => ({
  seconds: Math.floor(date.getTime() / 1000),
  nanoseconds: date.getMilliseconds() * 1e6,
});
