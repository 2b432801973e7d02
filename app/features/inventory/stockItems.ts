import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { sanitizeTerm } from '@/foundation/format/names';
import { sleep } from '@/foundation/requests';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, isCounted } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { type Inventory, InventoryType } from '@/models/inventory/Inventory';
import type { Stock } from '@/models/inventory/Stock';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const texts = textsOf(inventoryRecords);

/** As many lines as the cloud gives at once. */
const PAGE = 1000;
/** How long the screen may wait for its next turn. */
const TURN_MS = 8;

/** Everything that lies anywhere of these items, however many pages that takes. */
export async function readStocks({ userId, businessId }: Owner, itemIds: readonly number[]): Promise<Stock[]> {
  const client = ConnectionManager.getInstance(InventoryApi);
  const stocks: Stock[] = [];
  for (;;) {
    const asked = { itemIds: itemIds.join(','), from: stocks.length, limit: PAGE };
    const page = await client.retrieveStocks(userId, businessId, asked);
    stocks.push(...page);
    if (page.length < PAGE) return stocks;
  }
}

/** What was counted last, newest first. */
export function readCounts({ userId, businessId }: Owner, limit: number): Promise<Inventory[]> {
  const asked = { types: InventoryType.OPENING_BALANCE, from: 0, limit };
  return ConnectionManager.getInstance(InventoryApi).retrieveInventories(userId, businessId, asked);
}

/** An item whose stock is counted, under the title of its category. */
export interface StockItem {
  id: number;
  item: Item;
  category: string;
  /** Its name as lists are sorted by it. */
  plainName: string;
}

/** Made once for each item of the catalog that the device holds: whoever opens the page again finds it ready. */
const known = new WeakMap<Item, StockItem>();
function stockItemOf(item: Item, category: string): StockItem {
  const before = known.get(item);
  if (before?.category === category) return before;
  const made = { id: item.id!, item, category, plainName: before?.plainName ?? sanitizeTerm(item.name) };
  known.set(item, made);
  return made;
}

/**
 * The items by category, as the catalog has those, and by name. With thousands of them that takes longer than a frame may,
 * so it rests between two categories.
 */
export async function sortItems(items: readonly Item[], categories: readonly ItemCategory[]): Promise<StockItem[]> {
  const groups = new Map<number, Item[]>(categories.map(({ id }) => [Number(id), []]));
  for (const item of items.filter(isCounted)) {
    const id = Number(item.itemCategoryId);
    const group = groups.get(id);
    if (group) group.push(item);
    else groups.set(id, [item]);
  }
  const names = new Map(categories.map(({ id, name }) => [Number(id), name]));
  const sorted: StockItem[] = [];
  let began = performance.now();
  for (const [id, group] of groups) {
    const category = names.get(id) || group[0]?.itemCategory?.name || texts.inventory_stock_category;
    const stocks = group.map(item => stockItemOf(item, category));
    stocks.sort((one, other) => (one.plainName < other.plainName ? -1 : one.plainName > other.plainName ? 1 : 0));
    sorted.push(...stocks);
    if (performance.now() - began < TURN_MS) continue;
    await sleep(0);
    began = performance.now();
  }
  return sorted;
}

/** As the device has it; where one of these items is missing there, as the server has it now. */
export async function readCatalog({ userId, businessId }: Owner, itemIds: readonly number[] = []) {
  const isCustomer = ApplicationManager.getInstance().isApplicationModeCustomer();
  const manager = ItemManager.getInstance();
  const held = await manager.getItemsAndCategories(userId, businessId, false, isCustomer);
  const known = new Set(held.items.map(({ id }) => id));
  return itemIds.every(id => known.has(id))
    ? held
    : manager.renewItemsAndCategories(userId, businessId, false, isCustomer);
}
