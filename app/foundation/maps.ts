/*
 * Opens a place in a maps application, builds addresses of map pictures and supplies a dark style
 * for maps. The picture with a pin is derived from the plain one by taking its address apart at
 * the key, so the two functions have to agree on how the key is written.
 */
import { Linking } from 'react-native';
import { device } from '@/platform/device';
import { DeveloperConstants } from './DeveloperConstants';

interface Point {
  latitude?: number | null;
  longitude?: number | null;
}

/** Shows the place in the maps application. A coordinate of 0 stands for a place nobody located. */
export const openMap = async (location: Point | null | undefined): Promise<void> => {
  if (!location?.latitude || !location.longitude) return;
  const link = `https://www.google.com/maps/search/?api=1&query=${location.latitude},${location.longitude}`;
  // If the device cannot open the link, nothing happens and the caller is not told; a rejected
  // call does reach the caller.
  if (await Linking.canOpenURL(link)) await Linking.openURL(link);
};

/** Address of a map picture around a point. The service draws at most 640 by 640. */
export const getMapPictureUrl = (latitude: number, longitude: number, zoom: number, width: number, height: number) => {
  // The keys are registered the other way round.
  const { GOOGLE_ANDROID_KEY, GOOGLE_IOS_KEY } = DeveloperConstants;
  const key = device.profile().platform === 'ios' ? GOOGLE_ANDROID_KEY : GOOGLE_IOS_KEY;
  return (
    `https://maps.googleapis.com/maps/api/staticmap?center=${latitude},${longitude}&zoom=${zoom}` +
    `&size=${width}x${height}&maptype=roadmap&key=${key}`
  );
};

/** The same with a pin on the point. */
export const getGoogleMapStaticUrl = (latitude: number, longitude: number, width = 600, height = 300) => {
  // Relies on "&key=" standing in the address once. Under another name the split would find
  // nothing, and the address would end in "key=undefined".
  const [address, key] = getMapPictureUrl(latitude, longitude, 14, width, height).split('&key=');
  // %7C is an encoded "|", which parts the colour of the pin from its point.
  return `${address}&markers=color:0x0078d4%7C${latitude},${longitude}&key=${key}`;
};

/**
 * An empty featureType is left out of the rule, which then applies to all features of the map.
 */
const rule = (featureType: string, elementType: string, color: string) => ({
  ...(featureType && { featureType }),
  elementType,
  stylers: [{ color }],
});
/**
 * Shared by the lists that getGoogleMapDarkStyle returns, so it must not be changed in place.
 */
const hidden = [{ visibility: 'off' }];

/**
 * Rules take effect in their order, so general ones such as "poi" stand before "poi.park", which
 * refines them.
 */
export const getGoogleMapDarkStyle = () => [
  rule('', 'geometry', '#212121'),
  { elementType: 'labels.icon', stylers: hidden },
  rule('', 'labels.text.fill', '#757575'),
  rule('', 'labels.text.stroke', '#212121'),
  rule('administrative', 'geometry', '#757575'),
  rule('administrative.country', 'labels.text.fill', '#9e9e9e'),
  { featureType: 'administrative.land_parcel', stylers: hidden },
  rule('administrative.locality', 'labels.text.fill', '#bdbdbd'),
  rule('poi', 'labels.text.fill', '#757575'),
  rule('poi.park', 'geometry', '#181818'),
  rule('poi.park', 'labels.text.fill', '#616161'),
  rule('poi.park', 'labels.text.stroke', '#1b1b1b'),
  rule('road', 'geometry.fill', '#2c2c2c'),
  rule('road', 'labels.text.fill', '#8a8a8a'),
  rule('road.arterial', 'geometry', '#373737'),
  rule('road.highway', 'geometry', '#3c3c3c'),
  rule('road.highway.controlled_access', 'geometry', '#4e4e4e'),
  rule('road.local', 'labels.text.fill', '#616161'),
  rule('transit', 'labels.text.fill', '#757575'),
  rule('water', 'geometry', '#000000'),
  rule('water', 'labels.text.fill', '#3d3d3d'),
];
