import { Screens } from '@/shell/navigation/Screens';

export const devices = {
  screens: {
    station: {
      [Screens.PAYMENT_DEVICE_MAIN]: () => import('./main/PaymentDeviceMainView'),
    },
    business: {
      [Screens.DEVICE_MANAGER]: () => import('./DeviceManagerView/DeviceManagerView'),
      [Screens.PAYMENT_DEVICE_DETAIL]: () => import('./PaymentDeviceDetailView'),
    },
  },
};
