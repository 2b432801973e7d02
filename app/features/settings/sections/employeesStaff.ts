/*
 * Lists team, roles and shifts, with the conditions on the section: `professional_mode`,
 * `administrator` and `has_business_users` must all hold, so one that fails rules out all three
 * rows.
 */
import { launcher } from '@/foundation/texts/launcher';
import { team } from '@/foundation/texts/team';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(launcher, team);

export const employeesStaffSection = section(
  'employees_staff',
  'settings_employees_staff',
  'account-group-outline',
  ['professional_mode', 'administrator', 'has_business_users'],
  option('team', 'team_title', 'account-group-outline', screen(Screens.USER_MANAGER), {
    subtitleKey: 'team_subtitle',
    wordsKey: 'team_words',
  }),
  option('roles', 'team_roles', 'shield-account-outline', screen(Screens.ROLE_MANAGER), {
    subtitleKey: 'team_roles_subtitle',
    // Permissions are set within a role, so their title leads to the roles row.
    inside: () => ['team_permissions'],
  }),
  option('shifts', 'launcher_shifts', 'clock-outline', screen(Screens.SHIFT_MANAGER), {
    wordsKey: 'settings_shifts_words',
  }),
);
