/*
 * Checks the distance between two places and the texts made from it, where a missing or unreadable
 * value ends as null, 0 or an empty text.
 */
import { earthDistanceKm, formatDistance, formatDistanceIn, radialDistanceFromLocations } from './distance';

// Opposite points are half the circumference apart: 12742 * π / 2 is 20015.09.
test.each([
  [0, 0, 0, 180, 20015.09],
  [36.5, -5.5, -36.5, 174.5, 20015.09],
  ['0', '0', 1, 0, 111.19],
  [43.6, -70.2, 43.6, -70.2, 0],
  [null, 0, 1, 0, null],
  ['north', 0, 1, 0, null],
])('from %p, %p to %p, %p are %p km', (latitude1, longitude1, latitude2, longitude2, expected) => {
  const distance = earthDistanceKm(latitude1, longitude1, latitude2, longitude2);
  if (expected === null) expect(distance).toBeNull();
  else expect(distance).toBeCloseTo(expected, 2);
  expect(radialDistanceFromLocations(latitude1, longitude1, latitude2, longitude2)).toBeCloseTo(expected ?? 0, 2);
});

// In binary 1.15 lies a little below its decimal value, so toFixed(1) alone would give 1.1.
test.each([
  [5, '5.0 km · 3.1 mi'],
  [1.25, '1.3 km · 0.8 mi'],
  [1.15, '1.2 km · 0.7 mi'],
  [null, ''],
  [Number.NaN, ''],
])('%p km read %p', (distance, text) => expect(formatDistance(distance)).toBe(text));

// From 10 on the decimals go: 483 km are 300.12 miles, read as 300.
test.each([
  ['es', 1.25, '1.3 km'],
  ['US', 483, '300 mi'],
  [null, 42.4, '42 km'],
  ['es', null, ''],
])('in %p, customers read of %p km %p', (country, distance, text) =>
  expect(formatDistanceIn(country, distance)).toBe(text),
);
