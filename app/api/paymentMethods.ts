/*
 * Reads and changes how a business or a person takes money and is paid out: bank accounts, payment
 * collectors and the account at the card processor. Each method fills an address template, hands
 * it to a verb inherited from ApiCore and names a reader for the answer: `one` and `list` for
 * models, `nothing` for changes whose answer is not read into a model. No state is kept here
 * between calls.
 */
import { BankAccount } from '@/models/business/BankAccount';
import { PaymentCollector, type PaymentCollectorStatus } from '@/models/payments/PaymentCollector';
import { PaymentRequeriment } from '@/models/payments/PaymentRequeriment';
import type { Currency } from '@/models/places/Currency';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, nothing, one } from './core/answers';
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
    // The four numbers go out as given, nulls included; which of them a country needs is not
    // checked here.
    const numbers = { institutionNumber, transitNumber, routingNumber, accountNumber };
    // The flag changes the address alone: the body and the model read from the answer are the same
    // either way.
    const template = isStripe ? url.BUSINESS_BANK_ACCOUNT_STRIPE_UPDATE : url.BUSINESS_BANK_ACCOUNT_UPDATE;
    const address = atOwner(template, { userId, businessId });
    return this.put(address, { countryId, currency, bankId, ...numbers }, one(BankAccount));
  }

  /** Of the number, only its end. */
  retrieveBankAccount(businessId: Id, userId: Id) {
    return this.get(atOwner(url.BUSINESS_BANK_ACCOUNT_RETRIEVE, { userId, businessId }), one(BankAccount));
  }

  // Collectors: each says that an account takes one kind of payment, and with whom ------------------------------------

  retrieveCollectors(businessId: Id, userId: Id) {
    const address = atOwner(url.BUSINESS_COLLECTOR_RETRIEVE, { userId, businessId });
    return this.get(address, list(PaymentCollector, 'paymentCollectors'));
  }

  createPaymentCollector(businessId: Id, userId: Id, collector: PaymentCollector) {
    const address = atOwner(url.BUSINESS_COLLECTOR_CREATE, { userId, businessId });
    return this.post(address, collector.toJSON(), one(PaymentCollector));
  }

  updatePaymentCollector(businessId: Id, userId: Id, collector: PaymentCollector) {
    // The id for the address is taken from the collector itself, so it must already have one; a
    // new collector goes through createPaymentCollector.
    const values = { userId, businessId, paymentCollectorId: collector.id };
    return this.put(atOwner(url.BUSINESS_COLLECTOR_UPDATE, values), collector.toJSON(), one(PaymentCollector));
  }

  /** What is left out stays as it is; null takes it away. */
  updateUserPaymentCollectorStatus(
    userId: Id,
    paymentCollectorId: Id,
    status: PaymentCollectorStatus | null,
    merchantId?: Id,
    terminalId?: Id,
    financialAccountId?: Id | string,
  ) {
    const address = at(url.PAYMENTS_USERS_COLLECTOR_STATUS, { userId, paymentCollectorId });
    // JSON drops undefined fields but keeps null. A merchantId of null therefore reaches the
    // server as null, while one that was not passed is absent, so do not give these parameters
    // null as a default.
    return this.put(address, { status, merchantId, terminalId, financialAccountId }, nothing);
  }

  /** As that of a person, but a merchant cannot be taken away from it. */
  updateBusinessPaymentCollectorStatus(
    businessId: Id,
    paymentCollectorId: Id,
    status: PaymentCollectorStatus | null,
    merchantId?: Id,
    terminalId?: Id,
    financialAccountId?: Id | string,
  ) {
    const address = at(url.PAYMENTS_BUSINESS_COLLECTOR_STATUS, { businessId, paymentCollectorId });
    // Null becomes undefined and so drops out of the JSON, which leaves the merchant as it is. The
    // other two ids are passed on unchanged, so a null there still reaches the server.
    const body = { status, merchantId: merchantId ?? undefined, terminalId, financialAccountId };
    return this.put(address, body, nothing);
  }

  updatePaymentCollectorConfiguration(userId: Id, businessId: Id, paymentCollectorId: Id, configurations: unknown) {
    const values = { userId, businessId, paymentCollectorId };
    return this.put(atOwner(url.PAYMENTS_BUSINESS_COLLECTOR_CONFIGURATIONS, values), { configurations }, nothing);
  }

  // The account at the card processor -----------------------------------------------------------------------------------

  createAccountForStripe(userId: Id, businessId: Id) {
    // `me` takes the place of the user only when the id is null or undefined; an id of 0 would go
    // through as it is.
    const address = atOwner(url.PAYMENTS_STRIPE_BUSINESS_ACCOUNT, { userId: userId ?? 'me', businessId });
    return this.post(address, {}, nothing);
  }

  /** What the processor still wants to know, of the person and of her businesses. */
  retrievePaymentRequeriments(userId: Id) {
    const address = at(url.PAYMENT_REQUERIMENT_RETRIEVE, { userId });
    return this.get(address, list(PaymentRequeriment, 'paymentRequeriments'));
  }

  submitPaymentRequeriments(userId: Id, requerimentId: Id, value: string | number | null) {
    // Answers one requirement per call; a null `value` is put into the body like any other.
    return this.put(at(url.PAYMENT_REQUERIMENT_SUBMIT, { userId, requerimentId }), { value }, nothing);
  }
}
