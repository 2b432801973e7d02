/*
 * Reads a summary of spending on suppliers into numbers and lists of fixed shape. The base class
 * fills all fields first, and deserialize then rebuilds each list through one of two small
 * readers, so that a missing amount in an entry ends up as 0.
 */
import { toAmount } from '../amounts';
import type { Json } from '../Model';
import { Summary } from '../Summary';
import type { ExpenseType } from './values';

interface Spending {
  total: number;
  count: number;
}
interface SupplierFigures {
  supplierId: number;
  name: string | null;
  totalSpent: number;
  totalOwed: number;
  expenseCount: number;
}

const readSpending = ({ total, count }: Json): Spending => ({ total: toAmount(total), count: toAmount(count) });
/**
 * Builds a new object from the named keys, so anything else in the entry is dropped. A missing
 * name becomes null.
 */
const readSupplier = (entry: Json): SupplierFigures => ({
  supplierId: Number(entry.supplierId),
  name: entry.name ?? null,
  totalSpent: toAmount(entry.totalSpent),
  totalOwed: toAmount(entry.totalOwed),
  expenseCount: toAmount(entry.expenseCount),
});

/** What suppliers were paid, and what they still get. */
export class SupplierInsights extends Summary {
  supplierCount = 0;
  totalSpent = 0;
  totalOwed = 0;
  owedThisMonth = 0;
  spentThisMonth = 0;
  spendByType: (Spending & { type: ExpenseType | null })[] = [];
  monthlySpend: (Spending & { period: string | null })[] = [];
  topSuppliers: SupplierFigures[] = [];
  /** Owed for too long. */
  atRiskSuppliers: SupplierFigures[] = [];

  override deserialize(source?: object | null) {
    // Needed before the maps: a list that was sent as null is an empty array after it.
    super.deserialize(source);
    this.spendByType = this.spendByType.map(entry => ({ type: entry.type, ...readSpending(entry) }));
    this.monthlySpend = this.monthlySpend.map(entry => ({ period: entry.period, ...readSpending(entry) }));
    this.topSuppliers = this.topSuppliers.map(readSupplier);
    this.atRiskSuppliers = this.atRiskSuppliers.map(readSupplier);
    return this;
  }
}
