import { Screens } from '@/shell/navigation/Screens';

export const devices = {
  screens: {
    business: {
      [Screens.DEVICE_MANAGER]: () => import('./DeviceManagerView/DeviceManagerView'),
    },
  },
};
