/*
 * Builds menus from the top down, since each level needs the id of the one above, and then assigns
 * them to customers. Items and customers must exist already.
 */
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** What some customers buy at prices of their own. */
export function createMenus(records: Records, owner: OwnerPath, { menus = [] }: Shop) {
  const { add, find } = adder(records, owner);
  for (const menu of menus) {
    const catalogMenuId = add('menus', { name: menu.name, days: 0, scheduled: false });
    // The position in the description becomes the priority, for categories and for their items.
    Object.entries(menu.categories).forEach(([name, items], priority) => {
      const catalogMenuCategoryId = add('menu-categories', { catalogMenuId, name, priority });
      Object.entries(items).forEach(([item, prices], place) => {
        // An item listed without prices gets null, so nothing is overridden for it.
        const modifierOverrides = Object.keys(prices).length ? { ...prices, groups: [] } : null;
        add('menu-items', {
          catalogMenuCategoryId,
          itemId: find('items', item).id,
          priority: place,
          modifierOverrides,
        });
      });
    });
    // A customer holds one menu id, so a later menu naming the same person replaces the earlier
    // one.
    for (const customer of menu.customers) records.update(find('customers', customer, 'fullName'), { catalogMenuId });
  }
}
