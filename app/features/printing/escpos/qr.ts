import qrcode from 'qrcode-generator';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type Bytes, bytes, join, toUtf8 } from './bytes';
import { drawRaster, NO_RASTER, type Raster } from './raster';

/** Bytes that the sizes 1 to 16 hold at error correction M. */
const CAPACITIES = [14, 26, 42, 62, 84, 106, 122, 152, 180, 213, 251, 287, 331, 362, 412, 450];
const FISCAL_WIDTH = 320;

/** Tax offices want their codes about as wide whatever they say. */
export const fiscalQrModuleDots = (data: string) => {
  const length = toUtf8(data).length;
  const version = CAPACITIES.findIndex(capacity => length <= capacity);
  return version < 0 ? 3 : Math.max(1, Math.floor(FISCAL_WIDTH / (21 + 4 * version)));
};

/** How a printer is asked to draw a code: the size of its squares, and how much of it may be dirty. */
const ownStyleOf = (data: string, fiscal: boolean) => {
  if (fiscal) return { dots: fiscalQrModuleDots(data), correction: 'M' } as const;
  return toUtf8(data).length > 100 ? ({ dots: 10, correction: 'Q' } as const) : ({ dots: 8, correction: 'M' } as const);
};

/** What printers call the corrections. */
const CORRECTIONS = { M: 49, Q: 50 };

/** How wide the printer's own code comes out, in dots. One that does not fit is left out, or cut off. */
export const ownQrWidth = (data: string, fiscal = false) => {
  const { dots, correction } = ownStyleOf(data, fiscal);
  return encodeQr(data, correction).getModuleCount() * dots;
};

/** Lets the printer draw the code itself. */
export const buildQrCodeBuffer = (data: string, fiscal = false): Bytes => {
  const text = toUtf8(data);
  const command = (...values: number[]) => bytes(29, 40, 107, ...values);
  const { dots, correction } = ownStyleOf(data, fiscal);
  const length = text.length + 3;
  const buffer = join([
    command(4, 0, 49, 65, 50, 0),
    command(3, 0, 49, 67, dots),
    command(3, 0, 49, 69, CORRECTIONS[correction]),
    command(length & 255, length >> 8, 49, 80, 48),
    text,
    command(3, 0, 49, 81, 48),
  ]);
  opsLog(LogAction.PRINTER, 'buildqrcodebuffer', buffer.length);
  return buffer;
};

export const encodeQr = (data: string, correction: 'M' | 'Q' = 'M') => {
  const code = qrcode(0, correction);
  // The encoder takes one character for each byte.
  code.addData(String.fromCharCode(...toUtf8(data)), 'Byte');
  code.make();
  return code;
};

/** The code as a picture, for printers that draw none themselves. */
export const buildQrCodeAsRasterBuffer = (data: string, { margin = 2, cellSize = 6, scale = 0 } = {}): Raster => {
  try {
    const code = encodeQr(data);
    const modules = code.getModuleCount();
    const side = (modules + 2 * margin) * cellSize;
    const moduleAt = (dot: number) => Math.floor(dot / cellSize) - margin;
    const isInside = (module: number) => module >= 0 && module < modules;
    const isBlack = (x: number, y: number) => {
      const [row, column] = [moduleAt(y), moduleAt(x)];
      return isInside(row) && isInside(column) && code.isDark(row, column);
    };
    return drawRaster(side, side, isBlack, scale);
  } catch (failure) {
    opsLog(LogAction.PRINTER, 'buildqrcodeasrasterbuffer_failed', String(failure));
    return NO_RASTER;
  }
};

/** A GIF, for built-in printers that take rows instead of bytes. */
export const buildQrCodeImageBase64 = (data: string) => {
  try {
    return encodeQr(data).createDataURL(6, 8).split(',')[1];
  } catch (failure) {
    opsLog(LogAction.PRINTER, 'qr_generation_failed', String(failure));
    return '';
  }
};
