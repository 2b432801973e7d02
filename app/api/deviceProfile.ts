/*
 * Tells the server which device this is and sends it snapshots of the preferences. Registering
 * posts the profile without needing a session, then sends the preferences with that same profile.
 * Single changes come in through `schedulePreferenceSync`, which waits for quiet and then takes
 * the same path. The timer and the queue of snapshots belong to the module, so all instances share
 * them.
 */
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import {
  APPLICATION_PREFERENCE_MAX_SYNC_VALUE_CHARS,
  APPLICATION_PREFERENCE_SYNC_EXCLUDES,
  ApplicationPreference,
} from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { DeviceProfile } from '@/models/devices/DeviceProfile';
import { device } from '@/platform/device';
import type { Id } from './core/ApiCore';
import { at } from './core/address';
import { listOrNone, nothing } from './core/answers';
import { SessionApi } from './session';
import { url } from './urls/deviceProfile';

const QUIET_MS = 2_000;
const WEB_IDENTIFIER = 'tandrel-web-device-id';

let timer: ReturnType<typeof setTimeout> | undefined;
/** Snapshots go out one after the other, or an older one could land last. */
let last: Promise<unknown> = Promise.resolve();

/** The display that faces the customers of this till; its record stays here. */
async function readBoundDisplayId(): Promise<number | null> {
  const record = await DatabaseManager.getInstance().getPreference(ApplicationPreference.CUSTOMER_DISPLAY_BINDED);
  // Without a record, the `{}` parses to an object that has no id, and the result is null.
  return JSON.parse(record || '{}').id ?? null;
}

/** Tells the server which device this is, and keeps a copy of its settings there. */
export class DeviceProfileApi extends SessionApi {
  resolveDeviceIdentifier(): string {
    const { uniqueId, platform } = device.profile();
    if (platform !== 'web' || typeof localStorage === 'undefined') return uniqueId;
    try {
      // A browser gets a random id once and finds it again on later calls. Once the storage is
      // cleared, the next call makes a new one.
      const identifier = localStorage.getItem(WEB_IDENTIFIER) || crypto.randomUUID();
      localStorage.setItem(WEB_IDENTIFIER, identifier);
      return identifier;
    } catch {
      // Browsers may refuse access to storage by throwing; the id from the profile then serves
      // instead.
      return uniqueId;
    }
  }

  resolveDeviceOs() {
    return device.profile().platform;
  }

  buildDeviceProfilePayload() {
    const { version, buildNumber, brand, model } = device.profile();
    return {
      identifier: this.resolveDeviceIdentifier(),
      os: this.resolveDeviceOs(),
      appVersion: version,
      appBuild: buildNumber,
      serialNumber: session().getSerialNumber() || undefined,
      focus: session().getApplicationFocus() || undefined,
      brand,
      model,
    };
  }

  /** Never fails. */
  async registerDeviceProfile() {
    try {
      const profile = this.buildDeviceProfilePayload();
      await this.post(at(url.DEVICE_PROFILE_REGISTER, {}), profile, nothing, { anonymous: true });
      // Awaited so that a failure here also ends in the catch below.
      await this.syncDevicePreferences(profile);
    } catch (failure) {
      error('ConnectionManager/registerDeviceProfile', failure);
    }
  }

  /** While nobody is signed in, the settings stay on the device. */
  syncDevicePreferences(profile = this.buildDeviceProfilePayload()): Promise<void> {
    const send = async () => {
      // Checked when its turn comes rather than at the call, so signing out while it waits still
      // stops the sending.
      if (!(await this.getSession())) return;
      const preferences = await this.buildPreferencesSnapshot();
      if (!Object.keys(preferences).length) return;
      const body = { ...profile, displayId: await readBoundDisplayId(), preferences };
      await this.post(at(url.DEVICE_PROFILE_PREFERENCES, {}), body, nothing);
    };
    // `send` is given for both outcomes, so a failed snapshot does not hold up the next one. The
    // caller still sees the failure of its own through `sent`.
    const sent = last.then(send, send);
    last = sent;
    return sent;
  }

  async buildPreferencesSnapshot(): Promise<Record<string, string>> {
    const rows = await DatabaseManager.getInstance().getAllPreferences();
    // Preferences are sent by name, looked up from the stored id; an id without a name is dropped.
    return Object.fromEntries(
      rows
        .filter(
          ({ id, value }) =>
            !APPLICATION_PREFERENCE_SYNC_EXCLUDES.includes(id) &&
            value.length <= APPLICATION_PREFERENCE_MAX_SYNC_VALUE_CHARS &&
            ApplicationPreference[id],
        )
        .map(({ id, value }) => [ApplicationPreference[id], value]),
    );
  }

  /** A burst of changes sends one snapshot, once it has been quiet for a while. */
  schedulePreferenceSync(preference: ApplicationPreference) {
    // Stands before `clearTimeout`, so an excluded preference does not push back a snapshot that
    // is waiting.
    if (APPLICATION_PREFERENCE_SYNC_EXCLUDES.includes(preference)) return;
    clearTimeout(timer);
    // Changes at 0, 1 and 2.5 seconds lead to one snapshot at 4.5.
    timer = setTimeout(() => {
      this.syncDevicePreferences().catch(failure => error('ConnectionManager/syncDevicePreferences', failure));
    }, QUIET_MS);
  }

  listBusinessDevices(businessId: Id) {
    return this.get(at(url.DEVICE_BUSINESS_LIST, { businessId }), listOrNone(DeviceProfile, 'devices'));
  }
}
