import { sanitizeTerm } from '@/foundation/format/names';
import type { Item } from '@/models/catalog/Item';

/**
 * Prepares a search once, for catalogs of thousands: by part of a name, or by a whole code. Scanners that read only part
 * of a code may match it too.
 */
export function itemMatcher(term: string, categoryId: number | null, partOfCode: boolean): (item: Item) => boolean {
  const wanted = sanitizeTerm(term);
  const id = term.trim();
  if (!wanted) return () => true;
  return item => {
    if (categoryId !== null && Number(item.itemCategoryId) !== Number(categoryId)) return false;
    if (sanitizeTerm(item.name).includes(wanted)) return true;
    const [sku, barcode] = [item.sku, item.barcode].map(sanitizeTerm);
    if (sku === wanted || barcode === wanted || sanitizeTerm(item.reference) === wanted) return true;
    if (item.id !== null && String(item.id) === id) return true;
    return partOfCode && (sku.includes(wanted) || barcode.includes(wanted));
  };
}
