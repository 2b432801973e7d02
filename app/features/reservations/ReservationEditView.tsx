import { ActivityIndicator, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type FreeTime, ReservationsApi } from '@/api/reservations';
import CustomerPickerCardComponent from '@/features/customers/CustomerPickerCardComponent';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatDateHour, startOfDay } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { writeDay } from '@/foundation/format/readDate';
import { inShop, nowInShop, todayInShop } from '@/foundation/format/shopDays';
import { reservationServerErrorTitle } from '@/foundation/logs/bookingTitles';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { reservations } from '@/foundation/texts/reservations';
import type { Customer } from '@/models/customers/Customer';
import { Reservation, ReservationSource } from '@/models/reservations/Reservation';
import { partyBounds, type ReservationSpace, reservationDepositDue } from '@/models/reservations/ReservationSpace';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { linkGuest } from './linkGuest';

const texts = textsOf(reservations);

interface Extra {
  spaces: ReservationSpace[];
  day: Date | null;
  /** Null while they are being read. */
  slots: FreeTime[] | null;
  unread: boolean;
}

const EARLIEST = new Date(2024, 0, 1);
const USUAL_MINUTES = 60;
const USUAL_PARTY = 2;

const styles = (colors: Palette) => ({
  times: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  time: {
    minWidth: 88,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  time_chosen: { backgroundColor: colors.secondaryAccent },
  time_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  time_text_chosen: { color: colors.textOnDark },
  hint: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.secondaryText },
});

/** As many as were wanted, as far as the space takes them. */
function clampParty(space: ReservationSpace | null | undefined, partySize: number) {
  const [least, most] = partyBounds(space ?? {});
  return Math.max(least, Math.min(most, partySize));
}
const takes = (space: ReservationSpace, partySize: number) => clampParty(space, partySize) === partySize;
const text = (value: string | null) => value?.trim() || null;
const isAt = (slot: FreeTime, moment: Date | null) => !!moment && Date.parse(slot.start) === moment.getTime();

/** Who comes where and when. Only times that are free can be chosen. */
class ReservationEditView extends RecordForm<Reservation, ScreenProps<{ reservationId?: number }>, Extra> {
  about() {
    return {
      name: 'ReservationEditView',
      title: this.props.route.params?.reservationId ? texts.reservations_edit : texts.reservations_add,
      testID: 'reservation-edit',
    };
  }

  begin() {
    return new Reservation();
  }
  protected override extra(): Extra {
    return { spaces: [], day: null, slots: [], unread: false };
  }

  protected override canSave() {
    return super.canSave() && this.state.spaces.length > 0;
  }

  private get api() {
    return ConnectionManager.getInstance(ReservationsApi);
  }
  private get space() {
    return this.state.spaces.find(({ id }) => id === this.state.draft.reservationsSpaceId) ?? null;
  }
  /** What was typed, else what is usual for the space. */
  private get minutes() {
    return this.state.draft.durationMinutes || this.space?.defaultDurationMinutes || USUAL_MINUTES;
  }

  override componentDidMount() {
    super.componentDidMount();
    // A changed space brings other times; what was typed stays.
    this.listen(EventType.RESERVATION_CHANGED, ({ spaceId, reservationId }) => {
      if (spaceId && !reservationId) void this.renewSpaces();
    });
  }

  /** As soon as it is known where, people see when. */
  override componentDidUpdate(_: unknown, { draft }: { draft: Reservation }) {
    if (!draft.reservationsSpaceId && this.state.draft.reservationsSpaceId) void this.loadSlots();
  }

  protected override async fetch({ businessId }: Owner) {
    const { reservationId } = this.props.route.params ?? {};
    const [spaces, known] = await Promise.all([
      this.api.retrieveReservationSpaces(businessId),
      reservationId ? this.api.retrieveReservation(businessId, reservationId) : null,
    ]);
    const open = spaces.filter(({ enabled }) => enabled);
    const usual = open.find(({ isDefault }) => isDefault) ?? open[0] ?? spaces[0];
    const reservation =
      known ??
      new Reservation().copyWith({
        reservationsSpaceId: usual?.id ?? null,
        partySize: clampParty(usual, usual?.minPartySize ?? USUAL_PARTY),
        durationMinutes: usual?.defaultDurationMinutes ?? USUAL_MINUTES,
        source: ReservationSource.STAFF,
      });
    this.setState({ spaces, day: startOfDay(inShop(reservation.reservedAt) ?? nowInShop()) });
    return reservation;
  }

  private async renewSpaces() {
    const businessId = session().getOwner()?.businessId;
    try {
      const spaces = await this.api.retrieveReservationSpaces(businessId);
      const isFirst = !this.state.draft.reservationsSpaceId;
      this.setState({ spaces }, isFirst && spaces[0]?.id ? () => this.selectSpace(spaces[0].id!) : this.loadSlots);
    } catch (failure) {
      error('ReservationEditView/load', failure);
    }
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: reservationServerErrorTitle(failure) });
    // Somebody else may have taken the time.
    void this.loadSlots();
  }

  // Free times -----------------------------------------------------------------------------------------------------------

  /** The stored time stays on offer as long as nothing else about the stay has changed. */
  private isAsStored() {
    const { draft } = this.state;
    const fields = ['reservationsSpaceId', 'partySize', 'durationMinutes'] as const;
    const isSame = fields.every(field => draft[field] === this.record[field]);
    return !this.isNew && isSame && Number(draft.reservedAt) === Number(this.record.reservedAt);
  }

  loadSlots = async () => {
    const { draft, day } = this.state;
    const isCurrent = this.turn('slots');
    const businessId = session().getOwner()?.businessId;
    if (!businessId || !draft.reservationsSpaceId || !day || !draft.partySize) {
      this.setState({ slots: [], unread: false });
      return;
    }
    this.setState({ slots: null, unread: false });
    const { reservationsSpaceId, partySize, id: reservationId } = draft;
    const query = {
      date: writeDay(day)!,
      partySize,
      reservationsSpaceId,
      durationMinutes: this.minutes,
      reservationId,
    };
    try {
      const slots = await this.api.retrieveReservationAvailability(businessId, query);
      if (isCurrent()) this.offer(slots);
    } catch (failure) {
      error('ReservationEditView/loadSlots', failure);
      if (isCurrent()) this.setState({ slots: [], unread: true });
    }
  };

  private offer(slots: FreeTime[]) {
    const { reservedAt } = this.state.draft;
    const isOffered = !reservedAt || slots.some(slot => isAt(slot, reservedAt));
    if (isOffered) return this.setState({ slots });
    const end = this.state.draft.endAt() ?? reservedAt;
    const own = { start: reservedAt.toISOString(), end: end.toISOString() };
    const isStored = this.isAsStored() && writeDay(inShop(reservedAt)) === writeDay(this.state.day);
    if (!isStored) this.change({ reservedAt: null });
    this.setState({ slots: isStored ? [own, ...slots] : slots });
  }

  private changeStay(changes: Partial<Reservation>) {
    this.change(changes);
    this.later(0, this.loadSlots);
  }

  private selectSpace = (reservationsSpaceId: number) => {
    const space = this.state.spaces.find(({ id }) => id === reservationsSpaceId);
    this.changeStay({
      reservationsSpaceId,
      partySize: clampParty(space, this.state.draft.partySize ?? USUAL_PARTY),
      reservedAt: null,
      ...(this.isNew && { durationMinutes: space?.defaultDurationMinutes ?? USUAL_MINUTES }),
    });
  };

  /** A party that is too large for a table sees the times of the smallest one that takes it. */
  private changeParty = (partySize: number | null) => {
    const { spaces } = this.state;
    const isFull = this.isNew && !!partySize && !!this.space && !takes(this.space, partySize);
    const [larger] = spaces
      .filter(space => isFull && space.enabled && takes(space, partySize))
      .sort((one, other) => partyBounds(one)[1] - partyBounds(other)[1]);
    this.changeStay({ partySize, ...(larger && { reservationsSpaceId: larger.id }) });
  };

  private selectDay = (day: Date | null) => {
    const isSame = !!day && writeDay(day) === writeDay(inShop(this.state.draft.reservedAt));
    this.setState({ day });
    this.changeStay(isSame ? {} : { reservedAt: null });
  };

  private selectCustomer = (customer: Customer | null) => {
    const { draft } = this.state;
    this.change({ ...linkGuest(draft, draft.customer, customer), customer });
  };

  // Saving ---------------------------------------------------------------------------------------------------------------

  protected override problem({ guestName, customer, reservationsSpaceId, reservedAt }: Reservation) {
    if (!guestName?.trim() && !customer) return texts.reservations_guest_required;
    if (!reservationsSpaceId) return texts.reservations_space_required;
    if (reservedAt) return null;
    const { slots, unread } = this.state;
    return slots?.length === 0 && !unread ? this.describeNone() : texts.reservations_time_required;
  }

  async save({ businessId }: Owner, draft: Reservation) {
    const { reservationsSpaceId, reservedAt, partySize, source } = draft;
    const customer = draft.customer && (await CustomerManager.getInstance().trySyncUnsyncedCustomer(draft.customer));
    const body = {
      ...{ reservationsSpaceId, partySize, source },
      reservedAt: reservedAt!.toISOString(),
      durationMinutes: this.minutes,
      guestName: text(draft.guestName),
      guestPhone: text(draft.guestPhone),
      guestEmail: text(draft.guestEmail),
      notes: text(draft.notes),
      specialRequests: text(draft.specialRequests),
      customerId: customer?.id ?? null,
    };
    const api = this.isNew ? this.api.withKey(this.creationKey) : this.api;
    return api.saveReservation(businessId, draft.id, body);
  }

  protected override remove({ businessId }: Owner, { id }: Reservation) {
    return this.api.deleteReservation(businessId, id);
  }
  protected override removeQuestion() {
    return texts.reservations_delete_confirm;
  }

  protected override announce({ id }: Reservation, action: EventAction) {
    EventManager.getInstance().dispatchEvent(EventType.RESERVATION_CHANGED, { action, reservationId: id! });
  }

  /** After a delete there is no page to go back to. */
  protected override leave(_: Reservation, action: EventAction) {
    if (action === EventAction.DELETE) navigate(this.props.navigation, Screens.RESERVATION_LIST, {});
    else this.props.navigation.goBack();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** A party that calls is told at once which table is large enough. */
  private describeSpace({ name, capacity }: ReservationSpace) {
    const seats = capacity && fillText(texts.reservations_space_seats, { count: capacity });
    return [name || texts.reservations_space, seats].filter(Boolean).join(' · ');
  }

  renderStay() {
    const { spaces, day, draft } = this.state;
    // A table that is too small is no answer to whoever calls.
    const isLarge = (space: ReservationSpace) => partyBounds(space)[1] >= (draft.partySize ?? 1);
    const open = spaces.filter(({ enabled }) => enabled);
    const fitting = open.some(isLarge) ? open.filter(isLarge) : open;
    const offered = spaces.filter(space => fitting.includes(space) || space.id === draft.reservationsSpaceId);
    const today = todayInShop();
    return (
      <Section title={texts.reservations_where} fields>
        <ChoiceField
          {...this.bindValue('reservationsSpaceId')}
          onChange={this.selectSpace}
          options={offered.map(space => ({ title: this.describeSpace(space), value: space.id }))}
          placeholder={texts.reservations_space}
          required
        />
        <DateField
          value={day}
          onChange={this.selectDay}
          placeholder={texts.reservations_date}
          minDate={EARLIEST}
          maxDate={new Date(today.getFullYear() + 2, today.getMonth(), today.getDate())}
          required
          testID="reservation-edit-day"
        />
        <Pair>
          <AmountField
            {...this.bindValue('partySize')}
            onChange={this.changeParty}
            kind="count"
            placeholder={texts.reservations_party}
            required
          />
          <AmountField
            {...this.bindValue('durationMinutes')}
            onChange={durationMinutes => this.changeStay({ durationMinutes })}
            kind="count"
            placeholder={texts.reservations_duration_minutes}
          />
        </Pair>
      </Section>
    );
  }

  /** Nobody can come anywhere yet: a manager says where, and goes on here. */
  private renderNowhere() {
    const mayAdd = ApplicationManager.getInstance().hasProfessionalPermission();
    return (
      <InfoCardComponent
        icon="floor-plan"
        title={texts.reservations_spaces_empty}
        subtitle={texts.reservations_spaces_text}
        buttonTitle={mayAdd ? texts.reservations_space_add : undefined}
        onPress={() => navigate(this.props.navigation, Screens.RESERVATION_SPACE_EDIT, {})}
        buttonTestID="reservation-edit-add-space"
      />
    );
  }

  renderSlot = (slot: FreeTime) => {
    const isChosen = isAt(slot, this.state.draft.reservedAt);
    return (
      <Touchable
        key={slot.start}
        style={[this.styles.time, isChosen && this.styles.time_chosen]}
        aria-pressed={isChosen}
        onPress={() => this.change({ reservedAt: new Date(slot.start) })}
        testID={`reservation-edit-time-${slot.start}`}
      >
        <Text style={[this.styles.time_text, isChosen && this.styles.time_text_chosen]}>
          {formatDateHour(inShop(slot.start))}
        </Text>
      </Touchable>
    );
  };

  /** Why there is nothing to choose. */
  private describeNone() {
    const [least, most] = partyBounds(this.space ?? {});
    const partySize = this.state.draft.partySize ?? 0;
    if (partySize >= least && partySize <= most) return texts.reservations_times_none;
    const count = most === least ? least : Number.isFinite(most) ? `${least}–${most}` : `${least}+`;
    return fillText(texts.reservations_party_bounds, { count });
  }

  renderTimes() {
    const { slots, unread } = this.state;
    if (!slots) return <ActivityIndicator color={this.colors.primaryAccent} />;
    if (unread)
      return (
        <>
          <Text style={this.styles.hint}>{texts.reservations_times_missing}</Text>
          <LinkButtonComponent title={texts.word_retry} onPress={this.loadSlots} testID="reservation-edit-retry" />
        </>
      );
    if (!slots.length) return <Text style={this.styles.hint}>{this.describeNone()}</Text>;
    return <View style={this.styles.times}>{slots.map(this.renderSlot)}</View>;
  }

  renderDeposit() {
    const due = reservationDepositDue(this.space, this.state.draft.partySize ?? 1);
    if (due <= 0) return null;
    const amount = formatAmount(session().getCurrency(), due);
    return <NoticeStrip icon="cash" text={fillText(texts.reservations_deposit_required, { amount })} />;
  }

  fields() {
    const { spaces, draft } = this.state;
    if (!spaces.length) return this.renderNowhere();
    const { customer } = draft;
    return (
      <>
        {this.renderStay()}
        <Section title={texts.reservations_times} fields>
          {this.renderTimes()}
        </Section>
        {this.renderDeposit()}
        <CustomerPickerCardComponent
          navigation={this.props.navigation}
          customer={customer}
          onCustomer={this.selectCustomer}
          testIDPrefix="reservation-edit-customer"
        />
        <Section title={texts.reservations_guest} fields>
          {customer && (
            <LinkButtonComponent
              title={texts.reservations_guest_forget}
              onPress={() => this.selectCustomer(null)}
              testID="reservation-edit-forget"
            />
          )}
          <TextInputComponent {...this.bind('guestName')} placeholder={texts.reservations_guest_name} maxLength={100} />
          <Pair>
            <TextInputComponent
              {...this.bind('guestPhone')}
              placeholder={texts.reservations_guest_phone}
              keyboardType="phone-pad"
            />
            <TextInputComponent
              {...this.bind('guestEmail')}
              placeholder={texts.reservations_guest_email}
              keyboardType="email-address"
              autoCapitalize="none"
            />
          </Pair>
          <TextInputComponent {...this.bind('specialRequests')} placeholder={texts.reservations_requests} multiline />
          <TextInputComponent {...this.bind('notes')} placeholder={texts.reservations_notes} multiline />
        </Section>
      </>
    );
  }
}

export default withAppearance(ReservationEditView, styles);
