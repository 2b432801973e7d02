import { isCashierTabVisible, isOperationTabVisible, isProfessionalTabVisible } from '../launcher/launcherPolicy';
import { Screens } from './Screens';

/** The tabs of one way to work, in their order. Those whose screens the build lacks are left out. */
export interface TabSet {
  screens: Screens[];
  /** Where the day begins; if the tab is not there, on the first one that is. */
  first: Screens;
  isVisible(screen: Screens): boolean;
}

const { CALENDAR, HOME_PROFESSIONAL, ORDER_TRAY, SETTINGS_PROFESSIONAL, STATS_PROFESSIONAL } = Screens;
const { OPERATION_LAUNCHER, TABLE_MANAGEMENT_TAB } = Screens;

export const officeTabs: TabSet = {
  screens: [HOME_PROFESSIONAL, CALENDAR, TABLE_MANAGEMENT_TAB, ORDER_TRAY, STATS_PROFESSIONAL, SETTINGS_PROFESSIONAL],
  first: HOME_PROFESSIONAL,
  isVisible: isProfessionalTabVisible,
};
export const cashierTabs: TabSet = {
  screens: [HOME_PROFESSIONAL, OPERATION_LAUNCHER, CALENDAR, TABLE_MANAGEMENT_TAB, ORDER_TRAY, SETTINGS_PROFESSIONAL],
  first: ORDER_TRAY,
  isVisible: isCashierTabVisible,
};
export const operatorTabs: TabSet = {
  screens: [OPERATION_LAUNCHER, CALENDAR, ORDER_TRAY, TABLE_MANAGEMENT_TAB, STATS_PROFESSIONAL, SETTINGS_PROFESSIONAL],
  first: OPERATION_LAUNCHER,
  isVisible: isOperationTabVisible,
};

interface TabLook {
  icon: string;
  /** What screen readers say: the bar shows no words. */
  title: 'tab_home' | 'tab_calendar' | 'tab_tables' | 'tab_orders' | 'tab_stats' | 'tab_settings';
  /** Some glyphs are drawn smaller than others. */
  larger?: number;
}
export const tabLooks: { [S in Screens]?: TabLook } = {
  [HOME_PROFESSIONAL]: { icon: 'home-outline', title: 'tab_home' },
  [OPERATION_LAUNCHER]: { icon: 'home-outline', title: 'tab_home' },
  [CALENDAR]: { icon: 'calendar', title: 'tab_calendar', larger: 3 },
  [TABLE_MANAGEMENT_TAB]: { icon: 'food', title: 'tab_tables' },
  [ORDER_TRAY]: { icon: 'calculator-variant-outline', title: 'tab_orders', larger: 1 },
  [STATS_PROFESSIONAL]: { icon: 'chart-line', title: 'tab_stats' },
  [SETTINGS_PROFESSIONAL]: { icon: 'cog-outline', title: 'tab_settings' },
};
