/*
 * Shows one event with its facts, tickets, sessions and first reservations, and leads to the
 * screens that edit it or sell tickets. fetch gathers everything into one Data object, from which
 * the render methods build the sections. Changes to the event and the news that followColleagues
 * passes on lead back to loadData, so no section keeps a copy of its own. Who may edit is asked
 * again at each drawing, and without that permission the same rows appear but cannot be pressed.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import { followColleagues } from '@/features/orders/followColleagues';
import {
  getEventReservationStatusAttributes,
  getEventStatusAttributes,
} from '@/foundation/captions/reservationAttributes';
import { EventAction, type EventPayload } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import type { TandrelEvent, TandrelEventSession, TandrelEventTicket } from '@/models/events/TandrelEvent';
import type { TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import EventCover from './EventCover';
import { currencyOf, eventName, eventPlace, progressOf } from './eventWords';
import LineRow from './LineRow';

const texts = textsOf(events);

/**
 * total counts all reservations of the event, while reservations holds just the first page, so the
 * two can differ.
 */
interface Data {
  event: TandrelEvent;
  reservations: TandrelEventReservation[];
  total: number;
}

/**
 * Also decides up to how many reservations the tickets left can be counted here; see
 * renderTickets.
 */
const FIRST_PAGE = 10;

const styles = (colors: Palette) => ({
  cover: { height: 184 },
  summary: { gap: 4, paddingHorizontal: 24, paddingVertical: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.secondaryText },
  about: { paddingHorizontal: 24, paddingVertical: 14 },
  badge: { marginTop: 4 },
});

/** One event: what it is, its sessions and kinds of tickets, and who comes. */
class EventDetailView extends Overview<Data, ScreenProps<{ eventId: number }>> {
  /**
   * Number makes the id comparable with ids that arrive as text. Without a parameter it is NaN,
   * which equals no id at all.
   */
  private get eventId() {
    return Number(this.props.route.params?.eventId);
  }

  /**
   * The event named here is the one whose payload changed() takes, so the two have to be altered
   * together. Until the data is there, the title is the general one.
   */
  about() {
    return {
      name: 'EventDetailView',
      title: this.state.data?.event.name ?? texts.events_title,
      testID: 'event-detail',
      event: 'EVENT_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // What followColleagues returns is kept among the releases, so that following can be ended
    // with the page.
    this.releases.add(followColleagues(() => this.loadData(true)));
  }

  async fetch({ businessId }: Owner): Promise<Data> {
    const api = ConnectionManager.getInstance(EventsApi);
    // The event comes first: if this request fails, the reservations are not asked for and the
    // whole fetch fails. The second answer is spread into the result and has to bring both
    // reservations and total.
    const event = await api.retrieveBusinessEvent(businessId, this.eventId);
    const page = { from: 0, limit: FIRST_PAGE };
    return { event, ...(await api.retrieveBusinessEventReservations(businessId, this.eventId, page)) };
  }

  /** Whoever deletes it in the editor above takes this page away, too. */
  protected override changed({ eventId, action }: EventPayload<'EVENT_CHANGED'>) {
    // A change that names another event is ignored, but one without an id might concern this event
    // and goes on. On the page of event 7, a change to 8 does nothing, while one with "7" or no id
    // loads again.
    if (eventId && Number(eventId) !== this.eventId) return;
    // A deleted event is not loaded again, as there is nothing left to fetch. The page goes back
    // only when it is in front; otherwise the step back could hit the screen above it.
    if (action !== EventAction.DELETE) this.loadData(true);
    else if (this.props.navigation.isFocused()) this.props.navigation.goBack();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private mayEdit() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * With a session the editor gets its id; without one the spread adds nothing, and the missing
   * sessionId tells a new session from an existing one.
   */
  private editSession = (one?: TandrelEventSession) =>
    navigate(this.props.navigation, Screens.EVENT_SESSION_EDIT, {
      eventId: this.eventId,
      ...(one && { sessionId: one.id! }),
    });
  private editTicket = (one?: TandrelEventTicket) =>
    navigate(this.props.navigation, Screens.EVENT_TICKET_EDIT, {
      eventId: this.eventId,
      ...(one && { ticketId: one.id! }),
    });

  protected override buttons() {
    // No button before the data has arrived, nor for those who may not edit.
    if (!this.state.data || !this.mayEdit()) return null;
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={() => navigate(this.props.navigation, Screens.EVENT_EDIT, { eventId: this.eventId })}
        testID="event-detail-edit"
      />
    );
  }

  protected override floating({ event }: Data) {
    // Selling needs at least one kind of ticket and an event that is not completed. It does not
    // depend on mayEdit, so people who cannot change the event can still sell for it.
    if (!event.tickets?.length || event.status === 'completed') return null;
    const sell = () => navigate(this.props.navigation, Screens.EVENT_RESERVATION_CREATE, { eventId: this.eventId });
    return { title: texts.events_sell, icon: 'ticket-outline', onPress: sell };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderSummary({ event }: Data) {
    const { text, color } = getEventStatusAttributes(event.status);
    // The labels serve as keys of the rows, so no two may read the same. A date that formats to
    // nothing becomes a dash, as does a capacity of null; a capacity of 0 is shown as 0.
    const facts: [label: string, value: string][] = [
      [texts.events_start, formatOrderDateWithHour(inShop(event.startDate)) || '—'],
      [texts.events_end, formatOrderDateWithHour(inShop(event.endDate)) || '—'],
      [texts.events_capacity, event.capacity === null ? '—' : String(event.capacity)],
    ];
    // The cover appears only when the event has an image source, so here an event without a
    // picture starts with its name.
    return (
      <>
        {event.imageSource() && <EventCover event={event} style={this.styles.cover} />}
        <Section>
          <View style={this.styles.summary}>
            <Text style={this.styles.name}>{eventName(event)}</Text>
            <Text style={this.styles.text}>{eventPlace(event) || texts.events_address_empty}</Text>
            <StatusBadge text={text} color={color} style={this.styles.badge} />
          </View>
          {facts.map(([label, value]) => (
            <FactRow key={label} label={label} value={value} />
          ))}
        </Section>
      </>
    );
  }

  renderDetails({ event }: Data) {
    const { description, isPaid, payAtVenue } = event;
    // A description of nothing but spaces counts as none. Without text and without payment the
    // section is left out, rather than shown with a title and no content.
    if (!description?.trim() && !isPaid) return null;
    return (
      <Section title={texts.events_edit_text}>
        {!!description?.trim() && (
          <Text style={[this.styles.text, this.styles.about]} selectable>
            {description}
          </Text>
        )}
        {isPaid && <LineRow icon="cash" title={texts.events_paid} />}
        {isPaid && payAtVenue && <LineRow icon="door-open" title={texts.events_pay_at_venue} />}
      </Section>
    );
  }

  renderSessions({ event }: Data) {
    const sessions = event.sessions ?? [];
    // Undefined for those who may not edit, which takes the press away from the title and from
    // each row. The title calls edit() through an arrow so that whatever the press passes along is
    // not mistaken for a session.
    const edit = this.mayEdit() ? this.editSession : undefined;
    return (
      <Section title={texts.events_sessions} onPress={edit && (() => edit())} testID="event-detail-add-session">
        {sessions.map(one => (
          <LineRow
            key={one.id}
            icon="clock-outline"
            title={formatOrderDateWithHour(inShop(one.startDatetime))}
            text={formatOrderDateWithHour(inShop(one.endDatetime))}
            onPress={edit && (() => edit(one))}
            testID={`event-detail-session-${one.id}`}
          />
        ))}
        {!sessions.length && <EmptySectionComponent icon="clock-outline" title={texts.events_sessions_empty} />}
      </Section>
    );
  }

  renderTickets({ event, reservations, total }: Data) {
    const tickets = event.tickets ?? [];
    const edit = this.mayEdit() ? this.editTicket : undefined;
    // True when the loaded page holds every reservation: with a total of 6 and 6 loaded it is,
    // with 14 and 10 loaded it is not.
    const isWhole = total <= reservations.length;
    return (
      <Section title={texts.events_tickets} onPress={edit && (() => edit())} testID="event-detail-add-ticket">
        {tickets.map(one => {
          // The number left is given only when it can be right: either the ticket has its own
          // count of sales, or all reservations are at hand to count from. With 10 of 14 loaded
          // and no count, left is null and the row says nothing, instead of promising tickets that
          // the other four may have taken. Zero is a different case: the row then says sold out
          // and is marked in colour.
          const left = one.quantitySold !== null || isWhole ? one.getRemaining(reservations) : null;
          return (
            <LineRow
              key={one.id}
              icon="ticket-outline"
              title={one.name || texts.events_tickets}
              text={left === 0 ? texts.events_sold_out : left === null ? undefined : `${texts.word_remaining} ${left}`}
              mark={left === 0 ? this.colors.aux07 : undefined}
              amount={formatAmount(session().getCurrency(), one.price)}
              onPress={edit && (() => edit(one))}
              testID={`event-detail-ticket-${one.id}`}
            />
          );
        })}
        {!tickets.length && <EmptySectionComponent icon="ticket-outline" title={texts.events_tickets_empty} />}
      </Section>
    );
  }

  /**
   * Lists the first page only; the link leads to the rest and is there as soon as total is above
   * zero. Each amount is in the reservation's own currency, while ticket prices use that of the
   * session.
   */
  renderReservations({ reservations, total }: Data) {
    const { eventId } = this;
    const { navigation } = this.props;
    return (
      <Section
        title={texts.events_reservations}
        link={texts.events_reservations_view_more}
        onPress={total > 0 ? () => navigate(navigation, Screens.EVENT_RESERVATIONS_TRAY, { eventId }) : undefined}
        testID="event-detail-reservations"
      >
        {reservations.map(one => {
          const { color, icon, text } = getEventReservationStatusAttributes(one.status);
          return (
            <LineRow
              key={one.id}
              icon="account-outline"
              title={one.customer?.getFullName() || texts.events_reservation}
              text={progressOf(one)}
              amount={formatAmount(currencyOf(one), one.total)}
              badge={{ color, icon, text }}
              onPress={() =>
                navigate(navigation, Screens.EVENT_RESERVATION_DETAIL, { eventId, reservationId: one.id! })
              }
              testID={`event-detail-reservation-${one.id}`}
            />
          );
        })}
        {!reservations.length && (
          <EmptySectionComponent icon="account-outline" title={texts.events_reservations_empty} />
        )}
      </Section>
    );
  }

  sections(data: Data) {
    // Summary and details are marked for the side, and the others follow in the order given. The
    // body of the details can be null, so whatever lays the sections out has to cope with an empty
    // one.
    return [
      { side: true, body: this.renderSummary(data) },
      { side: true, body: this.renderDetails(data) },
      { body: this.renderTickets(data) },
      { body: this.renderSessions(data) },
      { body: this.renderReservations(data) },
    ];
  }
}

export default withAppearance(EventDetailView, styles);
