import { BusinessRoleType, BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { permissionsToSave, shownPermissions, togglePermission, withoutHiddenLauncherExtras } from './rolePermissions';

const { MANAGER, PROFESSIONAL } = BusinessRoleType;
const {
  LAUNCHER_SETTINGS: way,
  ALLOW_CATALOG_MANAGEMENT: a,
  ALLOW_DEVICE_MANAGEMENT: b,
  LAUNCHER_BATCHES,
} = Permission;

it.each([
  ['a way in brings what goes with it', PROFESSIONAL, [], way, [way, a, b]],
  ['which can be taken from it', PROFESSIONAL, [way, a, b], a, [way, b]],
  ['and goes when it goes', PROFESSIONAL, [way, b, LAUNCHER_BATCHES], way, [LAUNCHER_BATCHES]],
  ['nobody locks a manager out of the settings', MANAGER, [way], way, [way]],
])('%s', (_, type, selected, pressed, left) => {
  expect(togglePermission(selected, pressed, type)).toEqual(left);
});

it('shows what goes with a way in while that is open, to managers always', () => {
  const shown = (selected: Permission[], type: BusinessRoleType) =>
    shownPermissions([way, LAUNCHER_BATCHES], selected, type).map(({ permission }) => permission);
  expect(shown([], PROFESSIONAL)).toEqual([way, LAUNCHER_BATCHES]);
  expect(shown([way], PROFESSIONAL)).toEqual([way, a, b, LAUNCHER_BATCHES]);
  expect(shown([], MANAGER)).toEqual([a, b, LAUNCHER_BATCHES]);
});

it('saves no limits for managers, and nothing without the way to it', () => {
  const limited = [Permission.LIMIT_STATS_VIEW, a];
  expect(permissionsToSave(limited, MANAGER)).toEqual([a, way]);
  expect(withoutHiddenLauncherExtras(limited)).toEqual([Permission.LIMIT_STATS_VIEW]);
});
