/*
 * Edits the terms that one item or category has within a discount. When the sheet opens, the terms
 * of the given detail are copied into the state, and the fields change only that state. The done
 * button answers with a copy of the detail that carries the state, so the detail that was passed
 * in isn't touched by typing.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { textsOf } from '@/foundation/texts/Localization';
import type { DiscountDetail } from '@/models/prices/Discount';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AmountField from '@/ui/controls/AmountField';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';

const texts = textsOf(discountTexts);

/**
 * The state holds exactly these four, so spreading it into copyWith leaves the detail's other
 * fields, such as its item or category, as they were.
 */
type Terms = Pick<DiscountDetail, 'rate' | 'value' | 'quantity' | 'applyAll'>;

const styles = (colors: Palette) => ({
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** What one item or category has off, where that differs from the others of its discount. */
class DiscountDetailDetailView extends AnswerSheet<object, DiscountDetail, DiscountDetail, Terms> {
  override state: Terms = { rate: null, value: null, quantity: 1, applyAll: true };

  /**
   * Brings stored terms into the form's shape: a rate or value of 0 becomes null, a missing or
   * zero quantity becomes 1, and anything but true counts as false for applyAll. A detail with
   * rate 0, value 200, quantity 0 and no applyAll opens as null, 200, 1 and false.
   */
  protected override opened({ rate, value, quantity, applyAll }: DiscountDetail) {
    this.setState({ rate: rate || null, value: value || null, quantity: quantity || 1, applyAll: applyAll === true });
  }

  protected override look(detail: DiscountDetail) {
    return { snapPoints: [500], label: detail.getName(), testID: 'discount-limit' };
  }

  /**
   * The quantity field is shown only while applyAll is off, but its number stays in the state when
   * hidden and is answered as well. An emptied or zero quantity goes back as 1, while rate and
   * value go back as they stand, null included.
   */
  protected override content(detail: DiscountDetail) {
    const { rate, value, quantity, applyAll } = this.state;
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, { gap: 16 }]}>
        <SimpleHeaderComponent title={detail.getName()} />
        <Pair>
          <AmountField
            kind="rate"
            value={rate}
            onChange={typed => this.setState({ rate: typed })}
            placeholder={texts.discount_rate}
            testID="discount-limit-rate"
          />
          <AmountField
            value={value}
            onChange={typed => this.setState({ value: typed })}
            placeholder={texts.discount_value}
            testID="discount-limit-value"
          />
        </Pair>
        <Text style={this.styles.text}>{texts.discount_own_terms}</Text>
        <SwitchRowComponent
          title={texts.discount_apply_all}
          active={applyAll === true}
          onChange={all => this.setState({ applyAll: all })}
          testID="discount-limit-all"
        />
        {!applyAll && (
          <AmountField
            kind="count"
            value={quantity}
            onChange={typed => this.setState({ quantity: typed })}
            placeholder={texts.discount_quantity}
            testID="discount-limit-quantity"
          />
        )}
        <ButtonComponent
          title={texts.word_done}
          onPress={() => this.answer(detail.copyWith({ ...this.state, quantity: quantity || 1 }))}
          testID="discount-limit-done"
        />
      </View>
    );
  }
}

export default withAppearance(DiscountDetailDetailView, styles);
