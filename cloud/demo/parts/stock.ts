import { startOfDay } from '@/foundation/format/dates';
import { newUuid } from '@/foundation/uuid';
import { renewCost } from '../../families/catalog/costs';
import { book, type Line } from '../../families/inventory/book';
import { syncStock } from '../../families/inventory/sold';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

const HOUR_MS = 60 * 60 * 1000;

/** What there is: counted last night, with what has come and gone since. */
export function createStock(records: Records, owner: OwnerPath, shop: Shop) {
  const { stockroom } = shop;
  if (!stockroom) return;
  const { add, find } = adder(records, owner);
  const [main] = Object.keys(stockroom.warehouses).map((name, at) => {
    const warehouseId = add('warehouses', { name, priority: 10 - at });
    for (const [place, bin] of stockroom.warehouses[name].entries())
      add('bins', { name: bin, warehouseId, priority: 10 - place });
    return name;
  });

  // Nobody orders flour at the counter.
  const hidden = { allowedPos: false, allowedOnline: false, allowedKiosk: false, requiresPreparation: false };
  const itemCategoryId = add('item-categories', { name: stockroom.category, color: '#6E7B8B', priority: 99 });
  const left = new Map<string, Record<string, number>>();
  stockroom.pantry.forEach(({ least, left: amounts, cost, ...item }, priority) => {
    const common = { type: 'product', status: 'active', price: 0, currency: shop.currency, itemCategoryId, priority };
    const costs = { cost, costManual: cost, minStock: least, allowedStock: true };
    add('items', { ...common, ...hidden, ...costs, ...item });
    left.set(item.name, amounts);
  });
  for (const [name, { least, left: amounts }] of Object.entries(stockroom.goods)) {
    records.update(find('items', name), { allowedStock: true, minStock: least, measure: 'general', units: 'each' });
    left.set(name, amounts);
  }
  for (const [name, recipe] of Object.entries(stockroom.recipes)) {
    const itemBundles = recipe.map(([ingredient, quantity, unit], at) => {
      const { id: referenceItemId, measure } = find('items', ingredient);
      return { id: at + 1, referenceItemId, quantity, unit, measure };
    });
    const made = { allowedStock: true, stockRecipe: true, itemBundles };
    renewCost({ records, owner }, records.update(find('items', name), made));
  }

  const line = (item: Row, warehouse: string, more: object): Line => ({
    ...{ reference: newUuid(), itemId: item.id, warehouseId: find('warehouses', warehouse).id },
    ...{ inventoryBinId: null, inventoryLotId: null, type: null, quantity: null, cost: item.cost ?? 0 },
    ...more,
  });
  const morning = startOfDay(new Date());
  const at = (hours: number) => new Date(Math.min(Date.now(), morning.getTime() + hours * HOUR_MS)).toISOString();
  const counted = [...left].flatMap(([name, amounts]) =>
    Object.entries(amounts).map(([warehouse, balanceQuantity]) =>
      line(find('items', name), warehouse, { balanceQuantity }),
    ),
  );
  book(records, owner, { type: 'opening-balance' }, counted, at(-5));
  const moved = (type: string, direction: 'in' | 'out', amounts: Record<string, number>, hours: number) => {
    const lines = Object.entries(amounts).map(([name, quantity]) => {
      const [place = main] = Object.keys(left.get(name) ?? {});
      return line(find('items', name), place, { type: direction, quantity });
    });
    if (lines.length) book(records, owner, { type }, lines, at(hours));
  };
  moved('purchase', 'in', stockroom.delivered, 0.5);
  moved('damage-loss', 'out', stockroom.thrownAway, 1);
  for (const order of records.find('orders', owner, { where: { createdAt: { from: morning.toISOString() } } }))
    syncStock(records, owner, order);
}
