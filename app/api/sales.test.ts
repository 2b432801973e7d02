/*
 * Checks what the sales operations send and how they read answers, with no network involved. One
 * client is put together from several API classes and its `call` is replaced by a spy, which
 * throws `answer` when it is an Error and otherwise passes it to the operation's own reader. A
 * test sets `answer`, runs an operation, then looks at the recorded address and body or at the
 * result. Both `answer` and the recorded calls start afresh before each test.
 */
import { ServerError } from '@/foundation/logs/ServerError';
import { Order } from '@/models/orders/Order';
import { ConnectionManager } from './ConnectionManager';
import { provideDisplayLink } from './displayLink';
import { DisplaysApi } from './displays';
import { OrderStatesApi } from './orderStates';
import { OrdersApi } from './orders';
import { PaymentsApi } from './payments';
import { TendersApi } from './tenders';
import { TerminalsApi } from './terminals';
import { TransactionsApi } from './transactions';

const client = ConnectionManager.getInstance(
  DisplaysApi,
  OrderStatesApi,
  OrdersApi,
  PaymentsApi,
  TendersApi,
  TerminalsApi,
  TransactionsApi,
);
let answer: unknown;
/** What the operation sends: its address and the call itself. */
const call = jest.spyOn(client, 'call').mockImplementation(async (_address, _call, read) => {
  if (answer instanceof Error) throw answer;
  // The real reader runs on the prepared value, so the tests cover the reading of answers as well
  // as the sending.
  return read(answer);
});
beforeEach(() => {
  answer = {};
  // Forgets the recorded calls but keeps the implementation above. Without it, the checks that the
  // server was not called would count calls of earlier tests.
  call.mockClear();
});
/**
 * Looks at the latest call only, so it has to be read before another operation runs; with no call
 * yet it throws.
 */
const body = () => call.mock.lastCall![1].body as Record<string, unknown>;
/**
 * The address has to be absolute for URL to parse it; host and query are left out of the
 * comparison.
 */
const path = () => new URL(call.mock.lastCall![0].url).pathname;

describe('a payment report', () => {
  it('names the bill, the request and who gets the tips', async () => {
    // The first tip names its receiver only in the nested user and must arrive as userId 7; the
    // second has nobody and stays null.
    const tips = [
      { userId: null, user: { id: 7 }, amount: 2 },
      { userId: null, amount: 1 },
    ];
    const tenders = [
      { type: 'custom', value: 5, customTypeId: 3, customTypeName: 'Voucher', terminalTransactionId: null },
      { type: 'present', value: 5, cardExternalTerminal: true },
    ];
    // The request id has spaces around it and must arrive trimmed, while a bill id of 0 must be
    // sent as 0 and not be taken for missing.
    await client.cashPaymentReceived(1, 2, tenders, 0, false, 0, tips, 0, ' request 4 ');
    expect(body()).toMatchObject({
      tips: [
        { userId: 7, amount: 2 },
        { userId: null, amount: 1 },
      ],
      paymentBillId: 0,
      paymentRequestId: 'request 4',
    });
    // The round trip through JSON gives the plain form that can travel. `value` has become
    // `amount`; the null terminalTransactionId of the first tender stays, and the second, which
    // gave none, has no such key.
    expect(JSON.parse(JSON.stringify(body().tenders))).toEqual([
      { type: 'custom', amount: 5, terminalTransactionId: null, customTypeId: 3, customTypeName: 'Voucher' },
      { type: 'present', amount: 5, customTypeId: null, customTypeName: null, cardExternalTerminal: true },
    ]);
    await client.orderRequestPaymentCompletion(1, 2, undefined, 0, [], null, '', 0);
    // Object.keys also lists keys whose value is undefined, so this shows that no key for a bill
    // or a request is left when none is given.
    expect(Object.keys(body())).toEqual(['cashDiscount', 'skippedTotal', 'tips']);
  });
});

test('an order keeps the status that it was saved with, and gets its own back when saving fails', async () => {
  // The credit starts as the text '12.5' and has to leave as the number 12.5, under the name
  // loyaltyCreditAmount.
  const order = new Order().deserialize({ orderStatus: 'requested', loyaltyCreditApplyAmount: '12.5' });
  await client.createOrder(1, order, 'completed', false, false, 0);
  expect([order.orderStatus, body().orderStatus, body().loyaltyCreditAmount]).toEqual(['completed', 'completed', 12.5]);
  expect(call.mock.lastCall![1].query).toEqual({ hydrate: 'full' });
  answer = new Error('No connection');
  // This edit is given no status and its request fails; the order must still say 'completed'
  // afterwards.
  await expect(client.editOrder(1, 2, order)).rejects.toThrow();
  expect(order.orderStatus).toBe('completed');
});

test('an order travels without the people and payments that the server knows', () => {
  // The same item is put into a product, a service and a discount, so that each nested place is
  // checked for leaving it out.
  const item = { id: 3, name: 'Latte' };
  const order = new Order().deserialize({
    requestCustomerId: 4,
    requestCustomer: { id: 4, fullName: 'Ana' },
    transactions: [{ id: 1 }],
    products: [{ itemId: 3, item, orderReference: 'a' }],
    services: [{ reference: 'b', customer: { id: 4 }, serviceItems: [{ itemId: 3, item }] }],
    relatedDiscounts: [{ discount: { name: 'Typed', rate: 0.1, details: [{ itemId: 3, item }] } }],
  });
  const record = JSON.parse(JSON.stringify(client.buildOrderPayload(order)));
  expect(record).toMatchObject({
    requestCustomerId: 4,
    products: [{ itemId: 3, orderReference: 'a' }],
    services: [{ reference: 'b', serviceItems: [{ itemId: 3 }] }],
    relatedDiscounts: [{ discount: { name: 'Typed', rate: 0.1, details: [{ itemId: 3 }] } }],
  });
  // toMatchObject lets extra keys pass, so the text itself is searched for what must be gone.
  expect(JSON.stringify(record)).not.toMatch(/Ana|Latte|transactions/);
  // Guards against stripping the order in hand: the payload loses the item, the order keeps it.
  expect(order.products![0].item!.name).toBe('Latte');
});

// Each row gives a name, an operation and one shape of answer: a bare list, a list under a key, or
// one inside `data`. In the batches row `batches` is null and the list stands under another key,
// so a null must not end the search.
it.each([
  ['bills', () => client.splitOrderPaymentAmount(1, { orderId: 1, amounts: [] }), { data: { bills: [{ id: 1 }] } }],
  ['bills', () => client.splitOrderPaymentAmount(1, { orderId: 1, amounts: [] }), { bills: [{ id: 1 }] }],
  ['transactions', () => client.retrieveOrderTransactions(1, 1), [{ id: 1 }]],
  ['transfers', () => client.retrieveTransactionTransfers(null, 1, 1), { transactionTransfers: [{ id: 1 }] }],
  ['batches', () => client.retrieveEntityBatches(1, null), { batches: null, batchTransactions: [{ id: 1 }] }],
  ['tender types', () => client.retrieveTransactionTenderTypesCustomByUser(1), { data: [{ id: 1 }] }],
] as [string, () => Promise<unknown>, unknown][])('finds %s wherever the answer has them', async (_, ask, given) => {
  answer = given;
  const found = await ask();
  // Splitting answers an object with `bills`, the others an array; both are brought down to the
  // array here.
  expect(Array.isArray(found) ? found : (found as { bills: unknown[] }).bills).toMatchObject([{ id: 1 }]);
});

// Zero does not mean the same everywhere: reconciliations and batches accept an id of 0, whereas
// terminals pass over user 0 and go to business 2. One common check for all of them would break a
// row.
it.each([
  ['reads the business’s tips', () => client.retrieveTipSetting(1, 2), '/v1/businesses/2/tip-settings'],
  ['writes the user’s tips', () => client.updateTipSettings(1, 2, 0, 0, 0, 0), '/v1/users/1/tip-settings'],
  [
    'counts a business 0 as set',
    () => client.retrieveCashReconciliation(1, 0, {}),
    '/v1/businesses/0/cash-reconciliations',
  ],
  ['counts a user 0 as set', () => client.retrieveEntityBatches(0, 2), '/v1/users/0/batches'],
  ['takes a user 0 for none', () => client.retrieveTerminals(0, 2), '/v1/businesses/2/terminals'],
])('%s', async (_, ask, expected) => {
  // The reader still runs although only the path matters, so it gets empty lists to read.
  answer = { terminals: [], cashReconciliations: [] };
  await ask();
  expect(path()).toBe(expected);
});

test('a terminal without an open batch is no failure', async () => {
  // A 404 and a null batch both mean that no batch is open and give null. A 500 has to reject, or
  // a failed lookup would pass for a terminal without a batch.
  answer = Object.assign(new ServerError('a', 'a', 'a'), { status: 404 });
  expect(await client.retrieveCurrentOpenTerminalBatch(1, null, 2, 3)).toBeNull();
  answer = { batch: null };
  expect(await client.retrieveCurrentOpenTerminalBatch(1, null, 2, 3)).toBeNull();
  answer = Object.assign(new ServerError('a', 'a', 'a'), { status: 500 });
  await expect(client.retrieveCurrentOpenTerminalBatch(1, null, 2, 3)).rejects.toThrow();
});

describe('the link to the bound customer display', () => {
  const request = jest.fn();
  beforeEach(() => {
    // mockReset also drops the result set by the previous test, so 'completed' has to be given
    // again.
    request.mockReset().mockResolvedValue('completed');
    // Display 5 is bound and connected, so requests for 5 can take the link while those for 6 go
    // to the server.
    provideDisplayLink({ boundDisplayId: () => 5, isConnected: () => true, request });
  });
  // The link outlives this block, so it is taken away again for the tests that follow.
  afterAll(() => provideDisplayLink(null));

  it('carries what is for this display only, unless the server is asked for', async () => {
    await client.printCustomerDisplay(1, 5, 'payload');
    expect(request.mock.lastCall![0]).toMatchObject({ displayId: 5, requestType: 'print', requestPayload: 'payload' });
    expect(call).not.toHaveBeenCalled();
    await client.printCustomerDisplay(1, 6, 'payload');
    expect(path()).toBe('/v1/businesses/1/customer-displays/6/print');
    // Display 5 is the bound one, yet forceRemote sends this to the server.
    await client.closeCustomerDisplayBatch(1, 5, { forceRemote: true });
    expect(path()).toBe('/v1/businesses/1/customer-displays/5/batch-close');
    // Of the three operations only the first print took the link.
    expect(request).toHaveBeenCalledTimes(1);
  });

  it('reports every end but a completed one as a failure, and asks nobody else', async () => {
    request.mockResolvedValue('failed');
    await expect(client.printCustomerDisplay(1, 5, '')).rejects.toThrow('Customer display print failed: failed');
    await expect(client.processCustomerDisplayRemote(1, 5, 9, 'void')).rejects.toThrow('remote payment failed: failed');
    expect(request.mock.lastCall![0]).toMatchObject({ transactionId: 9, transactionType: 'void', tips: null });
    // A cancellation carries a reference of its own, by which callers can tell it from other
    // failures.
    request.mockResolvedValue('canceled');
    const canceled = client.processCustomerDisplayRemote(1, 5, 9, 'void');
    await expect(canceled).rejects.toMatchObject({ reference: 'payment/remote_canceled' });
    expect(call).not.toHaveBeenCalled();
  });

  it('ends with the payment as the server has it', async () => {
    // The link only says 'completed'; the payment itself is then read from the server by its id,
    // 9.
    answer = { id: 9, amount: 4 };
    expect(await client.processCustomerDisplayRemote(1, 5, 9, 'refund', [], 4)).toMatchObject({ id: 9, amount: 4 });
    expect(path()).toBe('/v1/businesses/1/transactions/9');
  });

  it('sends nobody to the next display when only the answer was lost', async () => {
    // The link has completed and only the read afterwards fails. The rejection must then come
    // without a `reference`, unlike the cancellation above.
    answer = new ServerError('general/record_not_found', 'general/record_not_found', 'Not found');
    const lost = client.processCustomerDisplayRemote(1, 5, 9, 'refund', [], 4);
    await expect(lost).rejects.not.toHaveProperty('reference');
  });
});

test('a display keeps what is not named, and loses a terminal that is named as none', async () => {
  // Both `mode` and `terminalId` are null, but only the terminal is sent as null; `mode` and
  // `state` are left out.
  await client.updateCustomerDisplay(1, 5, { name: 'Bar', status: 'active', mode: null, terminalId: null, state: 'x' });
  expect(body()).toEqual({ name: 'Bar', status: 'active', terminalId: null });
});
