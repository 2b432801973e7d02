import { type TableKindName, tableKinds, tableOf } from '@/models/tables/furniture';
import { newTable, TABLES } from '../../families/tables/tableRecords';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** The rooms with their tables, drawn as if somebody had done it in the editor. */
export function createRooms(records: Records, owner: OwnerPath, { rooms = [] }: Shop) {
  const { add } = adder(records, owner);
  for (const { name, around, tables } of rooms) {
    const planId = add('floor-plans', { name, description: null, layout: null });
    const drawn = tables.map(({ kind, label, left, top }: { kind: TableKindName } & (typeof tables)[number]) => {
      const id = add(TABLES, newTable(planId, { label, seats: tableKinds[kind].seats }));
      return tableOf(kind, label, left, top, id);
    });
    records.update(records.get('floor-plans', planId)!, { layout: { objects: [...around, ...drawn] } });
  }
}
