/*
 * Tests which way is chosen to close a batch, how displays are asked one after another, and that
 * the server closes its side only after a display has succeeded. The managers and API clients are
 * shared instances with single methods replaced, so closeWay meets the replacements through its
 * own getInstance() calls. Before each test the same shop is set up: this device has terminal 1,
 * its customer display 20 stands before terminal 2, and displays 30 and 31 before terminal 3.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { TerminalsApi } from '@/api/terminals';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import type { Business } from '@/models/business/Business';
import { BatchTransaction } from '@/models/payments/BatchTransaction';
import { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { closeAtDisplays, closeBatch, findCloseWay } from './closeWay';

const terminal = (id: number, batchMode: string, type = 'sunmi-p3-mix') =>
  new ProcessorTerminal().deserialize({ id, batchMode, type });
const batch = (terminalId: number, status = 'open') =>
  new BatchTransaction().deserialize({ id: 1, terminalId, status });

const app = ApplicationManager.getInstance();
const server = ConnectionManager.getInstance(DisplaysApi);
beforeEach(() => {
  jest.restoreAllMocks();
  jest.spyOn(console, 'error').mockImplementation();
  const own = terminal(1, 'emulated');
  jest.spyOn(app, 'getBusiness').mockReturnValue({ id: 9 } as Business);
  jest.spyOn(app, 'getBindedTerminal').mockResolvedValue(own);
  jest.spyOn(app, 'getCustomerDisplayBinded').mockResolvedValue({ id: 20, terminalId: 2 });
  const others = [
    terminal(3, 'normal'),
    terminal(4, 'emulated'),
    terminal(5, 'normal'),
    terminal(6, 'normal', 'godaddy'),
  ];
  jest.spyOn(app, 'getTerminals').mockReturnValue([own, terminal(2, 'normal'), ...others]);
  jest.spyOn(server, 'retrieveCustomerDisplays').mockResolvedValue([30, 31].map(id => ({ id, terminalId: 3 })));
});

// Terminal 1 is emulated like terminal 4, yet its batch closes at the terminal, because the
// device's own terminal is looked at before the mode. Terminal 5 has no display before it, so no
// way is left. A display way is compared by its joined ids.
test.each([
  ['of this device, at its terminal', batch(1), 'terminal'],
  ['before its customer display, there', batch(2), '20'],
  ['before other displays, there', batch(3), '30,31'],
  ['that only the server keeps, at the server', batch(4), 'server'],
  ['of a terminal that nobody reaches from here, nowhere', batch(5), undefined],
  ['of a terminal that settles by itself, nowhere', batch(6), undefined],
  ['that is closed, nowhere', batch(1, 'closed'), undefined],
])('closes a batch %s', async (_, given, expected) => {
  const way = await findCloseWay(given);
  expect(way?.at === 'displays' ? way.displays.map(({ id }) => id).join() : way?.at).toBe(expected);
});

test('another display is asked only when nobody has begun at the one before it', async () => {
  const ask = jest.spyOn(server, 'closeCustomerDisplayBatch');
  const miss = new ServerError('404', ErrorReferences.PAYMENT_DISPLAY_NOT_FOUND, 'Gone');
  const tried: string[] = [];
  const close = () => closeAtDisplays([{ id: 20 }, { id: 31 }], (...at) => tried.push(at.join()));

  // Display 20 answers that it was not found, so nothing has begun there and 31 is asked. Only 31
  // is forced to be remote, since 20 is bound to this device.
  ask.mockRejectedValueOnce(miss).mockResolvedValueOnce(undefined as never);
  await close();
  expect([tried, ask.mock.calls]).toEqual([
    ['1,2', '2,2'],
    [
      [9, 20, { forceRemote: false }],
      [9, 31, { forceRemote: true }],
    ],
  ]);
  // After a timeout the display may have begun to settle, so the error is passed on and 31 is not
  // asked.
  ask.mockClear().mockRejectedValueOnce(new Error('Customer display remote request timeout'));
  await expect(close()).rejects.toThrow('timeout');
  expect(ask).toHaveBeenCalledTimes(1);
});

test('the server closes its side once a display has had its terminal settle, and not before', async () => {
  const settle = jest.spyOn(server, 'closeCustomerDisplayBatch').mockRejectedValueOnce(new Error('timeout'));
  const closed = batch(3, 'closed');
  const end = jest.spyOn(ConnectionManager.getInstance(TerminalsApi), 'closeTerminalBatch').mockResolvedValue(closed);
  const close = () => closeBatch(batch(3), { at: 'displays', displays: [{ id: 30 }] }, () => {});
  await expect(close()).rejects.toThrow('timeout');
  expect(end).not.toHaveBeenCalled();
  // The same close now succeeds, and its result is the very batch that the server returned.
  settle.mockResolvedValueOnce(undefined as never);
  expect(await close()).toBe(closed);
});
