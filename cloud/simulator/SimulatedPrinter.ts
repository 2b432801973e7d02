import { createServer, type Server, type Socket } from 'node:net';
import type { PrintedDocument, PrinterMood, SimulatedPrinterState } from '@/platform/printer/simulated/paper';
import { listenNear } from './listenNear';

const KEPT = 20;
const SLOW_MS = 4_000;
const BUSY_MS = 2_000;
/** DLE EOT 4: "how is your paper?", answered at once, also in the middle of trouble. */
const PAPER_QUESTION = Buffer.from([16, 4, 4]);
const FINE = 0x12;
const NO_PAPER = 0x72;
/** GS r 1: the same, answered when everything before it is on paper. */
const END_QUESTION = Buffer.from([29, 114, 1]);
const PRINTED = 0;
const OFF = 'The printer is switched off';

const cutOut = (bytes: Buffer, question: Buffer) => {
  const at = bytes.indexOf(question);
  return at < 0 ? null : Buffer.concat([bytes.subarray(0, at), bytes.subarray(at + question.length)]);
};
const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/** A receipt printer on the network, with its roll of paper. */
export class SimulatedPrinter {
  private server: Server | null = null;
  private port = 0;
  private mood: PrinterMood = 'ready';
  private documents: PrintedDocument[] = [];
  private waiting: { document: string; end(failure: string | null): void }[] = [];
  private lastId = 0;
  private isPrinting: Promise<unknown> = Promise.resolve();
  private readonly lines = new Set<Socket>();

  constructor(
    readonly name: string,
    readonly size: number,
  ) {}

  /** A port that is taken is replaced by any free one. */
  async listen(port: number): Promise<void> {
    const server = createServer({ allowHalfOpen: true }, socket => this.serve(socket));
    this.port = await listenNear(server, port);
    this.server = server;
  }

  private serve(socket: Socket) {
    let received = Buffer.alloc(0);
    this.lines.add(socket);
    socket.on('close', () => this.lines.delete(socket));
    socket.on('error', () => socket.destroy());
    socket.on('data', bytes => {
      received = Buffer.concat([received, bytes]);
      const rest = cutOut(received, PAPER_QUESTION);
      if (!rest) return;
      received = rest;
      socket.write(Buffer.from([this.mood === 'no-paper' ? NO_PAPER : FINE]));
    });
    socket.on('end', async () => {
      const document = cutOut(received, END_QUESTION);
      const failure = received.length ? await this.take((document ?? received).toString('base64')) : null;
      if (document && !failure && socket.writable) socket.write(Buffer.from([PRINTED]));
      if (this.mood !== 'holds-line') socket.end();
    });
  }

  /** Resolves when the document is on paper, or will never be. */
  private take(document: string) {
    return new Promise<string | null>(end => {
      this.waiting.push({ document, end });
      this.isPrinting = this.isPrinting.then(() => this.printWaiting());
    });
  }

  private async printWaiting() {
    while (this.waiting.length && this.mood !== 'no-paper') {
      if (this.mood === 'slow') await pause(SLOW_MS);
      const next = this.waiting.shift();
      if (!next) return;
      const printed = { id: ++this.lastId, at: new Date().toISOString(), data: next.document };
      // Questions alone move no paper.
      if (next.document) this.documents = [printed, ...this.documents.slice(0, KEPT - 1)];
      next.end(null);
    }
  }

  /** For what comes by cable, radio or from inside the device; it hears at once what is wrong. */
  async print(document: string): Promise<string | null> {
    if (this.mood === 'off') return OFF;
    if (this.mood === 'no-paper') return 'The printer is out of paper';
    return this.take(document);
  }

  async setMood(mood: PrinterMood) {
    const isOff = !this.server;
    this.mood = mood;
    if (mood === 'off') this.switchOff();
    else if (mood === 'busy') {
      this.close();
      setTimeout(() => this.mood === 'busy' && this.setMood('ready'), BUSY_MS).unref();
    } else if (isOff && this.port) await this.listen(this.port);
    this.isPrinting = this.isPrinting.then(() => this.printWaiting());
  }

  /** What it has taken in and not printed is lost. */
  private switchOff() {
    this.close();
    for (const { end } of this.waiting.splice(0)) end(OFF);
    for (const line of this.lines) line.resetAndDestroy();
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
