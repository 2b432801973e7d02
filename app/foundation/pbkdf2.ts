// SHA-256 and the slow digest made of it (PBKDF2 with HMAC). Devices have no common function for it: browsers offer
// theirs only on pages that came over an encrypted line, and phones none.

const primes: number[] = [];
for (let candidate = 2; primes.length < 64; candidate++)
  if (primes.every(prime => candidate % prime)) primes.push(candidate);
/** The first 32 bits behind the point. */
const fraction = (root: number) => Math.floor((root % 1) * 2 ** 32);
const K = Uint32Array.from(primes, prime => fraction(Math.cbrt(prime)));
const START = Uint32Array.from(primes.slice(0, 8), prime => fraction(Math.sqrt(prime)));

const words = new Uint32Array(64);
const turn = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

/** Mixes one block of 16 words into the state. */
function mix(state: Uint32Array, block: Uint32Array) {
  words.set(block);
  for (let at = 16; at < 64; at++) {
    const [early, late] = [words[at - 15], words[at - 2]];
    const low = turn(early, 7) ^ turn(early, 18) ^ (early >>> 3);
    const high = turn(late, 17) ^ turn(late, 19) ^ (late >>> 10);
    words[at] = words[at - 16] + low + words[at - 7] + high;
  }
  let [a, b, c, d, e, f, g, h] = state;
  for (let at = 0; at < 64; at++) {
    const first = h + (turn(e, 6) ^ turn(e, 11) ^ turn(e, 25)) + ((e & f) ^ (~e & g)) + K[at] + words[at];
    const second = (turn(a, 2) ^ turn(a, 13) ^ turn(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
    [h, g, f, e, d, c, b, a] = [g, f, e, (d + first) | 0, c, b, a, (first + second) | 0];
  }
  for (const [at, value] of [a, b, c, d, e, f, g, h].entries()) state[at] += value;
}

/** The bytes as blocks, with their end marked. `before` counts bytes that were mixed in already. */
function blocksOf(bytes: Uint8Array, before = 0): Uint32Array[] {
  const padded = new DataView(new ArrayBuffer(Math.ceil((bytes.length + 9) / 64) * 64));
  for (const [at, byte] of bytes.entries()) padded.setUint8(at, byte);
  padded.setUint8(bytes.length, 0x80);
  padded.setUint32(padded.byteLength - 4, (before + bytes.length) * 8);
  return Array.from({ length: padded.byteLength / 64 }, (_, block) =>
    Uint32Array.from({ length: 16 }, (_, word) => padded.getUint32(block * 64 + word * 4)),
  );
}

function bytesOf(state: Uint32Array): Uint8Array {
  const view = new DataView(new ArrayBuffer(32));
  for (const [at, word] of state.entries()) view.setUint32(at * 4, word);
  return new Uint8Array(view.buffer);
}

function digest(bytes: Uint8Array) {
  const state = START.slice();
  for (const block of blocksOf(bytes)) mix(state, block);
  return bytesOf(state);
}

/** 32 bytes that only the same text and salt give, after so many rounds that guessing takes long. */
export function pbkdf2(text: string, salt: string, rounds: number): Uint8Array {
  const encoder = new TextEncoder();
  const given = encoder.encode(text);
  const key = given.length > 64 ? digest(given) : given;
  /** The state after the key, which each round starts from. */
  const keyed = (mask: number) => {
    const state = START.slice();
    const block = new DataView(new ArrayBuffer(64));
    for (let at = 0; at < 64; at++) block.setUint8(at, (key[at] ?? 0) ^ mask);
    mix(
      state,
      Uint32Array.from({ length: 16 }, (_, word) => block.getUint32(word * 4)),
    );
    return state;
  };
  const [inner, outer] = [keyed(0x36), keyed(0x5c)];
  /** A digest of 32 bytes fills half a block; the rest never changes. */
  const half = blocksOf(new Uint8Array(32), 64)[0];
  const sign = (blocks: Uint32Array[]) => {
    const within = inner.slice();
    for (const block of blocks) mix(within, block);
    half.set(within);
    const state = outer.slice();
    mix(state, half);
    return state;
  };

  let last = sign(blocksOf(Uint8Array.from([...encoder.encode(salt), 0, 0, 0, 1]), 64));
  const result = last.slice();
  for (let round = 1; round < rounds; round++) {
    half.set(last);
    last = sign([half.slice()]);
    for (let at = 0; at < 8; at++) result[at] ^= last[at];
  }
  return bytesOf(result);
}
