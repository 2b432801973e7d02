/*
 * Words the outcome of a payment, whether settled or made in part. Both functions take their
 * amounts from the order they are given and keep nothing between calls.
 */
import { formatAmount } from '@/foundation/format/money';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { isDue, sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

const texts = textsOf(payment);

/** What an order ends with. Nobody has collected yet what was sold on credit. */
export function settledWords(order: Order): string {
  // Only credit tenders count as owed: an order of 50 paid with 30 in cash and 20 on credit is
  // told as 20 on credit.
  const onCredit = order.getTenders().filter(({ type }) => type === TransactionTenderType.CLIENT_CREDIT);
  const owed = sumOf(onCredit, ({ amount }) => amount);
  if (!isDue(owed)) return texts.payment_received;
  return fillText(texts.payment_on_credit, { amount: formatAmount(order.currency, owed) });
}

export function partPaidWords({ currency, paid, total }: Pick<Order, 'currency' | 'paid' | 'total'>): string {
  const format = (amount: Order['paid']) => formatAmount(currency, amount);
  return fillText(texts.payment_part_paid, { paid: format(paid), total: format(total) });
}
