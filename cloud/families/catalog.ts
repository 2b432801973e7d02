/*
 * Answers reads of the catalog, for staff and for customers, and gathers the rules and resources
 * through which managers change it. The staff and public routes share the same readers:
 * readCategories for items grouped under their categories, readItems for a flat list, readItem for
 * one. They differ in the wrapper, since the public ones also hand over a list of fields. Reads by
 * professional go through readCategories too, narrowed to the items assigned to that person.
 */
import { CostElement } from '@/models/catalog/CostElement';
import { Item } from '@/models/catalog/Item';
import { ItemAssignation } from '@/models/catalog/ItemAssignation';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type Call, JsonText, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { groupBy } from '../rest/groupBy';
import type { OwnerPath, Records, Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager, byStaff, unlessKnown } from '../rest/who';
import { assignationRules, withPerson } from './catalog/assignations';
import { itemFields } from './catalog/customers';
import { editingRules } from './catalog/editing';
import { addCatalog, addToCategory } from './catalog/fromText';
import { byPriority, itemComposer, itemView } from './catalog/items';

/**
 * Query parameter on the left, item field that it checks on the right.
 */
const CHANNELS = { filterOnline: 'allowedOnline', filterKiosk: 'allowedKiosk', filterPos: 'allowedPos' };

/**
 * Collections given to unlessKnown along with the staff's full category list; the reads by
 * professional and the public ones go without it.
 */
const MADE_OF = [
  ...['item-categories', 'items', 'item-assignations', 'users', 'coupons'],
  ...['modifier-groups', 'modifiers', 'taxes', 'tags', 'entity-options', 'cash-discount-settings'],
];

/** The categories with their items; under a filter only those that still have some. */
function readCategories(call: Call, performedBy: number | null = null) {
  const { records, owner, query } = call;
  const wants = (name: string) => query.get(name) === 'true';
  // Fields that must not be false: with filterOnline=true and filterPos=true this is
  // ['allowedOnline', 'allowedPos'], and an item has to pass both. A value other than 'true'
  // counts as no filter.
  const closed = Object.entries(CHANNELS).flatMap(([filter, field]) => (wants(filter) ? [field] : []));
  // Null means no restriction, while an empty set means somebody who performs nothing and so lets
  // no item through.
  const own = performedBy ? new Set(ownAssignations(records, owner, performedBy).map(one => one.itemId)) : null;
  // An item is held back only where its field is exactly false, so one that never had the field
  // set passes. The status is checked inside the loop over the channels: without a channel filter
  // inactive items stay in the list.
  const shown = (item: Row) =>
    (!wants('filterServices') || item.type === 'service') &&
    closed.every(field => item[field] !== false && item.status !== 'inactive') &&
    (!own || own.has(item.id));
  const compose = itemComposer(records, owner, { all: true, resolvePrices: wants('resolvePrices') });
  const items = groupBy(
    records.list('items', owner).filter(shown).map(compose),
    ({ itemCategoryId }) => itemCategoryId,
  );
  // An empty set is truthy, so a person without assignations gets no categories rather than a row
  // of empty ones. Resolving prices removes no items and therefore doesn't count as a filter.
  const isFiltered = wants('filterServices') || closed.length > 0 || own;
  return {
    categories: records
      .list('item-categories', owner)
      .sort(byPriority)
      .map(category => ({ ...category, items: items.get(category.id) ?? [] }))
      .filter(category => !isFiltered || category.items.length),
  };
}

/** With each category on a line of its own, devices can read a long catalog piece by piece. */
const inLines = ({ categories }: { categories: Row[] }) =>
  new JsonText(`{"categories":[\n${categories.map(one => JSON.stringify(one)).join('\n,')}\n]}`);

const ownAssignations = (records: Records, owner: OwnerPath, userId: number) =>
  records.list('item-assignations', owner, { userId });

/** What customers can book with a professional; everything while nobody is chosen. */
const readPerformed: Answer = call => {
  const { userId, userCode } = call.params;
  const [named] = userCode ? call.records.list('users', 'system', { code: userCode }) : [];
  // A person found by code goes before userId. Without either, Number(undefined) is NaN, which
  // becomes null and lifts the restriction.
  return readCategories(call, named?.id ?? (Number(userId) || null));
};

const readItems: Answer = call => {
  const { records, owner } = call;
  const { categoryId } = call.params;
  // Parameters of the path are text, so the id is made a number before it is compared; without a
  // category the empty condition matches all the owner's items.
  const rows = records.list('items', owner, categoryId ? { itemCategoryId: Number(categoryId) } : {});
  return { items: rows.sort(byPriority).map(itemComposer(records, owner, { all: true })) };
};

const readItem: Answer = call => itemView(call.records, call.owner, ownRecord(call, 'items', call.params.itemId));

/**
 * These follow the shape of the answers: readCategories and readItems wrap their rows in an
 * object, readItem returns the item bare and is paired with itemFields itself.
 */
const categories = { categories: shown('id name color priority', { items: itemFields }) };
const items = { items: itemFields };
const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/**
 * The spread rules come first, so a key repeated below them would win. Only one staff route sends
 * prepared text from inLines; the public one keeps the plain object, whose structure its list of
 * fields describes.
 */
export const catalog: Family = {
  rules: {
    ...editingRules,
    ...assignationRules,
    'POST ITEM_BUSINESS_CATALOG_FROM_TEXT': byManager(permission, addCatalog),
    'POST ITEM_BUSINESS_CATEGORY_FROM_TEXT': byManager(permission, addToCategory),
    'GET ITEM_BUSINESS_CATEGORIES_RETRIEVE': unlessKnown(
      MADE_OF,
      byStaff(call => inLines(readCategories(call))),
    ),
    'GET ITEM_BUSINESS_CATEGORIES_RETRIEVE_PUBLIC': byCustomerToo(categories, call => readCategories(call)),
    'GET ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP': byStaff(call => readCategories(call)),
    'GET ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP_PUBLIC': byCustomerToo(categories, readPerformed),
    'GET ITEM_BUSINESS_RETRIEVE': byStaff(readItems),
    'GET ITEM_BUSINESS_RETRIEVE_PUBLIC': byCustomerToo(items, readItems),
    'GET ITEM_BUSINESS_CATEGORIES_ITEMS_LIST': byStaff(readItems),
    'GET ITEM_BUSINESS_CATEGORIES_ITEMS_LIST_PUBLIC': byCustomerToo(items, readItems),
    'GET ITEM_BUSINESS_GET': byStaff(readItem),
    'GET ITEM_BUSINESS_GET_PUBLIC': byCustomerToo(itemFields, readItem),
  },
  resources: {
    'item-categories': byManager(permission, { model: ItemCategory, list: 'categories', ordered: true }),
    items: byManager(permission, { model: Item, list: 'items', ordered: true }),
    'item-assignations': byManager(permission, {
      model: ItemAssignation,
      list: 'itemAssignations',
      unnamed: true,
      compose: withPerson,
      refs: { itemId: 'items' },
      links: ['itemId', 'userId'],
    }),
    'cost-elements': byManager(permission, { model: CostElement, list: 'costElements' }),
  },
};
