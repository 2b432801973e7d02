/*
 * Builds the question that is put when an order is about to lose its only payment, with the
 * answers that fit a void or a refund. `orderOptions` picks the list by type, and the value of the
 * chosen action tells the caller both what to do with the money and whether the order stays open.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import type { Action } from '@/ui/archetypes/ActionSheet';

const texts = textsOf(transactionActs);

export const TransactionOrderActionType = { VOID: 'void', REFUND: 'refund' } as const;
export type TransactionOrderActionType = (typeof TransactionOrderActionType)[keyof typeof TransactionOrderActionType];

/**
 * These values are what the sheet answers with. The lists below spell them out as literals, which
 * the union type checks, so a value renamed here alone no longer compiles.
 */
export const TransactionOrderAction = {
  VOID_CANCEL_ORDER: 'void_cancel_order',
  VOID_KEEP_OPEN: 'void_keep_open',
  REFUND_CANCEL_ORDER: 'refund_cancel_order',
  REFUND_KEEP_OPEN: 'refund_keep_open',
  REFUND_PARTIAL: 'refund_partial',
} as const;
export type TransactionOrderAction = (typeof TransactionOrderAction)[keyof typeof TransactionOrderAction];

/**
 * Titles are read from `texts` at each call and not once at loading. The `Record` demands a list
 * for every type, and only the answers that also cancel the order are marked destructive.
 */
const options = (): Record<TransactionOrderActionType, Action<TransactionOrderAction>[]> => ({
  void: [
    { value: 'void_keep_open', title: texts.transaction_void_keep_open, icon: 'cash-remove' },
    {
      value: 'void_cancel_order',
      title: texts.transaction_void_cancel_order,
      icon: 'close-circle-outline',
      destructive: true,
    },
  ],
  refund: [
    { value: 'refund_partial', title: texts.transaction_refund_partial, icon: 'cash-minus' },
    { value: 'refund_keep_open', title: texts.transaction_refund_keep_open, icon: 'cash-refund' },
    {
      value: 'refund_cancel_order',
      title: texts.transaction_refund_cancel_order,
      icon: 'close-circle-outline',
      destructive: true,
    },
  ],
});

/** Without its only payment an order is unpaid: what becomes of it? For an `ActionSheet`, whose answer has the value. */
export const orderOptions = (type: TransactionOrderActionType) => ({
  title: texts.transaction_order_question,
  actions: options()[type],
});
