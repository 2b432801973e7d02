/*
 * Lets somebody type or step an amount in a unit of their choice, while the caller deals only in
 * the stock's own unit. Opening puts the quantity and that unit into state; typing, stepping and
 * changing the unit work on this pair. Finish, reached by the button or the keyboard, converts the
 * pair back and answers. An empty field gives no answer, whereas zero is a valid one.
 */
import { View } from 'react-native';
import { getPrettyUnit } from '@/foundation/captions/units';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { ItemUnits } from '@/models/catalog/ItemUnits';
import { getUnitsForMeasure } from '@/models/catalog/units';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import StepButton from '@/ui/controls/StepButton';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import type { Entry } from './movements';
import { inUnit, measureOf, stockUnitOf, toStock } from './stockQuantity';

const texts = textsOf(inventoryRecords);

interface Question {
  title: string;
  item: Item;
  /** In the unit of its stock. */
  quantity: number;
}

/** Asks how much there is of an item, and answers in the unit of its stock. */
class StockQuantitySheet extends AnswerSheet<object, Question, number, Entry> {
  override state: Entry = { amount: null, unit: ItemUnits.EACH };

  /**
   * Kept from opening, because finish is called without the question and needs the item to convert
   * the amount.
   */
  private item: Item | null = null;

  /** What the book has below nothing cannot lie there. */
  protected override opened({ item, quantity }: Question) {
    this.item = item;
    // A book quantity of -2 opens as 0, so pressing done at once answers 0 and not -2.
    this.setState({ amount: Math.max(0, quantity), unit: stockUnitOf(item) });
  }

  protected override look({ title }: Question) {
    return { snapPoints: [320], label: title, onEnter: this.finish, testID: 'inventory-stock-quantity' };
  }

  /** Takes what was typed, unless it is closed. */
  finish = () => {
    const { amount, unit } = this.state;
    // The button is disabled while the field is empty, but the keyboard can still submit, so the
    // amount is checked here as well.
    if (this.isOpen && this.item && amount !== null) this.answer(toStock(amount, unit, this.item));
  };

  /**
   * Steps by one in the unit that is chosen, not in that of the stock. An empty field counts as 0,
   * and the result never goes below 0. Rounding to nine places removes the noise of binary
   * fractions: 1.1 - 1 would otherwise show as 0.10000000000000009 instead of 0.1.
   */
  private step(step: 1 | -1) {
    this.setState(({ amount }) => ({ amount: Math.max(0, Number(((amount ?? 0) + step).toFixed(9))) }));
  }

  protected override content({ title, item }: Question) {
    const { amount, unit } = this.state;
    // Unit and amount change in one update, so that the field keeps standing for the same quantity
    // and finish never pairs an old amount with a new unit. An empty field stays empty.
    const changeUnit = (other: ItemUnits) =>
      this.setState({ unit: other, amount: amount === null ? null : inUnit(amount, unit, other, item) });
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, { gap: 16 }]}>
        <SimpleHeaderComponent title={title} />
        <View style={[this.theme.row, { alignItems: 'center', gap: 12 }]}>
          <StepButton
            step={-1}
            label={texts.word_less}
            onPress={() => this.step(-1)}
            testID="inventory-stock-quantity-less"
          />
          <View style={this.theme.flex_1}>
            <AmountField
              kind="measure"
              value={amount}
              onChange={typed => this.setState({ amount: typed })}
              placeholder={texts.inventory_counted}
              selectTextOnFocus
              autoFocus
              onSubmitEditing={this.finish}
              testID="inventory-stock-quantity-value"
            />
          </View>
          <StepButton
            step={1}
            label={texts.word_more}
            onPress={() => this.step(1)}
            testID="inventory-stock-quantity-more"
          />
        </View>
        <ChoiceField
          value={unit}
          onChange={changeUnit}
          options={getUnitsForMeasure(measureOf(item)).map(value => ({ title: getPrettyUnit(value), value }))}
          placeholder={texts.inventory_unit}
          testID="inventory-stock-quantity-unit"
        />
        <ButtonComponent
          title={texts.word_done}
          onPress={this.finish}
          disabled={amount === null}
          testID="inventory-stock-quantity-done"
        />
      </View>
    );
  }
}

export default withAppearance(StockQuantitySheet);
