import { Screens } from '@/shell/navigation/Screens';

export const invoices = {
  screens: {
    business: {
      [Screens.INVOICE_SALE]: () => import('./InvoiceSaleView'),
    },
  },
};
