/*
 * Gives the device's position once or as a stream, asks for the foreground permission before
 * either, and turns a refusal or an error into null or silence.
 */
import {
  getCurrentPositionAsync,
  type LocationObject,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from 'expo-location';
import { LONGEST_MS, type LocationService } from './contract';

const read = ({ coords }: LocationObject) => {
  const { latitude, longitude, accuracy } = coords;
  return { latitude, longitude, accuracy };
};

async function ask() {
  const { granted } = await requestForegroundPermissionsAsync();
  return granted ? read(await getCurrentPositionAsync()) : null;
}

/** Metres to the next report. */
const STEP = 20;

export const location: LocationService = {
  current: () =>
    Promise.race([
      ask().catch(() => null),
      new Promise<null>(resolve => {
        // Time spent in the permission dialog counts too: whoever answers it after six seconds is
        // too late, and the caller already has null.
        setTimeout(() => resolve(null), LONGEST_MS);
      }),
    ]),

  watch(onChange) {
    const watching = requestForegroundPermissionsAsync()
      .then(({ granted }) =>
        granted ? watchPositionAsync({ distanceInterval: STEP }, position => onChange(read(position))) : null,
      )
      .catch(() => null);
    return () => {
      // The subscription may still be on its way when the caller stops, so its removal waits for
      // it.
      watching.then(subscription => subscription?.remove());
    };
  },
};
