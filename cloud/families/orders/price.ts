/*
 * Works out what an order costs at card and at cash prices, and puts the results into the shape
 * that screens read. A draft is read into a sale, totalled, and its figures are handed back to the
 * products and visits they came from. Saved orders take the same path as drafts, so both are
 * priced by the same rules. A preview goes on to settle the amounts, against the saved order if
 * there is one.
 */
import { type Figures, type LineFigures, type SaleTotals, sumOfLines, totalOrder } from '@/models/orders/saleTotals';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { servicesOf, settleAt } from './refresh';
import { cashProgramme, type OrderDraft, readSale } from './sale';
import { addingUpTo, type Priced, type Settlement, settle } from './settlement';

type Fields = Record<string, any>;

/**
 * `priced` holds the bare amounts for card and cash, which is what settling takes; `totals` keeps
 * the figures of the single lines as well.
 */
interface PricedOrder {
  priced: Priced;
  totals: SaleTotals;
  products: Fields[];
  services: Fields[];
  relatedDiscounts: Fields[];
  membershipUses: Fields[];
}

/**
 * Drops the line figures and the tax rests, so that they do not travel on into settlements.
 */
const amountsOf = ({ lines, taxRests, ...amounts }: Figures) => amounts;

/** Lines carry the price for cards, the modifiers included, as editors and receipts expect them. */
const priceLine = (line: Fields, { price, modifierPrices }: LineFigures): Fields => ({
  ...line,
  price,
  modifiersDetails: line.modifiersDetails.map((modifier: Fields, at: number) => ({
    ...modifier,
    price: modifierPrices[at],
  })),
});

/** An order with all its prices, whether it is only looked at or about to be saved. */
export function priceOrder(records: Records, owner: OwnerPath, draft: OrderDraft): PricedOrder {
  const { sale, products, services, relatedDiscounts, membershipUses } = readSale(records, owner, draft);
  const totals = totalOrder(sale);
  const { card, cash } = totals;
  let place = 0;
  const pricedProducts = products.map(product => {
    const line = card.lines[place++];
    const { subtotal, discount, tax, tip, total } = line;
    return { ...priceLine(product, line), subtotal, discount, tax, tip, total };
  });
  const pricedServices = services.map(service => {
    // A canceled visit costs nothing and does not move `place`, so the sale must hold no lines for
    // it, or later visits would take the wrong ones.
    if (service.status === 'canceled') return { ...service, subtotal: 0, discount: 0, tax: 0, tip: 0, total: 0 };
    // Takes as many lines as the visit has items; their sums become the amounts of the visit
    // itself.
    const lines = card.lines.slice(place, place + service.serviceItems.length);
    place += lines.length;
    return {
      ...service,
      serviceItems: service.serviceItems.map((line: Fields, at: number) => priceLine(line, lines[at])),
      ...sumOfLines(lines),
    };
  });
  return {
    priced: { card: amountsOf(card), cash: amountsOf(cash) },
    totals,
    products: pricedProducts,
    services: pricedServices,
    relatedDiscounts,
    membershipUses,
  };
}

/** What a saved order comes to, line by line. */
export function totalsOf(records: Records, owner: OwnerPath, order: Row): SaleTotals {
  const services = servicesOf(records, order.id);
  // The saved order is passed both as the draft and as what is saved, so it is priced as a change
  // that alters nothing.
  const draft = { record: { ...order, services }, saved: { order, services }, customerId: null };
  return priceOrder(records, owner, draft).totals;
}

/** What the order gives for paying in cash, if anything. */
export const cashSettingOf = (records: Records, owner: OwnerPath, order: Row | null): Row | null =>
  order?.cashDiscountRefused === true ? null : (cashProgramme(records, owner)?.setting ?? null);

/** The totals of an order or a bill in the form that every screen reads. */
export function totalsRecord(
  { card, cash }: Priced,
  settled: Settlement,
  { snapTotal, setting }: { snapTotal: number; setting: Row | null },
) {
  // The plain fields follow the settlement, while those ending in Cash or Card mostly show what
  // the whole order costs at that price. `total` and `totalCard` are the same settled figure, and
  // `cashDiscount` is true only when the settled cash discount is above zero.
  return {
    subtotal: settled.subtotal,
    subtotalCash: cash.subtotal,
    subtotalCard: card.subtotal,
    discount: settled.discount,
    discountCash: cash.discount,
    discountCard: card.discount,
    tax: settled.tax,
    taxCash: cash.tax,
    taxCard: card.tax,
    tip: settled.tip,
    platformFee: 0,
    collectionFee: 0,
    total: settled.total,
    cashTotal: settled.cashTotal,
    totalCard: settled.total,
    taxDetails: settled.taxDetails,
    cashDiscount: settled.cashDiscountTotal > 0,
    cashDiscountSettingDetails: setting,
    skippedTotal: 0,
    snapTotal,
  };
}

/** The same with the cash figures in the plain fields, and taxes that add up to them. */
export const atCashPrices = ({ taxDetails, ...totals }: ReturnType<typeof totalsRecord>) => ({
  ...totals,
  taxDetails: addingUpTo(totals.taxCash, taxDetails),
  subtotal: totals.subtotalCash,
  discount: totals.discountCash,
  tax: totals.taxCash,
  total: totals.cashTotal,
});

/**
 * Prices a draft without saving it here. Products are matched to the editor's lines by
 * `orderReference`, and visits by id or reference, because new ones may have no id yet.
 */
export function previewTotals(records: Records, owner: OwnerPath, draft: OrderDraft) {
  const { priced, totals, products, services, relatedDiscounts } = priceOrder(records, owner, draft);
  const order = draft.saved?.order ?? null;
  // For an order not yet saved this is null, and the shop's own cash programme applies; a saved
  // order that has refused the discount gets no setting.
  const setting = cashSettingOf(records, owner, order);
  const visitIds = services.filter(({ status }) => status !== 'canceled').map(({ id }) => id);
  // A new order is settled against an empty list. For a saved one, canceled visits are left out of
  // the ids, in keeping with their price of zero.
  const settled = order ? settleAt(records, order, priced, visitIds) : settle(priced, []);
  return {
    ...totalsRecord(priced, settled, { snapTotal: totals.snapTotal, setting }),
    relatedDiscounts,
    productsTotals: products.map(({ orderReference = null, price }) => ({ orderReference, price })),
    servicesTotals: services.map(({ id, reference, subtotal, tax, discount, tip, total, serviceItems }) => ({
      id: id ?? null,
      reference: reference ?? null,
      totals: { subtotal, tax, discount, tip, total },
      serviceItems: serviceItems.map(({ itemId, price }: Fields) => ({ itemId, price })),
    })),
  };
}
