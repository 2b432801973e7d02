import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { isDue, sumOf } from '@/models/amounts';
import type { Figures } from '@/models/orders/saleTotals';
import { shareOut } from '@/models/orders/shareOut';

/** What is asked for, at one of the two prices. */
export type Amounts = Omit<Figures, 'lines' | 'taxRests'>;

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
  /** Of the tip that was promised with it, what later payments still have to bring. */
  tipsToCome?: number;
  /** What has gone back of it. */
  refunded?: number;
}

export interface Settlement extends Amounts {
  /** The part of the discount that came with paying in cash. */
  cashDiscountTotal: number;
  surcharge: number;
  /** What counts towards the total. */
  paid: number;
  /** What the customer has to get back: more was taken than it costs by now. */
  overpaid: number;
  /** The total when the rest is paid in cash. */
  cashTotal: number;
}

/** What each tax comes to when all of them together are this much. */
export function addingUpTo(tax: number, details: Amounts['taxDetails']): Amounts['taxDetails'] {
  const shares = shareOut(
    tax,
    details.map(({ amount }) => amount),
  );
  return details.map((detail, at) => ({ ...detail, amount: shares[at] }));
}

/**
 * What an order comes to with the payments it has: each part paid in cash costs the price for cash. What is asked of
 * whoever pays the rest in cash settles it to the cent.
 */
export function settle({ card, cash }: Priced, payments: readonly Payment[]): Settlement {
  const goods = (ofCash: boolean) =>
    sumOf(payments, ({ cashDiscount, amount, tips: tip, surcharge: fee }) =>
      cashDiscount === ofCash ? amount - tip - fee : 0,
    );
  const [byCard, inCash] = [Math.min(card.total, goods(false)), Math.min(cash.total, goods(true))];
  // All that would be paid in one way, after what was paid in the other. Whichever was paid in full settles it.
  const allInCash = card.total > 0 ? round(((card.total - byCard) * cash.total) / card.total) : 0;
  const allByCard = cash.total > 0 ? round(((cash.total - inCash) * card.total) / cash.total) : 0;
  const settled = [
    ...(inCash >= allInCash ? [byCard + allInCash] : []),
    ...(byCard >= allByCard ? [inCash + allByCard] : []),
  ];
  const restInCash = settled.length ? 0 : round(allInCash - inCash);
  const due = round(settled.length ? Math.max(...settled) : inCash + allByCard);
  const part = card.total > cash.total ? (card.total - due) / (card.total - cash.total) : 0;
  const between = (field: 'tax' | 'tip') => round(card[field] - (card[field] - cash[field]) * part);
  const [tax, fee] = [between('tax'), between('tip')];
  const toCome = sumOf(payments, payment => payment.tipsToCome);
  const taken = sumOf(payments, payment => payment.amount);
  // Tips and surcharges go back with what they were paid for.
  const forGoods = goods(false) + goods(true);
  const stays = isDue(forGoods - due) && settled.length ? due / forGoods : 1;
  const tips = round(toCome + sumOf(payments, payment => payment.tips) * stays);
  const surcharge = round(sumOf(payments, payment => payment.surcharge) * stays);
  const cashDiscountTotal = round(card.subtotal - card.discount + tax + fee - due);
  const total = round(due + tips + surcharge);
  const excess = stays < 1 ? round(taken - total + toCome) : 0;
  const paid = round(taken - excess);
  return {
    subtotal: card.subtotal,
    discount: round(card.discount + cashDiscountTotal),
    tax,
    tip: round(fee + tips),
    total,
    taxDetails: addingUpTo(tax, card.taxDetails),
    cashDiscountTotal,
    surcharge,
    paid,
    overpaid: Math.max(0, round(excess - sumOf(payments, payment => payment.refunded))),
    cashTotal: round(paid + restInCash + toCome),
  };
}

type TaxDetail = Amounts['taxDetails'][number];
export const isSameTax = (one: TaxDetail, other: TaxDetail) =>
  one.id === other.id && one.name === other.name && one.rate === other.rate && one.fixed === other.fixed;

/** The bills of a split order make up the order. */
export function sumSettlements(bills: readonly Settlement[]): Settlement {
  const sum = (field: Exclude<keyof Settlement, 'taxDetails'>) => sumOf(bills, bill => bill[field]);
  const details = bills.flatMap(bill => bill.taxDetails);
  const taxes = details.filter((detail, at) => details.findIndex(one => isSameTax(one, detail)) === at);
  return {
    subtotal: sum('subtotal'),
    discount: sum('discount'),
    tax: sum('tax'),
    tip: sum('tip'),
    total: sum('total'),
    cashDiscountTotal: sum('cashDiscountTotal'),
    surcharge: sum('surcharge'),
    paid: sum('paid'),
    overpaid: sum('overpaid'),
    cashTotal: sum('cashTotal'),
    taxDetails: taxes.map(tax => ({
      ...tax,
      amount: sumOf(
        details.filter(detail => isSameTax(detail, tax)),
        detail => detail.amount,
      ),
    })),
  };
}
