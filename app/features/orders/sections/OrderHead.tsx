/*
 * Draws the top of an order's page: the customer's name, the time, the total, where the order came
 * from, its status and the reason for a cancellation. Rendering starts from the order in the
 * props, and two helpers work out the dates and the reason. Whether a name is given also decides
 * the wording, since a missing name means that the reader is the customer herself.
 */
import { Text, View } from 'react-native';
import { formatDateHour, formatOrderDate, formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { capitalize } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { CancellationReasonType, type Order } from '@/models/orders/Order';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import StatusBadge from '@/ui/parts/StatusBadge';
import OrderTypeSourceBadgeComponent from '../OrderTypeSourceBadgeComponent';

const texts = textsOf(orderRecords);

/**
 * The entry for the lite look holds only font and colour, so it can lie over name and amount and
 * leave their sizes alone.
 */
const styles = (colors: Palette) => ({
  container: { gap: 12, paddingHorizontal: 24, paddingVertical: 16 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  dates: { flex: 1, gap: 2 },
  date: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  lite: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
});

interface HeadProps {
  order: Order;
  /** For whoever ordered it, her own name says nothing. */
  name?: string;
  /** Where something else than the order says how it stands. */
  status?: ReturnType<Order['getStatusAttributes']>;
}

/** What the order is, when, how much, and how it stands. */
class OrderHead extends BasePureComponent<HeadProps> {
  /** An appointment is known by its time, not by when it was booked. */
  renderDates({ createdAt }: Order, reserved: Date | null) {
    // The reserved time is shown as the order gives it, while the time of booking is first
    // converted by inShop.
    const date = reserved ?? inShop(createdAt);
    // The second line appears for appointments only. Elsewhere the first line already is the time
    // of creation.
    return (
      <View style={this.styles.dates}>
        <Text style={this.styles.date}>{`${capitalize(formatOrderDate(date))}, ${formatDateHour(date)}`}</Text>
        {reserved && createdAt && (
          <Text style={this.styles.text}>
            {fillText(texts.order_booked_at, { date: formatOrderDateWithHour(inShop(createdAt)) })}
          </Text>
        )}
      </View>
    );
  }

  /** Who canceled it, and why. Whoever did it herself is not told of "the customer". */
  private getReason({ order, name }: HeadProps) {
    // A comment of nothing but spaces becomes an empty string, which the filters below drop.
    const comment = order.cancellationReasonComment?.trim();
    const isHers = !name && order.cancellationReasonType === CancellationReasonType.CUSTOMER_DECISION;
    // With the comment "Too late" this gives the text for "you", a colon and "Too late". Without
    // one the text stands alone, with no colon left over.
    if (isHers) return [texts.order_canceled_by_you, comment].filter(Boolean).join(': ');
    // The label of the reason goes in front only when there is a comment. Otherwise the display
    // text has to say it all, and an empty result hides the line.
    return [comment && order.getCancellationReasonTypeLabel(), order.getCancellationReasonCommentDisplay()]
      .filter(Boolean)
      .join(': ');
  }

  override render() {
    const { order, name } = this.props;
    // A status from the props wins over the order's own, and one without text shows no badge.
    const status = this.props.status ?? order.getStatusAttributes();
    const reason = this.getReason(this.props);
    // Outside the lite look this is false, which React Native skips in a list of styles.
    const lite = isLiteFocus() && this.styles.lite;
    return (
      <View style={this.styles.container}>
        {!!name && (
          <Text style={[this.styles.name, lite]} accessibilityRole="header" numberOfLines={2}>
            {name}
          </Text>
        )}
        <View style={this.styles.line}>
          {this.renderDates(order, order.getReservationDate())}
          <Text style={[this.styles.amount, lite]} testID="order-total">
            {formatAmount(order.currency, order.total)}
          </Text>
        </View>
        <View style={this.styles.line}>
          <OrderTypeSourceBadgeComponent type={order.type} source={order.sourceEntity} pos mode="large" />
          {!!status.text && <StatusBadge text={status.text} color={status.color} />}
        </View>
        {order.earlierTerms && <Text style={this.styles.text}>{texts.order_earlier_terms}</Text>}
        {!!reason && <Text style={this.styles.text}>{reason}</Text>}
      </View>
    );
  }
}

export default withAppearance(OrderHead, styles);
