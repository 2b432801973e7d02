import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { untilAnswered } from '@/api/core/untilAnswered';
import { TaxesApi } from '@/api/taxes';
import type { Owner } from '@/foundation/session';
import type { Item } from '@/models/catalog/Item';
import { Tag, TagType } from '@/models/catalog/Tag';
import type { Workstation } from '@/models/workstations/Workstation';

// What a wash tunnel switches on for each wash stands on the tag of the wash.

/** The washes of the catalog that have no such tag yet. */
export async function findNewWashes({ userId, businessId }: Owner, tags: Tag[]) {
  const known = new Set(tags.filter(({ command, workstationId }) => command || workstationId).map(({ id }) => id));
  const items = await ConnectionManager.getInstance(CatalogApi).retrieveItems(userId, businessId, false);
  return items.filter(item => item.isWash && !item.itemTagAssignations?.some(({ tagId }) => known.has(tagId)));
}

/** From now on the wash goes to this tunnel once it is paid, and switches on these outputs there. */
export async function tellTunnel(
  businessId: Owner['businessId'],
  { id, name, type }: Workstation,
  wash: Item,
  command: string,
) {
  const client = ConnectionManager.getInstance(TaxesApi);
  const place = { workstationId: id, workstationDetails: { id, name, type } };
  const terms = { name: wash.name, type: TagType.ITEMS, triggerAfterPayment: true, command, ...place };
  const tag = await untilAnswered('tellTunnel/tag', client, api =>
    api.createTag(null, businessId, new Tag().deserialize(terms)),
  );
  await untilAnswered('tellTunnel/wash', client, api =>
    api.createTagItemAssignationBatch(null, businessId, tag.id, [wash.id!]),
  );
}
