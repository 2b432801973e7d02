import { Screens } from '@/shell/navigation/Screens';

export const catalog = {
  screens: {
    business: {
      [Screens.ITEM_SERVICE_CATEGORIES]: () => import('./ItemServiceCategoriesView'),
      [Screens.ITEM_SERVICE_CATEGORY_DETAIL]: () => import('./ItemServiceCategoryDetailView'),
      [Screens.ITEM_SERVICES]: () => import('./ItemServicesView'),
      [Screens.ITEM_SERVICE_SUMMARY]: () => import('./ItemServiceSummaryView/ItemServiceSummaryView'),
      [Screens.ITEM_SERVICE_DETAIL]: () => import('./ItemServiceDetailView/ItemServiceDetailView'),
    },
  },
};
