/*
 * Reckons what a shop's customers owe from three sources: open invoices, credit sales without an
 * invoice, and the transactions of the current month. The open invoices are read once, as debts in
 * the shop's currency, and the key figures, the ages and the ranking of debtors all come from that
 * one list, so they agree with each other. Sales without an invoice are added up apart and never
 * mixed into the debts. Only the collected money is awaited.
 */
import { differenceInCalendarDays } from 'date-fns/differenceInCalendarDays';
import { readDay } from '@/foundation/format/readDate';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { collections } from '@/foundation/texts/payments/collections';
import { addUp, sumOf, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { earnedIn } from '@/models/payments/earned';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { EVER } from '../../rest/KeptDays';
import { inLanguageOf } from '../../rest/language';
import { findMoved } from '../orders/earned';
import { currencyOf } from '../orders/save';
import { links } from '../orders/view';
import { openSales } from './credit';

const texts = textsOf(collections);

/** Who owes most; the list of invoices has them all. */
const MOST = 10;
/** Whoever has bought on credit finds her way to an invoice here. */
const MOST_OPEN = 100;
/**
 * Counted in days ahead, both ends included: an invoice due today (late 0) or in seven days (late
 * -7) is due soon, one due in eight days is not.
 */
const SOON = 7;
/** The first and the last day of each age of a debt. */
const AGES = [
  [1, 30],
  [31, 60],
  [61, 90],
  [91, Number.POSITIVE_INFINITY],
] as const;

/**
 * One entry stands for one invoice, not for one customer. A total of 100 with 30 paid leaves 70
 * pending.
 */
interface Debt {
  customerId: number;
  total: number;
  paid: number;
  pending: number;
  /** Days since it was due; below one it still has time. */
  late: number;
}

/** Invoices that somebody still has to pay. */
function debtsOf({ records, owner }: Call, currency: string): Debt[] {
  // The rows are read by position below: currency is row[4] and the first four are destructured in
  // this order. Whoever adds or moves a field must change both places.
  const fields = ['requestCustomerId', 'dueDate', 'total', 'paid', 'currency'];
  const where = { invoiceStatus: InvoiceStatus.OPEN };
  // The day is taken from the shop's clocks, so an invoice turns late at midnight there and not
  // where the server stands.
  const today = clockOf(records, owner).shown();
  const lateness = new Map<string | null, number>();
  const lateBy = (day: string | null) => {
    // Each due day is reckoned once, however many invoices share it. Due on 1 May and read on 4
    // May gives 3; no due date gives 0, which never counts as overdue.
    if (!lateness.has(day)) lateness.set(day, day ? differenceInCalendarDays(today, readDay(day)!) : 0);
    return lateness.get(day)!;
  };
  return records
    .fieldsOf('invoices', owner, fields, { where })
    .filter(row => row[4] === currency)
    .map(([customerId, dueDate, total, paid]) => ({
      ...{ customerId, total, paid: toAmount(paid), pending: total - toAmount(paid), late: lateBy(dueDate) },
    }));
}

const figure = (debts: readonly { pending: number }[]) => ({
  amount: sumOf(debts, ({ pending }) => pending),
  count: debts.length,
});

/** What is owed by how late it is, what still has time first. */
function byAge(debts: readonly Debt[]) {
  const bucket = (name: string, from: number, to: number) => {
    // Both ends belong to the bucket and lateness is in whole days, so 30 falls into the first
    // age, 31 into the second, and no debt is counted twice.
    const those = debts.filter(({ late }) => late >= from && late <= to);
    const sum = (field: 'total' | 'paid' | 'pending') => sumOf(those, debt => debt[field]);
    return { bucket: name, total: sum('total'), paid: sum('paid'), pending: sum('pending') };
  };
  // The open-ended age is named by the last day before it: from 91 the text gets 90.
  const nameOf = (from: number, to: number) =>
    to === Number.POSITIVE_INFINITY
      ? fillText(texts.payments_to_collect_longer, { count: from - 1 })
      : fillText(texts.payments_to_collect_days, { from, to });
  return [
    bucket('current', Number.NEGATIVE_INFINITY, 0),
    ...AGES.map(([from, to]) => bucket(nameOf(from, to), from, to)),
  ];
}

/** Money that has come in for invoices since the month began, less what went back. */
async function collectedThisMonth({ records, owner }: Call) {
  const period = { ...EVER, from: clockOf(records, owner).months(1)[0].from };
  const days = await records.eachDay('transactions', [owner], 'collected', period, (one, createdAt) => {
    // Asking for invoice ids from 1 up leaves out money that belongs to no invoice. The count
    // below is of the entries found, not of distinct invoices.
    const moved = findMoved(records, one, { createdAt, invoiceId: { from: 1 } }, null);
    return { amount: earnedIn(moved), count: moved.length };
  });
  return { amount: sumOf(days, day => day.amount), count: sumOf(days, day => day.count) };
}

/** What is owed, for how long, and by whom; and what waits for an invoice. */
export async function insightsOf(call: Call) {
  const { records, owner } = call;
  const currency = currencyOf(records, owner);
  const debts = debtsOf(call, currency);
  const sales = openSales(records, owner);
  const customer = links(records);
  // Applied after the lists are cut, so names are looked up only for customers that are shown. A
  // customer who is not found keeps her row, with null as name.
  const named = <Entry extends { customerId: number }>(entry: Entry) => ({
    ...entry,
    fullName: customer('customers', entry.customerId, owner)?.fullName ?? null,
  });
  // Each invoice enters with quantity 1, so the sum per customer also counts her invoices. With 70
  // three days late and 30 not yet due she has amount 100, overdueAmount 70 and quantity 2.
  const owing = addUp(
    debts.map(({ customerId, pending, late }) => ({
      ...{ customerId, amount: pending, overdueAmount: late > 0 ? pending : 0, quantity: 1 },
    })),
    ({ customerId }) => customerId,
  );
  const buying = addUp(
    sales.map(({ customerId, amount }) => ({
      customerId: customerId as number,
      amount: amount as number,
      quantity: 1,
    })),
    ({ customerId }) => customerId,
  );
  return {
    kpi: {
      currency,
      owed: figure(debts),
      overdue: figure(debts.filter(({ late }) => late > 0)),
      dueSoon: figure(debts.filter(({ late }) => late <= 0 && late >= -SOON)),
      uninvoiced: { amount: sumOf(sales, ({ amount }) => amount), count: sales.length },
      collected: await collectedThisMonth(call),
    },
    seniority: inLanguageOf(call, () => byAge(debts)),
    creditProfiles: records.list('credit-profiles', owner).map(({ id, name }) => ({
      ...{ id, name, customerCount: records.count('customers', owner, { where: { creditProfileId: id } }) },
    })),
    uninvoicedCustomers: buying
      .sort((one, other) => other.amount - one.amount)
      .slice(0, MOST_OPEN)
      .map(named),
    pendingCustomers: owing
      .sort((one, other) => other.amount - one.amount)
      .slice(0, MOST)
      .map(({ amount: remaining, overdueAmount: overdue, ...entry }) => named({ ...entry, remaining, overdue })),
  };
}
