import { device } from '@/platform/device';
import { sqlite } from '@/platform/sqlite';
import { type Database, DatabasesTakenError, NothingKeptError } from '@/platform/sqlite/contract';
import { Localization, textsOf } from '../texts/Localization';
import { store } from '../texts/store';

const texts = textsOf(store);

let isExplained = false;
const explain = (failure: DatabasesTakenError | NothingKeptError) => {
  if (isExplained) return;
  isExplained = true;
  Localization.setLanguage(device.profile().language); // no session will start here and choose one
  if (failure instanceof NothingKeptError) sqlite.explain(texts.store_nothing_kept, texts.store_nothing_kept_text);
  else sqlite.explain(texts.store_taken_title, texts.store_taken_text);
};

/** A database that opens on first use and that all callers share. */
export class SharedDatabase {
  #opened: Promise<Database> | null = null;

  constructor(
    private readonly name: string,
    /** Readies the tables. It must work on the handle it is given: `get` would wait for itself. */
    private readonly prepare: (database: Database) => Promise<void>,
    private readonly reportInvalidHandle: (failure: unknown) => void,
  ) {}

  get(): Promise<Database> {
    if (!this.#opened) {
      const opened = this.#open();
      this.#opened = opened;
      opened.catch(() => this.#forget(opened));
    }
    return this.#opened;
  }

  /** A handle that has become invalid is replaced, once. */
  async with<Result>(work: (database: Database) => Promise<Result>): Promise<Result> {
    const opened = this.get();
    try {
      return await work(await opened);
    } catch (failure) {
      if (!sqlite.isInvalidHandle(failure)) throw failure;
      this.reportInvalidHandle(failure);
      this.#forget(opened);
      return work(await this.get());
    }
  }

  async release() {
    const opened = this.#opened;
    this.#opened = null;
    await (await opened?.catch(() => null))?.close();
  }

  async #open() {
    const database = await sqlite.open(this.name).catch(failure => {
      if (!(failure instanceof DatabasesTakenError || failure instanceof NothingKeptError)) throw failure;
      explain(failure);
      // Going on without preferences would look like a signed-out device and could sign out the other tab too.
      return new Promise<never>(() => {});
    });
    await this.prepare(database);
    return database;
  }

  #forget(opened: Promise<Database>) {
    if (this.#opened === opened) this.#opened = null;
  }
}
