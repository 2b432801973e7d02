/*
 * Shows the type of an order as an icon with its name beside it, both taken from
 * getOrderTypeAttributes. It keeps no state and draws nothing for a missing type or a LOCAL one.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import type { Palette } from '@/foundation/palette';
import { OrderType } from '@/models/orders/values';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 14, color: colors.primaryText },
});

/** The type of an order as customers read it. In the shop itself it goes without saying. */
class OrderTypeBadgeComponent extends BasePureComponent<{ type?: OrderType | null; style?: StyleProp<ViewStyle> }> {
  override render() {
    const { type, style } = this.props;
    // Stands before the lookup, so that getOrderTypeAttributes gets an actual type. Returning null
    // also drops the container, so a margin given in style leaves no gap.
    if (!type || type === OrderType.LOCAL) return null;
    const { icon, text } = getOrderTypeAttributes(type);
    return (
      <View style={[this.styles.container, style]}>
        <Icon name={icon} size={20} color={this.colors.secondaryAccent} />
        <FitText style={this.styles.text}>{text}</FitText>
      </View>
    );
  }
}

export default withAppearance(OrderTypeBadgeComponent, styles);
