import { formatAmount, formatPercent } from '@/foundation/money';
import { toAmount } from '@/models/amounts';
import type { Currency } from '@/models/Currency';
import type { Discount } from '@/models/Discount';

/** Its name and what it takes off; what is limited to some items says that by its name. */
export function describeDiscount(discount: Discount, currency: Currency | null): string {
  const rate = toAmount(discount.rate);
  const value = toAmount(discount.value);
  const off = [rate && `−${formatPercent(rate * 100)}`, value && `−${formatAmount(currency, value)}`].filter(Boolean);
  return [discount.name, off.join(' ')].filter(Boolean).join('  ');
}
