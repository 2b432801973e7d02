/*
 * Holds the launcher's destinations as plain data: `app` builds an entry from an id, a screen, an
 * icon, a colour and a permission, and the sections group the entries under captions. Nothing is
 * decided here. `launcherPolicy` takes an entry and weighs its screen, feature and permission
 * against the session, while `settingsPolicy` searches the flattened sections for a permission.
 * That search stops at the first match, so the order of entries affects the settings as well as
 * the display.
 */
import type { Palette } from '@/foundation/palette';
import type { launcher } from '@/foundation/texts/launcher';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '../navigation/Screens';

/** What a business can switch off as a whole. */
export type LauncherFeature =
  'appointments' | 'tables' | 'stats' | 'vehicle' | 'fulfillment' | 'delivery' | 'cash' | 'menus';
/**
 * Ties entries to the captions at compile time. `app` accepts an id only if `launcher_<id>` is a
 * key here, so an entry without its text does not compile, and the cast inside `app` rests on that
 * check.
 */
type TitleKey = keyof typeof launcher;

/** A way into a feature. It shows once the build has its screen, to those who hold its permission. */
export interface LauncherApp {
  /**
   * More than a label: `isAppAllowed` compares it with 'web_presence', which needs a business, and
   * with 'reservations', which opens for any one of three permissions. Being a plain string here,
   * a renamed id would drop out of those rules without a compile error.
   */
  id: string;
  /**
   * Derived from the id, so 'gift_cards' gets 'launcher_gift_cards'. `app` spreads `more` last, so
   * a title given there would win.
   */
  titleKey: TitleKey;
  /**
   * A plain string, so the compiler does not catch a misspelt icon name.
   */
  icon: string;
  /**
   * Limited to those palette keys that begin with `launcher`. The entry keeps the key and not the
   * colour, which leaves the lookup to whoever draws it. Two entries may share one, as 'events'
   * and 'points' do.
   */
  colorKey: keyof Palette & `launcher${string}`;
  /**
   * `isAppAllowed` asks `canOpen` about this first, and a refusal there hides the entry whatever
   * the role allows. It is not always the screen that opens: `screenOf` swaps
   * `ITEM_SERVICE_CATEGORIES` for the unmutable one when a professional may not edit the catalog.
   */
  screen: Screens;
  /** What a role made by the business must allow. Everybody holds `LAUNCHER_SETTINGS`. */
  permission: Permission;
  /**
   * Typed loosely: nothing here checks that the object suits `screen`.
   */
  params?: object;
  /** The press starts a sale or an appointment, on the way of which the screen stands. */
  action?: 'place_order' | 'add_service';
  /**
   * Left out, the entry depends on no feature, as `isLauncherFeatureVisible` answers true for
   * undefined. Set, it is needed in addition to the permission: 'menus' stays hidden in a business
   * that requires vehicles and has no tables, even from somebody who holds `LAUNCHER_CATALOG`.
   */
  visible?: LauncherFeature;
  /** Only for those who have something to sell. */
  requiresCanAddOrder?: boolean;
  /** Roles and settings know it, but the home screen's launcher leaves it out. */
  hidden?: boolean;
}

interface LauncherSection {
  /**
   * Distinct among sections only: 'customers' and 'team' are each the id of a section and of an
   * entry within it.
   */
  id: string;
  /**
   * Written out, because it does not follow from the id as it does for entries: section
   * 'customers' is captioned by `launcher_loyalty` and 'team' by `launcher_business`.
   */
  titleKey: TitleKey;
  /**
   * Where entries share a permission, the first one decides for `launcherPermissionVisible`.
   * 'tables' stands before 'reservations', so `LAUNCHER_FINE_DINING` counts in the settings only
   * while the feature 'tables' is on; swapping the two would lift that condition.
   */
  apps: LauncherApp[];
}

/** The caption is the text `launcher_<id>`; what else people look for it by is `launcher_<id>_words`. */
const app = <Id extends string>(
  id: `launcher_${Id}` extends TitleKey ? Id : never,
  screen: Screens,
  icon: string,
  colorKey: LauncherApp['colorKey'],
  permission: Permission,
  more?: Partial<LauncherApp>,
): LauncherApp => ({ id, titleKey: `launcher_${id}` as TitleKey, icon, colorKey, screen, permission, ...more });

/**
 * `as const` keeps the action as the literal 'place_order'; widened to string, it would not fit
 * `LauncherApp`. `isAppAllowed` reads neither of these fields, so its yes does not tell whether
 * the person has something to sell.
 */
const sale = { action: 'place_order', requiresCanAddOrder: true } as const;

/** Everything that people can go to, in the order in which they look for it: a line for each destination. */
export const APP_LAUNCHER_SECTIONS: LauncherSection[] = [
  {
    id: 'sales',
    titleKey: 'launcher_sales',
    apps: [
      app('place_order', Screens.ORDER_SALE, 'cart-plus', 'launcherBlue', Permission.LAUNCHER_PLACE_ORDER, sale),
      app('add_service', Screens.SERVICE_WHEN, 'calendar-plus', 'launcherLime', Permission.LAUNCHER_APPOINTMENTS, {
        action: 'add_service',
        visible: 'appointments',
      }),
      app('orders', Screens.ORDER_LIST, 'receipt-text-outline', 'launcherIndigo', Permission.LAUNCHER_ORDERS),
      app('calendar', Screens.CALENDAR, 'calendar-clock', 'launcherEmerald', Permission.LAUNCHER_APPOINTMENTS, {
        visible: 'appointments',
      }),
      app('services', Screens.SERVICE_LIST, 'calendar-search', 'launcherMoss', Permission.LAUNCHER_APPOINTMENTS, {
        visible: 'appointments',
      }),
      app('tables', Screens.TABLE_MANAGEMENT_TAB, 'table-chair', 'launcherCoral', Permission.LAUNCHER_FINE_DINING, {
        visible: 'tables',
      }),
      app(
        'fulfillment',
        Screens.FULFILLMENT_TRAY,
        'clipboard-check-outline',
        'launcherAmber',
        Permission.LAUNCHER_FULFILLMENT,
        {
          visible: 'fulfillment',
        },
      ),
      app('delivery', Screens.DELIVERY_TRAY, 'truck-delivery-outline', 'launcherSky', Permission.LAUNCHER_FULFILLMENT, {
        visible: 'delivery',
      }),
      app('reservations', Screens.RESERVATION_LIST, 'calendar-month', 'launcherTeal', Permission.LAUNCHER_FINE_DINING),
      app('events', Screens.EVENT_LIST, 'ticket-outline', 'launcherPlum', Permission.LAUNCHER_ORDERS),
      app('washes', Screens.ORDER_WASHES_SUMMARY_LIST, 'car-wash', 'launcherAqua', Permission.LAUNCHER_ANALYTICS, {
        visible: 'vehicle',
      }),
    ],
  },
  {
    id: 'customers',
    titleKey: 'launcher_loyalty',
    apps: [
      app('customers', Screens.CUSTOMER_MANAGER, 'account-multiple', 'launcherOrange', Permission.LAUNCHER_CUSTOMERS),
      app('memberships', Screens.SUBSCRIPTION_MANAGEMENT, 'star', 'launcherMagenta', Permission.LAUNCHER_CUSTOMERS),
      app('gift_cards', Screens.GIFT_CARD_SUMMARY, 'gift-outline', 'launcherPink', Permission.LAUNCHER_CUSTOMERS),
      app('points', Screens.LOYALTY_MANAGER, 'star-plus-outline', 'launcherPlum', Permission.LAUNCHER_CUSTOMERS),
      app('discounts', Screens.DISCOUNT_MANAGER, 'sale', 'launcherRed', Permission.LAUNCHER_CATALOG),
      app('coupons', Screens.COUPON_MANAGER, 'ticket-percent', 'launcherRose', Permission.LAUNCHER_CATALOG),
    ],
  },
  {
    id: 'products',
    titleKey: 'launcher_products',
    apps: [
      app('catalog', Screens.ITEM_SERVICE_CATEGORIES, 'tag-outline', 'launcherGreen', Permission.LAUNCHER_CATALOG),
      app('modifiers', Screens.ITEM_MODIFIER_GROUP, 'playlist-plus', 'launcherMoss', Permission.LAUNCHER_CATALOG),
      app('menus', Screens.CATALOG_MENU, 'silverware-fork-knife', 'launcherCopper', Permission.LAUNCHER_CATALOG, {
        visible: 'menus',
      }),
      app('inventory', Screens.INVENTORY_MANAGEMENT, 'chart-donut', 'launcherSteel', Permission.LAUNCHER_INVENTORY),
      app('stock', Screens.INVENTORY_STOCK, 'package-variant-closed', 'launcherTeal', Permission.LAUNCHER_INVENTORY),
      app(
        'movements',
        Screens.INVENTORY_MOVEMENT_LIST,
        'swap-vertical',
        'launcherBronze',
        Permission.LAUNCHER_INVENTORY,
      ),
      app('ads', Screens.MEDIA_AD_MANAGER, 'bullhorn-outline', 'launcherGold', Permission.LAUNCHER_CATALOG),
      app('web_presence', Screens.PRESENCE_MANAGE, 'web', 'launcherCobalt', Permission.LAUNCHER_CATALOG),
    ],
  },
  {
    id: 'money',
    titleKey: 'launcher_money',
    apps: [
      app(
        'transactions',
        Screens.TRANSACTION_LIST_TENDER,
        'swap-horizontal',
        'launcherCyan',
        Permission.LAUNCHER_TRANSACTIONS_TENDER,
      ),
      app('order_refunds', Screens.ORDER_REFUND_TRAY, 'cash-refund', 'launcherSky', Permission.ORDER_CANCEL),
      app('batches', Screens.BATCH_TRAY_LIST, 'credit-card-outline', 'launcherNavy', Permission.LAUNCHER_BATCHES),
      app(
        'cash',
        Screens.CASH_RECONCILIATION_MANAGER,
        'cash-register',
        'launcherSaffron',
        Permission.LAUNCHER_TRANSACTIONS_TENDER,
        { visible: 'cash' },
      ),
      app('invoices', Screens.INVOICE_TRAY, 'file-document-outline', 'launcherViolet', Permission.LAUNCHER_INVOICES),
      app(
        'to_collect',
        Screens.PAYMENTS_TO_COLLECT,
        'account-cash-outline',
        'launcherGold',
        Permission.LAUNCHER_INVOICES,
      ),
      app('expenses', Screens.EXPENSE_LIST, 'cart-arrow-down', 'launcherBronze', Permission.LAUNCHER_EXPENSES),
      app(
        'accounts',
        Screens.FINANCIAL_ACCOUNT_MANAGER,
        'bank',
        'launcherOlive',
        Permission.LAUNCHER_FINANCIAL_ACCOUNTS,
      ),
      app('finances', Screens.FINANCIAL_SUMMARY, 'finance', 'launcherEmerald', Permission.LAUNCHER_FINANCIAL_ACCOUNTS),
      app('bank', Screens.DIZIZOV_CONNECTION, 'bank-transfer', 'launcherNavy', Permission.LAUNCHER_FINANCIAL_ACCOUNTS),
      app('payouts', Screens.FINANCIAL_PAYOUT, 'cash-check', 'launcherMoss', Permission.LAUNCHER_FINANCIAL_ACCOUNTS),
      app('stats', Screens.STATS_PROFESSIONAL, 'chart-line', 'launcherPurple', Permission.LAUNCHER_ANALYTICS, {
        visible: 'stats',
      }),
      app('reports', Screens.REPORT_HISTORY, 'file-chart-outline', 'launcherWine', Permission.LAUNCHER_ANALYTICS, {
        visible: 'stats',
      }),
    ],
  },
  {
    id: 'team',
    titleKey: 'launcher_business',
    apps: [
      app('team', Screens.USER_MANAGER, 'account-group-outline', 'launcherSlate', Permission.LAUNCHER_TEAM),
      app('shifts', Screens.SHIFT_MANAGER, 'clock-outline', 'launcherAmber', Permission.LAUNCHER_TEAM),
      app('tips', Screens.PROFESSIONAL_SUMMARY_LIST, 'hand-coin-outline', 'launcherSaffron', Permission.LAUNCHER_TEAM),
      app(
        'commissions',
        Screens.COMMISSION_MANAGE_MEMBER,
        'account-cash-outline',
        'launcherCopper',
        Permission.LAUNCHER_FINANCIAL_ACCOUNTS,
      ),
      app('settings', Screens.SETTINGS_PROFESSIONAL, 'cog-outline', 'launcherSteel', Permission.LAUNCHER_SETTINGS),
    ],
  },
];
