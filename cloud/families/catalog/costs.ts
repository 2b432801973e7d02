import { CostMethod } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { convertBetweenUnits } from '@/models/catalog/units';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { purchaseCost } from '../inventory/purchases';

const sum = (amounts: number[]) => Number(amounts.reduce((total, amount) => total + amount, 0).toPrecision(15));

/** Whose catalog it is. */
type Account = Pick<Call, 'records' | 'owner'>;

interface CostSettings {
  /** As the item was before; a new one has no purchases to learn from. */
  known: Row | null;
  baseMethod: string | null | undefined;
  manualCost: unknown;
  ignoreRecipes: unknown;
  expectedProfitRate: unknown;
  elements: Row[] | null | undefined;
  recipes: Row[] | null | undefined;
}

/** What an item costs with its extras and ingredients, each ingredient in the unit that its own cost is for. */
export function costOf(call: Account, settings: CostSettings) {
  const { known, baseMethod, manualCost, ignoreRecipes, expectedProfitRate } = settings;
  const isManual = (baseMethod ?? CostMethod.MANUAL) === CostMethod.MANUAL;
  const paid = isManual || !known ? null : purchaseCost(call.records, call.owner, known.id, baseMethod);
  const baseCost = isManual ? Number(manualCost) || 0 : (paid ?? known?.costCalculation?.baseCost ?? known?.cost ?? 0);
  const elementsCost = sum((settings.elements ?? []).map(({ cost }) => Number(cost) || 0));
  const recipesCost = sum(
    (settings.recipes ?? []).map(({ referenceItemId, quantity, unit }) => {
      // An ingredient that was deleted since costs nothing.
      const item = call.records.getOwn(call.owner, 'items', Number(referenceItemId));
      if (!item) return 0;
      const { cost, units, measure, baseEquivalent } = item;
      const own = units ?? ItemUnits.EACH;
      const taken = convertBetweenUnits(
        Number(quantity),
        unit ?? own,
        own,
        measure ?? ItemMeasure.GENERAL,
        baseEquivalent,
      );
      return (Number(cost) || 0) * taken;
    }),
  );
  const totalCost = sum([baseCost, elementsCost, ignoreRecipes === true ? 0 : recipesCost]);
  const costs = { baseCost, elementsCost, recipesCost, totalCost, priceBasisCost: totalCost };
  return { ...costs, ignoreRecipes: ignoreRecipes === true, expectedProfitRate };
}

const COST_SETTINGS = ['costBaseMethod', 'costManual', 'itemCostElements', 'itemBundles'];

/** What the item costs, as far as anybody has said what it depends on. */
export function costFields(call: Account, old: Row | null, item: Record<string, any>) {
  if (!COST_SETTINGS.some(name => (Array.isArray(item[name]) ? item[name].length : item[name]))) return {};
  const costCalculation = costOf(call, {
    known: old,
    baseMethod: item.costBaseMethod,
    manualCost: item.costManual,
    ignoreRecipes: item.ignoreRecipeCost,
    expectedProfitRate: item.expectedProfitRate,
    elements: item.itemCostElements,
    // It is kept while the item is bought ready made, or not counted at all.
    recipes: item.allowedStock === true && item.stockRecipe === true ? item.itemBundles : [],
  });
  return { costCalculation, cost: costCalculation.totalCost };
}

/** Works out anew what an item costs, and then whatever is made of it. */
export function renewCost(call: Account, item: Row) {
  const { cost } = call.records.update(item, costFields(call, item, item));
  if (cost !== item.cost) renewRecipes(call, item);
}

/** What is made of this item costs what that does now. */
export function renewRecipes(call: Account, { id }: Row) {
  const where = { 'itemBundles[].referenceItemId': id };
  for (const item of call.records.find('items', call.owner, { where })) renewCost(call, item);
}

/** What needs itself to be made could never be taken from stock. */
export function refuseCircle(call: Call, id: number, recipe: Row[]) {
  const seen = new Set<number>();
  const next = recipe.map(line => Number(line.referenceItemId));
  for (let one = next.pop(); one !== undefined; one = next.pop()) {
    if (one === id) throw new Refusal(409, 'catalog/recipe_circle', 'The recipe needs the item itself');
    if (seen.has(one)) continue;
    seen.add(one);
    const item = call.records.getOwn(call.owner, 'items', one);
    next.push(...(item?.itemBundles ?? []).map((line: Row) => Number(line.referenceItemId)));
  }
}
