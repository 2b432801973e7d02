import { Screens } from '@/shell/navigation/Screens';

export const tips = {
  screens: {
    business: {
      [Screens.TIP_SETTINGS]: () => import('./TipSettingView'),
    },
  },
};
