/*
 * Creates, finds, changes and merges invoices, keeps their attachments and numbering, and reports
 * what has been paid of them. Saving and previewing build their lines with the same helper, so the
 * totals that somebody sees come from the same lines that are later stored. There are three ways
 * to report a payment: tenders, a card on a terminal, or a stored payment method. Each of them
 * sends its tips through `tipEntries` and gives back the invoice as the server then has it, which
 * should replace the caller's copy.
 */
import { writeDay } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import { Invoice, type InvoiceItem } from '@/models/documents/Invoice';
import type { InvoiceStatus } from '@/models/documents/values';
import { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import type { Json } from '@/models/Model';
import { InvoiceAttachment, InvoiceAttachmentType } from '@/models/orders/OrderAttachment';
import { InvoiceSequence } from '@/models/orders/OrderSequence';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { listOrNone, one, tolerantList } from './core/answers';
import { form, type Upload } from './core/forms';
import { atCounter } from './core/once';
import { pick } from './core/wire';
import { documentRecord, readTotals } from './documentRecord';
import { type TenderInput, tenderEntry } from './payments';
import { type TipInput, tipEntries } from './tips';
import { url } from './urls/invoices';

/** Somebody, or something, reads the whole paper. */
const READING_MS = 300_000;

/**
 * Shared by the list, the search and the merge candidates, which all expect their invoices under
 * the same key.
 */
const readInvoices = tolerantList(Invoice, 'invoices');

/**
 * The second argument tells `documentRecord` what an invoice line has of its own: the order that
 * it bills.
 */
const linesOf = (invoice: Invoice) => documentRecord(invoice, ({ orderId }: InvoiceItem) => ({ orderId }));

/**
 * The body for creating and updating. Blank notes become null: "  " is trimmed to an empty text,
 * which `||` then replaces. The lines are spread last, so their keys win if a name occurs twice.
 */
const invoiceRecord = (invoice: Invoice) => ({
  ...pick(invoice, 'requestCustomerId', 'creditProfileId', 'currency', 'revenueCenterId', 'invoiceStatus'),
  dueDate: writeDay(invoice.dueDate),
  notes: invoice.notes?.trim() || null,
  ...linesOf(invoice),
});

/** What a card has paid on a terminal. */
interface InvoiceCharge {
  terminalId: Id;
  amount: number;
  /**
   * Typed as unknown because nothing here looks into it; it is passed on just as the caller gives
   * it.
   */
  payload: unknown;
  signatureBase64?: string | null;
  /**
   * Missing counts as 0. It is sent beside `amount` and never added to it here.
   */
  surcharge?: number;
}

/** What customers owe in writing, and what they have paid of it. */
export class InvoicesApi extends ApiCore {
  retrieveInvoices(userId: Id, businessId: Id, page = 0, pageSize = 20) {
    // Pages count from 0, so the defaults ask for the first 20 invoices.
    const query = buildQueryString({ page, pageSize });
    return this.get(atOwner(url.INVOICE_USER_LIST, { userId, businessId, query }), readInvoices);
  }

  searchInvoices(userId: Id, businessId: Id, filters: Json) {
    return this.post(atOwner(url.INVOICE_USER_SEARCH, { userId, businessId }), filters, readInvoices);
  }

  retrieveInvoice(userId: Id, businessId: Id, invoiceId: Id) {
    return this.get(atOwner(url.INVOICE_USER_RETRIEVE, { userId, businessId, invoiceId }), one(Invoice));
  }

  /** An offer that it bills is accepted with it. */
  createInvoice(userId: Id, businessId: Id, invoice: Invoice, quotationId?: Id) {
    // Without a quotation the key is absent, not null. `updateInvoice` never sends one, so an
    // offer can be tied to its invoice only here.
    const record = { ...invoiceRecord(invoice), ...(quotationId && { quotationId }) };
    return this.post(atOwner(url.INVOICE_USER_CREATE, { userId, businessId }), record, one(Invoice));
  }

  updateInvoice(userId: Id, businessId: Id, invoiceId: Id, invoice: Invoice) {
    const address = atOwner(url.INVOICE_USER_UPDATE, { userId, businessId, invoiceId });
    return this.put(address, invoiceRecord(invoice), one(Invoice));
  }

  updateInvoiceStatus(userId: Id, businessId: Id, invoiceId: Id, invoiceStatus: InvoiceStatus) {
    const address = atOwner(url.INVOICE_USER_STATUS_UPDATE, { userId, businessId, invoiceId });
    // Sends nothing but the status, so other edits to the invoice stay unsaved. `updateInvoice`
    // sends the status as well, along with everything else.
    return this.put(address, { invoiceStatus }, one(Invoice));
  }

  previewInvoiceTotals(userId: Id, businessId: Id, invoice: Invoice) {
    const address = atOwner(url.INVOICE_USER_PREVIEW_TOTALS, { userId, businessId });
    // Sends just the customer, the currency and the lines; due date and notes are left out. The
    // answer is read as totals and not as an Invoice.
    return this.post(address, { ...pick(invoice, 'requestCustomerId', 'currency'), ...linesOf(invoice) }, readTotals);
  }

  retrieveInvoiceMergeCandidates(userId: Id, businessId: Id, invoiceId: Id) {
    return this.get(atOwner(url.INVOICE_USER_MERGE_CANDIDATES, { userId, businessId, invoiceId }), readInvoices);
  }

  mergeInvoices(userId: Id, businessId: Id, invoiceId: Id, invoiceIds: readonly Id[]) {
    // The address names one invoice and the body lists the others to merge with it; a single
    // invoice comes back.
    return this.post(atOwner(url.INVOICE_USER_MERGE, { userId, businessId, invoiceId }), { invoiceIds }, one(Invoice));
  }

  // Papers -------------------------------------------------------------------------------------------------------------

  generateInvoiceFromFile(userId: Id, businessId: Id, file: Upload) {
    const address = atOwner(url.INVOICE_USER_FROM_FILE, { userId, businessId });
    // Waits up to five minutes, like the reading of a supplier's paper in InventoryApi, but the
    // answer is read as an Invoice and not as a draft.
    return this.post(address, form({ file }), one(Invoice), { timeout: READING_MS });
  }

  createInvoiceAttachment(
    userId: Id,
    businessId: Id,
    invoiceId: Id,
    file: Upload,
    type: InvoiceAttachmentType = InvoiceAttachmentType.SOURCE,
  ) {
    const address = atOwner(url.INVOICE_BUSINESS_ATTACHMENTS, { userId, businessId, invoiceId });
    return this.post(address, form({ file, type }), one(InvoiceAttachment));
  }

  retrieveInvoiceAttachments(userId: Id, businessId: Id, invoiceId: Id) {
    const address = atOwner(url.INVOICE_BUSINESS_ATTACHMENTS, { userId, businessId, invoiceId });
    return this.get(address, listOrNone(InvoiceAttachment, 'attachments'));
  }

  retrieveInvoiceDgiiDocuments(userId: Id, businessId: Id, invoiceId: Id) {
    const address = atOwner(url.INVOICE_BUSINESS_DGII_DOCUMENTS, { userId, businessId, invoiceId });
    return this.get(address, listOrNone(DgiiOrderDocument, 'documents'));
  }

  retrieveInvoiceSequenceConfig(userId: Id, businessId: Id) {
    return this.get(atOwner(url.INVOICE_USER_SEQUENCE, { userId, businessId }), one(InvoiceSequence));
  }

  updateInvoiceSequenceConfig(userId: Id, businessId: Id, settings: Partial<InvoiceSequence>) {
    // The settings may be partial and are sent as given, so a field that the caller leaves out is
    // not mentioned in the request.
    return this.put(atOwner(url.INVOICE_USER_SEQUENCE, { userId, businessId }), settings, one(InvoiceSequence));
  }

  // Payments -----------------------------------------------------------------------------------------------------------

  invoicePaymentReceived(
    userId: Id,
    businessId: Id,
    invoiceId: Id,
    amount: number,
    tenders: readonly TenderInput[] = [],
    tips: readonly TipInput[] = [],
  ) {
    // With no tenders the key is left out entirely, so a plain payment of 50 reports the amount,
    // the two fixed values and the tips. With tenders, `terminalTransactionId` comes after the
    // spread, so it overrides whatever `tenderEntry` gave and is null when the tender has none.
    const report = {
      ...{ amount, cashDiscount: false, skippedTotal: 0, tips: tipEntries(tips) },
      ...(tenders.length > 0 && {
        tenders: tenders.map(tender => ({
          ...tenderEntry(tender),
          terminalTransactionId: tender.terminalTransactionId ?? null,
        })),
      }),
    };
    // Of the three payment reports, this is the only one that passes `atCounter` to the request.
    return this.post(
      atOwner(url.INVOICE_USER_PAYMENT, { userId, businessId, invoiceId }),
      report,
      one(Invoice),
      atCounter,
    );
  }

  invoiceCardPaymentReceived(
    userId: Id,
    businessId: Id,
    invoiceId: Id,
    { terminalId, amount, payload, signatureBase64, surcharge = 0 }: InvoiceCharge,
    tips: readonly TipInput[] = [],
  ) {
    // The terminal is part of the address and does not appear in the body.
    const address = atOwner(url.INVOICE_USER_CARD_PAYMENT, { userId, businessId, invoiceId, terminalId });
    const report = { amount, surcharge, cashDiscount: false, skippedTotal: 0, payload, signatureBase64 };
    return this.post(address, { ...report, tips: tipEntries(tips) }, one(Invoice));
  }

  invoiceOnlinePaymentReceived(
    userId: Id,
    businessId: Id,
    invoiceId: Id,
    paymentMethodId: Id,
    amount: number,
    tips: readonly TipInput[] = [],
  ) {
    const address = atOwner(url.INVOICE_USER_ONLINE_PAYMENT, { userId, businessId, invoiceId });
    // Here the payment method goes into the body, unlike the terminal of a card payment, and there
    // is no surcharge.
    const report = { paymentMethodId, amount, cashDiscount: false, skippedTotal: 0, tips: tipEntries(tips) };
    return this.post(address, report, one(Invoice));
  }
}
