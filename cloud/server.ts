import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { type Answer, type Exchange, originOf, Refusal, readExchange, send, sendFailure } from './http';

/** A share of the local cloud: the REST API, the hosted backend, sockets for the browser, the web files. */
export interface CloudPart {
  /** The path prefix it answers for; the longest one that fits wins. */
  prefix: string;
  /** Programs on this machine alone get an answer: it could tell secrets, or move devices. */
  isLocal?: true;
  answer(exchange: Exchange): Answer | Promise<Answer>;
  /** Takes over a web socket opened below the prefix. */
  upgrade?(request: IncomingMessage, socket: Duplex, head: Buffer): void;
  close?(): void;
}

/** Longer than any client keeps an idle connection: whoever asks must not find it just closed. */
const IDLE_CONNECTION_MS = 10 * 60 * 1000;

const LOOPBACK = /^(localhost|[a-z0-9-]+\.localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i;

/** Whether a `Host` header names this machine. */
export const isLoopback = (host = '') => LOOPBACK.test(host);

/**
 * A foreign host name that points at loopback, or another site's page, must not reach the cloud.
 * Builds for devices send no origin and call the address in `HOST`.
 */
function isTrusted({ host = '', origin }: { host?: string; origin?: string }, ownHost: string) {
  const hosts = (name: string) => isLoopback(name) || name.replace(/:\d+$/, '') === ownHost;
  return hosts(host) && (!origin || (URL.canParse(origin) && new URL(origin).host === host));
}

export async function serve(parts: CloudPart[], { host, port }: { host: string; port: number }) {
  const byLength = [...parts].sort((a, b) => b.prefix.length - a.prefix.length);
  const partFor = (url = '/') => byLength.find(part => url.startsWith(part.prefix));

  const server = createServer(async (request, response) => {
    try {
      if (!isTrusted(request.headers, host)) throw new Refusal(403, 'request/foreign', 'Unknown host or origin');
      const part = partFor(request.url);
      if (!part) throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      if (part.isLocal && !originOf(request).isFromHere)
        throw new Refusal(403, 'request/foreign', 'This is for the machine alone on which the cloud runs');
      send(response, await part.answer(await readExchange(request)));
    } catch (failure) {
      sendFailure(response, failure);
    }
  });
  server.keepAliveTimeout = IDLE_CONNECTION_MS;
  server.on('upgrade', (request, socket, head) => {
    // Whoever is refused may be gone before the refusal is written.
    socket.on('error', () => socket.destroy());
    const part = partFor(request.url);
    const isNear = !part?.isLocal || originOf(request).isFromHere;
    if (part?.upgrade && isNear && request.headers.origin && isTrusted(request.headers, host))
      part.upgrade(request, socket, head);
    else socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  return {
    port: (server.address() as AddressInfo).port,
    close: () => {
      for (const part of parts) part.close?.();
      server.closeAllConnections();
      return new Promise<void>(resolve => server.close(() => resolve()));
    },
  };
}
