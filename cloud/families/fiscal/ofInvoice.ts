import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import type { Records, Row } from '../../rest/records';
import { billedWhole, ordersOn } from '../collections/credit';
import { isPurchase, transactionsOf } from '../orders/refresh';
import { buyerOf, type FiscalDocument, type FiscalLine } from './document';
import { ecfsOf, OWED } from './dominican';
import { registerDocument } from './register';
import { ticketsOf } from './spain';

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
  dueDate: () => invoice.dueDate,
});

/** The office knows the order as a sale of its own, or will as soon as there is a number for it. */
const isTold = (records: Records, orderId: number) => {
  const { taxReceiptSequence, verifactuRecordId } = records.get('orders', orderId) ?? ({} as Row);
  if (taxReceiptSequence || verifactuRecordId) return true;
  // An order that was called off has lost its number, and is told all the same.
  return ecfsOf(records, { kind: 'order', id: orderId }).length > 0 || records.list(OWED, null, { orderId }).length > 0;
};

/** An invoice without the orders that were bought on credit, and told to the office on that day. */
export function withoutKnown(records: Records, invoice: Row): Row {
  const known = new Set([...ordersOn(records, invoice.id)].filter(orderId => isTold(records, orderId)));
  if (!known.size) return invoice;
  const items = (invoice.items as Row[]).filter(({ orderId }) => !known.has(orderId));
  const tax = sumOf(items, ({ taxDetails }) => sumOf(taxDetails as Row[], ({ amount }) => amount));
  return { ...invoice, items, tax, total: sumOf(items, ({ total }) => total) };
}

/**
 * The tickets that an invoice takes the place of, and what it says of the same goods. Whoever bought on credit without a tax
 * number got tickets; the invoice names her, and is the one that counts.
 */
function ticketsBehind(records: Records, { id, items, requestCustomerId }: Row) {
  const found = { ids: [] as number[], total: 0, tax: 0 };
  if (!buyerOf(records, requestCustomerId)) return found;
  for (const orderId of ordersOn(records, id)) {
    const billed = billedWhole(records, id, orderId, transactionsOf(records, orderId).filter(isPurchase));
    const tickets = billed > 0 ? ticketsOf(records, orderId) : [];
    const asked = sumOf(
      (items as Row[]).filter(one => one.orderId === orderId),
      one => one.total,
    );
    // Tips stand on the invoice alone, and what is taken off there comes off the sale.
    const part = billed > 0 ? asked / billed : 0;
    found.ids.push(...tickets.map(ticket => ticket.id as number));
    found.total += part * sumOf(tickets, ticket => ticket.total);
    found.tax += part * sumOf(tickets, ticket => ticket.tax);
  }
  return found;
}

/** Tells the tax office what it does not know yet of an invoice. What stands in the Spanish chain changes no more. */
export function registerInvoice(records: Records, invoice: Row): Row {
  const news = documentOfInvoice(withoutKnown(records, invoice));
  if (invoice.verifactuRecordId && !news.isCalledOff) return invoice;
  const tickets = ticketsBehind(records, invoice);
  const registered = registerDocument(records, records.ownerOf(invoice.id)!, {
    ...news,
    ...(tickets.ids.length && { replacedRecordIds: tickets.ids }),
    total: round(news.total + tickets.total),
    tax: round(news.tax + tickets.tax),
  });
  return Object.keys(registered).length ? records.update(invoice, registered) : invoice;
}
