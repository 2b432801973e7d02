import React from 'react';
import { ScrollView, Text } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { toAmount } from '@/models/amounts';
import { type OrderPaymentBill, OrderPaymentBillStatus } from '@/models/orders/OrderPaymentBill';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(payment);

interface BillChipsProps {
  bills: OrderPaymentBill[];
  selected: OrderPaymentBill | null;
  currency: Currency | null;
  onPress: (bill: OrderPaymentBill) => void;
}

const styles = (colors: Palette) => ({
  container: { flexGrow: 0, marginTop: 12 },
  content: { flexGrow: 1, gap: 8 },
  chip: {
    minHeight: 48,
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderWidth: 2,
    borderColor: colors.borderContent,
    borderRadius: 24,
    backgroundColor: colors.secondaryContent,
  },
  selected: { borderColor: colors.primaryAccent },
  text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  done_text: { color: colors.secondaryText },
});

/** The shares of a split order: those that are paid, the one that is being paid, those to come. */
class BillChips extends BaseComponent<BillChipsProps> {
  private scroll = React.createRef<ScrollView>();
  private places = new Map<number | null, number>();

  override componentDidUpdate({ selected }: BillChipsProps) {
    if (this.props.selected?.id !== selected?.id) this.showSelected();
  }

  /** With many friends at a table, the next one stands beyond the edge. */
  private showSelected() {
    const place = this.places.get(this.props.selected?.id ?? null);
    if (place !== undefined) this.scroll.current?.scrollTo({ x: place });
  }

  private renderBill = (bill: OrderPaymentBill, place: number) => {
    const { selected, currency, onPress } = this.props;
    const isSelected = bill.id === selected?.id;
    const isPaid = bill.status === OrderPaymentBillStatus.PAID;
    const amount = toAmount(bill.total) - (isPaid ? 0 : toAmount(bill.paid));
    return (
      <Touchable
        key={bill.id}
        onLayout={({ nativeEvent }) => {
          this.places.set(bill.id, nativeEvent.layout.x);
          if (isSelected) this.showSelected();
        }}
        style={[this.styles.chip, isSelected && this.styles.selected]}
        role="radio"
        aria-checked={isSelected}
        disabled={bill.status !== OrderPaymentBillStatus.PENDING}
        onPress={() => onPress(bill)}
        testID={`service-payment-action-bill-${place + 1}`}
      >
        {isPaid && <Icon name="check" size={20} color={this.colors.positive} />}
        <Text style={[this.styles.text, isPaid && this.styles.done_text]}>
          {`${fillText(texts.payment_bill, { number: place + 1 })} · ${formatAmount(currency, amount)}`}
        </Text>
      </Touchable>
    );
  };

  override render() {
    const { bills } = this.props;
    if (!bills.length) return null;
    return (
      <ScrollView
        ref={this.scroll}
        horizontal
        style={this.styles.container}
        contentContainerStyle={this.styles.content}
        showsHorizontalScrollIndicator={false}
        role="radiogroup"
      >
        {bills.map(this.renderBill)}
      </ScrollView>
    );
  }
}

export default withAppearance(BillChips, styles);
