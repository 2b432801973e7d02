import type { Json } from '../Model';
import { Summary } from '../Summary';

/** The totals of a tender report. */
export class TransactionTenderSummary extends Summary {
  voidCount = 0;
  voidTotal = 0;
  refundCount = 0;
  refundTotal = 0;
  salesCount = 0;
  /** Before tax and tips. */
  subtotal = 0;
  tax = 0;
  tip = 0;
  grandTotal = 0;

  override deserialize(source?: object | null) {
    return super.deserialize((source as Json | null | undefined)?.summary || source);
  }
}
