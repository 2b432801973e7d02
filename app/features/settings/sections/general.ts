/*
 * Builds the section that has no conditions of its own, so that language, appearance and
 * notifications are not tied to a mode or a role; `exit_app` alone adds one, `android`. Current
 * choices are read through `value` functions at the time of the call, not when the module loads.
 */
import { appearance } from '@/foundation/texts/appearance';
import { textsOf } from '@/foundation/texts/Localization';
import { notificationScreens } from '@/foundation/texts/notifications/notificationScreens';
import { settings } from '@/foundation/texts/settings';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AppearanceManager, ApplicationTheme } from '@/ui/base/AppearanceManager';
import { action, optionsWith, SettingsActionType, screen, section } from '../setting';

/**
 * Needed by `look`, which returns finished words; the rows themselves hold keys and get their
 * texts through `option`.
 */
const texts = textsOf(settings);
const option = optionsWith(appearance, notificationScreens);

/** Everybody finds her own language by its own name. */
export const languages: Record<UserLanguage, string> = {
  [UserLanguage.ENGLISH]: 'English',
  [UserLanguage.SPANISH]: 'Español',
  [UserLanguage.CATALAN]: 'Català',
  [UserLanguage.CHINESE]: '中文',
};
/**
 * Returns the words and not a key, because `value` is said in place of the subtitle. A theme other
 * than `DARK` counts as light.
 */
const look = () =>
  AppearanceManager.getInstance().getApplicationTheme() === ApplicationTheme.DARK
    ? texts.settings_dark
    : texts.settings_light;

export const generalSection = section(
  'general',
  'settings_general',
  'cog-outline',
  [],
  option('language', 'settings_language', 'translate', action(SettingsActionType.LANGUAGE), {
    // The `Record` type of `languages` demands a name for each `UserLanguage`, so a new language
    // does not compile until it is named there.
    value: () => languages[ApplicationManager.getInstance().getLanguage()],
    wordsKey: 'settings_language_words',
    deviceLocal: true,
  }),
  option('appearance', 'settings_appearance', 'theme-light-dark', screen(Screens.APPEARANCE_SETTINGS), {
    value: look,
    wordsKey: 'settings_appearance_words',
    inside: () => ['appearance_keep_on', 'appearance_items', 'appearance_categories'],
    deviceLocal: true,
  }),
  option('notifications', 'notifications_settings', 'bell-outline', screen(Screens.NOTIFICATION_SETTINGS), {
    inside: () => ['notifications_quiet'],
  }),
  option('exit_app', 'settings_exit_app', 'power', action(SettingsActionType.EXIT_APP), {
    conditions: ['android'],
    atStation: true,
  }),
);
