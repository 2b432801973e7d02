/*
 * Checks the offsets that are summed from row heights.
 */
import { getItemLayout } from './layout';

test('places rows by the heights of those before them', () => {
  const rows = [40, 60, 40].map(height => ({ getSize: () => height }));
  expect(getItemLayout(rows, 2)).toEqual({ length: 40, offset: 100, index: 2 });
  // Past the end the offset stops at 40 + 60 + 40.
  expect(getItemLayout(rows, 5)).toEqual({ length: 0, offset: 140, index: 5 });
  expect(getItemLayout(null, 3)).toEqual({ length: 0, offset: 0, index: 3 });
});
