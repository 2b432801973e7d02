import { aheadOfUtc, momentIn } from '@/foundation/format/clock';
import { ReservationSource, ReservationStatus as Status } from '@/models/reservations/Reservation';
import { partyBounds } from '@/models/reservations/ReservationSpace';
import { joinRanges, type MinuteRange, subtractMinuteRanges } from '@/models/schedules/minuteRanges';
import { ScheduleAdjustmentType } from '@/models/schedules/ScheduleAdjustment';
import { timeZoneOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { exceptionsOf } from '../dashboards/openingHours';
import { exceptionOn } from '../orders/workingQuarters';
import { type Hours, hoursOn, weekdayOf } from '../team/hours';

const MINUTE = 60_000;
const DAY = 24 * 60;
/** Whoever asks for a time each minute would get a list that nobody reads. */
export const SHORTEST_INTERVAL = 5;
const USUAL_INTERVAL = 15;

/** A party that wants a space: for whom the day on the clocks there is counted through. */
export interface Party {
  day: number;
  partySize: number;
  minutes: number;
  /** The reservation that is about to move: it is not in its own way. */
  reservationId?: number | null;
  source?: string | null;
}

/** Who still comes, or sits there. */
const HOLDS: Status[] = [Status.PENDING, Status.CONFIRMED, Status.CHECKED_IN];

interface Opening {
  schedule: Row | null;
  place: string;
}

/** A space without hours of its own is open when its house is. */
function openingOf(records: Records, owner: OwnerPath, space: Row): Opening {
  const schedule: Row | null = space.schedule ?? records.list('schedules', owner).find(one => !one.userId) ?? null;
  return { schedule, place: schedule?.timezone ?? timeZoneOf(records, owner) };
}

export const placeOf = (records: Records, owner: OwnerPath, space: Row) => openingOf(records, owner, space).place;

/** Moments in milliseconds. */
type Span = MinuteRange;

/** From "19:00" to "02:00" it is open into the next day. Where nobody has said when, it always is. */
function usualHours({ schedule, place }: Opening, day: number): Span[] {
  const name = weekdayOf(day);
  const [start, end] = schedule ? [schedule[`${name}Start`], schedule[`${name}End`]] : ['00:00', '00:00'];
  if (!start || !end) return [];
  const hours = hoursOn(place, day, { start, end });
  return [{ start: +hours.start, end: +hours.end }];
}

/** When guests can be there around a day: in the usual hours and those opened beyond them, but in no break or holiday. */
function openAround(records: Records, owner: OwnerPath, space: Row, day: number): readonly Span[] {
  const opening = openingOf(records, owner, space);
  const { place } = opening;
  const days = [day - 1, day, day + 1];
  const clock = (moment: number) => Math.floor((moment + aheadOfUtc(new Date(moment), place)) / MINUTE);
  const exceptions = exceptionsOf(records, owner, null);
  const differing = (wanted: ScheduleAdjustmentType) =>
    exceptions
      .filter(({ type }) => type === wanted)
      .flatMap(one => days.flatMap(each => exceptionOn(one, each, clock) ?? []))
      .map(({ start, end }) => ({ start: +momentIn(place, start * MINUTE), end: +momentIn(place, end * MINUTE) }))
      .filter(({ start, end }) => start < end);
  // Longer hours of the house are not those of a space that keeps its own.
  const longer = space.schedule ? [] : differing(ScheduleAdjustmentType.AVAILABLE);
  const open = joinRanges([...days.flatMap(each => usualHours(opening, each)), ...longer]);
  return subtractMinuteRanges(open, differing(ScheduleAdjustmentType.UNAVAILABLE));
}

const overlaps = (one: Hours, other: Hours) => one.start < other.end && other.start < one.end;

/** No stay is longer than a day. */
function takenIn(records: Records, owner: OwnerPath, space: Row, { day, reservationId }: Party): Hours[] {
  const at = (one: number) => new Date(one * DAY * MINUTE).toISOString();
  const where = { reservationsSpaceId: space.id, status: HOLDS, reservedAt: { from: at(day - 2), to: at(day + 3) } };
  return records
    .find('reservations', owner, { where })
    .filter(({ id }) => id !== reservationId)
    .map(({ reservedAt, durationMinutes }) => {
      const start = new Date(reservedAt);
      return { start, end: new Date(start.getTime() + durationMinutes * MINUTE) };
    });
}

/** Guests who book for themselves keep to the limits of the house; its team may seat whoever stands there. */
function isInTime({ minAdvanceMinutes, maxAdvanceDays }: Row, { source }: Party, start: Date) {
  if (source !== ReservationSource.ONLINE) return true;
  const ahead = (start.getTime() - Date.now()) / MINUTE;
  return ahead >= (minAdvanceMinutes ?? 0) && (maxAdvanceDays == null || ahead <= maxAdvanceDays * DAY);
}

export function takesParty({ minPartySize, maxPartySize, capacity }: Row, partySize: number) {
  const [least, most] = partyBounds({ minPartySize, maxPartySize, capacity });
  return partySize >= least && partySize <= most;
}

/**
 * When a party can come on a day, counted in real minutes: the whole stay lies within the hours of the space, and nobody
 * else is there. Both the times on offer and whether one may be taken follow from this list.
 */
export function freeTimes(records: Records, owner: OwnerPath, space: Row, party: Party): Hours[] {
  const { day, partySize, minutes } = party;
  if (space.enabled === false || !takesParty(space, partySize) || !(minutes > 0)) return [];
  const place = placeOf(records, owner, space);
  const interval = Math.max(SHORTEST_INTERVAL, space.slotIntervalMinutes ?? USUAL_INTERVAL) * MINUTE;
  const taken = takenIn(records, owner, space, party);
  const [midnight, nextMidnight] = [day, day + 1].map(one => +momentIn(place, one * DAY * MINUTE));
  // Whoever has just come in is seated from the last time on offer.
  const earliest = Date.now() - interval;
  const shown = new Set<number>();
  const times: Hours[] = [];
  for (const open of openAround(records, owner, space, day)) {
    for (let at = open.start; at + minutes * MINUTE <= open.end; at += interval) {
      const stay = { start: new Date(at), end: new Date(at + minutes * MINUTE) };
      if (at <= earliest || at < midnight || at >= nextMidnight || !isInTime(space, party, stay.start)) continue;
      // In the night in which the clocks go back, an hour comes twice: its times are offered once.
      const onClock = at + aheadOfUtc(stay.start, place);
      if (shown.has(onClock)) continue;
      shown.add(onClock);
      if (!taken.some(one => overlaps(one, stay))) times.push(stay);
    }
  }
  return times;
}
