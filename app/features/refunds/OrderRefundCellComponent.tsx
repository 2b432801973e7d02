/*
 * Draws one refund as a row in one of two layouts: a flat table line when the row is wide and
 * outside a panel, a taller cell otherwise. The parts getter prepares the texts and the badge for
 * both, so the layouts differ in placement and in what they leave out. The size that getSize
 * reports has to match the layout that render picks, which is why both make the same test. The
 * numbering in getRefundNumber is shared with the detail page.
 */
import { Text, View } from 'react-native';
import { getOrderRefundStatusAttributes } from '@/foundation/captions/refundAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { refund as refundTexts } from '@/foundation/texts/refund';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';

const texts = textsOf(orderRecords, refundTexts);

interface OrderRefundCellProps {
  orderRefund: OrderRefund;
  onPress?: (refund: OrderRefund) => void;
  testID?: string;
}

/**
 * The reference wins unless it is null or undefined: reference R7 with id 12 gives #R7, and
 * without a reference the same refund is #12.
 */
export const getRefundNumber = ({ reference, id }: OrderRefund) => `#${reference ?? id}`;

/** What came back: goods where there are any, else services. */
function countRefundLines({ products, serviceItems }: OrderRefund) {
  // Services are counted only when there are no products at all: 2 products and 3 service items
  // read as 2 products. With both lists empty or null the count is 0 products.
  const isForServices = !products?.length && !!serviceItems?.length;
  const count = (isForServices ? serviceItems : products)?.length ?? 0;
  const [one, several] = isForServices
    ? [texts.order_one_service, texts.order_several_services]
    : [texts.order_one_product, texts.order_several_products];
  // Exactly 1 takes the singular text, so 0 is worded as several.
  return fillText(count === 1 ? one : several, { count });
}

const styles = (colors: Palette) => ({
  container: { minHeight: 84, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  amount: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  column: { flex: 1 },
});

/** One refund: on its order's page, and among all others. */
class OrderRefundCellComponent extends RowComponent<OrderRefundCellProps> {
  getSize() {
    // The test repeats isFlat in render, and 84 repeats the minHeight of the container style.
    // Changing one without the other would make the reported size differ from the drawn one.
    return this.wide && !this.inPanel ? 60 : 84;
  }

  private get parts() {
    const { orderRefund } = this.props;
    const { currency, createdAt, updatedAt, status } = orderRefund;
    // A remainder of zero or less becomes an empty text below, and both layouts use that emptiness
    // as their sign that nothing is owed.
    const outstanding = orderRefund.getOutstanding();
    const { text, color } = getOrderRefundStatusAttributes(status);
    return {
      number: fillText(texts.refund_number, { number: getRefundNumber(orderRefund) }),
      amount: formatAmount(currency, orderRefund.getTotal()),
      date: formatOrderDateWithHour(inShop(createdAt ?? updatedAt)),
      outstanding: outstanding > 0 ? `${texts.refund_outstanding}: ${formatAmount(currency, outstanding)}` : '',
      badge: <StatusBadge text={text} color={color} />,
    };
  }

  renderTall() {
    // There is room for one line under the amount: what is outstanding takes the place of the
    // date, which therefore shows only when nothing is owed.
    const { number, amount, date, outstanding, badge } = this.parts;
    return (
      <>
        <View style={this.styles.texts}>
          <Text style={this.styles.title} numberOfLines={1}>
            {number}
          </Text>
          {badge}
        </View>
        <View style={this.styles.end}>
          <Text style={this.styles.amount}>{amount}</Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {outstanding || date}
          </Text>
        </View>
      </>
    );
  }

  /** A line of a table. */
  renderFlat() {
    // Five columns share the width equally through flex 1. The double negation before the
    // outstanding text turns an empty string into false, since React Native does not accept a bare
    // string as the child of a View.
    const { number, amount, date, outstanding, badge } = this.parts;
    return (
      <>
        <Text style={[this.styles.title, this.styles.column]} numberOfLines={1}>
          {number}
        </Text>
        <Text style={[this.styles.text, this.styles.column]} numberOfLines={1}>
          {countRefundLines(this.props.orderRefund)}
        </Text>
        <Text style={[this.styles.text, this.styles.column]} numberOfLines={1}>
          {date}
        </Text>
        <View style={this.styles.column}>{badge}</View>
        <View style={[this.styles.end, this.styles.column]}>
          <Text style={this.styles.amount}>{amount}</Text>
          {!!outstanding && (
            <Text style={this.styles.text} numberOfLines={1}>
              {outstanding}
            </Text>
          )}
        </View>
      </>
    );
  }

  override render() {
    const { orderRefund, onPress, testID } = this.props;
    // Only the flat layout overrides the minHeight of 84. In either layout a row without onPress
    // is disabled and has no chevron, so it does not look as if it could be opened.
    const isFlat = this.wide && !this.inPanel;
    return (
      <Touchable
        style={[this.styles.container, isFlat && { minHeight: heightOfRow(this) }]}
        disabled={!onPress}
        onPress={() => onPress?.(orderRefund)}
        testID={testID}
      >
        {isFlat ? this.renderFlat() : this.renderTall()}
        {onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </Touchable>
    );
  }
}

export default withAppearance(OrderRefundCellComponent, styles);
