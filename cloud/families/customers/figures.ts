import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';

const DAY_MS = 86_400_000;
/** Who was away for longer than that may not come back. */
const AT_RISK_DAYS = 60;
const MONTHS = 6;
const RANKED = 10;
/** Of all who have bought, the tenth that has spent most. */
const BEST = 0.1;

const SOLD = { orderStatus: { not: ['canceled'] } };
const monthOf = (date: string) => date.slice(0, 7);
const sum = (values: number[]) => round(values.reduce((total, value) => total + value, 0));

/** What one customer has bought. */
export function summaryOf({ records, owner }: Call, customer: Row) {
  const where = { ...SOLD, requestCustomerId: customer.id };
  const sales = records.fieldsOf('orders', owner, ['createdAt', 'total'], { where, order: 'createdAt' });
  const spent = sum(sales.map(([, total]) => toAmount(total)));
  const monthAgo = new Date(Date.now() - 30 * DAY_MS).toISOString();
  return {
    totalOrders: sales.length,
    totalSpent: spent,
    averageOrderValue: sales.length ? round(spent / sales.length) : 0,
    recentOrders: sum(sales.filter(([date]) => date >= monthAgo).map(([, total]) => toAmount(total))),
    firstOrderDate: sales[0]?.[0] ?? null,
    lastOrderDate: sales.at(-1)?.[0] ?? null,
    isReturning: sales.length > 1,
    reviewsCount: 0,
  };
}

interface Buyer {
  customerId: number;
  orders: number;
  amount: number;
  firstOrderDate: string;
  lastOrderDate: string;
}

/** Who buys, how much, and who stays away. Sales that name nobody count for the amounts alone. */
export function insightsOf({ records, owner }: Call) {
  const names = new Map<number, string>();
  /** When each became a customer. */
  const months = new Map<number, string>();
  const now = new Date();
  const lastMonths = Array.from({ length: MONTHS }, (_, at) =>
    new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - MONTHS + 1 + at, 1)).toISOString().slice(0, 7),
  );
  for (const [id, name, createdAt, isDefault] of records.fieldsOf('customers', owner, [
    'id',
    'fullName',
    'createdAt',
    'default',
  ])) {
    if (isDefault) continue;
    names.set(id, name);
    months.set(id, monthOf(createdAt));
  }

  const buyers = new Map<number, Buyer>();
  const revenue = new Map<string, number>();
  let revenueOfAll = 0;
  let count = 0;
  const sales = records.fieldsOf('orders', owner, ['createdAt', 'total', 'requestCustomerId'], {
    where: SOLD,
    order: 'createdAt',
  });
  for (const [createdAt, total, customerId] of sales) {
    const amount = toAmount(total);
    const month = monthOf(createdAt);
    revenueOfAll += amount;
    count++;
    revenue.set(month, (revenue.get(month) ?? 0) + amount);
    if (!names.has(customerId)) continue;
    const buyer = buyers.get(customerId) ?? {
      customerId,
      orders: 0,
      amount: 0,
      firstOrderDate: createdAt,
      lastOrderDate: createdAt,
    };
    buyers.set(customerId, {
      ...buyer,
      orders: buyer.orders + 1,
      amount: buyer.amount + amount,
      lastOrderDate: createdAt,
    });
    // Some buy before they are written down.
    if (month < months.get(customerId)!) months.set(customerId, month);
  }

  const ranked = [...buyers.values()].sort((one, other) => other.amount - one.amount);
  const riskBefore = new Date(now.getTime() - AT_RISK_DAYS * DAY_MS).toISOString();
  const best = new Set(ranked.slice(0, Math.ceil(ranked.length * BEST)));
  const segmentOf = (buyer: Buyer) => {
    if (buyer.lastOrderDate < riskBefore) return 'at_risk';
    if (best.has(buyer)) return 'vip';
    return buyer.orders > 1 ? 'returning' : 'new';
  };
  const segments = new Map([
    ['new', names.size - buyers.size],
    ['returning', 0],
    ['vip', 0],
    ['at_risk', 0],
  ]);
  for (const buyer of ranked) segments.set(segmentOf(buyer), segments.get(segmentOf(buyer))! + 1);

  const newIn = (month: string) => [...months.values()].filter(one => one === month).length;
  const [lastMonth, thisMonth] = lastMonths.slice(-2);
  const shown = (buyer: Buyer) => ({
    ...buyer,
    amount: round(buyer.amount),
    fullName: names.get(buyer.customerId),
    segment: segmentOf(buyer),
  });
  return {
    kpi: {
      totalCustomers: names.size,
      newCustomersThisMonth: newIn(thisMonth),
      newCustomersLastMonth: newIn(lastMonth),
      returningRate: buyers.size ? round((100 * ranked.filter(({ orders }) => orders > 1).length) / buyers.size) : 0,
      averageOrderValue: count ? round(revenueOfAll / count) : 0,
      totalRevenue: round(revenueOfAll),
      revenueThisMonth: round(revenue.get(thisMonth) ?? 0),
      revenueLastMonth: round(revenue.get(lastMonth) ?? 0),
    },
    segments: [...segments].map(([type, quantity]) => ({ type, count: quantity })),
    growth: lastMonths.map(month => ({
      month,
      newCustomers: newIn(month),
      totalCustomers: [...months.values()].filter(one => one <= month).length,
    })),
    topCustomers: ranked.slice(0, RANKED).map(shown),
    atRiskCustomers: ranked
      .filter(buyer => segmentOf(buyer) === 'at_risk')
      .slice(0, RANKED)
      .map(shown),
  };
}
