import type { Currency } from './Currency';
import { Model } from './Model';

export interface BankAccountDetails {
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
  /** The full numbers, as just typed by the owner: kept in memory only. */
  bankAccountDetails: BankAccountDetails | null = null;
}
