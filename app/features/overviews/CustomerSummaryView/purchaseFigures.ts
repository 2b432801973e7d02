/*
 * Turns a customer summary into two rows of labelled tiles: one with amounts and the number of
 * orders, one with the kind of customer, the order days and the reviews. Both functions only read
 * the summary and return the figures in the order in which they are listed. Missing values become
 * '0' or '-' here, so a tile gets text in place of null.
 */
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { CustomerSummary } from '@/models/insights/CustomerSummary';
import type { Figure } from '@/ui/lists/FigureTiles';

const texts = textsOf(customerRecords);

const count = (value: number | null) => String(value || 0);

export function purchasesOf(summary: CustomerSummary, currency: string | null): Figure[] {
  // Null and 0 both give a bare '0' without a currency: formatAmount is left out for them.
  const amount = (value: number | null) => (value ? formatAmount(currency, value) : '0');
  return [
    { label: texts.customer_order_spent, icon: 'bank-transfer-out', value: amount(summary.totalSpent) },
    { label: texts.customer_order_count, icon: 'plus-circle-outline', value: count(summary.totalOrders) },
    { label: texts.customer_order_average, icon: 'table-column', value: amount(summary.averageOrderValue) },
    { label: texts.customer_order_last, icon: 'table-column', value: amount(summary.recentOrders) },
  ];
}

export function activityOf(summary: CustomerSummary): Figure[] {
  const { isReturning, firstOrderDate, lastOrderDate, reviewsCount } = summary;
  // A flag that is missing counts as new, as does false.
  const kind = isReturning === true ? texts.customer_order_returning : texts.customer_order_new;
  // The dash stands in when formatting yields nothing, as for a customer without orders.
  const day = (date: Date | null) => formatDateYear(inShop(date)) || '-';
  return [
    { label: texts.customer_order_category, icon: 'account', value: kind },
    { label: texts.customer_order_first, icon: 'calendar-arrow-left', value: day(firstOrderDate) },
    { label: texts.customer_order_last_date, icon: 'calendar-arrow-right', value: day(lastOrderDate) },
    { label: texts.customer_order_reviews_count, icon: 'star', value: count(reviewsCount) },
  ];
}
