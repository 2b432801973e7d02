/*
 * Draws the fields of one order line: quantity, price, warehouse, note and discounts. It holds no
 * state: the values come from the draft, and a change goes up through onChange as a partial draft
 * and shows only when the owner passes a new draft down. Notes and discounts are not edited here;
 * presses on them call their own callbacks. The optional callbacks also decide what is drawn, so
 * leaving one out removes its control.
 */
import { Text, TextInput, View } from 'react-native';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { getUnitSign } from '@/foundation/captions/units';
import { formatPrice } from '@/foundation/format/money';
import { discounts } from '@/foundation/texts/discounts';
import { inventory } from '@/foundation/texts/inventories/inventory';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import type { Item } from '@/models/catalog/Item';
import { ItemMeasure } from '@/models/catalog/ItemUnits';
import type { Warehouse } from '@/models/inventory/Warehouse';
import type { Discount } from '@/models/prices/Discount';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import styles from './EditorFields.styles';
import { type LineDraft, readQuantity } from './LineDraft';

const texts = textsOf(discounts, inventory, order);

interface EditorFieldsProps {
  /**
   * Quantity and price are held in it as text, just as the inputs show them.
   */
  draft: LineDraft;
  /** None where there is nothing to choose from. */
  warehouses: readonly Warehouse[];
  /**
   * False leaves the price field out altogether, not merely locked.
   */
  hasPrice: boolean;
  /**
   * Gets only the fields that changed, so the owner must merge them into the draft and not replace
   * it.
   */
  onChange: (changes: Partial<LineDraft>) => void;
  onPressNote: () => void;
  /** Given to this line alone. */
  discounts: readonly Discount[];
  /**
   * Without it the discounts are still listed, but have no cross to remove them.
   */
  onRemoveDiscount?: (discount: Discount) => void;
  /** Absent where the line can have no discount of its own, or has one. */
  onPressDiscount?: () => void;
  /**
   * Used for the note alone; the other controls have fixed test names.
   */
  testIDPrefix?: string;
}

/** In what loose goods are sold, as rice by the pound. What comes in pieces has none. */
const unitOf = ({ measure, units, baseEquivalent }: Item) =>
  !measure || measure === ItemMeasure.GENERAL || Number(baseEquivalent) > 0 ? '' : getUnitSign(units);

/** What can be said about a line besides its modifiers. */
class EditorFields extends BasePureComponent<EditorFieldsProps> {
  /**
   * Steps lead to whole numbers and never below 1, even where a fraction was typed: from 2.4, plus
   * gives 3 and minus gives 1. Text that cannot be read counts as 0, so plus then gives 1. The
   * result goes back as text, since the input shows the draft as it is.
   */
  private step(by: number) {
    const { draft, onChange } = this.props;
    const quantity = String(Math.max(1, Math.round((readQuantity(draft) || 0) + by)));
    onChange({ quantity });
  }

  /**
   * The icon name is also the end of the test name, so another icon changes it: minus gives
   * line-quantity-minus.
   */
  renderStep(icon: string, label: string, by: number) {
    return (
      <Touchable
        style={this.styles.step}
        onPress={() => this.step(by)}
        accessibilityLabel={label}
        testID={`line-quantity-${icon}`}
      >
        <Icon name={icon} size={26} color={this.colors.primaryAccent} />
      </Touchable>
    );
  }

  /**
   * Typed text goes into the draft unchanged, so that a half-written number such as "1." survives
   * until the next key. Only the step buttons read it as a number here. The unit stands in the
   * label, and the same label serves screen readers.
   */
  renderQuantity() {
    const { draft, onChange } = this.props;
    const unit = unitOf(draft.item);
    const label = unit ? `${texts.order_item_edit_quantity} (${unit})` : texts.order_item_edit_quantity;
    return (
      <View>
        <Text style={this.styles.label_text}>{label}</Text>
        <View style={this.styles.quantity}>
          {this.renderStep('minus', texts.word_less, -1)}
          <TextInput
            style={this.styles.quantity_input}
            value={draft.quantity}
            onChangeText={quantity => onChange({ quantity })}
            inputMode="decimal"
            selectTextOnFocus
            // Whoever opens it has just read the scales.
            autoFocus={unit !== ''}
            maxLength={7}
            aria-label={label}
            testID="line-quantity"
          />
          {this.renderStep('plus', texts.word_more, 1)}
        </View>
      </View>
    );
  }

  /**
   * Unlike the quantity, the price passes through formatPrice in the currency of the draft at
   * every key, so the field shows the formatted text and not the raw input.
   */
  renderPrice() {
    const { draft, hasPrice, onChange } = this.props;
    if (!hasPrice) return null;
    return (
      <View style={this.styles.price}>
        <Text style={this.styles.label_text}>{texts.order_item_edit_price}</Text>
        <TextInput
          style={this.styles.price_input}
          value={draft.price}
          onChangeText={price => onChange({ price: formatPrice(draft.currency, price) })}
          inputMode="decimal"
          selectTextOnFocus
          maxLength={16}
          aria-label={texts.order_item_edit_price}
          testID="line-price"
        />
      </View>
    );
  }

  /**
   * One warehouse leaves no choice, so the chips appear from two upwards.
   */
  renderWarehouseSelector() {
    const { draft, warehouses, onChange } = this.props;
    if (warehouses.length < 2) return null;
    return (
      <View style={this.styles.block}>
        <Text style={this.styles.label_text}>{texts.inventory_warehouse}</Text>
        <View style={this.styles.chips} role="radiogroup">
          {warehouses.map(({ id, name }) => {
            // If the draft names a warehouse that is not in the list, no chip is marked.
            const isChosen = id === draft.warehouseId;
            return (
              <Touchable
                key={id}
                style={[this.styles.chip, isChosen && this.styles.chip_selected]}
                onPress={() => onChange({ warehouseId: id })}
                role="radio"
                aria-checked={isChosen}
              >
                <Text style={this.styles.chip_text}>{name ?? texts.inventory_warehouse}</Text>
              </Touchable>
            );
          })}
        </View>
      </View>
    );
  }

  /**
   * Called only when the note has more than spaces in it. One line of it is shown, and a press
   * opens the same callback as the action that adds a note.
   */
  renderNote() {
    const { draft, onPressNote, testIDPrefix } = this.props;
    return (
      <Touchable
        style={[this.styles.note, this.styles.block]}
        onPress={onPressNote}
        testID={testIDPrefix && `${testIDPrefix}-note`}
      >
        <Icon name="pencil-outline" size={22} color={this.colors.iconSecondary} />
        <Text style={this.styles.note_text} numberOfLines={1}>
          {draft.note}
        </Text>
      </Touchable>
    );
  }

  /** As given, so taken back: at once, whatever becomes of the other changes. */
  private renderDiscount = (discount: Discount, place: number) => {
    // An arrow property, because render passes it to map without a call around it and it still
    // needs this. A discount without an id takes its key from its place, such as "typed 0", so
    // such rows are told apart by order only.
    const { draft, onRemoveDiscount } = this.props;
    const title = describeDiscount(discount, draft.currency);
    return (
      <View key={discount.id ?? `typed ${place}`} style={[this.styles.note, this.styles.block]}>
        <Icon name="sale-outline" size={22} color={this.colors.iconSecondary} />
        <Text style={this.styles.note_text} numberOfLines={1}>
          {title}
        </Text>
        {onRemoveDiscount && (
          <Touchable
            onPress={() => onRemoveDiscount(discount)}
            hitSlop={12}
            accessibilityLabel={`${texts.word_remove}: ${title}`}
            testID="line-discount-remove"
          >
            <Icon name="close" size={20} color={this.colors.iconMuted} />
          </Touchable>
        )}
      </View>
    );
  };

  /**
   * The test name follows the icon here too: the note action is line-action-note-outline.
   */
  renderAction(title: string, icon: string, onPress: () => void) {
    return (
      <Touchable style={this.styles.action} onPress={onPress} testID={`line-action-${icon}`}>
        <Icon name={icon} size={22} color={this.colors.primaryAccent} />
        <FitText style={this.styles.action_text}>{title}</FitText>
      </Touchable>
    );
  }

  /**
   * The note takes one of two forms: a row with its text, or an action to add it. The row of
   * actions is left out when it would be empty, which is when there is a note and no
   * onPressDiscount.
   */
  override render() {
    const { draft, discounts, onPressNote, onPressDiscount } = this.props;
    // A note of spaces alone counts as none, so the action to add one is offered instead of a
    // blank row.
    const hasNote = !!draft.note?.trim();
    return (
      <>
        <View style={this.styles.row}>
          {this.renderQuantity()}
          {this.renderPrice()}
        </View>
        {this.renderWarehouseSelector()}
        {hasNote && this.renderNote()}
        {discounts.map(this.renderDiscount)}
        {(!hasNote || onPressDiscount) && (
          <View style={this.styles.actions}>
            {!hasNote && this.renderAction(texts.order_add_note, 'note-outline', onPressNote)}
            {onPressDiscount && this.renderAction(texts.discounts_add, 'sale', onPressDiscount)}
          </View>
        )}
      </>
    );
  }
}

export default withAppearance(EditorFields, styles);
