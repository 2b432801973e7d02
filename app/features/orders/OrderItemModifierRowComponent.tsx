/*
 * Draws one modifier below an order line: a plus icon, the quantity, the name and, unless
 * hideAmount is set, the amount. The row keeps no state and works everything out from its props at
 * each render. The amount covers the modifier's own units; the quantity of the line it belongs to
 * plays no part here.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatAmountWithoutPrefix, formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { toAmount } from '@/models/amounts';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

interface ModifierRowProps {
  modifier: ModifierDetail;
  currency?: Currency | null;
  hideAmount?: boolean;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  name: { flex: 1 },
});

/** What was chosen with a line, and what it costs more. */
class OrderItemModifierRowComponent extends BasePureComponent<ModifierRowProps> {
  override render() {
    const { modifier, currency, hideAmount, style } = this.props;
    // Price, quantity and name may be missing: an absent quantity is shown as 0 and an absent name
    // as empty text. The amount is price times quantity, so 1.50 with a quantity of 2 is shown as
    // 3 in the format of the currency.
    const { name, price, quantity } = modifier;
    return (
      <View style={[this.styles.container, style]}>
        <Icon name="plus" size={16} color={this.colors.iconSecondary} />
        <Text style={this.styles.text} numberOfLines={1}>
          {formatNumber(quantity ?? 0, currency)}
        </Text>
        <Text style={[this.styles.text, this.styles.name]} numberOfLines={2}>
          {name ?? ''}
        </Text>
        {!hideAmount && (
          <FitText style={this.styles.text}>
            {formatAmountWithoutPrefix(toAmount(price) * toAmount(quantity), currency)}
          </FitText>
        )}
      </View>
    );
  }
}

export default withAppearance(OrderItemModifierRowComponent, styles);
