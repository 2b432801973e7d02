/*
 * Checks that "12b" still yields 12, while "x9" and empty pieces vanish.
 */
import { Tag } from './Tag';

test.each([
  ['4, 7,x9,, 12b, -3', [4, 7, 12, -3]],
  ['none', []],
  ['', []],
  [null, []],
])('the command %p runs %p', (command, numbers) => {
  expect(new Tag().deserialize({ command }).getCommandNumbers()).toEqual(numbers);
});
