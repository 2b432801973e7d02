import { sanitizeTerm } from '@/foundation/format/names';
import type { Item } from '@/models/catalog/Item';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const MOST_MATCHES = 10;
const FIELDS = ['barcode', 'sku', 'reference', 'id'] as const;

/** The item that carries the whole code; a barcode counts before a number that merely looks like it. */
export function findExactBarcodeMatch(items: readonly Item[], code: string): Item | null {
  for (const field of FIELDS) {
    const found = items.find(item => item[field] !== null && String(item[field]) === code);
    if (found) return found;
  }
  return null;
}

/** How much of the value the code makes up: 0 when it is no part of it. */
const getBarcodeMatchScore = (code: string, value: string | null) => {
  const whole = sanitizeTerm(value);
  return whole.includes(code) ? code.length / whole.length : 0;
};

/** The items whose codes come closest, best first. */
export function findPartialBarcodeMatches(items: readonly Item[], code: string): Item[] {
  const term = sanitizeTerm(code);
  if (!term) return [];
  return items
    .map(item => ({
      item,
      score: Math.max(getBarcodeMatchScore(term, item.sku), getBarcodeMatchScore(term, item.barcode)),
    }))
    .filter(({ score }) => score > 0)
    .sort(
      (one, other) => other.score - one.score || (one.item.getName() ?? '').localeCompare(other.item.getName() ?? ''),
    )
    .slice(0, MOST_MATCHES)
    .map(({ item }) => item);
}

/** What a scanned code may mean. Codes that only come close count where the device is set so. */
export function findByCode(items: readonly Item[], code: string): Item[] {
  const exact = findExactBarcodeMatch(items, code);
  if (exact) return [exact];
  return ApplicationManager.getInstance().isScannerSkuBestMatchEnabled() ? findPartialBarcodeMatches(items, code) : [];
}
