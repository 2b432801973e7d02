/*
 * Offers discounts made on the spot: a row of fixed percentages, and an input whose number can be
 * given as a percentage or as an amount. The typed text is the only state, and each render reads
 * the number from it for the button titles and their handlers. Both rows end in give, which builds
 * a Discount and hands it to onDiscount without saving it anywhere.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { cleanFormatedNumbers, formatAmount, formatPercent, getCurrencyPrefix } from '@/foundation/format/money';
import { discounts } from '@/foundation/texts/discounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import { Discount, DiscountType } from '@/models/prices/Discount';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import styles from './QuickDiscountComponent.styles';

const texts = textsOf(discounts);

interface QuickDiscountProps {
  currency: Currency | null;
  onDiscount: (discount: Discount) => void;
}

/** What a number would be taken for, until there is one. */
const typedAs = (unit: string) => fillText(texts.discounts_as, { unit });

/**
 * Whole percents for the titles; render divides them by 100 for the rate, so 15 is given as 0.15.
 */
const PERCENTS = [5, 10, 15, 20, 50];

/** Discounts that exist for this one sale: the usual percentages, and any typed number as a percentage or an amount. */
class QuickDiscountComponent extends BaseComponent<QuickDiscountProps, { text: string }> {
  override state = { text: '' };
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();

  private getNumber = () => cleanFormatedNumbers(this.state.text, this.props.currency);

  /**
   * The terms are spread last so that they replace one of the two zeros: a rate of 0.15 leaves
   * value at 0, and a value of 3 leaves rate at 0. A discount from here has either a rate or a
   * value, never both.
   */
  private give(terms: { rate: number } | { value: number }) {
    const discount = { type: DiscountType.MANUAL, general: true, rate: 0, value: 0, ...terms };
    this.props.onDiscount(new Discount().deserialize(discount));
  }

  /** Without a number there is nothing to give yet. */
  private giveTyped(terms: { rate: number } | { value: number }) {
    // Pressing a button too early moves the focus to the input instead of giving a discount of
    // nothing.
    if (this.getNumber() > 0) this.give(terms);
    else this.input.current?.focus();
  }

  /**
   * The testID is also the React key, which the mapped percentages need, so it must differ between
   * buttons of a row.
   */
  private renderButton(title: string, onPress: () => void, testID: string) {
    return (
      <Touchable key={testID} style={this.styles.button} onPress={onPress} testID={`quick-discount-${testID}`}>
        <Text style={this.styles.button_text} numberOfLines={1}>
          {title}
        </Text>
      </Touchable>
    );
  }

  override render() {
    const { currency } = this.props;
    const number = this.getNumber();
    // Only the percentage is capped. With 150 typed, the percent button reads and gives 100%, a
    // rate of 1, while the amount button still gives 150. The cap is not applied to the text in
    // the input.
    const percent = Math.min(number, 100);
    return (
      <View style={this.styles.container}>
        <View style={this.styles.row}>
          {PERCENTS.map(usual =>
            this.renderButton(formatPercent(usual), () => this.give({ rate: usual / 100 }), String(usual)),
          )}
        </View>
        <View style={this.styles.row}>
          <TextInputComponent
            ref={this.input}
            placeholder={texts.discounts_other}
            value={this.state.text}
            onChangeText={text => this.setState({ text })}
            inputMode="decimal"
            maxLength={10}
            style={this.styles.input}
            testID="quick-discount-input"
          />
          {this.renderButton(
            number ? formatPercent(percent) : typedAs('%'),
            () => this.giveTyped({ rate: percent / 100 }),
            'percent',
          )}
          {this.renderButton(
            number ? formatAmount(currency, number) : typedAs(getCurrencyPrefix(currency)),
            () => this.giveTyped({ value: number }),
            'amount',
          )}
        </View>
      </View>
    );
  }
}

export default withAppearance(QuickDiscountComponent, styles);
