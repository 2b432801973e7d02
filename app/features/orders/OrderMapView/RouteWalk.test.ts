/*
 * Drives a RouteWalk with fake timers over five points in a row.
 */
import { RouteWalk } from './RouteWalk';

jest.useFakeTimers();

test('a walk goes point by point, turns when somebody is seen elsewhere, and ends at once', () => {
  const route = [0, 1, 2, 3, 4].map(longitude => ({ latitude: 43, longitude }));
  const seen: number[] = [];
  const walk: RouteWalk = new RouteWalk(route, () => seen.push(walk.at));
  walk.goTo({ latitude: 43.1, longitude: 3.2 });
  jest.advanceTimersByTime(150);
  walk.goTo({ latitude: 43, longitude: 0 });
  jest.advanceTimersByTime(1000);
  // The first step is immediate and the second comes after 100 ms; the next two lead back from 2
  // to 0.
  expect(seen).toEqual([1, 2, 1, 0]);
  walk.goTo({ latitude: 43, longitude: 4 });
  walk.end();
  jest.advanceTimersByTime(1000);
  expect(walk.at).toBe(1);
});
