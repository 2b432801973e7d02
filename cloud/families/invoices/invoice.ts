/*
 * Describes to the general document functions how an invoice behaves: which fields it takes, when
 * it may be changed or canceled, and what follows when it is issued, corrected or canceled.
 * Issuing and correcting bring the sales, then the stock, then the payment state in line, each
 * step handing its row to the next. The checks at the top are shared with merging, so both agree
 * on what still counts as untouched.
 */
import { Invoice, receivedFor } from '@/models/documents/Invoice';
import { InvoicePaymentStatus, InvoiceStatus, InvoiceType } from '@/models/documents/values';
import { Refusal } from '../../http';
import { type Call, hasRight, requireNamed } from '../../rest/call';
import { noteInvoice } from '../../rest/feed';
import type { Row } from '../../rest/records';
import { billSales, dueDay } from '../collections/credit';
import { deviceProfileId } from '../deviceProfile';
import type { DocumentKind } from '../documents/document';
import { registerInvoice } from '../fiscal/ofInvoice';
import { endLinks } from '../orders/paymentLinks';
import { newReference } from '../orders/save';
import { links, transactionView } from '../orders/view';
import { syncGoods } from './goods';
import { paymentsOfInvoice, settleInvoice } from './settle';

export const notEditable = () => new Refusal(409, 'invoice/not_editable', 'This invoice can no longer be changed');

/** What was given to a customer or a tax office stays as it is. */
export const isUnpaid = (row: Row) => row.invoiceStatus === InvoiceStatus.OPEN && !(receivedFor(row) > 0);
export const isRegistered = ({ taxReceiptSequence, verifactuRecordId }: Row) =>
  !!(taxReceiptSequence || verifactuRecordId);

function prepare(call: Call, fields: Record<string, any>, before: Row | null) {
  const customerId = fields.requestCustomerId ?? before?.requestCustomerId;
  requireNamed(call, 'customers', customerId, before?.requestCustomerId);
  // When no such customer is found, the row as it was stands in, so its credit profile is kept.
  const customer = call.records.getOwn(call.owner, 'customers', customerId) ?? before;
  const since = {
    type: InvoiceType.QUICK_INVOICE,
    paid: 0,
    paymentStatus: InvoicePaymentStatus.PENDING,
    deviceProfileId: deviceProfileId(call, call.owner),
  };
  // The starting values come before `fields`, so a field that is given wins over them, and an
  // update never resets `paid` or the status to them. The credit profile comes last and always
  // follows the customer.
  return { ...(!before && since), ...fields, creditProfileId: customer?.creditProfileId ?? null };
}

/** Lists have no payments: they would be read for each row. */
export const invoiceRow = ({ records, owner }: Call) => {
  const link = links(records);
  return (row: Row): Row => ({ ...row, requestCustomer: link('customers', row.requestCustomerId, owner) });
};

export const invoice: DocumentKind = {
  collection: 'invoices',
  model: Invoice,
  numbers: 'invoice-sequence',
  status: 'invoiceStatus',
  fields: 'requestCustomerId dueDate notes revenueCenterId',
  prepare,
  requireEditable(_, row) {
    // A draft passes whatever else it holds. An open invoice passes while nothing was received and
    // it has neither a receipt sequence nor a fiscal record; one of these is enough to refuse.
    if (row.invoiceStatus !== InvoiceStatus.DRAFT && (!isUnpaid(row) || isRegistered(row))) throw notEditable();
  },
  /** Tax offices want to hear of it from here on. */
  issued(call, row) {
    const { records } = call;
    if (!row.requestCustomerId) throw new Refusal(409, 'invoice/customer', 'Who is the invoice for?');
    if (!row.items.length) throw new Refusal(409, 'document/empty', 'The document has no lines');
    // A date on the invoice wins; without one the credit profile sets it, and without a profile
    // there is none.
    const dueDate = row.dueDate ?? (row.creditProfileId ? dueDay(call, row.creditProfileId) : null);
    const billed = billSales(records, records.update(row, { reference: newReference(), dueDate }));
    // Settling comes last and reads the invoice again by its id, so the changes before it must be
    // stored by then.
    return settleInvoice(records, syncGoods(records, billed).id);
  },
  corrected: ({ records }, row) => settleInvoice(records, syncGoods(records, billSales(records, row)).id),
  requireCancelable(_, row) {
    // Settled by returned goods alone: with a total of 50, 50 returned and no payment,
    // `settleInvoice` marks it paid, yet no money came in, so it may still be canceled.
    const isGone = row.invoiceStatus === InvoiceStatus.PAID && row.returned > 0 && !(receivedFor(row) > 0);
    if (row.invoiceStatus !== InvoiceStatus.DRAFT && !isUnpaid(row) && !isGone) throw notEditable();
  },
  canceled({ records }, row) {
    endLinks(records, row, 'canceled', 'invoiceId');
    noteInvoice(records, row.id);
    // The row must carry its new status here: `syncGoods` gives goods back only when the invoice
    // is neither open nor paid.
    return registerInvoice(records, syncGoods(records, billSales(records, row)));
  },
  view: call => {
    const read = invoiceRow(call);
    const mayRead = hasRight(call.records, call.caller, call.owner);
    // Tells only whether there are files. Without the right it is false even if some exist, and
    // nothing is looked up.
    const hasFiles = ({ id }: Row) =>
      mayRead && call.records.list('invoice-attachments', null, { invoiceId: id }).length > 0;
    return row => ({
      ...read(row),
      transactions: paymentsOfInvoice(call.records, row.id).map(transactionView),
      attachments: hasFiles(row),
    });
  },
};
