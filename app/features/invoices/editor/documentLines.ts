import { newUuid } from '@/foundation/uuid';
import { sumOf, toAmount } from '@/models/amounts';
import { chargedTaxesOf } from '@/models/catalog/Item';
import type { DocumentLine } from '@/models/documents/BusinessDocument';
import type { Json } from '@/models/Model';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Discount } from '@/models/prices/Discount';
import { TaxSetting } from '@/models/prices/TaxSetting';

// The lines of a document while somebody writes it, and what comes off them.

/** The taxes as a line carries them. The server works out what they come to. Fees belong to sales at the counter. */
export const taxDetailsOf = (settings: readonly (TaxSetting | null | undefined)[]): Json[] =>
  settings
    .filter(setting => !!setting?.id && setting.enabled !== false && !TaxSetting.isFee(setting))
    .map(setting => ({
      id: setting!.id,
      name: setting!.name ?? '',
      rate: toAmount(setting!.rate),
      fixed: toAmount(setting!.fixed),
      amount: 0,
    }));

export const withTaxes = <Line extends DocumentLine>(line: Line, taxDetails: Json[]): Line =>
  line.copyWith({ taxDetails, taxRate: sumOf(taxDetails, ({ rate }) => rate) } as Partial<Line>);

/** What somebody has chosen from the catalog, as the line `begun`. Modifiers are part of its price. */
export function mapProductToLine<Line extends DocumentLine>(product: OrderProduct, begun: Line): Line {
  const { customPricing, customPrice, price, item } = product;
  const isTyped = customPricing === true && customPrice != null;
  const quantity = toAmount(product.quantity ?? 1);
  const extras = product.getModifierDetailsTotal() / (quantity || 1);
  const line = begun.copyWith({
    lineKey: newUuid(),
    itemId: product.itemId,
    itemCategoryId: product.itemCategoryId ?? item?.itemCategoryId ?? null,
    title: product.name ?? '',
    description: product.getModifiersText() || (product.description ?? ''),
    quantity,
    amount: sumOf([isTyped ? customPrice : price, extras], amount => amount),
  } as Partial<Line>);
  return withTaxes(line, taxDetailsOf(chargedTaxesOf(item).map(({ taxSetting }) => taxSetting)));
}

const SAME = ['itemId', 'title', 'description', 'amount', 'taxRate', 'taxIncluded'] as const;

/**
 * Of an item that stands there already, at the same price, there are more now. A discount on one line must not reach the
 * units of another.
 */
export function withLines<Line extends DocumentLine>(
  lines: readonly Line[],
  added: readonly Line[],
  discounts: Discounts | null,
): Line[] {
  const all = [...lines];
  const isMore = (one: Line, line: Line) =>
    SAME.every(field => one[field] === line[field]) && !discountsOfLine(discounts, one.lineKey).length;
  for (const line of added) {
    const at = line.itemId ? all.findIndex(one => isMore(one, line)) : -1;
    if (at < 0) all.push(line);
    else
      all[at] = all[at].copyWith({ quantity: sumOf([all[at], line], one => toAmount(one.quantity)) } as Partial<Line>);
  }
  return all;
}

/** Before taxes are added and discounts taken off. */
export const costOf = ({ quantity, amount }: DocumentLine) => toAmount(quantity) * toAmount(amount);

type Discounts = readonly Discount[];

const keyOf = ({ lineKey }: Discount) => lineKey || null;

export const discountsOfDocument = (discounts: Discounts | null) => (discounts ?? []).filter(one => !keyOf(one));
export const discountsOfLine = (discounts: Discounts | null, lineKey: string | null) =>
  (discounts ?? []).filter(one => lineKey && keyOf(one) === lineKey);

/** Once for the document and once for each line; one that was typed has no id and comes off every time. */
export const withDiscount = (discounts: Discounts, added: Discount): Discount[] =>
  discounts.some(one => added.id && one.id === added.id && keyOf(one) === keyOf(added))
    ? [...discounts]
    : [...discounts, added];

/** Those of one line are replaced together, and go with it. */
export const withDiscountsOfLine = (
  discounts: Discounts | null,
  lineKey: string | null,
  own: Discounts,
): Discount[] => [...(discounts ?? []).filter(one => keyOf(one) !== lineKey), ...own];
