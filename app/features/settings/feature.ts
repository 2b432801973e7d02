/*
 * Lists the settings screens for business and customer use, each with a loader whose import() runs
 * when the loader is called. Both sides share forAll and open the same SettingsView.
 */
import { Screens } from '@/shell/navigation/Screens';

const forAll = {
  [Screens.SETTINGS_SECTION]: () => import('./SettingsSectionView'),
  [Screens.APPEARANCE_SETTINGS]: () => import('./AppearanceSettingsView'),
  [Screens.APP_VERSION]: () => import('./AppVersionView'),
};

export const settings = {
  screens: {
    business: {
      [Screens.SETTINGS_PROFESSIONAL]: () => import('./SettingsView'),
      [Screens.SETTINGS_FOCUS]: () => import('./SettingsFocusView'),
      ...forAll,
    },
    customer: {
      [Screens.SETTINGS_CUSTOMER]: () => import('./SettingsView'),
      ...forAll,
    },
  },
};
