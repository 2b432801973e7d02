import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import type { Owner } from '@/foundation/session';
import type { Item } from '@/models/catalog/Item';

const idsOf = <Link extends object>(links: Link[] | null, field: keyof Link) =>
  (links ?? []).flatMap(link => (link[field] as number | null) ?? []);

/** Creates the item, or changes it. Its links travel along as lists of ids: what such a list lacks is unlinked. */
export function storeItem({ userId, businessId }: Owner, item: Item): Promise<Item> {
  const client = ConnectionManager.getInstance(CatalogApi);
  const links = [
    idsOf(item.itemAssignations, 'userId'),
    idsOf(item.itemModifierAssignations, 'itemModifierGroupId'),
    idsOf(item.itemTaxes, 'taxId'),
    idsOf(item.itemTagAssignations, 'tagId'),
  ] as const;
  return item.id
    ? client.updateItems(userId, businessId, item.id, item, ...links)
    : client.createItems(userId, businessId, item, ...links);
}
