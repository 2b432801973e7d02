import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import type { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import { syncKeepScreenOn } from './keepScreenOn';
import { normalizeBusinessId } from './keptPreferences';
import { FOR_ALL, type Languages, state } from './state';
import { read, readMany, write, writeFlag } from './stored';

const { BOOLEAN_TRUE } = DeveloperConstants;

/** Switches of this device that screens read while they draw, each beside its stored row. */
const switches = {
  orderSalePastReservation: ApplicationPreference.ORDER_SALE_PAST_RESERVATION,
  notificationDoNotDisturb: ApplicationPreference.NOTIFICATION_DO_NOT_DISTURB,
  scannerBroadcastEnabled: ApplicationPreference.SCANNER_BROADCAST_ENABLED,
  scannerSkuBestMatchEnabled: ApplicationPreference.SCANNER_SKU_BEST_MATCH,
  codeVerifierScannerEnabled: ApplicationPreference.CODE_VERIFIER_SCANNER,
  tableSelectorDiagramMode: ApplicationPreference.TABLE_SELECTOR_DIAGRAM_MODE,
  keepScreenOnEnabled: ApplicationPreference.KEEP_SCREEN_ON,
  preferDefaultCatalogMenu: ApplicationPreference.PREFER_DEFAULT_CATALOG_MENU,
  liteVerifactuSetupDeferred: ApplicationPreference.LITE_VERIFACTU_SETUP_DEFERRED,
  terminalCardCustomerDisplayEnabled: ApplicationPreference.TERMINAL_CARD_CUSTOMER_DISPLAY_ENABLED,
  transientLogged: ApplicationPreference.SESSION_TRANSIENT,
} as const;
type Switch = keyof typeof switches;
type Choice = 'calendarViewType' | 'professionalAssignationViewType' | 'stockMode' | 'batchHistoryTerminalScope';

/** How a sale is laid out on this device, each beside its stored row. */
const layouts = {
  itemColumnLayout: ApplicationPreference.ITEM_COLUMN_LAYOUT,
  modifierColumnLayout: ApplicationPreference.MODIFIER_COLUMN_LAYOUT,
  categoryDirection: ApplicationPreference.CATEGORY_DIRECTION,
  itemLayoutDirection: ApplicationPreference.ITEM_LAYOUT_DIRECTION,
} as const;
type Layout = keyof typeof layouts;

/** Readers see the new value while it is being written. */
export const setSwitch = (name: Switch) => async (on: boolean) => {
  state[name] = on;
  await writeFlag(switches[name], on);
};

/** How screens were last arranged is kept until the person signs out. */
export const setChoice =
  <Name extends Choice>(name: Name) =>
  async (choice: (typeof state)[Name]) => {
    state[name] = choice;
  };

export const setLayout =
  <Name extends Layout>(name: Name) =>
  async (layout: (typeof state)[Name]) => {
    state[name] = layout;
    await write(layouts[name], String(layout ?? ''));
  };

export async function setKeepScreenOnEnabled(on: boolean) {
  await setSwitch('keepScreenOnEnabled')(on);
  syncKeepScreenOn();
}

/** Earlier builds kept one language for everybody. */
const readLanguages = (held: string | undefined): Languages =>
  held?.startsWith('{') ? JSON.parse(held) : held ? { [FOR_ALL]: held as UserLanguage } : {};

/**
 * Brings back what the device keeps. A read that fails reaches the caller: a till that took itself for an ordinary
 * device would open without its PIN.
 */
export async function loadPreferences() {
  const { APP_FOCUS, MODE_TYPE, BUSINESS, DEFAULT_REVENUE_CENTER, LANGUAGE } = ApplicationPreference;
  const { PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE } = ApplicationPreference;
  const rows = [
    APP_FOCUS,
    MODE_TYPE,
    BUSINESS,
    DEFAULT_REVENUE_CENTER,
    LANGUAGE,
    PROFESSIONAL_CAN_ADD_ORDER,
    PROFESSIONAL_CAN_ADD_SERVICE,
    ...Object.values({ ...switches, ...layouts }),
  ];
  const held = await readMany(rows);
  state.applicationFocus = (held.get(APP_FOCUS) || state.applicationFocus) as ApplicationFocus;
  state.mode = (held.get(MODE_TYPE) || state.mode) as ApplicationMode;
  state.businessId = normalizeBusinessId(held.get(BUSINESS)) ?? 0;
  state.defaultRevenueCenterId = Number(held.get(DEFAULT_REVENUE_CENTER)) || null;
  state.languages = readLanguages(held.get(LANGUAGE));
  const [order, service] = [PROFESSIONAL_CAN_ADD_ORDER, PROFESSIONAL_CAN_ADD_SERVICE].map(row => held.get(row));
  state.canAdd =
    order && service ? { canAddOrder: order === BOOLEAN_TRUE, canAddService: service === BOOLEAN_TRUE } : null;
  for (const [name, row] of Object.entries(switches)) state[name as Switch] = held.get(row) === BOOLEAN_TRUE;
  for (const [name, row] of Object.entries(layouts)) {
    const layout = held.get(row);
    if (layout) Object.assign(state, { [name]: Number(layout) || layout });
  }
  syncKeepScreenOn();
}

export async function setApplicationMode(mode: ApplicationMode) {
  state.mode = mode;
  await write(ApplicationPreference.MODE_TYPE, mode);
}

/** The revenue centre in which new orders of this device begin. */
export async function setDefaultRevenueCenterId(id: number | null) {
  state.defaultRevenueCenterId = id;
  await write(ApplicationPreference.DEFAULT_REVENUE_CENTER, String(id ?? 0));
}

export const setOnboardingCompleted = (completed: boolean) =>
  writeFlag(ApplicationPreference.ONBOARDING_COMPLETED, completed);

/** When the automatic close of a card batch was last claimed. */
export async function getLastBatchedTime(): Promise<Date | null> {
  try {
    const date = new Date((await read(ApplicationPreference.LAST_BATCHED_TIME)) ?? '');
    return Number.isNaN(date.getTime()) ? null : date;
  } catch (failure) {
    error('ApplicationManager/getLastBatchedTime', failure);
    return null;
  }
}
export const setLastBatchedTime = (date: Date) => write(ApplicationPreference.LAST_BATCHED_TIME, date.toISOString());
