/*
 * Maps screen keys to import functions, so a screen's module is loaded when its function is
 * called; the business mode extends the set the customer gets.
 */
import { Screens } from '@/shell/navigation/Screens';

const shared = {
  [Screens.SERVICE_WHEN]: () => import('./WhenScreen'),
  [Screens.SERVICE_DETAIL]: () => import('./ServiceDetailView/ServiceDetailView'),
};

export const appointments = {
  screens: {
    customer: shared,
    business: {
      [Screens.SERVICE_LIST]: () => import('./ServiceListView'),
      ...shared,
      [Screens.SOCIAL_WALL]: () => import('./SocialWallView'),
      [Screens.RATING_USER]: () => import('./rating/RatingUserView'),
    },
  },
};
