/*
 * Draws one discount either as a full-width row with an icon, a title and optional text, or as a
 * compact chip with the title alone. Both shapes share the title, which falls back on
 * describeDiscount, and the remove button from renderRemove. The component holds no state of its
 * own: presses hand the same discount object back through onPress and onRemove, and the parent
 * decides what changes.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface DiscountProps {
  discount: Discount;
  currency: Currency | null;
  /** In place of the discount's own words, as the name of a coupon. */
  title?: string;
  text?: string;
  icon?: string;
  /**
   * Without it the row is disabled. The chip has no press of its own and doesn't use it.
   */
  onPress?: (discount: Discount) => void;
  onRemove?: (discount: Discount) => void;
  /** A chip under the line that it belongs to. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

const styles = (colors: Palette) => ({
  container: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  title_lite: { fontFamily: LitePalette.fontMedium, color: LitePalette.ink },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-end',
    marginTop: 4,
    paddingLeft: 12,
    paddingRight: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 16,
  },
  chip_text: {
    flexShrink: 1,
    paddingVertical: 4,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.primaryText,
  },
  chip_remove: { width: 28, height: 28, marginRight: -12 },
});

/** What is taken off a price, and why. */
class DiscountComponent extends RowComponent<DiscountProps> {
  /**
   * The same 60 as the container's minHeight, so the two have to change together.
   */
  getSize() {
    return 60;
  }

  /**
   * Gives undefined when there is no onRemove, which React renders as nothing, so both shapes can
   * call it without a check. The row passes no style, while the chip passes a smaller box with a
   * negative margin that pulls the button into the chip's right padding.
   */
  renderRemove(style?: StyleProp<ViewStyle>) {
    const { discount, onRemove, testIDPrefix } = this.props;
    return (
      onRemove && (
        <IconButton
          icon="close"
          size={20}
          label={`${texts.word_remove}: ${discount.name ?? ''}`}
          onPress={() => onRemove(discount)}
          style={style}
          testID={testIDPrefix && `${testIDPrefix}-remove`}
        />
      )
    );
  }

  override render() {
    const { discount, currency, text, icon = 'sale-outline', onPress, compact, style, testIDPrefix } = this.props;
    // The default replaces only an undefined title, so an empty string from the parent stays
    // empty.
    const { title = describeDiscount(discount, currency) } = this.props;
    const lite = isLiteFocus();
    // The chip leaves out icon and text, and testIDPrefix reaches only its remove button, as
    // "-remove" after the prefix.
    if (compact)
      return (
        <View style={[this.styles.chip, style]}>
          <Text style={this.styles.chip_text} numberOfLines={1}>
            {title}
          </Text>
          {this.renderRemove(this.styles.chip_remove)}
        </View>
      );
    // The remove button lies inside the touchable but has its own handler, so a row without
    // onPress can still offer removal.
    return (
      <Touchable
        style={[this.styles.container, style]}
        disabled={!onPress}
        onPress={() => onPress?.(discount)}
        testID={testIDPrefix}
      >
        <Icon name={icon} color={lite ? LitePalette.icon : this.colors.iconSecondary} />
        <View style={this.styles.texts}>
          <Text style={[this.styles.title, lite && this.styles.title_lite]} numberOfLines={2}>
            {title}
          </Text>
          {!!text && <Text style={this.styles.text}>{text}</Text>}
        </View>
        {this.renderRemove()}
      </Touchable>
    );
  }
}

export default withAppearance(DiscountComponent, styles);
