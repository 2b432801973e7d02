import { item } from '@/foundation/texts/items/item';
import { ItemMeasure } from '@/models/catalog/ItemUnits';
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
