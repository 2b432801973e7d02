/*
 * Draws one order in the delivery list: title and status, the place, the time, and who brings it.
 * render builds the texts first and uses them twice, for the visible lines and joined as the
 * accessibility label. It holds no state of its own: row and distance come in as props, and a
 * press hands the row back through onPress.
 */
import { Text, View } from 'react-native';
import { fulfillmentScheduleLabel, statusAttributes } from '@/foundation/captions/fulfillmentAttributes';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { formatDistance } from '@/models/places/distance';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusComponent from '@/ui/parts/StatusComponent';
import { formatWhen, orderLabel } from './describeRow';

const texts = textsOf(fulfillment);

interface DeliveryRowProps {
  row: FulfillmentRow;
  /** From this device, where that is known. */
  distanceKm: number | null;
  onPress: (row: FulfillmentRow) => void;
}

/**
 * Both the container style and getSize use this, so the reported and the drawn height agree. The
 * texts are kept to one line each, since a second line would not make the row grow.
 */
const HEIGHT = 116;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24 },
  icon: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: 12,
    backgroundColor: underWhite(colors.primaryAccent, 'marks'),
    borderRadius: 16,
  },
  texts: { flex: 1, gap: 2 },
  first: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  subtitle: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.primaryText },
  extra: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  late: { color: warningColor(colors) },
  chip: { minHeight: 28, justifyContent: 'center', borderRadius: 14 },
});

/** An order that is picked up or brought: where to, when, and by whom. */
class DeliverySimpleComponent extends RowComponent<DeliveryRowProps> {
  getSize() {
    return HEIGHT;
  }
  /**
   * Depends on the order alone, so a row built anew for the same order keeps its key when its
   * status or distance changes.
   */
  override getKey() {
    return `order ${this.props.row.orderId}`;
  }

  override render() {
    const { row, distanceKm, onPress } = this.props;
    // An order without a delivery still renders: these fields are undefined then, it does not
    // count as a pickup, and the place reads as a missing address.
    const { status, scheduling, method, address, expectedDeliveryAt, assignedName } = row.delivery ?? {};
    const { text, color } = statusAttributes(status);
    const isPickup = method === 'pickup';
    const title = [orderLabel(row), row.customerName].filter(Boolean).join(' · ');
    // A pickup shows no address, even if one is stored. An empty address also falls through to the
    // missing text, because of || instead of ??.
    const place = isPickup ? texts.fulfillment_pickup : address || texts.fulfillment_address_missing;
    const expected = formatWhen(expectedDeliveryAt);
    const schedule = fulfillmentScheduleLabel(scheduling);
    // The caption goes in only together with a moment. When formatWhen gives nothing, the first
    // part is filtered out and the schedule label stands alone, with no separator before it.
    const time = [expected && `${texts.fulfillment_list_expected} ${expected}`, schedule].filter(Boolean).join(' · ');
    const way = [assignedName || texts.fulfillment_nobody, formatDistance(distanceKm)].filter(Boolean).join(' · ');
    return (
      <Touchable
        style={this.styles.container}
        onPress={() => onPress(row)}
        accessibilityLabel={[title, text, place, time, way].join(', ')}
        testID={`delivery-${row.orderId}`}
      >
        <View style={this.styles.icon}>
          <Icon
            name={isPickup ? 'bag-personal-outline' : 'truck-delivery-outline'}
            size={18}
            color={this.colors.textOnDark}
          />
        </View>
        <View style={this.styles.texts}>
          <View style={this.styles.first}>
            <Text style={this.styles.title} numberOfLines={1}>
              {title}
            </Text>
            <StatusComponent status={text} color={color} style={this.styles.chip} />
          </View>
          <Text style={this.styles.subtitle} numberOfLines={1}>
            {place}
          </Text>
          <Text style={[this.styles.extra, scheduling === 'overdue' && this.styles.late]} numberOfLines={1}>
            {time}
          </Text>
          <Text style={this.styles.extra} numberOfLines={1}>
            {way}
          </Text>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(DeliverySimpleComponent, styles);
