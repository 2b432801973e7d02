import type { Cell } from '../aside/readPaper';
import { joined, linesOf, readSupplierLines, type SupplierLine } from './supplierLines';

// What a supplier's bill says besides its lines. What cannot be told for certain stays empty: somebody fills it in.

export interface SupplierBill {
  /** All of it, to find who has sent it. */
  text: string;
  /** Who has sent it, as its head says; a tax number may also be the buyer's. */
  supplier: string | null;
  taxIds: string[];
  number: string | null;
  /** The Dominican tax receipt. */
  ncf: string | null;
  /** Days as `2026-03-01`. */
  date: string | null;
  dueDate: string | null;
  tax: number | null;
  total: number | null;
  lines: SupplierLine[];
}

/** A number behind one of these titles: "Invoice no. 2026/114", "Factura nº A-12". */
const numberAfter = (titles: string) =>
  new RegExp(
    `\\b(?:${titles})(?=[\\s.:#º°-])[\\s.:#-]*(?:(?:no|n[uú]m(?:ero|ber)?|nr)\\b[\\s.:#-]*|(?:n[º°]|[#º°])[\\s.:#-]*)?([a-z0-9][\\w/-]*\\d[\\w/-]*|\\d+)`,
    'i',
  );
const NUMBER = numberAfter('invoice|bill|factura|fra|发票');
const NOTE_NUMBER = numberAfter('delivery note|packing slip|albar[aá]n|albarà|remito|conduce');
const NCF = /\b([BE]\d{10,12})\b/;
const DUE = /\b(due|vence|vencimiento|venciment)\b|到期/i;
/** Until when a Dominican supplier may use the numbers of his receipts. */
const NUMBERS_END =
  /\b(v[aá]lid[oa]s?|venc\w*( del?| la)*( e-?ncf| ncf| secuencia| comprobante))\b\D*\d+[/.-]\d+[/.-]\d+/gi;
const DATE = /\b(\d{4})-(\d{1,2})-(\d{1,2})\b|\b(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})\b/;
const TAX = /^(iva|itbis|vat|(sales\s+)?tax|impuestos?)\b/i;
const TOTAL = /^((grand\s+)?total|amount due|total a pagar|合计|总计)\b/i;

/** "RNC: 1-01-00012-3", "NIF B58378432". */
const TAX_ID = /\b(?:rnc|c[eé]dula|[nc]\.?i\.?f\.?|tax id|vat(?: no)?)[\s.:#nº°-]*([a-z]?\d[\d-]{6,13}[a-z]?)\b/gi;
/** Lines of the head that name nobody. */
const NO_NAME =
  /^(\P{Script=Latin}|(invoice|bill|factura|fra|comprobante|conduce|albar[aàá]n?|delivery|original|copia|copy|fecha|date|data|rnc|[nc]\.?i\.?f|tel|cliente?|customer|bill to|page|p[aá]gina|n[uú]m|ncf|e-?ncf)(?![a-zà-ÿ]))/iu;
const HEAD_LINES = 4;

/** The name that a paper begins with, without the address behind it. */
const nameAtHead = (texts: readonly string[]) =>
  texts
    .slice(0, HEAD_LINES)
    .find(text => !NO_NAME.test(text))
    ?.split(/,| {2,}| \d/)[0]
    .trim() || null;

/** What is no day of the calendar was misread. */
function readDay(text: string, monthFirst: boolean): string | null {
  const found = DATE.exec(text);
  if (!found) return null;
  const [, year, month, day, one, other, late] = found;
  const parts = year ? [year, month, day] : [late, ...(monthFirst ? [one, other] : [other, one])];
  const written = parts.map(part => part.padStart(2, '0')).join('-');
  const date = new Date(`${written}T00:00:00Z`);
  return !Number.isNaN(+date) && date.toISOString().startsWith(written) ? written : null;
}

const numberIn = (texts: readonly string[], title: RegExp) =>
  texts.map(text => title.exec(text)?.[1]).find(one => one && !DATE.test(one) && !NCF.test(one)) ?? null;

/** By which the supplier knows a delivery; some send the bill along in place of a note. */
export function readNoteNumber(cells: readonly Cell[]): string | null {
  const texts = linesOf(cells).map(({ words }) => joined(words));
  return numberIn(texts, NOTE_NUMBER) ?? numberIn(texts, NUMBER);
}

export function readSupplierBill(cells: readonly Cell[], monthFirst: boolean): SupplierBill {
  const lines = linesOf(cells);
  const texts = lines.map(({ words }) => joined(words));
  const amountAfter = (title: RegExp) => {
    // The last one counts: a page may carry its own sum over to the next.
    const line = lines.findLast((_, at) => title.test(texts[at]));
    return line?.words.findLast(({ value, text }) => value !== null && !text.endsWith('%'))?.value ?? null;
  };
  const dated = texts.map(text => text.replace(NUMBERS_END, '')).filter(text => DATE.test(text));
  const due = dated.find(text => DUE.test(text)) ?? '';
  // Both days may stand side by side.
  const issued = dated.map(text => (text === due ? text.slice(0, text.search(DUE)) : text));
  return {
    text: texts.join('\n'),
    supplier: nameAtHead(texts),
    taxIds: [...texts.join('\n').matchAll(TAX_ID)].map(([, taxId]) => taxId),
    number: numberIn(texts, NUMBER),
    ncf: NCF.exec(texts.join('\n'))?.[1] ?? null,
    date: issued.map(text => readDay(text, monthFirst)).find(Boolean) ?? null,
    dueDate: readDay(due.slice(due.search(DUE)), monthFirst),
    tax: amountAfter(TAX),
    total: amountAfter(TOTAL),
    lines: readSupplierLines(cells).filter(({ price, total }) => price !== null || total !== null),
  };
}
