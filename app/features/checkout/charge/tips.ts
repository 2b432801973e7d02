import { truncateToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { TipLine } from './tenders';
import type { Payable, PriceKind } from './totals';

/** What a tip in percent is a part of. */
export function getTipBase({ order, bill, cashTotals }: Payable, kind: PriceKind, includesTax: boolean): number {
  const { subtotal, discount, tax } = (kind === 'cash' && cashTotals) || (bill ?? order);
  return toAmount(subtotal) - toAmount(discount) + (includesTax ? toAmount(tax) : 0);
}

const amountOf = ({ rate, amount }: TipLine, base: number) => (rate && rate > 0 ? rate * base : toAmount(amount));

/** An order gets one tip, which may have come with an earlier payment or be part of its price; so does each bill of it. */
export const hasOwnTip = ({ order, bill }: Payable) => toAmount((bill ?? order).tip) > 0;

export const getTipsTotal = (payable: Payable, tips: readonly TipLine[], base: number): number =>
  hasOwnTip(payable) ? 0 : truncateToTwoDecimals(sumOf(tips, tip => amountOf(tip, base)));

/**
 * The tips as they are shown and sent: those in percent follow the price that is paid. Together they are what is charged
 * for them, so the first gets the hundredths that are left over between several.
 */
export function followBase(tips: readonly TipLine[], base: number): TipLine[] {
  const amounts = tips.map(tip => amountOf(tip, base));
  const whole = truncateToTwoDecimals(sumOf(amounts, amount => amount));
  const others = sumOf(amounts.slice(1), truncateToTwoDecimals);
  return tips.map((tip, place) => ({
    ...tip,
    amount: place ? truncateToTwoDecimals(amounts[place]) : sumOf([whole, -others], amount => amount),
  }));
}
