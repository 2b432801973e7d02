import { Screens } from '@/shell/navigation/Screens';

/** Where guests sit. What they have ordered there is one of the overviews. */
export const tables = {
  screens: {
    business: {
      [Screens.TABLE_MANAGEMENT_TAB]: () => import('./TableManagementView'),
      [Screens.TABLE_SESSION_OPEN]: () => import('./TableSessionView'),
      [Screens.TABLE_SETTINGS]: () => import('./setup/TableSettingsView'),
      [Screens.FLOOR_PLAN_MANAGER]: () => import('./setup/FloorPlanManagerView'),
      [Screens.FLOOR_PLAN_DETAIL]: () => import('./setup/FloorPlanDetailView'),
      [Screens.FLOOR_PLAN_SUMMARY]: () => import('./setup/FloorPlanSummaryView'),
    },
  },
};
