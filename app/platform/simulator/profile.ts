import type { DeviceProfile } from '../device/contract';

/** The fields in which the simulated device differs from the browser. */
export type SimulatedProfile = Partial<DeviceProfile>;

const KEY = 'tandrel.device';

export function readProfile(): SimulatedProfile {
  try {
    return JSON.parse(localStorage.getItem(KEY) ?? '{}');
  } catch {
    return {};
  }
}

export const writeProfile = (profile: SimulatedProfile) => localStorage.setItem(KEY, JSON.stringify(profile));
