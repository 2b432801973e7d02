import { Screens } from '@/shell/navigation/Screens';

const registration = { [Screens.LITE_ONBOARDING]: () => import('./LiteOnboardingView/LiteOnboardingView') };

export const lite = {
  screens: {
    business: registration,
    liteSignIn: {
      [Screens.LITE_LOGIN]: () => import('./LiteLoginView'),
    },
    liteOnboarding: registration,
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
