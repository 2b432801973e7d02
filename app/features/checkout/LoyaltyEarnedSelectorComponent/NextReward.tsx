/*
 * Shows the reward that a customer collects for, with the points still missing and a bar of how
 * far she is. nextRewardOf picks the reward and works out both figures from the rewards and points
 * in the props, and render only formats them. There is no state, and without rewards nothing is
 * drawn.
 */
import { Text, View } from 'react-native';
import { formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { toAmount } from '@/models/amounts';
import type { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';

const texts = textsOf(loyalty);

interface NextRewardProps {
  rewards: readonly LoyaltyReward[];
  points: number;
}

/**
 * Sorting, picking and measuring all read the price through this one conversion, so they cannot
 * disagree.
 */
const required = ({ pointsRequired }: LoyaltyReward) => toAmount(pointsRequired);

/** The cheapest that the points are not enough for, else the dearest. */
function nextRewardOf(rewards: readonly LoyaltyReward[], points: number) {
  // Sorts a copy, because sort works in place and the list belongs to whoever passed it.
  const sorted = [...rewards].sort((one, other) => required(one) - required(other));
  // Strictly more, so a reward just reached is passed over. With rewards at 50, 100 and 200, 100
  // points lead to 200, with 100 to go and the bar at half. 250 points find none, so the last one,
  // 200, is shown as reached.
  const reward = sorted.find(one => required(one) > points) ?? sorted.at(-1);
  if (!reward) return null;
  const wanted = required(reward);
  // A reward that costs nothing counts as full, which also avoids dividing by zero. The caps keep
  // surplus points from giving a negative rest or a bar wider than its track.
  return { reward, toGo: Math.max(0, wanted - points), part: wanted > 0 ? Math.min(1, points / wanted) : 1 };
}

const styles = (colors: Palette) => ({
  container: { alignSelf: 'stretch', gap: 8, padding: 16, backgroundColor: colors.primaryContent, borderRadius: 8 },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  track: { height: 8, backgroundColor: `${colors.placeholderText}40`, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, backgroundColor: colors.positive, borderRadius: 4 },
});

/** What a customer collects for, and how far she has come. */
class NextReward extends BasePureComponent<NextRewardProps> {
  override render() {
    const next = nextRewardOf(this.props.rewards, this.props.points);
    if (!next) return null;
    const { reward, toGo, part } = next;
    // Rounds up to hundredths, so a small rest is not shown as nothing to go: 12.341 becomes
    // 12.35.
    const points = formatNumber(String(Math.ceil(toGo * 100) / 100), session().getCurrency());
    return (
      <View style={this.styles.container} testID="loyalty-earned-next">
        <View style={this.styles.line}>
          <Text style={this.styles.name} numberOfLines={1}>
            {reward.name}
          </Text>
          <Text style={this.styles.text}>
            {toGo > 0 ? fillText(texts.loyalty_popup_to_go, { points }) : texts.loyalty_popup_reached}
          </Text>
        </View>
        <View style={this.styles.track}>
          <View style={[this.styles.bar, { width: `${Math.round(part * 100)}%` }]} />
        </View>
      </View>
    );
  }
}

export default withAppearance(NextReward, styles);
