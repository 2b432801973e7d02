import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import { type Call, missing } from '../../rest/call';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { deviceProfileId } from '../deviceProfile';
import { requireDuePeriod } from '../subscriptions/renewals';
import { leftAfter } from '../team/pastColleagues';
import type { OrderAccess } from './access';
import { batchFor, countInBatch } from './batches';
import { worksFor } from './booking';
import { broughtIn } from './brought';
import {
  billsOf,
  type GivenTips,
  isRefunded,
  paymentStateOf,
  refreshOrder,
  sumOfTips,
  tipOnTop,
  tipsBeside,
} from './refresh';
import { addCommissions, numberShares, paidPart } from './shares';

type Fields = Record<string, any>;

export interface PaymentReport {
  tenders: Fields[];
  /** Everything taken, tips and surcharge included, without the change. */
  amount: number;
  change?: number;
  surcharge?: number;
  tips: { userId: number | null; amount: number }[];
  cashDiscount: boolean;
  billId: number | null;
  /** The identity of a card's charge, whoever reports it. */
  onceKey?: string | null;
  /** The card was charged already: whatever is due, the money is there and must be on record. */
  isTaken?: boolean;
  /** When and by whom, where the cloud hears of it later. */
  taken?: { createdAt: string; userId: number };
  terminal?: Row | null;
  /** Where no terminal has read the card: which one it was, and for whom it was charged. */
  card?: Fields;
  merchantId?: number;
  /** It stays with the shop if the customer calls the order off. */
  cancellationProtection?: boolean;
  /** Found in a terminal's history, and not yet to be counted. */
  isUnapplied?: boolean;
}

export const findReported = (call: Call, onceKey: string | null | undefined): Row | null =>
  onceKey ? (call.records.list('transactions', null, { onceKey })[0] ?? null) : null;

/** The same for a payment of this order. Whoever believes that it is paid now has to hear that it is not. */
export function findReportedFor(call: Call, order: Row, onceKey: string | null | undefined): Row | null {
  const known = findReported(call, onceKey);
  if (known && known.orderId !== order.id)
    throw new Refusal(409, 'payment/charge_of_other_order', 'This charge has paid another order');
  return known;
}

type Asked = Pick<PaymentReport, 'cashDiscount' | 'billId'>;

/** All that is left of an order, or of one bill of it. */
function dueOf(call: Call, { order }: OrderAccess, { cashDiscount, billId }: Asked, tips: number): number {
  if (order.orderStatus === 'canceled')
    throw new Refusal(409, ErrorReferences.ORDER_CANCELED, 'The order was canceled');
  const { payments, settled, bills } = paymentStateOf(call.records, order);
  if (!payments.length) requireDuePeriod(call.records, order);
  const bill = bills.find(one => one.bill.id === billId);
  if ((billId || bills.length) && !bill) throw missing();
  const asked = bill?.settled ?? settled;
  const due = (cashDiscount ? asked.cashTotal : asked.total) - asked.paid;
  // Money that went back to one guest is asked of nobody again, and the others still pay their parts. Once goods came back,
  // what is due would be for those, too.
  if (order.orderRefunds || (!isDue(due) && isRefunded(call.records, order)))
    throw new Refusal(409, ErrorReferences.PAYMENT_COLLECT_ORDER_REFUNDED, 'The rest was refunded');
  return due + tips;
}

function requireDue(call: Call, access: OrderAccess, report: PaymentReport, tips: number) {
  const { amount } = report;
  const due = dueOf(call, access, report, tips);
  if (amount <= 0 ? isDue(due) : isDue(amount - due))
    throw new Refusal(409, 'payment/amount_exceeds_due', 'That is not what is due');
}

interface Tip {
  userId: number | null;
  amount: number;
}

/** What guests give beside this payment: the tip that they have just named, or what an earlier payment left of theirs. */
function readTips(
  records: Records,
  { tips, billId, isUnapplied }: Pick<PaymentReport, 'tips' | 'billId' | 'isUnapplied'>,
  order: Row,
) {
  const { payments, settled, bills } = paymentStateOf(records, order);
  const promised = payments.filter(one => one.tipsToCome?.length && (!billId || one.orderPaymentBillId === billId));
  const asked = bills.find(({ bill }) => bill.id === billId)?.settled ?? settled;
  // Once an order, or the bill of one payer, has its tip, devices leave theirs out of what they ask for.
  const named = asked.tip > 0 ? [] : tips.filter(tip => toAmount(tip.amount) > 0);
  return {
    named: named.map(
      ({ userId, amount }): Tip => ({
        userId: receiverOf(records, records.ownerOf(order.id)!, userId, order.createdAt),
        amount: toAmount(amount),
      }),
    ),
    // Money that does not count yet settles nothing.
    promised: isUnapplied ? [] : promised,
  };
}

/**
 * The card is charged already: a tip for somebody who does not work there is the business's own. Whoever has left since she
 * served the guests gets hers all the same.
 */
export function receiverOf(records: Records, owner: OwnerPath, given: unknown, servedAt: string): number | null {
  const userId = Number(given);
  if (!userId) return null;
  return worksFor(records, owner, userId) || leftAfter(records, owner, userId, servedAt) ? userId : null;
}

/**
 * What guests have given to single appointments before anybody has paid comes with the first payment of the order, or of the
 * bill that has a part of it, and from then on stands there: for those whom it was meant for.
 */
function passOnGivenTips(records: Records, order: Row, billId: number | null): { order: Row; given: Tip[] } {
  const bill = billId ? records.get('order-bills', billId) : null;
  const payer = bill ?? order;
  const given = Object.entries((payer.givenTips ?? {}) as GivenTips).filter(([, amount]) => amount > 0);
  if (!given.length) return { order, given: [] };
  const rest = records.update(order, { givenTips: tipsBeside(order, [payer]) });
  if (bill) records.update(bill, { givenTips: null });
  const owner = records.ownerOf(order.id)!;
  const receiverOfVisit = (id: string) => {
    const visit = records.get('services', Number(id));
    return receiverOf(records, owner, visit?.professionalUserId, visit?.startAt ?? order.createdAt);
  };
  return {
    order: rest,
    given: given.map(([id, amount]) => ({ userId: receiverOfVisit(id), amount })),
  };
}

/** A small payment brings a part of a large tip, and those after it the rest. */
function shareTips(tips: Tip[], amount: number) {
  let rest = amount;
  const now: Tip[] = [];
  const later: Tip[] = [];
  for (const tip of tips) {
    const part = Math.min(rest, tip.amount);
    rest = round(rest - part);
    if (part > 0) now.push({ ...tip, amount: part });
    if (tip.amount > part) later.push({ ...tip, amount: round(tip.amount - part) });
  }
  return { now, later };
}

/** On a split order each payment pays a bill; money that names none, or one that is gone, pays the next open one. */
export function billOf(records: Records, orderId: number, billId: number | null): number | null {
  const bills = billsOf(records, orderId);
  const known = bills.find(({ id }) => id === billId) ?? bills.find(({ status }) => status !== 'paid') ?? bills.at(-1);
  return known?.id ?? null;
}

/** What a payment leaves for the order itself. */
export const goodsOf = (payment: Row) => round(payment.amount - tipOnTop(payment) - payment.surcharge);

/**
 * The tax in a payment. Each takes what is left of the tax up to there, and the last one that of the whole order: bills may
 * have been made anew since somebody paid.
 */
function taxOf(records: Records, order: Row, payment: Row): number {
  const { paying, settled, bills } = paymentStateOf(records, order);
  const others = paying.filter(({ id }) => id !== payment.id);
  const rest = Math.max(0, round(settled.tax - sumOf(others, one => one.tax)));
  if (!isDue(settled.total - settled.paid)) return rest;
  const bill = bills.find(one => one.bill.id === payment.orderPaymentBillId);
  const earlier = others.filter(({ orderPaymentBillId }) => !bill || orderPaymentBillId === bill.bill.id);
  const asked = bill?.settled ?? settled;
  const part = paidPart([...earlier, payment], asked.total);
  return Math.min(rest, Math.max(0, round(round(asked.tax * part) - sumOf(earlier, one => one.tax))));
}

/** Its part of the service charge, which is for those who have served: the last payment brings what is left of it. */
function addAskedTips(records: Records, order: Row, payment: Row): Row {
  if (!toAmount(order.priced?.card.tip)) return payment;
  const { paying, settled } = paymentStateOf(records, order);
  const earlier = paying.filter(({ id }) => id !== payment.id);
  const given = sumOfTips(order.givenTips);
  const beside = sumOf(paying, one => tipOnTop(one) + sumOf(one.tipsToCome as Tip[], tip => tip.amount));
  const whole = round(settled.tip - beside - given);
  const part = paidPart([...earlier, payment], settled.total - given);
  const askedTips = round(round(whole * part) - sumOf(earlier, one => toAmount(one.askedTips)));
  if (askedTips <= 0) return payment;
  const asked = { ...payment, amount: askedTips, tenders: [] };
  const { id: orderId, currency } = order;
  const tips = broughtIn(records, records.ownerOf(orderId)!, [asked]).map(({ userId, part: { amount } }) => ({
    ...{ userId, amount, type: 'tip', isAsked: true, status: 'pending', orderId, currency },
  }));
  return records.update(payment, {
    askedTips,
    tips: round(payment.tips + askedTips),
    ...numberShares([...payment.transfers, ...tips], payment),
  });
}

/** What the customer has signed for it, for the team alone. */
function keepSignature({ files, body }: Call, owner: OwnerPath): number | null {
  if (!body.signatureBase64) return null;
  const drawing = Buffer.from(String(body.signatureBase64), 'base64');
  return files.write(owner, drawing, { name: 'signature.svg', type: 'image/svg+xml' }, 'private').id;
}

/** Writes down money that was taken. `about` says what for, and whose it is. */
export function insertPayment(
  call: Call,
  owner: OwnerPath,
  report: Omit<PaymentReport, 'tips' | 'billId'>,
  tips: Tip[],
  about: Fields & { currency: string },
): Row {
  const { records, caller } = call;
  const { amount, change = 0, surcharge = 0, cashDiscount, onceKey, terminal, isUnapplied } = report;
  const { currency } = about;
  const batch = terminal && !isUnapplied ? batchFor(records, owner, terminal, currency) : null;
  const { createdAt, userId: collectorUserId } = report.taken ?? {
    createdAt: new Date().toISOString(),
    userId: caller.user.id,
  };
  const heardAt = report.taken && { heardAt: new Date().toISOString() };
  const isCard = report.tenders.some(({ type }) => ['present', 'online', 'ebt'].includes(type));
  return records.insert('transactions', owner, {
    ...ownerFields(owner),
    onceKey: onceKey ?? null,
    type: 'sale',
    status: 'completed',
    state: isCard ? 'captured' : 'processed',
    processingStrategy: ['host', 'terminal'].includes(terminal?.processingStrategy)
      ? terminal?.processingStrategy
      : null,
    principalUserId: caller.user.id,
    collectorUserId,
    deviceProfileId: deviceProfileId(call, owner),
    merchantId: terminal?.merchantId ?? report.merchantId ?? null,
    ...(report.card && { paymentMethod: report.card }),
    batchId: batch?.id ?? null,
    settled: false,
    amount: round(amount),
    tips: sumOf(tips, tip => tip.amount),
    surcharge,
    change,
    cashDiscount,
    refundedAmount: 0,
    tenders: report.tenders.map((tender, at) => ({ id: at + 1, currency, createdAt, ...tender })),
    ...numberShares(
      tips.map(tip => ({ ...tip, type: 'tip', status: 'pending', orderId: about.orderId ?? null, currency })),
    ),
    historyRecoveredUnapplied: isUnapplied === true,
    ...(report.cancellationProtection && { cancellationProtection: true }),
    signatureResourceId: keepSignature(call, owner),
    createdAt,
    ...heardAt,
    ...about,
  });
}

/** The tax in a payment, once that is known, and its part of the batch. */
export function countPayment(records: Records, payment: Row, tax: number): Row {
  const { amount, tips, surcharge, batchId } = payment;
  const subtotal = round(amount - tips - surcharge - tax);
  countInBatch(records, batchId, {
    salesCount: 1,
    grossSalesAmount: amount,
    subtotalAmount: subtotal,
    taxAmount: tax,
    tipAmount: tips,
    netAmount: amount,
  });
  return records.update(payment, { subtotal, tax });
}

/** Pays all that is due. The money is taken only now: `take` gets the amount, and answers with what was taken. */
export function payRest(
  call: Call,
  access: OrderAccess,
  asked: Asked & Pick<PaymentReport, 'tips'>,
  take: (amount: number) => Omit<PaymentReport, keyof Asked | 'tips'>,
): Row {
  const { named } = readTips(call.records, asked, access.order);
  const tips = sumOf(named, tip => tip.amount);
  const amount = round(dueOf(call, access, asked, tips));
  requireDue(call, access, { ...asked, amount, tenders: [] }, tips);
  if (!isDue(amount)) throw new Refusal(409, 'payment/amount_exceeds_due', 'Nothing is due');
  return recordPayment(call, access, { ...asked, ...take(amount) });
}

/** Writes a payment and brings the order in line with it. */
export function recordPayment(call: Call, access: OrderAccess, report: PaymentReport): Row {
  const { records, caller } = call;
  const { owner } = access;
  const { named, promised } = readTips(records, report, access.order);
  if (!report.isTaken)
    requireDue(
      call,
      access,
      report,
      sumOf(named, tip => tip.amount),
    );
  const { amount, surcharge = 0, isUnapplied } = report;
  if (amount <= 0) return refreshOrder(records, access.order.id, caller.user.id);
  const orderPaymentBillId = billOf(records, access.order.id, report.billId);
  const { order, given } = isUnapplied
    ? { ...access, given: [] }
    : passOnGivenTips(records, access.order, orderPaymentBillId);
  const earlier = promised.flatMap(one => one.tipsToCome);
  const { now: tips, later } = shareTips([...earlier, ...given, ...named], amount - surcharge);
  for (const payment of promised) records.update(payment, { tipsToCome: [] });
  const taken = insertPayment(call, owner, report, tips, {
    orderId: order.id,
    orderPaymentBillId,
    principalUserId: order.userId ?? caller.user.id,
    userId: order.requestUserId ?? null,
    customerId: order.requestCustomerId ?? null,
    subscriptionSubscriberId: order.requestSubscriptionSubscriberId ?? null,
    revenueCenterId: order.revenueCenterId ?? null,
    currency: order.currency,
    tipsToCome: later,
  });
  const counted = countPayment(records, addAskedTips(records, order, taken), taxOf(records, order, taken));
  const transaction = report.isUnapplied ? counted : addCommissions(records, counted);
  refreshOrder(records, order.id, caller.user.id);
  return transaction;
}
