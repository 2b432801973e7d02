/*
 * Turns answers about outside calendars into typed records and decides which of their events the
 * month shows. Lists go through entriesOf and then, entry by entry, through the parser of a single
 * record, which fills gaps with defaults. The blocks that result can be handed to
 * isExternalMonthEvent, which checks the dates itself because parsing lets unreadable ones through
 * as invalid Date objects.
 */
import { isValidDate, readDate } from '@/foundation/format/readDate';
import { toAmount, toFiniteNumber } from '../amounts';
import type { Json, OneOf } from '../Model';

/** Calendars that a professional keeps elsewhere, and the busy times read from them. */

export const CalendarDirection = {
  /** Its events are read into the schedule. */
  INBOUND: 'inbound',
  /** The schedule is published to it. */
  OUTBOUND: 'outbound',
  BOTH: 'both',
} as const;
export type CalendarDirection = OneOf<typeof CalendarDirection>;

export interface ConnectedCalendar {
  /**
   * NaN, not null, when the answer has no such key.
   */
  id: number;
  userId: number;
  businessId: number | null;
  professionalUserId: number | null;
  provider: string;
  direction: CalendarDirection;
  name: string | null;
  /**
   * Never empty after parsing: '' is replaced by the default too, whereas `name` or `feedUrl` may
   * keep it.
   */
  color: string;
  feedUrl: string | null;
  publishUrl: string | null;
  status: string;
  lastSyncedAt: string | null;
  lastError: string | null;
}

export interface CalendarEventBlock {
  id: number;
  calendarId: number;
  professionalUserId: number | null;
  businessId: number | null;
  source: string;
  title: string | null;
  /**
   * May be an invalid Date when the text could not be read, so test it with isValidDate before
   * calculating or formatting.
   */
  startAt: Date;
  endAt: Date;
  allDay: boolean;
  /** What the event was recognised as. */
  status: string;
  /** The appointment that it matches. */
  serviceId: number | null;
  matchItemId: number | null;
  clientName: string | null;
  attendees: string[];
}

/** How many events of a feed could be matched, batch by batch. */
interface CalendarValidation {
  batches: { matched: number; reviewed: number }[];
}

/**
 * An empty text means no id. It is caught first because Number('') is 0, which could pass for one.
 */
const readId = (value: unknown) => (value === '' || value === undefined ? null : toFiniteNumber(value));
/**
 * Comparisons with an invalid Date are false, so an unreadable moment never counts as earlier or
 * later than another.
 */
const readMoment = (value: unknown) => readDate(value) ?? new Date(Number.NaN);
/**
 * The answer itself if it is a list, else its `data` if that is one; anything else, null included,
 * gives an empty list.
 */
const entriesOf = (answer: any): Json[] => [answer, answer?.data].find(Array.isArray) ?? [];

/** Some answers carry the record in `data`. */
export const parseConnectedCalendar = (answer?: Json | null): ConnectedCalendar => {
  // `data` is unwrapped only when the answer has no id of its own: { data: { id: 3 } } gives the
  // inner record, { id: 3, data: … } the outer one. Null ends as {}, so that the defaults below
  // still apply.
  const calendar: Json = (answer?.id == null && answer?.data) || answer || {};
  return {
    id: Number(calendar.id),
    userId: Number(calendar.userId),
    businessId: readId(calendar.businessId),
    professionalUserId: readId(calendar.professionalUserId),
    provider: calendar.provider ?? 'ics',
    direction: calendar.direction ?? CalendarDirection.INBOUND,
    name: calendar.name ?? null,
    color: calendar.color || '#4285F4',
    feedUrl: calendar.feedUrl ?? null,
    publishUrl: calendar.publishUrl ?? null,
    status: calendar.status ?? 'active',
    lastSyncedAt: calendar.lastSyncedAt ?? null,
    lastError: calendar.lastError ?? null,
  };
};
/**
 * `map` also passes the index, so an optional second parameter on the parser would silently
 * receive it.
 */
export const parseConnectedCalendars = (answer: unknown) => entriesOf(answer).map(parseConnectedCalendar);

export const parseCalendarValidation = (answer?: Json | null): CalendarValidation => {
  // The final {} lets the destructuring work when neither place holds anything.
  const { batches } = (answer?.batches ? answer : answer?.data) ?? {};
  const read = ({ matched, reviewed }: Json) => ({ matched: toAmount(matched), reviewed: toAmount(reviewed) });
  return { batches: Array.isArray(batches) ? batches.map(read) : [] };
};

/**
 * Takes the bare record and does not look into `data`. `allDay` needs a real true, so 1 counts as
 * false, and a missing status becomes 'none', which keeps the event out of the month.
 */
export const parseCalendarEventBlock = (block: Json): CalendarEventBlock => ({
  id: Number(block.id),
  calendarId: Number(block.calendarId),
  professionalUserId: readId(block.professionalUserId),
  businessId: readId(block.businessId),
  source: block.source ?? 'external',
  title: block.title ?? null,
  startAt: readMoment(block.startAt),
  endAt: readMoment(block.endAt),
  allDay: block.allDay === true,
  status: block.status ?? 'none',
  serviceId: readId(block.serviceId),
  matchItemId: readId(block.matchItemId),
  clientName: block.clientName ?? null,
  attendees: Array.isArray(block.attendees) ? block.attendees.filter(one => typeof one === 'string') : [],
});
export const parseCalendarEventBlocks = (answer: unknown) => entriesOf(answer).map(parseCalendarEventBlock);

/** Whether the month shows it: an appointment made elsewhere that is still to come. */
export const isExternalMonthEvent = (block: CalendarEventBlock) =>
  block.source === 'external' &&
  !block.serviceId &&
  !block.allDay &&
  ['appointment', 'unknown'].includes(block.status) &&
  isValidDate(block.startAt) &&
  isValidDate(block.endAt) &&
  block.endAt > block.startAt &&
  block.startAt.getTime() > Date.now();
