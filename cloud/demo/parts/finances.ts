/*
 * Builds the bank side of a shop from records that already exist: shares of sales and expenses
 * with their payments. It first measures an ordinary month, and from it sets opening balances,
 * wages and savings. Then it books the bills, the monthly wages and transfers, the payouts to
 * staff, and last the shop's own payouts. What would fall after the present moment is left out, so
 * the current month stays unfinished.
 */
import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { book, openAccount, transfer } from '../../families/finance/accounts';
import { settle } from '../../families/finance/payouts';
import { type Share, sharesOfDay } from '../../families/finance/shares';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Shop } from '../Shop';

const MONTHS = 6;
const DAYS_TO_BANK = 3;
const DAY_MS = 24 * 60 * 60 * 1000;

/** What wages and bills take of an ordinary month's sales; the least of it that is for wages. */
const SPENT = 0.78;
const LEAST_WAGES = 0.1;
/** Some months need more hands. */
const UNEVEN = [0.92, 1.24, 0.86, 0.95, 1.18, 0.9];

/** Six months of accounts: the sales of each month arrive there, the team gets its shares, and bills are paid. */
export function createFinances(records: Records, owner: OwnerPath, { currency, country }: Shop) {
  const call = { records, owner };
  const months = clockOf(records, owner).months(MONTHS);
  const isSpanish = country !== 'us';
  const openingDate = months[0].from;
  const account = (name: string, type: string, openingBalance: number, creditLimit?: number) =>
    openAccount(call, { name, type, use: 'business', currency, openingBalance, openingDate, creditLimit });

  // One list of shares for each month, gathered day by day and ending today in the current month.
  // A day ends a millisecond before the next begins, so no moment belongs to two days. Shares of
  // zero or less are dropped, as there is nothing to pay out.
  const sales = months.map(({ from, next }) => {
    const shares: Share[] = [];
    for (let day = new Date(from); day < new Date(next) && day < new Date(); day = startOfDay(day, 1))
      shares.push(
        ...sharesOfDay(records, owner, {
          from: day.toISOString(),
          to: new Date(+startOfDay(day, 1) - 1).toISOString(),
        }),
      );
    return shares.filter(({ amount }) => amount > 0);
  });
  // The last month is still running and would pull the average down, so five months are counted:
  // sales of 60,000 make 12,000. Those months need sales, since billed is divided by this figure.
  const usual = sumOf(sales.slice(0, -1).flat(), ({ amount }) => amount) / (MONTHS - 1);
  const bills = records.list('expenses', owner).flatMap(one => one.transactions as Row[]);
  // Only payments count, so an open bill weighs nothing here.
  const recent = bills.filter(one => new Date(one.paymentDate ?? one.createdAt).toISOString() >= openingDate);
  const billed = sumOf(recent, one => one.amount) / MONTHS / usual;
  // With 36,000 paid over six months and 12,000 as usual, billed is 0.5 and wages get 0.28. At
  // 0.75 only 0.03 would remain, so the least of 0.1 applies.
  const wages = Math.max(LEAST_WAGES, SPENT - billed);
  // A part of a usual month, rounded to tens: half of 12,345 is 6,170.
  const whole = (part: number) => Math.round((usual * part) / 10) * 10;
  const names = isSpanish
    ? ['Cuenta del negocio', 'Ahorros', 'Tarjeta del negocio']
    : ['Business Checking', 'Rainy Day Savings', 'Company Card'];
  // Normally 1.4 months of sales. If bills and wages exceed the sales, six months of the gap are
  // added: at 1.1 together, the account opens with 2 months.
  const checking = account(names[0], 'checking', whole(1.4 + MONTHS * Math.max(0, billed + wages - 1)));
  const savings = account(names[1], 'savings', whole(0.5));
  const card = account(names[2], 'credit_card', whole(0.03), whole(0.6));

  // Keyed by payment type. A payment of another type, or from before the opening date, stays
  // unchanged and is not booked.
  const accounts: Record<string, Row> = { 'bank-transfer': checking, card };
  for (const expense of records.list('expenses', owner)) {
    const payments = (expense.transactions as Row[]).map(payment => {
      const account = accounts[payment.paymentType];
      const transactionDate = new Date(payment.paymentDate ?? payment.createdAt).toISOString();
      if (!account || transactionDate < openingDate) return payment;
      const description = records.get('suppliers', expense.supplierId)?.name;
      const what = { expenseId: expense.id, amount: payment.amount, type: 'expense', direction: 'debit' };
      book(call, account, { ...what, description, transactionDate });
      return { ...payment, financialAccountId: account.id };
    });
    records.update(expense, { transactions: payments });
  }

  const settleAll = (userId: number | null, shares: Share[], paidAt: Date) => {
    const lines = shares.map(({ id, amount }) => ({ id, amount }));
    settle(call, { userId, lines, account: checking, paidAt: paidAt.toISOString() });
  };
  for (const [at, { from }] of months.entries()) {
    // Days are counted from the start of the month and may run past its end: day 30 of a February
    // with 28 days is 2 March. The five minutes per month keep the times apart.
    const on = (day: number) => {
      const date = startOfDay(new Date(from), day - 1);
      date.setHours(9, 5 * at);
      return date;
    };
    // The uneven factors average about 1, so the year's level holds: 12,000 at 0.28 gives 3,360,
    // and 4,166.40 in the second month.
    const pay = (description: string, day: number, part: number) => {
      const transactionDate = on(day).toISOString();
      const amount = round(usual * part * UNEVEN[at % UNEVEN.length]);
      if (on(day) < new Date() && amount > 0)
        book(call, checking, { description, type: 'expense', direction: 'debit', amount, transactionDate });
    };
    pay(isSpanish ? 'Nóminas' : 'Wages', 28, wages);
    if (on(20) < new Date())
      transfer(call, checking, savings, { amount: whole(0.02), transactionDate: on(20).toISOString() });
    // Whoever works there is paid for a month when it is over.
    if (at === MONTHS - 1) continue;
    // Shares without a user turn into an empty list and vanish; the set leaves each person once,
    // for one payout a month.
    for (const userId of new Set(sales[at].flatMap(share => share.userId ?? [])))
      settleAll(
        userId,
        sales[at].filter(share => share.userId === userId),
        on(30),
      );
  }
  // The sales of three days come to the bank together, on the morning after.
  const own = sales.flat().filter(({ userId }) => !userId);
  const first = +new Date(months[0].from);
  // Counts blocks of three days from the start of the first month: days 0 to 2 are turn 0, day 7
  // is turn 2. Blocks run on across month ends, and one whose arrival is still ahead is not
  // settled.
  const turnOf = ({ earnedAt }: Share) => Math.floor((Date.parse(earnedAt) - first) / (DAYS_TO_BANK * DAY_MS));
  for (const turn of new Set(own.map(turnOf))) {
    const arrivesAt = startOfDay(new Date(first), (turn + 1) * DAYS_TO_BANK + 1);
    arrivesAt.setHours(8, 30);
    if (arrivesAt < new Date())
      settleAll(
        null,
        own.filter(share => turnOf(share) === turn),
        arrivesAt,
      );
  }
}
