/*
 * Looks up the orders of all rows in one query and returns copies of the rows with the order's
 * sequence added.
 */
import type { OwnerPath, Records, Row } from '../../rest/records';

/** Gives rows the number by which people know their order. */
export function withSequences<Named extends Partial<Row>>(records: Records, owner: OwnerPath, rows: readonly Named[]) {
  const ids = [...new Set(rows.flatMap(({ orderId }) => orderId ?? []))];
  const known = new Map<number, unknown>(
    records
      .fieldsOf('orders', owner, ['id', 'sequence'], { where: { id: ids } })
      .map(([id, sequence]) => [id, sequence]),
  );
  // Null where the row has no orderId or this owner has no such order.
  return rows.map(row => ({ ...row, orderSequence: known.get(row.orderId) ?? null }));
}
