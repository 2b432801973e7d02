/*
 * Prints the paper for money given back, either against an order or as a transaction of its own.
 * The order refund first fetches its fiscal records and credit notes, then writes the invoice
 * numbers, the returned items, the totals, the tenders and the status between rules. The plain
 * refund needs no lookup and goes straight to the frame with its date, customer, total and card
 * section. Both pass a writer to the document frame, which supplies the emulate flag for centring.
 */
import { getOrderRefundStatusAttributes } from '@/foundation/captions/refundAttributes';
import { formatPrintDate } from '@/foundation/format/dateFields';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { order } from '@/foundation/texts/orders/order';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { toAmount } from '@/models/amounts';
import type { PrinterSize } from '@/models/devices/Printer';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { formatPrintQuantity } from '@/models/orders/orderReceipt';
import type { Transaction } from '@/models/payments/Transaction';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { printPreferences } from '../preferences';
import { bold, columnLine, rule, titleOf } from './blocks';
import { buildCardSection, buildOrderRefundTransactionTenders, buildPaidTotal } from './cardReceipt';
import { buildEcfFiscalBuffers, buildVerifactuQr, resolveCreditNotes, resolveRefundRecords } from './fiscal';
import { frameDocument } from './frame';
import { sequenceLines, taxIdLabel } from './header';

const texts = textsOf(order, transaction, liteTicket);

const { LINE_FEED, TEXT_SIZE } = PrinterCommand;

export async function buildPrintOrderRefund(refund: OrderRefund, width: PrinterSize): Promise<Bytes[]> {
  // Both lookups must finish before anything is drawn, because their results appear at the top,
  // among the numbers and again at the foot; a failure of either rejects the whole document.
  const [records, notes] = await Promise.all([resolveRefundRecords(refund), resolveCreditNotes(refund)]);
  const raster = await printPreferences.qrAsImage();
  // One refund may have several records, and each contributes its own code.
  const top = (emulate: boolean) => records.flatMap(({ qrUrl }) => buildVerifactuQr(qrUrl, width, emulate, raster));
  const write = (emulate: boolean) => {
    // Every amount goes through here, so that all of them carry the currency of the refund.
    const money = (amount: unknown) => formatAmount(refund.currency, toAmount(amount));
    // Products and service items print as one list, products first; a missing list counts as
    // empty.
    const lines = [...(refund.products ?? []), ...(refund.serviceItems ?? [])];
    // Formatted once and matched to the lines by position, so this list must keep the order and
    // length of the one above.
    const quantities = lines.map(line => formatPrintQuantity(line.getQuantity()));
    // Without lines this is -Infinity, which does no harm because the width is used only while a
    // line is printed. Quantities 1 and 12 give a width of 2.
    const quantityWidth = Math.max(...quantities.map(({ length }) => length));
    const customer = refund.requestCustomer;
    // An item's amount is its price times the unformatted quantity, so 2 at 4.50 prints 9.00. The
    // customer's tax number appears only alongside a fiscal record or credit note. Subtotal and
    // tax are printed even at zero, tips and surcharge are not. The status line carries the sum
    // refunded so far only while something is outstanding; otherwise its amount column stays
    // empty.
    return [
      ...titleOf(texts.transaction_refund, width, emulate),
      ...rule(width),
      ...records.flatMap(({ invoiceNumber, corrected }) => [
        ...columnLine(texts.lite_ticket_number, invoiceNumber ?? '', width),
        ...(corrected ? columnLine(texts.lite_ticket_corrects, corrected, width) : []),
      ]),
      ...notes.flatMap(note => sequenceLines(note.encf, note, width)),
      ...columnLine(texts.word_reference, refund.reference ?? `#${refund.id}`, width),
      ...(refund.orderId ? columnLine(texts.word_order, `#${refund.orderId}`, width) : []),
      ...columnLine(texts.word_date, formatPrintDate(refund.createdAt), width),
      ...(customer ? columnLine(texts.word_customer, customer.getFullName(), width) : []),
      ...(records.length + notes.length && customer?.taxId ? columnLine(taxIdLabel(), customer.taxId, width) : []),
      ...rule(width),
      ...lines.flatMap((line, at) =>
        columnLine(
          `${quantities[at].padStart(quantityWidth)} ${line.name ?? ''}`,
          money(toAmount(line.price) * line.getQuantity()),
          width,
          true,
        ),
      ),
      ...rule(width),
      ...columnLine(texts.word_subtotal, money(refund.subtotal), width),
      ...columnLine(texts.word_tax, money(refund.tax), width),
      ...(toAmount(refund.tips) ? columnLine(texts.word_tips, money(refund.tips), width) : []),
      ...(toAmount(refund.surcharge) ? columnLine(texts.word_surcharge, money(refund.surcharge), width) : []),
      TEXT_SIZE.DOUBLE_HEIGHT,
      ...bold(...columnLine(texts.word_total.toUpperCase(), money(refund.getTotal()), width)),
      TEXT_SIZE.NORMAL,
      ...(refund.transactions ?? []).flatMap(payment => buildOrderRefundTransactionTenders(payment, width)),
      ...rule(width),
      ...columnLine(
        getOrderRefundStatusAttributes(refund.status).text,
        refund.hasOutstanding() ? money(refund.getRefunded()) : '',
        width,
      ),
      ...notes.flatMap(note => buildEcfFiscalBuffers(note, width, emulate, raster)),
      LINE_FEED,
    ];
  };
  // Unlike the receipt, this passes no order as the head, only the codes for the top.
  return frameDocument(width, write, { top });
}

/** Money given back without a sale. */
export const buildPrintRefundTransaction = (transaction: Transaction, width: PrinterSize): Promise<Bytes[]> =>
  frameDocument(width, emulate => [
    ...titleOf(texts.transaction_refund, width, emulate),
    ...rule(width),
    ...columnLine(texts.word_transaction, `#${transaction.id}`, width),
    ...columnLine(texts.word_date, formatPrintDate(transaction.createdAt), width),
    ...(transaction.customer ? columnLine(texts.word_customer, transaction.customer.getFullName(), width) : []),
    ...rule(width),
    ...buildPaidTotal(transaction, width),
    ...buildCardSection(transaction, width),
  ]);
