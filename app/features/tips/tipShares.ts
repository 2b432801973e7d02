import type { TipLine } from '@/features/checkout/charge/tenders';
import { truncateToTwoDecimals } from '@/foundation/format/money';
import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import type { Currency } from '@/models/places/Currency';

/** What somebody gives: an amount, and the fraction that it was worked out from, or 0. */
export interface Gift {
  amount: number;
  rate: number;
}

/** Without anybody it is for the whole team. */
const lineFor = (user: User | null, currency: Currency | null, gift: Gift, id = newUuid()): TipLine => ({
  id,
  user,
  userId: user?.id ?? null,
  currency,
  ...gift,
});

/** A suggestion in money, as receipts and the payment work it out too. */
export const giftOf = (rate: number, base: number): Gift => ({ rate, amount: truncateToTwoDecimals(rate * base) });

/** A suggestion for several: each gets an equal part of the rate, from which the payment works out the amounts. */
export function shareRate(users: readonly User[], currency: Currency | null, { amount, rate }: Gift): TipLine[] {
  if (!users.length) return [lineFor(null, currency, { amount, rate })];
  return users.map(user => lineFor(user, currency, { amount: amount / users.length, rate: rate / users.length }));
}

/** An amount that was typed stays what it is: shared in whole hundredths, and the first gets what is left over. */
export function shareAmount(users: readonly User[], currency: Currency | null, amount: number): TipLine[] {
  if (!users.length) return [lineFor(null, currency, { amount, rate: 0 })];
  const part = truncateToTwoDecimals(amount / users.length);
  const rest = sumOf([amount, -part * (users.length - 1)], one => one);
  return users.map((user, place) => lineFor(user, currency, { amount: place ? part : rest, rate: 0 }));
}

/** A tip of her own for each person, and one for the team. */
export interface Gifts {
  people: Record<number, Gift & { id: string }>;
  team: (Gift & { id: string }) | null;
}
export const noGifts: Gifts = { people: {}, team: null };

/** Null stands for the team. Whoever is given something else keeps the name of the first gift. */
export function give(gifts: Gifts, userId: number | null, gift: Gift, id?: string): Gifts {
  if (userId === null) return { ...gifts, team: { ...gift, id: id ?? gifts.team?.id ?? newUuid() } };
  const named = { ...gift, id: id ?? gifts.people[userId]?.id ?? newUuid() };
  return { ...gifts, people: { ...gifts.people, [userId]: named } };
}

export function linesOfGifts({ people, team }: Gifts, users: readonly User[], currency: Currency | null): TipLine[] {
  const ids = Object.keys(people)
    .map(Number)
    .sort((one, other) => one - other);
  const lines = ids.map(userId => ({
    ...people[userId],
    userId,
    user: users.find(user => user.id === userId) ?? null,
    currency,
  }));
  return team ? [...lines, { ...team, userId: null, user: null, currency }] : lines;
}
