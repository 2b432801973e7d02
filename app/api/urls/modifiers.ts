/**
 * Paths for modifier groups and the modifiers inside them, paired for user and business owners. A
 * group is addressed in the path, while a modifier names its parent through itemModifierGroupId in
 * the query. The placeholder for a group's path id differs by key: the GET pair uses
 * :modifierGroupId, but update and delete use :itemModifierGroupId, so parameters cannot be reused
 * between them unchanged. Reordering uses a fixed reorder segment and puts no group id in the URL,
 * even for modifiers. The public lists swap ids for userCode or businessCode. Create and retrieve
 * share collection paths and differ by HTTP method.
 */
export const url = {
  USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_CREATE: 'v1/users/:userId/modifiers?itemModifierGroupId=:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_CREATE:
    'v1/businesses/:businessId/modifiers?itemModifierGroupId=:itemModifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_CREATE: 'v1/users/:userId/modifier-groups',
  BUSINESS_ITEM_MODIFIERS_GROUPS_CREATE: 'v1/businesses/:businessId/modifier-groups',
  USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_DELETE:
    'v1/users/:userId/modifiers/:itemModifierId?itemModifierGroupId=:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_DELETE:
    'v1/businesses/:businessId/modifiers/:itemModifierId?itemModifierGroupId=:itemModifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_DELETE: 'v1/users/:userId/modifier-groups/:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_DELETE: 'v1/businesses/:businessId/modifier-groups/:itemModifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_REORDER: 'v1/users/:userId/modifier-groups/reorder',
  BUSINESS_ITEM_MODIFIERS_GROUPS_REORDER: 'v1/businesses/:businessId/modifier-groups/reorder',
  USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_REORDER: 'v1/users/:userId/modifiers/reorder',
  BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_REORDER: 'v1/businesses/:businessId/modifiers/reorder',
  USER_ITEM_MODIFIERS_GROUPS_GET: 'v1/users/:userId/modifier-groups/:modifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_GET: 'v1/businesses/:businessId/modifier-groups/:modifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_RETRIEVE: 'v1/users/:userId/modifiers?itemModifierGroupId=:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_RETRIEVE:
    'v1/businesses/:businessId/modifiers?itemModifierGroupId=:itemModifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_RETRIEVE: 'v1/users/:userId/modifier-groups',
  BUSINESS_ITEM_MODIFIERS_GROUPS_RETRIEVE: 'v1/businesses/:businessId/modifier-groups',
  USER_ITEM_MODIFIERS_GROUPS_RETRIEVE_PUBLIC: 'v1/public/users/:userCode/modifier-groups',
  BUSINESS_ITEM_MODIFIERS_GROUPS_RETRIEVE_PUBLIC: 'v1/public/businesses/:businessCode/modifier-groups',
  USER_ITEM_MODIFIERS_GROUPS_MODIFIERS_UPDATE:
    'v1/users/:userId/modifiers/:itemModifierId?itemModifierGroupId=:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_MODIFIERS_UPDATE:
    'v1/businesses/:businessId/modifiers/:itemModifierId?itemModifierGroupId=:itemModifierGroupId',
  USER_ITEM_MODIFIERS_GROUPS_UPDATE: 'v1/users/:userId/modifier-groups/:itemModifierGroupId',
  BUSINESS_ITEM_MODIFIERS_GROUPS_UPDATE: 'v1/businesses/:businessId/modifier-groups/:itemModifierGroupId',
} as const;
