import { BankAccount } from '@/models/business/BankAccount';
import { PaymentCollector } from '@/models/payments/PaymentCollector';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** How a business is paid. */
export const paymentMethods: Family = {
  resources: {
    'payment-collectors': byManager({
      model: PaymentCollector,
      list: 'paymentCollectors',
      unnamed: true,
      ordered: true,
      refs: { merchantId: 'merchants', terminalId: 'terminals' },
      steps: { status: 'status', configurations: 'configurations' },
      compose: ({ records, owner }) => {
        const linked = (collection: string, id: unknown) => (id ? records.getOwn(owner, collection, id) : null);
        return collector => ({
          ...collector,
          processorMerchant: linked('merchants', collector.merchantId),
          processorTerminal: linked('terminals', collector.terminalId),
        });
      },
    }),
    'bank-account': byManager({ model: BankAccount, list: 'bankAccounts', single: {}, secret: true }),
  },
};
