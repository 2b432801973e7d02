/*
 * Handles numbered tax receipts, the registration of sales, and the steps by which a small
 * business sets that registration up. Calls that name only a business build their address with
 * `at`; most of those that also name a user go through `atOwner`. Generating a receipt gives back
 * the whole order or invoice, but the other writes read their answer with `nothing`, so a caller
 * who wants the new state has to ask for it afterwards. For the small business that means
 * `retrieveLiteVerifactuState` after one of the save calls.
 */
import { writeDay } from '@/foundation/format/readDate';
import { Invoice } from '@/models/documents/Invoice';
import { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import { DgiiRncCompany } from '@/models/fiscal/DgiiRncCompany';
import { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { TaxReceiptType } from '@/models/fiscal/values';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import type { Address } from '@/models/places/Address';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { url } from './urls/fiscalRecords';

/** What signs the electronic documents of a business. */
interface TaxCertificate {
  /** Electronic documents are in use. */
  ecf: boolean;
  password?: string | null;
  /**
   * Counts as a file only once it has a `uri`; name and type may be missing and are then filled
   * in.
   */
  certificate?: Partial<Upload> | null;
}

/** Under whose name a small business registers its sales: its own, or this platform's. */
export type VerifactuMode = 'business' | 'tandrel';

/**
 * Held in the app's own terms, with addresses as models. `saveLiteFiscal` flattens the two
 * addresses and sends the rest as it is.
 */
export interface LiteFiscalData {
  verifactuMode: VerifactuMode;
  taxId: string | null;
  legalName: string | null;
  address: Address | null;
  legalRepresentativeName: string | null;
  legalRepresentativeTaxId: string | null;
  legalRepresentativeAddress: Address | null;
}

/** How the documents of one kind are numbered. */
export interface DocumentSeries {
  kind: 'sale' | 'refund' | 'rectification' | 'summary';
  series: string;
  nextNumber: number;
}

/** How far a small business has come. */
export interface LiteVerifactuState extends Partial<LiteFiscalData> {
  /**
   * Everything in this type can be missing as well as null, including what comes from
   * LiteFiscalData, because the answer is passed on without defaults.
   */
  activationStatus?: string | null;
  externalReference?: string | null;
  businessName?: string | null;
  phoneNumber?: Json | null;
  series?: DocumentSeries[] | null;
}

/**
 * One reader for the records of an order, of an invoice, and those that need attention, so all
 * three expect them under the same key.
 */
const records = listOrNone(VerifactuRecord, 'records');

/**
 * No address stays null instead of becoming a record of empty fields. The nested country shrinks
 * to its id: a country with id 7 gives `countryId: 7`, and an address without one gives
 * `countryId: null`.
 */
const postalRecord = (address: Address | null) =>
  address && {
    countryId: address.country?.id ?? null,
    ...pick(address, 'firstLine', 'secondLine', 'city', 'state', 'postalCode', 'formatted', 'latitude', 'longitude'),
  };

/** What tax offices hear of sales, and the numbers that they hand out. */
export class FiscalRecordsApi extends ApiCore {
  // Numbered tax receipts ----------------------------------------------------------------------------------------------

  retrieveTaxReceiptSequence(userId: Id, businessId: Id) {
    const address = atOwner(url.PAYMENTS_USER_TAX_RECEIPT_SEQUENCE, { userId, businessId });
    return this.get(address, list(TaxReceipt, 'taxReceipts'));
  }

  updateTaxReceiptSequence(
    userId: Id,
    businessId: Id,
    type: TaxReceiptType,
    sequence: number,
    lastSequence: number | null,
    expiredAt: Date | null,
  ) {
    // Any falsy user id, so null, 0 or an empty string, becomes 'me' before the address is built.
    // Within this class only this method and the one for the certificate do so.
    const address = atOwner(url.PAYMENTS_BUSINESS_TAX_RECEIPT_SEQUENCE, { userId: userId || 'me', businessId });
    // The date goes through `writeDay` because a Date left to JSON turns into a UTC time stamp,
    // which can fall on another calendar day than the local one.
    return this.put(address, { type, sequence, lastSequence, expiredAt: writeDay(expiredAt) }, nothing);
  }

  updateTaxReceiptCertificate(userId: Id, businessId: Id, { ecf, password, certificate }: TaxCertificate) {
    const address = atOwner(url.PAYMENTS_BUSINESS_TAX_RECEIPT_CERTIFICATE, { userId: userId || 'me', businessId });
    // The empty object lets a null or missing certificate be taken apart without throwing; `uri`
    // is then undefined.
    const { uri, name, type } = certificate ?? {};
    // Without a `uri` the file is null, so `ecf` and the password can be sent without choosing a
    // file again. With only a `uri`, the upload is called certificate.p12 and typed
    // application/x-pkcs12. The fallbacks use `||`, so an empty name or type is replaced too.
    const file = uri ? { uri, name: name || 'certificate.p12', type: type || 'application/x-pkcs12' } : null;
    return this.post(address, form({ ecf, password, certificate: file }), nothing);
  }

  generateOrderTaxReceipt(userId: Id, businessId: Id, orderId: Id, customerId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_TAX_RECEIPT_GENERATE, { userId, businessId, orderId });
    // Only the customer is sent; the order is named by the address. The answer is read as a whole
    // Order, which holds the outcome.
    return this.put(address, { customerId }, one(Order));
  }

  generateInvoiceTaxReceipt(userId: Id, businessId: Id, invoiceId: Id, customerId: Id) {
    const address = atOwner(url.INVOICE_BUSINESS_TAX_RECEIPT_GENERATE, { userId, businessId, invoiceId });
    return this.put(address, { customerId }, one(Invoice));
  }

  retrieveOrderDgiiDocuments(userId: Id, businessId: Id, orderId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_DGII_DOCUMENTS, { userId, businessId, orderId });
    return this.get(address, listOrNone(DgiiOrderDocument, 'documents'));
  }

  /** Whoever pays taxes under this number, as the Dominican office knows them. */
  retrieveDgiiCompany(userId: Id, businessId: Id, taxNumber: string) {
    return this.get(atOwner(url.DGII_BUSINESS_COMPANY, { userId, businessId, taxNumber }), one(DgiiRncCompany));
  }

  // Registered sales ---------------------------------------------------------------------------------------------------

  /** Who answers for the software, as the law wants it shown. */
  retrieveVerifactuDeclaration(userId: Id, businessId: Id): Promise<Json> {
    // Only null picks the user's own address. The test is strict, so a business id of 0 would
    // still take the one for businesses.
    const template = businessId !== null ? url.BUSINESS_VERIFACTU_DECLARATION : url.USER_VERIFACTU_DECLARATION;
    return this.get(at(template, { userId, businessId }), body => body);
  }

  retrieveOrderVerifactuRecords(userId: Id, businessId: Id, orderId: Id) {
    return this.get(atOwner(url.VERIFACTU_BUSINESS_ORDER_RECORDS, { userId, businessId, orderId }), records);
  }

  retrieveInvoiceVerifactuRecords(userId: Id, businessId: Id, invoiceId: Id) {
    return this.get(atOwner(url.VERIFACTU_BUSINESS_INVOICE_RECORDS, { userId, businessId, invoiceId }), records);
  }

  /** Those that the tax office has not taken as they are. */
  retrieveVerifactuAttentionRecords(userId: Id, businessId: Id, offset: number, limit: number) {
    const address = atOwner(url.VERIFACTU_BUSINESS_ATTENTION_RECORDS, { userId, businessId });
    // Offset and limit have no defaults here, so the caller keeps track of how far it has read.
    return this.get(address, records, { query: { offset, limit } });
  }

  /** Registers a sale again with what was wrong put right: for now, whom it was made to. */
  createVerifactuSubsanacion(businessId: Id, recordId: Id, kind: 'customer', customerId: Id) {
    // The type of `kind` admits a single value for now; another kind of correction needs a wider
    // type and probably other fields beside `customerId`.
    return this.post(at(url.VERIFACTU_BUSINESS_SUBSANACION, { businessId, recordId }), { kind, customerId }, nothing);
  }

  // How a small business begins ----------------------------------------------------------------------------------------

  retrieveLiteVerifactuState(businessId: Id): Promise<LiteVerifactuState> {
    return this.get(at(url.LITE_VERIFACTU_BUSINESS_STATE, { businessId }), body => body);
  }

  /**
   * Sends the mode alone. `saveLiteFiscal` sends a `verifactuMode` too, as part of its remaining
   * fields, so a caller that uses both has to pass the same value.
   */
  saveLiteMode(businessId: Id, verifactuMode: VerifactuMode) {
    return this.put(at(url.LITE_VERIFACTU_BUSINESS_MODE, { businessId }), { verifactuMode }, nothing);
  }

  saveLiteFiscal(businessId: Id, { address, legalRepresentativeAddress, ...fields }: LiteFiscalData) {
    // Both addresses were taken out of `fields` in the parameter list, so the models themselves
    // never reach the body; only these flattened records do, under the same two names.
    const addresses = {
      address: postalRecord(address),
      legalRepresentativeAddress: postalRecord(legalRepresentativeAddress),
    };
    return this.put(at(url.LITE_VERIFACTU_BUSINESS_FISCAL, { businessId }), { ...fields, ...addresses }, nothing);
  }

  closeLiteAuthorization(businessId: Id) {
    return this.post(at(url.LITE_VERIFACTU_BUSINESS_AUTHORIZATION, { businessId }), {}, nothing);
  }

  /**
   * Sends the list as given, wrapped in an object under `series`, with no check for repeated kinds
   * or numbers.
   */
  saveLiteSeries(businessId: Id, series: readonly DocumentSeries[]) {
    return this.put(at(url.LITE_VERIFACTU_BUSINESS_SERIES, { businessId }), { series }, nothing);
  }
}
