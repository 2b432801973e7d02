import { Screens } from '@/shell/navigation/Screens';

export const collectors = {
  screens: {
    business: {
      [Screens.PAYMENT_COLLECTOR_MANAGE]: () => import('./PaymentCollectorManagerView'),
      [Screens.CUSTOM_PAYMENT_TYPE_MANAGER]: () => import('./CustomPaymentTypeManagerView'),
      [Screens.CUSTOM_PAYMENT_TYPE_DETAIL]: () => import('./CustomPaymentTypeDetailView'),
      [Screens.BANK_TRANSFER_INFORMATION_MANAGER]: () => import('./BankTransferInformationManagerView'),
      [Screens.BANK_TRANSFER_INFORMATION_DETAIL]: () => import('./BankTransferInformationDetailView'),
    },
  },
};
