import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { within } from '@/foundation/attempts';
import { isENFC } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import type { PrinterSize } from '@/models/devices/Printer';
import { chooseDgiiDocument } from '@/models/fiscal/DgiiOrderDocument';
import { isPracticeAddress } from '@/models/fiscal/practice';
import { getLatestRecords, VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import type { Order } from '@/models/orders/Order';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { bold, centred, feed } from './blocks';
import type { EcfReceipt } from './header';
import { buildReceiptQr, drawQr } from './receiptQr';

const texts = textsOf(dgii, tax);

const { ALIGN, LINE_FEED } = PrinterCommand;

// What tax offices want to see on paper ------------------------------------------------------------------------------

/** A customer does not wait longer for her receipt: it can be printed again with the code. */
const PATIENCE_MS = 5_000;

const { ORDER, INVOICE, CORRECTION, REFUND, CANCELLATION } = VerifactuSource;
const SALE = [ORDER, INVOICE, CORRECTION];

const sellerOf = ({ userId, businessId }: Order) => ({
  userId: userId ?? ApplicationManager.getInstance().getUser()?.id ?? null,
  businessId: businessId ?? null,
});

/** What the code on the receipt says: the newest that was registered about these. Null where there is none. */
export async function resolveVerifactuQr(
  order: Order,
  sources: readonly VerifactuSource[] = SALE,
  transactionId: number | null = null,
): Promise<string | null> {
  const { userId, businessId } = sellerOf(order);
  if (!order.verifactuRecordId || !order.id || !userId) return null;
  const operation = 'PrinterManager/resolveVerifactuQr';
  try {
    const client = ConnectionManager.getInstance(FiscalRecordsApi);
    const records = await within(operation, PATIENCE_MS, () =>
      client.retrieveOrderVerifactuRecords(userId, businessId, order.id),
    );
    return getLatestRecords(records, sources, transactionId).find(({ qrUrl }) => qrUrl)?.qrUrl ?? null;
  } catch (failure) {
    error(operation, failure);
    return null;
  }
}

export function resolveTransactionVerifactuQr(order: Order, { id, type }: Transaction) {
  if (type === TransactionType.VOID) return resolveVerifactuQr(order, [CANCELLATION]);
  const isRefund = type === TransactionType.REFUND || type === TransactionType.PARTIAL_REFUND;
  return isRefund ? resolveVerifactuQr(order, [REFUND], Number(id)) : resolveVerifactuQr(order);
}

/** What an electronic Dominican receipt says of itself. Without an answer it still has its number. */
export async function resolveEcfReceipt(order: Order): Promise<EcfReceipt | null> {
  const encf = order.sentTaxReceiptNumber();
  if (!encf || !isENFC(encf)) return null;
  const { userId, businessId } = sellerOf(order);
  const base: EcfReceipt = {
    ...{ encf, typeName: null, securityCode: null, consultaUrl: null },
    ...{ fechaFirma: null, fechaVencimiento: null, ncfModificado: null, modificationName: null },
  };
  if (!order.id || !userId) return base;
  const operation = 'PrinterManager/resolveEcfReceipt';
  try {
    const client = ConnectionManager.getInstance(FiscalRecordsApi);
    const documents = await within(operation, PATIENCE_MS, () =>
      client.retrieveOrderDgiiDocuments(userId, businessId, order.id),
    );
    // A credit note has come after the receipt that is in the customer's hands.
    const own = documents.filter(document => document.encf === encf);
    const document = chooseDgiiDocument(own.length ? own : documents);
    if (!document) return base;
    const known = (Object.keys(base) as (keyof EcfReceipt)[]).map(name => [name, document[name] || base[name]]);
    return Object.fromEntries(known);
  } catch (failure) {
    error(operation, failure);
    return base;
  }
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
  receipt: EcfReceipt | null,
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
