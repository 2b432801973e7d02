/*
 * Checks that numbers are filled with zeros but never cut, and that empty parts bring no separator
 * with them.
 */
import { InvoiceSequence } from './OrderSequence';

test.each([
  [{ prefix: 'A', separator: '-', padLength: 4, sequence: 7 }, 'A-0007'],
  [{ prefix: 'A', suffix: 'Z', sequence: 7 }, 'A7Z'],
  [{ prefix: '', separator: '-', padLength: 4, sequence: 12345 }, '12345'],
  [{}, '1'],
])('the series %j continues with %s', (json, number) => {
  expect(new InvoiceSequence().deserialize(json).getNextNumber()).toBe(number);
});
