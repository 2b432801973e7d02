import { sumOf } from '@/models/amounts';
import { Balance } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Currency } from '@/models/places/Currency';

/** The card to pay with. A member’s card pays with the gift cards that she has, as if they were one; null where they are none. */
export function spendableCard(card: PlatformCard, currency: Currency | null): PlatformCard | null {
  if (card.type !== PlatformCardType.LOYALTY) return card;
  const held = (card.giftCards ?? []).filter(({ balance }) => balance?.currency === currency);
  const amount = sumOf(held, gift => Math.max(0, gift.getBalanceAmount()));
  return amount > 0 ? card.copyWith({ balance: new Balance().copyWith({ amount, currency }), giftCards: null }) : null;
}
