/*
 * Checks how role and list decide together: a manager is answered from the role alone, until
 * `applyToManagers` sends the question through the same list as a professional's.
 */
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { hasPermission as may } from './permissions';

test('managers are never limited, professionals may what their role lists', () => {
  // The first entry names its permission by `permissionId`, the second by the nested
  // `permission.id`; both forms have to grant.
  const customRole = { rolePermissions: [{ permissionId: Permission.ORDER_CANCEL }, { permission: { id: 5 } }] };
  const manager = { role: BusinessUserRole.MANAGER, customRole };
  const professional = { role: BusinessUserRole.PROFESSIONAL, customRole };
  expect([may(manager, Permission.LIMIT_STATS_VIEW), may(manager, Permission.VIEW_ALL_APPOINTMENTS)]).toEqual([
    false,
    true,
  ]);
  for (const member of [manager, professional]) {
    const options = { applyToManagers: true };
    expect(may(member, Permission.VIEW_ALL_APPOINTMENTS, options)).toBe(false);
    expect(may(member, Permission.ORDER_CANCEL, options)).toBe(true);
    // Granted by the second entry, whose nested id 5 is used because `permissionId` is absent.
    expect(may(member, Permission.ORDER_REOPEN, options)).toBe(true);
  }
  // Without a custom role or a member the list falls back to empty, so the answer is false rather
  // than an error.
  expect([
    may({ role: BusinessUserRole.PROFESSIONAL }, Permission.ORDER_CANCEL),
    may(null, Permission.ORDER_CANCEL),
  ]).toEqual([false, false]);
});
