/*
 * Controls whether an item's stock is counted, in which measure and unit, and from which recipe
 * lines it is made. The switches open further fields: the units appear once stock is allowed, and
 * the recipe once stockRecipe is on as well. Helpers outside the component work out the fields
 * that must change together, so that a unit always fits its measure and an uncounted item keeps no
 * recipe.
 */
import { getPrettyMeasure, getPrettyUnit } from '@/foundation/captions/units';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { ItemMeasure } from '@/models/catalog/ItemUnits';
import { defaultUnitForMeasure, getUnitsForMeasure } from '@/models/catalog/units';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { Recipe } from '../Recipe/Recipe';
import type { ItemForm } from './ItemServiceDetailView';

const texts = textsOf(itemRecords);

/** Keeps the unit where the measure knows it. */
const measuredBy = (measure: ItemMeasure, { units }: Item) => ({
  measure,
  units: units && getUnitsForMeasure(measure).includes(units) ? units : defaultUnitForMeasure(measure),
});

/** What nobody counts has no recipe either. */
export const counted = (allowedStock: boolean, draft: Item): Partial<Item> => {
  // Only an explicit true survives, so a null stockRecipe becomes false.
  const stockRecipe = allowedStock && draft.stockRecipe === true;
  // With allowedStock false this gives stockRecipe false and itemBundles [], and leaves measure
  // and units out, so the draft keeps them. Switching stock on again therefore finds the old unit
  // but no recipe lines. With allowedStock true, a missing measure becomes GENERAL, and the unit
  // is replaced by the measure's default if that measure does not list it.
  return {
    allowedStock,
    stockRecipe,
    itemBundles: stockRecipe ? draft.itemBundles : [],
    ...(allowedStock && measuredBy(draft.measure ?? ItemMeasure.GENERAL, draft)),
  };
};

/**
 * Measures without an entry, such as GENERAL, give undefined, and the field for the base
 * equivalent is then not drawn. The cast lets any measure be looked up.
 */
const pieceSizes = () =>
  ({
    [ItemMeasure.WEIGHT]: texts.item_product_base_equivalent_weight,
    [ItemMeasure.VOLUME]: texts.item_product_base_equivalent_volume,
    [ItemMeasure.LENGTH]: texts.item_product_base_equivalent_length,
    [ItemMeasure.AREA]: texts.item_product_base_equivalent_area,
  }) as Record<string, string | undefined>;

/** How the stock of an item is counted, and what it is made of. */
export const Inventory = ({ form }: { form: ItemForm }) => {
  const { draft, change, value, refuse } = form;
  const measure = draft.measure ?? ItemMeasure.GENERAL;
  const pieceSize = pieceSizes()[measure];
  // Acts as test and message in one: it opens the dialog and returns true if the item would become
  // a part of itself.
  const refusesItself = ({ id }: Item) => {
    // An unsaved item has no id. Without the first test, two missing ids would compare as equal
    // and the line would be refused by mistake.
    const isItself = !!draft.id && id === draft.id;
    if (isItself) refuse(texts.item_bundle_error_self_reference);
    return isItself;
  };
  // The recipe switch changes stockRecipe alone and leaves the lines in the draft, so switching it
  // off and on again before saving brings them back. The form's save() drops them if the recipe is
  // still off. The stock switch, by contrast, clears them at once through counted().
  return (
    <>
      <Section>
        <SwitchRowComponent
          title={texts.item_product_allowed_stock}
          subtitle={texts.item_product_allowed_stock_text}
          active={draft.allowedStock === true}
          onChange={allowedStock => change(counted(allowedStock, draft))}
          testID="item-service-detail-allowedStock"
        />
        {draft.allowedStock && (
          <SwitchRowComponent
            title={texts.item_product_stock_recipe}
            subtitle={texts.item_product_stock_recipe_text}
            active={draft.stockRecipe === true}
            onChange={stockRecipe => change({ stockRecipe })}
            testID="item-service-detail-stockRecipe"
          />
        )}
      </Section>
      {draft.allowedStock && (
        <Section fields>
          <Pair>
            <ChoiceField
              value={measure}
              onChange={(chosen: ItemMeasure) => change(measuredBy(chosen, draft))}
              options={Object.values(ItemMeasure).map(one => ({ value: one, title: getPrettyMeasure(one) }))}
              placeholder={texts.item_product_stock_measure}
              testID="item-service-detail-measure"
            />
            <ChoiceField
              {...value('units')}
              options={getUnitsForMeasure(measure).map(one => ({ value: one, title: getPrettyUnit(one) }))}
              placeholder={texts.item_product_stock_unit}
            />
          </Pair>
          {pieceSize && <AmountField {...value('baseEquivalent')} kind="measure" placeholder={pieceSize} />}
          <Pair>
            <AmountField {...value('unitSize')} kind="measure" placeholder={texts.item_product_unit_size} />
            <AmountField {...value('minStock')} kind="measure" placeholder={texts.item_product_min_stock} />
          </Pair>
        </Section>
      )}
      {draft.allowedStock && draft.stockRecipe && (
        <Recipe
          lines={draft.itemBundles ?? []}
          onChange={itemBundles => change({ itemBundles })}
          refuses={refusesItself}
          testID="item-service-detail-recipe"
        />
      )}
    </>
  );
};
