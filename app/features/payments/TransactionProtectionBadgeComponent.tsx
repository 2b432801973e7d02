/*
 * Marks a payment as protected from cancellation, either with a shield in a circle or with a pill
 * that also shows the words. Both forms use the same text: the pill prints it, the circle offers
 * it to screen readers as its label.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(transaction);

interface ProtectionBadgeProps {
  mode?: 'icon' | 'labeled';
  /**
   * Counts only for the circle; the pill has a fixed icon size of 16. The default of 14 leaves 5
   * on each side within the circle of 24.
   */
  iconSize?: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * The radius of 12 is half the width and height of 24, so these three values have to change
 * together for the shape to stay round.
 */
const styles = (colors: Palette) => ({
  circle: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.aux01,
    borderRadius: 12,
  },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    backgroundColor: colors.aux01,
    borderRadius: 4,
  },
  text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 12, color: colors.textOnDark },
});

/** This payment was made for keeps: it stays when its order is closed. */
class TransactionProtectionBadgeComponent extends BasePureComponent<ProtectionBadgeProps> {
  override render() {
    const { mode = 'icon', iconSize = 14, style } = this.props;
    const label = texts.transaction_cancellation_protected;
    if (mode === 'labeled')
      return (
        <View style={[this.styles.pill, style]}>
          <Icon name="shield-check" size={16} color={this.colors.textOnDark} />
          <FitText style={this.styles.text}>{label}</FitText>
        </View>
      );
    // The caller's style goes on an outer view, so that a margin or position given there leaves
    // the circle's own measures alone.
    return (
      <View style={style} role="img" aria-label={label}>
        <View style={this.styles.circle}>
          <Icon name="shield-check" size={iconSize} color={this.colors.textOnDark} />
        </View>
      </View>
    );
  }
}

export default withAppearance(TransactionProtectionBadgeComponent, styles);
