import { type Bytes, join } from '@/features/printing/escpos/bytes';

const MOST = 8 * 1024 * 1024;
const HEAD = 4;

/** A body with its length before it, in bytes. */
export function toFrame(body: Uint8Array): Bytes {
  const head = new Uint8Array(HEAD);
  new DataView(head.buffer).setUint32(0, body.length);
  return join([head, body]);
}

/** Puts together what the network has cut: one read may hold several frames, or a part of one. */
export class FrameReader {
  private rest: Bytes = new Uint8Array(0);

  /** Throws at what cannot be a frame. */
  take(bytes: Uint8Array): Bytes[] {
    this.rest = join([this.rest, bytes]);
    const bodies: Bytes[] = [];
    while (this.rest.length >= HEAD) {
      const length = new DataView(this.rest.buffer).getUint32(0);
      if (length === 0 || length > MOST) throw new Error(`A frame of ${length} bytes`);
      if (this.rest.length < HEAD + length) break;
      bodies.push(this.rest.slice(HEAD, HEAD + length));
      this.rest = this.rest.slice(HEAD + length);
    }
    return bodies;
  }
}
