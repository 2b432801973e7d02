/// <reference path="./jimp-compact.d.ts" />
import { MOST_POINTS, pointsOf } from './pointsOf';

/** Of the longer side: sharp on a tile of a list. */
const SIDE = 480;

/** A small copy of a picture in PNG or JPEG; none of a small one. What cannot be read is no picture. */
export async function drawThumbnail(picture: Uint8Array): Promise<Uint8Array | null> {
  const file = Buffer.from(picture);
  if (!(pointsOf(file) <= MOST_POINTS)) throw new Error('This picture is too large');
  const { default: Jimp } = await import('jimp-compact');
  const whole = await Jimp.read(file);
  const { width, height } = whole.bitmap;
  if (width <= SIDE && height <= SIDE) return null;
  return whole
    .scaleToFit(SIDE, SIDE)
    .quality(80)
    .getBufferAsync(file[0] === 0x89 ? 'image/png' : 'image/jpeg');
}
