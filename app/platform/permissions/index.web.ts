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
      ),
    ),
};

const names: Partial<Record<Permissions, string[]>> = {
  [Permissions.CAMERA]: ['camera'],
  [Permissions.LOCATION]: ['geolocation'],
};

/** Files need no permission in a browser, and calendars and Bluetooth are out of its reach. */
export const permissions: PermissionService = {
  needed: kind => names[kind] ?? [],
  async check(name) {
    // Pages that were not loaded safely have no camera.
    if (name === 'camera' && !navigator.mediaDevices) return 'unavailable';
    try {
      return answers[(await navigator.permissions.query({ name: name as PermissionName })).state];
    } catch {
      return 'denied'; // not every browser can tell without asking
    }
  },
  async request(name) {
    try {
      return await ask[name]();
    } catch {
      return 'denied';
    }
  },
};
