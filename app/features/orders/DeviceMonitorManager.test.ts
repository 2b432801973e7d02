import { Service } from '@/models/orders/Service';
import { backend } from '@/platform/backend';
import { location } from '@/platform/location';
import type { Position } from '@/platform/location/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { DeviceMonitorManager } from './DeviceMonitorManager';

test('whoever is on the way is seen until she has arrived', async () => {
  const write = jest.spyOn(backend.documents, 'update').mockResolvedValue();
  let report: ((position: Position) => void) | null = null;
  jest.spyOn(location, 'watch').mockImplementation(onChange => {
    report = onChange;
    return () => {
      report = null;
    };
  });
  jest.spyOn(ApplicationManager.getInstance(), 'getUser').mockReturnValue({ id: 3, firebaseId: 'rosa' } as never);

  const monitor = DeviceMonitorManager.getInstance();
  const visit = new Service().deserialize({ id: 7, businessId: 1, professionalUserId: 3, status: 'on-the-way' });
  monitor.resume([visit]);
  report!({ latitude: 43.66, longitude: -70.25, accuracy: 5 });
  expect(write).toHaveBeenCalledWith('travels/7', expect.objectContaining({ latitude: 43.66 }));
  monitor.resume([visit.copyWith({ status: 'in-progress' })]);
  expect(report).toBeNull();
});
