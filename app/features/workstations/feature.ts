/*
 * Maps the workstation screens to the modules that hold them, in one group for the stations
 * themselves and one for the business. Each value is a function, so a module is imported when its
 * screen is asked for and not when this map is read.
 */
import { Screens } from '@/shell/navigation/Screens';

export const workstations = {
  screens: {
    station: {
      [Screens.WORKSTATION_KITCHEN_MAIN]: () => import('./WorkstationKitchenMainView/WorkstationKitchenMainView'),
      [Screens.WORKSTATION_KITCHEN_LIST]: () => import('./WorkstationKitchenListView'),
      [Screens.WORKSTATION_STATUS_MAIN]: () => import('./WorkstationStatusMainView'),
    },
    business: {
      // Paths stay literal strings, because the bundler has to resolve them at build time.
      [Screens.WORKSTATION_DETAIL]: () => import('./WorkstationDetailView'),
      [Screens.WORKSTATION_SUMMARY]: () => import('./WorkstationSummaryView'),
      [Screens.WORKSTATION_TASK_TRAY_LIST]: () => import('./WorkstationTaskTrayListView'),
      [Screens.WORKSTATION_TASK_SUMMARY]: () => import('./WorkstationTaskSummaryView'),
      [Screens.WORKSTATION_STATUS_TRAY_LIST]: () => import('./WorkstationStatusTrayListView'),
      [Screens.WORKSTATION_STATUS_SUMMARY]: () => import('./WorkstationStatusSummaryView'),
    },
  },
};
