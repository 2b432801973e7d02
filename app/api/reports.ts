/*
 * Asks the server to make documents and lists those that there are. Filters and ids are turned
 * into a query string that becomes part of the address, even for the POST calls, whose body stays
 * empty. Most methods read one Report back; the list and the cash discount breakdown are the
 * exceptions. The methods for single invoices and receipts share one shape and differ in the
 * template and in the id they pass.
 */
import { buildQueryString } from '@/foundation/requests';
import { Report } from '@/models/documents/Report';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, one } from './core/answers';
import type { OrderListQuery } from './orderLists';
import { url } from './urls/reports';

/** Of which days, and what about them. */
interface ReportRequest {
  dateFrom: Date;
  dateTo: Date;
  reportType: string;
}

/** What customers have paid more because they paid by card, and what the bank will pay in. */
export interface CashDiscountBreakdownResponse {
  cashDiscount: number | null; // assumed
  deposit: number | null; // assumed
}

/** Documents that the server makes, to read, print and send. */
export class ReportsApi extends ApiCore {
  retrieveReports(userId: Id, filters: object = {}) {
    return this.get(at(url.REPORT_LIST, { userId, query: buildQueryString(filters) }), list(Report, 'reports'));
  }

  retrieveCashDiscountBreakdownByBatch(
    userId: Id,
    businessId: Id,
    batchId: Id,
  ): Promise<CashDiscountBreakdownResponse> {
    const address = atOwner(url.REPORT_USER_CASH_DISCOUNT_BREAKDOWN_BATCH, { userId, businessId, batchId });
    // Accepts the figures both wrapped and bare: {data: {cashDiscount: 3, deposit: 97}} and
    // {cashDiscount: 3, deposit: 97} give the same result. Nothing is checked or converted, so an
    // empty answer comes through as it is, whatever the declared type says.
    return this.get(address, answer => answer?.data ?? answer);
  }

  requestReportGeneration(userId: Id, businessId: Id, request: ReportRequest) {
    // The whole request, both dates and the type, travels in the query, since this is a GET and
    // has no body.
    const address = atOwner(url.REPORT_BUSINESS_GENERATE, { userId, businessId, query: buildQueryString(request) });
    return this.get(address, one(Report));
  }

  generateReportOrders(userId: Id, businessId: Id, filters: OrderListQuery) {
    const query = buildQueryString(filters);
    // `from` and `limit` stay in the query if the caller sets them, unlike in
    // generateReportOrdersAdvanced.
    return this.post(atOwner(url.REPORT_ORDER_BUSINESS_LIST_RETRIEVE, { userId, businessId, query }), {}, one(Report));
  }

  /** All that an advanced search finds, not only the page that is shown. */
  generateReportOrdersAdvanced(userId: Id, businessId: Id, { from, limit, ...filters }: OrderListQuery) {
    // `from` and `limit` were taken out in the parameter list, so the query holds the other
    // filters alone. A search showing 25 entries from the 50th on thus asks for a report without
    // those bounds.
    const values = { userId, businessId, query: buildQueryString(filters) };
    return this.post(atOwner(url.REPORT_ORDER_BUSINESS_ADVANCED_RETRIEVE, values), {}, one(Report));
  }

  generateReportOrdersInvoice(userId: Id, businessId: Id, orderId: Id) {
    // The order's id goes into the query, not into a placeholder of the template. The receipt
    // below sends the same values, so the template alone decides which document is made.
    const values = { userId, businessId, query: buildQueryString({ orderId }) };
    return this.post(atOwner(url.REPORT_ORDER_BUSINESS_INVOICE_RETRIEVE, values), {}, one(Report));
  }

  generateReportOrdersReceipt(userId: Id, businessId: Id, orderId: Id) {
    const values = { userId, businessId, query: buildQueryString({ orderId }) };
    return this.post(atOwner(url.REPORT_ORDER_BUSINESS_RECEIPT_RETRIEVE, values), {}, one(Report));
  }

  generateReportInvoicesInvoice(userId: Id, businessId: Id, invoiceId: Id) {
    const values = { userId, businessId, query: buildQueryString({ invoiceId }) };
    return this.post(atOwner(url.REPORT_INVOICE_BUSINESS_INVOICE_RETRIEVE, values), {}, one(Report));
  }

  generateReportInvoicesReceipt(userId: Id, businessId: Id, invoiceId: Id) {
    const values = { userId, businessId, query: buildQueryString({ invoiceId }) };
    return this.post(atOwner(url.REPORT_INVOICE_BUSINESS_RECEIPT_RETRIEVE, values), {}, one(Report));
  }

  generateReportQuotationsInvoice(userId: Id, businessId: Id, quotationId: Id) {
    const values = { userId, businessId, query: buildQueryString({ quotationId }) };
    return this.post(atOwner(url.REPORT_QUOTATION_BUSINESS_INVOICE_RETRIEVE, values), {}, one(Report));
  }

  generateReportTransactionReceipt(userId: Id, businessId: Id, transactionId: Id) {
    // Here the id must be that of a transaction; the id of its order belongs to
    // generateReportOrdersReceipt.
    const values = { userId, businessId, query: buildQueryString({ transactionId }) };
    return this.post(atOwner(url.REPORT_BUSINESS_TRANSACTION_RECEIPT_RETRIEVE, values), {}, one(Report));
  }
}
