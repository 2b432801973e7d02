import { startOfDay } from '@/foundation/format/dates';
import { momentInShop } from '@/foundation/format/shopDays';
import type { Service } from '@/models/orders/Service';
import { complementMinuteRanges, type MinuteRange, unavailableRangesForDay } from '@/models/schedules/minuteRanges';
import type { Schedule } from '@/models/schedules/Schedule';

/** A day of one professional, read from top to bottom. */
export type DayRow =
  | { kind: 'title'; from: Date | null; to: Date | null; count: number }
  | { kind: 'gap'; from: Date; to: Date }
  | { kind: 'service'; service: Service; next: Service | null; gap: boolean; isClosed: boolean }
  | { kind: 'empty' }
  | { kind: 'closed' };

/** Shorter than any appointment. */
const SHORTEST_GAP = 15;

/** Null for whoever keeps none. */
export type OpenHours = { start: Date; end: Date }[] | null;

/** The hours in which somebody works that day of the shop. */
export function openHours(schedule: Schedule | null, day: Date): OpenHours {
  if (schedule?.id == null) return null;
  const at = (minute: number) => momentInShop(new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minute));
  const open = complementMinuteRanges(unavailableRangesForDay(schedule, day)) as MinuteRange[];
  return open.map(({ start, end }) => ({ start: at(start), end: at(end) }));
}

const earliest = (...dates: (Date | null | undefined)[]) => pick(Math.min, dates);
const latest = (...dates: (Date | null | undefined)[]) => pick(Math.max, dates);
function pick(choose: (...values: number[]) => number, dates: (Date | null | undefined)[]) {
  const known = dates.flatMap(date => (date ? date.getTime() : []));
  return known.length ? new Date(choose(...known)) : null;
}

/** Nobody works at that time, or no more: hours can change after somebody has booked. */
export const isClosedAt = (hours: OpenHours, date: Date) =>
  hours !== null && !hours.some(({ start, end }) => start <= date && date < end);

/** Appointments in their order, with the free time around them: what has passed is free no more. */
export function buildTimeline(
  all: readonly Service[],
  day: Date,
  schedule: Schedule | null,
  now = new Date(),
): DayRow[] {
  const [midnight, next] = [startOfDay(day), startOfDay(day, 1)].map(momentInShop);
  const isOnDay = (start: Date | null, end: Date | null) =>
    start !== null && start < next && (start >= midnight || Number(end) > +midnight);
  const services = all
    .filter(service => isOnDay(service.getProjectedStartDate(), service.getProjectedEndDate()))
    .sort((one, other) => Number(one.getProjectedStartDate()) - Number(other.getProjectedStartDate()));
  const hours = openHours(schedule, startOfDay(day));
  if (!services.length && !hours?.length) return [{ kind: hours ? 'closed' : 'empty' }];
  const first = earliest(services[0]?.getProjectedStartDate(), hours?.[0]?.start);
  const from = first && latest(first, midnight);
  const to = latest(...services.map(service => service.getProjectedEndDate()), hours?.at(-1)?.end);
  const rows: DayRow[] = [{ kind: 'title', from, to, count: services.length }];

  let busyUntil = midnight < now ? now : (from as Date);
  const addFreeTime = (before: Date | null) => {
    for (const open of hours ?? (before ? [{ start: busyUntil, end: before }] : [])) {
      const [free, until] = [latest(open.start, busyUntil) as Date, earliest(open.end, before) as Date];
      if (until.getTime() - free.getTime() >= SHORTEST_GAP * 60_000) rows.push({ kind: 'gap', from: free, to: until });
    }
  };
  services.forEach((service, place) => {
    const start = service.getProjectedStartDate() as Date;
    addFreeTime(start);
    busyUntil = latest(busyUntil, service.getProjectedEndDate()) as Date;
    const next = services[place + 1] ?? null;
    const wait = next ? Number(next.getProjectedStartDate()) - start.getTime() : 0;
    rows.push({
      kind: 'service',
      service,
      next,
      gap: wait > 60_000,
      isClosed: start >= midnight && isClosedAt(hours, start),
    });
  });
  addFreeTime(null);
  return rows.length > 1 ? rows : [...rows, { kind: 'empty' }];
}
