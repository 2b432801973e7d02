/*
 * Checks the rules by which stock documents are kept: how the two lines of a transfer are paired,
 * shown and added up, and which warehouse or bin is the default. It also covers the state of an
 * item that runs low. Documents and lines are built from JSON with `deserialize`, as partial
 * objects, so fields that a case leaves out keep their defaults.
 */
import { Inventory, InventoryType, isTransferInventoryType } from './Inventory';
import { InventoryMovement } from './InventoryMovement';
import { InventoryStatsItem } from './InventoryStats';
import { getDefaultPlace } from './Warehouse';

const line = (json: object) => new InventoryMovement().deserialize(json);
const references = (lines: readonly InventoryMovement[] | null) => lines?.map(({ reference }) => reference);

test('a transfer is one row, and its two lines stay two however often it is changed', () => {
  const document = new Inventory().deserialize({ type: InventoryType.TRANSFER });
  document.addMovement(line({ reference: 'a', type: 'out', itemId: 4, quantity: 1 }));
  document.addMovement(line({ reference: 'other', type: 'out', itemId: 5, quantity: 1 }));
  const transfer = { transferReference: 't', itemId: 4, quantity: 3 };
  // Shares reference 'a' with the line added before, so the pair replaces that line of quantity 1
  // instead of joining it.
  const out = line({ ...transfer, reference: 'a', type: 'out' });
  document.upsertTransferPair(out, line({ ...transfer, reference: 'b', type: 'in' }));
  // Same transfer 't' with a new incoming line: 'c' has to push out 'b', or the transfer would
  // have three lines.
  document.upsertTransferPair(out, line({ ...transfer, reference: 'c', type: 'in' }));

  expect(isTransferInventoryType(document.type)).toBe(true);
  expect(references(document.inventoryMovements)).toEqual(['a', 'c', 'other']);
  expect(references(document.getMovementsForDisplay())).toEqual(['a', 'other']);
  expect(document.getTransferPartner(out)?.reference).toBe('c');
  // Item 4 leaves and arrives with 3 each, which makes 0; item 5 only leaves, which makes -1.
  expect([document.getNetQuantity(4), document.getNetQuantity(5)]).toEqual([0, -1]);

  // As a purchase, both lines bring something in: none of them may disappear.
  for (const movement of document.inventoryMovements ?? []) movement.type = 'in';
  expect(document.getMovementsCountForDisplay()).toBe(3);
});

test('what was counted adds nothing to what came and went', () => {
  // 5 in less 2 out is 3; the counted 7 has no type and stays out of the sum.
  const lines = [{ type: 'in', quantity: 5 }, { type: 'out', quantity: 2 }, { balanceQuantity: 7 }];
  const document = new Inventory().deserialize({ inventoryMovements: lines.map(one => ({ ...one, itemId: 4 })) });
  expect(document.getNetQuantity(4)).toBe(3);
});

test('a line keeps its name when its item changes', () => {
  const movement = new InventoryMovement().loadFromItem({ id: 4, name: 'Soap' });
  const { reference } = movement;
  expect(reference).toMatch(/^[\da-f-]{36}$/);
  expect(movement.loadFromItem({ id: 5 })).toMatchObject({ itemId: 5, quantity: 1, reference });
});

// Ids are positions counted from 1, so of 2, 5 and 5 the first 5 wins as number 3. Null ranks
// below every number, yet is still chosen when there is nothing else.
test.each([
  [[null, 2, 5, 5], 3],
  [[null, null], 1],
  [[], undefined],
])('of the priorities %j, number %p is the default', (priorities, id) => {
  const places = priorities.map((priority, index) => ({ id: index + 1, priority }));
  // The place without an id would win with its 9 if unsaved places were not left out.
  expect(getDefaultPlace([{ id: null, priority: 9 }, ...places])?.id).toBe(id);
});

// A fifth of 10 is 2, and the limit itself still counts as critical. Without a minimum, stock
// above 0 is just low.
test.each([
  [0, 10, 'out'],
  [2, 10, 'critical'],
  [3, 10, 'low'],
  [1, null, 'low'],
])('%p left with a minimum of %p is %s', (currentStock, minStock, state) => {
  expect(new InventoryStatsItem().deserialize({ currentStock, minStock }).getState()).toBe(state);
});
