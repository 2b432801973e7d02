/*
 * A sheet that shows the suggested rates for one receiver and answers with the one pressed, or
 * with 'custom' when an amount shall be typed. TipView presents it on narrow screens after a row
 * of the list was pressed, and decides by the answer whether to give the rate or to open the
 * screen for typing. The tiles themselves come from RateTiles.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tipping } from '@/foundation/texts/tips/tipping';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import RateTiles from './RateTiles';
import type { Suggestion } from './tipScreen';

const texts = textsOf(tipping);

interface RateQuestion {
  /** Who gets it. */
  name: string;
  currency: Currency | null;
  /**
   * Stands in the line below the title and is what the tiles reckon from, so the amounts belong to
   * the sum that is shown.
   */
  base: number;
  suggestions: readonly Suggestion[];
  /** What she was given already. */
  rate: number | null;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText, textAlign: 'center' },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText, textAlign: 'center' },
});

/** Asks how much one person gets, or the team. Answers a rate, or that somebody wants to type an amount. */
class TipRateSelectorComponent extends AnswerSheet<{ showCustom: boolean }, RateQuestion, number | 'custom'> {
  /**
   * The button for a typed amount needs room: 390 with it, 322 without it, so 68 more. Whoever
   * changes what `content` shows has to look at both heights.
   */
  protected override look({ name }: RateQuestion) {
    return {
      snapPoints: [this.props.showCustom ? 390 : 322],
      label: fillText(texts.tip_for, { names: name }),
      testID: 'tip-advance-select-rate',
    };
  }

  /**
   * A `rate` of null is passed on as null, so the tiles count as choices of which none is pressed
   * yet. 'custom' is a string and cannot be taken for a rate, not even for 0.
   */
  protected override content({ name, currency, base, suggestions, rate }: RateQuestion) {
    return (
      <View style={this.styles.container}>
        <View>
          <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
            {fillText(texts.tip_for, { names: name })}
          </Text>
          <Text style={this.styles.text}>{fillText(texts.tip_on_total, { total: formatAmount(currency, base) })}</Text>
        </View>
        <RateTiles
          suggestions={suggestions}
          base={base}
          currency={currency}
          selected={rate}
          onPress={chosen => this.answer(chosen)}
          testID="tip-advance-rate"
        />
        {this.props.showCustom && (
          <ButtonComponent
            title={texts.tip_custom}
            inverse
            onPress={() => this.answer('custom')}
            testID="tip-advance-custom"
          />
        )}
      </View>
    );
  }
}

export default withAppearance(TipRateSelectorComponent, styles);
