/*
 * Shows a map with the way to the address of an order or a service, and a button that opens
 * directions. An order starts from this device once the permission step is over; a service starts
 * from where its ON_THE_WAY status was recorded and is then followed. Once a route is loaded, a
 * RouteWalk moves the start marker along it, and the part already passed is no longer drawn. The
 * route is kept in the state but the position on it in the walk, so render needs both.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PlacesApi } from '@/api/places';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { decodePolyline, type Point } from '@/foundation/format/polyline';
import { error } from '@/foundation/logs/errors';
import { openMap } from '@/foundation/maps';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { map } from '@/foundation/texts/map';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { OrderSerialized } from '@/models/orders/Order';
import { type ServiceSerialized, ServiceStatus, ServiceType } from '@/models/orders/Service';
import { Location, pointOf } from '@/models/places/Location';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import { Icon } from '@/ui/parts/Icon';
import LabelComponent from '@/ui/parts/LabelComponent';
import MapPicture, { type MapMarker } from '@/ui/parts/MapPicture';
import { DeviceMonitorManager } from '../DeviceMonitorManager';
import ServiceOnTheWayProgressComponent from '../ServiceOnTheWayProgressComponent';
import { RouteWalk } from './RouteWalk';

const texts = textsOf(map, orderRecords);

interface Params {
  /** Something to deliver, from where this device is. */
  orderSerialized?: OrderSerialized;
  /** Somebody who goes to a customer, from where she has set out. */
  serviceSerialized?: ServiceSerialized;
}

const styles = (colors: Palette) => ({
  start: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 18,
  },
  panel: { backgroundColor: colors.secondaryContent, borderTopWidth: 1, borderTopColor: colors.borderContent },
  address: { ...theme(colors).tablet_center, paddingHorizontal: 24, paddingVertical: 12 },
  text: { fontFamily: FontFamily.medium, fontSize: 17, color: colors.primaryText },
});

/** The way to a customer, with whoever is on it. */
class OrderMapView extends ScreenComponent<ScreenProps<Params>, { start: Point | null; route: Point[] }> {
  /**
   * The params are deserialized once, when the screen is created, so later changes to them have no
   * effect here. If both were given, the order would decide the address, the icon and the number
   * in the title.
   */
  private readonly order = this.props.route.params?.orderSerialized?.deserialize() ?? null;
  private readonly service = this.props.route.params?.serviceSerialized?.deserialize() ?? null;
  private readonly address = (this.order ?? this.service)?.address ?? null;
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  /**
   * Stays null until a route has been loaded. handleOnLocationChange uses this to choose between
   * moving along the route and asking for one.
   */
  private walk: RouteWalk | null = null;

  /**
   * A service brings its start with it if its status has a location; for an order the start is set
   * in begin.
   */
  override state = {
    start: pointOf(this.service?.getStatusLocation(ServiceStatus.ON_THE_WAY)),
    route: [] as Point[],
  };

  override componentDidMount() {
    // Registered as a function that looks up the walk when it runs, because the walk does not
    // exist yet at this point. Without it the timer of a walk could go on redrawing a screen that
    // is gone.
    this.releases.add(() => this.walk?.end());
    // A service begins at once. An order waits for the permission component, which is rendered
    // only when there is an order.
    if (this.service) this.begin();
  }

  /** A delivery starts where this device is. */
  handleOnPermissionLoaded = async () => {
    const permission = this.permission.current;
    // The result of the request is not looked at, so begin runs after a refusal too.
    if (permission?.needPermission()) await permission.request();
    this.begin();
  };

  /**
   * Following comes last, after the first attempt to load a route, so a location that arrives can
   * usually move an existing walk. It starts even if that attempt gave no route, because the
   * followed locations are then what brings about the next one.
   */
  private async begin() {
    const monitor = DeviceMonitorManager.getInstance();
    // Taken before anything is awaited and asked again before following, since the screen may have
    // moved on in the meantime.
    const isHere = this.turn('begin');
    if (this.order) {
      const here = pointOf(await monitor.getCurrentLocation());
      if (here) this.setState({ start: here });
    }
    await this.loadRoute();
    // What follow returns is handed to releases, so that the following ends together with the
    // screen's other resources.
    if (this.service && isHere()) this.releases.add(monitor.follow(this.service, this.handleOnLocationChange));
  }

  /** Without it the two places still stand on the map. */
  private async loadRoute() {
    // Does nothing until both ends are known. A service without a recorded start therefore gets
    // its route only after its first followed location.
    const { start } = this.state;
    const destination = this.address?.getLocation();
    if (!start || !destination?.hasLocation()) return;
    // Guards against a late reply: when locations come in quickly, several requests can be under
    // way, and one that is no longer current must not replace the route.
    const isCurrent = this.turn('route');
    try {
      const found = await ConnectionManager.getInstance(PlacesApi).requestDirection(
        new Location(start.latitude, start.longitude),
        destination,
      );
      if (!found || !isCurrent()) return;
      const route = decodePolyline(found.polyline);
      // The walk and the state get the same array, so walk.at is an index into the route that
      // render draws. The position is not part of the state, hence the forceUpdate at each step.
      this.walk = new RouteWalk(route, () => this.forceUpdate());
      this.setState({ route });
    } catch (failure) {
      error('OrderMapView/loadRoute', failure);
    }
  }

  handleOnLocationChange = (place: Location) => {
    // With a walk, the marker goes to the nearest point of the route instead of jumping to the raw
    // location. Without one, the location becomes the new start and the route is asked for in the
    // callback, because loadRoute reads the start from the state. A failed request is thus tried
    // again with the next location.
    if (this.walk) this.walk.goTo(pointOf(place) ?? {});
    else this.setState({ start: pointOf(place) }, () => this.loadRoute());
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private getStartIcon() {
    if (this.order) return 'truck-delivery-outline';
    return this.service?.type === ServiceType.ON_SITE ? 'car-outline' : 'storefront-outline';
  }

  private getMarkers(start: Point | null): MapMarker[] {
    const end = pointOf(this.address?.getLocation());
    // Names the start marker: the professional of the service, else the user of the order, else
    // whoever is signed in.
    const person = this.service?.professionalUser ?? this.order?.user ?? ApplicationManager.getInstance().getUser();
    return [
      ...(end
        ? [
            {
              key: 'end',
              label: `${texts.map_destination}: ${this.address!.getSanitizedText()}`,
              size: 40,
              content: <Icon name="map-marker" size={40} color={this.colors.primaryAccent} />,
              ...end,
            },
          ]
        : []),
      ...(start
        ? [
            {
              key: 'start',
              label: person?.getFullName() ?? texts.map_on_the_way,
              size: 36,
              round: true,
              content: (
                <View style={this.styles.start}>
                  <Icon name={this.getStartIcon()} size={24} color={this.colors.textOnDark} />
                </View>
              ),
              ...start,
            },
          ]
        : []),
    ];
  }

  override render() {
    const { route, start } = this.state;
    // With a route of 5 points and at on 2, the marker stands on point 2 and points 2 to 4 are
    // drawn. Before there is a route, route[0] is undefined and the marker falls back to start.
    const at = this.walk?.at ?? 0;
    // Holds the whole route, not just what is left of it, so these places stay the same while the
    // walk goes on.
    const places = [start, pointOf(this.address?.getLocation()), ...route].filter(place => place !== null);
    // A service has no order object here, so its orderId is put into a minimal one for the label.
    // The trim below removes the space that an empty label would leave.
    const number = formatOrderDisplayLabel(this.order ?? { id: this.service?.orderId });
    return this.frame(
      { title: `${texts.word_order} ${number}`.trim(), back: true, backTestID: 'order-map-back' },
      <>
        <MapPicture
          markers={this.getMarkers(route[at] ?? start)}
          route={route.slice(at)}
          around={places}
          testID="order-map"
        />
        <View style={this.styles.panel}>
          <View style={this.styles.address}>
            <LabelComponent label={texts.order_address} />
            <Text style={this.styles.text}>{this.address?.getSanitizedText() || texts.order_address_unknown}</Text>
            {this.service && <ServiceOnTheWayProgressComponent service={this.service} />}
          </View>
        </View>
        {pointOf(this.address?.getLocation()) && (
          <ActionBar
            main={{
              title: texts.map_directions,
              onPress: () => openMap(this.address),
              testID: 'order-map-directions',
            }}
          />
        )}
        {this.order && (
          <PermissionRequestComponent
            ref={this.permission}
            permission={Permissions.LOCATION}
            onPermissionLoaded={this.handleOnPermissionLoaded}
          />
        )}
      </>,
    );
  }
}

export default withAppearance(OrderMapView, styles);
