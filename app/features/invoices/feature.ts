/*
 * Maps the names of the invoice and quotation screens to functions that import their views. A
 * view's module is asked for only when its function is called, so listing a screen here does not
 * load it. Whoever moves a view must change its path here too.
 */
import { Screens } from '@/shell/navigation/Screens';

export const invoices = {
  screens: {
    business: {
      [Screens.INVOICE_DETAIL]: () => import('./detail/InvoiceDetailView'),
      [Screens.INVOICE_LIST]: () => import('./tray/InvoiceListView'),
      [Screens.INVOICE_PAYMENT]: () => import('./payment/InvoicePaymentActionView'),
      [Screens.INVOICE_SALE]: () => import('./InvoiceSaleView'),
      [Screens.INVOICE_SEQUENCE_SETTINGS]: () => import('./settings/InvoiceSequenceSettingsView'),
      [Screens.INVOICE_SETTINGS]: () => import('./settings/InvoiceSettingsView'),
      [Screens.INVOICE_TRAY]: () => import('./tray/InvoicesTrayView'),
      [Screens.QUOTATION_DETAIL]: () => import('./detail/QuotationDetailView'),
      [Screens.QUOTATION_SALE]: () => import('./QuotationSaleView'),
      [Screens.QUOTATION_SEQUENCE_SETTINGS]: () => import('./settings/QuotationSequenceSettingsView'),
      [Screens.QUOTATION_TRAY]: () => import('./tray/QuotationsTrayView'),
    },
  },
};
