/*
 * Offers TCP connections and listening ports through the native library, in the shape that the
 * contract asks for. Outgoing and accepted sockets pass through the same wrapper, which turns the
 * library's callbacks into promises and its events into subscriptions that can be ended.
 */
import Tcp from 'react-native-tcp-socket';
import type { Socket, SocketServer, Sockets } from './contract';
import { Listeners } from './Listeners';

type TcpSocket = ReturnType<typeof Tcp.connect>;

const asError = (cause: unknown) => (cause instanceof Error ? cause : new Error(String(cause)));

function listener(source: { on(event: any, run: any): unknown; off(event: any, run: any): unknown }) {
  return (event: string, run: (value?: any) => void) => {
    // The library has to be given the same function for `off` as for `on`, so the wrapped one is
    // kept here for both.
    const heard = event === 'error' ? (cause: unknown) => run(asError(cause)) : run;
    source.on(event, heard);
    return () => void source.off(event, heard);
  };
}

function wrap(tcp: TcpSocket): Socket {
  return {
    write: bytes =>
      new Promise((resolve, reject) => {
        const onClose = () => reject(new Error('The socket is closed'));
        // A connection that closes before the write is confirmed rejects the promise instead of
        // leaving its caller waiting.
        tcp.once('close', onClose);
        tcp.write(bytes, undefined, failure => {
          // Without this, each finished write would leave one more listener on the socket.
          tcp.off('close', onClose);
          if (failure) reject(failure);
          else resolve();
        });
      }),
    setNoDelay: on => void tcp.setNoDelay(on),
    end: () => void tcp.end(),
    destroy: () => void tcp.destroy(),
    on: listener(tcp),
  };
}

export const sockets: Sockets = {
  reachesOthers: async () => true,
  connect: (host, port) =>
    new Promise((resolve, reject) => {
      const tcp = Tcp.connect({ host, port }, () => resolve(wrap(tcp)));
      // Once connected, the promise is settled and this rejection does nothing; later errors reach
      // those who subscribed through the wrapper.
      tcp.on('error', cause => reject(asError(cause)));
    }),
  listen: port =>
    new Promise((resolve, reject) => {
      // A caller can subscribe only after `listen` has resolved. Connections that come earlier
      // wait in here for the first subscriber.
      const connections = new Listeners();
      const server = Tcp.createServer(tcp => connections.tell('connection', wrap(tcp)));
      const on = listener(server);
      server.on('error', cause => reject(asError(cause)));
      server.listen({ port, host: '0.0.0.0', reuseAddress: true }, () =>
        resolve({
          on: (event: string, run: (value: any) => void) => (event === 'connection' ? connections.on : on)(event, run),
          close: async () => void server.close(),
        } satisfies SocketServer),
      );
    }),
};
