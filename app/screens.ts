import { NavigationState } from './shell/navigation/NavigationState';
import type { RouteGroup, RouteGroups } from './shell/navigation/routes';
import { Screens } from './shell/navigation/Screens';

/** Everything that people do in their business, on whichever device. */
const business: RouteGroup = {
  [Screens.MAIN]: () => import('./features/home/HomeView/HomeView'),
  [Screens.ORDER_SALE]: () => import('./features/sale/OrderSaleView/OrderSaleView'),
  [Screens.SERVICE_PAYMENT_ACTION]: () =>
    import('./features/checkout/ServicePaymentActionView/ServicePaymentActionView'),
};

const signIn: RouteGroup = {
  [Screens.LOGIN]: () => import('./features/signIn/LoginView/LoginView'),
  [Screens.PASSWORD_RECOVERY]: () => import('./features/signIn/PasswordRecoveryView/PasswordRecoveryView'),
  [Screens.WEBVIEW]: () => import('./features/signIn/WebView/WebView'),
};

/**
 * Every screen, fetched when it is first opened. A state of the application shows the first screen of its group;
 * `fromBelow` marks screens that rise from below.
 */
export const screens: RouteGroups = {
  [NavigationState.WELCOME]: {
    [Screens.WELCOME]: () => import('./features/signIn/OnboardingWelcomeView/OnboardingWelcomeView'),
    [Screens.ONBOARDING_WHICH]: () => import('./features/signIn/OnboardingWhichView/OnboardingWhichView'),
    [Screens.CUSTOMER_DECISION]: () => import('./features/signIn/CustomerDecisionView/CustomerDecisionView'),
    ...signIn,
  },
  [NavigationState.LOGIN_PROFESSIONAL]: signIn,
  [NavigationState.PROFESSIONAL]: business,
};
