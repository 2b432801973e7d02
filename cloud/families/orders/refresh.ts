import { isDeepStrictEqual } from 'node:util';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { Refusal } from '../../http';
import { noteOrder } from '../../rest/feed';
import type { Records, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { isCreditSale, syncCreditSales } from '../collections/credit';
import { syncTickets } from '../events/paid';
import { documentOfOrder } from '../fiscal/ofOrder';
import { registerDocument } from '../fiscal/register';
import { syncStock } from '../inventory/sold';
import { syncEarned, syncRewards } from '../loyalty/orderPoints';
import { syncMembership } from '../subscriptions/renewals';
import { syncGiftCards } from './giftCards';
import { isBegun } from './lines';
import { refundableOf } from './owedRefunds';
import { endLinks } from './paymentLinks';
import { tellProxies } from './proxyTickets';
import { syncRaffleTickets } from './raffles';
import { type Amounts, type Payment, type Priced, type Settlement, settle, sumSettlements } from './settlement';
import { syncSoldCoupons } from './soldCoupons';
import { ticketsOf } from './tickets';
import { refreshTasks } from './workstationTasks';

const PAYS = ['sale', 'authorization'];
const UNDONE = ['declined', 'voided', 'reversed'];

/** Whether this money still pays for something; what was given back later stays paid. */
export const isPurchase = ({ type, status, state, historyRecoveredUnapplied }: Row) =>
  PAYS.includes(type) && status === 'completed' && !UNDONE.includes(state) && historyRecoveredUnapplied !== true;

/** The same for searches. */
export const PURCHASES: Where = {
  type: PAYS,
  status: 'completed',
  state: { not: UNDONE },
  historyRecoveredUnapplied: { not: [true] },
};

export const servicesOf = (records: Records, orderId: number) => records.list('services', null, { orderId });
export const transactionsOf = (records: Records, orderId: number) => records.list('transactions', null, { orderId });
/** The payments of the same order or invoice, and what was done to them; at least what was done to this one. */
export const transactionsAround = (records: Records, { id, orderId, invoiceId }: Row) =>
  records.list('transactions', null, orderId ? { orderId } : invoiceId ? { invoiceId } : { originalTransactionId: id });
/** The voids and refunds of a payment, oldest first. */
export const undoingsOf = (records: Records, payment: Row) =>
  transactionsAround(records, payment).filter(({ originalTransactionId }) => originalTransactionId === payment.id);
export const billsOf = (records: Records, orderId: number) => records.list('order-bills', null, { orderId });
/** Whether it is for lines of its own, not for a part of the whole. */
export const hasLines = ({ products, services }: Row) => !!(products?.length || services?.length);

/** Something of it went back to the customer, or is about to. */
export const isRefunded = (records: Records, { id, orderRefunds }: Row): boolean =>
  orderRefunds || transactionsOf(records, id).some(({ type }) => /refund/.test(type));

/** Something was paid for it that has not gone back. */
export const hasMoney = (records: Records, orderId: number): boolean =>
  transactionsOf(records, orderId).some(one => isPurchase(one) && one.state !== 'refunded');

/** Refuses while there is money that would have to go back first. */
export function requireUnpaid(records: Records, orderId: number) {
  if (hasMoney(records, orderId))
    throw new Refusal(409, ErrorReferences.ORDER_HAS_SUCCESSFUL_TRANSACTIONS, 'The order has payments');
}

/** What guests give beside the order: a service charge is a tip that it asks for itself. */
export const tipOnTop = ({ tips, askedTips }: Row) => toAmount(tips) - toAmount(askedTips);

export const toPayment = ({
  tipsToCome,
  surcharge,
  cashDiscount,
  refundedAmount,
  refundedByItem,
  ...payment
}: Row): Payment => ({
  amount: payment.amount,
  tips: tipOnTop(payment as Row),
  tipsToCome: sumOf(tipsToCome as Row[], tip => tip.amount),
  surcharge: surcharge ?? 0,
  cashDiscount: cashDiscount === true,
  refunded: toAmount(refundedAmount) - toAmount(refundedByItem),
});

const KINDS = ['tax', 'tips', 'surcharge'] as const;
type Kinds = Record<(typeof KINDS)[number], number>;
const kindsOf = (amountOf: (kind: (typeof KINDS)[number]) => number) =>
  Object.fromEntries(KINDS.map(kind => [kind, round(amountOf(kind))])) as Kinds;

/** What else than the price of goods went back of a payment for appointments that were called off. */
export const calledOffKinds = ({ calledOff, calledOffKinds: known, ...payment }: Row): Kinds =>
  known ?? kindsOf(kind => (toAmount(payment[kind]) * toAmount(calledOff)) / payment.amount);

/** What went back of a payment for an appointment that was called off pays for nobody else; the rest of it still does. */
function stillPaying(payment: Row): Row[] {
  const off = toAmount(payment.calledOff);
  if (!off) return [payment];
  const amount = round(payment.amount - off);
  const scaled = (row: Row) => ({ ...row, amount: round((toAmount(row.amount) * amount) / payment.amount) });
  const gone = calledOffKinds(payment);
  const left = kindsOf(kind => toAmount(payment[kind]) - gone[kind]);
  const { tips, askedTips } = payment;
  const paying = {
    ...payment,
    ...left,
    amount,
    askedTips: tips ? round((toAmount(askedTips) * left.tips) / tips) : 0,
    refundedAmount: round(payment.refundedAmount - off),
    transfers: payment.transfers.map((share: Row) => ({
      ...scaled(share),
      ...(share.commissionDetails && { commissionDetails: share.commissionDetails.map(scaled) }),
    })),
  };
  return amount > 0 ? [paying] : [];
}

/** What appointments cost that were called off, as far as their money may still go back, and the payments it may be in. */
interface CalledOff {
  cost: number;
  paymentIds: number[];
}

/** Whoever has paid for lines of her own has paid for nobody else's appointment. */
function mayBeFor(records: Records, order: Row): (payment: Row) => boolean {
  const calledOff = servicesOf(records, order.id).filter(({ status }) => status === 'canceled');
  const others = billsOf(records, order.id).filter(
    bill => hasLines(bill) && !bill.services?.some((row: Row) => calledOff.some(({ id }) => id === row.id)),
  );
  return payment => !others.some(({ id }) => id === payment.orderPaymentBillId);
}

/** Tells of money that went back how much of it was for appointments that were called off. Answers what is left of these. */
export function countReturned(records: Records, order: Row, more = 0): CalledOff {
  const payments = transactionsOf(records, order.id).filter(isPurchase);
  const before: CalledOff = order.calledOff ?? { cost: 0, paymentIds: [] };
  const paymentIds = more ? payments.filter(mayBeFor(records, order)).map(({ id }) => id) : before.paymentIds;
  const { card, cash } = order.priced;
  let cost = round(before.cost + more);
  // Nobody is asked again for goods that came back.
  for (const payment of order.orderRefunds ? [] : payments.filter(({ id }) => paymentIds.includes(id))) {
    const { refundedAmount, cashDiscount, calledOff, tips } = payment;
    const back = round(toAmount(refundedAmount) - toAmount(calledOff));
    if (back <= 0) continue;
    const [before, undone] = [calledOffKinds(payment), undoingsOf(records, payment)];
    const given = kindsOf(kind => sumOf(undone, one => one[kind]) - before[kind]);
    const atCard = cashDiscount && cash.total > 0 ? card.total / cash.total : 1;
    const onTop = tips ? (given.tips * tipOnTop(payment)) / tips : 0;
    const goods = (back - onTop - given.surcharge) * atCard;
    const off = goods > cost ? round((back * cost) / goods) : back;
    cost = Math.max(0, round(cost - goods));
    if (off <= 0) continue;
    records.update(payment, {
      calledOff: round(toAmount(calledOff) + off),
      calledOffKinds: kindsOf(kind => before[kind] + (given[kind] * off) / back),
    });
  }
  return { cost, paymentIds };
}

/** What guests gave to single appointments beforehand, by their ids: an order, and each of its bills, has what is still to come. */
export type GivenTips = Record<string, number>;

export const sumOfTips = (given: GivenTips | null | undefined) => sumOf(Object.values(given ?? {}), amount => amount);

/** What none of these bills brings. */
export const tipsBeside = ({ givenTips }: Row, bills: Row[]): GivenTips =>
  Object.fromEntries(
    Object.entries((givenTips ?? {}) as GivenTips).map(([id, tip]) => [
      id,
      round(tip - sumOf(bills, bill => toAmount(bill.givenTips?.[id]))),
    ]),
  );

/** Nobody owes a tip for an appointment that was called off, or taken off the order. */
function dropTips(records: Records, order: Row, services: Row[]): Row {
  const stays = (id: string) => services.some(one => one.id === Number(id) && one.status !== 'canceled');
  if (Object.keys(order.givenTips ?? {}).every(stays)) return order;
  const drop = (payer: Row) => {
    const kept = Object.entries(payer.givenTips ?? {}).filter(([id]) => stays(id));
    return records.update(payer, { givenTips: Object.fromEntries(kept) });
  };
  for (const bill of billsOf(records, order.id)) drop(bill);
  return drop(order);
}

/** The same for what a payment has left of its tip to those after it. */
function dropTipsToCome(records: Records, order: Row, services: Row[]) {
  const called = services.filter(({ status }) => status === 'canceled');
  if (!called.length) return;
  const stays = services.filter(one => !called.includes(one));
  const isOff = !order.products?.length && !stays.length;
  const serves = (visits: Row[], userId: number | null) => visits.some(one => one.professionalUserId === userId);
  for (const payment of transactionsOf(records, order.id)) {
    const toCome = (payment.tipsToCome ?? []) as Row[];
    const kept = toCome.filter(({ userId }) => !isOff && (serves(stays, userId) || !serves(called, userId)));
    if (kept.length < toCome.length) records.update(payment, { tipsToCome: kept });
  }
}

function pricedWithTips({ priced, givenTips }: Row): Priced {
  const given = sumOfTips(givenTips);
  const add = (amounts: Amounts) => ({ ...amounts, tip: amounts.tip + given, total: amounts.total + given });
  return given ? { card: add(priced.card), cash: add(priced.cash) } : priced;
}

export interface PaymentState {
  /** What has paid the order. */
  payments: Row[];
  /** The same without what went back for appointments that were called off: to be read only. */
  paying: Row[];
  settled: Settlement;
  bills: { bill: Row; settled: Settlement }[];
}

/** What went back for lines that the order still counts: the money for what was called off is owed besides. */
function returnedByItem(records: Records, { id, orderRefunds }: Row): number {
  if (!orderRefunds) return 0;
  const calledOff = servicesOf(records, id).filter(({ status }) => status === 'canceled');
  const isCounted = ({ serviceId }: Row) => !calledOff.some(service => service.id === serviceId);
  const worthOf = (lines: Row[]) => sumOf(lines, ({ price, quantity }) => price * quantity);
  return sumOf(transactionsOf(records, id), ({ orderRefundId, amount }) => {
    const refund = orderRefundId ? records.get('order-refunds', orderRefundId) : null;
    const lines: Row[] = refund ? [...refund.products, ...refund.serviceItems] : [];
    const worth = worthOf(lines);
    return worth ? (amount * worthOf(lines.filter(isCounted))) / worth : 0;
  });
}

/** What the order, and each of its bills, has been paid and still asks for. */
export function paymentStateOf(records: Records, order: Row): PaymentState {
  const payments = transactionsOf(records, order.id).filter(isPurchase);
  const counted = payments.flatMap(stillPaying);
  const byItem = shareOut(
    returnedByItem(records, order),
    counted.map(({ refundedAmount }) => toAmount(refundedAmount)),
  );
  const paying = counted.map((payment, at): Row => ({ ...payment, refundedByItem: byItem[at] }));
  const bills = billsOf(records, order.id).map(bill => ({
    bill,
    settled: settle(pricedWithTips(bill), paying.filter(one => one.orderPaymentBillId === bill.id).map(toPayment)),
  }));
  const settled = bills.length
    ? sumSettlements(bills.map(one => one.settled))
    : settle(pricedWithTips(order), paying.map(toPayment));
  return { payments, paying, settled, bills };
}

/** What a saved order would come to at other prices, with these visits: what was paid and promised stays. */
export function settleAt(records: Records, order: Row, priced: Priced, visitIds: readonly unknown[]): Settlement {
  const { paying, settled } = paymentStateOf(records, order);
  // Those who share the bill have cents of their own.
  if (isDeepStrictEqual(priced, order.priced)) return settled;
  const given = Object.entries((order.givenTips ?? {}) as GivenTips).filter(([id]) => visitIds.includes(Number(id)));
  return settle(pricedWithTips({ ...order, priced, givenTips: Object.fromEntries(given) }), paying.map(toPayment));
}

export const change = (userId: number, fields: object) => ({
  userId,
  ...fields,
  createdAt: new Date().toISOString(),
});

/** Whoever has served or cashed it finds it among her own, whoever has written it down. */
function workedOnBy(records: Records, orderId: number) {
  const served = servicesOf(records, orderId).map(({ professionalUserId }) => professionalUserId);
  const cashed = transactionsOf(records, orderId).map(({ collectorUserId }) => collectorUserId);
  return [...new Set([...served, ...cashed])].flatMap(userId => (userId ? { userId } : []));
}

/** Tells those who make it that it is wanted at another time, or that some of it is made. The order itself is the same. */
export function refreshKitchen(records: Records, orderId: number) {
  const order = records.get('orders', orderId)!;
  const services = servicesOf(records, orderId);
  refreshTasks(records, order, services);
  tellProxies(records, records.update(order, { kitchenTickets: ticketsOf(records, order, services) }));
}

/**
 * The payment that gives back what is too much, at once if one can: of guests who share the bill, hers who has paid it. What
 * was bought on credit comes off that before anybody hands out money.
 */
function moneyBackOf({ paying, settled, bills }: PaymentState): { transactionId: number; amount: number } | null {
  const { bill, settled: own } = bills.find(one => one.settled.overpaid > 0) ?? { bill: null, settled };
  if (!own.overpaid) return null;
  const hers = paying.filter(one => refundableOf(one) > 0 && (!bill || one.orderPaymentBillId === bill.id));
  // A part of the tip goes back, too, and comes from where it was paid.
  const tipped = hers.filter(one => one.tips + one.surcharge > 0);
  const able = tipped.length ? tipped : hers;
  const payment =
    hers.findLast(isCreditSale) ?? able.findLast(one => refundableOf(one) >= own.overpaid) ?? able.at(-1) ?? null;
  return payment && { transactionId: payment.id, amount: Math.min(own.overpaid, refundableOf(payment)) };
}

/** Brings the figures of an order in line with its payments, after either has changed. */
export function refreshOrder(records: Records, orderId: number, userId: number): Row {
  const services = servicesOf(records, orderId);
  const order = dropTips(records, records.get('orders', orderId)!, services);
  dropTipsToCome(records, order, services);
  const owner = records.ownerOf(orderId)!;
  const state = paymentStateOf(records, order);
  const { payments, paying, settled, bills } = state;
  for (const { bill, settled: own } of bills) {
    const status = isDue(own.total - own.paid) ? 'pending' : 'paid';
    if (bill.status !== status) records.update(bill, { status });
  }
  const { taxDetails, ...amounts } = settled;
  const isEmpty = !order.products?.length && !services.length;
  // What was emptied and completed asks nobody for money.
  const isOver = isEmpty && order.orderStatus === 'completed';
  const isPaid = (!isEmpty || isOver) && !isDue(settled.total - settled.paid);
  const paymentStatus = isPaid ? 'completed' : settled.paid > 0 ? 'partial' : 'pending';
  const isGivenBack = paying.length > 0 && paying.every(({ state }) => state === 'refunded');
  // Nobody has anything to her credit from an order that was called off, or that nobody has accepted yet.
  const isKept = isPaid && !isGivenBack && isBegun(order);
  // While others still have to pay, nothing of theirs is lost.
  const isReturned = isPaid && isGivenBack;
  if (isPaid) endLinks(records, order, 'completed');
  syncCreditSales(records, owner, transactionsOf(records, orderId), payments);
  syncGiftCards(records, owner, order, isKept);
  syncSoldCoupons(records, owner, order, isKept);
  syncMembership(records, owner, order, isKept, userId);
  syncStock(records, owner, order);
  syncTickets(records, order, isKept, isReturned);
  const raffleTickets = syncRaffleTickets(records, owner, order, order.orderStatus !== 'canceled' && !isReturned);
  syncRewards(records, owner, order, isReturned);
  // Its receipt says so.
  const loyaltyReceiptPointsEarned = syncEarned(records, owner, { ...order, ...amounts }, paying, isKept);
  const orderPaymentChanges = order.orderPaymentChanges ?? [];
  const snapTenders = paying.flatMap(({ tenders }) => tenders as Row[]).filter(one => one.ebtAccountType === 'snap');
  const refreshed = records.update(order, {
    ...amounts,
    snapPaidAmount: sumOf(snapTenders, tender => tender.amount),
    snapTaxExempted: sumOf(bills, ({ bill }) => bill.snapTaxExempted),
    taxDetails,
    moneyBack: moneyBackOf(state),
    paymentStatus,
    isGivenBack,
    loyaltyReceiptPointsEarned,
    raffleTickets,
    paymentSplit: bills.length > 0,
    cashDiscount: settled.cashDiscountTotal > 0,
    hasTransactions: transactionsOf(records, order.id).length > 0,
    workedOnBy: workedOnBy(records, order.id),
    kitchenTickets: ticketsOf(records, { ...order, paymentStatus }, services),
    orderPaymentChanges:
      order.paymentStatus === paymentStatus
        ? orderPaymentChanges
        : [...orderPaymentChanges, change(userId, { paymentStatus })],
    updatedAt: new Date().toISOString(),
  });
  refreshTasks(records, refreshed, services);
  noteOrder(records, orderId);
  const registered = registerDocument(
    records,
    owner,
    documentOfOrder(refreshed, { services, transactions: transactionsOf(records, orderId), payments }),
  );
  return tellProxies(records, Object.keys(registered).length ? records.update(refreshed, registered) : refreshed);
}
