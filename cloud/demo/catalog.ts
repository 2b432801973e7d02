import type { OwnerPath, Records } from '../rest/records';
import { appointments, choices, type Dish, menu } from './menu';

const taxes = [
  { name: 'Meals tax', type: 'item', category: 'tax', rate: 0.08, default: true },
  { name: 'Sales tax', type: 'item', category: 'tax', rate: 0.055, default: false },
  {
    name: 'Packaging',
    type: 'order',
    category: 'fee',
    fixed: 0.25,
    rate: 0,
    default: false,
    autoTakeOut: true,
    autoDelivery: true,
  },
];

/** The catalog of the café: what it sells, with the choices, taxes and tickets that belong to it. */
export function createCatalog(records: Records, owner: OwnerPath) {
  const createdAt = new Date().toISOString();
  const account = { businessId: Number(owner.split('/')[1]), createdAt };
  const add = (collection: string, data: object) => records.insert(collection, owner, { ...data, ...account }).id;
  const named = <T extends { name: string }>(collection: string, list: T[]) =>
    new Map(list.map(one => [one.name, add(collection, one)]));

  const taxIds = named(
    'taxes',
    taxes.map(tax => ({ enabled: true, generateTips: false, ...tax })),
  );
  const tagIds = named('tags', [
    { name: 'Bar', type: 'items', estimatedCompletionTime: 4 },
    { name: 'Kitchen', type: 'items', estimatedCompletionTime: 10 },
    { name: 'Regular', type: 'customers' },
  ]);
  const groupIds = new Map(
    choices.map(({ name, required, max, popUp = false, options }, priority) => {
      const limits = { requiredQuantity: required, maxQuantity: max, popUpAutomatically: popUp };
      const itemModifierGroupId = add('modifier-groups', { name, ...limits, priority });
      Object.entries(options).forEach(([option, price], place) => {
        const modifier = { name: option, price, priority: place, requiredQuantity: 0, maxQuantity: 1 };
        add('modifiers', { itemModifierGroupId, ...modifier, stockRecipe: false });
      });
      return [name, itemModifierGroupId];
    }),
  );

  const addItem = (itemCategoryId: number, priority: number, dish: Dish, more: object) =>
    add('items', {
      type: 'product',
      name: dish.name,
      description: dish.description ?? null,
      price: dish.price,
      currency: 'usd',
      status: 'active',
      itemCategoryId,
      priority,
      allergens: dish.allergens ?? [],
      allowedServiceTypeLocal: true,
      allowedTaxes: true,
      requiresPreparation: true,
      supportUnreferencedRefund: false,
      ...more,
      ...dish.more,
    });

  const categoryIds = new Map<string, number>();
  menu.forEach(({ name, color, dishes, tag, tax, groups = [] }, priority) => {
    const categoryId = add('item-categories', { name, color, priority });
    categoryIds.set(name, categoryId);
    dishes.forEach((dish, place) => {
      const isTaxed = (dish.more as { allowedTaxes?: boolean } | undefined)?.allowedTaxes !== false;
      const links = {
        itemModifierGroupIds: (dish.groups ?? groups).map(group => groupIds.get(group)),
        itemTaxIds: tax && isTaxed ? [taxIds.get(tax)] : [],
        itemTagIds: tag ? [tagIds.get(tag)] : [],
      };
      addItem(categoryId, place, dish, links);
    });
  });

  const team = records.list('business-users', owner).map(member => records.get('users', member.userId)!);
  const { name, color, dishes } = appointments;
  const categoryId = add('item-categories', { name, color, priority: menu.length });
  dishes.forEach(({ minutes, by, ...dish }, place) => {
    const terms = { type: 'service', duration: minutes, allowedCustomization: true, requiresPreparation: false };
    const itemId = addItem(categoryId, place, dish, terms);
    for (const { id: userId } of team.filter(one => by.includes(one.firstName))) {
      const places = { allowedServiceTypeLocal: true, allowedServiceTypeOnSite: false, ...dish.more };
      add('item-assignations', { itemId, userId, price: dish.price, duration: minutes, currency: 'usd', ...places });
    }
  });
  return categoryIds;
}
