import { getCurrentPositionAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { LONGEST_MS, type LocationService } from './contract';

async function ask() {
  const { granted } = await requestForegroundPermissionsAsync();
  if (!granted) return null;
  const { coords } = await getCurrentPositionAsync();
  const { latitude, longitude, accuracy } = coords;
  return { latitude, longitude, accuracy };
}

export const location: LocationService = {
  current: () =>
    Promise.race([
      ask().catch(() => null),
      new Promise<null>(resolve => {
        setTimeout(() => resolve(null), LONGEST_MS);
      }),
    ]),
};
