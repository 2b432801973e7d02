import { Screens } from '@/shell/navigation/Screens';

/** How customers order for themselves at a screen of the shop: from the first touch to the menu. */
export const kiosk = {
  screens: {
    kiosk: {
      [Screens.CUSTOMER_KIOSK_MAIN]: () => import('./CustomerKioskMainView'),
      [Screens.CUSTOMER_KIOSK_ORDER_TYPE]: () => import('./CustomerKioskOrderTypeView'),
      [Screens.CUSTOMER_KIOSK_FLOW_STEP]: () => import('./flow/CustomerKioskFlowStepView'),
      [Screens.CUSTOMER_KIOSK_PHONE]: () => import('./CustomerKioskPhoneView'),
      [Screens.CUSTOMER_KIOSK_PERSON_SEARCH]: () => import('./CustomerKioskPersonSearchView'),
      [Screens.CUSTOMER_KIOSK_DETAIL]: () => import('./CustomerKioskDetailView'),
      [Screens.CUSTOMER_KIOSK_NAME]: () => import('./CustomerKioskNameView'),
      [Screens.CUSTOMER_KIOSK_EMAIL]: () => import('./CustomerKioskEmailView'),
    },
  },
};
