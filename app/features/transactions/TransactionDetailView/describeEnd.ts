/*
 * Puts the outcome of a void, refund or tip adjustment into words. describeSuccess handles one
 * that worked and returns a text, with a figure when money still has to be given back by hand.
 * describeEnd turns the other outcomes into a single string, and its parameter type excludes
 * 'done' so the two cannot be mixed up.
 */
import { isRefused } from '@/foundation/attempts';
import { formatAmount } from '@/foundation/format/money';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { TransactionType } from '@/models/payments/Transaction';
import type { Currency } from '@/models/places/Currency';
import type { Operation } from '../carryOut';
import { byHand } from '../conclude';
import type { OperationEnd } from '../terminalOperation';

const texts = textsOf(transactionActs);

/** With what somebody still has to give back as its figure, which stands there until she has read it. */
export function describeSuccess({ type, currency, transaction }: Operation, done: number) {
  const money = (amount: number) => formatAmount(currency as Currency, amount);
  // Returns before byHand is asked, so a tip adjustment never carries a figure.
  if (type === TransactionType.TIP_ADJUSTMENT)
    return { text: fillText(texts.transaction_tip_done, { amount: money(done) }) };
  const text =
    type === TransactionType.VOID
      ? texts.transaction_voided_done
      : fillText(texts.transaction_refunded_done, { amount: money(done) });
  const { cash, elsewhere } = byHand(transaction, done);
  const inCash = fillText(texts.transaction_in_cash, { text });
  if (!elsewhere) return cash ? { text: inCash, figure: money(cash) } : { text };
  // There is room for one figure only. With 10 in cash and 20 elsewhere, the 10 moves into the
  // text and 20 becomes the figure; with cash alone, the cash is the figure.
  const before = cash ? `${inCash} ${money(cash)}` : text;
  return { text: fillText(texts.transaction_elsewhere, { text: before }), figure: money(elsewhere) };
}

function describeFound(type: TransactionType, amount: string) {
  if (type === TransactionType.VOID) return texts.transaction_found_void;
  const isTip = type === TransactionType.TIP_ADJUSTMENT;
  return fillText(isTip ? texts.transaction_tip_done : texts.transaction_found_refund, { amount });
}

/** What people hear when an operation has not simply worked. */
export function describeEnd(end: Exclude<OperationEnd, { name: 'done' }>, currency: Currency | null): string {
  switch (end.name) {
    case 'found':
      return describeFound(end.type, formatAmount(currency, end.amount));
    case 'outdated':
      return texts.transaction_outdated;
    case 'unknown':
      return texts.transaction_unknown;
    case 'missing':
      return texts.transaction_missing;
    case 'unsaved':
      // Only a refusal has its reason spelled out; other failures get the general text.
      return isRefused(end.failure)
        ? fillText(texts.transaction_unrecorded, { reason: connectionErrorTitle(end.failure) })
        : texts.transaction_unsaved;
    case 'declined':
      // Filtering drops an absent reason, so no empty second line is left behind.
      return [texts.transaction_declined, end.reason].filter(Boolean).join('\n');
    case 'failed':
      return connectionErrorTitle(end.failure);
  }
}
