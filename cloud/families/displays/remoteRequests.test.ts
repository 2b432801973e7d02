import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import { Documents } from '../../backend/documents';
import { openStore } from '../../store';
import { askDevice } from './remoteRequests';

test.each([
  ['nobody has turned to', 'none', 'general/request_unattended'],
  ['may have been carried out', 'pending', 'payment/remote_unfinished'],
])('only a request that %s may be asked of the next device', async (_, status, reference) => {
  const documents = new Documents(openStore(':memory:'));
  const request = { id: 'refund', status: 'none' } as RemoteRequest;
  const asked = askDevice(documents, 'customerDisplays/1', request, { attendedMs: 20, finishedMs: 40 });
  documents.update('customerDisplays/1/requests/refund', { status });
  await expect(asked).rejects.toMatchObject({ reference });
  expect(documents.get('customerDisplays/1/requests/refund').document.data?.status).toBe('canceled');
});
