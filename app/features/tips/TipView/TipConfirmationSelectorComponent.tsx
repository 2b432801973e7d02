/*
 * A sheet that shows who gets a tip, how much it is and what it comes on top of, and hands the
 * gift back when it is confirmed. TipView opens it through a ref with `present`, giving the
 * question and the function that takes the answer. `look` and `content` both read that one
 * question, so the label of the sheet and its title say the same.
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
import type { Gift } from '../tipShares';

const texts = textsOf(tipping);

interface ConfirmationQuestion {
  /** Who gets it, as people say it. */
  names: string;
  currency: Currency | null;
  /**
   * Goes back unchanged as the answer, so what is taken is what was shown.
   */
  gift: Gift;
  /** What it comes on top of. */
  total: number;
}

/**
 * `tablet_center` is spread first, so the gap and the padding after it win. The two amounts differ
 * in size, 28 and 26, and `baseline` sets them on one line.
 */
const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 20, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText, textAlign: 'center' },
  amounts: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 16 },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 28, color: colors.primaryText },
  total_text: { fontFamily: FontFamily.regular, fontSize: 26, color: colors.secondaryText, textAlign: 'right' },
});

/** Asks once more before a suggestion is taken, where a slip of the finger would cost somebody money. */
class TipConfirmationSelectorComponent extends AnswerSheet<object, ConfirmationQuestion, Gift> {
  /**
   * The height is fixed, which suits the title below: it is held to one line, however many names
   * are joined in it.
   */
  protected override look({ names }: ConfirmationQuestion) {
    return { snapPoints: [280], label: fillText(texts.tip_for, { names }), testID: 'tip-confirmation' };
  }

  /**
   * The amount is formatted once, so the large figure and the title of the button cannot differ.
   * Going back dismisses the sheet without calling `answer`.
   */
  protected override content({ names, currency, gift, total }: ConfirmationQuestion) {
    const amount = formatAmount(currency, gift.amount);
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
          {fillText(texts.tip_for, { names })}
        </Text>
        <View style={this.styles.amounts}>
          <Text style={this.styles.amount_text}>{amount}</Text>
          <Text style={this.styles.total_text}>
            {fillText(texts.tip_on_total, { total: formatAmount(currency, total) })}
          </Text>
        </View>
        <ButtonComponent
          title={fillText(texts.tip_confirm, { amount })}
          buttonStyle={this.theme.background_positive}
          onPress={() => this.answer(gift)}
          testID="tip-confirmation-confirm"
        />
        <ButtonComponent title={texts.word_back} inverse onPress={this.dismiss} testID="tip-confirmation-back" />
      </View>
    );
  }
}

export default withAppearance(TipConfirmationSelectorComponent, styles);
