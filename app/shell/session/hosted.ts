import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { backend } from '@/platform/backend';
import { device } from '@/platform/device';
import { migratePersistedOverSessionByBusiness } from './keptPreferences';
import { state } from './state';
import { write } from './stored';

/** A device without a connection to the documents must start all the same. */
const PATIENCE_MS = 5_000;
/** Builds below these kept their change feed and their settings in forms that later ones do not read. */
const FEED_BUILD = 944;
const SCOPES_BUILD = 1120;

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
  const requireUpdate = await mustUpdate(build);
  if (build < FEED_BUILD) await write(ApplicationPreference.SYNC_COUNTER, '0');
  if (build < SCOPES_BUILD) await migratePersistedOverSessionByBusiness();
  return { requireUpdate };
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
