import { truncateToTwoDecimals } from '@/foundation/format/money';
import { Model, type OneOf } from '../Model';
import type { PaymentAcceptType } from '../orders/Order';

/** The choice sent when the checkout switches an order's cash discount. */
export const CashDiscountState = { ENABLED: 'enabled', DISABLED: 'disabled' } as const;
export type CashDiscountState = OneOf<typeof CashDiscountState>;

/** Card prices above cash prices. */
export class CashDiscountSetting extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** A fraction: 0.04 is 4 %. */
  rate: number | null = null;
  fixed: number | null = null;
  /** The share of card processing that the discount covers, as a fraction. */
  processingRate: number | null = null;
  paymentAcceptType: PaymentAcceptType | null = null;
  enabled: boolean | null = null;
  createdAt: string | null = null;
}

/** What a catalog price becomes for a card payment, unless prices already include that. */
export const getCardPrice = <Price extends number | null>(
  price: Price,
  setting: Pick<CashDiscountSetting, 'rate'> | null | undefined,
  creditCardPriceIncluded: boolean,
): Price | number => {
  const rate = Number(setting?.rate);
  return rate && !creditCardPriceIncluded && Number(price) > 0
    ? truncateToTwoDecimals(Number(price) + Number(price) * rate)
    : price;
};
