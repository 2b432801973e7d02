import type { Item } from '@/models/catalog/Item';

/** What a search in the catalog reads of an item. */
export const codesAndName = ({ name, sku, barcode, reference }: Item) =>
  [name, sku, barcode, reference].filter(Boolean).join(' ');
