import { ItemManager } from '@/features/draft/caches/ItemManager';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { Item, ItemTax, ItemType, isCounted } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { isTaxed, usualTaxes } from '@/models/prices/usualTaxes';
import type { Action } from '@/ui/archetypes/ActionSheet';

/** What people add most comes first. Gift cards have a list of their own. */
const TYPES = [ItemType.PRODUCT, ItemType.SERVICE, ItemType.BUNDLE, ItemType.COUPON, ItemType.RAFFLE] as const;

/** The kinds of item that a category can get. */
export const itemTypeActions = (add: (type: ItemType) => void): Action[] =>
  TYPES.map(type => {
    const { text, icon } = getItemTypeAttributes(type);
    return { title: text, icon, onPress: () => add(type) };
  });

type Link = { id: unknown };
/** The links that every one of these lists has, by the id that they name. */
const common = <L extends Link>(lists: (L[] | null)[], field: keyof L): L[] =>
  (lists[0] ?? []).filter(({ [field]: id }) => lists.every(list => list?.some(other => other[field] === id)));

/** Counted where all of these are, and in their unit if they share one. */
function countedLike(items: readonly Item[]): Partial<Item> {
  if (!items.length || !items.every(isCounted)) return {};
  const [{ measure, units }] = items;
  const isSame = items.every(item => item.measure === measure && item.units === units);
  return { allowedStock: true, ...(isSame && { measure, units }) };
}

/** Where something new stands: below all others. */
export const placeBelow = (others: readonly Pick<Item, 'priority'>[]) =>
  Math.max(-1, ...others.map(({ priority }) => priority ?? 0)) + 1;

export const newCategoryAfter = (categories: readonly ItemCategory[], name: string | null = null) =>
  new ItemCategory().copyWith({ name, priority: placeBelow(categories) });

/**
 * A new item begins with the taxes, stations and way of counting that all its neighbours share, so that nobody sets them a
 * hundred times.
 */
export function newItemBeside(neighbours: readonly Item[], fields: Partial<Item>): Item {
  const alike = neighbours.filter(({ type }) => type === fields.type);
  const [first] = alike;
  return new Item().copyWith({
    allowedTaxes: true,
    allowedServiceTypeLocal: fields.type === ItemType.SERVICE ? true : null,
    requiresPreparation: first?.requiresPreparation ?? null,
    ...countedLike(alike),
    itemTaxes: common(
      alike.map(({ itemTaxes }) => itemTaxes),
      'taxId',
    ),
    itemTagAssignations: common(
      alike.map(({ itemTagAssignations }) => itemTagAssignations),
      'tagId',
    ),
    ...fields,
  });
}

/** What something new is taxed with, as the shop’s other things are. */
export async function readUsualTaxes(): Promise<ItemTax[]> {
  const manager = TaxSettingManager.getInstance();
  await manager.ensureTaxSettingsLoaded();
  const sold = ItemManager.getInstance().collectAllItems().filter(isTaxed);
  const taxed = sold.map(({ itemTaxes }) => (itemTaxes ?? []).map(({ taxId }) => taxId));
  return usualTaxes(manager.getTaxSettings(), taxed).map(taxSetting =>
    new ItemTax().copyWith({ taxId: taxSetting.id, taxSetting }),
  );
}

/** The first of its kind in a category has no neighbour to begin like: it is taxed as the shop's others are. */
export async function newItemAmong(items: readonly Item[], fields: Partial<Item>): Promise<Item> {
  const isFirst = !items.some(({ type }) => type === fields.type);
  return newItemBeside(items, isFirst ? { ...fields, itemTaxes: await readUsualTaxes() } : fields);
}
