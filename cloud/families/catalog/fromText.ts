import { sanitizeTerm } from '@/foundation/format/names';
import { type Call, ownRecord } from '../../rest/call';
import { ownerFields, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { currencyOf } from '../orders/save';
import { followTerms } from './editing';
import { nextPlace } from './items';
import { type MenuItem, readMenu } from './readMenu';

const sameName = (name: string) => {
  const wanted = sanitizeTerm(name);
  return (row: Row) => sanitizeTerm(row.name) === wanted;
};

/** What all items of a list have: a new neighbour begins with it. */
const shared = (rows: Row[], field: string): number[] =>
  (rows[0]?.[field] ?? []).filter((id: number) => rows.every(row => row[field]?.includes(id)));

/** Adds what is written there. What the category has already under that name takes the new price. */
function addItems(call: Call, category: Row, items: MenuItem[]) {
  const { records, owner } = call;
  const known = records.list('items', owner, { itemCategoryId: category.id });
  const beside = { itemTaxIds: shared(known, 'itemTaxIds'), itemTagIds: shared(known, 'itemTagIds') };
  let priority = nextPlace(known);
  for (const { name, price, minutes } of items) {
    const old = known.find(sameName(name));
    if (old) {
      const changed = records.update(old, { price });
      followTerms(call, old, changed);
      Object.assign(old, changed);
      continue;
    }
    const service = minutes && { duration: minutes, allowedServiceTypeLocal: true };
    known.push(
      records.insert('items', owner, {
        type: minutes ? 'service' : 'product',
        name,
        price,
        currency: currencyOf(records, owner),
        status: 'active',
        itemCategoryId: category.id,
        priority: priority++,
        allowedTaxes: true,
        ...service,
        ...beside,
        ...ownerFields(owner),
        createdAt: new Date().toISOString(),
      }),
    );
  }
}

/** The whole catalog with what was added, or none when the text names nothing that can be sold. */
export const addCatalog =
  (read: Answer): Answer =>
  call => {
    const { records, owner, body } = call;
    const sections = readMenu(String(body.text ?? ''));
    if (!sections.length) return { categories: [] };
    for (const { name, items } of sections) {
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
      addItems(call, category, items);
    }
    return read(call);
  };

/** Titles do not count where the category is given. */
export const addToCategory =
  (read: Answer): Answer =>
  call => {
    const category = ownRecord(call, 'item-categories', call.params.categoryId);
    const items = readMenu(String(call.body.text ?? '')).flatMap(section => section.items);
    if (!items.length) return { categories: [] };
    addItems(call, category, items);
    return read(call);
  };
