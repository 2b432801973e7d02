/*
 * Declares modifier groups and the modifiers inside them as two resources, both under the
 * permission for managing the catalog. A modifier points to its group by itemModifierGroupId, and
 * answers are built by composers that come from the catalog's items.
 */
import { ItemModifier } from '@/models/catalog/ItemModifier';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';
import { modifierGroupFields } from './catalog/customers';
import { groupComposer, recipeComposer } from './catalog/items';

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/** The choices that items offer. */
export const modifiers: Family = {
  resources: {
    'modifier-groups': byManager(permission, {
      model: ItemModifierGroup,
      list: 'itemModifierGroups',
      ordered: true,
      public: modifierGroupFields,
      // Only the exact text "true" asks for resolved prices; a missing value or "1" passes false.
      compose: ({ records, owner, query }) => groupComposer(records, owner, query.get('resolvePrices') === 'true'),
    }),
    modifiers: byManager(permission, {
      model: ItemModifier,
      list: 'itemModifiers',
      ordered: true,
      parent: 'itemModifierGroupId',
      refs: { itemModifierGroupId: 'modifier-groups' },
      // An empty list becomes undefined, just as a missing one does.
      prepare: (_, { itemBundles, ...row }) => ({ ...row, itemBundles: itemBundles?.length ? itemBundles : undefined }),
      compose: ({ records, owner }) => {
        const recipe = recipeComposer(records, owner);
        // One recipe composer, made above, serves row after row.
        return row => ({ ...row, itemBundles: recipe(row.itemBundles) });
      },
    }),
  },
};
