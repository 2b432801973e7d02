import { type InventoryMovementType as Direction, InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { Refusal } from '../../http';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { lineIdsAfter } from '../orders/lines';
import { watchLevels } from './low';

/**
 * The stock book. Everything that comes, goes or is counted is a document with lines, and this file alone turns lines into
 * stock: what lies in a place is always the sum of what its lines have changed.
 *
 * A count says how much there is, and stands: whatever happened before it, but is told, corrected or taken back later,
 * changes the difference that the count has found and not the stock.
 */

/** Where something lies. A count without a bin or lot is about all of the item in the warehouse. */
export interface Place {
  itemId: number;
  warehouseId: number;
  inventoryBinId: number | null;
  inventoryLotId: number | null;
}

export interface Line extends Place {
  reference: string;
  /** None for what was counted. */
  type: Direction | null;
  quantity: number | null;
  balanceQuantity?: number | null;
  /** What a count has found more or less, by place. */
  differences?: Difference[];
  [field: string]: unknown;
}
interface Difference extends Omit<Place, 'itemId' | 'warehouseId'> {
  quantity: number;
}

/** Sums of many small amounts stay what they are on paper: a hundred times 18 g are 1.8 kg. */
export const exact = (amount: number) => Number(amount.toFixed(9));

export const placeOf = ({ itemId, warehouseId, inventoryBinId, inventoryLotId }: Row | Place): Place => ({
  itemId,
  warehouseId,
  inventoryBinId: inventoryBinId ?? null,
  inventoryLotId: inventoryLotId ?? null,
});

const isSame = (one: Place, other: Place) =>
  one.warehouseId === other.warehouseId &&
  one.inventoryBinId === other.inventoryBinId &&
  one.inventoryLotId === other.inventoryLotId;

const covers = (count: Place, place: Place) =>
  count.itemId === place.itemId &&
  count.warehouseId === place.warehouseId &&
  (!count.inventoryBinId || count.inventoryBinId === place.inventoryBinId) &&
  (!count.inventoryLotId || count.inventoryLotId === place.inventoryLotId);

let last = 0;
/** Now. No two documents have the same moment, so that each is before or after a count. */
export function nextMoment(): string {
  last = Math.max(last + 1, Date.now());
  return new Date(last).toISOString();
}

/** What a line has changed, where. */
export function changesOf(line: Line): { place: Place; by: number }[] {
  const place = placeOf(line);
  const sign = line.type === InventoryMovementType.IN ? 1 : -1;
  if (line.type) return [{ place, by: sign * Number(line.quantity) }];
  return (line.differences ?? []).map(({ quantity, ...where }) => ({ place: { ...place, ...where }, by: quantity }));
}

// Stock ---------------------------------------------------------------------------------------------------------------

/** What there is of an item: a record for each place that holds some. */
export const stocksOf = (records: Records, owner: OwnerPath, itemId: number): Row[] =>
  records.list('stocks', owner, { itemId });

function addToStock(records: Records, owner: OwnerPath, place: Place, by: number) {
  // Nobody looks any more for what has left the catalog.
  if (!records.getOwn(owner, 'items', place.itemId)) return;
  const known = stocksOf(records, owner, place.itemId).find(row => isSame(placeOf(row), place));
  const quantity = exact((known?.quantity ?? 0) + by);
  if (!quantity) {
    if (known) records.remove(known.id);
  } else if (known) records.update(known, { quantity });
  else {
    if (!records.getOwn(owner, 'warehouses', place.warehouseId))
      throw new Refusal(409, 'inventory/place_gone', 'The warehouse of this document was deleted');
    const createdAt = new Date().toISOString();
    records.insert('stocks', owner, { ...place, quantity, ...ownerFields(owner), createdAt });
  }
}

/** The documents of an item after a moment, oldest first. */
const documentsAfter = (records: Records, owner: OwnerPath, itemId: number, at: string, type?: string) =>
  records
    .find('inventories', owner, {
      where: { createdAt: { from: at }, 'inventoryMovements[].itemId': itemId, ...(type && { type }) },
      order: 'createdAt',
    })
    .filter(({ createdAt }) => createdAt > at);

/** Something came or went at that moment. */
function move(records: Records, owner: OwnerPath, { place, by }: { place: Place; by: number }, at: string) {
  if (!by) return;
  for (const count of documentsAfter(records, owner, place.itemId, at, 'opening-balance')) {
    const lines: Line[] = count.inventoryMovements;
    const found = lines.find(line => covers(placeOf(line), place));
    if (!found) continue;
    const { inventoryBinId, inventoryLotId } = place;
    const isHere = (one: Difference) => one.inventoryBinId === inventoryBinId && one.inventoryLotId === inventoryLotId;
    const known = found.differences?.find(isHere);
    const quantity = exact((known?.quantity ?? 0) - by);
    const differences = [
      ...(found.differences ?? []).filter(one => one !== known),
      { inventoryBinId, inventoryLotId, quantity },
    ];
    const inventoryMovements = lines.map(line => (line === found ? { ...line, differences } : line));
    records.update(count, { inventoryMovements });
    return;
  }
  addToStock(records, owner, place, by);
}

/** How much there was at that moment in each place that a count is about. */
function levelsAt(records: Records, owner: OwnerPath, counted: Place, at: string): { place: Place; level: number }[] {
  const now = stocksOf(records, owner, counted.itemId).map(row => ({
    place: placeOf(row),
    by: row.quantity as number,
  }));
  const since = documentsAfter(records, owner, counted.itemId, at)
    .flatMap(({ inventoryMovements }) => (inventoryMovements as Line[]).flatMap(changesOf))
    .map(({ place, by }) => ({ place, by: -by }));
  const levels: { place: Place; level: number }[] = [];
  for (const { place, by } of [...now, ...since].filter(one => covers(counted, one.place))) {
    const known = levels.find(one => isSame(one.place, place));
    if (known) known.level = exact(known.level + by);
    else levels.push({ place, level: by });
  }
  return levels;
}

/**
 * What a count has found more or less. What is missing is taken from where goods have lain longest, so that no lot keeps
 * what is gone; what there is more lies where it was counted.
 */
function differencesOf(records: Records, owner: OwnerPath, line: Line, at: string): Difference[] {
  const counted = placeOf(line);
  const levels = levelsAt(records, owner, counted, at);
  if (!levels.some(({ place }) => isSame(place, counted))) levels.unshift({ place: counted, level: 0 });
  let left = Number(line.balanceQuantity);
  const found = levels.reverse().map(({ place, level }) => {
    const stays = Math.min(Math.max(level, 0), left);
    left = exact(left - stays);
    return { place, quantity: exact(stays - level) };
  });
  return found
    .map(({ place, quantity }) => ({
      inventoryBinId: place.inventoryBinId,
      inventoryLotId: place.inventoryLotId,
      quantity: isSame(place, counted) ? exact(quantity + left) : quantity,
    }))
    .filter(({ quantity }) => quantity);
}

function bookLine(records: Records, owner: OwnerPath, line: Line, at: string): Line {
  const booked = line.type ? line : { ...line, differences: differencesOf(records, owner, line, at) };
  for (const change of changesOf(booked)) move(records, owner, change, at);
  return booked;
}

// Documents -----------------------------------------------------------------------------------------------------------

const numbered = (documentId: number, lines: Line[]) =>
  lines.map((line, at) => ({ ...line, id: lineIdsAfter(documentId) + at + 1, inventoryId: documentId }));

/** Writes a document down with what it changes. */
export function book(records: Records, owner: OwnerPath, fields: object, lines: Line[], at = nextMoment()): Row {
  const document = records.insert('inventories', owner, {
    ...fields,
    ...ownerFields(owner),
    // Found by it when it is sent once more.
    firstReference: lines[0]?.reference ?? null,
    inventoryMovements: [],
    createdAt: at,
  });
  const booked = watchLevels(records, owner, lines, () => lines.map(line => bookLine(records, owner, line, at)));
  return records.update(document, { inventoryMovements: numbered(document.id, booked) });
}

/** Takes back what the lines of a document have changed. */
function clear(records: Records, owner: OwnerPath, document: Row): Row {
  const emptied = records.update(document, { inventoryMovements: [] });
  for (const { place, by } of (document.inventoryMovements as Line[]).flatMap(changesOf))
    move(records, owner, { place, by: -by }, document.createdAt);
  return emptied;
}

/** Other lines for a document of that day. */
export function rebook(records: Records, owner: OwnerPath, document: Row, fields: object, lines: Line[]): Row {
  return watchLevels(records, owner, [...document.inventoryMovements, ...lines], () => {
    const emptied = clear(records, owner, document);
    const booked = lines.map(line => bookLine(records, owner, line, document.createdAt));
    return records.update(emptied, { ...fields, inventoryMovements: numbered(document.id, booked) });
  });
}

export function unbook(records: Records, owner: OwnerPath, document: Row) {
  watchLevels(records, owner, document.inventoryMovements, () => clear(records, owner, document));
  records.remove(document.id);
}
