/*
 * Turns an order into the formatted texts of a receipt: its lines, its taxes and its totals. Lines
 * are gathered in a map under a key of everything that shows on paper, so equal ones merge before
 * any amount is formatted. Taxes and totals come either for the whole order or, given one payment,
 * for the share that this payment covers. Both go through the same tax shares, so the printed tax
 * total matches the tax lines above it.
 */
import { formatAmount, formatPercent, roundToTwoDecimals } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '../amounts';
import type { Transaction } from '../payments/Transaction';
import type { Order } from './Order';
import type { ModifierDetail, OrderLine } from './OrderLine';
import { type Service, ServiceStatus } from './Service';

export interface ReceiptLine {
  description: string;
  quantity: string;
  /** For one unit, without its modifiers, which are printed below it. */
  price: string;
  value: string;
  professional: string;
  modifiers: ModifierDetail[];
  notes: string | null;
}
interface ReceiptTotals {
  subtotal: string;
  discount: string;
  cashDiscount: string;
  tax: string;
  /**
   * Null leaves it out when the whole order has no tip; for a single payment even a zero is
   * formatted.
   */
  tip: string | null;
  total: string;
  /**
   * Set for the whole order, absent for the share of one payment.
   */
  cashTotal?: string;
  surcharge: string | null;
}

/**
 * Control characters separate the parts, so that 'ab' with 'c' and 'a' with 'bc' give different
 * keys. Null and undefined both count as empty.
 */
const join = (...parts: unknown[]) => parts.map(part => part ?? '').join('\x1e');
/**
 * Whole numbers make keys comparable: 0.1 + 0.2 and 0.3 both become 30.
 */
const inHundredths = (amount: number) => Math.round(amount * 100);

// Modifiers ----------------------------------------------------------------------------------------------------------

const identityOf = (modifier: ModifierDetail) =>
  `${(modifier.name ?? '').trim()}\x1f${inHundredths(toAmount(modifier.price))}`;
const quantityOf = (modifier: ModifierDetail) => Number(modifier.quantity ?? 1);
/**
 * Copies the list but not the modifiers in it: the caller's order stays, while a change to an
 * element reaches the caller's object.
 */
const sorted = (modifiers: readonly ModifierDetail[]) =>
  [...modifiers].sort((one, other) => identityOf(one).localeCompare(identityOf(other)));

/** Equal for two lists exactly when they print alike. */
export const printModifiersGroupKey = (modifiers: readonly ModifierDetail[]) =>
  sorted(modifiers)
    .map(modifier => `${identityOf(modifier)}\x1f${quantityOf(modifier)}`)
    .join('\x1d');

/** Adds up two lists that print alike, whatever their order; the first keeps its own. */
export const addPrintModifierQuantities = (target: ModifierDetail[], source: readonly ModifierDetail[]) => {
  // Pairing by position works because both lists are sorted by the same name and price. Call this
  // for lists with equal group keys; otherwise quantities land on the wrong modifier.
  const added = sorted(source);
  sorted(target).forEach((modifier, index) => {
    if (added[index]) modifier.quantity = quantityOf(modifier) + quantityOf(added[index]);
  });
};

/** Goods sold by weight show up to three decimals. */
export const formatPrintQuantity = (quantity: number) => String(Number(quantity.toFixed(3)));

// Lines --------------------------------------------------------------------------------------------------------------

interface Detail {
  description: string;
  quantity: number;
  unitPrice: number;
  professional: string;
  modifiers: ModifierDetail[];
  notes: string | null;
}

/** Services first, then products; what would print alike becomes one line where it first appeared. */
export const getDetailsForPrint = (order: Order): ReceiptLine[] => {
  const details = new Map<string, Detail>();
  const add = (kind: string, line: OrderLine, quantity: number, professional = '') => {
    // The line's price includes its modifiers: 12.00 with 2.00 of modifiers prints as 10.00.
    const unitPrice = toAmount(line.price) - line.getModifierDetailsTotal();
    const notes = line.notes?.trim() || null;
    const modifiers = line.modifiersDetails ?? [];
    const looks = [line.itemId, line.name, inHundredths(unitPrice), notes, printModifiersGroupKey(modifiers)];
    const key = join(kind, professional, ...looks);
    // The key keeps the quantities a line came with. Two burgers with one cheese each merge into 2
    // with cheese 2, and a third still finds them under cheese 1.
    const known = details.get(key);
    if (known) {
      known.quantity += quantity;
      addPrintModifierQuantities(known.modifiers, modifiers);
      return;
    }
    // Merging writes into these modifiers, so without copies printing would change the order
    // itself.
    const copies = modifiers.map(modifier => ({ ...modifier }));
    details.set(key, { description: line.name ?? '', quantity, unitPrice, professional, modifiers: copies, notes });
  };
  // Nobody pays for a visit that was called off, unless all of the order was.
  const isWanted = ({ status }: Service) => status !== ServiceStatus.CANCELED || order.orderStatus === 'canceled';
  for (const service of (order.services ?? []).filter(isWanted)) {
    const person = service.professionalUser;
    const name = person?.getDisplayName().trim() ?? '';
    // Each service item counts as one unit; the professional is part of the key, so the same
    // service by two people stays on two lines.
    for (const item of service.serviceItems ?? [])
      add(join('service', service.professionalUserId ?? person?.id), item, 1, name);
  }
  for (const product of order.products ?? []) add('product', product, toAmount(product.quantity));
  return [...details.values()].map(({ quantity, unitPrice, ...detail }) => ({
    ...detail,
    quantity: formatPrintQuantity(quantity),
    price: formatAmount(order.currency, unitPrice),
    value: formatAmount(order.currency, unitPrice * quantity),
  }));
};

// Taxes and totals ---------------------------------------------------------------------------------------------------

export const getTaxDetailLines = (order: Pick<Order, 'taxDetails' | 'tax' | 'currency'>) => {
  // Without any detail that has an amount, the order's whole tax becomes a single line.
  const details = (order.taxDetails ?? []).filter(detail => detail.amount != null);
  if (!details.length) return [{ name: texts.word_tax, amount: toAmount(order.tax) }];
  return details.map(({ name, rate, amount }) => {
    // The rate is a fraction: 0.08 is shown as 8 percent, and a rate of zero or none adds nothing
    // to the name.
    const percent = toAmount(rate) > 0 ? ` (${formatPercent(toAmount(rate) * 100, order.currency)})` : '';
    return { name: (name || texts.word_tax) + percent, amount: toAmount(amount) };
  });
};

/** The part of the order that one of its payments pays; an order that is all tip has nothing to share out. */
const shareOf = (order: Order, payment: Transaction) => {
  // Tips are left out on both sides: a payment of 40 before tip on an order of 100 carries 0.4 of
  // it.
  const total = order.getTotalWithoutTips();
  return total > 0 ? payment.getTotalWithoutTips() / total : 0;
};
/**
 * When the order's total is not above zero or the payment's amount is zero, the order's full
 * figures are printed instead of a share.
 */
const isPartOf = (order: Order, payment?: Transaction) => toAmount(order.total) > 0 && toAmount(payment?.amount) !== 0;

const getTaxShares = (order: Order, payment?: Transaction) => {
  const share = payment && isPartOf(order, payment) ? shareOf(order, payment) : 1;
  // Each tax is rounded by itself, so a tax of 1.00 over three equal payments prints 0.33 three
  // times.
  return getTaxDetailLines(order).map(({ name, amount }) => ({ name, amount: roundToTwoDecimals(amount * share) }));
};

export const getTaxDetailsForPrint = (order: Order, payment?: Transaction) =>
  getTaxShares(order, payment).map(({ name, amount }) => ({ name, amount: formatAmount(order.currency, amount) }));

export const getTotalsForPrint = (order: Order, payment?: Transaction): ReceiptTotals => {
  const format = (amount: unknown) => formatAmount(order.currency, toAmount(amount));
  const formatAboveZero = (amount: unknown) => (toAmount(amount) > 0 ? format(amount) : null);
  // The cash discount has its own line, so it is taken out here: 5 with 2 for cash leaves 3. A
  // zero discount stays zero rather than turning negative.
  const discount = toAmount(order.discount) && toAmount(order.discount) - toAmount(order.cashDiscountTotal);
  if (!payment || !isPartOf(order, payment))
    return {
      subtotal: format(order.subtotal),
      discount: format(discount),
      cashDiscount: format(order.cashDiscountTotal),
      tax: format(order.tax),
      tip: formatAboveZero(order.tip),
      total: format(order.total),
      cashTotal: format(order.cashTotal),
      surcharge: formatAboveZero(order.surcharge),
    };
  const part = (amount: unknown) => roundToTwoDecimals(toAmount(amount) * shareOf(order, payment));
  // Sums the rounded tax lines instead of rounding the order's tax once, which could differ by a
  // cent.
  const tax = sumOf(getTaxShares(order, payment), ({ amount }) => amount);
  const tip = payment.getTipsAmount();
  const [ownDiscount, cashDiscount] = [part(discount), part(order.cashDiscountTotal)];
  // The subtotal is worked out backwards: 54 paid, with discount 2, tax 4, tip 6 and surcharge 1,
  // gives 54 + 2 - 4 - 6 - 1 = 45.
  return {
    // What the rounded figures leave, so that the lines add up to what was paid.
    subtotal: format(
      sumOf([payment.amount, ownDiscount, cashDiscount, -tax, -tip, -toAmount(payment.surcharge)], amount => amount),
    ),
    discount: format(ownDiscount),
    cashDiscount: format(cashDiscount),
    tax: format(tax),
    tip: format(tip),
    total: format(payment.amount),
    surcharge: formatAboveZero(payment.surcharge),
  };
};
