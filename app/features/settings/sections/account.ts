/*
 * Declares the account section: switching business, memberships, the shift, leaving the device's
 * role, logging out and deleting the account. Each option pairs its texts and icon with an action
 * or a screen, and states the conditions for showing it as data. Values are functions, so they are
 * read when a page draws them and not when this module loads.
 */
import { ShiftManager } from '@/features/shifts/ShiftManager';
import { getShiftRecordStatusAttributes } from '@/foundation/captions/teamAttributes';
import { crew } from '@/foundation/texts/crew';
import { device } from '@/foundation/texts/device';
import { exit } from '@/foundation/texts/exit';
import { leaving } from '@/foundation/texts/leaving';
import { logout } from '@/foundation/texts/logout';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

const option = optionsWith(crew, device, exit, leaving, logout, shiftRecords);

/**
 * SettingsSectionView knows the ids "account", "business" and "shift" by name, to draw the people,
 * the shift card and the remaining rows. Renaming one here has to be matched there.
 */
export const accountSection = section(
  'account',
  'settings_account',
  'account-outline',
  [],
  option('business', 'settings_switch', 'storefront-outline', action(SettingsActionType.SWITCH_ACCOUNT), {
    value: () => ApplicationManager.getInstance().getBusiness()?.name,
    conditions: ['several_accounts'],
    notShared: true,
    wordsKey: 'settings_switch_words',
  }),
  option('memberships', 'crew_title', 'briefcase-outline', screen(Screens.MEMBERSHIP_MANAGER), {
    conditions: ['professional_mode'],
    notShared: true,
    wordsKey: 'crew_words',
  }),
  option('shift', 'shift_mine', 'clock-outline', action(SettingsActionType.SHIFT_CLOCK), {
    // Without a record the status is undefined, and the text is still asked for, so
    // getShiftRecordStatusAttributes has to return an object for that case too.
    value: () => getShiftRecordStatusAttributes(ShiftManager.getInstance().getShiftRecord()?.status).text,
    conditions: ['shift_enabled'],
  }),
  option('exit_mode', 'exit_mode', 'swap-horizontal', action(SettingsActionType.EXIT_MODE), {
    // Found by what else the device could be, as its uses are where it has none.
    wordsKey: 'device_mode_words',
    conditions: ['device_with_role'],
    atStation: true,
  }),
  option('logout', 'logout_action', 'logout', action(SettingsActionType.LOGOUT), {
    wordsKey: 'settings_logout_words',
    atStation: true,
  }),
  option('delete_account', 'leaving_title', 'account-remove-outline', screen(Screens.DELETE_ACCOUNT), {
    notShared: true,
    wordsKey: 'leaving_words',
  }),
);
