/*
 * Checks the distance between two coordinates and its wording; one degree of latitude comes to
 * 6372.8 * π / 180, about 111.23 km.
 */
import { radialDistanceFromLocations as distance, formatDistance } from './distances';

test('measures distances along the earth', () => {
  expect(distance(18, -69, 19, -69)).toBeCloseTo(111.2, 1);
  expect([distance(18, -69, 18, -69), distance(18, -69, null, -69)]).toEqual([0, 0]);
  expect([0.254, 1, 4.26, 12.7, null].map(formatDistance)).toEqual(['250 m', '1 km', '4.3 km', '13 km', '']);
});
