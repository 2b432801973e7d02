import { formatAmount, formatPercent } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';

/** Its name and what it takes off. What is limited to some items may have its terms there. */
export function describeDiscount(discount: Discount, currency: Currency | null): string {
  const terms = [discount, ...(discount.details ?? [])].find(({ rate, value }) => toAmount(rate) || toAmount(value));
  const rate = toAmount(terms?.rate);
  const value = toAmount(terms?.value);
  const off = [rate && `−${formatPercent(rate * 100)}`, value && `−${formatAmount(currency, value)}`].filter(Boolean);
  return [discount.name, off.join(' ')].filter(Boolean).join('  ');
}
