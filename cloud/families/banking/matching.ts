import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { OwnerPath, Records, Row } from '../../rest/records';

// Finds what a line of the bank has paid: a closed card batch, or a bill that was paid by transfer or still waits for it.

export const LINES = 'bank-lines';
export const LINKS = 'bank-line-links';

const DAY_MS = 24 * 60 * 60 * 1000;
/** Money is on its way for some days, and over a weekend longer. */
const MOST_DAYS = 5;
/** What the processor keeps of a batch. */
const MOST_MISSING = 0.05;

interface Candidate {
  entityType: 'batch' | 'expense';
  entityId: number;
  amount: number;
  date: string;
}

const isNear = (line: Row, date: string) =>
  Math.abs(Date.parse(line.transactionDate) - Date.parse(date)) <= MOST_DAYS * DAY_MS;

const batchesFor = (records: Records, owner: OwnerPath): Candidate[] =>
  records.list('batches', owner, { status: 'closed' }).map(({ id, netAmount, closedAt }) => ({
    ...{ entityType: 'batch', entityId: id, amount: toAmount(netAmount), date: closedAt },
  }));

/** Each payment by transfer, and what is still open of a bill. */
const expensesFor = (records: Records, owner: OwnerPath): Candidate[] =>
  records.list('expenses', owner).flatMap(expense => {
    const { id: entityId, total, paid, expenseStatus, invoiceDate, createdAt } = expense;
    const transfers = ((expense.transactions ?? []) as Row[]).filter(one => one.paymentType === 'bank-transfer');
    const rest = round(toAmount(total) - toAmount(paid));
    const entityType = 'expense' as const;
    return [
      ...transfers.map(one => ({ entityType, entityId, amount: one.amount, date: one.paymentDate ?? one.createdAt })),
      ...(expenseStatus === 'open' && rest > 0
        ? [{ entityType, entityId, amount: rest, date: invoiceDate ?? createdAt }]
        : []),
    ];
  });

/** The one that fits best and is tied to no other line, nor was rejected for this one. */
export function suggest(records: Records, owner: OwnerPath) {
  const links = records.list(LINKS, owner);
  const standing = links.filter(({ status }) => status !== 'rejected');
  const linked = new Set(standing.map(({ lineId }) => lineId));
  const taken = new Set(standing.map(one => `${one.entityType} ${one.entityId}`));
  const rejected = new Set(links.map(one => `${one.lineId} ${one.entityType} ${one.entityId}`));
  const [batches, expenses] = [batchesFor(records, owner), expensesFor(records, owner)];
  for (const line of records.list(LINES, owner)) {
    if (linked.has(line.id) || line.reviewStatus === 'ignored') continue;
    const isCredit = line.direction === 'credit';
    const differenceOf = ({ amount }: Candidate) => round(line.amount - amount);
    const most = isCredit ? line.amount * MOST_MISSING : 0;
    const [best] = (isCredit ? batches : expenses)
      .filter(one => isNear(line, one.date) && Math.abs(differenceOf(one)) <= most)
      .filter(({ entityType, entityId }) => !taken.has(`${entityType} ${entityId}`))
      .filter(({ entityType, entityId }) => !rejected.has(`${line.id} ${entityType} ${entityId}`))
      .sort((one, other) => Math.abs(differenceOf(one)) - Math.abs(differenceOf(other)));
    if (!best) continue;
    const { entityType, entityId, amount: expectedAmount } = best;
    taken.add(`${entityType} ${entityId}`);
    records.insert(LINKS, owner, {
      ...{ lineId: line.id, entityType, entityId, expectedAmount, amountDifference: differenceOf(best) },
      ...{ matchType: 'suggested', status: 'suggested' },
    });
  }
}
