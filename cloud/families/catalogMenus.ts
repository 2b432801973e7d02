import { CatalogMenu } from '@/models/catalog/CatalogMenu';
import type { Rules } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { byPriority, ownRecord } from '../rest/resources';
import { itemComposer } from './catalog';

function itemsOf(records: Records, owner: OwnerPath, catalogMenuCategoryId: number) {
  const compose = itemComposer(records, owner);
  return records
    .list('menu-items', owner, { catalogMenuCategoryId })
    .sort(byPriority)
    .flatMap(entry => {
      const item = records.get('items', entry.itemId);
      return item ? [{ ...entry, item: compose(item) }] : [];
    });
}

const menuView = (records: Records, owner: OwnerPath, menu: Row) => ({
  ...menu,
  categories: records
    .list('menu-categories', owner, { catalogMenuId: menu.id })
    .sort(byPriority)
    .map(category => ({ ...category, items: itemsOf(records, owner, category.id) })),
});

/** The menu that an order is sold from, for its prices. */
export function readMenu(records: Records, owner: OwnerPath, id: unknown): CatalogMenu | null {
  const row = records.getOwn(owner, 'menus', id);
  return row && new CatalogMenu().deserialize(menuView(records, owner, row));
}

export const catalogMenuRules: Rules = {
  'GET BUSINESS_CATALOG_MENUS_RETRIEVE': ({ records, owner }) => ({ menus: records.list('menus', owner) }),
  'GET BUSINESS_CATALOG_MENUS_GET': call =>
    menuView(call.records, call.owner, ownRecord(call, 'menus', call.params.menuId)),
  'GET BUSINESS_CATALOG_MENU_ITEMS_RETRIEVE': call =>
    itemsOf(call.records, call.owner, ownRecord(call, 'menu-categories', call.query.get('categoryId')).id),
};
