import { Screens } from '@/shell/navigation/Screens';

export const appointments = {
  screens: {
    business: {
      [Screens.SERVICE_WHEN]: () => import('./ServiceWhenView'),
      [Screens.SERVICE_DETAIL]: () => import('./ServiceDetailView/ServiceDetailView'),
    },
  },
};
