/** @jest-environment node */
import '@cloud/testPage';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { openTestShop } from '../testing';

const client = ConnectionManager.getInstance(CatalogApi);

it('fetches a catalog for one sale of many, and whenever something in it has changed', async () => {
  const { business, catalog, close } = await openTestShop();
  const { loadOffer } = await import('./catalogSource');
  const asked = jest.spyOn(client, 'retrieveItemsAndCategories');
  const sell = (hasNews?: boolean) => loadOffer({ businessId: business.id, showSalesCategories: true }, hasNews);
  const first = await sell();
  const second = await sell();
  expect(asked).toHaveBeenCalledTimes(1);
  expect(second.items).toEqual(first.items);
  await sell(true);
  expect(asked).toHaveBeenCalledTimes(2);
  catalog.invalidateItemsAndCategoriesCache();
  await sell();
  expect(asked).toHaveBeenCalledTimes(3);
  await close();
});
