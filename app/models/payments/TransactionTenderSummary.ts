import { sumOf } from '../amounts';
import type { Json } from '../Model';
import { Summary } from '../Summary';

/** The totals of a tender report. */
export class TransactionTenderSummary extends Summary {
  voidCount = 0;
  voidTotal = 0;
  refundCount = 0;
  refundTotal = 0;
  salesCount = 0;
  /** Before tax and tips; like these, less what went back. */
  subtotal = 0;
  tax = 0;
  tip = 0;
  /** What was earned. */
  grandTotal = 0;
  /** What these payments were for and had been earned already. */
  earnedBefore = 0; // assumed

  /** Everything that came in, whatever went back later. */
  getSalesTotal() {
    return sumOf([this.grandTotal, this.earnedBefore, this.voidTotal, this.refundTotal], amount => amount);
  }

  override deserialize(source?: object | null) {
    return super.deserialize((source as Json | null | undefined)?.summary || source);
  }
}
