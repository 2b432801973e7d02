/*
 * Describes an order as the server sends it: tables of known values, plain shapes for tax and
 * totals, and the record class that joins them. Reading an answer goes through the inherited
 * `deserialize`, which consults the static `nested` and `dates` to decide which keys become
 * records or Dates; other declared fields are copied as they come. `getSerialized` turns an order
 * into text, and `OrderSerialized` builds a new order from that text. Nothing here computes an
 * amount or checks a status.
 */
import { Address } from './Address';
import { Business } from './Business';
import type { Currency } from './Currency';
import { Customer } from './Customer';
import { type Json, Model, type OneOf, twinOf } from './Model';
import { OrderDiscount } from './OrderDiscount';
import { OrderProduct } from './OrderProduct';
import { OrderPaymentChange, OrderStatusChange } from './OrderStatusChange';
import { PaymentMethod } from './PaymentMethod';
import { Service } from './Service';
import { SubscriptionSubscriber } from './SubscriptionSubscriber';
import { Transaction } from './Transaction';
import { User } from './User';

/**
 * `as const` keeps each value as its own literal type; without it they would widen to `string` and
 * the type below would no longer know the four statuses.
 */
export const OrderStatus = {
  REQUESTED: 'requested', // assumed
  IN_PROGRESS: 'in-progress', // assumed
  COMPLETED: 'completed', // assumed
  CANCELED: 'canceled', // assumed
} as const;
/**
 * Shares its name with the table, so one import serves for both values and types. Since any text
 * fits, the compiler neither reports a misspelled status nor proves a `switch` complete: code that
 * branches on it needs a default case.
 */
export type OrderStatus = OneOf<typeof OrderStatus>;

/** Shown and filtered beside the order's own statuses, never stored on an order. */
export const ExtraOrderStatus = {
  PENDING_PAYMENT: 'pending-payment', // assumed
} as const;
export type ExtraOrderStatus = OneOf<typeof ExtraOrderStatus>;

/**
 * Kept in `paymentStatus`, apart from `orderStatus`. Both tables hold 'completed', so a comparison
 * must use the table that belongs to the field.
 */
export const OrderPaymentStatus = {
  PENDING: 'pending', // assumed
  PARTIAL: 'partial', // assumed
  COMPLETED: 'completed', // assumed
} as const;
export type OrderPaymentStatus = OneOf<typeof OrderPaymentStatus>;

export const OrderType = {
  QUICK_ORDER: 'quick-order', // assumed
  LOCAL: 'local', // assumed
  DINE_IN: 'dine-in', // assumed
  TAKE_OUT: 'take-out', // assumed
  DELIVERY: 'delivery', // assumed
  ON_SITE: 'on-site', // assumed
} as const;
export type OrderType = OneOf<typeof OrderType>;

export const OrderBahavior = {
  APPOINTMENT: 'appointment', // assumed
  SALE: 'sale', // assumed
  SUBSCRIPTION: 'subscription', // assumed
} as const;
export type OrderBahavior = OneOf<typeof OrderBahavior>;

/**
 * Held in `orderState`, a third field beside `orderStatus` and `paymentStatus`; setting one of
 * them leaves the other two as they were.
 */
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

/**
 * `Service` uses this type as well. It imports the type alone, so this adds no circle between the
 * two modules at run time.
 */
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

/**
 * A shape without a class: entries of `taxDetails` stay plain objects, with no defaults filled in.
 * A missing key reads as undefined and not as null, hence both in the types.
 */
export interface TaxDetail {
  id?: number | null;
  name?: string | null;
  /** A fraction: 0.18 is 18 %. */
  rate?: number | null;
  fixed?: number | null;
  amount?: number | null;
  doECF?: unknown;
  category?: string | null;
}

/** The totals that the server works out for an order, or for one bill of a split order. */
export interface OrderTotals {
  subtotal?: number | null;
  subtotalCash?: number | null;
  subtotalCard?: number | null;
  discount?: number | null;
  discountCash?: number | null;
  discountCard?: number | null;
  tax?: number | null;
  taxCash?: number | null;
  taxCard?: number | null;
  total?: number | null;
  /**
   * The word order changes here: the cash figure is `cashTotal` but the card figure is
   * `totalCard`, so a key put together from a prefix and a suffix would miss one.
   */
  cashTotal?: number | null;
  totalCard?: number | null;
  /**
   * Lets further keys of the server through. They read as `unknown`, so a caller must narrow them
   * before calculating.
   */
  [key: string]: unknown;
}

/** One sale or booking of a business or of an independent professional. */
export class Order extends Model {
  /**
   * Keys must equal field names. Whether one record or a list is built depends on the value that
   * arrives, not on the field's type: null gives null, an empty list stays empty, and `[a, null,
   * b]` gives two records. The functions run only while an answer is read, when the modules that
   * import each other have finished loading.
   */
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
  };
  /**
   * A date key missing from this list would stay text although its field is typed as a Date, and
   * calls such as `getTime` would fail.
   */
  static override dates = ['createdAt', 'updatedAt', 'readyForPickupTime'];

  id: number | null = null;
  type: OrderType | null = null;
  reference: string | null = null;
  sequence: string | null = null;
  businessId: number | null = null;
  /**
   * Ids and the nested records beside them are filled independently. Setting `userId` does not
   * change `user`, so code that changes one must see to the other.
   */
  userId: number | null = null;
  requestUserId: number | null = null;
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
  paid: number | null = null;
  loyaltyCreditApplyAmount: number | null = null;
  loyaltyCreditApplyPoints: number | null = null;
  loyaltyReceiptPointsEarned: number | null = null;
  loyaltyPromptHandled: boolean | null = null;
  currency: Currency | null = null;
  behavior: OrderBahavior | null = null;
  taxReceiptSequence: string | null = null;
  ecfTrackId: string | null = null;
  verifactuRecordId: number | null = null;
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
  /**
   * Not in `nested`, so the list is copied as plain values, and reading from another order shares
   * no array with it. `copyWith` does share it.
   */
  excludedDiscountIds: number[] | null = null;
  taxDetails: TaxDetail[] | null = null;
  /**
   * Free-form, as is `fulfillmentSetup`: copied by way of JSON text, so any dates inside remain
   * texts.
   */
  taxConfigurationOverride: Json | null = null;
  sourceEntity: SourceEntity | null = null;
  notes: string | null = null;
  fulfillmentSetup: Json | null = null;
  restaurantTableSessionId: number | null = null;
  catalogMenuId: number | null = null;
  sourceOrderId: number | null = null;
  /** The four lists behind these flags are fetched on their own. */
  paymentSplit: boolean | null = null;
  attachments: boolean | null = null;
  orderRefunds: boolean | null = null;
  paymentLinks: boolean | null = null;
  hasTransactions: boolean | null = null;
  calculations: OrderTotals[] | null = null;
  metadata: Json[] | null = null;
  orderState: OrderState | null = null;
  cancellationReasonType: CancellationReasonType | null = null;
  cancellationReasonComment: string | null = null;
  externalProviderOrderId: string | null = null;
  readyForPickupTime: Date | null = null;
  /**
   * These two start at 0 where the other amounts start at null, so an answer without the keys
   * leaves numbers that can be added at once.
   */
  snapPaidAmount = 0;
  snapTaxExempted = 0;

  /**
   * A snapshot: `JSON.stringify` goes through `toJSON`, which includes the undeclared keys, and
   * later changes to this order do not reach the text.
   */
  getSerialized() {
    return new OrderSerialized(JSON.stringify(this));
  }
}
/**
 * The text is parsed at each `deserialize` call, so every call gives a separate order. Dates
 * travel as ISO texts and come back as Dates through `dates`.
 */
export class OrderSerialized extends twinOf(() => Order) {}
