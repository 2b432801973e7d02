/*
 * Describes a stored means of payment together with the processors that know it. It has neither
 * nested records nor date keys, so reading copies each declared value as it comes.
 */
import { Model, type OneOf } from './Model';
import type { ProcessorProvider } from './ProcessorMerchant';

export const PaymentMethodType = { CARD: 'card', BANK: 'bank', WALLET: 'wallet' } as const;
export type PaymentMethodType = OneOf<typeof PaymentMethodType>;

export const FundingType = { CREDIT: 'credit', DEBIT: 'debit', PREPAID: 'prepaid', UNKNOWN: 'unknown' } as const;
/**
 * 'unknown' is a value of the table, distinct from null, which a field holds when nothing was
 * sent.
 */
export type FundingType = OneOf<typeof FundingType>;

export const CardBrand = {
  VISA: 'visa',
  MASTERCARD: 'mastercard',
  AMERICAN_EXPRESS: 'american-express',
  DISCOVER: 'discover',
  DINERS_CLUB: 'diners-club',
  JCB: 'jcb',
  UNION_PAY: 'unionpay',
  MAESTRO: 'maestro',
  MIR: 'mir',
  ELO: 'elo',
  HIPER: 'hiper',
  UNKNOWN: 'unknown',
} as const;
export type CardBrand = OneOf<typeof CardBrand>;

/** A processor, and the merchant account there, with which a stored method is registered. */
export type PaymentMethodProvider = { provider: ProcessorProvider; merchantId: number | null };

/** A stored card, bank account or wallet of a person. */
export class PaymentMethod extends Model {
  id: number | null = null;
  userId: number | null = null;
  paymentMethodStripeId: string | null = null;
  token: string | null = null;
  type: PaymentMethodType | null = null;
  /**
   * Text and not a number, as digits may begin with zero: '0042' would shrink to 42.
   */
  last4: string | null = null;
  first6: string | null = null;
  brand: CardBrand | null = null;
  default: boolean | null = null;
  fingerprint: string | null = null;
  funding: FundingType | null = null;
  expirationMonth: number | null = null;
  expirationYear: number | null = null;
  /**
   * An answer without this key leaves an empty list that can be walked at once. The initialiser
   * runs for each instance, so no two methods share the array.
   */
  providers: PaymentMethodProvider[] = [];
  wallet: string | null = null;
  cvc: string | null = null;
  middle: string | null = null;
  /**
   * Stays text, unlike `createdAt` of an order, because this class lists no `dates`.
   */
  createdAt: string | null = null;
}
