import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { User } from '../accounts/User';
import { toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { Model, type OneOf } from '../Model';
import { Balance } from './Balance';

export const PlatformCardType = {
  GIFT: 'gift', // assumed
  COUPON: 'coupon', // assumed
  LOYALTY: 'loyalty', // assumed
} as const;
export type PlatformCardType = OneOf<typeof PlatformCardType>;

export const PlatformCardStatus = {
  ACTIVE: 'active', // assumed
  INACTIVE: 'inactive',
  FROZEN: 'frozen',
  BLOCKED: 'blocked',
} as const;
export type PlatformCardStatus = OneOf<typeof PlatformCardStatus>;

export class PlatformCard extends Model {
  static override nested = {
    user: () => User,
    customer: () => Customer,
    balance: () => Balance,
    giftCards: () => PlatformCard,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  type: PlatformCardType | null = null;
  status: PlatformCardStatus | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  customerId: number | null = null;
  cardNumber: string | null = null;
  /** What a scanner reads, and the last part of the card's public link. */
  code: string | null = null;
  /** The alias of a secondary loyalty card, whose main card is `parentId`; what a coupon is for. */
  label: string | null = null;
  parentId: number | null = null;
  main: boolean | null = null;
  allowUseSubscriptions: boolean | null = null;
  allowUsePaymentMethods: boolean | null = null;
  allowUseLoyalties: boolean | null = null;
  allowUseDiscounts: boolean | null = null;
  allowUseGiftCards: boolean | null = null;
  sourceOrderId: number | null = null;
  createdAt: Date | null = null;
  user: User | null = null;
  customer: Customer | null = null;
  balance: Balance | null = null;
  /** Of a loyalty card: the gift cards held with it. */
  giftCards: PlatformCard[] | null = null;

  isMainCard() {
    return this.main === true;
  }

  getBalanceAmount() {
    return toAmount(this.balance?.amount);
  }

  /** Without a shop site there is no page to lead to, and the bare code is read by every till. */
  generateQuickLookLink() {
    const { TANDREL_SHOP: site } = DeveloperConstants;
    return site ? `${site}/cards/${encodeURIComponent(this.code ?? '')}` : (this.code ?? ''); // assumed
  }
}
