import { ItemMeasure, ItemUnits as Unit } from './ItemUnits';

type Factors = ReadonlyMap<string, number>;
const factors = (...units: [unit: Unit, size: number][]): Factors => new Map(units);

/** How much of its measure's base unit each unit holds; the base unit comes first. Volumes are those of the United States. */
const tables: Record<string, Factors> = {
  [ItemMeasure.GENERAL]: factors(
    [Unit.EACH, 1],
    [Unit.DOZEN, 12],
    [Unit.PAIR, 2],
    // What these hold differs from shop to shop, so each counts as one.
    [Unit.SET, 1],
    [Unit.KIT, 1],
    [Unit.BUNDLE, 1],
    [Unit.BOX, 1],
    [Unit.PACK, 1],
    [Unit.CASE, 1],
    [Unit.BALE, 1],
    [Unit.ROLL, 1],
  ),
  [ItemMeasure.WEIGHT]: factors(
    [Unit.GRAM, 1],
    [Unit.MILLIGRAM, 0.001],
    [Unit.KILOGRAM, 1000],
    [Unit.METRIC_TON, 1e6],
    [Unit.OUNCE, 28.349523125],
    [Unit.POUND, 453.59237],
    [Unit.STONE, 6350.29318],
    [Unit.SHORT_TON, 907184.74],
    [Unit.LONG_TON, 1016046.9088],
    [Unit.QUINTAL, 45359.237],
    [Unit.ARROBA, 11339.80925],
    [Unit.CARAT, 0.2],
    [Unit.TROY_OUNCE, 31.1034768],
  ),
  [ItemMeasure.VOLUME]: factors(
    [Unit.MILLILITER, 1],
    [Unit.LITER, 1000],
    [Unit.CUBIC_CENTIMETER, 1],
    [Unit.CUBIC_METER, 1e6],
    [Unit.TEASPOON, 4.92892159375],
    [Unit.TABLESPOON, 14.78676478125],
    [Unit.FLUID_OUNCE, 29.5735295625],
    [Unit.CUP, 236.5882365],
    [Unit.PINT, 473.176473],
    [Unit.QUART, 946.352946],
    [Unit.GALLON, 3785.411784],
    [Unit.BARREL, 119240.471196],
  ),
  [ItemMeasure.LENGTH]: factors(
    [Unit.METER, 1],
    [Unit.MILLIMETER, 0.001],
    [Unit.CENTIMETER, 0.01],
    [Unit.KILOMETER, 1000],
    [Unit.INCH, 0.0254],
    [Unit.FOOT, 0.3048],
    [Unit.YARD, 0.9144],
    [Unit.MILE, 1609.344],
  ),
  [ItemMeasure.AREA]: factors(
    [Unit.SQUARE_METER, 1],
    [Unit.SQUARE_CENTIMETER, 0.0001],
    [Unit.HECTARE, 1e4],
    [Unit.SQUARE_KILOMETER, 1e6],
    [Unit.SQUARE_INCH, 0.00064516],
    [Unit.SQUARE_FOOT, 0.09290304],
    [Unit.SQUARE_YARD, 0.83612736],
    [Unit.ACRE, 4046.8564224],
  ),
};

type Measure = ItemMeasure | null | undefined;
const tableOf = (measure: Measure): Factors | undefined => tables[measure ?? ''];
const factorOf = (unit: Unit, measure: Measure) => tableOf(measure)?.get(unit) ?? 1;

/** What can be chosen for the measure. Whatever is weighed or measured can be counted in pieces too. */
export function getUnitsForMeasure(measure: Measure): Unit[] {
  const units = [...(tableOf(measure) ?? tables[ItemMeasure.GENERAL]).keys()];
  return units.includes(Unit.EACH) ? units : [Unit.EACH, ...units];
}

export const labeledBaseUnit = (measure: Measure): Unit | null =>
  measure === ItemMeasure.GENERAL ? null : (tableOf(measure)?.keys().next().value ?? null);

export const defaultUnitForMeasure = (measure: Measure): Unit => labeledBaseUnit(measure) ?? Unit.EACH;

export const convertToBaseUnit = (value: number, unit: Unit, measure: Measure) => value * factorOf(unit, measure);
export const convertFromBaseUnit = (value: number, unit: Unit, measure: Measure) => value / factorOf(unit, measure);
export const convertMappedUnits = (value: number, from: Unit, to: Unit, measure: Measure) =>
  convertFromBaseUnit(convertToBaseUnit(value, from, measure), to, measure);

/** How much of the base unit one piece holds; unless somebody said it, 1. */
export function resolveEachSize(baseEquivalent: number | string | null | undefined): number {
  const size = Number(baseEquivalent);
  return Number.isFinite(size) && size > 0 ? size : 1;
}

/** Also from and to pieces, whose size the item tells. Callers round the result as they need it. */
export function convertBetweenUnits(
  value: number,
  from: Unit,
  to: Unit,
  measure: Measure,
  baseEquivalent: number | string | null | undefined,
): number {
  if (from === to || !Number.isFinite(value)) return value;
  const base = labeledBaseUnit(measure);
  if (!base || (from !== Unit.EACH && to !== Unit.EACH)) return convertMappedUnits(value, from, to, measure);
  const size = resolveEachSize(baseEquivalent);
  return from === Unit.EACH
    ? convertMappedUnits(value * size, base, to, measure)
    : convertMappedUnits(value, from, base, measure) / size;
}
