import { ConnectionManager } from '@/api/ConnectionManager';
import type { CostPreview } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { EventAction } from '@/foundation/EventManager';
import { roundToTwoDecimals } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import type { CostElement } from '@/models/catalog/CostElement';
import { type CostCalculation, CostMethod, type Item, ItemType } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { upsertById } from '@/models/lists';
import type { Json } from '@/models/Model';

export const hasCost = ({ type }: Item) => type === ItemType.PRODUCT || type === ItemType.SERVICE;

/** What the cost depends on; the price does not belong to it. */
const INPUTS = [
  'type',
  'costBaseMethod',
  'costManual',
  'ignoreRecipeCost',
  'itemCostElements',
  'allowedStock',
  'stockRecipe',
  'itemBundles',
  'measure',
  'units',
  'baseEquivalent',
] as const;
export const costChanged = (before: Item, now: Item) => INPUTS.some(name => before[name] !== now[name]);

export function costPreviewOf(item: Item): CostPreview {
  const measure = item.measure ?? ItemMeasure.GENERAL;
  const hasRecipe = item.type === ItemType.PRODUCT && item.allowedStock === true && item.stockRecipe === true;
  return {
    itemId: item.id,
    baseMethod: item.costBaseMethod ?? CostMethod.MANUAL,
    manualCost: item.costManual ?? 0,
    ignoreRecipes: item.ignoreRecipeCost === true,
    expectedProfitRate: item.expectedProfitRate,
    measure,
    units: item.units ?? ItemUnits.EACH,
    baseEquivalent: measure !== ItemMeasure.GENERAL && item.baseEquivalent ? item.baseEquivalent : null,
    recipes: hasRecipe
      ? (item.itemBundles ?? []).map(({ referenceItemId, quantity, unit, measure: own }) => ({
          referenceItemId: referenceItemId ?? 0,
          quantity: quantity ?? 0,
          unit: unit ?? ItemUnits.EACH,
          measure: own ?? ItemMeasure.GENERAL,
        }))
      : [],
    elements: (item.itemCostElements ?? []).map(({ id, name, cost }) => ({ id, name, cost })),
  };
}

/** The price that leaves this margin; none where there is no cost, or a margin that no price reaches. */
export function priceForMargin(calculation: CostCalculation | null, rate: number | null): number | null {
  const cost = calculation?.priceBasisCost ?? calculation?.totalCost;
  if (cost == null || rate === null || rate >= 1) return null;
  return roundToTwoDecimals(cost / (1 - rate));
}

// Costs that items share ---------------------------------------------------------------------------------------------

export const linkOf = ({ id, name, cost }: CostElement) => ({ id, name, cost });
const isSame = (one: Json, other: Json) => one.name === other.name && one.cost === other.cost;

/** The item's elements as the server has them now, without those that are gone; null when nothing has changed. */
export async function refreshElements({ userId, businessId }: Owner, elements: Json[]): Promise<Json[] | null> {
  const all = await ConnectionManager.getInstance(CatalogTemplatesApi).retrieveCostElements(userId, businessId);
  const byId = new Map(all.map(element => [element.id, linkOf(element)]));
  const fresh = elements.flatMap(element => (element.id ? (byId.get(element.id) ?? []) : element));
  return fresh.length === elements.length && fresh.every((one, at) => isSame(one, elements[at])) ? null : fresh;
}

/** The item's elements after one was edited elsewhere; null when that does not concern them. A new one joins them. */
export function followElement(elements: Json[], action: EventAction, element: CostElement): Json[] | null {
  const held = elements.find(({ id }) => id && id === element.id);
  if (action === EventAction.DELETE) return held ? elements.filter(one => one !== held) : null;
  if (held ? isSame(held, element) : action === EventAction.UPDATE) return null;
  return upsertById(elements as { id: unknown }[], linkOf(element));
}
