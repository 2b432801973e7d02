/*
 * Ties the business screens for shifts to dynamic imports, so a screen's module loads when its
 * function is called, not at start.
 */
import { Screens } from '@/shell/navigation/Screens';

export const shifts = {
  screens: {
    business: {
      [Screens.SHIFT_MANAGER]: () => import('./ShiftManagerView'),
      [Screens.SHIFT_DETAIL]: () => import('./ShiftDetailView'),
      [Screens.SHIFT_SUMMARY]: () => import('./ShiftSummaryView'),
      [Screens.SHIFT_RECORD_LIST]: () => import('./ShiftRecordListView'),
      [Screens.SHIFT_RECORD_SUMMARY]: () => import('./ShiftRecordSummaryView'),
    },
  },
};
