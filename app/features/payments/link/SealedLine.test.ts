/** @jest-environment node */
import { toBase64, toUtf8 } from '@/features/printing/escpos/bytes';
import type { Socket } from '@/platform/sockets/contract';
import { Listeners } from '@/platform/sockets/Listeners';
import { FrameReader, toFrame } from './frames';
import { type Message, type Role, SealedLine } from './SealedLine';

const KEY = toBase64(new Uint8Array(32).fill(7));
/**
 * Greetings, ping and pong pass through chains of promises, so a timer lets them run out before
 * anything is asserted.
 */
const tick = () => new Promise(resolve => setTimeout(resolve, 5));

/** Two ends of a wire that somebody listens to. */
function wire() {
  const ends = { cd: new Listeners(), pos: new Listeners() };
  const heard: { from: Role; bytes: Uint8Array }[] = [];
  const end = (role: Role): Socket => {
    const other = ends[role === 'cd' ? 'pos' : 'cd'];
    // Either end's destroy tells both of them, so a line that closes itself hears of it too.
    const destroy = () => {
      ends.cd.tell('close');
      ends.pos.tell('close');
    };
    const write = async (bytes: Uint8Array) => {
      heard.push({ from: role, bytes });
      // As the network cuts it.
      for (const part of [bytes.slice(0, 3), bytes.slice(3)]) other.tell('data', part);
    };
    return { write, setNoDelay: () => {}, end: destroy, destroy, on: ends[role].on };
  };
  return { ends, heard, cd: end('cd'), pos: end('pos') };
}

function open(socket: Socket, role: Role, { key = KEY, displayId = 7 } = {}) {
  const told: Message[] = [];
  const state = { told, isProven: false, isClosed: false };
  const line = new SealedLine(
    socket,
    { role, displayId, key },
    {
      proven: () => void (state.isProven = true),
      message: message => void told.push(message),
      closed: () => void (state.isClosed = true),
    },
  );
  // The callbacks change this very object; a spread copy would keep both flags at false.
  return Object.assign(state, { line });
}

test('a till and its display understand each other, and nobody who listens does', async () => {
  const { cd, pos, heard } = wire();
  const [display, till] = [open(cd, 'cd'), open(pos, 'pos')];
  // A message is sealed with both words at the moment of the call, so nothing may be sent before
  // the greetings have crossed.
  await tick();
  await till.line.send({ type: 'remote_request', request: { note: 'Ñandú 🥐' } });
  await display.line.send({ type: 'remote_request_status', status: 'completed' });
  await tick();
  expect([display.isProven, till.isProven]).toEqual([true, true]);
  expect(display.told).toEqual([{ type: 'remote_request', request: { note: 'Ñandú 🥐' } }]);
  expect(till.told).toEqual([{ type: 'remote_request_status', status: 'completed' }]);
  // Latin1 gives one character for each byte, so any text sent in clear would show.
  const text = heard.map(({ bytes }) => Buffer.from(bytes).toString('latin1')).join('');
  expect(text).not.toMatch(/remote_request|completed/);
});

// The first greets well, and its sealed ping does not open; the second already fails at the
// greeting, with 8 against 7.
test.each([
  ['without the key', { key: toBase64(new Uint8Array(32)) }],
  ['that looks for another display', { displayId: 8 }],
])('a stranger %s is not heard', async (_, pass) => {
  const { cd, pos } = wire();
  const [display, stranger] = [open(cd, 'cd'), open(pos, 'pos', pass)];
  await tick();
  await stranger.line.send({ type: 'remote_request', request: {} }).catch(() => {});
  await tick();
  expect([display.told, display.isProven, display.isClosed]).toEqual([[], false, true]);
});

test('what was said once is not done again when somebody repeats it, on this line or another', async () => {
  const first = wire();
  const [display, till] = [open(first.cd, 'cd'), open(first.pos, 'pos')];
  await tick();
  await till.line.send({ type: 'remote_request', request: { id: 'refund' } });
  await tick();
  const spoken = first.heard.filter(({ from }) => from === 'pos').map(({ bytes }) => bytes);
  // The display opened the ping as number 0 and the request as number 1; it tries the repeat as
  // number 2, which does not fit.
  await first.pos.write(spoken.at(-1)!);
  await tick();
  expect([display.told.length, display.isClosed]).toEqual([1, true]);

  const second = wire();
  const later = open(second.cd, 'cd');
  // The old hello is accepted again, but this display has a new word, so the old ping does not
  // open.
  for (const bytes of spoken) await second.pos.write(bytes);
  await tick();
  expect([later.told, later.isClosed]).toEqual([[], true]);
});

test('frames come out whole however the network cuts them, and a wrong length ends them', () => {
  const reader = new FrameReader();
  const [one, two] = [toUtf8('one'), toUtf8('two')].map(toFrame);
  // Each frame has 4 + 3 bytes: the first read ends one byte into the second body, and two are
  // still to come.
  expect(reader.take(new Uint8Array([...one, ...two.slice(0, 5)]))).toEqual([toUtf8('one')]);
  expect(reader.take(two.slice(5))).toEqual([toUtf8('two')]);
  // 128 × 65536 + 1 is one byte over the limit, and the head alone is enough to refuse it.
  expect(() => reader.take(new Uint8Array([0, 128, 0, 1]))).toThrow('8388609');
  // A new reader, because the refused head stays in the old one.
  expect(() => new FrameReader().take(new Uint8Array(4))).toThrow('0 bytes');
});
