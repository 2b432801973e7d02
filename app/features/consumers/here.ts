import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';

/** Where somebody stands, as far as her device says so. */
export interface Here {
  latitude: number | null;
  longitude: number | null;
}

/** An unanswered question of the browser must leave nobody before a blank page. */
const LONGEST_WAIT_MS = 2000;

export function findHere(): Promise<Here | null> {
  const late = new Promise<null>(resolve => setTimeout(resolve, LONGEST_WAIT_MS, null));
  const found = DeviceMonitorManager.getInstance().getCurrentLocation();
  return Promise.race([found, late]).then(
    place => place && { latitude: place.latitude ?? null, longitude: place.longitude ?? null },
    () => null,
  );
}
