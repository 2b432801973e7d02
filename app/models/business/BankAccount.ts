import { Model } from '../Model';
import type { Currency } from '../places/Currency';

/** Where a user or business is paid out. The numbers are typed, sent and forgotten: no device keeps them. */
export class BankAccount extends Model {
  countryId: number | null = null;
  bankId: number | null = null;
  currency: Currency | null = null;
  /** The only part of the account number that is ever shown. */
  last4: string | null = null;

  /** Should a server send whole numbers, none of them gets into preferences, route parameters or logs. */
  override toJSON() {
    const { bankAccountDetails, ...rest } = super.toJSON();
    return rest;
  }
}
