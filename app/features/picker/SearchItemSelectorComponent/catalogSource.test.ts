/** @jest-environment node */
import '@cloud/testPage';
import { createManyItems } from '@cloud/demo/manyItems';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { openTestShop } from '@/features/draft/testing';

const client = ConnectionManager.getInstance(CatalogApi);

it('sells a large catalog at the prices of now, and reads it again only when something in it has changed', async () => {
  const { business, records, close } = await openTestShop();
  // Loaded after the shop is open, unlike the imports at the top, which run before it.
  const { loadOffer } = await import('./catalogSource');
  createManyItems(records, `businesses/${Number(business.id)}`, 3000);
  const sizes: number[] = [];
  client.http.interceptors.response.use(response => {
    // A response without a body counts as length 0, so the list tells a catalog that was sent from
    // one that was not.
    if (response.config.url?.includes('item-categories')) sizes.push(String(response.data ?? '').length);
    return response;
  });
  const sell = async () => {
    const { items } = await loadOffer({ businessId: business.id, showSalesCategories: true });
    return items.find(({ name }) => name === 'Latte')!;
  };

  const latte = await sell();
  // Compared by identity: the second sale must hand out the very same item object, not an equal
  // copy.
  expect(await sell()).toBe(latte);
  // Both sales asked the server, but the second answer was empty.
  expect(sizes).toEqual([expect.any(Number), 0]);
  records.update(records.list('items', null, { name: 'Latte' })[0], { price: 9 });
  expect((await sell()).price).toBe(9);
  await close();
});
