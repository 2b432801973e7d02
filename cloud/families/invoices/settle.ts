import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import { InvoicePaymentStatus, InvoiceStatus } from '@/models/documents/values';
import { noteInvoice } from '../../rest/feed';
import type { Records, Row } from '../../rest/records';
import { returnedSince } from '../collections/credit';
import { registerInvoice } from '../fiscal/ofInvoice';
import { endLinks } from '../orders/paymentLinks';
import { isPurchase } from '../orders/refresh';

const { COMPLETED, PARTIAL, PENDING } = InvoicePaymentStatus;

export const paymentsOfInvoice = (records: Records, invoiceId: number) =>
  records.list('transactions', null, { invoiceId });

/** What is left of a payment for the invoice itself: tips and surcharges pay nothing of it, nor what was given back. */
export const paysOf = ({ amount, tips, surcharge, refundedAmount }: Row) => {
  const goods = amount - tips - surcharge;
  return amount > 0 ? round((goods * (amount - refundedAmount)) / amount) : 0;
};

/** Brings an invoice in line with its payments, after either has changed: what was given back is owed again. */
export function settleInvoice(records: Records, invoiceId: number): Row {
  const invoice = records.get('invoices', invoiceId)!;
  const received = sumOf(paymentsOfInvoice(records, invoiceId).filter(isPurchase), paysOf);
  if (![InvoiceStatus.OPEN, InvoiceStatus.PAID].includes(invoice.invoiceStatus)) {
    if (received === toAmount(invoice.overpaid)) return invoice;
    // A card was charged while somebody called it off: all of that goes back.
    const kept = records.update(invoice, { overpaid: received, updatedAt: new Date().toISOString() });
    noteInvoice(records, invoiceId);
    return kept;
  }
  const returned = returnedSince(records, invoiceId);
  const paid = round(Math.min(invoice.total, received + returned));
  const isPaid = !isDue(invoice.total - paid);
  if (isPaid) endLinks(records, invoice, 'completed', 'invoiceId');
  const settled = records.update(invoice, {
    ...{ paid, returned, overpaid: round(Math.max(0, received + returned - invoice.total)) },
    paymentStatus: isPaid ? COMPLETED : received > 0 ? PARTIAL : PENDING,
    invoiceStatus: isPaid ? InvoiceStatus.PAID : InvoiceStatus.OPEN,
    updatedAt: new Date().toISOString(),
  });
  noteInvoice(records, invoiceId);
  return registerInvoice(records, settled);
}
