/*
 * Turns a stored card into the short texts that people see or hear. The spoken form builds on the
 * others: it joins the brand and last digits, a mark for the default card, and either the expiry
 * or the word that it has passed. Expiry is judged by passing the one-based month to Date, which
 * counts months from zero: 8 and 2029 give 1 September 2029, the first moment at which the card no
 * longer counts.
 */
import { getBrandPrettyName } from '@/foundation/format/cards';
import { generateSymbolMask } from '@/foundation/format/names';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';

const texts = textsOf(savedCards);

export const brandOf = ({ brand }: PaymentMethod) => getBrandPrettyName(brand) ?? texts.word_card;

/** "Visa •••• 4242" */
export const describeCard = (card: PaymentMethod) => `${brandOf(card)} ${generateSymbolMask(card.last4)}`;

/** "08/29"; nothing for a card that a terminal has read without it. */
export function expiryOf({ expirationMonth: month, expirationYear: year }: PaymentMethod): string | null {
  // Cutting the year to its last two digits works for 2029 and for 29 alike.
  return month && year ? `${String(month).padStart(2, '0')}/${String(year).slice(-2)}` : null;
}

/** A card is good to the end of its month. */
export const isExpired = ({ expirationMonth: month, expirationYear: year }: PaymentMethod, now = new Date()) =>
  !!month && !!year && new Date(year, month) <= now;

/** As a reader says it. */
export function spellCard(card: PaymentMethod): string {
  // May be null; the filter below then drops that part, commas included.
  const expiry = expiryOf(card);
  return [
    fillText(texts.payment_method_ending, { brand: brandOf(card), last4: card.last4 ?? '' }),
    card.default && texts.payment_method_default,
    isExpired(card) ? texts.payment_method_expired : expiry && `${texts.payment_method_expiry} ${expiry}`,
  ]
    .filter(Boolean)
    .join(', ');
}
