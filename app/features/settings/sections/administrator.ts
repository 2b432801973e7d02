/*
 * Builds the section held behind `administrator_role`: three rows, each opening a screen without
 * parameters and adding no conditions of its own, so that one role condition is the whole rule
 * stated for them.
 */
import { support } from '@/foundation/texts/chats/support';
import { template } from '@/foundation/texts/template';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(support, template);

export const administratorSection = section(
  'administrator',
  'settings_administrator',
  'shield-account',
  ['administrator_role'],
  option('requests', 'administrator_requests', 'face-agent', screen(Screens.SUPPORT_MESSAGES_MANAGER)),
  option('users', 'administrator_users', 'account-group-outline', screen(Screens.SUPPORT_USER_LIST)),
  option('templates', 'template_list', 'clipboard-list-outline', screen(Screens.TEMPLATE_BUSINESS_CATEGORY)),
);
