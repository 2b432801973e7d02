/*
 * Passes text, links and pictures to the system's clipboard, share sheet and gallery.
 */
import { setStringAsync } from 'expo-clipboard';
import { File, Paths } from 'expo-file-system';
import { Album, Asset, requestPermissionsAsync } from 'expo-media-library';
import { Platform, Share } from 'react-native';
import type { Handover } from './contract';

const ALBUM = 'Tandrel';

export const handover: Handover = {
  hasTabs: false,
  wallet: Platform.OS === 'ios' ? 'apple' : 'google',
  async copy(text) {
    await setStringAsync(text);
  },
  canShare: () => true,
  async share({ title, url }) {
    // Android's sheet ignores `url`, so the address is also sent as the message.
    await Share.share({ title, message: url, url });
  },
  async savePicture(name, content) {
    // `true` asks only for leave to add pictures, not to read those already there.
    const { granted } = await requestPermissionsAsync(true);
    if (!granted) throw new Error('The gallery may not be written to');
    const file = new File(Paths.cache, name);
    file.create({ overwrite: true });
    // `atob` gives one character for each byte, and its code is that byte.
    file.write(Uint8Array.from(atob(content), letter => letter.charCodeAt(0)));
    const asset = await Asset.create(file.uri);
    const album = await Album.get(ALBUM);
    // An album is created together with its first picture; later ones join it.
    if (album) await album.add(asset);
    else await Album.create(ALBUM, [asset]);
  },
};
