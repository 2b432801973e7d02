import { truncateToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { TipLine } from './tenders';
import type { Payable, PriceKind } from './totals';

/** What a tip in percent is a part of. */
export function getTipBase({ order, bill, cashTotals }: Payable, kind: PriceKind, includesTax: boolean): number {
  const { subtotal, discount, tax } = (kind === 'cash' && cashTotals) || (bill ?? order);
  return toAmount(subtotal) - toAmount(discount) + (includesTax ? toAmount(tax) : 0);
}

const amountOf = ({ rate, amount }: TipLine, base: number) => (rate && rate > 0 ? rate * base : amount);

/** An order that has its tip already gets no second one. */
export const getTipsTotal = ({ order }: Payable, tips: readonly TipLine[], base: number): number =>
  toAmount(order.tip) > 0 ? 0 : truncateToTwoDecimals(sumOf(tips, tip => amountOf(tip, base)));

/** The tips as they are sent: those in percent follow the price that is paid. */
export const followBase = (tips: readonly TipLine[], base: number): TipLine[] =>
  tips.map(tip => ({ ...tip, amount: truncateToTwoDecimals(amountOf(tip, base)) }));
