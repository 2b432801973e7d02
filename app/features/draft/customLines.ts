import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { type Item, ItemType } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { Tag } from '@/models/catalog/Tag';
import type { Json } from '@/models/Model';
import type { OrderProduct } from '@/models/orders/OrderProduct';

export const normalizeCustomItemName = (name: string | null | undefined) => (name ?? '').trim().toLowerCase();

/** Every item once: those that stand for themselves come before those that only a category names. */
export function flattenCatalogItems(items: readonly Item[], categories: readonly ItemCategory[]): Item[] {
  const byId = new Map<number, Item>();
  for (const item of items) if (item.id !== null) byId.set(item.id, item);
  for (const item of categories.flatMap(category => category.items ?? []))
    if (item.id !== null && !byId.has(item.id)) byId.set(item.id, item);
  return [...byId.values()];
}

/** A product of the catalog that goes by the same name at the same price. */
export function findDuplicateCatalogItem(items: readonly Item[], name: string, price: number): Item | null {
  const wanted = normalizeCustomItemName(name);
  const cost = roundToTwoDecimals(price);
  const isSame = (item: Item) =>
    (!item.type || item.type === ItemType.PRODUCT) &&
    normalizeCustomItemName(item.name) === wanted &&
    roundToTwoDecimals(toAmount(item.price)) === cost;
  return (wanted && items.find(isSame)) || null;
}

// Without a catalog item, the line itself says which stations prepare it.

export const kitchenTagsFromProduct = ({ metadata }: Pick<OrderProduct, 'metadata'>): Tag[] =>
  (Array.isArray(metadata?.kitchenTags) ? metadata.kitchenTags : []).map((tag: Json) => new Tag().deserialize(tag));

export const kitchenTagsMetadata = (metadata: Json | null | undefined, tags: readonly Tag[]): Json => ({
  ...metadata,
  kitchenTags: tags.map(tag => tag.toJSON()),
});
