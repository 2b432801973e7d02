import { Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';

/** In the order in which they are offered. */
export const MovementKind = { EXPENSE: 'expense', INCOME: 'income', TRANSFER: 'transfer' } as const;
export type MovementKind = OneOf<typeof MovementKind>;

/** Money that came to an account or left it. A transfer is one at each of two accounts. */
export class FinancialMovement extends Model {
  static override dates = ['transactionDate', 'createdAt'];

  id: number | null = null;
  financialAccountId: number | null = null;
  transactionDate: Date | null = null;
  status: string | null = 'posted';
  /** "credit" came in. */
  direction: string | null = 'debit';
  type: string | null = MovementKind.EXPENSE;
  description: string | null = null;
  amount: number | null = null;
  currency: Currency | null = null;
  counterAccountId: number | null = null;
  counterAccountName: string | null = null;
  /** What has written it: a payment of an expense, or a payout. */
  expenseId: number | null = null;
  payoutId: number | null = null;
  createdAt: Date | null = null;

  isIncoming() {
    return this.direction === 'credit';
  }

  getKind(): MovementKind {
    if (this.type === MovementKind.TRANSFER || this.undeclared('category') === 'transfers')
      return MovementKind.TRANSFER;
    return this.isIncoming() ? MovementKind.INCOME : MovementKind.EXPENSE;
  }

  /** It follows from something else, and changes only with that. */
  isBooked() {
    return !!this.expenseId || !!this.payoutId;
  }

  getSerialized() {
    return new FinancialMovementSerialized(JSON.stringify(this));
  }
}
export class FinancialMovementSerialized extends twinOf(() => FinancialMovement) {}
