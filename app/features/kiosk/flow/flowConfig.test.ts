/*
 * Checks how stored flow settings are read: which step follows an answer, which ordered items
 * belong to a step, and which currency applies.
 */
import { OrderProduct } from '@/models/orders/OrderProduct';
import { findChosen, getFlowCurrency, getNextStepIndex, toItemId } from './flowConfig';

const steps = [{ id: 'size' }, { id: 'extras' }, { id: 'drink' }];

test.each([
  ['the next one without a word', 0, undefined, 1],
  ['the one it names', 0, 'drink', 2],
  ['one before it', 2, 'size', 0],
  ['the next one when the named one is gone', 0, 'sauce', 1],
  ['the cart', 0, null, null],
  ['the cart after the last one', 2, undefined, null],
])('an answer leads to %s', (_, from, nextStepId, expected) => {
  expect(getNextStepIndex({ steps }, from, nextStepId)).toBe(expected);
});

test('a step knows its items in the order, however their numbers are stored', () => {
  // The options offer 7 and 8, as 'x' and null are no ids. The lines shrink to 9, 8, 7, and 9 is
  // not offered, which leaves 8 before 7: the order of the lines counts, not that of the options.
  const step = { options: ['7', 8, 'x', null].map(itemId => ({ type: 'contentCard', itemId })) };
  const lines = [9, 8, 8, 7, null].map(itemId => new OrderProduct().copyWith({ itemId }));
  expect(findChosen(step, lines)).toEqual([8, 7]);
  expect(['', ' ', '1.5', 0, -3, '12'].map(toItemId)).toEqual([null, null, null, null, null, 12]);
});

test('prices stand in the currency that the shop has written, in whichever way', () => {
  const read = (currency: unknown) => getFlowCurrency({ metadata: { currency } });
  // An unknown code such as 'MXN' falls back to dollars, while a value that isn't text gives null.
  expect([' rd$ ', 'dop', '€', 'MXN', 12].map(read)).toEqual(['dop', 'dop', 'eur', 'usd', null]);
});
