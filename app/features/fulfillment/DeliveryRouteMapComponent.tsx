/*
 * Turns fulfillment rows into markers on a map. render asks getMarkers for them, which keeps the
 * deliveries that are still open and have coordinates, has renderBadge draw each one, and puts
 * this device in front when its place is known. With no markers an info card stands in place of
 * the map. Nothing is stored here: rows and place come in as props, and every render builds the
 * markers anew.
 */
import { Text, View } from 'react-native';
import { statusAttributes } from '@/foundation/captions/fulfillmentAttributes';
import { underWhite } from '@/foundation/format/colors';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Point } from '@/foundation/format/polyline';
import type { Palette } from '@/foundation/palette';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import MapPicture, { type MapMarker } from '@/ui/parts/MapPicture';
import { isOver, orderLabel } from './describeRow';

const texts = textsOf(fulfillment);

interface DeliveryRouteMapProps {
  rows: readonly FulfillmentRow[];
  /** Where this device is, if it may say so. */
  here: Point | null;
}

/**
 * Badge, caption offset and marker size all follow from this. With 40 the caption starts at 42,
 * just under the badge, and reaches 40 out on either side, which makes 120 across for a box of 40.
 */
const SIZE = 40;

const styles = (colors: Palette) => ({
  origin: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderWidth: 2,
    borderColor: colors.textOnDark,
    borderRadius: 15,
  },
  badge: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: colors.textOnDark,
    borderRadius: SIZE / 2,
  },
  initials: { fontFamily: FontFamily.bold, fontSize: 14, color: colors.textOnDark },
  /** Below the badge, wider than it. */
  below: { position: 'absolute', top: SIZE + 2, left: -SIZE, right: -SIZE, alignItems: 'center' },
  name: {
    paddingHorizontal: 6,
    fontFamily: FontFamily.medium,
    fontSize: 13,
    color: colors.primaryText,
    backgroundColor: colors.secondaryContent,
    borderRadius: 8,
    overflow: 'hidden',
  },
  empty: { flex: 1, justifyContent: 'center' },
});

/** Where orders go now, each with who brings it. */
class DeliveryRouteMapComponent extends BaseComponent<DeliveryRouteMapProps> {
  /**
   * Relies on getMarkers having checked the method first, so delivery is there although a row may
   * lack one.
   */
  private renderBadge({ delivery, ...row }: FulfillmentRow) {
    const { assignedName, status } = delivery!;
    const backgroundColor = underWhite(statusAttributes(status).color, 'marks');
    return (
      <>
        <View style={[this.styles.badge, { backgroundColor }]}>
          {assignedName ? (
            <Text style={this.styles.initials}>{getInitialsFromName(assignedName)}</Text>
          ) : (
            <Icon name="truck-delivery-outline" size={20} color={this.colors.textOnDark} />
          )}
        </View>
        <View style={this.styles.below}>
          <Text style={this.styles.name} numberOfLines={1}>
            {orderLabel(row)}
          </Text>
        </View>
      </>
    );
  }

  private getMarkers(): MapMarker[] {
    const { rows, here } = this.props;
    const deliveries = rows.flatMap(row => {
      const { method, latitude, longitude, address, assignedName } = row.delivery ?? {};
      // The method is tested before isOver, so a row without a delivery drops out before its
      // delivery is used. Comparing with null keeps a latitude or longitude of 0, which is a real
      // place. The empty array makes flatMap leave the row out.
      if (method !== 'delivery' || isOver(row.delivery!) || latitude == null || longitude == null) return [];
      return [
        {
          key: `order ${row.orderId}`,
          label: [address, assignedName || texts.fulfillment_nobody].filter(Boolean).join(', '),
          size: SIZE,
          round: true,
          content: this.renderBadge(row),
          latitude,
          longitude,
        },
      ];
    });
    // A known place alone makes no map: without deliveries the empty list goes back and render
    // shows the card.
    if (!here || !deliveries.length) return deliveries;
    const origin = (
      <View style={this.styles.origin}>
        <Icon name="storefront-outline" size={18} color={this.colors.textOnDark} />
      </View>
    );
    // The size of 30 repeats the width and height of the origin style, so change them together.
    return [
      { key: 'here', label: texts.fulfillment_this_device, size: 30, round: true, content: origin, ...here },
      ...deliveries,
    ];
  }

  override render() {
    const markers = this.getMarkers();
    if (!markers.length)
      return (
        <View style={this.styles.empty}>
          <InfoCardComponent icon="map-outline" title={texts.fulfillment_not_here} />
        </View>
      );
    // Another look only when something else is on its way.
    const names = markers.map(({ key }) => key).join();
    // The key joins the marker keys, as in 'here,order 7,order 9', so React mounts a new map when
    // an order or this device comes or goes. A change of coordinates alone keeps the mounted map.
    return <MapPicture key={names} markers={markers} around={markers} testID="delivery-map" />;
  }
}

export default withAppearance(DeliveryRouteMapComponent, styles);
