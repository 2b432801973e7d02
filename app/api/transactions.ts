import { buildQueryString } from '@/foundation/requests';
import type { Json } from '@/models/Model';
import { OrderRefund, type RefundInventoryType } from '@/models/orders/OrderRefund';
import { Transaction } from '@/models/payments/Transaction';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import { ApiCore, type Id } from './core/ApiCore';
import { list, listOrNone, nothing, one } from './core/answers';
import { asOneAttempt } from './core/attempts';
import { type TipInput, tipEntries } from './tips';

export interface OrderRefundItem {
  productId: number;
  quantity: number;
  inventoryType: RefundInventoryType;
}

export interface UnreferencedRefundItem {
  itemId: number;
  quantity: number;
  inventoryType: RefundInventoryType;
}

/** One service item of an appointment to be paid back. */
export interface ServiceItemRefund {
  serviceItemId: number;
  quantity?: number;
}

/** What a refund of the chosen lines would give back. */
export interface OrderRefundCalculation {
  subtotal: number;
  tax: number;
  tips: number;
  total: number;
  currency: string | null;
}

const providerToken = (token: string | null | undefined) => {
  const providerAccessToken = token?.trim();
  return providerAccessToken ? { providerAccessToken } : {};
};

const period = (startDate: Date, endDate: Date) => ({
  startCreatedAt: startDate.toISOString(),
  endCreatedAt: endDate.toISOString(),
});

const tenderQuery = (startDate: Date, endDate: Date, tenderType?: TransactionTenderType | null) => ({
  ...period(startDate, endDate),
  ...(tenderType ? { tenderType } : {}),
});

/** Reads payments, and voids, refunds or adjusts them after the sale. */
export class TransactionsApi extends ApiCore {
  retrieveTransaction(userId: Id, businessId: Id, transactionId: Id) {
    const key = userId ? 'PAYMENTS_USER_TRANSACTION' : 'PAYMENTS_BUSINESS_TRANSACTION';
    return this.call(key, { userId, businessId, transactionId }, {}, one(Transaction));
  }

  retrieveTransactionTransfers(userId: Id, businessId: Id, transactionId: Id) {
    return this.call(
      userId ? 'PAYMENTS_USER_TRANSACTION_TRANSFERS' : 'PAYMENTS_BUSINESS_TRANSACTION_TRANSFERS',
      { userId, businessId, transactionId },
      {},
      answer => listOrNone(TransactionTransfer, answer?.transfers ? 'transfers' : 'transactionTransfers')(answer),
    );
  }

  /** What was done last to a payment: its void or refund. */
  retrieveLatestTransactionByOriginalTransactionId(userId: Id, businessId: Id, transactionId: Id) {
    return this.call(
      userId ? 'PAYMENTS_USER_TRANSACTION_ORIGINAL_LATEST' : 'PAYMENTS_BUSINESS_TRANSACTION_ORIGINAL_LATEST',
      { userId, businessId, transactionId },
      {},
      one(Transaction),
    );
  }

  voidTransaction(
    userId: Id,
    businessId: Id,
    transactionId: Id,
    payload: unknown,
    providerAccessToken?: string | null,
  ) {
    return this.call(
      userId ? 'PAYMENTS_USER_TRANSACTION_VOID' : 'PAYMENTS_BUSINESS_TRANSACTION_VOID',
      { userId, businessId, transactionId },
      { method: 'POST', body: { payload, ...providerToken(providerAccessToken) } },
      nothing,
    );
  }

  refundTransaction(
    userId: Id,
    businessId: Id,
    transactionId: Id,
    payload: unknown,
    amount?: number | null,
    orderRefundId?: Id,
    providerAccessToken?: string | null,
  ) {
    const refund = {
      payload,
      ...(amount == null ? {} : { amount }),
      ...(orderRefundId == null ? {} : { orderRefundId }),
      ...providerToken(providerAccessToken),
    };
    const key = userId ? 'PAYMENTS_USER_TRANSACTION_REFUND' : 'PAYMENTS_BUSINESS_TRANSACTION_REFUND';
    return asOneAttempt(`${key} ${transactionId}`, refund, body =>
      this.call(key, { userId, businessId, transactionId }, { method: 'POST', body }, nothing),
    );
  }

  /** `amount` is the whole tip from now on, not what is added to it. */
  tipAdjustmentTransaction(
    userId: Id,
    businessId: Id,
    transactionId: Id,
    tips: readonly TipInput[],
    amount: number,
    payload: unknown,
  ) {
    return this.call(
      userId ? 'PAYMENTS_USER_TRANSACTION_TIP' : 'PAYMENTS_BUSINESS_TRANSACTION_TIP',
      { userId, businessId, transactionId },
      { method: 'POST', body: { amount, payload, tips: tipEntries(tips) } },
      nothing,
    );
  }

  // Refunds by item ----------------------------------------------------------------------------------------------------

  calculateOrderRefund(
    userId: Id,
    businessId: Id,
    orderId: Id,
    items: readonly OrderRefundItem[],
    serviceItems: readonly ServiceItemRefund[] = [],
  ): Promise<OrderRefundCalculation> {
    return this.call(
      userId ? 'ORDER_REFUND_USER_CALCULATE' : 'ORDER_REFUND_BUSINESS_CALCULATE',
      { userId, businessId, orderId },
      { method: 'POST', body: { items, serviceItems } },
      body => body,
    );
  }

  createOrderRefund(
    userId: Id,
    businessId: Id,
    orderId: Id,
    items: readonly OrderRefundItem[],
    serviceItems: readonly ServiceItemRefund[] = [],
    notes: string | null = null,
  ) {
    const key = userId ? 'ORDER_REFUND_USER_CREATE' : 'ORDER_REFUND_BUSINESS_CREATE';
    return asOneAttempt(`${key} ${orderId}`, { items, serviceItems, notes }, body =>
      this.call(key, { userId, businessId, orderId }, { method: 'POST', body }, one(OrderRefund)),
    );
  }

  /** For goods that come back without their sale. */
  createUnreferencedRefund(
    userId: Id,
    businessId: Id,
    items: readonly UnreferencedRefundItem[],
    customerId: number | null = null,
    revenueCenterId: number | null = null,
  ) {
    const key = userId ? 'UNREFERENCED_REFUND_USER_CREATE' : 'UNREFERENCED_REFUND_BUSINESS_CREATE';
    return asOneAttempt(key, { items, customerId, revenueCenterId }, body =>
      this.call(key, { userId, businessId }, { method: 'POST', body }, one(OrderRefund)),
    );
  }

  retrieveOwnerOrderRefunds(userId: Id, businessId: Id, from = 0, limit = 20) {
    return this.call(
      userId ? 'ORDER_REFUND_USER_LIST' : 'ORDER_REFUND_BUSINESS_LIST',
      { userId, businessId, query: buildQueryString({ from, limit }) },
      {},
      listOrNone(OrderRefund, 'refunds'),
    );
  }

  refundOrderRefundCard(userId: Id, businessId: Id, orderRefundId: Id, payload: unknown) {
    return this.call(
      userId ? 'ORDER_REFUND_USER_CARD' : 'ORDER_REFUND_BUSINESS_CARD',
      { userId, businessId, orderRefundId },
      { method: 'POST', body: { payload } },
      one(OrderRefund),
    );
  }

  refundOrderRefundCash(userId: Id, businessId: Id, orderRefundId: Id) {
    return this.call(
      userId ? 'ORDER_REFUND_USER_CASH' : 'ORDER_REFUND_BUSINESS_CASH',
      { userId, businessId, orderRefundId },
      { method: 'POST', body: {} },
      one(OrderRefund),
    );
  }

  cancelOrderRefund(userId: Id, businessId: Id, orderRefundId: Id) {
    return this.call(
      userId ? 'ORDER_REFUND_USER_CANCEL' : 'ORDER_REFUND_BUSINESS_CANCEL',
      { userId, businessId, orderRefundId },
      { method: 'DELETE' },
      nothing,
    );
  }

  // Lists and reports --------------------------------------------------------------------------------------------------

  retrieveUserCustomerTransactions(
    userId: Id,
    startDate: Date,
    endDate: Date,
    from: number,
    limit: number,
    orderField = 'created_at',
    orderDirection = 'asc',
    subscriptionSubscriberId?: Id,
  ) {
    const values = {
      userId,
      ...period(startDate, endDate),
      from,
      limit,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
    };
    return this.call('PAYMENT_USER_TRANSACTIONS_CUSTOMER_RETRIEVE', values, {}, list(Transaction, 'transactions'));
  }

  retrieveProfessionalTransactions(
    userId: Id,
    startDate: Date,
    endDate: Date,
    from: number,
    limit: number,
    purchase = false,
    orderField = 'created_at',
    orderDirection = 'asc',
    subscriptionSubscriberId?: Id,
    batchId?: Id,
  ) {
    const values = {
      userId,
      ...period(startDate, endDate),
      from,
      limit,
      purchase,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
      batchId: batchId ?? '',
    };
    return this.call('PAYMENT_USER_TRANSACTIONS_PROFESSIONAL_RETRIEVE', values, {}, list(Transaction, 'transactions'));
  }

  retrieveBusinessTransactions(
    businessId: Id,
    startDate: Date,
    endDate: Date,
    from: number,
    limit: number,
    purchase = false,
    orderField = 'created_at',
    orderDirection = 'asc',
    subscriptionSubscriberId?: Id,
    batchId?: Id,
    revenueCenterId?: Id,
    professionalUserId?: Id,
  ) {
    const values = {
      businessId,
      ...period(startDate, endDate),
      from,
      limit,
      purchase,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
      batchId: batchId ?? '',
    };
    const query = buildQueryString({
      revenueCenterId: revenueCenterId || null,
      professionalUserId: professionalUserId || null,
    });
    return this.call('PAYMENT_BUSINESS_TRANSACTIONS_RETRIEVE', values, { query }, list(Transaction, 'transactions'));
  }

  retrieveUserTransactionTenderSummary(
    userId: Id,
    startDate: Date,
    endDate: Date,
    tenderType?: TransactionTenderType | null,
  ) {
    const query = tenderQuery(startDate, endDate, tenderType);
    return this.call('PAYMENT_USER_TRANSACTIONS_TENDER_SUMMARY', { userId }, { query }, one(TransactionTenderSummary));
  }

  retrieveBusinessTransactionTenderSummary(
    businessId: Id,
    startDate: Date,
    endDate: Date,
    tenderType?: TransactionTenderType | null,
  ) {
    const query = tenderQuery(startDate, endDate, tenderType);
    const read = one(TransactionTenderSummary);
    return this.call('PAYMENT_BUSINESS_TRANSACTIONS_TENDER_SUMMARY', { businessId }, { query }, read);
  }

  advancedSearchUserTransactions(userId: Id, filters: Json) {
    const values = { userId, query: buildQueryString(filters) };
    return this.call('PAYMENT_USER_TRANSACTIONS_ADVANCED_SEARCH', values, {}, list(Transaction, 'transactions'));
  }

  advancedSearchBusinessTransactions(businessId: Id, filters: Json) {
    const values = { businessId, query: buildQueryString(filters) };
    return this.call('PAYMENT_BUSINESS_TRANSACTIONS_ADVANCED_SEARCH', values, {}, list(Transaction, 'transactions'));
  }
}
