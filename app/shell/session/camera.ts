import { Camera } from '@/models/workstations/Camera';
import { secureStore } from '@/platform/secureStore';
import { parse } from './stored';

/** Its record carries a password, so it stays out of the preferences, of which the server gets a copy. */
const ENTRY = 'camera';

export async function getBindedCamera(): Promise<Camera | null> {
  const camera = parse(await secureStore.read(ENTRY), 'ApplicationManager/getBindedCamera');
  return camera && new Camera().deserialize(camera);
}
export const setBindedCamera = (camera: Camera) => secureStore.write(ENTRY, JSON.stringify(camera));
export const clearBindedCamera = () => secureStore.remove(ENTRY);
