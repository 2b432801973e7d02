import { getTimeZone, shownIn } from '@/foundation/format/clock';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { type Cell, isDay, SPREADSHEET, writeTable } from '../../table';
import { timeZoneOf } from '../business/timeZone';

/** Keeps a new document at an address that nobody can guess, for as long as it takes to open or send it. */
export async function publish(
  { files, owner }: Call,
  type: string,
  name: string,
  mime: string,
  content: Buffer,
): Promise<Row> {
  const file = new File([new Uint8Array(content)], name, { type: mime });
  const { id, url, createdAt } = await files.keep(owner, file, 'brief');
  return { id, type, resourceUrl: url, createdAt };
}

/** A table that a spreadsheet opens, with its times as the clocks of the shop have shown them. */
export async function publishTable(call: Call, type: string, lines: readonly Cell[][]): Promise<Row> {
  const timeZone = timeZoneOf(call.records, call.owner);
  const onClock = (cell: Cell) => (cell instanceof Date && !isDay(cell) ? shownIn(timeZone, cell) : cell);
  const shown = timeZone === getTimeZone() ? lines : lines.map(line => line.map(onClock));
  return publish(call, type, `${type}.xlsx`, SPREADSHEET, await writeTable(shown));
}
