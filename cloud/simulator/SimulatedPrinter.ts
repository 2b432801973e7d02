import { once } from 'node:events';
import { type AddressInfo, createServer, type Server, type Socket } from 'node:net';
import type { PrintedDocument, PrinterMood, SimulatedPrinterState } from '@/platform/printer/simulated/paper';

const KEPT = 20;
const SLOW_MS = 4_000;
/** DLE EOT n: "how are you?", answered at once, also in the middle of trouble. */
const QUESTION = [16, 4];
const FINE = 0x12;
const NO_PAPER = 0x72;

const isQuestion = (bytes: Buffer) => bytes.length === 3 && QUESTION.every((byte, at) => bytes[at] === byte);
const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/** A receipt printer on the network, with its roll of paper. */
export class SimulatedPrinter {
  private server: Server | null = null;
  private port = 0;
  private mood: PrinterMood = 'ready';
  private documents: PrintedDocument[] = [];
  private waiting: { document: string; done: () => void }[] = [];
  private lastId = 0;
  private isPrinting: Promise<unknown> = Promise.resolve();

  constructor(
    readonly name: string,
    readonly size: number,
  ) {}

  /** A port that is taken is replaced by any free one. */
  async listen(port: number): Promise<void> {
    const server = createServer({ allowHalfOpen: true }, socket => this.serve(socket));
    try {
      server.listen(port, '127.0.0.1');
      await once(server, 'listening');
    } catch (failure) {
      if (!port) throw failure;
      return this.listen(0);
    }
    this.port = (server.address() as AddressInfo).port;
    this.server = server;
  }

  private serve(socket: Socket) {
    const received: Buffer[] = [];
    socket.on('error', () => socket.destroy());
    socket.on('data', bytes => {
      if (isQuestion(bytes)) socket.write(Buffer.from([this.mood === 'no-paper' ? NO_PAPER : FINE]));
      else received.push(bytes);
    });
    socket.on('end', async () => {
      if (received.length) await this.take(Buffer.concat(received).toString('base64'));
      if (this.mood !== 'holds-line') socket.end();
    });
  }

  /** Resolves when the document is on paper. */
  private take(document: string) {
    return new Promise<void>(done => {
      this.waiting.push({ document, done });
      this.isPrinting = this.isPrinting.then(() => this.printWaiting());
    });
  }

  private async printWaiting() {
    while (this.waiting.length && this.mood !== 'no-paper') {
      if (this.mood === 'slow') await pause(SLOW_MS);
      const next = this.waiting.shift();
      if (!next) return;
      this.documents = [
        { id: ++this.lastId, at: new Date().toISOString(), data: next.document },
        ...this.documents.slice(0, KEPT - 1),
      ];
      next.done();
    }
  }

  /** For what comes by cable, radio or from inside the device; it hears at once what is wrong. */
  async print(document: string): Promise<string | null> {
    if (this.mood === 'off') return 'The printer is switched off';
    if (this.mood === 'no-paper') return 'The printer is out of paper';
    await this.take(document);
    return null;
  }

  async setMood(mood: PrinterMood) {
    const isOff = this.mood === 'off';
    this.mood = mood;
    if (mood === 'off') this.close();
    else if (isOff && this.port) await this.listen(this.port);
    this.isPrinting = this.isPrinting.then(() => this.printWaiting());
  }

  clear() {
    this.documents = [];
  }

  state(): SimulatedPrinterState {
    const { name, reference, size, mood, documents } = this;
    return { name, reference, size, mood, documents, waiting: this.waiting.length };
  }

  /** Where it is reached; the one inside a device has no address. */
  get reference() {
    return this.port ? `127.0.0.1:${this.port}` : null;
  }

  close() {
    this.server?.close();
    this.server = null;
  }
}
