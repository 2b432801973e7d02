import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { RefundInventoryType } from '@/models/orders/OrderRefund';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { isBegun, wantedLines } from '../orders/lines';
import { book, changesOf, exact, type Line, nextMoment, unbook } from './book';
import { needsOfLine, takeFrom, warehouseOf } from './needs';

type Fields = Record<string, any>;

/** What an order line has taken by now: so many units of this. */
interface Taken {
  lineId: number;
  units: number;
  what: string;
}

const DONE = ['in-progress', 'completed'];

/** Modifiers belong to the line as it is, not to each unit. */
function whatOf({ itemId, warehouseId, modifiersDetails }: Fields, units: number) {
  const modifiers = (modifiersDetails ?? []).map(({ itemModifierId, quantity }: Fields) => [itemModifierId, quantity]);
  return JSON.stringify([itemId, warehouseId ?? null, ...(modifiers.length ? [units, modifiers] : [])]);
}

/** Products go as soon as an order is begun, what a service needs when somebody begins it. */
function linesOf(records: Records, order: Row): { line: Fields; units: number }[] {
  const services = records.list('services', null, { orderId: order.id });
  const idle = new Set(
    services
      .filter(({ status }) => !DONE.includes(status))
      .flatMap(one => one.serviceItems.map((item: Fields) => item.id)),
  );
  return wantedLines(records, order, services).map(({ line, left }) => {
    const units = toAmount(line.quantity ?? 1);
    // What came back with its refund was taken, even if the order is called off afterwards.
    return { line, units: isBegun(order) && !idle.has(line.id) ? units : units - left };
  });
}

const salesOf = (records: Records, owner: OwnerPath, orderId: number) =>
  records
    .list('inventories', owner, { orderId })
    .filter(({ type, orderRefundId }) => type === 'sale' && !orderRefundId);

function takenBefore(documents: Row[]): Map<number, Taken> {
  return new Map(documents.flatMap(({ taken }) => taken as Taken[]).map(one => [one.lineId, one]));
}

/** Lines that bring back a share of what an order line has taken, to where it came from. */
function bringBack(documents: Row[], lineId: number, share: number): Line[] {
  const changes = documents
    .flatMap(({ inventoryMovements }) => inventoryMovements as Line[])
    .filter(line => line.sourceOrderProductId === lineId)
    .flatMap(line => changesOf(line).map(({ place, by }) => ({ line, place, by })));
  const places = new Map<string, { line: Line; by: number }>();
  for (const { line, place, by } of changes) {
    const key = JSON.stringify(place);
    places.set(key, { line, by: (places.get(key)?.by ?? 0) + by });
  }
  return [...places.values()]
    .filter(({ by }) => exact(by) < 0)
    .map(({ line: { id: _, ...line }, by }) => ({
      ...line,
      reference: newUuid(),
      type: InventoryMovementType.IN,
      quantity: exact(-by * share),
    }));
}

/** A till without a network tells of its sales later, and old sales are opened again: the goods left when they did. */
function momentOf({ createdAt, orderStatus, orderStatusChanges = [] }: Row, isFirst: boolean): string {
  const toldAt = orderStatusChanges[0]?.createdAt;
  if (!isFirst || orderStatus !== 'completed' || !toldAt) return nextMoment();
  const isTold = Date.parse(toldAt) - Date.parse(createdAt) > 1000;
  const at = isTold ? createdAt : orderStatusChanges.at(-1).createdAt;
  return Date.now() - Date.parse(at) < 1000 ? nextMoment() : at;
}

/**
 * Takes what an order has sold from the stock: each time only the difference to what it has taken before, whoever saves,
 * pays, cancels or opens it again.
 */
export function syncStock(records: Records, owner: OwnerPath, order: Row) {
  if (warehouseOf(records, owner) === null) return;
  const documents = salesOf(records, owner, order.id);
  const before = takenBefore(documents);
  const lines = linesOf(records, order);
  const taken: Taken[] = [];
  const movements: Line[] = [];
  const giveBack = (one: Taken, units: number) => {
    movements.push(...bringBack(documents, one.lineId, units / one.units));
    taken.push({ ...one, units: one.units - units });
  };
  for (const one of before.values())
    if (one.units && !lines.some(({ line }) => line.id === one.lineId)) giveBack(one, one.units);
  for (const { line, units } of lines) {
    const what = whatOf(line, units);
    const known = before.get(line.id);
    const isOther = !!known?.units && known.what !== what;
    if (isOther) giveBack(known, known.units);
    const had = isOther ? 0 : (known?.units ?? 0);
    if (units < had) giveBack(known!, had - units);
    if (units <= had) continue;
    const warehouseId = warehouseOf(records, owner, line.warehouseId)!;
    const about = { sourceOrderProductId: line.id, sourceItemId: line.itemId ?? null };
    const needs = needsOfLine(records, owner, line, units - had);
    if (!needs.length && !had) continue;
    movements.push(...needs.flatMap(need => takeFrom(records, owner, warehouseId, need, about)));
    taken.push({ lineId: line.id, units, what });
  }
  if (!taken.length) return;
  const at = momentOf(order, !documents.length);
  book(
    records,
    owner,
    { type: InventoryType.SALE, orderId: order.id, reference: order.sequence, taken },
    movements,
    at,
  );
}

// Refunds --------------------------------------------------------------------------------------------------------------

/** Brings back what comes with a refund. What is broken is written off again, so that the loss is seen. */
function bookRefund(records: Records, owner: OwnerPath, refund: Row) {
  const documents = refund.orderId ? salesOf(records, owner, refund.orderId) : [];
  const before = takenBefore(documents);
  const about = { orderId: refund.orderId ?? null, orderRefundId: refund.id, reference: refund.reference, taken: [] };
  for (const type of Object.values(RefundInventoryType)) {
    const lines = (refund.products as Fields[])
      .filter(one => (one.inventoryType ?? RefundInventoryType.RETURN) === type)
      .flatMap(({ orderProductId, itemId, quantity }): Line[] => {
        const known = before.get(orderProductId);
        if (known?.units) return bringBack(documents, orderProductId, quantity / known.units);
        const warehouseId = warehouseOf(records, owner)!;
        const own = { sourceItemId: itemId ?? null, sourceOrderProductId: orderProductId ?? null };
        return needsOfLine(records, owner, { itemId }, quantity).map(need => ({
          ...own,
          ...need,
          ...{ warehouseId, inventoryBinId: null, inventoryLotId: null },
          reference: newUuid(),
          type: InventoryMovementType.IN,
          cost: 0,
        }));
      });
    const isLost = type === RefundInventoryType.DAMAGE_LOSS;
    const lost = isLost ? lines.map(line => ({ ...line, reference: newUuid(), type: InventoryMovementType.OUT })) : [];
    if (lines.length) book(records, owner, { ...about, type }, [...lines, ...lost]);
  }
}

/** Keeps the goods of a refund with it: they come back once, and are gone again when it is canceled. */
export function syncRefund(records: Records, refund: Row) {
  const owner = records.ownerOf(refund.id)!;
  if (warehouseOf(records, owner) === null) return;
  const documents = records.list('inventories', owner, { orderRefundId: refund.id });
  if (refund.status === 'canceled') for (const document of documents) unbook(records, owner, document);
  else if (!documents.length) bookRefund(records, owner, refund);
}
