import { book, type Line } from '../families/inventory/book';
import type { OwnerPath, Records } from '../rest/records';

const ITEMS_IN_CATEGORY = 200;

/**
 * Fills the catalog of a wholesaler, for measurements: each item has the choices, tax and tag of a real one, and lies in
 * two warehouses.
 */
export function createManyItems(records: Records, owner: OwnerPath, count: number) {
  const createdAt = new Date().toISOString();
  const businessId = Number(owner.split('/')[1]);
  const idsOf = (collection: string) => records.list(collection, owner).map(row => row.id);
  const [groups, taxes, tags] = ['modifier-groups', 'taxes', 'tags'].map(idsOf);
  records.atomically(() => {
    const warehouses = ['Hall', 'Ramp'].map(
      (name, at) => records.insert('warehouses', owner, { name, priority: 2 - at, businessId, createdAt }).id,
    );
    const received: Line[] = [];
    let itemCategoryId = 0;
    for (let at = 0; at < count; at++) {
      const place = at % ITEMS_IN_CATEGORY;
      if (!place) {
        const name = `Aisle ${at / ITEMS_IN_CATEGORY + 1}`;
        itemCategoryId = records.insert('item-categories', owner, { name, priority: at, businessId, createdAt }).id;
      }
      const { id: itemId } = records.insert('items', owner, {
        type: 'product',
        name: `Article ${at + 1}`,
        description: 'Packed by the dozen',
        sku: `ART-${at + 1}`,
        barcode: String(2_100_000_000_000 + at),
        price: 1 + (at % 97) / 4,
        currency: 'usd',
        status: 'active',
        itemCategoryId,
        priority: place,
        allergens: at % 3 ? [] : ['gluten'],
        allowedTaxes: true,
        allowedStock: true,
        minStock: 5,
        itemModifierGroupIds: at % 4 ? [] : groups.slice(0, 2),
        itemTaxIds: taxes.slice(0, 1),
        itemTagIds: tags.slice(0, 1),
        businessId,
        createdAt,
      });
      for (const [ramp, warehouseId] of warehouses.entries())
        received.push({
          ...{ reference: `${itemId} ${warehouseId}`, itemId, warehouseId, inventoryBinId: null, inventoryLotId: null },
          ...{ type: 'in', quantity: 1 + ((at * 7) % 90) + ramp },
        });
      if (place < ITEMS_IN_CATEGORY - 1 && at < count - 1) continue;
      book(records, owner, { type: 'purchase' }, received.splice(0));
    }
  });
}
