/*
 * Turns raw payment values into what a screen shows for them: a text, a color and an icon. Tables
 * map a value to a row that holds a text key, the name of a theme color and the name of an icon,
 * in that order. Tenders take a longer path: the table gives a base,
 * getTransactionTenderAttributes adjusts it for external terminals and EBT accounts, and
 * getWayAttributes builds on that result for charts. Batch statuses are described one row at a
 * time, so that an unfamiliar one can keep its own name.
 */
import { getThemeColors } from '@/foundation/palette';
import { batch } from '@/foundation/texts/batches/batch';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { transactionStates } from '@/foundation/texts/transactions/transactionStates';
import { BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { EARNED_BEFORE } from '@/models/payments/earned';
import { TransactionState, TransactionStatus, TransactionType } from '@/models/payments/Transaction';
import { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import { captionsOf, type Value } from './displayAttributes';

/**
 * A row may use a key from any of these three text groups; a key from elsewhere needs its group
 * added here.
 */
const { attributes, describe, texts } = captionsOf(batch, transaction, transactionStates);

/**
 * CLIENT_CREDIT and CREDIT_NOTE share aux05, and CUSTOM shares aux08 with EARNED_BEFORE, so text
 * and icon have to tell them apart.
 */
const tenderAttributes = attributes(() => ({
  [TransactionTenderType.CASH]: ['transaction_tender_cash', 'aux07', 'cash'],
  [TransactionTenderType.BANK_TRANSFER]: ['transaction_tender_bank_transfer', 'aux09', 'bank'],
  [TransactionTenderType.PRESENT]: ['transaction_tender_prensent', 'aux06', 'point-of-sale'],
  [TransactionTenderType.ONLINE]: ['transaction_tender_online', 'thirdAccent', 'credit-card'],
  [TransactionTenderType.GIFT_CARD]: ['transaction_tender_gift_card', 'aux03', 'gift-outline'],
  [TransactionTenderType.LOYALTY]: ['transaction_tender_loyalty', 'positive', 'star-circle-outline'],
  [TransactionTenderType.CLIENT_CREDIT]: ['transaction_tender_client_credit', 'aux05', 'credit-card-check-outline'],
  [TransactionTenderType.CREDIT_NOTE]: ['transaction_tender_credit_note', 'aux05', 'note-text-outline'],
  [TransactionTenderType.CUSTOM]: ['transaction_tender_custom', 'aux08', 'puzzle-outline'],
  [TransactionTenderType.EBT]: ['transaction_tender_ebt', 'aux04', 'card-account-details-outline'],
  [EARNED_BEFORE]: ['transaction_tender_earned_before', 'aux08', 'history'],
}));

/** `isElsewhere`: by a card on a terminal that the application does not know. */
export const getTransactionTenderAttributes = (type: Value, ebtAccountType?: Value, isElsewhere?: boolean | null) => {
  // Looked up before the external terminal is considered, because that case replaces only text and
  // icon and keeps the color of the tender's own row.
  const tender = tenderAttributes(type);
  // Comes before the EBT check, so an EBT card on an external terminal is named after the terminal
  // and its account is ignored.
  if (isElsewhere)
    return { ...tender, text: texts.transaction_tender_card_external_terminal, icon: 'credit-card-wireless' };
  if (type !== TransactionTenderType.EBT) return tender;
  // Lower-casing makes the letter case of the incoming account irrelevant. A missing or unfamiliar
  // account matches neither name below and leaves the general EBT text.
  const account = ebtAccountType?.toLowerCase();
  if (account === EbtAccountType.SNAP) tender.text = texts.transaction_tender_ebt_snap;
  if (account === EbtAccountType.BENEFIT) tender.text = texts.transaction_tender_ebt_benefit;
  return tender;
};

interface Way {
  /**
   * Selects the row, and with it the icon, even when a custom name replaces the text.
   */
  tenderType?: Value;
  customTypeName?: string | null;
  cardExternalTerminal?: boolean;
}

/** A way of paying as figures tell of it; a business may have some of its own, each with its name. */
export const getWayAttributes = ({ tenderType, customTypeName, cardExternalTerminal }: Way) => {
  // No EBT account is passed, so figures show all EBT payments under the one general name.
  const way = getTransactionTenderAttributes(tenderType, null, cardExternalTerminal);
  // In a chart they stand beside the cards of the own terminal.
  const color = cardExternalTerminal ? getThemeColors().aux01 : way.color;
  // An empty custom name counts as none, hence || and not ??. A custom name also wins over the
  // external terminal's text, while the color and icon chosen above stay.
  return { ...way, color, text: customTypeName || way.text };
};

export const getTransactionStatusAttributes = attributes(() => ({
  [TransactionStatus.PENDING]: ['transactions_pending', 'aux03', 'calendar-clock'],
  [TransactionStatus.COMPLETED]: ['transactions_completed', 'positive', 'check'],
  [TransactionStatus.FAILED]: ['transactions_failed', 'destructive', 'close'],
}));

/**
 * Declined and voided share the cancel icon and differ only in color: destructive against
 * destructiveDark.
 */
export const getTransactionStateAttributes = attributes(() => ({
  [TransactionState.NONE]: ['transaction_state_none', 'thirdText', 'scan-helper'],
  [TransactionState.AUTHORIZED]: ['transaction_state_authorized', 'positiveDark', 'verified-user'],
  [TransactionState.CAPTURED]: ['transaction_state_captured', 'positive', 'lock-outline'],
  [TransactionState.PROCESSED]: ['transaction_state_processed', 'positive', 'check-circle-outline'],
  [TransactionState.DECLINED]: ['transaction_state_declined', 'destructive', 'cancel'],
  [TransactionState.VOIDED]: ['transaction_state_voided', 'destructiveDark', 'cancel'],
  [TransactionState.REFUNDED]: ['transaction_state_refunded', 'destructiveDark', 'arrow-left-top'],
  [TransactionState.PARTIAL_REFUNDED]: ['transaction_state_partial_refund', 'destructiveDark', 'undo'],
  [TransactionState.REVERSED]: ['transaction_state_reversed', 'destructiveDark', 'swap-horizontal'],
}));

/**
 * A partial refund has the same row as a full one, so the two look alike wherever only these
 * attributes are shown.
 */
export const getTransactionTypeAttributes = attributes(() => ({
  [TransactionType.SALE]: ['transaction_sale', 'positive', 'cash-check'],
  [TransactionType.AUTHORIZATION]: ['transaction_authorization', 'positive', 'credit-card-check-outline'],
  [TransactionType.CAPTURE]: ['transaction_capture', 'positive', 'credit-card-scan-outline'],
  [TransactionType.VOID]: ['transaction_void', 'destructive', 'cancel'],
  [TransactionType.REFUND]: ['transaction_refund', 'destructive', 'arrow-left-top'],
  [TransactionType.PARTIAL_REFUND]: ['transaction_refund', 'destructive', 'arrow-left-top'],
  [TransactionType.TIP_ADJUSTMENT]: ['transaction_tip_adjustment', 'aux03', 'cash-plus'],
}));

export const getBatchTransactionStatusAttributes = (status: Value) => {
  if (status === BatchTransactionStatus.OPEN) return describe(['batch_status_open', 'aux06', null]);
  // Serves unfamiliar statuses too, which borrow its color. A status "settling" gives the text
  // "settling" in positiveDark; null or undefined gives "-".
  const closed = describe(['batch_status_closed', 'positiveDark', null]);
  return status === BatchTransactionStatus.CLOSED ? closed : { ...closed, text: status ?? '-' };
};
