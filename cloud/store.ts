import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { plain } from './rest/search';

export type Store = Database.Database;

/** Every connection needs `plain`, since indexes hold what it makes of a text. */
const connect = (file: string) => new Database(file).function('plain', { deterministic: true }, plain);

/** The one database file of the local cloud. Each share of the cloud creates the tables it owns. */
export function openStore(directory: string): Store {
  if (directory === ':memory:') return connect(directory);
  mkdirSync(directory, { recursive: true, mode: 0o700 });
  const file = join(directory, 'cloud.sqlite');
  try {
    const store = connect(file);
    store.pragma('journal_mode = WAL');
    if (store.pragma('quick_check', { simple: true }) !== 'ok') throw new Error('damaged');
    return store;
  } catch {
    throw new Error(`The database ${file} is damaged or unreadable: move it away, and the next start makes a new one.`);
  }
}
