import { type Bytes, fromBase64, toBase64 } from '../escpos/bytes';

/** Far more than any receipt with its pictures. */
const LONGEST_PAYLOAD = 2_000_000;

/** A document for another device. The buffers stay apart, so that it is the same document there. */
export const toPayload = (buffers: readonly Bytes[]) => JSON.stringify({ data: buffers.map(toBase64) });

export function fromPayload(payload: string): Bytes[] {
  const data = payload.length <= LONGEST_PAYLOAD ? JSON.parse(payload)?.data : null;
  if (!Array.isArray(data)) throw new Error('Invalid remote print payload');
  try {
    return data.map(text => {
      if (typeof text !== 'string') throw new TypeError();
      return fromBase64(text);
    });
  } catch {
    throw new Error('Invalid remote print payload');
  }
}
