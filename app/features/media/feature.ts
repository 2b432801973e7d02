/*
 * Maps the four media screens of the business area to loaders, so a screen's module is imported
 * only when its loader is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const media = {
  screens: {
    business: {
      [Screens.MEDIA_AD_MANAGER]: () => import('./ads/MediaAdManagerView'),
      [Screens.MEDIA_AD_SUMMARY]: () => import('./ads/MediaAdSummaryView'),
      [Screens.MEDIA_AD_DETAIL]: () => import('./ads/MediaAdDetailView'),
      [Screens.MEDIA_MANAGER]: () => import('./library/MediaManagerView'),
    },
  },
};
