import { bytes, join } from './bytes';

const CLEAR = 4;
const END = 5;
/** Codes have three bits until the table holds eight entries, so it is cleared before that. */
const RUN = 2;

/** A black and white GIF. It is not compressed: receipts are small, and this is short. */
export function drawGif(width: number, height: number, isBlack: (x: number, y: number) => boolean) {
  const data: number[] = [];
  let held = 0;
  let bits = 0;
  const put = (code: number) => {
    held |= code << bits;
    for (bits += 3; bits >= 8; bits -= 8, held >>= 8) data.push(held & 255);
  };
  for (let dot = 0; dot < width * height; dot++) {
    if (dot % RUN === 0) put(CLEAR);
    put(isBlack(dot % width, Math.floor(dot / width)) ? 0 : 1);
  }
  put(END);
  if (bits) data.push(held & 255);

  const blocks = Array.from({ length: Math.ceil(data.length / 255) }, (_, at) => {
    const block = data.slice(at * 255, (at + 1) * 255);
    return bytes(block.length, ...block);
  });
  const size = [width & 255, width >> 8, height & 255, height >> 8];
  const signature = bytes(...[...'GIF87a'].map(sign => sign.charCodeAt(0)));
  const palette = [0, 0, 0, 255, 255, 255];
  return join([
    signature,
    bytes(...size, 0x80, 0, 0, ...palette),
    bytes(0x2c, 0, 0, 0, 0, ...size, 0, 2),
    ...blocks,
    bytes(0, 0x3b),
  ]);
}
