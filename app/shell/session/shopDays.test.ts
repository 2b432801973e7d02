/*
 * Checks that the two conversions of days undo each other when the shop is in Tokyo.
 */
import * as known from '@/foundation/session';
import { daysFromShop, daysInShop } from './shopDays';

test('whoever is away chooses the days of her shop', () => {
  jest.spyOn(known, 'session').mockReturnValue({ getBusiness: () => ({ timezone: 'Asia/Tokyo' }) } as never);
  const chosen = { from: new Date(2026, 2, 7), to: new Date(2026, 2, 8, 23, 59, 59, 999) };
  // Tokyo is nine hours ahead of UTC.
  const days = { from: new Date('2026-03-06T15:00:00.000Z'), to: new Date('2026-03-08T14:59:59.999Z') };
  expect(daysInShop(chosen)).toEqual(days);
  expect(daysFromShop(days)).toEqual(chosen);
});
