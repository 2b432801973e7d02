/*
 * Checks the card layout for narrow and wide screens, the step to a second column, and an
 * unmeasured width.
 */
import { getManageCardLayout } from './ManageGrid';

test.each([
  [343, 3, false, 2, 165],
  [343, 1, false, 1, 200],
  [411, 3, true, 1, 200],
  [412, 3, true, 2, 200],
  [0, 3, true, 1, 200],
])('a width of %i holds %i cards, sideways %s, in %i columns of %i', (width, count, isWide, columns, cardWidth) => {
  expect(getManageCardLayout(width, count, isWide)).toEqual({ columns, cardWidth });
});
