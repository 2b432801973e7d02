import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Customer } from '@/models/customers/Customer';
import type { Json } from '@/models/Model';
import type { Order, OrderBahavior, PaymentAcceptType, SourceEntity } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import type { Service } from '@/models/orders/Service';
import type { OrderType } from '@/models/orders/values';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Transaction } from '@/models/payments/Transaction';
import type { Address } from '@/models/places/Address';
import type { Currency } from '@/models/places/Currency';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';

/**
 * The one order that this device builds or edits, as it stands in memory. Its lines are replaced when they change, never
 * changed in place: whoever drew an earlier order can tell by identity which lines to draw again.
 */
export class OrderInProgress {
  /** False while there is no order; a new one may have everything else empty. */
  isOpen = false;
  /** The server has it as it is here, and the sale has been left. */
  isSaved = false;
  /** Null for a new order. */
  id: number | null = null;
  /** What this device calls it until the server has given it an id. */
  key = newUuid();
  /** The order as the server gave it, for all that cannot be changed here. */
  loaded: Order | null = null;
  business: Business | null = null;
  businessId: number | null = null;
  /** The professional who works alone, or whom a consumer chose. */
  user: User | null = null;
  userId: number | null = null;
  /** The consumer who orders for herself. */
  requestUser: User | null = null;
  requestUserId: number | null = null;
  requestCustomer: Customer | null = null;
  requestCustomerId: number | null = null;
  requestSubscriptionSubscriber: SubscriptionSubscriber | null = null;
  requestSubscriptionSubscriberId: number | null = null;
  /** The till has still to find out whether the customer comes with a membership. */
  isMembershipOpen = false;
  behavior: OrderBahavior | null = null;
  orderType: OrderType | null = null;
  services: Service[] = [];
  products: OrderProduct[] = [];
  /** The service that is being booked. */
  currentService: Service | null = null;
  address: Address | null = null;
  addressId: number | null = null;
  currency: Currency | null = null;
  paymentAcceptType: PaymentAcceptType | null = null;
  paymentMethod: PaymentMethod | null = null;
  paymentMethodId: number | null = null;
  /** The customer has said how she pays: nobody proposes anything else. */
  isPaymentChosen = false;
  orderTotals: OrderTotals | null = null;
  relatedDiscounts: OrderDiscount[] = [];
  sellerUserId: number | null = null;
  commissionUserId: number | null = null;
  /** The membership's renewal is not charged with this order. */
  ignoreRenewalPayment = false;
  /** A copy of the line that was added or changed last. */
  lastAddedItem: Service | OrderProduct | null = null;
  isPaidFirst: boolean | null = null;
  notes: string | null = null;
  revenueCenterId: number | null = null;
  metadata: Json[] = [];
  restaurantTableSessionId: number | null = null;
  taxConfigurationOverride: Json | null = null;
  catalogMenuId: number | null = null;
  paid: number | null = null;
  loyaltyCreditApplyAmount: number | null = null;
  loyaltyCreditApplyPoints: number | null = null;
  transactions: Transaction[] | null = null;
  /** A paid sale that the cloud has refused, and that this one replaces. */
  refusedCheckoutId: string | null = null;

  // These outlive the order ---------------------------------------------------------------------------------------------

  sourceEntity: SourceEntity | null = null;
  /** The services of this order, while those of another one are changed in their place. */
  editionSnapshot: { services: Service[]; currentService: Service | null; isChanged: boolean } | null = null;
  /** Automatic discounts that the cashier took off this order. */
  readonly excludedAssignDiscountIds = new Set<number>();
  /** Grows with each change of the discounts: an answer for earlier ones is out of date. */
  relatedDiscountsVersion = 0;
  /** Grows with each order: an answer for an earlier one must not reach this one. */
  generation = 0;
}

/** Forgets the order. */
export function clearOrder(order: OrderInProgress, revenueCenterId: number | null) {
  const { sourceEntity, editionSnapshot, excludedAssignDiscountIds, relatedDiscountsVersion, generation, ...empty } =
    new OrderInProgress();
  order.excludedAssignDiscountIds.clear();
  order.generation++;
  Object.assign(order, empty, { revenueCenterId });
}

/** Remembers the order while another one takes its place. Returns how to go on with it. */
export function keepOrder(order: OrderInProgress): () => void {
  const { excludedAssignDiscountIds, relatedDiscountsVersion, generation, ...kept } = order;
  const excluded = [...excludedAssignDiscountIds];
  return () => {
    clearOrder(order, kept.revenueCenterId);
    for (const id of excluded) order.excludedAssignDiscountIds.add(id);
    Object.assign(order, kept);
  };
}
