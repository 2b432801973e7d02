import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi, type ItemFlagsEdit } from '@/api/catalog';
import type { Owner } from '@/foundation/session';
import type { Item } from '@/models/catalog/Item';
import { announceCatalog } from './catalogChanges';

const idsOf = <Link extends object>(links: Link[] | null, field: keyof Link) =>
  (links ?? []).flatMap(link => (link[field] as number | null) ?? []);

/** What was changed of `opened`, in the item as it is now: somebody else may have saved it meanwhile. */
function withChanges(now: Item, opened: Item, edited: Item): Item {
  const names = Object.keys(edited) as (keyof Item)[];
  const changed = names.filter(name => JSON.stringify(edited[name]) !== JSON.stringify(opened[name]));
  return now.copyWith(Object.fromEntries(changed.map(name => [name, edited[name]])));
}

/**
 * Creates the item, or changes what differs from the one that was `opened`. Its links travel along as lists of ids:
 * what such a list lacks is unlinked.
 */
export async function storeItem({ userId, businessId }: Owner, edited: Item, opened: Item): Promise<Item> {
  const client = ConnectionManager.getInstance(CatalogApi);
  const { id } = edited;
  const item = id ? withChanges(await client.retrieveItem(userId, businessId, id), opened, edited) : edited;
  const links = [
    idsOf(item.itemAssignations, 'userId'),
    idsOf(item.itemModifierAssignations, 'itemModifierGroupId'),
    idsOf(item.itemTaxes, 'taxId'),
    idsOf(item.itemTagAssignations, 'tagId'),
  ] as const;
  return id
    ? client.updateItems(userId, businessId, id, item, ...links)
    : client.createItems(userId, businessId, item, ...links);
}

/** The same change for many items at once. */
export async function editItems({ userId, businessId }: Owner, edit: ItemFlagsEdit) {
  await ConnectionManager.getInstance(CatalogApi).bulkEditItemsFlags(userId, businessId, edit);
  announceCatalog();
}
