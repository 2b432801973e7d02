import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { sleep } from '@/foundation/requests';
import type { Printer } from '@/models/devices/Printer';
import { sockets } from '@/platform/sockets';
import type { Socket } from '@/platform/sockets/contract';
import { type Bytes, bytes, join } from '../escpos/bytes';
import { PrintFailure } from '../queue/PrintFailure';

const SILENCE_MS = 10_000;
/** For one that tells when it has finished: other tills may have sent it long documents before. */
const PATIENCE_MS = 30_000;
const LAST_WORD_MS = 1_000;

/** Printers serve one till after the other and turn the next away: it comes again. */
const BUSY_WAITS_MS = [1_000, 2_000];
const REFUSAL_MS = 900;

/** How is the paper? Answered at once, also by a printer that waits for a new roll. */
const PAPER_QUESTION = bytes(16, 4, 4);
/** Answered in its turn, so when everything before it has been printed. */
const END_QUESTION = bytes(29, 114, 1);
const isPaperAnswer = (byte: number) => (byte & 0x93) === 0x12;
const isEndAnswer = (byte: number) => (byte & 0x90) === 0;
const PAPER_END = 0x60;

/** Whether a printer tells when it has finished, by a word or by hanging up, as its last document showed. */
const tellsEnd = new Map<string, boolean>();

const connect = (host: string, port: number): Promise<Socket> =>
  new Promise((resolve, reject) => {
    let isLate = false;
    const timer = setTimeout(() => {
      isLate = true;
      reject(new Error('The printer does not answer'));
    }, SILENCE_MS);
    sockets.connect(host, port).then(
      socket => {
        clearTimeout(timer);
        if (isLate) socket.destroy();
        else resolve(socket);
      },
      failure => {
        clearTimeout(timer);
        reject(failure);
      },
    );
  });

async function connectInTurn(host: string, port: number): Promise<Socket> {
  for (const wait of BUSY_WAITS_MS) {
    const start = Date.now();
    try {
      return await connect(host, port);
    } catch (failure) {
      if (Date.now() - start > REFUSAL_MS) throw failure; // nobody is there
      await sleep(wait);
    }
  }
  return connect(host, port);
}

/**
 * Writes the document and waits for its end. `printed`: the printer has said so or has hung up. `taken`: it has spoken,
 * but not of the end. `silent`: not a word.
 */
const send = (socket: Socket, document: Bytes, doesTellEnd: boolean | undefined) =>
  new Promise<'printed' | 'taken' | 'silent'>((resolve, reject) => {
    let isWritten = false;
    let hasSpoken = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const end = (failure: PrintFailure | null) => {
      clearTimeout(timer);
      timer = undefined;
      if (failure) reject(failure);
      else resolve('printed');
    };
    const breakOff = () => end(new PrintFailure('The printer broke off', 'unsure'));
    const fallSilent = () => {
      opsLog(LogAction.PRINTER, 'print_timeout');
      if (isWritten) resolve(hasSpoken ? 'taken' : 'silent');
      else breakOff();
    };
    const listen = () => {
      clearTimeout(timer);
      const hasLeft = isWritten && doesTellEnd === false;
      timer = setTimeout(fallSilent, hasLeft ? LAST_WORD_MS : doesTellEnd ? PATIENCE_MS : SILENCE_MS);
    };
    listen();
    socket.on('data', answer => {
      hasSpoken = true;
      if (timer) listen();
      if (answer.some(isEndAnswer)) end(null);
      else if (answer.some(byte => isPaperAnswer(byte) && (byte & PAPER_END) === PAPER_END))
        end(new PrintFailure('The printer is out of paper', 'held'));
    });
    socket.on('error', failure => {
      opsLog(LogAction.PRINTER, 'print_error', failure.message);
      breakOff();
    });
    socket.on('close', () => {
      opsLog(LogAction.PRINTER, 'print_network_job_complete');
      if (isWritten) end(null);
      else breakOff();
    });
    socket.write(document).then(() => {
      isWritten = true;
      if (timer) listen();
      socket.end();
    }, breakOff);
  });

export async function printNetwork({ reference }: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printnetwork', buffers.length);
  const address = (reference ?? '').trim();
  const [host, digits, more] = address.split(':');
  const port = Number.parseInt(digits, 10);
  if (!port || more !== undefined) return;
  try {
    const socket = await connectInTurn(host, port);
    const document = join([...buffers, PAPER_QUESTION, END_QUESTION]);
    const end = await send(socket, document, tellsEnd.get(address)).finally(() => socket.destroy());
    // One that has always told the end may have been restarted, and have forgotten the rest.
    if (end !== 'printed' && tellsEnd.get(address)) throw new PrintFailure('The printer broke off', 'unsure');
    tellsEnd.set(address, end === 'printed');
    if (end === 'silent')
      await connect(host, port).then(
        there => there.destroy(),
        () => {
          throw new PrintFailure('The printer has gone while it printed', 'unsure');
        },
      );
  } catch (failure) {
    error('printNetwork', failure);
    if (failure instanceof PrintFailure || (await sockets.reachesOthers())) throw failure;
    throw new PrintFailure('This page reaches no printers', 'none', 'browser');
  }
}
