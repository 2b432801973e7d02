/*
 * Turns the products of an order into lines and totals in whole hundredths. Lines without a
 * quantity are dropped first, as are those that have neither an item id nor a custom price. The
 * others are rounded one by one, and the totals add up those rounded lines, so subtotal plus tax
 * equals the total.
 */
import { sumOf, toAmount } from '@/models/amounts';
import type { OrderProduct } from '@/models/orders/OrderProduct';

// What the reduced point of sale asks. It works in whole hundredths, so that its screen, its ticket and its payment agree.

interface LiteCartLine {
  itemId: number | null;
  quantity: number;
  unitPriceMinor: number;
  subtotalMinor: number;
  taxMinor: number;
  totalMinor: number;
  taxRate: number;
  taxFixedMinor: number;
}

/**
 * 1.005 * 100 comes out as 100.49999999999999; cutting it to 15 digits first gives 100.5, which
 * rounds to 101 instead of 100.
 */
export const toMinor = (amount: unknown) => Math.round(Number((toAmount(amount) * 100).toPrecision(15)));
export const fromMinor = (minor: number) => minor / 100;

/** The taxes of the item, else the rate that the line has itself. */
function taxesOf({ item, taxRate }: OrderProduct) {
  // A setting that does not say whether it is enabled counts; only false switches it off.
  const charged = (item?.itemTaxes ?? []).flatMap(({ taxSetting }) =>
    taxSetting && taxSetting.enabled !== false ? [taxSetting] : [],
  );
  if (!charged.length) return { taxRate: toAmount(taxRate), fixedMinor: 0 };
  return { taxRate: sumOf(charged, ({ rate }) => rate), fixedMinor: sumOf(charged, ({ fixed }) => toMinor(fixed)) };
}

function readLine(line: OrderProduct, taxIncluded: boolean): LiteCartLine {
  const quantity = Math.max(0, Math.trunc(toAmount(line.quantity)));
  const unitPriceMinor = toMinor(line.price);
  const gross = unitPriceMinor * quantity;
  const { taxRate, fixedMinor } = taxesOf(line);
  const taxFixedMinor = fixedMinor * quantity;
  // Fixed taxes leave the gross before the rate is divided out, and cannot push it below zero. The
  // tax is then whatever remains, so rounding never makes the two parts miss the gross.
  const subtotalMinor = taxIncluded ? Math.round(Math.max(0, gross - taxFixedMinor) / (1 + taxRate)) : gross;
  const taxMinor = taxIncluded ? gross - subtotalMinor : Math.round(gross * taxRate) + taxFixedMinor;
  const totalMinor = subtotalMinor + taxMinor;
  return { itemId: line.itemId, quantity, unitPriceMinor, subtotalMinor, taxMinor, totalMinor, taxRate, taxFixedMinor };
}

export function calculateLiteCart(products: readonly OrderProduct[], taxIncluded: boolean) {
  const lines = products
    .filter(line => toAmount(line.quantity) > 0 && (line.itemId || line.customPricing === true))
    .map(line => readLine(line, taxIncluded));
  return {
    lines,
    subtotalMinor: sumOf(lines, line => line.subtotalMinor),
    taxMinor: sumOf(lines, line => line.taxMinor),
    totalMinor: sumOf(lines, line => line.totalMinor),
  };
}
