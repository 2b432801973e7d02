import { item } from '@/foundation/texts/items/item';
import { ItemMeasure, ItemUnits as Unit } from '@/models/catalog/ItemUnits';
import { formatNameCapitalization } from '../format/names';
import { unit } from '../texts/unit';
import { captionsOf, type Value } from './displayAttributes';

const { captions, texts } = captionsOf(item, unit);

const measureCaption = captions(() => ({
  [ItemMeasure.GENERAL]: 'item_measure_general',
  [ItemMeasure.WEIGHT]: 'item_measure_weight',
  [ItemMeasure.VOLUME]: 'item_measure_volume',
  [ItemMeasure.LENGTH]: 'item_measure_length',
  [ItemMeasure.AREA]: 'item_measure_area',
}));
/** What an item is measured by; one of a newer server shows its own name. */
export const getPrettyMeasure = (measure: Value) => measureCaption(measure) || formatNameCapitalization(measure);

/** The key of its name is the unit itself. */
export const getPrettyUnit = (value: Value): string =>
  (value && texts.getString(`unit_${value.replaceAll(' ', '_')}`)) || '';

/** As it stands behind a number in lists: 1.8 kg. */
const SIGNS: Record<string, string> = {
  ...{ [Unit.MILLIGRAM]: 'mg', [Unit.GRAM]: 'g', [Unit.KILOGRAM]: 'kg', [Unit.OUNCE]: 'oz', [Unit.POUND]: 'lb' },
  ...{ [Unit.MILLILITER]: 'ml', [Unit.LITER]: 'l', [Unit.FLUID_OUNCE]: 'fl oz', [Unit.GALLON]: 'gal' },
  ...{ [Unit.MILLIMETER]: 'mm', [Unit.CENTIMETER]: 'cm', [Unit.METER]: 'm', [Unit.INCH]: 'in', [Unit.FOOT]: 'ft' },
  ...{ [Unit.SQUARE_CENTIMETER]: 'cm²', [Unit.SQUARE_METER]: 'm²', [Unit.EACH]: '' },
};
export const getUnitSign = (value: Value): string => SIGNS[value ?? ''] ?? getPrettyUnit(value).toLowerCase();
