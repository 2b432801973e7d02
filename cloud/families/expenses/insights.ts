import { startOfMonth, subMonths } from 'date-fns';
import { writeDay } from '@/foundation/format/readDate';
import { sumOf } from '@/models/amounts';
import { ExpenseStatus } from '@/models/documents/values';
import { type Clock, clockOf } from '../../rest/clocks';
import { groupBy } from '../../rest/groupBy';
import type { Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import type { Answer } from '../../rest/who';

/** The bars of a year, with the same month of the last one. */
const MONTHS = 12;
const MOST_RANKED = 5;

const COUNTED: unknown[] = [ExpenseStatus.OPEN, ExpenseStatus.PAID];

/** Without a day of its own it belongs to the one on which it was entered. */
export const dayOf = ({ invoiceDate, createdAt }: Row, clock: Clock): string =>
  invoiceDate ? invoiceDate.slice(0, 10) : clock.dayOf(createdAt);

/** Whether somebody owes or has paid it, and it is of one of these days. */
export function isOfDays(row: Row, clock: Clock, first: string, last: string) {
  if (!COUNTED.includes(row.expenseStatus)) return false;
  const day = dayOf(row, clock);
  return day >= first && day <= last;
}

export const owedOf = ({ expenseStatus, total, paid }: Row) =>
  expenseStatus === ExpenseStatus.OPEN ? total - paid : 0;

const spendingOf = (rows: readonly Row[]) => ({ total: sumOf(rows, ({ total }) => total), count: rows.length });

/** What the business spends: by kind and by month, with whom, and to whom it owes money for too long. */
export const supplierInsights: Answer = ({ records, owner }) => {
  const clock = clockOf(records, owner);
  const now = clock.shown();
  const today = writeDay(now)!;
  const start = startOfMonth(subMonths(now, MONTHS - 1));
  const month = today.slice(0, 7);
  const find = (where: Where) => records.find('expenses', owner, { where });
  // Bills are entered late, and never before they were written.
  const recent = find({ createdAt: { from: clock.momentOf(start) } });
  const year = recent.filter(row => isOfDays(row, clock, writeDay(start)!, today));
  const open = find({ expenseStatus: ExpenseStatus.OPEN });
  const names = new Map(records.list('suppliers', owner).map(({ id, name }) => [id, name]));
  const rank = (rows: readonly Row[], by: 'totalSpent' | 'totalOwed') =>
    [...groupBy(rows, ({ supplierId }) => supplierId as number)]
      .map(([supplierId, own]) => ({
        supplierId,
        name: names.get(supplierId) ?? null,
        totalSpent: sumOf(own, ({ total }) => total),
        totalOwed: sumOf(own, owedOf),
        expenseCount: own.length,
      }))
      .sort((one, other) => other[by] - one[by])
      .slice(0, MOST_RANKED);
  const months = groupBy(year, row => dayOf(row, clock).slice(0, 7));
  return {
    supplierCount: names.size,
    totalSpent: sumOf(year, ({ total }) => total),
    totalOwed: sumOf(open, owedOf),
    spentThisMonth: sumOf(months.get(month), ({ total }) => total),
    owedThisMonth: sumOf(
      open.filter(({ dueDate }) => dueDate && dueDate.slice(0, 7) <= month),
      owedOf,
    ),
    spendByType: [...groupBy(year, ({ type }) => type)]
      .map(([type, rows]) => ({ type, ...spendingOf(rows) }))
      .sort((one, other) => other.total - one.total),
    monthlySpend: Array.from({ length: MONTHS }, (_, at) => {
      const period = writeDay(subMonths(startOfMonth(now), MONTHS - 1 - at))!.slice(0, 7);
      return { period, ...spendingOf(months.get(period) ?? []) };
    }),
    topSuppliers: rank(year, 'totalSpent'),
    atRiskSuppliers: rank(
      open.filter(({ dueDate }) => dueDate && dueDate < today),
      'totalOwed',
    ),
  };
};
