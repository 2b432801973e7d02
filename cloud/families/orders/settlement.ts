import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import type { Figures } from './orderTotals';
import { shareOut } from './shareOut';

/** What is asked for, at one of the two prices. */
export type Amounts = Omit<Figures, 'lines'>;

/** An order or one bill of it, before anybody has paid. */
export interface Priced {
  card: Amounts;
  cash: Amounts;
}

export interface Payment {
  /** Everything that was taken. */
  amount: number;
  tips: number;
  surcharge: number;
  /** Taken at the price for cash. */
  cashDiscount: boolean;
}

export interface Settlement extends Amounts {
  /** The part of the discount that came with paying in cash. */
  cashDiscountTotal: number;
  surcharge: number;
  paid: number;
  /** The total when the rest is paid in cash. */
  cashTotal: number;
}

const NOTHING_DUE = 0.009;
export const isDue = (amount: number) => amount > NOTHING_DUE;

/** What an order comes to with the payments it has: each part paid in cash costs the price for cash. */
export function settle({ card, cash }: Priced, payments: readonly Payment[]): Settlement {
  const ofCash = sumOf(payments, ({ cashDiscount, amount, tips, surcharge }) =>
    cashDiscount ? amount - tips - surcharge : 0,
  );
  const part = cash.total > 0 ? Math.min(1, ofCash / cash.total) : 0;
  const between = (field: 'tax' | 'tip' | 'total') => round(card[field] - (card[field] - cash[field]) * part);
  const [tax, fee, due] = [between('tax'), between('tip'), between('total')];
  const tips = sumOf(payments, payment => payment.tips);
  const surcharge = sumOf(payments, payment => payment.surcharge);
  const paid = sumOf(payments, payment => payment.amount);
  const cashDiscountTotal = round(card.subtotal - card.discount + tax + fee - due);
  const total = round(due + tips + surcharge);
  const rest = card.total > 0 ? round(((total - paid) * cash.total) / card.total) : 0;
  const shares = shareOut(
    tax,
    card.taxDetails.map(detail => detail.amount),
  );
  return {
    subtotal: card.subtotal,
    discount: round(card.discount + cashDiscountTotal),
    tax,
    tip: round(fee + tips),
    total,
    taxDetails: card.taxDetails.map((detail, at) => ({ ...detail, amount: shares[at] })),
    cashDiscountTotal,
    surcharge,
    paid,
    cashTotal: round(paid + rest),
  };
}

/** The bills of a split order make up the order. */
export function sumSettlements(bills: readonly Settlement[]): Settlement {
  const sum = (field: Exclude<keyof Settlement, 'taxDetails'>) => sumOf(bills, bill => bill[field]);
  const [{ taxDetails }] = bills;
  return {
    subtotal: sum('subtotal'),
    discount: sum('discount'),
    tax: sum('tax'),
    tip: sum('tip'),
    total: sum('total'),
    cashDiscountTotal: sum('cashDiscountTotal'),
    surcharge: sum('surcharge'),
    paid: sum('paid'),
    cashTotal: sum('cashTotal'),
    taxDetails: taxDetails.map((detail, at) => ({
      ...detail,
      amount: sumOf(bills, bill => bill.taxDetails[at]?.amount),
    })),
  };
}
