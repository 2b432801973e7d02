import { themeColors } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { permissionNames } from '@/foundation/texts/permissions/permissionNames';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { APP_LAUNCHER_SECTIONS } from '@/shell/launcher/launcherTable';
import { canOpen } from '@/shell/navigation/screenFiles';

const texts = textsOf(launcher, permissionNames);
const apps = APP_LAUNCHER_SECTIONS.flatMap(section => section.apps);

/** Where several entries of the launcher ask for the same permission: the one whose name says it all. */
const mainApps: Partial<Record<Permission, string>> = {
  [Permission.LAUNCHER_APPOINTMENTS]: 'calendar',
  [Permission.LAUNCHER_CATALOG]: 'catalog',
  [Permission.LAUNCHER_ANALYTICS]: 'stats',
};

/** As people know it from the launcher; null for one that opens nothing there. */
export function getLauncherPermissionPresentation(permission: Permission) {
  const own = apps.filter(app => app.permission === permission);
  const app = own.find(({ id }) => id === mainApps[permission]) ?? own[0];
  return app ? { icon: app.icon, iconColor: themeColors[app.colorKey], title: texts[app.titleKey] } : null;
}

/** What it opens, where that is more than one thing. */
export function launcherPermissionText(permission: Permission) {
  const titles = apps
    .filter(app => app.permission === permission && canOpen(app.screen))
    .map(app => texts[app.titleKey]);
  return titles.length > 1 ? titles.join(', ') : undefined;
}

export const permissionTitle = (permission: Permission) =>
  texts.getString(`permissions_${permission}`) ?? getLauncherPermissionPresentation(permission)?.title ?? '';

const isWay = (permission: Permission) => Permission[permission].startsWith('LAUNCHER_');

/** Each way into the launcher for which this build has a screen, in the order of the launcher. */
export const launcherPermissions = () => [
  ...new Set(apps.filter(app => isWay(app.permission) && canOpen(app.screen)).map(app => app.permission)),
];
