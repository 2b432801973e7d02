import { ConnectionManager } from '@/api/ConnectionManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { OnboardingStatus } from '@/models/accounts/Onboarding';
import type { User } from '@/models/accounts/User';
import { backend } from '@/platform/backend';
import { getBusinessById, resolveSelectedBusinessIdForCurrentUser, setDefaultBusinessId } from './business';
import { normalizeBusinessId } from './keptPreferences';
import { setOnboardingCompleted } from './preferences';
import { recogniseCustomer } from './side';
import { beginSession, inThisSession, sameSession, sameSettings, state } from './state';
import { attempt } from './steps';
import { read, readFlag } from './stored';

export const getUser = () => state.user;
export const isLogged = () => state.logged;
/** Whether the device holds a key to the server; at a till, also while nobody has entered a PIN. */
export const isConnected = () => state.connected;
export const getImpersonation = () => readFlag(ApplicationPreference.IMPERSONATION);

/** A newer copy of the person who is signed in goes on with the session; anybody else begins one. */
export function setUser(user: User) {
  if (!state.logged || state.user?.id !== user.id) beginSession();
  state.user = user;
  state.logged = true;
  state.connected = true;
}

/** A sign-in that failed on its way leaves nobody signed in, not even after a restart. */
export async function cancelSignIn() {
  beginSession();
  Object.assign(state, { user: null, logged: false, connected: false });
  await ConnectionManager.getInstance().clearSession();
}

type Read = 'retrieveUserSummary' | 'retrieveUserExtended';

/**
 * An answer that arrives after the person has left is dropped. One that was asked for before she changed a setting would
 * undo that here, so she is read again.
 */
async function reloadUser(how: Read): Promise<void> {
  const isCurrent = sameSession();
  const isUpToDate = sameSettings();
  const client = ConnectionManager.getInstance();
  // Only who has just opened the application can do with what it remembers: others ask since something has changed.
  const asked = state.user ? client.anew() : client;
  const selected = normalizeBusinessId(state.businessId);
  let user = await asked[how](null, selected);
  // What the device remembers may be older than the business that she has begun to open since.
  if (selected && !state.user && !user.businessUsers?.some(({ businessId }) => businessId === selected))
    user = await client.anew()[how](null, selected);
  if (!isCurrent()) return;
  if (!isUpToDate()) return reloadUser(how);
  state.user = user;
  await recogniseCustomer(user);
  opsLog(LogAction.AUTH, how === 'retrieveUserSummary' ? 'user_summary' : 'user_extended', { userId: user.id });
}

/** Somebody from whom nothing is asked, such as a member of a team, has completed it. */
const hasPendingOnboarding = () => {
  const onboarding = state.user?.getOnboarding(state.mode);
  return !!onboarding && onboarding.status !== OnboardingStatus.COMPLETED;
};

async function selectBusiness() {
  // The field itself changes inside: set here already, the business would look as if it had been selected before.
  const businessId = resolveSelectedBusinessIdForCurrentUser();
  const isOpen = !getBusinessById(businessId)?.getPendingOnboardings().length;
  // Whoever registers one more business has left her others, and nothing takes her back to them in the middle of it.
  if (state.expressBusinessType && !normalizeBusinessId(state.businessId) && isOpen) return;
  await setDefaultBusinessId(businessId, { saveCurrentScope: false });
  opsLog(LogAction.GENERAL, 'set_default_business_id', { businessId });
}

async function loadBeingSetUp(reload: boolean) {
  opsLog(LogAction.AUTH, 'onboarding_not_completed_or_express');
  const completed = () => !!state.user && !hasPendingOnboarding();
  await inThisSession(
    () => reload && reloadUser('retrieveUserExtended'),
    () => {
      if (!completed()) return;
      opsLog(LogAction.AUTH, 'onboarding_completed');
      return selectBusiness();
    },
    () => setOnboardingCompleted(completed()),
  );
}

async function loadComplete(reload: boolean) {
  opsLog(LogAction.AUTH, 'onboarding_completed_not_express');
  await inThisSession(
    () => reload && reloadUser('retrieveUserSummary'),
    async () => {
      if (state.user && !hasPendingOnboarding()) return;
      opsLog(LogAction.AUTH, 'onboarding_not_completed');
      await inThisSession(
        () => setDefaultBusinessId(null, { saveCurrentScope: false }),
        () => setOnboardingCompleted(false),
        () => reloadUser('retrieveUserExtended'),
      );
    },
    selectBusiness,
  );
}

const finishLoad = () => {
  opsLog(LogAction.GENERAL, 'business_default', { businessId: state.businessId });
  // Nobody waits for it.
  attempt('ApplicationManager/remoteConfiguration', () => backend.initializeRemoteConfig());
};

/** Reads the person again, selects the business she works for and answers who is signed in then. */
export async function loadUser(reload = true): Promise<User | null> {
  if (state.transientLogged) return loadTransientUser(reload);
  let completed: string | null = null;
  await inThisSession(
    async () => {
      completed = await read(ApplicationPreference.ONBOARDING_COMPLETED);
    },
    () =>
      state.expressBusinessType || (completed && completed !== DeveloperConstants.BOOLEAN_TRUE)
        ? loadBeingSetUp(reload)
        : loadComplete(reload),
    finishLoad,
  );
  return state.user;
}

/** Staff behind a PIN work in a business that is set up already. */
export async function loadTransientUser(reload = true): Promise<User | null> {
  opsLog(LogAction.AUTH, 'load_transient_user');
  await inThisSession(() => reload && reloadUser('retrieveUserSummary'), selectBusiness, finishLoad);
  return state.user;
}
