/*
 * Maintains groups of modifiers and the modifiers inside them, for an owner who is signed in, and
 * reads the groups for the public by code. Groups and modifiers are saved separately:
 * `groupRecord` leaves out the modifiers of a group, which have requests of their own under the id
 * of that group. A new group must therefore be created first, and the id from its answer used for
 * its modifiers. Putting either in a new sequence is again a request of its own, with a list of
 * entries in the body.
 */
import { buildQueryString } from '@/foundation/requests';
import { ItemModifier } from '@/models/catalog/ItemModifier';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { ReorderEntry } from './catalog';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list, nothing, one, simple } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/modifiers';

/**
 * Changing the modifiers held by a group object and saving the group does not save them, since no
 * list of them is named here.
 */
const groupRecord = (group: ItemModifierGroup) =>
  pick(group, 'name', 'requiredQuantity', 'maxQuantity', 'popUpAutomatically', 'priority');

/**
 * One reader for the signed-in and the public list, which differ in their address and not in what
 * they return.
 */
const readGroups = list(ItemModifierGroup, 'itemModifierGroups');

/** The choices offered with items, in groups, and what each choice takes from stock. */
export class ModifiersApi extends ApiCore {
  retrieveModifiersGroups(userId: Id, businessId: Id, resolvePrices = false) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_RETRIEVE, { userId, businessId });
    const query = buildQueryString({ resolvePrices });
    // The name given to `keep` holds the business, or `own` without one, and the query. Lists with
    // and without resolved prices thus have different names and cannot be taken for each other.
    return this.get(address, readGroups, { query, keep: `modifiers ${businessId || 'own'} ${query}` });
  }

  retrieveModifiersGroupsPublic(userCode: Code, businessCode: Code, resolvePrices = false) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_RETRIEVE_PUBLIC, { userCode, businessCode });
    // Unlike the list for the signed-in owner, this request passes no `keep`.
    return this.get(address, readGroups, { query: buildQueryString({ resolvePrices }) });
  }

  retrieveModifierGroup(userId: Id, businessId: Id, modifierGroupId: Id) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_GET, { userId, businessId, modifierGroupId });
    return this.get(address, one(ItemModifierGroup));
  }

  reorderItemsModifierGroups(userId: Id, businessId: Id, itemModifierGroups: ReorderEntry[]) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_REORDER, { userId, businessId });
    return this.put(address, { itemModifierGroups }, nothing);
  }

  createModifierGroup(userId: Id, businessId: Id, group: ItemModifierGroup) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_CREATE, { userId, businessId });
    return this.post(address, groupRecord(group), one(ItemModifierGroup));
  }

  updateModifierGroup(userId: Id, businessId: Id, group: ItemModifierGroup) {
    // The id comes from the group itself, so it must be one that the server has already numbered;
    // `groupRecord` does not send it in the body.
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_UPDATE, {
      userId,
      businessId,
      itemModifierGroupId: group.id,
    });
    return this.put(address, groupRecord(group), one(ItemModifierGroup));
  }

  deleteModifierGroup(userId: Id, businessId: Id, itemModifierGroupId: Id) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_DELETE, { userId, businessId, itemModifierGroupId });
    return this.delete(address, simple);
  }

  // Modifiers of a group -----------------------------------------------------------------------------------------------

  retrieveModifiers(userId: Id, businessId: Id, itemModifierGroupId: Id) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_RETRIEVE, {
      userId,
      businessId,
      itemModifierGroupId,
    });
    return this.get(address, list(ItemModifier, 'itemModifiers'));
  }

  createModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, modifier: ItemModifier) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_CREATE, {
      userId,
      businessId,
      itemModifierGroupId,
    });
    return this.post(address, this.buildModifierRecord(modifier), one(ItemModifier));
  }

  updateModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, modifier: ItemModifier) {
    // The modifier brings its own id, while the group it belongs to must be given apart.
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_UPDATE, {
      userId,
      businessId,
      itemModifierGroupId,
      itemModifierId: modifier.id,
    });
    return this.put(address, this.buildModifierRecord(modifier), one(ItemModifier));
  }

  deleteModifier(userId: Id, businessId: Id, itemModifierGroupId: Id, itemModifierId: Id) {
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_DELETE, {
      userId,
      businessId,
      itemModifierGroupId,
      itemModifierId,
    });
    return this.delete(address, simple);
  }

  reorderItemsModifiers(userId: Id, businessId: Id, itemModifiers: ReorderEntry[]) {
    // No group is named in this address, unlike the other requests for modifiers; the entries
    // alone say what is moved.
    const address = atOwner(url.USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_REORDER, { userId, businessId });
    return this.put(address, { itemModifiers }, nothing);
  }

  /** A modifier without a recipe takes nothing from stock. */
  serializeModifierItemBundles({ stockRecipe, itemBundles }: ItemModifier) {
    // Only an exact false empties the list. With `stockRecipe` undefined and two bundles both are
    // sent; with false the answer is [], whatever the modifier still holds. Missing bundles also
    // give [], so the server gets a list in each case. Every bundle is cut down to the five fields
    // named here.
    return (stockRecipe === false ? [] : (itemBundles ?? [])).map(
      ({ id, referenceItemId, quantity, unit, measure }) => ({ id, referenceItemId, quantity, unit, measure }),
    );
  }

  /**
   * Create and update both send this record. A missing priority becomes 0, while a price that is
   * missing is passed on as it is. The bundles go through `serializeModifierItemBundles`, so that
   * they cannot contradict `stockRecipe`.
   */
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
