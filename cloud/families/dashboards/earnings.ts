import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { weekDayOffset } from '@/foundation/format/periods';
import { writeDay } from '@/foundation/format/readDate';
import { addUp, sumOf } from '@/models/amounts';
import { directionOf, earnedIn } from '@/models/payments/earned';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { publicPerson } from '../../identity/people';
import { type Call, hasRight, manages } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import { groupBy } from '../../rest/groupBy';
import { EVER, type Period } from '../../rest/KeptDays';
import type { OwnerPath, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { broughtIn } from '../orders/brought';
import { findEarnings, findLastMoved, findMoved, isSameWay, sharesOf, wayOf } from '../orders/earned';
import { articleOf, categoryFinder, soldIn } from '../orders/itemSummaries';
import { withSequences } from '../orders/sequences';
import { shareId } from '../orders/shares';
import { transactionView } from '../orders/view';
import { periodOf, segmentOf, startsOnMonday } from './periods';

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

/** What is to be known of each payment of a time, and of what went back of whichever then; perhaps only hers. */
export async function movedIn<Known>(
  call: Call,
  period: Period,
  read: (row: Row) => Known,
  her: number | null = null,
): Promise<Known[]> {
  const { owners, where, userId } = scopeOf(call);
  const days = await call.records.eachDay('transactions', owners, null, period, (owner, createdAt) =>
    findMoved(call.records, [owner], { ...where, createdAt }, her ?? userId).map(read),
  );
  return days.flat();
}

/** The newest of them, the newest first. */
function lastMoved(call: Call, createdAt: Period): Row[] {
  const { owners, where, userId } = scopeOf(call);
  return findLastMoved(call.records, owners, { ...where, createdAt }, userId, WHOLE_LIST);
}

/** What each member of the team has brought in on each day: one pass for all of them. */
export const broughtByDay = async (call: Call, period: Period, whose: number) => {
  const { records } = call;
  const { owners, where } = scopeOf(call);
  const name = JSON.stringify(['brought by day', where]);
  const days = await records.eachDay('transactions', owners, name, period, (owner, createdAt, date) => {
    const moved = findEarnings(records, [owner], { ...where, createdAt }, null);
    const members = [...groupBy(broughtIn(records, owner, moved), ({ userId }) => userId)].map(([userId, brought]) => {
      const parts = brought.map(({ part }) => part);
      return { userId, amount: earnedIn(parts), ways: byTender(parts) };
    });
    return { date, members };
  });
  const nothing = { amount: 0, ways: [] as Fields[] };
  return days.map(({ date, members }) => ({ date, ...(members.find(one => one.userId === whose) ?? nothing) }));
};

/** What each day has brought, and whom it has given something. */
function earnedByDay(call: Call, period: Period) {
  const { records } = call;
  const { owners, where, userId } = scopeOf(call);
  // Managers see what everybody gets of a payment.
  const name = JSON.stringify(['earned by day', where, userId, isMine(call, null)]);
  return records.eachDay('transactions', owners, name, period, (owner, createdAt, date) => {
    const moved = findEarnings(records, [owner], { ...where, createdAt }, userId);
    return { date, amount: earnedIn(moved), ways: byTender(moved), team: byProfessional(call, moved) };
  });
}

/** What a time has brought, by the way of paying and by the member of the team. */
export async function earnedBy(call: Call, period: Period) {
  const { records } = call;
  const { userId } = scopeOf(call);
  const days = await earnedByDay(call, period);
  const counted = userId ? await broughtByDay(call, period, userId) : days;
  const ways = addUp(
    counted.flatMap(day => day.ways),
    ({ tenderType, customTypeId, cardExternalTerminal }) => `${tenderType} ${customTypeId} ${cardExternalTerminal}`,
  );
  const team = addUp(
    days.flatMap(day => day.team),
    ({ user }) => user?.id,
  );
  return {
    earned: total(counted),
    breakdown: ways.sort((one, other) => other.amount - one.amount),
    // What she has cashed may have given others something, too.
    professionalSummary: team
      .filter(({ user }) => !userId || user?.id === userId)
      .map(member => ({ ...member, user: member.user && publicPerson(records.get('users', member.user.id)) }))
      .sort((one, other) => other.amount - one.amount),
  };
}

/** What payments gave to members of the team, or to the business where nobody is named, and what refunds took back. */
const transfersOf = (row: Row) =>
  sharesOf(row).map((transfer, at) => ({
    id: shareId(row.id, transfer.number ?? at),
    transactionId: row.id,
    orderId: row.orderId,
    currency: row.currency,
    createdAt: row.createdAt,
    ...transfer,
    businessId: transfer.userId ? null : row.businessId,
  })) as Row[];

const isMine = ({ caller, owner }: Call, userId: unknown) =>
  manages(caller, Number(owner.split('/')[1])) || userId === caller.user.id;

// How much -------------------------------------------------------------------------------------------------------------

const total = (rows: readonly Fields[]) => round(sumOf(rows, ({ amount }) => amount));

/** By the way of paying, the greatest first: how many payments, and what was earned with them. */
function byTender(moved: readonly Row[]) {
  const ways: Fields[] = [];
  for (const payment of moved)
    for (const tender of payment.tenders) {
      const way = wayOf(tender);
      let known = ways.find(one => isSameWay(one, way));
      if (!known) ways.push((known = { ...way, currency: payment.currency, quantity: 0, amount: 0 }));
      const direction = directionOf(payment);
      if (direction > 0 && tender.amount > 0) known.quantity++;
      known.amount = round(known.amount + direction * tender.amount);
    }
  return ways.sort((one, other) => other.amount - one.amount);
}

const TEAM = ['tip', 'commission'];
const countGiven = (transfers: readonly Row[]) => transfers.filter(({ amount }) => amount > 0).length;

/** Tips and commissions by the member who gets them. Tips for nobody in particular are the house's. */
function byProfessional(call: Call, moved: readonly Row[]) {
  const given = moved.flatMap(transfersOf).filter(({ type, userId }) => TEAM.includes(type) && isMine(call, userId));
  return [...groupBy(given, ({ userId }): number | null => userId ?? null)].map(([userId, transfers]) => {
    const [tips, commissions] = TEAM.map(type => transfers.filter(transfer => transfer.type === type));
    return {
      user: userId ? publicPerson(call.records.get('users', userId)) : null,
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
export async function history(call: Call) {
  const today = startOfDay(clockOf(call.records, call.owner).shown());
  const [year, month] = [today.getFullYear(), today.getMonth()];
  const { userId } = scopeOf(call);
  const days: { date: string; amount: number }[] = userId
    ? await broughtByDay(call, EVER, userId)
    : await earnedByDay(call, EVER);
  const between = (from: Date, to?: Date) => {
    const [first, next] = [writeDay(from)!, to ? writeDay(to)! : '9999'];
    return total(days.filter(({ date }) => date >= first && date < next));
  };
  const monthsAgo = (count: number) => new Date(year, month - count, 1);
  const week = startOfDay(today, -weekDayOffset(today, startsOnMonday(call)));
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
      volume: total(days),
    },
  };
}

/**
 * What was sold, the most first. Tickets and whatever else is in no catalog go by their name. The money of gift cards
 * stands with what they pay for, and nowhere twice.
 */
export async function byItem(call: Call, period: Period) {
  const goods = (await soldIn(call, period)).filter(({ isGiftCard }) => !isGiftCard);
  return addUp(goods, articleOf)
    .map(({ itemId, name, isFee, quantity, amount }) => ({
      itemId,
      isFee,
      name: (itemId && call.records.get('items', itemId)?.name) || name,
      quantity,
      amount: round(amount),
    }))
    .sort((one, other) => other.amount - one.amount);
}

/** The same by the category in the catalog; what is in none stands together. */
export function byCategory(call: Call, sold: Awaited<ReturnType<typeof byItem>>) {
  const categoryOf = categoryFinder(call);
  const parts = sold.map(({ quantity, amount, ...article }) => {
    const { id: itemCategoryId, name } = categoryOf(article);
    return { itemCategoryId, name, quantity, amount };
  });
  return addUp(parts, ({ itemCategoryId, name }) => itemCategoryId ?? name).sort(
    (one, other) => other.amount - one.amount,
  );
}

// Answers --------------------------------------------------------------------------------------------------------------

const readEarnings: Answer = async call => {
  const period = segmentOf(call);
  const { breakdown, professionalSummary } = await earnedBy(call, period);
  return {
    ...(await history(call)),
    // What is on its way to the account only the card processor and the bank know.
    balance: null,
    transactions: lastMoved(call, period).map(transactionView),
    breakdown,
    professionalSummary,
    orderItemSummaries: await byItem(call, period),
  };
};

const breakdown =
  (when: (call: Call) => Period): Answer =>
  async call => ({ breakdown: (await earnedBy(call, when(call))).breakdown });
const professionals =
  (when: (call: Call) => Period): Answer =>
  async call => ({ professionalSummary: (await earnedBy(call, when(call))).professionalSummary });

/** Whose payout the path asks for; that of the business itself names nobody. */
const payeeOf = ({ params }: Call) => Number(params.professionalUserId) || null;

const payout: Answer = async call => {
  const userId = payeeOf(call);
  const link = new Map<number, Row | null>();
  const person = (id: number) => {
    if (!link.has(id)) link.set(id, publicPerson(call.records.get('users', id)));
    return link.get(id);
  };
  const shares = (await movedIn(call, periodOf(call), transfersOf, userId)).flat();
  const hers = shares.filter(one => (one.userId ?? null) === userId && isMine(call, userId));
  return {
    transactionTransfers: withSequences(call.records, call.owner, hers).map(one => ({
      ...one,
      user: one.userId ? person(one.userId) : null,
    })),
  };
};

/** What one member earned, and what she did for it. */
const extended: Answer = async call => {
  const { records, owner, query } = call;
  const userId = isMine(call, payeeOf(call)) ? payeeOf(call)! : call.caller.user.id;
  const period = periodOf(call);
  const place = Number(query.get('revenueCenterId'));
  const shares = (await movedIn(call, period, transfersOf, userId)).flat().filter(one => one.userId === userId);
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
