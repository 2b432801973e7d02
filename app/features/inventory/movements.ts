import { newUuid } from '@/foundation/uuid';
import type { Item } from '@/models/catalog/Item';
import { ItemUnits } from '@/models/catalog/ItemUnits';
import {
  getFixedMovementTypeForInventoryType,
  type Inventory,
  type InventoryType,
  isOpeningBalanceInventoryType,
  isTransferInventoryType,
} from '@/models/inventory/Inventory';
import { InventoryMovement, InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { fromStock, measureOf, stockUnitOf, toStock, usualUnitOf } from './stockQuantity';

/** What somebody has entered, in her unit. */
export interface Entry {
  amount: number | null;
  unit: ItemUnits;
}

/** As it was entered, else in the unit that people count the item in. */
export function entryOf(line: InventoryMovement, isCount: boolean): Entry {
  const { item, originalQuantity, originalUnit } = line;
  if (originalQuantity !== null && originalUnit) return { amount: originalQuantity, unit: originalUnit };
  const inStock = isCount ? line.balanceQuantity : line.quantity;
  const unit = item ? usualUnitOf(item) : ItemUnits.EACH;
  return { amount: inStock === null || !item ? inStock : fromStock(inStock, unit, item), unit };
}

/** The line with what was entered, converted into the unit of its item's stock. */
export function withEntry(line: InventoryMovement, { amount, unit }: Entry, isCount: boolean) {
  const { item } = line;
  const inStock = amount === null || !item ? amount : toStock(amount, unit, item);
  return line.copyWith({
    quantity: isCount ? null : inStock,
    balanceQuantity: isCount ? inStock : null,
    ...(item && { measure: measureOf(item), unit: stockUnitOf(item), originalMeasure: measureOf(item) }),
    originalUnit: unit,
    originalQuantity: amount,
  });
}

/** The direction that a line has in a document of this type. */
const directionIn = (type: InventoryType | null, before: InventoryMovement['type']) =>
  isOpeningBalanceInventoryType(type)
    ? null
    : (getFixedMovementTypeForInventoryType(type) ?? before ?? InventoryMovementType.IN);

/** From where and to where the next item most likely goes: as the one before, else from the warehouse that is used first. */
export function usualPlaces(document: Inventory, warehouses: readonly Warehouse[]) {
  const last = document.getMovementsForDisplay().at(-1);
  const from = last?.warehouse ?? getDefaultPlace(warehouses);
  const others = warehouses.filter(({ id }) => id !== from?.id);
  const into = (last && document.getTransferPartner(last)?.warehouse) ?? (others.length === 1 ? others[0] : null);
  return { from, into };
}

/** What of a delivery has come with its bill, the newest of them, unless another delivery was written down since. */
export function cameBilled({ inventoryMovements }: Inventory, newestFirst: readonly Inventory[]) {
  const lastOf = ({ itemId }: InventoryMovement) =>
    newestFirst.find(({ inventoryMovements: lines }) => lines?.some(line => line.itemId === itemId));
  const goods = (inventoryMovements ?? []).filter(line => lastOf(line)?.expenseId);
  return { goods, bill: newestFirst.find(one => goods.some(line => lastOf(line) === one)) };
}

/** One piece of an item; a transfer has a second line, for where it goes. */
export function linesFor(
  item: Item,
  type: InventoryType | null,
  warehouse: Warehouse | null,
  into: Warehouse | null = null,
): InventoryMovement[] {
  const place = { warehouse, warehouseId: warehouse?.id ?? null, type: directionIn(type, null) };
  const one = new InventoryMovement().loadFromItem(item).copyWith(place);
  const line = withEntry(one, { amount: 1, unit: usualUnitOf(item) }, isOpeningBalanceInventoryType(type));
  if (!isTransferInventoryType(type)) return [line];
  const transferReference = newUuid();
  const goal = { warehouse: into, warehouseId: into?.id ?? null };
  return [
    line.copyWith({ type: InventoryMovementType.OUT, transferReference }),
    line.copyWith({ type: InventoryMovementType.IN, transferReference, reference: newUuid(), ...goal }),
  ];
}

/**
 * The same lines in a document of another type. What was moved between two places was bought, sold or counted once; what
 * was bought and is now a transfer still lacks the place where it goes.
 */
export function changeType(document: Inventory, type: InventoryType): Inventory {
  const isCount = isOpeningBalanceInventoryType(type);
  const lines = document.getMovementsForDisplay().flatMap(line => {
    const amount = line.quantity ?? line.balanceQuantity;
    const own = line.copyWith({
      type: directionIn(type, line.transferReference ? null : line.type),
      quantity: isCount ? null : amount,
      balanceQuantity: isCount ? amount : null,
      transferReference: null,
    });
    if (!isTransferInventoryType(type)) return [own];
    const partner = document.getTransferPartner(line);
    if (partner) return [line, partner];
    const transferReference = newUuid();
    return [
      own.copyWith({ type: InventoryMovementType.OUT, transferReference }),
      own.copyWith({
        ...{ type: InventoryMovementType.IN, transferReference, reference: newUuid(), id: null },
        ...{ warehouse: null, warehouseId: null, inventoryBin: null, inventoryBinId: null },
      }),
    ];
  });
  return document.copyWith({ type, inventoryMovements: lines });
}

/** A transfer goes with both of its lines. */
export function withoutLine(document: Inventory, line: InventoryMovement): Inventory {
  const partner = document.getTransferPartner(line);
  const lines = (document.inventoryMovements ?? []).filter(
    ({ reference }) => reference !== line.reference && reference !== partner?.reference,
  );
  return document.copyWith({ inventoryMovements: lines });
}

const PLACE = ['warehouseId', 'inventoryBinId', 'inventoryLotId'] as const;
/** Nothing moves from a place to itself. */
export const staysWhereItIs = (from: InventoryMovement, to: InventoryMovement) =>
  PLACE.every(name => (from[name] ?? null) === (to[name] ?? null));

/** Why a document cannot be saved yet, by the name of the text that says so. */
export function problemOf(document: Inventory) {
  const { type } = document;
  if (!type) return 'inventory_required_type';
  if (!document.getMovementsCountForDisplay()) return 'inventory_movement_empty_title';
  const isCount = isOpeningBalanceInventoryType(type);
  const lacksSomething = (line: InventoryMovement) =>
    (!isCount && !line.type) ||
    !line.warehouseId ||
    !line.itemId ||
    // An empty shelf is counted, too.
    !(isCount ? line.balanceQuantity !== null : Number(line.quantity) > 0) ||
    (isTransferInventoryType(type) && !document.getTransferPartner(line));
  if (document.inventoryMovements?.some(lacksSomething)) return 'inventory_required_warehouse';
  const stays = (line: InventoryMovement) => {
    const partner = isTransferInventoryType(type) && document.getTransferPartner(line);
    return partner && staysWhereItIs(line, partner);
  };
  return document.inventoryMovements?.some(stays) ? 'inventory_transfer_same_location' : null;
}
