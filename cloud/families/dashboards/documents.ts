/*
 * Sums up the invoices and expenses of a business for a period, each with its total, what is paid,
 * the open rest and a count by kind. Each half needs its own permission and is null without it, so
 * null means not to be seen, while zeros mean nothing was found. Both halves share the filter by
 * place.
 */
import { sumOf } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, findsEntry } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { groupBy } from '../../rest/groupBy';
import type { Period } from '../../rest/KeptDays';
import type { Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { isOfDays } from '../expenses/insights';

/**
 * Totals of 100 and 50 with 30 paid give a total of 150, an openBalance of 120 and, if the kinds
 * differ, two entries in categoryCounts.
 */
function summarize(rows: readonly Row[], kindOf: (row: Row) => string) {
  const [total, paid] = [sumOf(rows, row => row.total), sumOf(rows, row => row.paid)];
  return {
    total,
    paid,
    openBalance: sumOf([total, -paid], amount => amount),
    categoryCounts: [...groupBy(rows, kindOf)].map(([type, own]) => ({
      type,
      count: own.length,
      amount: sumOf(own, row => row.total),
    })),
  };
}

/** What was invoiced and spent in a time, for those who may open these documents. It is nobody's own. */
export function documentsOf({ records, owner, caller, query }: Call, { from, to }: Period) {
  // A missing parameter becomes 0 and an unreadable one NaN; neither is above 0, so no place is
  // filtered.
  const place = Number(query.get('revenueCenterId'));
  const isOfBusiness = owner.startsWith('businesses/') && !Number(query.get('professionalUserId'));
  const finds = (entry: Permission) => isOfBusiness && findsEntry(records, caller, owner, entry);
  const where: Where = place > 0 ? { revenueCenterId: place } : {};
  // Invoices of any other status count neither in the sums nor in the categories.
  const issued: unknown[] = [InvoiceStatus.OPEN, InvoiceStatus.PAID];
  const clock = clockOf(records, owner);
  const [first, last] = [from, to].map(end => clock.dayOf(end));
  return {
    invoiceSummary: finds(Permission.LAUNCHER_INVOICES)
      ? summarize(
          records
            .find('invoices', owner, { where: { ...where, createdAt: { from, to } } })
            .filter(({ invoiceStatus }) => issued.includes(invoiceStatus)),
          ({ invoiceStatus }) => invoiceStatus,
        )
      : null,
    expenseSummary: finds(Permission.LAUNCHER_EXPENSES)
      ? summarize(
          // Bills are entered late, and never before they were written.
          records
            .find('expenses', owner, { where: { ...where, createdAt: { from } } })
            .filter(row => isOfDays(row, clock, first, last)),
          ({ type }) => type,
        )
      : null,
  };
}
