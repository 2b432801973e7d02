import { Screens } from '@/shell/navigation/Screens';

const own = {
  [Screens.CREDIT_CARD_DETAIL]: () => import('./CreditCardDetailView'),
  [Screens.PAYMENT_METHOD_MANAGER]: () => import('./PaymentMethodManagerView'),
};

export const savedCards = { screens: { business: own, customer: own } };
