import { usesSpanishContentNames } from '@/foundation/texts/Localization';

export type Degrees = number | string | null | undefined;

/** Kilometres through the earth's middle. */
const DIAMETER = 12742;
const MILES = 0.621371;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Kilometres along the earth's surface; null while one of the places is not known. */
export function earthDistanceKm(...places: [Degrees, Degrees, Degrees, Degrees]): number | null {
  if (places.some(degrees => degrees == null || degrees === '')) return null;
  const [latitude1, longitude1, latitude2, longitude2] = places.map(Number);
  const along = Math.sin(radians(latitude2 - latitude1) / 2) ** 2;
  const across = Math.sin(radians(longitude2 - longitude1) / 2) ** 2;
  // Rounding lifts that of opposite points a little above 1.
  const arc = Math.min(1, along + Math.cos(radians(latitude1)) * Math.cos(radians(latitude2)) * across);
  const distance = DIAMETER * Math.atan2(Math.sqrt(arc), Math.sqrt(1 - arc));
  return Number.isFinite(distance) ? distance : null;
}

/** For comparing: 0 while one of the places is not known. */
export const radialDistanceFromLocations = (...places: [Degrees, Degrees, Degrees, Degrees]) =>
  earthDistanceKm(...places) ?? 0;

/** Halves go up, also where the binary number lies a little below. */
const tenths = (value: number) => (Math.round(Number((value * 10).toPrecision(12))) / 10).toFixed(1);

/** In both units, for those who drive: "5.0 km · 3.1 mi". */
export const formatDistance = (kilometres: number | null | undefined) =>
  kilometres == null || !Number.isFinite(kilometres)
    ? ''
    : `${tenths(kilometres)} km · ${tenths(kilometres * MILES)} mi`;

const MILE_COUNTRIES = ['us', 'gb', 'pr'];

/** For customers, in the unit of their country's signs: "1.2 km", "300 mi". */
export function formatDistanceIn(country: string | null | undefined, kilometres: number | null) {
  if (kilometres === null) return '';
  const inMiles = MILE_COUNTRIES.includes(country?.toLowerCase() ?? '');
  const length = inMiles ? kilometres * MILES : kilometres;
  const text = length < 10 ? tenths(length) : String(Math.round(length));
  return `${usesSpanishContentNames() ? text.replace('.', ',') : text} ${inMiles ? 'mi' : 'km'}`;
}
