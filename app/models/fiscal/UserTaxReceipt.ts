import { Model } from '../Model';
import type { TaxReceiptType } from './values';

/** Under which name and number a consumer receives tax receipts. */
export class UserTaxReceipt extends Model {
  id: number | null = null;
  userId: number | null = null;
  fullName: string | null = null;
  taxReceiptType: TaxReceiptType | null = null;
  taxId: string | null = null;
  type: string | null = null;
  createdAt: string | null = null;
}
