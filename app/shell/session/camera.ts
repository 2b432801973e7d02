import { Camera } from '@/models/workstations/Camera';
import { secureStore } from '@/platform/secureStore';
import { parse } from './stored';

/** Apart from the preferences, of which the server gets a copy: it tells where to look into the shop. */
const ENTRY = 'camera';

export async function getBindedCamera(): Promise<Camera | null> {
  const camera = parse(await secureStore.read(ENTRY), 'ApplicationManager/getBindedCamera');
  // Earlier builds kept the password, too.
  if (camera?.password) await setBindedCamera(camera);
  return camera && new Camera().deserialize({ ...camera, password: null });
}
/** Without its password, which in a browser everybody could read: the cloud signs in for the device. */
export const setBindedCamera = (camera: Camera) =>
  secureStore.write(ENTRY, JSON.stringify({ ...camera, password: null }));
export const clearBindedCamera = () => secureStore.remove(ENTRY);
