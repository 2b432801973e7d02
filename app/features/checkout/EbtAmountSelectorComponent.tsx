/*
 * Asks in a sheet how much of a payment goes on an EBT card, and answers with that number. The
 * question brings the ceiling, the currency and the account type; the typed amount is the only
 * state, starts at the ceiling, and is null while the field is empty. Typing and the link for the
 * maximum both write that state, and each render works out from it the tax that would be saved.
 * The field checks the amount through validateAmount, and accepts passes on the field's verdict.
 */
import React from 'react';
import { ScrollView, Text } from 'react-native';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { ebt } from '@/foundation/texts/payments/ebt';
import { tender } from '@/foundation/texts/tender';
import { EbtAccountType, TransactionTenderType } from '@/models/payments/TransactionTender';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';

const texts = textsOf(ebt, tender);

interface EbtQuestion {
  /**
   * Serves both as the amount filled in at the start and as the highest one that validateAmount
   * lets through.
   */
  maxAmount: number;
  currency: Currency | null;
  accountType: EbtAccountType;
  /** What the customer saves when her benefits pay so much. */
  taxOn?: (amount: number) => number;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** Asks how much goes on the card with food or cash benefits. */
class EbtAmountSelectorComponent extends AnswerSheet<object, EbtQuestion, number, { typed: number | null }> {
  override state = { typed: null as number | null };
  /**
   * Lets accepts reach the mounted field, which holds the verdict on what was typed.
   */
  private field = React.createRef<AmountField>();

  /**
   * Runs with the question of this opening, so the field starts from its maximum and not from a
   * number typed for an earlier one.
   */
  protected override opened({ maxAmount }: EbtQuestion) {
    this.setState({ typed: maxAmount });
  }

  protected override accepts() {
    // Without a mounted field there is nothing to vouch for the amount, so the answer is no.
    return this.field.current?.isValid() ?? false;
  }

  protected override look() {
    return { snapPoints: [300], label: texts.ebt_amount, testID: 'ebt-amount' };
  }

  /**
   * An empty field counts as 0 and is wrong, and the maximum itself is still right. With a maximum
   * of 20, 0 gives the general message, 20 passes, and 20.01 gives the message that names 20 as
   * the limit. A maximum of 0 lets no amount through.
   */
  private validateAmount({ maxAmount, currency, accountType }: EbtQuestion) {
    const amount = this.state.typed ?? 0;
    if (amount <= 0) return wrongInput(texts.word_wrong_value);
    if (amount <= maxAmount) return rightInput();
    // The account type changes only the wording here; the limit is the same number for SNAP and
    // for the others.
    const isSnap = accountType === EbtAccountType.SNAP;
    const exceeds = isSnap ? texts.ebt_snap_amount_exceeds : texts.transaction_ebt_exceeds_max;
    return wrongInput(fillText(exceeds, { amount: formatAmount(currency, maxAmount) }));
  }

  protected override content(question: EbtQuestion) {
    const { maxAmount, currency, accountType, taxOn } = question;
    const { typed } = this.state;
    // Stays 0 where the question brings no taxOn or the field is empty, and the line about the
    // saved tax is then not shown.
    const untaxed = taxOn?.(typed ?? 0) ?? 0;
    // Shared by the keyboard's submit key and the button, so both answer the same amount. An empty
    // field goes out as 0, which validateAmount calls wrong.
    const confirm = () => this.answer(typed ?? 0);
    return (
      <ScrollView contentContainerStyle={this.styles.container} keyboardShouldPersistTaps="handled">
        <Text style={this.styles.title_text} accessibilityRole="header">
          {getTransactionTenderAttributes(TransactionTenderType.EBT, accountType).text}
        </Text>
        <AmountField
          ref={this.field}
          value={typed}
          currency={currency}
          onChange={value => this.setState({ typed: value })}
          onValidate={() => this.validateAmount(question)}
          onSubmitEditing={confirm}
          placeholder={texts.ebt_amount}
          testID="ebt-amount-value"
        />
        <LinkButtonComponent
          title={fillText(texts.ebt_most, { amount: formatAmount(currency, maxAmount) })}
          onPress={() => this.setState({ typed: maxAmount })}
          testID="ebt-amount-max"
        />
        {untaxed > 0 && (
          <Text style={this.styles.text}>
            {fillText(texts.ebt_untaxed, { amount: formatAmount(currency, untaxed) })}
          </Text>
        )}
        <ButtonComponent title={texts.tender_charge} onPress={confirm} testID="ebt-amount-continue" />
      </ScrollView>
    );
  }
}

export default withAppearance(EbtAmountSelectorComponent, styles);
