/*
 * Lists the reservations of one event page by page, with chips to narrow them down by status. page
 * fetches one slice for the chosen status, row turns each reservation into a row, and open leads
 * to its details or to the sale of a new one. Both changed and the signal from colleagues renew
 * the pages, so the list is read again from the server instead of being patched.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import { followColleagues } from '@/features/orders/followColleagues';
import { getEventReservationStatusAttributes } from '@/foundation/captions/reservationAttributes';
import type { Owner } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import { EventReservationStatus, type TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import EventReservationSimpleComponent from './EventReservationSimpleComponent';

const texts = textsOf(events);

/**
 * Null means every status, and goes to the server as null.
 */
interface Filter {
  status: EventReservationStatus | null;
}

/** Everybody who comes to an event. */
class EventReservationsTrayView extends PagedList<TandrelEventReservation, Filter, ScreenProps<{ eventId: number }>> {
  about() {
    return {
      name: 'EventReservationsTrayView',
      title: texts.events_reservations,
      testID: 'event-reservations',
      empty: texts.events_reservations_tray_empty,
      emptyText: texts.events_reservations_tray_empty_text,
      icon: 'account-outline',
      add: texts.events_sell,
      event: 'EVENT_CHANGED',
      table: true,
      lineFrom: 96,
    } as const;
  }

  protected override noFilter() {
    return { status: null };
  }
  protected override hasSearch() {
    return false;
  }
  protected override changed() {
    this.pages.renew();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(followColleagues(() => this.pages.renew()));
  }

  /**
   * Reads the status at the moment of the call, so pages fetched under another choice do not fit
   * the new one and have to be renewed. Only the array is handed on, without whatever else the
   * answer holds.
   */
  async page({ businessId }: Owner, from: number, limit: number) {
    const { status } = this.state.filter;
    const api = ConnectionManager.getInstance(EventsApi);
    const { eventId } = this.props.route.params!;
    return (await api.retrieveBusinessEventReservations(businessId, eventId, { from, limit, status })).reservations;
  }

  /**
   * Gives back an instance made with new, not an element, so its getSize can be asked directly.
   * The width is fixed at that moment: a row made while wide is true reports 64, otherwise 112.
   */
  row(reservation: TandrelEventReservation) {
    return new EventReservationSimpleComponent({
      reservation,
      wide: this.wide,
      onPress: this.press,
      testID: `event-reservations-item-${reservation.id}`,
    });
  }

  /**
   * Null stands for no reservation and opens the screen that creates one. Both ways pass on the
   * eventId, which the next screen cannot get from the reservation's id alone.
   */
  open(reservation: TandrelEventReservation | null) {
    const { eventId } = this.props.route.params!;
    const { navigation } = this.props;
    if (!reservation) navigate(navigation, Screens.EVENT_RESERVATION_CREATE, { eventId });
    else navigate(navigation, Screens.EVENT_RESERVATION_DETAIL, { eventId, reservationId: reservation.id! });
  }

  protected override filters() {
    // The chips follow the enum, so a new status gets one by itself, provided that
    // getEventReservationStatusAttributes knows its text and colour. The chip for all comes first
    // and has the value null, the same as noFilter, which makes it the one selected at the start.
    const choices = Object.values(EventReservationStatus).map(status => {
      const { text, color } = getEventReservationStatusAttributes(status);
      return { value: status, text, color };
    });
    return (
      <ChoiceChips<EventReservationStatus | null>
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={this.state.filter.status}
        onChange={status => this.choose({ status })}
        testID="event-reservations-status"
      />
    );
  }
}

export default withAppearance(EventReservationsTrayView);
