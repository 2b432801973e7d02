/*
 * Reads the bytes sent to a printer and works out what ends up on its paper. A document that
 * starts with a brace is JSON with ready rows; anything else is walked byte by byte as ESC/POS,
 * where commands change the current style and letters collect in a line until it is fed. The rows
 * serve both drawPaper and, through textOf, whoever needs plain text.
 */
import { fromUtf8 } from '../escpos/bytes';
import { readRaster } from '../escpos/raster';
import type { PrinterRow } from '../escpos/rows';

/** One letter of the printer's own type, in the size and weight it was sent in. */
export interface Sign {
  text: string;
  wide: 1 | 2;
  high: 1 | 2;
  bold: boolean;
}

export type PaperRow = { align: 'left' | 'center' | 'right' } & (
  | { kind: 'text'; signs: Sign[] }
  | { kind: 'code'; data: string; moduleDots: number }
  | { kind: 'image'; base64: string }
  | { kind: 'picture'; width: number; height: number; isBlack: (x: number, y: number) => boolean }
);

export interface Paper {
  rows: PaperRow[];
  hasPulse: boolean;
  isCut: boolean;
}

/**
 * The position is the value the alignment command carries, 0 to 2, and also matches
 * ALIGNMENT_NAMES, so neither list may be reordered alone.
 */
const ALIGNMENTS = ['left', 'center', 'right'] as const;
const ALIGNMENT_NAMES = ['LEFT', 'CENTER', 'RIGHT'];
const JSON_START = 123;
const [ESC, FS, GS, LF] = [27, 28, 29, 10];

const PLAIN = { wide: 1, high: 1 } as const;

/** What a built-in printer makes of the rows it takes instead of commands. */
function readRows(rows: readonly PrinterRow[]): Paper {
  const paper: Paper = { rows: [], hasPulse: false, isCut: false };
  // A text waits here until the BR after it puts it on the paper. A BR with nothing waiting gives
  // an empty line.
  let line: PaperRow | null = null;
  for (const row of rows) {
    if (row.type === 'BR') {
      paper.rows.push(line ?? { kind: 'text', align: 'left', signs: [] });
      line = null;
    } else if (row.type === 'TEXT') {
      const signs = [...row.text].map(text => ({ text, bold: row.isBold, ...PLAIN }));
      line = { kind: 'text', align: ALIGNMENTS[ALIGNMENT_NAMES.indexOf(row.align)], signs };
    } else if (row.type === 'IMAGE') paper.rows.push({ kind: 'image', align: 'center', base64: row.image });
  }
  return paper;
}

/** Does with a document what a printer of this width does, down to the line breaks of its own. */
export function readPaper(document: Uint8Array, width: number): Paper {
  if (document[0] === JSON_START) return readRows(JSON.parse(fromUtf8(document)).rows);
  const paper: Paper = { rows: [], hasPulse: false, isCut: false };
  let align: PaperRow['align'] = 'left';
  let style: Omit<Sign, 'text'> = { wide: 1, high: 1, bold: false };
  let signs: Sign[] = [];
  let moduleDots = 3;
  const feed = () => {
    paper.rows.push({ kind: 'text', align, signs });
    // A new array, because the row just pushed keeps the old one.
    signs = [];
  };
  const type = (text: string) => {
    const used = signs.reduce((columns, sign) => columns + sign.wide, 0);
    // Wraps before the letter that would not fit. At a width of 32 with 31 columns used, a normal
    // letter still fits, while a double-wide one would need 33 and starts the next line.
    if (used + style.wide > width) feed();
    signs.push({ text, ...style });
  };

  // Returns how many bytes the command takes, which is how far the main loop moves on. Unknown
  // commands count as three.
  const obeyEscape = (command: number, value: number) => {
    if (command === 64) {
      align = 'left';
      style = { wide: 1, high: 1, bold: false };
      return 2;
    }
    if (command === 112) {
      paper.hasPulse = true;
      return 5;
    }
    // A value outside the list leaves the alignment as it was.
    if (command === 97) align = ALIGNMENTS[value] ?? align;
    if (command === 69) style = { ...style, bold: value === 1 };
    // Replaces the whole style, unlike the bold command above, which keeps the size. A value of 48
    // is 32 + 16: double width and height, not bold.
    if (command === 33) style = { wide: value & 32 ? 2 : 1, high: value & 16 ? 2 : 1, bold: (value & 8) !== 0 };
    return 3;
  };
  const obeyCode = (at: number) => {
    // The low byte comes first, and the length counts what follows these two bytes. With 13 and 0
    // the command takes 18 bytes, and the data are the 10 from at + 8.
    const length = document[at + 3] + 256 * document[at + 4];
    if (document[at + 6] === 67) moduleDots = document[at + 7];
    if (document[at + 6] === 80)
      paper.rows.push({ kind: 'code', align, moduleDots, data: fromUtf8(document.subarray(at + 8, at + 5 + length)) });
    return 5 + length;
  };
  const obeyGroup = (at: number) => {
    const picture = readRaster(document, at);
    if (picture) {
      const { perRow, height, wide, high, isBlack, length } = picture;
      paper.rows.push({
        kind: 'picture',
        align,
        width: 8 * perRow * wide,
        height: height * high,
        // Maps an enlarged dot back to its source: at double width, dots 4 and 5 both ask for
        // column 2.
        isBlack: (x, y) => isBlack(Math.floor(x / wide), Math.floor(y / high)),
      });
      return length;
    }
    if (document[at + 1] === 40) return obeyCode(at);
    if (document[at + 1] === 86) paper.isCut = true;
    return 3;
  };

  // Nothing is added here, as each branch moves on by the length of what it has read.
  for (let at = 0; at < document.length; ) {
    const byte = document[at];
    if (byte === ESC) at += obeyEscape(document[at + 1], document[at + 2]);
    else if (byte === GS) at += obeyGroup(at);
    else if (byte === FS) at += 2;
    else {
      if (byte === LF) feed();
      else type(String.fromCharCode(byte));
      at += 1;
    }
  }
  // A last line without a line feed still gets onto the paper.
  if (signs.length) feed();
  return paper;
}

export const textOf = ({ rows }: Paper) =>
  rows.map(row => (row.kind === 'text' ? row.signs.map(({ text }) => text).join('') : '▦')).join('\n');
