import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { state } from './state';
import { attempt } from './steps';

const TAG = 'device-role';

const always: ApplicationFocus[] = [
  ApplicationFocus.PAYMENT,
  ApplicationFocus.CUSTOMER_DISPLAY,
  ApplicationFocus.CUSTOMER_KIOSK,
  ApplicationFocus.WORKSTATION_KITCHEN,
  ApplicationFocus.WORKSTATION_STATUS,
  ApplicationFocus.WORKSTATION_TUNNEL,
];
const whenChosen: ApplicationFocus[] = [ApplicationFocus.POS, ApplicationFocus.NONE, ApplicationFocus.OPERATION];

/** Devices with one job never sleep; a till or a back office only when its people chose so. */
const shouldKeepScreenOn = (professional: boolean, focus: ApplicationFocus, chosen: boolean) =>
  always.includes(focus) || (professional && chosen && whenChosen.includes(focus));

/** Letting go of what was never held is a failure to the service. */
let held = false;

export function syncKeepScreenOn() {
  const { mode, applicationFocus, keepScreenOnEnabled } = state;
  const on = shouldKeepScreenOn(mode === ApplicationMode.PROFESSIONAL, applicationFocus, keepScreenOnEnabled);
  if (on === held) return;
  held = on;
  attempt('ApplicationManager/syncKeepScreenOn', () => (on ? activateKeepAwakeAsync(TAG) : deactivateKeepAwake(TAG)));
}
