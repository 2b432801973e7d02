import { randomUUID } from 'node:crypto';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';
import { ownerFields, type Records, type Row } from '../../rest/records';

/** The party at a table while it sits there, and afterwards what it had. */
export const SESSIONS = 'table-sessions';
export const TABLES = 'tables';

/** A table without guests. Its code stands in the link that guests scan, so nobody may guess that of the next one. */
export const newTable = (restaurantFloorplanId: number, { label, seats }: { label: string; seats: number | null }) => ({
  ...{ restaurantFloorplanId, label, seats, code: randomUUID().slice(0, 13) },
  ...{ status: Status.AVAILABLE, currentSessionId: null },
});

/** With its party, as floor plans show it. */
export const tableView = (records: Records, { ...table }: Row): Row => ({
  ...table,
  currentSession: table.currentSessionId ? records.get(SESSIONS, table.currentSessionId) : null,
});

/** With its room, as the team calls it: each room may have a table 1. */
export function titleOfTable(records: Records, { label, restaurantFloorplanId }: Row): string {
  const plan = records.get('floor-plans', restaurantFloorplanId) as Partial<FloorPlan> | null;
  return [plan?.name, label].filter(Boolean).join(' ');
}

/** Where the guests of a party sit. */
export function nameOfTable(records: Records, sessionId: unknown): string | null {
  const session = sessionId ? records.get(SESSIONS, Number(sessionId)) : null;
  const table = session && records.get(TABLES, session.restaurantTableId);
  return table && titleOfTable(records, table);
}

const date = (value: string | null | undefined) => (value ? new Date(value) : null);

/** Tells all devices how a table is now; `session` is the party that this is about, which may have left. */
export function shareTable(records: Records, table: Row, session: Row | null = null) {
  const owner = records.ownerOf(table.id)!;
  const { businessId = null, userId = null } = ownerFields(owner);
  const current = table.currentSessionId ? records.get(SESSIONS, table.currentSessionId) : null;
  const party = session ?? current;
  records.share(`tables/${table.id}`, {
    ...(businessId ? { businessId } : { memberIds: [records.get('users', userId!)?.firebaseId ?? null] }),
    restaurantTableId: table.id,
    restaurantTableStatus: table.status,
    currentSessionId: table.currentSessionId ?? null,
    updatedAt: new Date(),
    ...(party && {
      id: party.id,
      openedAt: date(party.openedAt),
      closedAt: date(party.closedAt),
      joinedSessionId: party.joinedSessionId ?? null,
      ordersCount: party.ordersCount ?? 0,
      customersCount: party.customersCount ?? null,
      customerId: party.customerId ?? null,
      customerLabel: party.customerLabel ?? null,
      serverUserId: party.serverUserId ?? null,
    }),
  });
}

/** Writes what has changed of a table, and tells everybody. */
export function changeTable(records: Records, table: Row, change: object, session?: Row | null): Row {
  const changed = records.update(table, { ...change, updatedAt: new Date().toISOString() });
  shareTable(records, changed, session);
  return changed;
}
