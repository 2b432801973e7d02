/*
 * Checks how prices follow from the leading item and how chosen items are gathered into
 * categories.
 */
import { TemplateItem } from '@/models/catalog/TemplateItem';
import { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import { draftCatalog, pricesOf } from './priceList';

const item = (id: number, factor: number, more = {}) =>
  new TemplateItem().deserialize({ id, factor, nameEn: `Item ${id}`, templateItemCategoryId: 7, ...more });
const [cut, fade, brows] = [item(1, 1), item(2, 1.2), item(3, 0.3)];

it('prices follow from the one that is asked for, except where somebody has typed another', () => {
  const prices = (typed: [number, number | null][]) => [
    ...pricesOf([brows, cut, fade], new Map(typed), 'eur').values(),
  ];
  // The values come in the order of the items given: brows, cut, fade. Nothing typed means no
  // base, hence no prices.
  expect(prices([])).toEqual([null, null, null]);
  // Cut has factor 1 and leads, so the base is 17. Brows come to 5.1 and fade to 20.4, expected
  // here as 5.5 and 20.5.
  expect(prices([[1, 17]])).toEqual([5.5, 17, 20.5]);
  expect(
    prices([
      [1, 17],
      [2, 25],
    ]),
  ).toEqual([5.5, 17, 25]);
  // A typed null counts as typed and stays null, instead of falling back to 20.5.
  expect(
    prices([
      [1, 17],
      [2, null],
    ]),
  ).toEqual([5.5, 17, null]);
});

it('makes only the categories from which something was chosen', () => {
  const categories = [7, 8].map(id => new TemplateItemCategory().deserialize({ id, nameEn: `Shelf ${id}` }));
  // Both items belong to category 7, so category 8 ends up empty and is dropped.
  const [made, ...others] = draftCatalog(categories, [fade, cut], 'en', { allowedTaxes: true });
  expect(others).toEqual([]);
  expect([made.name, made.items.length, made.items[0].allowedTaxes]).toEqual(['Shelf 7', 2, true]);
});
