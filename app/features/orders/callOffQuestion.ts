import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { store } from '@/foundation/texts/presences/store';
import { sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';

const texts = textsOf(store);

/** What a customer has paid ahead stays with the shop: she reads how much before she calls it off. */
export function callOffQuestion(order: Order | null, usual: string) {
  const kept = sumOf(order?.getPurchaseTransactions(), ({ amount }) => amount);
  return kept ? fillText(texts.store_call_off_question, { amount: formatAmount(order!.currency, kept) }) : usual;
}
