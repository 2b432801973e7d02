/*
 * Searches, reads, writes and converts quotations, and handles their numbering settings. A
 * Quotation is turned into a plain record on its way out, by `quotationRecord` for saving and by
 * `documentRecord` alone for a preview, and answers are mostly read back into models. Status
 * changes have an address of their own and carry nothing but the status. Converting yields the
 * quotation and the new order together.
 */
import { writeDay } from '@/foundation/format/readDate';
import { Quotation } from '@/models/documents/Quotation';
import type { QuotationStatus } from '@/models/documents/values';
import type { Json } from '@/models/Model';
import { QuotationSequence } from '@/models/orders/OrderSequence';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { one, tolerantList } from './core/answers';
import { pick } from './core/wire';
import { documentRecord, readTotals } from './documentRecord';
import { url } from './urls/quotations';

/**
 * `validUntil` goes through writeDay instead of being picked: a Date put into JSON as it is
 * becomes an instant in UTC, which can fall on a neighbouring day. The fields of documentRecord
 * are spread last and would win if a name occurred twice.
 */
const quotationRecord = (quotation: Quotation) => ({
  ...pick(quotation, 'requestCustomerId', 'quotationStatus', 'currency', 'notes'),
  validUntil: writeDay(quotation.validUntil),
  ...documentRecord(quotation),
});

const readQuotations = tolerantList(Quotation, 'quotations');

/** Prices that customers are offered for a while. */
export class QuotationsApi extends ApiCore {
  searchQuotations(userId: Id, businessId: Id, filters: Json) {
    const address = atOwner(url.QUOTATION_USER_SEARCH, { userId, businessId });
    // The reader gets a list even when the body is empty or its `quotations` are null or missing,
    // so a search without finds gives an empty list.
    return this.post(address, filters, body => readQuotations({ quotations: body?.quotations ?? [] }));
  }

  retrieveQuotation(userId: Id, businessId: Id, quotationId: Id) {
    return this.get(atOwner(url.QUOTATION_USER_RETRIEVE, { userId, businessId, quotationId }), one(Quotation));
  }

  createQuotation(userId: Id, businessId: Id, quotation: Quotation) {
    const address = atOwner(url.QUOTATION_USER_CREATE, { userId, businessId });
    return this.post(address, quotationRecord(quotation), one(Quotation));
  }

  updateQuotation(userId: Id, businessId: Id, quotationId: Id, quotation: Quotation) {
    const address = atOwner(url.QUOTATION_USER_UPDATE, { userId, businessId, quotationId });
    return this.put(address, quotationRecord(quotation), one(Quotation));
  }

  updateQuotationStatus(userId: Id, businessId: Id, quotationId: Id, quotationStatus: QuotationStatus) {
    const address = atOwner(url.QUOTATION_USER_STATUS, { userId, businessId, quotationId });
    return this.put(address, { quotationStatus }, one(Quotation));
  }

  previewQuotation(userId: Id, businessId: Id, quotation: Quotation) {
    const address = atOwner(url.QUOTATION_USER_PREVIEW, { userId, businessId });
    // Only the part that documentRecord writes is sent, without customer, status, currency, notes
    // or validity. No quotation id is needed, so an unsaved quotation can be previewed too.
    return this.post(address, documentRecord(quotation), readTotals);
  }

  /** Makes an order of it. How that is to reach the customer may have been settled already. */
  convertQuotation(userId: Id, businessId: Id, quotationId: Id, fulfillmentSetup?: Json | null) {
    const address = atOwner(url.QUOTATION_USER_CONVERT, { userId, businessId, quotationId });
    // Without a setup the key is left out altogether rather than sent as null. The quotation
    // becomes a model, while the order stays raw JSON that the caller has to read.
    return this.post(address, fulfillmentSetup ? { fulfillmentSetup } : {}, ({ quotation, order }) => ({
      quotation: new Quotation().deserialize(quotation),
      order: order as Json,
    }));
  }

  generateQuotationPdf(userId: Id, businessId: Id, quotationId: Id): Promise<string | null> {
    const address = atOwner(url.QUOTATION_USER_PDF, { userId, businessId, quotationId });
    // Gives the address of the document, not its content; null means that the answer named none.
    return this.post(address, {}, body => body?.url ?? null);
  }

  retrieveQuotationSequenceConfig(userId: Id, businessId: Id) {
    return this.get(atOwner(url.QUOTATION_USER_SEQUENCE, { userId, businessId }), one(QuotationSequence));
  }

  updateQuotationSequenceConfig(userId: Id, businessId: Id, settings: Partial<QuotationSequence>) {
    return this.put(atOwner(url.QUOTATION_USER_SEQUENCE, { userId, businessId }), settings, one(QuotationSequence));
  }
}
