/*
 * Checks event tickets in at the entrance and shows the outcome as one large verdict. A code
 * arrives through the CODE_VERIFIER_CHANGED event, goes into a check-in request, and comes back as
 * a Verdict that replaces the former one in state; the notice, the facts and the buttons are drawn
 * from that value. A failed request becomes a verdict as well instead of an error dialog, so the
 * person at the door can see what to do next. From a verdict the camera, a retry of the same code
 * or the details of the reservation can be opened.
 */
import { Dimensions, ScrollView, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { EventsApi } from '@/api/events';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatDateHour, formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { byReference, ServerError } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { events } from '@/foundation/texts/events';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { device } from '@/platform/device';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import FactRow from '@/ui/lists/FactRow';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import { eventName, progressOf, timesOf } from './eventWords';

const texts = textsOf(events);

/** What the door says to a ticket. */
interface Verdict {
  /**
   * 'good' lets the guest in. 'bad' is a listed refusal or a ticket that was used before. 'unsure'
   * means the request failed for another reason, so nothing is known about the ticket. The kind
   * picks the ground, the icon, the ink and the buttons.
   */
  kind: 'good' | 'bad' | 'unsure';
  title: string;
  text: string;
  /**
   * Kept as it was scanned, so that a retry can send it again without the camera.
   */
  code: string;
  /**
   * Null where a failure brought no reservation along; the facts and the details button are then
   * left out.
   */
  reservation: TandrelEventReservation | null;
  /** Of a ticket that may come in: whether it had been used before. */
  alreadyConfirmed?: boolean;
}

/**
 * Height of a band of stripes, and also the width of one stripe and of the gap after it. Using one
 * number for all three gives a slant of 45 degrees.
 */
const STRIPE = 20;

/**
 * The title and the text take textOnDark for the two coloured grounds; ink overrides that on the
 * 'unsure' ground, which has the primaryContent colour.
 */
const styles = (colors: Palette) => ({
  content: { flexGrow: 1 },
  // Its lower line is that of the bar below.
  facts: { marginBottom: -1 },
  notice: { flexGrow: 1, minHeight: 260, alignItems: 'center', justifyContent: 'center', padding: 24 },
  unsure: { backgroundColor: colors.primaryContent },
  title: {
    fontFamily: FontFamily.special_bold,
    fontSize: 44,
    lineHeight: 54,
    color: colors.textOnDark,
    textAlign: 'center',
  },
  text: { marginTop: 4, fontFamily: FontFamily.medium, fontSize: 18, color: colors.textOnDark, textAlign: 'center' },
  ink: { color: colors.primaryText },
  stripes: { position: 'absolute', right: 0, left: 0, height: STRIPE, overflow: 'hidden' },
});

/**
 * Refusals that the door can explain, by their reference. They are functions, so the texts are
 * read when a refusal is shown and not when the module loads. A reference that is not listed here
 * ends as 'unsure'.
 */
const REFUSALS: Record<string, () => [title: string, text: string]> = {
  'event_ticket/pending': () => [texts.events_door_unpaid, texts.events_door_unpaid_text],
  'event_ticket/cancelled': () => [texts.events_door_canceled, texts.events_door_canceled_text],
  'event_ticket/expired': () => [texts.events_door_expired, texts.events_door_expired_text],
  'event_ticket/unknown': () => [texts.events_door_unknown, texts.events_door_unknown_text],
};

/** Reads tickets at the door, one after the other. Colour, outline and stripes say the same, for every eye. */
class EventDoorView extends ScreenComponent<ScreenProps, { verdict: Verdict | null }> {
  override state = { verdict: null as Verdict | null };

  override componentDidMount() {
    // Without a business there is nothing to check tickets against, so the screen leaves before it
    // listens or opens the camera.
    if (!session().getOwner()?.businessId) return this.props.navigation.goBack();
    // Listening starts before the camera is opened, so a code cannot arrive while there is no
    // handler for it.
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.handleOnCode);
    this.scan();
  }

  scan = () => navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.EVENT_TICKET_VERIFIER });

  /**
   * The event also carries codes read in other modes; those, and empty codes, are ignored here.
   */
  handleOnCode = ({ mode, code }: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    if (mode === CodeVerifierMode.EVENT_TICKET_VERIFIER && code) this.checkIn(code);
  };

  /**
   * Used both for a fresh scan and for a retry. As judge turns failed requests into verdicts, the
   * callback below receives refusals and lost connections too, not just admissions.
   */
  checkIn = (code: string) =>
    this.act(
      'EventDoorView/checkIn',
      () => this.judge(code),
      verdict => {
        this.setState({ verdict });
        // A refusal may also bring a reservation, and then the event is dispatched as well.
        // Without a reservation there is nothing that other screens could show differently.
        if (verdict.reservation) EventManager.getInstance().dispatchEvent(EventType.EVENT_CHANGED, {});
      },
    );

  /** Asked again after a lost answer, the door still says "Welcome in" to whom it has let in itself. */
  private async judge(code: string): Promise<Verdict> {
    const businessId = session().getOwner()?.businessId;
    const { uniqueId } = device.profile();
    try {
      // The name holds the code: a retry of one ticket is asked under the same name, while the
      // next ticket gets its own.
      const { answer } = await once(ConnectionManager.getInstance(EventsApi), `ticket ${code}`, null, client =>
        client.checkInBusinessEventTicket(businessId, code, uniqueId),
      );
      return this.admit(code, answer);
    } catch (failure) {
      // Logged here because the failure goes no further: the method returns a verdict instead of
      // throwing.
      error('EventDoorView/checkIn', failure);
      // Stays undefined for a lost connection and for a server error that is not in REFUSALS. That
      // difference decides below between 'bad' and 'unsure'.
      const known = byReference(failure, REFUSALS)?.();
      // Just a ServerError is looked at for details. With them a refused ticket, such as a
      // cancelled one, can still show its event and guest.
      const found = failure instanceof ServerError && failure.details?.reservation;
      const reservation = found ? new TandrelEventReservation().deserialize(found) : null;
      const [title, text] = known ?? [texts.events_door_offline, texts.events_door_offline_text];
      // A failure that nobody can name must not look like a refusal: the guest may hold a good
      // ticket, so the door offers to ask again.
      return { kind: known ? 'bad' : 'unsure', title, text, code, reservation };
    }
  }

  /**
   * Builds the verdict for a check-in that the server answered without an error. A ticket used
   * before comes through here as well and is still shown as 'bad'.
   */
  private admit(
    code: string,
    { reservation, alreadyConfirmed }: { reservation: TandrelEventReservation; alreadyConfirmed: boolean },
  ): Verdict {
    // The scanned code is lowercased for the comparison, so 'AB12' finds the item with the code
    // 'ab12'. A reservation can hold several items, and the name and time shown must be those of
    // the scanned one.
    const item = reservation.items?.find(one => one.code === code.toLowerCase());
    const time = formatDateHour(inShop(item?.checkedInAt));
    const title = alreadyConfirmed ? texts.events_ticket_already_checked_in : texts.events_ticket_checked_in;
    // A used ticket tells when it was used; a fresh one tells its kind. The || also skips an empty
    // name, not just a missing one, so the line under the title is filled by the general text.
    const text = alreadyConfirmed
      ? fillText(texts.events_ticket_used_at, { time })
      : item?.ticket?.name || texts.events_ticket_checked_in_text;
    return { kind: alreadyConfirmed ? 'bad' : 'good', title, text, code, reservation, alreadyConfirmed };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderStripes(edge: 'top' | 'bottom') {
    // Draws 40 slanted stripes, one every 40 units. The first starts at x = -20 and so covers the
    // top left corner; the last starts at 39 * 40 - 20 = 1540 and ends at 1580, within the
    // drawing's width of 80 * 20 = 1600.
    const stripes = Array.from({ length: 40 }, (_, at) => {
      const x = at * 2 * STRIPE - STRIPE;
      return `M${x} ${STRIPE} l${STRIPE} ${-STRIPE} h${STRIPE} l${-STRIPE} ${STRIPE} z`;
    });
    // The drawing has a fixed width and the band clips what reaches past the notice, so no
    // measuring is needed. It is hidden from screen readers because the title and text already say
    // the same.
    return (
      <View style={[this.styles.stripes, { [edge]: 12 }]} aria-hidden>
        <Svg width={80 * STRIPE} height={STRIPE}>
          <Path d={stripes.join(' ')} fill={this.colors.textOnDark} />
        </Svg>
      </View>
    );
  }

  renderNotice({ kind, title, text }: Verdict) {
    const { background_positive, background_destructive } = this.theme;
    // Both lookups are keyed by kind, so a new kind needs an entry in each of them as well as in
    // Verdict.
    const ground = { good: background_positive, bad: background_destructive, unsure: this.styles.unsure }[kind];
    const icon = { good: 'check-circle', bad: 'alert-octagon', unsure: 'help-circle-outline' }[kind];
    // False for the coloured grounds; React Native skips false entries in a style list.
    const ink = kind === 'unsure' && this.styles.ink;
    // The role marks the notice as an alert for screen readers. The icon is halved from 240 to 120
    // where the window is 700 high or less, which leaves room for the texts and facts.
    return (
      <View style={[this.styles.notice, ground]} role="alert" testID={`event-door-${kind}`}>
        {kind === 'bad' && (
          <>
            {this.renderStripes('top')}
            {this.renderStripes('bottom')}
          </>
        )}
        <Icon
          name={icon}
          size={Dimensions.get('window').height > 700 ? 240 : 120}
          color={kind === 'unsure' ? this.colors.primaryText : this.colors.textOnDark}
        />
        <Text style={[this.styles.title, ink]}>{title}</Text>
        <Text style={[this.styles.text, ink]}>{text}</Text>
      </View>
    );
  }

  /**
   * A start that formats to nothing and a missing customer are shown as a dash, so the rows keep
   * their places from one ticket to the next.
   */
  renderFacts(reservation: TandrelEventReservation) {
    const { event, eventSession, customer } = reservation;
    const { start } = timesOf(event, eventSession);
    return (
      <View style={this.styles.facts}>
        <Section>
          <FactRow icon="calendar-star" label={texts.events_event} value={eventName(event)} />
          <FactRow icon="clock-outline" label={texts.events_start} value={formatOrderDateWithHour(start) || '—'} />
          <FactRow icon="account-outline" label={texts.events_guest} value={customer?.getFullName() ?? '—'} />
          <FactRow icon="ticket-outline" label={texts.events_tickets} value={progressOf(reservation)} />
        </Section>
      </View>
    );
  }

  /** The camera is one press away; after a lost connection the same ticket comes first. */
  renderActions({ kind, code, reservation, alreadyConfirmed }: Verdict) {
    const next = { title: texts.events_door_next, onPress: this.scan, testID: 'event-door-next' };
    // Sends the code of the verdict on screen straight to checkIn, without another scan.
    const again = { title: texts.events_door_again, onPress: () => this.checkIn(code), testID: 'event-door-again' };
    // With an unsure verdict the retry takes the main place and the camera becomes the second
    // button, under a shorter title.
    if (kind === 'unsure') return <ActionBar main={again} other={{ ...next, title: texts.word_scan }} />;
    // Null without a reservation, and then the bar below gets a single button.
    const show = reservation && {
      title: texts.word_details,
      // alreadyConfirmed goes along to the details; it is undefined for a refused ticket, as admit
      // alone sets it.
      onPress: () => {
        const { eventId, id } = reservation;
        void navigate(this.props.navigation, Screens.EVENT_RESERVATION_DETAIL, {
          eventId: eventId!,
          reservationId: id!,
          alreadyConfirmed,
        });
      },
      testID: 'event-door-reservation',
    };
    return <ActionBar main={next} other={show ?? undefined} />;
  }

  /**
   * The buttons stand outside the scrolling part, so the next scan stays within reach on a small
   * window however long the facts are.
   */
  renderVerdict(verdict: Verdict) {
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.content}>
          {this.renderNotice(verdict)}
          {verdict.reservation && this.renderFacts(verdict.reservation)}
        </ScrollView>
        {this.renderActions(verdict)}
      </>
    );
  }

  /**
   * Until the first verdict, for instance after coming back from the camera without a code, a card
   * offers the scan again.
   */
  override render() {
    const { verdict } = this.state;
    return this.frame(
      { title: texts.events_door, back: true, testIDPrefix: 'event-door', backTestID: 'event-door-back' },
      verdict ? (
        this.renderVerdict(verdict)
      ) : (
        <InfoCardComponent
          icon="qrcode-scan"
          title={texts.events_door_scan}
          subtitle={texts.events_door_ready}
          buttonTitle={texts.word_scan}
          onPress={this.scan}
          buttonTestID="event-door-scan"
        />
      ),
    );
  }
}

export default withAppearance(EventDoorView, styles);
