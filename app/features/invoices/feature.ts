import { Screens } from '@/shell/navigation/Screens';

export const invoices = {
  screens: {
    business: {
      [Screens.INVOICE_DETAIL]: () => import('./detail/InvoiceDetailView'),
      [Screens.INVOICE_LIST]: () => import('./tray/InvoiceListView'),
      [Screens.INVOICE_PAYMENT]: () => import('./payment/InvoicePaymentActionView'),
      [Screens.INVOICE_SALE]: () => import('./InvoiceSaleView'),
      [Screens.INVOICE_TRAY]: () => import('./tray/InvoicesTrayView'),
    },
  },
};
