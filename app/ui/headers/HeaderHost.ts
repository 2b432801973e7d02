/** The screen's own navigation; only the way back is used here. */
export interface HeaderNavigation {
  goBack(): void;
}

/** What the header asks of the application around it. The shell fills it at start; without one, presses do nothing. */
export interface HeaderHost {
  openProfile(navigation: HeaderNavigation): void;
  /** Whether this build has any; without them there is no bell. */
  hasNotifications(): boolean;
  openNotifications(navigation: HeaderNavigation): void;
  /** The cash count that closes the shift and then ends the session. */
  openCashCount(navigation: HeaderNavigation): void;
  /** Ends the session that a PIN has opened. */
  endSession(): Promise<unknown>;
  /** False while no PIN would open the device again. */
  canComeBack(): Promise<boolean>;
  /** True while the member works a regular shift, so that clocking out is due; it asks the server. */
  canClockOut(): Promise<boolean>;
  /** True when the cash must be counted before the shift can be closed. */
  needsCashCount(): boolean;
  clockOut(): Promise<unknown>;
}

let host: HeaderHost | null = null;

export const provideHeaderHost = (provided: HeaderHost | null) => {
  host = provided;
};
export const headerHost = () => host;
