/*
 * Works out a document by handing its lines to totalOrder as if they were a sale, then splits each
 * tax back onto the lines that bear it. The tax terms of a line come from the line itself or,
 * where it bills an order, from what that order was charged. The arrays terms, lines and charged
 * follow the order of items and are matched by position, so none of them may be filtered or sorted
 * alone. Records are read here but not changed.
 */
import { sumOf, toAmount } from '@/models/amounts';
import { readDiscount } from '@/models/orders/saleTerms';
import { type SaleLine, type SaleTax, totalOrder } from '@/models/orders/saleTotals';
import { shareOut } from '@/models/orders/shareOut';
import { missing } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

/** What a document comes to, line by line. */
export interface DocumentTotals {
  /** With their taxes and amounts. */
  items: Fields[];
  subtotal: number;
  discount: number;
  tax: number;
  total: number;
}

/**
 * Negative rates and fixed charges count as zero. The id, rate and fixed set here are what
 * totalDocument later finds a tax by.
 */
const asTax = ({ id = null, name, rate, fixed }: Fields): SaleTax => ({
  id,
  name: name ?? '',
  rate: Math.max(0, toAmount(rate)),
  fixed: Math.max(0, toAmount(fixed)),
  category: 'tax',
  generateTips: false,
});

/** The taxes that an order was charged, as what they were of its price: billed again, they come to the same. */
function taxesOfOrder({ total, tax, taxDetails }: Row): { named: Fields[]; taxes: SaleTax[] } {
  const named = ((taxDetails ?? []) as Fields[]).filter(({ amount }) => toAmount(amount) > 0);
  // The rate is taken from the price before tax: with a total of 110 and a tax of 10 the net is
  // 100, and a tax of 8 within it becomes 0.08. A net of zero gives a rate of 0 instead of a
  // division by zero.
  const net = sumOf([total, -toAmount(tax)], amount => amount);
  return { named, taxes: named.map(one => asTax({ ...one, rate: net > 0 ? one.amount / net : 0, fixed: 0 })) };
}

function termsOf(records: Records, owner: OwnerPath, item: Fields) {
  if (!item.orderId) {
    // Listed taxes go before the plain taxRate, which becomes a single tax without a name. Those
    // with neither rate nor fixed charge are dropped, so an untaxed line has none.
    const typed = item.taxDetails?.length ? item.taxDetails : [{ rate: item.taxRate }];
    const named = (typed as Fields[]).filter(({ rate, fixed }) => toAmount(rate) || toAmount(fixed));
    return { named, taxes: named.map(asTax), taxIncluded: item.taxIncluded === true };
  }
  const order = records.getOwn(owner, 'orders', item.orderId);
  if (!order) throw missing();
  // The taxes are part of the price that is billed: an amount of 110 at a rate of 0.1 holds the
  // same 10 again, where adding them on top would charge them twice.
  return { ...taxesOfOrder(order), taxIncluded: true };
}

/** The same calculation as for orders, for the preview of a document and for what is saved. */
export function totalDocument(
  records: Records,
  owner: OwnerPath,
  items: readonly Fields[],
  discounts: readonly Fields[] = [],
): DocumentTotals {
  const terms = items.map(item => termsOf(records, owner, item));
  const lines = items.map(
    (item, at): SaleLine => ({
      key: item.lineKey,
      itemId: item.itemId ?? null,
      itemCategoryId: item.itemCategoryId ?? null,
      price: toAmount(item.amount),
      quantity: toAmount(item.quantity),
      modifiers: [],
      taxes: terms[at].taxes,
      taxIncluded: terms[at].taxIncluded,
      taxable: true,
      snapEligible: false,
    }),
  );
  const sale = {
    lines,
    discounts: discounts.map(readDiscount),
    orderTaxes: [],
    taxIncluded: false,
    cashDiscount: null,
  };
  const { card } = totalOrder(sale);
  // Each tax is charged once, on the whole document; its lines say what they have of it.
  const charged = items.map((): Fields[] => []);
  for (const { id, rate, fixed, amount } of card.taxDetails) {
    // Gives -1 where a line does not bear the tax. Taxes without a record share the id null, so
    // rate and fixed must match too. The position also fits named, which runs in step with taxes.
    const placeOf = (at: number) =>
      terms[at].taxes.findIndex(tax => tax.id === id && tax.rate === rate && tax.fixed === fixed);
    // Each line weighs what the tax would be on it alone. Lines of 30 and 10 at a rate of 0.1
    // weigh 3 and 1, so a tax of 4 is split into 3 and 1.
    const weights = card.lines.map(({ subtotal, discount }, at) =>
      placeOf(at) < 0 ? 0 : (subtotal - discount) * rate + fixed * lines[at].quantity,
    );
    // A line that bears the tax gets its entry even when its share is 0; the others are passed
    // over.
    shareOut(amount, weights).forEach((share, at) => {
      if (placeOf(at) >= 0) charged[at].push({ ...terms[at].named[placeOf(at)], amount: share });
    });
  }
  const { subtotal, discount, tax, total } = card;
  return {
    items: items.map((item, at) => ({
      ...item,
      taxIncluded: terms[at].taxIncluded,
      taxRate: sumOf(terms[at].named, ({ rate }) => rate),
      taxDetails: charged[at],
      subtotal: card.lines[at].subtotal,
      discount: card.lines[at].discount,
      total: card.lines[at].total,
    })),
    ...{ subtotal, discount, tax, total },
  };
}
