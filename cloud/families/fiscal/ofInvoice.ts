import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import type { Records, Row } from '../../rest/records';
import { ordersOn } from '../collections/credit';
import type { FiscalDocument, FiscalLine } from './document';
import { OWED } from './dominican';
import { registerDocument } from './register';

const { OPEN, PAID, VOID, CANCELED } = InvoiceStatus;

const toLine = ({ title, quantity, subtotal, discount, taxDetails }: Row): FiscalLine => ({
  ...{ name: title ?? '', quantity: toAmount(quantity) || 1, isService: false },
  amount: round(toAmount(subtotal) - toAmount(discount)),
  tax: sumOf(taxDetails as Row[], tax => tax.amount),
});

/** An invoice counts from the moment in which it is issued, whoever has paid. */
export const documentOfInvoice = (invoice: Row): FiscalDocument => ({
  ...{ kind: 'invoice', id: invoice.id, number: invoice.sequence, customerId: invoice.requestCustomerId ?? null },
  taxReceipt: invoice.taxReceiptSequence,
  issuedAt: invoice.issuedAt ?? invoice.createdAt,
  total: toAmount(invoice.total),
  tax: toAmount(invoice.tax),
  isIssued: [OPEN, PAID].includes(invoice.invoiceStatus),
  isCalledOff: [VOID, CANCELED].includes(invoice.invoiceStatus),
  // What was given back of it is owed again: the invoice itself stands.
  refunds: [],
  lines: () => (invoice.items ?? []).map(toLine),
});

/** The office knows the order as a sale of its own, or will as soon as there is a number for it. */
const isTold = (records: Records, orderId: number) => {
  const { taxReceiptSequence, verifactuRecordId } = records.get('orders', orderId) ?? ({} as Row);
  return !!taxReceiptSequence || !!verifactuRecordId || records.list(OWED, null, { orderId }).length > 0;
};

/** An invoice without the orders that were bought on credit, and told to the office on that day. */
export function withoutKnown(records: Records, invoice: Row): Row {
  const known = new Set([...ordersOn(records, invoice.id)].filter(orderId => isTold(records, orderId)));
  if (!known.size) return invoice;
  const items = (invoice.items as Row[]).filter(({ orderId }) => !known.has(orderId));
  const tax = sumOf(items, ({ taxDetails }) => sumOf(taxDetails as Row[], ({ amount }) => amount));
  return { ...invoice, items, tax, total: sumOf(items, ({ total }) => total) };
}

/** Tells the tax office what it does not know yet of an invoice. */
export function registerInvoice(records: Records, invoice: Row): Row {
  const news = withoutKnown(records, invoice);
  if (!news.items.length) return invoice;
  const registered = registerDocument(records, records.ownerOf(invoice.id)!, documentOfInvoice(news));
  return Object.keys(registered).length ? records.update(invoice, registered) : invoice;
}
