import { BusinessRolePermissionsEnum } from '@/models/BusinessRole';
import { groupComposer } from './catalog';
import type { Resource } from './rest/resources';

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

export const modifierResources: Record<string, Resource> = {
  'modifier-groups': {
    list: 'itemModifierGroups',
    ordered: true,
    open: true,
    permission,
    compose: ({ records, owner, query }) => groupComposer(records, owner, query.get('resolvePrices') === 'true'),
  },
  modifiers: { list: 'itemModifiers', parent: 'itemModifierGroupId', ordered: true, permission },
};
