/*
 * Builds the payment part of a receipt: what was tendered, and what the card terminals reported.
 * The first half works on one transaction at a time, the second walks all transactions of an order
 * and prints a section for those with terminal data. A single list of fields serves both the check
 * for something to print and the printing itself, so the two cannot disagree. The divider test is
 * shared with the totals of the receipt: they close with a rule by the same answer that decides
 * here how the first card section opens.
 */
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount, formatLoyaltyPoints } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { terminal } from '@/foundation/texts/terminals/terminal';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { toAmount } from '@/models/amounts';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { ProcessingInformation } from '@/models/payments/ProcessorActivity';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { type TransactionTender, TransactionTenderType } from '@/models/payments/TransactionTender';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from '../escpos/bytes';
import { columnLine, factLine, feed, rule, textLine } from './blocks';

const texts = textsOf(terminal, transaction);

// How the order was paid ---------------------------------------------------------------------------------------------

const nameOfTender = (tender: TransactionTender) => {
  // A present card taken without an external terminal is named here, because only its terminal
  // transaction tells a tip adjustment from an ordinary card payment. With an external terminal it
  // falls through to the shared captions below.
  if (tender.type === TransactionTenderType.PRESENT && !tender.cardExternalTerminal)
    return tender.processorTerminalTransaction?.type === TransactionType.TIP_ADJUSTMENT
      ? texts.transaction_tip_adjustment
      : texts.word_card;
  if (tender.type === TransactionTenderType.CUSTOM) return tender.customTypeName ?? '';
  return getTransactionTenderAttributes(tender.type, tender.ebtAccountType, tender.cardExternalTerminal).text;
};

/**
 * The digits follow the name without a space, as in Card(1234); a tender without them keeps its
 * bare name.
 */
export const withLast4 = (name: string, tender: TransactionTender) => {
  const last4 = tender.getTerminalTransactionLast4();
  return last4 ? `${name}(${last4})` : name;
};

const detailOf = ({ type, platformCardDetail: card }: TransactionTender, format: (amount: unknown) => string) => {
  // Zero points print nothing, whereas a gift card with a balance of 0 still gets its line below,
  // since there only null and undefined are left out.
  if (type === TransactionTenderType.LOYALTY && card?.points)
    return textLine(`  ${formatLoyaltyPoints(card.points)} ${texts.word_points}`);
  if (type === TransactionTenderType.GIFT_CARD && card?.balance != null)
    return textLine(`  ${texts.word_balance}: ${format(card.balance)}`);
  return [];
};

export function buildPaymentMethodTransactionDetail(transaction: Transaction, width: number): Bytes[] {
  const format = (amount: unknown) => formatAmount(transaction.currency, toAmount(amount));
  const isSale = transaction.type === TransactionType.SALE;
  // Cash is taken out of the list because it gets one summed line of its own further down; left
  // in, it would print twice. For anything but a sale both the list and the cash are empty, and
  // only a change line can remain.
  const tenders = isSale ? transaction.tenders.filter(({ type }) => type !== TransactionTenderType.CASH) : [];
  const cash = isSale ? transaction.getCashTotalReceived() : 0;
  return [
    ...tenders.flatMap(tender => [
      ...columnLine(withLast4(nameOfTender(tender), tender), format(tender.amount), width),
      ...detailOf(tender, format),
    ]),
    ...(cash > 0 ? columnLine(texts.transaction_tender_cash, format(cash), width) : []),
    ...(toAmount(transaction.change) > 0
      ? columnLine(texts.transaction_change, format(transaction.change), width)
      : []),
  ];
}

// What the card terminals said ---------------------------------------------------------------------------------------

/** Whoever finds a receipt must not learn more of the card. */
const onlyLast4 = (pan: string | null) => pan?.replace(/\d(?=(?:\D*\d){4})/g, '*') ?? null;

/**
 * The order here is the order on paper. The card number is masked once more whatever the terminal
 * sent: a digit with at least four digits after it becomes an asterisk and separators stay, so
 * 4111 1111 1111 1234 prints as **** **** **** 1234.
 */
const fieldsOf = (information: ProcessingInformation): [label: string, value: string | null][] => [
  [texts.terminal_receipt_approval, information.approvalCode],
  [texts.terminal_receipt_mid, information.merchantId],
  [texts.terminal_receipt_tid, information.terminalId],
  [texts.terminal_receipt_lot, information.batchNumber],
  [texts.terminal_receipt_card_name, information.cardName],
  [texts.terminal_receipt_card_number, onlyLast4(information.maskedPan)],
  [texts.terminal_receipt_aid, information.aid],
  [texts.terminal_receipt_retrieval_reference, information.reference],
  [texts.terminal_receipt_transaction_id, information.transactionId],
  [texts.terminal_receipt_result_message, information.resultMessage],
];

/**
 * Labels are always there, so only the values decide; null and the empty string both count as
 * nothing to print.
 */
export const hasCardProcessingPrintFields = (information: ProcessingInformation) =>
  fieldsOf(information).some(([, value]) => value);

export const buildCardProcessingFieldBuffers = (information: ProcessingInformation, width: number): Bytes[] =>
  fieldsOf(information).flatMap(([label, value]) => (value ? factLine(label, value, width) : []));

/** Whether the totals end with a line, which the card sections then need not draw. */
export function orderHasDividerBelowTotal(order: Order) {
  const { orderStatus, cashTotal, total } = order;
  if (orderStatus === OrderStatus.COMPLETED && order.isPaid()) return true;
  // An open order has the divider when its cash price is shown as well, for example a total of
  // 10.00 beside a cash total of 9.60 with cash discounts enabled. Equal amounts, or a cash total
  // of 0, give none.
  return (
    orderStatus !== OrderStatus.CANCELED &&
    !order.isPaid() &&
    toAmount(cashTotal) > 0 &&
    toAmount(cashTotal) !== toAmount(total) &&
    ApplicationManager.getInstance().isCashDiscountEnable()
  );
}

export function buildOrderCardProcessingSections(order: Order, width: number): Bytes[] {
  // Filtering first yields a new array, so the sort by ascending id leaves the order's own
  // transactions as they were.
  const payments = (order.transactions ?? [])
    .filter(transaction => transaction.hasTerminalPayment())
    .map(transaction => ({ transaction, information: transaction.getTerminalTransactionInformation() }))
    .filter(({ information }) => hasCardProcessingPrintFields(information))
    .sort((one, other) => toAmount(one.transaction.id) - toAmount(other.transaction.id));
  // Each section ends with a rule, which also opens the next one, so only the first needs an
  // opening: a feed if the totals already drew a rule, otherwise a rule. The amount is added only
  // when several sections must be told apart.
  return payments.flatMap(({ transaction, information }, at) => [
    ...(at ? [] : orderHasDividerBelowTotal(order) ? feed(1) : rule(width)),
    ...buildCardProcessingFieldBuffers(information, width),
    ...(payments.length > 1
      ? columnLine(texts.word_amount, formatAmount(transaction.currency, transaction.amount), width)
      : []),
    ...rule(width),
  ]);
}
