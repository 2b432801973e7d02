import { Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';

/** In the order in which they are offered. */
export const FinancialAccountType = {
  CHECKING: 'checking',
  SAVINGS: 'savings',
  CREDIT_CARD: 'credit_card',
  OTHER: 'other',
} as const;
export type FinancialAccountType = OneOf<typeof FinancialAccountType>;

export const FinancialAccountUse = { BUSINESS: 'business', PERSONAL: 'personal' } as const;
export type FinancialAccountUse = OneOf<typeof FinancialAccountUse>;

/** Where somebody keeps money, or owes it: in one currency, from the day on which its balance was known. */
export class FinancialAccount extends Model {
  static override wholeDays = ['openingDate'];

  id: number | null = null;
  name: string | null = null;
  type: FinancialAccountType | null = FinancialAccountType.CHECKING;
  use: FinancialAccountUse | null = FinancialAccountUse.BUSINESS;
  currency: Currency | null = null;
  /** Of a credit card, what is owed on it. */
  openingBalance: number | null = 0;
  openingDate: Date | null = null;
  creditLimit: number | null = null;
  status: string | null = 'active';
  /** What has been booked until now; below zero what is owed. */
  balance: number | null = null;

  isCard() {
    return this.type === FinancialAccountType.CREDIT_CARD;
  }
  isClosed() {
    return this.status === 'closed';
  }

  getSerialized() {
    return new FinancialAccountSerialized(JSON.stringify(this));
  }
}
export class FinancialAccountSerialized extends twinOf(() => FinancialAccount) {}
