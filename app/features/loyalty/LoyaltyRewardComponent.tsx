/*
 * Draws one reward as a row that can be pressed: its name and what it gives on the left, and its
 * price in points or an action word on the right. The row keeps no state; everything comes from
 * its props, and a press hands the reward back to the parent.
 */
import { Text, View } from 'react-native';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';

interface LoyaltyRewardProps {
  reward: LoyaltyReward;
  /**
   * Gets the reward of the pressed row, so a list can give one function to all its rows.
   */
  onPress: (reward: LoyaltyReward) => void;
  /** The customer has too few points for it. */
  disabled?: boolean;
  /** What a press does, in place of what it costs. */
  action?: string;
  testID?: string;
}

/**
 * Shared by the style and getSize, so the two can't drift apart. In the style it is a minimum,
 * which lets a row grow when its texts need more room.
 */
const HEIGHT = 88;

/**
 * Takes the palette as an argument, so the colours follow the appearance in use.
 */
const styles = (colors: Palette) => ({
  container: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 12,
    paddingHorizontal: 24,
  },
  disabled: { opacity: 0.5 },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  points: { alignItems: 'flex-end' },
  points_text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  action_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.secondaryAccent },
  unit_text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** What points buy, and how many it takes. */
class LoyaltyRewardComponent extends RowComponent<LoyaltyRewardProps> {
  /**
   * Reports the minimum height, not a measured one.
   */
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { reward, onPress, disabled, action, testID } = this.props;
    // A null or empty description gives way to the words for the discount; with neither, the
    // second line stays blank.
    const { name, description, pointsRequired, discount } = reward;
    const currency = session().getCurrency();
    // Disabling both fades the row and stops its presses. An empty action counts as none, so the
    // points are shown then.
    return (
      <Touchable
        style={[this.styles.container, disabled && this.styles.disabled]}
        disabled={disabled}
        onPress={() => onPress(reward)}
        testID={testID}
      >
        <View style={this.styles.texts}>
          <Text style={this.styles.name_text} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={2}>
            {description || (discount && describeDiscount(discount, currency))}
          </Text>
        </View>
        {action ? (
          <Text style={this.styles.action_text}>{action}</Text>
        ) : (
          <View style={this.styles.points}>
            <Text style={this.styles.points_text}>{formatNumber(String(toAmount(pointsRequired)), currency)}</Text>
            <Text style={this.styles.unit_text}>{texts.word_points}</Text>
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(LoyaltyRewardComponent, styles);
