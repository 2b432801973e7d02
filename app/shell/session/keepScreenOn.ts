import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { state } from './state';
import { attempt } from './steps';

const TAG = 'device-role';

/** Devices with one job never sleep. */
export const KEEP_SCREEN_ON_ALWAYS_FOCUSES: ReadonlySet<ApplicationFocus> = new Set([
  ApplicationFocus.PAYMENT,
  ApplicationFocus.CUSTOMER_DISPLAY,
  ApplicationFocus.CUSTOMER_KIOSK,
  ApplicationFocus.WORKSTATION_KITCHEN,
  ApplicationFocus.WORKSTATION_STATUS,
  ApplicationFocus.WORKSTATION_TUNNEL,
]);
/** A till or a back office does so when its people choose it. */
const whenChosen: ApplicationFocus[] = [ApplicationFocus.POS, ApplicationFocus.NONE, ApplicationFocus.OPERATION];

export const isKeepScreenOnAlwaysFocus = (focus: ApplicationFocus) => KEEP_SCREEN_ON_ALWAYS_FOCUSES.has(focus);
export const isKeepScreenOnToggleFocus = (focus: ApplicationFocus) => whenChosen.includes(focus);
/** Whether there is a choice. */
export const isKeepScreenOnToggleVisible = (professional: boolean, focus: ApplicationFocus) =>
  professional === true && isKeepScreenOnToggleFocus(focus);

interface Situation {
  professional: boolean;
  focus: ApplicationFocus;
  preferenceOn: boolean;
}

export const shouldKeepScreenOn = ({ professional, focus, preferenceOn }: Situation) =>
  isKeepScreenOnAlwaysFocus(focus) || (isKeepScreenOnToggleVisible(professional, focus) && preferenceOn === true);

/** Letting go of what was never held is a failure to the service, and what is held twice is never let go. */
let held = false;
let last: Promise<unknown> = Promise.resolve();

async function apply() {
  const { mode, applicationFocus: focus, keepScreenOnEnabled: preferenceOn } = state;
  if (held) {
    held = false;
    await deactivateKeepAwake(TAG);
  }
  if (!shouldKeepScreenOn({ professional: mode === ApplicationMode.PROFESSIONAL, focus, preferenceOn })) return;
  await activateKeepAwakeAsync(TAG);
  held = true;
}

/** Asks anew each time: a browser lets go as soon as its page is hidden, and tells nobody. */
export function syncKeepScreenOn() {
  last = last.then(() => attempt('ApplicationManager/syncKeepScreenOn', apply));
}
