import { Screens } from '@/shell/navigation/Screens';

export const stats = {
  screens: {
    business: { [Screens.STATS_PROFESSIONAL]: () => import('./StatsProfessionalView') },
  },
};
