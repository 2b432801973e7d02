/*
 * Turns orders, payments, refunds, cards, reports and bills into paper. An entry usually hands
 * printDocument a loader and a builder; printOnSelected supplies the paper width, and only then is
 * the module loaded and the buffers built. The order receipt, card receipt and lite documents
 * first pass their order through ensureOrderReadyForPrint, which falls back to the order as given.
 * printOrder goes its own way: it looks up the printer itself, so that one printer serves both for
 * the width and for sending, and it runs the kitchen tickets beside the receipt.
 */
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ensureOrderOwnership, ensureOrderTransactions } from '@/features/draft/orderRetrieval';
import { error } from '@/foundation/logs/errors';
import type { User } from '@/models/accounts/User';
import type { PrinterSize } from '@/models/devices/Printer';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import type { Transaction } from '@/models/payments/Transaction';
import type { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { PrintedInvoice, PrintedQuotation } from '../documents/billed';
import type { LiteTicketKind } from '../documents/liteTicket';
import type { OrderReceiptKind, ReceiptOptions } from '../documents/receipt';
import type { TenderReportSection } from '../documents/tenderReport';
import type { Bytes } from '../escpos/bytes';
import { buildLegibly } from '../escpos/paperText';
import { printOrderItemsFromTags } from '../kitchen/printOrderItemsFromTags';
import { openDrawer, print, printOnSelected } from '../print';
import { type AnyPrinter, getBluetoothDevice, hasBluetoothDevice } from '../printers';
import { retrievePrinters } from '../registeredPrinters';

// Each prints on the selected printer, and does nothing where none is selected.

const receipt = () => import('../documents/receipt');
/**
 * A module is evaluated once however often import() is called, so these loaders can be called for
 * every print. After fetchSaleDocuments has run, receipt() and cardReceipt() resolve without the
 * network.
 */
const billed = () => import('../documents/billed');
const cardReceipt = () => import('../documents/cardReceipt');
const cards = () => import('../documents/cards');
const refund = () => import('../documents/refund');
const liteTicket = () => import('../documents/liteTicket');
const reports = () => import('../documents/reports');
const tenderReport = () => import('../documents/tenderReport');

/** Many devices print one kind of document in their life: each is loaded when it is printed. */
const printDocument = <Module>(
  load: () => Promise<Module>,
  build: (module: Module, width: PrinterSize) => Promise<Bytes[]>,
) => printOnSelected(async width => build(await load(), width));

/** What a sale prints is on the device before the network goes: its own files, and what stands in their heads. */
export async function fetchSaleDocuments() {
  const businessId = ApplicationManager.getInstance().getBusiness()?.id;
  // The loads run side by side, and the first rejection rejects the whole call. retrievePrinters
  // does not add to that when the server is silent, since it answers with the printers it already
  // knows. Without a business the last entry is just a falsy value, which Promise.all accepts as
  // done.
  await Promise.all([
    receipt(),
    cardReceipt(),
    import('../documents/kitchenTicket'),
    retrievePrinters(),
    businessId && ApplicationManager.getInstance().resolveBusinessPrinterExtras(businessId),
  ]);
}

/** The order with everything that a document tells of it; as it is, when the server cannot be asked. */
export async function ensureOrderReadyForPrint(order: Order): Promise<Order> {
  const userId = ApplicationManager.getInstance().getUser()?.id;
  if (!userId || !order.id) return order;
  try {
    // The inner call runs first, and its result is what the ownership step receives. If either
    // fails, the catch returns the order that was passed in, so a print goes on with less detail
    // instead of stopping.
    return await ensureOrderOwnership(userId, await ensureOrderTransactions(userId, order));
  } catch (failure) {
    error('PrinterManager/ensureOrderReadyForPrint', failure);
    return order;
  }
}

/**
 * One payment with cash in it is enough: an order paid 40 by card and 10 in cash counts as paid in
 * cash. An order without purchase transactions does not.
 */
const isPaidInCash = (order: Order) =>
  order.getPurchaseTransactions().some(payment => payment.getCashTotalReceived() > 0);

/** Whoever has bought a gift card gets it in her hand with the receipt. */
async function printSoldCards(order: Order) {
  const userId = ApplicationManager.getInstance().getUser()?.id;
  // Orders without generated products end here, which spares the request to the server for an
  // ordinary sale.
  if (!userId || !order.id || !order.hasGeneratedProducts()) return;
  const sold = await ConnectionManager.getInstance(BalancesApi).retrieveOrderPlatformCards(userId, order.id);
  // This goes through printDocument, which takes the selected printer anew; the printer that
  // printed the receipt is not handed on.
  if (sold.length) await printPlatformCards(order, sold);
}

async function printReceipt(order: Order, printer: AnyPrinter, document: Bytes[]) {
  // The order matters: a print that fails rejects here, so the drawer stays shut and no gift cards
  // follow a receipt that did not come out.
  await print(printer, document);
  if (isPaidInCash(order)) await openDrawer('receipt printed');
  // They can be printed from the order, too, and nobody prints the receipt again for them.
  await printSoldCards(order).catch(failure => error('PrinterManager/printSoldCards', failure));
}

/** Receipt and kitchen tickets go their own ways: no cook waits for the paper of the counter. */
export async function printOrder(
  order: Order,
  kind: OrderReceiptKind = 'payment',
  options: ReceiptOptions = {},
): Promise<void> {
  // The lookup comes first, so without a printer neither the server is asked nor a kitchen ticket
  // started from here.
  const printer = await getBluetoothDevice();
  if (!printer) return;
  const ready = await ensureOrderReadyForPrint(order);
  // Building starts now but is not awaited yet, so the kitchen tickets need not wait for it. In a
  // payment print, a failed build surfaces through document.then below and counts as a failure of
  // the receipt alone.
  const document = buildLegibly(async () => {
    const { buildPrintOrder } = await receipt();
    return buildPrintOrder(ready, printer.getPrinterSize(), kind, options);
  });
  // Any other kind is paper only: no drawer, no gift cards and no kitchen tickets.
  if (kind !== 'payment') return print(printer, await document);
  // allSettled waits for both and lets neither cut the other short. With Promise.all, a kitchen
  // failure would reject at once while the receipt was still on its way to the printer.
  const [paper, kitchen] = await Promise.allSettled([
    document.then(buffers => printReceipt(ready, printer, buffers)),
    printOrderItemsFromTags(ready),
  ]);
  // Only a receipt failure reaches the caller, who can then print again; a kitchen failure on its
  // own is logged and printOrder still resolves.
  if (paper.status === 'rejected') throw paper.reason;
  // What the kitchen has not heard stays due, and nobody prints the receipt again for it.
  if (kitchen.status === 'rejected') error('PrinterManager/printOrder', kitchen.reason);
}

/** The order with everything that is told of it, and its own record of the payment. */
async function readyWith(order: Order, transaction: Transaction) {
  const ready = await ensureOrderReadyForPrint(order);
  // The order's own record wins because it was fetched along with the order. If transaction 7 is
  // passed and the order lists 5 and 7, the listed 7 is used; if it lists no 7, or has no list,
  // the passed one is.
  return { ready, own: ready.transactions?.find(({ id }) => id === transaction.id) ?? transaction };
}

export async function printOrderTransaction(order: Order, transaction: Transaction): Promise<void> {
  // printDocument would print nothing without a printer anyway; asking here keeps readyWith from
  // calling the server for a document that nobody gets. The lite entries below check first for the
  // same reason.
  if (!(await hasBluetoothDevice())) return;
  const { ready, own } = await readyWith(order, transaction);
  await printDocument(cardReceipt, ({ buildPrintTransaction }, width) => buildPrintTransaction(ready, own, width));
}

/** At the simple till. It fails where the number of a registered sale cannot be read. */
export async function printLiteTicket(order: Order, kind: LiteTicketKind): Promise<void> {
  if (!(await hasBluetoothDevice())) return;
  const ready = await ensureOrderReadyForPrint(order);
  await printDocument(liteTicket, ({ buildLiteTicket }, width) => buildLiteTicket(ready, width, kind));
}

export async function printLiteSlip(order: Order, transaction: Transaction): Promise<void> {
  if (!(await hasBluetoothDevice())) return;
  const { ready, own } = await readyWith(order, transaction);
  await printDocument(liteTicket, ({ buildLiteSlip }, width) => buildLiteSlip(ready, own, width));
}

export async function printLiteTransactionReceipt(order: Order, transaction: Transaction): Promise<void> {
  if (!(await hasBluetoothDevice())) return;
  const { ready, own } = await readyWith(order, transaction);
  await printDocument(liteTicket, ({ buildLiteTransactionReceipt }, width) =>
    buildLiteTransactionReceipt(ready, own, width),
  );
}

export async function printOrderRefund(orderRefund: OrderRefund): Promise<boolean> {
  // A refund with neither products nor service items has nothing to list, so it answers false
  // before the module is loaded or the printer asked.
  if (!orderRefund.products?.length && !orderRefund.serviceItems?.length) return false;
  return printDocument(refund, ({ buildPrintOrderRefund }, width) => buildPrintOrderRefund(orderRefund, width));
}

export async function printOrderRefundTransaction(transaction: Transaction): Promise<void> {
  await printDocument(refund, ({ buildPrintRefundTransaction }, width) =>
    buildPrintRefundTransaction(transaction, width),
  );
}

export async function printPlatformCards(order: Order, sold: readonly PlatformCard[]): Promise<void> {
  await printDocument(cards, ({ buildPrintOrderPlatformCards }, width) =>
    buildPrintOrderPlatformCards(order, sold, width),
  );
}

export async function printLoyaltyCardSlip(title: string, link: string, cardNumber?: string | null): Promise<void> {
  await printDocument(cards, ({ buildLoyaltyCardSlip }, width) => buildLoyaltyCardSlip(title, link, cardNumber, width));
}

export async function printWebPresenceQr(title: string, subtitle: string | null | undefined, link: string) {
  await printDocument(cards, ({ buildPrintWebPresenceQr }, width) =>
    buildPrintWebPresenceQr(title, subtitle, link, width),
  );
}

export async function printTenderReports(
  dateFrom: Date,
  dateTo: Date,
  sections?: readonly TenderReportSection[] | null,
): Promise<void> {
  // Null, undefined and an empty list all print nothing, and the report module is not loaded for
  // them.
  if (sections?.length)
    await printDocument(tenderReport, ({ buildPrintTenderReports }, width) =>
      buildPrintTenderReports(dateFrom, dateTo, sections, width),
    );
}

export async function printBatchTray(
  batch: BatchTransaction,
  cashDiscount?: number | null,
  deposit?: number | null,
  transactions?: readonly Transaction[] | null,
): Promise<void> {
  await printDocument(reports, ({ buildPrintBatch }, width) =>
    buildPrintBatch(batch, cashDiscount, deposit, transactions, width),
  );
}

export async function printCashReconciliation(count: CashReconciliation): Promise<void> {
  await printDocument(reports, ({ buildPrintCashReconciliation }, width) => buildPrintCashReconciliation(count, width));
}

export async function printProfessionalSummary(
  transfers: readonly TransactionTransfer[],
  dateFrom: Date,
  dateTo: Date,
  professional?: User | null,
): Promise<void> {
  await printDocument(reports, ({ buildPrintProfessionalSummary }, width) =>
    buildPrintProfessionalSummary(transfers, dateFrom, dateTo, professional, width),
  );
}

export async function printInvoice(invoice: PrintedInvoice): Promise<void> {
  await printDocument(billed, ({ buildPrintInvoice }, width) => buildPrintInvoice(invoice, width));
}

export async function printQuotation(quotation: PrintedQuotation): Promise<void> {
  await printDocument(billed, ({ buildPrintQuotation }, width) => buildPrintQuotation(quotation, width));
}
