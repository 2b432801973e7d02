/*
 * Checks how a tip is split among several people, and how gifts given one after another become
 * lines.
 */
import { User } from '@/models/accounts/User';
import { giftOf, give, linesOfGifts, noGifts, shareAmount } from './tipShares';

const users = [12, 7, 9].map(id => new User().deserialize({ id }));

test('a typed amount stays whole, and a suggestion is what it says', () => {
  expect(shareAmount(users, null, 10).map(({ amount, rate }) => [amount, rate])).toEqual([
    [3.34, 0],
    [3.33, 0],
    [3.33, 0],
  ]);
  expect(giftOf(0.15, 45.8).amount).toBe(6.87);
});

// Person 12 first gets 10% of 10, which is 1, then 25%, which is 2.50. The new gift takes the old
// one's place and id.
test('whoever gets another tip keeps the name of her first, and the team comes last', () => {
  const first = give(give(give(noGifts, null, giftOf(0.1, 10)), 12, giftOf(0.1, 10)), 7, giftOf(0.2, 10));
  const lines = linesOfGifts(give(first, 12, giftOf(0.25, 10)), users, null);
  expect(lines.map(({ userId, amount }) => [userId, amount])).toEqual([
    [7, 2],
    [12, 2.5],
    [null, 1],
  ]);
  expect(lines[1].id).toBe(first.people[12].id);
});
