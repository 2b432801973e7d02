/*
 * Plays sequences of keys on a proposal of 25.92 and checks what is shown in dollars and in euros.
 */
import { Currency } from '@/models/places/Currency';
import { addNote, eraseKey, pressKey, propose, showAmount } from './typedAmount';

/** "<" erases, "+20" counts a note. */
const press = (...keys: string[]) =>
  keys.reduce((amount, key) => {
    // Each key works on the result of the one before. "+20" needs no stripping, since Number reads
    // the sign as well.
    if (key === '<') return eraseKey(amount);
    return key.startsWith('+') ? addNote(amount, Number(key)) : pressKey(amount, key);
  }, propose(25.92));

// With no keys the proposal shows; the other rows replace it with their first key.
test.each([
  [[], '$25.92', '25,92 €'],
  [['5', '0'], '$50', '50 €'],
  [['.', '5', '.', '0', '7'], '$0.50', '0,50 €'],
  [['1', '2', '3', '4'], '$1,234', '1.234 €'],
  [['<'], '$0', '0 €'],
  [['1', '2', '<', '<', '<'], '$0', '0 €'],
  [['+20', '+10'], '$30', '30 €'],
  [['5', '+20', '+0.5', '7'], '$7', '7 €'],
  [['+20', '+20', '<', '+5'], '$5', '5 €'],
])('%j shows %s', (keys, dollars, euros) => {
  const amount = press(...keys);
  expect([showAmount(amount, Currency.USD), showAmount(amount, Currency.EUR)]).toEqual([dollars, euros]);
});
