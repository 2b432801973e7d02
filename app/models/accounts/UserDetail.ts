/*
 * Carries the address, phone number, language and receipt logo that belong to a `User`, with the
 * accepted texts for languages and tax documents. `User.getAddress` falls back on the address here
 * when the brand has none.
 */
import { Model, type OneOf } from '../Model';
import { Address } from '../places/Address';
import { PhoneNumber } from '../places/PhoneNumber';

export const UserLanguage = {
  ENGLISH: 'en',
  SPANISH: 'es',
  CATALAN: 'ca',
  CHINESE: 'zh',
} as const;
export type UserLanguage = OneOf<typeof UserLanguage>;

export const UserTaxIdType = {
  GOVERNMENT_ID: 'government-id', // assumed
  DRIVER_LICENSE: 'driver-license', // assumed
  PASSPORT: 'passport', // assumed
} as const;
export type UserTaxIdType = OneOf<typeof UserTaxIdType>;

export class UserDetail extends Model {
  /**
   * Only these two become models; the other fields keep the plain values that arrive.
   */
  static override nested = { address: () => Address, phoneNumber: () => PhoneNumber };

  address: Address | null = null;
  phoneNumber: PhoneNumber | null = null;
  language: UserLanguage | null = null;
  stripeCustomerId: string | null = null;
  /** The logo on the receipts of an independent professional. */
  receiptResourceId: number | null = null;
  receiptResourceUrl: string | null = null;
}
