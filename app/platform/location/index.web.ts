import { LONGEST_MS, type LocationService } from './contract';

export const location: LocationService = {
  current: () =>
    new Promise(resolve => {
      // The browser's own limit does not count the time in which it asks for a permission.
      setTimeout(() => resolve(null), LONGEST_MS);
      navigator.geolocation?.getCurrentPosition(
        ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy }),
        () => resolve(null),
        { maximumAge: 60_000, timeout: LONGEST_MS },
      );
    }),
};
