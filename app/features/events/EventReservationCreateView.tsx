/*
 * Sells tickets for one event to one customer, letting the seller pick the event first where the
 * route names none. The event in state decides whether the choices or the sale is drawn. The
 * chosen quantities are kept in a field and copied into state: the price preview and the request
 * read the field, the screen reads the state. A successful sale is announced and the screen gives
 * way to the reservation; after a failed request the event is loaded again and the seller's
 * choices stay.
 */
import { ActivityIndicator, ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { EventsApi } from '@/api/events';
import CustomerPickerCardComponent from '@/features/customers/CustomerPickerCardComponent';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { eventServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { events as eventTexts } from '@/foundation/texts/events';
import { textsOf } from '@/foundation/texts/Localization';
import { newUuid } from '@/foundation/uuid';
import type { Customer } from '@/models/customers/Customer';
import type { TandrelEvent, TandrelEventTicket } from '@/models/events/TandrelEvent';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import StepButton from '@/ui/controls/StepButton';
import { Touchable } from '@/ui/controls/Touchable';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import EventCover from './EventCover';
import { eventName, eventPlace, eventWhen } from './eventWords';
import { type PreviewState, TicketPreview } from './TicketPreview';
import { canSell, ticketLimit } from './ticketLimit';

const texts = textsOf(eventTexts);

/**
 * Takes in the fields of PreviewState, so what the price preview reports can go straight to
 * setState.
 */
interface State extends PreviewState {
  /**
   * Null until an event is loaded by its id or picked from the choices.
   */
  event: TandrelEvent | null;
  /** What can be chosen from, where the screen was opened without an event. */
  events: TandrelEvent[] | null;
  /**
   * Null while no session is picked, and also for an event that has no sessions.
   */
  sessionId: number | null;
  /** By kind of ticket. */
  quantities: Record<number, number>;
  /**
   * Needed before the sale can be sent; problem asks for it first.
   */
  customer: Customer | null;
}

const styles = (colors: Palette) => ({
  choice: {
    marginHorizontal: 24,
    marginTop: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
    overflow: 'hidden',
  },
  cover: { height: 180 },
  about: { gap: 2, padding: 16 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.secondaryText },
  ticket: { minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 2 },
  quantity: { minWidth: 28, fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText, textAlign: 'center' },
  total: { flexDirection: 'row', alignItems: 'center', minHeight: 64, paddingHorizontal: 24 },
  total_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
});

/** Sells tickets at the till: which event, which session, how many of which, and for whom. */
class EventReservationCreateView extends ScreenComponent<ScreenProps<{ eventId?: number }>, State> {
  override state: State = {
    event: null,
    events: null,
    sessionId: null,
    quantities: {},
    customer: null,
    totals: null,
    pricing: false,
    unpriced: false,
  };
  /** Pressed again after a lost answer, it is the same reservation. */
  private readonly actName = `tickets ${newUuid()}`;
  /**
   * The count that the next press builds on. setState may take effect later, so two quick presses
   * starting from 1 could both read 1 there and end at 2; through this field they end at 3. The
   * copy in state is there for drawing.
   */
  private quantities: Record<number, number> = {};
  private preview = new TicketPreview(
    async () => {
      // Read when the price is asked for and not when the preview is built, so that a renewal
      // prices what is chosen at that moment.
      const { event } = this.state;
      const items = this.chosen;
      // Null tells the preview that there is nothing to price, and the server is not asked.
      if (!event || !items.length) return null;
      return this.api.previewBusinessEventReservationTotals(this.businessId, event.id, items);
    },
    state => this.setState(state),
  );

  private get api() {
    return ConnectionManager.getInstance(EventsApi);
  }
  private get businessId() {
    return session().getOwner()?.businessId;
  }
  /**
   * The choice in the form that both the preview and the sale send. Object keys are text, so the
   * ids are turned back into numbers, and kinds stepped down to zero are dropped: { 7: 2, 9: 0 }
   * gives one item, ticket 7 with quantity 2.
   */
  private get chosen() {
    return Object.entries(this.quantities).flatMap(([ticketId, quantity]) =>
      quantity > 0 ? [{ ticketId: Number(ticketId), quantity }] : [],
    );
  }

  override componentDidMount() {
    // Each request below needs the business, so without one the screen closes before it loads.
    if (!this.businessId) this.props.navigation.goBack();
    else this.loadData();
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: eventServerErrorTitle(failure) });
  }

  loadData = () => {
    // An event already chosen comes before the one in the route, so loading again concerns the
    // event on screen and does not fall back to the choices.
    const eventId = this.state.event?.id ?? this.props.route.params?.eventId;
    const tag = 'EventReservationCreateView/load';
    if (eventId)
      return this.load(tag, () => this.api.retrieveBusinessEvent(this.businessId, eventId), this.selectEvent);
    // Without an event to load, the seller is offered the events that canSell accepts.
    return this.load(
      tag,
      () => this.api.retrieveBusinessEvents(this.businessId),
      found => this.setState({ events: found.filter(canSell) }),
    );
  };

  // What people do -------------------------------------------------------------------------------------------------------

  /** Where there is only one session, there is nothing to choose. */
  selectEvent = (event: TandrelEvent) => {
    const sessions = event.sessions ?? [];
    // An event may arrive here a second time, after a failed sale, and a session chosen before
    // must survive that.
    const isKnown = sessions.some(({ id }) => id === this.state.sessionId);
    // With sessions 4 and 5 and 5 chosen, 5 stays. If 5 is gone and 4 alone is left, 4 is taken;
    // if several are left and none is the chosen one, the result is null and the seller has to
    // pick again.
    const sessionId = isKnown ? this.state.sessionId : sessions.length === 1 ? sessions[0].id : null;
    // Quantities are not touched, so after a reload the seller sees the former choice beside the
    // new numbers left.
    this.setState({ event, sessionId });
  };

  /**
   * Handles one press on plus or minus: the field first, then the state for the screen, then a new
   * price.
   */
  changeQuantity = ({ id }: TandrelEventTicket, step: 1 | -1) => {
    const { event } = this.state;
    if (!id || !event) return;
    const before = this.quantities[id] ?? 0;
    // Pressing minus at 0 stays at 0.
    const quantity = Math.max(0, before + step);
    // The limit holds for steps up alone. If 4 are chosen and a reload leaves a limit of 2, the
    // seller can still step down through 3; checking both ways would block that.
    if (step > 0 && quantity > ticketLimit(event, id, this.quantities)) return;
    // A new object instead of a change in place, because the former one is still held by the
    // state.
    this.quantities = { ...this.quantities, [id]: quantity };
    this.setState({ quantities: this.quantities });
    // Comes after the field is written, since the preview reads chosen; the other way round it
    // could price the former quantities.
    void this.preview.renew();
  };

  /**
   * Names one thing at a time, in the order customer, session, tickets, and gives null when the
   * sale can be sent.
   */
  private get problem() {
    const { event, sessionId, customer } = this.state;
    if (!customer) return texts.events_reservation_customer_required;
    // An event without sessions passes here, and the sale then goes out with a null session.
    if (event?.sessions?.length && !sessionId) return texts.events_reservation_session_required;
    return this.chosen.length ? null : texts.events_reservation_tickets_required;
  }

  /**
   * The button stays pressable while something is missing; the press then explains what, and
   * nothing is sent.
   */
  handleOnPressCreate = () => {
    const { problem } = this;
    if (problem) this.dialogComponent.current?.present({ title: problem });
    else this.act('EventReservationCreateView/create', this.create, this.leave);
  };

  private create = async () => {
    const { event, sessionId, customer } = this.state;
    // The reservation refers to the customer by id, so one that the server does not know yet has
    // to be sent there first. The customer cannot be null here, because problem was checked
    // before.
    const { id: customerId } = await CustomerManager.getInstance().trySyncUnsyncedCustomer(customer!);
    // Still no id means that the customer could not be sent, so the sale stops before a
    // reservation is asked for.
    if (!customerId) throw new Error(texts.connection_none);
    const currency = session().getCurrency();
    // Put together after the customer is synced, from the quantities as they are at that moment.
    const wanted = { customerId, eventSessionId: sessionId, currency, items: this.chosen };
    try {
      const { answer } = await once(this.api, this.actName, null, client =>
        client.createBusinessEventReservation(this.businessId, event!.id, wanted),
      );
      return answer;
    } catch (failure) {
      // Somebody else may have taken the seats: what is left shows beside what was chosen.
      this.api.retrieveBusinessEvent(this.businessId, event!.id).then(this.selectEvent, () => {});
      // The first failure is passed on, so the seller learns why the sale failed. The reload above
      // is not waited for and its own failure is dropped, so it can neither delay nor replace that
      // message.
      throw failure;
    }
  };

  private leave = ({ id }: { id: number | null }) => {
    // Sent before the screen goes away, so that lists of events can renew their numbers.
    EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, {});
    const params = { eventId: this.state.event!.id!, reservationId: id! };
    // Replaces this screen instead of opening one on top, so going back does not return to a sale
    // that is already done.
    void replace(this.props.navigation, Screens.EVENT_RESERVATION_DETAIL, params);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderChoice = (event: TandrelEvent) => {
    // Empty parts are filtered out, so an event without a place or a description gets fewer lines
    // and no blank ones.
    const lines = [eventWhen(event), eventPlace(event), event.description?.trim()].filter(Boolean);
    return (
      <Touchable
        key={event.id}
        style={this.styles.choice}
        onPress={() => this.selectEvent(event)}
        accessibilityLabel={eventName(event)}
        testID={`event-reservation-create-event-${event.id}`}
      >
        <EventCover event={event} style={this.styles.cover} />
        <View style={this.styles.about}>
          <Text style={this.styles.name} numberOfLines={2}>
            {eventName(event)}
          </Text>
          {lines.map(line => (
            <Text key={line} style={this.styles.text} numberOfLines={2}>
              {line}
            </Text>
          ))}
        </View>
      </Touchable>
    );
  };

  renderSessions({ sessions }: TandrelEvent) {
    // Without sessions the whole section is left out, in line with problem, which then asks for
    // none.
    if (!sessions?.length) return null;
    return (
      <Section title={texts.events_sessions}>
        {sessions.map(one => (
          <ChoiceRowComponent
            key={one.id}
            title={formatOrderDateWithHour(inShop(one.startDatetime)) || texts.events_sessions}
            selected={one.id === this.state.sessionId}
            radio
            onPress={() => this.setState({ sessionId: one.id })}
            testID={`event-reservation-create-session-${one.id}`}
          />
        ))}
      </Section>
    );
  }

  renderTicket(ticket: TandrelEventTicket) {
    const id = ticket.id!;
    const name = ticket.name || texts.events_tickets;
    const left = ticket.getRemaining();
    const price = formatAmount(session().getCurrency(), ticket.price);
    // Zero left reads as sold out, 3 left shows the number, and null shows no note at all. The
    // test against null matters, as a plain truth test would treat zero and null alike.
    const note = left === 0 ? texts.events_sold_out : left !== null && `${texts.word_remaining} ${left}`;
    const testID = `event-reservation-create-ticket-${id}`;
    return (
      <View key={id} style={this.styles.ticket}>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {[price, note].filter(Boolean).join(' · ')}
          </Text>
        </View>
        <StepButton
          step={-1}
          label={`${texts.word_less}: ${name}`}
          onPress={() => this.changeQuantity(ticket, -1)}
          testID={`${testID}-less`}
        />
        <Text style={this.styles.quantity} testID={`${testID}-quantity`}>
          {this.state.quantities[id] ?? 0}
        </Text>
        <StepButton
          step={1}
          label={`${texts.word_more}: ${name}`}
          onPress={() => this.changeQuantity(ticket, 1)}
          testID={`${testID}-more`}
        />
      </View>
    );
  }

  renderTotal() {
    // Pricing is looked at first, then unpriced, then the total, so a former amount is not shown
    // while a new one is on its way. If pricing failed, a retry takes the place of the amount.
    // Without totals the amount is 0, as at the start when nothing is chosen.
    const { totals, pricing, unpriced } = this.state;
    return (
      <Section>
        <View style={this.styles.total}>
          <Text style={this.styles.total_text}>{unpriced ? texts.events_totals_missing : texts.word_total}</Text>
          {pricing ? (
            <ActivityIndicator color={this.colors.primaryAccent} />
          ) : unpriced ? (
            <LinkButtonComponent
              title={texts.word_retry}
              onPress={this.preview.renew}
              testID="event-reservation-create-retry"
            />
          ) : (
            <Text style={this.styles.amount} testID="event-reservation-create-total">
              {formatAmount(session().getCurrency(), totals?.total ?? 0)}
            </Text>
          )}
        </View>
      </Section>
    );
  }

  /**
   * The sale button stands below the scrolling part and stays in view however many kinds of ticket
   * there are. Sessions come first and draw nothing where the event has none.
   */
  renderEvent(event: TandrelEvent) {
    const { navigation } = this.props;
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          {this.renderSessions(event)}
          <Section title={texts.events_tickets}>
            {(event.tickets ?? []).map(ticket => this.renderTicket(ticket))}
          </Section>
          <CustomerPickerCardComponent
            navigation={navigation}
            customer={this.state.customer}
            onCustomer={customer => this.setState({ customer })}
            testIDPrefix="event-reservation-create-customer"
          />
          {this.renderTotal()}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.events_reservation_create,
            onPress: this.handleOnPressCreate,
            testID: 'event-reservation-create-save',
          }}
        />
      </>
    );
  }

  renderChoices(events: TandrelEvent[]) {
    // The list was filtered by canSell when it was loaded, so empty can also mean that there are
    // events but none on sale.
    if (!events.length)
      return (
        <InfoCardComponent
          icon="ticket-outline"
          title={texts.events_nothing_on_sale}
          testID="event-reservation-create-none"
        />
      );
    return (
      <ScrollView contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
        {events.map(this.renderChoice)}
      </ScrollView>
    );
  }

  override render() {
    // While both are null the first load is still running or has failed, and the frame is drawn
    // without a body. Once an event is set it wins over the choices, which stay in state.
    const { event, events } = this.state;
    return this.frame(
      {
        title: event ? eventName(event) : texts.events_choose,
        back: true,
        testIDPrefix: 'event-reservation-create',
        backTestID: 'event-reservation-create-back',
      },
      event ? this.renderEvent(event) : events && this.renderChoices(events),
    );
  }
}

export default withAppearance(EventReservationCreateView, styles);
