import { addMonths } from 'date-fns/addMonths';
import { addYears } from 'date-fns/addYears';
import { isLastDayOfMonth } from 'date-fns/isLastDayOfMonth';
import { lastDayOfMonth } from 'date-fns/lastDayOfMonth';
import { lastDayOfYear } from 'date-fns/lastDayOfYear';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { CreditBillingPeriod } from '@/models/customers/CreditProfile';
import { InvoiceType } from '@/models/documents/values';
import type { Call, Tools } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import { inNameOf } from '../../rest/inNameOf';
import type { Row } from '../../rest/records';
import { tellOfIssued } from '../invoices/notices';
import { openSales } from './credit';
import { invoiceCustomer } from './uninvoiced';

const isYearly = ({ billingPeriod }: Record<string, any>) => billingPeriod === CreditBillingPeriod.YEARLY;

/** Terms without a day end with the month or the year. */
export const prepareProfile = ({ records, owner }: Call, { periodEnd, ...profile }: Record<string, any>) => {
  const clock = clockOf(records, owner);
  const last = (isYearly(profile) ? lastDayOfYear : lastDayOfMonth)(clock.shown());
  return { ...profile, periodEnd: periodEnd ?? clock.momentOf(startOfDay(last)) };
};

/** The last day of a period as the clocks of the shop show it. Midnight here was written for the day that begins with it. */
function lastDayOf({ periodEnd }: Record<string, any>, clock: Clock): Date {
  const end = new Date(periodEnd);
  return end.getTime() === startOfDay(end).getTime() ? end : clock.shown(end);
}

/** The end of the period that runs now. The last day of a month stays the last, also after a February. */
export function nextEnd(profile: Record<string, any>, clock: Clock, now = new Date()): string {
  const end = lastDayOf(profile, clock);
  for (let count = 1; ; count++) {
    const next = (isYearly(profile) ? addYears : addMonths)(end, count);
    if (isLastDayOfMonth(end)) next.setDate(lastDayOfMonth(next).getDate());
    if (endOfDay(next) > clock.shown(now)) return clock.momentOf(next);
  }
}

/** Whoever buys under these terms gets one invoice for all that she has bought in the period. */
function closePeriod(call: Call, profile: Row) {
  const { records, owner } = call;
  const buyers = new Set<number>(openSales(records, owner).map(({ customerId }) => customerId));
  for (const id of buyers) {
    const customer = records.getOwn(owner, 'customers', id);
    if (customer?.creditProfileId === profile.id)
      tellOfIssued(records, invoiceCustomer(call, customer, InvoiceType.BALANCE_RENEWAL));
  }
  records.update(profile, { periodEnd: nextEnd(profile, clockOf(records, owner)) });
}

/** Invoices what was bought on credit in periods that are over, unless the shop wants to do so itself. */
export function invoiceEndedPeriods(tools: Tools) {
  const { records } = tools;
  const isOver = (profile: Row) => {
    if (profile.generateInvoicesOnDemand || !profile.periodEnd) return false;
    const clock = clockOf(records, records.ownerOf(profile.id)!);
    return endOfDay(lastDayOf(profile, clock)) < clock.shown();
  };
  for (const profile of records.list('credit-profiles').filter(isOver))
    try {
      const call = inNameOf(tools, records.ownerOf(profile.id)!);
      records.atomically(() => closePeriod(call, profile));
    } catch (failure) {
      // One that cannot be invoiced must not keep the others waiting.
      console.error('cloud:', failure);
    }
}
