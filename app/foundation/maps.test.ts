/*
 * Checks that a place without a location opens nothing, and what the addresses of the map and its
 * picture contain.
 */
import { Linking } from 'react-native';
import { getGoogleMapStaticUrl, openMap } from './maps';

test('opens the map of a place that somebody located', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true);
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  await openMap({ latitude: 0, longitude: -69.9 });
  expect(open).not.toHaveBeenCalled();
  await openMap({ latitude: 18.4, longitude: -69.9 });
  expect(open).toHaveBeenCalledWith('https://www.google.com/maps/search/?api=1&query=18.4,-69.9');
  const picture = new URL(getGoogleMapStaticUrl(18.4, -69.9));
  // The key comes sixth and depends on the configuration, so it is cut off. The encoded %7C reads
  // as "|" again here.
  expect([...picture.searchParams].slice(0, 5)).toEqual([
    ['center', '18.4,-69.9'],
    ['zoom', '14'],
    ['size', '600x300'],
    ['maptype', 'roadmap'],
    ['markers', 'color:0x0078d4|18.4,-69.9'],
  ]);
});
