/*
 * Prints the slip for one payment or refund of an order, and exports the blocks for the total, the
 * refund tenders and the card terminal. buildPrintTransaction first resolves the tax record and
 * the setting for codes, then writes title, order, amounts and card details in one pass. The way
 * forks on isMoneyBack: a purchase shows its share of the order and its payment methods, money
 * going back shows neither but lists its tenders.
 */
import { getTransactionTenderAttributes, getTransactionTypeAttributes } from '@/foundation/captions/paymentAttributes';
import { formatPrintDate } from '@/foundation/format/dateFields';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { toAmount } from '@/models/amounts';
import type { PrinterSize } from '@/models/devices/Printer';
import type { Order } from '@/models/orders/Order';
import type { Transaction } from '@/models/payments/Transaction';
import { type TransactionTender, TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { printPreferences } from '../preferences';
import { bold, columnLine, rule, titleOf } from './blocks';
import { buildVerifactuQr, invoiceNumberLine, resolveTransactionVerifactuRecord } from './fiscal';
import { frameDocument } from './frame';
import { buildOrderLine } from './orderLines';
import {
  buildCardProcessingFieldBuffers,
  buildPaymentMethodTransactionDetail,
  hasCardProcessingPrintFields,
  withLast4,
} from './payments';

const texts = textsOf(liteTicket, transaction);

const { TEXT_SIZE } = PrinterCommand;

/** What one payment of an order is, among the others. */
export function buildTransactionReceipt(order: Order, transaction: Transaction) {
  // A payment that is not among the purchases is not found, and -1 + 1 makes its position 0, which
  // buildPrintTransaction takes as no position.
  const purchases = order.getPurchaseTransactions();
  const total = toAmount(transaction.amount);
  // factor is the part of the order that this payment covers: 10.80 of 21.60 gives 0.5. An order
  // with a total of zero gets 1, which avoids dividing by it. The terminal's information is spread
  // last, so a field of the same name there would replace one set above.
  return {
    date: transaction.createdAt,
    transactionCount: purchases.length,
    transactionPosition: purchases.findIndex(({ id }) => id === transaction.id) + 1,
    total,
    factor: toAmount(order.total) > 0 ? total / toAmount(order.total) : 1,
    operation: getTransactionTypeAttributes(transaction.type).text,
    ...transaction.getTerminalTransactionInformation(),
  };
}

/**
 * Cash and cards read on the own terminal have fixed names; the other tenders take theirs from the
 * shared attributes.
 */
const nameOfRefundTender = (tender: TransactionTender) => {
  if (tender.type === TransactionTenderType.CASH) return texts.transaction_tender_cash;
  // A card on an external terminal passes on to the attributes below, which are told of that
  // terminal.
  if (tender.type === TransactionTenderType.PRESENT && !tender.cardExternalTerminal) return texts.word_card;
  const { text } = getTransactionTenderAttributes(tender.type, tender.ebtAccountType, tender.cardExternalTerminal);
  // A custom tender goes by its own name, and by the general text when that name is empty.
  return (tender.type === TransactionTenderType.CUSTOM && tender.customTypeName) || text;
};

/**
 * One line for each tender, so 15.00 given back as 5.00 in cash and 10.00 on a card makes two. A
 * transaction without tenders gives no lines.
 */
export const buildOrderRefundTransactionTenders = (transaction: Transaction, width: number): Bytes[] =>
  transaction.tenders.flatMap(tender =>
    columnLine(
      withLast4(nameOfRefundTender(tender), tender),
      formatAmount(transaction.currency, toAmount(tender.amount)),
      width,
    ),
  );

/** The total in the type of a total, and who gave how much of it. */
export const buildPaidTotal = (transaction: Transaction, width: number): Bytes[] => [
  TEXT_SIZE.DOUBLE_HEIGHT,
  ...bold(...columnLine(texts.word_total.toUpperCase(), formatAmount(transaction.currency, transaction.amount), width)),
  TEXT_SIZE.NORMAL,
  ...(transaction.isMoneyBack()
    ? buildOrderRefundTransactionTenders(transaction, width)
    : buildPaymentMethodTransactionDetail(transaction, width)),
];

/** What the card terminal said, between lines. */
export const buildCardSection = (transaction: Transaction, width: number): Bytes[] => {
  const information = transaction.getTerminalTransactionInformation();
  // With nothing from the terminal a single rule remains. Either way the section ends with a rule,
  // so callers add none after it.
  return hasCardProcessingPrintFields(information)
    ? [...rule(width), ...buildCardProcessingFieldBuffers(information, width), ...rule(width)]
    : rule(width);
};

/** The share of the order that this payment pays. */
function buildShare(order: Order, transaction: Transaction, width: number): Bytes[] {
  // The amounts come already split for this payment. Half of an order with 22.50 subtotal, 2.50
  // discount and 1.60 tax shows 11.25, -1.25 and 0.80.
  const { subtotal, discount, cashDiscount, tip, surcharge } = order.getTotalsForPrintSplitted(transaction);
  // Compares the whole discount with its cash part, which has a line of its own: 5 with a cash
  // part of 5 leaves no general discount to show, 5 with a part of 2 does.
  const hasDiscount = toAmount(order.discount) > toAmount(order.cashDiscountTotal);
  // An amount of null hides its line by default. The discounts need a condition of their own,
  // because text made with a minus sign is not null even when the amount in it is.
  const line = (label: string, amount: string | null, isShown = amount !== null) =>
    isShown ? columnLine(label, amount, width) : [];
  return [
    ...line(texts.word_subtotal, subtotal),
    ...line(texts.word_discount, `-${discount}`, hasDiscount),
    ...line(texts.word_cash_discount, `-${cashDiscount}`, toAmount(order.cashDiscountTotal) > 0),
    ...order.getTaxDetailsSplittedForPrint(transaction).flatMap(({ name, amount }) => line(name, amount)),
    ...line(texts.word_tip, tip, transaction.getTipsAmount() > 0),
    ...line(texts.word_surcharge, surcharge),
  ];
}

export const buildPrintTransaction = async (
  order: Order,
  transaction: Transaction,
  width: PrinterSize,
): Promise<Bytes[]> => {
  // Both are settled before write is defined, because write returns its bytes without waiting.
  const [verifactu, raster] = [
    await resolveTransactionVerifactuRecord(order, transaction),
    await printPreferences.qrAsImage(),
  ];
  const write = (emulate: boolean) => {
    const { date, operation, transactionCount, transactionPosition } = buildTransactionReceipt(order, transaction);
    // Shown as 2/2 for the second of two payments; with a single purchase, or position 0, it is
    // empty and the title is the operation alone.
    const place = transactionPosition && transactionCount > 1 ? `${transactionPosition}/${transactionCount}` : '';
    // titleOf ends in normal size and aligned left, on which the column lines below rely.
    // buildCardSection brings the closing rule.
    return [
      ...titleOf([operation, place].filter(Boolean).join(' '), width, emulate),
      ...rule(width),
      ...invoiceNumberLine(verifactu, order.requestCustomer, width),
      ...(verifactu?.corrected ? columnLine(texts.lite_ticket_corrects, verifactu.corrected, width) : []),
      ...buildOrderLine(order, width),
      ...columnLine(texts.word_date, formatPrintDate(date), width),
      ...columnLine(texts.word_transaction, transaction.id ? `#${transaction.id}` : '', width),
      ...rule(width),
      ...(transaction.isMoneyBack() ? [] : buildShare(order, transaction, width)),
      ...buildPaidTotal(transaction, width),
      ...buildCardSection(transaction, width),
    ];
  };
  // Without a tax record the address of the code is null.
  const top = (emulate: boolean) => buildVerifactuQr(verifactu?.qrUrl ?? null, width, emulate, raster);
  return frameDocument(width, write, { head: order, top });
};
