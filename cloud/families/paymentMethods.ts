import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { BankAccount } from '@/models/business/BankAccount';
import { areBankNumbers, bankFormOf } from '@/models/business/bankNumbers';
import { PaymentCollector } from '@/models/payments/PaymentCollector';
import { Country } from '@/models/places/Country';
import { Refusal } from '../http';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { ownerFields } from '../rest/records';
import { type Answer, byManager } from '../rest/who';
import { countries } from './accounts/references';

/** What people may see of the account into which they are paid. */
const shownAccount = ({ countryId, bankId, currency, last4 }: Partial<Row>) => ({ countryId, bankId, currency, last4 });

const readBankAccount: Answer = ({ records, owner }) => shownAccount(records.list('bank-account', owner)[0] ?? {});

/** The whole numbers are locked: whoever pays out opens them, and no answer has more than the last four digits. */
const updateBankAccount: Answer = ({ records, owner, body, vault }) => {
  const { countryId, currency, bankId = null } = body;
  const { institutionNumber, transitNumber, routingNumber, accountNumber } = body;
  const numbers = { institutionNumber, transitNumber, routingNumber, accountNumber };
  const country = new Country().deserialize(countries.find(one => one.id === Number(countryId)) ?? {});
  if (!areBankNumbers(numbers, bankFormOf(country), country.isoCode2))
    throw new Refusal(400, ErrorReferences.BANK_ACCOUNT_INVALID, 'There is no such bank account');
  const account = {
    ...ownerFields(owner),
    countryId,
    bankId,
    currency: currency ?? country.getCurrency(),
    last4: String(accountNumber).replace(/\s/g, '').slice(-4),
    locked: vault.lock(JSON.stringify(numbers)).toString('base64'),
  };
  const [known] = records.list('bank-account', owner);
  return shownAccount(known ? records.update(known, account) : records.insert('bank-account', owner, account));
};

/** How a business is paid. */
export const paymentMethods: Family = {
  models: { 'bank-account': BankAccount },
  rules: {
    'GET BUSINESS_BANK_ACCOUNT_RETRIEVE': byManager(readBankAccount),
    'PUT BUSINESS_BANK_ACCOUNT_UPDATE': byManager(updateBankAccount),
    'PUT BUSINESS_BANK_ACCOUNT_STRIPE_UPDATE': byManager(updateBankAccount),
  },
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
  },
};
