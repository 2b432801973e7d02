/*
 * Turns the cost of an item into rows of label and amount. A calculation gives its parts, the
 * total and the margin, while a bare cost gives the total alone. Amounts are in the currency of
 * the session.
 */
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import type { FactRowProps } from '@/ui/lists/FactRow';

const texts = textsOf(itemRecords);

/** A margin with two decimals, an exact half to the larger figure: 0.375 is "37.50%". */
const percent = (rate: number) => {
  // Rounds the absolute value, so that halves move away from zero: -0.00125 gives 12.5, then 13,
  // and reads "-0.13". The minus is dropped when nothing is left after rounding.
  const hundredths = Math.round(Number((Math.abs(rate) * 10000).toPrecision(12)));
  return formatPercent((rate < 0 && hundredths ? '-' : '') + (hundredths / 100).toFixed(2));
};

/** What an item costs, from its parts to the margin; nothing while no cost is known. */
export function costFacts({ price, cost, costCalculation }: Item): FactRowProps[] {
  const amount = (value: number | null) => formatAmount(session().getCurrency(), value);
  // A calculated total of 0 still wins over the plain cost, and then no rows are returned.
  const total = costCalculation?.totalCost ?? cost;
  if (!total || !Number.isFinite(total)) return [];
  const sum = { label: texts.item_cost_total, value: amount(total), strong: true };
  if (!costCalculation) return [sum];
  const { baseCost, elementsCost, recipesCost, ignoreRecipes } = costCalculation;
  // Price 20 and total 12.5 leave 7.5 / 20 = 0.375 as margin. Without a positive price a dash
  // avoids the division.
  return [
    { label: texts.item_cost_base_amount, value: amount(baseCost) },
    { label: texts.item_cost_elements_amount, value: amount(elementsCost) },
    ...(ignoreRecipes === true ? [] : [{ label: texts.item_cost_recipes_amount, value: amount(recipesCost) }]),
    sum,
    { label: texts.item_cost_margin, value: price && price > 0 ? percent((price - total) / price) : '—' },
  ];
}
