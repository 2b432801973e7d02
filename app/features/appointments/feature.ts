import { Screens } from '@/shell/navigation/Screens';

export const appointments = {
  screens: {
    business: {
      [Screens.SERVICE_LIST]: () => import('./ServiceListView'),
      [Screens.SERVICE_WHEN]: () => import('./ServiceWhenView'),
      [Screens.RATING_USER]: () => import('./rating/RatingUserView'),
      [Screens.SERVICE_DETAIL]: () => import('./ServiceDetailView/ServiceDetailView'),
    },
  },
};
