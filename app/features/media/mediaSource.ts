import { Platform } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FilesApi } from '@/api/files';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { FilmSource } from '@/ui/parts/FilmPlayerProps';

/** What stands there is for the team alone. */
const isForTeam = (address: string) => address.startsWith(`${DeveloperConstants.HOST_DOMAIN}/v1/resource/me/`);

/** Where a picture can be shown from. Only our own server learns who asks, and no address ever says it. */
export const pictureAddress = async (address: string): Promise<string> =>
  isForTeam(address) ? ConnectionManager.getInstance(FilesApi).readFile(address) : address;

/** The same for films, which a device reads piece by piece. A browser cannot say who asks, and gets them whole. */
export async function mediaSource(address: string): Promise<FilmSource> {
  if (Platform.OS === 'web' || !isForTeam(address)) return { uri: await pictureAddress(address) };
  const token = await ConnectionManager.getInstance(FilesApi).getSessionToken();
  return { uri: address, headers: { Authorization: `Bearer ${token}` } };
}
