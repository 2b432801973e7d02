import { CatalogMenuSessionCache } from '@/features/draft/caches/CatalogMenuSessionCache';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { EventAction, EventManager } from '@/foundation/EventManager';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';

// After each write to the catalog: the next sale reads it anew, and whoever shows it hears of the change.

/** Enough where only an order has changed, which the screen shows already. */
export const forgetSold = () => {
  ItemManager.getInstance().invalidateItemsAndCategoriesCache();
  CatalogMenuSessionCache.invalidate(null);
};

export function announceItem(item: Item, action: EventAction) {
  forgetSold();
  if (action === EventAction.DELETE) ItemManager.getInstance().removeItem(item);
  else ItemManager.getInstance().setItemInsideCategory(item);
}

export function announceCategory(itemCategory: ItemCategory, action: EventAction) {
  forgetSold();
  if (action === EventAction.DELETE) ItemManager.getInstance().removeItemCategory(itemCategory);
  else ItemManager.getInstance().setItemCategory(itemCategory);
}

/** The selections of the catalog that are sold at other prices. */
export function announceMenus() {
  forgetSold();
  EventManager.getInstance().dispatchEvent('CATALOG_MENU_CHANGED', { action: EventAction.UPDATE });
}

/** Much of it has changed at once. */
export function announceCatalog() {
  forgetSold();
  EventManager.getInstance().dispatchEvent('CATEGORY_CHANGED', { action: EventAction.UPDATE });
}
