import type { Call } from '../../rest/call';
import { timeZoneOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import { type Cell, SPREADSHEET, writeTable } from '../../table';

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
  const content = await writeTable(lines, timeZoneOf(call.records, call.owner));
  return publish(call, type, `${type}.xlsx`, SPREADSHEET, content);
}
