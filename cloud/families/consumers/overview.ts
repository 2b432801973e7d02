/*
 * Gathers what a consumer sees across all shops: her home, shops to explore, and what she has
 * spent. Each of the three answers starts from the call, reads the rows that belong to the caller
 * or the shops that are open, and turns them into views. The field lists beside them are paired
 * with the answers in the rules for consumers, so a key that an answer adds needs its place there
 * too. Nothing here writes through `records` itself.
 */
import { firstMatches } from '@/foundation/firstMatches';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { businessFields, personFields } from '../../identity/people';
import type { Call } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { shown } from '../../rest/shown';
import type { Answer } from '../../rest/who';
import { pointsOf } from '../loyalty/points';
import { orderFields, paymentFields } from '../orders/customers';
import { refundableOf } from '../orders/owedRefunds';
import { isPurchase, transactionsOf } from '../orders/refresh';
import { OPEN } from '../orders/save';
import { isPending } from '../orders/schedule';
import { orderComposer, transactionView } from '../orders/view';
import { publicShop } from '../presence/storeTerms';
import { asOfNow, isHeld } from '../subscriptions/members';
import { compose, ownFields, sharedWith } from '../subscriptions/own';
import { nearest, openShops, placeIn, professionalsAt, professionalView, shopViews } from './shops';

/**
 * `SHOWN` cuts lists of shops, people, past orders and payments, while ongoing orders and
 * memberships come in full. `MONTHS` has to agree with `last0` to `last5` in `statisticsFields`.
 */
const SHOWN = 10;
const MONTHS = 6;
/** Whoever was expected longer ago is awaited no more, also where the shop has never said so. */
const LATE_MS = 12 * 60 * 60 * 1000;

const professionalFields = {
  ...personFields,
  entityMeta: shown('allowedServiceTypeLocal allowedServiceTypeOnsite'),
  businessUsers: shown('id userId businessId role status'),
};
const tradeFields = shown(
  'id nameEn nameEs color resourceUrl businessIndustryId professionalRequired vehicleRequired petRequired',
);

export const homeFields = {
  quickpicks: shown('', { users: professionalFields, businesses: businessFields }),
  categories: tradeFields,
  orders: orderFields,
  subscriptionSubscribers: ownFields,
};
export const exploreFields = {
  popularProfessionals: professionalFields,
  highlightedBusinesses: businessFields,
  recentBusinesses: businessFields,
  nearBusinesses: businessFields,
};
export const searchFields = { users: professionalFields, businesses: businessFields };
export const statisticsFields = shown('rewardBalance', {
  last6Months: shown('currency last0 last1 last2 last3 last4 last5'),
  orders: orderFields,
  transactions: paymentFields,
});

// Her orders -----------------------------------------------------------------------------------------------------------

const ordersOf = ({ records, caller }: Call) => records.list('orders', null, { requestUserId: caller.user.id });

/** As all screens read them, from several shops. */
function composeEach(records: Records, orders: readonly Row[]): Row[] {
  // Composers are made once for each shop and used again: orders from shops A, B and A need two,
  // not three.
  const composers = new Map<OwnerPath, (row: Row) => Row>();
  return orders.map(order => {
    const owner = records.ownerOf(order.id)!;
    const compose = composers.get(owner) ?? orderComposer(records, owner);
    composers.set(owner, compose);
    return compose(order);
  });
}

/** Still to come, under way, or done and not paid. */
const isOngoing = ({ orderStatus, paymentStatus }: Row) =>
  OPEN.includes(orderStatus) || (orderStatus === 'completed' && paymentStatus !== 'completed');

/** When somebody has to be there; what is made for her now comes before every visit. */
function dueAt(order: Row): number {
  // The earliest visit still pending decides; without one it is the time of ordering. An order
  // made an hour ago thus precedes a visit tomorrow, and one made 13 hours ago with no visit goes
  // to the end. `Number.MAX_VALUE` is finite, so two late orders differ by 0 and keep their order.
  const open = (order.services as Row[]).filter(isPending);
  const dates = open.map(({ reservationDate }) => Number(new Date(reservationDate)));
  const due = dates.length ? Math.min(...dates) : Number(new Date(order.createdAt));
  return due < Date.now() - LATE_MS ? Number.MAX_VALUE : due;
}

/** What she keeps without having ordered it in her name is hers to follow, too. */
const keptBy = ({ records, caller }: Call) =>
  records.list('orders', null, { keeperUserId: caller.user.id }).filter(({ requestUserId }) => !requestUserId);

/**
 * `keptBy` takes just orders without a `requestUserId`, so none comes twice with those of
 * `ordersOf`. Composing goes before sorting because `dueAt` reads the `services` of the composed
 * order.
 */
const ongoing = (call: Call): Row[] =>
  composeEach(call.records, [...ordersOf(call), ...keptBy(call)].filter(isOngoing)).sort(
    (one, other) => dueAt(one) - dueAt(other),
  );

/** Her own, and those that others share with her. */
function memberships(call: Call): Row[] {
  const { records, caller } = call;
  // `asOfNow` has to run before `isHeld` below, which is to judge the membership as it stands
  // today and not as it was last stored.
  const own = records.list('subscribers', null, { userId: caller.user.id }).map(member => asOfNow(records, member));
  const shared = sharedWith(call).map(({ subscriptionSubscriber }) => subscriptionSubscriber);
  return [...own.filter(isHeld).map(member => compose(records, member)), ...shared];
}

// Shops and people -----------------------------------------------------------------------------------------------------

/** Where she has been, the latest visit first. */
function visitedShops(call: Call, shops: readonly Row[]): Row[] {
  // A set keeps the first place of each id, hence the reversal before it: orders at shops 1, 2 and
  // 1 give 1, 2. Shops that are not among `shops` drop out in the next step.
  const ids = new Set(
    ordersOf(call)
      .reverse()
      .map(({ businessId }) => businessId),
  );
  return [...ids].flatMap(id => shops.find(shop => shop.id === id) ?? []);
}

/**
 * Keyed by id, so a trade that several shops share appears once, at the place where it was first
 * met. Shops without a trade add nothing.
 */
const inUse = (shops: readonly Row[]): Row[] => [
  ...new Map(shops.flatMap(({ businessCategory: trade }) => (trade ? [[trade.id, trade]] : []))).values(),
];

/** Of those who can be booked near her, first who is booked most. */
function popular(records: Records, shops: readonly Row[]): Row[] {
  const visits = ({ user, member }: { user: Row; member: Row }) =>
    records.count('services', `businesses/${member.businessId}`, { where: { professionalUserId: user.id } });
  // Counts are taken once for each person before sorting; inside the comparison they would be
  // queried again and again. They cover services at the shop of that membership alone.
  return [...professionalsAt(records, shops)]
    .map(one => ({ one, count: visits(one) }))
    .sort((one, other) => other.count - one.count)
    .slice(0, SHOWN)
    .map(({ one }) => professionalView(one));
}

/** What matters to her now. */
export const customerHome: Answer = call => {
  const { records, query } = call;
  // Loaded once and shared by both lists below. The set that joins them compares rows by identity,
  // so loading the shops separately for each list could show a visited shop twice.
  const shops = openShops(records);
  // Most people go where they have been before.
  const picks = [...new Set([...visitedShops(call, shops), ...nearest(placeIn(query), shops)])].slice(0, SHOWN);
  return {
    quickpicks: {
      users: [...professionalsAt(records, picks)].slice(0, SHOWN).map(professionalView),
      businesses: shopViews(records, picks),
    },
    categories: inUse(shops),
    orders: ongoing(call),
    subscriptionSubscribers: memberships(call),
  };
};

export const explore: Answer = call => {
  const { records, query } = call;
  const shops = openShops(records);
  // Cut here already, so `popular` chooses among the people of these ten shops at most, not among
  // everybody.
  const near = nearest(placeIn(query), shops).slice(0, SHOWN);
  // A shop without an `entity-meta` row counts as not highlighted.
  const isHighlighted = ({ id }: Row) => records.list('entity-meta', `businesses/${id}`)[0]?.highlighted === true;
  const show = (found: readonly Row[]) => shopViews(records, found.slice(0, SHOWN));
  return {
    popularProfessionals: popular(records, near),
    highlightedBusinesses: shopViews(records, firstMatches(shops, isHighlighted, SHOWN)),
    recentBusinesses: show(visitedShops(call, shops)),
    nearBusinesses: shopViews(records, near),
  };
};

// What she has spent ---------------------------------------------------------------------------------------------------

/**
 * In each of the last months, this one first. Whoever has paid in several kinds of money reads that in which she has paid
 * last: they cannot be added.
 */
function byMonth(payments: readonly Row[], clock: Clock) {
  // Relies on payments sorted with the latest first. Without payments the currency is null.
  const currency = payments[0]?.currency ?? null;
  const same = payments.filter(one => one.currency === currency);
  // Turned round so that index 0 is the current month, which becomes `last0`.
  const months = clock.months(MONTHS).reverse();
  const sums = months.map(({ from, next }) => {
    // The start belongs to the month and the end does not, so a payment at the very turn of a
    // month is counted once, in the later one.
    const within = same.filter(({ createdAt }) => createdAt >= from && createdAt < next);
    return sumOf(within, refundableOf);
  });
  return { currency, ...Object.fromEntries(sums.map((sum, ago) => [`last${ago}`, sum])) };
}

/** With what was paid, and where. */
function paymentView(records: Records, payment: Row): Row {
  // Present for certain, as `statistics` finds payments by way of their orders.
  const order = records.get('orders', payment.orderId)!;
  const business = publicShop(records, records.get('businesses', order.businessId));
  return { ...transactionView(payment), order, business };
}

export const statistics: Answer = call => {
  const { records, caller } = call;
  const orders = ordersOf(call).reverse();
  // The reversal still matters after the sort below: sorting is stable, so of two payments with
  // the same `createdAt` the later one in the list stays ahead.
  const payments = orders.flatMap(({ id }) => transactionsOf(records, id).filter(isPurchase).reverse());
  payments.sort((one, other) => String(other.createdAt).localeCompare(String(one.createdAt)));
  // She may be a customer of several shops, with a row at each. Points are read under the owner of
  // each row and then added up.
  const known = records.list('customers', null, { referenceUserId: caller.user.id });
  // Lists are cut to ten only here. The monthly sums take all payments, or months with many of
  // them would come out too low.
  return {
    rewardBalance: round(sumOf(known, ({ id }) => pointsOf(records, records.ownerOf(id)!, id))),
    orders: composeEach(records, orders.slice(0, SHOWN)),
    transactions: payments.slice(0, SHOWN).map(one => paymentView(records, one)),
    last6Months: byMonth(payments, clockOf(records, `users/${caller.user.id}`)),
  };
};
