import { roundToTwoDecimals, truncateToTwoDecimals } from '@/foundation/format/money';
import { addUp, toAmount, toFiniteNumber } from '../amounts';
import { type Json, Model } from '../Model';
import type { Currency } from '../places/Currency';

/** A line that bills one thing. */
export class DocumentLine extends Model {
  id: number | null = null;
  /** Names it among the lines of its document, for discounts that are for it alone. */
  lineKey: string | null = null;
  itemId: number | null = null;
  itemCategoryId: number | null = null;
  title: string | null = null;
  description: string | null = null;
  quantity: number | null = null;
  /** For one unit. */
  amount: number | null = null;
  /** Each with what it comes to on this line, once the server has said so. */
  taxDetails: Json[] | null = [];
  /** A fraction: 0.18 is 18 %. */
  taxRate: number | null = 0;
  taxIncluded: boolean | null = false;
  /** Asks for a product of the catalog that is made of it. */
  addToInventory: boolean | null = null;
  trackInventory: boolean | null = null;
  /** Without taxes; less the discount, it is what they are charged on. */
  subtotal: number | null = null;
  discount: number | null = null;
  total: number | null = null;

  protected override normalize() {
    this.amount = toFiniteNumber(this.amount);
    this.taxRate = toFiniteNumber(this.taxRate);
    this.quantity = toFiniteNumber(this.quantity);
  }
}

/** What each tax comes to on all lines, and on what it is charged. */
export const taxesOfLines = (lines: readonly Partial<DocumentLine>[]): Json[] =>
  addUp(
    lines.flatMap(({ taxDetails, subtotal, discount }) =>
      (taxDetails ?? []).map(tax => ({
        ...tax,
        amount: toAmount(tax.amount),
        baseAmount: toAmount(subtotal) - toAmount(discount),
      })),
    ),
    ({ id, name, rate, fixed }: Json) => [id, name, rate, fixed].join(),
  );

/** What invoices, quotations and expenses have in common. */
export abstract class BusinessDocument<Line extends DocumentLine> extends Model {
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

  getTaxDetails() {
    return taxesOfLines(this.items ?? []);
  }
}

/** A document that money is paid for, at once or in parts. */
export abstract class PayableDocument<Line extends DocumentLine> extends BusinessDocument<Line> {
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
