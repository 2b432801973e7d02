/*
 * Tests the page's side of the sockets and the cloud's side together, over a real server and real
 * TCP peers on this machine. Fetch and WebSocket are dressed up before the tests so that they send
 * what a browser would send from the application's own page. The tests that need other headers
 * build their requests themselves, and the fetch replacement is undone in the one about tokens, so
 * the order of the tests matters there.
 */
import { once } from 'node:events';
import { createServer as createHttpServer } from 'node:http';
import { type AddressInfo, connect, createServer, type Socket as TcpSocket } from 'node:net';
import { WebSocket } from 'ws';
import { bridge } from '@/platform/sockets/bridge';
import type { Socket } from '@/platform/sockets/contract';
import { serve } from '../server';
import { socketsPart } from './socketsPart';

const TOKEN = 'token-of-this-run';
let server: Awaited<ReturnType<typeof serve>>;
let origin: string;
let sockets: ReturnType<typeof bridge>;

beforeAll(async () => {
  server = await serve([socketsPart(TOKEN)], { host: '127.0.0.1', port: 0 });
  origin = `http://127.0.0.1:${server.port}`;
  sockets = bridge(origin);
  // What a browser adds by itself to the requests of a page.
  const send = globalThis.fetch;
  // Whatever headers a call brings are replaced by this one.
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, init) => send(url, { ...init, headers: { 'sec-fetch-site': 'same-origin' } }));
  // The third argument lets the ws client send an Origin header, which a browser would add
  // unasked.
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols, { origin });
    }
  } as any;
});

afterAll(() => server.close());

/**
 * Takes one chunk and stops listening, so it suits short messages that arrive in one piece.
 */
const next = (socket: Socket) =>
  new Promise<string>(resolve => {
    const stop = socket.on('data', bytes => {
      stop();
      resolve(Buffer.from(bytes).toString());
    });
  });
const closing = (socket: Socket) => new Promise<void>(resolve => socket.on('close', resolve));

/**
 * A TCP server on a free port, standing for a device. Closing it stops new connections and leaves
 * open ones alone.
 */
async function peer(onConnection: (tcp: TcpSocket) => void) {
  const listening = createServer(onConnection).listen(0, '127.0.0.1');
  await once(listening, 'listening');
  return { port: (listening.address() as AddressInfo).port, close: () => listening.close() };
}

test('a page talks to a device on the network, and what it wrote before closing still arrives', async () => {
  const received: Buffer[] = [];
  // The promise below replaces this at once, since its executor runs synchronously, so the peer
  // gets the real function.
  let ended = () => {};
  const end = new Promise<void>(resolve => (ended = resolve));
  const printer = await peer(tcp => {
    tcp.write('ready');
    tcp.on('data', bytes => received.push(bytes)).on('end', ended);
  });
  const socket = await sockets.connect('localhost', printer.port);
  socket.setNoDelay(true);
  expect(await next(socket)).toBe('ready');
  // Three million bytes do not fit into one chunk, so order and completeness are tested across
  // many.
  const document = Buffer.alloc(3_000_000, 'receipt ');
  await socket.write(document);
  const last = socket.write(Buffer.from('cut'));
  await last;
  // Closing straight after the last write must not cut it off: the peer still has to see 'cut' and
  // then a regular end.
  socket.destroy();
  await end;
  expect(Buffer.concat(received).equals(Buffer.concat([document, Buffer.from('cut')]))).toBe(true);
  await expect(socket.write(Buffer.from('more'))).rejects.toThrow('closed');
  printer.close();
});

test('a page of another server reaches no devices', async () => {
  const server = createHttpServer((_, response) => response.setHeader('content-type', 'text/html').end('<html>'));
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const elsewhere = bridge(`http://127.0.0.1:${(server.address() as AddressInfo).port}`);
  // The other server answers everything with a web page instead of a token, as a host of static
  // files might.
  expect([await sockets.reachesOthers(), await elsewhere.reachesOthers()]).toEqual([true, false]);
  server.close();
});

test('a page hears of an end and of a refused connection', async () => {
  const display = await peer(tcp => tcp.end('bye'));
  const socket = await sockets.connect('127.0.0.1', display.port);
  // Both listeners are attached before either is awaited; the close could otherwise pass unheard
  // while the text is awaited.
  const [text] = await Promise.all([next(socket), closing(socket)]);
  expect(text).toBe('bye');
  display.close();
  await expect(sockets.connect('127.0.0.1', display.port)).rejects.toThrow('ECONNREFUSED');
});

test('a page listens on loopback, answers callers, and frees the port', async () => {
  const { port, close } = await peer(() => {});
  // The failure to take an occupied port has to reach the page as a rejection. Once the peer has
  // closed, the same number can be used.
  await expect(sockets.listen(port)).rejects.toThrow('EADDRINUSE');
  close();
  const listening = await sockets.listen(port);
  listening.on('connection', socket => {
    socket.on('data', bytes => void socket.write(Buffer.from(`heard ${Buffer.from(bytes)}`)));
  });
  // Both connect before either speaks, so the answers show that their bytes are not mixed up.
  const callers = [connect(port, '127.0.0.1'), connect(port, '127.0.0.1')];
  for (const [at, caller] of callers.entries()) {
    caller.write(`hello ${at}`);
    expect(String((await once(caller, 'data'))[0])).toBe(`heard hello ${at}`);
  }
  await listening.close();
  // The port must refuse newcomers although the two earlier callers are still connected.
  const late = connect(port, '127.0.0.1');
  expect((await once(late, 'error'))[0].code).toBe('ECONNREFUSED');
  for (const caller of callers) caller.destroy();
});

// A public address, a link-local one, a public one in IPv6 notation and the unspecified one: none
// falls into the permitted ranges.
test.each(['8.8.8.8', '169.254.169.254', '::ffff:1.1.1.1', '0.0.0.0'])('%s is out of reach', async host => {
  await expect(sockets.connect(host, 80)).rejects.toThrow('local network');
});

test('only own pages of this machine with the token of the run get a socket', async () => {
  const attempt = (token: string, headers: Record<string, string>) =>
    new Promise(resolve => {
      // The token travels as the second subprotocol, because a browser's WebSocket lets a page set
      // no headers. Port 0 takes any free one.
      const socket = new WebSocket(`${origin.replace('http', 'ws')}/sockets/listen?port=0`, ['tandrel', token], {
        headers,
      });
      socket.on('open', () => resolve('open')).on('error', ({ message }) => resolve(message));
      socket.on('message', () => socket.close());
    });
  const refused = expect.stringContaining('403');
  expect(await attempt(TOKEN, { origin })).toBe('open');
  expect(await attempt('another-run-token', { origin })).toEqual(refused);
  expect(await attempt(TOKEN, { origin: 'https://shop.example' })).toEqual(refused);
  // Here origin and host agree with each other, so it is the host's not being loopback that has to
  // lead to the refusal.
  expect(await attempt(TOKEN, { origin: 'http://shop.example', host: 'shop.example' })).toEqual(refused);
  expect(await attempt(TOKEN, {})).toEqual(refused);

  // The replacement would overwrite the header that the loop varies.
  jest.mocked(fetch).mockRestore();
  for (const site of ['cross-site', 'same-site', 'none']) {
    const response = await fetch(`${origin}/sockets/token`, { headers: { 'sec-fetch-site': site } });
    expect([response.status, await response.text()]).toEqual([403, expect.not.stringContaining(TOKEN)]);
  }
});

test('callers who hang up while they are refused disturb nobody', async () => {
  const { port } = new URL(origin);
  for (let count = 0; count < 20; count++) {
    const caller = connect(Number(port), '127.0.0.1');
    await once(caller, 'connect');
    // Without a subprotocol there is no token, so the upgrade is refused.
    const request = ['GET /sockets/listen HTTP/1.1', 'host: localhost', 'connection: upgrade', 'upgrade: websocket'];
    await new Promise(resolve => caller.write(`${request.join('\r\n')}\r\n\r\n`, resolve));
    // Sends a reset instead of a regular end. It races the server's refusal, hence the twenty
    // rounds.
    caller.resetAndDestroy();
  }
  // Any answer proves that the server has outlived the resets; nothing is served at this path, so
  // it is a 404.
  expect((await fetch(`${origin}/nothing`)).status).toBe(404);
});
