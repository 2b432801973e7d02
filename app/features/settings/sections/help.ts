/*
 * Builds the help section without conditions, so it does not depend on a mode or a role. Its rows
 * lead three ways: to a screen, to the share action, or to a web page. Support, version, terms and
 * privacy are marked `atStation` and so stay on a device with one job; the assistant and sharing
 * do not.
 */
import { assistant } from '@/foundation/texts/assistant';
import { support } from '@/foundation/texts/chats/support';
import { legal } from '@/foundation/texts/legal';
import { version } from '@/foundation/texts/version';
import { device } from '@/platform/device';
import { Screens } from '@/shell/navigation/Screens';
import { action, optionsWith, SettingsActionType, screen, section, webview } from '../setting';

const option = optionsWith(assistant, legal, support, version);

export const helpSection = section(
  'help',
  'settings_help_and_support',
  'help-circle-outline',
  [],
  option('support', 'administrator_support', 'face-agent', screen(Screens.SUPPORT_CHAT), { atStation: true }),
  option('assistant', 'assistant_title', 'creation', screen(Screens.ASSISTANT_CHAT)),
  option('version', 'version_title', 'information-outline', screen(Screens.APP_VERSION), {
    // Asks the device for its profile at each call, so loading this module does not touch the
    // platform.
    value: () => device.profile().version,
    atStation: true,
  }),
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
