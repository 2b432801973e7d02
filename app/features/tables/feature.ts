import { Screens } from '@/shell/navigation/Screens';

/** Where guests sit. What they have ordered there is one of the overviews. */
export const tables = {
  screens: {
    business: {
      [Screens.TABLE_MANAGEMENT_TAB]: () => import('./TableManagementView'),
      [Screens.TABLE_SESSION_OPEN]: () => import('./TableSessionView'),
    },
  },
};
