import { Model } from '../Model';

/** The numbering of one kind of document. */
abstract class Sequence extends Model {
  id: number | null = null;
  /** The number that the next document takes. */
  sequence: number | null = 1;
  prefix: string | null = null;
  suffix: string | null = null;
  separator: string | null = null;
  /** Digits to fill with zeros; 0 leaves the number as it is. */
  padLength: number | null = 0;
  /** The next number as the server writes it. */
  preview: string | null = '';

  /** The next number as documents will show it. */
  getNextNumber() {
    const number = String(this.sequence ?? 1).padStart(this.padLength ?? 0, '0');
    return [this.prefix, number, this.suffix].filter(Boolean).join(this.separator ?? '');
  }
}
export class OrderSequence extends Sequence {}
export class InvoiceSequence extends Sequence {}
export class ExpenseSequence extends Sequence {}
export class QuotationSequence extends Sequence {}
