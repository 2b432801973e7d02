import { type Json, Model, type OneOf } from '../Model';
import type { OrderType } from '../orders/values';

/** How the settings screens and the server name an option; its field is the member's name in camel case. */
export const EntityOptionReference = {
  CARD_PAYMENT: 'card-payment', // assumed
  REQUIRED_TERMINAL_CARD_PAYMENT: 'required-terminal-card-payment', // assumed
  CUSTOM_CARD_PAYMENT: 'custom-card-payment', // assumed
  CASH_EXACT: 'cash-exact', // assumed
  CARD_EXTERNAL_TERMINAL: 'card-external-terminal', // assumed
  DISABLE_TRANSACTION_TENDER_TYPE_BANK_TRANSFER: 'disable-transaction-tender-type-bank-transfer', // assumed
  REQUIRED_BANK_TRANSFER_PAYMENT_RECEIPT: 'required-bank-transfer-payment-receipt', // assumed
  SALE_TIP: 'sale-tip', // assumed
  SALE_TIP_INCLUDE_TAX: 'sale-tip-include-tax', // assumed
  SALE_TIP_POPUP: 'sale-tip-popup', // assumed
  SALE_TIP_ONLY_CARD_PAYMENT: 'sale-tip-only-card-payment', // assumed
  ALLOW_BUSINESS_GENERAL_TIP: 'allow-business-general-tip', // assumed
  TIP_CONFIRMATION_REQUIRED: 'tip-confirmation-required', // assumed
  ADVANCED_TIP_ENABLED: 'advanced-tip-enabled', // assumed
  SALE_TIP_BIND_LOGGED_USER: 'sale-tip-bind-logged-user', // assumed
  SHOW_CUSTOM_TIP: 'show-custom-tip', // assumed
  APPOINTMENT_DELAY: 'appointment-delay', // assumed
  APPOINTMENT_HIDE: 'appointment-hide', // assumed
  INITIAL_MONDAY: 'initial-monday', // assumed
  APPOINTMENT_CLOSE_ORDER: 'appointment-close-order', // assumed
  SHOW_SERVICE_SURVEY: 'show-service-survey', // assumed
  APPOINTMENT_EXTERNAL_AUTO_APPROVE: 'appointment-external-auto-approve', // assumed
  EXTERNAL_CALENDAR_BLOCKS_SCHEDULE: 'external-calendar-blocks-schedule', // assumed
  ASSIGNATION_REQUIRED: 'assignation-required', // assumed
  COMMISSION_ASSIGNATION: 'commission-assignation', // assumed
  CASHIER_MODE_AUTO_SALES: 'cashier-mode-auto-sales', // assumed
  TRANSACTION_SIGNATURE: 'transaction-signature', // assumed
  LIMIT_CUSTOMER_INTERACTION: 'limit-customer-interaction', // assumed
  ALLOW_TRANSACTION_OPERATIONS_WITHOUT_TERMINAL: 'allow-transaction-operations-without-terminal', // assumed
  ORDER_ONLINE_AUTO_APPROVE: 'order-online-auto-approve', // assumed
  ORDER_TYPE_REQUIRED: 'order-type-required', // assumed
  ALLOW_CREATE_CUSTOM_ITEM: 'allow-create-custom-item', // assumed
  ORDER_ITEM_EDIT_AUTO_POPUP: 'order-item-edit-auto-popup', // assumed
  ORDER_ITEM_PREFERRED_WAREHOUSE: 'order-item-preferred-warehouse', // assumed
  LOYALTY_POPUP: 'loyalty-popup', // assumed
  ASK_HOW_TO_RECEIVE_RECEIPT: 'ask-how-to-receive-receipt', // assumed
  ORDER_SEQUENCE: 'order-sequence', // assumed
  ORDER_SEQUENCE_SYNC_BATCH: 'order-sequence-sync-batch', // assumed
  CREDIT_CARD_PRICE_INCLUDED: 'credit-card-price-included', // assumed
  CASH_DISCOUNT: 'cash-discount', // assumed
  SETTINGS_PASSCODE_REQUIRED: 'settings-passcode-required', // assumed
  TRANSACTION_REFUND_POLICY_DAYS: 'transaction-refund-policy-days', // assumed
  DEFAULT_ORDER_TYPE: 'default-order-type', // assumed
  TAX_SALE_INCLUDED: 'tax-sale-included', // assumed
  TABLE_MANAGEMENT: 'table-management', // assumed
  FULFILLMENT: 'fulfillment', // assumed
  SHOW_FULFILLMENT_ON_ORDER_SAVE: 'show-fulfillment-on-order-save', // assumed
  DELIVERY_TRACKING: 'delivery-tracking', // assumed
  TAX_RECEIPT: 'tax-receipt', // assumed
  CASH_RECONCILIATION: 'cash-reconciliation', // assumed
  CASH_RECONCILIATION_RESTRICTED: 'cash-reconciliation-restricted', // assumed
  CASH_RECONCILIATION_INITIAL: 'cash-reconciliation-initial', // assumed
} as const;
export type EntityOptionReference = OneOf<typeof EntityOptionReference>;

/**
 * What a user acting alone or a business chose for itself. An option is on when it is exactly true;
 * the four marked below are on unless they are exactly false.
 */
export class EntityOption extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  cardPayment: boolean | null = null;
  requiredTerminalCardPayment: boolean | null = null;
  /** On unless false. */
  customCardPayment: boolean | null = null;
  /** On unless false. */
  cashExact: boolean | null = null;
  cardExternalTerminal: boolean | null = null;
  disableTransactionTenderTypeBankTransfer: boolean | null = null;
  requiredBankTransferPaymentReceipt: boolean | null = null;
  saleTip: boolean | null = null;
  saleTipIncludeTax: boolean | null = null;
  saleTipPopup: boolean | null = null;
  saleTipOnlyCardPayment: boolean | null = null;
  allowBusinessGeneralTip: boolean | null = null;
  tipConfirmationRequired: boolean | null = null;
  advancedTipEnabled: boolean | null = null;
  saleTipBindLoggedUser: boolean | null = null;
  /** On unless false. */
  showCustomTip: boolean | null = null;
  appointmentDelay: boolean | null = null;
  appointmentHide: boolean | null = null;
  initialMonday: boolean | null = null;
  appointmentCloseOrder: boolean | null = null;
  showServiceSurvey: boolean | null = null;
  appointmentExternalAutoApprove: boolean | null = null;
  /** On unless false. */
  externalCalendarBlocksSchedule: boolean | null = null;
  assignationRequired: boolean | null = null;
  commissionAssignation: boolean | null = null;
  cashierModeAutoSales: boolean | null = null;
  transactionSignature: boolean | null = null;
  limitCustomerInteraction: boolean | null = null;
  allowTransactionOperationsWithoutTerminal: boolean | null = null;
  orderOnlineAutoApprove: boolean | null = null;
  orderTypeRequired: boolean | null = null;
  allowCreateCustomItem: boolean | null = null;
  orderItemEditAutoPopup: boolean | null = null;
  orderItemPreferredWarehouse: boolean | null = null;
  loyaltyPopup: boolean | null = null;
  askHowToReceiveReceipt: boolean | null = null;
  orderSequence: boolean | null = null;
  orderSequenceSyncBatch: boolean | null = null;
  creditCardPriceIncluded: boolean | null = null;
  cashDiscount: boolean | null = null;
  settingsPasscodeRequired: boolean | null = null;
  /** Whether there is one. The server alone knows it. */
  hasSettingsPasscode: boolean | null = null;
  transactionRefundPolicyDays: boolean | null = null;
  transactionRefundPolicyDaysValue: string | null = null; // assumed
  defaultOrderType: boolean | null = null;
  defaultOrderTypeValue: OrderType | null = null; // assumed
  taxSaleIncluded: boolean | null = null;
  taxReceipt: boolean | null = null;
  tableManagement: boolean | null = null; // assumed
  fulfillment: boolean | null = null; // assumed
  showFulfillmentOnOrderSave: boolean | null = null; // assumed
  deliveryTracking: boolean | null = null; // assumed
  cashReconciliation: boolean | null = null;
  cashReconciliationRestricted: boolean | null = null;
  cashReconciliationInitial: boolean | null = null;
  cashReconciliationInitialValue: number | string | null = null;

  /** Sets an option as the server did; the text is for the two options that carry more than a flag. */
  applyReference(reference: EntityOptionReference, value: boolean, stringValue?: string | null) {
    const field = fieldOf(reference);
    if (!field) return;
    const self = this as Json;
    self[field] = value;
    // A passcode stays known while it is not asked for.
    if (reference === EntityOptionReference.SETTINGS_PASSCODE_REQUIRED && stringValue) this.hasSettingsPasscode = true;
    if (Object.hasOwn(this, `${field}Value`)) self[`${field}Value`] = stringValue || null;
  }

  /** Whether a settings page shows the option as on. */
  isOn(reference: EntityOptionReference) {
    const value = this.undeclared(fieldOf(reference) ?? '');
    return onUnlessFalse.includes(reference) ? value !== false : value === true;
  }

  /** How long after the sale a payment may be refunded; null without such a policy. */
  getTransactionRefundPolicyDays() {
    return this.transactionRefundPolicyDays === true ? positiveNumber(this.transactionRefundPolicyDaysValue) : null;
  }

  getDefaultOrderType() {
    return this.defaultOrderType === true ? this.defaultOrderTypeValue || null : null;
  }

  /** The cash a drawer starts the day with; null when none was set. */
  getCashReconciliationInitialValue() {
    return positiveNumber(this.cashReconciliationInitialValue);
  }
}

const onUnlessFalse: EntityOptionReference[] = [
  EntityOptionReference.CUSTOM_CARD_PAYMENT,
  EntityOptionReference.CASH_EXACT,
  EntityOptionReference.SHOW_CUSTOM_TIP,
  EntityOptionReference.EXTERNAL_CALENDAR_BLOCKS_SCHEDULE,
];

const positiveNumber = (value: number | string | null) => (Number(value) > 0 ? Number(value) : null);

const fieldOf = (reference: EntityOptionReference) =>
  Object.entries(EntityOptionReference)
    .find(([, value]) => value === reference)?.[0]
    .toLowerCase()
    .replace(/_(\w)/g, (_, letter) => letter.toUpperCase());
