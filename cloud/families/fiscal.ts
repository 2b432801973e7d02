/*
 * Connects the requests about tax numbers and fiscal documents to their handlers, and states who
 * may call each. Handlers find the order or invoice first, then read or issue its documents; the
 * country of the tax account decides whether the Spanish or the Dominican lookups answer at all.
 * Two of them change more than they are asked for: a new number sequence also retries the sales
 * that were waiting for one, and a corrected buyer is also written to the order or invoice.
 */
import { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import { VerifactuRecord, VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, missing, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { noteOrder } from '../rest/feed';
import { type Answer, byManager, byStaff, inLauncher, type Rule } from '../rest/who';
import { findPracticeCompany } from '../simulator/practiceCompanies';
import { uploadCertificate } from './fiscal/certificate';
import { cleanTaxId, type FiscalDocument, notConnected, registeredAs, taxAccountOf } from './fiscal/document';
import { ECF, ecfsOf, OWED, signed } from './fiscal/dominican';
import { issueForInvoice, issueForOrder } from './fiscal/issue';
import { liteRules } from './fiscal/lite';
import { registerInvoice } from './fiscal/ofInvoice';
import { RANGES, setTaxReceiptSequence, taxReceiptSequences } from './fiscal/ranges';
import { byRate } from './fiscal/rates';
import { CHAIN, chainOf, correctBuyer, openTicketsOf } from './fiscal/spain';
import { invoice } from './invoices/invoice';
import { openOrder } from './orders/access';
import { refreshOrder } from './orders/refresh';
import { orderView } from './orders/view';

/**
 * A business without a tax account comes out as false here, as does one in another country or one
 * not yet active.
 */
const isRegistered = ({ records, owner }: Call) => {
  const account = taxAccountOf(records, owner);
  return account?.country === 'es' && account.activationStatus === 'active';
};

/**
 * Not being registered is a normal answer here, whereas the declaration refuses the same case.
 */
const verifactuStatus: Answer = call => ({ enabled: isRegistered(call) });

/** Whoever makes the software answers for it to the office by name. */
const declaration: Answer = call => {
  if (!isRegistered(call)) throw notConnected();
  return {
    systemName: 'Tandrel',
    systemId: 'TD',
    modes: ['VERI*FACTU'],
    signatureType: 'SHA-256',
    isPractice: true,
  };
};

/**
 * The business id is the second segment of the owner path. The taxId from the business details
 * steps in only where registeredAs gives undefined; a null from there stays null. A legal name
 * equal to the ordinary name is returned as null, so a value means that the two differ.
 */
const taxDetail: Answer = ({ records, owner }) => {
  const business = records.get('businesses', Number(owner.split('/')[1]));
  if (!business) throw missing();
  const { taxId = business.businessDetail?.taxId ?? null, legalName } = registeredAs(records, owner);
  return { taxId, legalName: legalName === business.name ? null : legalName };
};

/** Numbers are looked up as they are: some that are in force fail their own check digit. */
const findCompany: Answer = ({ records, owner, params }) => {
  // Only a Dominican account may look companies up; having no account is refused in the same way.
  if (taxAccountOf(records, owner)?.country !== 'do') throw notConnected();
  const company = findPracticeCompany(cleanTaxId(params.taxNumber) ?? '');
  if (!company) throw missing();
  return company;
};

type Document = Pick<FiscalDocument, 'kind' | 'id'>;

/**
 * Signing comes before the fields are picked, because mode and status are taken from the row that
 * signed returns. The XML, both parties and the lines are stripped from the answer.
 */
const documentsOf = (call: Call, document: Document) => ({
  // Whoever prints the receipt is the first who needs its signature.
  documents: ecfsOf(call.records, document)
    .map(row => signed(call, row))
    .map(({ xml, seller, buyer, lines, ...shown }) => ({ ...shown, mode: shown.dgiiEnv, status: shown.state })),
});

const recordsOf = (call: Call, document: Document) => ({ records: chainOf(call.records, document) });

/** A ticket can be given a buyer at any time. On paper, each rate stands with what it was taken of. */
function recordsOfOrder(call: Call, document: Document) {
  // Only open tickets that stem from the order itself count. A record whose id is among them gets
  // the reason 'customer', which tells the reader that its buyer can still be given; the others
  // carry no such field.
  const open = openTicketsOf(call.records, document.id).filter(
    ({ sourceKind }) => sourceKind === VerifactuSource.ORDER,
  );
  // A cancellation gets an empty list of rates, so readers can go through the rates of each record
  // without a special case.
  const records = chainOf(call.records, document).map(record => ({
    ...record,
    rates: record.sourceKind === VerifactuSource.CANCELLATION ? [] : byRate(call.records, record),
    ...(open.some(({ id }) => id === record.id) && { subsanacionReasons: ['customer'] }),
  }));
  return { records };
}

/**
 * The id from the request goes through openOrder, and the document is built from the order found,
 * not from the raw value. Invoices do the same through ownRecord.
 */
const orderOf = (call: Call, id: unknown): Document => ({ kind: 'order', id: openOrder(call, id).order.id });
const invoiceOf = (call: Call, id: unknown): Document => ({
  kind: 'invoice',
  id: ownRecord(call, 'invoices', id).id,
});

/** What the office has refused, and nobody has put right since. */
const inNeedOfAttention: Answer = ({ records, owner, query }) => {
  // Missing, negative or non-numeric values become 0. A limit of 0 means no limit: offset 20 with
  // limit 10 gives slice(20, 30), while offset 20 alone gives everything from 20 on.
  const [from, limit] = ['offset', 'limit'].map(name => Math.max(0, Number(query.get(name)) || 0));
  // A refused record stays listed while nothing refers to it, since every() is true for an empty
  // list, or while only refunds do. One later record of another kind takes it off. Filtering comes
  // before paging, so offsets count only what is still listed.
  const refused = records
    .find(CHAIN, owner, { where: { state: 'rejected' } })
    // What went back on a sale puts nothing right.
    .filter(({ id }) => records.list(CHAIN, owner, { originalRecordId: id }).every(one => one.sourceKind === 'refund'))
    .reverse();
  return { records: refused.slice(from, limit ? from + limit : undefined) };
};

const correct: Answer = call => {
  const { records, owner, params, body } = call;
  // All the checks come before the first write: the record and customer must belong to the caller,
  // a tax account must exist, and a cancellation cannot be corrected. A refusal therefore leaves
  // nothing half changed.
  const record = ownRecord(call, CHAIN, params.recordId);
  const account = taxAccountOf(records, owner);
  if (!account) throw missing();
  if (record.sourceKind === 'cancellation') throw new Refusal(409, 'verifactu/ended', 'This record calls a sale off');
  const customer = ownRecord(call, 'customers', body.customerId);
  const corrected = correctBuyer({ records, owner, account }, record, customer.id);
  // Only orders are noted in the feed; a record of an invoice skips this.
  if (record.orderId) noteOrder(records, record.orderId);
  // The order wins where the record names one, otherwise the invoice is taken. It is pointed at
  // the corrected record, so that later readers of verifactuRecordId do not get the one that was
  // replaced.
  const document = records.get(record.orderId ? 'orders' : 'invoices', record.orderId ?? record.invoiceId);
  if (document) records.update(document, { requestCustomerId: customer.id, verifactuRecordId: corrected.id });
};

/** What was waiting for a number gets it as soon as there is one. */
function catchUp({ records, owner, caller }: Call) {
  for (const { id, orderId, invoiceId } of records.list(OWED, owner)) {
    // The entry is removed before the attempt, and this loop does not put it back. An entry with
    // an order is retried through that order even if it names an invoice too; one whose invoice no
    // longer exists is simply dropped.
    records.remove(id);
    const billed = invoiceId ? records.get('invoices', invoiceId) : null;
    if (orderId) refreshOrder(records, orderId, caller.user.id);
    else if (billed) registerInvoice(records, billed);
  }
}

/**
 * The order matters: the sequence must be stored before the waiting sales are tried again, or they
 * would still find no number. If storing throws, none of them is touched.
 */
const setSequence: Answer = call => {
  setTaxReceiptSequence(call);
  catchUp(call);
};

/**
 * Puts the launcher's permission for invoices around another rule, so the invoice routes ask for
 * it on top of byStaff, while the order routes ask for byStaff alone.
 */
const ofInvoices = (rule: Rule) => inLauncher([BusinessRolePermissionsEnum.LAUNCHER_INVOICES], rule);

/** Found by the documents and records that they are about. */
const linked = { unnamed: true, readOnly: true, secret: true } as const;

/** What tax offices hear of sales, and the numbers that they grant. */
export const fiscal: Family = {
  models: { [RANGES]: TaxReceipt },
  rules: {
    ...liteRules,
    'GET PAYMENTS_BUSINESS_TAX_RECEIPT_SEQUENCE': byStaff(taxReceiptSequences),
    'PUT PAYMENTS_BUSINESS_TAX_RECEIPT_SEQUENCE': byManager(setSequence),
    'POST PAYMENTS_BUSINESS_TAX_RECEIPT_CERTIFICATE': byManager(uploadCertificate),
    'PUT ORDER_BUSINESS_TAX_RECEIPT_GENERATE': byStaff(call => {
      const order = issueForOrder(call);
      // The view takes the owner from the stored order, not from the call.
      return orderView(call.records, call.records.ownerOf(order.id)!, order);
    }),
    'PUT INVOICE_BUSINESS_TAX_RECEIPT_GENERATE': ofInvoices(byStaff(call => invoice.view(call)(issueForInvoice(call)))),
    'GET INVOICE_BUSINESS_DGII_DOCUMENTS': ofInvoices(
      byStaff(call => documentsOf(call, invoiceOf(call, call.params.invoiceId))),
    ),
    'GET ORDER_BUSINESS_DGII_DOCUMENTS': byStaff(call => documentsOf(call, orderOf(call, call.params.orderId))),
    'GET DGII_BUSINESS_COMPANY': byStaff(findCompany),
    'GET BUSINESS_VERIFACTU_STATUS': byStaff(verifactuStatus),
    'GET BUSINESS_VERIFACTU_DECLARATION': byStaff(declaration),
    'GET VERIFACTU_BUSINESS_ORDER_RECORDS': byStaff(call =>
      recordsOfOrder(call, orderOf(call, call.query.get('orderId'))),
    ),
    'GET VERIFACTU_BUSINESS_INVOICE_RECORDS': ofInvoices(
      byStaff(call => recordsOf(call, invoiceOf(call, call.query.get('invoiceId')))),
    ),
    'GET VERIFACTU_BUSINESS_ATTENTION_RECORDS': byManager(inNeedOfAttention),
    'POST VERIFACTU_BUSINESS_SUBSANACION': byManager(correct),
    'GET BUSINESS_TAX_DETAIL': byStaff(taxDetail),
  },
  resources: {
    [CHAIN]: byManager({
      ...linked,
      model: VerifactuRecord,
      list: 'records',
      links: ['invoiceId', 'originalRecordId', 'state'],
    }),
    [ECF]: byManager({
      ...linked,
      model: DgiiOrderDocument,
      list: 'documents',
      links: ['invoiceId'],
      order: ['-createdAt'],
      page: 50,
    }),
  },
};
