import { type KeysOf, textsOf } from '@/foundation/texts/Localization';
import type { legal } from '@/foundation/texts/legal';
import { settings } from '@/foundation/texts/settings';
import type { Texts } from '@/foundation/texts/Texts';
import type { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import type { Screens } from '@/shell/navigation/Screens';
import type { SettingsCondition } from './visible';

// What a line in a file of `sections/` says, and what the pages and the search read of it.

type SettingsKey = keyof typeof settings;

// What a press does ----------------------------------------------------------------------------------------------------

export const SettingsActionType = {
  SWITCH_ACCOUNT: 'switch_account',
  LOGOUT: 'logout',
  EXIT_MODE: 'exit_mode',
  LANGUAGE: 'language',
  CATALOG: 'catalog',
  PAYMENT_BATCHES: 'payment_batches',
  SHIFT_CLOCK: 'shift_clock',
  SHARE: 'share',
  EXIT_APP: 'exit_app',
} as const;
export type SettingsActionType = (typeof SettingsActionType)[keyof typeof SettingsActionType];

export type SettingsNavigation =
  | { type: 'screen'; screen: Screens; params?: object }
  | { type: 'action'; action: SettingsActionType }
  | { type: 'webview'; titleKey: SettingsKey; urlKey: keyof typeof legal };

export const screen = (name: Screens, params?: object): SettingsNavigation => ({
  type: 'screen',
  screen: name,
  params,
});
export const action = (type: SettingsActionType): SettingsNavigation => ({ type: 'action', action: type });
export const webview = (titleKey: SettingsKey, urlKey: keyof typeof legal): SettingsNavigation => ({
  type: 'webview',
  titleKey,
  urlKey,
});

// A setting ------------------------------------------------------------------------------------------------------------

interface More<Key extends string> {
  subtitleKey?: Key;
  /** What is chosen now, said in place of the subtitle. */
  value?: () => string | null | undefined;
  /** All must hold, besides those of the section. */
  conditions?: SettingsCondition[];
  /** For members with a role that the business made: one of these must be in it. */
  permissions?: Permission[];
  /** A device that people share, or that has one job, never shows it, whoever looks. */
  notShared?: boolean;
  /** A device with one job, such as a kitchen display, shows it beside what is kept on the device. */
  atStation?: boolean;
  /** Further words under which people look for it. */
  wordsKey?: Key;
  /** The titles of what can be set on its page, so that the search finds it. */
  inside?: () => Key[];
  /** The screen that its action opens. */
  needs?: Screens;
  /** Kept on this device, not in the account. */
  deviceLocal?: boolean;
}

interface Option extends More<string> {
  id: string;
  titleKey: string;
  icon: string;
  navigation: SettingsNavigation;
  /** What its keys say. */
  texts: Readonly<Record<string, string>>;
}
export interface SettingsOption extends Option {
  sectionId: string;
}

/** Writes the settings of a section, in the words of these families and of `settings`. */
export function optionsWith<Families extends Texts[]>(...families: Families) {
  type Key = KeysOf<[typeof settings, ...Families]>;
  const texts = textsOf(settings, ...families) as Option['texts'];
  return (id: string, titleKey: Key, icon: string, navigation: SettingsNavigation, more?: More<Key>): Option => ({
    id,
    titleKey,
    icon,
    navigation,
    texts,
    ...more,
  });
}

// A section ------------------------------------------------------------------------------------------------------------

export interface SettingsSection {
  id: string;
  titleKey: SettingsKey;
  subtitleKey: SettingsKey;
  icon: string;
  /** All must hold. */
  conditions: SettingsCondition[];
  /** In the order of its page. Each shows once the build has what it leads to. */
  options: SettingsOption[];
}

type SectionTitle = { [Key in SettingsKey]: Key extends `${infer Title}_subtitle` ? Title : never }[SettingsKey];

export const section = (
  id: string,
  titleKey: SectionTitle & SettingsKey,
  icon: string,
  conditions: SettingsCondition[],
  ...options: Option[]
): SettingsSection => ({
  id,
  titleKey,
  subtitleKey: `${titleKey}_subtitle` as SettingsKey,
  icon,
  conditions,
  options: options.map(option => ({ ...option, sectionId: id })),
});
