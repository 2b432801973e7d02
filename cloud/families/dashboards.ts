import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { ExtraOrderStatus, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import { ServiceStatus } from '@/models/orders/Service';
import { MONEY_IN } from '@/models/payments/earned';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { isClockLate } from '../clock';
import { type Call, findsEntry, hasRight, visible } from '../rest/call';
import { clockOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { type Answer, byStaff } from '../rest/who';
import { earningsRules } from './dashboards/earnings';
import { todayOf } from './dashboards/openingHours';
import { operationsRules } from './dashboards/operations';
import { publicCalendarRules } from './dashboards/publicCalendar';
import { openBatchOf } from './orders/batches';
import { broughtIn } from './orders/brought';
import { findEarnings, findMoved, isSameWay, wayOf } from './orders/earned';
import { countUnits, SELLING, soldLines } from './orders/sold';
import { orderComposer, serviceComposer } from './orders/view';

type Fields = Record<string, any>;

function countBy(rows: Row[], statusOf: (row: Row) => string) {
  const quantities = new Map<string, number>();
  for (const row of rows) quantities.set(statusOf(row), (quantities.get(statusOf(row)) ?? 0) + 1);
  return { total: rows.length, types: [...quantities].map(([status, quantity]) => ({ status, quantity })) };
}

const OWED: unknown[] = [OrderPaymentStatus.PENDING, OrderPaymentStatus.PARTIAL];
/**
 * As lists say it: a finished order waits for its payment while some of the money is missing, and one of appointments is
 * scheduled until the first begins.
 */
function orderStatusesOf({ records, owner }: Call, orders: Row[]) {
  const visits = records.fieldsOf('services', owner, ['orderId', 'status'], {
    where: { orderId: orders.filter(({ products }) => !products?.length).map(({ id }) => id) },
  });
  const booked = new Set(visits.map(([orderId]) => orderId));
  for (const [orderId, status] of visits) if (status !== ServiceStatus.SCHEDULED) booked.delete(orderId);
  return ({ id, orderStatus, paymentStatus }: Row) => {
    if (orderStatus === OrderStatus.IN_PROGRESS && booked.has(id)) return ExtraOrderStatus.SCHEDULED;
    const isOwed = orderStatus === OrderStatus.COMPLETED && OWED.includes(paymentStatus);
    return isOwed ? ExtraOrderStatus.PENDING_PAYMENT : orderStatus;
  };
}
const statusOf = ({ status }: Row) => status;

// Sales by the hour ----------------------------------------------------------------------------------------------------

interface Hour {
  date: string;
  hourFrom: number;
  hourTo: number;
  sales: Fields[];
  salesAmount: number;
  voidAmount: number;
  refundAmount: number;
}

/** What came in, by the way of paying, beside what went back in that hour. The hours are universal time. */
function hoursOf(transactions: Row[]): Hour[] {
  const hours = new Map<string, Hour>();
  for (const { createdAt, type, amount, tenders } of transactions) {
    const key = createdAt.slice(0, 13);
    const hourFrom = Number(key.slice(11));
    const nothing = { salesAmount: 0, voidAmount: 0, refundAmount: 0 };
    const hour: Hour = hours.get(key) ?? {
      date: key.slice(0, 10),
      hourFrom,
      hourTo: hourFrom + 1,
      sales: [],
      ...nothing,
    };
    hours.set(key, hour);
    const sum = MONEY_IN.includes(type) ? 'salesAmount' : type === 'void' ? 'voidAmount' : 'refundAmount';
    hour[sum] = round(hour[sum] + toAmount(amount));
    for (const tender of sum === 'salesAmount' ? tenders : []) {
      const way = wayOf(tender);
      const known = hour.sales.find(sale => isSameWay(sale, way));
      if (known) known.amount = round(known.amount + toAmount(tender.amount));
      else hour.sales.push({ ...way, amount: toAmount(tender.amount) });
    }
  }
  return [...hours.values()];
}

/** Managers may look at one colleague's sales; everybody else sees her own. */
function salesOf(call: Call, since: string): Row[] {
  const { records, owner, query, caller } = call;
  const focused = Number(query.get('chartFocusUserId')) || null;
  const whose = hasRight(records, caller, owner) ? focused : caller.user.id;
  const moved = findEarnings(records, owner, { createdAt: { from: since } }, null);
  if (!whose) return moved;
  return broughtIn(records, owner, moved).flatMap(({ userId, part }) => (userId === whose ? part : []));
}

function batchOf({ records, owner, query }: Call) {
  const terminalId = Number(query.get('terminalId'));
  const batch = terminalId && records.getOwn(owner, 'terminals', terminalId) && openBatchOf(records, owner, terminalId);
  if (!batch) return null;
  return { ...batch, transactionsChartData: hoursOf(findMoved(records, owner, { batchId: batch.id }, null)) };
}

// Home -----------------------------------------------------------------------------------------------------------------

/** Washes that were sold by themselves, and those for which a membership was used: members may pay for more. */
function washesOf({ records, owner }: Call, orders: Row[]) {
  const washes = new Set(records.list('items', owner, { isWash: 1 }).map(({ id }) => id));
  const counts = { itemWashOrdersCount: 0, subscriptionWashOrdersCount: 0 };
  // Most shops wash no cars, and home is opened all day.
  if (!washes.size) return counts;
  const isWash = ({ itemId }: Record<string, any>) => washes.has(itemId);
  for (const order of orders.filter(({ orderStatus }) => SELLING.includes(orderStatus))) {
    const sold = countUnits(soldLines(records, order).filter(({ line }) => isWash(line)));
    const covered = Math.min(sold, countUnits((order.membershipUses ?? []).filter(isWash)));
    counts.subscriptionWashOrdersCount += covered;
    counts.itemWashOrdersCount += sold - covered;
  }
  return counts;
}

function catalogOf({ records, owner }: Call) {
  const services = records.list('items', owner, { type: 'service' });
  return {
    categoriesCount: records.count('item-categories', owner),
    localItemsCount: services.filter(item => item.allowedServiceTypeLocal !== false).length,
    onsiteItemsCount: services.filter(item => item.allowedServiceTypeOnSite === true).length,
    productItemsCount: records.count('items', owner, { where: { type: { not: ['service'] } } }),
  };
}

/** Of each order the day for which it is: that of its appointments, else the one on which somebody made it. */
function ordersOf({ records, owner }: Call, today: { from: string; to: string }): number[] {
  const made = records.fieldsOf('orders', owner, ['id'], { where: { createdAt: today } }).flat();
  const visits = records.fieldsOf('services', owner, ['orderId', 'reservationDate'], { where: { orderId: made } });
  const others = new Set(visits.filter(([, date]) => date && (date < today.from || date > today.to)).map(([id]) => id));
  const coming = records.fieldsOf('services', owner, ['orderId'], { where: { reservationDate: today } }).flat();
  return [...made.filter(id => !others.has(id)), ...coming];
}

/** What the caller may see of today's work. */
function workOfToday(call: Call) {
  const { records, owner } = call;
  const today = clockOf(records, owner).days();
  const orders = records.find('orders', owner, {
    where: { id: ordersOf(call, today), ...visible(call, 'orders') },
    order: 'createdAt',
  });
  const services = records.find('services', owner, {
    where: { reservationDate: today, ...visible(call, 'services') },
    order: 'reservationDate',
  });
  return { since: today.from, orders, services };
}

/** The day at a glance. */
const readDashboard: Answer = call => {
  const { records, owner, caller } = call;
  const finds = (entry: Permission) => findsEntry(records, caller, owner, entry);
  const { since, orders, services } = workOfToday(call);
  const photos = { access: 'public', createdAt: { from: since } };
  return {
    catalog: catalogOf(call),
    today: todayOf(records, owner, caller.user.id),
    orderCounts: countBy(orders, orderStatusesOf(call, orders)),
    serviceCounts: countBy(services, statusOf),
    requeriments: [],
    isClockLate: isClockLate(records, owner),
    washes: washesOf(call, orders),
    todayWallResources: records.find('service-resources', owner, { where: photos, order: '-createdAt', limit: 24 }),
    batch: finds(Permission.LAUNCHER_BATCHES) ? batchOf(call) : null,
    transactionsChartData: finds(Permission.LAUNCHER_TRANSACTIONS_TENDER) ? hoursOf(salesOf(call, since)) : [],
  };
};

/** The day with all its orders and appointments. */
const readHome: Answer = call => {
  const { records, owner, caller } = call;
  const { orders, services } = workOfToday(call);
  return {
    catalog: catalogOf(call),
    today: todayOf(records, owner, caller.user.id),
    counts: countBy(services, statusOf),
    requeriments: [],
    washes: washesOf(call, orders),
    orders: orders.map(orderComposer(records, owner)),
    services: services.map(serviceComposer(records, owner)),
  };
};

/** What a home shows at a glance, and what came of the work. */
export const dashboards: Family = {
  rules: {
    'GET USER_BUSINESS_HOME_DASHBOARD': byStaff(readDashboard),
    'GET USER_HOME_DASHBOARD': byStaff(readDashboard),
    'GET USER_BUSINESS_HOME_PROFESSIONAL': byStaff(readHome),
    'GET USER_HOME_PROFESSIONAL': byStaff(readHome),
    'GET USER_BUSINESS_HOME_SALES': byStaff(readHome),
    'GET USER_HOME_SALES': byStaff(readHome),
    ...earningsRules,
    ...operationsRules,
    ...publicCalendarRules,
  },
};
