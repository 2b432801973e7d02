import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { PaymentReport } from '../orders/pay';
import { shownCard } from './cards';

const texts = textsOf(savedCards);

/** The merchant for whom an account takes cards that are not there, if it has one. */
export function onlineMerchantOf(records: Records, owner: OwnerPath): Row | null {
  const where = { type: 'card', mode: 'online', status: 'active' };
  const [collector] = records.list('payment-collectors', owner, where);
  return collector?.merchantId ? records.getOwn(owner, 'merchants', collector.merchantId) : null;
}

/** The merchant that charges stored cards for an account, which has to be there before one is chosen to pay. */
export function requireMerchant(call: Call, seller: OwnerPath): Row {
  const merchant = onlineMerchantOf(call.records, seller);
  if (!merchant)
    throw new Refusal(
      409,
      ErrorReferences.PAYMENT_COLLECTOR_NOT_FOUND,
      inLanguageOf(call, () => texts.payment_card_no_merchant),
    );
  if (merchant.isPractice !== true)
    throw new Refusal(
      501,
      'payment/card_not_connected',
      inLanguageOf(call, () => texts.payment_card_not_connected),
    );
  return merchant;
}

const REFUSED = {
  declined: [ErrorReferences.PAYMENT_AUTHORIZATION_FAILED, 'payment_card_declined'],
  funds: [ErrorReferences.PAYMENT_AUTHORIZATION_FAILED, 'payment_card_funds'],
  expired: [ErrorReferences.PAYMENT_METHOD_MISSING_CARD_DATA, 'payment_card_expired'],
  code: [ErrorReferences.PAYMENT_METHOD_MISSING_CVV, 'payment_card_code_missing'],
} as const;

/**
 * Takes money from a stored card for the account that sells, and answers how the payment is written down. One key is one
 * charge: whoever asks again under it charges nothing.
 */
export function chargeCard(
  call: Call,
  seller: OwnerPath,
  card: Row,
  { key, amount, currency }: { key: string; amount: number; currency: string },
): Pick<PaymentReport, 'amount' | 'tenders' | 'onceKey' | 'card' | 'merchantId'> {
  const { practice } = call;
  const merchant = requireMerchant(call, seller);
  const verdict = practice.cards.charge(card, key, amount, currency);
  if (verdict !== 'approved') {
    const [reference, text] = REFUSED[verdict];
    const paymentMethod = { id: card.id, ...shownCard(card) };
    throw new Refusal(
      402,
      reference,
      inLanguageOf(call, () => texts[text]),
      { paymentMethod },
    );
  }
  return {
    amount,
    onceKey: key,
    tenders: [{ type: 'online', amount, isStored: true }],
    card: shownCard(card),
    merchantId: merchant.id,
  };
}
