/*
 * Keeps menus made of catalog items: a menu holds categories, these hold entries, and an entry
 * names its item by id. Reading one menu goes down that chain in order of priority and fills in
 * the items, while lists get a lighter form without them. Generating a menu copies the category
 * names of the chosen items and adds what is not there yet. Once a menu is gone, the customers
 * that were tied to it are released. The family at the end ties all this to routes and resources.
 */
import { CatalogMenu, CatalogMenuCategory, CatalogMenuItem } from '@/models/catalog/CatalogMenu';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { announce } from '../rest/feed';
import { groupBy } from '../rest/groupBy';
import type { OwnerPath, Records, Row } from '../rest/records';
import { type Answer, byManager, byStaff } from '../rest/who';
import { byPriority, itemComposer, nextPlace } from './catalog/items';

/** Gives the entries of a menu their items. */
function entryComposer(records: Records, owner: OwnerPath) {
  // Made once for all entries, since making it reads the modifier groups, taxes and tags of the
  // owner.
  const compose = itemComposer(records, owner);
  return (entry: Row): Row => {
    const item = records.getOwn(owner, 'items', entry.itemId);
    // An entry whose item is not found still stays in the menu, without a composed item.
    return { ...entry, item: item && compose(item) };
  };
}

function menuView(records: Records, owner: OwnerPath, menu: Row) {
  const compose = entryComposer(records, owner);
  const itemsOf = ({ id: catalogMenuCategoryId }: Row) =>
    records.list('menu-items', owner, { catalogMenuCategoryId }).sort(byPriority).map(compose);
  const categories = records.list('menu-categories', owner, { catalogMenuId: menu.id }).sort(byPriority);
  return { ...menu, categories: categories.map(category => ({ ...category, items: itemsOf(category) })) };
}

/** For lists, which only tell whether and how much a menu holds. */
function contentsComposer(records: Records, owner: OwnerPath) {
  // Both collections are read once and grouped by parent, so that a list of many menus needs no
  // further reads. The entries are not sorted here and carry no items.
  const entries = groupBy(records.list('menu-items', owner), ({ catalogMenuCategoryId }) => catalogMenuCategoryId);
  const categories = groupBy(
    records.list('menu-categories', owner).sort(byPriority),
    ({ catalogMenuId }) => catalogMenuId,
  );
  return (menu: Row): Row => ({
    ...menu,
    categories: (categories.get(menu.id) ?? []).map(one => ({ ...one, items: entries.get(one.id) ?? [] })),
  });
}

/** The menu that an order is sold from, for its prices. */
export function readMenu(records: Records, owner: OwnerPath, id: unknown): CatalogMenu | null {
  // Gives a model built from the full view, not a plain row; without a record there is nothing to
  // build.
  const row = records.getOwn(owner, 'menus', id);
  return row && new CatalogMenu().deserialize(menuView(records, owner, row));
}

/** Puts items of the catalog on the menu, under categories named as theirs. What is there already stays as it is. */
const fillMenu: Answer = call => {
  const { records, owner, params, body } = call;
  const menu = ownRecord(call, 'menus', params.menuId);
  // Grows in the loop below, so that two items of the same new category share it, and the next new
  // one gets a place after it.
  const categories = records.list('menu-categories', owner, { catalogMenuId: menu.id });
  for (const id of body.itemIds ?? []) {
    const { itemCategoryId } = ownRecord(call, 'items', id);
    const name = records.getOwn(owner, 'item-categories', itemCategoryId)?.name ?? 'General';
    let category = categories.find(one => one.name === name);
    if (!category) {
      category = records.insert('menu-categories', owner, {
        catalogMenuId: menu.id,
        name,
        priority: nextPlace(categories),
      });
      categories.push(category);
    }
    // Read again for each item, so that an id named twice finds its first entry and is not added
    // again. After places 0 and 3 comes 4; an empty category begins at 0.
    const entries = records.list('menu-items', owner, { catalogMenuCategoryId: category.id });
    if (!entries.some(({ itemId }) => itemId === id))
      records.insert('menu-items', owner, {
        catalogMenuCategoryId: category.id,
        itemId: id,
        priority: nextPlace(entries),
        modifierOverrides: null,
      });
  }
  return menuView(records, owner, menu);
};

/** Customers without it buy from the catalog again, on every till. */
function releaseCustomers(call: Call, { id }: Row) {
  const { records, owner } = call;
  // As long as the menu is on record, its customers keep it.
  if (records.get('menus', id)) return;
  for (const customer of records.list('customers', owner, { catalogMenuId: id }))
    announce(call, 'customer', 'updated', records.update(customer, { catalogMenuId: null }));
}

/**
 * Goes to byManager for generating and for all three resources, while the route that reads one
 * menu uses byStaff.
 */
const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/** What a business sells to whom at other prices than the catalog's. */
export const catalogMenus: Family = {
  rules: {
    'POST BUSINESS_CATALOG_MENUS_GENERATE': byManager(permission, fillMenu),
    'GET BUSINESS_CATALOG_MENUS_GET': byStaff(call =>
      menuView(call.records, call.owner, ownRecord(call, 'menus', call.params.menuId)),
    ),
  },
  resources: {
    menus: byManager(permission, {
      model: CatalogMenu,
      list: 'menus',
      changed: releaseCustomers,
      compose: ({ records, owner }) => contentsComposer(records, owner),
    }),
    'menu-categories': byManager(permission, {
      model: CatalogMenuCategory,
      list: null,
      ordered: true,
      parent: 'catalogMenuId as menuId',
      refs: { catalogMenuId: 'menus' },
    }),
    'menu-items': byManager(permission, {
      model: CatalogMenuItem,
      list: null,
      ordered: true,
      unnamed: true,
      parent: 'catalogMenuCategoryId as categoryId',
      refs: { catalogMenuCategoryId: 'menu-categories', itemId: 'items' },
      compose: ({ records, owner }) => entryComposer(records, owner),
    }),
  },
};
