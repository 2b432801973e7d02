import { Tag } from '@/models/catalog/Tag';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { done, shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager, byStaff } from '../rest/who';
import { givesTaxReceipts } from './fiscal/document';
import { keepTerms } from './orders/earlierTerms';
import { moveTasks } from './workstations/live';

/** Adds or takes an id from the lists by which records name what applies to them. */
function link(call: Call, collection: string, field: string, id: number, isLinked: (row: Row) => boolean) {
  const { records, owner } = call;
  for (const row of records.list(collection, owner)) {
    const ids: number[] = row[field] ?? [];
    if (ids.includes(id) !== isLinked(row))
      records.update(row, { [field]: isLinked(row) ? [...ids, id] : ids.filter(one => one !== id) });
  }
  return { action: 'updated' };
}

/** Gives a tag to exactly the chosen records. */
const tagExactly =
  (collection: string, field: string): Answer =>
  call => {
    const { id } = ownRecord(call, 'tags', call.params.tagId);
    const chosen = new Set(Object.values(call.body).flat());
    return link(call, collection, field, id, row => chosen.has(row.id));
  };

const taxReceipts: Answer = ({ records, owner }) => ({
  action: givesTaxReceipts(records, owner) ? 'support' : 'unsupported',
});

const applyToAll: Answer = call => {
  const { id } = ownRecord(call, 'taxes', call.params.taxId);
  return link(call, 'items', 'itemTaxIds', id, item => item.allowedTaxes !== false);
};

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/** What is charged on top of prices, and the tags that route what was ordered. */
export const taxes: Family = {
  rules: {
    'POST TAXES_BUSINESS_APPLY': byManager(applyToAll),
    'GET BUSINESS_TAX_RECEIPT_SUPPORT': byStaff(taxReceipts),
    'GET BUSINESS_TAX_RECEIPT_SUPPORT_PUBLIC': byCustomerToo(done, taxReceipts),
    'POST TAGS_BUSINESS_BATCH_ASSIGN': byManager(permission, tagExactly('items', 'itemTagIds')),
    'POST TAGS_BUSINESS_BATCH_SUBSCRIPTIONS': byManager(permission, tagExactly('subscriptions', 'tagIds')),
  },
  resources: {
    taxes: byManager({
      model: TaxSetting,
      list: 'taxes',
      // Devices send what a tax was loaded with, which for a new one is nothing.
      prepare: (_, tax) => ({ ...tax, enabled: tax.enabled ?? true }),
      changed: keepTerms('taxes'),
    }),
    tags: byManager({
      model: Tag,
      list: 'tags',
      public: shown('id name type'),
      changed: ({ records, owner }, tag) => moveTasks(records, owner, tag),
    }),
  },
};
