/*
 * Asks in a sheet for the amount to refund and hands the answer to the callback that came with the
 * question. The amount lives in the state, which opening the sheet fills, and which both typing
 * and the button for the full amount overwrite. The field judges that amount through the validator
 * made here, and the sheet's own check asks the field in turn.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';

const texts = textsOf(transaction);

interface RefundQuestion {
  /** What is left of the payment. */
  maxAmount: number;
  /** What the customer has to get back of it, if that is known. */
  amount?: number;
  currency: Currency | null;
  onConfirm: (amount: number) => void;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 12, paddingHorizontal: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  most: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
  most_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});

/** Asks how much of a payment goes back: what she has to get, else all that is left of it. */
class RefundDialogComponent extends AnswerSheet<object, RefundQuestion, number, { amount: number | null }> {
  /**
   * Null stands for an empty field; the validator and the confirm button both take it as 0.
   */
  override state = { amount: null as number | null };
  private field = React.createRef<AmountField>();

  /**
   * The callback travels inside the question, so it is taken out here and passed to the base class
   * as its separate second argument.
   */
  override present(question: RefundQuestion) {
    super.present(question, question.onConfirm);
  }

  /**
   * The default applies only when the amount is undefined: with 50 left and 20 due the field
   * starts at 20, without a due amount at 50. A due amount of 0 is kept, and the validator then
   * calls it wrong.
   */
  protected override opened({ maxAmount, amount = maxAmount }: RefundQuestion) {
    this.setState({ amount });
  }

  /** The field says what is wrong with it. */
  protected override accepts() {
    // Without a mounted field nothing can vouch for the amount, so the answer is no.
    return this.field.current?.isValid() ?? false;
  }

  /**
   * The outer call fixes the limit for this render, while the inner one reads the amount from the
   * state when the field runs it. With a limit of 50, an amount of 0 or an empty field is a wrong
   * value, 50 is still right, and 50.01 exceeds the limit.
   */
  private validate = (maxAmount: number) => () => {
    const amount = this.state.amount ?? 0;
    if (amount <= 0) return wrongInput(texts.word_wrong_value);
    return amount > maxAmount ? wrongInput(texts.transaction_refund_exceeds_max) : rightInput();
  };

  protected override look() {
    return { snapPoints: [330], label: texts.transaction_refund_amount, testID: 'refund-amount' };
  }

  protected override content({ maxAmount, currency }: RefundQuestion) {
    const { amount } = this.state;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.transaction_refund_amount}
        </Text>
        <AmountField
          ref={this.field}
          value={amount}
          currency={currency}
          onChange={changed => this.setState({ amount: changed })}
          onValidate={this.validate(maxAmount)}
          placeholder={texts.word_amount}
          testID="refund-amount-input"
        />
        <Touchable
          style={this.styles.most}
          onPress={() => this.setState({ amount: maxAmount })}
          testID="refund-amount-max"
        >
          <Text style={this.styles.most_text}>
            {fillText(texts.transaction_refund_all, { amount: formatAmount(currency, maxAmount) })}
          </Text>
        </Touchable>
        <ButtonComponent
          title={texts.transaction_refund_confirm}
          onPress={() => this.answer(amount ?? 0)}
          buttonStyle={this.theme.background_destructive}
          testID="refund-amount-confirm"
        />
        <ButtonComponent title={texts.word_back} inverse onPress={this.dismiss} testID="refund-amount-back" />
      </View>
    );
  }
}

export default withAppearance(RefundDialogComponent, styles);
