import { dayDifference } from '@/foundation/format/dates';
import { nowInShop, shownInShop } from '@/foundation/format/shopDays';
import { hasPermission } from '@/foundation/permissions';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { EntityOption } from '@/models/accounts/EntityOption';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import type { CatalogMenu } from '@/models/catalog/CatalogMenu';
import { OrderType } from '@/models/orders/values';
import { beginsWeekOnMonday } from '@/models/places/Country';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { getBusiness } from './business';
import { customerDisplayLink } from './customerDisplayLink';
import { getCurrency, resolveEntity } from './entity';
import { state } from './state';

/** The options of the selected business, else the person's own. */
export const getEntityOption = (): EntityOption | null => (getBusiness() ?? state.user)?.entityOption ?? null;

type Flag = {
  [Field in keyof EntityOption]: EntityOption[Field] extends boolean | null ? Field : never;
}[keyof EntityOption];

const isOn = (option: Flag) => () => getEntityOption()?.[option] === true;

export const isSaleTip = isOn('saleTip');
export const isSaleTipIncludeTax = isOn('saleTipIncludeTax');
export const isSaleTipOnlyCardPayment = isOn('saleTipOnlyCardPayment');
export const isSaleTipPopup = isOn('saleTipPopup');
export const isAllowBusinessGeneralTipEnabled = isOn('allowBusinessGeneralTip');
export const isTipConfirmationRequired = isOn('tipConfirmationRequired');
export const isCashDiscountEnable = isOn('cashDiscount');
export const isCashierModeAutoSalesEnabled = isOn('cashierModeAutoSales');
export const isAllowTransactionOperationsWithoutTerminal = isOn('allowTransactionOperationsWithoutTerminal');
export const isTransactionSignatureEnabled = isOn('transactionSignature');
export const isBankTransferDisabled = isOn('disableTransactionTenderTypeBankTransfer');
export const isRequiredBankTransferPaymentReceipt = isOn('requiredBankTransferPaymentReceipt');
export const isLimitCustomerInteractionEnabled = isOn('limitCustomerInteraction');
export const isAppointmentsDisabled = isOn('appointmentHide');
export const hasAppointmentDelay = isOn('appointmentDelay');
export const isServiceSurveyShown = isOn('showServiceSurvey');
/** Until somebody chooses, as is usual where she lives. */
export const isInitialMonday = () => getEntityOption()?.initialMonday ?? beginsWeekOnMonday(getCurrency());
export const isCommissionAssignation = isOn('commissionAssignation');
export const isOrderItemEditAutoPopup = isOn('orderItemEditAutoPopup');
/** Else goods come from the warehouse that stands first. */
export const isOrderItemPreferredWarehouse = isOn('orderItemPreferredWarehouse');
export const isOrderTypeRequired = isOn('orderTypeRequired');
export const isCashReconciliationEnabled = isOn('cashReconciliation');
export const hasSettingsPasscode = isOn('hasSettingsPasscode');
/** Without a passcode there is nothing to ask for. */
export const isSettingsPasscodeRequired = () =>
  getEntityOption()?.settingsPasscodeRequired === true && hasSettingsPasscode();

export const isFulfillmentEnabled = isOn('fulfillment');
export const isShowFulfillmentOnOrderSave = isOn('showFulfillmentOnOrderSave');
export const isDeliveryTrackingEnabled = isOn('deliveryTracking');
export const isTableManagementEnabled = isOn('tableManagement');

/** Managers are limited only by a role that says so. */
export const isStatsViewLimited = () =>
  hasPermission(resolveEntity()?.businessUser, BusinessRolePermissionsEnum.LIMIT_STATS_VIEW);

export const hasManagementMemberships = () => (getBusiness() ?? state.user)?.entityMeta?.allowedSubscriptions === true;
export const isEntityPartnerManaged = () => getBusiness()?.businessDetail?.partnerManaged === true;
export const getBusinessCategory = (): BusinessCategory | null =>
  (getBusiness() ?? state.user)?.businessCategory ?? null;

// Cash, refunds and the first choices of a sale ------------------------------------------------------------------------

export const isCashReconciliationRestricted = () =>
  isCashReconciliationEnabled() && getEntityOption()?.cashReconciliationRestricted === true;
export const getCashReconciliationInitialValue = () =>
  (isCashReconciliationEnabled() && getEntityOption()?.getCashReconciliationInitialValue()) || null;

/** A policy of one day allows refunds on the day of the sale alone. */
export function isTransactionRefundWithinPolicy(createdAt: Date | null): boolean {
  const days = getEntityOption()?.getTransactionRefundPolicyDays() ?? null;
  if (days === null) return true;
  const passed = dayDifference(createdAt && shownInShop(createdAt), nowInShop());
  return passed !== null && passed < days;
}

const orderTypes: (OrderType | null)[] = Object.values(OrderType);

export function getInitialSaleOrderType(): OrderType {
  if (!isOrderTypeRequired()) return OrderType.LOCAL;
  const last = orderTypes.includes(state.lastOrderType) ? state.lastOrderType : null;
  return getEntityOption()?.getDefaultOrderType() ?? last ?? OrderType.QUICK_ORDER;
}
/** The next sale starts with the type that the last one was given. A delivery has an address of its own, and is chosen. */
export const setLastOrderType = (type: OrderType) => {
  if (type !== OrderType.DELIVERY) state.lastOrderType = type;
};

/** The menu of customers without one of their own. */
export const getDefaultCatalogMenuId = () => Number(getEntityOption()?.undeclared('defaultCatalogMenuId')) || null; // assumed

let scheduledMenus: { businessId: unknown; menus: readonly CatalogMenu[] } = { businessId: null, menus: [] };
/** Those with hours of their own, as the business has them now. */
export const keepScheduledMenus = (businessId: unknown, menus: readonly CatalogMenu[]) => {
  scheduledMenus = { businessId, menus: menus.filter(({ scheduled }) => scheduled) };
};
const menuOfNow = () => {
  const { businessId, menus } = scheduledMenus;
  return businessId === (getBusiness()?.id ?? null) ? menus.find(menu => menu.isInForce(nowInShop()))?.id : null;
};

/** A customer's own menu comes first, then the one whose hours have come. */
export const resolveOrderSaleCatalogMenuId = (customerMenuId: number | null = null): number | null =>
  (state.preferDefaultCatalogMenu ? (getDefaultCatalogMenuId() ?? customerMenuId) : null) ??
  customerMenuId ??
  menuOfNow() ??
  getDefaultCatalogMenuId();

// Tips that belong to the operator -------------------------------------------------------------------------------------

/** A customer display follows its till. */
export function isSaleTipBindLoggedUser(): boolean {
  if (state.applicationFocus === ApplicationFocus.CUSTOMER_DISPLAY)
    return customerDisplayLink()?.isCustomerDisplaySaleTipBindLoggedUser() ?? false;
  return state.applicationFocus === ApplicationFocus.OPERATION && getEntityOption()?.saleTipBindLoggedUser === true;
}

/** What a till tells its customer display about the person who gets the tip. */
export function buildSaleTipBindCustomerDisplayFields() {
  const saleTipBindLoggedUser = isSaleTipBindLoggedUser();
  const { id = null, firstName = null, lastName = null, resourceUrl = null } = state.user ?? {};
  const bound = saleTipBindLoggedUser && !!id;
  return { saleTipBindLoggedUser, saleTipLoggedUser: bound ? { id, firstName, lastName, resourceUrl } : null };
}
