/*
 * Shows a single reservation and carries out the next step its status allows. The data is fetched
 * by the id from the route and kept in the base's state, from which the sections are built. A
 * pressed button leads to runAction, straight away or after a question or a reason, and the
 * server's answer replaces the data and is announced to the rest of the app. Announcements and
 * colleagues' changes in turn make the page read the reservation again.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { untilAnswered } from '@/api/core/untilAnswered';
import { ReservationsApi } from '@/api/reservations';
import { followColleagues } from '@/features/orders/followColleagues';
import {
  getReservationStatusAttributes,
  reservationSourceLabel,
  reservationStatusLabel,
} from '@/foundation/captions/reservationAttributes';
import { EventAction, EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatDateHour, formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatPhoneNumer } from '@/foundation/format/phones';
import { inShop } from '@/foundation/format/shopDays';
import { reservationServerErrorTitle } from '@/foundation/logs/bookingTitles';
import { isOvertaken } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { reservations } from '@/foundation/texts/reservations';
import { type Reservation, ReservationStatus as Status } from '@/models/reservations/Reservation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';

const texts = textsOf(reservations);

type Act = 'confirm' | 'check-in' | 'complete' | 'no-show' | 'cancel';

/**
 * The steps offered for each status, in the order their buttons appear. A status that is not
 * listed here has no steps, and renderActions then leaves out the whole section. A new status or
 * step has to be entered here before it can be seen.
 */
const ACTS: Partial<Record<string, Act[]>> = {
  [Status.PENDING]: ['confirm', 'cancel'],
  [Status.CONFIRMED]: ['check-in', 'no-show', 'cancel'],
  [Status.CHECKED_IN]: ['complete'],
};

/**
 * The most characters the reason field accepts.
 */
const REASON_LENGTH = 256;

const styles = (colors: Palette) => ({
  summary: { gap: 4, paddingHorizontal: 24, paddingVertical: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.primaryText },
  quiet: { color: colors.secondaryText },
  note: { paddingHorizontal: 24, paddingVertical: 12 },
});

interface Extra {
  /**
   * Whether the reason field and its confirming button are unfolded below the steps.
   */
  showCancel: boolean;
  /**
   * Folding the field away keeps what was typed; only a step that succeeded empties it.
   */
  cancellationReason: string;
}

/** One reservation, and the next step with it. */
class ReservationDetailView extends Overview<Reservation, ScreenProps<{ reservationId: number }>, Extra> {
  private get reservationId() {
    // The route may carry the id as text, so it is made a number before it is compared. A missing
    // id becomes NaN, which equals no id at all.
    return Number(this.props.route.params?.reservationId);
  }

  about() {
    // Until the reservation has been read, the title is the general one; afterwards it is the
    // guest's label.
    return {
      name: 'ReservationDetailView',
      title: this.state.data?.guestLabel() ?? texts.reservations_title,
      testID: 'reservation-detail',
      event: 'RESERVATION_CHANGED',
    } as const;
  }
  protected override extra(): Extra {
    return { showCancel: false, cancellationReason: '' };
  }
  protected override equalColumns() {
    return true;
  }

  override componentDidMount() {
    super.componentDidMount();
    // What colleagues do leads to the same reload as an event does. The result of followColleagues
    // is kept in releases with the base's other subscriptions.
    this.releases.add(followColleagues(() => this.loadData(true)));
  }

  fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(ReservationsApi).retrieveReservation(businessId, this.reservationId);
  }

  /** A changed space may be hers; it never closes the page. */
  protected override changed({ reservationId, action }: EventPayload<'RESERVATION_CHANGED'>) {
    // News of another reservation is ignored: on the page of 12, an event for 15 ends here. An
    // event without a reservationId goes on, since it may concern the space this guest sits in.
    if (reservationId && Number(reservationId) !== this.reservationId) return;
    // Only the deletion of this very reservation leads away, and only while the page is in focus.
    // When the edit form lies on top, that form moves to the list by itself after a delete, and a
    // goBack from here would come on top of that.
    if (!reservationId || action !== EventAction.DELETE) this.loadData(true);
    else if (this.props.navigation.isFocused()) this.props.navigation.goBack();
  }

  protected override presentFailure(failure: unknown) {
    // The failure is told first. If the reservation was overtaken by another change, it is read
    // again, so that the buttons fit its present status and not the one the person acted on.
    this.dialogComponent.current?.present({ title: reservationServerErrorTitle(failure) });
    if (isOvertaken(failure)) this.loadData(true);
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private send(api: ReservationsApi, act: Act, businessId: number, id: number) {
    // Uses the api that untilAnswered hands in, not one of its own, so a repeated call goes
    // through whatever instance it is given. Cancelling is the last case and the only one that
    // sends more than ids: the reason as it stands in the state at the time of the call.
    if (act === 'confirm') return api.confirmReservation(businessId, id);
    if (act === 'check-in') return api.checkInReservation(businessId, id);
    if (act === 'complete') return api.completeReservation(businessId, id);
    if (act === 'no-show') return api.markReservationNoShow(businessId, id);
    return api.cancelReservation(businessId, id, this.state.cancellationReason);
  }

  /**
   * The way every step takes to the server, whether it comes from a plain button, the no-show
   * question or the cancel form. An arrow field keeps this bound when it is passed on as a
   * callback.
   */
  runAction = (act: Act) => {
    const businessId = session().getOwner()?.businessId;
    const id = this.state.data?.id;
    // Nothing is sent before both ids are known; an id of 0 counts as missing too.
    if (!businessId || !id) return;
    const tag = 'ReservationDetailView/runAction';
    this.act(
      tag,
      () =>
        untilAnswered(tag, ConnectionManager.getInstance(ReservationsApi), api => this.send(api, act, businessId, id)),
      data => {
        // The answer is the updated reservation, so the new status and its buttons show without
        // another read. The cancel form is folded and emptied in the same update, and so does not
        // linger under the new steps.
        this.setState({ data, showCancel: false, cancellationReason: '' });
        const payload = { action: EventAction.UPDATE, reservationId: id };
        // Tells other listeners, such as lists, only after the server has accepted the step. The
        // action is UPDATE even for a cancellation, because the reservation still exists; DELETE
        // would make an open page go back.
        EventManager.getInstance().dispatchEvent(EventType.RESERVATION_CHANGED, payload);
      },
    );
  };

  /**
   * Asks before a guest is marked as not having come. Only the positive button sends the step.
   */
  confirmNoShow = () =>
    this.dialogComponent.current?.present({
      title: texts.reservations_no_show_question,
      buttonPositiveTitle: texts.reservations_no_show,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.runAction('no-show'),
    });

  protected override buttons() {
    // Without data there is nothing to edit, so the pencil waits for the first read.
    if (!this.state.data) return null;
    const { reservationId } = this;
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={() => navigate(this.props.navigation, Screens.RESERVATION_EDIT, { reservationId })}
        testID="reservation-detail-edit"
      />
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private durationOf(reservation: Reservation) {
    // A missing duration is shown as 0 minutes. The closing time is added only if endAt can give
    // one; otherwise the minutes stand alone.
    const count = reservation.durationMinutes ?? 0;
    const end = reservation.endAt();
    return end
      ? fillText(texts.reservations_duration_until, { count, time: formatDateHour(inShop(end)) })
      : fillText(texts.reservations_duration_value, { count });
  }

  renderSummary(reservation: Reservation) {
    const { status, reservedAt, partySize, source } = reservation;
    // A party of unknown size is counted as one person.
    const party = fillText(texts.reservations_party_count, { count: partySize ?? 1 });
    return (
      <Section>
        <View style={this.styles.summary}>
          <Text style={this.styles.name}>{reservation.guestLabel()}</Text>
          <Text style={[this.styles.text, this.styles.quiet]}>{reservation.spaceLabel()}</Text>
          <StatusBadge text={reservationStatusLabel(status)} color={getReservationStatusAttributes(status).color} />
        </View>
        <FactRow label={texts.reservations_when} value={formatOrderDateWithHour(inShop(reservedAt)) || '—'} strong />
        <FactRow label={texts.reservations_duration} value={this.durationOf(reservation)} />
        <FactRow label={texts.reservations_party} value={party} />
        <FactRow label={texts.reservations_source} value={reservationSourceLabel(source)} />
      </Section>
    );
  }

  renderGuest(reservation: Reservation) {
    const { guestPhone, guestEmail, customer, confirmationCode, depositAmount, currency } = reservation;
    // What was entered on the reservation goes before what the customer record holds. With || an
    // empty text also gives way to the customer's number, which ?? would not do.
    const phone = guestPhone || customer?.phoneNumber?.getDigits();
    // The country may not be known yet; isoCode2 is then undefined and the phone number is
    // formatted without it.
    const { isoCode2 } = ApplicationManager.getInstance().getCountry() ?? {};
    // Label and value in pairs, in the order shown. Pairs without a value are dropped when drawn,
    // so a deposit of 0 becomes null and leaves no row, while a deposit of 25 is written in the
    // reservation's currency or, failing that, the session's.
    const facts: [label: string, value: string | null | undefined][] = [
      [texts.reservations_guest_phone, formatPhoneNumer(isoCode2, phone)],
      [texts.reservations_guest_email, guestEmail || customer?.email],
      [texts.reservations_confirmation, confirmationCode],
      [
        texts.reservations_deposit,
        depositAmount && depositAmount > 0 ? formatAmount(currency ?? session().getCurrency(), depositAmount) : null,
      ],
    ];
    return (
      <Section title={texts.reservations_guest}>
        <FactRow label={texts.reservations_guest_name} value={reservation.guestLabel()} />
        {facts.map(([label, value]) => !!value && <FactRow key={label} label={label} value={value} />)}
      </Section>
    );
  }

  renderDetails({ specialRequests, notes, cancellationReason }: Reservation) {
    // Texts of blanks alone are dropped, but those that stay are shown untrimmed. With a request,
    // notes of two spaces and no reason, one text is left; with none left the section disappears.
    const found = [specialRequests, notes, cancellationReason].filter(text => text?.trim());
    if (!found.length) return null;
    return (
      <Section title={texts.reservations_details}>
        {found.map(text => (
          <Text key={text} style={[this.styles.text, this.styles.note]} selectable>
            {text}
          </Text>
        ))}
      </Section>
    );
  }

  private buttonFor(act: Act) {
    const testID = `reservation-detail-${act}`;
    // Only steps that move the visit forward have a title here. The two that are missing, no-show
    // and cancel, fall through to the inverse button below. A pending reservation thus gets a full
    // confirm button and an inverse cancel button.
    const main: Partial<Record<Act, string>> = {
      confirm: texts.reservations_confirm,
      'check-in': texts.reservations_check_in,
      complete: texts.reservations_complete,
    };
    if (main[act])
      return <ButtonComponent key={act} title={main[act]} onPress={() => this.runAction(act)} testID={testID} />;
    // Neither of the two sends anything at the first press: cancel unfolds or folds the reason
    // field, no-show opens its question.
    const isCancel = act === 'cancel';
    return (
      <ButtonComponent
        key={act}
        title={isCancel ? texts.reservations_cancel : texts.reservations_no_show}
        inverse
        onPress={isCancel ? () => this.setState({ showCancel: !this.state.showCancel }) : this.confirmNoShow}
        testID={testID}
      />
    );
  }

  renderActions({ status }: Reservation) {
    // A status without an entry yields undefined, which the check below turns into no section at
    // all.
    const acts = ACTS[status ?? ''];
    const { showCancel, cancellationReason } = this.state;
    if (!acts) return null;
    return (
      <Section title={texts.reservations_actions} fields>
        {acts.map(act => this.buttonFor(act))}
        {showCancel && (
          <>
            <TextInputComponent
              value={cancellationReason}
              placeholder={texts.reservations_cancel_reason}
              onChangeText={text => this.setState({ cancellationReason: text })}
              multiline
              maxLength={REASON_LENGTH}
              testID="reservation-detail-reason"
            />
            <ButtonComponent
              title={texts.reservations_cancel_confirm}
              buttonStyle={this.theme.background_destructive}
              onPress={() => this.runAction('cancel')}
              testID="reservation-detail-cancel-confirm"
            />
          </>
        )}
      </Section>
    );
  }

  sections(reservation: Reservation) {
    // The order counts within each column: the marked bodies go to the side, the others to the
    // main one. Actions and details may be null, and their entries are passed on all the same.
    return [
      { side: true, body: this.renderSummary(reservation) },
      { body: this.renderActions(reservation) },
      { side: true, body: this.renderGuest(reservation) },
      { body: this.renderDetails(reservation) },
    ];
  }
}

export default withAppearance(ReservationDetailView, styles);
