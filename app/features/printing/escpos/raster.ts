import { PrinterSize } from '@/models/devices/Printer';
import { type Bytes, bytes, join } from './bytes';

/** A picture as printers take it, and how many dots of its width are drawn: the last byte of a row may end blank. */
export interface Raster {
  buffer: Bytes;
  contentDotWidth: number;
}
export const NO_RASTER: Raster = { buffer: bytes(), contentDotWidth: 0 };

const HEADER = [29, 118, 48];
const HEADER_LENGTH = 8;

const DOTS: Record<PrinterSize, number> = {
  [PrinterSize.SIZE_40MM]: 192,
  [PrinterSize.SIZE_40MM_EXTENDED]: 192,
  [PrinterSize.SIZE_58MM]: 384,
  [PrinterSize.SIZE_58MM_EXTENDED]: 384,
  [PrinterSize.SIZE_80MM]: 576,
  [PrinterSize.SIZE_80MM_EXTENDED]: 576,
  [PrinterSize.SIZE_104MM]: 832,
  [PrinterSize.SIZE_104MM_EXTENDED]: 832,
  [PrinterSize.SIZE_112MM]: 896,
  [PrinterSize.SIZE_112MM_EXTENDED]: 896,
  [PrinterSize.SIZE_114MM]: 912,
  [PrinterSize.SIZE_114MM_EXTENDED]: 912,
};

export const printerDotWidth = (size: PrinterSize) => DOTS[size] ?? 384;

/** Eight dots in each byte, the leftmost in its highest bit. */
export function drawRaster(width: number, height: number, isBlack: (x: number, y: number) => boolean, scale = 0) {
  const perRow = Math.ceil(width / 8);
  const data = new Uint8Array(perRow * height);
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) if (isBlack(x, y)) data[y * perRow + (x >> 3)] |= 128 >> (x & 7);
  const size = [perRow & 255, perRow >> 8, height & 255, height >> 8];
  return { buffer: join([bytes(...HEADER, scale, ...size), data]), contentDotWidth: width };
}

/** A picture found in a document, or null where the bytes are none or break off. */
export function readRaster(buffer: Uint8Array, at = 0) {
  if (buffer.length < at + HEADER_LENGTH || HEADER.some((byte, place) => buffer[at + place] !== byte)) return null;
  const [mode, xL, xH, yL, yH] = buffer.subarray(at + 3, at + HEADER_LENGTH);
  const perRow = xL + 256 * xH;
  const height = yL + 256 * yH;
  const length = HEADER_LENGTH + perRow * height;
  if (buffer.length < at + length) return null;
  const scale = mode >= 48 ? mode - 48 : mode;
  const data = buffer.subarray(at + HEADER_LENGTH, at + length);
  const isBlack = (x: number, y: number) => (data[y * perRow + (x >> 3)] & (128 >> (x & 7))) !== 0;
  return { perRow, height, length, data, scale, wide: scale & 1 ? 2 : 1, high: scale & 2 ? 2 : 1, isBlack };
}

// Centring -----------------------------------------------------------------------------------------------------------

/** Every dot of the line can be printed, so that pictures stand exactly above centred text. */
const effectivePaperDotWidthForRasterCentering = (paperDots: number) => paperDots;

/** Moves a picture to the middle with blank columns, for printers that align text only. */
export function centerGsV0Raster(raster: Bytes, paperDots: number, contentDots?: number): Bytes {
  const picture = readRaster(raster);
  if (!picture) return raster;
  const { perRow, height, wide, data } = picture;
  const drawn = Math.min(contentDots ?? 8 * perRow, 8 * perRow) * wide;
  const left = Math.max(0, Math.round((effectivePaperDotWidthForRasterCentering(paperDots) - drawn) / 2));
  const unscaled = Math.max(0, Math.round(left / wide));
  const fill = paperDots <= 420 ? Math.ceil(unscaled / 8) : Math.round(unscaled / 8);
  if (!fill) return raster;
  const moved = new Uint8Array(HEADER_LENGTH + (perRow + fill) * height);
  moved.set(raster.subarray(0, HEADER_LENGTH));
  moved[4] = (perRow + fill) & 255;
  moved[5] = (perRow + fill) >> 8;
  for (let y = 0; y < height; y++)
    moved.set(data.subarray(y * perRow, (y + 1) * perRow), HEADER_LENGTH + y * (perRow + fill) + fill);
  return moved;
}

export const rasterBufferForCentering = (raster: Bytes, paperDots: number, contentDots: number, emulate: boolean) =>
  emulate ? centerGsV0Raster(raster, paperDots, contentDots) : raster;
