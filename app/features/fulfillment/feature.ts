import { Screens } from '@/shell/navigation/Screens';

export const fulfillment = {
  screens: {
    business: {
      [Screens.FULFILLMENT_TRAY]: () => import('./FulfillmentTrayView'),
      [Screens.DELIVERY_TRAY]: () => import('./DeliveryTrayView'),
      [Screens.FULFILLMENT_DELIVERY_SETTINGS]: () => import('./FulfillmentDeliverySettingsView'),
    },
  },
};
