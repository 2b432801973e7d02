import { heightOfRow, type Row } from './RowComponent';

/** One line of a list: a row that takes the full width, or up to as many cells as the list has columns. */
export interface Line {
  number: number;
  top: number;
  height: number;
  wide: boolean;
  rows: Row[];
}

/** Places every row before any of them is drawn. The tallest cell of a line gives its height. */
export function layoutRows(rows: Row[], columns = 1, isWide?: (row: Row) => boolean): Line[] {
  const lines: Line[] = [];
  let top = 0;
  let line: Line | undefined;
  for (const row of rows) {
    const wide = columns === 1 || (isWide?.(row) ?? false);
    if (!line || wide || line.wide || line.rows.length === columns) {
      if (line) top += line.height;
      line = { number: lines.length, top, height: 0, wide, rows: [] };
      lines.push(line);
    }
    line.rows.push(row);
    line.height = Math.max(line.height, heightOfRow(row));
  }
  return lines;
}

/** The first line that ends below the given height; the number of lines when none does. */
export function lineAt(lines: Line[], y: number) {
  let low = 0;
  let high = lines.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (lines[middle].top + lines[middle].height > y) high = middle;
    else low = middle + 1;
  }
  return low;
}

export const heightOf = (lines: Line[]) => {
  const last = lines.at(-1);
  return last ? last.top + last.height : 0;
};
