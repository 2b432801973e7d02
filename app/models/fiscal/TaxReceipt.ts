import { Model } from '../Model';
import type { TaxReceiptType } from './values';

/** The numbers that the Dominican tax office granted for one type of receipt. */
export class TaxReceipt extends Model {
  type: TaxReceiptType | null = null;
  /** The next receipt's number as it is printed. */
  fullSequence: string | null = null;
  sequence: number | string | null = null;
  lastSequence: number | string | null = null;
  expiredAt: string | null = null;
  /** The last one that was given out: no range begins there again. */
  given: number | null = null;
  /** The shop practises, and its receipts are not valid. */
  isPractice: boolean | null = null;
  /** Each sale gets an electronic one. Nobody can say before the shop has a certificate. */
  ecf: boolean | null = null;
}
