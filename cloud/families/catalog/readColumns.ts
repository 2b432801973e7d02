import type { MenuItem, MenuSection } from './readMenu';
import { readPrice } from './readPrice';

/** How people call the columns of a list of articles. Each takes the first one that is left to it. */
const TITLES = {
  category: /categor|famil|gr[ou]+p|sec[ct]i|分类|类别/i,
  barcode: /barcode|barras|barres|\bean|gtin|upc|条形?码/i,
  sku: /sku|c[oó]d|ref|n[uú]m|#|编号|货号/i,
  price: /^(?!.*cost).*(price|precio|preu|pvp|价)/i,
  minutes: /minut|dura|时长/i,
  name: /nam|nom|item|art[ií]c|prod|serv|descr|名|商品/i,
};
type Column = keyof typeof TITLES;
const MARKS = ['\t', ';', ','];
const LONGEST = 300;

/** What stands in quotation marks is one cell, whatever is in it. */
const cellsOf = (line: string, mark: string) =>
  line
    .slice(0, LONGEST)
    .split(new RegExp(`${mark}(?=(?:[^"]*"[^"]*")*[^"]*$)`))
    .map(cell =>
      cell
        .trim()
        .replace(/^"(.*)"$/, '$1')
        .replaceAll('""', '"'),
    );

function findColumns(titles: string[]) {
  const places = new Map<Column, number>();
  for (const [column, title] of Object.entries(TITLES) as [Column, RegExp][]) {
    const place = titles.findIndex((one, at) => title.test(one) && ![...places.values()].includes(at));
    if (place >= 0) places.set(column, place);
  }
  return places;
}

const figureIn = (cell: string) => /\d[\d.,]*/.exec(cell)?.[0];

/** A table whose first row names its columns, such as the exported catalog; null for all other texts. */
export function readColumns(text: string): MenuSection[] | null {
  const [head, ...lines] = text.trim().split(/\r?\n/);
  const mark = MARKS.find(one => head.includes(one) && lines[0]?.includes(one));
  if (!mark) return null;
  const places = findColumns(cellsOf(head, mark));
  if (!places.has('name') || !places.has('price')) return null;
  const categories = new Map<string, MenuItem[]>();
  for (const line of lines) {
    const cells = cellsOf(line, mark);
    const read = (column: Column) => cells[places.get(column) ?? -1] ?? '';
    const [name, category, sku, barcode] = [read('name'), read('category'), read('sku'), read('barcode')];
    if (!name) continue;
    const [price, minutes] = [figureIn(read('price')), figureIn(read('minutes'))];
    const item = {
      name,
      price: price ? readPrice(price) : null,
      minutes: minutes ? Number.parseInt(minutes, 10) : null,
    };
    if (!categories.has(category)) categories.set(category, []);
    categories.get(category)!.push({ ...item, ...(barcode && { barcode }), ...(sku && { sku }) });
  }
  // "Prices in euros, service included" begins a menu, and names no columns.
  if (![...categories.values()].flat().some(({ price }) => price !== null)) return null;
  return [...categories].map(([name, items]) => ({ name: name || null, items }));
}
