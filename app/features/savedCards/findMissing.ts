import type { CheckoutCard } from '@/api/savedCards';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { PaymentMethod, PaymentMethodType } from '@/models/payments/PaymentMethod';
import type { CVVEntryRequest } from './CVVEntryComponent';
import { godaddyCollectFields } from './checkoutCard';

const texts = textsOf(savedCards);

/**
 * What to ask for when a stored card was not charged because the bank misses something of it; null when that was not the
 * reason. Answered, the same charge may be tried again.
 */
export function findMissing(
  failure: unknown,
  charged: PaymentMethod | null,
  checkout?: CheckoutCard | null,
): Omit<CVVEntryRequest, 'onSuccess'> | null {
  if (!(failure instanceof ServerError)) return null;
  const { reference, details } = failure;
  const isCode = reference === ErrorReferences.PAYMENT_METHOD_MISSING_CVV;
  if (!isCode && reference !== ErrorReferences.PAYMENT_METHOD_MISSING_CARD_DATA) return null;
  const told = (details as { paymentMethod?: object } | null)?.paymentMethod ?? {};
  const paymentMethod = new PaymentMethod().deserialize({
    ...told,
    ...charged,
    ...told,
    id: charged?.id ?? (told as any).id,
  });
  if (!paymentMethod.id || paymentMethod.type === PaymentMethodType.BANK) return null;
  const whole = {
    title: texts.payment_card_data_required_title,
    message: texts.payment_card_data_required_message,
    formType: 'card',
  };
  return { paymentMethod, ...godaddyCollectFields(checkout), ...(isCode ? {} : whole) };
}
