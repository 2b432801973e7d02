import React from 'react';
import { ActivityIndicator, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { placeOfZone, shownAt } from '@/foundation/format/clock';
import { endOfDay, formatDateHour, getPrettyDateForTitle, startOfDay } from '@/foundation/format/dates';
import { getMaxExtraDate, getNextExtraDate } from '@/foundation/format/slots';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Service } from '@/models/orders/Service';
import {
  buildDay,
  type HourDescriptor,
  type Interval,
  selectFrom,
  timeOf,
  unselectSlots,
  withExtra,
} from '@/models/schedules/bookingSlots';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import HintText from '@/ui/parts/HintText';
import Section from '@/ui/parts/Section';
import HorizontalCalendarComponent from './HorizontalCalendarComponent';
import HourSlotComponent from './HourSlotComponent';

const texts = textsOf(serviceRecords);

interface SlotPickerProps {
  /** What is booked: its length decides where it fits. */
  service: Service;
  professionalUserId: number;
  businessId: number | null;
  /** The time that it has now, or where to begin looking. */
  begin: Date;
  /** Other appointments of the same order, as this device has them; the server's copies do not count. */
  siblings: readonly Service[];
  /** The event of another calendar that becomes this appointment: it takes no time, and says when it is. */
  skipCalendarEventId?: number;
  /** Minutes that must lie between now and the start. */
  buffer?: number;
  /** The team may also book outside the working hours. */
  canOfferExtraDates?: boolean;
  /** Also tells by whose clocks people come then. */
  onChange: (start: Date | null, timezone: string | null) => void;
  testID?: string;
}

interface State {
  day: Date;
  /** None before the first answer. */
  slots: HourDescriptor[] | null;
  loading: boolean;
  failed: boolean;
}

const { MINUTES_DIFFERENCE: SLOT } = DeveloperConstants;
const WEEK = 7;
/** So many quarters are offered around an event, also outside the working hours. */
const MOST_EXTRA = 8;
/** The calendar leads so many days ahead. */
const FURTHEST = 364;

const monthsAfter = (date: Date, months: number) =>
  endOfDay(new Date(date.getFullYear(), date.getMonth() + months, date.getDate()));

const styles = (colors: Palette) => ({
  slots: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 20, paddingVertical: 8 },
  slot: { width: '33.33%', paddingHorizontal: 4 },
  gap: { width: '100%', height: 1, marginVertical: 8, backgroundColor: colors.borderContent },
  wait: { height: 96, alignItems: 'center', justifyContent: 'center' },
  title: { marginHorizontal: 24 },
  help: { marginHorizontal: 24, marginTop: 12 },
  button: { marginHorizontal: 24, marginVertical: 12 },
});

/** Where one finds a free time with a professional: a day, and of that day the quarter hour to begin. */
class SlotPicker extends ManagedComponent<SlotPickerProps, State> {
  override state: State = { day: this.props.begin, slots: null, loading: false, failed: false };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();
  private availabilities: Interval[] = [];
  private reservations: Interval[] = [];
  private timezone: string | null = null;
  /** What the clocks there show: by them people choose a day and an hour. */
  private shown = (moment: Date) => shownAt(this.timezone, moment);
  /** Until when the answer reaches; it moves only once there is one. */
  private knownUntil: Date | null = null;
  private start: Date | null = null;
  /** Somebody has said on which day; until then it is the first one with a free time. */
  private hasChosenDay = !!this.props.skipCalendarEventId && this.props.begin > new Date();

  // What is free ---------------------------------------------------------------------------------------------------------

  override componentDidMount() {
    this.loadAvailability();
  }

  override componentDidUpdate(before: SlotPickerProps) {
    const { professionalUserId, businessId } = this.props;
    if (before.professionalUserId !== professionalUserId || before.businessId !== businessId) {
      this.knownUntil = null;
      this.loadAvailability();
    } else if (this.needed !== neededOf(before.service) || before.siblings !== this.props.siblings) this.refresh();
  }

  private get needed() {
    return neededOf(this.props.service);
  }

  /** After a refusal: somebody else was quicker. */
  reload = () => {
    this.knownUntil = null;
    this.loadAvailability();
  };

  loadAvailability = async (until = monthsAfter(this.state.day, 1)) => {
    const { professionalUserId, businessId, service, skipCalendarEventId, begin } = this.props;
    const isCurrent = this.turn('availability');
    this.choose(null);
    this.setState({ loading: true, failed: false });
    const skipped = service.orderId ? [service.orderId] : [];
    try {
      const answer = await ConnectionManager.getInstance(OrdersApi).retrieveAvailabilities(
        professionalUserId,
        businessId,
        new Date(),
        until,
        skipped,
        skipCalendarEventId,
      );
      if (!isCurrent()) return;
      this.availabilities = skipCalendarEventId
        ? withExtra(answer.availabilities, begin, Math.max(MOST_EXTRA, this.needed + 1))
        : answer.availabilities;
      this.reservations = answer.reservations;
      this.timezone = answer.timezone;
      this.knownUntil = until;
      const { day } = this.state;
      this.setState({ loading: false, day: day === begin ? this.shown(begin) : day }, this.refresh);
    } catch (failure) {
      error('SlotPicker/loadAvailability', failure);
      if (isCurrent()) this.setState({ loading: false, failed: true });
    }
  };

  private slotsOf(day: Date) {
    const { siblings, professionalUserId, buffer = 0 } = this.props;
    // Nobody serves two of them at once, though they belong to one customer.
    const own = siblings.filter(one => one.professionalUserId === professionalUserId).flatMap(one => timeOf(one) ?? []);
    return buildDay({
      day,
      availabilities: this.availabilities,
      reservations: [...this.reservations, ...own],
      needed: this.needed,
      buffer,
      siblings,
      shown: this.shown,
    });
  }

  /** After closing time people book for tomorrow, or for whichever day comes next. */
  private findDay(from: Date) {
    for (let day = from; this.knownUntil && day <= this.knownUntil; day = startOfDay(day, 1))
      if (this.slotsOf(day).some(({ cannotStart }) => !cannotStart)) return day;
    return from;
  }

  /** Draws the day anew. The time that was begun with is chosen by itself, if it is free. */
  private refresh = () => {
    const { begin } = this.props;
    // A colleague may be free at the very time at which the first one is not.
    const day = this.hasChosenDay ? this.state.day : this.findDay(this.shown(begin));
    const slots = this.slotsOf(day);
    const wanted = this.start ?? begin;
    const chosen = selectFrom(slots, wanted, this.props.service.getServiceItemsDurationMinutes());
    this.setState({ day, slots: chosen ?? slots });
    this.choose(chosen && wanted);
  };

  private choose(start: Date | null) {
    if (this.start?.getTime() === start?.getTime()) return;
    this.start = start;
    this.props.onChange(start, this.timezone);
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleDateOnchange = (day: Date) => {
    this.hasChosenDay = true;
    this.choose(null);
    this.setState({ day, slots: this.state.slots && [] }, () => {
      const enough = startOfDay(day, WEEK);
      if (this.knownUntil && this.knownUntil < enough) this.loadAvailability(monthsAfter(enough, 3));
      else if (this.knownUntil) this.refresh();
      else this.loadAvailability();
    });
  };

  handleOnPressReservationCalendar = () =>
    this.calendar.current?.present({
      title: texts.service_reservation_available,
      date: this.state.day,
      minDate: this.shown(new Date()),
      maxDate: startOfDay(this.shown(new Date()), FURTHEST),
      onSelectDate: this.handleDateOnchange,
    });

  handleOnPressHour = (place: number) => {
    const { slots } = this.state;
    if (!slots) return;
    const chosen = selectFrom(slots, slots[place].date, this.props.service.getServiceItemsDurationMinutes());
    this.choose(chosen ? slots[place].date : null);
    this.setState({ slots: chosen ?? unselectSlots(slots) });
    if (!chosen) this.showNotSpaceError();
  };

  private getExtraStart() {
    const { slots, day } = this.state;
    const times = slots?.filter(({ unavailable }) => !unavailable);
    return this.props.canOfferExtraDates ? getNextExtraDate(times, day) : null;
  }

  private showNotSpaceError() {
    const value = this.props.service.getDuration();
    const extra = this.getExtraStart();
    this.dialog.current?.present({
      title: fillText(extra ? texts.service_when_not_space_with_override : texts.service_when_not_space, { value }),
      ...(extra && {
        buttonPositiveTitle: texts.service_when_show_availabilities,
        buttonPositiveOnPress: this.handleOnShowExtraDates,
        buttonNegativeTitle: texts.word_ok,
      }),
    });
  }

  /** The rest of the day, for whoever stays longer. */
  handleOnShowExtraDates = () => {
    const next = this.getExtraStart();
    if (!next) return;
    const end = getMaxExtraDate(null, this.state.day).getTime();
    this.availabilities = withExtra(this.availabilities, next, Math.ceil((end - next.getTime()) / SLOT));
    this.refresh();
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderEmpty() {
    const canAdd = this.getExtraStart() !== null;
    return (
      <>
        <HelpMessageComponent
          title={texts.service_when_empty}
          subtitle={texts.service_when_empty_text}
          icon="calendar-remove"
          style={this.styles.help}
        />
        {canAdd && (
          <OrderActionButtonComponent
            title={texts.service_when_empty_button}
            icon="clock-plus-outline"
            onPress={this.handleOnShowExtraDates}
            style={this.styles.button}
            testID={this.testID('extra')}
          />
        )}
      </>
    );
  }

  renderSlots() {
    const { slots, loading, failed } = this.state;
    if (failed)
      return (
        <>
          <HelpMessageComponent title={texts.service_when_failed} icon="cloud-off-outline" style={this.styles.help} />
          <OrderActionButtonComponent
            title={texts.word_retry}
            icon="refresh"
            onPress={() => this.loadAvailability()}
            style={this.styles.button}
            testID={this.testID('retry')}
          />
        </>
      );
    if (loading || !slots)
      return (
        <View style={this.styles.wait}>
          <ActivityIndicator color={this.colors.secondaryAccent} />
        </View>
      );
    if (!slots.length) return this.renderEmpty();
    return (
      <View style={this.styles.slots}>
        {slots.map((slot, place) =>
          slot.unavailable ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: a gap is known by its place
            <View key={`gap ${place}`} style={this.styles.gap} />
          ) : (
            <View key={slot.date.getTime()} style={this.styles.slot}>
              <HourSlotComponent
                slot={slot}
                time={formatDateHour(this.shown(slot.date))}
                place={place}
                onPress={this.handleOnPressHour}
                testID={this.testID('slot')}
              />
            </View>
          ),
        )}
      </View>
    );
  }

  /** Whoever books from far away comes by another clock than her own. */
  private renderClock() {
    const now = new Date();
    const there = this.shown(now);
    if (+there === +now) return null;
    const words = { place: placeOfZone(this.timezone!), time: formatDateHour(there) };
    return (
      <View style={this.styles.title}>
        <HintText text={fillText(texts.service_when_clocks, words)} />
      </View>
    );
  }

  private testID(role: string) {
    return `${this.props.testID ?? 'booking'}-${role}`;
  }

  override render() {
    const { day } = this.state;
    return (
      <>
        <DialogComponent ref={this.dialog} />
        <CalendarComponent ref={this.calendar} testIDPrefix={this.testID('calendar')} />
        <Section
          title={texts.service_reservation_available}
          icon="calendar-month"
          onPress={this.handleOnPressReservationCalendar}
          testID={this.testID('other-day')}
        >
          <View style={this.theme.pv8}>
            <HorizontalCalendarComponent
              value={day}
              first={this.shown(new Date())}
              last={startOfDay(this.shown(new Date()), FURTHEST)}
              onChange={this.handleDateOnchange}
              testID={this.testID('week')}
            />
          </View>
          <View>
            <SimpleHeaderComponent title={getPrettyDateForTitle(day)} style={this.styles.title} />
            {this.renderClock()}
            {this.renderSlots()}
          </View>
        </Section>
      </>
    );
  }
}

const neededOf = (service: Service) => Math.max(1, service.getQuantityOf15Minutes());

export default withAppearance(SlotPicker, styles);
