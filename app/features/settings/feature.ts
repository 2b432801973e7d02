import { Screens } from '@/shell/navigation/Screens';

export const settings = {
  screens: {
    business: {
      [Screens.SETTINGS_PROFESSIONAL]: () => import('./SettingsView'),
      [Screens.SETTINGS_FOCUS]: () => import('./SettingsFocusView'),
      [Screens.SETTINGS_SECTION]: () => import('./SettingsSectionView'),
    },
    customer: {
      [Screens.SETTINGS_CUSTOMER]: () => import('./SettingsView'),
      [Screens.SETTINGS_SECTION]: () => import('./SettingsSectionView'),
    },
  },
};
