import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { dayDifference } from '@/foundation/format/dates';
import { retrieveSlotsFromDates } from '@/foundation/format/slots';
import { type Service, ServiceStatus } from '@/models/orders/Service';

/** The quarter hours of one day as people choose from them, and which of them make room for an appointment. */

const { MINUTES_DIFFERENCE: SLOT } = DeveloperConstants;
const MINUTE = 60_000;

export interface Interval {
  startAt: Date;
  endAt: Date;
}

/** One start that is offered, or the gap between two runs of them. */
export interface HourDescriptor {
  date: Date;
  /** The one before starts a quarter of an hour earlier. */
  previousLinked: boolean;
  nextLinked: boolean;
  /** Booked by somebody else. */
  disabled: boolean;
  /** How many other appointments of the same order take this time. */
  selectedCount: number;
  /** Part of what was chosen. */
  selected: boolean;
  /** A gap, not a time. */
  unavailable: boolean;
  /** The appointment is too long to begin here. */
  cannotStart: boolean;
}
type HourDescriptors = readonly HourDescriptor[];

export interface DayQuestion {
  day: Date;
  /** Every quarter hour in which the professional works, taken or not. */
  availabilities: readonly Interval[];
  /** What is taken. */
  reservations: readonly Interval[];
  /** Quarter hours that the appointment needs. */
  needed: number;
  /** Minutes that must lie between now and the start. */
  buffer: number;
  /** Other appointments of the same order. */
  siblings: readonly Service[];
  /** What the clocks show there, which part the days. */
  shown?: (moment: Date) => Date;
}

export const isAppointmentSlotBlocked = ({ disabled, unavailable }: HourDescriptor) => disabled || unavailable;

export const isSlotBeforeLastMinuteBuffer = (start: Date, buffer: number, now: Date) =>
  start.getTime() < now.getTime() + buffer * MINUTE;

/** The slots that an appointment takes from this place on; none when it does not fit. */
function runFrom(slots: HourDescriptors, place: number, needed: number): HourDescriptors | null {
  const run = slots.slice(place, place + needed);
  const fits =
    place >= 0 &&
    run.length === needed &&
    run.every((slot, at) => !isAppointmentSlotBlocked(slot) && (at === 0 || slot.previousLinked));
  return fits ? run : null;
}

export const applyCannotStartFlags = (slots: HourDescriptors, needed: number): HourDescriptor[] =>
  slots.map((slot, place) => ({ ...slot, cannotStart: !runFrom(slots, place, needed) }));

/** Nothing of the sort is left of the earlier choice. */
export const unselectSlots = (slots: HourDescriptors): HourDescriptor[] =>
  slots.map(slot => (slot.selected ? { ...slot, selected: false } : slot));

/** The slots with the appointment put at this place; null when it does not fit there. */
export function selectSlots(slots: HourDescriptors, place: number, needed: number): HourDescriptor[] | null {
  const run = runFrom(slots, place, needed);
  return run && slots.map(slot => ({ ...slot, selected: run.includes(slot) }));
}

const isOpen = ({ status }: Service) => status !== ServiceStatus.CANCELED && status !== ServiceStatus.COMPLETED;

/** The time of an appointment that is still to come. */
export function timeOf(service: Service): Interval | null {
  const [startAt, endAt] = [service.getBeginingDate(), service.getEndingDate()];
  return isOpen(service) && startAt && endAt ? { startAt, endAt } : null;
}

const quarterOf = (moment: Date) => retrieveSlotsFromDates(moment, moment)[0].getTime();

/**
 * The same for whoever begins at this very minute, perhaps between two quarters: the visit may touch one more, and its
 * first slot tells the minute.
 */
export function selectFrom(slots: HourDescriptors, start: Date, minutes: number): HourDescriptor[] | null {
  const place = slots.findIndex(({ date, unavailable }) => !unavailable && quarterOf(date) === quarterOf(start));
  const { length } = retrieveSlotsFromDates(start, new Date(start.getTime() + minutes * MINUTE));
  const chosen = selectSlots(slots, place, length);
  return chosen?.map((slot, at) => (at === place ? { ...slot, date: start } : slot)) ?? null;
}

/** The quarters that are offered, and so many more from this moment on, in the order of the day. */
export function withExtra(offered: readonly Interval[], from: Date, count: number, now = new Date()): Interval[] {
  const known = new Set(offered.map(({ startAt }) => startAt.getTime()));
  const extra = Array.from({ length: count }, (_, at) => quarterOf(from) + at * SLOT)
    .filter(at => at > now.getTime() && !known.has(at))
    .map(at => ({ startAt: new Date(at), endAt: new Date(at + SLOT) }));
  return [...offered, ...extra].sort((one, other) => one.startAt.getTime() - other.startAt.getTime());
}

const startsIn = (intervals: readonly Interval[]) => {
  const counts = new Map<number, number>();
  for (const { startAt, endAt } of intervals)
    for (const start of retrieveSlotsFromDates(startAt, endAt))
      counts.set(start.getTime(), (counts.get(start.getTime()) ?? 0) + 1);
  return counts;
};

const gap = (): HourDescriptor => ({
  date: new Date(),
  previousLinked: false,
  nextLinked: false,
  disabled: true,
  selectedCount: 0,
  selected: false,
  unavailable: true,
  cannotStart: true,
});

export function buildDay(question: DayQuestion, now = new Date()): HourDescriptor[] {
  const { day, availabilities, reservations, buffer, siblings, shown = moment => moment } = question;
  const needed = Math.max(1, question.needed);
  const starts = availabilities
    .map(({ startAt }) => startAt)
    .filter(start => dayDifference(shown(start), day) === 0 && !isSlotBeforeLastMinuteBuffer(start, buffer, now));
  const taken = startsIn(reservations);
  const own = startsIn(siblings.flatMap(service => timeOf(service) ?? []));
  const follows = (place: number) => place > 0 && starts[place].getTime() - starts[place - 1].getTime() === SLOT;
  const slots = starts.flatMap((date, place): HourDescriptor[] => {
    const slot: HourDescriptor = {
      date,
      previousLinked: follows(place),
      nextLinked: place < starts.length - 1 && follows(place + 1),
      disabled: taken.has(date.getTime()),
      selectedCount: own.get(date.getTime()) ?? 0,
      selected: false,
      unavailable: false,
      cannotStart: false,
    };
    const isParted = place > 0 && !slot.previousLinked && !slot.disabled && !slot.selectedCount;
    return isParted ? [gap(), slot] : [slot];
  });
  return applyCannotStartFlags(slots, needed);
}
