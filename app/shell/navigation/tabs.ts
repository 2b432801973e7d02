import type { ComponentType } from 'react';
import type { tab } from '@/foundation/texts/tab';
import { isCashierTabVisible, isOperationTabVisible, isProfessionalTabVisible } from '../launcher/launcherPolicy';
import { Screens } from './Screens';

/** The tabs of one way to work, in their order. Those whose screens the build lacks are left out. */
export interface TabSet {
  screens: Screens[];
  /** Where the day begins; if the tab is not there, on the first one that is. */
  first: Screens;
  isVisible(screen: Screens): boolean;
  /** Of screens that are tabs in this set alone. */
  looks?: TabLooks;
}

const { CALENDAR, HOME_PROFESSIONAL, ORDER_TRAY, SETTINGS_PROFESSIONAL, STATS_PROFESSIONAL } = Screens;
const { OPERATION_LAUNCHER, TABLE_MANAGEMENT_TAB } = Screens;
const { HOME_CUSTOMER, EXPLORE, WALLET_MANAGER, STATS_CUSTOMER, SETTINGS_CUSTOMER } = Screens;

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

/** For whoever orders, books and pays for herself: the same for everybody. */
export const customerTabs: TabSet = {
  screens: [HOME_CUSTOMER, EXPLORE, WALLET_MANAGER, STATS_CUSTOMER, SETTINGS_CUSTOMER],
  first: HOME_CUSTOMER,
  isVisible: () => true,
};

interface TabLook {
  icon: string;
  /** What screen readers say: the bar shows no words. */
  title: keyof typeof tab | (() => string);
  /** Some glyphs are drawn smaller than others. */
  larger?: number;
  /** Lies on the icon and tells how much waits there. */
  badge?: ComponentType;
}
type TabLooks = { [S in Screens]?: TabLook };
export const tabLooks: TabLooks = {
  [HOME_PROFESSIONAL]: { icon: 'home-outline', title: 'tab_home' },
  [OPERATION_LAUNCHER]: { icon: 'home-outline', title: 'tab_home' },
  [CALENDAR]: { icon: 'calendar', title: 'tab_calendar', larger: 3 },
  [TABLE_MANAGEMENT_TAB]: { icon: 'food', title: 'tab_tables' },
  [ORDER_TRAY]: { icon: 'calculator-variant-outline', title: 'tab_orders', larger: 1 },
  [STATS_PROFESSIONAL]: { icon: 'chart-line', title: 'tab_stats' },
  [SETTINGS_PROFESSIONAL]: { icon: 'cog-outline', title: 'tab_settings' },
  [HOME_CUSTOMER]: { icon: 'home-outline', title: 'tab_home' },
  [EXPLORE]: { icon: 'compass-outline', title: 'tab_explore', larger: 2 },
  [WALLET_MANAGER]: { icon: 'wallet', title: 'tab_wallet' },
  [STATS_CUSTOMER]: { icon: 'receipt-text-outline', title: 'tab_spending' },
  [SETTINGS_CUSTOMER]: { icon: 'cog-outline', title: 'tab_settings' },
};
