/*
 * Draws the customer display in up to two columns: a side column handed in by the caller, and the
 * order with its header, lines and totals. Render first settles whether the order is shown, then
 * puts the header on the order, or on the side when the order is hidden, so that a close button is
 * at hand in either layout. The lines come from describeLines and go to ShownLines, which scrolls
 * by itself; the totals stand outside that scroll area. Nothing is kept here between renders, as
 * it all follows from the props.
 */
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { describeLines } from '@/features/orders/describeLines';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { getTaxDetailLines } from '@/models/orders/orderReceipt';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import { FitText } from '@/ui/parts/FitText';
import ShownLines from './ShownLines';

const texts = textsOf(orderRecords, orderTexts);

interface ShownFrameProps {
  order: Order;
  /** The cashier still types. */
  isInProgress?: boolean;
  /** What the customer decides, or is told. */
  side: ReactNode;
  /** She has to answer: where there is no room for both, the order waits. */
  asks?: boolean;
  /** Under the total. */
  below?: ReactNode;
  /**
   * Without it the header gets no close button; ShownOrder, for one, passes none.
   */
  onPressClose?: () => void;
}

/** She sees that her coupon counts. */
const namesOfDiscounts = ({ relatedDiscounts }: Order) =>
  (relatedDiscounts ?? []).flatMap(entry => entry.getName() ?? []).join(', ');

/**
 * Flex 1 against 2 gives the side a third and the order two thirds: of 1200 points, 400 and 800.
 * When one of them is left out, the other takes the full width.
 */
const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', backgroundColor: colors.primaryBackground },
  side: { flex: 1, borderRightWidth: 1, borderColor: colors.borderContent },
  side_content: { flexGrow: 1, padding: 24, gap: 12 },
  order: { flex: 2, backgroundColor: colors.secondaryContent },
  totals: { gap: 4, paddingHorizontal: 24, paddingVertical: 16, borderTopWidth: 1, borderColor: colors.borderContent },
  row: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 16 },
  text: { fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
  label: { flexShrink: 1 },
  total_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  sum_text: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
});

/** The display at the till: the order keeps its place, and only the column beside it changes. */
class ShownFrame extends BasePureComponent<ShownFrameProps> {
  /** Others at the table may have paid their part. */
  private renderLeft() {
    const { order } = this.props;
    // Without a rest both rows go, the paid one too, and the order ends at its total. The rest
    // arrives as finished text and is not formatted again, unlike the paid amount.
    const rest = order.getPrettyRest();
    if (!rest) return null;
    return (
      <>
        <View style={this.styles.row}>
          <Text style={this.styles.text}>{texts.order_total_paid}</Text>
          <Text style={this.styles.text}>{formatAmount(order.currency, order.paid)}</Text>
        </View>
        <View style={this.styles.row}>
          <Text style={this.styles.total_text}>{texts.order_total_remaining}</Text>
          <Text style={this.styles.total_text}>{rest}</Text>
        </View>
      </>
    );
  }

  private renderTotals() {
    const { order, below } = this.props;
    const { currency, subtotal, discount, tip, surcharge, total } = order;
    // The discount is negated so that it reads as a deduction: 5 becomes -5. Its label joins the
    // word and the discount names with a colon; without names, filter(Boolean) drops the empty
    // part and the word stands alone, with no colon after it.
    const parts: [label: string, amount: number][] = [
      [texts.word_subtotal, toAmount(subtotal)],
      [[texts.word_discount, namesOfDiscounts(order)].filter(Boolean).join(': '), -toAmount(discount)],
      ...getTaxDetailLines(order).map(({ name, amount }): [string, number] => [name, amount]),
      [texts.word_tip, toAmount(tip)],
      [texts.word_surcharge, toAmount(surcharge)],
    ];
    // Rows of zero are left out. A discount of 0 turns into -0 above, and as -0 !== 0 is false,
    // that row goes too. The total is outside this filter and shows even at zero.
    return (
      <View style={this.styles.totals}>
        {parts
          .filter(([, amount]) => amount !== 0)
          .map(([label, amount]) => (
            <View key={label} style={this.styles.row}>
              <Text style={[this.styles.text, this.styles.label]}>{label}</Text>
              <Text style={this.styles.text}>{formatAmount(currency, amount)}</Text>
            </View>
          ))}
        <View style={this.styles.row}>
          <Text style={this.styles.total_text}>{texts.word_total}</Text>
          <FitText style={this.styles.sum_text} testID="customer-display-total">
            {formatAmount(currency, total)}
          </FitText>
        </View>
        {this.renderLeft()}
        {below}
      </View>
    );
  }

  private renderHeader() {
    const { order, onPressClose } = this.props;
    // An order with neither sequence nor id gets no label: the && then yields a falsy value,
    // filter(Boolean) removes it, and the title is the word alone.
    const title = [texts.word_order, (order.sequence || order.id) && formatOrderDisplayLabel(order)];
    return (
      <HeaderComponent
        title={title.filter(Boolean).join(' ')}
        close={!!onPressClose}
        onPressClose={onPressClose}
        backTestID="customer-display-close"
      />
    );
  }

  override render() {
    const { order, isInProgress, side, asks } = this.props;
    // A wide screen shows the order whatever asks says. On a narrow one asks hides it, so side
    // must then hold something, or the container stays empty. Narrow without asks still draws a
    // side if one is given; a caller that wants the order at full width has to pass a falsy side,
    // as ShownOrder does.
    const showsOrder = this.wide || !asks;
    return (
      <View style={this.styles.container}>
        {!!side && (
          <View style={this.styles.side}>
            {!showsOrder && this.renderHeader()}
            <ScrollView style={this.theme.flex} contentContainerStyle={this.styles.side_content}>
              {side}
            </ScrollView>
          </View>
        )}
        {showsOrder && (
          <View style={this.styles.order}>
            {this.renderHeader()}
            <ShownLines
              lines={describeLines(order, isInProgress)}
              currency={order.currency}
              isInProgress={isInProgress}
            />
            {this.renderTotals()}
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(ShownFrame, styles);
