import { getCardPrice } from '@/models/prices/CashDiscountSetting';
import { publicPerson } from '../identity/people';
import type { Call, Rule, Rules } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { byPriority, ownRecord } from '../rest/resources';

const groupBy = (rows: Row[], field: string) => {
  const groups = new Map<number, Row[]>();
  for (const row of rows) groups.get(row[field])?.push(row) ?? groups.set(row[field], [row]);
  return groups;
};

/** Raises prices as a card pays them, when the business gives a discount for cash. */
function cardPrices(records: Records, owner: OwnerPath) {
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
  const modifiers = groupBy(records.list('modifiers', owner).map(priced).sort(byPriority), 'itemModifierGroupId');
  return (group: Row): Row => ({ ...group, modifiers: modifiers.get(group.id) ?? [] });
}

/** A record as its items carry it, thousands of times over. */
const brief = ({ createdAt, businessId, userId, ...row }: Row): Row => row as Row;

/** The records that a list of ids names; lists that name the same ones share their answer. */
function linker(rows: Row[], idField: string, field: string) {
  const known = new Map(rows.map(row => [row.id, brief(row)]));
  const made = new Map<string, object[]>();
  return (ids: number[] = []) => {
    const key = ids.join();
    const links =
      made.get(key) ?? ids.filter(id => known.has(id)).map(id => ({ [idField]: id, [field]: known.get(id) }));
    made.set(key, links);
    return links;
  };
}

/**
 * Gives each item the records that it names, in place: catalogs have tens of thousands. In lists the modifier groups
 * come without their modifiers, which callers read once for the whole catalog.
 */
export function itemComposer(
  records: Records,
  owner: OwnerPath,
  { whole = false, resolvePrices = false, forCustomers = false } = {},
) {
  const rows = (collection: string) => records.list(collection, owner);
  const withModifiers = whole ? groupComposer(records, owner, resolvePrices) : (group: Row) => group;
  const groups = linker(rows('modifier-groups').map(withModifiers), 'itemModifierGroupId', 'itemModifierGroup');
  const taxes = linker(rows('taxes'), 'taxId', 'taxSetting');
  const tags = linker(rows('tags'), 'tagId', 'tag');
  const coupons = new Map(rows('coupons').map(coupon => [coupon.id, coupon]));
  const people = new Map<number, Row | null>();
  const person = (id: number) => {
    if (!people.has(id)) people.set(id, publicPerson(records.get('users', id)));
    return people.get(id);
  };
  const assignations = groupBy(
    rows('item-assignations').map(own => ({ ...own, user: person(own.userId) })),
    'itemId',
  );
  const priced = resolvePrices ? cardPrices(records, owner) : (row: Row) => row;

  return (row: Row): Row => {
    const item = priced(row);
    item.itemModifierAssignations = groups(item.itemModifierGroupIds);
    item.itemTaxes = taxes(item.itemTaxIds);
    item.itemTagAssignations = tags(item.itemTagIds);
    item.itemAssignations = assignations.get(item.id);
    item.coupon = coupons.get(item.couponId);
    item.itemModifierGroupIds = item.itemTaxIds = item.itemTagIds = undefined;
    if (forCustomers) item.cost = item.costCalculation = item.itemCostElements = undefined;
    return item;
  };
}

/** Customers name an account by its public code. */
const isForCustomers = ({ params }: Call) => 'businessCode' in params || 'userCode' in params;

const CHANNELS = { filterOnline: 'allowedOnline', filterKiosk: 'allowedKiosk', filterPos: 'allowedPos' };

/** The categories with their items; under a filter only those that still have some. */
function readCategories(call: Call, performedBy: number | null = null) {
  const { records, owner, query } = call;
  const wants = (name: string) => query.get(name) === 'true';
  const closed = Object.entries(CHANNELS).flatMap(([filter, field]) => (wants(filter) ? [field] : []));
  const own = performedBy ? new Set(ownAssignations(records, owner, performedBy).map(one => one.itemId)) : null;
  const shown = (item: Row) =>
    (!wants('filterServices') || item.type === 'service') &&
    closed.every(field => item[field] !== false) &&
    (!own || own.has(item.id));
  const options = { resolvePrices: wants('resolvePrices'), forCustomers: isForCustomers(call) };
  const compose = itemComposer(records, owner, options);
  const items = groupBy(records.list('items', owner).filter(shown).map(compose), 'itemCategoryId');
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
  return readCategories(call, named?.id ?? (Number(userId) || null));
};

const readItems: Rule = call => {
  const { records, owner } = call;
  const { categoryId } = call.params;
  const rows = records.list('items', owner, categoryId ? { itemCategoryId: Number(categoryId) } : {});
  return { items: rows.sort(byPriority).map(itemComposer(records, owner, { forCustomers: isForCustomers(call) })) };
};

/** One item with everything about it, the category included. */
export function itemView(call: Call, row: Row): Row {
  const { records, owner } = call;
  const category = records.get('item-categories', row.itemCategoryId);
  const itemCategory = category && { id: category.id, name: category.name, color: category.color };
  const compose = itemComposer(records, owner, { whole: true, forCustomers: isForCustomers(call) });
  return { ...compose(row), itemCategory };
}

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
