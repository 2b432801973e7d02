/*
 * Checks the search for a whole code, where the order of the fields decides, and the search for
 * similar codes, where the closest come first and ten are the most.
 */
import { Item } from '@/models/catalog/Item';
import { findExactBarcodeMatch, findPartialBarcodeMatches } from './codes';

const items = (fields: object[]) => fields.map((one, at) => new Item().deserialize({ id: 1000 + at, ...one }));

it('finds the item whose whole code was scanned, by its barcode first', () => {
  // Three items carry 57 as sku, barcode and id; the barcode wins although it stands later.
  const catalog = items([{ barcode: '057' }, { sku: '57' }, { barcode: '57' }, { id: 57 }, { reference: 'R-9' }]);
  const place = (code: string) => catalog.indexOf(findExactBarcodeMatch(catalog, code)!);
  expect(['57', '057', 'R-9', '1001', '7'].map(place)).toEqual([2, 0, 4, 1, -1]);
});

it('offers the ten items whose codes come closest', () => {
  // Names run from L down to A, so the expected order must come from sorting.
  const many = Array.from({ length: 12 }, (_, at) => ({
    name: `Shirt ${String.fromCharCode(76 - at)}`,
    sku: 'AB-12-XL',
  }));
  const catalog = items([...many, { name: 'Belt', barcode: 'ab-12' }, { name: 'Hat', sku: 'ZZ' }]);
  const found = findPartialBarcodeMatches(catalog, ' AB-12').map(item => item.name);
  expect(found).toHaveLength(10);
  expect(found.slice(0, 3)).toEqual(['Belt', 'Shirt A', 'Shirt B']);
  expect(findPartialBarcodeMatches(catalog, '  ')).toEqual([]);
});
