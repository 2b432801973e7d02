/*
 * Takes sets of weekdays from a mask to places and names, and from the places back to the mask; 42
 * is 2 + 8 + 32.
 */
import { texts } from '../texts/Localization';
import { daysBitwiseIndexesFromWeek, indexesFromWeekdaysBitwise, nameFromWeekdaysBitwise } from './weekdays';

test.each([
  [0, [], ''],
  [1, [6], 'Sunday'],
  [3, [0, 6], 'Monday, Sunday'],
  [42, [0, 2, 4], 'Monday, Wednesday, Friday'],
  [65, [5, 6], 'Saturday, Sunday'],
  [127, [0, 1, 2, 3, 4, 5, 6], 'Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday'],
])('the days of %i stand at %j and are called "%s"', (mask, indexes, names) => {
  texts.setLanguage('en');
  expect(indexesFromWeekdaysBitwise(mask)).toEqual(indexes);
  // Places 7 and -1 lie outside the week and add no bit.
  expect(daysBitwiseIndexesFromWeek([...indexes, 7, -1])).toBe(mask);
  expect(nameFromWeekdaysBitwise(mask).join(', ')).toBe(names);
});
