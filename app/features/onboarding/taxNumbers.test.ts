/*
 * Checks that looksWrong reports a wrong last digit, ignores case and hyphens, and lets blank
 * input pass.
 */
import { looksWrong } from './taxNumbers';

test.each([
  ['es', 'B58378431', false],
  ['es', 'b-58378431', false],
  ['es', 'B58378432', true],
  ['do', '101850043', false],
  ['do', '101850042', true],
  ['fr', 'whatever', false],
  ['es', ' ', false],
])('in %s, %p looks wrong: %p', (country, number, expected) => {
  expect(looksWrong(country, number)).toBe(expected);
});
