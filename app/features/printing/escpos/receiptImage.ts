/*
 * Turns the logo of the current business or user into printer commands. The header builder checks
 * the owner, has the file fetched unless the cache holds it, then reads it back, shrinks it and
 * places it on the paper. Both the download and the drawing parse the bitmap, so a file that
 * cannot be read is not stored. Failures are logged and end in an empty result, so the receipt
 * goes on without a logo.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import { PrinterSize } from '@/models/devices/Printer';
import { fileCache } from '@/platform/fileCache';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Bytes } from './bytes';
import { PrinterCommand } from './commands';
import { drawRaster, NO_RASTER, printerDotWidth, type Raster, rasterBufferForCentering } from './raster';

type Id = number | null | undefined;

const MAX_DOTS = { width: 240, height: 120 };

/** A bitmap with one bit for each dot, the bottom row first unless its height is negative. Anything else is refused, whatever its file says of itself. */
function readBitmap(file: Uint8Array<ArrayBuffer>) {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  // The length is tested first, because the last field read here ends at byte 30.
  if (file.length < 30 || view.getUint16(0) !== 0x424d || view.getUint16(28, true) !== 1)
    throw new Error('The receipt image is no bitmap in black and white');
  const start = view.getUint32(10, true);
  const width = view.getInt32(18, true);
  const signedHeight = view.getInt32(22, true);
  const height = Math.abs(signedHeight);
  // Rows are padded to a multiple of four bytes: 9 dots need 2 bytes and take 4.
  const perRow = Math.ceil(Math.ceil(width / 8) / 4) * 4;
  // This bound keeps every later read of a dot inside the file.
  if (width < 1 || height < 1 || start + perRow * height > file.length) throw new Error('The receipt image is cut off');
  const rowOf = (y: number) => start + (signedHeight > 0 ? height - 1 - y : y) * perRow;
  // A clear bit counts as black, the reverse of the raster sent to the printer.
  const isBlack = (x: number, y: number) => !(file[rowOf(y) + (x >> 3)] & (128 >> (x & 7)));
  return { width, height, isBlack };
}

export async function buildImageAsRasterBuffer(path: string, maxWidth = 384, maxHeight = 80): Promise<Raster> {
  try {
    const file = await fileCache.read(path);
    if (!file) return NO_RASTER;
    const { width, height, isBlack } = readBitmap(file);
    // Never above 1, so small pictures are not enlarged. With limits of 240 by 120, a picture of
    // 480 by 120 gets 0.5 and comes out at 240 by 60.
    const scale = Math.min(1, maxWidth / width, maxHeight / height);
    // Picks one source dot for each printed dot: at 0.5, dot 10 shows source dot 20.
    const from = (dot: number) => Math.floor(dot / scale);
    return drawRaster(Math.floor(width * scale), Math.floor(height * scale), (x, y) => isBlack(from(x), from(y)));
  } catch (failure) {
    error('PrinterManager/buildImageAsRasterBuffer', failure);
    return NO_RASTER;
  }
}

/** A new picture has a new number, and so a new file. */
const resolveReceiptImagePath = (resourceId: number, userId: Id, businessId: Id) =>
  `receipt-${businessId ? `business-${businessId}` : `user-${userId}`}-${resourceId}.bmp`;

export async function ensureReceiptImageDownloaded(resourceId: number, url: string, userId: Id, businessId: Id) {
  const path = resolveReceiptImagePath(resourceId, userId, businessId);
  try {
    if (await fileCache.read(path)) return path;
    // A relative address is completed with the host; an address that cannot be resolved throws and
    // ends as null.
    const response = await fetch(new URL(url, DeveloperConstants.HOST_DOMAIN || undefined).href);
    if (response.status !== 200) return null;
    const file = new Uint8Array(await response.arrayBuffer());
    readBitmap(file); // what cannot be printed is not kept
    await fileCache.write(path, file);
    return path;
  } catch (failure) {
    error('PrinterManager/ensureReceiptImageDownloaded', failure);
    return null;
  }
}

/** The logo at the top, of the business or person who sells now; none for anybody else's documents. */
export async function buildReceiptImageHeader(
  userId: Id,
  businessId: Id,
  size: PrinterSize = PrinterSize.SIZE_58MM,
  emulate = true,
): Promise<Bytes[]> {
  try {
    const session = ApplicationManager.getInstance();
    const owner = businessId ? session.getBusiness() : session.getUser();
    if (!owner || owner.id !== (businessId ?? userId)) return [];
    const detail = 'businessDetail' in owner ? owner.businessDetail : owner.userDetail;
    if (!detail?.receiptResourceId || !detail.receiptResourceUrl) return [];
    const { receiptResourceId, receiptResourceUrl } = detail;
    const path = await ensureReceiptImageDownloaded(receiptResourceId, receiptResourceUrl, userId, businessId);
    if (!path) return [];
    const paper = printerDotWidth(size);
    const { buffer, contentDotWidth } = await buildImageAsRasterBuffer(
      path,
      Math.min(MAX_DOTS.width, paper),
      MAX_DOTS.height,
    );
    if (!buffer.length) return [];
    // When emulating, blank columns do the centring, so alignment must be left or the picture
    // would be shifted twice. On 384 dots, a picture of 240 gets 9 blank bytes in front of each
    // row.
    return [
      emulate ? PrinterCommand.ALIGN.LEFT : PrinterCommand.ALIGN.CENTER,
      rasterBufferForCentering(buffer, paper, contentDotWidth, emulate),
      PrinterCommand.LINE_FEED,
    ];
  } catch (failure) {
    error('PrinterManager/buildReceiptImageHeader', failure);
    return [];
  }
}
