import { BusinessRoleType, BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import {
  isAlwaysOnManagerLauncherPermission,
  OPERATION_LAUNCHER_EXTRA_PERMISSIONS,
  withManagerAlwaysEnabledPermissions,
} from '@/shell/launcher/launcherPolicy';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';

// What ticking a permission does to the others of a role.

const MANAGER = BusinessRoleType.MANAGER;
/** Nobody limits a manager. */
const limits: readonly Permission[] = [Permission.LIMIT_CUSTOMER_INFORMATION, Permission.LIMIT_STATS_VIEW];

const extrasOf = (permission: Permission) => OPERATION_LAUNCHER_EXTRA_PERMISSIONS[permission] ?? [];
const isHidden = (type: BusinessRoleType, permission: Permission) =>
  type === MANAGER && isAlwaysOnManagerLauncherPermission(permission);

/** A way into the launcher brings all that goes with it, and takes it along. */
export function togglePermission(selected: Permission[], permission: Permission, type: BusinessRoleType): Permission[] {
  if (isHidden(type, permission)) return selected;
  const own = [permission, ...extrasOf(permission)];
  return selected.includes(permission)
    ? selected.filter(one => !own.includes(one))
    : [...new Set([...selected, ...own])];
}

/** What an older version saved without the way to it. */
export function withoutHiddenLauncherExtras(selected: Permission[]): Permission[] {
  const ways = Object.keys(OPERATION_LAUNCHER_EXTRA_PERMISSIONS).map(Number) as Permission[];
  const hidden = ways.filter(way => !selected.includes(way)).flatMap(extrasOf);
  return selected.filter(one => !hidden.includes(one));
}

export const permissionsToSave = (selected: Permission[], type: BusinessRoleType) =>
  withManagerAlwaysEnabledPermissions(
    type,
    type === MANAGER ? selected.filter(one => !limits.includes(one)) : selected,
  );

/** Those that can be ticked now, each way into the launcher before what goes with it. */
export const shownPermissions = (ways: Permission[], selected: Permission[], type: BusinessRoleType) =>
  ways.flatMap(permission => {
    const hidden = isHidden(type, permission);
    const extras = hidden || selected.includes(permission) ? extrasOf(permission) : [];
    return [
      ...(hidden ? [] : [{ permission, isExtra: false }]),
      ...extras.map(extra => ({ permission: extra, isExtra: true })),
    ];
  });

/** Managers open the drawer and talk to customers anyway. */
export const generalPermissions = (type: BusinessRoleType): Permission[] =>
  type === MANAGER
    ? []
    : [Permission.ALLOW_MANUAL_DRAWER_OPEN, ...(canOpen(Screens.CHAT) ? [Permission.CUSTOMER_CHATS] : []), ...limits];
