import type { SerialPort } from '@/platform/usb/contract';
import { type AzulFields, serializeHexResponse } from './azulTags';
import { log } from './log';

const [STX, ETX, ACK] = [0x02, 0x03, 0x06];
/** What is asked: a sale, followed by the tag of its amount. */
const SALE = [0xfc, 0x0d, 0xdc, 0x01, 0x0a, 0xdf, 0xff, 0x20, 0x06];

/** All bytes but the first, which only says that something begins. */
export const calculateLRC = (bytes: readonly number[]) => bytes.slice(1).reduce((sum, byte) => sum ^ byte, 0);

/** Twelve digits, two of them cents, two in each byte. */
export function getAmountBytes(amount: number): number[] {
  const digits = amount.toFixed(2).replace('.', '').padStart(12, '0');
  return digits.match(/../g)!.map(pair => Number.parseInt(pair, 16));
}

export function buildSaleRequest(amount: number): Uint8Array {
  const frame = [STX, ...SALE, ...getAmountBytes(amount), ETX];
  return Uint8Array.from([...frame, calculateLRC(frame)]);
}

/** The fields of a reply once all of it is here. Some terminals leave out the acknowledgement before it. */
function readReply(received: readonly string[]): AzulFields | null {
  if (received.length < 6) return null;
  const bytes = Number.parseInt(received[0], 16) === STX ? [ACK.toString(16), ...received] : received;
  const count = { '81': 1, '82': 2 }[bytes[3]] ?? 0;
  const begin = 4 + count;
  const length = Number.parseInt(count ? bytes.slice(4, begin).join('') : bytes[3], 16);
  // After the fields come the end and its check sum.
  return bytes.length < begin + length + 2 ? null : serializeHexResponse(bytes.slice(begin, begin + length));
}

/** The first whole reply; null when there is none in time, which says nothing of the card. Never fails. */
export const readResponse = (port: SerialPort, timeoutMs: number) =>
  new Promise<AzulFields | null>(resolve => {
    const received: string[] = [];
    const finish = (fields: AzulFields | null) => {
      clearTimeout(timer);
      listener.remove();
      resolve(fields);
    };
    const timer = setTimeout(() => {
      log('AzulManager/readResponse: timeout', { timeoutMs, received: received.length });
      finish(null);
    }, timeoutMs);
    const listener = port.onReceived(chunk => {
      const bytes = chunk.toLowerCase().replace(/\s/g, '').match(/..?/g) ?? [];
      received.push(...bytes.map(byte => byte.padStart(2, '0')));
      if (bytes.length) log('AzulManager/readResponse: data chunk', { count: bytes.length, received: received.length });
      const fields = readReply(received);
      if (fields) finish(fields);
    });
  });
