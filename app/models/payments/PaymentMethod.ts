import { Model, type OneOf } from '../Model';
import { ProcessorProvider } from './ProcessorMerchant';

export const PaymentMethodType = { CARD: 'card', BANK: 'bank', WALLET: 'wallet' } as const;
export type PaymentMethodType = OneOf<typeof PaymentMethodType>;

export const FundingType = { CREDIT: 'credit', DEBIT: 'debit', PREPAID: 'prepaid', UNKNOWN: 'unknown' } as const;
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
type PaymentMethodProvider = { provider: ProcessorProvider; merchantId: number | null };

/** The seller's online card set-up, as the server describes it for a checkout. */
type CheckoutCard = { onlineCardProcessor?: ProcessorProvider | null; onlineCardMerchantId?: number | null };

/** A stored card, bank account or wallet of a person. */
export class PaymentMethod extends Model {
  id: number | null = null;
  userId: number | null = null;
  paymentMethodStripeId: string | null = null;
  token: string | null = null;
  type: PaymentMethodType | null = null;
  last4: string | null = null;
  first6: string | null = null;
  brand: CardBrand | null = null;
  default: boolean | null = null;
  fingerprint: string | null = null;
  funding: FundingType | null = null;
  expirationMonth: number | null = null;
  expirationYear: number | null = null;
  providers: PaymentMethodProvider[] = [];
  wallet: string | null = null;
  cvc: string | null = null;
  middle: string | null = null;
  createdAt: string | null = null;

  /** The registration that the server sends apart joins the others, once. */
  protected override normalize() {
    if (!Array.isArray(this.providers)) this.providers = [];
    const latest = this.undeclared('providerToken') as Partial<PaymentMethodProvider> | null | undefined;
    if (!latest?.provider) return;
    const { provider, merchantId = null } = latest;
    if (!this.isRegisteredWith(provider, merchantId)) this.providers.push({ provider, merchantId });
  }

  private isRegisteredWith(provider: ProcessorProvider, merchantId: number | null) {
    return this.providers.some(entry => entry.provider === provider && entry.merchantId === merchantId);
  }

  /** GoDaddy charges only methods registered with the very merchant account; the other processors take any. */
  isUsableFor(checkoutCard?: CheckoutCard | null) {
    const merchantId = checkoutCard?.onlineCardMerchantId ?? null;
    if (checkoutCard?.onlineCardProcessor !== ProcessorProvider.GODADDY || merchantId === null) return true;
    return this.isRegisteredWith(ProcessorProvider.GODADDY, merchantId);
  }
}
