import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { asQuantity, sumOf, toAmount } from '@/models/amounts';
import { directionOf } from '@/models/payments/earned';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { publicPerson } from '../../identity/people';
import { type Call, hasRight, manages } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { OwnerPath, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { findEarned, findMoved, isSameWay, sharesOf, wayOf } from '../orders/earned';
import { ordersIn } from '../orders/itemSummaries';
import { soldLines } from '../orders/sold';
import { transactionView } from '../orders/view';
import { type Period, periodOf, segmentOf, startsOnMonday } from './periods';

type Fields = Record<string, any>;

const MONTHS = 6;
const WHOLE_LIST = 100;

// Whose ----------------------------------------------------------------------------------------------------------------

/** A person's own, in all her accounts or the one she has chosen; of a business all of it, or what the caller may see. */
function scopeOf(call: Call): { owners: OwnerPath[]; where: Where; userId: number | null } {
  const { owner, caller, query, records } = call;
  if (owner.startsWith('users/')) {
    const chosen = Number(query.get('currentBusinessId'));
    const owners = call.access.accounts().filter(one => !chosen || one === `businesses/${chosen}`);
    return { owners, where: {}, userId: caller.user.id };
  }
  const [professional, place] = ['professionalUserId', 'revenueCenterId'].map(name => Number(query.get(name)));
  return {
    owners: [owner],
    where: place > 0 ? { revenueCenterId: place } : {},
    userId: hasRight(records, caller, owner) ? professional || null : caller.user.id,
  };
}

/** The payments of a time, and what went back of whichever then. */
export function movedIn(call: Call, createdAt: Period): Row[] {
  const { owners, where, userId } = scopeOf(call);
  return findMoved(call.records, owners, { ...where, createdAt }, userId);
}

/** When money has moved since the first day, and how much: below zero what went back. */
function amountsOf(call: Call) {
  const { owners, where, userId } = scopeOf(call);
  return owners.flatMap(owner => findEarned(call.records, owner, where, userId));
}

/** What payments gave to members of the team, or to the business where nobody is named, and what refunds took back. */
const transfersOf = (moved: readonly Row[]) =>
  moved.flatMap(row =>
    sharesOf(row).map((transfer, at) => ({
      // assumed: a share is told by its payment and its place there.
      id: row.id * 100 + at,
      transactionId: row.id,
      orderId: row.orderId,
      currency: row.currency,
      createdAt: row.createdAt,
      ...transfer,
      businessId: transfer.userId ? null : row.businessId,
    })),
  ) as Row[];

const isMine = ({ caller, owner }: Call, userId: unknown) =>
  manages(caller, Number(owner.split('/')[1])) || userId === caller.user.id;

// How much -------------------------------------------------------------------------------------------------------------

const total = (rows: readonly Fields[]) => round(sumOf(rows, ({ amount }) => amount));

/** By the way of paying, the greatest first: how many payments, and what was earned with them. */
export function byTender(moved: readonly Row[]) {
  const ways: Fields[] = [];
  for (const payment of moved)
    for (const tender of payment.tenders) {
      const way = wayOf(tender);
      let known = ways.find(one => isSameWay(one, way));
      if (!known) ways.push((known = { ...way, currency: payment.currency, quantity: 0, amount: 0 }));
      const direction = directionOf(payment);
      if (direction > 0) known.quantity++;
      known.amount = round(known.amount + direction * tender.amount);
    }
  return ways.sort((one, other) => other.amount - one.amount);
}

const TEAM = ['tip', 'commission'];
const countGiven = (transfers: readonly Row[]) => transfers.filter(({ amount }) => amount > 0).length;

/** Tips and commissions by the member who gets them. */
export function byProfessional(call: Call, moved: readonly Row[]) {
  const members = new Map<number, Row[]>();
  for (const transfer of transfersOf(moved))
    if (transfer.userId && TEAM.includes(transfer.type) && isMine(call, transfer.userId))
      members.set(transfer.userId, [...(members.get(transfer.userId) ?? []), transfer]);
  return [...members].map(([userId, transfers]) => {
    const [tips, commissions] = TEAM.map(type => transfers.filter(transfer => transfer.type === type));
    return {
      user: publicPerson(call.records.get('users', userId)),
      amount: total(transfers),
      quantity: countGiven(transfers),
      currency: transfers[0].currency,
      tipQuantity: countGiven(tips),
      tipAmount: total(tips),
      commissionQuantity: countGiven(commissions),
      commissionAmount: total(commissions),
    };
  });
}

/** The takings of the usual periods up to now, and of the last months, this one first. */
export function history(call: Call) {
  const today = startOfDay(new Date());
  const [year, month] = [today.getFullYear(), today.getMonth()];
  const weekday = (today.getDay() + (startsOnMonday(call) ? 6 : 0)) % 7;
  const amounts = amountsOf(call);
  const between = (from: Date, to?: Date) =>
    total(amounts.filter(({ createdAt }) => createdAt >= from.toISOString() && (!to || createdAt < to.toISOString())));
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
      volume: total(amounts),
    },
  };
}

/** What was sold, the most first. */
export function byItem(call: Call, period: Period) {
  const { records } = call;
  const items = new Map<number, Fields>();
  for (const order of ordersIn(call, period))
    for (const { line, quantity, amount } of soldLines(records, order)) {
      const { itemId, name } = line;
      if (!itemId) continue;
      const known = items.get(itemId) ?? { itemId, name: records.get('items', itemId)?.name ?? name };
      items.set(itemId, {
        ...known,
        quantity: asQuantity(toAmount(known.quantity) + quantity),
        amount: toAmount(known.amount) + amount,
      });
    }
  return [...items.values()]
    .map(item => ({ ...item, amount: round(item.amount) }) as Fields)
    .sort((one, other) => other.amount - one.amount);
}

// Answers --------------------------------------------------------------------------------------------------------------

const readEarnings: Answer = call => {
  const period = segmentOf(call);
  const moved = movedIn(call, period);
  return {
    ...history(call),
    // What is on its way to the account only the card processor and the bank know.
    balance: null,
    transactions: moved.slice(-WHOLE_LIST).reverse().map(transactionView),
    breakdown: byTender(moved),
    professionalSummary: byProfessional(call, moved),
    orderItemSummaries: byItem(call, period),
  };
};

const breakdown =
  (when: (call: Call) => Period): Answer =>
  call => ({ breakdown: byTender(movedIn(call, when(call))) });
const professionals =
  (when: (call: Call) => Period): Answer =>
  call => ({ professionalSummary: byProfessional(call, movedIn(call, when(call))) });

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
    transactionTransfers: transfersOf(movedIn(call, periodOf(call)))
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
  const shares = transfersOf(movedIn(call, period)).filter(one => one.userId === userId);
  const [tipsReceived, commission] = TEAM.map(type => total(shares.filter(one => one.type === type)));
  const services = records.find('services', owner, {
    where: {
      professionalUserId: userId,
      status: 'completed',
      reservationDate: period,
      ...(place > 0 && { 'orderId>orders.revenueCenterId': place }),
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
