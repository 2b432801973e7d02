/*
 * Asks for the quantity and unit of one ingredient and answers with the bundle carrying both.
 * Opening copies the quantity into the state and settles on a unit that the ingredient allows; the
 * two fields then edit the state, and the bundle is touched only on saving. The list of units
 * comes from `unitsOf` both on opening and on drawing, so the unit chosen at the start is among
 * the options shown.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { getPrettyUnit } from '@/foundation/captions/units';
import type { Palette } from '@/foundation/palette';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemBundle } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { getUnitsForMeasure } from '@/models/catalog/units';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ChoiceField from '@/ui/controls/ChoiceField';

const texts = textsOf(itemRecords);

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, paddingHorizontal: 24, gap: 16 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
});

/** Pieces of what is weighed can be counted only where it is known how much one piece is. */
const unitsOf = ({ referenceItem }: ItemBundle) => {
  // Without a referenced item, or without a measure on it, the ingredient counts as GENERAL and
  // keeps all units of that measure.
  const measure = referenceItem?.measure ?? ItemMeasure.GENERAL;
  const units = getUnitsForMeasure(measure);
  // For any measure other than GENERAL, a `baseEquivalent` of 250 keeps EACH in the list, while 0
  // or a missing one takes it out.
  const hasPieces = measure === ItemMeasure.GENERAL || (referenceItem?.baseEquivalent ?? 0) > 0;
  return hasPieces ? units : units.filter(unit => unit !== ItemUnits.EACH);
};

/** How much of an ingredient a recipe takes. */
class ItemBundleSelectorComponent extends AnswerSheet<
  object,
  ItemBundle,
  ItemBundle,
  { quantity: number | null; unit: ItemUnits | null }
> {
  override state = { quantity: null as number | null, unit: null as ItemUnits | null };
  private field = React.createRef<AmountField>();

  protected override opened(bundle: ItemBundle) {
    const units = unitsOf(bundle);
    // The unit already on the line goes before the usual unit of the item. Either is used only if
    // it is still allowed: a line in EACH whose item has a measure other than GENERAL and no
    // `baseEquivalent` falls back to the first unit in the list.
    const usual = bundle.unit ?? bundle.referenceItem?.units;
    this.setState({ quantity: bundle.quantity, unit: usual && units.includes(usual) ? usual : units[0] });
  }

  protected override accepts() {
    return this.field.current?.isValid() ?? false;
  }

  protected override look({ referenceItem }: ItemBundle) {
    return { snapPoints: [290], label: referenceItem?.name ?? '', testID: 'item-bundle' };
  }

  /**
   * `!quantity` turns down 0 as well as an empty field, so a line that takes nothing is marked
   * wrong. The measure saved with the line comes from the referenced item and not from the bundle,
   * which keeps it in step with the units offered here.
   */
  protected override content(bundle: ItemBundle) {
    const { quantity, unit } = this.state;
    const measure = bundle.referenceItem?.measure ?? ItemMeasure.GENERAL;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
          {bundle.referenceItem?.name}
        </Text>
        <AmountField
          ref={this.field}
          kind="measure"
          value={quantity}
          onChange={typed => this.setState({ quantity: typed })}
          placeholder={texts.item_ingredient_quantity}
          required
          onValidate={() => ({ value: !quantity, text: texts.item_ingredient_quantity_missing })}
          autoFocus
          testID="item-bundle-quantity"
        />
        <ChoiceField
          value={unit}
          onChange={chosen => this.setState({ unit: chosen })}
          options={unitsOf(bundle).map(value => ({ value, title: getPrettyUnit(value) }))}
          placeholder={texts.item_product_stock_unit}
          testID="item-bundle-unit"
        />
        <ButtonComponent
          title={texts.word_save}
          onPress={() => this.answer(bundle.copyWith({ quantity, unit, measure }))}
          testID="item-bundle-confirm"
        />
      </View>
    );
  }
}

export default withAppearance(ItemBundleSelectorComponent, styles);
