/*
 * Floats a bar over the menu with the number of pieces in the cart, the total and, where there is
 * room, pictures of a few items. Everything is worked out from `order` at each render, and the bar
 * keeps no state. An empty cart gives no bar at all; otherwise a press anywhere on it calls
 * `onPress`.
 */
import { Dimensions, Text, View } from 'react-native';
import ItemPicture from '@/features/catalog/ItemPicture';
import { picturedItems } from '@/features/checkout/kiosk/picturedItems';
import { formatAmount, formatNumberAbbreviate } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { kiosk } from '@/foundation/texts/kiosk';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { COLUMN_WIDTH } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(kiosk);

interface KioskCartBarProps {
  order: Order;
  onPress: () => void;
}

const PICTURES = 3;
/** With less, the pictures would push the words away. */
const ROOM_FOR_PICTURES = 480;

/**
 * `place` is positioned absolutely, so the bar takes no room from the menu. A picture is 48 wide
 * and pulled 24 to the left, which makes it cover half of the one before it; change the two
 * numbers together.
 */
const styles = (colors: Palette) => ({
  place: { position: 'absolute', left: 24, right: 24, bottom: 16, alignItems: 'center' },
  container: {
    width: '100%',
    maxWidth: COLUMN_WIDTH,
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: colors.primaryAccent,
    borderRadius: 8,
    boxShadow: '0 8px 24px rgba(15, 23, 42, 0.28)',
  },
  count: {
    minWidth: 44,
    height: 44,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.textOnDark,
    borderRadius: 22,
  },
  count_text: { fontFamily: FontFamily.black, fontSize: 24, color: colors.primaryAccent },
  words: { flex: 1 },
  cart_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.textOnDark },
  total_text: { fontFamily: FontFamily.bold, fontSize: 22, color: colors.textOnDark },
  chosen: {
    width: 48,
    height: 48,
    marginLeft: -24,
    overflow: 'hidden',
    backgroundColor: colors.textOnDark,
    borderWidth: 2,
    borderColor: colors.primaryAccent,
    borderRadius: 24,
  },
  picture: { width: '100%', height: '100%', borderRadius: 0 },
});

/** What is in the cart, over the menu: a press opens it. */
class KioskCartBar extends BaseComponent<KioskCartBarProps> {
  /**
   * Takes the end of the list: of five pictured items the third to the fifth are shown, of two
   * both. A window of exactly 480 still has room. The row is hidden from screen readers, which get
   * the count and total from the button's label instead.
   */
  private renderPictures() {
    if (Dimensions.get('window').width < ROOM_FOR_PICTURES) return null;
    return (
      <View style={this.theme.row} aria-hidden>
        {picturedItems(this.props.order)
          .slice(-PICTURES)
          .map(item => (
            <View key={item.id} style={this.styles.chosen}>
              <ItemPicture item={item} style={this.styles.picture} />
            </View>
          ))}
      </View>
    );
  }

  override render() {
    const { order, onPress } = this.props;
    const count = order.getTotalItemCount();
    // Stops here before any words are chosen, so the texts below need none for an empty cart.
    if (!count) return null;
    // The singular is for exactly one piece, and two of the same item already take the plural.
    const words = count === 1 ? texts.kiosk_item_in_cart : texts.kiosk_items_in_cart;
    // Written once for both the visible text and the spoken label, so that the two agree. The
    // label carries the full count, while the round badge shortens it.
    const total = formatAmount(order.currency, toAmount(order.total));
    // With `box-none` the strip around the bar lets touches through to the menu beneath, while the
    // bar itself still takes them. Without it, the margins beside a bar narrower than the window
    // would swallow taps.
    return (
      <View style={this.styles.place} pointerEvents="box-none">
        <Touchable
          style={this.styles.container}
          onPress={onPress}
          accessibilityLabel={`${count} ${words}, ${total}`}
          testID="customer-order-sale-cart"
        >
          <View style={this.styles.count}>
            <Text style={this.styles.count_text}>{formatNumberAbbreviate(count)}</Text>
          </View>
          <View style={this.styles.words}>
            <FitText style={this.styles.cart_text}>{words}</FitText>
            <Text style={this.styles.total_text}>{total}</Text>
          </View>
          {this.renderPictures()}
          <Icon name="chevron-right" size={32} color={this.colors.textOnDark} />
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(KioskCartBar, styles);
