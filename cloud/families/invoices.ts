/*
 * Maps invoice requests to the functions that answer them. Under `rules`, a key of method and name
 * leads straight to an answer; under `resources`, a description names the model, filters, order
 * and links of a collection. Updating, changing status, previewing and retrieving use general
 * document functions that are handed the `invoice` kind, so its hooks decide what is allowed
 * there, while creating, paying, merging and printing have functions of their own. The invoice
 * list is marked `readOnly`, and its rows are built by `invoiceRow`, without payments. Each answer
 * is wrapped by who may ask for it, `byStaff` or `byManager`.
 */
import { Invoice } from '@/models/documents/Invoice';
import { InvoiceAttachment } from '@/models/orders/OrderAttachment';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { changeStatus, previewDocument, retrieveDocument, updateDocument } from './documents/document';
import { issuedNumbers } from './documents/numbers';
import { createInvoice } from './invoices/create';
import { draftFromFile } from './invoices/fromFile';
import { invoice, invoiceRow } from './invoices/invoice';
import { mergeCandidates, mergeInvoices } from './invoices/merge';
import { invoicePaper } from './invoices/paper';
import { payByCard, payByHand, payOnline } from './invoices/pay';

/**
 * Shared by the five places that are also wrapped in `inLauncher`: drafting from a file, the two
 * papers and the two lists. A change here reaches all five at once; the other rules and
 * `invoice-sequence` do not look at it.
 */
const entries = [BusinessRolePermissionsEnum.LAUNCHER_INVOICES];

/** What customers owe in writing, and what they pay of it. */
export const invoices: Family = {
  rules: {
    'POST INVOICE_BUSINESS_CREATE': byStaff(createInvoice),
    'PUT INVOICE_BUSINESS_UPDATE': byStaff(updateDocument(invoice)),
    'PUT INVOICE_BUSINESS_STATUS_UPDATE': byStaff(changeStatus(invoice)),
    'POST INVOICE_BUSINESS_FROM_FILE': inLauncher(entries, byManager(draftFromFile)),
    'POST INVOICE_BUSINESS_PREVIEW_TOTALS': byStaff(previewDocument(invoice)),
    'GET INVOICE_BUSINESS_RETRIEVE': byStaff(retrieveDocument(invoice)),
    'POST INVOICE_BUSINESS_PAYMENT': byStaff(payByHand),
    'POST INVOICE_BUSINESS_CARD_PAYMENT': byStaff(payByCard),
    'POST INVOICE_BUSINESS_ONLINE_PAYMENT': byStaff(payOnline),
    'GET INVOICE_BUSINESS_MERGE_CANDIDATES': byStaff(mergeCandidates),
    'POST REPORT_INVOICE_BUSINESS_INVOICE_RETRIEVE': inLauncher(entries, byStaff(invoicePaper('invoice-invoice'))),
    'POST REPORT_INVOICE_BUSINESS_RECEIPT_RETRIEVE': inLauncher(entries, byStaff(invoicePaper('invoice-receipt'))),
    'POST INVOICE_BUSINESS_MERGE': byStaff(mergeInvoices),
  },
  resources: {
    invoices: inLauncher(
      entries,
      byManager({
        model: Invoice,
        list: 'invoices',
        readOnly: true,
        search: ['sequence', 'reference', 'requestCustomerId>customers.fullName'],
        filters: [
          'invoiceStatus',
          'paymentStatus',
          'type',
          'requestCustomerId',
          'revenueCenterId',
          'deviceProfileId',
          'createdAt as date',
        ],
        switches: { unpaid: { invoiceStatus: 'open' } },
        order: ['-createdAt'],
        links: ['requestCustomerId'],
        page: 20,
        compose: invoiceRow,
      }),
    ),
    'invoice-attachments': inLauncher(
      entries,
      byManager({
        model: InvoiceAttachment,
        list: 'attachments',
        unnamed: true,
        secret: true,
        parent: 'invoiceId',
        refs: { invoiceId: 'invoices' },
        links: ['invoiceId'],
        order: ['-createdAt'],
      }),
    ),
    'invoice-sequence': byManager(issuedNumbers),
  },
};
