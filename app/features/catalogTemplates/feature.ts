import { Screens } from '@/shell/navigation/Screens';

export const catalogTemplates = {
  screens: {
    business: {
      [Screens.WIZARD_ITEM_CATEGORIES]: () => import('./WizardItemServiceCategoriesView'),
      [Screens.WIZARD_ITEM_PRICES]: () => import('./WizardItemServicePriceView'),
      [Screens.WIZARD_ITEM_CONFIGURATIONS]: () => import('./WizardItemConfigurationView'),
    },
  },
};
