import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { book, lastMonths, openAccount, transfer } from '../../families/finance/accounts';
import { settle } from '../../families/finance/payouts';
import { type Share, sharesOfDay } from '../../families/finance/shares';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';

const MONTHS = 6;
const DAYS_TO_BANK = 3;
const DAY_MS = 24 * 60 * 60 * 1000;

/** What a month costs, by the day on which it is paid, as a part of an ordinary month's sales. */
const COSTS: Record<'en' | 'es', [name: string, day: number, part: number][]> = {
  en: [
    ['Rent', 1, 0.16],
    ['Wages', 28, 0.31],
    ['Suppliers', 9, 0.11],
    ['Suppliers', 23, 0.1],
    ['Power and water', 12, 0.04],
    ['Insurance', 17, 0.02],
  ],
  es: [
    ['Alquiler', 1, 0.16],
    ['Nóminas', 28, 0.31],
    ['Proveedores', 9, 0.11],
    ['Proveedores', 23, 0.1],
    ['Luz y agua', 12, 0.04],
    ['Seguro', 17, 0.02],
  ],
};
/** Some months cost more: a new machine, a repair. */
const UNEVEN = [0.92, 1.24, 0.86, 0.95, 1.18, 0.9];

/** Six months of accounts: the sales of each month arrive there, the team gets its shares, and bills are paid. */
export function createFinances(records: Records, owner: OwnerPath, { currency, country }: Shop) {
  const call = { records, owner };
  const months = lastMonths(MONTHS);
  const isSpanish = country !== 'us';
  const openingDate = months[0].from;
  const account = (name: string, type: string, openingBalance: number, creditLimit?: number) =>
    openAccount(call, { name, type, use: 'business', currency, openingBalance, openingDate, creditLimit });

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
  const usual = sumOf(sales.slice(0, -1).flat(), ({ amount }) => amount) / (MONTHS - 1);
  const whole = (part: number) => Math.round((usual * part) / 10) * 10;
  const names = isSpanish
    ? ['Cuenta del negocio', 'Ahorros', 'Tarjeta del negocio']
    : ['Business Checking', 'Rainy Day Savings', 'Company Card'];
  const checking = account(names[0], 'checking', whole(1.4));
  const savings = account(names[1], 'savings', whole(0.5));
  const card = account(names[2], 'credit_card', whole(0.03), whole(0.6));

  const settleAll = (userId: number | null, shares: Share[], paidAt: Date) => {
    const lines = shares.map(({ id, amount }) => ({ id, amount }));
    settle(call, { userId, lines, account: checking, paidAt: paidAt.toISOString() });
  };
  for (const [at, { from }] of months.entries()) {
    const on = (day: number) => {
      const date = startOfDay(new Date(from), day - 1);
      date.setHours(9, 5 * at);
      return date;
    };
    const pay = (description: string, day: number, part: number, by = checking) => {
      const transactionDate = on(day).toISOString();
      const amount = round(usual * part * UNEVEN[at % UNEVEN.length]);
      if (on(day) < new Date() && amount > 0)
        book(call, by, { description, type: 'expense', direction: 'debit', amount, transactionDate });
    };
    for (const cost of COSTS[isSpanish ? 'es' : 'en']) pay(...cost);
    pay(isSpanish ? 'Publicidad' : 'Advertising', 6, 0.015, card);
    if (on(20) < new Date())
      transfer(call, checking, savings, { amount: whole(0.02), transactionDate: on(20).toISOString() });
    // Whoever works there is paid for a month when it is over.
    if (at === MONTHS - 1) continue;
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
