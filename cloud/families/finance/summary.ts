/*
 * Answers one request with the finances of a business in a single currency. It picks the accounts,
 * reads their booked movements once, and builds from these both the balances of today and a series
 * by month, whose sums become the totals. What is still unpaid to people comes from the payouts
 * instead and is narrowed to the same currency.
 */
import { differenceInCalendarMonths } from 'date-fns/differenceInCalendarMonths';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { FinancialAccountType, FinancialAccountUse } from '@/models/finance/FinancialAccount';
import { MovementKind } from '@/models/finance/FinancialMovement';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { ACCOUNTS, balanceOf, bookedIn, firstMonthOf, MOVEMENTS, movementsWhere } from './accounts';
import { openPeople } from './payouts';

const LATEST = 8;
const MOST_MONTHS = 24;

/** How the accounts of the business stand in one currency, and how they came there month by month. */
export const readSummary: Answer = async call => {
  const { records, owner, query } = call;
  const [from, to] = ['dateFrom', 'dateTo'].map(end => new Date(query.get(end) ?? Date.now()));
  const accounts = records.list(ACCOUNTS, owner).filter(({ use }) => use === FinancialAccountUse.BUSINESS);
  const currencies = [...new Set(accounts.map(({ currency }): string => currency))];
  // Without a currency in the query, that of the first business account decides; with no accounts
  // either it stays undefined, and the sums come to zero.
  const currency = query.get('currency')?.toLowerCase() ?? currencies[0];
  const own = accounts.filter(one => one.currency === currency);
  const booked = new Map(own.map(({ id }) => [id, bookedIn(records, owner, id)]));
  // Without a month it gives the balance that the response shows as current; with one, the balance
  // for that month of the series.
  const balances = (isCard: boolean, month?: { month: string; next: string }) =>
    own
      .filter(({ type }) => (type === FinancialAccountType.CREDIT_CARD) === isCard)
      .map(account => ({ account, balance: balanceOf(account, booked.get(account.id)!, month) }));
  const total = (list: { balance: number }[]) => round(sumOf(list, ({ balance }) => balance));

  const clock = clockOf(records, owner);
  // Both end months count: 15 January to 2 March gives 2 + 1 = 3. Reversed dates are raised to one
  // month below.
  const count = differenceInCalendarMonths(clock.shown(to), clock.shown(from)) + 1;
  const first = own.map(firstMonthOf).sort()[0];
  // Months before the earliest account are dropped, but the last one stays even without accounts,
  // because the query below reads months[0] and months.at(-1).
  const months = clock
    .months(Math.min(MOST_MONTHS, Math.max(1, count)), to)
    .filter(({ month }, at, all) => at === all.length - 1 || month >= first);
  const ids = new Set(own.map(({ id }) => id));
  // Transfers are left out, since moving money between accounts is neither income nor expense.
  const moved = records
    .fieldsOf(MOVEMENTS, owner, ['financialAccountId', 'transactionDate', 'direction', 'amount', 'type'], {
      where: { status: 'posted', transactionDate: { from: months[0].from, to: months.at(-1)!.next } },
      order: 'transactionDate',
    })
    .filter(([account, , , , type]) => ids.has(account) && type !== MovementKind.TRANSFER);
  const series = months.map(month => {
    const { month: key, from: begins, next } = month;
    // The end is exclusive, so a movement at the very start of a month counts in that month alone.
    const within = moved.filter(([, at]) => at >= begins && at < next);
    const sum = (wanted: string) =>
      round(sumOf(within, ([, , direction, amount]) => (direction === wanted ? amount : 0)));
    // Cash leaves out credit cards while income and expense include them, so a card purchase is an
    // expense here without lowering the cash.
    return { key, cash: total(balances(false, month)), income: sum('credit'), expense: sum('debit') };
  });
  const [income, expense] = (['income', 'expense'] as const).map(field => round(sumOf(series, one => one[field])));
  const cards = balances(true);
  // Card balances are negative while money is owed: -120 becomes a debt of 120, and a limit of 500
  // then leaves 380 available.
  const debt = -total(cards);
  const people = await openPeople(call, { from: from.toISOString(), to: to.toISOString() });
  const unpaid = (target: string) =>
    round(sumOf(people, one => (one.target === target && one.currency === currency ? one.remainder : 0)));
  return {
    companyCash: total(balances(false)),
    companyCardDebt: debt,
    availableCredit: round(sumOf(cards as { account: Row }[], ({ account }) => toAmount(account.creditLimit)) - debt),
    income,
    expense,
    net: round(income - expense),
    memberUnpaid: unpaid('member'),
    businessUnpaid: unpaid('business'),
    currencies,
    chartUnit: 'month',
    series,
    latest: ids.size ? movementsWhere(call, { financialAccountId: [...ids] }, { from: 0, limit: LATEST }) : [],
    accounts: own,
  };
};
