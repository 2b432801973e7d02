import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, type Rule, type Rules, requireManager } from '../rest/call';
import type { Row } from '../rest/records';
import { ownRecord, type Resource } from '../rest/resources';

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
  (collection: string, field: string): Rule =>
  call => {
    requireManager(call, BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT);
    const { id } = ownRecord(call, 'tags', call.params.tagId);
    const chosen = new Set(Object.values(call.body).flat());
    return link(call, collection, field, id, row => chosen.has(row.id));
  };

/** Only Dominican businesses give their customers numbered tax receipts. */
const taxReceipts: Rule = ({ records, owner }) => {
  const business = records.get('businesses', Number(owner.split('/')[1]));
  return { action: business?.businessDetail?.address?.country?.isoCode2 === 'do' ? 'support' : 'unsupported' };
};

export const taxRules: Rules = {
  'POST TAXES_BUSINESS_APPLY': call => {
    requireManager(call);
    const { id } = ownRecord(call, 'taxes', call.params.taxId);
    return link(call, 'items', 'itemTaxIds', id, item => item.allowedTaxes !== false);
  },
  'GET BUSINESS_TAX_RECEIPT_SUPPORT': taxReceipts,
  'GET BUSINESS_TAX_RECEIPT_SUPPORT_PUBLIC': taxReceipts,
  'POST TAGS_BUSINESS_BATCH_ASSIGN': tagExactly('items', 'itemTagIds'),
  'POST TAGS_BUSINESS_BATCH_SUBSCRIPTIONS': tagExactly('subscriptions', 'tagIds'),
};

export const taxResources: Record<string, Resource> = {
  taxes: { list: 'taxes' },
  tags: { list: 'tags', open: true },
};
