import { isDue } from '@/models/amounts';
import { type Denomination, DenominationType } from '@/models/payments/Denomination';
import { Currency } from '@/models/places/Currency';

const MOST = 4;

/** Coins and the smallest notes are given to match an amount, not to round it up. */
const smallestNote = (currency: Currency | null) => (currency === Currency.DOP ? 50 : 5);

/** What a customer is likely to hand over for an amount: the next round sums that her notes can make, smallest first. */
export function likelyCash(due: number, currency: Currency | null, denominations: readonly Denomination[]): number[] {
  const notes = denominations
    .filter(({ type, currency: own }) => type === DenominationType.BILLET && own === currency)
    .map(({ value }) => Number(value))
    .filter(value => value >= smallestNote(currency));
  const sums = notes.map(note => Math.ceil(Number((due / note).toFixed(6))) * note);
  return [...new Set(sums)]
    .filter(sum => isDue(sum - due))
    .sort((one, other) => one - other)
    .slice(0, MOST);
}
