import { Camera } from '@/models/Camera';
import { secureStore } from '@/platform/secureStore';

/** Its record carries a password, so it stays out of the preferences, of which the server gets a copy. */
const ENTRY = 'camera';

export async function getBindedCamera(): Promise<Camera | null> {
  const text = await secureStore.read(ENTRY);
  return text ? new Camera().deserialize(JSON.parse(text)) : null;
}
export const setBindedCamera = (camera: Camera) => secureStore.write(ENTRY, JSON.stringify(camera));
export const clearBindedCamera = () => secureStore.remove(ENTRY);
