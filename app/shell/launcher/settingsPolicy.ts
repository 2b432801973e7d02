import { hasManagerRights } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { ApplicationManager } from '../session/ApplicationManager';
import { hasSettingsLauncherPermission, isLauncherFeatureVisible } from './launcherPolicy';
import { APP_LAUNCHER_SECTIONS } from './launcherTable';

/** Managers see every option. An administrator who was given a role of the business has chosen to see less. */
export function professionalSettingsShowAll(): boolean {
  const acting = ApplicationManager.getInstance().resolveEntity();
  const chosen = acting?.role === BusinessUserRole.ADMINISTRATOR && !!acting.businessUser?.customRoleId;
  return !chosen && hasManagerRights(acting?.role);
}

/** Whether the permission opens settings: the member holds it, and the business uses what it is for. */
export function launcherPermissionVisible(permission: Permission): boolean {
  const app = APP_LAUNCHER_SECTIONS.flatMap(({ apps }) => apps).find(one => one.permission === permission);
  return isLauncherFeatureVisible(app?.visible) && hasSettingsLauncherPermission(permission);
}

/** Whether a member's role lets her see the option; it names the permissions of which one is enough. */
export function isProfessionalSettingsOptionAllowed(id: string, permissions: Permission[] = []): boolean {
  if (id === 'presence' && !ApplicationManager.getInstance().getBusiness()) return false;
  if (id === 'fulfillment_delivery_settings') return hasSettingsLauncherPermission(Permission.LAUNCHER_FULFILLMENT);
  return professionalSettingsShowAll() || !permissions.length || permissions.some(launcherPermissionVisible);
}
