import { Screens } from '@/shell/navigation/Screens';

export const lite = {
  screens: {
    liteSignIn: {
      [Screens.LITE_LOGIN]: () => import('./LiteLoginView'),
    },
    liteOnboarding: {
      [Screens.LITE_ONBOARDING]: () => import('./LiteOnboardingView/LiteOnboardingView'),
    },
    lite: {
      [Screens.LITE_SALES]: () => import('./LiteSalesView'),
      [Screens.LITE_AMOUNT_SALE]: () => import('./LiteAmountSaleView'),
      [Screens.LITE_CHARGE]: () => import('./LiteChargeView'),
      [Screens.LITE_RESULT]: () => import('./LiteResultView'),
      [Screens.LITE_SETTINGS]: () => import('./LiteSettingsView'),
      [Screens.LITE_PRODUCTS]: () => import('./LiteProductsView'),
      [Screens.LITE_PRODUCT_DETAIL]: () => import('./LiteProductDetailView'),
    },
  },
};
