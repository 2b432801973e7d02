import { Screens } from '@/shell/navigation/Screens';

const registration = () => import('./LiteOnboardingView/LiteOnboardingView');

export const lite = {
  screens: {
    // Under a name of its own: whoever is done with it before a simple till must not find it open behind the till.
    business: { [Screens.TAX_REGISTRATION]: registration },
    liteSignIn: {
      [Screens.LITE_LOGIN]: () => import('./LiteLoginView'),
    },
    liteOnboarding: { [Screens.LITE_ONBOARDING]: registration },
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
