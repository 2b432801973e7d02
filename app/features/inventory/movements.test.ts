/*
 * Checks how movement lines are made and judged, which warehouses a transfer suggests, and how a
 * row names a returned sale. The documents are built in memory and the helpers called directly, so
 * neither a server nor a rendered screen is needed.
 */
import { Item } from '@/models/catalog/Item';
import { Inventory, InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovement, InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { Warehouse } from '@/models/inventory/Warehouse';
import { inventoryRow } from './inventoryRow';
import { linesFor, problemOf, usualPlaces, withEntry } from './movements';

/**
 * The ids follow the order of the names: cellar is 1, counter 2 and van 3.
 */
const [cellar, counter, van] = [1, 2, 3].map(id => new Warehouse().deserialize({ id }));

it.each([
  [InventoryType.OPENING_BALANCE, 0, null],
  [InventoryType.OPENING_BALANCE, null, 'inventory_required_warehouse'],
  [InventoryType.PURCHASE, 0, 'inventory_required_warehouse'],
])('an empty shelf can be counted, but nothing else is about none: %s of %s', (type, amount, problem) => {
  const item = new Item().deserialize({ id: 7, name: 'Flan' });
  const [line] = linesFor(item, type, cellar);
  // The last argument is true only for an opening balance. There 0 is a valid count, while null
  // means that nothing was entered.
  const entered = withEntry(line, { amount, unit: 'each' }, type === InventoryType.OPENING_BALANCE);
  expect(problemOf(new Inventory().copyWith({ type, inventoryMovements: [entered] }))).toBe(problem);
});

test('the next item of a transfer goes the way of the one before, the first one to the only other warehouse', () => {
  const item = new Item().deserialize({ id: 7, name: 'Flan' });
  const idsOf = (document: Inventory, warehouses: Warehouse[]) => {
    const { from, into } = usualPlaces(document, warehouses);
    return [from?.id, into?.id];
  };
  const type = InventoryType.TRANSFER;
  const empty = new Inventory().copyWith({ type });
  // With two warehouses the target can only be the second. With three it stays undefined, so the
  // person has to choose.
  expect(idsOf(empty, [cellar, counter])).toEqual([1, 2]);
  expect(idsOf(empty, [cellar, counter, van])).toEqual([1, undefined]);
  // The existing line runs from counter to van, so 2 and 3 are expected instead of the first
  // warehouse.
  const begun = empty.copyWith({ inventoryMovements: linesFor(item, type, counter, van) });
  expect(idsOf(begun, [cellar, counter, van])).toEqual([2, 3]);
});

test('what came back of a sale that was called off is told apart from what had left', () => {
  // Both documents share type and reference, so only the direction of the line can make the names
  // differ.
  const names = [InventoryMovementType.OUT, InventoryMovementType.IN].map(type => {
    const inventoryMovements = [new InventoryMovement().copyWith({ type, quantity: 2 })];
    const document = new Inventory().copyWith({ type: InventoryType.SALE, reference: '8', inventoryMovements });
    return inventoryRow(document, { onPress: () => {}, testID: 'row' }).props.name;
  });
  expect(names).toEqual(['Sale 8', 'Back from sale 8']);
});
