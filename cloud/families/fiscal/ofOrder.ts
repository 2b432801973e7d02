import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import type { Row } from '../../rest/records';
import { creditIn, dueDay } from '../collections/credit';
import { refundableOf } from '../orders/owedRefunds';
import { calledOffKinds } from '../orders/refresh';
import type { FiscalDocument, FiscalLine, FiscalRefund } from './document';

interface Parts {
  services: readonly Row[];
  /** Everything that was paid or went back. */
  transactions: readonly Row[];
  /** Those that still pay for something. */
  payments: readonly Row[];
}

const netOf = ({ total, tax, tip }: Row) => round(toAmount(total) - toAmount(tax) - toAmount(tip));

/** What is done at an appointment has its part of what that costs. */
function linesOfVisit(visit: Row): FiscalLine[] {
  const prices = visit.serviceItems.map(({ price }: Row) => toAmount(price));
  const [amounts, taxes] = [shareOut(netOf(visit), prices), shareOut(toAmount(visit.tax), prices)];
  return visit.serviceItems.map(({ name }: Row, at: number) => ({
    ...{ name: name ?? '', quantity: 1, isService: true, tax: taxes[at], amount: amounts[at] },
  }));
}

const linesOf = ({ products }: Row, services: readonly Row[]): FiscalLine[] => [
  ...(products ?? []).map((line: Row) => ({
    ...{ name: line.name ?? '', quantity: toAmount(line.quantity) || 1, isService: false },
    ...{ tax: toAmount(line.tax), amount: netOf(line) },
  })),
  ...services.filter(({ status }) => status !== 'canceled').flatMap(linesOfVisit),
];

const withoutTips = ({ amount, tips }: Row) => round(toAmount(amount) - toAmount(tips));

const refundsAmong = (transactions: readonly Row[]): FiscalRefund[] =>
  transactions
    .filter(({ type, status }) => /refund/.test(type) && status === 'completed')
    .map(one => ({ transactionId: one.id, total: withoutTips(one), tax: toAmount(one.tax) }))
    .filter(({ total }) => total > 0);

/** The tax in what was taken. That of visits whose money went back is estimated, unless all the money did. */
function taxTaken({ tax, overpaid }: Row, payments: readonly Row[]): number {
  const paid = sumOf(payments, payment => payment.tax);
  if (payments.length && !sumOf(payments, refundableOf)) return paid;
  if (toAmount(overpaid)) return Math.max(toAmount(tax), paid);
  return round(toAmount(tax) + sumOf(payments, payment => calledOffKinds(payment).tax));
}

/** A sale, once its figures are in line with its payments. */
export const documentOfOrder = (order: Row, { services, transactions, payments }: Parts): FiscalDocument => ({
  ...{ kind: 'order', id: order.id, customerId: order.requestCustomerId ?? null },
  taxReceipt: order.taxReceiptSequence,
  receiptFor: order.receiptFor ?? null,
  // Whoever books weeks ahead, or eats past midnight, gets it once all is paid.
  issuedAt: [order, ...payments]
    .map(({ createdAt }) => createdAt)
    .sort()
    .at(-1),
  // What was taken and has gone back belongs to the sale, too: the order no longer knows of it, but its refunds do.
  total: round(sumOf(payments, withoutTips) + toAmount(order.total) - toAmount(order.paid)),
  tax: taxTaken(order, payments),
  isIssued: order.paymentStatus === 'completed' && payments.length > 0,
  isCalledOff: !payments.length,
  refunds: refundsAmong(transactions),
  lines: () => linesOf(order, services),
  // Whoever pays any of it on credit does so under terms that say when.
  dueDate(shop) {
    const [credit] = payments.flatMap(payment => creditIn(payment) ?? []);
    return credit && dueDay(shop, credit.creditProfileId, this.issuedAt);
  },
});
