import { PaymentManager } from './PaymentManager';

export const payments = {
  managers: { payment: () => PaymentManager.getInstance() },
};
