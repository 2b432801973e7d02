/*
 * Brings the database of a shop from whatever form an earlier release left it in to the present
 * one. `takeSteps` in the store runs the entries of `STEPS` from the stored `user_version` on, and
 * writes the new number in the same transaction, so a step that throws leaves the data as it was.
 * The first step takes databases without a number, empty ones too, and each later one builds on
 * what those before it have left. Steps write to `records` with plain SQL, and the triggers that
 * the first step makes count these writes in `changes`.
 */
import { FIRST_NUMBER } from './rest/naming';
import type { Store } from './store';

/** Databases of the first releases have no number, so this takes any of them as it is. */
function takeUnnumbered(store: Store) {
  // Gives a row or undefined. A table that does not exist has no columns here and raises no error,
  // so one question covers both an absent table and an absent column.
  const has = (table: string, column: string) =>
    store.prepare('SELECT 1 FROM pragma_table_info(?) WHERE name = ?').get(table, column);
  // This has to come before the large script: `CREATE TABLE IF NOT EXISTS` leaves an older
  // `documents` without `until`, and the index on that column would then fail. In an empty
  // database `path` is not found either, so nothing is altered. The matching rows get the present
  // moment in milliseconds, all others keep NULL.
  if (has('documents', 'path') && !has('documents', 'until'))
    store.exec(`
      ALTER TABLE documents ADD COLUMN until INTEGER;
      UPDATE documents SET until = unixepoch() * 1000
      WHERE collection GLOB 'users/*/syncs' OR collection GLOB 'workstations/*/statuses'
        OR (collection GLOB 'workstations/*/tasks' AND json_extract(data, '$.status') IN ('completed', 'canceled'));`);
  // `IF NOT EXISTS` and `OR IGNORE` let this run over databases that have some of these tables
  // already. SQLite makes `sqlite_sequence` with the first AUTOINCREMENT table, so the row for
  // `records` can only follow that table. It holds the last number given: in an empty table the
  // first record gets `FIRST_NUMBER` + 1. The triggers also count deletions upwards, so a removed
  // record raises the count of its collection and owner just as a new one does.
  store.exec(`
    -- What it held lies open: kept_requests is locked.
    DROP TABLE IF EXISTS requests;

    CREATE TABLE IF NOT EXISTS records (
      id INTEGER PRIMARY KEY AUTOINCREMENT, collection TEXT NOT NULL, owner TEXT NOT NULL, json TEXT NOT NULL);
    INSERT INTO sqlite_sequence SELECT 'records', ${FIRST_NUMBER}
      WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence WHERE name = 'records');
    CREATE INDEX IF NOT EXISTS records_by_owner ON records (collection, owner);
    CREATE INDEX IF NOT EXISTS records_by_order ON records (collection, json_extract(json, '$.orderId'));
    CREATE INDEX IF NOT EXISTS records_by_once_key ON records (collection, json_extract(json, '$.onceKey'));

    CREATE TABLE IF NOT EXISTS changes (
      collection TEXT NOT NULL, owner TEXT NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (collection, owner))
      WITHOUT ROWID;
    INSERT OR IGNORE INTO changes VALUES ('', 'system', abs(random() % 1000000000000));
    CREATE TRIGGER IF NOT EXISTS count_insert AFTER INSERT ON records BEGIN
      INSERT INTO changes VALUES (NEW.collection, NEW.owner, 1)
      ON CONFLICT (collection, owner) DO UPDATE SET count = count + 1;
    END;
    CREATE TRIGGER IF NOT EXISTS count_update AFTER UPDATE ON records BEGIN
      INSERT INTO changes VALUES (NEW.collection, NEW.owner, 1)
      ON CONFLICT (collection, owner) DO UPDATE SET count = count + 1;
    END;
    CREATE TRIGGER IF NOT EXISTS count_delete AFTER DELETE ON records BEGIN
      INSERT INTO changes VALUES (OLD.collection, OLD.owner, 1)
      ON CONFLICT (collection, owner) DO UPDATE SET count = count + 1;
    END;

    CREATE TABLE IF NOT EXISTS kept_requests (
      key TEXT PRIMARY KEY, accounts TEXT NOT NULL, answer BLOB, at INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS files (code TEXT PRIMARY KEY, body BLOB NOT NULL) WITHOUT ROWID;

    CREATE TABLE IF NOT EXISTS documents (
      path TEXT PRIMARY KEY, collection TEXT NOT NULL, data TEXT NOT NULL, version INTEGER NOT NULL, until INTEGER)
      WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS documents_of_collection ON documents (collection);
    CREATE INDEX IF NOT EXISTS documents_by_version ON documents (collection, json_extract(data, '$.version'))
      WHERE json_extract(data, '$.version') IS NOT NULL;
    CREATE INDEX IF NOT EXISTS documents_by_end ON documents (until) WHERE until IS NOT NULL;
    CREATE TABLE IF NOT EXISTS document_version (id INTEGER PRIMARY KEY CHECK (id = 1), last INTEGER NOT NULL);
    INSERT OR IGNORE INTO document_version VALUES (1, 0);
    CREATE TABLE IF NOT EXISTS shared (id INTEGER PRIMARY KEY, path TEXT NOT NULL, data TEXT);

    CREATE TABLE IF NOT EXISTS accounts (uid TEXT PRIMARY KEY, email TEXT UNIQUE, password TEXT) WITHOUT ROWID;
    -- It held the key that signs, among what that protects.
    DROP TABLE IF EXISTS secrets;
    CREATE TABLE IF NOT EXISTS opened (
      id INTEGER PRIMARY KEY AUTOINCREMENT, digest TEXT NOT NULL UNIQUE, use TEXT NOT NULL, owner TEXT NOT NULL,
      more TEXT NOT NULL, until INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS opened_owner ON opened (owner);
    CREATE INDEX IF NOT EXISTS opened_until ON opened (until);

    CREATE TABLE IF NOT EXISTS log_entries (id INTEGER PRIMARY KEY, uid TEXT NOT NULL, entry TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS crash_reports (
      id INTEGER PRIMARY KEY, at TEXT NOT NULL, uid TEXT, report TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS terminal_entries (id INTEGER PRIMARY KEY, serial TEXT, entry TEXT);`);
  // Nobody signs in anew because of an update.
  const rest = '(unixepoch() + 60 * 24 * 60 * 60) * 1000';
  // The owner is the first of three that is not NULL. Joining text to a NULL `businessId` gives
  // NULL, so such a session falls to the `firebaseId` of its person, and without one to `person
  // 12`, say. Sessions whose person is gone or that have been left are not taken over, but the
  // DELETE removes them as well. A session without `endsAt` runs for sixty days from the upgrade.
  // `json(...)` keeps `atDoor` a true or false, where SQLite would write 1 or 0.
  store.exec(`
    INSERT INTO opened (digest, use, owner, more, until)
      SELECT one.json ->> 'digest', 'session',
        coalesce('businesses/' || (one.json ->> 'businessId'), person.json ->> 'firebaseId', 'person ' || person.id),
        json_object('userId', person.id, 'atDoor', json(iif(one.json ->> 'atDoor', 'true', 'false')),
          'businessId', one.json ->> 'businessId'),
        coalesce(one.json ->> 'endsAt', ${rest})
      FROM records one JOIN records person ON person.id = one.json ->> 'userId'
      WHERE one.collection = 'sessions' AND NOT coalesce(one.json ->> 'hasLeft', 0);
    DELETE FROM records WHERE collection = 'sessions';`);
  // Tokens of the kind `refresh` live on as `sign-in`; those of other kinds go with the table.
  // Databases that never had it skip this.
  if (has('account_tokens', 'digest'))
    store.exec(`
      INSERT INTO opened (digest, use, owner, more, until)
        SELECT digest, 'sign-in', uid, '{}', coalesce(expires_at, ${rest}) FROM account_tokens WHERE kind = 'refresh';
      DROP TABLE account_tokens;`);
}

/** Adds records as they lie in the database. */
function adderTo(store: Store) {
  // The number of a record also stands inside its JSON, and SQLite gives it only on insertion. So
  // an empty object goes in first and the fields follow, which the triggers count as two changes.
  const begin = store.prepare("INSERT INTO records (collection, owner, json) VALUES (?, ?, '{}')");
  const write = store.prepare('UPDATE records SET json = ? WHERE id = ?');
  return (collection: string, owner: string, fields: object) => {
    const id = Number(begin.run(collection, owner).lastInsertRowid);
    // `id` comes last, so it wins over one among the fields. `JSON.stringify` leaves out fields
    // that are undefined but writes those that are null.
    write.run(JSON.stringify({ ...fields, id }), id);
    return id;
  };
}

/** What is on a gift card stood on the card alone. It gets a balance, and with that its first movement. */
function giveCardsBalances(store: Store) {
  // The list is read to its end before the loop writes: better-sqlite3 lets a connection write
  // nothing while it still iterates over a query.
  const cards = store
    .prepare<[], { id: number; owner: string; json: string }>(
      "SELECT id, owner, json FROM records WHERE collection = 'platform-cards' AND json ->> 'type' = 'gift'",
    )
    .all();
  const add = adderTo(store);
  const write = store.prepare('UPDATE records SET json = ? WHERE id = ?');
  for (const { id, owner, json } of cards) {
    const card = JSON.parse(json);
    // The defaults turn absent fields into null, so that the new records have them. `createdAt`
    // has none: a card without it gives records without it.
    const { businessId = null, customerId = null, orderId = null, createdAt } = card;
    // A card without a balance, or with null there, counts as holding 0 in no currency, and still
    // gets a balance record.
    const { amount = 0, currency = null } = card.balance ?? {};
    // The balance belongs to the owner of the card and points back to it by `platformCardId`. What
    // the card calls `customerId` is `businessCustomerId` here.
    const balanceId = add('balances', owner, {
      ...{ businessId, type: 'customer-gift-card-balance', platformCardId: id, businessCustomerId: customerId },
      ...{ amount, currency, createdAt },
    });
    // The movements of a balance add up to its amount: a card with 12.5 gets a balance of 12.5 and
    // one movement of 12.5. With 0 there is nothing to move, so none is written.
    if (amount) add('balance-details', owner, { balanceId, operationType: 'gift-card', orderId, amount, createdAt });
    // The card keeps its amount and currency beside the number of the balance. Anything else that
    // stood in its old `balance` is dropped, while its other fields stay.
    write.run(JSON.stringify({ ...card, balance: { id: balanceId, amount, currency } }), id);
  }
}

/** Guests reserve the tables that are drawn. A shop that has written down itself what they reserve keeps to that. */
function offerDrawnTables(store: Store) {
  // A space that names no table counts for every table of its owner, since `coalesce` puts the
  // number of the drawn one in its place. With tables 5 and 6, a space for 5 leaves only 6 to be
  // added, and a space without a table leaves neither. Inside the subquery a bare `json` is that
  // of the space, and `drawn` is the table outside. The room is NULL where no floor plan is found.
  const tables = store
    .prepare<[], { id: number; owner: string; label: string; seats: number | null; room: string | null }>(`
      SELECT id, owner, json ->> 'label' AS label, json ->> 'seats' AS seats,
        (SELECT json ->> 'name' FROM records WHERE id = drawn.json ->> 'restaurantFloorplanId') AS room
      FROM records drawn WHERE collection = 'tables' AND NOT EXISTS (SELECT 1 FROM records space
        WHERE collection = 'reservation-spaces' AND owner = drawn.owner
          AND coalesce(json ->> 'restaurantTableId', drawn.id) = drawn.id)`)
    .all();
  const add = adderTo(store);
  for (const { id, owner, label, seats, room } of tables) {
    // Room and label make the name, as in `Terraza 7`. Where one of them is null or empty the
    // other stands alone, without a stray blank. A table without `seats` gets a capacity of null.
    add('reservation-spaces', owner, {
      ...{ name: [room, label].filter(Boolean).join(' '), capacity: seats, restaurantTableId: id },
      ...{ enabled: true, isDefault: false, defaultDurationMinutes: 90, slotIntervalMinutes: 15 },
    });
  }
}

/**
 * What brings the database of a shop to the form of this release, in this order, each once: SQL, or a function where that
 * needs more. Shops out there have taken those that stand here, so only add further ones at the end, and store a day of
 * the release before (`storedDays/`).
 */
export const STEPS: readonly (string | ((store: Store) => void))[] = [
  takeUnnumbered,
  'CREATE TABLE whereabouts (inode INTEGER NOT NULL)',
  // Secrets lay among the records, and with those in answers.
  `CREATE TABLE IF NOT EXISTS pins (
    id INTEGER PRIMARY KEY, owner TEXT NOT NULL, userId INTEGER NOT NULL, use TEXT, salt TEXT NOT NULL, hash TEXT NOT NULL);
  CREATE INDEX IF NOT EXISTS pins_of_owner ON pins (owner);
  INSERT INTO pins (owner, userId, use, salt, hash)
    SELECT owner, json ->> 'userId', json ->> 'use', json ->> 'salt', json ->> 'hash' FROM records
    WHERE collection = 'pins';
  DELETE FROM records WHERE collection = 'pins';
  CREATE TABLE IF NOT EXISTS passcodes (owner TEXT PRIMARY KEY, sealed TEXT NOT NULL) WITHOUT ROWID;
  INSERT OR IGNORE INTO passcodes SELECT owner, json ->> 'settingsPasscodeValue' FROM records
    WHERE collection = 'entity-options' AND json ->> 'settingsPasscodeValue' <> '';
  UPDATE records
    SET json = json_set(json_remove(json, '$.settingsPasscodeValue'),
      '$.hasSettingsPasscode', json(iif(json ->> 'settingsPasscodeValue' <> '', 'true', 'false')))
    WHERE collection = 'entity-options' AND json_type(json, '$.settingsPasscodeValue') IS NOT NULL;`,
  `CREATE TABLE kept_days (
    owner TEXT NOT NULL, name TEXT NOT NULL, start TEXT NOT NULL, end TEXT NOT NULL, json TEXT NOT NULL,
    PRIMARY KEY (owner, name, start)) WITHOUT ROWID;
  CREATE INDEX kept_days_by_start ON kept_days (owner, start);`,
  // An e-mail counts for whoever signs in with it, and not for a colleague under whose name somebody has typed it.
  `UPDATE records SET json = json_set(json, '$.emailVerified', json(iif(
      EXISTS (SELECT 1 FROM accounts WHERE uid = json ->> 'firebaseId' AND email IS NOT NULL), 'true', 'false')))
    WHERE collection = 'users' AND json ->> 'emailVerified' IS NULL;`,
  // What was asked under the key.
  'ALTER TABLE kept_requests ADD COLUMN digest TEXT',
  // Each inbox finds its own chats among those of everybody. Whoever has belonged to one does so for good.
  `CREATE TABLE document_members (uid TEXT NOT NULL, path TEXT NOT NULL, PRIMARY KEY (uid, path)) WITHOUT ROWID;
  CREATE TRIGGER note_members AFTER INSERT ON documents WHEN NEW.collection = 'chats' BEGIN
    INSERT OR IGNORE INTO document_members SELECT key, NEW.path FROM json_each(NEW.data, '$.members');
  END;
  INSERT INTO document_members
    SELECT member.key, documents.path FROM documents, json_each(documents.data, '$.members') member WHERE collection = 'chats';`,
  giveCardsBalances,
  offerDrawnTables,
];
