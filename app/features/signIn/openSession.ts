import { ConnectionManager } from '@/api/ConnectionManager';
import { getUserInfo } from '@/foundation/device';
import { EventManager, EventType } from '@/foundation/EventManager';
import { LogManager } from '@/foundation/logs/LogManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { hasManagerRights } from '@/foundation/permissions';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { User } from '@/models/accounts/User';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { isOnlyCustomer } from '@/shell/session/side';
import { takeOverStation } from '@/shell/session/station';

const { LAST_LOGGED_EMAIL } = ApplicationPreference;

async function noteDevice() {
  const device = await getUserInfo();
  await LogManager.getInstance().addLog(LogAction.USER_INFO, device);
  return device;
}

/** Whoever has always been a customer is one again. Others work, unless they left this device from the other side. */
const sideOf = (user: User, left: ApplicationMode) => (isOnlyCustomer(user) ? ApplicationMode.CUSTOMER : left);

async function begin(isWanted: () => boolean, isNewcomer: boolean) {
  const application = ApplicationManager.getInstance();
  const user = await ConnectionManager.getInstance().login(await backend.auth.idToken());
  if (!isWanted()) throw new Error('The person has gone back');
  opsLog(LogAction.AUTH, 'handleloginsuccess', { userId: user.id });
  const email = backend.auth.currentUser()?.email?.trim() || user.email?.trim();
  const device = DatabaseManager.getInstance();
  const isBack = !!email && email === (await device.getPreference(LAST_LOGGED_EMAIL));
  if (email) await device.setPreference(LAST_LOGGED_EMAIL, email);
  const here = application.getApplicationMode();
  await application.setApplicationMode(isNewcomer ? here : sideOf(user, isBack ? here : ApplicationMode.PROFESSIONAL));
  application.setUser(user);
  await noteDevice();
  // Nobody waits for the log to be sent before she is signed in.
  LogManager.getInstance().flush();
  await application.initializeSession(false);
  await takeOverStation();
  const acting = application.resolveEntity();
  if (acting?.entity === EntityType.BUSINESS && hasManagerRights(acting.role))
    await application.setBusinessSelected(true);
  opsLog(LogAction.AUTH, 'applicationmanager_info', { value: await noteDevice() });
}

/**
 * Makes a session of the application of a sign-in at the identity service. Half a session is none, and so is one that
 * nobody waits for any more. A newcomer has just said which side of the counter she stands on.
 */
export async function openSession(isWanted: () => boolean, isNewcomer = false) {
  opsLog(LogAction.AUTH, 'handleloginsuccess');
  try {
    await begin(isWanted, isNewcomer);
  } catch (failure) {
    await ApplicationManager.getInstance().cancelSignIn();
    throw failure;
  }
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
}
