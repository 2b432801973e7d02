import { sleep } from '@/foundation/requests';
import { sockets } from '@/platform/sockets';
import type { SocketServer } from '@/platform/sockets/contract';
import { log } from '../log';
import { type Message, SealedLine } from './SealedLine';

interface Endpoint {
  displayId: number;
  key: string;
  port: number;
}

const CONNECT_MS = 5_000;
/** After a restart the system may hold the port a little longer. */
const PORT_FREE_MS = 400;
const PULSE_MS = 10_000;
/** Nothing was heard for so long: the other device has gone without a word. */
const SILENT_MS = 3 * PULSE_MS;
const FIRST_AGAIN_MS = 1_000;
const AGAIN_MS = 5_000;

/** The way over the network of the shop between a till and the display before its customers. It knows nothing of orders. */
export class CustomerDisplayLocalTransport {
  private server: SocketServer | null = null;
  /** Of a till the one to its display; of a display those of all its tills. */
  private readonly lines = new Set<SealedLine>();
  /** The till has come there, and not seen yet who it is. */
  private opening: SealedLine | null = null;
  /** Where the till goes; none on a display. */
  private target: (Endpoint & { host: string }) | null = null;
  private failures = 0;
  private again: ReturnType<typeof setTimeout> | null = null;
  private pulse: ReturnType<typeof setInterval> | null = null;
  /** Counts what was begun: an attempt that was overtaken leaves nothing behind. */
  private turn = 0;
  onMessage: (message: Message) => void = () => {};
  /** Hears of each change of the connection, and of attempts that fail: the address may be an old one. */
  onChange: (isConnected: boolean) => void = () => {};

  isConnected = () => this.lines.size > 0;
  isServerListening = () => this.server !== null;

  /** Fails with the reason for which nobody can listen there. */
  async startServer({ displayId, key, port }: Endpoint) {
    await this.stop();
    const turn = ++this.turn;
    const server = await sockets.listen(port).catch(async failure => {
      if (!String(failure).includes('EADDRINUSE')) throw failure;
      await sleep(PORT_FREE_MS);
      return sockets.listen(port);
    });
    if (turn !== this.turn) return void server.close();
    this.server = server;
    log('cdtransport_server_listening', { displayId, port });
    server.on('connection', socket => {
      new SealedLine(socket, { role: 'cd', displayId, key }, this.ends);
    });
    server.on('error', failure => log('cdtransport_server_error', failure.message));
  }

  /** Keeps the till connected to the display at this address, until it is told another one. */
  connectClient(target: Endpoint & { host: string }) {
    if (this.target && JSON.stringify(target) === JSON.stringify(this.target)) return;
    void this.stop();
    this.target = target;
    void this.connect();
  }

  private async connect() {
    const { target } = this;
    if (!target) return;
    const turn = ++this.turn;
    const { host, port, displayId, key } = target;
    const late = setTimeout(() => this.lose(turn), CONNECT_MS);
    try {
      const socket = await sockets.connect(host, port);
      if (turn !== this.turn) return socket.destroy();
      const line = new SealedLine(
        socket,
        { role: 'pos', displayId, key },
        {
          ...this.ends,
          proven: proven => {
            clearTimeout(late);
            this.ends.proven(proven);
          },
          closed: () => this.lose(turn),
        },
      );
      this.opening = line;
    } catch {
      clearTimeout(late);
      this.lose(turn);
    }
  }

  /** The till comes back by itself. */
  private lose(turn: number) {
    if (turn !== this.turn) return;
    this.turn++;
    this.opening?.close();
    this.opening = null;
    this.drop();
    this.onChange(false);
    const wait = this.failures++ ? AGAIN_MS : FIRST_AGAIN_MS;
    if (this.target) this.again = setTimeout(() => this.connect(), wait);
  }

  private readonly ends = {
    /** Only who has the key is heard. */
    proven: (line: SealedLine) => {
      this.lines.add(line);
      this.failures = 0;
      if (this.pulse) clearInterval(this.pulse);
      this.pulse = setInterval(this.beat, PULSE_MS);
      log('cdtransport_hello_accepted');
      this.onChange(true);
    },
    message: (message: Message, line: SealedLine) => {
      if (this.lines.has(line)) this.onMessage(message);
    },
    closed: (line: SealedLine) => {
      if (!this.lines.delete(line) || this.isConnected()) return;
      this.drop();
      this.onChange(false);
    },
  };

  private beat = () => {
    for (const line of [...this.lines])
      if (Date.now() - line.heardAt > SILENT_MS) line.close();
      else void line.ping().catch(() => {});
  };

  private drop() {
    const lines = [...this.lines];
    this.lines.clear();
    if (this.pulse) clearInterval(this.pulse);
    this.pulse = null;
    for (const line of lines) line.close();
  }

  async send(message: Message) {
    if (!this.isConnected()) throw new Error('CDTransport not connected');
    await Promise.all([...this.lines].map(line => line.send(message)));
  }

  async stop() {
    this.turn++;
    if (this.again) clearTimeout(this.again);
    this.again = null;
    this.target = null;
    this.opening?.close();
    this.opening = null;
    this.drop();
    const { server } = this;
    this.server = null;
    await server?.close();
  }
}
