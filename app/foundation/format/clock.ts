import { texts } from '../texts/Localization';
import { rightInput, wrongInput } from './money';

/** The person's settings of this device; null leaves the answer to the region that the engine knows. */
interface DeviceClock {
  is24Hour?: () => boolean | null;
  isDayFirst?: () => boolean | null;
}

let clock: DeviceClock = {};
export const provideClock = (own: DeviceClock | null) => {
  clock = own ?? {};
};

const readRegion = () => {
  const order = new Intl.DateTimeFormat().formatToParts(new Date()).map(part => part.type);
  return {
    is24Hour: !new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions().hour12,
    isDayFirst: order.indexOf('day') < order.indexOf('month'),
  };
};
let region: ReturnType<typeof readRegion> | null = null;
const regional = () => (region ??= readRegion());

export const is24HourClock = () => clock.is24Hour?.() ?? regional().is24Hour;
export const isDayFirst = () => clock.isDayFirst?.() ?? regional().isDayFirst;

const MINUTE = 60_000;
let zone = { name: '', until: 0 };
/** The engine takes its time to tell, and calendars ask for every day that they draw. Who travels waits for a minute. */
export const getTimeZone = () => {
  const now = Date.now();
  if (now >= zone.until || now < zone.until - MINUTE)
    zone = { name: new Intl.DateTimeFormat().resolvedOptions().timeZone, until: now + MINUTE };
  return zone.name;
};

/** Making one costs more than a hundred uses of it. */
const clocks = new Map<string, Intl.DateTimeFormat>();
const clockOf = (timeZone: string) => {
  let known = clocks.get(timeZone);
  if (!known) {
    known = new Intl.DateTimeFormat('sv', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
    clocks.set(timeZone, known);
  }
  return known;
};

/** Whether the clocks of a place go by this name. */
export function isTimeZone(name: unknown): name is string {
  try {
    return !!name && !!new Intl.DateTimeFormat('en', { timeZone: String(name) });
  } catch {
    return false;
  }
}

/** How far the clocks of a time zone are ahead of the universal time at this moment. */
export function aheadOfUtc(moment: Date, timeZone = 'UTC') {
  const there = clockOf(timeZone).format(moment).replace(' ', 'T');
  return Date.parse(`${there}Z`) - Math.floor(moment.getTime() / 1000) * 1000;
}

/**
 * When the clocks of a time zone show this time, which is written as if they showed the universal one. What they skip comes
 * as much later as they go forward.
 */
export function momentIn(timeZone: string, shown: number) {
  const ahead = aheadOfUtc(new Date(shown), timeZone);
  const near = shown - ahead;
  const there = aheadOfUtc(new Date(near), timeZone);
  if (there === ahead) return new Date(near);
  const moment = shown - there;
  return new Date(aheadOfUtc(new Date(moment), timeZone) === there ? moment : Math.max(near, moment));
}

/** When the clocks of a time zone show what this date shows on the clocks here. */
export const sameTimeIn = (timeZone: string, here: Date) =>
  momentIn(timeZone, here.getTime() - here.getTimezoneOffset() * MINUTE);

/** The date that shows on the clocks here what those of a time zone show at this moment. */
export function shownIn(timeZone: string, moment: Date) {
  const shown = new Date(moment.getTime() + aheadOfUtc(moment, timeZone)).toISOString();
  // Without the mark of the universal time it is read by the clocks here.
  return new Date(shown.replace('Z', ''));
}

const DAY = 24 * 60 * MINUTE;
/** The day on the clocks of a place. Days are counted through, since they are not all equally long. */
export const dayIn = (timeZone: string, moment: Date) =>
  Math.floor((moment.getTime() + aheadOfUtc(moment, timeZone)) / DAY);

/** From the first to the last moment of that day, or of some that are counted from it. */
export function wholeDaysIn(timeZone: string, moment: Date, first = 0, last = 0) {
  const day = dayIn(timeZone, moment);
  const [from, next] = [day + first, day + last + 1].map(one => momentIn(timeZone, one * DAY));
  return { from, to: new Date(next.getTime() - 1) };
}

/** What the clocks of a place show at a moment; where it is not known, those here. */
export const shownAt = (timeZone: string | null, moment: Date) =>
  timeZone && timeZone !== getTimeZone() ? shownIn(timeZone, moment) : moment;

/** "Madrid": as people call the clocks of a place. */
export const placeOfZone = (timeZone: string) => timeZone.slice(timeZone.lastIndexOf('/') + 1).replaceAll('_', ' ');

export const twoDigits = (number: number) => String(number).padStart(2, '0');

type Text = string | null | undefined;

// Hour texts: "21:05" on the 24-hour clock, "09:05 pm" on the other ---------------------------------------------------

export const hourText = (hours: number, minutes: number) =>
  is24HourClock()
    ? `${twoDigits(hours)}:${twoDigits(minutes)}`
    : `${twoDigits(hours % 12 || 12)}:${twoDigits(minutes)} ${hours < 12 ? 'am' : 'pm'}`;

/** "17:30" as the device's clock shows it. */
export const shownHour = (time: string) => {
  const [hours, minutes] = time.split(':').map(Number);
  return hourText(hours, minutes);
};

export const convertTo24Hour = (text: Text) => {
  const given = text ?? '';
  if (given.length !== 8) return given.replace(' am', '').replace(' pm', '');
  const [time, marker] = given.split(' ');
  const [hours, minutes] = time.split(':');
  if (marker === 'am') return Number(hours) === 12 ? `00:${minutes}` : time;
  return Number(hours) === 12 ? time : `${Number(hours) + 12}:${minutes}`;
};

export const convertTo12Hour = (text: Text) => {
  const given = text ?? '';
  const [first, minutes, ...more] = given.split(':');
  if (given.length < 5 || !minutes || more.length) return given;
  const hours = Number(first);
  return `${twoDigits(hours > 12 ? hours - 12 : hours || 12)}:${minutes}${hours >= 12 ? ' pm' : ' am'}`;
};

/**
 * An hour text apart from its marker, as hour fields edit it. A complete text without a marker is on the 24-hour clock,
 * so its own hour tells the marker; the default serves for one still being typed.
 */
export const desfragmentTime = (text: Text, marker: 'am' | 'pm' = 'am') => {
  const complete = /^\d\d:\d\d( [ap]m)?$/.test(text ?? '');
  const time = complete ? convertTo24Hour(text) : (text ?? '').replace(/ ?[ap]m$/, '');
  if (!complete) return { time, aa: marker };
  const [twelve, aa] = convertTo12Hour(time).split(' ');
  return { time: is24HourClock() ? time : twelve, aa };
};

// Hour fields ---------------------------------------------------------------------------------------------------------

export const formatTime = (typed: Text) => {
  const digits = (typed ?? '').replace(/\D/g, '');
  return digits.length > 2 ? `${digits.slice(0, 2)}:${digits.slice(2)}` : digits;
};

export const validateHourInput = (text: Text) => {
  const [, hours, minutes] = /^(\d\d):(\d\d)$/.exec(text ?? '') ?? [];
  const right = Number(hours) <= (is24HourClock() ? 23 : 12) && Number(minutes) <= 59;
  return right ? rightInput() : wrongInput(texts.word_wrong_time);
};
