import type { PrinterSize } from '@/models/devices/Printer';
import type { Bytes } from '../escpos/bytes';
import { PrinterCommand } from '../escpos/commands';
import { buildQrCodeAsRasterBuffer, buildQrCodeBuffer, fiscalQrModuleDots, ownQrWidth } from '../escpos/qr';
import { printerDotWidth, rasterBufferForCentering } from '../escpos/raster';
import { drawText } from '../escpos/text';
import { feed } from './blocks';

const { ALIGN, LINE_FEED } = PrinterCommand;

const MODULE_DOTS = 6;

function fits(data: string, fiscal: boolean, paper: number) {
  try {
    return ownQrWidth(data, fiscal) <= paper;
  } catch {
    // Too long for any code; the picture says so.
    return false;
  }
}

/**
 * A code drawn by the printer, or as a picture: for printers that cannot, and wherever theirs would not fit on the paper.
 * Empty when it cannot be encoded.
 */
export function drawQr(
  data: string,
  width: PrinterSize,
  emulate: boolean,
  raster: boolean,
  { fiscal = false, moduleDots = MODULE_DOTS }: { fiscal?: boolean; moduleDots?: number } = {},
): Bytes {
  const paper = printerDotWidth(width);
  if (!raster && fits(data, fiscal, paper)) return buildQrCodeBuffer(data, fiscal);
  const draw = (cellSize: number) => buildQrCodeAsRasterBuffer(data, { margin: 2, cellSize, scale: 0 });
  const cellSize = fiscal ? fiscalQrModuleDots(data) : moduleDots;
  const wanted = draw(cellSize);
  // No camera reads a code that runs over the edge of the paper.
  const { buffer, contentDotWidth } =
    wanted.contentDotWidth > paper ? draw(Math.floor((paper * cellSize) / wanted.contentDotWidth)) : wanted;
  return buffer.length ? rasterBufferForCentering(buffer, paper, contentDotWidth, emulate) : buffer;
}

export function buildReceiptQr(
  data: string,
  caption: string,
  width: PrinterSize,
  emulate: boolean,
  raster: boolean,
  fiscal = false,
  trailingFeeds = 2,
): Bytes[] {
  const code = drawQr(data, width, emulate, raster, { fiscal });
  if (!code.length) return [];
  const align = emulate ? ALIGN.LEFT : ALIGN.CENTER;
  return [...(caption ? [align, drawText(caption), LINE_FEED] : []), code, ...feed(trailingFeeds), ALIGN.LEFT];
}
