/*
 * Checks how a request that times out is refused, depending on whether the device had begun it,
 * and that it ends up canceled either way.
 */
import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import { Documents } from '../../backend/documents';
import { Records } from '../../rest/records';
import { openStore } from '../../store';
import { askDevice, hearRequest } from './remoteRequests';

test.each([
  ['nobody has turned to', 'none', 'general/request_unattended'],
  ['may have been carried out', 'pending', 'payment/remote_unfinished'],
])('only a request that %s may be asked of the next device', async (_, status, reference) => {
  const store = openStore(':memory:');
  const documents = new Documents(store);
  const records = new Records(store, documents);
  records.hear('customerDisplays/requests', hearRequest);
  const request = { id: 'refund', status: 'none' } as RemoteRequest;
  const asked = askDevice(records, 'customerDisplays/1', request, { attendedMs: 20, finishedMs: 40 });
  // Sharing happens at once inside askDevice, so the document exists here. With "none" the 20 ms
  // timer refuses; "pending" passes that one and fails at 40 ms.
  documents.update('customerDisplays/1/requests/refund', { status });
  await expect(asked).rejects.toMatchObject({ reference });
  expect(documents.get('customerDisplays/1/requests/refund').document.data?.status).toBe('canceled');
});
