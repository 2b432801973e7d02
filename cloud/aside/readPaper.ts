import { dirname, join } from 'node:path';
import { MOST_POINTS, pointsOf } from './pointsOf';

/** Words that stand together on a paper, and where: from its top left corner, the pages one below the other. */
export interface Cell {
  text: string;
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A supplier's paper is short; nobody reads a book for an hour. */
const MOST_PAGES = 20;

async function readPdf(file: Uint8Array): Promise<Cell[]> {
  const { getDocument, VerbosityLevel } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const reading = getDocument({ data: file, verbosity: VerbosityLevel.ERRORS, isEvalSupported: false });
  const document = await reading.promise;
  const cells: Cell[] = [];
  let top = 0;
  for (let number = 1; number <= Math.min(MOST_PAGES, document.numPages); number++) {
    const page = await document.getPage(number);
    const { height: pageHeight } = page.getViewport({ scale: 1 });
    const { items } = await page.getTextContent();
    for (const item of items) {
      if (!('str' in item) || !item.str.trim()) continue;
      const [, , , , x, y] = item.transform;
      cells.push({ text: item.str, x, y: top + pageHeight - y, width: item.width, height: item.height });
    }
    top += pageHeight;
  }
  await reading.destroy();
  return cells;
}

async function readPhoto(file: Buffer): Promise<Cell[]> {
  if (!(pointsOf(file) <= MOST_POINTS)) throw new Error('This picture is too large');
  const { createWorker } = await import('tesseract.js');
  const langPath = join(dirname(require.resolve('@tesseract.js-data/spa/package.json')), '4.0.0_best_int');
  const reader = await createWorker('spa', 1, { langPath, cacheMethod: 'none', gzip: true });
  try {
    const { data } = await reader.recognize(file, {}, { blocks: true });
    const lines = (data.blocks ?? []).flatMap(({ paragraphs }) => paragraphs.flatMap(one => one.lines));
    return lines.flatMap(({ words, baseline }) =>
      words.map(({ text, bbox: { x0, x1, y0, y1 } }) => ({
        text,
        x: x0,
        // Letters without a tail end higher than others of their line.
        y: baseline ? (baseline.y0 + baseline.y1) / 2 : y1,
        width: x1 - x0,
        height: y1 - y0,
      })),
    );
  } finally {
    await reader.terminate();
  }
}

/** What stands on a paper: a PDF, or a photograph of it. Its content tells which, whatever its name says. */
export function readPaper(content: Uint8Array): Promise<Cell[]> {
  const file = Buffer.from(content);
  return file.subarray(0, 1024).includes('%PDF-') ? readPdf(new Uint8Array(file)) : readPhoto(file);
}
