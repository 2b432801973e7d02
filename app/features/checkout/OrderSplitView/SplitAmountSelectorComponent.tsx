/*
 * Asks in a sheet for the sum that one payer gives, typed at the card price or at the cash price,
 * and answers with both. Opening fills the state from the amount being changed, or clears it for a
 * new one. Each render derives the largest sum allowed, the price by the other way of paying and
 * the check of the field from that state and the question, so none of these is stored.
 */
import React from 'react';
import { ScrollView, Text } from 'react-native';
import { formatAmount, rightInput, roundToTwoDecimals, wrongInput } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderSplit } from '@/foundation/texts/orders/orderSplit';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { Currency } from '@/models/places/Currency';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import type { CustomAmount } from './splitBills';

const texts = textsOf(orderSplit, transaction);

type Answer = Omit<CustomAmount, 'id'>;

/**
 * Nothing of initial is added back to remainingCard, so for a change that amount must not have
 * been taken off already. cashPart is also divided by, so it has to be above 0.
 */
interface AmountQuestion {
  currency: Currency | null;
  /** The most that a card can still take. */
  remainingCard: number;
  /** What cash costs of what a card costs; 1 where both pay the same. */
  cashPart: number;
  /** The one that is changed. */
  initial: Answer | null;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** Asks how much one person pays, in the way in which she means to. */
class SplitAmountSelectorComponent extends AnswerSheet<
  object,
  AmountQuestion,
  Answer,
  { typed: number | null; chip: Answer['chip'] }
> {
  /**
   * typed is a sum at the price that chip names, so switching chip has to convert it too; null is
   * an empty field.
   */
  override state = { typed: null as number | null, chip: 'card' as Answer['chip'] };
  private field = React.createRef<AmountField>();

  protected override opened({ initial }: AmountQuestion) {
    const chip = initial?.chip ?? 'card';
    // Without an initial answer typed becomes null, which empties the field whatever the state
    // held before.
    this.setState({ chip, typed: initial && (chip === 'cash' ? initial.cashAmount : initial.cardAmount) });
  }

  protected override accepts() {
    return this.field.current?.isValid() ?? false;
  }

  protected override look() {
    return { snapPoints: [400], label: texts.order_split_amount_title, testID: 'order-split-amount' };
  }

  protected override content({ currency, remainingCard, cashPart, initial }: AmountQuestion) {
    const { typed, chip } = this.state;
    const inCash = chip === 'cash';
    const most = inCash ? roundToTwoDecimals(remainingCard * cashPart) : remainingCard;
    const amount = typed ?? 0;
    // All of it is all of it, whatever rounding makes of the other price.
    const other =
      amount === most ? (inCash ? remainingCard : most * cashPart) : inCash ? amount / cashPart : amount * cashPart;
    // With 10.12 left and a cashPart of 0.7, the most in cash is 7.08; dividing that back would
    // give 10.11 and leave a hundredth open, where the case above gives 10.12.
    const equivalent = roundToTwoDecimals(other);
    // An empty field counts as 0 and is refused, while the most itself passes.
    const validate = () =>
      amount > 0 && amount <= most
        ? rightInput()
        : wrongInput(fillText(texts.order_split_amount_most, { amount: formatAmount(currency, most) }));
    // Cash of 24 at a cashPart of 0.96 is answered as cardAmount 25 and cashAmount 24.
    // getRemainingCard takes off the card amount, so both have to describe the same share.
    const confirm = () =>
      this.answer({ chip, cardAmount: inCash ? equivalent : amount, cashAmount: inCash ? amount : equivalent });
    // Switching the way of paying puts the equivalent into the field, so 24 in cash becomes 25 by
    // card, and an empty field stays empty instead of showing 0.
    return (
      <ScrollView contentContainerStyle={this.styles.container} keyboardShouldPersistTaps="handled">
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.order_split_amount_title}
        </Text>
        {cashPart !== 1 && (
          <SwitchTabComponent
            flush
            leftOption={{ label: texts.word_card, icon: 'credit-card-outline', value: 'card' }}
            rightOption={{ label: texts.transaction_tender_cash, icon: 'cash', value: 'cash' }}
            value={chip}
            onChange={(next: Answer['chip']) => this.setState({ chip: next, typed: amount ? equivalent : null })}
            testID="order-split-amount-chip"
          />
        )}
        <AmountField
          ref={this.field}
          value={typed}
          currency={currency}
          onChange={value => this.setState({ typed: value })}
          onValidate={validate}
          onSubmitEditing={confirm}
          placeholder={texts.word_amount}
          autoFocus
          testID="order-split-amount-value"
        />
        <Text style={this.styles.text}>
          {cashPart !== 1 && amount
            ? fillText(inCash ? texts.order_split_amount_card : texts.order_split_amount_cash, {
                amount: formatAmount(currency, equivalent),
              })
            : fillText(texts.order_split_amount_most, { amount: formatAmount(currency, most) })}
        </Text>
        <ButtonComponent
          title={initial ? texts.word_update : texts.word_add}
          onPress={confirm}
          testID="order-split-amount-continue"
        />
      </ScrollView>
    );
  }
}

export default withAppearance(SplitAmountSelectorComponent, styles);
