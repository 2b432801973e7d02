import { error } from '@/foundation/logs/errors';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { Location } from '@/models/places/Location';
import { backend } from '@/platform/backend';
import { location } from '@/platform/location';
import type { Position } from '@/platform/location/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Whoever waits needs no finer steps. */
const REPORT_MS = 5000;

const pathOf = (serviceId: number) => `travels/${serviceId}`;
const asLocation = ({ latitude, longitude, accuracy }: Position) => new Location(latitude, longitude, accuracy);

/** Where this device is, and on the way to a customer also where it goes: colleagues and the customer see it move. */
export class DeviceMonitorManager {
  private static instance: DeviceMonitorManager | null = null;
  static getInstance() {
    return (DeviceMonitorManager.instance ??= new DeviceMonitorManager());
  }

  private last: Location | null = null;
  private travel: { serviceId: number; stop: () => void } | null = null;

  /** Null when the device cannot or may not say so within a few seconds. */
  getCurrentLocation = async (): Promise<Location | null> => {
    const position = await location.current();
    if (position) this.last = asLocation(position);
    return position && this.last;
  };

  /** Where it was when it last knew; null when it never did. */
  getLastLocation = () => this.last;
  /** Known at once, and perhaps old. */
  getCachedLocation = async () => this.last ?? this.getCurrentLocation();
  reloadInitialLocation = () => void this.getCurrentLocation();

  /**
   * Reports the way to one appointment, until it has begun or somebody leaves for another one. The server keeps the place
   * from the first step to the next, so what is reported too late finds none.
   */
  start({ id }: Service) {
    if (!id || this.travel?.serviceId === id) return;
    this.stop();
    let reportedAt = 0;
    const stop = location.watch(position => {
      this.last = asLocation(position);
      if (Date.now() - reportedAt < REPORT_MS) return;
      reportedAt = Date.now();
      backend.documents
        .update(pathOf(id), { ...position, at: backend.documents.serverTime() })
        .catch(failure => this.travel?.serviceId === id && error('DeviceMonitorManager/report', failure));
    });
    this.travel = { serviceId: id, stop };
  }

  /** For one appointment, if this device goes there; else whatever it reports. */
  stop(id: number | null | undefined = this.travel?.serviceId) {
    if (!this.travel || this.travel.serviceId !== id) return;
    this.travel.stop();
    this.travel = null;
  }

  /** After each look at appointments: goes on with a way that an ended application had begun, and ends one that is over. */
  resume(services: readonly Service[]) {
    const me = ApplicationManager.getInstance().getUser()?.id;
    for (const service of services) {
      const isOnWay = service.status === ServiceStatus.ON_THE_WAY && service.professionalUserId === me;
      if (isOnWay) this.start(service);
      else if (service.id) this.stop(service.id);
    }
  }

  /** Tells each position on the way to an appointment, whoever's device it is. Gives how to end it. */
  follow({ id }: Service, onChange: (place: Location) => void) {
    if (!id) return () => {};
    return backend.documents.listen(
      pathOf(id),
      ({ data }) => data && onChange(asLocation(data as unknown as Position)),
      failure => error('DeviceMonitorManager/follow', failure),
    );
  }
}
