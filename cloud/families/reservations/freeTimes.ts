import { aheadOfUtc, dayIn } from '@/foundation/format/clock';
import { ReservationSource, ReservationStatus as Status } from '@/models/reservations/Reservation';
import { partyBounds } from '@/models/reservations/ReservationSpace';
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
const HOLDS: unknown[] = [Status.PENDING, Status.CONFIRMED, Status.CHECKED_IN];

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

const WHOLE_DAY = { start: '00:00', end: '00:00' };

/** From "19:00" to "02:00" it is open into the next day. Where nobody has said when, it always is, past midnight too. */
function openOn({ schedule, place }: Opening, day: number): Hours | null {
  if (!schedule) return { ...hoursOn(place, day, WHOLE_DAY), end: hoursOn(place, day + 1, WHOLE_DAY).end };
  const name = weekdayOf(day);
  const [start, end] = [schedule[`${name}Start`], schedule[`${name}End`]];
  return start && end ? hoursOn(place, day, { start, end }) : null;
}

/** When the house is closed although it would be open. */
function closedAround(records: Records, owner: OwnerPath, place: string, day: number): Hours[] {
  const clock = (moment: number) => Math.floor((moment + aheadOfUtc(new Date(moment), place)) / MINUTE);
  const shut = exceptionsOf(records, owner, null).filter(({ type }) => type === ScheduleAdjustmentType.UNAVAILABLE);
  return shut.flatMap(one =>
    [day - 1, day, day + 1].flatMap(each => {
      const span = exceptionOn(one, each, clock);
      if (!span) return [];
      const at = (minutes: number) => {
        const time = new Date((minutes % DAY) * MINUTE).toISOString().slice(11, 16);
        return hoursOn(place, Math.floor(minutes / DAY), { start: time, end: '00:00' }).start;
      };
      return [{ start: at(span.start), end: at(span.end) }];
    }),
  );
}

const overlaps = (one: Hours, other: Hours) => one.start < other.end && other.start < one.end;

function takenIn(records: Records, owner: OwnerPath, space: Row, reservationId: unknown): Hours[] {
  return records
    .list('reservations', owner, { reservationsSpaceId: space.id })
    .filter(({ id, status }) => id !== reservationId && HOLDS.includes(status))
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
  const { day, partySize, minutes, reservationId } = party;
  if (space.enabled === false || !takesParty(space, partySize) || !(minutes > 0)) return [];
  const opening = openingOf(records, owner, space);
  const { place } = opening;
  const interval = Math.max(SHORTEST_INTERVAL, space.slotIntervalMinutes ?? USUAL_INTERVAL) * MINUTE;
  const taken = [...takenIn(records, owner, space, reservationId), ...closedAround(records, owner, place, day)];
  // Whoever has just come in is seated from the last time on offer.
  const earliest = Date.now() - interval;
  const shown = new Set<number>();
  const times: Hours[] = [];
  for (const open of [openOn(opening, day - 1), openOn(opening, day)]) {
    if (!open) continue;
    for (let at = open.start.getTime(); at + minutes * MINUTE <= open.end.getTime(); at += interval) {
      const stay = { start: new Date(at), end: new Date(at + minutes * MINUTE) };
      if (at <= earliest || dayIn(place, stay.start) !== day || !isInTime(space, party, stay.start)) continue;
      // In the night in which the clocks go back, an hour comes twice: its times are offered once.
      const onClock = at + aheadOfUtc(stay.start, place);
      if (shown.has(onClock)) continue;
      shown.add(onClock);
      if (!taken.some(one => overlaps(one, stay))) times.push(stay);
    }
  }
  return times;
}
