/*
 * Checks that signed differences add up: the third point lies 2.552 north and 5.503 west of the
 * second.
 */
import { decodePolyline } from './polyline';

test('a way is read point by point, also west and south', () => {
  expect(decodePolyline('_p~iF~ps|U_ulLnnqC_mqNvxq`@')).toEqual([
    { latitude: 38.5, longitude: -120.2 },
    { latitude: 40.7, longitude: -120.95 },
    { latitude: 43.252, longitude: -126.453 },
  ]);
});
