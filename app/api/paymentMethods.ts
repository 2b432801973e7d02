import { BankAccount } from '@/models/business/BankAccount';
import type { Currency } from '@/models/places/Currency';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { one } from './core/answers';
import { url } from './urls/paymentMethods';

/** How people and businesses are paid. */
export class PaymentMethodsApi extends ApiCore {
  updateBankAccount(
    businessId: Id,
    userId: Id,
    countryId: Id,
    currency: Currency | null,
    bankId: Id,
    institutionNumber: string | null,
    transitNumber: string | null,
    routingNumber: string | null,
    accountNumber: string | null,
    isStripe = false,
  ) {
    const numbers = { institutionNumber, transitNumber, routingNumber, accountNumber };
    const template = isStripe ? url.BUSINESS_BANK_ACCOUNT_STRIPE_UPDATE : url.BUSINESS_BANK_ACCOUNT_UPDATE;
    const address = atOwner(template, { userId, businessId });
    return this.put(address, { countryId, currency, bankId, ...numbers }, one(BankAccount));
  }

  /** Of the number, only its end. */
  retrieveBankAccount(businessId: Id, userId: Id) {
    return this.get(atOwner(url.BUSINESS_BANK_ACCOUNT_RETRIEVE, { userId, businessId }), one(BankAccount));
  }
}
