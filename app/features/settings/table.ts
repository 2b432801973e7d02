/*
 * Describes the settings pages as data: a list of sections, and a list of options that name their
 * section by sectionId. Titles, subtitles and addresses are held as text keys that the compiler
 * checks against the text families, and current values are functions, asked when somebody looks.
 * Conditions are names too; their meaning lives in the visibility rules, from which just a type is
 * imported, so loading the table does not load them. An option's navigation says what a press
 * does, and its other fields say who may see it and under which words it is found.
 */
import { saleSwitchTitles } from '@/features/sale/settings/saleSwitches';
import { ShiftManager } from '@/features/shifts/ShiftManager';
import { tipSwitchTitles } from '@/features/tips/tipSwitches';
import { getShiftRecordStatusAttributes } from '@/foundation/captions/teamAttributes';
import { appointment } from '@/foundation/texts/appointment';
import { cardPrices } from '@/foundation/texts/cardPrices';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { catalog } from '@/foundation/texts/catalog';
import { device } from '@/foundation/texts/device';
import { exit } from '@/foundation/texts/exit';
import { type KeysOf, textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { legal } from '@/foundation/texts/legal';
import { logout } from '@/foundation/texts/logout';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { saleSettings } from '@/foundation/texts/sales/saleSettings';
import { schedule } from '@/foundation/texts/schedule';
import { sequence } from '@/foundation/texts/sequence';
import { settings } from '@/foundation/texts/settings';
import { shift } from '@/foundation/texts/shifts/shift';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import { sync } from '@/foundation/texts/sync';
import type { Texts } from '@/foundation/texts/Texts';
import { tagStations } from '@/foundation/texts/tags/tagStations';
import { tax } from '@/foundation/texts/tax';
import { team } from '@/foundation/texts/team';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { tipping } from '@/foundation/texts/tips/tipping';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AppearanceManager, ApplicationTheme } from '@/ui/base/AppearanceManager';
import type { SettingsCondition } from './visible';

// All settings: each is one line here, and the pages, the search and the rules of who may see it follow.

const families = [
  appointment,
  cardPrices,
  cashCounts,
  catalog,
  settings,
  device,
  equipment,
  exit,
  launcher,
  legal,
  logout,
  printerSettings,
  revenueCenters,
  saleSettings,
  schedule,
  sequence,
  shift,
  shiftRecords,
  sync,
  tagStations,
  tax,
  terminalSettings,
  tipping,
  team,
] satisfies Texts[];
/**
 * The union of the keys of the families above. A key from a family that is not in that list does
 * not compile, so a setting with texts of a new family needs the family added there first.
 */
type TextKey = KeysOf<typeof families>;
/** The texts that the table names by their keys. */
export const settingsTexts = textsOf(...families);
const texts = settingsTexts;

// Sections -------------------------------------------------------------------------------------------------------------

export interface SettingsSection {
  /**
   * Options point here through their sectionId. Sections and options have separate ids: business
   * and catalog occur in both lists and mean different things.
   */
  id: string;
  titleKey: TextKey;
  /**
   * Made by section() from the title key, so it is never written by hand in the list.
   */
  subtitleKey: TextKey;
  /**
   * The name of an icon, such as domain or cog-outline, not a text key.
   */
  icon: string;
  /** All must hold. */
  conditions: SettingsCondition[];
}

/**
 * Keeps those settings keys that have a partner ending in _subtitle. The key
 * settings_account_subtitle yields settings_account; a key without that ending yields never, which
 * disappears from the union. A section title without a subtitle is therefore an error at compile
 * time.
 */
type SectionText = {
  [Key in keyof typeof settings]: Key extends `${infer Title}_subtitle` ? Title : never;
}[keyof typeof settings];

/**
 * Id is generic so that the literal survives: section('account', ...) has the id type 'account'
 * and not string, and SettingsSectionId is built from that. The cast on the subtitle key is needed
 * because a joined string is just a string to the compiler; the type of titleKey already proves
 * that the key exists. Conditions come last and may be left out, which gives an empty list.
 */
const section = <Id extends string>(
  id: Id,
  titleKey: SectionText & TextKey,
  icon: string,
  ...conditions: SettingsCondition[]
) => ({
  id,
  titleKey,
  subtitleKey: `${titleKey}_subtitle` as TextKey,
  icon,
  conditions,
});

/** In the order in which people see them. A section shows once it has something for the person who looks. */
const sections = [
  section('account', 'settings_account', 'account-outline'),
  section('business', 'settings_business', 'domain', 'professional_mode'),
  section(
    'employees_staff',
    'settings_employees_staff',
    'account-group-outline',
    'professional_mode',
    'administrator',
    'has_business_users',
  ),
  section('catalog', 'settings_products_services', 'sitemap-outline', 'professional_mode'),
  section('sales', 'settings_sales', 'handshake-outline', 'professional_mode', 'administrator'),
  section('expenses', 'settings_expenses', 'cart-arrow-down', 'professional_mode', 'administrator'),
  section('loyalties', 'settings_loyalties', 'gift-outline', 'professional_mode'),
  section('payments', 'settings_payment_setup', 'credit-card-outline'),
  section('financial', 'settings_financial', 'bank-outline', 'professional_mode'),
  section('devices', 'settings_devices', 'developer-board', 'professional_mode'),
  section('calendar', 'settings_calendar', 'calendar-outline', 'professional_mode'),
  section('restaurant', 'settings_restaurant_section', 'silverware-fork-knife', 'professional_mode', 'administrator'),
  section('ecommerce_online_ordering', 'settings_ecommerce_online_ordering', 'cart-outline', 'professional_mode'),
  section('general', 'settings_general', 'cog-outline'),
  section('help', 'settings_help_and_support', 'help-circle-outline'),
  section('administrator', 'settings_administrator', 'shield-account', 'administrator_role'),
] as const;
/**
 * Taken from the list itself, so an option that names a section that is not there does not
 * compile, and removing a section points out the options still tied to it.
 */
export type SettingsSectionId = (typeof sections)[number]['id'];
/**
 * The same list under the wider interface: readers get plain string ids and may look one up with
 * any string, while the exact ids remain in SettingsSectionId.
 */
export const SETTINGS_SECTIONS: readonly SettingsSection[] = sections;

// What a press does ----------------------------------------------------------------------------------------------------

export const SettingsActionType = {
  SWITCH_ACCOUNT: 'switch_account',
  LOGOUT: 'logout',
  EXIT_MODE: 'exit_mode',
  LANGUAGE: 'language',
  APPEARANCE: 'appearance',
  CATALOG: 'catalog',
  PAYMENT_BATCHES: 'payment_batches',
  SHIFT_CLOCK: 'shift_clock',
  SHARE: 'share',
  EXIT_APP: 'exit_app',
} as const;
/**
 * Shares its name with the object above, which TypeScript allows because values and types are kept
 * apart. SettingsActionType.LOGOUT is a value; as a type the name stands for the union of those
 * strings.
 */
export type SettingsActionType = (typeof SettingsActionType)[keyof typeof SettingsActionType];

/**
 * The type field decides which other fields exist, and also how the visibility rule tests the
 * option: a screen must be openable, an action counts as leading somewhere, and a webview needs
 * the web page screen. Both webview fields are text keys, the address included.
 */
export type SettingsNavigation =
  | { type: 'screen'; screen: Screens; params?: object }
  | { type: 'action'; action: SettingsActionType }
  | { type: 'webview'; titleKey: TextKey; urlKey: TextKey };

/**
 * Params tell apart options that share a screen: opening_hours and working_hours both lead to
 * Screens.SCHEDULE, the first with entityType 'business' and the second with 'user'.
 */
const screen = (name: Screens, params?: object): SettingsNavigation => ({ type: 'screen', screen: name, params });
const action = (type: SettingsActionType): SettingsNavigation => ({ type: 'action', action: type });
const webview = (titleKey: TextKey, urlKey: TextKey): SettingsNavigation => ({ type: 'webview', titleKey, urlKey });

// Settings -------------------------------------------------------------------------------------------------------------

interface More {
  subtitleKey?: TextKey;
  /** What is chosen now, said in place of the subtitle. */
  value?: () => string | null | undefined;
  /** All must hold, besides those of the section. */
  conditions?: SettingsCondition[];
  /** For members with a role that the business made: one of these must be in it. */
  permissions?: Permission[];
  /** A device that people share, or that has one job, never shows it, whoever looks. */
  notShared?: boolean;
  /** A device with one job, such as a kitchen display, shows it beside what is kept on the device. */
  atStation?: boolean;
  /** Further words under which people look for it. */
  wordsKey?: TextKey;
  /** The titles of what can be set on its page, so that the search finds it. */
  inside?: () => TextKey[];
  /** The screen that its action opens. */
  needs?: Screens;
  /** Kept on this device, not in the account. */
  deviceLocal?: boolean;
}

/**
 * Adds the required fields to the optional ones of More. An option that leaves out all of More is
 * still complete; it then depends on its section, its navigation and the check of its id.
 */
export interface SettingsOption extends More {
  /**
   * Must be unique among all options, not just within a section, since getSettingsOption returns
   * the first match. The visibility rule also hands it to the launcher's policy together with the
   * permissions, so renaming an id can change who sees the option.
   */
  id: string;
  sectionId: SettingsSectionId;
  titleKey: TextKey;
  icon: string;
  navigation: SettingsNavigation;
}

/**
 * Puts the fixed fields and the optional ones into one flat object. Leaving out more is fine,
 * because spreading undefined adds nothing; conditions is then missing, and the visibility rule
 * reads that as an empty list.
 */
const option = (
  sectionId: SettingsSectionId,
  id: string,
  titleKey: TextKey,
  icon: string,
  navigation: SettingsNavigation,
  more?: More,
): SettingsOption => ({ id, sectionId, titleKey, icon, navigation, ...more });

/** Everybody finds her own language by its own name. */
export const languages: Record<UserLanguage, string> = {
  [UserLanguage.ENGLISH]: 'English',
  [UserLanguage.SPANISH]: 'Español',
  [UserLanguage.CATALAN]: 'Català',
  [UserLanguage.CHINESE]: '中文',
};
/**
 * Called from inside the value functions, never while the table is being built, so importing this
 * module does not ask for the session manager, and the answer follows a change of account or
 * language.
 */
const application = () => ApplicationManager.getInstance();
/**
 * Two answers only: a theme other than DARK is named as light. The theme is read at each call, so
 * the line follows a change made a moment ago.
 */
const look = () =>
  AppearanceManager.getInstance().getApplicationTheme() === ApplicationTheme.DARK
    ? texts.settings_dark
    : texts.settings_light;

/** A line for each, in the order of its section's page. It shows once the build has what it leads to. */
export const SETTINGS_OPTIONS: readonly SettingsOption[] = [
  option('account', 'business', 'settings_switch', 'storefront-outline', action(SettingsActionType.SWITCH_ACCOUNT), {
    // Undefined while no business is chosen, which the type of value allows. The option shows just
    // to those with several accounts to switch between.
    value: () => application().getBusiness()?.name,
    conditions: ['several_accounts'],
    notShared: true,
    wordsKey: 'settings_switch_words',
  }),
  option('account', 'shift', 'shift_mine', 'clock-outline', action(SettingsActionType.SHIFT_CLOCK), {
    // The status of her own shift record. Before there is a record the status passed on is
    // undefined, and the text for that case comes from the same function.
    value: () => getShiftRecordStatusAttributes(ShiftManager.getInstance().getShiftRecord()?.status).text,
    conditions: ['shift_enabled'],
  }),
  option('account', 'exit_mode', 'exit_mode', 'swap-horizontal', action(SettingsActionType.EXIT_MODE), {
    conditions: ['device_with_role'],
    atStation: true,
  }),
  option('account', 'logout', 'logout_action', 'logout', action(SettingsActionType.LOGOUT), {
    wordsKey: 'settings_logout_words',
    atStation: true,
  }),
  option('employees_staff', 'team', 'team_title', 'account-group-outline', screen(Screens.USER_MANAGER), {
    subtitleKey: 'team_subtitle',
    wordsKey: 'team_words',
  }),
  option('employees_staff', 'roles', 'team_roles', 'shield-account-outline', screen(Screens.ROLE_MANAGER), {
    subtitleKey: 'team_roles_subtitle',
    // Permissions are set within a role, so somebody who searches for their title is led to the
    // roles. The keys come from a function, as with saleSwitchTitles, and are read when they are
    // asked for.
    inside: () => ['team_permissions'],
  }),
  option('employees_staff', 'shifts', 'launcher_shifts', 'clock-outline', screen(Screens.SHIFT_MANAGER)),
  option('catalog', 'catalog', 'launcher_catalog', 'tag-outline', action(SettingsActionType.CATALOG), {
    needs: Screens.ITEM_SERVICE_CATEGORIES,
    permissions: [Permission.LAUNCHER_CATALOG],
  }),
  option('catalog', 'catalog_options', 'catalog_options_title', 'tune', screen(Screens.CATALOG_OPTIONS_SETTINGS), {
    conditions: ['administrator'],
    wordsKey: 'catalog_options_words',
  }),
  option('sales', 'sale', 'sale_settings', 'point-of-sale', screen(Screens.POS_SETTINGS), {
    subtitleKey: 'settings_sale_subtitle',
    inside: saleSwitchTitles,
  }),
  option('sales', 'taxes', 'tax_management_title', 'percent-outline', screen(Screens.TAX_SETTINGS), {
    subtitleKey: 'settings_taxes_subtitle',
    wordsKey: 'settings_taxes_words',
    // The keys here are titles of single switches on the page; wordsKey holds looser words for the
    // option as a whole. An option may have both, as this one does.
    inside: () => ['tax_sale_included'],
  }),
  option('sales', 'tips', 'tip_settings', 'hand-coin-outline', screen(Screens.TIP_SETTINGS), {
    subtitleKey: 'tip_settings_subtitle',
    inside: tipSwitchTitles,
  }),
  option('sales', 'cash_discount', 'word_cash_discount', 'cash', screen(Screens.CASH_DISCOUNT_SETTINGS), {
    subtitleKey: 'card_prices_discount_subtitle',
    // These titles belong to the cash discount page. The surcharge option below has no such list,
    // so it offers the search no titles from inside its page.
    inside: () => ['card_prices_discount_on', 'card_prices_included', 'card_prices_rate'],
  }),
  option('sales', 'surcharge', 'word_surcharge', 'credit-card-plus-outline', screen(Screens.SURCHARGE_SETTINGS), {
    subtitleKey: 'card_prices_surcharge_subtitle',
  }),
  option('sales', 'receipt', 'printer_receipt_upload_title', 'image-outline', screen(Screens.PRINTER_RECEIPT_UPLOAD), {
    subtitleKey: 'settings_receipt_subtitle',
  }),
  option('sales', 'numbering', 'sequence_orders', 'numeric', screen(Screens.ORDER_SEQUENCE_SETTINGS), {
    subtitleKey: 'settings_numbering_subtitle',
    conditions: ['order_sequence_enabled'],
    wordsKey: 'settings_numbering_words',
  }),
  option('sales', 'revenue_centers', 'revenue_center_title', 'store-outline', screen(Screens.REVENUE_CENTER_MANAGER), {
    subtitleKey: 'revenue_center_subtitle',
  }),
  option('payments', 'cash', 'cash_counts', 'cash-register', screen(Screens.CASH_RECONCILIATION_SETTINGS), {
    subtitleKey: 'cash_counts_subtitle',
    conditions: ['professional_mode', 'administrator'],
    wordsKey: 'cash_counts_words',
    // The payments section has no conditions of its own, so this option brings professional_mode
    // and administrator itself. Because it lacks restrict_payments_to_batch, it disappears at a
    // till, where the batches option below takes its place.
    inside: () => ['cash_options_on', 'cash_options_fixed'],
  }),
  option('payments', 'batches', 'launcher_batches', 'credit-card-outline', action(SettingsActionType.PAYMENT_BATCHES), {
    needs: Screens.BATCH_HISTORY_LIST,
    conditions: ['restrict_payments_to_batch'],
    permissions: [Permission.LAUNCHER_BATCHES],
    atStation: true,
  }),
  option('devices', 'terminals', 'terminals_title', 'credit-card-wireless-outline', screen(Screens.TERMINAL_MANAGER), {
    subtitleKey: 'terminals_subtitle',
    wordsKey: 'terminals_words',
    permissions: [Permission.LAUNCHER_SETTINGS],
    deviceLocal: true,
  }),
  option('devices', 'printers', 'printer_management', 'printer-outline', screen(Screens.PRINTER_MANAGE), {
    subtitleKey: 'settings_printers_subtitle',
    wordsKey: 'settings_printers_words',
    permissions: [Permission.LAUNCHER_SETTINGS],
    deviceLocal: true,
  }),
  option('devices', 'print', 'printer_settings', 'receipt-text-outline', screen(Screens.PRINT_SETTINGS), {
    subtitleKey: 'settings_print_subtitle',
    permissions: [Permission.LAUNCHER_SETTINGS],
    // A key listed here is also the id of what the search finds: typing cajon in Spanish is
    // expected to give printer_settings_drawer first, not the id print of the whole page.
    inside: () => [
      'printer_settings_automatic',
      'printer_settings_transaction',
      'printer_settings_drawer',
      'printer_settings_drawer_after',
    ],
    deviceLocal: true,
  }),
  option('devices', 'workstations', 'device_screens', 'chef-hat', screen(Screens.WORKSTATION_MANAGER), {
    subtitleKey: 'device_screens_subtitle',
    conditions: ['allow_device_management'],
    wordsKey: 'device_screens_words',
  }),
  option('devices', 'tunnels', 'tunnels_title', 'car-wash', screen(Screens.TUNNEL_MANAGER), {
    subtitleKey: 'tunnels_subtitle',
    conditions: ['vehicle_required', 'allow_device_management'],
  }),
  option('devices', 'cameras', 'vehicle_recognizer_title', 'cctv', screen(Screens.CAMERA_MANAGER), {
    subtitleKey: 'vehicle_recognizer_subtitle',
    conditions: ['vehicle_required', 'allow_device_management'],
    wordsKey: 'vehicle_recognizer_words',
    deviceLocal: true,
  }),
  option('devices', 'customers_kept', 'sync_title', 'account-sync-outline', screen(Screens.SYNC_MANAGER), {
    subtitleKey: 'sync_subtitle',
    conditions: ['administrator'],
    deviceLocal: true,
  }),
  option('devices', 'device_mode', 'device_mode', 'tablet-cellphone', screen(Screens.DEVICE_MODE_SETTINGS), {
    subtitleKey: 'device_mode_subtitle',
    conditions: ['administrator'],
    notShared: true,
    // These titles are bound to the visibility of the option: where notShared hides device_mode,
    // on a till or a shared device, the search must not reveal it either.
    inside: () => ['device_mode_passcode', 'device_mode_till_pins', 'device_mode_operation_pins'],
    deviceLocal: true,
  }),
  option(
    'calendar',
    'appointments',
    'appointment_settings',
    'calendar-check-outline',
    screen(Screens.APPOINTMENT_SETTINGS),
    {
      subtitleKey: 'appointment_settings_text',
      conditions: ['administrator'],
      // Written out by hand and not read from the appointments page. A switch added to that page
      // needs its key here too, or the search has no title by which to find it.
      inside: () => [
        'appointment_initial_monday',
        'appointment_delay',
        'appointment_hide',
        'appointment_close_order',
        'appointment_survey',
        'appointment_phone',
        'appointment_phone_check',
        'appointment_auto_approve',
        'appointment_blocks',
      ],
    },
  ),
  option(
    'calendar',
    'opening_hours',
    'schedule_title_business',
    'store-clock-outline',
    screen(Screens.SCHEDULE, { entityType: 'business' }),
    {
      conditions: ['administrator', 'business_entity'],
    },
  ),
  option(
    'calendar',
    'working_hours',
    'schedule_title',
    'account-clock-outline',
    screen(Screens.SCHEDULE, { entityType: 'user' }),
  ),
  option('restaurant', 'tags', 'tags_title', 'printer-pos-outline', screen(Screens.TAG_MANAGER), {
    subtitleKey: 'settings_tags_subtitle',
    wordsKey: 'settings_tags_words',
  }),
  option('general', 'language', 'settings_language', 'translate', action(SettingsActionType.LANGUAGE), {
    // Looks up the current language in the table of own names, so Spanish reads Español whichever
    // language the other texts are in. That table is a Record over UserLanguage, so a language
    // added there must get a name before this compiles.
    value: () => languages[application().getLanguage()],
    wordsKey: 'settings_language_words',
    deviceLocal: true,
  }),
  option('general', 'appearance', 'settings_appearance', 'theme-light-dark', action(SettingsActionType.APPEARANCE), {
    value: look,
    wordsKey: 'settings_appearance_words',
    deviceLocal: true,
  }),
  option('general', 'exit_app', 'settings_exit_app', 'power', action(SettingsActionType.EXIT_APP), {
    conditions: ['android'],
    atStation: true,
  }),
  option('help', 'share', 'settings_share', 'share-variant-outline', action(SettingsActionType.SHARE), {
    conditions: ['can_share'],
  }),
  option('help', 'terms', 'settings_terms', 'file-document-outline', webview('settings_terms', 'legal_tos_url'), {
    atStation: true,
  }),
  option(
    'help',
    'privacy',
    'settings_privacy',
    'shield-check-outline',
    webview('settings_privacy', 'legal_privacy_url'),
    { atStation: true },
  ),
];

/**
 * Undefined for an unknown id; callers have to handle that, and the visibility rule does so by
 * hiding the option.
 */
export const getSettingsSection = (id: string) => SETTINGS_SECTIONS.find(one => one.id === id);
/**
 * Walks the list and knows nothing of visibility: it returns an option that the person who asks
 * may not be allowed to see. Whoever opens a setting by its id has to ask isSettingVisible
 * separately.
 */
export const getSettingsOption = (id: string) => SETTINGS_OPTIONS.find(one => one.id === id);
