/*
 * Reads payments, their lists and tender summaries, and sends voids, refunds, tip changes and
 * refunds by item. Each method fills a `url` template and hands the address to an inherited
 * request method, together with a reader for the answer. Voiding, refunding or adjusting a payment
 * reads back `nothing`, so a caller who needs the new state has to fetch it. A refund hold is
 * placed and released under the same reference. A refund by item is created first, and the id of
 * that record is then used to pay it out by card or cash, or to cancel it.
 */
import { buildQueryString } from '@/foundation/requests';
import type { Json } from '@/models/Model';
import { OrderRefund, type RefundInventoryType } from '@/models/orders/OrderRefund';
import { Transaction, type TransactionType } from '@/models/payments/Transaction';
import type { TransactionTenderType } from '@/models/payments/TransactionTender';
import { TransactionTenderSummary } from '@/models/payments/TransactionTenderSummary';
import { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { type TipInput, tipEntries } from './tips';
import { url } from './urls/transactions';

/**
 * Names the product and not a line of the order; the order itself is in the address of the call.
 */
export interface OrderRefundItem {
  productId: number;
  quantity: number;
  inventoryType: RefundInventoryType;
}

/**
 * Carries `itemId` where `OrderRefundItem` carries `productId`, so the two lists cannot stand in
 * for each other.
 */
export interface UnreferencedRefundItem {
  itemId: number;
  quantity: number;
  inventoryType: RefundInventoryType;
}

/** One service item of an appointment to be paid back. */
export interface ServiceItemRefund {
  serviceId?: number;
  serviceItemId: number;
  quantity?: number;
}

/** What a refund of the chosen lines would give back. */
export interface OrderRefundCalculation {
  /**
   * These amounts are the server's answer as it came. Nothing here adds them up or checks them
   * against `total`.
   */
  subtotal: number;
  tax: number;
  tips: number;
  surcharge?: number;
  total: number;
  currency: string | null;
}

/** Money that a terminal is to give back, or whose payment it is to change. */
export interface RefundHold {
  /**
   * The fields go into the body of `holdRefund` as they are, beside `open`.
   */
  type: TransactionType;
  amount: number;
  transactionId?: number | null;
  orderRefundId?: number | null;
}

const providerToken = (token: string | null | undefined) => {
  // Blank counts as no token: `'  '` gives `{}`, so the spread adds no field at all, while `' abc
  // '` gives `{ providerAccessToken: 'abc' }`.
  const providerAccessToken = token?.trim();
  return providerAccessToken ? { providerAccessToken } : {};
};

/**
 * The times are sent in UTC: midnight at two hours east of it becomes 22:00 of the day before.
 * Callers choose the local start and end of a day themselves. An invalid date throws here, before
 * any request goes out.
 */
const period = (startDate: Date, endDate: Date) => ({
  startCreatedAt: startDate.toISOString(),
  endCreatedAt: endDate.toISOString(),
});

/**
 * Without a tender type the field is left out and not sent as null.
 */
const tenderQuery = (startDate: Date, endDate: Date, tenderType?: TransactionTenderType | null) => ({
  ...period(startDate, endDate),
  ...(tenderType ? { tenderType } : {}),
});

/** Reads payments, and voids, refunds or adjusts them after the sale. */
export class TransactionsApi extends ApiCore {
  retrieveTransaction(userId: Id, businessId: Id, transactionId: Id) {
    return this.get(atOwner(url.PAYMENTS_USER_TRANSACTION, { userId, businessId, transactionId }), one(Transaction));
  }

  retrieveTransactionTransfers(userId: Id, businessId: Id, transactionId: Id) {
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_TRANSFERS, { userId, businessId, transactionId });
    // The name of the list is chosen once the answer is there. An empty `transfers` array is still
    // truthy, so it is read under that name; only a missing or null one leads to
    // `transactionTransfers`.
    return this.get(address, answer =>
      listOrNone(TransactionTransfer, answer?.transfers ? 'transfers' : 'transactionTransfers')(answer),
    );
  }

  /** What was done last to a payment: its void or refund. */
  retrieveLatestTransactionByOriginalTransactionId(userId: Id, businessId: Id, transactionId: Id) {
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_ORIGINAL_LATEST, { userId, businessId, transactionId });
    return this.get(address, one(Transaction));
  }

  voidTransaction(
    userId: Id,
    businessId: Id,
    transactionId: Id,
    payload: unknown,
    providerAccessToken?: string | null,
  ) {
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_VOID, { userId, businessId, transactionId });
    // The payload stays under its own key, so its fields cannot collide with the token beside it.
    return this.post(address, { payload, ...providerToken(providerAccessToken) }, nothing);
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
    // An amount or order refund that is null or undefined is left out of the body. The test is `==
    // null` and not truthiness, so an amount of 0 is still sent as 0.
    const refund = {
      payload,
      ...(amount == null ? {} : { amount }),
      ...(orderRefundId == null ? {} : { orderRefundId }),
      ...providerToken(providerAccessToken),
    };
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_REFUND, { userId, businessId, transactionId });
    return this.post(address, refund, nothing);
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
    const address = atOwner(url.PAYMENTS_USER_TRANSACTION_TIP, { userId, businessId, transactionId });
    // `tipEntries` cuts each tip down to its receiver and amount: `{ id: 9, user: { id: 4 },
    // amount: 500 }` goes out as `{ userId: 4, amount: 500 }`. The sum of the entries is not
    // compared with `amount` here.
    return this.post(address, { amount, payload, tips: tipEntries(tips) }, nothing);
  }

  /**
   * Before a terminal is asked: nobody else can give this money back until the operation of that reference is reported
   * or released. `open` names the earlier ones of this device whose end is not known yet.
   */
  holdRefund(userId: Id, businessId: Id, reference: string, hold: RefundHold, open: readonly string[]) {
    // The caller picks the reference and must keep it, since `releaseRefund` finds the hold by the
    // same one. `open` is written after the hold's own fields.
    return this.put(atOwner(url.REFUND_HOLD_USER, { userId, businessId, reference }), { ...hold, open }, nothing);
  }

  releaseRefund(userId: Id, businessId: Id, reference: string) {
    return this.delete(atOwner(url.REFUND_HOLD_USER, { userId, businessId, reference }), nothing);
  }

  // Refunds by item ----------------------------------------------------------------------------------------------------

  calculateOrderRefund(
    userId: Id,
    businessId: Id,
    orderId: Id,
    items: readonly OrderRefundItem[],
    serviceItems: readonly ServiceItemRefund[] = [],
  ): Promise<OrderRefundCalculation> {
    const address = atOwner(url.ORDER_REFUND_USER_CALCULATE, { userId, businessId, orderId });
    // The answer is handed on as it is, without a model; its type is a promise of the server and
    // is not checked at run time.
    return this.post(address, { items, serviceItems }, body => body);
  }

  createOrderRefund(
    userId: Id,
    businessId: Id,
    orderId: Id,
    items: readonly OrderRefundItem[],
    serviceItems: readonly ServiceItemRefund[] = [],
    notes: string | null = null,
  ) {
    const address = atOwner(url.ORDER_REFUND_USER_CREATE, { userId, businessId, orderId });
    // Both lists are in the body even when one is empty. The refund returned carries the id that
    // the card, cash and cancel calls ask for.
    return this.post(address, { items, serviceItems, notes }, one(OrderRefund));
  }

  /** For goods that come back without their sale. */
  createUnreferencedRefund(
    userId: Id,
    businessId: Id,
    items: readonly UnreferencedRefundItem[],
    customerId: number | null = null,
    revenueCenterId: number | null = null,
  ) {
    // There is no order in this address, which is why the items have to describe themselves.
    const address = atOwner(url.UNREFERENCED_REFUND_USER_CREATE, { userId, businessId });
    return this.post(address, { items, customerId, revenueCenterId }, one(OrderRefund));
  }

  retrieveOwnerOrderRefunds(userId: Id, businessId: Id, from = 0, limit = 20) {
    const address = atOwner(url.ORDER_REFUND_USER_LIST, {
      userId,
      businessId,
      query: buildQueryString({ from, limit }),
    });
    return this.get(address, listOrNone(OrderRefund, 'refunds'));
  }

  /** `terminalId`: who has credited the card, and settles it with the bank. */
  refundOrderRefundCard(
    userId: Id,
    businessId: Id,
    orderRefundId: Id,
    payload: unknown,
    terminalId: number | null = null,
  ) {
    const address = atOwner(url.ORDER_REFUND_USER_CARD, { userId, businessId, orderRefundId });
    // A missing terminal is sent as null and not left out.
    return this.post(address, { payload, terminalId }, one(OrderRefund));
  }

  refundOrderRefundCash(userId: Id, businessId: Id, orderRefundId: Id) {
    return this.post(atOwner(url.ORDER_REFUND_USER_CASH, { userId, businessId, orderRefundId }), {}, one(OrderRefund));
  }

  cancelOrderRefund(userId: Id, businessId: Id, orderRefundId: Id) {
    return this.delete(atOwner(url.ORDER_REFUND_USER_CANCEL, { userId, businessId, orderRefundId }), nothing);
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
    // Here the period and paging are filled into the address itself. A missing subscriber becomes
    // an empty text, so that the word "undefined" cannot end up in the address.
    const address = at(url.PAYMENT_USER_TRANSACTIONS_CUSTOMER_RETRIEVE, {
      userId,
      ...period(startDate, endDate),
      from,
      limit,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
    });
    return this.get(address, list(Transaction, 'transactions'));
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
    // `purchase` and `batchId` are what this list takes beyond the customer's one. The arguments
    // are positional, so a caller who wants only a batch must pass undefined for those before it
    // to keep their defaults.
    const address = at(url.PAYMENT_USER_TRANSACTIONS_PROFESSIONAL_RETRIEVE, {
      userId,
      ...period(startDate, endDate),
      from,
      limit,
      purchase,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
      batchId: batchId ?? '',
    });
    return this.get(address, list(Transaction, 'transactions'));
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
    // `||` turns 0 and an empty text into null too, whereas the `??` below would keep a 0. These
    // two filters go as a separate query, not through the address template.
    const query = buildQueryString({
      revenueCenterId: revenueCenterId || null,
      professionalUserId: professionalUserId || null,
    });
    const address = at(url.PAYMENT_BUSINESS_TRANSACTIONS_RETRIEVE, {
      businessId,
      ...period(startDate, endDate),
      from,
      limit,
      purchase,
      subscriptionSubscriberId: subscriptionSubscriberId ?? '',
      orderField,
      orderDirection,
      batchId: batchId ?? '',
    });
    return this.get(address, list(Transaction, 'transactions'), { query });
  }

  retrieveUserTransactionTenderSummary(
    userId: Id,
    startDate: Date,
    endDate: Date,
    tenderType?: TransactionTenderType | null,
  ) {
    // Handed to `get` as an object, unlike the advanced searches, which build the query text
    // themselves and place it in the address.
    const query = tenderQuery(startDate, endDate, tenderType);
    const address = at(url.PAYMENT_USER_TRANSACTIONS_TENDER_SUMMARY, { userId });
    return this.get(address, one(TransactionTenderSummary), { query });
  }

  retrieveBusinessTransactionTenderSummary(
    businessId: Id,
    startDate: Date,
    endDate: Date,
    tenderType?: TransactionTenderType | null,
  ) {
    const query = tenderQuery(startDate, endDate, tenderType);
    const read = one(TransactionTenderSummary);
    return this.get(at(url.PAYMENT_BUSINESS_TRANSACTIONS_TENDER_SUMMARY, { businessId }), read, { query });
  }

  advancedSearchUserTransactions(userId: Id, filters: Json) {
    const address = at(url.PAYMENT_USER_TRANSACTIONS_ADVANCED_SEARCH, { userId, query: buildQueryString(filters) });
    return this.get(address, list(Transaction, 'transactions'));
  }

  advancedSearchBusinessTransactions(businessId: Id, filters: Json) {
    // The filters are passed on unchecked, so their names must be those that the server knows.
    const address = at(url.PAYMENT_BUSINESS_TRANSACTIONS_ADVANCED_SEARCH, {
      businessId,
      query: buildQueryString(filters),
    });
    return this.get(address, list(Transaction, 'transactions'));
  }
}
