import { legal } from '@/foundation/texts/legal';
import { action, optionsWith, SettingsActionType, section, webview } from '../setting';

const option = optionsWith(legal);

export const helpSection = section(
  'help',
  'settings_help_and_support',
  'help-circle-outline',
  [],
  option('share', 'settings_share', 'share-variant-outline', action(SettingsActionType.SHARE), {
    conditions: ['can_share'],
  }),
  option('terms', 'settings_terms', 'file-document-outline', webview('settings_terms', 'legal_tos_url'), {
    atStation: true,
  }),
  option('privacy', 'settings_privacy', 'shield-check-outline', webview('settings_privacy', 'legal_privacy_url'), {
    atStation: true,
  }),
);
