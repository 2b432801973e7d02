import { Screens } from '@/shell/navigation/Screens';

const forAll = {
  [Screens.SETTINGS_SECTION]: () => import('./SettingsSectionView'),
  [Screens.APPEARANCE_SETTINGS]: () => import('./AppearanceSettingsView'),
  [Screens.APP_VERSION]: () => import('./AppVersionView'),
};

const forCustomers = {
  [Screens.SETTINGS_CUSTOMER]: () => import('./SettingsView'),
  ...forAll,
};

export const settings = {
  screens: {
    business: {
      [Screens.SETTINGS_PROFESSIONAL]: () => import('./SettingsView'),
      [Screens.SETTINGS_FOCUS]: () => import('./SettingsFocusView'),
      ...forAll,
    },
    customer: forCustomers,
    companion: forCustomers,
  },
};
