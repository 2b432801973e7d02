/*
 * Walks through a document of printer commands byte by byte and gathers printable characters until
 * a line feed or a command closes them into a row. Alignment, bold and underline are state that
 * the rows written afterwards take on. The helpers for commands return the number of bytes they
 * used, which moves the loop forward.
 */
import { fromUtf8, toBase64 } from './bytes';
import { drawGif } from './gif';
import { buildQrCodeImageBase64 } from './qr';
import { readRaster } from './raster';

type Align = 'LEFT' | 'CENTER' | 'RIGHT';
const ALIGNMENTS: Align[] = ['LEFT', 'CENTER', 'RIGHT'];

/** What built-in printers take that know no commands. */
export type PrinterRow =
  | {
      type: 'TEXT';
      text: string;
      align: Align;
      fontSize: number;
      isBold: boolean;
      isUnderline: boolean;
      isInverse: boolean;
    }
  | { type: 'BR' }
  | {
      type: 'BARCODE';
      content: string;
      height: number;
      margin: number;
      scale: number;
      format: string;
      align: Align;
    }
  | { type: 'IMAGE'; image: string; align: Align };

const [ESC, FS, GS, LF] = [27, 28, 29, 10];

/** Reads the commands of a whole document into rows. */
export function convertEscPosToJson(document: Uint8Array): { rows: PrinterRow[] } {
  const rows: PrinterRow[] = [];
  let align: Align = 'LEFT';
  let isBold = false;
  let isUnderline = false;
  let text = '';
  // Must run before a style changes or another row is added, or the held text would get the wrong
  // style or place. Text of spaces alone makes no row and stays held.
  const flush = () => {
    if (!text.trim()) return;
    rows.push({ type: 'TEXT', text, align, fontSize: 24, isBold, isUnderline, isInverse: false });
    text = '';
  };
  const breakLine = () => {
    flush();
    rows.push({ type: 'BR' });
  };

  /** Each answers how many bytes it has read. */
  const setting = (command: number, value: number) => {
    if (command === 74) {
      breakLine();
      return 3;
    }
    // For an unknown command only the ESC is skipped; the bytes after it are read as ordinary
    // input.
    if (![64, 33, 69, 45, 97, 112].includes(command)) return 1;
    flush();
    if (command === 69) isBold = value === 1;
    if (command === 45) isUnderline = value === 1;
    // A value outside 0 to 2 leaves the alignment as it was.
    if (command === 97) align = ALIGNMENTS[value] ?? align;
    // Command 64 has no argument, 112 has three and the others have one.
    return command === 64 ? 2 : command === 112 ? 5 : 3;
  };
  const picture = (at: number) => {
    const raster = readRaster(document, at);
    if (!raster) return 1;
    const { perRow, height, wide, high, isBlack, length } = raster;
    // Doubling is drawn into the GIF: at double width, column 5 shows source dot 2.
    const gif = drawGif(8 * perRow * wide, height * high, (x, y) =>
      isBlack(Math.floor(x / wide), Math.floor(y / high)),
    );
    flush();
    rows.push({ type: 'IMAGE', image: toBase64(gif), align });
    return length;
  };
  const code = (at: number) => {
    // The length counts the three bytes of kind as well. Ten bytes of content give 13, so they lie
    // from at + 8 up to at + 18, where reading goes on.
    const [low, high, ...kind] = document.subarray(at + 3, at + 8);
    const length = low + 256 * high;
    // Only the command that carries the content makes a row; those for size, correction and
    // printing are skipped whole.
    if (kind.join() !== '49,80,48') return 5 + length;
    flush();
    const content = fromUtf8(document.subarray(at + 8, at + 5 + length));
    rows.push({ type: 'IMAGE', image: buildQrCodeImageBase64(content), align });
    return 5 + length;
  };
  const barcode = (at: number) => {
    const length = document[at + 3];
    flush();
    const content = fromUtf8(document.subarray(at + 4, at + 4 + length));
    rows.push({ type: 'BARCODE', content, height: 32, margin: 5, scale: 2, format: 'EAN_8', align });
    return 4 + length + 1;
  };
  const group = (at: number) => {
    const [, command, value] = document.subarray(at, at + 3);
    if (command === 118) return picture(at);
    if (command === 40 && value === 107) return code(at);
    if (command === 107 && value === 73) return barcode(at);
    if (command !== 86) return 1;
    flush();
    return 3;
  };

  // Each branch must advance by at least 1, or the loop would never end.
  for (let at = 0; at < document.length; ) {
    const byte = document[at];
    if (byte === ESC) at += setting(document[at + 1], document[at + 2]);
    else if (byte === FS && document[at + 1] === 46) at += 2;
    else if (byte === GS) at += group(at);
    else {
      if (byte === LF) breakLine();
      else if (byte >= 32 && byte <= 126) text += String.fromCharCode(byte);
      at += 1;
    }
  }
  // The last text may have no line feed after it.
  flush();
  return { rows };
}
