import { Screens } from '@/shell/navigation/Screens';

export const tips = {
  screens: {
    business: {
      [Screens.TIP]: () => import('./TipView/TipView'),
      [Screens.TIP_CUSTOM]: () => import('./TipCustomView'),
      [Screens.TIP_SETTINGS]: () => import('./TipSettingView'),
    },
  },
};
