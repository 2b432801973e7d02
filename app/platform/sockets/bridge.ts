import type { Socket, SocketServer, Sockets } from './contract';
import { Listeners } from './Listeners';

/** What the local cloud tells about a socket; the bytes themselves travel as binary frames. */
interface Notice {
  event: 'ready' | 'written' | 'connection' | 'error';
  id?: string;
  message?: string;
}

/** One web socket of the local cloud stands for one TCP socket or one listening port. */
class Line extends Listeners {
  #socket: WebSocket;

  private constructor(socket: WebSocket) {
    super();
    this.#socket = socket;
    socket.binaryType = 'arraybuffer';
    socket.onclose = () => this.tell('close');
    socket.onmessage = ({ data }) => {
      if (typeof data !== 'string') return this.tell('data', new Uint8Array(data));
      const { event, id, message }: Notice = JSON.parse(data);
      this.tell(event, event === 'error' ? new Error(message) : id);
    };
  }

  /** Resolves when the other end is connected, or the port is open. */
  static async open(origin: string, path: string): Promise<Line> {
    const { token } = await (await fetch(`${origin}/sockets/token`)).json();
    const line = new Line(new WebSocket(`${origin.replace(/^http/, 'ws')}/sockets/${path}`, ['tandrel', token]));
    const stops: (() => void)[] = [];
    await new Promise<void>((resolve, reject) => {
      stops.push(line.on('ready', resolve));
      stops.push(line.on('error', reject));
      stops.push(line.on('close', () => reject(new Error('The local cloud refused the socket'))));
    });
    for (const stop of stops) stop();
    return line;
  }

  send(data: Uint8Array<ArrayBuffer> | string) {
    this.#socket.send(data);
  }

  close() {
    this.#socket.close();
  }
}

function overLine(line: Line): Socket {
  let isOpen = true;
  const writes: { resolve(): void; reject(error: Error): void }[] = [];
  const closed = () => new Error('The socket is closed');
  line.on('written', () => writes.shift()?.resolve());
  line.on('close', () => {
    isOpen = false;
    for (const { reject } of writes.splice(0)) reject(closed());
  });
  return {
    write: bytes =>
      new Promise((resolve, reject) => {
        if (!isOpen) return reject(closed());
        writes.push({ resolve, reject });
        line.send(new Uint8Array(bytes));
      }),
    setNoDelay: on => line.send(on ? 'no-delay' : 'delay'),
    end: () => line.send('end'),
    destroy: () => {
      isOpen = false;
      line.close();
    },
    on: line.on,
  };
}

/** Browsers have no TCP sockets, so the local cloud opens them for its own pages. */
export const bridge = (origin: string): Sockets => ({
  /** Another server has a page of its own at that address, or none. One that is gone may be the local cloud. */
  reachesOthers: () =>
    fetch(`${origin}/sockets/token`).then(
      ({ headers }) => !!headers.get('content-type')?.includes('json'),
      () => true,
    ),
  async connect(host, port) {
    return overLine(await Line.open(origin, `connect?${new URLSearchParams({ host, port: String(port) })}`));
  },
  async listen(port): Promise<SocketServer> {
    const line = await Line.open(origin, `listen?port=${port}`);
    const connections = new Listeners();
    line.on('connection', id =>
      Line.open(origin, `accept?id=${id}`).then(
        accepted => connections.tell('connection', overLine(accepted)),
        () => {}, // the caller has hung up
      ),
    );
    return {
      on: (event: string, run: (value: any) => void) => (event === 'connection' ? connections : line).on(event, run),
      close: () =>
        new Promise(resolve => {
          line.on('close', resolve);
          line.close();
        }),
    };
  },
});
