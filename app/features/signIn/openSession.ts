import { ConnectionManager } from '@/api/ConnectionManager';
import { ApplicationPreference } from '@/foundation/ApplicationPreference';
import { DatabaseManager } from '@/foundation/DatabaseManager';
import { getUserInfo } from '@/foundation/device';
import { EventManager, EventType } from '@/foundation/EventManager';
import { LogManager } from '@/foundation/LogManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { hasManagerRights } from '@/foundation/permissions';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/ApplicationManager';
import { EntityType } from '@/shell/session/entity';

const noteDevice = async () => LogManager.getInstance().addLog(LogAction.USER_INFO, await getUserInfo());

async function begin() {
  const application = ApplicationManager.getInstance();
  const user = await ConnectionManager.getInstance().login(await backend.auth.idToken());
  opsLog(LogAction.AUTH, 'handleloginsuccess', { userId: user.id });
  const email = backend.auth.currentUser()?.email?.trim() || user.email?.trim();
  if (email) await DatabaseManager.getInstance().setPreference(ApplicationPreference.LAST_LOGGED_EMAIL, email);
  application.setUser(user);
  await noteDevice();
  // Nobody waits for the log to be sent before she is signed in.
  LogManager.getInstance().flush();
  await application.initializeSession(false);
  const acting = application.resolveEntity();
  if (acting?.entity === EntityType.BUSINESS && hasManagerRights(acting.role))
    await application.setBusinessSelected(true);
  await noteDevice();
}

/** Makes a session of the application of a sign-in at the identity service. Half a session is none. */
export async function openSession() {
  opsLog(LogAction.AUTH, 'handleloginsuccess');
  try {
    await begin();
  } catch (failure) {
    await ApplicationManager.getInstance().cancelSignIn();
    throw failure;
  }
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
}
