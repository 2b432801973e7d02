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
    this.#open().exec(source);
  }

  async runAsync(source: string, values: unknown[] = []) {
    const statement = this.#open().prepare(source);
    if (statement.reader) statement.all(...values);
    const { changes, lastInsertRowid } = statement.reader
      ? { changes: 0, lastInsertRowid: 0 }
      : statement.run(...values);
    return { changes, lastInsertRowId: Number(lastInsertRowid) };
  }

  async getAllAsync(source: string, values: unknown[] = []) {
    return this.#open()
      .prepare(source)
      .all(...values);
  }

  async closeAsync() {
    this.#open();
    this.#isClosed = true;
  }

  #open() {
    if (this.#isClosed) throw new Error('Access to closed resource');
    return this.engine;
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
