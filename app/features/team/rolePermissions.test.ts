/*
 * Pins how the permissions of a role are ticked, shown and saved, with small sets whose results
 * can be followed by hand. The expected arrays are compared in order, so a change of order alone
 * breaks these tests.
 */
import { BusinessRoleType, BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { permissionsToSave, shownPermissions, togglePermission, withoutHiddenLauncherExtras } from './rolePermissions';

const { MANAGER, PROFESSIONAL } = BusinessRoleType;
const {
  LAUNCHER_ORDERS: orders,
  ORDER_CANCEL: cancel,
  ORDER_REOPEN: reopen,
  VIEW_ALL_ORDERS: all,
  LAUNCHER_SETTINGS: settings,
  ALLOW_DEVICE_MANAGEMENT: devices,
  LAUNCHER_BATCHES: batches,
} = Permission;

it.each([
  ['a way in brings what goes with it', PROFESSIONAL, [], orders, [orders, cancel, reopen, all]],
  ['which can be taken from it', PROFESSIONAL, [orders, cancel, reopen], reopen, [orders, cancel]],
  ['and goes when it goes', PROFESSIONAL, [orders, cancel, batches], orders, [batches]],
  ['nobody locks a manager out of the settings', MANAGER, [settings], settings, [settings]],
])('%s', (_, type, selected, pressed, left) => {
  expect(togglePermission(selected, pressed, type)).toEqual(left);
});

// A professional sees devices only once settings is ticked, while a manager has no row for
// settings but sees devices with nothing ticked.
it('shows what goes with a way in while that is open, to managers always', () => {
  const shown = (selected: Permission[], type: BusinessRoleType) =>
    shownPermissions([settings, batches], selected, type).map(({ permission }) => permission);
  expect(shown([], PROFESSIONAL)).toEqual([settings, batches]);
  expect(shown([settings], PROFESSIONAL)).toEqual([settings, devices, batches]);
  expect(shown([], MANAGER)).toEqual([devices, batches]);
});

it('saves no limits for managers, and nothing without the way to it', () => {
  // For a manager the stats limit is dropped and settings added at the end;
  // withoutHiddenLauncherExtras removes devices instead, because settings is not selected.
  const limited = [Permission.LIMIT_STATS_VIEW, devices];
  expect(permissionsToSave(limited, MANAGER)).toEqual([devices, settings]);
  expect(withoutHiddenLauncherExtras(limited)).toEqual([Permission.LIMIT_STATS_VIEW]);
});
