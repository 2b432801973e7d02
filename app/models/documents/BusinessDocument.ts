import { roundToTwoDecimals, truncateToTwoDecimals } from '@/foundation/format/money';
import { type Json, Model } from '../Model';
import type { Currency } from '../places/Currency';

/** A line that bills one thing. */
export interface DocumentLine {
  id?: number | null;
  itemId?: number | null;
  itemCategoryId?: number | null;
  title?: string | null;
  description?: string | null;
  quantity?: number | null;
  /** For one unit. */
  amount?: number | null;
  taxDetails?: Json[] | null;
  taxRate?: number | null;
  taxIncluded?: boolean | null;
}

/** What invoices, quotations and expenses have in common. */
export abstract class BusinessDocument<Line> extends Model {
  static override dates = ['createdAt', 'updatedAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** Its number among its kind. */
  sequence: string | null = null;
  items: Line[] | null = null;
  currency: Currency | null = null;
  subtotal: number | null = null;
  tax: number | null = null;
  total: number | null = null;
  notes: string | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  getItemsCount() {
    return this.items?.length ?? 0;
  }
}

/** A document that money is paid for, at once or in parts. */
export abstract class PayableDocument<Line> extends BusinessDocument<Line> {
  static override wholeDays = ['dueDate'];
  revenueCenterId: number | null = null;
  /** So far. */
  paid: number | null = null;
  dueDate: Date | null = null;
  /** In the news that it is gone. */
  deleted: boolean | null = null;

  getRemainingAmount() {
    const left = truncateToTwoDecimals(this.total) - truncateToTwoDecimals(this.paid);
    return Math.max(roundToTwoDecimals(left), 0);
  }
}
