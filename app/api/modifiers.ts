import { buildQueryString } from '@/foundation/requests';
import { ItemModifier } from '@/models/catalog/ItemModifier';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { ReorderEntry } from './catalog';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { list, nothing, one, simple } from './core/answers';

const groupRecord = (group: ItemModifierGroup) => ({
  name: group.name,
  requiredQuantity: group.requiredQuantity,
  maxQuantity: group.maxQuantity,
  popUpAutomatically: group.popUpAutomatically,
  priority: group.priority,
});

const readGroups = list(ItemModifierGroup, 'itemModifierGroups');

/** The choices offered with items, in groups, and what each choice takes from stock. */
export class ModifiersApi extends ApiCore {
  retrieveModifiersGroups(userId: Id, businessId: Id, resolvePrices = false) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_RETRIEVE' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_RETRIEVE';
    return this.call(key, { userId, businessId }, { query: buildQueryString({ resolvePrices }) }, readGroups);
  }

  retrieveModifiersGroupsPublic(userCode: Code, businessCode: Code, resolvePrices = false) {
    const key = userCode
      ? 'USER_ITEM_MODIFIERS_GROUPS_RETRIEVE_PUBLIC'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_RETRIEVE_PUBLIC';
    return this.call(key, { userCode, businessCode }, { query: buildQueryString({ resolvePrices }) }, readGroups);
  }

  retrieveModifierGroup(userId: Id, businessId: Id, modifierGroupId: Id) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_GET' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_GET';
    return this.call(key, { userId, businessId, modifierGroupId }, {}, one(ItemModifierGroup));
  }

  reorderItemsModifierGroups(userId: Id, businessId: Id, itemModifierGroups: ReorderEntry[]) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_REORDER' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_REORDER';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: { itemModifierGroups } }, nothing);
  }

  createModifierGroup(userId: Id, businessId: Id, group: ItemModifierGroup) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_CREATE' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_CREATE';
    const call = { method: 'POST', body: groupRecord(group) } as const;
    return this.call(key, { userId, businessId }, call, one(ItemModifierGroup));
  }

  updateModifierGroup(userId: Id, businessId: Id, group: ItemModifierGroup) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_UPDATE' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_UPDATE';
    const call = { method: 'PUT', body: groupRecord(group) } as const;
    return this.call(key, { userId, businessId, itemModifierGroupId: group.id }, call, one(ItemModifierGroup));
  }

  deleteModifierGroup(userId: Id, businessId: Id, itemModifierGroupId: Id) {
    const key = userId ? 'USER_ITEM_MODIFIERS_GROUPS_DELETE' : 'BUSINESS_ITEM_MODIFIERS_GROUPS_DELETE';
    return this.call(key, { userId, businessId, itemModifierGroupId }, { method: 'DELETE' }, simple);
  }

  // Modifiers of a group -----------------------------------------------------------------------------------------------

  retrieveModifiers(userId: Id, businessId: Id, itemModifierGroupId: Id) {
    const key = userId
      ? 'USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_RETRIEVE'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_RETRIEVE';
    return this.call(key, { userId, businessId, itemModifierGroupId }, {}, list(ItemModifier, 'itemModifiers'));
  }

  createModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, modifier: ItemModifier) {
    const key = userId
      ? 'USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_CREATE'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_CREATE';
    const call = { method: 'POST', body: this.buildModifierRecord(modifier) } as const;
    return this.call(key, { userId, businessId, itemModifierGroupId }, call, one(ItemModifier));
  }

  updateModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, modifier: ItemModifier) {
    const key = userId
      ? 'USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_UPDATE'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_UPDATE';
    const values = { userId, businessId, itemModifierGroupId, itemModifierId: modifier.id };
    return this.call(key, values, { method: 'PUT', body: this.buildModifierRecord(modifier) }, one(ItemModifier));
  }

  deleteModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, itemModifierId: Id) {
    const key = userId
      ? 'USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_DELETE'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_DELETE';
    const values = { userId, businessId, itemModifierGroupId, itemModifierId };
    return this.call(key, values, { method: 'DELETE' }, simple);
  }

  reorderItemsModifiers(userId: Id, businessId: Id, itemModifiers: ReorderEntry[]) {
    const key = userId
      ? 'USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_REORDER'
      : 'BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_REORDER';
    return this.call(key, { userId, businessId }, { method: 'PUT', body: { itemModifiers } }, nothing);
  }

  /** A modifier without a recipe takes nothing from stock. */
  serializeModifierItemBundles({ stockRecipe, itemBundles }: ItemModifier) {
    return (stockRecipe === false ? [] : (itemBundles ?? [])).map(
      ({ id, referenceItemId, quantity, unit, measure }) => ({ id, referenceItemId, quantity, unit, measure }),
    );
  }

  private buildModifierRecord(modifier: ItemModifier) {
    return {
      name: modifier.name,
      requiredQuantity: modifier.requiredQuantity,
      maxQuantity: modifier.maxQuantity,
      price: modifier.price,
      priority: modifier.priority ?? 0,
      stockRecipe: modifier.stockRecipe,
      itemBundles: this.serializeModifierItemBundles(modifier),
    };
  }
}
