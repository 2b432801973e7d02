/*
 * Shows the tips of a sale in one bordered box, with an optional button under it to add another.
 * The rows keep no state: the list comes in through the props, and removing or adding is passed
 * back to the parent. What is on screen therefore changes once the parent hands down another list.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { tip as tipTexts } from '@/foundation/texts/tips/tip';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import type { TipLine } from '../charge/tenders';

const texts = textsOf(sale, tipTexts);

interface TipRowsProps {
  tips: readonly TipLine[];
  /** Without it nobody can add one. */
  onPressAdd?: () => void;
  /**
   * Gets the same object that stands in `tips`, not just its id.
   */
  onRemove: (tip: TipLine) => void;
}

/**
 * `row` has padding on the left only, because the 48 by 48 `end` cell with the cross closes it on
 * the right.
 */
const styles = (colors: Palette) => ({
  container: { marginBottom: 12 },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16 },
  rows: { borderWidth: 1, borderColor: colors.borderContent, borderRadius: 12 },
  name_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  amount_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  end: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  add: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  add_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryAccent },
});

/** The tips that are paid together with the order, each with whoever gets it. */
class TipRows extends BaseComponent<TipRowsProps> {
  /**
   * An arrow field, so `this` still holds when `map` calls it.
   */
  private renderTip = (tip: TipLine) => {
    // With `||` an empty display name falls back to the general text too, just like a tip without
    // a user.
    const name = tip.user?.getDisplayName() || texts.tip_general;
    return (
      <View key={tip.id} style={this.styles.row}>
        <Icon name="hand-coin-outline" color={this.colors.iconSecondary} />
        <Text style={this.styles.name_text} numberOfLines={1}>
          {`${texts.word_tip} · ${name}`}
        </Text>
        <Text style={this.styles.amount_text}>{formatAmount(tip.currency, tip.amount)}</Text>
        <Touchable
          style={this.styles.end}
          onPress={() => this.props.onRemove(tip)}
          accessibilityLabel={fillText(texts.sale_remove_line, { name: `${texts.word_tip} ${name}` })}
          testID="service-payment-action-remove-tips"
        >
          <Icon name="close" size={20} color={this.colors.iconMuted} />
        </Touchable>
      </View>
    );
  };

  override render() {
    const { tips, onPressAdd } = this.props;
    // Without tips and without a way to add one nothing is drawn, so the margin of the container
    // leaves no gap. An empty list with `onPressAdd` still shows the button.
    if (!tips.length && !onPressAdd) return null;
    return (
      <View style={this.styles.container}>
        {tips.length > 0 && <View style={this.styles.rows}>{tips.map(this.renderTip)}</View>}
        {onPressAdd && (
          <Touchable style={this.styles.add} onPress={onPressAdd} testID="service-payment-action-add-tip">
            <Icon name="hand-coin-outline" size={20} color={this.colors.secondaryAccent} />
            <Text style={this.styles.add_text}>{texts.tip_add_tip}</Text>
          </Touchable>
        )}
      </View>
    );
  }
}

export default withAppearance(TipRows, styles);
