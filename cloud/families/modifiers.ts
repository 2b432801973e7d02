import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Resource } from '../rest/resources';
import { groupComposer } from './catalog';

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
