import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { InvoicesApi } from '@/api/invoices';
import { within } from '@/foundation/attempts';
import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import { getTaxReceiptTypeFromSequence, isENFC } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { tax } from '@/foundation/texts/tax';
import type { Customer } from '@/models/customers/Customer';
import type { PrinterSize } from '@/models/devices/Printer';
import { chooseDgiiDocument, type DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import { isPracticeAddress } from '@/models/fiscal/practice';
import { getLatestRecords, type VerifactuRecord, VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import type { Order } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isDominican, isSpainBusiness } from '@/shell/session/entity';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { drawHangingText } from '../escpos/text';
import { bold, centred, columnLine, feed } from './blocks';
import { type EcfReceipt, sequenceLines, taxIdLabel } from './header';
import { buildReceiptQr, drawQr } from './receiptQr';

const texts = textsOf(dgii, liteTicket, tax);

const { ALIGN, LINE_FEED } = PrinterCommand;

// What tax offices want to see on paper ------------------------------------------------------------------------------

/** A customer does not wait longer for her receipt: it can be printed again with the code. */
const PATIENCE_MS = 5_000;

const { ORDER, INVOICE, CORRECTION, REFUND, CANCELLATION } = VerifactuSource;
export const SALE = [ORDER, INVOICE, CORRECTION];

/** Without an answer, the document is printed without what would have come. */
export async function ask<Answer>(operation: string, read: () => Promise<Answer>): Promise<Answer | null> {
  try {
    return await within(`PrinterManager/${operation}`, PATIENCE_MS, read);
  } catch (failure) {
    error(`PrinterManager/${operation}`, failure);
    return null;
  }
}

const api = () => ConnectionManager.getInstance(CustomersApi, FiscalRecordsApi, InvoicesApi);
const userOf = ({ userId }: { userId?: number | null }) =>
  userId ?? ApplicationManager.getInstance().getUser()?.id ?? null;

const findRecord = (records: VerifactuRecord[] | null, sources: readonly VerifactuSource[]) =>
  getLatestRecords(records ?? [], sources).find(({ qrUrl }) => qrUrl) ?? null;

/** The newest that was registered about these, and has a code for the receipt. */
export async function resolveVerifactuRecord(
  order: Order,
  sources: readonly VerifactuSource[] = SALE,
): Promise<VerifactuRecord | null> {
  const { id, businessId, verifactuRecordId } = order;
  const userId = userOf(order);
  if (!verifactuRecordId || !id || !userId) return null;
  const records = await ask('resolveVerifactuRecord', () =>
    api().retrieveOrderVerifactuRecords(userId, businessId ?? null, id),
  );
  return findRecord(records, sources);
}

/** The tax office was told who has bought; whoever gives her tax number afterwards has a simplified invoice still. */
export const isFullInvoice = ({ invoiceType }: Partial<PrintedRecord>, buyer: Customer | null | undefined) =>
  !!buyer?.taxId?.trim() && invoiceType !== 'F2' && invoiceType !== 'R5';

/** In Spain a receipt is an invoice, and has a number of its own. */
export const invoiceNumberLine = (record: PrintedRecord | null, buyer: Customer | null | undefined, width: number) => {
  const title = record && isFullInvoice(record, buyer) ? texts.lite_ticket_full_invoice : texts.lite_ticket_invoice;
  return record?.invoiceNumber ? columnLine(title, record.invoiceNumber, width) : [];
};

/** Where a Spanish buyer with a tax number is: without it she cannot deduct the tax of her invoice. */
export async function resolveBuyerAddress(buyer: Customer | null | undefined): Promise<string | null> {
  const userId = userOf({});
  const id = buyer?.id;
  if (!id || !buyer.taxId?.trim() || !userId || !isSpainBusiness()) return null;
  const addresses = await ask('resolveBuyerAddress', () => api().retrieveCustomerAddresses(userId, id));
  return addresses?.[0]?.getSanitizedText() || null;
}

export const buyerAddressLines = (address: string | null, width: number): Bytes[] =>
  address ? drawHangingText('', address, width) : [];

/** What paper says of a record. */
interface PrintedRecord extends Pick<VerifactuRecord, 'qrUrl' | 'invoiceNumber' | 'invoiceType'> {
  /** The number of the invoice that it corrects. */
  corrected?: string | null;
}

/** What was registered about money that went back: each payment of it has a document of its own. */
export async function resolveRefundRecords({
  orderId,
  businessId,
  transactions,
}: Pick<OrderRefund, 'orderId' | 'businessId' | 'transactions'>): Promise<PrintedRecord[]> {
  const userId = userOf({});
  if (!orderId || !userId || !isSpainBusiness()) return [];
  const records = await ask('resolveRefundRecords', () =>
    api().retrieveOrderVerifactuRecords(userId, businessId, orderId),
  );
  return (transactions ?? []).flatMap(({ id }) => {
    const [record] = getLatestRecords(records ?? [], [REFUND], Number(id));
    if (!record) return [];
    const { qrUrl, invoiceNumber, invoiceType, originalRecordId } = record;
    const corrected = records?.find(one => one.id === originalRecordId)?.invoiceNumber ?? null;
    return [{ qrUrl, invoiceNumber, invoiceType, corrected }];
  });
}

export async function resolveTransactionVerifactuRecord(
  order: Order,
  transaction: Transaction,
): Promise<PrintedRecord | null> {
  const { id: orderId, businessId } = order;
  if (transaction.type === TransactionType.VOID) return resolveVerifactuRecord(order, [CANCELLATION]);
  if (!transaction.isMoneyBack()) return resolveVerifactuRecord(order);
  const [record] = await resolveRefundRecords({ orderId, businessId, transactions: [transaction] });
  return record ?? null;
}

/** The numbers of the credit notes for money that went back, where receipts have such numbers. */
export async function resolveCreditNotes({ orderId, businessId, transactions }: OrderRefund) {
  const userId = userOf({});
  if (!orderId || !userId || !isDominican()) return [];
  const documents = await ask('resolveCreditNotes', () =>
    api().retrieveOrderDgiiDocuments(userId, businessId ?? null, orderId),
  );
  return (documents ?? []).filter(({ transactionId }) => transactions?.some(({ id }) => id === transactionId));
}

/** What a printed invoice has to do with tax offices. */
export interface RegisteredInvoice {
  id: number | null;
  userId?: number | null;
  businessId?: number | null;
  requestCustomer?: Customer | null;
  taxReceiptSequence?: string | null;
  verifactuRecordId?: number | null;
}

export async function resolveInvoiceVerifactuQr(invoice: RegisteredInvoice): Promise<string | null> {
  const { id, businessId, verifactuRecordId } = invoice;
  const userId = userOf(invoice);
  if (!verifactuRecordId || !id || !userId) return null;
  const records = await ask('resolveInvoiceVerifactuQr', () =>
    api().retrieveInvoiceVerifactuRecords(userId, businessId ?? null, id),
  );
  return findRecord(records, [INVOICE, CORRECTION])?.qrUrl ?? null;
}

/** What an electronic Dominican receipt says of itself; it has its number at least. */
async function readEcf(encf: string, read: () => Promise<DgiiOrderDocument[] | null>): Promise<EcfReceipt> {
  const documents = (await read()) ?? [];
  // A credit note has come after the receipt that is in the customer's hands.
  const own = documents.filter(document => document.encf === encf);
  const document = chooseDgiiDocument(own.length ? own : documents);
  const told = (name: Exclude<keyof EcfReceipt, 'encf'>) => document?.[name] || null;
  return {
    encf: document?.encf || encf,
    typeName: told('typeName'),
    securityCode: told('securityCode'),
    consultaUrl: told('consultaUrl'),
    fechaFirma: told('fechaFirma'),
    fechaVencimiento: told('fechaVencimiento'),
    ncfModificado: told('ncfModificado'),
    modificationName: told('modificationName'),
  };
}

export async function resolveEcfReceipt(order: Order): Promise<EcfReceipt | null> {
  const encf = order.sentTaxReceiptNumber();
  if (!encf || !isENFC(encf)) return null;
  const { id, businessId } = order;
  const userId = userOf(order);
  return readEcf(encf, async () =>
    id && userId
      ? ask('resolveEcfReceipt', () => api().retrieveOrderDgiiDocuments(userId, businessId ?? null, id))
      : null,
  );
}

export async function resolveInvoiceEcfReceipt(invoice: RegisteredInvoice): Promise<EcfReceipt | null> {
  const encf = invoice.taxReceiptSequence?.trim();
  if (!encf || !isENFC(encf)) return null;
  const { id, businessId = null } = invoice;
  const userId = userOf(invoice);
  return readEcf(encf, async () =>
    id && (userId || businessId)
      ? ask('resolveInvoiceEcfReceipt', () => api().retrieveInvoiceDgiiDocuments(userId, businessId, id))
      : null,
  );
}

/** To whom an invoice is, as the tax office knows her, and which receipt it is. */
export function buildInvoiceFiscalInformation(
  invoice: RegisteredInvoice,
  receipt: EcfReceipt | null,
  width: number,
): Bytes[] {
  const { requestCustomer, taxReceiptSequence } = invoice;
  const sequence = (receipt?.encf || taxReceiptSequence)?.trim();
  const taxId = requestCustomer?.taxId?.trim();
  const typeOf = (type: string | null | undefined) => getTaxReceiptAttributes(type).text;
  const type =
    receipt?.typeName || typeOf(requestCustomer?.taxReceiptType) || typeOf(getTaxReceiptTypeFromSequence(sequence));
  return [
    ...(taxId ? columnLine(taxIdLabel(), taxId, width) : []),
    ...(type ? columnLine(texts.tax_receipt_do_tax_type, type, width) : []),
    ...sequenceLines(sequence, receipt, width),
  ];
}

/** Nobody may take a receipt of practice for one that counts. */
const buildPractice = (address: string | null, width: PrinterSize, emulate: boolean): Bytes[] =>
  isPracticeAddress(address) ? [...bold(...centred(texts.tax_practice, width, emulate)), LINE_FEED, ALIGN.LEFT] : [];

/**
 * The code with which anybody can verify a Spanish receipt, above everything else on it. Its words are prescribed, and so
 * is the white around it.
 */
export function buildVerifactuQr(address: string | null, width: PrinterSize, emulate: boolean, raster: boolean) {
  const code = address ? drawQr(address, width, emulate, raster, { fiscal: true }) : null;
  if (!code?.length) return [];
  return [
    ...centred('QR tributario:', width, emulate),
    ...feed(2),
    emulate ? ALIGN.LEFT : ALIGN.CENTER,
    code,
    LINE_FEED,
    ...centred('VERI*FACTU', width, emulate),
    ...feed(2),
    ALIGN.LEFT,
    ...buildPractice(address, width, emulate),
  ];
}

export function buildEcfFiscalBuffers(
  receipt: Pick<EcfReceipt, 'consultaUrl' | 'securityCode' | 'fechaFirma'> | null,
  width: PrinterSize,
  emulate: boolean,
  raster: boolean,
): Bytes[] {
  const { consultaUrl, securityCode, fechaFirma } = receipt ?? {};
  if (!consultaUrl && !securityCode && !fechaFirma) return [];
  const line = (label: string, value: string | null | undefined) => [
    ...centred(`${label}: ${value ?? ''}`, width, emulate),
    LINE_FEED,
  ];
  return [
    LINE_FEED,
    ...(consultaUrl && !emulate ? [ALIGN.CENTER] : []),
    ...(consultaUrl ? buildReceiptQr(consultaUrl, '', width, emulate, raster, true, 0) : []),
    LINE_FEED,
    ...line(texts.dgii_security_code, securityCode),
    ...line(texts.dgii_signature_date, fechaFirma),
    ALIGN.LEFT,
    ...buildPractice(consultaUrl ?? null, width, emulate),
  ];
}
