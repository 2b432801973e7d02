/** @jest-environment node */
import '@cloud/testPage';
import { openTestCloud } from '@cloud/testing';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { storeItem } from './storeItem';

test('two people who edit an item at once keep what the other has changed', async () => {
  const cloud = await openTestCloud();
  const owner = { userId: null, businessId: cloud.user.businesses![0].id! };
  const client = ConnectionManager.getInstance(CatalogApi);
  const { items } = await client.retrieveItemsAndCategories(null, owner.businessId);
  const opened = items.find(({ name }) => name === 'Latte')!;
  // Both edits start from the same `opened`, so the second still holds the old price and taxes.
  // Those of the first survive only because storeItem sends on just what differs from `opened`.
  await storeItem(owner, opened.copyWith({ price: 6.5, itemTaxes: [] }), opened);
  const saved = await storeItem(owner, opened.copyWith({ description: 'With oat milk', allowedPos: false }), opened);
  expect(saved).toMatchObject({ price: 6.5, itemTaxes: [], description: 'With oat milk', allowedPos: false });
  // Neither edit touched these links, and a list that lacked them would unlink them.
  expect(saved.itemModifierAssignations).toHaveLength(opened.itemModifierAssignations!.length);
  await cloud.close();
});
