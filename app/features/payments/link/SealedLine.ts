import { gcm } from '@noble/ciphers/aes.js';
import { fromBase64, fromUtf8, join, toUtf8 } from '@/features/printing/escpos/bytes';
import { newUuid } from '@/foundation/uuid';
import type { Socket } from '@/platform/sockets/contract';
import { FrameReader, toFrame } from './frames';

/** The display listens, and the till ("pos") comes to it. */
export type Role = 'cd' | 'pos';

export interface Message {
  type: string;
  [field: string]: unknown;
}

interface Ends {
  /** The other end has shown that it has the key. */
  proven(line: SealedLine): void;
  message(message: Message, line: SealedLine): void;
  closed(line: SealedLine): void;
}

interface Pass {
  role: Role;
  displayId: number;
  /** From the display's record, in base 64: only the business has it. */
  key: string;
}

const NONCE = 12;
const otherOf = (role: Role): Role => (role === 'cd' ? 'pos' : 'cd');

/**
 * One connection between a till and its display. Both greet in clear, each with a word of its own for this connection.
 * Everything after that is sealed with the key, the two words and its number: whoever has no key reads nothing, and what
 * is repeated, left out or brought from another connection opens nothing and ends this one.
 */
export class SealedLine {
  private readonly reader = new FrameReader();
  private readonly words: { [R in Role]?: string };
  private readonly counts = { cd: 0, pos: 0 };
  private readonly key: Uint8Array;
  private last: Promise<unknown> = Promise.resolve();
  isProven = false;
  heardAt = Date.now();

  constructor(
    private readonly socket: Socket,
    private readonly pass: Pass,
    private readonly ends: Ends,
  ) {
    this.key = fromBase64(pass.key);
    this.words = { [pass.role]: newUuid() };
    socket.setNoDelay(true);
    socket.on('data', this.take);
    socket.on('error', () => {}); // it closes next
    socket.on('close', () => ends.closed(this));
    if (pass.role === 'pos') this.greet();
  }

  private greet() {
    const { role, displayId } = this.pass;
    this.write(toUtf8(JSON.stringify({ type: 'hello', role, displayId, word: this.words[role] }))).catch(() => {});
  }

  /** Frames leave in the order of the calls. */
  private write(body: Uint8Array): Promise<void> {
    const write = this.last.then(() => this.socket.write(toFrame(body)));
    this.last = write.catch(() => {});
    return write;
  }

  private cipher(from: Role, nonce: Uint8Array) {
    const place = `${this.words.pos} ${this.words.cd} ${from} ${this.counts[from]++}`;
    return gcm(this.key, nonce, toUtf8(place));
  }

  /** Resolves when it has been handed to the network. */
  send(message: Message): Promise<void> {
    const nonce = crypto.getRandomValues(new Uint8Array(NONCE));
    const sealed = this.cipher(this.pass.role, nonce).encrypt(toUtf8(JSON.stringify(message)));
    return this.write(join([nonce, sealed]));
  }

  private take = (bytes: Uint8Array) => {
    try {
      for (const body of this.reader.take(bytes)) this.open(body);
    } catch {
      // A stranger, or somebody who plays with the line.
      this.close();
    }
  };

  private open(body: Uint8Array) {
    const other = otherOf(this.pass.role);
    if (!this.words[other]) return this.takeGreeting(JSON.parse(fromUtf8(body)), other);
    const cipher = this.cipher(other, body.slice(0, NONCE));
    const message: Message = JSON.parse(fromUtf8(cipher.decrypt(body.slice(NONCE))));
    this.heardAt = Date.now();
    if (!this.isProven) {
      this.isProven = true;
      this.ends.proven(this);
    }
    if (message.type === 'ping') void this.send({ type: 'pong', t: message.t }).catch(() => {});
    else if (message.type !== 'pong') this.ends.message(message, this);
  }

  private takeGreeting({ type, role, displayId, word }: Message, other: Role) {
    if (type !== 'hello' || role !== other || String(displayId) !== String(this.pass.displayId) || !word)
      throw new Error('This is not the device that was expected');
    this.words[other] = String(word);
    if (this.pass.role === 'cd') this.greet();
    else void this.ping().catch(() => {});
  }

  /** The answer shows that the other end is still there, and who it is. */
  ping = () => this.send({ type: 'ping', t: Date.now() });

  close() {
    this.socket.destroy();
  }
}
