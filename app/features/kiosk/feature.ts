import { Screens } from '@/shell/navigation/Screens';

/** How customers order for themselves at a screen of the shop: from the first touch to the menu. */
export const kiosk = {
  screens: {
    kiosk: {
      [Screens.CUSTOMER_KIOSK_MAIN]: () => import('./CustomerKioskMainView'),
    },
  },
};
