/*
 * Shows one event reservation on its own screen: the buyer, the event, the tickets, the totals
 * and, while it is pending, a button to collect the payment. The two ids in the route tell fetch
 * what to load, and the render methods draw from that one loaded object. A change of its order, a
 * signal from a colleague and a change made in the ticket sheet all end in loadData(true). Once
 * fresh data is in the state, componentDidUpdate passes the ticket opened last on to the sheet.
 * Collecting a payment needs an order, so one is opened first where the reservation has none.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventsApi } from '@/api/events';
import { followColleagues } from '@/features/orders/followColleagues';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import { readOrder } from '@/features/orders/orderActions';
import { getEventReservationStatusAttributes } from '@/foundation/captions/reservationAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import {
  EventReservationStatus as Status,
  type TandrelEventReservation,
  type TandrelEventReservationItem,
} from '@/models/events/TandrelEventReservation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import FactRow from '@/ui/lists/FactRow';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import EventReservationTicketSelectorComponent from './EventReservationTicketSelectorComponent';
import { currencyOf, eventName, timesOf } from './eventWords';
import LineRow from './LineRow';

const texts = textsOf(events);

/**
 * The two ids are all that is needed to open the screen. The third value has three meanings,
 * undefined being one of its own: see renderNotice.
 */
interface Params {
  eventId: number;
  reservationId: number;
  /** Where the door has led here: whether the ticket had been used before. */
  alreadyConfirmed?: boolean;
}

const styles = (colors: Palette) => ({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  notice_title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.textOnDark },
  notice_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.textOnDark },
  hero: { flexDirection: 'row', alignItems: 'flex-start', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  end: { alignItems: 'flex-end' },
  amount: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  badge: { marginTop: 8 },
});

/** The tickets that somebody has bought together: who, for what, whether they are paid, and each of them. */
class EventReservationDetailView extends Overview<TandrelEventReservation, ScreenProps<Params>> {
  /**
   * The sheet is driven through this ref and not through props: present opens it with a ticket,
   * renew swaps the ticket that it shows.
   */
  private tickets = React.createRef<InstanceType<typeof EventReservationTicketSelectorComponent>>();
  /**
   * Id of the ticket opened last. It is a plain field and not state, so setting it causes no
   * render, and it stays set after the sheet has closed.
   */
  private openItemId: number | null = null;

  about() {
    return {
      name: 'EventReservationDetailView',
      title: texts.events_reservation,
      testID: 'event-reservation-detail',
      event: 'EVENT_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Whoever comes back from the till has been paid, here or elsewhere.
    this.listen(EventType.ORDER_CHANGED, ({ id }) => {
      // The id in the event is turned into a number because the comparison is strict: "512" would
      // never equal 512. Without loaded data or an order the right side is undefined or null,
      // which no result of Number() equals, so nothing is reloaded.
      if (Number(id) === this.state.data?.orderId) this.loadData(true);
    });
    // Reloads on a colleague's change as well, since this device does not cause it and would go on
    // showing the old status.
    this.releases.add(followColleagues(() => this.loadData(true)));
  }

  fetch({ businessId }: Owner) {
    // Params are asserted here, so a route without them throws on the destructuring. Whoever
    // navigates to this screen must pass both ids.
    const { eventId, reservationId } = this.props.route.params!;
    return ConnectionManager.getInstance(EventsApi).retrieveBusinessEventReservation(
      businessId,
      eventId,
      reservationId,
    );
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: eventServerErrorTitle(failure) });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleCollectPayment = () => {
    const { data } = this.state;
    const businessId = session().getOwner()?.businessId;
    // A press before the reservation has loaded, or without a current business, does nothing and
    // shows nothing.
    if (!data?.id || !businessId) return;
    // The first function produces the order and the second takes it to the payment screen. With
    // orderId 41 it is readOrder(41) at once; with null or undefined, openOrder runs first and the
    // orderId of its answer is read instead. The order travels in serialized form, as a route
    // parameter.
    this.act(
      'EventReservationDetailView/handleCollectPayment',
      async () => readOrder(data.orderId ?? (await this.openOrder(businessId, data)).orderId),
      order =>
        navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, { orderSerialized: order.getSerialized() }),
    );
  };

  /**
   * Has the server open an order for the reservation and gives back the reservation as it stands
   * afterwards, which is where the caller finds the new orderId.
   */
  private async openOrder(businessId: number, { id }: TandrelEventReservation) {
    const { eventId } = this.props.route.params!;
    const api = ConnectionManager.getInstance(EventsApi);
    const opened = await api.openBusinessEventReservationOrder(businessId, eventId, id);
    // Kept before the others are told and before the payment screen opens. If the payment is
    // broken off there, the next press finds the orderId in the data and goes on with that order
    // instead of opening a second one.
    await this.keep({ data: opened });
    // The payload is empty, so listeners learn that some event has changed but not which one.
    EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, {});
    return opened;
  }

  /**
   * Builds what the sheet needs, the same way for present and renew. The callback goes along each
   * time, so a renewed ticket can still make this screen reload.
   */
  private shownOf(reservation: TandrelEventReservation, item: TandrelEventReservationItem) {
    return { reservation, item, onChanged: () => this.loadData(true) };
  }

  openTicket = (item: TandrelEventReservationItem) => {
    const { data } = this.state;
    // Remembered before the sheet opens, so that a reload which ends while it is open can find the
    // ticket again by its id.
    this.openItemId = item.id;
    if (data) this.tickets.current?.present(this.shownOf(data, item));
  };

  /** The ticket that is being looked at may have been paid or used meanwhile. */
  override componentDidUpdate(_: unknown, before: { data: TandrelEventReservation | null }) {
    const { data } = this.state;
    // Compares the objects themselves: only a newly loaded or newly kept reservation counts. Other
    // state changes leave the same object in place and must not renew the sheet.
    if (!data || data === before.data) return;
    // Looked up by id, as a reload brings new item objects. If the ticket is no longer among them,
    // the sheet keeps what it showed last.
    const item = data.items?.find(({ id }) => id === this.openItemId);
    if (item) this.tickets.current?.renew(this.shownOf(data, item));
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderNotice() {
    const { alreadyConfirmed } = this.props.route.params ?? {};
    // Tests for undefined and not for a falsy value, because false has a notice too. Undefined
    // means that nobody came from the door: no notice. False means that the ticket was let in just
    // now: positive colours. True means that it had been used before: destructive colours.
    if (alreadyConfirmed === undefined) return null;
    const [icon, title, text] = alreadyConfirmed
      ? ['alert-octagon', texts.events_ticket_already_checked_in, texts.events_ticket_already_checked_in_text]
      : ['check-circle', texts.events_ticket_checked_in, texts.events_ticket_checked_in_text];
    const ground = alreadyConfirmed ? this.theme.background_destructive : this.theme.background_positive;
    return (
      <View style={[this.styles.notice, ground]} role="alert">
        <Icon name={icon} size={48} color={this.colors.textOnDark} />
        <View style={this.theme.flex_1}>
          <Text style={this.styles.notice_title}>{title}</Text>
          <Text style={this.styles.notice_text}>{text}</Text>
        </View>
      </View>
    );
  }

  /**
   * Without a customer, or with an empty name, the general word for a reservation stands in as the
   * heading.
   */
  renderHero(reservation: TandrelEventReservation) {
    const { customer, createdAt, total, status } = reservation;
    const { text, color } = getEventReservationStatusAttributes(status);
    return (
      <Section>
        <View style={this.styles.hero}>
          <View style={this.theme.flex_1}>
            <Text style={this.styles.name} numberOfLines={2}>
              {customer?.getFullName() || texts.events_reservation}
            </Text>
            <Text style={this.styles.text}>{formatOrderDateWithHour(inShop(createdAt))}</Text>
            <StatusBadge text={text} color={color} style={this.styles.badge} />
          </View>
          <View style={this.styles.end}>
            <Text style={this.styles.amount}>{formatAmount(currencyOf(reservation), total)}</Text>
            <Text style={this.styles.text}>{texts.word_total}</Text>
          </View>
        </View>
      </Section>
    );
  }

  /**
   * Without an event there is no section at all. Start and end are judged separately, so an event
   * with only a start shows one row.
   */
  renderEvent({ event, eventSession }: TandrelEventReservation) {
    if (!event) return null;
    const { start, end } = timesOf(event, eventSession);
    return (
      <Section>
        <LineRow icon="calendar-star" title={eventName(event)} />
        {start && <FactRow label={texts.events_start} value={formatOrderDateWithHour(start)} />}
        {end && <FactRow label={texts.events_end} value={formatOrderDateWithHour(end)} />}
      </Section>
    );
  }

  renderFacts({ id, orderId, customer }: TandrelEventReservation) {
    // The assertion on orderId holds because the row that uses this handler is drawn only if there
    // is an orderId.
    const show = () => navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId: orderId! });
    return (
      <Section title={texts.word_details}>
        <FactRow label={texts.events_reservation} value={`#${id}`} />
        {!!customer?.email && <FactRow label={texts.events_guest} value={customer.email} />}
        {!!orderId && (
          <LineRow
            icon="format-list-numbered"
            title={`${texts.word_order} #${orderId}`}
            onPress={show}
            testID="event-reservation-detail-order"
          />
        )}
      </Section>
    );
  }

  renderTickets(reservation: TandrelEventReservation) {
    const items = reservation.items ?? [];
    // No section for an empty list, or its title would stand over nothing.
    if (!items.length) return null;
    return (
      <Section title={texts.events_tickets}>
        {items.map(item => {
          const { color, icon } = getEventReservationStatusAttributes(item.status);
          // The same status values mean different things at the two levels. On a ticket CONFIRMED
          // says that its guest is in; on the reservation PENDING is what brings up the payment
          // button, and the ticket sheet offers its actions only once the reservation is
          // CONFIRMED.
          const isIn = item.status === Status.CONFIRMED;
          const text = isIn ? texts.events_ticket_used : texts.events_ticket_unused;
          return (
            <LineRow
              key={item.id}
              icon="ticket-outline"
              title={item.ticket?.name || texts.events_tickets}
              text={item.status === Status.CANCELLED ? texts.events_door_canceled : text}
              amount={formatAmount(currencyOf(reservation), item.price)}
              badge={{ color, icon, text }}
              onPress={() => this.openTicket(item)}
              testID={`event-reservation-detail-ticket-${item.id}`}
            />
          );
        })}
      </Section>
    );
  }

  /**
   * The notice, the event and the tickets may each give null as their body. Their entries stay in
   * the list even then, so the order of the sections does not depend on the data.
   */
  sections(reservation: TandrelEventReservation) {
    const { subtotal, discount, tax, total } = reservation;
    return [
      { across: true, body: this.renderNotice() },
      { side: true, body: this.renderHero(reservation) },
      { side: true, body: this.renderEvent(reservation) },
      { body: this.renderTickets(reservation) },
      { side: true, body: this.renderFacts(reservation) },
      {
        body: (
          <Section>
            <OrderTotalsComponent currency={currencyOf(reservation)} {...{ subtotal, discount, tax, total }} />
          </Section>
        ),
      },
    ];
  }

  /**
   * The base class draws the sections. They are wrapped to take the remaining height, which keeps
   * the payment bar below them. The sheet has to be rendered here in every status, because
   * openTicket finds it through the ref and does nothing while that is empty.
   */
  override renderData(data: TandrelEventReservation) {
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(data)}</View>
        {data.status === Status.PENDING && (
          <ActionBar
            main={{
              title: texts.events_reservation_pay,
              onPress: this.handleCollectPayment,
              buttonStyle: this.theme.background_positive,
              testID: 'event-reservation-detail-pay',
            }}
          />
        )}
        <EventReservationTicketSelectorComponent ref={this.tickets} />
      </>
    );
  }
}

export default withAppearance(EventReservationDetailView, styles);
