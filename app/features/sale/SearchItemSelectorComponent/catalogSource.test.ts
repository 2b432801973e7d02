/** @jest-environment node */
import '@cloud/testPage';
import { createManyItems } from '@cloud/demo/manyItems';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { openTestShop } from '../testing';

/**
 * The spy below sits on this instance, so it counts only what loadOffer asks through it.
 */
const client = ConnectionManager.getInstance(CatalogApi);

it('reads a small catalog for each sale, and a large one for one of many or when something in it has changed', async () => {
  const { business, catalog, records, close } = await openTestShop();
  const { loadOffer } = await import('./catalogSource');
  const asked = jest.spyOn(client, 'retrieveItemsAndCategories');
  const sell = (hasNews?: boolean) => loadOffer({ businessId: business.id, showSalesCategories: true }, hasNews);
  await sell();
  await sell();
  // The spy is never reset, so the counts add up: two sales, two requests.
  expect(asked).toHaveBeenCalledTimes(2);

  createManyItems(records, `businesses/${Number(business.id)}`, 2000);
  const first = await sell();
  const second = await sell();
  // One more than before for two sales: the second was served from what the first had fetched.
  expect(asked).toHaveBeenCalledTimes(3);
  expect(second.items).toEqual(first.items);
  await sell(true);
  // News forces a request although the large catalog is still remembered; so does the invalidation
  // below.
  expect(asked).toHaveBeenCalledTimes(4);
  catalog.invalidateItemsAndCategoriesCache();
  await sell();
  expect(asked).toHaveBeenCalledTimes(5);
  await close();
});
