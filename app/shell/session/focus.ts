/*
 * Changes the role of the device and carries out what the new role demands. `setApplicationFocus`
 * ends the old role, records the new one in `state` and in the preferences, and then takes the
 * path of that role. The steps that follow a change and the screen lock come last, when the role
 * is in force.
 */
import { EventManager, EventType } from '@/foundation/EventManager';
import { hasManagerRights } from '@/foundation/permissions';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { NavigationState } from '../navigation/NavigationState';
import { EntityType, resolveEntity } from './entity';
import { syncKeepScreenOn } from './keepScreenOn';
import { savePersistedOverSession } from './keptPreferences';
import { logoutTransient } from './logout';
import { unregisterPushToken } from './pushToken';
import { state } from './state';
import { isStation } from './station';
import { sessionSteps } from './steps';
import { NO_RECORD, write } from './stored';

export const getApplicationFocus = () => state.applicationFocus;

/** Gives the device another role. Its earlier role has ended when this fails half-way: the caller offers to try again. */
export async function setApplicationFocus(focus: ApplicationFocus) {
  const left = state.applicationFocus;
  // Choosing the same role again skips the farewell, but all the rest runs once more.
  if (left !== focus) await sessionSteps.focusLeft.run(left);
  state.applicationFocus = focus;
  await write(ApplicationPreference.APP_FOCUS, focus);
  // Asked only after the new focus is in `state`, because the small till acts for the business in
  // either mode.
  const acting = resolveEntity();
  // Operation counts as selected at once. Any other role keeps an earlier selection only for a
  // manager acting for the business, and never creates one.
  state.businessSelected =
    focus === ApplicationFocus.OPERATION ||
    (state.businessSelected && acting?.entity === EntityType.BUSINESS && hasManagerRights(acting.role));

  if (focus === ApplicationFocus.POS || focus === ApplicationFocus.OPERATION) await logoutTransient();
  else if (focus === ApplicationFocus.PAYMENT) await setPaymentMode();
  else if (focus === ApplicationFocus.CUSTOMER_DISPLAY) await setCustomerDisplayMode();
  else if (isStation(focus)) await setWorkstationMode();

  await sessionSteps.focusChanged.runAll('ApplicationManager/setApplicationFocus', focus);
  syncKeepScreenOn();
}

/** The device starts anew in a role that needs nobody in front of it, so it no longer alerts a person. */
async function startInNewRole() {
  // A failure to save is logged there and not thrown, so the new start goes ahead.
  await savePersistedOverSession();
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, NavigationState.INITIALIZING);
}

export async function setPaymentMode() {
  await unregisterPushToken();
  // A payment device gives up both pairings, whereas `setCustomerDisplayMode` leaves these records
  // alone.
  await write(ApplicationPreference.CUSTOMER_DISPLAY_DEVICE, NO_RECORD);
  await write(ApplicationPreference.WORKSTATION_DEVICE, NO_RECORD);
  await startInNewRole();
}

export async function setCustomerDisplayMode() {
  await unregisterPushToken();
  await startInNewRole();
}

export const setWorkstationMode = setCustomerDisplayMode;
