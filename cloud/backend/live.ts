import { type WebSocket, WebSocketServer } from 'ws';
import type { Query } from '@/platform/backend/contract';
import { decode, encode } from '@/platform/backend/values';
import { Refusal } from '../http';
import { collectionOf, type Documents } from './documents';
import type { Asker } from './rules';

export interface Interest {
  path?: string;
  query?: Query;
}

interface LiveOptions {
  documents: Documents;
  /** Refuses a token that has expired. */
  askerOf(token: string | null): Asker;
  read(asker: Asker, interest: Interest): unknown;
}

const EXPIRED = 4401;

/** Tells each device the state of what it listens to, at once and after every commit that touches it. */
export function liveChannel({ documents, askerOf, read }: LiveOptions) {
  const server = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });

  server.on('connection', (socket: WebSocket) => {
    const interests = new Map<number, Interest>();
    let token: string | null = null;

    const tell = (id: number, interest: Interest) => {
      let asker: Asker;
      try {
        asker = askerOf(token);
      } catch {
        return socket.close(EXPIRED); // the device comes back with a fresh token
      }
      try {
        socket.send(encode({ id, answer: read(asker, interest) }));
      } catch (failure) {
        interests.delete(id);
        if (!(failure instanceof Refusal)) console.error('cloud: live documents:', failure);
        socket.send(encode({ id, error: failure instanceof Refusal ? failure.reference : 'documents/internal' }));
      }
    };

    const unwatch = documents.watch(paths => {
      const touched = new Set([...paths, ...paths.map(collectionOf)]);
      for (const [id, interest] of interests)
        if (touched.has(interest.path ?? interest.query!.collection)) tell(id, interest);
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
          interests.set(message.listen, interest);
          tell(message.listen, interest);
        }
      } catch {
        socket.close(1003);
      }
    });
  });
  return server;
}
