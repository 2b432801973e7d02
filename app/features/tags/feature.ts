/*
 * Maps four tag screens to dynamic imports, so the module of a view is loaded only when its
 * function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const tags = {
  screens: {
    business: {
      [Screens.TAG_MANAGER]: () => import('./TagManagerView/TagManagerView'),
      [Screens.TAG_SUMMARY]: () => import('./TagSummaryView/TagSummaryView'),
      [Screens.TAG_DETAIL]: () => import('./TagDetailView/TagDetailView'),
      [Screens.TAG_ITEM_ASSIGNATION]: () => import('./TagItemAssignationView/TagItemAssignationView'),
    },
  },
};
