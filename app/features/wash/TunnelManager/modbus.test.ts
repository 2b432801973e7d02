/*
 * Checks both directions of the Modbus TCP byte code: a request built into a full frame, and
 * answers that are cut short, whole or refused. Frames are written as hex text, so expected and
 * actual can be compared byte for byte.
 */
import { coilsRequest, frameOf, isComplete, parseResponse, readBits, readWords } from './modbus';

const bytes = (hex: string) => Uint8Array.from(Buffer.from(hex.replaceAll(' ', ''), 'hex'));

test('a command is one frame, its channels packed from the lowest bit', () => {
  const coils = Array.from({ length: 10 }, (_, at) => [0, 2, 9].includes(at));
  // Channels 0 and 2 give 1 + 4 = 05, channel 9 is bit 1 of the second byte, 02. The length 9 is
  // the unit byte plus eight request bytes.
  expect(frameOf(1, coilsRequest(100, coils))).toEqual(bytes('00 01 00 00 00 09 01 0F 00 64 00 0A 02 05 02'));
});

test('an answer is whole when it is as long as it says, and may hold less than was asked', () => {
  // The length field says 4, so the frame ends at 6 + 4 = 10 bytes.
  const answer = bytes('00 07 00 00 00 04 01 01 01 85');
  expect([4, 9, 10].map(size => isComplete(answer.slice(0, size)))).toEqual([false, false, true]);
  // 85 is 1000 0101, read from its lowest bit as 10100001; the two channels beyond that byte come
  // out as 0.
  expect(readBits(parseResponse(answer, 7), 10).map(Number).join('')).toBe('1010000100');
  expect(readWords(parseResponse(bytes('00 07 00 00 00 07 01 03 04 00 02 FF FE'), 7), 16)).toEqual([2, 65_534]);
});

test.each([
  ['00 07 00 00 00 02 01 01', 'Response too short'],
  ['00 08 00 00 00 03 01 01 00', 'Transaction ID mismatch: expected 7, got 8'],
  ['00 07 00 01 00 03 01 01 00', 'Invalid protocol ID: 1'],
  ['00 07 00 00 00 03 02 01 00', 'Unit ID mismatch: expected 1, got 2'],
  ['00 07 00 00 00 03 01 8F 02', 'Modbus exception (2): Illegal Data Address'],
  ['00 07 00 00 00 03 01 8F 07', 'Modbus exception (7): Unknown exception: 7'],
])('%s is no answer: %s', (frame, message) => {
  expect(() => parseResponse(bytes(frame), 7)).toThrow(message);
});
