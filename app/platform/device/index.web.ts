import app from '../../../app.json';
import type { Device, DeviceProfile, NetworkState } from './contract';

const ID = 'tandrel.device-id';
/** A JSON record with fields of the profile, written by the panel that simulates devices. */
const SIMULATED = 'tandrel.device';

const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('');

const newId = () => {
  const id = randomId();
  localStorage.setItem(ID, id);
  return id;
};
const uniqueId = () => localStorage.getItem(ID) ?? newId();

const simulated = (): Partial<DeviceProfile> => {
  if (process.env.EXPO_PUBLIC_SIMULATOR !== '1') return {};
  try {
    return JSON.parse(localStorage.getItem(SIMULATED) ?? '{}');
  } catch {
    return {};
  }
};

/** What stays the same while the page is open. The rest is read at every call, of which there are many. */
function describeBrowser() {
  const locale = new Intl.Locale(navigator.language);
  // Finding the likely country of a language takes longer than all the rest.
  const { language, region } = locale.region ? locale : locale.maximize();
  return {
    applicationId: app.expo.android.package,
    version: app.expo.version,
    buildNumber: String(app.expo.android.versionCode),
    platform: 'web' as const,
    platformVersion: /(?:Chrome|Firefox|Version)\/([\d.]+)/.exec(navigator.userAgent)?.[1] ?? '',
    manufacturer: navigator.vendor,
    brand: /Firefox|Edg|Chrome|Safari/.exec(navigator.userAgent)?.[0] ?? '',
    model: navigator.platform,
    serialNumber: null,
    language,
    country: region ?? '',
  };
}
let described: ReturnType<typeof describeBrowser> | null = null;

const browser = (): DeviceProfile => ({
  ...(described ??= describeBrowser()),
  uniqueId: uniqueId(),
  tablet: Math.min(screen.width, screen.height) >= 600,
  online: navigator.onLine,
});

export const device: Device = {
  profile: () => ({ ...browser(), ...simulated() }),
  // The service's own way would ask a server on the internet. Simulated devices stand on one machine.
  localAddress: async () => (process.env.EXPO_PUBLIC_SIMULATOR === '1' ? '127.0.0.1' : null),
  // The panel announces its switch with the browser's own two events.
  watchNetwork: listener => {
    const tell = () => {
      const { online } = device.profile();
      listener({ isConnected: online, isInternetReachable: online } satisfies NetworkState);
    };
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    tell();
    return () => {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
};
