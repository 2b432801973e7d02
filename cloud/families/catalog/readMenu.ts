import { readColumns } from './readColumns';
import { readPrice } from './readPrice';

/** One line of a written menu. */
export interface MenuItem {
  name: string;
  /** None where the line says none. */
  price: number | null;
  /** A line that says how long it takes is a service. */
  minutes: number | null;
  /** From the columns of a spreadsheet. */
  barcode?: string;
  sku?: string;
}

export interface MenuSection {
  /** None for what stands before the first title. */
  name: string | null;
  items: MenuItem[];
}

const CURRENCY = '(?:€|\\$|£|RD\\$|C\\$|eur|euros?|pesos?|d[oó]lares|dollars?|usd|dop|cad|gbp)';
/** "18 €/pers." and "18 € p.p." are the price of one. */
const ONE = '(?:p\\.?|pers\\.?|persona|person|persones?|pax|u\\.?|ud\\.?|unidad|unit|unitat)';
const EACH = `(?:\\s*(?:/|\\bpor\\b|\\bper\\b|\\bp\\.)\\s*${ONE})`;
const PRICE = new RegExp(
  `^(.*?)[\\s.:;,|…·_–—-]*(?:^|\\s|[.:;|…·_–—-]|(?=${CURRENCY}))${CURRENCY}?\\s*(\\d[\\d.,]*)\\s*${CURRENCY}?${EACH}?$`,
  'iu',
);
const MINUTES = /[\s,(·–-]*\b(\d{1,3})\s*(?:min(?:s|utes|utos|uts)?(?![a-z])\.?|分钟)\)?/i;
/** "12 € 20 min" says the same as "20 min 12 €". */
const MINUTES_LAST = new RegExp(`^(.*\\d.*?)(${MINUTES.source})$`, 'i');
const LONGEST = 300;
/** What a scanner reads from a label. Nothing costs as much. */
const BARCODE = /(?<![\d.,])(?:\d{8}|\d{12,14})(?![\d.,])/;
const FIGURE = new RegExp(`^${CURRENCY}?\\s*\\d[\\d.,]*\\s*${CURRENCY}?${EACH}?$`, 'i');
const MONEY = new RegExp(`[.,]\\d{1,2}\\b|${CURRENCY}`, 'i');
const BULLET = /^[\s•*–—·-]+/;

function readItem(written: string, price?: string): MenuItem {
  const minutes = MINUTES.exec(written);
  const name = written.replace(MINUTES, '').trim();
  return { name, price: price ? readPrice(price) : null, minutes: minutes && Number(minutes[1]) };
}

/**
 * A row of a spreadsheet as the line of a menu that it stands for. Its price is the first figure that looks like money, or
 * else the first one, since stock and cost may follow; a number before the name is that of the article.
 */
function readRow(written: string) {
  const barcode = BARCODE.exec(written)?.[0];
  const line = barcode ? written.replace(barcode, '').trim() : written;
  const cells = line.split(/[\t;]/).flatMap(cell => cell.trim() || []);
  const words = cells.filter(cell => !FIGURE.test(cell));
  if (cells.length < 2 || !words.length) return { line, codes: { ...(barcode && { barcode }) }, columns: 1 };
  const [before, after] = [cells.slice(0, cells.indexOf(words[0])), cells.slice(cells.indexOf(words[0]))];
  const figures = after.filter(cell => FIGURE.test(cell));
  const price = figures.find(cell => MONEY.test(cell)) ?? figures[0] ?? '';
  const codes = { ...(barcode && { barcode }), ...(before[0] && { sku: before[0] }) };
  return { line: `${words.join(' ')} ${price}`.trim(), codes, columns: cells.length };
}

const NUMBERED = /^(\D*\p{L}) ?\d{1,2}:?$/u;
const CATEGORY = /^(categor(y|ía|ia)|sec(tion|ción|ció)|分类|类别)$/i;

/** "Course 1" and "Course 2" count: their numbers are no prices. */
function findNumbered(lines: string[]) {
  const wordsOf = (line: string) => NUMBERED.exec(line)?.[1];
  const written = new Map<string | undefined, Set<string>>();
  for (const line of lines) written.set(wordsOf(line), (written.get(wordsOf(line)) ?? new Set()).add(line));
  return (at: number) => {
    const words = wordsOf(lines[at]);
    const leads = !!lines[at + 1] && wordsOf(lines[at + 1]) !== words;
    return leads && !!words && (CATEGORY.test(words) || written.get(words)!.size > 1);
  };
}

/** What is written as a title is one wherever it stands: "Desserts:", or "DESSERTS" among dishes in small letters. */
function findTitles(lines: string[], priced: (RegExpExecArray | null)[]) {
  const isLoud = (line: string) => line === line.toUpperCase() && line !== line.toLowerCase();
  const isQuiet = priced.some(found => found && !isLoud(found[1]));
  return (at: number) => !priced[at] && (lines[at].endsWith(':') || (isQuiet && isLoud(lines[at])));
}

/** A massage of 30 minutes and one of 60 are two things to sell. */
const tellApart = (items: MenuItem[]): MenuItem[] =>
  items.map(item => {
    const isAlone = !item.minutes || items.every(one => one === item || one.name !== item.name);
    return isAlone ? item : { ...item, name: `${item.name} ${item.minutes} min` };
  });

/**
 * Reads a menu as people write it: a line with a price at its end is an item, one without begins a category. Where blank
 * lines part the categories, one without a price among the items is an item, too.
 */
export function readMenu(text: string): MenuSection[] {
  const table = readColumns(text);
  if (table) return table;
  const rows = text
    .trim()
    .split(/\r?\n/)
    .map(one => readRow(one.slice(0, LONGEST).replace(BULLET, '').trim()));
  // The names of the columns are no category.
  const [head, next] = rows;
  if (head.columns > 1 && !/\d/.test(head.line) && next?.columns > 1) rows.shift();
  const lines = rows.map(({ line }) => line);
  const isNumbered = findNumbered(lines);
  const priced = lines.map((line, at) => (isNumbered(at) ? null : PRICE.exec(line.replace(MINUTES_LAST, '$2 $1'))));
  const isTitle = findTitles(lines, priced);
  const isParted = priced.some((found, at) => found && lines[at + 1] === '');

  const sections: MenuSection[] = [{ name: null, items: [] }];
  for (const [at, line] of lines.entries()) {
    if (!line) continue;
    const isAmongItems = isParted && !isNumbered(at) && !isTitle(at) && !!lines[at - 1];
    if (priced[at] || isAmongItems) {
      const [, written = line, price] = priced[at] ?? [];
      const item = readItem(written, price);
      if (item.name) sections.at(-1)!.items.push({ ...item, ...rows[at].codes });
    } else sections.push({ name: line.replace(/:$/, ''), items: [] });
  }
  return sections
    .filter(({ items }) => items.some(({ price }) => price !== null))
    .map(({ name, items }) => ({ name, items: tellApart(items) }));
}
