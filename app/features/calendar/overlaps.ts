import { startOfDay } from '@/foundation/format/dates';
import type { Service } from '@/models/orders/Service';
import { clipRangeToDay, DAY_END_MINUTE } from './minuteRanges';

/** Where an appointment stands on an hour grid. Those that overlap share one card, which the first of them draws. */
export interface ServiceDescriptor {
  service: Service;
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
}

interface Scale {
  columnWidth: number;
  /** Points a minute. */
  hourFactor: number;
}

/** Enough for one line of text, and for a finger. */
const SMALLEST_CARD = 24;
const CARD_GAP = 2;

const minuteOf = (date: Date) => date.getHours() * 60 + date.getMinutes();

/** As the clock shows it, also on the days that summer time makes shorter or longer. */
function minutesOf(start: Date, end: Date) {
  const range = clipRangeToDay(start, end, startOfDay(start));
  const from = range?.start ?? minuteOf(start);
  const passed = Math.min((end.getTime() - start.getTime()) / 60_000, DAY_END_MINUTE - from);
  return { from, length: Math.max(range ? range.end - range.start : 0, passed) };
}

export const descriptorsOverlap = (one: ServiceDescriptor, other: ServiceDescriptor) =>
  one.column === other.column && one.y < other.y + other.height && other.y < one.y + one.height;

/** Whoever overlaps one of a group belongs to it, so groups reach from gap to gap. */
export function clusterOverlappingDescriptors(descriptors: readonly ServiceDescriptor[]): ServiceDescriptor[][] {
  const groups: ServiceDescriptor[][] = [];
  let end = 0;
  const inOrder = [...descriptors].sort(
    (one, other) => one.column - other.column || one.y - other.y || Number(one.service.id) - Number(other.service.id),
  );
  for (const descriptor of inOrder) {
    const group = groups.at(-1);
    if (group && group[0].column === descriptor.column && descriptor.y < end) group.push(descriptor);
    else {
      groups.push([descriptor]);
      end = 0;
    }
    end = Math.max(end, descriptor.y + descriptor.height);
  }
  return groups;
}

/** Lets each member of a group cover the whole of it. */
export function applyOverlapLayout(descriptors: readonly ServiceDescriptor[]) {
  for (const group of clusterOverlappingDescriptors(descriptors)) {
    if (group.length === 1) continue;
    const top = group[0].y;
    const span = Math.max(...group.map(({ y, height }) => y + height)) - top;
    group.forEach((member, place) => {
      member.y = top;
      member.height = span;
      member.overlapCount = group.length;
      member.overlapStackIndex = place;
      member.overlapGroupId = group[0].index;
    });
  }
}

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
    const start = service.getProjectedStartDate();
    const end = service.getProjectedEndDate();
    if (!start || !end) continue;
    const column = places.get(keyOf(start, service.professionalUserId)) ?? places.get(keyOf(start, null));
    if (column === undefined) continue;
    const { from, length } = minutesOf(start, end);
    descriptors.push({
      service,
      index: descriptors.length,
      column,
      x: column * columnWidth + CARD_GAP / 2,
      y: from * hourFactor,
      width: columnWidth - CARD_GAP,
      height: Math.max(SMALLEST_CARD, length * hourFactor),
      overlapCount: 1,
      overlapStackIndex: 0,
      overlapGroupId: null,
    });
  }
  applyOverlapLayout(descriptors);
  return descriptors;
}

const OVERLAP_ROW = 40;

/** How many appointments a shared card names, and how many it only counts. */
export function getOverlapListLayout(count: number, height: number) {
  const rows = Math.floor(Math.max(OVERLAP_ROW, height - 12) / OVERLAP_ROW);
  const visible = count <= rows ? count : Math.max(1, rows - 1);
  return { visible, more: count - visible };
}
