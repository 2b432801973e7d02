import { Screens } from '@/shell/navigation/Screens';

export const customers = {
  screens: {
    business: {
      [Screens.ORDER_CUSTOMER]: () => import('./OrderCustomerView'),
      [Screens.CUSTOMER_DETAIL]: () => import('./CustomerDetailView'),
      [Screens.CUSTOMER_MANAGER]: () => import('./CustomerManagerView'),
      [Screens.SYNC_MANAGER]: () => import('./SyncManagerView'),
      [Screens.VEHICLE_DETAIL]: () => import('./VehicleDetailView'),
    },
  },
};
