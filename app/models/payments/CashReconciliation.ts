import { Model, twinOf } from '../Model';
import { Order } from '../orders/Order';
import type { Currency } from '../places/Currency';
import type { DenominationType } from './Denomination';

type CountedDenomination = {
  denominationId: number;
  type: DenominationType;
  value: number;
  quantity: number;
};

/** A counted cash drawer. */
export class CashReconciliation extends Model {
  static override nested = { cashReconciliationDetails: () => CashReconciliationDetail };
  static override dates = ['reconciliationStartDate', 'reconciliationEndDate', 'createdAt'];
  id: number | null = null;
  /** Who counted. */
  userId: number | null = null; // assumed
  userName: string | null = null; // assumed
  /** Whose money was counted: everybody's, or one person's. */
  allBusiness: boolean | null = null; // assumed
  focusProfessionalId: number | null = null; // assumed
  currency: Currency | null = null;
  reconciliationStartDate: Date | null = null;
  reconciliationEndDate: Date | null = null;
  /** Cash as it was taken; of every other way, and in all, what was earned in the end. */
  salesCashAmount: number | null = null;
  salesCardAmount: number | null = null;
  salesTransferAmount: number | null = null;
  salesCheckAmount: number | null = null;
  salesCreditAmount: number | null = null; // assumed
  salesTotal: number | null = null;
  /** The float at the start, then what came in and went out of the drawer. */
  cashierInitialAmount: number | null = null;
  cashierCashTotal: number | null = null;
  cashierExpenses: number | null = null;
  cashierRefunds: number | null = null;
  cashierExpectedTotal: number | null = null;
  /** Only what was found in the drawer: no entry has the quantity 0. */
  cashierReviewedDetails: CountedDenomination[] | null = null;
  cashierReviewedTotal: number | null = null;
  /** Counted less expected. */
  cashierDifference: number | null = null;
  cashReconciliationDetails: CashReconciliationDetail[] | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new CashReconciliationSerialized(JSON.stringify(this));
  }
}
export class CashReconciliationSerialized extends twinOf(() => CashReconciliation) {}

/** One order of the counted period. */
export class CashReconciliationDetail extends Model {
  static override nested = { order: () => Order };
  id: number | null = null;
  cashReconciliationId: number | null = null;
  orderId: number | null = null;
  createdAt: string | null = null;
  order: Order | null = null;
}
