/*
 * Draws a rounded button that shows which of two menu modes is in force and reports a press to its
 * owner. It keeps no state: menuMode picks icon, text and background together, while mode decides
 * whether the text is drawn at all. The owner has to pass a new menuMode for the button to look
 * different.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(order);

/** Small shows the icon alone. */
export const OrderTypeInlineButtonMode = { SMALL: 'small', LARGE: 'large' } as const;
/**
 * Shares its name with the object above, so one import serves both as value and as type, and a new
 * entry there widens the type by itself.
 */
export type OrderTypeInlineButtonMode = (typeof OrderTypeInlineButtonMode)[keyof typeof OrderTypeInlineButtonMode];

interface CatalogMenuModeProps {
  menuMode: 'general' | 'customer';
  mode: OrderTypeInlineButtonMode;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Height of the button and also its width when small. With half of it as radius, 16, the small one
 * is a circle and the large one a pill.
 */
const SIZE = 32;

const styles = (colors: Palette) => ({
  button: {
    ...theme(colors).elevation3,
    height: SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    overflow: 'hidden',
  },
  small: { width: SIZE },
  icon: { marginLeft: 8 },
  text: { marginLeft: 8, marginRight: 12, fontFamily: FontFamily.regular, fontSize: 14, color: colors.textOnDark },
});

/** Says by whose menu the sale is priced, and changes it. */
class CatalogMenuModeInlineButtonComponent extends BaseComponent<CatalogMenuModeProps> {
  /**
   * Icon, text and colour hang on one flag, so they cannot contradict each other. Whatever is not
   * 'customer' gets the general look.
   */
  private resolveAttributes() {
    const isOwn = this.props.menuMode === 'customer';
    return {
      icon: isOwn ? 'account' : 'book-open-page-variant-outline',
      text: isOwn ? texts.order_menu_mode_customer : texts.order_menu_mode_general,
      backgroundColor: isOwn ? this.colors.primaryAccent : this.colors.auxContent,
    };
  }

  override render() {
    const { mode, onPress, style, testID } = this.props;
    const { icon, text, backgroundColor } = this.resolveAttributes();
    // Without its text the small button still needs a name for screen readers, so the label is set
    // in both sizes. The slop of 8 on each side widens the 32 points to a touch area of 48.
    const isSmall = mode === OrderTypeInlineButtonMode.SMALL;
    return (
      <View style={[isSmall && this.styles.small, style]}>
        <Touchable
          style={[this.styles.button, isSmall && this.styles.small, { backgroundColor }]}
          hitSlop={8}
          onPress={onPress}
          accessibilityLabel={text}
          testID={testID}
        >
          <Icon name={icon} size={22} color={this.colors.textOnDark} style={!isSmall && this.styles.icon} />
          {!isSmall && <FitText style={this.styles.text}>{text}</FitText>}
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(CatalogMenuModeInlineButtonComponent, styles);
