/*
 * Maps the screen names of this feature to the views that show them, in named groups. Each entry
 * is a function around a dynamic import, so a view is loaded when its function is called and not
 * when this map is read. The views therefore have to be default exports or be unwrapped by the
 * caller.
 */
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
    emailProof: {
      [Screens.EMAIL_SET]: () => import('./verification/EmailEditView'),
      [Screens.EMAIL_VERIFICATION]: () => import('./verification/EmailVerificationView'),
    },
    phoneProof: {
      [Screens.PHONE_VERIFICATION]: () => import('./verification/PhoneVerificationView'),
      [Screens.PHONE_CODE]: () => import('./verification/PhoneCodeView'),
    },
    everybody: {
      [Screens.WEBVIEW]: () => import('./WebView/WebView'),
    },
  },
};
