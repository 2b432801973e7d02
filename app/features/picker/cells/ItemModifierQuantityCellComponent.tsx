/*
 * Draws one modifier with its price and reports presses to the owner, who holds the quantity and
 * passes it back. Without a choice the cell has a stepper and each press on its body adds one
 * more. With a choice it acts as a radio button or a checkbox, and the stepper gives way to a
 * mark. The body and the buttons are separate touch areas that end in the same two handlers.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import styles from './ItemModifierQuantityCellComponent.styles';

interface ItemModifierQuantityCellProps {
  itemModifier: ItemModifier;
  currency: Currency | null;
  /**
   * Above zero the cell counts as chosen.
   */
  quantity: number;
  /** There is never more than one of it: alone in its group, or beside others. */
  choice?: 'one' | 'several';
  onAdd: (modifier: ItemModifier) => void;
  /** Absent where another can only take its place. */
  onRemove?: (modifier: ItemModifier) => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * The role is what assistive technology announces, while on and off are icon names. The keys have
 * to match the values of the choice prop, which is used to look them up.
 */
const MARKS = {
  one: { role: 'radio', on: 'check-circle', off: 'circle-outline' },
  several: { role: 'checkbox', on: 'checkbox-marked', off: 'checkbox-blank-outline' },
} as const;

/** One modifier: a press anywhere on it chooses it. What may be chosen is for the editor to decide. */
class ItemModifierQuantityCellComponent extends BasePureComponent<ItemModifierQuantityCellProps> {
  handleOnPressAdd = () => this.props.onAdd(this.props.itemModifier);
  /**
   * Without onRemove a press has no effect.
   */
  handleOnPressRemove = () => this.props.onRemove?.(this.props.itemModifier);
  /** What is ticked loses its tick again. */
  handleOnPress = () => {
    const { choice, quantity } = this.props;
    // A chosen checkbox is the one case in which the body removes. A radio button that is already
    // chosen calls onAdd again, so the owner has to expect an add for a modifier it already holds.
    if (choice === 'several' && quantity > 0) this.handleOnPressRemove();
    else this.handleOnPressAdd();
  };

  /**
   * The role picks the colors and ends the testID, and the label is joined with the modifier's
   * name so that equal buttons in a list can be told apart when read aloud.
   */
  renderButton(icon: string, label: string, onPress: () => void, role: 'add' | 'remove') {
    const { id, name } = this.props.itemModifier;
    const isAdd = role === 'add';
    return (
      <Touchable
        style={this.styles.button}
        onPress={onPress}
        accessibilityLabel={`${label}: ${name}`}
        testID={`modifier-${id}-${role}`}
      >
        <View style={[this.styles.circle, isAdd ? this.styles.circle_add : this.styles.circle_remove]}>
          <Icon name={icon} size={20} color={isAdd ? this.colors.textOnDark : this.colors.iconPrimary} />
        </View>
      </Touchable>
    );
  }

  renderControl() {
    const { quantity, choice, onRemove } = this.props;
    const remove = (icon: string) => this.renderButton(icon, texts.word_less, this.handleOnPressRemove, 'remove');
    // A checkbox needs no button, as its body already takes the tick away. A radio button cannot
    // be cleared through its body, so it gets a close button, provided it is chosen and the owner
    // allows removal.
    if (choice) return choice === 'one' && quantity && onRemove ? remove('close') : null;
    // At zero the plus button stands alone. From one on, the minus button and the number join it
    // in a row.
    return (
      <View style={quantity > 0 && this.styles.pill}>
        {quantity > 0 && remove('minus')}
        {quantity > 0 && <Text style={this.styles.quantity_text}>{quantity}</Text>}
        {this.renderButton('plus', texts.word_more, this.handleOnPressAdd, 'add')}
      </View>
    );
  }

  override render() {
    const { itemModifier, currency, quantity, choice, style } = this.props;
    const { id, name, price } = itemModifier;
    const isChosen = quantity > 0;
    // Undefined without a choice, which leaves out the role, the checked state and the icon. The
    // quantity is then read out in the label instead, for example the name, the price and 2.
    const mark = choice && MARKS[choice];
    // A price of zero or none gives an empty string, which drops out of both the spoken label and
    // the visible text.
    const amount = price ? `+${formatAmount(currency, price)}` : '';
    return (
      <View style={[this.styles.container, isChosen && this.styles.container_selected, style]}>
        <Touchable
          style={this.styles.choice}
          onPress={this.handleOnPress}
          role={mark?.role}
          aria-checked={mark && isChosen}
          accessibilityLabel={[name, amount, !mark && isChosen && quantity].filter(Boolean).join(', ')}
          testID={`modifier-${id}`}
        >
          <Text style={[this.styles.name_text, isChosen && this.styles.name_selected_text]} numberOfLines={2}>
            {name}
          </Text>
          {!!amount && <Text style={this.styles.price_text}>{amount}</Text>}
          {mark && (
            <Icon
              name={isChosen ? mark.on : mark.off}
              size={32}
              color={isChosen ? this.colors.positive : this.colors.iconMuted}
              style={this.styles.mark}
            />
          )}
        </Touchable>
        {this.renderControl()}
      </View>
    );
  }
}

export default withAppearance(ItemModifierQuantityCellComponent, styles);
