import writeXlsxFile from 'write-excel-file/node';
import { aheadOfUtc } from '@/foundation/format/clock';
import { toAmount } from '@/models/amounts';

/** An amount of money, which a spreadsheet writes as its reader is used to. */
interface Money {
  money: number;
}
export const money = (amount: unknown): Money => ({ money: toAmount(amount) });

/** A day without a time, such as `2026-03-01`. */
interface Day {
  day: string;
}

/** A text, a quantity, an amount, a day or a moment. */
export type Cell = string | number | Date | Day | Money | null | undefined;

export const SPREADSHEET = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

const [NARROW, WIDE] = [10, 50];

function toCell(value: Cell, timeZone: string) {
  if (value === null || value === undefined || value === '') return null;
  // Spreadsheets know no time zones: what the clocks of the shop have said is handed over as universal time.
  if (value instanceof Date)
    return { value: new Date(value.getTime() + aheadOfUtc(value, timeZone)), format: 'yyyy-mm-dd hh:mm' };
  if (typeof value === 'object' && 'day' in value) return { value: new Date(value.day), format: 'yyyy-mm-dd' };
  if (typeof value === 'object') return { value: value.money, format: '#,##0.00' };
  // A text never runs as a formula.
  return typeof value === 'string' ? { value, type: String } : { value };
}

const widthOf = (value: Cell) => (value instanceof Date ? 16 : typeof value === 'string' ? value.length + 2 : NARROW);

/** A file for spreadsheets, with moments as the clocks of a place show them. The first line says what stands in the columns. */
export function writeTable([head, ...lines]: readonly Cell[][], timeZone: string): Promise<Buffer> {
  const columns = head.map((_, at) => ({
    width: [head, ...lines].reduce((most, line) => Math.min(WIDE, Math.max(most, widthOf(line[at]))), NARROW),
  }));
  const title = head.map(value => ({ value: String(value), type: String, fontWeight: 'bold' as const }));
  return writeXlsxFile([title, ...lines.map(line => line.map(cell => toCell(cell, timeZone)))], {
    columns,
    stickyRowsCount: 1,
  }).toBuffer();
}
