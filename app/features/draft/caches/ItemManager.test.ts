/** @jest-environment node */
import '@cloud/testPage';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { openTestShop } from '@/features/draft/testing';
import { Item } from '@/models/catalog/Item';
import { Warehouse } from '@/models/inventory/Warehouse';

/**
 * Tests spy on this client to count the catalog's requests, and also edit through it directly, so
 * that the catalog isn't told of the change.
 */
const client = ConnectionManager.getInstance(CatalogApi);

/**
 * One shop serves all the tests, so lists that a test sets on its catalog are still there for the
 * next one.
 */
let shop: Awaited<ReturnType<typeof openTestShop>>;
beforeAll(async () => {
  shop = await openTestShop();
});
afterAll(() => shop.close());

test('a catalog is at hand at once, and the next reader gets what has changed', async () => {
  const { catalog, business } = shop;
  const read = () => catalog.getItemsAndCategories(null, business.id);
  const asked = jest.spyOn(client, 'retrieveItemsAndCategories');
  // Waits for the latest request, then for one timer turn, so that the promise callbacks that
  // store the answer have run before anything is peeked at.
  const renewed = async () => {
    await asked.mock.results.at(-1)!.value;
    await new Promise(resolve => setTimeout(resolve));
  };

  const first = await read();
  // Empties only the caller's own array; the second read still finds Latte because each reader
  // gets a copy of the list.
  first.items.length = 0;
  await renewed();
  const second = await read();
  const latte = second.items.find(item => item.name === 'Latte')!;
  await renewed();
  const unchanged = catalog.peekItemsAndCategories(null, business.id)!;
  // The same object, not just an equal one: a renewal that brings no change keeps the items that
  // screens already hold.
  expect(unchanged.items.find(item => item.name === 'Latte')).toBe(latte);

  await client.updateItems(null, business.id, latte.id, latte.copyWith({ price: 5.5 }));
  // This read still answers with the held price of 5, and starts the request that brings 5.5.
  expect((await read()).items.find(item => item.name === 'Latte')!.price).toBe(5);
  await renewed();
  expect(catalog.peekItemsAndCategories(null, business.id)!.items.find(item => item.name === 'Latte')!.price).toBe(5.5);
  // One request for each of the three reads; peeking asks for nothing.
  expect(asked).toHaveBeenCalledTimes(3);

  catalog.invalidateItemsAndCategoriesCache(null, business.id);
  expect(catalog.peekItemsAndCategories(null, business.id)).toBeNull();
});

test('a category is known to whoever has only sold from the catalog', async () => {
  const { catalog, business } = shop;
  const [{ id, name }] = (await catalog.getItemsAndCategories(null, business.id)).categories;
  // With the manager's own list empty, the category can only come from the catalog held for the
  // acting owner.
  catalog.setItemCategories([]);
  expect(catalog.retrieveItemCategory(id)?.name).toBe(name);
});

test('items that a kiosk hides are fetched when one of its steps names them', async () => {
  const { catalog, records } = shop;
  const [mug] = records.list('items', null, { name: 'Enamel Mug' });
  await catalog.loadData();
  catalog.items = catalog.items.filter(({ id }) => id !== mug.id);
  const asked = jest.spyOn(catalog, 'getItemsAndCategories');
  // Zero, negatives and words that make NaN are dropped, and the last id is at hand, so nothing is
  // left to fetch.
  await catalog.ensureItems([0, -3, 'a word', catalog.items[0].id]);
  expect(asked).not.toHaveBeenCalled();
  await catalog.ensureItems([String(mug.id), mug.id]);
  expect(catalog.retrieveItem(mug.id)?.name).toBe('Enamel Mug');
});

test('an item that moves is listed in its new category alone', async () => {
  const { catalog, business, events } = shop;
  catalog.setItemCategories(await client.retrieveItemsCategories(null, business.id));
  const [coffee, tea] = catalog.getItemCategories();
  const changed: unknown[] = [];
  events.subscribeEvent('CATEGORY_CHANGED', ({ itemCategory }) => changed.push(itemCategory?.name));
  const mocha = coffee.items!.find(item => item.name === 'Mocha')!.copyWith({ itemCategoryId: tea.id });
  // The new category is refreshed and announced before the old one, hence the order of names
  // expected below.
  catalog.setItemInsideCategory(mocha);
  expect(catalog.getItemCategories().filter(({ items }) => items!.some(({ id }) => id === mocha.id))).toEqual([tea]);
  expect(changed).toEqual(['Tea & Chocolate', 'Coffee']);
});

// An empty term matches even outside the category, while "cafe" must also be in it. "8410" finds
// barcode 84100 only when parts of codes count.
test.each([
  ['', 8, true, false],
  ['CAFE', null, true, false],
  ['cafe', 8, false, false],
  ['84100', null, true, false],
  ['8410', null, false, false],
  ['8410', null, true, true],
  ['ab-1', null, true, false],
  [' 57 ', null, true, false],
])('searching "%s" in category %s', (term, categoryId, found, partOfCode) => {
  const { catalog, app } = shop;
  jest.spyOn(app, 'isScannerSkuBestMatchEnabled').mockReturnValue(partOfCode);
  const fields = { id: 57, name: 'Café con leche', itemCategoryId: 7, barcode: '84100', reference: 'AB-1' };
  expect(catalog.matchesItemSearchTerm(new Item().deserialize(fields), term, categoryId)).toBe(found);
});

test('lines are taken from the warehouse that comes first', () => {
  const warehouses = [null, 2, 2].map((priority, id) => new Warehouse().deserialize({ id, priority }));
  // Null ranks below every number, and of the two with priority 2 the earlier stays.
  expect(shop.catalog.pickHighestPriorityWarehouse(warehouses)).toBe(warehouses[1]);
  // A lone warehouse without a priority is still chosen, since there is no best yet to compare it
  // with.
  expect(shop.catalog.pickHighestPriorityWarehouse(warehouses.slice(0, 1))).toBe(warehouses[0]);
  expect(shop.catalog.pickHighestPriorityWarehouse([])).toBeNull();
});
