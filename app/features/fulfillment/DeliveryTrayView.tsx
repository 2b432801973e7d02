/*
 * Shows the orders to be picked up or brought as a list, a map or both. The base tray supplies the
 * pages and the list; this class adds the device's place and the choice of map to the state. The
 * place is asked for once after mounting, and its arrival gives the rows their distances, the
 * header its average and the map its own marker. Header and map both read the items loaded so far.
 */
import { Text, View } from 'react-native';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import { fulfillmentScheduleLabel, statusAttributes } from '@/foundation/captions/fulfillmentAttributes';
import type { Point } from '@/foundation/format/polyline';
import type { Palette } from '@/foundation/palette';
import { delivery } from '@/foundation/texts/delivery';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { earthDistanceKm, formatDistance } from '@/models/places/distance';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import DeliveryRouteMapComponent from './DeliveryRouteMapComponent';
import DeliverySimpleComponent from './DeliverySimpleComponent';
import { isOver } from './describeRow';
import { FulfillmentTray, type TrayRow } from './FulfillmentTray';

const texts = textsOf(delivery, fulfillment, launcher);

interface Extra {
  /** Where this device is. */
  here: Point | null;
  /** Phones show the list or the map; where there is room both stand side by side. */
  showsMap: boolean;
}

const styles = (colors: Palette) => ({
  average: {
    paddingHorizontal: 24,
    paddingTop: 16,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    color: colors.secondaryText,
  },
  panes: { flex: 1, flexDirection: 'row' },
  pane: { flex: 1 },
  map: { flex: 1, borderLeftWidth: 1, borderLeftColor: colors.borderContent },
});

/** What is picked up or brought, and where it goes. */
class DeliveryTrayView extends FulfillmentTray<Extra> {
  protected readonly mode = 'delivery';

  about() {
    return {
      name: 'DeliveryTrayView',
      title: texts.launcher_delivery,
      testID: 'delivery-tray',
      empty: texts.delivery_empty_title,
      emptyText: texts.delivery_empty_text,
      icon: 'truck-delivery-outline',
      table: true,
      lineFrom: 68,
    };
  }

  /**
   * Keeps what the base class puts in the state and adds both fields, with no place known and the
   * list in front.
   */
  protected override extra() {
    return { ...super.extra(), here: null, showsMap: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    // The answer may come late, so isCurrent is asked before it is stored. A place without both
    // coordinates is dropped, and here stays null.
    const isCurrent = this.turn('here');
    void DeviceMonitorManager.getInstance()
      .getCurrentLocation()
      .then(place => {
        const { latitude, longitude } = place ?? {};
        if (isCurrent() && latitude != null && longitude != null) this.setState({ here: { latitude, longitude } });
      });
  }

  protected choices() {
    // Times and statuses end up in one list of choices, but their captions come from different
    // sources and only statuses carry a color.
    const byTime = ['overdue', 'due-today'].map(value => ({ value, text: fulfillmentScheduleLabel(value) }));
    const byStatus = ['pending', 'ready', 'out-for-delivery', 'delivered', 'picked-up', 'failed'].map(value => {
      const { text, color } = statusAttributes(value);
      return { value, text, color };
    });
    return [...byTime, ...byStatus];
  }

  /**
   * header also hands this to isOver, so a field dropped here is missing there too.
   */
  protected part({ delivery: part }: FulfillmentRow) {
    return { status: part?.status, due: part?.expectedDeliveryAt };
  }

  private distanceTo({ delivery: part }: FulfillmentRow) {
    const { here } = this.state;
    // A pickup has no way to measure, so it gives null and stays out of the average.
    if (part?.method !== 'delivery') return null;
    return earthDistanceKm(here?.latitude, here?.longitude, part.latitude, part.longitude);
  }

  row(row: TrayRow) {
    return new DeliverySimpleComponent({
      row,
      distanceKm: this.distanceTo(row),
      onPress: () => this.open(row),
    });
  }

  /** Of what is still on its way. */
  protected override header() {
    const open = (this.pages.items ?? []).filter(row => !isOver(this.part(row)));
    // Only null is left out, so a distance of 0 counts. Distances of 2, none and 4 give 6 / 2 = 3,
    // not 6 / 3 = 2.
    const distances = open.map(row => this.distanceTo(row)).filter(distance => distance !== null);
    // Also keeps the division below from being by zero, as when nothing is open or no distance is
    // known.
    if (!distances.length) return null;
    const average = distances.reduce((sum, one) => sum + one, 0) / distances.length;
    return (
      <Text style={[this.styles.average, this.theme.tablet_center]}>
        {texts.fulfillment_average_distance}: {formatDistance(average)}
      </Text>
    );
  }

  protected override buttons() {
    const { showsMap } = this.state;
    // With both panes in view there is nothing to switch, and renderBoard does not look at
    // showsMap either.
    if (this.wide) return null;
    return (
      <IconButton
        icon={showsMap ? 'format-list-bulleted' : 'map-outline'}
        label={showsMap ? texts.fulfillment_list : texts.fulfillment_map}
        accent
        onPress={() => this.setState({ showsMap: !showsMap })}
        testID="delivery-tray-map"
      />
    );
  }

  override renderBoard() {
    const map = <DeliveryRouteMapComponent rows={this.pages.items ?? []} here={this.state.here} />;
    // On a narrow screen one takes the other's place, so list and map are not mounted together.
    if (!this.wide) return this.state.showsMap ? map : super.renderBoard();
    return (
      <View style={this.styles.panes}>
        <View style={this.styles.pane}>{super.renderBoard()}</View>
        <View style={this.styles.map}>{map}</View>
      </View>
    );
  }
}

export default withAppearance(DeliveryTrayView, styles);
