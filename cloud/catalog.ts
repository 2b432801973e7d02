/*
 * Answers the requests for a business's catalog: categories with their items, plain lists of
 * items, and single items. Records refer to each other by id, so the composers first read the
 * related records of the owner, index them, and return a function that completes one row after
 * another. Build a composer once per request and map the rows with it; building it for each row
 * would read everything again. Prices are raised to card prices only where `resolvePrices` asks
 * for it.
 */
import { getCardPrice } from '@/models/CashDiscountSetting';
import { publicPerson } from './people';
import type { Call, Rule, Rules } from './rest/call';
import type { OwnerPath, Records, Row } from './rest/records';
import { byPriority, ownRecord } from './rest/resources';

const groupBy = (rows: Row[], field: string) => {
  const groups = new Map<number, Row[]>();
  // `push` returns the new length, which is never null, so `set` runs only for the first row of a
  // group. Rows keep their order within it.
  for (const row of rows) groups.get(row[field])?.push(row) ?? groups.set(row[field], [row]);
  return groups;
};

/** Raises prices as a card pays them, when the business gives a discount for cash. */
function cardPrices(records: Records, owner: OwnerPath) {
  // Only the first record of each list counts. Without options that switch the cash discount on,
  // the price is worked out with null in place of the setting.
  const [option] = records.list('entity-options', owner);
  const [setting] = records.list('cash-discount-settings', owner);
  const inForce = option?.cashDiscount === true ? setting : null;
  return <Priced extends Row>(row: Priced): Priced => ({
    ...row,
    price: getCardPrice(row.price, inForce as { rate: number } | null, option?.creditCardPriceIncluded === true),
  });
}

export function groupComposer(records: Records, owner: OwnerPath, resolvePrices = false) {
  const priced = resolvePrices ? cardPrices(records, owner) : (row: Row) => row;
  // Sorting comes before grouping, so each group receives its modifiers already in order.
  const modifiers = groupBy(records.list('modifiers', owner).map(priced).sort(byPriority), 'itemModifierGroupId');
  return (group: Row): Row => ({ ...group, modifiers: modifiers.get(group.id) ?? [] });
}

/**
 * Gives each item the records that it names. In lists its modifier groups come without their modifiers, which callers
 * read once for the whole catalog.
 */
export function itemComposer(records: Records, owner: OwnerPath, { whole = false, resolvePrices = false } = {}) {
  const index = (rows: Row[]) => new Map(rows.map(row => [row.id, row]));
  const groupRows = records.list('modifier-groups', owner);
  const groups = index(whole ? groupRows.map(groupComposer(records, owner, resolvePrices)) : groupRows);
  const taxes = index(records.list('taxes', owner));
  const tags = index(records.list('tags', owner));
  const coupons = index(records.list('coupons', owner));
  const assignations = groupBy(records.list('item-assignations', owner), 'itemId');
  const people = new Map<number, Row | null>();
  const person = (id: number) => {
    // Asks with `has` because null is a valid entry too: somebody without a public view is looked
    // up only once.
    if (!people.has(id)) people.set(id, publicPerson(records.get('users', id)));
    return people.get(id);
  };
  const priced = resolvePrices ? cardPrices(records, owner) : (row: Row) => row;
  // Ids without a known record are dropped: for the taxes [4, 9] of item 7, with only 4 on record,
  // the result is one link with itemId 7 and taxId 4.
  const link = (itemId: number, ids: number[] = [], known: Map<number, Row>, idField: string, field: string) =>
    ids.flatMap(id => (known.has(id) ? [{ itemId, [idField]: id, [field]: known.get(id) }] : []));

  return (row: Row): Row => {
    // The three lists of ids are taken out of the item here, and the links below stand in their
    // place.
    const { itemModifierGroupIds, itemTaxIds, itemTagIds, ...item } = priced(row);
    return {
      ...item,
      itemModifierAssignations: link(row.id, itemModifierGroupIds, groups, 'itemModifierGroupId', 'itemModifierGroup'),
      itemTaxes: link(row.id, itemTaxIds, taxes, 'taxId', 'taxSetting'),
      itemTagAssignations: link(row.id, itemTagIds, tags, 'tagId', 'tag'),
      itemAssignations: (assignations.get(row.id) ?? []).map(own => ({ ...own, user: person(own.userId) })),
      coupon: coupons.get(row.couponId) ?? null,
    };
  };
}

/**
 * From the filter in the query to the field of an item that it looks at.
 */
const CHANNELS = { filterOnline: 'allowedOnline', filterKiosk: 'allowedKiosk', filterPos: 'allowedPos' };

/** The categories with their items; under a filter only those that still have some. */
function readCategories({ records, owner, query }: Call, performedBy: number | null = null) {
  const wants = (name: string) => query.get(name) === 'true';
  const closed = Object.entries(CHANNELS).flatMap(([filter, field]) => (wants(filter) ? [field] : []));
  // Null means no restriction, whereas an empty set hides every item.
  const own = performedBy ? new Set(ownAssignations(records, owner, performedBy).map(one => one.itemId)) : null;
  const shown = (item: Row) =>
    (!wants('filterServices') || item.type === 'service') &&
    closed.every(field => item[field] !== false) &&
    (!own || own.has(item.id));
  const compose = itemComposer(records, owner, { resolvePrices: wants('resolvePrices') });
  // Filtering runs on the stored rows, so only items that will be shown are composed.
  const items = groupBy(records.list('items', owner).filter(shown).map(compose), 'itemCategoryId');
  // An empty set is still truthy, so somebody who performs nothing gets no categories rather than
  // a list of empty ones.
  const isFiltered = wants('filterServices') || closed.length > 0 || own;
  return {
    categories: records
      .list('item-categories', owner)
      .sort(byPriority)
      .map(category => ({ ...category, items: items.get(category.id) ?? [] }))
      .filter(category => !isFiltered || category.items.length),
  };
}

const ownAssignations = (records: Records, owner: OwnerPath, userId: number) =>
  records.list('item-assignations', owner, { userId });

/** What a professional of the business performs; everything while nobody is chosen. */
const readPerformed: Rule = call => {
  const { userId, userCode } = call.params;
  const [named] = userCode ? call.records.list('users', 'system', { code: userCode }) : [];
  // A person found by code goes before `userId`. A missing `userId` turns into NaN and then null,
  // which leaves the catalog unrestricted.
  return readCategories(call, named?.id ?? (Number(userId) || null));
};

const readItems: Rule = ({ records, owner, params }) => {
  const { categoryId } = params;
  // Parameters of the path are texts, so the id is made a number before it is compared. Without a
  // category all items are listed.
  const rows = records.list('items', owner, categoryId ? { itemCategoryId: Number(categoryId) } : {});
  return { items: rows.sort(byPriority).map(itemComposer(records, owner)) };
};

/** One item with everything about it, the category included. */
export function itemView({ records, owner }: Call, row: Row): Row {
  const category = records.get('item-categories', row.itemCategoryId);
  // Only these three fields of the category are passed on. If there is no such category, the empty
  // result of the lookup takes its place.
  const itemCategory = category && { id: category.id, name: category.name, color: category.color };
  return { ...itemComposer(records, owner, { whole: true })(row), itemCategory };
}

/**
 * Each public name shares its function with the name without the suffix, so a change to one answer
 * shows in both.
 */
export const catalogRules: Rules = {
  'GET ITEM_BUSINESS_CATEGORIES_RETRIEVE': call => readCategories(call),
  'GET ITEM_BUSINESS_CATEGORIES_RETRIEVE_PUBLIC': call => readCategories(call),
  'GET ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP': readPerformed,
  'GET ITEM_USER_CATEGORIES_RETRIEVE_OWNERSHIP_PUBLIC': readPerformed,
  'GET ITEM_BUSINESS_RETRIEVE': readItems,
  'GET ITEM_BUSINESS_RETRIEVE_PUBLIC': readItems,
  'GET ITEM_BUSINESS_CATEGORIES_ITEMS_LIST': readItems,
  'GET ITEM_BUSINESS_CATEGORIES_ITEMS_LIST_PUBLIC': readItems,
  'GET ITEM_BUSINESS_GET': call => itemView(call, ownRecord(call, 'items', call.params.itemId)),
  'GET ITEM_BUSINESS_GET_PUBLIC': call => itemView(call, ownRecord(call, 'items', call.params.itemId)),
};
