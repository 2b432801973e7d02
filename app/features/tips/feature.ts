/*
 * Maps the tip screens to imports that load on demand; businesses get the customers' two and the
 * settings.
 */
import { Screens } from '@/shell/navigation/Screens';

const question = {
  [Screens.TIP]: () => import('./TipView/TipView'),
  [Screens.TIP_CUSTOM]: () => import('./TipCustomView'),
};

export const tips = {
  screens: {
    customer: question,
    business: {
      ...question,
      [Screens.TIP_SETTINGS]: () => import('./TipSettingView'),
    },
  },
};
