import { isSameAmount } from '@/models/amounts';
import type { Cell } from '../aside/readPaper';

// The lines of a supplier's delivery note or bill, told by where things stand on the paper.

export interface SupplierLine {
  /** Whatever could be a code of the item. */
  codes: string[];
  barcode: string | null;
  /** The text of its own height, and that with what stands right above and below: long names take several. */
  names: string[];
  quantity: number;
  /** As it is written behind the quantity. */
  unit: string | null;
  price: number | null;
  /** What all of it costs. */
  total: number | null;
  /** What stands below a tax of each line; some papers have a discount there. */
  tax: number | null;
  /** It stands in a table that says where quantities are. */
  isListed: boolean;
}

interface Word extends Cell {
  /** The text that it was written with. */
  from: Cell;
  value: number | null;
  unit: string | null;
}
export interface Line {
  y: number;
  height: number;
  words: Word[];
}

const HEADS = {
  quantity: /^(qty|quantity|quant|units?|pcs|cant|cantidad|unidades|uds|ud|quantitat|unitats|数量)[.:]?$/i,
  price: /^(price|precio|preu|p\.?v\.?p|单价|价格)[.:]?$/i,
  total: /^(total|amount|importe|import|valor|monto|金额|小计)[.:]?$/i,
  /** Of each line, but neither its price nor what it comes to. */
  tax: /^(itbis|iva|vat|tax|impuestos?|dto|descuento|discount|税额)[.:]?$/i,
  other:
    /^(description|item|article|product|code|sku|descripci[oó]n?|art[ií]culo|producto|c[oó]digo|ref|referencia|商品|名称)[.:]?$/i,
};
/** What comes below the items: the sums, and who has signed. */
const BELOW =
  /^(sub-?total|total|suma|iva|itbis|vat|tax|合计|总计|recibid[oa]|entregad[oa]|firma|rebut|received|delivered|signature|签收)(?![a-z])/i;
const UNITS =
  /^(kg|g|mg|lbs?|oz|l|ml|cl|gal|m|cm|pcs?|uds?|unds?|unid(ad(es)?)?|x|box|case|cajas?|fundas?|paq(uetes?)?|sacos?|doz|dozen|docenas?)\.?$/i;

/** "1,250.50", "1.250,50", "12" and "12kg". */
function readNumber(text: string): { value: number | null; unit: string | null } {
  const [, digits = '', unit = ''] = /^[$€¥]?(\d[\d.,]*)([a-z]{0,4})\.?[$€¥]?$/i.exec(text) ?? [];
  if (!digits || (unit && !UNITS.test(unit))) return { value: null, unit: null };
  const mark = Math.max(digits.lastIndexOf('.'), digits.lastIndexOf(','));
  const behind = mark < 0 ? 0 : digits.length - mark - 1;
  const isGroup = behind === 3 && /^[1-9]\d{0,2}([.,]\d{3})+$/.test(digits);
  const plain = digits.replace(/[.,]/g, '');
  const value = behind && !isGroup ? Number(`${plain.slice(0, -behind)}.${plain.slice(-behind)}`) : Number(plain);
  return { value, unit: unit.toLowerCase() || null };
}

/** The last digit of a barcode is made of the others, so a mistyped or misread one is told from it. */
export function isBarcode(text: string): boolean {
  if (!/^(\d{8}|\d{12,14})$/.test(text)) return false;
  const digits = [...text].reverse().map(Number);
  const sum = digits.reduce((total, digit, at) => total + digit * (at % 2 ? 3 : 1), 0);
  return sum % 10 === 0 && Number(text) > 0;
}

/** Some programs write a whole line as one text. */
const wordsOf = (from: Cell): Word[] => {
  const { text, x, width, ...cell } = from;
  const letter = width / Math.max(1, text.length);
  return [...text.matchAll(/\S+/g)].map(({ 0: word, index }) => ({
    ...cell,
    ...{ from, text: word, x: x + index * letter, width: word.length * letter },
    ...readNumber(word),
  }));
};

export function linesOf(cells: readonly Cell[]): Line[] {
  const lines: Line[] = [];
  for (const word of cells.flatMap(wordsOf).sort((one, other) => one.y - other.y)) {
    const last = lines.at(-1);
    if (last && word.y - last.y < Math.max(last.height, word.height) * 0.5) last.words.push(word);
    else lines.push({ y: word.y, height: word.height || 1, words: [word] });
  }
  for (const { words } of lines) words.sort((one, other) => one.x - other.x);
  return lines;
}

type Kind = keyof typeof HEADS;
type Heads = { kind: Kind; word: Word }[];

function headsOf({ words }: Line): Heads | null {
  const heads = words.flatMap(word => {
    const kind = (Object.keys(HEADS) as Kind[]).find(one => HEADS[one].test(word.text));
    return kind ? [{ kind, word }] : [];
  });
  return heads.length > 1 && heads.some(({ kind }) => kind === 'quantity') ? heads : null;
}

/** Numbers stand below the beginning, the middle or the end of their title. */
const distance = (word: Word, head: Word) =>
  Math.min(
    Math.abs(word.x - head.x),
    Math.abs(word.x + word.width - head.x - head.width),
    Math.abs(word.x + word.width / 2 - head.x - head.width / 2),
  );

function numbersIn({ words, height }: Line, heads: Heads) {
  const found: Partial<Record<Kind, Word>> = {};
  for (const word of words.filter(({ value }) => value !== null)) {
    const [nearest] = heads
      .map(({ kind, word: head }) => ({ kind, far: distance(word, head) }))
      .sort((one, other) => one.far - other.far);
    if (nearest.kind !== 'other' && nearest.far < 3 * height) found[nearest.kind] ??= word;
  }
  return found;
}

/** What one of them costs, times how many they are, is what they cost. */
const addsUp = ([quantity, price, total]: Word[]) =>
  !!total && isSameAmount(quantity.value! * price.value!, total.value!);

const USUAL: Kind[] = ['quantity', 'price', 'total'];

/**
 * Where nothing stands below its title, the quantity is the first of the numbers at the end of a line, unless that belongs
 * to the name: then the numbers are as many as the titles, or add up behind it. Some papers begin with the quantity.
 */
function numbersAtEnd({ words }: Line, heads: Heads | null): Partial<Record<Kind, Word>> {
  const lastText = words.findLastIndex(({ value, text }) => value === null && !UNITS.test(text));
  const numbers = words.slice(lastText + 1).filter(({ value }) => value !== null);
  const titles = heads ? [...new Set(heads.map(({ kind }) => kind))].filter(kind => kind !== 'other') : USUAL;
  const named = (kinds: Kind[], from: number) =>
    Object.fromEntries(kinds.map((kind, at) => [kind, numbers[from + at]]));
  const fromEnd = (kinds: Kind[]) => named(kinds, Math.max(0, numbers.length - kinds.length));
  if (heads?.[0].kind === 'quantity' && heads[1].kind === 'other' && words[0].value !== null && lastText > 0)
    return { ...fromEnd(titles.slice(1)), quantity: words[0] };
  const isWhole = heads && numbers.length >= titles.length && USUAL.every(kind => titles.includes(kind));
  const sum = isWhole ? -1 : numbers.findIndex((_, at) => addsUp(numbers.slice(at, at + 3)));
  if (sum >= 0) return named(USUAL, sum);
  return heads ? fromEnd(titles) : named(USUAL, 0);
}

const looksLikeCode = ({ text }: Word) => /^(?=.*\d)[\w./-]{3,}$/.test(text);
export const joined = (words: readonly Word[]) => words.map(({ text }) => text).join(' ');

export function readSupplierLines(cells: readonly Cell[]): SupplierLine[] {
  const lines = linesOf(cells);
  const top = lines.findIndex(line => headsOf(line));
  const heads = top < 0 ? null : headsOf(lines[top])!;
  const numbersOf = (line: Line) => {
    // Some programs set no columns, and some lines slip.
    const isOneText = line.words.every(({ from }) => from === line.words[0].from);
    const numbers = heads && !isOneText ? numbersIn(line, heads) : {};
    if (numbers.quantity) return numbers;
    const atEnd = numbersAtEnd(line, heads);
    return !heads || looksLikeCode(line.words[0]) || (isOneText && atEnd.price) ? atEnd : numbers;
  };
  const body = lines.slice(top + 1).map(line => ({ line, numbers: numbersOf(line) }));
  const isItem = ({ line, numbers }: (typeof body)[number]) =>
    !!numbers.quantity?.value && !BELOW.test(joined(line.words)) && line.words.length > 1;
  const items = body.filter(isItem);

  /** The text lines that are nearer to this item than to any other. */
  const around = (item: (typeof body)[number]) =>
    body
      .filter(
        ({ line, numbers }) =>
          !Object.keys(numbers).some(name => numbers[name as Kind]) && !BELOW.test(joined(line.words)),
      )
      .filter(({ line }) => Math.abs(line.y - item.line.y) < 2.5 * item.line.height)
      .filter(({ line }) => items.every(other => Math.abs(line.y - item.line.y) <= Math.abs(line.y - other.line.y)));

  return items.map(item => {
    const { line, numbers } = item;
    const { quantity, price, total, tax } = numbers;
    const barcode = line.words.find(({ text }) => isBarcode(text)) ?? null;
    const rest = line.words.filter(word => ![quantity, price, total, tax, barcode].includes(word));
    const behind = line.words[line.words.indexOf(quantity!) + 1];
    const unit = quantity!.unit ?? (behind && rest.includes(behind) && UNITS.test(behind.text) ? behind.text : null);
    const said = rest.filter(word => word !== behind || word.text !== unit);
    const codes = said.filter(looksLikeCode).map(({ text }) => text);
    const text = said.filter((word, at) => at > 0 || !looksLikeCode(word));
    const whole = [...around(item).map(({ line: other }) => other), { ...line, words: text }]
      .sort((one, other) => one.y - other.y)
      .map(({ words }) => joined(words));
    return {
      codes,
      barcode: barcode?.text ?? null,
      names: [...new Set([joined(text), joined(said), ...whole, whole.join(' ').trim()])].filter(Boolean),
      quantity: quantity!.value!,
      unit: unit?.toLowerCase().replace('.', '') ?? null,
      price: price?.value ?? null,
      total: total?.value ?? null,
      tax: tax?.value ?? null,
      isListed: !!heads,
    };
  });
}
