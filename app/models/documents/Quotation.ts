import { toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { Discount, DiscountType } from '../prices/Discount';
import { BusinessDocument } from './BusinessDocument';
import { InvoiceItem } from './Invoice';
import { QuotationStatus } from './values';

/** Prices offered to a customer for a while. */
export class Quotation extends BusinessDocument<InvoiceItem> {
  static override nested = {
    requestCustomer: () => Customer,
    items: () => InvoiceItem,
    discounts: () => Discount,
  };
  static override wholeDays = ['validUntil'];
  quotationStatus: QuotationStatus | null = null;
  requestCustomerId: number | null = null;
  requestCustomer: Customer | null = null;
  discounts: Discount[] | null = null;
  /** Of older ones, which have one discount at most. A fraction: 0.15 is 15 %. */
  discountRate: number | null = null;
  discountValue: number | null = null;
  /** What the discount of the whole quotation takes off. */
  discountAmount: number | null = null;
  /** The last day. */
  validUntil: Date | null = null;
  expired: boolean | null = null;
  /** What it was converted into. */
  orderId: number | null = null;
  invoiceId: number | null = null;

  protected override normalize() {
    const [rate, value] = [toAmount(this.discountRate), toAmount(this.discountValue)];
    if (this.discounts?.length || !(rate > 0 || value > 0)) return;
    this.discounts = [new Discount().copyWith({ type: DiscountType.MANUAL, general: true, rate, value })];
  }

  canEdit() {
    return this.quotationStatus === QuotationStatus.DRAFT || this.quotationStatus === QuotationStatus.OPEN;
  }

  /** Prices that are no longer offered get a new last day first. */
  canConvert() {
    return this.quotationStatus === QuotationStatus.OPEN && this.expired !== true;
  }
}
