import { roundToTwoDecimals, truncateToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { Json } from '@/models/Model';
import type { Order } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { type OrderTotals, readOrderTotals } from '@/models/orders/OrderTotals';
import { isSnapBill } from './ebt';
import type { TenderEntry } from './tenders';

/** Businesses may ask less from those who pay in cash. */
export type PriceKind = 'card' | 'cash';

/** What is paid: an order, or one bill of it. */
export interface Payable {
  order: Order;
  bill: OrderPaymentBill | null;
  /** With the prices for cash in the plain fields; null while nobody knows them. */
  cashTotals: OrderTotals | null;
}

export const getPriceKind = ({ allowCashDiscount, cashDiscount }: Order): PriceKind =>
  allowCashDiscount && cashDiscount ? 'cash' : 'card';

/** Null while the price for cash is not known: a guess could let an order go for nothing. */
export function getTotal({ order, bill, cashTotals }: Payable, kind: PriceKind, tips = 0): number | null {
  const base = isSnapBill(bill)
    ? (bill?.cashTotal ?? bill?.total)
    : kind === 'cash'
      ? cashTotals?.total
      : (bill ?? order).total;
  if (kind === 'cash' && base == null) return null;
  return truncateToTwoDecimals(toAmount(base) + tips);
}

/** What the server has received, whichever way. */
export const getPaid = ({ order, bill }: Payable) => toAmount((bill ?? order).paid);

/** What is left to pay, with the tenders of this screen taken in; below zero it is the change. */
export function getPending(payable: Payable, kind: PriceKind, tips: number, entered: readonly TenderEntry[]) {
  const total = getTotal(payable, kind, tips);
  // Whole hundredths all of them: cutting would lose one wherever their difference lies a trace below.
  return total === null ? null : roundToTwoDecimals(total - getPaid(payable) - sumOf(entered, one => one.value));
}

/** The cash totals that came with the order or bill itself; null if the server has to be asked for them. */
export function cashDiscountTotalsFromEmbedded(record: Json | null | undefined): OrderTotals | null {
  if (!record) return null;
  const totals = readOrderTotals(record);
  const isUsable =
    totals.total === 0 ||
    [totals.total, totals.totalCard, totals.cashTotal].every(amount => amount !== null && amount > 0);
  if (!isUsable) return null;
  return {
    ...totals,
    subtotal: totals.subtotalCash,
    discount: totals.discountCash,
    tax: totals.taxCash,
    total: totals.cashTotal ?? totals.total,
  };
}
