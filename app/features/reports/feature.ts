/*
 * Ties two business screens to views that are imported only on demand.
 */
import { Screens } from '@/shell/navigation/Screens';

export const reports = {
  screens: {
    business: {
      [Screens.REPORT_HISTORY]: () => import('./ReportListView'),
      [Screens.REPORT_GENERATE]: () => import('./ReportGenerateView'),
    },
  },
};
