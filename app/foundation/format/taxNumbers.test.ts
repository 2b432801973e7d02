/*
 * Checks that a form wonders only at numbers that a known country's rules reject, and that the
 * Spanish check also refuses blanks.
 */
import { isSpanishNif, looksWrong } from './taxNumbers';

test.each([
  ['es', 'B58378431', false],
  ['es', 'b-58378431', false],
  ['es', 'B58378432', true],
  ['do', '101850043', false],
  ['do', '101850042', true],
  ['fr', 'whatever', false],
  ['es', ' ', false],
])('in %s, %p looks wrong: %p', (country, number, expected) => {
  // France has no check and a blank trims to nothing, so neither looks wrong.
  expect(looksWrong(country, number)).toBe(expected);
});

test('people, foreigners, companies and offices have a NIF of their own form', () => {
  const right = ['12345678Z', '12345678z', 'X1234567L', 'B12345674', '89890001K', 'Q2826000H', 'P2807900B'];
  const wrong = ['12345678A', 'B12345675', '', ' '];
  expect([...right, ...wrong].filter(isSpanishNif)).toEqual(right);
});
