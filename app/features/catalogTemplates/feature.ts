/*
 * Maps screen identifiers to functions that import their views, so a view's module is loaded only
 * once its function is called. The wizard entries sit in one shared object: `opening` exposes it
 * as it is, while `business` spreads it and adds the template screens. A change to `wizard`
 * therefore reaches both.
 */
import { Screens } from '@/shell/navigation/Screens';

/** A business can choose what it sells before it opens, and at any time after. */
const wizard = {
  [Screens.WIZARD_ITEM_CATEGORIES]: () => import('./WizardItemServiceCategoriesView'),
  [Screens.WIZARD_ITEM_PRICES]: () => import('./WizardItemServicePriceView'),
  [Screens.WIZARD_ITEM_CONFIGURATIONS]: () => import('./WizardItemConfigurationView'),
};

export const catalogTemplates = {
  screens: {
    opening: wizard,
    business: {
      ...wizard,
      [Screens.TEMPLATE_BUSINESS_CATEGORY]: () => import('./templates/TemplateBusinessCategoryView'),
      [Screens.TEMPLATE_ITEM_SERVICE_CATEGORIES]: () => import('./templates/TemplateItemServiceCategoriesView'),
      [Screens.TEMPLATE_ITEM_SERVICE_CATEGORY_DETAIL]: () =>
        import('./templates/TemplateItemServiceCategoryDetailView'),
      [Screens.TEMPLATE_ITEM_SERVICES]: () => import('./templates/TemplateItemServicesView'),
      [Screens.TEMPLATE_ITEM_SERVICE_DETAIL]: () => import('./templates/TemplateItemServiceDetailView'),
      [Screens.TEMPLATE_ITEM_SERVICE_SUMMARY]: () => import('./templates/TemplateItemServiceSummaryView'),
    },
  },
};
