/*
 * Draws one appointment of a day's list as a row of fixed height, coloured by the status
 * attributes of its service. The service supplies the dates, names and amount, while the parent
 * supplies what depends on the neighbours: the gap, the next colour and whether the day ends here.
 * A press on the row goes to onPress, and the two decision buttons go to onPressDecision with true
 * or false. A thin mark from LiveHourComponent lies over the row while the appointment is running.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { Text, View } from 'react-native';
import { markOn } from '@/foundation/format/colors';
import { formatDateHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';
import LiveHourComponent from './LiveHourComponent';

const texts = textsOf(serviceRecords, calendar);

interface ServiceListProps {
  service: Service;
  /** The next appointment begins later than this one: the line goes on in its colour. */
  gap: boolean;
  /**
   * Null where no colour is to be carried on; the line then takes the neutral border colour.
   */
  nextServiceColor: string | null;
  /** The last one of the day. */
  end: boolean;
  highlighted: boolean;
  /** Nobody works then. */
  isClosed: boolean;
  now: Date;
  onPress: (service: Service) => void;
  onPressDecision: (service: Service, accepted: boolean) => void;
  testIDPrefix?: string;
}

/**
 * The container, getSize, the shortened line of the last row and the path of the live mark all
 * depend on this, so the row must keep to it whatever it shows.
 */
const HEIGHT = 104;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', paddingLeft: 48, paddingRight: 24 },
  highlighted: { backgroundColor: colors.optionSelectedBackground },
  line: { position: 'absolute', top: 0, bottom: 0, left: 28, width: 2 },
  dot: { position: 'absolute', top: 18, left: 22, width: 14, height: 14, borderRadius: 7 },
  texts: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  time: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  notes: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  told: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  decision: { flexDirection: 'row', gap: 8, marginLeft: 12 },
  decide: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 22 },
});

/** One appointment in the list of a day. One that waits for a decision can be taken or declined here. */
class ServiceListComponent extends RowComponent<ServiceListProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * Reads the props at the moment of the press, so the answer goes out with the service the row
   * shows then.
   */
  handleOnPressDecision = (accepted: boolean) => this.props.onPressDecision(this.props.service, accepted);

  renderDecision() {
    const { testIDPrefix } = this.props;
    // The number only ends the test ID: with the prefix "row", accepting is "row-control-1" and
    // declining "row-control-2". Without a prefix the buttons get no test ID.
    const decide = (accepted: boolean, control: number) => (
      <Touchable
        style={[this.styles.decide, accepted ? this.theme.background_positive : this.theme.background_destructive]}
        accessibilityLabel={accepted ? texts.service_accept : texts.service_decline}
        onPress={() => this.handleOnPressDecision(accepted)}
        testID={testIDPrefix && `${testIDPrefix}-control-${control}`}
      >
        <Icon name={accepted ? 'check' : 'close'} color={this.colors.textOnDark} />
      </Touchable>
    );
    return (
      <View style={this.styles.decision}>
        {decide(true, 1)}
        {decide(false, 2)}
      </View>
    );
  }

  /** A running appointment lasts at least until now. */
  renderLiveHour() {
    const { service, now } = this.props;
    const start = service.getProjectedStartDate();
    // Without a projected start there is nothing to measure the passed time from.
    if (!service.canStart() || !start) return null;
    // The end follows from the length of the service items, not from the projected end date that
    // the row prints as text.
    const planned = addMinutes(start, service.getServiceItemsDurationMinutes());
    // LiveHourComponent hides its mark once the passed share reaches 1, so an overdue appointment
    // is stretched to a minute past now. Begun at 10:00 for 60 minutes and still in progress at
    // 11:30, it counts as ending at 11:31: 90 of 91 minutes give 0.989, and the mark sits about
    // 103 down the 104 of the row. Other statuses keep the planned end and lose the mark after it.
    const isOverdue = service.status === ServiceStatus.IN_PROGRESS && planned < now;
    return (
      <LiveHourComponent
        fromDate={start}
        toDate={isOverdue ? addMinutes(now, 1) : planned}
        now={now}
        moveSize={HEIGHT}
        small
      />
    );
  }

  override render() {
    const { service, gap, nextServiceColor, end, highlighted, isClosed, onPress, testIDPrefix } = this.props;
    const { color, text } = service.getStatusAttributes();
    // The dot and a line in the next service's colour both go through this, so one status colour
    // looks the same in either place.
    const seen = (mark: string) => markOn(this.colors.secondaryContent, mark);
    const what = service.getDisplayName();
    // Where there is no customer name, the service's name moves up into its place. The text below
    // is then empty but still drawn, because its flex keeps the amount at the right edge.
    const customer = service.getCustomerName();
    const told = formatDateHour(inShop(service.getToldDate()));
    // Waiting for a decision changes three things at once: the badge leaves the head for the
    // notes, the notes appear even without a booked time, and the buttons are drawn.
    const isWaiting = service.status === ServiceStatus.REQUESTED;
    const state = <StatusBadge text={text} color={color} />;
    // A gap takes the neutral colour even when the next colour is known. On the last row the line
    // is also cut 80 from the bottom, so it stops 24 down, within the dot that spans 18 to 32.
    const line = !gap && nextServiceColor ? seen(nextServiceColor) : this.colors.borderContent;
    return (
      <Touchable
        style={[this.styles.container, highlighted && this.styles.highlighted]}
        onPress={() => onPress(service)}
        testID={testIDPrefix}
      >
        <View style={[this.styles.line, end && { bottom: HEIGHT - 24 }, { backgroundColor: line }]} />
        <View style={[this.styles.dot, { backgroundColor: seen(color) }]} />
        <View style={this.styles.texts}>
          <View style={this.styles.head}>
            <Text style={this.styles.time} numberOfLines={1}>
              {getPrettyTimeSpan(inShop(service.getProjectedStartDate()), inShop(service.getProjectedEndDate()))}
            </Text>
            {/* Beside the buttons there is room for the time only. */}
            {!isWaiting && state}
          </View>
          <Text style={this.styles.name} numberOfLines={1}>
            {customer || what}
          </Text>
          <View style={this.styles.head}>
            <Text style={this.styles.text} numberOfLines={1}>
              {customer ? what : ''}
            </Text>
            <Text style={this.styles.amount}>{service.getAmount()}</Text>
          </View>
          {(isWaiting || isClosed || !!told) && (
            <View style={this.styles.notes}>
              {isWaiting && state}
              {!!told && (
                <Text style={this.styles.told} numberOfLines={1}>
                  {fillText(texts.calendar_booked_for, { time: told })}
                </Text>
              )}
              {isClosed && <StatusBadge text={texts.calendar_closed_then} color={this.colors.destructive} />}
            </View>
          )}
        </View>
        {isWaiting && this.renderDecision()}
        {this.renderLiveHour()}
      </Touchable>
    );
  }
}

export default withAppearance(ServiceListComponent, styles);
