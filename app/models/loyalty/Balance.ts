/*
 * Describes what is held with a seller and the single movements that change it. A balance is
 * filled from JSON, with its owner, card and price rules built as objects of their own, and can be
 * copied into a serialized twin. A movement points to its balance by `balanceId` alone and can
 * word its own amount; as it carries no currency, the caller has to hand that in.
 */
import { formatAmount } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import { User } from '../accounts/User';
import { Business } from '../business/Business';
import { Customer } from '../customers/Customer';
import { Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';
import { Coupon } from '../prices/Coupon';
import { Discount } from '../prices/Discount';
import { PlatformCard } from './PlatformCard';

export const BalanceType = {
  CUSTOMER_BALANCE: 'customer-balance', // assumed
  CUSTOMER_COUPON_BALANCE: 'customer-coupon-balance', // assumed
  CUSTOMER_CREDIT_BALANCE: 'customer-credit-balance', // assumed
  CUSTOMER_DISCOUNT_BALANCE: 'customer-discount-balance', // assumed
  CUSTOMER_GIFT_CARD_BALANCE: 'customer-gift-card-balance', // assumed
  CUSTOMER_LOYALTY_VISIT_BALANCE: 'customer-loyalty-visit-balance', // assumed
  CUSTOMER_LOYALTY_ORDER_COUNT_BALANCE: 'customer-loyalty-order-count-balance', // assumed
  CUSTOMER_LOYALTY_ORDER_AMOUNT_BALANCE: 'customer-loyalty-order-amount-balance', // assumed
  PROFESSIONAL_BALANCE: 'professional-balance', // assumed
  PROFESSIONAL_CREDIT_BALANCE: 'professional-credit-balance', // assumed
  BUSINESS_BALANCE: 'business-balance', // assumed
  BUSINESS_CREDIT_BALANCE: 'business-credit-balance', // assumed
} as const;
export type BalanceType = OneOf<typeof BalanceType>;

/**
 * These values are compared as they stand in `POINT_OPERATIONS`, so a new operation that counts
 * points has to be entered there too, or its amount is worded as money.
 */
export const BalanceOperationType = {
  CREDIT_CUSTOMER: 'credit-customer',
  CREDIT_APPOINTMENT: 'credit-appointment',
  CREDIT_ORDER: 'credit-order',
  CREDIT_SUBSCRIPTION: 'credit-subscription',
  COUPON: 'coupon',
  GIFT_CARD: 'gift-card',
  DISCOUNT: 'discount',
  LOYALTY_VISIT: 'loyalty-visit',
  LOYALTY_ORDER_COUNT: 'loyalty-order-count',
  LOYALTY_ORDER_AMOUNT: 'loyalty-order-amount',
} as const;
export type BalanceOperationType = OneOf<typeof BalanceOperationType>;

/** Money, credit or points that somebody holds with a seller. */
export class Balance extends Model {
  /**
   * The classes stand inside functions because `PlatformCard` imports this module in turn. Read
   * directly, the class could still be unset while the two modules load.
   */
  static override nested = {
    user: () => User,
    business: () => Business,
    businessCustomer: () => Customer,
    coupon: () => Coupon,
    discount: () => Discount,
    platformCard: () => PlatformCard,
  };
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  businessCustomerId: number | null = null;
  customerUserId: number | null = null;
  discountId: number | null = null;
  couponId: number | null = null;
  platformCardId: number | null = null;
  type: BalanceType | null = null;
  /** In `currency`, or the points of a loyalty balance. */
  amount: number | null = null;
  currency: Currency | null = null;
  /**
   * Text, unlike the `createdAt` of a `BalanceDetail`, which is declared as a date.
   */
  createdAt: string | null = null;
  user: User | null = null;
  business: Business | null = null;
  businessCustomer: Customer | null = null;
  coupon: Coupon | null = null;
  discount: Discount | null = null;
  platformCard: PlatformCard | null = null;

  getSerialized() {
    return new BalanceSerialized(JSON.stringify(this));
  }
}
export class BalanceSerialized extends twinOf(() => Balance) {}

/**
 * Null is part of the element type so that `includes` accepts an `operationType` that was never
 * filled; it is not in the list, so such a movement is treated as money.
 */
const POINT_OPERATIONS: readonly (BalanceOperationType | null)[] = [
  BalanceOperationType.LOYALTY_VISIT,
  BalanceOperationType.LOYALTY_ORDER_COUNT,
  BalanceOperationType.LOYALTY_ORDER_AMOUNT,
];

/** One movement of a balance. */
export class BalanceDetail extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  balanceId: number | null = null;
  operationType: BalanceOperationType | null = null;
  referenceId: number | null = null;
  orderId: number | null = null;
  /** As it stands on receipts. */
  orderSequence: string | null = null; // assumed
  subscriptionSubscriberId: number | null = null;
  amount: number | null = null;
  createdAt: Date | null = null;

  /**
   * Points are settled before the currency is looked at: a visit of 5 with 'usd' reads "5 points",
   * while a 'credit-order' of 12.5 is formatted as dollars. Without a currency the same 12.5 is
   * returned as "12.5".
   */
  getBalanceOperationPrettyAmount(currency?: Currency | null) {
    // A missing amount reads as 0 instead of "null".
    const amount = this.amount ?? 0;
    if (POINT_OPERATIONS.includes(this.operationType)) return `${amount} ${texts.word_points}`;
    return currency ? formatAmount(currency, amount) : String(amount);
  }
}
