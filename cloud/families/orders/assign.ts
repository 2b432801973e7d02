import type { Records, Row } from '../../rest/records';
import { servicesOf, transactionsOf } from './refresh';

/**
 * Whose an order is, and which revenue centre has sold it, may be said or corrected after it was paid: its payments,
 * refunds and appointments are theirs, too. Call it with the order as it was and as it is now.
 */
export function assignWithOrder(records: Records, before: Row, order: Row) {
  const tell = (rows: readonly Row[], field: string, ofOrder = field) => {
    const [old, now] = [before[ofOrder] ?? null, order[ofOrder] ?? null];
    if (old === now) return;
    // What was said of one alone, such as for whom an appointment is, stays.
    for (const row of rows) if ((row[field] ?? old) === old) records.update(row, { [field]: now });
  };
  tell(transactionsOf(records, order.id), 'customerId', 'requestCustomerId');
  tell(transactionsOf(records, order.id), 'revenueCenterId');
  const refundsOf = () => records.list('order-refunds', null, { orderId: order.id });
  tell(refundsOf(), 'requestCustomerId');
  tell(refundsOf(), 'revenueCenterId');
  tell(servicesOf(records, order.id), 'customerId', 'requestCustomerId');
}
