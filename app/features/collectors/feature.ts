import { Screens } from '@/shell/navigation/Screens';

/** What is taken can be said before the first day, and at any time after. */
const setup = {
  [Screens.PAYMENT_COLLECTOR_MANAGE]: () => import('./PaymentCollectorManagerView'),
  [Screens.PAYMENT_CONFIGURATION_AZUL]: () => import('./PaymentConfigurationAzulView'),
  [Screens.CUSTOM_PAYMENT_TYPE_MANAGER]: () => import('./CustomPaymentTypeManagerView'),
  [Screens.CUSTOM_PAYMENT_TYPE_DETAIL]: () => import('./CustomPaymentTypeDetailView'),
  [Screens.BANK_TRANSFER_INFORMATION_MANAGER]: () => import('./BankTransferInformationManagerView'),
  [Screens.BANK_TRANSFER_INFORMATION_DETAIL]: () => import('./BankTransferInformationDetailView'),
};

export const collectors = { screens: { opening: setup, business: setup } };
