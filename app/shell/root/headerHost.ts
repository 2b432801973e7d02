/*
 * Connects the buttons of the header with the screens and session operations of the shell.
 * fillHeader hands over a set of callbacks that look up the shifts and the screens that can be
 * opened at the time of each call. So provideShifts may come before or after it, and may later
 * take the shifts away again with null.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { type HeaderNavigation, provideHeaderHost } from '@/ui/headers/HeaderHost';
import { type Navigation, navigate } from '../navigation/navigate';
import { Screens } from '../navigation/Screens';
import { canOpen } from '../navigation/screenFiles';
import { logoutTransient } from '../session/logout';

/** The working hours of whoever is signed in. While no feature keeps them, nobody has to clock out. */
export interface Shifts {
  /** Asks the server. */
  canClockOut(): Promise<boolean>;
  needsCashCount(): boolean;
  clockOut(): Promise<unknown>;
}

let shifts: Shifts | null = null;
export const provideShifts = (provided: Shifts | null) => {
  shifts = provided;
};

/**
 * Binds a screen and its parameters first and takes the navigation later, when a button is
 * pressed.
 */
const open = (screen: Screens, params?: object) => (navigation: HeaderNavigation) => {
  navigate(navigation as unknown as Navigation, screen, params);
};
const openProfile = open(Screens.USER_DETAIL);
const openAccount = open(Screens.SETTINGS_SECTION, { sectionId: 'account' });

/** What the buttons in the header of every screen lead to. */
export const fillHeader = () =>
  provideHeaderHost({
    // Falls back to the account section of the settings where the detail screen cannot be opened.
    openProfile: navigation => (canOpen(Screens.USER_DETAIL) ? openProfile : openAccount)(navigation),
    hasNotifications: () => canOpen(Screens.NOTIFICATION_LIST),
    openNotifications: open(Screens.NOTIFICATION_LIST),
    openCashCount: open(Screens.CASH_RECONCILIATION_DETAIL, {
      shiftCashReconciliation: true,
      logoutTransientAfterShiftClose: true,
    }),
    endSession: () => logoutTransient(),
    canComeBack: () => ConnectionManager.getInstance().answersNow(),
    // Without shifts the chain gives undefined, which becomes false here.
    canClockOut: async () => (await shifts?.canClockOut()) ?? false,
    needsCashCount: () => shifts?.needsCashCount() ?? false,
    clockOut: async () => shifts?.clockOut(),
  });
