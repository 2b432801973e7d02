import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Printer } from '@/models/devices/Printer';
import { sockets } from '@/platform/sockets';
import type { Socket } from '@/platform/sockets/contract';
import { type Bytes, bytes, join } from '../escpos/bytes';
import { PrintFailure } from '../queue/PrintFailure';

const SILENCE_MS = 10_000;
const ANSWER_MS = 1_000;
/** Asks for the state of the paper, in a way that printers answer also while they wait for a new roll. */
const PAPER_QUESTION = bytes(16, 4, 4);
const PAPER_END = 0x60;

/** Whether a printer closes the connection after a document, as its last one showed. Some never do. */
const hangsUp = new Map<string, boolean>();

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

/** Writes the document and waits for the printer to close; answers whether it did. */
const send = (socket: Socket, document: Bytes, silenceMs: number) =>
  new Promise<boolean>((resolve, reject) => {
    let isWritten = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const finish = (hasClosed: boolean) => {
      clearTimeout(timer);
      if (isWritten) resolve(hasClosed);
      else reject(new PrintFailure('The printer broke off', 'unsure'));
    };
    const listen = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        opsLog(LogAction.PRINTER, 'print_timeout');
        finish(false);
        socket.destroy();
      }, silenceMs);
    };
    listen();
    socket.on('data', listen);
    socket.on('error', failure => {
      opsLog(LogAction.PRINTER, 'print_error', failure.message);
      finish(false);
    });
    socket.on('close', () => {
      opsLog(LogAction.PRINTER, 'print_network_job_complete');
      finish(true);
    });
    socket.write(document).then(
      () => {
        isWritten = true;
        listen();
        socket.end();
      },
      () => finish(false),
    );
  });

/** A printer that took the document without a word may be one of few words, or out of paper, or gone. */
async function askForPaper(host: string, port: number) {
  let socket: Socket;
  try {
    socket = await connect(host, port);
  } catch {
    throw new PrintFailure('The printer has gone while it printed', 'unsure');
  }
  try {
    const answer = await new Promise<number>(resolve => {
      setTimeout(resolve, ANSWER_MS, 0);
      socket.on('data', ([state]) => resolve(state));
      socket.on('close', () => resolve(0));
      socket.write(PAPER_QUESTION).catch(() => resolve(0));
    });
    if ((answer & PAPER_END) === PAPER_END) throw new PrintFailure('The printer is out of paper', 'held');
  } finally {
    socket.destroy();
  }
}

export async function printNetwork({ reference }: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printnetwork', buffers.length);
  const address = (reference ?? '').trim();
  const [host, port, more] = address.split(':');
  if (!port || more !== undefined) return;
  try {
    const socket = await connect(host, Number.parseInt(port, 10));
    const didHangUp = hangsUp.get(address);
    const hasHungUp = await send(socket, join(buffers), didHangUp === false ? ANSWER_MS : SILENCE_MS);
    hangsUp.set(address, hasHungUp);
    if (hasHungUp) return;
    await askForPaper(host, Number.parseInt(port, 10));
    // One that always did may have been restarted, and have forgotten the rest.
    if (didHangUp) throw new PrintFailure('The printer broke off', 'unsure');
  } catch (failure) {
    error('printNetwork', failure);
    throw failure;
  }
}
