/*
 * Answers what staff see on home, in two forms. `readDashboard` gives counts, the open batch and
 * sales by the hour, and reads single fields where it can; `readHome` gives the orders and
 * appointments themselves. Both take the day from the clock of the business and its orders from
 * `ordersOf`, which then feed the statuses and the washes. Money goes another way: payments are
 * found first, shared out among people if only one person's are wanted, and then gathered into
 * hours.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { ExtraOrderStatus, OrderPaymentStatus, OrderStatus } from '@/models/orders/Order';
import { Service, ServiceStatus } from '@/models/orders/Service';
import { MONEY_IN } from '@/models/payments/earned';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { isClockLate } from '../clock';
import { type Call, findsEntry, hasRight, visible } from '../rest/call';
import { clockOf } from '../rest/clocks';
import type { Family } from '../rest/family';
import type { Period } from '../rest/KeptDays';
import type { Row } from '../rest/records';
import type { Where } from '../rest/search';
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

/**
 * A `Map` keeps the order of insertion, so the statuses come in the order in which the rows first
 * show them. A status that no row has is left out, not given as 0.
 */
function countBy<T>(rows: T[], statusOf: (row: T) => string) {
  const quantities = new Map<string, number>();
  for (const status of rows.map(statusOf)) quantities.set(status, (quantities.get(status) ?? 0) + 1);
  return { total: rows.length, types: [...quantities].map(([status, quantity]) => ({ status, quantity })) };
}

/** What is counted of an order. */
interface Counted {
  id: number;
  orderStatus: string;
  paymentStatus: string;
}

const OWED: unknown[] = [OrderPaymentStatus.PENDING, OrderPaymentStatus.PARTIAL];
/**
 * As lists say it: a finished order waits for its payment while some of the money is missing, and one of appointments is
 * scheduled until the first begins.
 */
function orderStatusesOf({ records, owner }: Call, orders: Counted[]) {
  // Reads the visits of all the orders at once and returns a function that looks up each order, so
  // that counting does not query the visits per order.
  const visits = records.fieldsOf('services', owner, ['orderId', 'status'], {
    where: { orderId: orders.map(({ id }) => id) },
  });
  const booked = new Set(visits.map(([orderId]) => orderId));
  // One visit with any other status is enough to drop the order: with one `scheduled` and one
  // `accepted` it stays in progress.
  for (const [orderId, status] of visits) if (status !== ServiceStatus.SCHEDULED) booked.delete(orderId);
  return ({ id, orderStatus, paymentStatus }: Counted) => {
    const isScheduled = orderStatus === OrderStatus.IN_PROGRESS && booked.has(id);
    // The whole order is read only for the few that got this far. One that also has products is
    // under way already and keeps its own status.
    if (isScheduled && !records.get('orders', id)?.products?.length) return ExtraOrderStatus.SCHEDULED;
    const isOwed = orderStatus === OrderStatus.COMPLETED && OWED.includes(paymentStatus);
    return isOwed ? ExtraOrderStatus.PENDING_PAYMENT : orderStatus;
  };
}

// Sales by the hour ----------------------------------------------------------------------------------------------------

interface Hour {
  date: string;
  hourFrom: number;
  /**
   * Runs to 24 for the last hour of a day, not back to 0.
   */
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
    // Relies on `createdAt` being an ISO string: '2024-05-10T12:00:00.000Z' gives the key
    // '2024-05-10T12', from which come the date and the hour 12.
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
    // Whatever is neither money in nor a void counts as a refund, partial refunds among them.
    const sum = MONEY_IN.includes(type) ? 'salesAmount' : type === 'void' ? 'voidAmount' : 'refundAmount';
    hour[sum] = round(hour[sum] + toAmount(amount));
    // Only money that came in is split by the way of paying. What goes back does not lower
    // `sales`, so 30 taken by card with 10 voided stays 30 beside a `voidAmount` of 10.
    for (const tender of sum === 'salesAmount' ? tenders : []) {
      const way = wayOf(tender);
      const known = hour.sales.find(sale => isSameWay(sale, way));
      if (known) known.amount = round(known.amount + toAmount(tender.amount));
      else hour.sales.push({ ...way, amount: toAmount(tender.amount) });
    }
  }
  // Hours come in the order of their first payment, and those without any are left out.
  return [...hours.values()];
}

/** Managers may look at one colleague's sales; everybody else sees her own. */
function salesOf(call: Call, since: string): Row[] {
  const { records, owner, query, caller } = call;
  // A missing, zero or unreadable id becomes null, which means everybody.
  const focused = Number(query.get('chartFocusUserId')) || null;
  // For anybody without the right the focus is ignored, not refused. So `whose` is null only for
  // managers, and only they get the payments undivided.
  const whose = hasRight(records, caller, owner) ? focused : caller.user.id;
  const moved = findEarnings(records, owner, { createdAt: { from: since } }, null);
  if (!whose) return moved;
  // An order may be the work of several people, so each gets her part of a payment and not all of
  // it.
  return broughtIn(records, owner, moved).flatMap(({ userId, part }) => (userId === whose ? part : []));
}

function batchOf({ records, owner, query }: Call) {
  const terminalId = Number(query.get('terminalId'));
  // An id of 0 or NaN ends the chain before any lookup, and a terminal must belong to this owner
  // before its batch is read.
  const batch = terminalId && records.getOwn(owner, 'terminals', terminalId) && openBatchOf(records, owner, terminalId);
  if (!batch) return null;
  // Found by batch and not by day, so a batch left open overnight still shows yesterday's hours.
  return { ...batch, transactionsChartData: hoursOf(findMoved(records, owner, { batchId: batch.id }, null)) };
}

// Home -----------------------------------------------------------------------------------------------------------------

/** Washes that were sold by themselves, and those for which a membership was used: members may pay for more. */
function washesOf({ records, owner }: Call, orders: Counted[]) {
  // The set of ids saves reading the item behind each line of each order.
  const washes = new Set(records.list('items', owner, { isWash: 1 }).map(({ id }) => id));
  const counts = { itemWashOrdersCount: 0, subscriptionWashOrdersCount: 0 };
  // Most shops wash no cars, and home is opened all day.
  if (!washes.size) return counts;
  const isWash = ({ itemId }: Record<string, any>) => washes.has(itemId);
  for (const { id } of orders.filter(({ orderStatus }) => SELLING.includes(orderStatus))) {
    const order = records.get('orders', id)!;
    const sold = countUnits(soldLines(records, order).filter(({ line }) => isWash(line)));
    // Uses beyond what was sold are cut off, or the washes sold by themselves could turn negative.
    // Two sold with one use give one of each.
    const covered = Math.min(sold, countUnits((order.membershipUses ?? []).filter(isWash)));
    counts.subscriptionWashOrdersCount += covered;
    counts.itemWashOrdersCount += sold - covered;
  }
  return counts;
}

function catalogOf({ records, owner }: Call) {
  // An item that says nothing about place counts as local, while on site has to be allowed
  // expressly. One that allows both is counted in both.
  const services = records.list('items', owner, { type: 'service' });
  return {
    categoriesCount: records.count('item-categories', owner),
    localItemsCount: services.filter(item => item.allowedServiceTypeLocal !== false).length,
    onsiteItemsCount: services.filter(item => item.allowedServiceTypeOnSite === true).length,
    productItemsCount: records.count('items', owner, { where: { type: { not: ['service'] } } }),
  };
}

/**
 * What is counted of the orders of a day, the first first: those of its appointments, and what else was made on it. Home
 * asks after every sale, and an index holds all of this.
 */
function ordersOf(call: Call, today: Period): Counted[] {
  const { records, owner } = call;
  // Both lists of orders go through this, so what the caller may see limits them alike.
  const read = (limits: Where) =>
    records
      .fieldsOf('orders', owner, ['id', 'orderStatus', 'paymentStatus'], {
        where: { ...limits, ...visible(call, 'orders') },
        order: 'createdAt',
      })
      .map(([id, orderStatus, paymentStatus]): Counted => ({ id, orderStatus, paymentStatus }));
  const made = read({ createdAt: today });
  // Taken from the whole team's visits; the caller's limits come in when the orders themselves are
  // read.
  const coming = records.fieldsOf('services', owner, ['orderId'], { where: { reservationDate: today } }).flat();
  const visits = records.fieldsOf('services', owner, ['orderId', 'reservationDate'], {
    where: { orderId: made.map(({ id }) => id) },
  });
  // Also holds orders made today whose visit is on another day. Such an order is dropped from
  // `made` and, not being in `coming`, is counted on the day of its visit. A visit without a date
  // does not count, so its order stays on the day it was made.
  const booked = new Set([...coming, ...visits.filter(([, date]) => date).map(([id]) => id)]);
  return [...read({ id: coming }), ...made.filter(({ id }) => !booked.has(id))];
}

/** Limits the appointments of a day to those that the caller may see. */
const servicesOn = (call: Call, today: Period) => ({
  where: { reservationDate: today, ...visible(call, 'services') },
  order: 'reservationDate',
});

/** Whoever did not come is told apart from whoever called it off. */
const shownStatusOf = (service: Row) => new Service().deserialize(service).getShownStatus()!;

/** The day at a glance. */
const readDashboard: Answer = call => {
  const { records, owner, caller } = call;
  const finds = (entry: Permission) => findsEntry(records, caller, owner, entry);
  const today = clockOf(records, owner).days();
  const orders = ordersOf(call, today);
  // Two fields are enough for most statuses. Only a canceled visit is read whole, since its record
  // tells whether the customer stayed away.
  const services = records.fieldsOf('services', owner, ['id', 'status'], servicesOn(call, today));
  const photos = { access: 'public', createdAt: { from: today.from } };
  return {
    catalog: catalogOf(call),
    today: todayOf(records, owner, caller.user.id),
    orderCounts: countBy(orders, orderStatusesOf(call, orders)),
    serviceCounts: countBy(services, ([id, status]) =>
      status === ServiceStatus.CANCELED ? shownStatusOf(records.get('services', id)!) : status,
    ),
    requeriments: [],
    isClockLate: isClockLate(records, owner),
    washes: washesOf(call, orders),
    todayWallResources: records.find('service-resources', owner, { where: photos, order: '-createdAt', limit: 24 }),
    batch: finds(Permission.LAUNCHER_BATCHES) ? batchOf(call) : null,
    transactionsChartData: finds(Permission.LAUNCHER_TRANSACTIONS_TENDER) ? hoursOf(salesOf(call, today.from)) : [],
  };
};

/** The day with all its orders and appointments. */
const readHome: Answer = call => {
  const { records, owner, caller } = call;
  const today = clockOf(records, owner).days();
  const orders = ordersOf(call, today);
  // The same limits and order as on the dashboard, but whole rows, because each one is composed
  // for the answer.
  const services = records.find('services', owner, servicesOn(call, today));
  return {
    catalog: catalogOf(call),
    today: todayOf(records, owner, caller.user.id),
    counts: countBy(services, shownStatusOf),
    requeriments: [],
    washes: washesOf(call, orders),
    orders: orders.map(({ id }) => records.get('orders', id)!).map(orderComposer(records, owner)),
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
