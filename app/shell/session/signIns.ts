import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { hasManagerRights } from '@/foundation/permissions';
import { sleep } from '@/foundation/requests';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { User } from '@/models/accounts/User';
import { backend } from '@/platform/backend';
import { setBusinessSelected, setDefaultBusinessId } from './business';
import { setApplicationFocus } from './focus';
import { speakTheirLanguage } from './language';
import { closeBehindHer, logout, logoutTransient } from './logout';
import { loadBusinessMemberDetails } from './members';
import { setSwitch } from './preferences';
import { refreshSoftLoadedSession } from './softLoad';
import { loadAccount } from './start';
import { inThisSession, sameSession, sameSettings, state } from './state';
import { attempt, sessionSteps } from './steps';
import { readJson, write, writeFlag } from './stored';
import { cancelSignIn, setUser } from './user';

// Sign-ins by a token that the server hands out: for a colleague's PIN, or to look through another person's eyes. The
// token is written nowhere.

/** Lets the screens of the session that has just ended go away first; on a till that waits, there are none. */
const settleMs = () => (state.logged || state.transientLogged ? 1_000 : 0);

const api = () => ConnectionManager.getInstance(AccountsApi);
const setTransient = setSwitch('transientLogged');

/** Trades the token for a session with the server, unless somebody has signed in or out meanwhile. */
async function enter<T>(token: string, settleMs: number, openSession: (idToken: string) => Promise<T>): Promise<T> {
  const isCurrent = sameSession();
  await sleep(settleMs);
  await backend.auth.signInWithCustomToken(token);
  const opened = await openSession(await backend.auth.idToken());
  if (isCurrent()) return opened;
  await cancelSignIn();
  throw new Error('Somebody else has signed in or out');
}
const signInWith = (token: string, settle: number) => enter(token, settle, idToken => api().login(idToken));

/** Opens the application at once. What it needs besides comes behind, one step after the other. */
function open() {
  speakTheirLanguage();
  EventManager.getInstance().dispatchEvent(EventType.USER_LOGIN);
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
}
const loadBehind = () =>
  attempt('ApplicationManager/loadAccount', () => inThisSession(() => loadAccount(false), refreshSoftLoadedSession));

async function reporting(tag: string, work: () => Promise<void>) {
  try {
    await work();
  } catch (failure) {
    error(tag, failure);
    throw failure;
  }
}

/** Looks at the application as another person. It never fails: what went wrong leaves the device signed out. */
export const impersonate = (target: Parameters<AccountsApi['impersonate']>[0]) =>
  attempt('ApplicationManager/impersonated', async () => {
    const token = await api().impersonate(target);
    opsLog(LogAction.AUTH, 'impersonation_token');
    const settle = settleMs();
    await logout();
    try {
      const user = await signInWith(token, settle);
      await writeFlag(ApplicationPreference.IMPERSONATION, true);
      setUser(user);
    } catch (failure) {
      await cancelSignIn();
      throw failure;
    }
    open();
    loadBehind();
  });

/** A colleague takes over the till. */
export const loginWithPin = (...pin: Parameters<AccountsApi['loginWithPin']>) =>
  reporting('ApplicationManager/loginWithPin', async () => {
    const token = await api().loginWithPin(...pin);
    opsLog(LogAction.AUTH, 'login_with_pin_token');
    const settle = settleMs();
    await logoutTransient();
    const user = await signInWith(token, settle);
    await setTransient(true);
    setUser(user);
    opsLog(LogAction.AUTH, 'login_with_pin_user', { userId: user.id });
    open();
    loadBehind();
  });

// The operation launcher -----------------------------------------------------------------------------------------------

/** Summaries of the people who have used this launcher, so that it opens without waiting for the server. */
const operationPinSummaryKey = (userId: number, businessId: number) => `${userId}/${businessId}`;

async function readOperationPinUserCache(): Promise<Record<string, object>> {
  const tag = 'ApplicationManager/readOperationPinUserCache';
  return (await readJson(ApplicationPreference.OPERATION_PIN_USER_SUMMARY, tag)) ?? {};
}

async function writeOperationPinUserCache(userId: number, businessId: number, summary: User) {
  const cache = { ...(await readOperationPinUserCache()), [operationPinSummaryKey(userId, businessId)]: summary };
  await write(ApplicationPreference.OPERATION_PIN_USER_SUMMARY, JSON.stringify(cache));
}

function openOperationLauncher(user: User) {
  setBusinessSelected(true);
  setUser(user);
  open();
}

async function refreshOperator(userId: number, businessId: number): Promise<void> {
  const isCurrent = sameSession();
  const isUpToDate = sameSettings();
  const summary = await api().retrieveUserSummary(userId, businessId);
  if (isCurrent() && !isUpToDate()) return refreshOperator(userId, businessId);
  await writeOperationPinUserCache(userId, businessId, summary);
  if (isCurrent()) setUser(summary);
}

/** The launcher stays open with what it has when the rest cannot be loaded. */
const finishOperationPinHydration = (userId: number, businessId: number) =>
  attempt('ApplicationManager/finishOperationPinHydration', () =>
    inThisSession(
      () => refreshOperator(userId, businessId),
      () => setDefaultBusinessId(businessId, { saveCurrentScope: false }),
      () => sessionSteps.start.run(),
      () => loadBusinessMemberDetails(),
      refreshSoftLoadedSession,
    ),
  );

export const loginWithOperationPin = (businessId: number, pin: string) =>
  reporting('ApplicationManager/loginWithOperationPin', async () => {
    const token = await api().loginWithOperationPin(businessId, pin);
    await logoutTransient({ skipNavigation: true });
    const userId = await enter(token, 0, idToken => api().establishSession(idToken));
    if (!userId) throw new Error('The session names no user');
    await setTransient(true);
    const held = (await readOperationPinUserCache())[operationPinSummaryKey(userId, businessId)];
    if (held) openOperationLauncher(new User().deserialize(held));
    else {
      const summary = await api().retrieveUserSummary(userId, businessId);
      await writeOperationPinUserCache(userId, businessId, summary);
      openOperationLauncher(summary);
    }
    finishOperationPinHydration(userId, businessId);
  });

/** Takes the device out of the operation role, which only managers may do. */
export async function exitOperationModeWithOperationPin(businessId: number, pin: string) {
  let user = new User();
  await reporting('ApplicationManager/exitOperationModeWithOperationPin', async () => {
    const token = await api().loginWithOperationPin(businessId, pin);
    const settle = settleMs();
    await logoutTransient();
    user = await signInWith(token, settle);
  });
  if (!hasManagerRights(user.getBusinessUser(businessId)?.role)) {
    state.user = null;
    await closeBehindHer();
    throw new Error('operation_exit_not_manager');
  }
  await reporting('ApplicationManager/exitOperationModeWithOperationPin', async () => {
    await setTransient(true);
    setUser(user);
    await setApplicationFocus(ApplicationFocus.NONE);
    open();
    loadBehind();
  });
}
