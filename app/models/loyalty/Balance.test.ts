/*
 * Checks how movements of a balance read as text, and that balance and card, which nest each
 * other, survive the way through JSON.
 */
import { formatAmount } from '@/foundation/format/money';
import { Balance, BalanceDetail } from './Balance';
import { PlatformCard } from './PlatformCard';

// Points ignore the currency, a null amount counts as 0, and money without a currency is the bare
// number.
test.each([
  ['loyalty-visit', 5, 'usd', '5 points'],
  ['credit-order', 12.5, 'usd', formatAmount('usd', 12.5)],
  ['credit-order', null, 'usd', formatAmount('usd', 0)],
  ['credit-order', 12.5, null, '12.5'],
])('a movement of %s %p (%p) reads %s', (operationType, amount, currency, text) => {
  const detail = new BalanceDetail().deserialize({ operationType, amount });
  expect(detail.getBalanceOperationPrettyAmount(currency)).toBe(text);
});

test('a card and its balance rebuild each other', () => {
  // The amount arrives as text and has to come out as the number 20.5.
  const balance = new Balance().deserialize({ id: 1, platformCard: { id: 2, balance: { amount: '20.5' } } });
  const card = balance.getSerialized().deserialize().platformCard;
  expect(card).toBeInstanceOf(PlatformCard);
  expect(card?.getBalanceAmount()).toBe(20.5);
  expect(new PlatformCard().getBalanceAmount()).toBe(0);
});
