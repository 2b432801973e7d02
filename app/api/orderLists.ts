/*
 * Asks the server for lists of orders, for what was sold, and for what surrounds an order: its
 * customer, receipt, refunds, ratings and delivery. A method turns its filters into a query
 * string, puts ids and query into an address with `at` or `atOwner`, and passes a reader that
 * shapes the answer. Some readers build model objects, while `whole` and `rows` hand over plain
 * JSON, so callers must know which of the two they get. The helpers above the class hold the rules
 * for filters that the methods share. No result is kept here, and each call stands alone.
 */
import { buildQueryString } from '@/foundation/requests';
import { User } from '@/models/accounts/User';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import { OrderItemDailySummary } from '@/models/insights/OrderItemDailySummary';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { OrderAttachment } from '@/models/orders/OrderAttachment';
import { OrderRefund } from '@/models/orders/OrderRefund';
import { Service } from '@/models/orders/Service';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one } from './core/answers';
import { phoneRecord } from './core/wire';
import { hydrated } from './orderRecord';
import { url } from './urls/orderLists';

/** Which orders, in which sequence, and from where on. */
export interface OrderListQuery {
  startCreatedAt?: Date;
  endCreatedAt?: Date;
  orderStatuses?: string[];
  orderField?: string;
  orderDirection?: 'asc' | 'desc';
  from?: number;
  limit?: number;
  /** How far the server expands each order. */
  hydrate?: string;
  /**
   * Any further filter is allowed and reaches the server under its own name, because `listQuery`
   * spreads the whole object. A misspelt name is therefore not noticed by the compiler.
   */
  [filter: string]: unknown;
}

/** Narrows what was sold down to a shift, some weekdays or some items. */
export interface ItemSummaryFilters {
  /**
   * Sent only when it is a number above 0; see `summaryQuery`.
   */
  shiftId?: Id;
  /** A bit mask; null for every day. */
  weekdays?: number | null;
  /**
   * An empty list means the same as null: no choice of items, rather than no items at all.
   */
  itemIds?: number[] | null;
  /** Of a business, what one of the team has sold. */
  professionalUserId?: Id;
  /** Whose shift it is, where somebody looks at her own sales. */
  shiftBusinessId?: Id;
}

/** What a list of orders in progress says of each; as the server sends it. */
type Row = Json;

/**
 * These readers are plain functions from an answer to objects, which lets
 * `retrieveOrdersCashReconciliation` apply two of them to one body.
 */
const orders = list(Order, 'orders');
const collectors = list(User, 'collectors');
const ordersOrNone = listOrNone(Order, 'orders');
const services = list(Service, 'services');
/**
 * Hands the answer on unchanged, without a model around it.
 */
const whole = (body: Json) => body;
/**
 * An answer of null becomes an empty list, so callers can loop without asking first.
 */
const rows = (body: Row[] | null): Row[] => body ?? [];

/**
 * `hydrate` stands after the spread, so that a query with `hydrate: undefined` still gets the
 * default. A value set by the caller wins over the default of the method.
 */
const listQuery = (query: OrderListQuery, hydrate = hydrated.hydrate) =>
  buildQueryString({ ...query, hydrate: query.hydrate ?? hydrate });
/**
 * 'all', an empty string, null and undefined all mean no filter and become null; any other word is
 * passed on as it is.
 */
const filtered = (filter: string | null | undefined) => ({
  query: buildQueryString({ filter: filter && filter !== 'all' ? filter : null }),
});

/**
 * `isOwn` means that no business was given and somebody looks at her own sales. Then
 * `professionalUserId` is dropped and `shiftBusinessId` may be sent as `businessId`; for a
 * business it is the other way round. Ids may be text, hence `Number`: '12' passes as 12, while 0,
 * null and 'abc' fail the comparison and become null.
 */
const summaryQuery = (revenueCenterId: Id, filters: ItemSummaryFilters | null, isOwn: boolean) => ({
  query: buildQueryString({
    revenueCenterId: revenueCenterId || null,
    shiftId: Number(filters?.shiftId) > 0 ? filters?.shiftId : null,
    professionalUserId: isOwn ? null : filters?.professionalUserId,
    weekdays: filters?.weekdays,
    itemIds: filters?.itemIds?.length ? filters.itemIds : null,
    businessId: isOwn && Number(filters?.shiftBusinessId) > 0 ? filters?.shiftBusinessId : null,
  }),
});

/** Finds orders, and follows them from the receipt to the door. */
export class OrderListsApi extends ApiCore {
  retrieveUserOrders(userId: Id, query: OrderListQuery) {
    return this.get(at(url.ORDER_USER_LIST_RETRIEVE, { userId, query: listQuery(query) }), orders);
  }

  retrieveBusinessOrders(businessId: Id, query: OrderListQuery) {
    return this.get(at(url.ORDER_BUSINESS_LIST_RETRIEVE, { businessId, query: listQuery(query) }), orders);
  }

  advancedSearchUserOrders(userId: Id, query: OrderListQuery) {
    return this.get(at(url.ORDER_USER_ADVANCED_SEARCH, { userId, query: listQuery(query) }), orders);
  }

  advancedSearchBusinessOrders(businessId: Id, query: OrderListQuery) {
    return this.get(at(url.ORDER_BUSINESS_ADVANCED_SEARCH, { businessId, query: listQuery(query) }), orders);
  }

  /** What somebody has ordered for herself. */
  retrieveRequestedOrders(userId: Id, query: OrderListQuery) {
    // The same list query, but with another depth by default, as the reader here is the customer.
    // A `hydrate` in the query still goes first.
    const address = at(url.ORDER_LIST_REQUESTED_RETRIEVE, { userId, query: listQuery(query, 'scoped-customer') });
    return this.get(address, orders);
  }

  /**
   * The query is passed on as given: no `hydrate` is added here, unlike in the lists above.
   */
  retrieveUserUnpaidRemainingOrders(userId: Id, query: object = {}) {
    return this.get(at(url.ORDER_USER_UNPAID_REMAINING, { userId, query: buildQueryString(query) }), ordersOrNone);
  }

  retrieveBusinessUnpaidRemainingOrders(businessId: Id, query: object = {}) {
    const address = at(url.ORDER_BUSINESS_UNPAID_REMAINING, { businessId, query: buildQueryString(query) });
    return this.get(address, ordersOrNone);
  }

  /** The orders whose cash has to be counted, and what suppliers got out of the same drawer. */
  retrieveOrdersCashReconciliation(userId: Id, businessId: Id, query: object) {
    // Null and undefined lead to the user's own list. The test is for null and not for falsiness,
    // so a business id of 0 would still choose the address of the business.
    const template =
      businessId != null
        ? url.ORDER_BUSINESS_LIST_CASH_RECONCILIATION_RETRIEVE
        : url.ORDER_USER_LIST_CASH_RECONCILIATION_RETRIEVE;
    // One answer holds both lists and the sum, so the three belong to the same moment. Asking for
    // them apart could mix different states of the drawer.
    return this.get(at(template, { userId, businessId, query: buildQueryString(query) }), body => ({
      orders: orders(body),
      collectors: collectors(body),
      cashExpenses: toAmount(body.cashExpenses),
    }));
  }

  /** Orders that wait for a decision. */
  retrieveBusinessPendingActionOrders(businessId: Id, orderDirection: 'asc' | 'desc') {
    return this.get(at(url.ORDER_BUSINESS_PENDING_ACTION, { businessId, orderDirection }), ordersOrNone);
  }

  retrieveUserPendingActionOrders(userId: Id, orderDirection: 'asc' | 'desc') {
    return this.get(at(url.ORDER_USER_PENDING_ACTION, { userId, orderDirection }), ordersOrNone);
  }

  // Beside an order ----------------------------------------------------------------------------------------------------

  /** A known customer, or a new one. */
  assignOrCreateOrderCustomer(
    userId: Id,
    businessId: Id,
    orderId: Id,
    customerId: Id,
    customer?: Pick<Customer, 'fullName' | 'email' | 'ownerType' | 'phoneNumber'> | null,
  ) {
    const address = atOwner(url.ORDER_BUSINESS_ASSIGN_CUSTOMER, { userId, businessId, orderId });
    // An id goes before a record: with both given, the record is ignored and no new customer is
    // described.
    if (customerId) return this.post(address, { customerId }, whole);
    // With neither id nor record the request still goes out, with an empty body.
    if (!customer) return this.post(address, {}, whole);
    const { fullName, email, ownerType, phoneNumber } = customer;
    // Without a number the key `phoneNumber` is left out altogether instead of being sent as null.
    // With one, `phoneRecord` brings it into the form for sending.
    const phone = phoneNumber ? { phoneNumber: phoneRecord(phoneNumber) } : {};
    // An owner type that is missing becomes 'business'. A customer with just the name Ann and an
    // email is sent with these two and `ownerType: 'business'`.
    return this.post(address, { customer: { fullName, email, ownerType: ownerType ?? 'business', ...phone } }, whole);
  }

  sendOrderReceipt(userId: Id, businessId: Id, orderId: Id, channel: 'email' | 'sms', requestCustomerId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_SEND_RECEIPT, { userId, businessId, orderId });
    return this.post(address, { channel, requestCustomerId }, whole);
  }

  retrieveOrderAttachments(userId: Id, businessId: Id, orderId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_ATTACHMENTS, { userId, businessId, orderId });
    return this.get(address, listOrNone(OrderAttachment, 'attachments'));
  }

  retrieveOrderRefunds(userId: Id, businessId: Id, orderId: Id) {
    const address = atOwner(url.ORDER_BUSINESS_REFUNDS, { userId, businessId, orderId });
    return this.get(address, listOrNone(OrderRefund, 'refunds'));
  }

  /** Somebody who holds the receipt makes the order hers; its reference shows that she does. */
  linkOrderToUser(userId: Id, orderId: Id, reference: string | null) {
    // The answer is the order as it stands after linking, so the caller can replace her copy with
    // it.
    return this.put(at(url.ORDER_USER_LINK_TO_USER, { userId, orderId }), { reference }, one(Order));
  }

  linkOrderToUserPublic(userCode: Code, orderId: Id, reference: string | null) {
    return this.put(at(url.ORDER_USER_LINK_TO_USER_PUBLIC, { userCode, orderId }), { reference }, one(Order));
  }

  /** What each tag prints of the order: everything, or only what is new (`commit` also notes that it was printed). */
  retrieveOrderTagPrintDetails(
    userId: Id,
    businessId: Id,
    orderId: Id,
    proxyTagSet?: string | null,
    printMode = 'commit',
  ): Promise<Json[]> {
    const address = atOwner(url.ORDER_BUSINESS_TAG_PRINT_DETAILS, { userId, businessId, orderId });
    // An empty tag set counts as none and becomes null. As `printMode` is 'commit' unless told
    // otherwise, whoever only wants to look must pass another mode, or the order is noted as
    // printed.
    const query = buildQueryString({ proxyTagSet: proxyTagSet || null, printMode });
    // An answer that is null or has no `items` gives an empty list: nothing to print.
    return this.get(address, body => body?.items ?? [], { query });
  }

  // What was sold ------------------------------------------------------------------------------------------------------

  retrieveOrderItemsSummary(
    userId: Id,
    businessId: Id,
    from: Date,
    to: Date,
    isWash = false,
    revenueCenterId: Id = null,
    filters: ItemSummaryFilters | null = null,
  ) {
    // Both ends are written in UTC, so a local midnight may show the day before. An invalid date
    // throws here, before anything is sent.
    const period = { dateFrom: from.toISOString(), dateTo: to.toISOString() };
    const address = atOwner(url.ORDER_ITEM_SUMMARY_BUSINESS, { userId, businessId, ...period, isWash });
    // Without a business, be it null, undefined or 0, the summary is of the user's own sales, and
    // `summaryQuery` chooses its filters accordingly.
    return this.get(address, whole, summaryQuery(revenueCenterId, filters, !businessId));
  }

  retrieveOrderItemsDailySummary(
    userId: Id,
    businessId: Id,
    from: Date,
    to: Date,
    isWash = false,
    revenueCenterId: Id = null,
    filters: ItemSummaryFilters | null = null,
  ) {
    // Period and filters must be built as in `retrieveOrderItemsSummary`, or the daily figures and
    // the total would cover different sales.
    const period = { dateFrom: from.toISOString(), dateTo: to.toISOString() };
    const address = atOwner(url.ORDER_ITEM_DAILY_SUMMARY_BUSINESS, { userId, businessId, ...period, isWash });
    // Here the answer becomes an `OrderItemDailySummary`, whereas the summary without days stays
    // plain JSON.
    return this.get(address, one(OrderItemDailySummary), summaryQuery(revenueCenterId, filters, !businessId));
  }

  retrieveOrderItemsSummaryWithSegment(userId: Id, businessId: Id, segment: ScheduleSegment) {
    // The segment takes the place of the two dates, and none of the filters of `summaryQuery`
    // apply.
    return this.get(atOwner(url.ORDER_ITEM_SUMMARY_BUSINESS_SEGMENT, { userId, businessId, segment }), whole);
  }

  // Ratings ------------------------------------------------------------------------------------------------------------

  retrieveServicesPendingRatings(userId: Id, mode: 'customer' | 'professional') {
    // Without an id the address says `me`, so the user need not know her own number.
    return this.get(at(url.ORDER_SERVICES_PENDING_RATINGS_RETRIEVE, { userId: userId || 'me', mode }), services);
  }

  rateCustomer(
    userId: Id,
    orderId: Id,
    serviceId: Id,
    requestUserId: Id,
    customerId: Id,
    comment: string | null,
    value: number,
    badges: number[],
  ) {
    // `userId` stands in the address and `requestUserId` in the body; they are two arguments and
    // may differ. The order is named in the address, the service in the body.
    const body = { requestUserId, customerId, serviceId, comment, value, badges };
    return this.post(at(url.ORDER_RATE_CUSTOMER, { userId, orderId }), body, nothing);
  }

  rateProfessional(
    userId: Id,
    orderId: Id,
    serviceId: Id,
    professionalUserId: Id,
    comment: string | null,
    value: number,
    badges: number[],
    businessValue: number | null,
    businessId: Id,
  ) {
    // The professional and the business are rated in one request: `value` and the badges stand
    // beside `businessValue`, which may be null when the business gets no mark.
    const body = { professionalUserId, serviceId, comment, value, badges, businessValue, businessId };
    return this.post(at(url.ORDER_RATE_PROFESSIONAL, { userId, orderId }), body, nothing);
  }

  // On the way to the customer -----------------------------------------------------------------------------------------

  retrieveFulfillments(userId: Id, businessId: Id, filter?: string | null) {
    // Gives rows as the server wrote them, not `Order` objects; dates and amounts in them are not
    // converted here.
    return this.get(atOwner(url.FULFILLMENT_USER_LIST, { userId, businessId }), rows, filtered(filter));
  }

  updateFulfillmentItem(userId: Id, businessId: Id, itemId: Id, fields: object) {
    // The fields go out exactly as given, without a record that selects them. The caller should
    // pass what has changed and not a whole row.
    return this.put(atOwner(url.FULFILLMENT_USER_ITEM, { userId, businessId, itemId }), fields, whole);
  }

  retrieveDeliveries(userId: Id, businessId: Id, filter?: string | null) {
    // Follows the same rules as the fulfilments: 'all' asks without a filter, and null in the
    // answer reads as an empty list.
    return this.get(atOwner(url.DELIVERY_USER_LIST, { userId, businessId }), rows, filtered(filter));
  }

  updateDelivery(userId: Id, businessId: Id, deliveryId: Id, fields: object) {
    // Like `updateFulfillmentItem`, this returns the answer untouched, so its form is up to the
    // server.
    return this.put(atOwner(url.DELIVERY_USER_UPDATE, { userId, businessId, deliveryId }), fields, whole);
  }
}
