import {
  type BusinessRole,
  BusinessRoleType,
  BusinessRolePermissionsEnum as Permission,
} from '@/models/team/BusinessRole';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { Screens } from '../navigation/Screens';
import { canOpen } from '../navigation/screenFiles';
import { ApplicationManager } from '../session/ApplicationManager';
import type { LauncherApp, LauncherFeature } from './launcherTable';

// Who finds which way into a feature. Nothing is kept: each answer holds for the session as it is when somebody asks.

const application = () => ApplicationManager.getInstance();

// What the business uses -----------------------------------------------------------------------------------------------

const features: Record<LauncherFeature, () => boolean> = {
  appointments: () => !application().isAppointmentsDisabled(),
  tables: () => application().isTableManagementEnabled(),
  stats: () => !application().isStatsViewLimited(),
  vehicle: () => application().getBusinessCategory()?.vehicleRequired === true,
  fulfillment: () => application().isFulfillmentEnabled(),
  delivery: () => application().isDeliveryTrackingEnabled(),
  cash: () => application().isCashReconciliationEnabled(),
  /** Nobody eats in a car wash, unless it has tables. */
  menus: () => !features.vehicle() || features.tables(),
};
export const isLauncherFeatureVisible = (feature?: LauncherFeature) => !feature || features[feature]();

// What the member's role allows ----------------------------------------------------------------------------------------

/** The role that the business has made for the acting member, if any. */
function assignedCustomRole(): BusinessRole | null {
  const role = application().resolveEntity()?.businessUser?.customRole;
  return role?.id ? role : null;
}

const alwaysOnForManagers: readonly Permission[] = [Permission.LAUNCHER_SETTINGS];
export const isAlwaysOnManagerLauncherPermission = (permission: Permission) => alwaysOnForManagers.includes(permission);

/** What a role of that type is saved with: managers cannot be locked out of the settings. */
export const withManagerAlwaysEnabledPermissions = (type: BusinessRoleType | null, permissions: Permission[]) =>
  type === BusinessRoleType.MANAGER ? [...new Set([...permissions, ...alwaysOnForManagers])] : permissions;

/**
 * What else a role can allow to those whom it gives a way into the launcher. Whoever loses the way loses these with it.
 */
export const OPERATION_LAUNCHER_EXTRA_PERMISSIONS: { [P in Permission]?: readonly Permission[] } = {
  [Permission.LAUNCHER_ORDERS]: [Permission.ORDER_CANCEL, Permission.ORDER_REOPEN, Permission.VIEW_ALL_ORDERS],
  [Permission.LAUNCHER_APPOINTMENTS]: [Permission.VIEW_ALL_APPOINTMENTS],
  [Permission.LAUNCHER_CATALOG]: [Permission.ALLOW_CATALOG_MANAGEMENT],
  [Permission.LAUNCHER_SETTINGS]: [Permission.ALLOW_DEVICE_MANAGEMENT],
};

const lists = (role: BusinessRole, permission: Permission) =>
  (role.rolePermissions ?? []).some(entry => Number(entry.permissionId ?? entry.permission?.id) === Number(permission));

/**
 * What leads to an act that the business allows to some is no mere way, nor what tells wages: without a role it is open to
 * managers alone.
 */
const forTrusted = [Permission.LAUNCHER_EXPENSES, Permission.LAUNCHER_FINANCIAL_ACCOUNTS];
const isWay = (permission: Permission) =>
  Permission[permission].startsWith('LAUNCHER_') && !forTrusted.includes(permission);

/** For settings, and for a device that its operators share. */
export function hasSettingsLauncherPermission(permission: Permission): boolean {
  const role = assignedCustomRole();
  if (!role) return isWay(permission) || application().hasProfessionalPermission(permission);
  const always = role.roleType === BusinessRoleType.MANAGER && isAlwaysOnManagerLauncherPermission(permission);
  return always || lists(role, permission);
}

/** For home, tabs and screens: there everybody reaches the settings, which show her what she may change. */
export const hasProfessionalLauncherPermission = (permission: Permission) =>
  permission === Permission.LAUNCHER_SETTINGS || hasSettingsLauncherPermission(permission);

// What is shown --------------------------------------------------------------------------------------------------------

/** Anybody who works with one of these has reservations to look at. */
const forReservations = [Permission.LAUNCHER_APPOINTMENTS, Permission.LAUNCHER_ORDERS, Permission.LAUNCHER_FINE_DINING];

const isAppAllowed = ({ id, screen, permission, visible }: LauncherApp, holds: (permission: Permission) => boolean) =>
  canOpen(screen) &&
  (id !== 'web_presence' || !!application().getBusiness()) &&
  isLauncherFeatureVisible(visible) &&
  (id === 'reservations' ? forReservations : [permission]).some(holds);

export const isProfessionalHomeAppAllowed = (app: LauncherApp) =>
  !app.hidden && isAppAllowed(app, hasProfessionalLauncherPermission);
/** For the launcher of a device that its operators share: there a role must list the settings, too. */
export const isLauncherAppAllowed = (app: LauncherApp) => isAppAllowed(app, hasSettingsLauncherPermission);

/** Professionals look up there what they perform; those whose role lets them edit the catalog do. */
export function catalogScreen(): Screens {
  const isProfessional = application().resolveEntity()?.role === BusinessUserRole.PROFESSIONAL;
  const mayEdit = application().hasProfessionalPermission(Permission.ALLOW_CATALOG_MANAGEMENT);
  return isProfessional && !mayEdit ? Screens.ITEM_SERVICE_CATEGORIES_UNMUTABLE : Screens.ITEM_SERVICE_CATEGORIES;
}
/** Where an entry leads this person. */
export const screenOf = ({ screen }: LauncherApp) =>
  screen === Screens.ITEM_SERVICE_CATEGORIES ? catalogScreen() : screen;

type Needs = { [S in Screens]?: { feature?: LauncherFeature; permission?: Permission } };

/** A tab that is not named here is always shown. */
const needsOfTabs: Needs = {
  [Screens.CALENDAR]: { feature: 'appointments', permission: Permission.LAUNCHER_APPOINTMENTS },
  [Screens.TABLE_MANAGEMENT_TAB]: { feature: 'tables', permission: Permission.LAUNCHER_FINE_DINING },
  [Screens.ORDER_TRAY]: { permission: Permission.LAUNCHER_ORDERS },
  [Screens.STATS_PROFESSIONAL]: { feature: 'stats', permission: Permission.LAUNCHER_ANALYTICS },
};
/** Whoever works at a till works with all that the business uses; its figures are not for everybody. */
const needsAtTill: Needs = {
  [Screens.HOME_PROFESSIONAL]: { feature: 'stats' },
  [Screens.CALENDAR]: { feature: 'appointments' },
  [Screens.TABLE_MANAGEMENT_TAB]: { feature: 'tables' },
};

const isTabVisible = (needs: Needs, holds: (permission: Permission) => boolean) => (screen: Screens) => {
  const { feature, permission } = needs[screen] ?? {};
  return isLauncherFeatureVisible(feature) && (!permission || holds(permission));
};
export const isProfessionalTabVisible = isTabVisible(needsOfTabs, hasProfessionalLauncherPermission);
const isTillTabVisible = isTabVisible(needsAtTill, hasProfessionalLauncherPermission);
/** Whoever may not see the figures gets the launcher in place of the home that shows them. */
export const isCashierTabVisible = (screen: Screens) =>
  screen === Screens.OPERATION_LAUNCHER ? !isTillTabVisible(Screens.HOME_PROFESSIONAL) : isTillTabVisible(screen);
export const isOperationTabVisible = isTabVisible(needsOfTabs, hasSettingsLauncherPermission);
