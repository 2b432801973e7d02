import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { asQuantity, sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { publicPerson } from '../../identity/people';
import { type Call, manages, withinRights } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { OwnerPath, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { PURCHASES } from '../orders/refresh';
import { transactionView } from '../orders/view';
import { type Period, periodOf, segmentOf, startsOnMonday } from './periods';

type Fields = Record<string, any>;

const MONTHS = 6;
const WHOLE_LIST = 100;

// Whose ----------------------------------------------------------------------------------------------------------------

const EARNS = 'collectorUserId|transfers[].userId';

/**
 * A person's own, in all her accounts or the one she has chosen; of a business all of it, or what the caller may see and
 * has asked for.
 */
function limitsOf(call: Call): { owners: OwnerPath[]; where: Where } {
  const { owner, caller, query } = call;
  if (owner.startsWith('users/')) {
    const chosen = Number(query.get('currentBusinessId'));
    const owners = call.access.accounts().filter(one => !chosen || one === `businesses/${chosen}`);
    return { owners, where: { [EARNS]: caller.user.id } };
  }
  const [professional, place] = ['professionalUserId', 'revenueCenterId'].map(name => Number(query.get(name)));
  const where = {
    ...(professional > 0 && { [EARNS]: professional }),
    ...(place > 0 && { revenueCenterId: place }),
    ...withinRights(call, EARNS),
  };
  return { owners: [owner], where };
}

/** Payments that still count. */
export function salesIn(call: Call, createdAt: Period): Row[] {
  const { owners, where } = limitsOf(call);
  return call.records.find('transactions', owners, {
    where: { ...PURCHASES, ...where, createdAt },
    order: 'createdAt',
  });
}

/** Of each payment since the first, when it was and how much. */
function amountsOf(call: Call): { createdAt: string; amount: number }[] {
  const { owners, where } = limitsOf(call);
  const search = { where: { ...PURCHASES, ...where }, order: 'createdAt' };
  return owners
    .flatMap(owner => call.records.fieldsOf('transactions', owner, ['createdAt', 'amount'], search))
    .map(([createdAt, amount]) => ({ createdAt, amount }));
}

/**
 * What payments gave to members of the team, or to the business where nobody is named. Of one that went back whole, the
 * customer has the tip again.
 */
const transfersOf = (sales: readonly Row[]) =>
  sales
    .filter(({ state }) => state !== 'refunded')
    .flatMap(({ id, orderId, currency, businessId, createdAt, transfers }) =>
      (transfers as Fields[]).map((transfer, at) => ({
        // assumed: a share is told by its payment and its place there.
        id: id * 100 + at,
        transactionId: id,
        orderId,
        currency,
        createdAt,
        ...transfer,
        businessId: transfer.userId ? null : businessId,
      })),
    ) as Row[];

const isMine = ({ caller, owner }: Call, userId: unknown) =>
  manages(caller, Number(owner.split('/')[1])) || userId === caller.user.id;

// How much -------------------------------------------------------------------------------------------------------------

const total = (rows: readonly Fields[]) => round(sumOf(rows, ({ amount }) => amount));

/** By the way of paying, the greatest first. */
export function byTender(sales: readonly Row[]) {
  const ways = new Map<string, Fields>();
  for (const { currency, tenders } of sales)
    for (const { type: tenderType, customTypeId = null, customTypeName = null, amount } of tenders as Fields[]) {
      const key = `${tenderType} ${customTypeId}`;
      const way = ways.get(key) ?? { tenderType, customTypeId, customTypeName, currency, quantity: 0, amount: 0 };
      ways.set(key, { ...way, quantity: way.quantity + 1, amount: round(way.amount + amount) });
    }
  return [...ways.values()].sort((one, other) => other.amount - one.amount);
}

const TEAM = ['tip', 'commission'];

/** Tips and commissions by the member who gets them. */
export function byProfessional(call: Call, sales: readonly Row[]) {
  const members = new Map<number, Row[]>();
  for (const transfer of transfersOf(sales))
    if (transfer.userId && TEAM.includes(transfer.type) && isMine(call, transfer.userId))
      members.set(transfer.userId, [...(members.get(transfer.userId) ?? []), transfer]);
  return [...members].map(([userId, transfers]) => {
    const [tips, commissions] = TEAM.map(type => transfers.filter(transfer => transfer.type === type));
    return {
      user: publicPerson(call.records.get('users', userId)),
      amount: total(transfers),
      quantity: transfers.length,
      currency: transfers[0].currency,
      tipQuantity: tips.length,
      tipAmount: total(tips),
      commissionQuantity: commissions.length,
      commissionAmount: total(commissions),
    };
  });
}

/** The takings of the usual periods up to now, and of the last months, this one first. */
export function history(call: Call) {
  const today = startOfDay(new Date());
  const [year, month] = [today.getFullYear(), today.getMonth()];
  const weekday = (today.getDay() + (startsOnMonday(call) ? 6 : 0)) % 7;
  const sales = amountsOf(call);
  const between = (from: Date, to?: Date) =>
    total(sales.filter(({ createdAt }) => createdAt >= from.toISOString() && (!to || createdAt < to.toISOString())));
  const monthsAgo = (count: number) => new Date(year, month - count, 1);
  const week = startOfDay(today, -weekday);
  const months = Array.from({ length: MONTHS }, (_, ago) => between(monthsAgo(ago), monthsAgo(ago - 1)));
  return {
    last6Months: Object.fromEntries(months.map((amount, ago) => [`last${ago}`, amount])),
    summary: {
      today: between(today),
      yesterday: between(startOfDay(today, -1), today),
      currentWeek: between(week),
      lastWeek: between(startOfDay(week, -7), week),
      currentMonth: months[0],
      lastMonth: months[1],
      currentYear: between(new Date(year, 0, 1)),
      lastYear: between(new Date(year - 1, 0, 1), new Date(year, 0, 1)),
      volume: total(sales),
    },
  };
}

const withoutTip = ({ total: whole, tip }: Fields) => toAmount(whole) - toAmount(tip);

/** What was sold in those payments' orders, the most first, at what was to be paid for it. */
export function byItem({ records }: Call, sales: readonly Row[]) {
  const items = new Map<number, Fields>();
  const count = ({ itemId, name, quantity = 1 }: Fields, amount: number) => {
    if (!itemId) return;
    const known = items.get(itemId) ?? { itemId, name: records.get('items', itemId)?.name ?? name };
    items.set(itemId, {
      ...known,
      quantity: asQuantity(toAmount(known.quantity) + toAmount(quantity)),
      amount: round(toAmount(known.amount) + amount),
    });
  };
  for (const orderId of new Set(sales.map(sale => sale.orderId))) {
    for (const line of records.get('orders', orderId)?.products ?? []) count(line, withoutTip(line));
    for (const visit of records.list('services', null, { orderId })) {
      const prices = visit.serviceItems.map(({ price }: Fields) => toAmount(price));
      const shares = shareOut(withoutTip(visit), prices);
      for (const [at, item] of visit.serviceItems.entries()) count(item, shares[at]);
    }
  }
  return [...items.values()].sort((one, other) => other.amount - one.amount);
}

// Answers --------------------------------------------------------------------------------------------------------------

const readEarnings: Answer = call => {
  const sales = salesIn(call, segmentOf(call));
  return {
    ...history(call),
    // What is on its way to the account only the card processor and the bank know.
    balance: null,
    transactions: sales.slice(-WHOLE_LIST).reverse().map(transactionView),
    breakdown: byTender(sales),
    professionalSummary: byProfessional(call, sales),
    orderItemSummaries: byItem(call, sales),
  };
};

const breakdown =
  (when: (call: Call) => Period): Answer =>
  call => ({ breakdown: byTender(salesIn(call, when(call))) });
const professionals =
  (when: (call: Call) => Period): Answer =>
  call => ({ professionalSummary: byProfessional(call, salesIn(call, when(call))) });

/** Whose payout the path asks for; that of the business itself names nobody. */
const payeeOf = ({ params }: Call) => Number(params.professionalUserId) || null;

const payout: Answer = call => {
  const userId = payeeOf(call);
  const link = new Map<number, Row | null>();
  const person = (id: number) => {
    if (!link.has(id)) link.set(id, publicPerson(call.records.get('users', id)));
    return link.get(id);
  };
  return {
    transactionTransfers: transfersOf(salesIn(call, periodOf(call)))
      .filter(one => (one.userId ?? null) === userId && isMine(call, userId))
      .map(one => ({ ...one, user: one.userId ? person(one.userId) : null })),
  };
};

/** What one member earned, and what she did for it. */
const extended: Answer = call => {
  const { records, owner, query } = call;
  const userId = isMine(call, payeeOf(call)) ? payeeOf(call)! : call.caller.user.id;
  const period = periodOf(call);
  const place = Number(query.get('revenueCenterId'));
  const shares = transfersOf(salesIn(call, period)).filter(one => one.userId === userId);
  const [tipsReceived, commission] = TEAM.map(type => total(shares.filter(one => one.type === type)));
  const services = records.find('services', owner, {
    where: {
      professionalUserId: userId,
      status: 'completed',
      reservationDate: period,
      ...(place > 0 && { 'orderId>revenueCenterId': place }),
    },
  });
  const orders = new Set([...services, ...shares].map(({ orderId }) => orderId));
  const rewarded = new Set(shares.filter(({ type }) => type === 'commission').map(({ orderId }) => orderId));
  const commissioned = services.filter(({ orderId }) => rewarded.has(orderId)).length;
  const totalEarnings = round(tipsReceived + commission);
  return {
    breakdown: {
      totalEarnings,
      tipsReceived,
      commission,
      grossServicesTotal: round(sumOf(services, one => one.total)),
      averageEarningsPerOrder: orders.size ? round(totalEarnings / orders.size) : 0,
      ordersHandled: orders.size,
      totalServicesProvided: services.length,
      commissionedServicesCount: commissioned,
      nonCommissionedServicesCount: services.length - commissioned,
    },
  };
};

const ofStatistics = (rule: Rule) => inLauncher([Permission.LAUNCHER_ANALYTICS], rule);
/** The list of payments tells them, too. */
const ofPayments = (rule: Rule) =>
  inLauncher([Permission.LAUNCHER_TRANSACTIONS_TENDER, Permission.LAUNCHER_ANALYTICS], rule);

/** What came in, by the way of paying, by the article and by the person. */
export const earningsRules: Rules = {
  'GET USER_TRANSACTIONS_PROFESSIONAL': byStaff(readEarnings),
  'GET BUSINESS_USER_TRANSACTIONS_PROFESSIONAL': ofStatistics(byStaff(readEarnings)),
  'GET PAYMENT_USER_TRANSACTIONS_BREAKDOWN_RETRIEVE': byStaff(breakdown(periodOf)),
  'GET PAYMENT_USER_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE': byStaff(breakdown(segmentOf)),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_RETRIEVE': ofPayments(byStaff(breakdown(periodOf))),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE': ofPayments(byStaff(breakdown(segmentOf))),
  'GET BUSINESS_USER_TRANSACTIONS_SUMMARY': ofPayments(byStaff(professionals(periodOf))),
  'GET BUSINESS_USER_TRANSACTIONS_SUMMARY_SEGMENT': ofPayments(byStaff(professionals(segmentOf))),
  'GET PAYMENT_BUSINESS_TRANSACTIONS_PROFESSIONAL_EXTENDED': ofStatistics(byStaff(extended)),
  'GET PAYMENT_BUSINESS_PAYOUT_PROFESSIONAL_DETAILS': ofStatistics(byStaff(payout)),
};
