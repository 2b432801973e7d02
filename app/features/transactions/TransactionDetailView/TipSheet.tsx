/*
 * Asks in a sheet for the new tip of each share, and answers with the shares above zero. The
 * amounts are copied into the state when the sheet opens, changed there by the fields, and joined
 * with their shares again on saving. Shares and amounts belong together by their place in the
 * list, so both must keep the same order. The fields check the sum of all amounts, not their own.
 */
import React from 'react';
import { ScrollView, Text } from 'react-native';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { sumOf } from '@/models/amounts';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus } from '@/ui/base/LitePalette';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import type { TipShare } from './tipShares';

const texts = textsOf(transactionActs);

interface TipQuestion {
  shares: TipShare[];
  currency: Currency | null;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 12, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
});

/** Asks for the whole new tip of a payment, for each person who gets some of it. */
class TipSheet extends AnswerSheet<object, TipQuestion, TipShare[], { amounts: (number | null)[] }> {
  override state = { amounts: [] as (number | null)[] };
  /**
   * Set for place 0 alone. One field can speak for all, since they share one check.
   */
  private first = React.createRef<AmountField>();

  protected override opened({ shares }: TipQuestion) {
    // Replaces what an earlier question may have left, so the places fit the new shares.
    this.setState({ amounts: shares.map(({ amount }) => amount) });
  }

  /** The first field says that there is no tip. */
  protected override accepts() {
    return this.first.current?.isValid() ?? false;
  }

  /**
   * One person may get nothing as long as another gets something: 0 and 2 pass, 0 and 0 do not.
   */
  private validate = () =>
    sumOf(this.state.amounts, amount => amount) > 0 ? rightInput() : wrongInput(texts.word_wrong_value);

  /**
   * Works on the state as it is when the change is applied, so two quick changes do not undo each
   * other.
   */
  private change = (place: number) => (amount: number | null) =>
    this.setState(({ amounts }) => ({ amounts: amounts.map((one, at) => (at === place ? amount : one)) }));

  protected override look({ shares }: TipQuestion) {
    // Grows by 84 for each field up to four: one share gives 314, two give 398, four or more 566.
    // Beyond that the content scrolls.
    return { snapPoints: [230 + 84 * Math.min(shares.length, 4)], label: texts.transaction_tip_new, testID: 'tip' };
  }

  protected override content({ shares, currency }: TipQuestion) {
    const { amounts } = this.state;
    const total = sumOf(amounts, amount => amount);
    // A field that was cleared holds null and counts as 0, and such shares are left out: 5, null
    // and 2 answer with two shares. Whatever else a share carries is kept.
    const chosen = () =>
      shares.map((share, place) => ({ ...share, amount: amounts[place] ?? 0 })).filter(({ amount }) => amount > 0);
    return (
      <ScrollView contentContainerStyle={this.styles.container} keyboardShouldPersistTaps="handled">
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.transaction_tip_new}
        </Text>
        {shares.map(({ userId, user }, place) => (
          <AmountField
            key={userId}
            ref={place ? undefined : this.first}
            value={amounts[place] ?? null}
            currency={currency}
            onChange={this.change(place)}
            onValidate={this.validate}
            placeholder={user?.getDisplayName() || texts.transaction_tip_general}
            testID={`tip-amount-${place}`}
          />
        ))}
        <ButtonComponent
          title={[texts.transaction_tip_save, total > 0 && formatAmount(currency, total)].filter(Boolean).join(' · ')}
          onPress={() => this.answer(chosen())}
          lite={isLiteFocus()}
          testID="tip-save"
        />
        <ButtonComponent
          title={texts.word_back}
          inverse
          lite={isLiteFocus()}
          onPress={this.dismiss}
          testID="tip-back"
        />
      </ScrollView>
    );
  }
}

export default withAppearance(TipSheet, styles);
