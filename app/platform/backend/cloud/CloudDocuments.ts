/*
 * Sends single reads and writes as requests through `ask`, and leaves all listening to the
 * `LiveChannel`. Each write, alone or from a transaction, ends in `#commit`, which checks the data
 * and sends the whole list in one request. A transaction gathers its writes locally and sends them
 * together with the versions it has read. The class itself keeps no documents.
 */
import type { DocumentTransaction, Fields, HostedDocument, HostedDocuments, HostedFailure, Query } from '../contract';
import { failure } from '../failure';
import { newDocumentId } from '../newDocumentId';
import { SERVER_TIME, type Write } from '../values';
import { whileContended } from '../whileContended';
import type { LiveChannel } from './LiveChannel';

/** On its way, what is nothing would get lost, and a model would look like a map. */
const isPlain = (value: any): boolean =>
  Object(value) === value && !(value instanceof Date)
    ? /^(Array|Object)$/.test(value.constructor?.name) && Object.values(value).every(isPlain)
    : value !== undefined;

type Ask = (path: string, body: unknown) => Promise<any>;

export class CloudDocuments implements HostedDocuments {
  constructor(
    private readonly ask: Ask,
    private readonly live: LiveChannel,
  ) {}

  newId = newDocumentId;

  serverTime() {
    return SERVER_TIME;
  }

  async get(path: string): Promise<HostedDocument> {
    return (await this.ask('documents/get', { path })).document;
  }

  async find(query: Query): Promise<HostedDocument[]> {
    return (await this.ask('documents/find', { query })).documents;
  }

  set(path: string, data: Fields) {
    return this.#commit([{ kind: 'set', path, data }]);
  }

  update(path: string, data: Fields) {
    return this.#commit([{ kind: 'update', path, data }]);
  }

  delete(path: string) {
    return this.#commit([{ kind: 'delete', path }]);
  }

  transaction<T>(run: (transaction: DocumentTransaction) => Promise<T>): Promise<T> {
    return whileContended(async () => {
      // Both start empty in each run, so a repeated one carries over neither versions nor writes.
      const read: Record<string, number> = {};
      const writes: Write[] = [];
      const result = await run({
        get: async path => {
          // Writes wait in the list until the commit, so a read after `set` on the same path would
          // still give the old state.
          if (writes.length) throw failure('documents/read-after-write', 'A transaction reads before it writes');
          const { document, version } = await this.ask('documents/get', { path });
          read[path] = version;
          return document;
        },
        set: (path, data) => void writes.push({ kind: 'set', path, data }),
        update: (path, data) => void writes.push({ kind: 'update', path, data }),
        delete: path => void writes.push({ kind: 'delete', path }),
      });
      // The result is handed out only once this succeeds; a run that only reads sends its versions
      // with an empty list.
      await this.#commit(writes, read);
      return result;
    });
  }

  listen(path: string, onChange: (document: HostedDocument) => void, onError: (error: HostedFailure) => void) {
    return this.live.listen({ path }, onChange, onError);
  }

  listenToQuery(
    query: Query,
    onChange: (documents: HostedDocument[]) => void,
    onError: (error: HostedFailure) => void,
  ) {
    return this.live.listen({ query }, onChange, onError);
  }

  watchConnection(tell: (isConnected: boolean) => void) {
    return this.live.watch(tell);
  }

  async #commit(writes: Write[], read: Record<string, number> = {}) {
    // One undefined value at any depth stops the whole list before anything is sent: `{ a:
    // [undefined] }` fails, `{ a: null }` passes.
    if (!isPlain(writes)) throw failure('documents/invalid-argument');
    await this.ask('documents/commit', { writes, read });
  }
}
