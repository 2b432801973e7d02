/*
 * Maps screens to functions that import their views when called. The vehicle screen alone is
 * registered for customers as well as for the business, through one shared loader.
 */
import { Screens } from '@/shell/navigation/Screens';

const vehicle = () => import('./VehicleDetailView');

export const customers = {
  screens: {
    customer: { [Screens.VEHICLE_DETAIL]: vehicle },
    business: {
      [Screens.ORDER_CUSTOMER]: () => import('./OrderCustomerView'),
      [Screens.CUSTOMER_DETAIL]: () => import('./CustomerDetailView'),
      [Screens.CUSTOMER_MANAGER]: () => import('./CustomerManagerView'),
      [Screens.SYNC_MANAGER]: () => import('./SyncManagerView'),
      [Screens.VEHICLE_DETAIL]: vehicle,
    },
  },
};
