import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { Row } from '../../rest/records';
import type { FiscalDocument, FiscalLine, FiscalRefund } from './document';

interface Parts {
  services: readonly Row[];
  /** Everything that was paid or went back. */
  transactions: readonly Row[];
  /** Those that still pay for something. */
  payments: readonly Row[];
}

const toLine =
  (isService: boolean) =>
  ({ name, quantity, total, tax, tip }: Row): FiscalLine => ({
    ...{ name: name ?? '', quantity: toAmount(quantity) || 1, isService, tax: toAmount(tax) },
    amount: round(toAmount(total) - toAmount(tax) - toAmount(tip)),
  });

const linesOf = ({ products }: Row, services: readonly Row[]): FiscalLine[] => [
  ...(products ?? []).map(toLine(false)),
  ...services.flatMap(({ serviceItems }) => (serviceItems ?? []).map(toLine(true))),
];

const withoutTips = ({ amount, tips }: Row) => round(toAmount(amount) - toAmount(tips));

const refundsAmong = (transactions: readonly Row[]): FiscalRefund[] =>
  transactions
    .filter(({ type, status }) => /refund/.test(type) && status === 'completed')
    .map(one => ({ transactionId: one.id, total: withoutTips(one), tax: toAmount(one.tax) }))
    .filter(({ total }) => total > 0);

/** What was taken and goes back, or has gone: the order no longer knows of it, but its refunds do. */
function paidBeside({ overpaid }: Row, payments: readonly Row[], read: (payment: Row) => number) {
  const returned = sumOf(payments, payment => (read(payment) * toAmount(payment.calledOff)) / payment.amount);
  const taken = sumOf(payments, ({ amount }) => amount);
  return taken ? returned + (toAmount(overpaid) * sumOf(payments, read)) / taken : 0;
}

/** A sale, once its figures are in line with its payments. */
export const documentOfOrder = (order: Row, { services, transactions, payments }: Parts): FiscalDocument => ({
  ...{ kind: 'order', id: order.id, customerId: order.requestCustomerId ?? null },
  taxReceipt: order.taxReceiptSequence,
  receiptFor: order.receiptFor ?? null,
  issuedAt: order.createdAt,
  total: round(toAmount(order.total) - toAmount(order.tip) + paidBeside(order, payments, withoutTips)),
  tax: round(toAmount(order.tax) + paidBeside(order, payments, ({ tax }) => toAmount(tax))),
  isIssued: order.paymentStatus === 'completed' && payments.length > 0,
  isCalledOff: !payments.length,
  refunds: refundsAmong(transactions),
  lines: () => linesOf(order, services),
});
