/*
 * Sends the payment-method requests of the client to a test cloud that stays open for all the
 * tests, and checks the answers or the stored rows. The tests build on each other: the collector
 * of type 'card' and mode 'online' from the first is met again in the second and the last, and
 * merchants inserted into cloud.records stay there. Refusals are turned into plain values, so that
 * a status can be compared like a result.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { PaymentCollector } from '@/models/payments/PaymentCollector';
import { openTestCloud } from '../testing';

const client = ConnectionManager.getInstance(PaymentMethodsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

const online = (fields = {}) => new PaymentCollector().copyWith({ type: 'card', mode: 'online', ...fields });
const find = async (id: number | null) =>
  (await client.retrieveCollectors(businessId, null)).find(collector => collector.id === id)!;

test('there is one collector of a kind, whoever creates it again', async () => {
  const first = await client.createPaymentCollector(businessId, null, online({ status: 'active' }));
  // The known collector comes back untouched, because createCollector searches by type and mode
  // and does not apply the new status to what it finds.
  const again = await client.createPaymentCollector(businessId, null, online({ status: 'inactive' }));
  expect([again.id, again.status]).toEqual([first.id, 'active']);
});

test('a business keeps its merchant and terminal until another one is named', async () => {
  const { id } = await client.createPaymentCollector(businessId, null, online());
  const owner = `businesses/${businessId}` as const;
  const [merchant] = cloud.records.list('merchants', owner);
  const [terminal] = cloud.records.list('terminals', owner);
  await client.updateBusinessPaymentCollectorStatus(businessId, id, 'active', merchant.id, terminal.id);
  // No terminal is passed here, so its link stays; further down an explicit null removes it. A
  // null merchant leaves the merchant in both calls.
  await client.updateBusinessPaymentCollectorStatus(businessId, id, 'inactive', null);
  expect(await find(id)).toMatchObject({
    status: 'inactive',
    processorMerchant: { mid: merchant.mid },
    processorTerminal: { name: terminal.name },
  });
  await client.updateBusinessPaymentCollectorStatus(businessId, id, 'active', null, null);
  expect(await find(id)).toMatchObject({ status: 'active', merchantId: merchant.id, terminalId: null });
});

test('an account at the processor is known, or honestly out of reach', async () => {
  // Null would mean that an account was opened, which neither call may do.
  const open = () =>
    client.createAccountForStripe(null, businessId).then(
      () => null,
      ({ status, reference }) => [status, reference],
    );
  expect(await open()).toEqual([501, 'processor/not_connected']);
  // With this row createStripeAccount answers 409 before it comes to the 501 that it gives
  // otherwise.
  cloud.records.insert('merchants', `businesses/${businessId}`, { processor: 'stripe', mid: 'acct_1' });
  expect(await open()).toEqual([409, ErrorReferences.PROCESSOR_MERCHANT_STRIPE_ALREADY_EXIST]);
  expect(await client.retrievePaymentRequeriments('me' as never)).toEqual([]);
});

test('a processor that can be asked takes its own number only, and its keys are kept nowhere', async () => {
  const owner = `businesses/${businessId}` as const;
  const collector = (await client.retrieveCollectors(businessId, null)).find(({ mode }) => mode === 'online')!;
  const connect = (mid: string) =>
    client
      .updatePaymentCollectorConfiguration(null, businessId, collector.id, {
        ...{ processor: 'azul', mid, auth1: 'open sesame', auth2: 'and again' },
      })
      .then(
        () => null,
        ({ status }) => status,
      );
  expect(await connect('39')).toBe(501);
  // Until this row exists, configure finds no merchant to practise with and answers 501. Then '40'
  // fails against the stored '39' with 409, and the matching number connects.
  const merchant = cloud.records.insert('merchants', owner, { processor: 'azul', mid: '39', isPractice: true });
  expect(await connect('40')).toBe(409);
  expect(await connect('39')).toBeNull();
  expect(await find(collector.id)).toMatchObject({ status: 'active', merchantId: merchant.id });
  // Looks into the stored rows, since an answer could leave out what was kept all the same.
  expect(JSON.stringify(cloud.records.list('payment-collectors', owner))).not.toContain('sesame');
});
