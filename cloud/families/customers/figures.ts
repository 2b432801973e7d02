import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { asEarned, earnedIn } from '@/models/payments/earned';
import { type Call, isKeptFromFigures } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import { EVER, type Period } from '../../rest/KeptDays';
import type { Records, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { debtsOf } from '../collections/credit';
import { findEarnings } from '../orders/earned';
import { transactionsOf } from '../orders/refresh';

const DAY_MS = 86_400_000;
/** Who was away for longer than that may not come back. */
const AT_RISK_DAYS = 60;
const RANKED = 10;
/** Of all who have bought, the tenth that has spent most. */
const BEST = 0.1;

const sum = (values: number[]) => round(values.reduce((total, value) => total + value, 0));

interface Sale {
  customerId: number | null;
  date: string;
  /** None for what she has paid by invoice without an order. */
  orders: 0 | 1;
  /** What was earned with it up to now. */
  amount: number;
}

/** Whoever buys a gift card has spent that; what is bought with it costs nobody anything more. */
const earnedWith = (records: Records, orderId: number) =>
  earnedIn(
    transactionsOf(records, orderId)
      .filter(({ historyRecoveredUnapplied }) => !historyRecoveredUnapplied)
      .map(asEarned),
  );

/** Every order that was not canceled, the first one first. */
const salesOf = ({ records, owner }: Call, where: Where): Sale[] =>
  records
    .fieldsOf('orders', owner, ['id', 'createdAt', 'requestCustomerId'], {
      where: { ...where, orderStatus: { not: ['canceled'] } },
      order: 'createdAt',
    })
    .map(([id, date, customerId]) => ({ customerId, date, orders: 1, amount: earnedWith(records, id) }));

/** What was earned with invoices, the first one first. */
const invoicesPaid = ({ records, owner }: Call, where: Where): Sale[] =>
  findEarnings(records, owner, where, null)
    .filter(({ invoiceId }) => invoiceId)
    .map(payment => ({
      ...{ customerId: payment.customerId, date: payment.createdAt, orders: 0 },
      amount: earnedIn([payment]),
    }));

const averageOf = (orders: number, paid: number) => (orders ? round(paid / orders) : 0);

/** What one customer has bought. */
export function summaryOf(call: Call, customer: Row) {
  const sales = salesOf(call, { requestCustomerId: customer.id });
  const bought = [...sales, ...invoicesPaid(call, { customerId: customer.id })];
  const totalSpent = sum(bought.map(({ amount }) => amount));
  const monthAgo = new Date(Date.now() - 30 * DAY_MS).toISOString();
  return {
    totalOrders: sales.length,
    totalSpent,
    // The three stand side by side, and people reckon.
    averageOrderValue: averageOf(sales.length, totalSpent),
    recentOrders: sum(bought.filter(({ date }) => date >= monthAgo).map(({ amount }) => amount)),
    firstOrderDate: sales[0]?.date ?? null,
    lastOrderDate: sales.at(-1)?.date ?? null,
    isReturning: sales.length > 1,
    reviewsCount: 0,
    ...debtsOf(call.records, call.owner, customer.id),
  };
}

interface Buyer {
  customerId: number;
  orders: number;
  amount: number;
  firstOrderDate: string;
  lastOrderDate: string;
}

/** Adds up the sales of each customer, the earlier ones first. */
function addSales(buyers: Map<number, Buyer>, sales: readonly Buyer[]) {
  for (const sale of sales) {
    const known = buyers.get(sale.customerId);
    const { orders, amount, firstOrderDate } = known ?? { orders: 0, amount: 0, firstOrderDate: sale.firstOrderDate };
    buyers.set(sale.customerId, {
      ...sale,
      orders: orders + sale.orders,
      amount: amount + sale.amount,
      firstOrderDate,
    });
  }
  return buyers;
}

/** Of each day who has bought, and what was earned with all of them. */
function buyersByDay(call: Call) {
  const { records, owner } = call;
  return records.eachDay('orders', [owner], 'buyers with invoices', EVER, (_, createdAt) => {
    const sales = salesOf(call, { createdAt });
    const paid = sales.filter(({ amount }) => amount > 0);
    const named = [...sales, ...invoicesPaid(call, { createdAt })].flatMap(({ customerId, date, ...sale }) =>
      customerId ? [{ customerId, ...sale, firstOrderDate: date, lastOrderDate: date }] : [],
    );
    return {
      buyers: [...addSales(new Map(), named).values()],
      paidOrders: paid.length,
      paid: sum(paid.map(({ amount }) => amount)),
    };
  });
}

/** How many months stand side by side, this one last. */
export const MONTHS = 6;

/** A month that has just begun is compared with as much of the one before; a longer one, with all of it. */
export function asFarAsNow(clock: Clock, lastMonth: { next: string }): string {
  const monthAgo = clock.shown();
  monthAgo.setMonth(monthAgo.getMonth() - 1);
  return [clock.momentOf(monthAgo), lastMonth.next].sort()[0];
}

/** By the day on which the money moved, as in every report: many book in one month and pay in the next. */
async function takenIn({ records, owner }: Call, period: Period) {
  const days = await records.eachDay('transactions', [owner], 'earned once', period, (one, createdAt) =>
    earnedIn(findEarnings(records, one, { createdAt }, null)),
  );
  return sum(days);
}
const until = (to: string) => new Date(Date.parse(to) - 1).toISOString();

/** Who buys, how much, and who stays away. Sales that name nobody count for the amounts alone. */
export async function insightsOf(call: Call) {
  const { records, owner, caller } = call;
  const now = new Date();
  /** When each became a customer. */
  const since = new Map<number, string>();
  await records.eachDay('customers', [owner], null, EVER, (_, createdAt) => {
    const people = records.fieldsOf('customers', owner, ['id', 'createdAt', 'default'], { where: { createdAt } });
    for (const [id, date, isDefault] of people) if (!isDefault) since.set(id, date);
  });

  const days = await buyersByDay(call);
  const buyers = new Map<number, Buyer>();
  for (const day of days)
    addSales(
      buyers,
      day.buyers.filter(({ customerId }) => since.has(customerId)),
    );
  // Some buy before they are written down.
  for (const { customerId, firstOrderDate } of buyers.values())
    if (firstOrderDate < since.get(customerId)!) since.set(customerId, firstOrderDate);

  const ranked = [...buyers.values()].sort((one, other) => other.amount - one.amount);
  const riskBefore = new Date(now.getTime() - AT_RISK_DAYS * DAY_MS).toISOString();
  // Whoever has only booked so far has bought nothing yet.
  const spending = ranked.filter(({ amount }) => round(amount) > 0);
  const best = new Set(spending.slice(0, Math.ceil(ranked.length * BEST)));
  const segmentOf = (buyer: Buyer) => {
    if (buyer.lastOrderDate < riskBefore) return 'at_risk';
    if (best.has(buyer)) return 'vip';
    return buyer.orders > 1 ? 'returning' : 'new';
  };
  const segments = new Map([
    ['new', since.size - buyers.size],
    ['returning', 0],
    ['vip', 0],
    ['at_risk', 0],
  ]);
  for (const buyer of ranked) segments.set(segmentOf(buyer), segments.get(segmentOf(buyer))! + 1);

  const dates = [...since.values()].sort();
  const countBefore = (moment: string) => {
    const at = dates.findIndex(date => date >= moment);
    return at < 0 ? dates.length : at;
  };
  const newBetween = (from: string, to: string) => countBefore(to) - countBefore(from);
  const clock = clockOf(records, owner);
  const months = clock.months(MONTHS);
  const [lastMonth, thisMonth] = months.slice(-2);
  const byThen = asFarAsNow(clock, lastMonth);
  const shown = (buyer: Buyer) => ({
    ...buyer,
    amount: round(buyer.amount),
    fullName: records.get('customers', buyer.customerId)?.fullName,
    segment: segmentOf(buyer),
  });
  return {
    kpi: {
      totalCustomers: since.size,
      newCustomersThisMonth: newBetween(thisMonth.from, thisMonth.next),
      newCustomersLastMonth: newBetween(lastMonth.from, byThen),
      returningRate: buyers.size ? round((100 * ranked.filter(({ orders }) => orders > 1).length) / buyers.size) : 0,
      ...(!isKeptFromFigures(records, caller, owner) && {
        averageOrderValue: averageOf(sum(days.map(day => day.paidOrders)), sum(days.map(day => day.paid))),
        totalRevenue: await takenIn(call, EVER),
        revenueThisMonth: await takenIn(call, { from: thisMonth.from, to: until(thisMonth.next) }),
        revenueLastMonth: await takenIn(call, { from: lastMonth.from, to: until(byThen) }),
      }),
    },
    segments: [...segments].map(([type, quantity]) => ({ type, count: quantity })),
    growth: months.map(({ month, from, next }) => ({
      month,
      newCustomers: newBetween(from, next),
      totalCustomers: countBefore(next),
    })),
    topCustomers: spending.slice(0, RANKED).map(shown),
    atRiskCustomers: ranked
      .filter(buyer => segmentOf(buyer) === 'at_risk')
      .slice(0, RANKED)
      .map(shown),
  };
}
