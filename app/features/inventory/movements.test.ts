import { Item } from '@/models/catalog/Item';
import { Inventory, InventoryType } from '@/models/inventory/Inventory';
import { Warehouse } from '@/models/inventory/Warehouse';
import { linesFor, problemOf, withEntry } from './movements';

it.each([
  [InventoryType.OPENING_BALANCE, 0, null],
  [InventoryType.OPENING_BALANCE, null, 'inventory_required_warehouse'],
  [InventoryType.PURCHASE, 0, 'inventory_required_warehouse'],
])('an empty shelf can be counted, but nothing else is about none: %s of %s', (type, amount, problem) => {
  const item = new Item().deserialize({ id: 7, name: 'Flan' });
  const [line] = linesFor(item, type, new Warehouse().deserialize({ id: 1 }));
  const entered = withEntry(line, { amount, unit: 'each' }, type === InventoryType.OPENING_BALANCE);
  expect(problemOf(new Inventory().copyWith({ type, inventoryMovements: [entered] }))).toBe(problem);
});
