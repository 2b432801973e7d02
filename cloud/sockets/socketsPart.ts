/*
 * Bridges WebSockets of a page to TCP sockets. The page first fetches the run's token and presents
 * it with each upgrade; the path then chooses between connecting to a device, listening on a port
 * and accepting a caller. A listening line carries only events: each caller is announced by an id,
 * and the page opens a further line with that id to take it over. On joined lines, binary messages
 * are the bytes themselves and text messages are events or commands.
 */
import { randomUUID, timingSafeEqual } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { connect, createServer, type Socket } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import { Refusal } from '../http';
import { type CloudPart, isLoopback } from '../server';
import { privateAddress } from './addresses';

const PREFIX = '/sockets/';
const PROTOCOL = 'tandrel';
const CLAIM_MS = 5000;

const tell = (line: WebSocket, event: string, more: object = {}) => line.send(JSON.stringify({ event, ...more }));

function fail(line: WebSocket, cause: unknown) {
  tell(line, 'error', { message: cause instanceof Error ? cause.message : String(cause) });
  line.close();
}

/** Carries bytes both ways until one side ends. */
function join(line: WebSocket, tcp: Socket) {
  const begin = () => {
    tell(line, 'ready');
    // Accepted sockets were created paused and would otherwise never deliver what the caller has
    // sent.
    tcp.resume();
  };
  tcp.on('data', bytes => {
    tcp.pause(); // until the page has taken them, so that a fast sender fills no memory
    line.send(bytes, () => tcp.resume());
  });
  tcp.on('error', cause => fail(line, cause));
  tcp.on('close', () => line.close());
  line.on('close', () => tcp.destroySoon()); // what the page wrote last still leaves
  line.on('message', (data: Buffer, isBinary) => {
    // One 'written' answers each binary message, which lets the page await its writes. A failure
    // is left to the error listener.
    if (isBinary) tcp.write(data, failure => failure || tell(line, 'written'));
    else if (String(data) === 'end') tcp.end();
    else tcp.setNoDelay(String(data) === 'no-delay');
  });
  // An accepted socket is connected already, and its 'connect' event would never come.
  if (tcp.connecting) tcp.on('connect', begin);
  else begin();
}

/** TCP for the application's own pages in a browser on this machine; `runToken` is made anew for each run. */
export function socketsPart(runToken: string): CloudPart {
  // Names the fixed protocol in the reply, so the token offered beside it is not repeated.
  const lines = new WebSocketServer({ noServer: true, handleProtocols: () => PROTOCOL });
  /** Accepted connections that the page has not taken over yet. */
  const waiting = new Map<string, Socket>();

  // Looking up also removes, so a connection goes either to the first page that asks or to the
  // timer, never to both.
  function take(id: string) {
    const tcp = waiting.get(id);
    waiting.delete(id);
    return tcp;
  }

  const routes: Record<string, (line: WebSocket, query: URLSearchParams) => unknown> = {
    async connect(line, query) {
      const host = await privateAddress(query.get('host') ?? '');
      // The page may have left during the lookup; its close event would then be over, and nothing
      // would end the new TCP socket.
      if (line.readyState === line.OPEN) join(line, connect({ host, port: Number(query.get('port')) }));
    },

    listen(line, query) {
      const server = createServer({ pauseOnConnect: true }, tcp => {
        const id = randomUUID();
        waiting.set(id, tcp);
        // A caller may reset the connection while it waits, and an error without a listener would
        // bring down the process.
        tcp.on('error', () => {});
        // Does nothing if the connection was claimed within the five seconds, as its id has left
        // the map by then.
        setTimeout(() => take(id)?.destroy(), CLAIM_MS).unref();
        tell(line, 'connection', { id });
      });
      server.on('error', cause => fail(line, cause));
      server.listen(Number(query.get('port')), '127.0.0.1', () => tell(line, 'ready'));
      // Ends the listening only; callers already taken over live on with their own lines.
      line.on('close', () => server.close());
    },

    accept(line, query) {
      const tcp = take(query.get('id') ?? '');
      if (tcp) join(line, tcp);
      else fail(line, 'The connection has gone');
    },
  };

  function isAllowed({ headers }: IncomingMessage) {
    const [protocol, token = ''] = (headers['sec-websocket-protocol'] ?? '').split(/, */);
    const [given, own] = [Buffer.from(token), Buffer.from(runToken)];
    // The comparison throws on unequal lengths, so these are checked before it.
    return (
      isLoopback(headers.host) && protocol === PROTOCOL && given.length === own.length && timingSafeEqual(given, own)
    );
  }

  return {
    prefix: PREFIX,
    isLocal: true,
    /** Other sites can neither send this request as their own nor read its answer. */
    answer({ path, headers }) {
      if (path !== `${PREFIX}token` || headers['sec-fetch-site'] !== 'same-origin' || !isLoopback(headers.host))
        throw new Refusal(403, 'request/foreign', 'Sockets are for the own pages of this machine');
      return { body: { token: runToken } };
    },
    upgrade(request, socket, head) {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://cloud');
      const name = pathname.slice(PREFIX.length);
      // Own properties only, so that a name like 'constructor' does not pass for a route.
      if (!isAllowed(request) || !Object.hasOwn(routes, name)) return void socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
      lines.handleUpgrade(request, socket, head, async line => {
        line.on('error', () => line.terminate());
        try {
          // Awaited so that a rejected lookup and an immediate throw, as for an impossible port,
          // both reach the page as an error event.
          await routes[name](line, searchParams);
        } catch (cause) {
          fail(line, cause);
        }
      });
    },
    close() {
      // Does not wait for the pages to agree. The close events that follow end the TCP sockets and
      // listeners behind the lines.
      for (const line of lines.clients) line.terminate();
    },
  };
}
