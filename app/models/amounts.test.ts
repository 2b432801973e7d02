/*
 * Checks that `sumOf` neither gathers rounding errors over many lines nor rounds very small
 * amounts away.
 */
import { sumOf } from './amounts';

test('hundreds of lines come to what they say, and what takes them off leaves nothing', () => {
  // Each amount comes 300 times: 300 × 1535.72 = 460716.
  const lines = Array.from({ length: 900 }, (_, at) => [1150.1, 385.55, 0.07][at % 3]);
  expect(sumOf(lines, amount => amount)).toBe(460_716);
  expect(sumOf([...lines, -460_716], amount => amount)).toBe(0);
});

test.each([
  [[1000.29, -1000], 0.29],
  [[0.17997778331935, 0], 0.17997778331935],
  [[1e-9, 2e-9], 3e-9],
  [[0.1 / 3, 0.1 / 3, 0.1 / 3], 0.1],
])('%j come to %p, however small that is', (amounts, expected) => {
  expect(sumOf(amounts, amount => amount)).toBe(expected);
});
