import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { backend } from '@/platform/backend';
import { device } from '@/platform/device';
import { state } from './state';

/** A device without a connection to the documents must start all the same. */
const PATIENCE_MS = 5_000;

const readGeneral = (id: string, operation: string) =>
  within(operation, PATIENCE_MS, () => backend.getDocument('general', id));

async function mustUpdate(build: number) {
  const operation = 'ApplicationManager/retrieveServerVersion';
  try {
    const version = await readGeneral('version', operation);
    return version?.required === true && Number(version.current) > build;
  } catch (failure) {
    error(operation, failure);
    return false;
  }
}

/** Whether this build is too old to go on. */
export async function retrieveServerVersion() {
  const build = Number(device.profile().buildNumber);
  if (!build) return { requireUpdate: false };
  return { requireUpdate: await mustUpdate(build) };
}

/** Whether this person's device shows what developers need; when nobody can tell, it does. */
export async function retrieveServerState() {
  const operation = 'ApplicationManager/retrieveServerState';
  try {
    const { users } = (await readGeneral('debug', operation)) ?? {};
    const { firebaseId } = state.user ?? {};
    state.debug = Array.isArray(users) && !!firebaseId && (users.includes(firebaseId) || users.includes('all'));
  } catch (failure) {
    error(operation, failure);
    state.debug = true;
  }
  return { debug: state.debug };
}
