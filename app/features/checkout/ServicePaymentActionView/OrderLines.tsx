import { ScrollView, Text, View } from 'react-native';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sale';
import { surcharge } from '@/foundation/texts/surcharge';
import type { Order } from '@/models/orders/Order';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';

const texts = textsOf(sale, surcharge);

const styles = (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.secondaryContent },
  content: { padding: 24, gap: 14 },
  line: { flexDirection: 'row', gap: 12 },
  quantity_text: { width: 32, fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryText },
  name_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 21, color: colors.primaryText },
  choices_text: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 19, color: colors.secondaryText },
  amount_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  sums: { padding: 24, gap: 8, borderTopWidth: 1, borderTopColor: colors.borderContent },
  sum_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  total_text: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
});

/** What is being paid, beside the ways to pay it. */
class OrderLines extends BaseComponent<{ order: Order }> {
  private format = (amount: number | null) => formatAmount(this.props.order.currency, amount);

  private renderSum(title: string, amount: number | null, isTotal = false) {
    const look = isTotal ? this.styles.total_text : this.styles.sum_text;
    return (
      <View style={this.theme.row_space}>
        <Text style={look}>{title}</Text>
        <Text style={look}>{this.format(amount)}</Text>
      </View>
    );
  }

  override render() {
    const { order } = this.props;
    const { services, products, currency, subtotal, discount, tax, tip, surcharge: fee, total } = order;
    const lines = [
      ...(services ?? []).map(one => ({
        id: `s${one.id}`,
        quantity: 1,
        name: one.getDisplayName(),
        choices: (one.serviceItems ?? []).map(item => item.getModifiersText()).filter(Boolean),
        amount: one.total,
      })),
      ...(products ?? []).map(one => ({
        id: `p${one.id}`,
        quantity: one.quantity ?? 1,
        name: one.getName(),
        choices: [one.getModifiersText()].filter(Boolean),
        amount: one.getTotalPrice(),
      })),
    ];
    return (
      <View style={this.styles.container}>
        <ScrollView contentContainerStyle={this.styles.content}>
          {lines.map(({ id, quantity, name, choices, amount }) => (
            <View key={id} style={this.styles.line}>
              <Text style={this.styles.quantity_text}>{formatNumber(quantity, currency)}</Text>
              <View style={this.theme.flex}>
                <Text style={this.styles.name_text}>{name}</Text>
                {choices.map(text => (
                  <Text key={text} style={this.styles.choices_text}>
                    {text}
                  </Text>
                ))}
              </View>
              <Text style={this.styles.amount_text}>{this.format(amount)}</Text>
            </View>
          ))}
        </ScrollView>
        <View style={this.styles.sums}>
          {this.renderSum(texts.word_subtotal, subtotal)}
          {!!Number(discount) && this.renderSum(texts.word_discount, -Number(discount))}
          {!!Number(tax) && this.renderSum(texts.word_tax, tax)}
          {!!Number(tip) && this.renderSum(texts.sale_service_charge, tip)}
          {!!Number(fee) && this.renderSum(texts.surcharge, fee)}
          {this.renderSum(texts.word_total, total, true)}
        </View>
      </View>
    );
  }
}

export default withAppearance(OrderLines, styles);
