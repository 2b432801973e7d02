import { error } from '@/foundation/logs/errors';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { Sql } from '@/platform/sqlite/contract';

// The last answers to what a till cannot open or sell without: one that is switched on while the network is gone works
// with them. Each belongs to the person who asked, and all are gone when somebody signs out.

interface Kept {
  body: unknown;
  version?: string;
}

const onDisk = <Result>(work: (sql: Sql) => Promise<Result>) => DatabaseManager.getInstance().withAppDatabase(work);

/** Texts and files are kept as they came, for whoever reads them so. */
const write = async (body: unknown) =>
  typeof Blob !== 'undefined' && body instanceof Blob ? JSON.stringify(await body.text()) : JSON.stringify(body);

/** An answer that is the same as the last one, as most are at a start, costs no write. */
const KEEP = `INSERT INTO KeptAnswers (name, version, body) VALUES (?, ?, ?)
  ON CONFLICT (name) DO UPDATE SET version = excluded.version, body = excluded.body
  WHERE version IS NOT excluded.version OR body IS NOT excluded.body;`;

/** Nobody waits for it, and it never fails. Whoever has asked may have left the device meanwhile: then nothing is kept. */
export const keepAnswer = async (
  name: Promise<string>,
  body: unknown,
  version: string | undefined,
  isThere: () => boolean,
) => {
  try {
    const row = [await name, version ?? null, await write(body)];
    await onDisk(async sql => {
      if (isThere()) await sql.run(KEEP, row);
    });
  } catch (failure) {
    error('keptAnswers/keep', failure);
  }
};

export const findAnswer = async (name: string): Promise<Kept | null> => {
  try {
    const rows = await onDisk(sql =>
      sql.all<{ version: string | null; body: string }>('SELECT version, body FROM KeptAnswers WHERE name = ?;', [
        name,
      ]),
    );
    return rows.length ? { body: JSON.parse(rows[0].body), version: rows[0].version ?? undefined } : null;
  } catch (failure) {
    error('keptAnswers/find', failure);
    return null;
  }
};

const forget = (condition: string, ...values: string[]) =>
  onDisk(sql => sql.run(`DELETE FROM KeptAnswers${condition};`, values)).catch(failure =>
    error('keptAnswers/forget', failure),
  );
export const forgetAnswer = (name: string) => forget(' WHERE name = ?', name);
export const forgetKeptAnswers = () => forget('');
