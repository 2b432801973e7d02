import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi, type ItemsAndCategories } from '@/api/catalog';
import type { Owner } from '@/foundation/session';

/** As it was read last, for whom. */
let latest: { of: string; answer: ItemsAndCategories } | null = null;

/**
 * The catalog as the server has it now, each category with its items. One of any size is read without holding up the
 * screen, and only when something in it has changed.
 */
export async function readWholeCatalog({ userId, businessId }: Owner) {
  const client = ConnectionManager.getInstance(CatalogApi);
  const of = `${userId} ${businessId}`;
  const known = latest?.of === of ? latest.answer : null;
  const answer = await client.retrieveItemsAndCategories(userId, businessId, false, false, false, false, false, known);
  latest = { of, answer };
  const categories = answer.categories.map(category => category.copyWith({ items: [] }));
  const byId = new Map(categories.map(category => [category.id, category]));
  for (const item of answer.items) byId.get(item.itemCategoryId)?.items?.push(item);
  return { categories, items: answer.items };
}
