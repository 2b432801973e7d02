import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { Localization } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { MessageType } from '@/models/notifications/Message';
import { sqlite } from '@/platform/sqlite';
import { openBusiness } from '../business';
import { fillHeader } from '../root/headerHost';
import { forgetAnswers } from './ahead';
import { hasIntegratedTerminal, loadDeviceTerminalConfigurations, loadDeviceTerminalType } from './build';
import { isDominican } from './entity';
import { getLanguage, speakTheirLanguage } from './language';
import { askForReadinessAhead, loadLiteVerifactuReadiness } from './liteReadiness';
import { closeBehindHer, logout, logoutTransient } from './logout';
import { askForMembersAhead, loadBusinessMemberDetails } from './members';
import { loadPreferences } from './preferences';
import { refreshSoftLoadedSession } from './softLoad';
import { inThisSession, state } from './state';
import { isStation, signOutOfStation } from './station';
import { attempt, sessionSteps } from './steps';
import { loadMerchants, loadSerialNumber } from './terminals';
import { loadUser } from './user';

const behindPin: ApplicationFocus[] = [ApplicationFocus.POS, ApplicationFocus.OPERATION];

/** Whoever reads these may do something else than before. */
const OF_HER_PLACE: MessageType[] = [MessageType.BUSINESS_JOIN_RESPONSE, MessageType.BUSINESS_USER_UPDATE];

let subscriptions: Subscriber[] = [];

/** Who works at a till may be sent away, while the till stays with its business. So does a screen with one job. */
async function endLostSession() {
  // Nobody has taken the account away from whoever signs out because nothing loads.
  if (isStation() && ConnectionManager.getInstance().session.lost) return signOutOfStation();
  const isTill = behindPin.includes(state.applicationFocus);
  const goesOn =
    isTill &&
    (await ConnectionManager.getInstance()
      .returnToDoor()
      .catch(() => false));
  await (goesOn ? logoutTransient() : logout());
}

export async function initialize() {
  if (subscriptions.length) return;
  opsLog(LogAction.GENERAL, 'initialized');
  Localization.setLanguage(getLanguage());
  Localization.sayWhetherDominican(isDominican);
  fillHeader();
  const events = EventManager.getInstance();
  subscriptions = [
    events.subscribeEvent(EventType.USER_SESSION_LOST, endLostSession),
    events.subscribeEvent(EventType.USER_RIGHT_REFUSED, renewSession),
    events.subscribeEvent(EventType.MESSAGE, ({ type }) => {
      if (type && OF_HER_PLACE.includes(type)) renewSession();
      // An invitation is shown where she is: she may be about to open a shop of her own.
      else if (type === MessageType.BUSINESS) attempt('ApplicationManager/readSessionAgain', readSessionAgain);
    }),
    events.subscribeEvent(EventType.MERCHANT_CHANGED, () => loadMerchants()),
    events.subscribeEvent(EventType.TERMINAL_CHANGED, () => loadMerchants()),
  ];
  await attempt('ApplicationManager/initialize/loadDeviceTerminalType', loadDeviceTerminalType);
  await attempt('ApplicationManager/initialize/loadSerialNumber', loadSerialNumber);
}

export function release() {
  for (const subscription of subscriptions) subscription.unsubscribe();
  subscriptions = [];
}

/** On a till that staff open with a PIN, the key to the server alone opens nothing: a restart must not pass for a PIN. */
async function recogniseSession() {
  state.connected = false;
  // A device restored from a copy cannot read its old key any more: its people sign in again.
  await attempt('ApplicationManager/recogniseSession', async () => {
    const session = await ConnectionManager.getInstance().getSession();
    const isTill = behindPin.includes(state.applicationFocus);
    state.connected = session !== null && (isTill || !session.atDoor);
    state.logged ||= state.connected && !session?.atDoor && (state.transientLogged || !isTill);
  });
  // It may have been switched off before the server heard that somebody left.
  if (state.connected && !state.logged) closeBehindHer();
}

/** Most people go on in the business of their last visit: the questions about it travel with the one who they are. */
function askAhead() {
  const { businessId, mode } = state;
  if (!businessId || mode !== ApplicationMode.PROFESSIONAL) return;
  for (const ask of [askForMembersAhead, askForReadinessAhead])
    attempt('ApplicationManager/askAhead', () => ask(businessId));
}

/** Everything that selling needs to know of the person and the business. */
export const loadAccount = (reload: boolean) =>
  inThisSession(
    () => {
      if (reload) askAhead();
      return Promise.all([loadUser(reload), openBusiness()]);
    },
    () =>
      Promise.all([
        sessionSteps.start.run(),
        loadBusinessMemberDetails(),
        loadLiteVerifactuReadiness(),
        hasIntegratedTerminal() && loadMerchants(),
      ]),
  ).finally(forgetAnswers);

/** A failure reaches the caller, who offers to try again. */
export async function initializeSession(reload = true) {
  opsLog(LogAction.AUTH, 'initialize_session');
  await loadDeviceTerminalConfigurations();
  await loadPreferences();
  // Whatever fails from here on is told in the language chosen on this device.
  Localization.setLanguage(getLanguage());
  await recogniseSession();
  if (state.logged && (await loadAccount(reload)) && state.user) {
    EventManager.getInstance().dispatchEvent(EventType.USER_LOGIN);
    void attempt('ApplicationManager/protect', sqlite.protect);
    refreshSoftLoadedSession();
  }
  speakTheirLanguage();
}

/** Whether somebody is still signed in then. */
async function readSessionAgain(): Promise<boolean> {
  if (!state.logged) return false;
  state.professionalUsersLoadedBusinessId = null;
  if (!(await loadAccount(true)) || !state.user) return false;
  EventManager.getInstance().dispatchEvent(EventType.USER_LOAD_SOFT);
  speakTheirLanguage();
  return true;
}

/** The server has told something else about the person or the business than the device knew when it opened. */
export const renewSession = () =>
  attempt('ApplicationManager/renewSession', async () => {
    if (await readSessionAgain()) EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
  });
