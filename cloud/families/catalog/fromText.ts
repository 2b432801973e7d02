/*
 * Turns written text into catalog records. The text is parsed into sections; each finds its
 * category by name or gets a new one, and addItems then updates the items already there and
 * inserts the rest. Where the category is given, the titles are dropped and all items go into it.
 * Both ways end in the same composed answer, which holds what the text touched, not the whole
 * catalog.
 */
import { sanitizeTerm } from '@/foundation/format/names';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { isTaxed, usualTaxes } from '@/models/prices/usualTaxes';
import { type Call, ownRecord } from '../../rest/call';
import { ownerFields, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { currencyOf } from '../orders/save';
import { addProviders, followTerms } from './editing';
import { itemComposer, nextPlace } from './items';
import { type MenuItem, readMenu } from './readMenu';

const sameName = (name: string) => {
  const wanted = sanitizeTerm(name);
  return (row: Row) => sanitizeTerm(row.name) === wanted;
};

/** What all items of a list have: a new neighbour begins with it. */
const shared = (rows: Row[], field: string): number[] =>
  (rows[0]?.[field] ?? []).filter((id: number) => rows.every(row => row[field]?.includes(id)));

/** What an item is taxed with that has no neighbours. */
export function usualTaxIds({ records, owner }: Call) {
  const sold = records.list('items', owner).filter(isTaxed);
  const taxes = records.list('taxes', owner) as (Row & TaxSetting)[];
  return usualTaxes(
    taxes,
    sold.map(({ itemTaxIds }) => itemTaxIds ?? []),
  ).map(({ id }) => id);
}

/** Adds what is written there. What the category has already under that name takes the new price. */
function addItems(call: Call, category: Row, items: MenuItem[]): Row[] {
  const { records, owner } = call;
  const known = records.list('items', owner, { itemCategoryId: category.id });
  // The usual taxes are for a category without items; one whose items agree on no tax gives an
  // empty list. Neighbours with [1, 2] and [2, 3] give [2].
  const itemTaxIds = known.length ? shared(known, 'itemTaxIds') : usualTaxIds(call);
  const beside = { itemTaxIds, itemTagIds: shared(known, 'itemTagIds') };
  let priority = nextPlace(known);
  return items.map(({ name, price, minutes, ...codes }) => {
    const old = known.find(sameName(name));
    if (old) {
      // A line without a price keeps the old one, where a new item would get 0. The minutes are
      // not among the codes, so they do not reach an existing item.
      const changed = records.update(old, price === null ? codes : { price, ...codes });
      // Takes the item before and after, so it has to run before the assign below makes the two
      // alike.
      followTerms(call, old, changed);
      Object.assign(old, changed);
      return changed;
    }
    const service = minutes && { duration: minutes, allowedServiceTypeLocal: true };
    const item = records.insert('items', owner, {
      type: minutes ? 'service' : 'product',
      name,
      price: price ?? 0,
      currency: currencyOf(records, owner),
      status: 'active',
      itemCategoryId: category.id,
      priority: priority++,
      allowedTaxes: true,
      ...codes,
      ...service,
      ...beside,
      ...ownerFields(owner),
      createdAt: new Date().toISOString(),
    });
    addProviders(call, item);
    // A later line with this name then updates the item instead of inserting it twice.
    known.push(item);
    return item;
  });
}

/** The categories that the text names, with the items that it names, or none when it names nothing that can be sold. */
const answer = ({ records, owner }: Call, found: [category: Row, items: Row[]][]) => {
  const compose = itemComposer(records, owner, { all: true });
  return { categories: found.map(([category, items]) => ({ ...category, items: items.map(compose) })) };
};

export const addCatalog: Answer = call => {
  const { records, owner, body } = call;
  const found = readMenu(String(body.text ?? '')).map(({ name, items }): [Row, Row[]] => {
    // Read anew for each section, so that a title that comes twice finds the category inserted for
    // the first.
    const categories = records.list('item-categories', owner);
    const title = name ?? 'General';
    const category =
      categories.find(sameName(title)) ??
      records.insert('item-categories', owner, {
        name: title,
        priority: nextPlace(categories),
        ...ownerFields(owner),
        createdAt: new Date().toISOString(),
      });
    return [category, addItems(call, category, items)];
  });
  return answer(call, found);
};

/** Titles do not count where the category is given. */
export const addToCategory: Answer = call => {
  const category = ownRecord(call, 'item-categories', call.params.categoryId);
  const items = readMenu(String(call.body.text ?? '')).flatMap(section => section.items);
  // Without items nothing is written, and the answer has no categories.
  return answer(call, items.length ? [[category, addItems(call, category, items)]] : []);
};
