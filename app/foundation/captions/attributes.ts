/*
 * Turns the stored values of payments, orders and appointments into what a screen shows for them:
 * a text, a colour and an icon. A table row holds a text key, a palette colour, an icon name and,
 * in some tables, a colour for the text on top. The tables are handed to attributes() as
 * functions, which gives back a lookup by value; describe() makes the same kind of record from a
 * single row. Where a lookup needs more than its table, such as a filter without a choice or
 * several sources under one name, a small function decides first and then asks the table.
 */
import {
  ExtraOrderStatus,
  OrderStatus,
  OrderType,
  SOURCE_ENTITY_POS_FILTER,
  SourceEntity,
} from '@/models/orders/Order';
import { ServiceStatus } from '@/models/orders/Service';
import { BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { TransactionState, TransactionStatus, TransactionType } from '@/models/payments/Transaction';
import { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import { texts } from '../texts/Localization';
import { type AttributeRow, attributes, describe, type Value } from './displayAttributes';

/** Records with a Spanish and an English name show the Spanish one to those who read it. */
export const usesSpanishContentNames = () => ['es', 'ca'].includes(texts.getLanguage());

// Payments ------------------------------------------------------------------------------------------------------------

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
}));

/**
 * Looks the tender up in the table and, for EBT alone, puts the name of the account in place of
 * the general text. Colour and icon stay those of EBT.
 */
export const getTransactionTenderAttributes = (type: Value, ebtAccountType?: Value) => {
  const tender = tenderAttributes(type);
  // Other tenders leave here, so an account type that comes along with a cash payment changes
  // nothing.
  if (type !== TransactionTenderType.EBT) return tender;
  // The account is compared in lower case, so 'SNAP' and 'snap' give the same text. A missing or
  // unknown account matches neither line and keeps the general EBT text.
  const account = ebtAccountType?.toLowerCase();
  // This writes into the record just received, which relies on the lookup making a new one per
  // call; a shared record would keep the account's name for the next EBT tender.
  if (account === EbtAccountType.SNAP) tender.text = texts.transaction_tender_ebt_snap;
  if (account === EbtAccountType.BENEFIT) tender.text = texts.transaction_tender_ebt_benefit;
  return tender;
};

/**
 * No row stands in for other values here, so a status that is not listed comes out with empty
 * text, colour and icon.
 */
export const getTransactionStatusAttributes = attributes(() => ({
  [TransactionStatus.PENDING]: ['transactions_pending', 'aux03', 'calendar-clock'],
  [TransactionStatus.COMPLETED]: ['transactions_completed', 'positive', 'check'],
  [TransactionStatus.FAILED]: ['transactions_failed', 'destructive', 'close'],
}));

/**
 * Declined and voided share an icon, and the states after a reversal or refund share a colour, so
 * neither alone identifies a state; the text does.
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
 * A partial refund takes the same row as a full one. The difference between them is told by the
 * transaction state, which has a text of its own for it.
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

/**
 * Whatever is not open gets the look of a closed batch. An unknown status keeps its own word as
 * text: 'settling' shows 'settling' in the closed colour, and null shows '-'.
 */
export const getBatchTransactionStatusAttributes = (status: Value) => {
  if (status === BatchTransactionStatus.OPEN) return describe(['batch_status_open', 'aux06', null]);
  const closed = describe(['batch_status_closed', 'positiveDark', null]);
  // The closed record is spread into a new one with the text replaced. Since ?? reacts to null and
  // undefined alone, an empty status stays an empty text.
  return status === BatchTransactionStatus.CLOSED ? closed : { ...closed, text: status ?? '-' };
};

// Orders: types ------------------------------------------------------------------------------------------------------

const local: AttributeRow = ['order_type_local', 'indigo', 'storefront-outline', 'textOnDark'];
/**
 * The row after the table stands in for types that are not listed, so an unknown order type reads
 * as a local order and not as a blank.
 */
export const getOrderTypeAttributes = attributes(
  () => ({
    [OrderType.QUICK_ORDER]: ['order_type_quick_order', 'amber', 'flash-outline', 'textOnDark'],
    [OrderType.DINE_IN]: ['order_type_dine_in', 'lilac', 'silverware-fork-knife', 'textOnDark'],
    [OrderType.TAKE_OUT]: ['order_type_take_out', 'rose', 'bag-personal-outline', 'textOnDark'],
    [OrderType.DELIVERY]: ['order_type_delivery', 'crimson', 'truck-delivery-outline', 'textOnDark'],
    [OrderType.ON_SITE]: ['order_type_on_site', 'sky', 'account-hard-hat', 'textOnDark'],
  }),
  local,
);

/**
 * No type means no choice in a filter. That has to be settled before the table is asked, because
 * the table would caption a missing type as a local order.
 */
export const getOrderTypeFilterAttributes = (type?: Value, options?: { useNoSelectedLabel?: boolean }) => {
  if (type != null) return getOrderTypeAttributes(type);
  const text = options?.useNoSelectedLabel === true ? 'order_filter_no_selected' : 'order_filter_all_types';
  return describe([text, 'primaryContent', 'format-list-bulleted-type', 'primaryText']);
};

// Orders: sources ----------------------------------------------------------------------------------------------------

const pointOfSale: AttributeRow = ['order_source_pos', 'channelSlate', 'cash-register', 'textOnDark'];
/**
 * An unknown source gets a question mark without a text. The two functions below decide about the
 * point of sale before they come here.
 */
const sourceAttributes = attributes(
  () => ({
    [SourceEntity.MANAGER]: ['order_source_manager', 'channelSlate', 'shield-account-outline', 'textOnDark'],
    [SourceEntity.CASHIER]: ['order_source_cashier', 'channelSlate', 'cash-register', 'textOnDark'],
    [SourceEntity.PROFESSIONAL]: ['order_source_professional', 'channelSlate', 'account-tie-outline', 'textOnDark'],
    [SourceEntity.KIOSK]: ['order_source_kiosk', 'channelViolet', 'tablet-dashboard', 'textOnDark'],
    [SourceEntity.ECOMMERCE]: ['order_source_ecommerce', 'channelTeal', 'web', 'textOnDark'],
    [SourceEntity.ECOMMERCE_TABLE]: ['order_source_ecommerce_table', 'channelTeal', 'table-furniture', 'textOnDark'],
    [SourceEntity.UBER_EATS]: ['order_source_uber_eats', 'channelEmerald', 'moped', 'textOnDark'],
    [SourceEntity.SUBSCRIPTION]: ['order_source_subscription', 'aux01', 'autorenew', 'textOnDark'],
    [SourceEntity.CUSTOMER]: ['order_source_customer', 'channelTeal', 'account-outline', 'textOnDark'],
  }),
  [null, 'primaryContent', 'help-circle-outline', 'primaryText'],
);

interface SourceOptions {
  /** The three staff sources under the one name of the point of sale. */
  pos?: boolean;
}
/**
 * With pos set, manager, cashier and professional all become the point of sale; a kiosk keeps its
 * own row. Without it the three are told apart. A new staff source needs a row above and a place
 * in this list.
 */
export const getSourceEntityAttributes = (source: Value, options?: SourceOptions) => {
  // Widened to strings because the source arrives as a plain value, which includes() would refuse
  // on a list of enum members.
  const staff = [SourceEntity.MANAGER, SourceEntity.CASHIER, SourceEntity.PROFESSIONAL] as string[];
  return options?.pos === true && source && staff.includes(source) ? describe(pointOfSale) : sourceAttributes(source);
};

/**
 * The order of the checks matters: no source means all sources, and the filter's own value for the
 * point of sale has no row in the table, where it would end as a question mark. Real sources go on
 * with the options unchanged.
 */
export const getSourceEntityFilterAttributes = (source?: Value, options?: SourceOptions) => {
  if (source == null) return describe(['order_filter_all_sources', 'primaryContent', 'source-branch', 'primaryText']);
  return source === SOURCE_ENTITY_POS_FILTER ? describe(pointOfSale) : getSourceEntityAttributes(source, options);
};

// Orders and appointments: statuses ----------------------------------------------------------------------------------

// An appointment shares these with its order.
const sharedStatuses = {
  requested: ['service_requested', 'aux06', 'receipt'],
  inProgress: ['service_progress', 'positive', 'progress-wrench'],
  completed: ['service_completed', 'positiveDark', 'check'],
  canceled: ['service_canceled', 'aux07', 'close'],
  pendingPayment: ['service_pending_payment', 'aux03', 'hand-coin-outline'],
} satisfies Record<string, AttributeRow>;

/**
 * Takes all its rows from the shared ones, so a change there alters orders and appointments
 * together. Pending payment comes from a separate enum but is looked up like the rest.
 */
export const getOrderStatusAttributes = attributes(() => ({
  [OrderStatus.REQUESTED]: sharedStatuses.requested,
  [OrderStatus.IN_PROGRESS]: sharedStatuses.inProgress,
  [OrderStatus.COMPLETED]: sharedStatuses.completed,
  [OrderStatus.CANCELED]: sharedStatuses.canceled,
  [ExtraOrderStatus.PENDING_PAYMENT]: sharedStatuses.pendingPayment,
}));

/**
 * Adds the steps that an order does not have, such as scheduled, waiting and on the way. A status
 * added here does not reach the order table by itself.
 */
export const getServiceStatusAttributes = attributes(() => ({
  [ServiceStatus.REQUESTED]: sharedStatuses.requested,
  [ServiceStatus.SCHEDULED]: ['service_scheduled', 'thirdAccent', 'calendar-clock'],
  [ServiceStatus.WAITING]: ['service_waiting', 'fourthAccent', 'timer-sand'],
  [ServiceStatus.ON_THE_WAY]: ['service_driving', 'aux05', 'car-arrow-right'],
  [ServiceStatus.IN_PROGRESS]: sharedStatuses.inProgress,
  [ServiceStatus.DELAYED]: ['service_delayed', 'destructiveDark', 'clock-alert-outline'],
  [ServiceStatus.ABSENT]: ['service_absent', 'aux02', 'account-clock-outline'],
  [ServiceStatus.COMPLETED]: sharedStatuses.completed,
  [ServiceStatus.CANCELED]: sharedStatuses.canceled,
  [ExtraOrderStatus.PENDING_PAYMENT]: sharedStatuses.pendingPayment,
}));
