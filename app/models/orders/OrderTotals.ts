/*
 * Turns the server's answer about the cost of an order into typed figures. `readOrderTotals`
 * converts the top-level amounts to numbers, builds models for the discounts and the cash discount
 * setting, and sends each listed tax through `readTaxDetail`. The totals of services and products
 * are handed on as received, so nothing inside them is converted. An amount that was not sent
 * stays null, which keeps it distinct from a real zero; only `snapTotal` falls back to 0.
 */
import { toAmount } from '../amounts';
import type { Json } from '../Model';
import { CashDiscountSetting } from '../prices/CashDiscountSetting';
import { OrderDiscount } from './OrderDiscount';

export interface TaxDetail {
  id: number | null;
  name: string;
  /** A fraction: 0.18 is 18 %. */
  rate: number;
  fixed: number | null;
  amount: number;
  doECF: unknown;
  category: string | null;
}

export interface ServiceTotals {
  id: number | null;
  reference: string | null;
  totals: { subtotal: number; tax: number; discount: number; tip: number; total: number };
  serviceItems?: { itemId: number | null; price: number | null }[] | null;
}

/** What one unit of a line costs, its modifiers included. */
export interface ProductTotals {
  orderReference: string | null;
  price: number | null;
}

/** What the server makes of an order, or of one bill of a split order, at card and at cash prices. */
export interface OrderTotals {
  subtotal: number | null;
  subtotalCash: number | null;
  discount: number | null;
  discountCash: number | null;
  tip: number | null;
  platformFee: number | null;
  collectionFee: number | null;
  tax: number | null;
  taxCash: number | null;
  total: number | null;
  cashTotal: number | null;
  /**
   * The card figures have no fallback: they stay null when the answer lacks them, whereas
   * `subtotalCash` falls back to `subtotal`.
   */
  subtotalCard: number | null;
  discountCard: number | null;
  taxCard: number | null;
  totalCard: number | null;
  servicesTotals: ServiceTotals[] | null;
  productsTotals?: ProductTotals[] | null; // assumed
  /**
   * Empty rather than null when the answer has no discounts, so it can be looped over without a
   * check.
   */
  relatedDiscounts: OrderDiscount[];
  cashDiscount: boolean | null;
  taxDetails: TaxDetail[] | null;
  cashDiscountSettingDetails: CashDiscountSetting | null;
  skippedTotal: number | null;
  /** What food benefits can pay. */
  snapTotal: number;
}

/**
 * The id and the fixed amount are tested for null first, because `Number(null)` would turn a
 * missing value into 0. The loose comparison covers undefined as well.
 */
const readTaxDetail = (detail: Json): TaxDetail => ({
  id: detail.id == null ? null : Number(detail.id),
  name: detail.name ?? '',
  rate: toAmount(detail.rate),
  fixed: detail.fixed == null ? null : Number(detail.fixed),
  amount: toAmount(detail.amount),
  doECF: detail.doECF ?? null,
  category: detail.category ?? null,
});

/** Without cash figures of its own, an order costs the same in cash. */
export const readOrderTotals = (answer: Json): OrderTotals => {
  // Takes the first name that has a value, so later names are fallbacks. With a `subtotal` of '10'
  // and no `subtotalCash`, the cash subtotal reads 10; a `subtotalCash` of 0 is a value and is
  // kept.
  const amount = (...names: string[]) => {
    const name = names.find(candidate => answer[candidate] != null);
    return name ? Number(answer[name]) : null;
  };
  return {
    subtotal: amount('subtotal'),
    subtotalCash: amount('subtotalCash', 'subtotal'),
    discount: amount('discount'),
    discountCash: amount('discountCash', 'discount'),
    tip: amount('tip'),
    platformFee: amount('platformFee'),
    collectionFee: amount('collectionFee'),
    tax: amount('tax'),
    taxCash: amount('taxCash', 'tax'),
    total: amount('total'),
    cashTotal: amount('cashTotal'),
    subtotalCard: amount('subtotalCard'),
    discountCard: amount('discountCard'),
    taxCard: amount('taxCard'),
    totalCard: amount('totalCard'),
    servicesTotals: answer.servicesTotals ?? null,
    productsTotals: answer.productsTotals ?? null,
    relatedDiscounts: (answer.relatedDiscounts ?? []).map((entry: Json) => new OrderDiscount().deserialize(entry)),
    cashDiscount: answer.cashDiscount ?? null,
    taxDetails: Array.isArray(answer.taxDetails) ? answer.taxDetails.map(readTaxDetail) : (answer.taxDetails ?? null),
    cashDiscountSettingDetails: answer.cashDiscountSettingDetails
      ? new CashDiscountSetting().deserialize(answer.cashDiscountSettingDetails)
      : null,
    skippedTotal: amount('skippedTotal'),
    snapTotal: amount('snapTotal') ?? 0,
  };
};
