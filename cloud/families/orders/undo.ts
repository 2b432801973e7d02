/*
 * Voids payments, refunds them whole or in part, and changes their tips after the sale. Unless the
 * caller held the payment, it is first checked whether it allows the change; then the money must
 * have moved, and only after that is the payment written. A void or refund becomes a transaction
 * of its own that points to the original, whose state changes next, while a tip changes the
 * payment itself. The counts of the batch follow, and settling the order and its invoices anew
 * comes last, so that it sees the rows written before.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { ON_DEVICE_TERMINAL_TYPES } from '@/models/payments/ProcessorTerminal';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Records, Row } from '../../rest/records';
import { invoicesOfOrder } from '../collections/credit';
import { noteLostShares } from '../finance/payouts';
import { tellOfOverpaid } from '../invoices/notices';
import { settleInvoice } from '../invoices/settle';
import { returnPoints } from '../loyalty/orderPoints';
import { followReturned } from './appointments';
import { batchAt, countInBatch } from './batches';
import { takenBackFrom } from './earned';
import { changeCard, chargeGiftCard } from './giftCards';
import { endOwnHold, requireFree } from './holds';
import { limitRefunds, refundableOf, sumsOf } from './owedRefunds';
import { findReported, receiverOf } from './pay';
import { paymentStateOf, refreshOrder, tipOnTop, undoingsOf } from './refresh';
import { commissionsLost, numberShares } from './shares';
import { requireUnused } from './soldCoupons';
import { chargeIdentity, readTerminalAnswer } from './terminalAnswer';

type Fields = Record<string, any>;

const MONEY_TAKEN = ['authorized', 'captured', 'processed'];
/**
 * Food benefits count as a card, but a card read on an external terminal does not: like cash, it
 * asks for no terminal here and gets no terminal answer on its undone tender.
 */
const isCard = ({ type, cardExternalTerminal }: Fields) =>
  ['present', 'online', 'ebt'].includes(type) && cardExternalTerminal !== true;

const refuse = (reason: string, message: string) => new Refusal(409, `transaction/${reason}`, message);

/**
 * Money on a card moves at the terminal, or at the processor. That has charged stored cards and what a reader beside a
 * device has read; a sale of a terminal that keeps its own answers it changes only where the account allows that.
 */
export function requireMoved(records: Records, { tenders, merchantId }: Fields, payload: unknown) {
  // A payload is the report that the money has moved already, so it ends the check. Without one,
  // only cards that were not stored have to be looked at; cash passes.
  const cards: Fields[] = payload ? [] : tenders.filter((tender: Fields) => isCard(tender) && !tender.isStored);
  if (!cards.length) return;
  const merchant = merchantId ? records.get('merchants', merchantId) : null;
  // Food benefits take the customer's own code.
  if (merchant?.isPractice !== true || cards.some(({ type }) => type === 'ebt'))
    throw new Refusal(501, 'processor/not_connected', 'This processor is not connected here');
  const terminal = records.get('terminals', terminalOf(cards) ?? 0);
  const [options] = records.list('entity-options', records.ownerOf(merchant.id)!);
  // An account without a row of options is refused like one that has the option switched off.
  if (ON_DEVICE_TERMINAL_TYPES.includes(terminal?.type) && !options?.allowTransactionOperationsWithoutTerminal)
    throw new Refusal(409, ErrorReferences.TERMINAL_NOT_FOUND, 'This takes the terminal on which the card was read');
}

/** What was paid with it is owed again. */
function settleAnew({ records, caller }: Call, transaction: Row) {
  const { orderId, invoiceId } = transaction;
  if (orderId) refreshOrder(records, orderId, caller.user.id);
  // A payment made on an invoice settles that one alone; a payment of an order may touch each
  // invoice of the order. The old overpaid is read before settling, so that the notice goes out
  // only when it grew, say from 0 to 12, and not again for a surplus known already.
  for (const one of invoiceId ? [invoiceId] : invoicesOfOrder(records, orderId)) {
    const before = toAmount(records.get('invoices', one)?.overpaid);
    const invoice = settleInvoice(records, one);
    if (toAmount(invoice.overpaid) > before) tellOfOverpaid(records, invoice);
  }
  noteLostShares(records, { id: transaction.id, orderId: orderId ?? null });
}

/** Gift cards and customers get back the money and the points that they gave, as far as they are in what was undone. */
function returnBalances(records: Records, { tenders, orderId }: Row, part: number) {
  // The tenders are those of the undoing, so their amounts are already the shares to give back.
  // The points in taken were copied whole from the payment, which is why they alone need the part.
  for (const { platformCardId, amount, taken, customerId } of tenders) {
    if (taken) returnPoints(records, records.ownerOf(customerId)!, customerId, taken, part, orderId);
    const card = platformCardId ? records.get('platform-cards', platformCardId) : null;
    if (card) changeCard(records, card, amount, orderId);
  }
}

interface Undoing {
  type: 'void' | 'refund' | 'partial-refund';
  amount: number;
  payload: unknown;
  orderRefundId?: number | null;
  /** How the amount is made up of goods, tax, tips and surcharge; unless given, as what is left of the payment. */
  sums?: number[];
}

/**
 * The first card decides: a payment split over two cards goes by the terminal of the first.
 */
const terminalOf = (tenders: Fields[]): number | null =>
  tenders.find(isCard)?.processorTerminalTransaction?.terminalId ?? null;

/** What was done to a payment is a transaction of its own. */
function insertUndoing(
  { records, caller }: Call,
  original: Row,
  { type, amount, payload, orderRefundId, sums }: Undoing,
): Row {
  // What is taken out here and in the next line belongs to the original alone. Whatever is not
  // named is copied, so a new field of a payment also lands on its voids and refunds unless it is
  // dropped here or set below.
  const { id, onceKey, createdAt, heardAt, cashReconciliationId, ...rest } = original;
  const { transfers, sharesGiven, tenders, repaidCredit, calledOff, calledOffKinds, ...same } = rest;
  // Earlier refunds are subtracted part by part. If tenders of 60 and 50 have given back 12 and
  // 10, the next refund is shared out over 48 and 40, not over the first amounts.
  const earlier = original.refundedAmount ? undoingsOf(records, original) : [];
  // Refunds in parts give back to the hundredth what one refund would.
  const leftOf = (read: (row: Row) => number[]) =>
    read(original).map((whole, at) => Math.max(0, whole - sumOf(earlier, one => read(one)[at])));
  const [subtotal, tax, tips, surcharge] = shareOut(amount, sums ?? leftOf(sumsOf));
  const parts = shareOut(
    amount,
    leftOf(row => row.tenders.map((tender: Fields) => tender.amount)),
  );
  const terminalId = terminalOf(tenders);
  const terminal = terminalId ? records.get('terminals', terminalId) : null;
  // A declined operation throws here, before the undoing is inserted and before the callers touch
  // the payment.
  const answer = payload ? readTerminalAnswer(payload, terminal, type, amount) : null;
  const refund = orderRefundId ? records.get('order-refunds', orderRefundId) : null;
  return records.insert('transactions', records.ownerOf(id)!, {
    ...same,
    type,
    status: 'completed',
    state: 'processed',
    originalTransactionId: id,
    orderRefundId: orderRefundId ?? null,
    onceKey: undoingKey(original, payload),
    batchId: batchAt(records, terminalId, original.currency)?.id ?? null,
    settled: false,
    principalUserId: caller.user.id,
    collectorUserId: caller.user.id,
    amount: round(amount),
    ...{ subtotal, tax, tips, surcharge },
    change: 0,
    refundedAmount: 0,
    ...(repaidCredit && { repaidCredit: round((repaidCredit * amount) / original.amount) }),
    transfers: [],
    takenBack: {
      ...takenBackFrom(original, tips, !!refund),
      commissions: commissionsLost(records, amount, { refund, payment: original }),
    },
    tenders: tenders.map((tender: Fields, at: number) => ({
      ...tender,
      amount: parts[at],
      processorTerminalTransaction: isCard(tender) ? answer : null,
    })),
    createdAt: new Date().toISOString(),
  });
}

/** The terminal's own record tells one refund from the next, whoever reports it. */
export const undoingKey = (original: Row, payload: unknown) => {
  // For payment 7 and the charge T1/123 the key is undo/7/T1/123. Without a payload it is null, so
  // undone cash cannot be recognised by it as a repeat.
  const identity = chargeIdentity(payload);
  return identity ? `undo/${original.id}/${identity}` : null;
};

/**
 * Voids and refunds are transactions too, but of another type, so the checks below turn them away.
 */
const isSale = ({ type, status }: Row) => ['sale', 'authorization'].includes(type) && status === 'completed';

/**
 * Unlike a refund, a void takes the whole payment and needs a batch that is still open. A payment
 * refunded in part no longer qualifies, since its state is not among MONEY_TAKEN.
 */
export function requireVoidable(call: Call, transaction: Row) {
  const { id, state, settled, amount, orderId } = transaction;
  if (!isSale(transaction) || !MONEY_TAKEN.includes(state))
    throw refuse('not_voidable', 'This payment cannot be voided');
  if (settled) throw refuse('settled', 'The batch was closed: refund the payment instead');
  if (orderId) requireUnused(call.records, orderId);
  requireFree(call, { transactionId: id }, amount, amount);
}

export function voidPayment(call: Call, transaction: Row, payload: unknown) {
  const { records } = call;
  const { id: transactionId, amount } = transaction;
  // The hold ends first, even when a terminal repeats its void and nothing else remains to be
  // done.
  const isHeld = endOwnHold(call, { transactionId }, amount);
  // A terminal may tell twice what it did once; whoever voids cash hands it over, which a second till must not.
  if (transaction.state === 'voided' && payload) return;
  // A hold of the caller's own stands in for the checks, which are skipped then.
  if (!isHeld) requireVoidable(call, transaction);
  requireMoved(records, transaction, payload);
  const undone = insertUndoing(call, transaction, { type: 'void', amount, payload });
  records.update(transaction, { state: 'voided' });
  // The part is 1 because a void gives back all the points.
  returnBalances(records, undone, 1);
  const { subtotal, tax, tips } = transaction;
  // The sums of the batch go down by these, while its count and amount of voids go up.
  const gone = { subtotalAmount: -subtotal, taxAmount: -tax, tipAmount: -tips, netAmount: -amount };
  countInBatch(records, undone.batchId, { voidCount: 1, voidAmount: amount, ...gone });
  if (transaction.orderId) {
    limitRefunds(records, transaction.orderId);
    followReturned(call, transaction.orderId);
  }
  settleAnew(call, transaction);
}

/**
 * What the order, or the bill that somebody has paid, needs no longer: an untaxed visit takes no tax of other goods along.
 * Tips and surcharge go, too, once nothing else is left of their payment.
 */
function sumsTooMuch(records: Records, { id, orderId, orderPaymentBillId }: Row, wanted: number): number[] | undefined {
  const order = orderId ? records.get('orders', orderId) : null;
  // Undefined leaves the split to insertUndoing, which goes by what is left of the payment. The
  // same happens below when the payment is not among those counted, or when more is wanted than is
  // overpaid.
  if (!order?.overpaid) return undefined;
  const { settled, bills, paying } = paymentStateOf(records, order);
  // For a payment of one bill, only the surplus of that bill and the payments made on it count;
  // otherwise the whole order does.
  const own = bills.find(({ bill }) => bill.id === orderPaymentBillId);
  const { overpaid, tax, tip, surcharge } = own?.settled ?? settled;
  const counted = paying.filter(one => !own || one.orderPaymentBillId === own.bill.id);
  const payment = counted.find(one => one.id === id);
  if (!payment || wanted > overpaid) return undefined;
  // If 8 of tax was paid where 5 is still needed, 3 is to spare. Of an overpaid 40, a refund of 40
  // takes all 3 and one of 20 takes 1.50. No payment gives more than it holds of the field itself.
  const more = (field: string, needed: number) => {
    const spare = Math.max(0, round(sumOf(counted, one => one[field]) - needed));
    return (Math.min(toAmount(payment[field]), spare) * wanted) / overpaid;
  };
  const [tips, fee] = [toAmount(payment.tips), toAmount(payment.surcharge)];
  // A refund larger than the goods and tax must reach into tips and surcharge, even if the order
  // still needs them. With 123 refundable, tips of 10 and a fee of 5, a refund of 111 goes 3
  // beyond 108: at least 2 from the tips and 1 from the fee.
  const beyond = Math.max(0, wanted - (refundableOf(payment) - tips - fee));
  // A part of 0 stays 0, which also keeps 0 from being divided by 0 when there is neither tip nor
  // fee.
  const least = (part: number) => part && (beyond * part) / (tips + fee);
  const taxToo = more('tax', tax);
  const [tipToo, feeToo] = [
    Math.max(more('tips', tip), least(tips)),
    Math.max(more('surcharge', surcharge), least(fee)),
  ];
  // Goods take the remainder, so the four add up to the refund. When an untaxed visit of 30 is
  // dropped and tax and tip are still needed, this gives 30, 0, 0, 0.
  return [wanted - taxToo - tipToo - feeToo, taxToo, tipToo, feeToo];
}

/**
 * A settled batch is no obstacle here, and a payment refunded in part may be refunded again, up to
 * what is left.
 */
export function requireRefundable(call: Call, transaction: Row, wanted: number, orderRefundId?: number | null) {
  const { id, state, orderId } = transaction;
  const rest = refundableOf(transaction);
  if (!isSale(transaction) || ![...MONEY_TAKEN, 'partial-refunded'].includes(state) || rest <= 0)
    throw refuse('not_refundable', 'This payment cannot be refunded');
  if (wanted <= 0 || wanted > rest) throw refuse('refund_amount', 'That is more than was paid');
  // A refund by item says itself whether it is for a gift card.
  if (orderId && !orderRefundId) requireUnused(call.records, orderId);
  requireFree(call, { transactionId: id }, wanted, rest);
}

/** Gives back a payment or a part of it, never more than was paid. */
export function refundPayment(
  call: Call,
  transaction: Row,
  { payload, amount, orderRefundId, sums }: Omit<Undoing, 'type' | 'amount'> & { amount?: number | null },
): Row {
  const { records } = call;
  // The same report gets the refund that it made the first time. This comes before the hold and
  // the checks, which a payment refunded in full would fail.
  const repeated = findReported(call, undoingKey(transaction, payload));
  if (repeated) return repeated;
  const { id: transactionId } = transaction;
  const rest = refundableOf(transaction);
  // A missing amount means all that is left; an explicit 0 stays 0 and is turned away by the
  // check.
  const wanted = round(amount == null ? rest : toAmount(amount));
  if (!endOwnHold(call, { transactionId }, wanted)) requireRefundable(call, transaction, wanted, orderRefundId);
  requireMoved(records, transaction, payload);
  const isWhole = wanted === rest;
  // The kind tells whether one refund took everything. After 30 of 100, the last 70 is a
  // partial-refund, although the payment itself then becomes refunded.
  const kind = isWhole && !transaction.refundedAmount ? 'refund' : 'partial-refund';
  // The split is figured from what is left of the payment, so this runs before refundedAmount
  // grows.
  const refund = insertUndoing(call, transaction, {
    ...{ type: kind, amount: wanted, payload, orderRefundId },
    sums: sums ?? sumsTooMuch(records, transaction, wanted),
  });
  records.update(transaction, {
    refundedAmount: round(toAmount(transaction.refundedAmount) + wanted),
    state: isWhole ? 'refunded' : 'partial-refunded',
  });
  // The part is measured against the whole payment, not the rest: 25 of 100 returns a quarter of
  // the points, whatever was refunded earlier.
  returnBalances(records, refund, wanted / transaction.amount);
  countInBatch(records, refund.batchId, { refundCount: 1, refundAmount: wanted, netAmount: -wanted });
  // A refund that belongs to an order refund skips both steps.
  if (transaction.orderId && !orderRefundId) {
    limitRefunds(records, transaction.orderId);
    followReturned(call, transaction.orderId);
  }
  settleAnew(call, transaction);
  return refund;
}

export function requireAdjustable(call: Call, transaction: Row) {
  const { id, state, settled, amount } = transaction;
  if (!isSale(transaction) || !MONEY_TAKEN.includes(state) || settled)
    throw refuse('tip_not_adjustable', 'The tip of this payment can no longer be changed');
  requireFree(call, { transactionId: id }, amount, amount);
}

/** Sets the whole tip of a payment; the card is charged the difference. */
export function adjustTip(call: Call, transaction: Row, body: Fields) {
  const { records } = call;
  const { id: transactionId, tenders, orderId } = transaction;
  const tips = Math.max(0, toAmount(body.amount));
  // Only the difference moves. It is negative when the tip is lowered, and then the payment, its
  // tender and the batch go down with it.
  const more = round(tips - tipOnTop(transaction));
  // The hold must end even if the tip stays as it was, so this comes before the early return.
  const isHeld = endOwnHold(call, { transactionId }, 0);
  if (!more) return;
  if (!isHeld) requireAdjustable(call, transaction);
  if (tenders.some(({ isStored }: Fields) => isStored))
    throw refuse('tip_not_adjustable', 'A stored card was charged with what was agreed');
  requireMoved(records, transaction, body.payload);
  // The difference goes to the first card or, where there is none, to the first tender.
  const at = Math.max(0, tenders.findIndex(isCard));
  const giftCard = tenders[at].platformCardId ? records.get('platform-cards', tenders[at].platformCardId) : null;
  if (giftCard) chargeGiftCard(records, giftCard, more, orderId);
  const entries = (body.tips ?? []).filter((tip: Fields) => toAmount(tip.amount) > 0);
  // The shares count only if they add up to the tip exactly: 6 and 4 are kept for a tip of 10,
  // while 6 and 3 give way to a single share of 10 that names nobody.
  const isShared = round(sumOf(entries as Fields[], tip => tip.amount)) === tips;
  const shares = isShared ? entries : [{ userId: null, amount: tips }];
  const { orderId: ofOrder, currency } = transaction;
  // Who receives a share is asked for the time the order was made, not for now; without an order,
  // the time of the payment serves.
  const { createdAt: servedAt } = (orderId && records.get('orders', orderId)) || transaction;
  // The new shares replace the earlier tips; other transfers stay, and so do tips marked isAsked.
  const others = transaction.transfers.filter(({ type, isAsked }: Fields) => type !== 'tip' || isAsked);
  records.update(transaction, {
    tips: round(transaction.tips + more),
    amount: round(transaction.amount + more),
    tenders: tenders.map((tender: Fields, place: number) =>
      place === at ? { ...tender, amount: round(tender.amount + more) } : tender,
    ),
    ...numberShares(
      [
        ...others,
        ...shares.map(({ userId, amount }: Fields) => ({
          userId: receiverOf(records, records.ownerOf(transactionId)!, userId, servedAt),
          amount: toAmount(amount),
          type: 'tip',
          status: 'pending',
          orderId: ofOrder,
          currency,
        })),
      ],
      transaction,
    ),
  });
  // The terminal may have settled before it could tell of the tip.
  const batchId = transaction.settled ? batchAt(records, terminalOf(tenders), currency)?.id : transaction.batchId;
  countInBatch(records, batchId, { grossSalesAmount: more, tipAmount: more, netAmount: more });
  settleAnew(call, transaction);
}
