import { Service } from '@/models/orders/Service';
import { backend } from '@/platform/backend';
import { location } from '@/platform/location';
import type { Position } from '@/platform/location/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { DeviceMonitorManager } from './DeviceMonitorManager';

test('whoever is on the way is seen until she has arrived, even if her last report is late', async () => {
  const shared = new Map<string, unknown>();
  let arrives = () => {};
  jest.spyOn(backend.documents, 'set').mockImplementation(
    (path, data) =>
      new Promise(resolve => {
        arrives = () => {
          shared.set(path, data);
          resolve();
        };
      }),
  );
  jest.spyOn(backend.documents, 'delete').mockImplementation(async path => void shared.delete(path));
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
  arrives();
  expect(shared.get('travels/7')).toMatchObject({ latitude: 43.66, memberIds: ['rosa'] });

  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  report!({ latitude: 43.67, longitude: -70.25, accuracy: 5 });
  monitor.resume([visit.copyWith({ status: 'in-progress' })]);
  expect(report).toBeNull();
  arrives();
  await new Promise(process.nextTick);
  expect([...shared.keys()]).toEqual([]);
});
