/*
 * Files the device's settings by person and business in one JSON list, which is itself stored as a
 * preference. Saving replaces the person's entries for a business with the values now on the
 * device; applying clears those settings and puts the filed ones back. Both take the person from
 * `state`, so they must run while she is still signed in, and do nothing without her. Both first
 * give her old entries a business, and log a failure instead of throwing it.
 */
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { state } from './state';
import { readJson, readMany, write } from './stored';

/**
 * Settings that a person makes for one business on this device. Copies of them are filed by person and business, so that
 * leaving, or changing the business, neither loses them nor hands them to somebody else.
 */
const scoped: ApplicationPreference[] = [
  ApplicationPreference.PROXY_DEVICE,
  ApplicationPreference.CUSTOMER_DISPLAY_BINDED,
  ApplicationPreference.TERMINAL_DAFAULT_ID,
  ApplicationPreference.TERMINAL_CARD_CUSTOMER_DISPLAY_ENABLED,
  ApplicationPreference.PRINTER_INFORMATION,
  ApplicationPreference.PRINTER_CAPABILITIES,
  ApplicationPreference.PRINTER_AUTOMATIC,
  ApplicationPreference.PRINTER_DRAWER,
  ApplicationPreference.PRINTER_DRAWER_AFTER,
  ApplicationPreference.PRINTER_DRAWER_LOCAL,
  ApplicationPreference.PRINTER_TRANSACTION_RECEIPT,
  ApplicationPreference.PRINTER_ORDER_QR_COMPATIBILITY,
  ApplicationPreference.PRINTER_EMULATE_CENTER_ALIGNMENT,
  ApplicationPreference.CODE_VERIFIER_SCANNER,
  ApplicationPreference.SCANNER_BROADCAST_ENABLED,
  ApplicationPreference.SCANNER_SKU_BEST_MATCH,
  ApplicationPreference.KEEP_SCREEN_ON,
  ApplicationPreference.PREFER_DEFAULT_CATALOG_MENU,
  ApplicationPreference.DEFAULT_REVENUE_CENTER,
  ApplicationPreference.TABLE_MANAGEMENT_DIAGRAM_MODE,
  ApplicationPreference.TABLE_MANAGEMENT_FLOOR_PLAN_ZOOM,
  ApplicationPreference.TABLE_SELECTOR_DIAGRAM_MODE,
  ApplicationPreference.ITEM_COLUMN_LAYOUT,
  ApplicationPreference.MODIFIER_COLUMN_LAYOUT,
  ApplicationPreference.CATEGORY_DIRECTION,
  ApplicationPreference.ITEM_LAYOUT_DIRECTION,
];

interface Entry {
  userId: number;
  /** Null for a person working alone; entries of the first versions name none. */
  businessId?: number | null;
  preference: ApplicationPreference;
  value: string;
}

type Id = number | string | null | undefined;

/** A positive whole number, also when it comes as text; null for no business. */
export const normalizeBusinessId = (id: Id): number | null => {
  // Null becomes 0 and undefined becomes NaN, so both end as no business, as do fractions and
  // negative numbers; '12' gives 12.
  const number = Number(id);
  return Number.isInteger(number) && number > 0 ? number : null;
};

/** Null means no business; only an id that is not given at all means the selected one. */
const scopeOf = (businessId: Id) => normalizeBusinessId(businessId === undefined ? state.businessId : businessId);

/**
 * An entry that names no business matches a person working alone, which is why the migration has
 * to run before entries are compared.
 */
const isInScope = (entry: Entry, userId: number, businessId: number | null) =>
  entry.userId === userId && normalizeBusinessId(entry.businessId) === businessId;

/**
 * Person 7 in business 3 gets a key that starts with 7/3/, and without a business one that starts
 * with 7//.
 */
const scopeKey = ({ userId, businessId, preference }: Entry) => `${userId}/${businessId ?? ''}/${preference}`;

export async function getPersistedOverSessionEntries(): Promise<Entry[]> {
  const stored = await readJson(
    ApplicationPreference.PERSISTED_OVER_SESSIONS,
    'ApplicationManager/getPersistedOverSessionEntries',
  );
  // Anything but a list counts as empty, so a damaged record does not stop a save. Entries without
  // a person, preference or value are dropped, and a missing `businessId` stays missing, because
  // the migration recognises old entries by that.
  const entries: Record<keyof Entry, any>[] = Array.isArray(stored) ? stored.filter(Boolean) : [];
  return entries
    .filter(entry => entry.userId != null && entry.preference != null && entry.value != null)
    .map(entry => ({
      userId: Number(entry.userId),
      ...('businessId' in entry && { businessId: normalizeBusinessId(entry.businessId) }),
      preference: entry.preference,
      value: String(entry.value),
    }));
}

/** One entry for each person, business and preference: the latest value, at the place of the first. */
export async function setPersistedOverSessionEntries(entries: Entry[]) {
  // A map keeps a key at its first place when its value is replaced, which gives the order
  // promised above.
  const kept = new Map<string, Entry>();
  for (const { userId, businessId, preference, value } of entries) {
    // The business is normalised before the key is made, so that 0 and null do not become two
    // entries for the same setting.
    const entry = { userId: Number(userId), businessId: normalizeBusinessId(businessId), preference, value };
    if (!Number.isNaN(entry.userId) && preference != null && value != null) kept.set(scopeKey(entry), entry);
  }
  await write(ApplicationPreference.PERSISTED_OVER_SESSIONS, JSON.stringify([...kept.values()]));
}

/** Gives the person's entries that name no business the given one. */
export async function migratePersistedOverSessionByBusiness(businessId?: Id) {
  const userId = state.user?.id;
  if (!userId) return;
  const entries = await getPersistedOverSessionEntries();
  // Null is a real answer, a person working alone; only a missing field marks an old entry.
  const isOld = (entry: Entry) => entry.userId === userId && !('businessId' in entry);
  // Without old entries nothing is written, so calling this before each save and each apply costs
  // one read.
  if (!entries.some(isOld)) return;
  await setPersistedOverSessionEntries(
    entries.map(entry => (isOld(entry) ? { ...entry, businessId: scopeOf(businessId) } : entry)),
  );
}

export async function savePersistedOverSession(businessId?: Id) {
  const userId = state.user?.id;
  if (!userId) return;
  // Settled before the first wait, so a business selected meanwhile does not change where the
  // entries go. From here on it is a number or null, never undefined, so the migration cannot
  // mistake it for the selected one.
  const scope = scopeOf(businessId);
  try {
    await migratePersistedOverSessionByBusiness(scope);
    // Her entries for this business are left out as a whole and built anew below, so a setting
    // that has been cleared on the device does not return with the next apply.
    const others = (await getPersistedOverSessionEntries()).filter(entry => !isInScope(entry, userId, scope));
    const held = await readMany(scoped);
    // The text 'null' counts as no value, just like a preference that was never set.
    const own = scoped
      .map(preference => ({ userId, businessId: scope, preference, value: held.get(preference) ?? '' }))
      .filter(({ value }) => value && value !== 'null');
    await setPersistedOverSessionEntries([...others, ...own]);
  } catch (failure) {
    error('ApplicationManager savePersistOverSession', failure);
  }
}

export async function applyPersistedOverSession(businessId?: Id) {
  const userId = state.user?.id;
  if (!userId) return;
  const scope = scopeOf(businessId);
  try {
    await migratePersistedOverSessionByBusiness(scope);
    const own = (await getPersistedOverSessionEntries()).filter(entry => isInScope(entry, userId, scope));
    const preferences = DatabaseManager.getInstance();
    // Clearing and refilling share one transaction, so a failure between them does not leave the
    // device without its settings.
    await preferences.withAppDatabase(database =>
      database.transaction(async sql => {
        // Every setting of the list goes, also one without a filed value; otherwise the value of
        // the previous person or business would stay in use.
        for (const preference of scoped) await preferences.removePreference(preference, sql);
        for (const { preference, value } of own) await preferences.setPreference(preference, value, sql);
      }),
    );
  } catch (failure) {
    error('ApplicationManager applyPersistOverSession', failure);
  }
}
