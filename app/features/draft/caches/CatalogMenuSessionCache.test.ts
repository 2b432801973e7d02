/** @jest-environment node */
import '@cloud/testPage';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { openTestShop } from '@/features/draft/testing';
import { CatalogMenu } from '@/models/catalog/CatalogMenu';

const client = ConnectionManager.getInstance(CatalogMenusApi);

let shop: Awaited<ReturnType<typeof openTestShop>>;
/**
 * Only the type is taken here; the module itself loads in beforeAll, once the shop is open.
 */
let menus: typeof import('./CatalogMenuSessionCache').CatalogMenuSessionCache;
let menuId: number;
beforeAll(async () => {
  shop = await openTestShop();
  menus = (await import('./CatalogMenuSessionCache')).CatalogMenuSessionCache;
  menuId = (await client.retrieveCatalogMenus(null, shop.business.id))[0].id!;
});
afterAll(() => shop.close());
beforeEach(() => {
  // Spies on the client, the clock and setInterval would otherwise reach into the next test. The
  // cached menus go too, so each test begins by reading from the server.
  jest.restoreAllMocks();
  menus.invalidate(null);
});
const prices = (menu: CatalogMenu | null) =>
  Object.fromEntries(menu!.buildSaleCatalog().items.map(({ name, price }) => [name, price]));

test('a sale from a menu costs what the menu says', async () => {
  const { orders, user, business, line, total } = shop;
  const menu = await menus.ensureLoaded(menuId);
  expect(prices(menu)).toMatchObject({ Latte: 4.5, 'Filter Coffee': 2.5, 'Butter Croissant': 3.83, Cappuccino: 4.75 });
  expect(menus.get(menuId)).toBe(menu);
  shop.choose({ taxSaleIncluded: true });
  orders.initializeForSale(user, business);
  orders.setCatalogMenuId(menuId);
  // Latte brings its menu price along and Mocha brings none. The total of 10 leaves 5.5 for the
  // Mocha line.
  orders.setProducts('unassigned', null, [line('Latte', { price: 4.5 }), line('Mocha')]);
  expect((await total()).total).toBe(10);
});

test('categories that come without their items are filled', async () => {
  const { business } = shop;
  const bare = (await client.retrieveCatalogMenu(null, business.id, menuId)).copyWith();
  // A menu without items is not usable, so renew asks for the items of each category. Only
  // retrieveCatalogMenu is mocked, so those still come from the test shop.
  for (const category of bare.categories!) category.items = null;
  jest.spyOn(client, 'retrieveCatalogMenu').mockResolvedValue(bare);
  expect(prices(await menus.ensureLoaded(menuId))).toMatchObject({ Latte: 4.5, 'Butter Croissant': 3.83 });
});

test('without the server the menu is the one at hand, or none', async () => {
  jest.spyOn(client, 'retrieveCatalogMenu').mockRejectedValue(new Error('No connection'));
  // beforeEach has emptied the cache, so there is no earlier menu to fall back on and the failure
  // ends in null.
  expect(await menus.ensureLoaded(menuId)).toBeNull();
  expect(menus.hasUsableMenu(null)).toBe(false);
});

test('what is saved keeps the price of its menu, and what comes after its hours costs what it does then', async () => {
  const { app, orders, user, business, line, save } = shop;
  const { turnToMenuOfNow } = await import('@/features/draft/customerMenu');
  shop.choose({ taxSaleIncluded: true });
  app.keepScheduledMenus(business.id, []);
  orders.initializeForSale(user, business);
  orders.setCatalogMenuId(menuId);
  orders.setProducts('unassigned', null, [line('Latte', { price: 4.5 })]);
  expect(turnToMenuOfNow(orders)).toBe(false);
  // Nothing but the order has changed since the check above: once a saved order is taken up again,
  // it turns away from the menu. Its saved Latte stays at 4.5, and the one added next costs 5.
  orders.setOrderForUpdate(await save());
  expect(turnToMenuOfNow(orders)).toBe(true);
  orders.setProducts('unassigned', null, [...orders.products, line('Latte')]);
  expect((await save()).products?.map(({ price }) => price)).toEqual([4.5, 5]);
});

test('an untouched till turns to the menu whose hours have come, without what has run out, hands back in time, and forgets a deleted one', async () => {
  const { app, orders, user, business, records } = shop;
  const { loadOffer } = await import('@/features/picker/SearchItemSelectorComponent/catalogSource');
  const { followMenuOfNow } = await import('@/features/draft/customerMenu');
  // The spy still starts the real timer. It is there to get hold of the callback, so that the test
  // can run a tick by hand.
  const everyMinute = jest.spyOn(global, 'setInterval');
  const [before, menu] = [app.getDefaultCatalogMenuId(), records.list('menus', null, { id: menuId })[0]];
  // These hours span the day, so the menu is due at practically whatever time the test runs.
  records.update(menu, { scheduled: true, dayStartHour: '00:00', dayEndHour: '23:59' });
  records.update(records.list('items', null, { name: 'Latte' })[0], { allowedPos: false });
  orders.initializeForSale(user, business);
  orders.setCatalogMenuId(null);
  let stop = () => {};
  // Waits until followMenuOfNow reports back, as the switch to the menu is not there at once.
  await new Promise<void>(resolve => {
    stop = followMenuOfNow(orders, resolve);
  });
  expect(orders.catalogMenuId).toBe(menuId);
  const { items } = await loadOffer({ businessId: business.id, catalogMenuId: menuId, showSalesCategories: true });
  expect(items.map(({ name }) => name)).toContain('Cappuccino');
  expect(items.map(({ name }) => name)).not.toContain('Latte');

  // The clock now says 23:59 and the menu below ends at 15:00, so the next tick finds its hours
  // over and goes back to the default menu.
  jest.spyOn(Date.prototype, 'getHours').mockReturnValue(23);
  jest.spyOn(Date.prototype, 'getMinutes').mockReturnValue(59);
  app.keepScheduledMenus(business.id, [
    new CatalogMenu().copyWith({ id: menuId, scheduled: true, dayEndHour: '15:00' }),
  ]);
  // This takes the latest interval started, so nothing may start another one after
  // followMenuOfNow.
  everyMinute.mock.lastCall![0]();
  expect(orders.catalogMenuId).toBe(before);
  stop();

  // All tests share this menu, so the one that deletes it has to come last. The croissant then
  // costs the 4.25 of the catalog, not the 3.83 of the menu.
  await client.deleteCatalogMenu(null, business.id, menuId);
  const { items: all } = await loadOffer({ businessId: business.id, catalogMenuId: menuId });
  expect(all.find(({ name }) => name === 'Butter Croissant')!.price).toBe(4.25);
});
