/*
 * Draws the card of one item: picture, name, a line of duration and description, allergen chips,
 * amount and up to two round buttons. Whether the item has a description or allergens decides both
 * the height that getSize reports and the styles that render picks, so the two have to follow the
 * same test. The card keeps no state; what a press does is left to the callbacks in its props.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import AllergenChipComponent from '@/features/catalog/AllergenChipComponent';
import ItemPicture from '@/features/catalog/ItemPicture';
import { formatAmount } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import styles, { getContainerHeight, getSmallContainerHeight } from './ItemSimpleComponent.styles';

interface ItemSimpleProps {
  item: Item;
  /** Instead of the item's own. */
  price?: number;
  /** Tells more about it. */
  onPressAbout?: () => void;
  /**
   * Without this callback no delete button is drawn.
   */
  onPressDelete?: () => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Also the stem for the ids of the amount and the two buttons, which stay without one when it is
   * missing.
   */
  testID?: string;
}

/** The card of one item that was chosen. */
class ItemSimpleComponent extends RowComponent<ItemSimpleProps> {
  /**
   * A duration does not count here: an item that has only a duration gets the small card and shows
   * it on the second line.
   */
  private isSmall() {
    const { item } = this.props;
    return !item.hasDescription() && !item.hasAllergens();
  }

  /**
   * Asks the same test as render, so that the reported height belongs to the variant that is
   * drawn.
   */
  getSize() {
    return this.isSmall() ? getSmallContainerHeight() : getContainerHeight();
  }

  override render() {
    // A price of 0 is shown as 0, because only a missing price falls back to the item's own.
    const { item, price, onPressAbout, onPressDelete, style, testID } = this.props;
    const small = this.isSmall();
    // Empty parts are dropped before joining, so the dot stands only between two real ones: "30
    // min" and " Cut " give "30 min · Cut", while a description of mere spaces without a duration
    // leaves nothing and the line is not drawn.
    const about = [item.duration ? item.getDuration() : '', item.description?.trim()].filter(Boolean).join(' · ');
    return (
      <View style={[this.styles.container, small && this.styles.container_small, style]}>
        <View style={[this.styles.card, small && this.styles.card_small]}>
          <ItemPicture item={item} style={[this.styles.image, small && this.styles.image_small]} />
          <View style={this.styles.content}>
            <FitText style={this.styles.title_text} accessibilityRole="header">
              {item.getName()}
            </FitText>
            {!!about && (
              <Text style={this.styles.subtitle_text} numberOfLines={1}>
                {about}
              </Text>
            )}
            {item.hasAllergens() && (
              <View style={this.styles.allergens}>
                {item.getAllergens().map(allergen => (
                  <AllergenChipComponent key={allergen} allergen={allergen} compact />
                ))}
              </View>
            )}
            <Text style={this.styles.amount_text} numberOfLines={1} testID={testID && `${testID}-amount`}>
              {formatAmount(item.currency, price ?? item.price)}
            </Text>
          </View>
          {onPressAbout && (
            <Touchable
              style={this.styles.button}
              onPress={onPressAbout}
              accessibilityLabel={`${texts.word_details}: ${item.getName()}`}
              testID={testID && `${testID}-about`}
            >
              <View style={this.styles.circle}>
                <Icon name="information-outline" size={20} color={this.colors.iconSecondary} />
              </View>
            </Touchable>
          )}
          {onPressDelete && (
            <Touchable
              style={this.styles.button}
              onPress={onPressDelete}
              accessibilityLabel={`${texts.word_delete}: ${item.getName()}`}
              testID={testID && `${testID}-delete`}
            >
              <View style={this.styles.circle}>
                <Icon name="trash-can-outline" size={20} color={this.colors.crimson} />
              </View>
            </Touchable>
          )}
        </View>
      </View>
    );
  }
}

export default withAppearance(ItemSimpleComponent, styles);
