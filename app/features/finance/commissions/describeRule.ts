/*
 * Words a commission for display: its target falls back from item to category to a general text,
 * and its share joins the percentage with the fixed amount.
 */
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { commission } from '@/foundation/texts/commission';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Commission } from '@/models/team/Commission';

const texts = textsOf(commission);

export const describeTarget = ({ item, itemCategory }: Commission) =>
  item?.name ?? itemCategory?.name ?? texts.commission_general;

/** "10% + $1.00 each". */
export function describeShare({ rate, value }: Commission): string {
  const currency = session().getCurrency();
  const parts = [
    rate ? formatPercent(rate * 100) : '',
    value ? fillText(texts.commission_each, { amount: formatAmount(currency, value) }) : '',
  ];
  // A rate of 0.1 without a value gives just "10%": the empty part is dropped before joining.
  return parts.filter(Boolean).join(' + ');
}
