import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { SESSIONS, shareTable, TABLES } from './tableRecords';

// What an order has to do with the table at which it is served.

export const sessionClosed = () =>
  new Refusal(409, ErrorReferences.TABLE_SESSION_CLOSED, 'These guests have left the table');

/** Where a party is now: it may have joined others since a device has read it. */
export function findParty(records: Records, owner: OwnerPath, id: unknown): Row | null {
  let session = records.getOwn(owner, SESSIONS, id);
  while (session?.joinedSessionId) session = records.get(SESSIONS, session.joinedSessionId);
  return session;
}

/** The party to which a new order belongs. No order is left at a table where nobody sits. */
export function seatOf(records: Records, owner: OwnerPath, sessionId: unknown): number | null {
  if (!sessionId) return null;
  const session = findParty(records, owner, sessionId);
  if (!session || session.closedAt) throw sessionClosed();
  return session.id;
}

/** Counts the orders of a party anew, after some have come or gone. */
export function countOrders(records: Records, sessionId: unknown) {
  const session = sessionId ? records.get(SESSIONS, Number(sessionId)) : null;
  if (!session) return;
  const orders = records.list('orders', records.ownerOf(session.id), { restaurantTableSessionId: session.id });
  const ordersCount = orders.filter(({ orderStatus }) => orderStatus !== 'canceled').length;
  if (ordersCount === session.ordersCount) return;
  const changed = records.update(session, { ordersCount });
  const table = records.get(TABLES, session.restaurantTableId);
  if (table?.currentSessionId === session.id) shareTable(records, table, changed);
}
