/// <reference path="./jimp-compact.d.ts" />
import { MOST_POINTS, pointsOf } from './pointsOf';

/** What stands at the top of a receipt: dots of a thermal printer, an eighth of a millimetre each. */
const WIDEST = 240;
const HIGHEST = 120;

const HEADER = 62;
const WHITE = 255;
/** Letters are black and their ground is white, also where a logo says dark grey on cream. */
const [DARKEST, LIGHTEST] = [64, 224];
/** Where the difference between a grey and its dot goes, so that the greys of a photograph stay greys. */
const NEIGHBOURS = [
  [1, 0, 7 / 16],
  [-1, 1, 3 / 16],
  [0, 1, 5 / 16],
  [1, 1, 1 / 16],
];

async function readGreys(file: Buffer) {
  if (!(pointsOf(file) <= MOST_POINTS)) throw new Error('This picture is too large');
  const { default: Jimp } = await import('jimp-compact');
  const picture = await Jimp.read(file);
  const { width, height } = picture.bitmap;
  const paper = new Jimp(width, height, '#ffffff').composite(picture, 0, 0).autocrop();
  if (paper.bitmap.width > WIDEST || paper.bitmap.height > HIGHEST) paper.scaleToFit(WIDEST, HIGHEST);
  const { data, ...size } = paper.greyscale().bitmap;
  const greys = Float32Array.from({ length: size.width * size.height }, (_, at) => {
    const grey = ((data[at * 4] - DARKEST) * WHITE) / (LIGHTEST - DARKEST);
    return Math.min(WHITE, Math.max(0, grey));
  });
  return { ...size, greys };
}

/** Printers burn a dot or leave it: a bitmap of one bit for each, the bottom row first, in which 0 is black. */
export async function drawDots(picture: Uint8Array): Promise<Uint8Array> {
  const { width, height, greys } = await readGreys(Buffer.from(picture));
  const perRow = Math.ceil(width / 32) * 4;
  const bytes = Buffer.alloc(HEADER + perRow * height);
  bytes.write('BM');
  bytes.writeUInt32LE(bytes.length, 2);
  bytes.writeUInt32LE(HEADER, 10);
  bytes.writeUInt32LE(40, 14);
  bytes.writeInt32LE(width, 18);
  bytes.writeInt32LE(height, 22);
  bytes.writeUInt16LE(1, 26);
  bytes.writeUInt16LE(1, 28);
  bytes.writeUInt32LE(0xffffff, 58); // the second of its two colours; the first is black
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const grey = greys[y * width + x];
      const isWhite = grey > WHITE / 2;
      if (isWhite) bytes[HEADER + (height - 1 - y) * perRow + (x >> 3)] |= 128 >> (x & 7);
      for (const [right, down, share] of NEIGHBOURS)
        if (x + right >= 0 && x + right < width && y + down < height)
          greys[(y + down) * width + x + right] += (grey - (isWhite ? WHITE : 0)) * share;
    }
  return bytes;
}
