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
  await till.show({ state: AVAILABLE, order: null });
  expect(update).not.toHaveBeenCalled();
  await till.show({ state: ORDERING, order: { id: 2 } });
  await till.show({ state: AVAILABLE, order: null });
  expect(update.mock.calls.map(([, { state }]) => state)).toEqual([ORDERING, AVAILABLE]);
});
