import { truncateToTwoDecimals as cut, roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import type { LineFigures } from '@/models/orders/saleTotals';
import { shareOut } from '@/models/orders/shareOut';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Records, Row } from '../../rest/records';
import type { OrderAccess } from './access';
import { goodsOf } from './pay';
import { totalsOf } from './price';
import {
  billsOf,
  countReturned,
  type GivenTips,
  hasLines,
  isPurchase,
  type PaymentState,
  paymentStateOf,
  refreshOrder,
  requireUnpaid,
  servicesOf,
  sumOfTips,
  tipsBeside,
  toPayment,
  transactionsOf,
} from './refresh';
import { type Amounts, isSameTax, type Priced, settle } from './settlement';

type Fields = Record<string, any>;

/** One payer's rows. A row names the line it stands for by its id, and its price tells how much of it. */
interface PayerRows {
  products: Fields[];
  services: Fields[];
}

/** Divides amounts among the payers, each field by its own weights, to the last hundredth. */
function divide(amounts: Amounts, weights: Record<'subtotal' | 'discount' | 'tax' | 'tip', number[]>): Amounts[] {
  const share = (field: keyof typeof weights) => shareOut(amounts[field], weights[field]);
  const [subtotals, discounts, tips] = [share('subtotal'), share('discount'), share('tip')];
  const details = amounts.taxDetails.map(detail => shareOut(detail.amount, weights.tax));
  return subtotals.map((subtotal, at) => {
    const taxDetails = amounts.taxDetails.map((detail, of) => ({ ...detail, amount: details[of][at] }));
    const tax = sumOf(taxDetails, detail => detail.amount);
    const [discount, tip] = [discounts[at], tips[at]];
    return { subtotal, discount, tax, tip, total: round(subtotal - discount + tax + tip), taxDetails };
  });
}

/** Hundredths of tax go from those who pay more than their part to those who pay less: who shares alike pays alike. */
function even(bills: Amounts[], parts: number[]): Amounts[] {
  // Of equal parts a later one is owed a trace more, so that the last takes the hundredth that is left over.
  const over = bills.map((bill, at) => bill.total - parts[at] - at / 10_000);
  const [most, least] = [over.indexOf(Math.max(...over)), over.indexOf(Math.min(...over))];
  const detail = bills[most].taxDetails.findIndex(
    ({ amount }, of) => amount > 0 && bills[least].taxDetails[of].amount > 0,
  );
  if (over[most] - over[least] < 0.010001 || detail < 0) return bills;
  const add = (bill: Amounts, amount: number): Amounts => ({
    ...bill,
    tax: round(bill.tax + amount),
    total: round(bill.total + amount),
    taxDetails: bill.taxDetails.map((one, at) =>
      at === detail ? { ...one, amount: round(one.amount + amount) } : one,
    ),
  });
  const moved = bills.map((bill, at) => (at === most ? add(bill, -0.01) : at === least ? add(bill, 0.01) : bill));
  return even(moved, parts);
}

export const worthOf = (price: unknown, quantity: unknown) => toAmount(price) * toAmount(quantity ?? 1) || 1e-9;

/** How the value of each line is spread over the payers, and what they have seen of it; what nobody took stays with the first. */
function rowShares(lineIds: number[], payers: PayerRows[]): { own: number[]; seen: number }[] {
  return lineIds.map(lineId => {
    const weights = payers.map(({ products, services }) => {
      const ofProducts = products.filter(row => row.id === lineId);
      const ofServices = services.filter(row => row.id === lineId);
      return (
        sumOf(ofProducts, row => worthOf(row.price, row.quantity)) + sumOf(ofServices, row => worthOf(row.total, 1))
      );
    });
    const seen = sumOf(weights, weight => weight);
    return { own: seen ? weights.map(weight => weight / seen) : payers.map((_, at) => (at ? 0 : 1)), seen };
  });
}

/**
 * Equal parts differ by the hundredths that were left over. Who takes those has been seen, unless taxes or discounts have
 * changed the parts since.
 */
const asMeant = (shares: number[], seen: number, { subtotal: worth, total }: LineFigures): number[] => {
  if (seen === total) return shares;
  const taken = shares.filter(Boolean);
  const areEqual = (Math.max(...taken) - Math.min(...taken)) * worth < 0.011 * taken.length;
  return areEqual ? shares.map(share => (share ? 1 / taken.length : 0)) : shares;
};

/** Divides tips that were given beforehand by what each pays; who pays for that very visit takes its tip along. */
function shareTips(given: GivenTips, amounts: number[], bills: Fields[] = []): GivenTips[] {
  const shared = Object.entries(given).map(([id, tip]) => {
    const ofVisit = bills.map(bill => {
      const rows = linesOf(bill).services.filter(row => row.id === Number(id));
      return sumOf(rows, row => worthOf(row.total, 1));
    });
    return { id, shares: shareOut(tip, ofVisit.some(Boolean) ? ofVisit : amounts) };
  });
  return amounts.map((_, at) => Object.fromEntries(shared.map(({ id, shares }) => [id, shares[at]])));
}

const shareAmongBills = (given: GivenTips, bills: Fields[]) =>
  shareTips(
    given,
    bills.map(bill => bill.priced.card.total),
    bills,
  );

/** A tip for this appointment, in place of the one that it had. Nobody has paid yet. */
export function giveTip(records: Records, order: Row, serviceId: number, amount: number) {
  records.update(order, { givenTips: { ...order.givenTips, [serviceId]: amount } });
  const bills = billsOf(records, order.id);
  const shares = shareAmongBills({ [serviceId]: amount }, bills);
  for (const [at, bill] of bills.entries()) records.update(bill, { givenTips: { ...bill.givenTips, ...shares[at] } });
}

/** New bills for what is shared now, beside those that stay. Money that belongs to none of these pays the first. */
function keepBills(call: Call, { order, owner }: OrderAccess, kept: Row[], bills: Fields[]) {
  const { records, caller } = call;
  for (const bill of billsOf(records, order.id)) if (!kept.some(({ id }) => id === bill.id)) records.remove(bill.id);
  const tips = shareAmongBills(tipsBeside(order, kept), bills);
  const [first] = bills.map((bill, at) =>
    records.insert('order-bills', owner, { orderId: order.id, status: 'pending', givenTips: tips[at], ...bill }),
  );
  for (const payment of transactionsOf(records, order.id).filter(isPurchase))
    if (first && !kept.some(({ id }) => id === payment.orderPaymentBillId))
      records.update(payment, { orderPaymentBillId: first.id });
  refreshOrder(records, order.id, caller.user.id);
  return { bills: billViews(call, order) };
}

export function requireUnsplit({ records }: Call, { order }: OrderAccess) {
  if (order.orderStatus === 'canceled' || billsOf(records, order.id).length)
    throw new Refusal(409, 'order/payment_split', 'The payment of this order is split already');
}

/** Those on which somebody has paid something. */
const begunBills = ({ bills }: Pick<PaymentState, 'bills'>): Row[] =>
  bills.filter(({ settled }) => isDue(settled.paid + settled.overpaid)).map(({ bill }) => bill);

const linesOf = ({ products, services }: Fields): PayerRows => ({ products: products ?? [], services: services ?? [] });

const lessBills = (priced: Priced, bills: Row[]): Priced => {
  const untaxed = sumOf(bills, bill => bill.snapTaxExempted);
  const restAt = (kind: 'card' | 'cash') =>
    less(
      priced[kind],
      bills.map(bill => bill.priced[kind]),
      untaxed,
    );
  return { card: restAt('card'), cash: restAt('cash') };
};

/**
 * Each payer takes lines, or parts of them. Lines on a bill that somebody has begun to pay stay there; whatever else was
 * paid counts for the first payer.
 */
export function splitByLines(call: Call, access: OrderAccess, payers: PayerRows[]) {
  const { records } = call;
  const { order, owner } = access;
  const { paying, bills } = paymentStateOf(records, order);
  const begun = begunBills({ bills });
  if (!begun.length || begun.some(bill => bill.ebtAccountType)) requireUnsplit(call, access);
  const held = begun.filter(hasLines);
  const services = servicesOf(records, order.id);
  const totals = totalsOf(records, owner, order);
  const lineIds = [
    ...order.products.map((line: Fields) => line.id),
    ...services
      .filter(({ status }) => status !== 'canceled')
      .flatMap(service => service.serviceItems.map(() => service.id)),
  ];
  const shares = rowShares(lineIds, [...payers, ...held.map(linesOf)]);
  const weigh = (kind: 'card' | 'cash', field: 'subtotal' | 'discount' | 'tax' | 'tip') =>
    payers.map((_, payer) =>
      totals[kind].lines.reduce((sum, line, at) => sum + line[field] * shares[at].own[payer], 0),
    );
  const rest = lessBills(order.priced, held);
  const amountsAt = (kind: 'card' | 'cash') => {
    const { lines } = totals[kind];
    const meant = shares.map(({ own, seen }, at) => asMeant(own, seen, lines[at]));
    const parts = payers.map((_, payer) => lines.reduce((sum, line, at) => sum + line.total * meant[at][payer], 0));
    const amounts = divide(rest[kind], {
      subtotal: weigh(kind, 'subtotal'),
      discount: weigh(kind, 'discount'),
      tax: weigh(kind, 'tax'),
      tip: weigh(kind, 'tip'),
    });
    return even(amounts, parts);
  };
  const [card, cash] = [amountsAt('card'), amountsAt('cash')];
  const loose = paying.filter(payment => !held.some(({ id }) => id === payment.orderPaymentBillId));
  const first = settle({ card: card[0], cash: cash[0] }, loose.map(toPayment));
  if (isDue(first.overpaid))
    throw new Refusal(409, ErrorReferences.ORDER_SPLIT_PAID, 'The first bill is less than what was paid before');
  return keepBills(
    call,
    access,
    held,
    payers.map((payer, at) => ({ ...payer, priced: { card: card[at], cash: cash[at] } })),
  );
}

interface AmountSplit {
  cardAmount?: number;
  cashAmount?: number;
  ebtAccountType?: string | null;
}

/** A bill over a plain amount: its share of everything, with the subtotal making up the difference. */
function billOver(amounts: Amounts, total: number, withTax = true): Amounts {
  const part = amounts.total > 0 ? total / amounts.total : 0;
  const taxDetails = amounts.taxDetails.map(detail => ({ ...detail, amount: withTax ? cut(detail.amount * part) : 0 }));
  const tax = sumOf(taxDetails, detail => detail.amount);
  const [discount, tip] = [cut(amounts.discount * part), cut(amounts.tip * part)];
  return { subtotal: round(total + discount - tax - tip), discount, tax, tip, total: round(total), taxDetails };
}

const less = (amounts: Amounts, bills: Amounts[], untaxed = 0): Amounts => {
  const rest = (field: 'subtotal' | 'discount' | 'tip' | 'total') =>
    round(amounts[field] - sumOf(bills, bill => bill[field]));
  const taken = bills.flatMap(bill => bill.taxDetails);
  const taxDetails = amounts.taxDetails.map(detail => {
    const same = taken.filter(one => isSameTax(one, detail));
    const amount = detail.amount - sumOf(same, one => one.amount);
    return { ...detail, amount: round(amount - (amounts.tax ? (untaxed * detail.amount) / amounts.tax : 0)) };
  });
  const [discount, tip, total] = [rest('discount'), rest('tip'), round(rest('total') - untaxed)];
  const tax = sumOf(taxDetails, detail => detail.amount);
  return { subtotal: round(total + discount - tax - tip), discount, tax, tip, total, taxDetails };
};

/**
 * Payers take amounts; what nobody took becomes a last bill, and what was paid before a first one. Once somebody has paid
 * a bill, the others can share the rest anew.
 */
export function splitByAmounts(call: Call, access: OrderAccess, amounts: AmountSplit[], account: string | null) {
  const { records } = call;
  const { order } = access;
  const { card, cash }: Priced = order.priced;
  const { paying, settled, bills } = paymentStateOf(records, order);
  const begun = begunBills({ bills });
  if (!begun.length) requireUnsplit(call, access);
  const goodsPaid = sumOf(paying, goodsOf);
  const given = tipsBeside(order, begun);
  const wanted = amounts.map(({ cardAmount }) => toAmount(cardAmount));
  const open = lessBills(order.priced, begun).card.total + sumOfTips(given);
  const tips = shareTips(given, [...wanted, Math.max(0, round(open - sumOf(wanted, amount => amount)))]);
  const asked = amounts.map(({ cardAmount, cashAmount, ebtAccountType = account }, at) => {
    const both = [toAmount(cardAmount), toAmount(cashAmount ?? cardAmount)];
    if (!both.every(isDue)) throw new Refusal(400, 'order/split_amount', 'Each bill needs an amount');
    const givenTips = tips[at];
    const [ofCard, ofCash] = both.map(amount => round(amount - sumOfTips(givenTips)));
    // A hundredth for each rounding, and no more: whoever pays the bill in cash pays what that part costs in cash.
    if (card.total > 0 && isDue((ofCard * cash.total) / card.total - ofCash - 0.01))
      throw new Refusal(400, 'order/split_amount', 'The bill costs more than that in cash');
    const isSnap = ebtAccountType?.toLowerCase() === 'snap';
    const untaxed =
      isSnap && order.snapTotal ? cut((order.snapTax * Math.min(ofCash, order.snapTotal)) / order.snapTotal) : 0;
    const priced = { card: billOver(card, ofCard, !isSnap), cash: billOver(cash, ofCash, !isSnap) };
    return { priced, givenTips, untaxed, ebtAccountType, snapTotal: isSnap ? ofCash : 0 };
  });
  const before =
    isDue(settled.paid) && !begun.length
      ? [{ priced: { card: billOver(card, goodsPaid), cash: billOver(cash, goodsPaid) }, untaxed: 0 }]
      : [];
  const added = [...before, ...asked].map(({ untaxed, ...bill }) => ({ ...bill, snapTaxExempted: untaxed }));
  const rest = lessBills(order.priced, [...begun, ...(added as Fields[] as Row[])]);
  if (isDue(-rest.card.total)) throw new Refusal(409, 'order/split_amount', 'The bills exceed what is due');
  const last = { priced: rest, givenTips: tips.at(-1)! };
  const hasRest = isDue(rest.card.total + sumOfTips(last.givenTips));
  return keepBills(call, access, begun, [...added, ...(hasRest ? [last] : [])]);
}

const linesPaid = () => new Refusal(409, ErrorReferences.ORDER_LINES_PAID, 'That has been paid already');

/** Each bill takes as much of it as it had of what was due before. */
function shareAnew(records: Records, bills: Row[], due: Priced) {
  const [card, cash] = (['card', 'cash'] as const).map(kind => {
    const weigh = (field: 'subtotal' | 'tax' | 'tip') => bills.map(bill => bill.priced[kind][field] || 1e-9);
    const [subtotal, tax, tip] = [weigh('subtotal'), weigh('tax'), weigh('tip')];
    return divide(due[kind], { subtotal, discount: subtotal, tax, tip });
  });
  for (const [at, bill] of bills.entries()) records.update(bill, { priced: { card: card[at], cash: cash[at] } });
}

/**
 * Whoever pays for what was called off pays that much less, and what she has paid for it already is to go back. Where guests
 * share plain amounts, nobody shares anything any more once they have paid all that is left.
 */
function lowerBills({ records, caller }: Call, before: Row, order: Row, calledOff: Row[]): Row {
  const isOff = ({ id }: Fields) => calledOff.some(visit => visit.id === id);
  const begun = begunBills(paymentStateOf(records, order));
  if (!begun.length) return order;
  const bills = billsOf(records, order.id);
  const named = bills.map(bill => sumOf(linesOf(bill).services.filter(isOff), row => worthOf(row.total, 1)));
  if (!named.some(Boolean)) {
    const isPaid = isDue(-lessBills(order.priced, begun).card.total);
    for (const bill of isPaid ? bills : []) records.remove(bill.id);
    return refreshOrder(records, order.id, caller.user.id);
  }
  const gone = lessBills(before.priced, [order]);
  const weights = { subtotal: named, discount: named, tax: named, tip: named };
  const [card, cash] = [divide(gone.card, weights), divide(gone.cash, weights)];
  for (const [at, bill] of bills.entries()) {
    if (!named[at]) continue;
    const priced = { card: less(bill.priced.card, [card[at]]), cash: less(bill.priced.cash, [cash[at]]) };
    if (isDue(-priced.card.total)) throw linesPaid();
    if (isDue(priced.card.total) || begun.some(({ id }) => id === bill.id))
      records.update(bill, { priced, services: bill.services.filter((row: Fields) => !isOff(row)) });
    else records.remove(bill.id);
  }
  return refreshOrder(records, order.id, caller.user.id);
}

/**
 * After the lines of an order have changed: what was paid stays paid, on its bill and with its lines. What came on top is a
 * bill of its own; where something was taken off, those who have not begun to pay share the rest anew.
 */
export function fitBills(call: Call, access: OrderAccess, write: () => Row) {
  const { records } = call;
  const before = access.order;
  const visits = servicesOf(records, before.id);
  const calledOff = visits.filter(({ status }) => status === 'canceled');
  const cost = sumOf(calledOff, ({ total }) => total);
  const uncounted = cost ? countReturned(records, before, cost) : null;
  const written = write();
  const order = uncounted
    ? lowerBills(call, before, records.update(written, { calledOff: uncounted }), calledOff)
    : written;
  const services = servicesOf(records, order.id);
  const { paying, settled, bills } = paymentStateOf(records, order);
  const refuse = () => {
    throw linesPaid();
  };
  const hasWhole = (payment: Row) =>
    !bills.some(({ bill }) => bill.id === payment.orderPaymentBillId && hasLines(bill));
  const wanted = visits.filter(visit => !calledOff.includes(visit));
  const isLess = hasLess(before.products, order.products, 'quantity') || hasLess(wanted, services, 'subtotal');
  // Nobody can tell for which lines money went back: what is left would pay for others, too.
  if (isLess && paying.some(one => toAmount(one.refundedAmount) > 0 && hasWhole(one))) refuse();
  if (!bills.length) {
    const isCheaper = order.priced.card.total < before.priced?.card.total;
    return isCheaper && !cost && isDue(settled.overpaid - toAmount(before.overpaid)) ? refuse() : order;
  }
  const begun = begunBills({ bills });
  if (!begun.every(bill => hasAll(order, services, bill))) refuse();
  const rest = lessBills(order.priced, begun);
  if (isDue(-rest.card.total) || isDue(-rest.cash.total)) refuse();
  const all = bills.map(({ bill }) => bill);
  const more = lessBills(order.priced, all);
  const hasSameLines = all.every(bill => hasAll(order, services, bill));
  const isMore = hasSameLines && more.card.total >= 0 && more.cash.total >= 0 && more.card.tax >= 0;
  if (isMore && !isDue(more.card.total)) return order;
  const open = all.filter(bill => !begun.includes(bill));
  // A discount is for everybody who has not paid yet.
  if (!isMore && hasSameLines && open.length && isDue(rest.card.total) && !open.some(bill => bill.ebtAccountType)) {
    shareAnew(records, open, rest);
    return refreshOrder(records, order.id, call.caller.user.id);
  }
  const earlier = (line: Fields) => before.products.find(({ id }: Fields) => id === line.id)?.quantity ?? 0;
  const products = order.products
    .map(({ basePrice, agreed, ...line }: Fields) => ({ ...line, quantity: round(line.quantity - earlier(line)) }))
    .filter((line: Fields) => line.quantity > 0);
  const next = isMore ? { priced: more, products } : { priced: rest };
  // Nobody shares any more what nobody has begun to pay.
  const isWhole = !isMore && !begun.length;
  keepBills(call, access, isMore ? all : begun, isDue(next.priced.card.total) && !isWhole ? [next] : []);
  return records.get('orders', order.id)!;
}

/** Whether something was taken off. */
const hasLess = (before: Fields[] | undefined, now: Fields[], field: 'quantity' | 'subtotal') =>
  before?.some(line => toAmount(now.find(({ id }) => id === line.id)?.[field]) < toAmount(line[field]));

/** Whether everything that somebody pays for on this bill is still on the order. */
function hasAll(order: Row, services: Row[], bill: Row) {
  const rows = linesOf(bill);
  const isThere = ({ id }: Fields) => {
    const line = order.products.find((one: Fields) => one.id === id);
    const taken = sumOf(
      rows.products.filter(row => row.id === id),
      row => worthOf(row.price, row.quantity),
    );
    return line && worthOf(line.price, line.quantity) > taken - 0.011 * rows.products.length;
  };
  return (
    rows.products.every(isThere) &&
    rows.services.every(({ id }) => services.some(one => one.id === id && one.status !== 'canceled'))
  );
}

export function deleteBills(call: Call, { order }: OrderAccess) {
  const { records, caller } = call;
  requireUnpaid(records, order.id);
  for (const bill of billsOf(records, order.id)) records.remove(bill.id);
  refreshOrder(records, order.id, caller.user.id);
  return { action: 'deleted' };
}

export function billViews({ records }: Call, order: Row) {
  return paymentStateOf(records, order).bills.map(({ bill: { priced, givenTips, ...bill }, settled }) => ({
    ...bill,
    ...settled,
  }));
}
