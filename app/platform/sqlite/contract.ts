export type SqlValue = string | number | null;

/** Runs statements: a database, or one transaction on it. */
export interface Sql {
  run(statement: string, values?: SqlValue[]): Promise<{ changes: number; lastInsertId: number }>;
  all<Row = Record<string, SqlValue>>(statement: string, values?: SqlValue[]): Promise<Row[]>;
}

export interface Database extends Sql {
  /**
   * All of the work or nothing. Everybody else waits meanwhile, so the work uses the `Sql` it is given: calling the
   * database itself inside would wait for ever.
   */
  transaction<Result>(work: (sql: Sql) => Promise<Result>): Promise<Result>;
  close(): Promise<void>;
}

/** The database could not do it, mostly for lack of room. Its own words are for the log. */
export class DatabaseError extends Error {
  override name = 'DatabaseError';
}

/** Another tab of this address holds the databases; a browser lends them to one page at a time. */
export class DatabasesTakenError extends Error {
  override name = 'DatabasesTakenError';
}

/** The browser keeps no files for this page, as in a private window. */
export class NothingKeptError extends Error {
  override name = 'NothingKeptError';
}

export interface Sqlite {
  /** Resolves once the databases are this page's own, which takes a moment, and rejects in a second tab. */
  claim(): Promise<void>;
  /** Opens the database of this name, a new one when there is none. Rejects with one of the errors above. */
  open(name: string): Promise<Database>;
  /** Asks that nothing in them be deleted for lack of room: sales may wait there. */
  protect(): Promise<unknown>;
  /** Covers a page that has no databases with what its user needs to know. */
  explain(title: string, text: string): void;
  /** Whether a failure means that the handle is gone and opening again would help. */
  isInvalidHandle(failure: unknown): boolean;
}
