import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import type { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';

const { BOOLEAN_TRUE, BOOLEAN_FALSE } = DeveloperConstants;

/** Stands where the record of an ended role was. */
export const NO_RECORD = '{}';

export const read = (id: ApplicationPreference) => DatabaseManager.getInstance().getPreference(id);
/** Many values for one question to the store. */
export async function readMany(ids: readonly ApplicationPreference[]): Promise<Map<ApplicationPreference, string>> {
  const rows = await DatabaseManager.getInstance().withAppDatabase(sql =>
    sql.all<{ id: ApplicationPreference; value: string | null }>(
      `SELECT id, value FROM Preferences WHERE id IN (${ids.join()});`,
    ),
  );
  return new Map(rows.map(({ id, value }) => [id, value ?? '']));
}
export const write = (id: ApplicationPreference, value: string) =>
  DatabaseManager.getInstance().setPreference(id, value);

export const readFlag = async (id: ApplicationPreference) => (await read(id)) === BOOLEAN_TRUE;
export const writeFlag = (id: ApplicationPreference, on: boolean) => write(id, on ? BOOLEAN_TRUE : BOOLEAN_FALSE);

export const readJson = async (id: ApplicationPreference, tag: string) => parse(await read(id), tag);

/** Text that is no JSON counts as absent: one damaged record must not fail every later read. */
export function parse(text: string | null, tag: string): any {
  try {
    return text ? JSON.parse(text) : null;
  } catch (failure) {
    error(tag, failure);
    return null;
  }
}
