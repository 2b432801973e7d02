/*
 * Maps four tax screens to dynamic imports, so each view's module loads when its function is
 * called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const taxes = {
  screens: {
    business: {
      [Screens.TAX_SETTINGS]: () => import('./TaxesSettingsView'),
      [Screens.TAX_MANAGEMENT]: () => import('./TaxManagerView'),
      [Screens.TAX_SUMMARY]: () => import('./TaxSummaryView'),
      [Screens.TAX_DETAIL]: () => import('./TaxDetailView'),
    },
  },
};
