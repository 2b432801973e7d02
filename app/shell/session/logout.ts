import { ConnectionManager } from '@/api/ConnectionManager';
import { within } from '@/foundation/attempts';
import { EventManager, EventType } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { backend } from '@/platform/backend';
import { NavigationState } from '../navigation/NavigationState';
import { supportsLiteApp } from './build';
import { clearBindedCamera } from './camera';
import { syncKeepScreenOn } from './keepScreenOn';
import { savePersistedOverSession } from './keptPreferences';
import { speakTheirLanguage } from './language';
import { setSwitch } from './preferences';
import { PATIENCE_MS, unregisterPushToken } from './pushToken';
import { beginSession, inThisSession, resetSession, state } from './state';
import { attempt, sessionSteps } from './steps';
import { NO_RECORD, write } from './stored';

const dispatch = (state: NavigationState) =>
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, state);

/** A device may stay the till it is. Displays and workstations lose their records, so they become ordinary devices. */
const lasting: ApplicationFocus[] = [ApplicationFocus.LITE, ApplicationFocus.POS, ApplicationFocus.OPERATION];
const focusToKeep = () =>
  supportsLiteApp() && lasting.includes(state.applicationFocus) ? state.applicationFocus : ApplicationFocus.NONE;

/** Whatever fails on the way is reported: at its end nobody is signed in and the way back in is shown. */
async function executeLogout(focus: ApplicationFocus) {
  beginSession();
  const tag = 'ApplicationManager/logout';
  const database = DatabaseManager.getInstance();

  await sessionSteps.logout.runAll(tag);
  await unregisterPushToken();
  // The key goes before the role: a device that stops in between must not open by itself.
  await attempt(tag, () => ConnectionManager.getInstance().clearSession());
  EventManager.getInstance().dispatchEvent(EventType.USER_LOGOUT);
  await savePersistedOverSession();
  await database.logoutRemovePreferences();
  await attempt(tag, clearBindedCamera);
  await attempt(tag, () => within(tag, PATIENCE_MS, () => backend.auth.signOut()));

  resetSession();
  state.applicationFocus = focus;
  state.businessSelected = focus === ApplicationFocus.OPERATION;
  if (focus !== ApplicationFocus.NONE) await write(ApplicationPreference.APP_FOCUS, focus);
  await setSwitch('transientLogged')(false);
  syncKeepScreenOn();
  speakTheirLanguage();
  dispatch(focus === ApplicationFocus.LITE ? NavigationState.LITE_LOGIN : NavigationState.WELCOME);
}

let leaving: Promise<void> | null = null;
let handingOver: Promise<void> | null = null;

/** Whoever asks while it happens gets the same sign-out. */
function leave(focus: ApplicationFocus): Promise<void> {
  leaving ??= executeLogout(focus).finally(() => {
    leaving = null;
  });
  return leaving;
}

/** Signs the person out of this device. */
export const logout = () => leave(focusToKeep());
/** The same, and the device is an ordinary one for whoever signs in next. */
export const logoutOfRole = () => leave(ApplicationFocus.NONE);

const note = (step: string) => opsLog(LogAction.AUTH, `logout_transient_${step}`);

/** What the device keeps of the person who leaves can let in the next one, and opens nothing else. */
export const closeBehindHer = () =>
  attempt('ApplicationManager/closeBehindHer', () =>
    within('ApplicationManager/closeBehindHer', PATIENCE_MS, () =>
      Promise.all([backend.auth.signOut(), ConnectionManager.getInstance().leaveSession()]),
    ),
  );

/** Ends where a full sign-out begins: that one shows the way back in. */
async function handOver(skipNavigation: boolean) {
  beginSession();
  const step = (name: string, work: () => unknown) => () => {
    note(name);
    return work();
  };
  const isDone = await inThisSession(
    // First of all: if the device stops now, it must ask for a PIN when it starts again.
    () => setSwitch('transientLogged')(false),
    step('get_notification_token', unregisterPushToken),
    () => EventManager.getInstance().dispatchEvent(EventType.USER_LOGOUT),
    step('clear_customer_display', () => write(ApplicationPreference.CUSTOMER_DISPLAY_DEVICE, NO_RECORD)),
    step('clear_workstation', () => write(ApplicationPreference.WORKSTATION_DEVICE, NO_RECORD)),
    step('save_preferences', savePersistedOverSession),
    closeBehindHer,
    step('clear_session', () => {
      Object.assign(state, {
        logged: false,
        professionalUsers: [],
        professionalUsersLoadedBusinessId: null,
        businessUsers: [],
      });
    }),
  );
  if (!isDone) return;
  if (skipNavigation) return note('navigation_skipped');
  speakTheirLanguage();
  note('navigation_changed');
  const isLauncher = state.applicationFocus === ApplicationFocus.OPERATION;
  dispatch(isLauncher ? NavigationState.OPERATION_ACCESS : NavigationState.POS_ACCESS);
}

/** Ends the turn of one colleague at a till. The device stays with its business, and the next one enters a PIN. */
export function logoutTransient({ skipNavigation = false } = {}): Promise<void> {
  if (leaving) return leaving;
  if (!handingOver && !state.transientLogged && !state.logged) {
    note('skipped');
    return Promise.resolve();
  }
  handingOver ??= handOver(skipNavigation).finally(() => {
    handingOver = null;
  });
  return handingOver;
}
