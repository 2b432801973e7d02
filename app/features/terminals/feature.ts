/*
 * Maps the business screens for merchants, card providers and terminals to functions that import
 * their views. A view's module is requested when its function is called, not when this map is
 * read, so listing a screen here doesn't load it.
 */
import { Screens } from '@/shell/navigation/Screens';

export const terminals = {
  screens: {
    business: {
      [Screens.MERCHANT_MANAGER]: () => import('./MerchantManagerView'),
      [Screens.MERCHANT_SUMMARY]: () => import('./MerchantSummaryView'),
      [Screens.MERCHANT_STRIPE_ACCOUNT]: () => import('./MerchantStripeAccountView'),
      [Screens.CARD_PAYMENT_PROVIDER]: () => import('./CardPaymentProviderView'),
      [Screens.GODADDY_MERCHANT]: () => import('./GodaddyMerchantView'),
      [Screens.PAYMENT_REQUERIMENT_LIST]: () => import('./PaymentRequerimentsView'),
      [Screens.PAYMENT_REQUERIMENT_DETAIL]: () => import('./PaymentRequerimentDetailView'),
      [Screens.TERMINAL_MANAGER]: () => import('./TerminalManagerView'),
      [Screens.TERMINAL_DETAIL]: () => import('./TerminalDetailView'),
      [Screens.TERMINAL_SUMMARY]: () => import('./TerminalSummaryView'),
    },
  },
};
