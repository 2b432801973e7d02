import { newUuid } from '@/foundation/uuid';
import { isCounted } from '@/models/catalog/Item';
import { InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { book, type Line, placeOf, rebook, unbook } from '../inventory/book';
import { renewCosts } from '../inventory/documents';
import { toStockUnit } from '../inventory/needs';

// What came with a bill: one document of the stock for each, which says the same as its lines.

/** Lines count what somebody buys, the stock may weigh it. A unit costs what the bill says, without taxes. */
function movementOf({ records, owner }: Call, line: Row): Line[] {
  const item = line.trackInventory && line.warehouseId ? records.getOwn(owner, 'items', line.itemId) : null;
  if (!item || !isCounted(item)) return [];
  const quantity = toStockUnit(item, line.quantity);
  const cost = Number((line.subtotal / quantity).toPrecision(12));
  return [{ ...placeOf(line), reference: newUuid(), type: InventoryMovementType.IN, quantity, cost }];
}

const documentOf = ({ records, owner }: Call, { id }: Row): Row | undefined =>
  records.list('inventories', owner, { expenseId: id })[0];

/** Brings the stock in line with the bill: the goods arrive once, and a correction moves the difference. */
export function bookGoods(call: Call, expense: Row) {
  const { records, owner } = call;
  const known = documentOf(call, expense);
  const lines = (expense.items as Row[]).flatMap(line => movementOf(call, line));
  if (!lines.length) return returnGoods(call, expense);
  const reference = expense.supplierBillNumber ?? expense.sequence;
  const document = known
    ? rebook(records, owner, known, { reference }, lines)
    : book(records, owner, { type: InventoryType.PURCHASE, expenseId: expense.id, reference }, lines);
  renewCosts(call, ...(known ? [known] : []), document);
}

export function returnGoods(call: Call, expense: Row) {
  const known = documentOf(call, expense);
  if (!known) return;
  unbook(call.records, call.owner, known);
  renewCosts(call, known);
}
