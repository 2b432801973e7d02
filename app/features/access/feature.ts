/*
 * Maps screen keys to the views of this feature, in groups. Each value is a function around a
 * dynamic import, so a view's module is asked for only when its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const access = {
  screens: {
    accounts: { [Screens.ACCOUNT_SELECTOR]: () => import('./SwitchAccountView') },
    cashierAccess: {
      [Screens.POS_ACCESS]: () => import('./PosAccessView'),
      [Screens.USER_PIN_CREATE]: () => import('./PinCreateView'),
      [Screens.USER_PIN_CONFIRM]: () => import('./PinConfirmView'),
      [Screens.USER_PIN]: () => import('./PinAccessView'),
      [Screens.USER_PIN_RESTORE]: () => import('./TransientPinRestoreView'),
    },
    operatorAccess: {
      [Screens.OPERATION_ACCESS]: () => import('./OperationAccessView'),
      [Screens.OPERATION_EXIT]: () => import('./OperationExitView'),
    },
    business: {
      [Screens.OPERATION_LAUNCHER]: () => import('./OperationLauncherView'),
      [Screens.DEVICE_MODE_SETTINGS]: () => import('./DeviceModeSettingsView'),
      [Screens.USER_PIN_LIST]: () => import('./PinListView'),
      // The same view as under cashierAccess. It serves both groups because it checks for itself
      // whether somebody is logged in.
      [Screens.USER_PIN_RESTORE]: () => import('./TransientPinRestoreView'),
    },
  },
};
