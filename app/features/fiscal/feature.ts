/*
 * Ties three fiscal screens to dynamic imports, so a view's module is requested only when its
 * function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const fiscal = {
  screens: {
    business: {
      [Screens.TAX_RECEIPT_SETTINGS]: () => import('./TaxSettingsView'),
      [Screens.TAX_RECEIPT_CERTIFICATE]: () => import('./UpdateTaxReceiptCertificateView'),
      [Screens.TAX_RECORDS_REFUSED]: () => import('./RefusedRecordsView'),
    },
  },
};
