import writeXlsxFile from 'write-excel-file/node';
import { startOfDay } from '@/foundation/format/dates';
import { toAmount } from '@/models/amounts';

/** An amount of money, which a spreadsheet writes as its reader is used to. */
interface Money {
  money: number;
}
export const money = (amount: unknown): Money => ({ money: toAmount(amount) });

/** A text, a quantity, an amount or a moment. */
export type Cell = string | number | Date | Money | null | undefined;

export const SPREADSHEET = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

const [NARROW, WIDE] = [10, 50];

/** Spreadsheets know no time zones: what the clock of the shop has said is handed over as universal time. */
const asShown = (date: Date) => new Date(date.getTime() - date.getTimezoneOffset() * 60_000);

export const isDay = (date: Date) => date.getTime() === startOfDay(date).getTime();

function toCell(value: Cell) {
  if (value === null || value === undefined || value === '') return null;
  if (value instanceof Date) return { value: asShown(value), format: isDay(value) ? 'yyyy-mm-dd' : 'yyyy-mm-dd hh:mm' };
  if (typeof value === 'object') return { value: value.money, format: '#,##0.00' };
  // A text never runs as a formula.
  return typeof value === 'string' ? { value, type: String } : { value };
}

const widthOf = (value: Cell) => (value instanceof Date ? 16 : typeof value === 'string' ? value.length + 2 : NARROW);

/** A file for spreadsheets. The first line says what stands in the columns. */
export function writeTable([head, ...lines]: readonly Cell[][]): Promise<Buffer> {
  const columns = head.map((_, at) => ({
    width: [head, ...lines].reduce((most, line) => Math.min(WIDE, Math.max(most, widthOf(line[at]))), NARROW),
  }));
  const title = head.map(value => ({ value: String(value), type: String, fontWeight: 'bold' as const }));
  return writeXlsxFile([title, ...lines.map(line => line.map(toCell))], { columns, stickyRowsCount: 1 }).toBuffer();
}
