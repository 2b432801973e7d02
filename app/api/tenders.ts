/*
 * Looks after the ways of paying that a business or a professional defines, and after counted
 * cash, payment links, card surcharges and bank details. Custom tender types come in pairs of
 * methods, one for a user and one for a business, which share the readers `tenderType` and
 * `tenderTypes`. Bodies are put together by small builders, so that creating and updating, or
 * orders and invoices, send the same fields. The surcharge policy alone is read under a `keep`
 * key, and saving the surcharge settings names that key as changed.
 */
import { buildQueryString } from '@/foundation/requests';
import { InvoicePaymentLink, OrderPaymentLink, OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { type SurchargePolicy, SurchargeSettings } from '@/models/prices/SurchargeSettings';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, one, simple } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/tenders';

/**
 * Accepts the type wrapped or bare: `{ transactionTenderTypeCustom: { id: 3 } }` and `{ id: 3 }`
 * both end as the type with id 3.
 */
const tenderType = (answer: any) => one(TransactionTenderTypeCustom)(answer?.transactionTenderTypeCustom ?? answer);

/** Whatever is not a list holds no tender types. */
const tenderTypes = (answer: any): TransactionTenderTypeCustom[] => {
  // Tries three names in turn and then the answer itself. The first that is neither null nor
  // undefined wins, even if it is not a list, and then the result is empty.
  const found = answer?.transactionTenderTypesCustom ?? answer?.transactionTenderTypes ?? answer?.data ?? answer;
  // Each entry gets its own model through `one`.
  return Array.isArray(found) ? found.map(one(TransactionTenderTypeCustom)) : [];
};

/**
 * Shared by links for orders and for invoices. `toISOString` writes the moment in UTC, so the
 * place of the device does not matter, but it throws on an invalid date.
 */
const linkBody = (
  allowAlertOpen: boolean,
  allowAlertChange: boolean,
  expiredAt: Date,
  type: OrdersPaymentsLinkType,
) => ({ allowAlertOpen, allowAlertChange, expiredAt: expiredAt.toISOString(), type });

/**
 * Leaves out the id, which `updateBankTransferInformation` puts into the address.
 */
const bankBody = (information: BankTransferInformation) =>
  pick(information, 'bankName', 'bankAccountNumber', 'bankAccountHolder', 'bankAdditionalField');

/**
 * Of the counted orders only the ids are sent; without details the list is empty. `shiftId` is
 * always present, as null when there is none. The payments are not part of this record:
 * `createCashReconciliation` adds them.
 */
const reconciliationBody = (count: CashReconciliation, shiftId: Id) => ({
  ...pick(count, 'currency', 'reconciliationStartDate', 'reconciliationEndDate'),
  ...pick(count, 'salesCashAmount', 'salesCardAmount', 'salesTransferAmount', 'salesCheckAmount'),
  ...pick(count, 'salesCreditAmount', 'salesTotal'),
  ...pick(count, 'cashierInitialAmount', 'cashierCashTotal', 'cashierExpenses', 'cashierRefunds'),
  ...pick(count, 'cashierExpectedTotal', 'cashierReviewedTotal', 'cashierReviewedDetails', 'cashierDifference'),
  ...pick(count, 'allBusiness', 'focusProfessionalId'),
  orderIds: (count.cashReconciliationDetails ?? []).map(({ orderId }) => orderId),
  shiftId: shiftId ?? null,
});

/** What cards cost more, as the device keeps it. */
const surchargeOf = (businessId: Id) => `surcharge ${businessId}`;
/** A customer holds her card ready meanwhile. */
const briefly = { timeout: 3_000 };

/** The ways of paying that a business adds, and what belongs to them: counted cash, links, surcharges, bank details. */
export class TendersApi extends ApiCore {
  /**
   * This and the next three methods serve a professional; the four after them do the same for a
   * business, at addresses of their own. A change to one group usually belongs in the other.
   */
  retrieveTransactionTenderTypesCustomByUser(userId: Id) {
    return this.get(at(url.USER_TENDER_TYPE_CUSTOM_LIST, { userId }), tenderTypes);
  }

  retrieveTransactionTenderTypeCustomByUser(userId: Id, id: Id) {
    return this.get(at(url.USER_TENDER_TYPE_CUSTOM_RETRIEVE, { userId, id }), tenderType);
  }

  /**
   * Only the name is sent; whatever else the type holds is ignored.
   */
  createTransactionTenderTypeCustomForUser(userId: Id, { name }: TransactionTenderTypeCustom) {
    return this.post(at(url.USER_TENDER_TYPE_CUSTOM_CREATE, { userId }), { name }, tenderType);
  }

  /**
   * The id comes from the type and goes into the address, the name into the body.
   */
  updateTransactionTenderTypeCustomForUser(userId: Id, { id, name }: TransactionTenderTypeCustom) {
    return this.put(at(url.USER_TENDER_TYPE_CUSTOM_UPDATE, { userId, id }), { name }, tenderType);
  }

  retrieveTransactionTenderTypesCustomByBusiness(businessId: Id) {
    return this.get(at(url.BUSINESS_TENDER_TYPE_CUSTOM_LIST, { businessId }), tenderTypes);
  }

  retrieveTransactionTenderTypeCustomByBusiness(businessId: Id, id: Id) {
    return this.get(at(url.BUSINESS_TENDER_TYPE_CUSTOM_RETRIEVE, { businessId, id }), tenderType);
  }

  createTransactionTenderTypeCustomForBusiness(businessId: Id, { name }: TransactionTenderTypeCustom) {
    return this.post(at(url.BUSINESS_TENDER_TYPE_CUSTOM_CREATE, { businessId }), { name }, tenderType);
  }

  updateTransactionTenderTypeCustomForBusiness(businessId: Id, { id, name }: TransactionTenderTypeCustom) {
    return this.put(at(url.BUSINESS_TENDER_TYPE_CUSTOM_UPDATE, { businessId, id }), { name }, tenderType);
  }

  /**
   * One method for both owners, unlike the pairs above: it hands both ids to `atOwner` and answers
   * with a simple response.
   */
  deleteTransactionTenderTypeCustom(userId: Id, businessId: Id, id: Id) {
    return this.delete(atOwner(url.BUSINESS_TENDER_TYPE_CUSTOM_DELETE, { userId, businessId, id }), simple);
  }

  // Counted cash -------------------------------------------------------------------------------------------------------

  retrieveCashReconciliation(userId: Id, businessId: Id, filters: object) {
    // Null and undefined lead to the user's address. Both ids are given to either template, and
    // the filters fill its `query` place.
    const address = at(
      businessId != null ? url.BUSINESS_CASH_RECONCILIATION_RETRIEVE : url.USER_CASH_RECONCILIATION_RETRIEVE,
      { userId, businessId, query: buildQueryString(filters) },
    );
    return this.get(address, list(CashReconciliation, 'cashReconciliations'));
  }

  /** `transactionIds`: the payments that were counted, which no other count expects again. */
  createCashReconciliation(
    userId: Id,
    businessId: Id,
    cashReconciliation: CashReconciliation,
    shiftId: Id,
    transactionIds: readonly number[] = [],
  ) {
    // Any business id that is not empty or 0 leads to the business's address, which is given the
    // user as well.
    const address = at(
      businessId ? url.BUSINESS_USER_CASH_RECONCILIATION_CREATE : url.USER_CASH_RECONCILIATION_CREATE,
      { userId, businessId },
    );
    // Joined after the spread. A caller that names no payments sends an empty list.
    const body = { ...reconciliationBody(cashReconciliation, shiftId), transactionIds };
    return this.post(address, body, one(CashReconciliation));
  }

  // Payment links ------------------------------------------------------------------------------------------------------

  generateOrderPaymentLink(
    userId: Id,
    businessId: Id,
    orderId: Id,
    allowAlertOpen: boolean,
    allowAlertChange: boolean,
    expiredAt: Date,
    type: OrdersPaymentsLinkType = OrdersPaymentsLinkType.CARD,
  ) {
    // `retrieveOrderPaymentLinks` reads from this same address; posting to it makes a new link.
    // Without a `type` the link is for cards.
    const address = atOwner(url.ORDER_BUSINESS_PAYMENT_LINK, { userId, businessId, orderId });
    return this.post(address, linkBody(allowAlertOpen, allowAlertChange, expiredAt, type), one(OrderPaymentLink));
  }

  retrieveOrderPaymentLinks(userId: Id, businessId: Id, orderId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_PAYMENT_LINK, { userId, businessId, orderId });
    return this.get(address, listOrNone(OrderPaymentLink, 'links'));
  }

  generateInvoicePaymentLink(
    userId: Id,
    businessId: Id,
    invoiceId: Id,
    allowAlertOpen: boolean,
    allowAlertChange: boolean,
    expiredAt: Date,
    type: OrdersPaymentsLinkType = OrdersPaymentsLinkType.CARD,
  ) {
    // The same steps as for an order, with the invoice in the address and another model for the
    // answer.
    const address = atOwner(url.INVOICE_BUSINESS_PAYMENT_LINK, { userId, businessId, invoiceId });
    return this.post(address, linkBody(allowAlertOpen, allowAlertChange, expiredAt, type), one(InvoicePaymentLink));
  }

  retrieveInvoicePaymentLinks(userId: Id, businessId: Id, invoiceId: Id) {
    const address = atOwner(url.INVOICE_BUSINESS_PAYMENT_LINK, { userId, businessId, invoiceId });
    return this.get(address, listOrNone(InvoicePaymentLink, 'links'));
  }

  // Surcharges on card payments; rates are percentages ----------------------------------------------------------------

  retrieveSurchargeSettings(userId: Id, businessId: Id) {
    // The settings as they are edited. What applies at a payment is asked for by
    // `retrieveSurchargePolicy`, at another address.
    return this.get(atOwner(url.USER_SURCHARGE_CONFIGURATIONS, { userId, businessId }), one(SurchargeSettings));
  }

  retrieveSurchargePolicy(userId: Id, businessId: Id): Promise<SurchargePolicy> {
    // Joins the key under which the policy is kept with the short timeout, so that a slow answer
    // does not hold up a payment for long.
    const details = { keep: surchargeOf(businessId), ...briefly };
    // The reader hands the answer on untouched: `SurchargePolicy` is what the signature declares,
    // and nothing here checks or converts it.
    return this.get(atOwner(url.USER_SURCHARGE_POLICY, { userId, businessId }), body => body, details);
  }

  updateSurchargeSettings(userId: Id, businessId: Id, fixed: number, rate: number, enabled: boolean) {
    const address = atOwner(url.USER_SURCHARGE_CONFIGURATIONS, { userId, businessId });
    // Names the key of the policy, although settings are what is saved: new settings change what
    // the policy says. It must stay the same key that `retrieveSurchargePolicy` uses.
    const changes = surchargeOf(businessId);
    // Posts even when settings exist already. All three values are sent each time.
    return this.post(address, { fixed, rate, enabled }, one(SurchargeSettings), { changes });
  }

  // Bank details for transfers -----------------------------------------------------------------------------------------

  retrieveBanksTransferInformation(userId: Id, businessId: Id) {
    const address = atOwner(url.BANK_TRANSFER_INFO_USERS_RETRIEVE, { userId, businessId });
    return this.get(address, listOrNone(BankTransferInformation, 'banksTransferInformation'));
  }

  /**
   * Four fields are sent, those that `bankBody` names.
   */
  createBankTransferInformation(userId: Id, businessId: Id, information: BankTransferInformation) {
    const address = atOwner(url.BANK_TRANSFER_INFO_USERS_CREATE, { userId, businessId });
    return this.post(address, bankBody(information), one(BankTransferInformation));
  }

  updateBankTransferInformation(userId: Id, businessId: Id, information: BankTransferInformation) {
    // The id comes from the information itself, so it must have been saved before.
    const address = atOwner(url.BANK_TRANSFER_INFO_USERS_UPDATE, {
      userId,
      businessId,
      bankTransferInformationId: information.id,
    });
    return this.put(address, bankBody(information), one(BankTransferInformation));
  }

  /**
   * Takes the bare id, where the update takes the whole object, and answers with a simple
   * response.
   */
  deleteBankTransferInformation(userId: Id, businessId: Id, bankTransferInformationId: Id) {
    const address = atOwner(url.BANK_TRANSFER_INFO_USERS_DELETE, { userId, businessId, bankTransferInformationId });
    return this.delete(address, simple);
  }
}
