/*
 * Checks where a change to a payment is sent, and what becomes of a refund when customer displays
 * refuse it or fall silent. The table runs findTarget on one payment per row and compares the
 * place it finds. The second test drives carryOut over two displays whose answers are scripted one
 * call at a time. Both rest on the session, terminals and displays mocked before each test.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import type { Business } from '@/models/business/Business';
import { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { Transaction } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { carryOut } from './carryOut';
import { findTarget } from './operationTarget';

/**
 * The terminal id is all that the cases vary; null is a payment without a terminal.
 */
const payment = (terminalId: number | null) =>
  new Transaction().deserialize({
    id: 1,
    type: 'sale',
    amount: 5,
    tenders: [{ type: 'present', amount: 5, processorTerminalTransaction: { terminalId, providerReference: 'A1' } }],
  });
const terminal = (id: number, type: string) => new ProcessorTerminal().deserialize({ id, type });

const app = ApplicationManager.getInstance();
const server = ConnectionManager.getInstance(DisplaysApi);
beforeEach(() => {
  jest.restoreAllMocks();
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(app, 'getBusiness').mockReturnValue({ id: 9 } as Business);
  // The ids decide the rows of the table: 1 is bound to this device, 2 belongs to its customer
  // display, 3 is known only through displays 30 and 31, 4 and 5 are listed terminals, and 6
  // appears nowhere.
  jest.spyOn(app, 'getBindedTerminal').mockResolvedValue(terminal(1, 'sunmi-p3-mix'));
  jest.spyOn(app, 'getCustomerDisplayBinded').mockResolvedValue({ id: 20, terminalId: 2 });
  jest.spyOn(app, 'getTerminals').mockReturnValue([terminal(4, 'azul-standalone'), terminal(5, 'sunmi-p3-mix')]);
  const displays = [30, 31].map(id => ({ id, terminalId: 3 }));
  jest.spyOn(server, 'retrieveCustomerDisplays').mockResolvedValue(displays);
});

test.each([
  ['none', null, 'server'],
  ['this device', 1, 'terminal'],
  ['its own customer display', 2, '20'],
  ['other displays of the business', 3, '30,31'],
  ['one beside a device, whose sales the server finds', 4, 'server'],
  ['another till', 5, ErrorReferences.TERMINAL_NOT_FOUND],
  ['nobody knows which', 6, ErrorReferences.TERMINAL_NOT_FOUND],
])('a payment is changed where its terminal is: %s', async (_, terminalId, expected) => {
  // Folds every outcome into one string that a row can name: the joined display ids, the kind of
  // place, or the reference of the error.
  const found = await findTarget(payment(terminalId)).then(
    target => (target.at === 'displays' ? target.displays.map(({ id }) => id).join() : target.at),
    (failure: ServerError) => failure.reference,
  );
  expect(found).toBe(expected);
});

test('another display is asked only when the one before it has not begun', async () => {
  const refuse = (reference: string) => Object.assign(new ServerError(reference, reference, 'No'), { status: 409 });
  const ask = jest.spyOn(server, 'processCustomerDisplayRemote');
  const tried: string[] = [];
  const press = () =>
    carryOut({ type: 'refund', transaction: payment(3), orderRefundId: 8, amount: 2, currency: 'usd' }, (...at) =>
      tried.push(at.join()),
    );

  // Display 30 refuses and 31 answers, so the progress reads 1,2 and then 2,2.
  ask.mockRejectedValueOnce(refuse('general/request_unattended')).mockResolvedValueOnce(payment(3));
  expect(await press()).toEqual({ name: 'done', amount: 2 });
  // Each hears which refund it pays out.
  expect([tried, ask.mock.calls.map(([, display, ...rest]) => [display, rest.at(-1)])]).toEqual([
    ['1,2', '2,2'],
    [
      [30, 8],
      [31, 8],
    ],
  ]);
  // These may have given the money back: neither the next display nor the server is to do it again.
  const failed = refuse('payment/remote_failed');
  for (const lost of [refuse('payment/remote_unfinished'), failed, new Error('Customer display request timeout')]) {
    // Clearing resets the call count, so the expected single call belongs to this press alone.
    ask.mockClear().mockRejectedValueOnce(lost);
    expect(await press()).toEqual({ name: 'unknown' });
    expect(ask).toHaveBeenCalledTimes(1);
  }
  ask.mockRejectedValueOnce(refuse('payment/remote_canceled'));
  expect(await press()).toEqual({ name: 'declined', reason: null });
});
