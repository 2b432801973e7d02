import Engine from 'better-sqlite3';

/**
 * Stands in for `expo-sqlite` under Jest: the same calls on a real SQLite. A database outlives its handles for as long
 * as the test file runs, as a file would, so tests can close the application and start it again.
 */
const databases = new Map<string, Engine.Database>();

class TestDatabase {
  #isClosed = false;

  constructor(private readonly engine: Engine.Database) {}

  async execAsync(source: string) {
    this.#use(engine => engine.exec(source));
  }

  async runAsync(source: string, values: unknown[] = []) {
    return this.#use(engine => {
      const statement = engine.prepare(source);
      if (statement.reader) statement.all(...values);
      const { changes, lastInsertRowid } = statement.reader
        ? { changes: 0, lastInsertRowid: 0 }
        : statement.run(...values);
      return { changes, lastInsertRowId: Number(lastInsertRowid) };
    });
  }

  async getAllAsync(source: string, values: unknown[] = []) {
    return this.#use(engine => engine.prepare(source).all(...values));
  }

  async closeAsync() {
    this.#use(() => {});
    this.#isClosed = true;
  }

  /** The engine's errors belong to the first test file of a process; the others would not know them as errors. */
  #use<T>(work: (engine: Engine.Database) => T) {
    if (this.#isClosed) throw new Error('Access to closed resource');
    try {
      return work(this.engine);
    } catch (failure) {
      throw new Error((failure as Error).message);
    }
  }
}

export const openDatabaseAsync = async (name: string) => {
  const engine = databases.get(name) ?? new Engine(':memory:');
  databases.set(name, engine);
  return new TestDatabase(engine);
};

export const deleteDatabaseAsync = async (name: string) => {
  databases.delete(name);
};
