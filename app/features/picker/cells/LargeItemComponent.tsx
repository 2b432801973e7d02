/*
 * Draws an item as a large tile with picture, name and price, and lays a stepper over it once some
 * of it is chosen. All sizes are worked out once, when the module loads, and the exported ones let
 * a list reckon with the same numbers as the styles. The tile holds no count itself: taps go out
 * through the callbacks in the props, and what is drawn follows the quantity passed in.
 */
import { Dimensions, Text, View } from 'react-native';
import AllergenChipComponent from '@/features/catalog/AllergenChipComponent';
import ItemPicture from '@/features/catalog/ItemPicture';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import Stepper from '@/ui/controls/Stepper';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import type { ItemCellProps } from './ItemProfessionalComponent';

/** Before a standing panel people keep a step more away. */
const { width, height } = Dimensions.get('window');
/**
 * Only an upright window at least 1000 wide is enlarged: 1080 by 1920 gets 1.4, while 1920 by 1080
 * and 800 by 1280 stay at 1. Turning the device later changes nothing, as this is read once.
 */
const SCALE = width >= 1000 && height > width ? 1.4 : 1;
/**
 * Rounded to whole units: 168 becomes 235 at the larger scale.
 */
const PICTURE = Math.round(168 * SCALE);
const CARD = Math.round(268 * SCALE);
const NAME = Math.round(20 * SCALE);
/** So that a picture is recognised before its name is read. */
export const LARGE_CELL_WIDTH = Math.round(236 * SCALE);
export const LARGE_GAP = 16;
/**
 * The gap is part of the cell, and the container takes it back as bottom padding, so the card
 * itself stays CARD high: 268 of 284 at scale 1.
 */
export const LARGE_CELL_HEIGHT = CARD + LARGE_GAP;

/**
 * The chips hang from the picture's height and lie over its lower edge. The stepper is placed
 * against the container and not the card, so its bottom offset has to include the gap to end 4
 * above the card's edge.
 */
const styles = (colors: Palette) => ({
  container: { height: LARGE_CELL_HEIGHT, paddingBottom: LARGE_GAP },
  card: {
    filter: 'none',
    flex: 1,
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderRadius: 8,
    boxShadow: `0 0 0 1px ${colors.borderContent}`,
  },
  card_selected: { boxShadow: `0 0 0 3px ${colors.primaryAccent}` },
  picture: { height: PICTURE, borderRadius: 0 },
  allergens: { position: 'absolute', top: PICTURE - 32, left: 12, flexDirection: 'row' },
  content: { flex: 1, paddingHorizontal: 16, paddingTop: 12 },
  name_text: { fontFamily: FontFamily.bold, fontSize: NAME, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: Math.round(15 * SCALE), color: colors.secondaryText },
  price_text: {
    position: 'absolute',
    left: 16,
    bottom: 16,
    fontFamily: FontFamily.bold,
    fontSize: NAME,
    color: colors.primaryText,
  },
  stepper: { position: 'absolute', right: 8, bottom: LARGE_GAP + 4 },
});

/** An item for customers who stand before the screen: they choose by its picture, then look at the price. */
class LargeItemComponent extends BasePureComponent<ItemCellProps> {
  /**
   * The first tap goes to onPress, and once the quantity is 1 or more a tap on the card means one
   * more, through onAdd. A callback that was not given is skipped.
   */
  private handleOnPress = () => {
    const { item, quantity = 0, onAdd, onPress } = this.props;
    if (item) (quantity > 0 ? onAdd : onPress)?.(item);
  };
  private handleOnAdd = () => this.props.item && this.props.onAdd?.(this.props.item);
  private handleOnRemove = () => this.props.item && this.props.onRemove?.(this.props.item);

  override render() {
    const { item, quantity = 0, style, testIDPrefix } = this.props;
    // A cell may come without an item; the handlers check for that as well.
    if (!item) return null;
    // Read out after name and price, and left out at 0, so that a screen reader also tells how
    // many are chosen.
    const count = quantity ? `, ${quantity}` : '';
    return (
      <View style={[this.styles.container, style]}>
        <Touchable
          style={[this.styles.card, quantity > 0 && this.styles.card_selected]}
          onPress={this.handleOnPress}
          accessibilityLabel={`${item.getName()}, ${item.getAmount()}${count}`}
          testID={testIDPrefix}
        >
          <ItemPicture item={item} isLarge style={this.styles.picture} />
          {item.hasAllergens() && (
            <View style={this.styles.allergens}>
              {item.getAllergens().map(allergen => (
                <AllergenChipComponent key={allergen} allergen={allergen} compact />
              ))}
            </View>
          )}
          <View style={this.styles.content}>
            <FitText style={this.styles.name_text}>{item.getName()}</FitText>
            {!quantity && item.hasDescription() && (
              <Text style={this.styles.text} numberOfLines={1}>
                {item.description}
              </Text>
            )}
          </View>
          <Text style={this.styles.price_text}>{item.getAmount()}</Text>
        </Touchable>
        {quantity > 0 && (
          <View style={this.styles.stepper}>
            <Stepper
              quantity={quantity}
              name={item.getName() ?? ''}
              onAdd={this.handleOnAdd}
              onRemove={this.handleOnRemove}
              testID={testIDPrefix}
            />
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(LargeItemComponent, styles);
