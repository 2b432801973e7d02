/*
 * Drives the till's end of DisplayLinks with the bound display, the document listener and the
 * cloud update mocked, then reads the states written from the update calls. Neither display has a
 * connectionType, so show writes to its document instead of the local transport.
 */
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { RemoteRequests } from '../displays/remoteRequests';
import { DisplayLinks } from './DisplayLinks';

const { AVAILABLE, ORDERING } = CustomerDisplayState;

it('takes its order off a shared display, also before it has heard that this took the place of another one', async () => {
  const shared = { id: 7, state: ORDERING, order: { id: 1 }, shownBy: 'another till' };
  jest.spyOn(ApplicationManager.getInstance(), 'getCustomerDisplayBinded').mockResolvedValue(shared as never);
  jest.spyOn(backend.documents, 'listen').mockImplementation((_, hear) => {
    hear({ data: shared } as unknown as HostedDocument);
    return () => {};
  });
  const update = jest.spyOn(backend.documents, 'update').mockResolvedValue(undefined);
  const till = new DisplayLinks({} as RemoteRequests);
  await till.refreshBindedCustomerDisplayConfiguration();
  // The listener has reported another till's order, so hidesOther holds this back.
  await till.show({ state: AVAILABLE, order: null });
  expect(update).not.toHaveBeenCalled();
  // ORDERING is never held back; show notes this till as shownBy at once, so the next AVAILABLE
  // passes though the listener stays silent.
  await till.show({ state: ORDERING, order: { id: 2 } });
  await till.show({ state: AVAILABLE, order: null });
  expect(update.mock.calls.map(([, { state }]) => state)).toEqual([ORDERING, AVAILABLE]);
});

it('frees its display once the network is back', async () => {
  jest.useFakeTimers();
  const bound = { id: 7, state: AVAILABLE };
  jest.spyOn(ApplicationManager.getInstance(), 'getCustomerDisplayBinded').mockResolvedValue(bound as never);
  jest.spyOn(backend.documents, 'listen').mockReturnValue(() => {});
  const update = jest.spyOn(backend.documents, 'update').mockReset().mockResolvedValue(undefined);
  const till = new DisplayLinks({} as RemoteRequests);
  await till.refreshBindedCustomerDisplayConfiguration();
  await till.show({ state: ORDERING, order: { id: 1 } });
  for (let lost = 0; lost < 2; lost++) update.mockRejectedValueOnce(new Error('No network'));
  await expect(till.show({ state: AVAILABLE, order: null })).rejects.toThrow('No network');
  // Each failed write arms a retry 5 s later: the one at 5 s fails too, the one at 10 s succeeds,
  // and the remaining 50 s show that nothing more is written.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(update.mock.calls.map(([, { state }]) => state)).toEqual([ORDERING, AVAILABLE, AVAILABLE, AVAILABLE]);
  jest.useRealTimers();
});
