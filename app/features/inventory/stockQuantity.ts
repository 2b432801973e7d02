import { getUnitSign } from '@/foundation/captions/units';
import { formatNumber, truncateToDecimals, withMinus } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import type { Item } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { convertBetweenUnits, defaultUnitForMeasure, getUnitsForMeasure } from '@/models/catalog/units';

type Measured = Pick<Item, 'measure' | 'units' | 'baseEquivalent'>;

/** What people type or read, beside the unit in which the stock is kept. Amounts stay exact until somebody retypes them. */
export const measureOf = ({ measure }: Measured): ItemMeasure => measure ?? ItemMeasure.GENERAL;

export function stockUnitOf(item: Measured): ItemUnits {
  const measure = measureOf(item);
  return item.units && getUnitsForMeasure(measure).includes(item.units) ? item.units : defaultUnitForMeasure(measure);
}

/** Weighed goods that come in pieces of a known size, as bags of 340 g. */
export const comesInPieces = (item: Measured) =>
  measureOf(item) !== ItemMeasure.GENERAL && Number(item.baseEquivalent) > 0;

/** In what people count it first. */
export const usualUnitOf = (item: Measured) => (comesInPieces(item) ? ItemUnits.EACH : stockUnitOf(item));

/** Uncut: 100 g of an item of 300 g are a third of a piece, and 100 g again. */
export const inUnit = (amount: number, from: ItemUnits, to: ItemUnits, item: Measured) =>
  convertBetweenUnits(amount, from, to, measureOf(item), item.baseEquivalent);

export const fromStock = (amount: number, unit: ItemUnits, item: Measured) =>
  inUnit(amount, stockUnitOf(item), unit, item);
export const toStock = (amount: number, unit: ItemUnits, item: Measured) =>
  Number(inUnit(amount, unit, stockUnitOf(item), item).toPrecision(12));

/** "1.8 kg", "−3". */
export function writeQuantity(amount: number, unit?: ItemUnits | null): string {
  const text = formatNumber(String(truncateToDecimals(amount, 3)), session().getCurrency());
  return [withMinus(text), getUnitSign(unit)].filter(Boolean).join(' ');
}
export const writeStock = (amount: number, item: Measured | null) =>
  writeQuantity(amount, item ? stockUnitOf(item) : null);
