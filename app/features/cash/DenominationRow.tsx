/*
 * Draws one line of a cash count: the name of a coin or note, a field for the number of pieces
 * between a less and a more button, and the money they come to. The row keeps no count of its own.
 * Typing and both buttons go through the same private method to onChange, and the new figure shows
 * once the parent passes it back as quantity.
 */
import React from 'react';
import { Text, TextInput, View } from 'react-native';
import { formatAmountWithoutPrefix } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Denomination } from '@/models/payments/Denomination';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import StepButton from '@/ui/controls/StepButton';

const texts = textsOf(cashCounts);

interface DenominationRowProps {
  denomination: Denomination;
  quantity: number;
  /**
   * Receives the whole new quantity, not the step; an emptied field reports 0.
   */
  onChange: (denomination: Denomination, quantity: number) => void;
  /** Leads to the next kind. */
  onSubmit: (denomination: Denomination) => void;
  testID: string;
}

/**
 * Longer input is cut after the non-digits are gone, so typing reaches 99999 at most; the step
 * buttons do not apply this limit.
 */
const MOST_DIGITS = 5;

const styles = (colors: Palette) => ({
  container: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 24 },
  value: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  quantity: {
    width: 56,
    height: 44,
    textAlign: 'center',
    fontFamily: FontFamily.bold,
    fontSize: 18,
    color: colors.primaryText,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  total: { width: 84, textAlign: 'right', fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  nothing: { color: colors.secondaryText },
});

/** As people call it, which leaves room on a terminal for thousands of pesos: "2,000", "5" and "0.05". */
const nameOf = ({ value, currency }: Denomination) =>
  formatAmountWithoutPrefix(toAmount(value), currency).replace(/[.,]00\b/, '');

/** One kind of coin or note, how many of it lie there, and what they come to. */
class DenominationRow extends BasePureComponent<DenominationRowProps> {
  private input = React.createRef<TextInput>();

  /**
   * Moves the cursor into this row's field; while the field is not mounted the ref is null and
   * nothing happens.
   */
  focus() {
    this.input.current?.focus();
  }

  private tell(quantity: number) {
    // Less on a row at 0 asks for -1, and this turns it into 0, so the parent never gets a
    // negative number of pieces.
    this.props.onChange(this.props.denomination, Math.max(0, quantity));
  }

  renderStep(step: 1 | -1, label: string) {
    const { quantity, testID } = this.props;
    return (
      <StepButton
        step={step}
        label={label}
        onPress={() => this.tell(quantity + step)}
        testID={`${testID}-${step > 0 ? 'more' : 'less'}`}
      />
    );
  }

  override render() {
    const { denomination, quantity, onSubmit, testID } = this.props;
    const { value, currency } = denomination;
    const name = nameOf(denomination);
    // Works in whole cents, since 0.1 * 3 gives 0.30000000000000004 in floating point: here 0.1
    // becomes 10 cents, times 3 is 30, divided by 100 is 0.3.
    const total = (Math.round(toAmount(value) * 100) * quantity) / 100;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.value} numberOfLines={1}>
          {name}
        </Text>
        {this.renderStep(-1, `${texts.word_less}: ${name}`)}
        <TextInput
          ref={this.input}
          style={this.styles.quantity}
          value={quantity ? String(quantity) : ''}
          onChangeText={text => this.tell(Number(text.replace(/\D/g, '').slice(0, MOST_DIGITS)))}
          onSubmitEditing={() => onSubmit(denomination)}
          submitBehavior="submit"
          placeholder="0"
          placeholderTextColor={this.colors.placeholderText}
          keyboardType="number-pad"
          selectTextOnFocus
          accessibilityLabel={fillText(texts.cash_pieces, { value: name })}
          testID={testID}
        />
        {this.renderStep(1, `${texts.word_more}: ${name}`)}
        <Text style={[this.styles.total, !quantity && this.styles.nothing]} numberOfLines={1}>
          {formatAmountWithoutPrefix(total, currency)}
        </Text>
      </View>
    );
  }
}

export default withAppearance(DenominationRow, styles);
