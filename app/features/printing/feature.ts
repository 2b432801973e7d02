/*
 * Maps the printing screens of a business to functions that import their views, so a view's module
 * is loaded when its function is called, not along with this map.
 */
import { Screens } from '@/shell/navigation/Screens';

export const printing = {
  screens: {
    business: {
      [Screens.PRINT_SETTINGS]: () => import('./PrintSettingsView/PrintSettingsView'),
      [Screens.PRINTER_MANAGE]: () => import('./PrinterManageView/PrinterManageView'),
      [Screens.PRINTER_REMOTE_DETAIL]: () => import('./PrinterRemoteDetailView/PrinterRemoteDetailView'),
      [Screens.PROXY_DEVICE_SETTINGS]: () => import('./ProxyDeviceSettingsView'),
      [Screens.PRINTER_RECEIPT_UPLOAD]: () => import('./PrinterReceiptUploadView'),
    },
  },
};
