import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi, type ItemsAndCategories } from '@/api/catalog';
import type { Owner } from '@/foundation/session';

/**
 * The catalog as the server has it now, each category with its items. One of any size is read without holding up the
 * screen; the answer of the last time spares reading again what has not changed.
 */
export async function readWholeCatalog({ userId, businessId }: Owner, known: ItemsAndCategories | null = null) {
  const client = ConnectionManager.getInstance(CatalogApi);
  const answer = await client.retrieveItemsAndCategories(userId, businessId, false, false, false, false, false, known);
  const categories = answer.categories.map(category => category.copyWith({ items: [] }));
  const byId = new Map(categories.map(category => [category.id, category]));
  for (const item of answer.items) byId.get(item.itemCategoryId)?.items?.push(item);
  return { categories, items: answer.items, answer };
}
