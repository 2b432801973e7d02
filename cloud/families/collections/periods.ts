import { addMonths } from 'date-fns/addMonths';
import { addYears } from 'date-fns/addYears';
import { isLastDayOfMonth } from 'date-fns/isLastDayOfMonth';
import { lastDayOfMonth } from 'date-fns/lastDayOfMonth';
import { lastDayOfYear } from 'date-fns/lastDayOfYear';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { CreditBillingPeriod } from '@/models/customers/CreditProfile';
import { InvoiceType } from '@/models/documents/values';
import type { Call, Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { Row } from '../../rest/records';
import { openSales } from './credit';
import { invoiceCustomer } from './uninvoiced';

const isYearly = ({ billingPeriod }: Record<string, any>) => billingPeriod === CreditBillingPeriod.YEARLY;

/** Terms without a day end with the month or the year. */
export const prepareProfile = (_: Call, { periodEnd, ...profile }: Record<string, any>) => {
  const last = (isYearly(profile) ? lastDayOfYear : lastDayOfMonth)(new Date());
  return { ...profile, periodEnd: periodEnd ?? startOfDay(last).toISOString() };
};

/** The end of the period that runs now. The last day of a month stays the last, also after a February. */
export function nextEnd(profile: Record<string, any>, now = new Date()): string {
  const end = new Date(profile.periodEnd);
  for (let count = 1; ; count++) {
    const next = (isYearly(profile) ? addYears : addMonths)(end, count);
    if (isLastDayOfMonth(end)) next.setDate(lastDayOfMonth(next).getDate());
    if (endOfDay(next) > now) return next.toISOString();
  }
}

/** Whoever buys under these terms gets one invoice for all that she has bought in the period. */
function closePeriod(call: Call, profile: Row) {
  const { records, owner } = call;
  const buyers = new Set<number>(openSales(records, owner).map(({ customerId }) => customerId));
  for (const id of buyers) {
    const customer = records.getOwn(owner, 'customers', id);
    if (customer?.creditProfileId === profile.id) invoiceCustomer(call, customer, InvoiceType.BALANCE_RENEWAL);
  }
  records.update(profile, { periodEnd: nextEnd(profile) });
}

/** Invoices what was bought on credit in periods that are over, unless the shop wants to do so itself. */
export function invoiceEndedPeriods(tools: Tools) {
  const { records } = tools;
  const isOver = ({ generateInvoicesOnDemand, periodEnd }: Row) =>
    !generateInvoicesOnDemand && periodEnd && endOfDay(new Date(periodEnd)) < new Date();
  for (const profile of records.list('credit-profiles').filter(isOver))
    try {
      const call = inNameOf(tools, records.ownerOf(profile.id)!);
      records.atomically(() => closePeriod(call, profile));
    } catch (failure) {
      // One that cannot be invoiced must not keep the others waiting.
      console.error('cloud:', failure);
    }
}
