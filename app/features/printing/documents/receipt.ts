/*
 * Composes the customer's receipt of an order, from the fiscal code at the top to the thanks at
 * the bottom. Everything that has to be looked up is awaited first; then a synchronous writer,
 * handed to the document frame, lays out the blocks in paper order. The emulate flag runs through
 * the blocks that centre text: when set, they keep the printer aligned left and centre within the
 * line themselves. Blocks that do not apply return an empty list and vanish when spread. Those
 * that change alignment or text size put it back before they end, because the next block relies on
 * it.
 */
import { formatPrintDate } from '@/foundation/format/dateFields';
import { dayDifference } from '@/foundation/format/dates';
import {
  formatAmount,
  formatAmountWithoutPrefix,
  formatLoyaltyPoints,
  formatPercent,
  truncateToTwoDecimals,
} from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { printer } from '@/foundation/texts/printers/printer';
import { suggested } from '@/foundation/texts/suggested';
import { tip } from '@/foundation/texts/tips/tip';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { toAmount } from '@/models/amounts';
import type { PrinterSize } from '@/models/devices/Printer';
import type { VerifactuRecord } from '@/models/fiscal/VerifactuRecord';
import type { Order } from '@/models/orders/Order';
import { refundedOnReceipt } from '@/models/orders/orderRefunds';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import {
  drawCenteredLine,
  drawColumnText,
  drawHangingText,
  drawLineWithPrefix,
  drawText,
  drawTextExtended,
} from '../escpos/text';
import { findTable } from '../findTable';
import { printPreferences } from '../preferences';
import { bold, centred, columnLine, feed, rule, textLine } from './blocks';
import {
  buildEcfFiscalBuffers,
  buildVerifactuQr,
  buyerAddressLines,
  invoiceNumberLine,
  resolveBuyerAddress,
  resolveEcfReceipt,
  resolveVerifactuRecord,
} from './fiscal';
import { frameDocument } from './frame';
import { buildCustomerInformation, buildSubscriptionInformation, buildTableSessionHeader } from './header';
import { buildOrderDetails, buildOrderLine } from './orderLines';
import {
  buildOrderCardProcessingSections,
  buildPaymentMethodTransactionDetail,
  orderHasDividerBelowTotal,
} from './payments';

const texts = textsOf(liteTicket, orderRecords, printer, suggested, tip, transaction);

const { ALIGN, LINE_FEED, TEXT_SIZE } = PrinterCommand;

/** The receipt of a payment, or a copy of it, which sends nothing to the kitchen. */
export type OrderReceiptKind = 'payment' | 'standby';

export interface ReceiptOptions {
  loyaltyPointsEarned?: number | null;
}

// Tips ---------------------------------------------------------------------------------------------------------------

const BLANK = '_'.repeat(18);

/** A tip is a part of the goods; beside it stands what the guest then pays in all. */
export function buildTipSuggestions(order: Order, kind: OrderReceiptKind, width: number, emulate: boolean): Bytes[] {
  // What counts as the goods depends on a setting: with a subtotal of 50, a discount of 5 and tax
  // of 4, the base is 45, or 49 if tips include tax.
  const application = ApplicationManager.getInstance();
  const tax = application.isSaleTipIncludeTax() ? toAmount(order.tax) : 0;
  const base = toAmount(order.subtotal) - toAmount(order.discount) + tax;
  const write = (amount: number) => formatAmountWithoutPrefix(amount, order.currency);
  const wrapped = (text: string) => drawTextExtended(text, width, emulate ? 'center' : 'left');
  // Each value is a factor on the base: 0.18 of 45 gives a tip of 8.10. The amount beside it
  // starts from the order's total, not from the base, so a total of 49 shows 57.10 even when the
  // tip itself leaves out tax.
  const suggestions = application.generateTipValues().map(({ label, value }) => {
    const tip = truncateToTwoDecimals(base * value);
    return `${label}: (${texts.word_tip} ${write(tip)}  ${texts.word_total} ${write(toAmount(order.total) + tip)})`;
  });
  // The heading is centred either by the line itself or by the printer, and alignment returns to
  // left afterwards. The blanks for tip, total and signature follow only on the payment receipt of
  // a paid order; a copy or an open bill shows just the suggestions.
  return [
    ...(emulate
      ? [ALIGN.LEFT, LINE_FEED, drawCenteredLine(texts.suggested_tip, width)]
      : [ALIGN.CENTER, drawText(texts.suggested_tip)]),
    LINE_FEED,
    ...suggestions.flatMap(wrapped),
    ...wrapped(texts.tip_suggestions_footer),
    ALIGN.LEFT,
    LINE_FEED,
    ...(order.isPaid() && kind === 'payment'
      ? [
          ...feed(2),
          ALIGN.LEFT,
          drawColumnText(`${texts.word_tips}:`, BLANK, width),
          ...feed(3),
          drawColumnText(`${texts.word_total}:`, BLANK, width),
          ...feed(3),
          drawLineWithPrefix('X', width),
          LINE_FEED,
          ...centred(texts.word_signature, width, emulate),
          LINE_FEED,
          ALIGN.LEFT,
        ]
      : []),
  ];
}

/** A card can still be charged a tip written on paper, and a bill be paid with one; cash has changed hands. */
const mayStillTip = (order: Order) =>
  ApplicationManager.getInstance().isSaleTip() &&
  !toAmount(order.tip) &&
  (!order.isPaid() || order.getPurchaseTransactions().some(payment => payment.hasTerminalPayment()));

// Totals -------------------------------------------------------------------------------------------------------------

function buildTotals(order: Order, width: number, rates: VerifactuRecord['rates']): Bytes[] {
  // These amounts are already formatted text, while the comparisons below go back to the raw
  // fields of the order.
  const totals = order.getTotalsForPrint();
  // The order's discount is compared with its cash discount so that a cash discount alone is not
  // listed twice: 3 against 3 prints only the cash line, 5 against 3 prints both.
  const hasDiscount = toAmount(order.discount) > toAmount(order.cashDiscountTotal);
  // Drops the row when the amount is null, undefined or empty. A formatted zero is still text and
  // would print, which is why the callers below test for a positive number and pass null
  // otherwise.
  const line = (label: string, amount: string | null | undefined) => (amount ? columnLine(label, amount, width) : []);
  const payments = order.getPurchaseTransactions();
  const refunded = refundedOnReceipt(order);
  const overpaid = toAmount(order.overpaid);
  // Double height must be reset straight after the total, or the payments below it would print
  // tall as well. The divider test is also true for a completed, paid order, so the cash total
  // asks in addition that the order be unpaid. The closing rule uses the test as it stands, since
  // the card sections that follow count on it.
  return [
    ...line(texts.word_subtotal, totals.subtotal),
    ...line(texts.word_discount, hasDiscount ? `-${totals.discount}` : null),
    ...line(texts.word_cash_discount, toAmount(order.cashDiscountTotal) > 0 ? `-${totals.cashDiscount}` : null),
    // With a single rate, that is all of the above.
    ...(rates.length > 1
      ? rates.flatMap(({ rate, net }) =>
          line(`${texts.lite_ticket_base} ${formatPercent(rate * 100)}`, formatAmount(order.currency, net)),
        )
      : []),
    ...order.getTaxDetailsForPrint().flatMap(({ name, amount }) => line(name, amount)),
    ...line(texts.word_tip, totals.tip),
    ...line(texts.word_surcharge, totals.surcharge),
    TEXT_SIZE.DOUBLE_HEIGHT,
    ...bold(...line(texts.word_total.toUpperCase(), totals.total)),
    TEXT_SIZE.NORMAL,
    ...(orderHasDividerBelowTotal(order) && !order.isPaid() ? line(texts.printer_cash_total, totals.cashTotal) : []),
    ...payments.flatMap(payment => buildPaymentMethodTransactionDetail(payment, width)),
    // Printed again later, it must not promise money that has gone back.
    ...line(texts.transaction_refund, refunded > 0 ? `-${formatAmount(order.currency, refunded)}` : null),
    ...line(texts.order_total_overpaid, overpaid > 0 ? formatAmount(order.currency, overpaid) : null),
    ...line(texts.printer_left, order.getPrettyRest()),
    ...(orderHasDividerBelowTotal(order) ? rule(width) : []),
  ];
}

// The receipt --------------------------------------------------------------------------------------------------------

export function buildRaffleTicketBuffers(order: Order, _width?: number): Bytes[] {
  // Labels of all products are pooled and blank ones removed. If none is left the block is empty,
  // without even its feeds; otherwise size and alignment are restored at the end.
  const labels = (order.products ?? []).flatMap(product => product.getRaffleTicketLabels()).filter(Boolean);
  if (!labels.length) return [];
  return [
    LINE_FEED,
    ALIGN.CENTER,
    TEXT_SIZE.DOUBLE_WIDTH_HEIGHT,
    ...labels.flatMap(textLine),
    LINE_FEED,
    TEXT_SIZE.NORMAL,
    ALIGN.LEFT,
  ];
}

/**
 * Without further arguments this is the payment receipt with no line for earned points.
 */
export const buildPrintOrder = async (
  order: Order,
  width: PrinterSize,
  kind: OrderReceiptKind = 'payment',
  { loyaltyPointsEarned }: ReceiptOptions = {},
): Promise<Bytes[]> => {
  // The lookups do not depend on each other and run together; if one rejects, no receipt is built.
  // The buyer's address is asked for only when the order has a fiscal record.
  const [verifactu, ecf, address, session] = await Promise.all([
    resolveVerifactuRecord(order),
    resolveEcfReceipt(order),
    order.verifactuRecordId ? resolveBuyerAddress(order.requestCustomer) : null,
    findTable(order),
  ]);
  const raster = await printPreferences.qrAsImage();
  // The office knows the invoice by its own day, and the time of an order says less.
  const hasOwnDay =
    !!verifactu?.issueDate &&
    (verifactu.replacesTicket() || dayDifference(inShop(verifactu.issueDate), inShop(order.createdAt)) !== 0);
  // Nothing is awaited in here. The invoice gets a date line of its own beside the order's when it
  // replaces a ticket or falls on another shop day: an order of 23:50 invoiced at 00:10 shows both
  // dates. Before the tips the extra feed is left out when emulating, since that variant of the
  // block starts with a feed itself.
  const write = (emulate: boolean) => [
    // An invoice in place of a ticket is no copy of anything that its customer has.
    ...(kind === 'standby' && order.isPaid() && !verifactu?.replacesTicket()
      ? [...centred(texts.printer_copy, width, emulate), LINE_FEED]
      : []),
    ...rule(width),
    ...invoiceNumberLine(verifactu, order.requestCustomer, width),
    ...(hasOwnDay ? columnLine(texts.word_date, formatPrintDate(verifactu.issueDate), width) : []),
    ...buildOrderLine(order, width),
    ...columnLine(texts.word_date, formatPrintDate(order.createdAt), width),
    // Several bills may lie at the printer.
    ...buildTableSessionHeader(session, width),
    ...buildCustomerInformation(order, width, ecf),
    ...buyerAddressLines(address, width),
    ...buildSubscriptionInformation(order, width),
    ...(order.notes?.trim() ? drawHangingText('', order.notes.trim(), width) : []),
    ...buildOrderDetails(order, width),
    ...buildTotals(order, width, verifactu?.rates ?? []),
    ...buildOrderCardProcessingSections(order, width),
    ...(toAmount(loyaltyPointsEarned) > 0
      ? columnLine(texts.printer_points_earned, formatLoyaltyPoints(loyaltyPointsEarned), width)
      : []),
    ...(mayStillTip(order) ? [...feed(emulate ? 0 : 1), ...buildTipSuggestions(order, kind, width, emulate)] : []),
    ...buildRaffleTicketBuffers(order),
    ...buildEcfFiscalBuffers(ecf, width, emulate, raster),
    LINE_FEED,
    ...(order.isPaid() ? [...bold(...centred(texts.printer_thanks, width, emulate)), ...feed(2)] : []),
  ];
  // Kept apart from the body so that the frame can place the code; without a record it receives
  // null instead of an address.
  const top = (emulate: boolean) => buildVerifactuQr(verifactu?.qrUrl ?? null, width, emulate, raster);
  return frameDocument(width, write, { head: order, top });
};
