/*
 * Answers the requests that create, change or delete a stock document. What was sent is first read
 * into checked lines, so a refusal comes before anything is written. The lines then go to `book`,
 * `rebook` or `unbook`, which change the stock, and items on purchases get their cost renewed
 * afterwards. Created and changed documents go back through a composer that puts the linked
 * records in place of bare ids.
 */
import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { CostMethod } from '@/models/catalog/Item';
import {
  getFixedMovementTypeForInventoryType,
  Inventory,
  InventoryType,
  isOpeningBalanceInventoryType,
  isTransferInventoryType,
} from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { renewCost } from '../catalog/costs';
import { book, type Line, placeOf, rebook, unbook } from './book';

type Fields = Record<string, any>;

const refuse = (reason: string, message: string) => new Refusal(400, `inventory/${reason}`, message);
const TYPES: readonly unknown[] = Object.values(InventoryType);
const DIRECTIONS: readonly unknown[] = Object.values(InventoryMovementType);

/** The bin and the lot that a line names belong to its warehouse and its item. */
function requirePlace(call: Call, { itemId, warehouseId, inventoryBinId, inventoryLotId }: Fields) {
  ownRecord(call, 'items', itemId);
  ownRecord(call, 'warehouses', warehouseId);
  // A bin of another warehouse is answered like one that does not exist. A line without a bin or
  // lot skips these checks and is about the warehouse or the item as a whole.
  if (inventoryBinId && ownRecord(call, 'bins', inventoryBinId).warehouseId !== warehouseId) throw missing();
  if (inventoryLotId && ownRecord(call, 'lots', inventoryLotId).itemId !== itemId) throw missing();
}

/**
 * A count gets no type and no quantity, only its balance: the missing type is what makes
 * `bookLine` work out differences for it instead of adding or taking an amount.
 */
function readLine(call: Call, type: InventoryType, sent: Fields): Line {
  requirePlace(call, sent);
  const { transferReference = null, cost } = sent;
  // A line sent without a reference gets a new one each time, so a repeated request can only be
  // recognised if the sender names its first line.
  const common = { ...placeOf(sent as Row), reference: sent.reference ?? newUuid(), cost: toAmount(cost) };
  if (isOpeningBalanceInventoryType(type)) {
    // Zero is a valid count, for a place found empty, while a movement below needs more than zero.
    if (!(sent.balanceQuantity >= 0)) throw refuse('quantity', 'What was counted is missing');
    return { ...common, type: null, quantity: null, balanceQuantity: sent.balanceQuantity };
  }
  // The direction that belongs to the document type wins over the one sent, which counts only
  // where the type leaves it open.
  const direction = getFixedMovementTypeForInventoryType(type) ?? sent.type;
  if (!DIRECTIONS.includes(direction)) throw refuse('direction', 'Does it come or go?');
  // The sign comes from the direction alone: 5 going out is sent as 5 and booked as -5.
  if (!(sent.quantity > 0)) throw refuse('quantity', 'How much is missing');
  const isTransfer = isTransferInventoryType(type);
  return {
    ...common,
    type: direction,
    quantity: sent.quantity,
    transferReference: isTransfer ? transferReference : null,
  };
}

/** What leaves one place arrives in another. */
function requirePairs(lines: Line[]) {
  for (const line of lines) {
    const pair = lines.filter(({ transferReference }) => transferReference === line.transferReference);
    const [one, other] = pair;
    // Three lines with one reference are no pair, nor are two that both arrive. The length is
    // tested before the types because `other` is undefined for a lone line.
    const isWhole = line.transferReference && pair.length === 2 && one.type !== other.type;
    if (!isWhole || one.itemId !== other.itemId || one.quantity !== other.quantity)
      throw refuse('transfer', 'A transfer needs both of its places');
    // `placeOf` writes its keys in a fixed order, so equal text means the same place. A move
    // between two bins of one warehouse passes.
    if (JSON.stringify(placeOf(one)) === JSON.stringify(placeOf(other)))
      throw refuse('transfer', 'A transfer needs two places');
  }
}

function readDocument(call: Call) {
  const { type, reference = null, comments = null, orderId = null, inventoryMovements } = readAs(Inventory, call.body);
  if (!TYPES.includes(type)) throw refuse('type', 'What kind of document is it?');
  const lines = ((inventoryMovements ?? []) as Fields[]).map(line => readLine(call, type, line));
  // `createDocument` reads the reference of the first line, so there has to be one.
  if (!lines.length) throw refuse('empty', 'Nothing has moved');
  if (isTransferInventoryType(type)) requirePairs(lines);
  return { fields: { type, reference, comments, orderId }, lines };
}

/** Items that cost what was paid for them. */
export function renewCosts(call: Call, ...documents: Row[]) {
  const lines = documents
    .filter(({ type }) => type === InventoryType.PURCHASE)
    .flatMap(({ inventoryMovements }) => inventoryMovements as Line[]);
  // An item on several lines, or in both the old and the new document, is renewed once.
  for (const itemId of new Set(lines.map(line => line.itemId))) {
    const item = call.records.getOwn(call.owner, 'items', itemId);
    // Items gone from the catalog, without a cost method or with a cost set by hand are left as
    // they are.
    if (item?.costBaseMethod && item.costBaseMethod !== CostMethod.MANUAL) renewCost(call, item);
  }
}

/** What sales, refunds and bills have written follows them alone. */
function openDocument(call: Call): Row {
  const document = ownRecord(call, 'inventories', call.params.inventoryId);
  if (document.taken) throw new Refusal(409, 'inventory/of_order', 'This belongs to an order and changes with it');
  if (document.invoiceId)
    throw new Refusal(409, 'inventory/of_invoice', 'This belongs to an invoice and changes with it');
  if (document.expenseId) throw new Refusal(409, 'inventory/of_expense', 'This belongs to a bill and changes with it');
  return document;
}

/** A document that is sent again, because its answer was lost, is the one that is known. */
export const createDocument: Answer = call => {
  const { records, owner } = call;
  const { fields, lines } = readDocument(call);
  // Only the first line's reference is compared. The known document is returned as it stands, and
  // whatever else differs in the repeated request is ignored.
  const [known] = records.list('inventories', owner, { firstReference: lines[0].reference });
  if (known) return documentComposer(call)(known);
  const document = book(records, owner, fields, lines);
  renewCosts(call, document);
  return documentComposer(call)(document);
};

export const changeDocument: Answer = call => {
  const document = openDocument(call);
  const { fields, lines } = readDocument(call);
  // The document keeps its moment, so a later count of the same place absorbs the change: raising
  // an arrival from 5 to 8 lowers that count's difference by 3 and leaves the stock alone.
  const changed = rebook(call.records, call.owner, document, fields, lines);
  // The old document goes along so that items no longer on it are renewed too.
  renewCosts(call, document, changed);
  return documentComposer(call)(changed);
};

export const deleteDocument: Answer = call => {
  const document = openDocument(call);
  unbook(call.records, call.owner, document);
  renewCosts(call, document);
  return { action: 'deleted' };
};

const ITEM = ['id', 'name', 'sku', 'price', 'currency', 'resourceId', 'resourceUrl', 'measure', 'units'] as const;
const briefItem = (item: Row | null) =>
  item && Object.fromEntries([...ITEM, 'baseEquivalent', 'allowedStock'].map(name => [name, item[name] ?? null]));

/** Gives what lies somewhere its warehouse, bin and lot, each read once. */
export function placeComposer({ records, owner }: Call) {
  // One map serves three collections by id alone, which holds only while no id occurs in two of
  // them.
  const read = new Map<number, Row | null>();
  const link = (collection: string, id: number | null) => {
    if (!id) return null;
    // Asking `has` also remembers a record that was not found, so it is not looked up again.
    if (!read.has(id)) read.set(id, records.getOwn(owner, collection, id));
    return read.get(id)!;
  };
  return (row: Fields): Row =>
    ({
      ...row,
      warehouse: link('warehouses', row.warehouseId),
      inventoryBin: link('bins', row.inventoryBinId),
      inventoryLot: link('lots', row.inventoryLotId),
    }) as unknown as Row;
}

export function documentComposer(call: Call) {
  const compose = placeComposer(call);
  const items = new Map<number, object | null>();
  const itemOf = (id: number) => {
    if (!items.has(id)) items.set(id, briefItem(call.records.getOwn(call.owner, 'items', id)));
    return items.get(id) ?? null;
  };
  // These fields, and the differences of a count, serve the booking and stay out of the answer.
  return ({ taken, firstReference, orderRefundId, ...document }: Row): Row => ({
    ...document,
    inventoryMovements: (document.inventoryMovements as Line[]).map(({ differences, ...line }) => ({
      ...compose(line),
      item: itemOf(line.itemId),
    })),
  });
}
