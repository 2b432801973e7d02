import { buildQueryString } from '@/foundation/requests';
import { InvoicePaymentLink, OrderPaymentLink, OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { type SurchargePolicy, SurchargeSettings } from '@/models/prices/SurchargeSettings';
import { ApiCore, type Id } from './core/ApiCore';
import { list, listOrNone, one, simple } from './core/answers';

const tenderType = (answer: any) => one(TransactionTenderTypeCustom)(answer?.transactionTenderTypeCustom ?? answer);

/** Whatever is not a list holds no tender types. */
const tenderTypes = (answer: any): TransactionTenderTypeCustom[] => {
  const found = answer?.transactionTenderTypesCustom ?? answer?.transactionTenderTypes ?? answer?.data ?? answer;
  return Array.isArray(found) ? found.map(one(TransactionTenderTypeCustom)) : [];
};

const linkBody = (
  allowAlertOpen: boolean,
  allowAlertChange: boolean,
  expiredAt: Date,
  type: OrdersPaymentsLinkType,
) => ({ allowAlertOpen, allowAlertChange, expiredAt: expiredAt.toISOString(), type });

const bankBody = (information: BankTransferInformation) => ({
  bankName: information.bankName,
  bankAccountNumber: information.bankAccountNumber,
  bankAccountHolder: information.bankAccountHolder,
  bankAdditionalField: information.bankAdditionalField,
});

const reconciliationBody = (count: CashReconciliation, shiftId: Id) => ({
  currency: count.currency,
  reconciliationStartDate: count.reconciliationStartDate,
  reconciliationEndDate: count.reconciliationEndDate,
  salesCashAmount: count.salesCashAmount,
  salesCardAmount: count.salesCardAmount,
  salesTransferAmount: count.salesTransferAmount,
  salesCheckAmount: count.salesCheckAmount,
  salesTotal: count.salesTotal,
  cashierInitialAmount: count.cashierInitialAmount,
  cashierCashTotal: count.cashierCashTotal,
  cashierExpenses: count.cashierExpenses,
  cashierRefunds: count.cashierRefunds,
  cashierExpectedTotal: count.cashierExpectedTotal,
  cashierReviewedTotal: count.cashierReviewedTotal,
  cashierReviewedDetails: count.cashierReviewedDetails,
  cashierDifference: count.cashierDifference,
  orderIds: (count.cashReconciliationDetails ?? []).map(({ orderId }) => orderId),
  shiftId: shiftId ?? null,
});

/** The ways of paying that a business adds, and what belongs to them: counted cash, links, surcharges, bank details. */
export class TendersApi extends ApiCore {
  retrieveTransactionTenderTypesCustomByUser(userId: Id) {
    return this.call('USER_TENDER_TYPE_CUSTOM_LIST', { userId }, {}, tenderTypes);
  }

  retrieveTransactionTenderTypeCustomByUser(userId: Id, id: Id) {
    return this.call('USER_TENDER_TYPE_CUSTOM_RETRIEVE', { userId, id }, {}, tenderType);
  }

  createTransactionTenderTypeCustomForUser(userId: Id, { name }: TransactionTenderTypeCustom) {
    return this.call('USER_TENDER_TYPE_CUSTOM_CREATE', { userId }, { method: 'POST', body: { name } }, tenderType);
  }

  updateTransactionTenderTypeCustomForUser(userId: Id, { id, name }: TransactionTenderTypeCustom) {
    return this.call('USER_TENDER_TYPE_CUSTOM_UPDATE', { userId, id }, { method: 'PUT', body: { name } }, tenderType);
  }

  retrieveTransactionTenderTypesCustomByBusiness(businessId: Id) {
    return this.call('BUSINESS_TENDER_TYPE_CUSTOM_LIST', { businessId }, {}, tenderTypes);
  }

  retrieveTransactionTenderTypeCustomByBusiness(businessId: Id, id: Id) {
    return this.call('BUSINESS_TENDER_TYPE_CUSTOM_RETRIEVE', { businessId, id }, {}, tenderType);
  }

  createTransactionTenderTypeCustomForBusiness(businessId: Id, { name }: TransactionTenderTypeCustom) {
    const call = { method: 'POST', body: { name } } as const;
    return this.call('BUSINESS_TENDER_TYPE_CUSTOM_CREATE', { businessId }, call, tenderType);
  }

  updateTransactionTenderTypeCustomForBusiness(businessId: Id, { id, name }: TransactionTenderTypeCustom) {
    const call = { method: 'PUT', body: { name } } as const;
    return this.call('BUSINESS_TENDER_TYPE_CUSTOM_UPDATE', { businessId, id }, call, tenderType);
  }

  // Counted cash -------------------------------------------------------------------------------------------------------

  retrieveCashReconciliation(userId: Id, businessId: Id, filters: object) {
    return this.call(
      businessId != null ? 'BUSINESS_CASH_RECONCILIATION_RETRIEVE' : 'USER_CASH_RECONCILIATION_RETRIEVE',
      { userId, businessId, query: buildQueryString(filters) },
      {},
      list(CashReconciliation, 'cashReconciliations'),
    );
  }

  createCashReconciliation(userId: Id, businessId: Id, cashReconciliation: CashReconciliation, shiftId: Id) {
    return this.call(
      businessId ? 'BUSINESS_USER_CASH_RECONCILIATION_CREATE' : 'USER_CASH_RECONCILIATION_CREATE',
      { userId, businessId },
      { method: 'POST', body: reconciliationBody(cashReconciliation, shiftId) },
      one(CashReconciliation),
    );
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
    return this.call(
      businessId ? 'ORDER_BUSINESS_PAYMENT_LINK' : 'ORDER_USER_PAYMENT_LINK',
      { userId, businessId, orderId },
      { method: 'POST', body: linkBody(allowAlertOpen, allowAlertChange, expiredAt, type) },
      one(OrderPaymentLink),
    );
  }

  retrieveOrderPaymentLinks(userId: Id, businessId: Id, orderId: Id) {
    const key = businessId ? 'ORDER_BUSINESS_PAYMENT_LINK' : 'ORDER_USER_PAYMENT_LINK';
    return this.call(key, { userId, businessId, orderId }, {}, listOrNone(OrderPaymentLink, 'links'));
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
    return this.call(
      businessId ? 'INVOICE_BUSINESS_PAYMENT_LINK' : 'INVOICE_USER_PAYMENT_LINK',
      { userId, businessId, invoiceId },
      { method: 'POST', body: linkBody(allowAlertOpen, allowAlertChange, expiredAt, type) },
      one(InvoicePaymentLink),
    );
  }

  retrieveInvoicePaymentLinks(userId: Id, businessId: Id, invoiceId: Id) {
    const key = businessId ? 'INVOICE_BUSINESS_PAYMENT_LINK' : 'INVOICE_USER_PAYMENT_LINK';
    return this.call(key, { userId, businessId, invoiceId }, {}, listOrNone(InvoicePaymentLink, 'links'));
  }

  // Surcharges on card payments; rates are percentages ----------------------------------------------------------------

  retrieveSurchargeSettings(userId: Id, businessId: Id) {
    const key = userId ? 'USER_SURCHARGE_CONFIGURATIONS' : 'BUSINESS_SURCHARGE_CONFIGURATIONS';
    return this.call(key, { userId, businessId }, {}, one(SurchargeSettings));
  }

  retrieveSurchargePolicy(userId: Id, businessId: Id): Promise<SurchargePolicy> {
    const key = userId ? 'USER_SURCHARGE_POLICY' : 'BUSINESS_SURCHARGE_POLICY';
    return this.call(key, { userId, businessId }, {}, body => body);
  }

  updateSurchargeSettings(userId: Id, businessId: Id, fixed: number, rate: number, enabled: boolean) {
    return this.call(
      userId ? 'USER_SURCHARGE_CONFIGURATIONS' : 'BUSINESS_SURCHARGE_CONFIGURATIONS',
      { userId, businessId },
      { method: 'POST', body: { fixed, rate, enabled } },
      one(SurchargeSettings),
    );
  }

  // Bank details for transfers -----------------------------------------------------------------------------------------

  retrieveBanksTransferInformation(userId: Id, businessId: Id) {
    return this.call(
      userId ? 'BANK_TRANSFER_INFO_USERS_RETRIEVE' : 'BANK_TRANSFER_INFO_BUSINESS_RETRIEVE',
      { userId, businessId },
      {},
      listOrNone(BankTransferInformation, 'banksTransferInformation'),
    );
  }

  createBankTransferInformation(userId: Id, businessId: Id, information: BankTransferInformation) {
    return this.call(
      userId ? 'BANK_TRANSFER_INFO_USERS_CREATE' : 'BANK_TRANSFER_INFO_BUSINESS_CREATE',
      { userId, businessId },
      { method: 'POST', body: bankBody(information) },
      one(BankTransferInformation),
    );
  }

  updateBankTransferInformation(userId: Id, businessId: Id, information: BankTransferInformation) {
    return this.call(
      userId ? 'BANK_TRANSFER_INFO_USERS_UPDATE' : 'BANK_TRANSFER_INFO_BUSINESS_UPDATE',
      { userId, businessId, bankTransferInformationId: information.id },
      { method: 'PUT', body: bankBody(information) },
      one(BankTransferInformation),
    );
  }

  deleteBankTransferInformation(userId: Id, businessId: Id, bankTransferInformationId: Id) {
    return this.call(
      userId ? 'BANK_TRANSFER_INFO_USERS_DELETE' : 'BANK_TRANSFER_INFO_BUSINESS_DELETE',
      { userId, businessId, bankTransferInformationId },
      { method: 'DELETE' },
      simple,
    );
  }
}
