/*
 * Describes the files kept with orders, invoices and expenses. A shared base holds the fields they
 * have in common, and each subclass adds the id of its owner and narrows `type` to its own set of
 * values.
 */
import { Model, type OneOf } from '../Model';

export const OrderAttachmentType = { PAYMENT_RECEIPT: 'payment-receipt' } as const;
export type OrderAttachmentType = OneOf<typeof OrderAttachmentType>;

export const InvoiceAttachmentType = {
  PAYMENT_RECEIPT: 'payment-receipt',
  /** The photo or PDF that the invoice was made from. */
  SOURCE: 'source',
} as const;
export type InvoiceAttachmentType = OneOf<typeof InvoiceAttachmentType>;

export const ExpenseAttachmentType = { RECEIPT: 'receipt' } as const;
export type ExpenseAttachmentType = OneOf<typeof ExpenseAttachmentType>;

/** A file that the server keeps with a document. */
abstract class Attachment<Type> extends Model {
  id: number | null = null;
  resourceId: number | null = null;
  type: Type | null = null;
  resourceUrl: string | null = null;
  /**
   * Kept as text: no `dates` list here names it, whereas OrderDiscount lists its own `createdAt`
   * as a date.
   */
  createdAt: string | null = null;
}
export class OrderAttachment extends Attachment<OrderAttachmentType> {
  orderId: number | null = null;
}
export class InvoiceAttachment extends Attachment<InvoiceAttachmentType> {
  invoiceId: number | null = null;
}
export class ExpenseAttachment extends Attachment<ExpenseAttachmentType> {
  expenseId: number | null = null;
}
