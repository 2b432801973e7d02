/*
 * Maps the professional home screen to a loader importing it on demand.
 */
import { Screens } from '@/shell/navigation/Screens';

export const home = {
  screens: {
    business: {
      [Screens.HOME_PROFESSIONAL]: () => import('./HomeProfessionalView/HomeProfessionalView'),
    },
  },
};
