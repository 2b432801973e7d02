/*
 * Checks with a fixed scale of 1.5 which measures of a style grow.
 */
import { growWithLetters } from './growWithLetters';

jest.mock('./letters', () => ({ letterScale: () => 1.5, lineScale: () => 1.5 }));

it('gives text more room and leaves pictures, marks and lines as they are', () => {
  const styles = {
    row: { height: 72, paddingHorizontal: 24 },
    field: { minHeight: 48 },
    text: { fontSize: 16, lineHeight: 20 },
    avatar: { width: 44, height: 44 },
    line: { height: 1 },
    place: 'center',
  };
  // Height 72 becomes 108 and line height 20 becomes 30; the avatar has a numeric width, and 1 is
  // below the limit.
  expect(growWithLetters(styles)).toEqual({
    ...styles,
    row: { height: 108, paddingHorizontal: 24 },
    field: { minHeight: 72 },
    text: { fontSize: 16, lineHeight: 30 },
  });
});
