/*
 * Drives processRequest with hand-made requests and watches two ends: the statuses written to the
 * backend and the calls to the printer manager.
 */
import { backend } from '@/platform/backend';
import { PrinterManager } from './PrinterManager';
import { ProxyDeviceManager } from './ProxyDeviceManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('@/foundation/logs/opsLog', () => ({ ...jest.requireActual('@/foundation/logs/opsLog'), opsLog: jest.fn() }));

let statuses: unknown[];
const print = jest.spyOn(PrinterManager.getInstance(), 'printFromPayload');
beforeEach(() => {
  statuses = [];
  print.mockReset().mockResolvedValue();
  // Nothing is really written; the statuses are kept in order, so that claim and outcome can be
  // compared as a sequence.
  jest.spyOn(backend.documents, 'update').mockImplementation(async (_, { status }) => void statuses.push(status));
});

/**
 * processRequest returns before its work has ended, so a test must wait before it looks.
 */
const settle = () => new Promise(resolve => setTimeout(resolve, 10));
const deliver = (status: string, more = {}) =>
  ProxyDeviceManager.getInstance().processRequest({
    ...{ id: 'a1', proxyId: 7, requestType: 'print', requestPayload: '{}', status },
    ...more,
  } as never);

it('claims a request before it prints, and prints it once however often it comes', async () => {
  deliver('none');
  await settle();
  expect([statuses, print.mock.calls.length]).toEqual([['pending'], 0]);
  // The first delivery starts the print; the second arrives while that request is busy and is
  // dropped.
  deliver('pending');
  deliver('pending');
  await settle();
  expect([statuses, print.mock.calls.length]).toEqual([['pending', 'completed'], 1]);
});

it.each([
  ['no printer', {}],
  ['an order that is none', { requestType: 'print-order-tags', requestPayload: '{"orderId":0,"tagSet":"both"}' }],
  ['unknown tags', { requestType: 'print-order-tags', requestPayload: '{"orderId":5,"tagSet":"all"}' }],
])('tells the sender that nothing was printed: %s', async (_, more) => {
  // Only the first case gets as far as this rejection; the other two throw while the command is
  // checked.
  print.mockRejectedValue(new Error('No local printer is configured'));
  deliver('pending', more);
  await settle();
  expect(statuses).toEqual(['failed']);
});
