import { type CurrencyCode, formatAmount, formatPercent } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';

import type { Discount } from '@/models/prices/Discount';

/** "−10%", "−$5.00", or both. What is limited to some items may have its terms there. */
export function describeTerms(discount: Discount, currency: CurrencyCode): string {
  const terms = [discount, ...(discount.details ?? [])].find(({ rate, value }) => toAmount(rate) || toAmount(value));
  const rate = toAmount(terms?.rate);
  const value = toAmount(terms?.value);
  return [rate && formatPercent(-rate * 100), value && formatAmount(currency, -value)].filter(Boolean).join(' ');
}

/** Its name and what it takes off. */
export const describeDiscount = (discount: Discount, currency: CurrencyCode): string =>
  [discount.name, describeTerms(discount, currency)].filter(Boolean).join('  ');
