/*
 * Maps the screens of the catalog, under the business group, to functions that import their views.
 * Nothing is imported when this object is built: a view's module is asked for when its function is
 * called, and the caller gets a promise of it.
 */
import { Screens } from '@/shell/navigation/Screens';

export const catalog = {
  screens: {
    business: {
      // Each path stays a literal inside its own import call, because a bundler has to find the
      // module while it builds; a path put together at run time would not be found.
      [Screens.ITEM_SERVICE_CATEGORIES]: () => import('./ItemServiceCategoriesView'),
      [Screens.ITEM_SERVICE_CATEGORY_DETAIL]: () => import('./ItemServiceCategoryDetailView'),
      [Screens.ITEM_SERVICES]: () => import('./ItemServicesView'),
      [Screens.ITEM_SERVICE_SUMMARY]: () => import('./ItemServiceSummaryView/ItemServiceSummaryView'),
      [Screens.ITEM_SERVICE_DETAIL]: () => import('./ItemServiceDetailView/ItemServiceDetailView'),
      [Screens.CATALOG_BULK_MANAGER]: () => import('./CatalogBulkManagerView/CatalogBulkManagerView'),
      [Screens.COST_ELEMENT_MANAGER]: () => import('./CostElementManagerView'),
      [Screens.COST_ELEMENT_DETAIL]: () => import('./CostElementDetailView'),
      [Screens.CATALOG_OPTIONS_SETTINGS]: () => import('./CatalogOptionsSettingsView'),
      [Screens.ITEM_SERVICE_CATEGORIES_UNMUTABLE]: () => import('./ItemServiceCategoriesUnmutableView'),
      [Screens.ITEM_PROFESSIONAL_MEMBER]: () => import('./ItemProfessionalMemberView'),
      [Screens.ITEM_PROFESSIONAL_ASSIGNATION]: () => import('./ItemProfessionalAssignationView'),
      [Screens.ITEM_SERVICE_ASSIGNATION_SUMMARY]: () => import('./ItemServiceAssignationSummaryView'),
      [Screens.ITEM_SERVICE_ASSIGNATION_DETAIL]: () => import('./ItemServiceAssignationDetailView'),
    },
  },
};
