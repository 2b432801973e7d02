/*
 * Maps device screens to their loaders in two groups; an import() runs when its loader is called,
 * so listing a view here does not load its module.
 */
import { Screens } from '@/shell/navigation/Screens';

export const devices = {
  screens: {
    station: {
      [Screens.CUSTOMER_DISPLAY_MAIN]: () => import('./main/CustomerDisplayMainView'),
      [Screens.PAYMENT_DEVICE_MAIN]: () => import('./main/PaymentDeviceMainView'),
    },
    business: {
      [Screens.DEVICE_MANAGER]: () => import('./DeviceManagerView/DeviceManagerView'),
      [Screens.CUSTOMER_DISPLAY_DETAIL]: () => import('./CustomerDisplayDetailView'),
      [Screens.PAYMENT_DEVICE_DETAIL]: () => import('./PaymentDeviceDetailView'),
    },
  },
};
