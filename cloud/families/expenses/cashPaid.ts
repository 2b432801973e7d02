import { readDay } from '@/foundation/format/readDate';
import { ExpensePaymentType } from '@/models/documents/values';
import type { Period } from '../../rest/KeptDays';
import type { OwnerPath, Records, Row } from '../../rest/records';

// What suppliers were paid in cash is missing in a drawer, so whoever counts it has to know.

type Fields = Record<string, any>;

interface CashPaid {
  expense: Row;
  payment: Fields;
}

const DAY = 86_400_000;

/**
 * What was written down within these hours and is in no count yet, by one person or by everybody. A bill that was paid
 * days ago, and is only told now, was not paid out of this drawer.
 */
export function findCashPaid(
  records: Records,
  owners: OwnerPath | OwnerPath[],
  { from, to }: Period,
  userId: number | null,
): CashPaid[] {
  const isMeant = ({ paymentType, paymentDate, createdAt, cashReconciliationId, ...payment }: Fields) =>
    paymentType === ExpensePaymentType.CASH &&
    createdAt >= from &&
    createdAt <= to &&
    !cashReconciliationId &&
    (!userId || payment.userId === userId) &&
    (!paymentDate || readDay(paymentDate)!.getTime() + 2 * DAY > Date.parse(from));
  return records
    .find('expenses', owners, { where: { updatedAt: { from } } })
    .flatMap(expense => (expense.transactions as Fields[]).filter(isMeant).map(payment => ({ expense, payment })));
}

/** From then on no other count expects it to be missing. */
export function countCashPaid(records: Records, paid: readonly CashPaid[], cashReconciliationId: number) {
  for (const { expense, payment } of paid) {
    const { transactions } = records.get('expenses', expense.id)!;
    const counted = (transactions as Fields[]).map(one =>
      one.id === payment.id ? { ...one, cashReconciliationId } : one,
    );
    records.update(expense, { transactions: counted });
  }
}
