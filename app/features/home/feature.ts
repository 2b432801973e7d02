import { Screens } from '@/shell/navigation/Screens';

export const home = {
  screens: {
    business: {
      [Screens.MAIN]: () => import('./HomeView/HomeView'),
    },
  },
};
