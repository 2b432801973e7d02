/*
 * Holds the bill of one payer as a record that can travel as text. Reading fills the declared
 * fields, but only the cash discount setting becomes a record; the lines and discounts stay plain
 * objects.
 */
import { CashDiscountSetting } from './CashDiscountSetting';
import type { ValueOf } from './Enumeration';
import { Model, twinOf } from './Model';
import type { EbtAccountType } from './Transaction';

/**
 * Spelled 'cancelled' here but 'canceled' in the tables of `Order` and `Service`, so statuses must
 * not be compared across them.
 */
export const OrderPaymentBillStatus = { PENDING: 'pending', PAID: 'paid', CANCELLED: 'cancelled' } as const;
export type OrderPaymentBillStatus = ValueOf<typeof OrderPaymentBillStatus>;

/** One payer's bill of an order whose payment is split. Amounts may arrive as texts. */
export class OrderPaymentBill extends Model {
  static override nested = { cashDiscountSettingDetails: () => CashDiscountSetting };
  id: number | null = null;
  orderId: number | null = null;
  products: Record<string, unknown>[] | null = null;
  services: Record<string, unknown>[] | null = null;
  status: OrderPaymentBillStatus | null = null;
  /**
   * Copied without conversion, like the other amounts. A text '12.50' stays one, and `'12.50' + 1`
   * gives '12.501', so convert before adding.
   */
  subtotal: number | null = null;
  tax: number | null = null;
  discount: number | null = null;
  tip: number | null = null;
  collectionFee: number | null = null;
  platformFee: number | null = null;
  total: number | null = null;
  paid: number | null = null;
  skippedTotal: number | null = null;
  cashDiscountTotal: number | null = null;
  taxDetails: Record<string, unknown>[] | null = null;
  cashTotal: number | null = null;
  cashDiscountSettingDetails: CashDiscountSetting | null = null;
  relatedDiscounts: Record<string, unknown>[] | null = null;
  calculations: Record<string, unknown>[] | null = null;
  /** The EBT account that must pay this bill; null: any tender. */
  ebtAccountType: EbtAccountType | null = null;

  getSerialized() {
    // Named before its class is declared, which works because the method runs only after the
    // module has loaded.
    return new OrderPaymentBillSerialized(JSON.stringify(this));
  }
}
export class OrderPaymentBillSerialized extends twinOf(() => OrderPaymentBill) {}
