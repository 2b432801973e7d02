/*
 * Goes through the payments in the order given and describes the first one that yields last
 * digits, a wallet or a card name. Later payments are not consulted, and null means that none gave
 * a clue.
 */
import { getCardBrandFromStripe } from '@/foundation/format/cards';
import { CardBrand, PaymentMethod, PaymentMethodType } from '../payments/PaymentMethod';
import type { Transaction } from '../payments/Transaction';
import { lastFourDigits } from '../payments/TransactionTender';

/** The card or wallet that paid, as far as the payments tell it. */
export const findPaymentMethod = (transactions: readonly Transaction[]) => {
  for (const transaction of transactions) {
    const { maskedPan, cardName } = transaction.getProcessingInformation();
    const firstOf = (read: (tender: Transaction['tenders'][number]) => string | null) =>
      transaction.tenders.map(read).find(Boolean) ?? null;
    // Digits from the processing information win over those of the terminal.
    const last4 = lastFourDigits(maskedPan) ?? firstOf(tender => tender.getTerminalTransactionLast4());
    const wallet = firstOf(tender => tender.getWalletType());
    const brandName = cardName?.trim();
    // One clue is enough: a name alone makes a card, digits alone a card of unknown brand.
    if (last4 || wallet || brandName)
      return new PaymentMethod().deserialize({
        type: wallet ? PaymentMethodType.WALLET : PaymentMethodType.CARD,
        brand: brandName ? getCardBrandFromStripe(brandName.replace(/[_-]/g, ' ')) : CardBrand.UNKNOWN,
        wallet,
        last4,
      });
  }
  return null;
};
