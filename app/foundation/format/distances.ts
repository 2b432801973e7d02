type Degrees = number | null | undefined;

const EARTH_RADIUS = 6372.8;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Kilometres along the earth's surface; 0 when a coordinate is missing. */
export const radialDistanceFromLocations = (
  latitude1: Degrees,
  longitude1: Degrees,
  latitude2: Degrees,
  longitude2: Degrees,
) => {
  if (latitude1 == null || longitude1 == null || latitude2 == null || longitude2 == null) return 0;
  const [from, to] = [radians(latitude1), radians(latitude2)];
  const across = Math.sin(radians(longitude2 - longitude1) / 2) ** 2 * Math.cos(from) * Math.cos(to);
  return EARTH_RADIUS * 2 * Math.asin(Math.sqrt(Math.sin((to - from) / 2) ** 2 + across));
};

/** Metres up to one kilometre, one decimal up to ten, whole kilometres beyond. */
export const formatDistance = (kilometres: number | null | undefined) => {
  if (kilometres == null || !Number.isFinite(kilometres)) return '';
  if (kilometres < 0.995) return `${Math.round(kilometres * 100) * 10} m`;
  return `${kilometres < 9.95 ? kilometres.toFixed(1).replace('.0', '') : Math.round(kilometres)} km`;
};
