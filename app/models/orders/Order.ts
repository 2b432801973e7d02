import { addMinutes } from 'date-fns/addMinutes';
import { getOrderStatusAttributes } from '@/foundation/captions/orderAttributes';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { getPrettyTimeSpan } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { sanitizeContent } from '@/foundation/format/names';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { User } from '../accounts/User';
import { isDue, sumOf, toAmount } from '../amounts';
import { Business } from '../business/Business';
import { Customer } from '../customers/Customer';
import { OwnInvoice } from '../fiscal/OwnInvoice';
import { upsertById } from '../lists';
import { type Json, Model, type OneOf, twinOf } from '../Model';
import { PaymentMethod } from '../payments/PaymentMethod';
import { Transaction } from '../payments/Transaction';
import { Address } from '../places/Address';
import type { Currency } from '../places/Currency';
import { SubscriptionSubscriber } from '../subscriptions/SubscriptionSubscriber';
import type { Collector } from './Collector';
import type { KitchenTicket } from './KitchenTicket';
import { OrderDiscount } from './OrderDiscount';
import type { OrderPaymentBill } from './OrderPaymentBill';
import { OrderProduct } from './OrderProduct';
import type { OrderRefund } from './OrderRefund';
import { OrderPaymentChange, OrderStatusChange } from './OrderStatusChange';
import { readOrderTotals, type TaxDetail } from './OrderTotals';
import { findPaymentMethod } from './orderPayment';
import { getDetailsForPrint, getTaxDetailLines, getTaxDetailsForPrint, getTotalsForPrint } from './orderReceipt';
import * as refunds from './orderRefunds';
import { Service, ServiceStatus } from './Service';
import { OrderType } from './values';

const texts = textsOf(order);

export const OrderStatus = {
  REQUESTED: 'requested', // assumed
  IN_PROGRESS: 'in-progress', // assumed
  COMPLETED: 'completed', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type OrderStatus = OneOf<typeof OrderStatus>;

/** Shown and filtered beside the order's own statuses, never stored on an order. */
export const ExtraOrderStatus = {
  /** All that was ordered are appointments that are still to come. */
  SCHEDULED: 'scheduled',
  PENDING_PAYMENT: 'pending-payment', // assumed
  /** Its time has come, and nobody has said yes or no. */
  UNANSWERED: 'unanswered',
  /** It was paid, and the money went back. */
  REFUNDED: 'refunded',
  PARTLY_REFUNDED: 'partly-refunded',
} as const;
export type ExtraOrderStatus = OneOf<typeof ExtraOrderStatus>;

export const OrderPaymentStatus = {
  PENDING: 'pending', // assumed
  PARTIAL: 'partial', // assumed
  COMPLETED: 'completed', // assumed
} as const;
export type OrderPaymentStatus = OneOf<typeof OrderPaymentStatus>;

export const OrderBahavior = {
  APPOINTMENT: 'appointment', // assumed
  SALE: 'sale', // assumed
  SUBSCRIPTION: 'subscription', // assumed
} as const;
export type OrderBahavior = OneOf<typeof OrderBahavior>;

export const OrderState = {
  PENDING_REQUEST_APPROVAL: 'pending-request-approval', // assumed
  PENDING_ATTACHMENT_APPROVAL: 'pending-attachment-approval', // assumed
} as const;
export type OrderState = OneOf<typeof OrderState>;

/** Who or what created the order. */
export const SourceEntity = {
  KIOSK: 'kiosk', // assumed
  CASHIER: 'cashier', // assumed
  MANAGER: 'manager', // assumed
  PROFESSIONAL: 'professional', // assumed
  CUSTOMER: 'customer', // assumed
  ECOMMERCE: 'ecommerce', // assumed
  ECOMMERCE_TABLE: 'ecommerce-table', // assumed
  UBER_EATS: 'uber-eats',
  SUBSCRIPTION: 'subscription', // assumed
} as const;
export type SourceEntity = OneOf<typeof SourceEntity>;
/** Stands for every staff source in the filter of order sources. */
export const SOURCE_ENTITY_POS_FILTER = 'pos'; // assumed

export const CancellationReasonType = {
  CUSTOMER_DECISION: 'customer-decision', // assumed
  BUSINESS_DECISION: 'business-decision', // assumed
} as const;
export type CancellationReasonType = OneOf<typeof CancellationReasonType>;

export const PaymentAcceptType = {
  PRESENT: 'present', // assumed
  ONLINE: 'online', // assumed
} as const;
export type PaymentAcceptType = OneOf<typeof PaymentAcceptType>;

/** In the order in which the cancellation sheet offers them. */
export const UberEatsDenyReasonType = {
  ITEM_ISSUE: 'item-issue', // assumed
  KITCHEN_CLOSED: 'kitchen-closed', // assumed
  CUSTOMER_CALLED_TO_CANCEL: 'customer-called-to-cancel', // assumed
  RESTAURANT_TOO_BUSY: 'restaurant-too-busy', // assumed
  ORDER_VALIDATION: 'order-validation', // assumed
  STORE_CLOSED: 'store-closed', // assumed
  TECHNICAL_FAILURE: 'technical-failure', // assumed
  POS_NOT_READY: 'pos-not-ready', // assumed
  POS_OFFLINE: 'pos-offline', // assumed
  CAPACITY: 'capacity', // assumed
  ADDRESS: 'address', // assumed
  SPECIAL_INSTRUCTIONS: 'special-instructions', // assumed
  PRICING: 'pricing', // assumed
  UNKNOWN: 'unknown', // assumed
  OTHER: 'other', // assumed
} as const;
export type UberEatsDenyReasonType = OneOf<typeof UberEatsDenyReasonType>;

/** One sale or booking of a business or of an independent professional. */
export class Order extends Model {
  static override nested = {
    services: () => Service,
    address: () => Address,
    orderStatusChanges: () => OrderStatusChange,
    orderPaymentChanges: () => OrderPaymentChange,
    business: () => Business,
    user: () => User,
    requestUser: () => User,
    paymentMethod: () => PaymentMethod,
    transactions: () => Transaction,
    requestCustomer: () => Customer,
    requestSubscriptionSubscriber: () => SubscriptionSubscriber,
    products: () => OrderProduct,
    relatedDiscounts: () => OrderDiscount,
    ownInvoice: () => OwnInvoice,
  };
  static override dates = ['createdAt', 'updatedAt', 'readyForPickupTime'];

  id: number | null = null;
  /** Whoever takes its money now, where that is another device. */
  collector: Collector | null = null;
  type: OrderType | null = null;
  reference: string | null = null;
  sequence: string | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  requestUserId: number | null = null;
  /** Who had its link and keeps it among her orders, to read. */
  keeperUserId: number | null = null; // assumed
  sellerUserId: number | null = null;
  revenueCenterId: number | null = null;
  commissionUserId: number | null = null;
  requestCustomerId: number | null = null;
  requestSubscriptionSubscriberId: number | null = null;
  orderStatus: OrderStatus | null = null;
  paymentStatus: OrderPaymentStatus | null = null;
  subtotal: number | null = null;
  addressId: number | null = null;
  tax: number | null = null;
  /** The cash discount included. */
  discount: number | null = null;
  collectionFee: number | null = null;
  platformFee: number | null = null;
  surcharge: number | null = null;
  tip: number | null = null;
  /** Tips included. */
  total: number | null = null;
  cashTotal: number | null = null;
  cashDiscountTotal: number | null = null;
  skippedTotal: number | null = null;
  /** What counts towards the total. */
  paid: number | null = null;
  /** What was taken beside that, and has still to go back. */
  overpaid: number | null = null; // assumed
  /** Which payment gives it back next, and how much. */
  moneyBack: { transactionId: number; amount: number } | null = null; // assumed
  loyaltyCreditApplyAmount: number | null = null;
  loyaltyCreditApplyPoints: number | null = null;
  loyaltyReceiptPointsEarned: number | null = null;
  loyaltyPromptHandled: boolean | null = null;
  currency: Currency | null = null;
  behavior: OrderBahavior | null = null;
  taxReceiptSequence: string | null = null;
  ecfTrackId: string | null = null;
  verifactuRecordId: number | null = null;
  /** Told to whoever has the link of the order. */
  ownInvoice: OwnInvoice | null = null; // assumed
  cashDiscount: boolean | null = null;
  allowCashDiscount: boolean | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
  services: Service[] | null = null;
  address: Address | null = null;
  paymentAcceptType: PaymentAcceptType | null = null;
  paymentMethodId: number | null = null;
  orderStatusChanges: OrderStatusChange[] | null = null;
  orderPaymentChanges: OrderPaymentChange[] | null = null;
  business: Business | null = null;
  user: User | null = null;
  requestUser: User | null = null;
  paymentMethod: PaymentMethod | null = null;
  transactions: Transaction[] | null = null;
  requestCustomer: Customer | null = null;
  requestSubscriptionSubscriber: SubscriptionSubscriber | null = null;
  products: OrderProduct[] | null = null;
  relatedDiscounts: OrderDiscount[] | null = null;
  excludedDiscountIds: number[] | null = null;
  taxDetails: { [Field in keyof TaxDetail]?: TaxDetail[Field] | null }[] | null = null;
  taxConfigurationOverride: Json | null = null;
  sourceEntity: SourceEntity | null = null;
  /** Nobody makes it before it is paid: whoever has ordered it at a kiosk may have left. */
  isPaidFirst: boolean | null = null; // assumed
  notes: string | null = null;
  /** What the kitchen has been told of it, oldest first. */
  kitchenTickets: KitchenTicket[] | null = null;
  fulfillmentSetup: Json | null = null;
  restaurantTableSessionId: number | null = null;
  /** Where its guests sit or sat, with the room. */
  tableName: string | null = null; // assumed
  catalogMenuId: number | null = null;
  sourceOrderId: number | null = null;
  /** The four lists behind these flags are fetched on their own. */
  paymentSplit: boolean | null = null;
  attachments: boolean | null = null;
  orderRefunds: boolean | null = null;
  paymentLinks: boolean | null = null;
  hasTransactions: boolean | null = null;
  /** The server's totals: of the order, or of each bill when its payment is split. */
  calculations: Json[] | null = null;
  metadata: Json[] | null = null;
  orderState: OrderState | null = null;
  cancellationReasonType: CancellationReasonType | null = null;
  cancellationReasonComment: string | null = null;
  externalProviderOrderId: string | null = null;
  readyForPickupTime: Date | null = null;
  /** Sold without a network, with taxes or discounts that had been changed when the cloud heard of it. */
  earlierTerms: boolean | null = null; // assumed
  snapPaidAmount = 0;
  snapTaxExempted = 0;

  protected override normalize() {
    this.snapPaidAmount = toAmount(this.snapPaidAmount);
    this.snapTaxExempted = toAmount(this.snapTaxExempted);
    const metadata = readMetadata(this.metadata);
    this.metadata = metadata === null || Array.isArray(metadata) ? metadata : [metadata];
  }

  // What it holds ------------------------------------------------------------------------------------------------------

  getServiceCount() {
    return this.services?.length ?? 0;
  }

  getProductsCount() {
    return this.products?.length ?? 0;
  }

  /** What people count of its products: pieces, and one for whatever is sold by weight. */
  getPiecesCount() {
    return sumOf(this.products, ({ quantity }) => (Number.isInteger(Number(quantity)) ? quantity : 1));
  }

  getTotalItemCount() {
    return this.getServiceCount() + this.getPiecesCount();
  }

  addorUpdateService(service: Service) {
    this.services = upsertById(this.services, service);
  }

  hasAddress() {
    return this.address !== null;
  }

  /** It sold gift cards or coupons, which exist on their own from then on. */
  hasGeneratedProducts() {
    return !!this.products?.some(product => product.generatesPlatformCard());
  }

  getOrderProductTotal() {
    return sumOf(this.products, ({ price, quantity }) => toAmount(price) * toAmount(quantity));
  }

  // Who sells, who buys ------------------------------------------------------------------------------------------------

  isForIndependentUser() {
    return !this.businessId && !this.business && !!(this.userId || this.user);
  }

  getOwnerName() {
    return this.business?.name || this.user?.userBrand?.name || this.user?.getFullName() || '';
  }
  getBusinessOrProfessionalName() {
    return this.getOwnerName();
  }

  getBusinessOrProfessionalImage() {
    return (this.business ? this.business.getImage() : this.user?.getDisplayImage()) || null;
  }

  getCustomerName() {
    const served = (this.services ?? []).map(service => service.getCustomer()?.getFullName());
    const name = this.requestUser
      ? this.requestUser.getFullName()
      : (this.requestCustomer?.getFullName() ?? served.filter(Boolean).join(', '));
    return name.trim() ? name : texts.word_general;
  }

  /** As the team finds it among others: guests who have given no name by their table. */
  getGuestName() {
    const name = this.getCustomerName();
    return name === texts.word_general ? (this.tableName ?? name) : name;
  }

  getCustomerImage() {
    return this.requestUser?.getImage() ?? this.requestCustomer?.getImage() ?? null;
  }

  /** Each once, in the order of their services. */
  getProfessionals() {
    const people = new Map(
      (this.services ?? []).map(({ professionalUser }) => [professionalUser?.id, professionalUser]),
    );
    return [...people.values()].filter(person => person !== null);
  }

  // When ---------------------------------------------------------------------------------------------------------------

  /** By the clocks where people come. */
  getReservationDate() {
    const dates = (this.services ?? []).flatMap(service => service.getReservationDate() ?? []);
    return dates.length ? new Date(Math.min(...dates.map(Number))) : null;
  }

  getTimeSpan() {
    const start = this.getReservationDate();
    if (!start) return '';
    const ends = (this.services ?? []).map(service => {
      const date = service.getReservationDate();
      return date ? Number(addMinutes(date, service.getServiceItemsDurationMinutes())) : 0;
    });
    return getPrettyTimeSpan(start, new Date(Math.max(...ends)));
  }

  // Where it stands ----------------------------------------------------------------------------------------------------

  /** Its appointments where nothing else was ordered. */
  private getOnlyVisits() {
    return this.getProductsCount() ? [] : (this.services ?? []);
  }

  /**
   * A finished order that is still to be paid says so, as does one whose money went back; one of appointments is scheduled
   * until the first begins.
   */
  getStatusAttributes() {
    const visits = this.getOnlyVisits();
    const isAhead = visits.length > 0 && visits.every(({ status }) => status === ServiceStatus.SCHEDULED);
    if (this.orderStatus === OrderStatus.IN_PROGRESS && isAhead)
      return getOrderStatusAttributes(ExtraOrderStatus.SCHEDULED);
    if (this.orderStatus === OrderStatus.REQUESTED && visits.some(visit => visit.isUnanswered()))
      return getOrderStatusAttributes(ExtraOrderStatus.UNANSWERED);
    const refunded = this.orderStatus === OrderStatus.COMPLETED && !this.needPayment() ? refunds.refundedOf(this) : 0;
    if (!isDue(refunded)) return this.describeStatus();
    const isKept = isDue(toAmount(this.paid) - refunded);
    return getOrderStatusAttributes(isKept ? ExtraOrderStatus.PARTLY_REFUNDED : ExtraOrderStatus.REFUNDED);
  }

  /** Nothing is over that somebody still has to pay. */
  describeStatus(status = this.orderStatus) {
    const isUnpaid = status === OrderStatus.COMPLETED && this.needPayment();
    return getOrderStatusAttributes(isUnpaid ? ExtraOrderStatus.PENDING_PAYMENT : status);
  }

  /** How it has come to where it stands. Accepted appointments are in progress from the moment the first one begins. */
  getStatusHistory() {
    const visits = this.getOnlyVisits();
    const begun = visits.flatMap(visit => visit.getStatusChangeDate(ServiceStatus.IN_PROGRESS) ?? []).map(Number);
    const begunAt = visits.length ? Math.min(...begun) : 0;
    const isAhead = ({ orderStatus, createdAt }: OrderStatusChange) =>
      orderStatus === OrderStatus.IN_PROGRESS && Number(createdAt) < begunAt;
    const changes = this.orderStatusChanges ?? [];
    const entries = changes.map(change => ({
      ...(isAhead(change)
        ? getOrderStatusAttributes(ExtraOrderStatus.SCHEDULED)
        : this.describeStatus(change.orderStatus)),
      createdAt: change.createdAt,
    }));
    if (!begun.length || !changes.some(isAhead)) return entries;
    return [...entries, { ...getOrderStatusAttributes(OrderStatus.IN_PROGRESS), createdAt: new Date(begunAt) }];
  }

  isPendingApproval() {
    const { PENDING_REQUEST_APPROVAL, PENDING_ATTACHMENT_APPROVAL } = OrderState;
    return this.orderState === PENDING_REQUEST_APPROVAL || this.orderState === PENDING_ATTACHMENT_APPROVAL;
  }

  isEditable() {
    const open = this.orderStatus === OrderStatus.REQUESTED || this.orderStatus === OrderStatus.IN_PROGRESS;
    return open && !this.isPendingApproval();
  }

  /** Nobody is still waiting for, or receiving, one of its services. */
  canClose() {
    return this.orderStatus === OrderStatus.IN_PROGRESS && !this.services?.some(service => service.isPending());
  }

  /** An order from a delivery provider: it is accepted or declined there, with a reason. */
  isExternalProviderOrder() {
    return this.sourceEntity === SourceEntity.UBER_EATS;
  }

  isPickupOrder() {
    return this.isExternalProviderOrder() && this.type === OrderType.TAKE_OUT;
  }

  isEcommerceOrder() {
    return this.sourceEntity === SourceEntity.ECOMMERCE || this.sourceEntity === SourceEntity.ECOMMERCE_TABLE;
  }

  getCancellationReasonTypeLabel() {
    if (!this.cancellationReasonType) return null;
    return reasonTexts(this.cancellationReasonType)?.label ?? texts.order_cancel_reason_title;
  }

  getCancellationReasonCommentDisplay() {
    if (!this.cancellationReasonType) return null;
    return this.cancellationReasonComment?.trim() || (reasonTexts(this.cancellationReasonType)?.withoutComment ?? null);
  }

  /** The first finished service whose professional the customer can rate. */
  getServiceForCustomerDisplayRating() {
    const isRatable = ({ professionalUserId, status }: Service) =>
      professionalUserId && status === ServiceStatus.COMPLETED;
    return this.services?.find(isRatable) ?? null;
  }

  /** A page that anybody with the link can open. */
  generateQuickLookLink() {
    const { CURRENT_ENVIRONMENT, HOST_DOMAIN, SHORT_DOMAIN, TANDREL_SHOP } = DeveloperConstants;
    const isTest = CURRENT_ENVIRONMENT === 'dev' || CURRENT_ENVIRONMENT === 'qa';
    const reference = encodeURIComponent(sanitizeContent(this.reference));
    // Without a shop site the page of the application itself shows it.
    return isTest ? `${TANDREL_SHOP || HOST_DOMAIN}/orders/quicklook/${reference}` : `${SHORT_DOMAIN}/o/${reference}`;
  }

  // Money --------------------------------------------------------------------------------------------------------------

  isPaid() {
    return this.paymentStatus === OrderPaymentStatus.COMPLETED;
  }

  /** One record stands for all who only walk in. */
  hasKnownCustomer() {
    return !!this.requestCustomer?.id && this.requestCustomer.default !== true;
  }

  needPayment() {
    if (this.orderStatus === OrderStatus.CANCELED || this.isPaid()) return false;
    return isDue(toAmount(this.total) - toAmount(this.paid));
  }

  /** What is still to be paid, as people read it. */
  getPrettyDue() {
    const due = sumOf([this.total, -toAmount(this.paid)], amount => amount);
    return this.needPayment() ? formatAmount(this.currency, due) : null;
  }

  /** What is missing of an order that was paid in part. */
  getPrettyRest() {
    return toAmount(this.paid) > 0 ? this.getPrettyDue() : null;
  }

  getTotalWithoutTips() {
    return sumOf([this.total, -toAmount(this.tip)], amount => amount);
  }

  getPrettyAmount() {
    return formatAmount(this.currency, this.total);
  }

  /** For a device that was sent the order without its totals. */
  getOrderTotalFromCalulations() {
    const totals = this.calculations?.[0];
    return totals ? readOrderTotals(totals) : null;
  }

  /** What still pays the order, oldest first. */
  getPurchaseTransactions() {
    const purchases = (this.transactions ?? []).filter(transaction => transaction.isPurchase());
    return purchases.sort((one, other) => toAmount(one.id) - toAmount(other.id));
  }

  getNonProtectedPurchaseTransactions() {
    return this.getPurchaseTransactions().filter(transaction => !transaction.isCancellationProtected());
  }

  /** The order can go while its payments stay: all of them were made for keeps. */
  canCloseWithCancellationProtection() {
    return this.getPurchaseTransactions().length > 0 && !this.getNonProtectedPurchaseTransactions().length;
  }

  getTenders(billId?: number | null) {
    const isOfBill = (transaction: Transaction) => billId == null || transaction.orderPaymentBillId === billId;
    return this.getPurchaseTransactions()
      .filter(isOfBill)
      .flatMap(transaction => transaction.tenders);
  }

  getTransactionsTendersAttributes() {
    return this.getPurchaseTransactions().flatMap(transaction => transaction.getTendersAttributes());
  }

  displayPaymentMethod() {
    if (this.paymentMethod) return this.paymentMethod;
    const isPaidOnline = this.paymentAcceptType === PaymentAcceptType.ONLINE && !this.paymentMethodId;
    return isPaidOnline ? findPaymentMethod(this.getPurchaseTransactions()) : null;
  }

  /** The order as one payer of a split payment sees it. */
  static loadFromPaymentBill(order: Order, bill: OrderPaymentBill) {
    const { id, orderId, status, ebtAccountType, cashDiscountSettingDetails, ...share } = bill.toJSON();
    const transactions = order.transactions?.filter(({ orderPaymentBillId }) => orderPaymentBillId === id) ?? null;
    return new Order().deserialize({ ...order.toJSON(), ...share, transactions });
  }

  // Receipts -----------------------------------------------------------------------------------------------------------

  /** The fiscal number under which it was reported. */
  sentTaxReceiptNumber() {
    return this.taxReceiptSequence?.trim() || null;
  }

  getDetailsForPrint() {
    return getDetailsForPrint(this);
  }
  getTaxDetailLines() {
    return getTaxDetailLines(this);
  }
  getTaxDetailsForPrint() {
    return getTaxDetailsForPrint(this);
  }
  getTotalsForPrint() {
    return getTotalsForPrint(this);
  }
  /** For the receipt of one payment of an order paid in several. */
  getTotalsForPrintSplitted(transaction: Transaction) {
    return getTotalsForPrint(this, transaction);
  }
  getTaxDetailsSplittedForPrint(transaction: Transaction) {
    return getTaxDetailsForPrint(this, transaction);
  }

  // Refunds ------------------------------------------------------------------------------------------------------------

  hasRefunds() {
    return this.orderRefunds === true;
  }
  getActiveOrderRefunds(orderRefunds: readonly OrderRefund[]) {
    return refunds.getActiveOrderRefunds(orderRefunds);
  }
  hasItemRefunds(orderRefunds: readonly OrderRefund[]) {
    return refunds.hasItemRefunds(orderRefunds);
  }
  getRefundedServiceItemIds(orderRefunds: readonly OrderRefund[]) {
    return refunds.getRefundedServiceItemIds(orderRefunds);
  }
  getRemainingRefundQuantity(product: OrderProduct, orderRefunds: readonly OrderRefund[]) {
    return refunds.getRemainingRefundQuantity(product, orderRefunds);
  }
  getRefundableServiceItems(orderRefunds: readonly OrderRefund[]) {
    return refunds.getRefundableServiceItems(this, orderRefunds);
  }
  canRefundByItem(orderRefunds: readonly OrderRefund[]) {
    return refunds.canRefundByItem(this, orderRefunds);
  }

  getSerialized() {
    return new OrderSerialized(JSON.stringify(this));
  }
}
export class OrderSerialized extends twinOf(() => Order) {}

const readMetadata = (metadata: unknown) => {
  if (typeof metadata !== 'string') return metadata as Json | Json[] | null;
  try {
    return JSON.parse(metadata) as Json | Json[] | null;
  } catch {
    return [];
  }
};

const reasonTexts = (type: CancellationReasonType) => {
  if (type === CancellationReasonType.CUSTOMER_DECISION)
    return {
      label: texts.order_cancellation_reason_type_customer,
      withoutComment: texts.order_cancellation_reason_customer_without_comment,
    };
  if (type === CancellationReasonType.BUSINESS_DECISION)
    return {
      label: texts.order_cancellation_reason_type_business,
      withoutComment: texts.order_cancellation_reason_business_without_comment,
    };
  return null;
};

/** The search for the orders that wait for somebody to accept or decline them. */
export const buildPendingActionOrdersSearchQuery = (direction: 'asc' | 'desc' = 'desc') => ({
  from: 0,
  limit: 10,
  orderStatuses: [OrderStatus.REQUESTED, OrderStatus.IN_PROGRESS, OrderStatus.COMPLETED].join(','),
  orderStates: [OrderState.PENDING_REQUEST_APPROVAL, OrderState.PENDING_ATTACHMENT_APPROVAL].join(','),
  orderField: 'updated_at',
  orderDirection: direction,
});
