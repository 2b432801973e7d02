/*
 * Wraps an engine's handle so that statements, transactions and closing run one after another.
 * Public methods join a queue, while a transaction hands its work the inner `Sql`, which skips the
 * queue because the transaction already holds the turn. Failures of statements come out as
 * `DatabaseError`.
 */
import type { SQLiteDatabase } from 'expo-sqlite';
import { type Database, DatabaseError, type Sql, type SqlValue } from './contract';

const explain = (failure: Error): never => {
  throw new DatabaseError(failure.message, { cause: failure });
};

/** One open database. Statements take turns, so that none slips into somebody else's transaction. */
export class Connection implements Database {
  #turn: Promise<unknown> = Promise.resolve();
  #sql: Sql;

  constructor(private readonly engine: SQLiteDatabase) {
    this.#sql = {
      run: async (statement, values = []) => {
        const { changes, lastInsertRowId } = await engine.runAsync(statement, values).catch(explain);
        return { changes, lastInsertId: lastInsertRowId };
      },
      all: <Row>(statement: string, values: SqlValue[] = []) =>
        engine.getAllAsync<Row>(statement, values).catch(explain),
    };
  }

  run(statement: string, values?: SqlValue[]) {
    return this.#inTurn(() => this.#sql.run(statement, values));
  }

  all<Row = Record<string, SqlValue>>(statement: string, values?: SqlValue[]) {
    return this.#inTurn(() => this.#sql.all<Row>(statement, values));
  }

  transaction<Result>(work: (sql: Sql) => Promise<Result>) {
    return this.#inTurn(async () => {
      await this.engine.execAsync('BEGIN').catch(explain);
      try {
        const result = await work(this.#sql);
        await this.engine.execAsync('COMMIT').catch(explain);
        return result;
      } catch (failure) {
        // A failed COMMIT lands here too. A failure of the rollback is dropped so that the caller
        // gets the first cause.
        await this.engine.execAsync('ROLLBACK').catch(() => {}); // some failures have rolled back already
        throw failure;
      }
    });
  }

  close() {
    return this.#inTurn(() => this.engine.closeAsync());
  }

  #inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    // With A running, B and C called in this order start only when A and then B have settled.
    const result = this.#turn.then(work);
    // The caller still gets the rejection from `result`; the queue keeps a version that cannot
    // reject, otherwise one failed statement would stop all later ones.
    this.#turn = result.catch(() => {});
    return result;
  }
}

const GONE = /closed resource|already released|database not found|nullpointer|database connection is not open/i;
/**
 * Goes by the text alone, which `DatabaseError` takes over from the engine, so wrapped failures
 * are recognised as well.
 */
export const isInvalidHandle = (failure: unknown) => failure instanceof Error && GONE.test(failure.message);
