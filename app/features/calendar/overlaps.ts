import { startOfDay } from '@/foundation/format/dates';
import { shownInShop } from '@/foundation/format/shopDays';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { clipRangeToDay, DAY_END_MINUTE } from '@/models/schedules/minuteRanges';

/** Where an appointment stands on an hour grid. Those that overlap share one card, which the first of them draws. */
export interface ServiceDescriptor {
  service: Service;
  /** What is left of it after midnight. */
  isRest: boolean;
  /** Also names the group that it is the first of. */
  index: number;
  column: number;
  x: number;
  y: number;
  width: number;
  height: number;
  overlapCount: number;
  overlapStackIndex: number;
  overlapGroupId: number | null;
}

/** A column of an hour grid: a day, or a professional on that day. */
export interface GridColumn {
  key: string;
  date: Date;
  /** Null where the column is for whoever has none. */
  userId: number | null;
  /** Professionals who share the column, each in a lane of her own; all others have the last one. */
  lanes?: readonly (number | null)[];
}

interface Scale {
  columnWidth: number;
  /** Points a minute. */
  hourFactor: number;
}

/** Minutes on the grid: a shorter one gets as much, which is room for one line of text. */
const SMALLEST_CARD = 15;
/** What a visit of ten minutes has more than its own, or somebody who is done a little late. */
const TAIL = 5;
const CARD_GAP = 2;

const minuteOf = (date: Date) => date.getHours() * 60 + date.getMinutes();

/** As the clock shows it, also on the days that summer time makes shorter or longer. `took` are minutes that went by. */
function minutesOf(start: Date, end: Date, took: number, day: Date) {
  const range = clipRangeToDay(start, end, day);
  if (start < day) return { from: 0, length: range?.end ?? 0 };
  const from = range?.start ?? minuteOf(start);
  const passed = Math.min(took, DAY_END_MINUTE - from);
  return { from, length: Math.max(range ? range.end - range.start : 0, passed) };
}

const BEGUN = [ServiceStatus.IN_PROGRESS, ServiceStatus.COMPLETED] as const;

/**
 * How far down a card covers another. A visit that has taken longer never hides whoever comes next to the same
 * professional: its card ends where hers begins.
 */
function reachOf({ service, y, height }: ServiceDescriptor, next: ServiceDescriptor, minute: number) {
  const isHers = service.professionalUserId === next.service.professionalUserId;
  const hasBegun = BEGUN.some(status => status === service.status);
  return y + (isHers && hasBegun ? SMALLEST_CARD * minute : height);
}

/**
 * Whoever overlaps one of a group belongs to it, so groups reach from gap to gap. Lanes have nothing to do with each other.
 * A card of which no more than a tail lies under the next one only ends there.
 */
function clusterOverlappingDescriptors(
  descriptors: readonly ServiceDescriptor[],
  minute: number,
): ServiceDescriptor[][] {
  const groups: ServiceDescriptor[][] = [];
  const inOrder = [...descriptors].sort(
    (one, other) => one.x - other.x || one.y - other.y || Number(one.service.id) - Number(other.service.id),
  );
  for (const next of inOrder) {
    const group = groups.at(-1);
    const isCovered = group?.some(one => one.x === next.x && next.y + TAIL * minute < reachOf(one, next, minute));
    if (isCovered) group!.push(next);
    else groups.push([next]);
  }
  return groups;
}

const endOf = (group: readonly ServiceDescriptor[]) => Math.max(...group.map(({ y, height }) => y + height));

/**
 * A large team has no gap from morning to evening: one card for the whole day would name a few and count the rest. So a
 * group of more than its card can name is parted where the hours begin.
 */
function partByHours(group: ServiceDescriptor[], hourHeight: number): ServiceDescriptor[][] {
  if (!getOverlapListLayout(group.length, endOf(group) - group[0].y).more) return [group];
  const parts = new Map<number, ServiceDescriptor[]>();
  for (const member of group) {
    const hour = Math.floor(member.y / hourHeight + 0.001);
    parts.set(hour, [...(parts.get(hour) ?? []), member]);
  }
  return [...parts.values()];
}

/** Lets each member of a group cover the whole of it, as far as the next one. */
function applyOverlapLayout(descriptors: readonly ServiceDescriptor[], hourHeight: number) {
  const groups = clusterOverlappingDescriptors(descriptors, hourHeight / 60).flatMap(group =>
    partByHours(group, hourHeight),
  );
  groups.forEach((group, at) => {
    const top = group[0].y;
    const next = groups[at + 1]?.[0];
    const span = Math.min(endOf(group), next?.x === group[0].x ? next.y : Number.POSITIVE_INFINITY) - top;
    group.forEach((member, place) => {
      member.height = span;
      if (group.length === 1) return;
      member.y = top;
      member.overlapCount = group.length;
      member.overlapStackIndex = place;
      member.overlapGroupId = group[0].index;
    });
  });
}

/** The day on which it begins, and the next one if it runs past midnight. */
const daysOf = (start: Date, end: Date) => {
  const [first, next] = [startOfDay(start), startOfDay(start, 1)];
  return end > next ? [first, next] : [first];
};

/** Puts each appointment into the column of its day and, where columns have one, its professional. */
export function placeServices(
  services: readonly Service[],
  columns: readonly GridColumn[],
  { columnWidth, hourFactor }: Scale,
): ServiceDescriptor[] {
  const keyOf = (date: Date, userId: number | null) => `${startOfDay(date).getTime()} ${userId ?? ''}`;
  const places = new Map(columns.map(({ date, userId }, place) => [keyOf(date, userId), place]));
  const descriptors: ServiceDescriptor[] = [];
  for (const service of services) {
    const [begins, ends] = [service.getProjectedStartDate(), service.getProjectedEndDate()];
    if (!begins || !ends) continue;
    const [start, end] = [begins, ends].map(shownInShop);
    const took = (ends.getTime() - begins.getTime()) / 60_000;
    for (const day of daysOf(start, end)) {
      const column = places.get(keyOf(day, service.professionalUserId)) ?? places.get(keyOf(day, null));
      if (column === undefined) continue;
      const { lanes = [null] } = columns[column];
      const lane = lanes.indexOf(service.professionalUserId);
      const width = columnWidth / lanes.length;
      const { from, length } = minutesOf(start, end, took, day);
      descriptors.push({
        service,
        isRest: start < day,
        index: descriptors.length,
        column,
        x: column * columnWidth + (lane < 0 ? lanes.length - 1 : lane) * width + CARD_GAP / 2,
        y: from * hourFactor,
        width: width - CARD_GAP,
        height: Math.max(SMALLEST_CARD, length) * hourFactor,
        overlapCount: 1,
        overlapStackIndex: 0,
        overlapGroupId: null,
      });
    }
  }
  applyOverlapLayout(descriptors, 60 * hourFactor);
  return descriptors;
}

const OVERLAP_ROW = 40;

/** How many appointments a shared card names, and how many it only counts. */
export function getOverlapListLayout(count: number, height: number) {
  const rows = Math.floor(Math.max(OVERLAP_ROW, height - 12) / OVERLAP_ROW);
  const visible = count <= rows ? count : Math.max(1, rows - 1);
  return { visible, more: count - visible };
}
