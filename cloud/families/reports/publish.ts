import { getPrettyReportName } from '@/foundation/captions/documentAttributes';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Period } from '../../rest/KeptDays';
import { inLanguageOf } from '../../rest/language';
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

/**
 * A table that a spreadsheet opens, with its times as the clocks of the shop have shown them. Its file is called by what
 * is in it and the days that it speaks of: today, unless they are given.
 */
export async function publishTable(
  call: Call,
  type: string,
  lines: readonly Cell[][],
  period: Partial<Period> = {},
): Promise<Row> {
  const clock = clockOf(call.records, call.owner);
  const days = new Set([period.from, period.to].map(end => clock.dayOf(end)));
  const name = [inLanguageOf(call, () => getPrettyReportName(type)), [...days].join(' - ')].join(' ');
  return publish(call, type, `${name}.xlsx`, SPREADSHEET, await writeTable(lines, clock.timeZone));
}
