/*
 * Turns drafts of categories and items into rows of a business's catalog, adding its currency,
 * usual taxes and providers. A refusal can come after earlier rows were inserted, so "all or none"
 * rests on those writes being undone when this throws.
 */
import type { CatalogDraft } from '@/models/catalog/CatalogDraft';
import { Item } from '@/models/catalog/Item';
import { Refusal } from '../../http';
import { readAs } from '../../rest/fields';
import { ownerFields, type Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import type { Answer } from '../../rest/who';
import { addProviders } from '../catalog/editing';
import { usualTaxIds } from '../catalog/fromText';
import { nextPlace } from '../catalog/items';
import { currencyOf } from '../orders/save';

const MOST_ITEMS = 500;

/** Makes all of these categories with their items, or none. */
export const generateCatalog: Answer = call => {
  const { records, owner, body } = call;
  const drafts = [body.categories ?? []].flat() as CatalogDraft[];
  // The limit is on the sum over all categories; exactly 500 items still pass.
  if (drafts.reduce((sum, { items = [] }) => sum + items.length, 0) > MOST_ITEMS)
    throw new Refusal(400, 'catalog/too_large', 'These are too many at once');
  const own = { ...ownerFields(owner), createdAt: new Date().toISOString() };
  const currency = currencyOf(records, owner);
  const taxIds = usualTaxIds(call);

  const make = (itemCategoryId: number, draft: object, priority: number): Row => {
    // An id in the draft is dropped, so an item taken from a template does not carry the
    // template's id.
    const { id, ...fields } = readAs(Item, draft);
    requireName(fields);
    // Written as a negation so that a missing price or NaN is refused along with zero and negative
    // ones.
    if (!(fields.price > 0)) throw new Refusal(400, 'catalog/price_missing', 'Everything needs a price');
    // Only an explicit false leaves the taxes out; a draft that says nothing gets the usual ones.
    const itemTaxIds = fields.allowedTaxes === false ? [] : taxIds;
    const item = { ...fields, itemTaxIds, itemCategoryId, priority, currency, status: 'active', ...own };
    const made = records.insert('items', owner, item);
    addProviders(call, made);
    return made;
  };

  // New categories line up behind those that the business already has.
  let place = nextPlace(records.list('item-categories', owner));
  const categories = drafts.map(({ name, color = null, items = [] }) => {
    requireName({ name });
    const category = records.insert('item-categories', owner, { name, color, priority: place++, ...own });
    return { ...category, items: items.map((draft, at) => make(category.id, draft, at)) };
  });
  return { categories };
};
