import { LONGEST_MS, type LocationService } from './contract';

const read = ({ coords }: GeolocationPosition) => {
  const { latitude, longitude, accuracy } = coords;
  return { latitude, longitude, accuracy };
};

export const location: LocationService = {
  current: () =>
    new Promise(resolve => {
      // The browser's own limit does not count the time in which it asks for a permission.
      setTimeout(() => resolve(null), LONGEST_MS);
      navigator.geolocation?.getCurrentPosition(
        position => resolve(read(position)),
        () => resolve(null),
        { maximumAge: 60_000, timeout: LONGEST_MS },
      );
    }),

  watch(onChange) {
    const id = navigator.geolocation?.watchPosition(
      position => onChange(read(position)),
      () => {},
    );
    return () => navigator.geolocation?.clearWatch(id);
  },
};
