import { truncateToTwoDecimals as cut, roundToTwoDecimals } from '@/foundation/format/money';
import { sumOf } from '../amounts';
import { costOfLine } from './OrderLine';
import { shareOut } from './shareOut';

export interface SaleTax {
  id: number | null;
  name: string;
  /** A fraction: 0.18 is 18 %. */
  rate: number;
  /** For each unit; for the whole order when the order is taxed. */
  fixed: number;
  category: 'tax' | 'fee';
  /** A fee that is passed on to the team. */
  generateTips: boolean;
}

export interface SaleLine {
  key: string;
  itemId: number | null;
  itemCategoryId: number | null;
  /** For one unit, as the catalog has it or as it was typed at the sale. */
  price: number;
  quantity: number;
  /** They belong to the line, not to each unit. */
  modifiers: { price: number; quantity: number }[];
  /** Where a larger line was divided: what this part costs, and how many units of the whole it is for taxes on each unit. */
  agreed?: AgreedCost;
  /** What a membership takes off so many units, their modifiers apart. An amount counts where there is no rate. */
  benefits?: (Reduction & { quantity: number })[];
  taxes: SaleTax[];
  /** It gives somebody money or time to her credit: everybody pays what that is worth, and nothing comes off. */
  isCredit?: boolean;
  /** Its price has the taxes in it, whatever others do. */
  taxIncluded?: boolean;
  /** Whether the taxes of the order count this line. */
  taxable: boolean;
  snapEligible: boolean;
  /** When it joined the order, as the clocks of the shop show it: now, unless given. */
  addedAt?: Date;
}

export interface LineCost {
  card: number;
  cash: number;
}

export interface AgreedCost extends LineCost {
  units: number;
}

export interface Reduction {
  rate: number;
  value: number;
}

/** Without a line and without limits it is for the whole order. */
export interface SaleDiscount extends Reduction {
  lineKey: string | null;
  /** The lines that were added while it held, where others were not. */
  keys?: readonly string[];
  /** What it is limited to, and for how many units. */
  limits: (Reduction & { itemId: number | null; itemCategoryId: number | null; quantity: number })[];
}

/** What cutting to whole hundredths has left of each tax. */
type TaxRests = Record<string, number>;

export interface Sale {
  lines: SaleLine[];
  /** From the orders that were one with this one before: together they pay the tax that they did. */
  carried?: Record<keyof LineCost, TaxRests>;
  discounts: SaleDiscount[];
  /** Charged once, on top of everything. */
  orderTaxes: SaleTax[];
  /** The taxes of the lines are inside their prices. */
  taxIncluded: boolean;
  /** Each line rounds its own taxes, as the simple till does. */
  roundsLines?: boolean;
  /** Cards pay this fraction more than cash; the catalog holds one of the two prices. */
  cashDiscount: {
    rate: number;
    catalogHasCardPrices: boolean;
    /** Else cash pays the price for cards too. */
    isOffered: boolean;
  } | null;
}

/** Net of tax, so that subtotal − discount + tax + tip is the total. */
export interface Figures {
  subtotal: number;
  discount: number;
  tax: number;
  tip: number;
  total: number;
  taxDetails: (Omit<SaleTax, 'generateTips'> & { amount: number })[];
  taxRests: TaxRests;
  lines: LineFigures[];
}

export interface LineFigures {
  key: string;
  /** For one unit with the modifiers of the line, as receipts and editors expect it. */
  price: number;
  modifierPrices: number[];
  /** Before anything is taken off. */
  gross: number;
  subtotal: number;
  discount: number;
  tax: number;
  tip: number;
  total: number;
}

export interface SaleTotals {
  /** What a card pays; without a discount for cash everybody does. */
  card: Figures;
  cash: Figures;
  /** What food benefits can pay, at cash prices and before tax; and the tax that falls away when they do. */
  snapTotal: number;
  snapTax: number;
}

interface Pricing {
  kind: keyof LineCost;
  priced: (price: number) => number;
}

function pricings({ cashDiscount }: Sale): { card: Pricing; cash: Pricing } {
  const asIs = (price: number) => cut(price);
  const card: Pricing = { kind: 'card', priced: asIs };
  if (!cashDiscount) return { card, cash: card };
  const { rate, catalogHasCardPrices, isOffered } = cashDiscount;
  if (!catalogHasCardPrices) card.priced = price => cut(price + price * rate);
  const cash: Pricing = { kind: 'cash', priced: catalogHasCardPrices ? price => cut(price / (1 + rate)) : asIs };
  return { card, cash: isOffered ? cash : card };
}

const total = (amounts: readonly number[]) => sumOf(amounts, amount => amount);

type DiscountedLine = Pick<
  SaleLine,
  'key' | 'itemId' | 'itemCategoryId' | 'price' | 'quantity' | 'benefits' | 'isCredit'
>;

/** What memberships and discounts take off each line, never more than it costs. */
export function discountLines(
  { lines, discounts }: { lines: readonly DiscountedLine[]; discounts: readonly SaleDiscount[] },
  gross: readonly number[],
  priced: Pricing['priced'],
): number[] {
  const off = lines.map(() => 0);
  const rest = (at: number) => (lines[at].isCredit ? 0 : total([gross[at], -off[at]]));
  const reduce = (at: number, amount: number) => {
    off[at] = total([off[at], Math.min(rest(at), cut(amount))]);
  };
  lines.forEach(({ price, benefits = [] }, at) => {
    for (const { quantity, rate, value } of benefits)
      reduce(at, quantity * (rate ? priced(price) * rate : Math.min(priced(price), value)));
  });
  const holdsFor = ({ keys }: SaleDiscount, { key }: DiscountedLine) => !keys || keys.includes(key);
  for (const discount of discounts) {
    const { lineKey, limits, rate, value } = discount;
    // An appointment may have several lines under its key: an amount is taken off once.
    let amount = value;
    const isOwn = ({ key }: DiscountedLine) => !!lineKey && key === lineKey;
    lines.forEach((line, at) => {
      if (!isOwn(line) || limits.length) return;
      reduce(at, gross[at] * rate + amount);
      amount = 0;
    });
    for (const limit of limits) {
      let units = limit.quantity;
      lines.forEach((line, at) => {
        const isMeant = limit.itemId
          ? line.itemId === limit.itemId
          : limit.itemCategoryId !== null && line.itemCategoryId === limit.itemCategoryId;
        const count = Math.min(units, line.quantity);
        if (!isMeant || !holdsFor(discount, line) || (lineKey && !isOwn(line)) || count <= 0) return;
        units -= count;
        reduce(at, (gross[at] / line.quantity) * count * limit.rate + count * limit.value);
      });
    }
  }
  const takeOff = (together: readonly SaleDiscount[]) => {
    const open = lines.map((line, at) => (together.every(one => holdsFor(one, line)) ? rest(at) : 0));
    const base = total(open);
    const amount = Math.min(
      base,
      sumOf(together, ({ rate, value }) => cut(base * rate + value)),
    );
    shareOut(amount, open).forEach((share, at) => {
      off[at] = total([off[at], share]);
    });
  };
  const forAll = discounts.filter(({ lineKey, limits }) => !lineKey && !limits.length);
  for (const one of forAll.filter(({ keys }) => keys)) takeOff([one]);
  takeOff(forAll.filter(({ keys }) => !keys));
  return off;
}

function figuresAt(sale: Sale, pricing: Pricing): Figures {
  const { kind, priced } = pricing;
  const { lines, orderTaxes, taxIncluded } = sale;
  const priceOf = ({ isCredit }: SaleLine, price: number) => (isCredit ? cut(price) : priced(price));
  const modifiers = lines.map(line => line.modifiers.map(({ price }) => priceOf(line, price)));
  const extras = lines.map((line, at) => total(line.modifiers.map(({ quantity }, of) => modifiers[at][of] * quantity)));
  const gross = lines.map(
    (line, at) => line.agreed?.[kind] ?? costOfLine(priceOf(line, line.price), line.quantity, extras[at]),
  );
  const off = discountLines(sale, gross, priced);
  const paid = gross.map((amount, at) => total([amount, -off[at]]));

  const isWhole = lines.map(line => line.taxIncluded ?? taxIncluded);
  /** The part of a price that is not tax. */
  const netShare = lines.map(({ taxes }, at) => (isWhole[at] ? 1 / (1 + sumOf(taxes, tax => tax.rate)) : 1));
  const units = lines.map(({ agreed, quantity }) => agreed?.units ?? quantity);
  const net = lines.map(({ taxes }, at) => {
    const fixed = isWhole[at] ? sumOf(taxes, tax => tax.fixed) * units[at] : 0;
    return Math.max(0, paid[at] - fixed) * netShare[at];
  });

  // Each tax is cut once, over the whole order: line by line it would lose up to a hundredth on each.
  const shareOf = sale.roundsLines ? roundToTwoDecimals : (amount: number) => amount;
  const charged = new Map<string, { tax: SaleTax; shares: number[] }>();
  const charge = (tax: SaleTax, at: number, amount: number) => {
    const key = `${tax.id} ${tax.rate} ${tax.fixed}`;
    const entry = charged.get(key) ?? { tax, shares: lines.map(() => 0) };
    entry.shares[at] += shareOf(amount);
    charged.set(key, entry);
  };
  lines.forEach(({ taxes }, at) => {
    for (const tax of taxes) charge(tax, at, net[at] * tax.rate + (paid[at] ? tax.fixed * units[at] : 0));
  });
  const base = lines.map(({ taxable }, at) => (taxable ? net[at] : 0));
  const whole = total(base);
  for (const tax of whole ? orderTaxes : [])
    base.forEach((share, at) => {
      charge(tax, at, share * tax.rate + (tax.fixed * share) / whole);
    });

  const taxRests: TaxRests = {};
  const taxes = [...charged].map(([key, { tax, shares }]) => {
    const exact = total([...shares, sale.carried?.[kind][key] ?? 0]);
    const amount = cut(exact);
    taxRests[key] = exact - amount;
    return { tax, shares, amount };
  });
  const tips = taxes.filter(({ tax }) => tax.generateTips);
  const rest = taxes.filter(({ tax }) => !tax.generateTips);
  const perLine = (entries: typeof taxes) => {
    const parts = entries.map(({ amount, shares }) => shareOut(amount, shares));
    return lines.map((_, at) => total(parts.map(part => part[at])));
  };
  const [lineTax, lineTip] = [perLine(rest), perLine(tips)];
  const own = isWhole.includes(true) ? taxes.filter(({ tax }) => !orderTaxes.includes(tax)) : [];
  const inside = perLine(own).map((amount, at) => (isWhole[at] ? amount : 0));

  const lineFigures = lines.map((line, at): LineFigures => {
    const discount = cut(off[at] * netShare[at]);
    const subtotal = total([paid[at], -inside[at], discount]);
    const unitPrice = line.agreed ? gross[at] / line.quantity : total([priceOf(line, line.price), extras[at]]);
    return {
      key: line.key,
      // Among prices without their taxes each stands without them, so that the lines add up to the subtotal.
      price: isWhole[at] && !taxIncluded ? subtotal / (line.quantity || 1) : unitPrice,
      modifierPrices: modifiers[at],
      gross: gross[at],
      subtotal,
      discount,
      tax: lineTax[at],
      tip: lineTip[at],
      total: total([paid[at], -inside[at], lineTax[at], lineTip[at]]),
    };
  });
  return {
    subtotal: sumOf(lineFigures, line => line.subtotal),
    discount: sumOf(lineFigures, line => line.discount),
    tax: total(lineTax),
    tip: total(lineTip),
    total: sumOf(lineFigures, line => line.total),
    taxDetails: rest.map(({ tax: { generateTips, ...tax }, amount }) => ({ ...tax, amount })),
    taxRests,
    lines: lineFigures,
  };
}

/** What the lines of one appointment come to. */
export const sumOfLines = (lines: readonly LineFigures[]) => {
  const sum = (field: 'subtotal' | 'tax' | 'discount' | 'tip' | 'total') => sumOf(lines, line => line[field]);
  return {
    subtotal: sum('subtotal'),
    tax: sum('tax'),
    discount: sum('discount'),
    tip: sum('tip'),
    total: sum('total'),
  };
};

/** What an order costs: for the preview while it is built, for what is saved, and for its payment. */
export function totalOrder(sale: Sale): SaleTotals {
  const { card, cash } = pricings(sale);
  const figures = figuresAt(sale, card);
  const cashFigures = card === cash ? figures : figuresAt(sale, cash);
  const snap = cashFigures.lines.filter((_, at) => sale.lines[at].snapEligible);
  return {
    card: figures,
    cash: cashFigures,
    snapTotal: total(snap.map(({ subtotal, discount }) => total([subtotal, -discount]))),
    snapTax: sumOf(snap, line => line.tax),
  };
}
