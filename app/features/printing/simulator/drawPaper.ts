/*
 * Paints the rows of a read paper on a canvas, one unit to a printer dot. Each row first becomes a
 * Block that knows its size and how to draw itself; only when all are ready is the canvas sized
 * and are they drawn from top to bottom. Measuring comes first because setting the size of a
 * canvas wipes it.
 */
import { encodeQr } from '../escpos/qr';
import { printerDotWidth } from '../escpos/raster';
import type { Paper, PaperRow, Sign } from './readPaper';

const MARGIN = 28;
/** Thermal paper is never quite white, nor its print quite black. */
const INK = '#2a2833';

/**
 * The height includes the space below the block, and draw takes its upper left corner. The ink is
 * set by drawPaper beforehand.
 */
interface Block {
  width: number;
  height: number;
  draw(context: CanvasRenderingContext2D, x: number, y: number): void;
}

/**
 * The 4 extra dots are a gap below; the loop runs over the height passed in, so isBlack is never
 * asked about them.
 */
const dots = (width: number, height: number, isBlack: (x: number, y: number) => boolean): Block => ({
  width,
  height: height + 4,
  draw: (context, left, top) => {
    for (let y = 0; y < height; y++)
      for (let x = 0; x < width; x++) if (isBlack(x, y)) context.fillRect(left + x, top + y, 1, 1);
  },
});

function code(data: string, moduleDots: number): Block {
  const qr = encodeQr(data);
  const side = qr.getModuleCount() * moduleDots;
  // isDark takes the row before the column, hence y first. With 3 dots to a module, dot 7 falls in
  // module 2.
  return dots(side, side, (x, y) => qr.isDark(Math.floor(y / moduleDots), Math.floor(x / moduleDots)));
}

function line(signs: readonly Sign[], cell: number): Block {
  const letter = cell * 2;
  // The 1 gives a line without signs the height of a normal one, so empty lines still take up
  // room. With a cell of 12 that is 24 + 6 = 30 dots, and 54 with a double-high sign.
  const tallest = Math.max(1, ...signs.map(sign => sign.high));
  return {
    width: signs.reduce((width, sign) => width + sign.wide * cell, 0),
    height: letter * tallest + cell / 2,
    draw: (context, left, top) => {
      let x = left;
      for (const { text, wide, high, bold } of signs) {
        context.save();
        // The origin moves to the foot of the line, so small and tall signs stand on the same
        // base.
        context.translate(x, top + letter * tallest);
        context.scale(wide, high);
        context.font = `${bold ? 'bold ' : ''}${cell / 0.602}px "DejaVu Sans Mono", Menlo, Consolas, monospace`;
        context.fillText(text, 0, -letter * 0.25);
        context.restore();
        x += wide * cell;
      }
    },
  };
}

async function image(base64: string): Promise<Block> {
  const picture = new Image();
  picture.src = `data:image/gif;base64,${base64}`;
  await picture.decode();
  const { width, height } = picture;
  return { width, height, draw: (context, x, y) => context.drawImage(picture, x, y) };
}

/** Burns a document into the paper, dot by dot, as wide as the printer's head. */
export async function drawPaper(canvas: HTMLCanvasElement, paper: Paper, size: number) {
  const head = printerDotWidth(size);
  const toBlock = (row: PaperRow) => {
    if (row.kind === 'text') return line(row.signs, head / size);
    if (row.kind === 'image') return image(row.base64);
    return row.kind === 'code' ? code(row.data, row.moduleDots) : dots(row.width, row.height, row.isBlack);
  };
  // Only pictures have to be waited for, and Promise.all takes the finished blocks along. It keeps
  // the order, so a block and its row share an index below.
  const blocks = await Promise.all(paper.rows.map(toBlock));
  canvas.width = head + 2 * MARGIN;
  canvas.height = blocks.reduce((height, block) => height + block.height, 2 * MARGIN);
  const context = canvas.getContext('2d');
  if (!context) return;
  // Must follow the sizing, which also resets the fill color.
  context.fillStyle = INK;
  let y = MARGIN;
  blocks.forEach((block, at) => {
    const { align } = paper.rows[at];
    // A block of 200 dots under a head of 384 leaves 184: centered it starts 92 dots in, on the
    // right 184.
    const room = head - block.width;
    block.draw(context, MARGIN + (align === 'left' ? 0 : align === 'center' ? Math.round(room / 2) : room), y);
    y += block.height;
  });
}
