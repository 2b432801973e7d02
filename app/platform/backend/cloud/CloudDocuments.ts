import type { DocumentTransaction, Fields, HostedDocument, HostedDocuments, HostedFailure, Query } from '../contract';
import { SERVER_TIME, type Write } from '../values';
import type { LiveChannel } from './LiveChannel';
import { failure } from './request';

const MAX_ATTEMPTS = 8;
const ID_LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

type Ask = (path: string, body: unknown) => Promise<any>;

export class CloudDocuments implements HostedDocuments {
  constructor(
    private readonly ask: Ask,
    private readonly live: LiveChannel,
  ) {}

  newId() {
    return Array.from({ length: 20 }, () => ID_LETTERS[Math.floor(Math.random() * ID_LETTERS.length)]).join('');
  }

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

  async transaction<T>(run: (transaction: DocumentTransaction) => Promise<T>): Promise<T> {
    for (let attempt = 1; ; attempt++) {
      const read: Record<string, number> = {};
      const writes: Write[] = [];
      const result = await run({
        get: async path => {
          if (writes.length) throw failure('documents/read-after-write', 'A transaction reads before it writes');
          const { document, version } = await this.ask('documents/get', { path });
          read[path] = version;
          return document;
        },
        set: (path, data) => void writes.push({ kind: 'set', path, data }),
        update: (path, data) => void writes.push({ kind: 'update', path, data }),
        delete: path => void writes.push({ kind: 'delete', path }),
      });
      try {
        await this.#commit(writes, read);
        return result;
      } catch (error) {
        if ((error as HostedFailure).code !== 'documents/aborted' || attempt === MAX_ATTEMPTS) throw error;
        await new Promise(resolve => setTimeout(resolve, Math.random() * 50 * 2 ** attempt));
      }
    }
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
    await this.ask('documents/commit', { writes, read });
  }
}
