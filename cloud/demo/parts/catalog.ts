import type { OwnerPath, Records } from '../../rest/records';
import type { Offer, Shop } from '../Shop';
import { adder } from './adder';

/** What the shop sells, with the choices, taxes, tickets and people that belong to it. */
export function createCatalog(records: Records, owner: OwnerPath, shop: Shop) {
  const { add, find } = adder(records, owner);
  for (const tax of shop.taxes) add('taxes', { enabled: true, generateTips: false, ...tax });
  for (const tag of shop.tags) add('tags', tag);
  shop.choices.forEach(({ name, required, max, popUp = false, options }, priority) => {
    const limits = { requiredQuantity: required, maxQuantity: max, popUpAutomatically: popUp };
    const itemModifierGroupId = add('modifier-groups', { name, ...limits, priority });
    Object.entries(options).forEach(([option, price], place) => {
      const modifier = { name: option, price, priority: place, requiredQuantity: 0, maxQuantity: 1 };
      add('modifiers', { itemModifierGroupId, ...modifier, stockRecipe: false });
    });
  });

  const team = records.list('business-users', owner).map(member => records.get('users', member.userId)!);
  const offerTo = (itemId: number, { price, minutes: duration, by = [], more }: Offer) => {
    for (const { id: userId } of team.filter(one => by.includes(one.firstName))) {
      const places = { allowedServiceTypeLocal: true, allowedServiceTypeOnSite: false, ...more };
      add('item-assignations', { itemId, userId, price, duration, currency: shop.currency, ...places });
    }
  };

  shop.sections.forEach(({ name, color, items, tag, tax, groups = [] }, priority) => {
    const itemCategoryId = add('item-categories', { name, color, priority });
    items.forEach((offer, place) => {
      const { minutes, price, description = null, allergens = [], more } = offer;
      const isTaxed = (more as { allowedTaxes?: boolean } | undefined)?.allowedTaxes !== false;
      const appointment = { type: 'service', duration: minutes, allowedCustomization: true };
      const itemId = add('items', {
        ...(minutes ? appointment : { type: 'product' }),
        name: offer.name,
        description,
        price,
        currency: shop.currency,
        status: 'active',
        itemCategoryId,
        priority: place,
        allergens,
        allowedServiceTypeLocal: true,
        allowedTaxes: true,
        requiresPreparation: !minutes,
        supportUnreferencedRefund: false,
        itemModifierGroupIds: (offer.groups ?? groups).map(group => find('modifier-groups', group).id),
        itemTaxIds: tax && isTaxed ? [find('taxes', tax).id] : [],
        itemTagIds: [offer.tag ?? tag ?? []].flat().map(one => find('tags', one).id),
        ...more,
      });
      offerTo(itemId, offer);
    });
  });
}
