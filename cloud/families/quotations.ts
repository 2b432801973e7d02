/*
 * Ties the routes for quotations to the code that answers them. Creating, changing, previewing and
 * retrieving use the shared document functions, each given the same quotation description, while
 * converting and printing have answers of their own. The list is read-only, so writing goes
 * through the rules. Those rules are open to staff, whereas the list and the number sequence are
 * declared for managers.
 */
import { Quotation } from '@/models/documents/Quotation';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { changeStatus, createDocument, previewDocument, retrieveDocument, updateDocument } from './documents/document';
import { issuedNumbers } from './documents/numbers';
import { convertQuotation } from './quotations/convert';
import { quotationPaper, quotationPdf } from './quotations/paper';
import { quotation, quotationRow } from './quotations/quotation';

/**
 * Shared by the printed report and the list, so that both hang on the same launcher permission; a
 * change here moves them together.
 */
const entries = [BusinessRolePermissionsEnum.LAUNCHER_INVOICES];

/** What the house has offered in writing, at which prices and until when. */
export const quotations: Family = {
  rules: {
    'POST QUOTATION_BUSINESS_CREATE': byStaff(createDocument(quotation)),
    'PUT QUOTATION_BUSINESS_UPDATE': byStaff(updateDocument(quotation)),
    'PUT QUOTATION_BUSINESS_STATUS': byStaff(changeStatus(quotation)),
    'POST QUOTATION_BUSINESS_PREVIEW': byStaff(previewDocument(quotation)),
    'GET QUOTATION_BUSINESS_RETRIEVE': byStaff(retrieveDocument(quotation)),
    'POST QUOTATION_BUSINESS_CONVERT': byStaff(convertQuotation),
    'POST QUOTATION_BUSINESS_PDF': byStaff(quotationPdf),
    'POST REPORT_QUOTATION_BUSINESS_INVOICE_RETRIEVE': inLauncher(entries, byStaff(quotationPaper)),
  },
  resources: {
    quotations: inLauncher(
      entries,
      byManager({
        model: Quotation,
        list: 'quotations',
        readOnly: true,
        search: ['sequence', 'requestCustomerId>customers.fullName'],
        filters: ['quotationStatus', 'requestCustomerId', 'deviceProfileId', 'createdAt as date'],
        order: ['-createdAt'],
        page: 25,
        compose: quotationRow,
      }),
    ),
    'quotation-sequence': byManager(issuedNumbers),
  },
};
