import { Screens } from '@/shell/navigation/Screens';

export const signIn = {
  screens: {
    welcome: {
      [Screens.WELCOME]: () => import('./OnboardingWelcomeView/OnboardingWelcomeView'),
      [Screens.ONBOARDING_WHICH]: () => import('./OnboardingWhichView/OnboardingWhichView'),
      [Screens.CUSTOMER_DECISION]: () => import('./CustomerDecisionView/CustomerDecisionView'),
    },
    signIn: {
      [Screens.LOGIN]: () => import('./LoginView/LoginView'),
      [Screens.PASSWORD_RECOVERY]: () => import('./PasswordRecoveryView/PasswordRecoveryView'),
    },
    everybody: {
      [Screens.WEBVIEW]: () => import('./WebView/WebView'),
    },
  },
};
