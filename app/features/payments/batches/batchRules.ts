import { sumOf } from '@/models/amounts';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import {
  BatchMode,
  BatchType,
  ON_DEVICE_TERMINAL_TYPES,
  type ProcessorTerminal,
  TerminalType,
} from '@/models/payments/ProcessorTerminal';

// When the batch of a terminal closes by itself, and what its terminal can do. All times are those of the device.

interface BatchHour {
  hours: number;
  minutes: number;
}

/** Null where the text is no time of a day: then nothing closes by itself. */
export function parseBatchHour(text: string | null): BatchHour | null {
  const [, hours, minutes] = /^\s*([01]\d|2[0-3]):([0-5]\d)\s*$/.exec(text ?? '') ?? [];
  return hours ? { hours: Number(hours), minutes: Number(minutes) } : null;
}

const occurrence = (now: Date, { hours, minutes }: BatchHour, days: number) =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() + days, hours, minutes);

/** The last time at which the batch was to close. */
function getLastDue(now: Date, hour: BatchHour): Date {
  const today = occurrence(now, hour, 0);
  return today <= now ? today : occurrence(now, hour, -1);
}

/** One that has been closed, or opened, since its last due time waits for the next one. */
export function findDue(now: Date, hour: BatchHour | null, since: readonly (Date | null)[]): Date | null {
  const due = hour && getLastDue(now, hour);
  return due && since.every(moment => !moment || moment < due) ? due : null;
}

const SOON_MS = 60_000;

/** When the device is to wake up for it. A close that is due and could not be made is tried again soon. */
export function getNextAlarm(now: Date, hour: BatchHour, isDue: boolean): Date {
  if (isDue) return new Date(now.getTime() + SOON_MS);
  const today = occurrence(now, hour, 0);
  return today > now ? today : occurrence(now, hour, 1);
}

type Terminal = ProcessorTerminal | null | undefined;

export const keepsBatches = (terminal: Terminal) => !!terminal?.batchMode && terminal.batchMode !== BatchMode.NONE;

/** The hour at which its batch closes by itself, if it does. */
export const getBatchHour = (terminal: Terminal) =>
  terminal && keepsBatches(terminal) && terminal.batchType === BatchType.AUTOMATIC
    ? parseBatchHour(terminal.batchHour)
    : null;

/** Whether it can be asked for everything that it has taken since its last settlement. */
export const hasBatchHistory = (terminal: Terminal) =>
  terminal?.batchMode === BatchMode.NORMAL &&
  ON_DEVICE_TERMINAL_TYPES.includes(terminal.type) &&
  terminal.type !== TerminalType.SUNMI_SUNBAY;

/** How often money has moved: sales, and what was taken or given back. */
export const countMoves = ({ salesCount, voidCount, refundCount }: BatchTransaction) =>
  sumOf([salesCount, voidCount, refundCount], count => count);

/** There is nothing to settle. */
export const isEmptyBatch = (batch: BatchTransaction | null) => !batch || !countMoves(batch);
