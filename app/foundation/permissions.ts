import type { BusinessRolePermission } from '@/models/team/BusinessRole';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { BusinessUserRole } from '@/models/team/BusinessUser';

interface Member {
  role?: string | null;
  customRole?: { rolePermissions?: Partial<BusinessRolePermission>[] | null } | null;
}

/** Somebody acting alone has no role: callers who treat them as administrator test that first. */
export const hasManagerRights = (role: string | null | undefined) =>
  role === BusinessUserRole.ADMINISTRATOR || role === BusinessUserRole.MANAGER;

/** Managers may do everything and are never limited, unless the permission is asked of them too. */
export const hasPermission = (
  member: Member | null | undefined,
  permission: BusinessRolePermissionsEnum,
  options?: { applyToManagers?: boolean } | null,
) => {
  if (hasManagerRights(member?.role) && options?.applyToManagers !== true) {
    const { LIMIT_CUSTOMER_INFORMATION, LIMIT_STATS_VIEW } = BusinessRolePermissionsEnum;
    return permission !== LIMIT_CUSTOMER_INFORMATION && permission !== LIMIT_STATS_VIEW;
  }
  const granted = member?.customRole?.rolePermissions ?? [];
  return granted.some(entry => Number(entry.permissionId ?? entry.permission?.id) === Number(permission));
};
