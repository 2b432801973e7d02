import { Balance } from '@/models/loyalty/Balance';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';

/** Whoever knows the number can pay, so lists show how it ends. */
export const endOfNumber = ({ cardNumber }: PlatformCard) => `•••• ${cardNumber?.slice(-4) ?? ''}`;

/**
 * The balance of a card as it travels to its own page, or null where there is none. A card and its balance name each
 * other, which no text can hold: here the balance holds the card, and that card none.
 */
export function balanceOfCard(card: PlatformCard): Balance | null {
  const { balance } = card;
  return balance && new Balance().copyWith({ ...balance, platformCard: card.copyWith({ balance: null }) });
}

export const movementsOf = (balance: Balance) => ({
  balanceId: balance.id,
  balanceSerialized: balance.getSerialized(),
});
