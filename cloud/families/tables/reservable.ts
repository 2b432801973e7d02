import { Reservation, ReservationStatus } from '@/models/reservations/Reservation';
import { RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';
import { noteReservation } from '../../rest/feed';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { changeTable, TABLES, titleOfTable } from './tableRecords';

// Guests reserve a table by its name, and it waits for them.

const { CHECKED_IN, CONFIRMED } = ReservationStatus;
const SPACES = 'reservation-spaces';
const DAY_MS = 24 * 60 * 60_000;

const spaceOf = (records: Records, { id }: Row): Row | undefined =>
  records.list(SPACES, records.ownerOf(id), { restaurantTableId: id })[0];

/** A table that somebody has drawn, or drawn otherwise, can be reserved as it is now. Its other rules stay. */
export function offerTable(records: Records, table: Row) {
  const owner = records.ownerOf(table.id)!;
  const shown = { name: titleOfTable(records, table), capacity: table.seats };
  const space = spaceOf(records, table);
  if (space) records.update(space, shown);
  else
    records.insert(SPACES, owner, {
      ...{ ...shown, restaurantTableId: table.id, enabled: true, isDefault: false },
      ...{ defaultDurationMinutes: 90, slotIntervalMinutes: 15 },
    });
}

/** Nobody reserves what is gone; whoever did finds its name. */
export function withdrawTable(records: Records, table: Row) {
  const space = spaceOf(records, table);
  if (!space) return;
  const isKnown = records.list('reservations', records.ownerOf(table.id), { reservationsSpaceId: space.id }).length > 0;
  if (isKnown) records.update(space, { enabled: false, restaurantTableId: null });
  else records.remove(space.id);
}

/** Whoever had reserved the table and sat there has left. */
export function endReserved(records: Records, table: Row) {
  const space = spaceOf(records, table);
  if (!space) return;
  const seated = { reservationsSpaceId: space.id, status: CHECKED_IN };
  for (const one of records.list('reservations', records.ownerOf(table.id), seated)) {
    const completedAt = new Date().toISOString();
    records.update(one, { status: ReservationStatus.COMPLETED, completedAt, updatedAt: completedAt });
    noteReservation(records, one.id);
  }
}

/** Shows on all devices which free tables of a business wait for somebody. */
export function holdReserved(records: Records, owner: OwnerPath) {
  const now = Date.now();
  const at = (away: number) => new Date(now + away).toISOString();
  const where = { status: [CONFIRMED, CHECKED_IN], reservedAt: { from: at(-DAY_MS), to: at(DAY_MS) } };
  const expected = records
    .find('reservations', owner, { where })
    .filter(one => new Reservation().deserialize(one).isAwaited(now));
  const held = new Set(expected.map(one => records.get(SPACES, one.reservationsSpaceId)?.restaurantTableId));
  const mark = (table: Row | null, from: Status, status: Status) => {
    if (table?.status === from && !table.currentSessionId) changeTable(records, table, { status });
  };
  for (const id of held) if (id) mark(records.get(TABLES, id), Status.AVAILABLE, Status.RESERVED);
  for (const table of records.list(TABLES, owner, { status: Status.RESERVED }))
    if (!held.has(table.id)) mark(table, Status.RESERVED, Status.AVAILABLE);
}
