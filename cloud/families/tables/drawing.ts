import type { Canvas, CanvasObject } from '@/models/tables/canvas';
import { Refusal } from '../../http';
import type { Records, Row } from '../../rest/records';
import { offerTable, withdrawTable } from './reservable';
import { newTable, shareTable, TABLES } from './tableRecords';

type Label = string;
const labelOf = ({ metadata }: CanvasObject): Label =>
  String(metadata?.label ?? '')
    .trim()
    .slice(0, 20);
const isTable = ({ metadata }: CanvasObject) => !!metadata && (!!metadata.id || metadata.seats !== undefined);

/** Tables that nobody draws any more go, unless guests sit there. */
export function removeTable(records: Records, table: Row) {
  if (table.currentSessionId)
    throw new Refusal(409, 'table/occupied', `Guests sit at table ${table.label}: it cannot be taken away now`);
  withdrawTable(records, table);
  records.remove(table.id);
  records.share(`tables/${table.id}`, null);
}

/**
 * Brings the tables of a plan in line with its drawing, and answers the drawing with their numbers: a table that is new
 * there gets a record, and the record of one that was taken out goes.
 */
export function drawTables(records: Records, plan: Row): Row {
  const owner = records.ownerOf(plan.id)!;
  const canvas: Canvas = typeof plan.layout === 'string' ? JSON.parse(plan.layout) : (plan.layout ?? {});
  const known = new Map(
    records.list(TABLES, owner, { restaurantFloorplanId: plan.id }).map(table => [table.id, table]),
  );
  const objects = (canvas.objects ?? []).map(shape => {
    if (!isTable(shape)) return shape;
    const fields = { label: labelOf(shape), seats: Number(shape.metadata!.seats) || null };
    const table = known.get(Number(shape.metadata!.id));
    // A copy of a table is another one.
    if (table) known.delete(table.id);
    const isSame = table && table.label === fields.label && table.seats === fields.seats;
    const drawn = isSame
      ? table
      : table
        ? records.update(table, fields)
        : records.insert(TABLES, owner, { ...newTable(plan.id, fields), createdAt: new Date().toISOString() });
    if (!isSame) offerTable(records, drawn);
    if (!table) shareTable(records, drawn);
    const { id } = drawn;
    return { ...shape, metadata: { ...shape.metadata, id } };
  });
  for (const table of known.values()) removeTable(records, table);
  return records.update(plan, { layout: { ...canvas, objects } });
}
