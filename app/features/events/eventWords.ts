/*
 * Turns events and their reservations into the words that rows and cards show: names, places,
 * times, counts, progress and currency. Missing data mostly becomes a fallback or an empty string,
 * which callers can filter out. Times pass through timesOf, so that they follow the shop's clocks.
 */
import { dayDifference, formatDateHour, formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { TandrelEvent, TandrelEventSession } from '@/models/events/TandrelEvent';
import { EventReservationStatus, type TandrelEventReservation } from '@/models/events/TandrelEventReservation';

const texts = textsOf(events);

/** On the same day, the end needs no date. */
export function eventWhen(event: TandrelEvent) {
  // Null for the session asks for the event's own dates.
  const { start, end } = timesOf(event, null);
  const isShort = dayDifference(start, end) === 0;
  return [formatOrderDateWithHour(start), isShort ? formatDateHour(end) : formatOrderDateWithHour(end)]
    .filter(Boolean)
    .join(' – ');
}
/**
 * Trimmed before the test, so a name of nothing but spaces also counts as untitled.
 */
export const eventName = (event: TandrelEvent | null | undefined) => event?.name?.trim() || texts.events_untitled;
export const eventPlace = ({ address }: TandrelEvent) => address?.formatted || address?.firstLine || '';

/** When its guests come, by the clocks of the shop: at their session, else with the event. */
export const timesOf = (event: TandrelEvent | null, session: TandrelEventSession | null) => ({
  start: inShop(session?.startDatetime ?? event?.startDate),
  end: inShop(session ? session.endDatetime : event?.endDate),
});

export const countTickets = (count: number) =>
  count === 1 ? texts.events_ticket_count_one : fillText(texts.events_ticket_count_many, { count });
/** Of an event, which sells many of each. */
export const countKinds = (count: number) =>
  count === 1 ? texts.events_kind_count_one : fillText(texts.events_kind_count_many, { count });
export const countSessions = (count: number) =>
  count === 1 ? texts.events_session_count_one : fillText(texts.events_session_count_many, { count });

/** How many of its guests have come in. */
export const progressOf = ({ items }: TandrelEventReservation) => {
  // Cancelled items leave both sides of the fraction: of five items with one cancelled and two
  // confirmed, the progress is 2/4.
  const all = (items ?? []).filter(({ status }) => status !== EventReservationStatus.CANCELLED);
  const inside = all.filter(({ status }) => status === EventReservationStatus.CONFIRMED);
  return fillText(texts.events_tickets_confirmed, { progress: `${inside.length}/${all.length}` });
};

/**
 * The session's currency steps in when the reservation has none of its own.
 */
export const currencyOf = ({ currency }: TandrelEventReservation) => currency ?? session().getCurrency();
