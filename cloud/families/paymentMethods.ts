import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { textsOf } from '@/foundation/texts/Localization';
import { azulAccount } from '@/foundation/texts/payments/azulAccount';
import { BankAccount } from '@/models/business/BankAccount';
import { areBankNumbers, bankFormOf } from '@/models/business/bankNumbers';
import { PaymentCollector, PaymentCollectorStatus } from '@/models/payments/PaymentCollector';
import { PaymentRequeriment } from '@/models/payments/PaymentRequeriment';
import { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { Country } from '@/models/places/Country';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { readAs } from '../rest/fields';
import { inLanguageOf } from '../rest/language';
import type { OwnerPath, Records, Row } from '../rest/records';
import { ownerFields } from '../rest/records';
import { addTo, type Resource } from '../rest/resources';
import { type Answer, byManager } from '../rest/who';
import { countryById } from './accounts/references';

const texts = textsOf(azulAccount);

/** What people may see of the account into which they are paid. */
const shownAccount = ({ countryId, bankId, currency, last4 }: Partial<Row>) => ({ countryId, bankId, currency, last4 });

/** Null for whoever has named none. */
export function bankAccountOf(records: Records, owner: OwnerPath) {
  const [known] = records.list('bank-account', owner);
  return known ? shownAccount(known) : null;
}

const readBankAccount: Answer = ({ records, owner }) => bankAccountOf(records, owner) ?? shownAccount({});

/** The whole numbers are locked: whoever pays out opens them, and no answer has more than the last four digits. */
const updateBankAccount: Answer = ({ records, owner, body, vault }) => {
  const { countryId, currency, bankId = null } = body;
  const { institutionNumber, transitNumber, routingNumber, accountNumber } = body;
  const numbers = { institutionNumber, transitNumber, routingNumber, accountNumber };
  const country = new Country().deserialize(countryById(countryId) ?? {});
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

const linkedTo =
  ({ records, owner }: Call) =>
  (collection: string, id: unknown) =>
    id ? records.getOwn(owner, collection, id) : null;

const collectors: Resource = {
  model: PaymentCollector,
  list: 'paymentCollectors',
  unnamed: true,
  ordered: true,
  refs: { merchantId: 'merchants', terminalId: 'terminals' },
  steps: { status: 'status merchantId terminalId financialAccountId' },
  compose: call => {
    const linked = linkedTo(call);
    return collector => ({
      ...collector,
      processorMerchant: linked('merchants', collector.merchantId),
      processorTerminal: linked('terminals', collector.terminalId),
    });
  },
};

/** One for each kind of payment: a second one would say something else than the first. */
const createCollector: Answer = call => {
  const { records, owner, body } = call;
  const { type = null, mode = null } = readAs(PaymentCollector, body);
  const [known] = records.list('payment-collectors', owner, { type, mode });
  return known ? collectors.compose!(call)(known) : addTo(call, 'payment-collectors', collectors, body);
};

/**
 * A processor proves the account with keys of its own. Only one to practise with can be asked from here; it knows its
 * account by the number, and nobody keeps the keys.
 */
const configure: Answer = call => {
  const { records, owner, params, body } = call;
  const collector = ownRecord(call, 'payment-collectors', params.paymentCollectorId);
  const { processor, mid, auth1, auth2 } = body.configurations ?? {};
  const [merchant] = records.list('merchants', owner, { processor: String(processor) });
  if (merchant?.isPractice !== true)
    throw new Refusal(501, 'processor/not_connected', 'This processor is not connected here');
  if (merchant.mid !== mid || !auth1 || !auth2)
    throw new Refusal(
      409,
      'merchant/unknown',
      inLanguageOf(call, () => texts.azul_wrong),
    );
  records.update(collector, { merchantId: merchant.id, status: PaymentCollectorStatus.ACTIVE });
};

/** Only the processor could open the account; what it has opened is known here. */
const createStripeAccount: Answer = ({ records, owner }) => {
  if (records.list('merchants', owner, { processor: ProcessorProvider.STRIPE }).length)
    throw new Refusal(409, ErrorReferences.PROCESSOR_MERCHANT_STRIPE_ALREADY_EXIST, 'There is an account already');
  throw new Refusal(501, 'processor/not_connected', 'Stripe is not connected here');
};

/** How a business is paid. */
export const paymentMethods: Family = {
  models: { 'bank-account': BankAccount },
  rules: {
    'GET BUSINESS_BANK_ACCOUNT_RETRIEVE': byManager(readBankAccount),
    'PUT BUSINESS_BANK_ACCOUNT_UPDATE': byManager(updateBankAccount),
    'PUT BUSINESS_BANK_ACCOUNT_STRIPE_UPDATE': byManager(updateBankAccount),
    'POST BUSINESS_COLLECTOR_CREATE': byManager(createCollector),
    'PUT PAYMENTS_BUSINESS_COLLECTOR_CONFIGURATIONS': byManager(configure),
    'POST PAYMENTS_STRIPE_BUSINESS_ACCOUNT': byManager(createStripeAccount),
  },
  resources: {
    'payment-collectors': byManager(collectors),
    // A processor asks for more while it looks at an account; none is connected here.
    'payment-requeriments': byManager({
      model: PaymentRequeriment,
      list: 'paymentRequeriments',
      unnamed: true,
      readOnly: true,
      secret: true,
    }),
  },
};
