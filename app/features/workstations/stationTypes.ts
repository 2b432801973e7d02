/*
 * Turns the type of a station into what the app shows and does for it, by way of two tables keyed
 * by that type. One lookup yields title, icon and focus, with general values where the table has
 * none; the other yields a navigation state, which must also be among the routes. The tables are
 * independent, so a station can be described and still not be workable: the cashier display has a
 * title and an icon, but no state.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { getRoutes } from '@/shell/features';
import { NavigationState } from '@/shell/navigation/NavigationState';

const texts = textsOf(workstationDevices);

const types: Record<
  string,
  { key: 'kitchen' | 'status' | 'tunnel' | 'kiosk' | 'cashier'; icon: string; focus?: ApplicationFocus }
> = {
  [WorkstationType.KITCHEN_DISPLAY]: {
    key: 'kitchen',
    icon: 'chef-hat',
    focus: ApplicationFocus.WORKSTATION_KITCHEN,
  },
  [WorkstationType.STATUS_DISPLAY]: {
    key: 'status',
    icon: 'clipboard-list-outline',
    focus: ApplicationFocus.WORKSTATION_STATUS,
  },
  [WorkstationType.TUNNEL_DISPLAY]: { key: 'tunnel', icon: 'car-wash', focus: ApplicationFocus.WORKSTATION_TUNNEL },
  [WorkstationType.KIOSK_DISPLAY]: { key: 'kiosk', icon: 'gesture-tap', focus: ApplicationFocus.CUSTOMER_KIOSK },
  [WorkstationType.CASHIER_DISPLAY]: { key: 'cashier', icon: 'cash-register' },
};

/** What kind of station it is, and what a device does that works as it. */
export function describeStation(type: Workstation['type']) {
  // The empty object lets a type without an entry be taken apart as well: all three are then
  // undefined and the general values below step in.
  const { key, icon, focus } = types[type ?? ''] ?? {};
  return {
    title: key ? texts[`workstation_${key}_title`] : texts.workstation_title,
    icon: icon ?? 'monitor',
    focus: focus ?? ApplicationFocus.WORKSTATION_KITCHEN,
  };
}

const states: { [Type in string]?: NavigationState } = {
  [WorkstationType.KITCHEN_DISPLAY]: NavigationState.WORKSTATION_KITCHEN,
  [WorkstationType.STATUS_DISPLAY]: NavigationState.WORKSTATION_STATUS,
  [WorkstationType.TUNNEL_DISPLAY]: NavigationState.WORKSTATION_TUNNEL,
  [WorkstationType.KIOSK_DISPLAY]: NavigationState.CUSTOMER_KIOSK,
};

/** Whether this build has the screens of such a station. */
export function canWorkAs(type: Workstation['type']) {
  // For the cashier display this is undefined, so the answer is false before the routes are asked.
  const state = states[type ?? ''];
  return !!state && getRoutes().has(state);
}
