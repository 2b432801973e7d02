/*
 * Keeps running sums of the money that moves at a terminal. batchAt finds the terminal and its
 * owner, batchFor returns the open batch or starts one, and countInBatch then adds amounts to the
 * batch whose id it is given.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { OwnerPath, Records, Row } from '../../rest/records';

const EMPTY = {
  salesCount: 0,
  voidCount: 0,
  refundCount: 0,
  grossSalesAmount: 0,
  voidAmount: 0,
  refundAmount: 0,
  subtotalAmount: 0,
  taxAmount: 0,
  tipAmount: 0,
  netAmount: 0,
};
type BatchChange = Partial<typeof EMPTY>;

export const openBatchOf = (records: Records, owner: OwnerPath, terminalId: number): Row | null =>
  records.list('batches', owner, { terminalId, status: 'open' })[0] ?? null;

/** The one open batch of a terminal; the first money that moves there opens it. */
export function batchFor(records: Records, owner: OwnerPath, terminal: Row, currency: string): Row | null {
  if (terminal.batchMode === 'none') return null;
  const known = openBatchOf(records, owner, terminal.id);
  if (known) return known;
  const now = new Date().toISOString();
  // Counts the terminal's batches whatever their status: after three, the next is number 4.
  // Numbers stay unique only while batches are kept.
  const sequenceNumber = records.list('batches', owner, { terminalId: terminal.id }).length + 1;
  return records.insert('batches', owner, {
    ...EMPTY,
    terminalId: terminal.id,
    merchantId: terminal.merchantId,
    status: 'open',
    sequenceNumber,
    currency,
    openedAt: now,
    createdAt: now,
  });
}

/** Where money counts that has just moved at that terminal: a closed batch stays as the bank has settled it. */
export function batchAt(records: Records, terminalId: unknown, currency: string): Row | null {
  const terminal = terminalId ? records.get('terminals', Number(terminalId)) : null;
  return terminal && batchFor(records, records.ownerOf(terminal.id)!, terminal, currency);
}

/**
 * Without an id or a matching batch nothing happens. The status is not looked at here; batchFor
 * has chosen an open batch beforehand.
 */
export function countInBatch(records: Records, batchId: unknown, change: BatchChange) {
  const batch = batchId ? records.get('batches', Number(batchId)) : null;
  if (!batch) return;
  // Only the fields named in the change are written. Rounding each new sum keeps fractions from
  // piling up: 0.1 plus 0.2 is stored as 0.3.
  const sums = Object.entries(change).map(([field, amount]) => [field, round(toAmount(batch[field]) + amount)]);
  records.update(batch, { ...Object.fromEntries(sums), updatedAt: new Date().toISOString() });
}
