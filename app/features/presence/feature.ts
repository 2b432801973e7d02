/*
 * Maps the business screens of this feature to functions that import their views, so nothing here
 * loads a view before its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const presence = {
  screens: {
    business: {
      [Screens.PRESENCE_MANAGE]: () => import('./PresenceManageView'),
      [Screens.PRESENCE_DETAIL]: () => import('./PresenceDetailView'),
      [Screens.PRESENCE_WEB_NAME_EDIT]: () => import('./PrecenseWebNameEditView'),
      [Screens.PRESENCE_BUTTON_DETAIL]: () => import('./PresenceButtonDetailView'),
    },
  },
};
