import { device } from '@/platform/device';

/** One figure of each series, at one hour. */
export interface HourPoint {
  /** Below the axis; empty where there is no room for one. */
  label: string;
  values: number[];
}

interface Hour {
  date?: string | null;
  hourFrom?: number | null;
}

/** By day and hour; what is given keeps its order. */
export const sortChartHourPoints = <H extends Hour>(hours: readonly H[]): H[] =>
  [...hours].sort(
    (one, other) =>
      (one.date ?? '').localeCompare(other.date ?? '') || Number(one.hourFrom ?? 0) - Number(other.hourFrom ?? 0),
  );

/** The places on the axis that get a label: the first, the last, and as many between them as can be read. */
export function getDistributedTickIndices(count: number, most = device.profile().tablet ? 8 : 6): number[] {
  const labels = Math.min(most, count);
  if (labels <= 1) return labels > 0 ? [0] : [];
  return Array.from({ length: labels }, (_, place) => Math.round((place * (count - 1)) / (labels - 1)));
}

/** Labels the points. A line needs two, so that a lone one is drawn twice and named once. */
export function spreadLabels<P>(
  points: readonly P[],
  labelOf: (point: P, place: number) => string,
  valuesOf: (point: P) => number[],
) {
  const drawn = points.length === 1 ? [points[0], points[0]] : points;
  const labelled = new Set(getDistributedTickIndices(points.length));
  return drawn.map(
    (point, place): HourPoint => ({
      label: labelled.has(place) ? labelOf(point, place) : '',
      values: valuesOf(point),
    }),
  );
}

export const highest = (points: readonly HourPoint[]) => Math.max(1, ...points.flatMap(({ values }) => values));
