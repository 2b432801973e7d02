import { Model } from '../Model';
import type { Currency } from '../places/Currency';

interface BankAccountDetails {
  institutionNumber?: string | null;
  transitNumber?: string | null;
  routingNumber?: string | null;
  accountNumber?: string | null;
}

/** Where a user or business is paid out. */
export class BankAccount extends Model {
  countryId: number | null = null;
  bankId: number | null = null;
  currency: Currency | null = null;
  /** The only part of the account number that is ever shown. */
  last4: string | null = null;
  /** The full numbers, as just typed by the owner: they live in this object alone. */
  bankAccountDetails: BankAccountDetails | null = null;

  /** Records are written into preferences, route parameters and logs: none of them may carry the full numbers. */
  override toJSON() {
    const { bankAccountDetails, ...rest } = super.toJSON();
    return rest;
  }
}
