/*
 * Draws an order as one entry of a list, either as a tall card or as a low row of columns.
 * `describe` turns the order into finished texts for the current `mode`, and both layouts as well
 * as the spoken label take theirs from it, so they cannot contradict each other. `render` picks
 * the layout by `wide` and makes the entry touchable only if a press is wanted.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import {
  fulfillmentScheduleLabel,
  fulfillmentStatusLabel,
  statusAttributes,
} from '@/foundation/captions/fulfillmentAttributes';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { formatWhen, orderLabel } from './describeRow';

const texts = textsOf(fulfillment);

interface FulfillmentRowProps {
  row: FulfillmentRow;
  /** Shows what is prepared, or how it reaches the customer. */
  mode: 'fulfillment' | 'delivery';
  /**
   * Without it the entry is a plain view, with no spoken label and no test id.
   */
  onPress?: (row: FulfillmentRow) => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * The heights of 132 for the card and 60 for `wide` are the numbers `getSize` returns; change them
 * in both places, or the size reported differs from the one drawn.
 */
const styles = (colors: Palette) => ({
  container: { height: 132, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  wide: { height: 60 },
  badge: { alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
  first: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  customer: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  late: { color: warningColor(colors) },
  last: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  point: { width: 8, height: 8, backgroundColor: colors.thirdText, borderRadius: 4 },
  column: { flex: 2 },
  column_status: { flex: 1.5 },
  column_progress: { flex: 1 },
});

/** An order with how far it is. */
class FulfillmentSimpleComponent extends RowComponent<FulfillmentRowProps> {
  getSize() {
    return isTabletHorizontal() ? 60 : 132;
  }
  /**
   * Built from the order and not from its place, so an entry keeps its key when the list is sorted
   * anew.
   */
  override getKey() {
    return `order ${this.props.row.orderId}`;
  }

  private describe() {
    const { row, mode } = this.props;
    const { delivery, items } = row;
    const isDelivery = mode === 'delivery';
    // In delivery mode both come from the delivery. An order without one leaves them undefined and
    // does not fall back on its own status, which would speak of the preparation instead.
    const { status, scheduling } = (isDelivery ? delivery : row) ?? {};
    const expected = formatWhen(isDelivery ? delivery?.expectedDeliveryAt : row.expectedCompletionAt);
    // If this comes out empty, the label in front of it is dropped as well.
    const created = formatWhen(row.createdAt);
    const ordered = sumOf(items, item => item.quantity);
    // Fills two gaps: the expected time where none is set, and the progress for deliveries or
    // where nothing is ordered. Otherwise progress is counted: items of 2 and 3 with 1 and 3
    // fulfilled read "4 / 5".
    const schedule = fulfillmentScheduleLabel(scheduling);
    return {
      status,
      order: orderLabel(row),
      customer: row.customerName || texts.word_customer,
      created: created && `${texts.fulfillment_list_created} ${created}`,
      isLate: scheduling === 'overdue',
      expected: expected ? `${texts.fulfillment_list_expected} ${expected}` : schedule,
      progress: !isDelivery && ordered > 0 ? `${sumOf(items, item => item.fulfilledQuantity)} / ${ordered}` : schedule,
    };
  }

  /**
   * Half the size as radius makes the square a circle, so a size of 64 gets a radius of 32. The
   * icon has its own size, as it must stay well inside.
   */
  private renderBadge(size: number, iconSize: number, color: string, icon: string) {
    const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: underWhite(color, 'marks') };
    return (
      <View style={[this.styles.badge, round]}>
        <Icon name={icon} size={iconSize} color={this.colors.textOnDark} />
      </View>
    );
  }
  /**
   * Depends on `mode` alone: entries shown in the same mode carry the same icon, whatever their
   * status.
   */
  private renderType(size: number, iconSize: number) {
    const icon = this.props.mode === 'delivery' ? 'truck-delivery-outline' : 'clipboard-check-outline';
    return this.renderBadge(size, iconSize, this.colors.primaryAccent, icon);
  }
  /**
   * Keeps its 40 in both layouts, while the type badge shrinks from 64 to 32 in the low row.
   */
  private renderStatus(status?: string | null) {
    const { color, icon } = statusAttributes(status);
    return this.renderBadge(40, 20, color, icon);
  }

  /**
   * Customer, created and expected are held to one line each, because the card has a fixed height
   * and a long name would push the rest out of it.
   */
  renderNormalContent() {
    const { status, order, customer, created, expected, isLate, progress } = this.describe();
    return (
      <>
        {this.renderType(64, 32)}
        <View style={this.styles.texts}>
          <View style={this.styles.first}>
            <FitText style={this.styles.name}>{order}</FitText>
            {this.renderStatus(status)}
          </View>
          <Text style={this.styles.customer} numberOfLines={1}>
            {customer}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {created}
          </Text>
          <Text style={[this.styles.text, isLate && this.styles.late]} numberOfLines={1}>
            {expected}
          </Text>
          <View style={this.styles.last}>
            <Text style={this.styles.text}>{fulfillmentStatusLabel(status)}</Text>
            <View style={this.styles.point} />
            <Text style={this.styles.text}>{progress}</Text>
          </View>
        </View>
      </>
    );
  }

  /**
   * The widths are shares of the space the badges leave: four columns of 2, one of 1.5 and one of
   * 1. As they do not follow the texts, the columns of successive rows line up.
   */
  renderExtendedContent() {
    const { status, order, customer, created, expected, isLate, progress } = this.describe();
    // The given style stands last so that it wins: `name` brings a flex of 1 for the strong text,
    // and `column` raises it to 2 like its neighbours.
    const column = (text: string, style: StyleProp<TextStyle>, strong = false): ReactNode => (
      <Text style={[this.styles.text, strong && this.styles.name, style]} numberOfLines={1}>
        {text}
      </Text>
    );
    return (
      <>
        {this.renderType(32, 18)}
        {column(order, this.styles.column, true)}
        {column(customer, this.styles.column)}
        {column(created, this.styles.column)}
        {column(expected, [this.styles.column, isLate && this.styles.late])}
        {column(fulfillmentStatusLabel(status), this.styles.column_status)}
        {column(progress, this.styles.column_progress)}
        {this.renderStatus(status)}
      </>
    );
  }

  override render() {
    const { row, onPress, style } = this.props;
    // The caller's `style` comes last and can therefore override the height and padding set here.
    const look = [this.styles.container, this.wide && this.styles.wide, style];
    const content = this.wide ? this.renderExtendedContent() : this.renderNormalContent();
    if (!onPress) return <View style={look}>{content}</View>;
    // A touchable is read out as one element, so its facts are joined into a single label. The
    // status appears there as words, since its badge is only an icon and a colour.
    const { order, customer, expected, status, progress } = this.describe();
    return (
      <Touchable
        style={look}
        onPress={() => onPress(row)}
        accessibilityLabel={[order, customer, expected, fulfillmentStatusLabel(status), progress].join(', ')}
        testID={`fulfillment-${row.orderId}`}
      >
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(FulfillmentSimpleComponent, styles);
