import { Screens } from '@/shell/navigation/Screens';

export const transactions = {
  screens: {
    business: {
      [Screens.TRANSACTION_DETAIL]: () => import('./TransactionDetailView/TransactionDetailView'),
    },
  },
};
