import { type PermissionAnswer, type PermissionService, Permissions } from './contract';

const answers: Record<PermissionState, PermissionAnswer> = { granted: 'granted', prompt: 'denied', denied: 'blocked' };

const ask: Record<string, () => Promise<PermissionAnswer>> = {
  camera: async () => {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true });
    for (const track of stream.getTracks()) track.stop();
    return 'granted';
  },
  geolocation: () =>
    new Promise(resolve =>
      navigator.geolocation.getCurrentPosition(
        () => resolve('granted'),
        ({ code, PERMISSION_DENIED }) => resolve(code === PERMISSION_DENIED ? 'denied' : 'granted'),
        // The answer of the person is enough: indoors, a place may never be found.
        { timeout: 0, maximumAge: Number.POSITIVE_INFINITY },
      ),
    ),
};

const names: Partial<Record<Permissions, string[]>> = {
  [Permissions.CAMERA]: ['camera'],
  [Permissions.LOCATION]: ['geolocation'],
};

/** A browser cannot reach Bluetooth by itself; simulated devices have a simulated one. */
const bluetooth = () => {
  if (process.env.EXPO_PUBLIC_SIMULATOR === '1')
    return (require('../printer/simulated/bluetooth') as typeof import('../printer/simulated/bluetooth'))
      .bluetoothPermission;
  return null;
};

/** Files need no permission in a browser, and calendars are out of its reach. */
export const permissions: PermissionService = {
  needed: kind => (kind === Permissions.BLUETOOTH ? bluetooth()?.needed() : names[kind]) ?? [],
  async check(name) {
    if (name === 'bluetooth') return bluetooth()?.check() ?? 'unavailable';
    // Pages that were not loaded safely have no camera.
    if (name === 'camera' && !navigator.mediaDevices) return 'unavailable';
    try {
      return answers[(await navigator.permissions.query({ name: name as PermissionName })).state];
    } catch {
      return 'denied'; // not every browser can tell without asking
    }
  },
  async request(name) {
    if (name === 'bluetooth') return bluetooth()?.request() ?? 'unavailable';
    try {
      return await ask[name]();
    } catch {
      return 'denied';
    }
  },
};
