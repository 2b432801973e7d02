/*
 * Serves devices over WebSockets: a device sends its token, then names what it listens to under a
 * number of its own choice. `read` answers that at once, and `follow` turns later news from
 * `documents` into updates. Both pass through `tell`, which checks the token anew each time. The
 * server opens no port itself, so its user must hand over the upgraded connections.
 */
import { type WebSocket, WebSocketServer } from 'ws';
import type { Query } from '@/platform/backend/contract';
import { decode, encode } from '@/platform/backend/values';
import { Refusal } from '../http';
import type { Change } from './DocumentTable';
import type { Documents } from './documents';
import type { Asker } from './rules';

export interface Interest {
  path?: string;
  query?: Query;
}

interface LiveOptions {
  documents: Documents;
  /** Refuses a token that has expired. */
  askerOf(token: string | null): Asker;
  /** All that the interest is in. */
  read(asker: Asker, interest: Interest): object;
  /** What these changes mean to it, or nothing. */
  follow(asker: Asker, interest: Interest, changes: Change[]): object | null;
}

const EXPIRED = 4401;

/** Tells each device the state of what it listens to, and from then on what changes there. */
export function liveChannel({ documents, askerOf, read, follow }: LiveOptions) {
  const server = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });

  server.on('connection', (socket: WebSocket) => {
    const interests = new Map<number, Interest>();
    let token: string | null = null;

    const tell = (id: number, find: (asker: Asker) => object | null) => {
      let asker: Asker;
      try {
        asker = askerOf(token);
      } catch {
        return socket.close(EXPIRED); // the device comes back with a fresh token
      }
      try {
        const found = find(asker);
        if (found) socket.send(encode({ id, ...found }));
      } catch (failure) {
        // After a failure the device hears nothing more under this number until it listens again.
        // A Map allows the deletion even while the loop below runs over it.
        interests.delete(id);
        if (!(failure instanceof Refusal)) console.error('cloud: live documents:', failure);
        socket.send(encode({ id, error: failure instanceof Refusal ? failure.reference : 'documents/internal' }));
      }
    };

    const unwatch = documents.watch(news => {
      for (const [id, interest] of interests) {
        // News is looked up by the path of the document or, for a query, by its collection.
        const changes = news.get(interest.path ?? interest.query!.collection);
        if (changes) tell(id, asker => follow(asker, interest, changes));
      }
    });
    socket.on('close', unwatch);
    socket.on('error', () => socket.terminate());
    socket.on('message', raw => {
      try {
        const message = decode(String(raw));
        if ('token' in message) token = message.token;
        else if ('pulse' in message) socket.send(encode(message));
        else if ('stop' in message) interests.delete(message.stop);
        else {
          const { path, query } = message.request;
          const interest: Interest = path ? { path } : { query: { ...query } };
          // Registered before reading, because a failed read removes it again in `tell`. The other
          // way round, a refused interest would stay and be followed.
          interests.set(message.listen, interest);
          tell(message.listen, asker => read(asker, interest));
        }
      } catch {
        socket.close(1003);
      }
    });
  });
  return server;
}
