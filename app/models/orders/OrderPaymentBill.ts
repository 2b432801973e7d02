import { type Json, Model, type OneOf, twinOf } from '../Model';
import { EbtAccountType } from '../payments/TransactionTender';
import { CashDiscountSetting } from '../prices/CashDiscountSetting';

export const OrderPaymentBillStatus = { PENDING: 'pending', PAID: 'paid', CANCELLED: 'cancelled' } as const;
export type OrderPaymentBillStatus = OneOf<typeof OrderPaymentBillStatus>;

/** One payer's bill of an order whose payment is split. Amounts may arrive as texts. */
export class OrderPaymentBill extends Model {
  static override nested = { cashDiscountSettingDetails: () => CashDiscountSetting };
  id: number | null = null;
  orderId: number | null = null;
  products: Json[] | null = null;
  services: Json[] | null = null;
  status: OrderPaymentBillStatus | null = null;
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
  taxDetails: Json[] | null = null;
  cashTotal: number | null = null;
  cashDiscountSettingDetails: CashDiscountSetting | null = null;
  relatedDiscounts: Json[] | null = null;
  calculations: Json[] | null = null;
  /** The EBT account that must pay this bill; null: any tender. */
  ebtAccountType: EbtAccountType | null = null;

  /** Written in any letter case; whatever names no account lets every tender pay. */
  protected override normalize() {
    const account = String(this.ebtAccountType ?? '').toLowerCase();
    this.ebtAccountType = Object.values(EbtAccountType).find(known => known === account) ?? null;
  }

  getSerialized() {
    return new OrderPaymentBillSerialized(JSON.stringify(this));
  }
}
export class OrderPaymentBillSerialized extends twinOf(() => OrderPaymentBill) {}
