/*
 * Checks both directions of the talk with an Azul terminal without a device: the frame that asks
 * for a sale, byte by byte, and the fields read from replies. The replies are built from tag,
 * length and value, cut into pieces and handed to a fake port, so that they take the same path
 * through readResponse and the tag table as real ones. Some are then turned into the answer that
 * the payment code sees.
 */
import type { SerialPort } from '@/platform/usb/contract';
import { toTerminalTransactionAzulResponse } from './AzulManager';
import { buildSaleRequest, readResponse } from './azulFrames';

const hexOf = (bytes: Iterable<number>) =>
  Array.from(bytes, byte => byte.toString(16).padStart(2, '0'))
    .join(' ')
    .toUpperCase();

// The last byte is the check sum. Over zero the fixed bytes and the end give 23; for 12.34 the
// bytes 12 and 34 are folded in as well, and 23 becomes 05.
test.each([
  [12.34, '00 00 00 00 12 34 03 05'],
  [0, '00 00 00 00 00 00 03 23'],
  [1500, '00 00 00 15 00 00 03 36'],
  // As the number is held, which lies a trace below the half.
  [2.675, '00 00 00 00 02 67 03 46'],
])('a sale over %p is asked for in one frame', (amount, end) => {
  expect(hexOf(buildSaleRequest(amount))).toBe(`02 FC 0D DC 01 0A DF FF 20 06 ${end}`);
});

/**
 * The length counts bytes, not hex digits: field('8a', '3030') gives 8a023030.
 */
const field = (tag: string, value: string) => tag + (value.length / 2).toString(16).padStart(2, '0') + value;
const text = (value: string) => Buffer.from(value).toString('hex');
/**
 * 9 bytes of amount, 4 of result and 10 of card number: 23 in all, which size writes as 17.
 */
const approved = [field('9f02', '000000001234'), field('8a', text('00')), field('5a', '4761730000000119')].join('');

/** What comes of a reply that the line brings in such pieces. */
async function read(reply: string, piece = 10) {
  // Does nothing before readResponse listens and again after it has stopped, so pieces that come
  // after the end are dropped.
  let hear: (chunk: string) => void = () => {};
  const onReceived: SerialPort['onReceived'] = run => {
    hear = run;
    return { remove: () => void (hear = () => {}) };
  };
  const port: SerialPort = { send: async () => {}, close: async () => {}, onReceived };
  // It listens before it returns, so the pieces can follow at once. A reply that stays incomplete
  // becomes null after these 50 ms.
  const answer = readResponse(port, 50);
  for (const chunk of reply.match(new RegExp(`.{1,${piece}}`, 'g')) ?? []) hear(chunk);
  return answer;
}
const size = (value: string) => (value.length / 2).toString(16).padStart(2, '0');

test.each([
  ['with its acknowledgement', `0602FC${size(approved)}${approved}0300`],
  ['without it', `02fc${size(approved)}${approved}0300`],
  ['of the longer form', `0602fc81${size(approved)}${approved}0300`],
  ['of the longest form', `0602fc8200${size(approved)}${approved}0300`],
])('a reply %s is read from however many pieces, and no card number leaves it', async (_, reply) => {
  // Two hex digits are one byte, ten are five bytes, and 1000 bring the whole reply at once. An
  // even number keeps each byte in one piece.
  for (const piece of [2, 10, 1000]) {
    const fields = await read(reply, piece);
    expect(fields).toEqual({ Amount: '000000001234', HostResponse: '00', MaskedPan: '************0119' });
    expect(toTerminalTransactionAzulResponse(fields!)).toMatchObject({ resultCode: '00', approvedAmount: 12.34 });
  }
});

test('a reply that breaks off, or has no result, says nothing of the card', async () => {
  // The length promises 23 bytes and only 10 come, so the reply is never whole and the time runs
  // out.
  expect(await read(`0602fc${size(approved)}${approved.slice(0, 20)}`)).toBeNull();
  const amount = field('9f02', '000000001234');
  // This reply is whole and gives fields, but without HostResponse they become no answer.
  expect(toTerminalTransactionAzulResponse((await read(`0602fc${size(amount)}${amount}0300`))!)).toBeNull();
});

test('whoever pays in her own currency is charged the amount of the shop', async () => {
  // With the indicator 1, the 99.00 under 9f02 is in the customer's currency and the 12.34 under
  // dfff21 in the shop's; the two change places.
  const fields = field('9f02', '000000009900') + field('dfff21', '000000001234') + field('dfff22', text('1'));
  expect(await read(`0602fc${size(fields)}${fields}0300`)).toMatchObject({
    Amount: '000000001234',
    DCCOriginalAmount: '000000009900',
  });
});
