import { getCardPrice } from '@/models/prices/CashDiscountSetting';
import { publicPerson } from '../../identity/people';
import { groupBy } from '../../rest/groupBy';
import type { OwnerPath, Records, Row } from '../../rest/records';

/** Raises prices as a card pays them, when the business gives a discount for cash. */
export function cardPrices(records: Records, owner: OwnerPath) {
  const [option] = records.list('entity-options', owner);
  const [setting] = records.list('cash-discount-settings', owner);
  const inForce = option?.cashDiscount === true ? setting : null;
  return <Priced extends Row>(row: Priced): Priced => ({
    ...row,
    price: getCardPrice(row.price, inForce as { rate: number } | null, option?.creditCardPriceIncluded === true),
  });
}

/** What something names of the catalog: by its name alone, once it is sold no more. */
export const everSold = (records: Records, owner: OwnerPath, collection: 'items' | 'item-categories', id: unknown) =>
  records.getOwn(owner, collection, id) ?? records.getOwn(owner, `former-${collection}`, id);

/** Gives the lines of a recipe the items that they take. */
export function recipeComposer(records: Records, owner: OwnerPath) {
  const ingredient = once((id: number) => {
    const row = everSold(records, owner, 'items', id);
    return row && pick('id name type price cost currency measure units baseEquivalent', row);
  });
  return (lines?: Row[]) => lines?.map(line => ({ ...line, referenceItem: ingredient(line.referenceItemId) }));
}

export function groupComposer(records: Records, owner: OwnerPath, resolvePrices = false) {
  const priced = resolvePrices ? cardPrices(records, owner) : (row: Row) => row;
  const modifiers = groupBy(
    records.list('modifiers', owner).map(priced).sort(byPriority),
    ({ itemModifierGroupId }) => itemModifierGroupId,
  );
  return (group: Row): Row => ({ ...group, modifiers: modifiers.get(group.id) ?? [] });
}

export const byPriority = (one: Row, other: Row) => {
  const [first, second] = [one.priority ?? Number.MAX_VALUE, other.priority ?? Number.MAX_VALUE];
  return first - second;
};

/** After all of these. */
export const nextPlace = (rows: Row[]) => rows.reduce((last, { priority }) => Math.max(last, priority ?? 0), -1) + 1;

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

const pick = (fields: string, row: Row) => Object.fromEntries(fields.split(' ').map(field => [field, row[field]]));

/** Reads each record once, when it is first asked for. */
function once<Key, Found>(read: (key: Key) => Found) {
  const known = new Map<Key, Found>();
  return (key: Key): Found => {
    if (!known.has(key)) known.set(key, read(key));
    return known.get(key)!;
  };
}

interface Wanted {
  /** For the whole catalog, which may have tens of thousands, rather than a few items of it. */
  all?: boolean;
  /** With their modifiers; callers of lists read those once for the whole catalog. */
  modifiers?: boolean;
  /** As a card pays them. */
  resolvePrices?: boolean;
}

/** Gives each item the records that it names, in place. */
export function itemComposer(records: Records, owner: OwnerPath, wanted: Wanted = {}) {
  const rows = (collection: string) => records.list(collection, owner);
  const withModifiers = wanted.modifiers ? groupComposer(records, owner, wanted.resolvePrices) : (group: Row) => group;
  const groups = linker(rows('modifier-groups').map(withModifiers), 'itemModifierGroupId', 'itemModifierGroup');
  const taxes = linker(rows('taxes'), 'taxId', 'taxSetting');
  const tags = linker(rows('tags'), 'tagId', 'tag');
  const recipe = recipeComposer(records, owner);
  const coupon = once((id: number) => records.getOwn(owner, 'coupons', id));
  const person = once((id: number) => publicPerson(records.get('users', id)));
  const ofAll = wanted.all ? groupBy(rows('item-assignations'), ({ itemId }) => itemId) : null;
  const assignations = (itemId: number) =>
    (ofAll ? (ofAll.get(itemId) ?? []) : records.list('item-assignations', owner, { itemId })).map(own => ({
      ...own,
      user: person(own.userId),
    }));
  const priced = wanted.resolvePrices ? cardPrices(records, owner) : (row: Row) => row;

  return (row: Row): Row => {
    const item = priced(row);
    item.itemModifierAssignations = groups(item.itemModifierGroupIds);
    item.itemTaxes = taxes(item.itemTaxIds);
    item.itemTagAssignations = tags(item.itemTagIds);
    item.itemAssignations = assignations(item.id);
    item.itemBundles = recipe(item.itemBundles);
    item.coupon = item.couponId ? coupon(item.couponId) : undefined;
    item.itemModifierGroupIds = item.itemTaxIds = item.itemTagIds = undefined;
    return item;
  };
}

/** One item with everything about it, the category included. */
export function itemView(records: Records, owner: OwnerPath, row: Row): Row {
  const category = records.getOwn(owner, 'item-categories', row.itemCategoryId);
  const itemCategory = category && { id: category.id, name: category.name, color: category.color };
  return { ...itemComposer(records, owner, { modifiers: true })(row), itemCategory };
}
