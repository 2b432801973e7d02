import { Screens } from '@/shell/navigation/Screens';

export const savedCards = {
  screens: {
    business: {
      [Screens.CREDIT_CARD_DETAIL]: () => import('./CreditCardDetailView'),
      [Screens.PAYMENT_METHOD_MANAGER]: () => import('./PaymentMethodManagerView'),
    },
  },
};
