import { sleep } from '@/foundation/requests';
import { Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import type { Json } from '@/models/Model';
import type { ItemsAndCategories } from './catalog';

/** How long the screen may wait for its next turn. */
const TURN_MS = 16;

/** What each catalog was read from, for as long as somebody holds it. */
const texts = new WeakMap<ItemsAndCategories, string>();

/**
 * Reads a catalog of any size while the screen goes on answering. The one already known comes back when nothing in it has
 * changed: that costs a comparison, where 20,000 items take a slow device a second.
 */
export async function readCatalog(text: string, known?: ItemsAndCategories | null): Promise<ItemsAndCategories> {
  if (known && texts.get(known) === text) return known;
  const catalog: ItemsAndCategories = { items: [], categories: [] };
  let began = performance.now();
  for (const { items, ...fields } of JSON.parse(text).categories as Json[]) {
    const category = new ItemCategory().deserialize(fields);
    const { id, name, color } = category;
    const itemCategory = new ItemCategory().deserialize({ id, name, color });
    const own: Item[] = [];
    for (const item of items ?? []) {
      own.push(Object.assign(new Item().deserialize(item), { itemCategory }));
      if (performance.now() - began < TURN_MS) continue;
      await sleep(0);
      began = performance.now();
    }
    // As when it is read in one go, the category puts its items in order.
    category.items = own;
    category.deserialize();
    catalog.items = catalog.items.concat(category.items);
    category.items = [];
    catalog.categories.push(category);
  }
  texts.set(catalog, text);
  return catalog;
}
