import { getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { sumOf, toAmount } from '@/models/amounts';
import type { Expense } from '@/models/documents/Expense';
import type { SupplierInsights } from '@/models/documents/SupplierInsights';
import { ExpenseStatus, ExpenseType } from '@/models/documents/values';

// What the page of suppliers works out of its figures.

/** Neighbours that nobody takes for each other, also next to red and green. */
const SLICES = ['#4E79A7', '#F28E2B', '#E15759', '#76B7B2', '#59A14F', '#EDC948', '#B07AA1', '#FF9DA7'];

/** The largest kinds, and all others as one: a ring of fourteen tells nothing. */
export function slicesOf({ spendByType }: SupplierInsights) {
  const spent = spendByType.filter(({ total }) => total > 0);
  const isOther = ({ type }: (typeof spent)[number], at: number) =>
    type === ExpenseType.OTHER || !type || (spent.length > SLICES.length && at >= SLICES.length - 1);
  const named = spent.filter((entry, at) => !isOther(entry, at));
  const others = sumOf(spent.filter(isOther), ({ total }) => total);
  const entries = [...named, ...(others > 0 ? [{ type: ExpenseType.OTHER, total: others }] : [])];
  return entries.map(({ type, total }, at) => ({
    name: getExpenseTypeAttributes(type).text,
    value: total,
    color: SLICES[at],
  }));
}

/** Of the months that are over, from the first one on in which something was bought. */
export function averageOfMonths({ monthlySpend }: SupplierInsights): number {
  const over = monthlySpend.slice(0, -1);
  const since = over.slice(over.findIndex(({ total }) => total > 0));
  return since.length ? sumOf(since, ({ total }) => total) / since.length : 0;
}

/** What has become of the expenses of one supplier. What was called off counts nowhere. */
export function computeSummary(expenses: readonly Expense[]) {
  const counted = expenses.filter(
    ({ expenseStatus }) => expenseStatus !== ExpenseStatus.CANCELED && expenseStatus !== ExpenseStatus.VOID,
  );
  const dates = counted.flatMap(({ invoiceDate, createdAt }) => invoiceDate ?? createdAt ?? []);
  return {
    totalSpent: sumOf(counted, ({ paid }) => toAmount(paid)),
    totalOwed: sumOf(counted, expense => expense.getRemainingAmount()),
    totalExpenses: counted.length,
    averageExpense: counted.length ? sumOf(counted, ({ total }) => toAmount(total)) / counted.length : 0,
    lastExpenseDate: dates.reduce<Date | null>((last, date) => (last && last >= date ? last : date), null),
  };
}
