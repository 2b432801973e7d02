import type { OwnerPath, Records } from '../rest/records';

/** What the café delivers to the offices around it, at prices of their own. */
const office = {
  name: 'Office Catering',
  categories: {
    'For the Meeting': {
      'Butter Croissant': { adjustmentRate: -10 },
      'Blueberry Muffin': { adjustmentRate: -10 },
      'Granola Bowl': {},
    },
    Coffee: { 'Filter Coffee': { priceOverride: 2.5 }, Latte: { adjustmentFixed: -0.5 }, Cappuccino: {} },
  } as Record<string, Record<string, object>>,
  customers: ['Lighthouse Design Studio', 'Old Port Books'],
};

export function createMenus(records: Records, owner: OwnerPath) {
  const createdAt = new Date().toISOString();
  const account = { businessId: Number(owner.split('/')[1]), createdAt };
  const add = (collection: string, data: object) => records.insert(collection, owner, { ...data, ...account }).id;
  const catalogMenuId = add('menus', { name: office.name, days: 0, scheduled: false });
  Object.entries(office.categories).forEach(([name, dishes], priority) => {
    const catalogMenuCategoryId = add('menu-categories', { catalogMenuId, name, priority });
    Object.entries(dishes).forEach(([dish, prices], place) => {
      const [item] = records.list('items', owner, { name: dish });
      const modifierOverrides = Object.keys(prices).length ? { ...prices, groups: [] } : null;
      add('menu-items', { catalogMenuCategoryId, itemId: item.id, priority: place, modifierOverrides });
    });
  });
  for (const fullName of office.customers)
    for (const customer of records.list('customers', owner, { fullName })) records.update(customer, { catalogMenuId });
}
