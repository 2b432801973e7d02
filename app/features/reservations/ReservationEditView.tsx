/*
 * Takes in a new reservation or changes a stored one, offering only times and spaces the server
 * reports as free. The draft holds what will be saved, while the day in view and the free times
 * live in the extra state beside it. Day, party size and duration decide which times are asked
 * for; the answer is then checked against the time already chosen, which is kept, moved to another
 * space or cleared. Choosing a time also settles a space, and with it the usual duration. Saving
 * needs a guest and a time.
 */
import { ActivityIndicator, Text } from 'react-native';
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
import DateField from '@/ui/controls/DateField';
import InventoryMovementChipSelector from '@/ui/controls/InventoryMovementChipSelector';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { linkGuest } from './linkGuest';

const texts = textsOf(reservations);

interface Extra {
  spaces: ReservationSpace[];
  /**
   * The day whose times are in view. It is kept apart from the draft's reservedAt because a day
   * can be chosen while no time is.
   */
  day: Date | null;
  /** Null while they are being read. */
  slots: FreeTime[] | null;
  /**
   * The last read of the times failed. It tells an empty list that is merely unknown from one that
   * means nothing is free.
   */
  unread: boolean;
  /** All times are in view, though one is chosen. */
  choosesTime: boolean;
}

/**
 * The first day the date field lets people choose.
 */
const EARLIEST = new Date(2024, 0, 1);
/**
 * Minutes of a stay where the space names no duration of its own.
 */
const USUAL_MINUTES = 60;
/**
 * Guests in a new reservation where the space sets no least party, before the space's bounds are
 * applied.
 */
const USUAL_PARTY = 2;

const styles = (colors: Palette) => ({
  hint: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.secondaryText },
});

/** As many as were wanted, as far as the space takes them. */
function clampParty(space: ReservationSpace | null | undefined, partySize: number) {
  // With bounds of 2 and 6, a party of 8 becomes 6, a party of 1 becomes 2 and a party of 4 stays.
  // Without a space the bounds are those partyBounds gives for an empty one.
  const [least, most] = partyBounds(space ?? {});
  return Math.max(least, Math.min(most, partySize));
}
/**
 * A default of 0 counts as none, so it also gives 60 minutes.
 */
const usualMinutes = (space?: ReservationSpace | null) => space?.defaultDurationMinutes || USUAL_MINUTES;
/**
 * Trims what was typed and turns blanks into null, so that an emptied field is saved as no value.
 */
const text = (value: string | null) => value?.trim() || null;
/**
 * Compares moments, not texts: the same instant written with another offset or without
 * milliseconds still matches.
 */
const isAt = (slot: FreeTime, moment: Date | null) => !!moment && Date.parse(slot.start) === moment.getTime();

/** The smallest ones first: a large table is for those who are still to call. */
const bySeats = (one: ReservationSpace, other: ReservationSpace) => (one.capacity ?? 0) - (other.capacity ?? 0);

/** Who comes when and where. Only what is free can be chosen. */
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
    // The times begin as an empty list, not null, so no spinner turns before a read has begun.
    return { spaces: [], day: null, slots: [], unread: false, choosesTime: false };
  }

  protected override canSave() {
    // Without a space there is nowhere to come, and fields shows a card in place of the form.
    return super.canSave() && this.state.spaces.length > 0;
  }

  private get api() {
    return ConnectionManager.getInstance(ReservationsApi);
  }
  private get chosen() {
    // Derived from the draft on each use, so there is no second copy of the choice to keep in
    // step. It is null while the times are being read, and the spaces and the deposit are hidden
    // for as long.
    return this.state.slots?.find(slot => isAt(slot, this.state.draft.reservedAt)) ?? null;
  }
  private get space() {
    // Null until the spaces are read, or when the reservation's space is not among them.
    return this.state.spaces.find(({ id }) => id === this.state.draft.reservationsSpaceId) ?? null;
  }
  /** What was typed, else what is usual for the space. */
  private get minutes() {
    return this.state.draft.durationMinutes || usualMinutes(this.space);
  }
  /** Wherever else they may sit, new guests stay as long as is usual there. */
  private get staysAsUsual() {
    // True for a new reservation whose minutes equal the usual ones of its space, even if somebody
    // typed that very number. For a stored one it is false, so its duration is never adapted.
    return this.isNew && this.minutes === usualMinutes(this.space);
  }

  override componentDidMount() {
    super.componentDidMount();
    // A changed space brings other times; what was typed stays.
    this.listen(EventType.RESERVATION_CHANGED, ({ spaceId, reservationId }) => {
      // Events that name a reservation are left alone, including the one this form sends after
      // saving. Only a change to a space itself makes the spaces be read again.
      if (spaceId && !reservationId) void this.renewSpaces();
    });
  }

  /** As soon as it is known where, people see when. */
  override componentDidUpdate(_: unknown, { draft }: { draft: Reservation }) {
    // Fires only when the space goes from unset to set, as after the first read. A later change
    // from one space to another does not ask again, since it is made within times already offered.
    if (!draft.reservationsSpaceId && this.state.draft.reservationsSpaceId) void this.loadSlots();
  }

  protected override async fetch({ businessId }: Owner) {
    const { reservationId } = this.props.route.params ?? {};
    // Both reads run side by side, and the form waits for the two of them; if either fails, the
    // whole fetch does.
    const [spaces, known] = await Promise.all([
      this.api.retrieveReservationSpaces(businessId),
      reservationId ? this.api.retrieveReservation(businessId, reservationId) : null,
    ]);
    const open = spaces.filter(({ enabled }) => enabled);
    // The default space comes first, then the first enabled one, then the first of all. With no
    // spaces at all it is undefined, and the new reservation starts without one.
    const usual = open.find(({ isDefault }) => isDefault) ?? open[0] ?? spaces[0];
    // A stored reservation is taken as it is. A new one starts with a party the space can take:
    // with no least party set and bounds of 4 to 8, the usual 2 becomes 4.
    const reservation =
      known ??
      new Reservation().copyWith({
        reservationsSpaceId: usual?.id ?? null,
        partySize: clampParty(usual, usual?.minPartySize ?? USUAL_PARTY),
        durationMinutes: usualMinutes(usual),
        source: ReservationSource.STAFF,
      });
    // Set before the reservation is returned, because the first loadSlots runs once the draft has
    // a space and needs the day by then. A new reservation has no time yet and opens on the shop's
    // present day.
    this.setState({ spaces, day: startOfDay(inShop(reservation.reservedAt) ?? nowInShop()) });
    return reservation;
  }

  private async renewSpaces() {
    const businessId = session().getOwner()?.businessId;
    try {
      const spaces = await this.api.retrieveReservationSpaces(businessId);
      // True when the form had no space so far, for instance after somebody added the first one
      // from here.
      const isFirst = !this.state.draft.reservationsSpaceId;
      // The follow-up waits for the new spaces to be in the state, as the usual minutes are looked
      // up there. Taking the first space sets it in the draft, and componentDidUpdate then reads
      // the times; otherwise they are read directly.
      this.setState({ spaces }, isFirst && spaces[0] ? () => this.change(this.stayIn(spaces[0])) : this.loadSlots);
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
    // What decides, besides the time itself, whether the stored stay still takes up its own place.
    // Guest data and notes are left out because they do not affect what is free.
    const fields = ['reservationsSpaceId', 'partySize', 'durationMinutes'] as const;
    const isSame = fields.every(field => draft[field] === this.record[field]);
    // Two Date objects are never equal by identity, so the times are compared as numbers. A new
    // reservation has no stored time to keep.
    return !this.isNew && isSame && Number(draft.reservedAt) === Number(this.record.reservedAt);
  }

  loadSlots = async () => {
    const { draft, day } = this.state;
    // Marks this read as the latest. Changing the party twice in a row starts two reads, and the
    // check after each answer keeps a late first one from replacing the second.
    const isCurrent = this.turn('slots');
    const businessId = session().getOwner()?.businessId;
    // With any of these missing there is no question to ask; the list is emptied and not marked as
    // failed. A party of 0 counts as missing.
    if (!businessId || !draft.reservationsSpaceId || !day || !draft.partySize) {
      this.setState({ slots: [], unread: false });
      return;
    }
    // Null brings up the spinner and takes away the old times, which may no longer be free for
    // what is now being asked.
    this.setState({ slots: null, unread: false });
    const { partySize, id: reservationId } = draft;
    // Left undefined while guests stay as usual, so the query does not tie every space to the
    // minutes of the one now chosen. A typed duration is sent as it is.
    const durationMinutes = this.staysAsUsual ? undefined : this.minutes;
    const query = { date: writeDay(day)!, partySize, durationMinutes, reservationId };
    try {
      const slots = await this.api.retrieveReservationAvailability(businessId, query);
      if (isCurrent()) this.offer(slots);
    } catch (failure) {
      error('ReservationEditView/loadSlots', failure);
      // An overtaken read that fails says nothing, as a newer one answers for the screen.
      if (isCurrent()) this.setState({ slots: [], unread: true });
    }
  };

  /**
   * Puts new times in view and settles what becomes of the time already chosen. If it is still
   * free in the same space, nothing changes; if it is free only elsewhere, the guests are moved
   * there; if it is gone, it is cleared. The stored time of an unchanged reservation is the
   * exception and is kept even when the server leaves it out.
   */
  private offer(slots: FreeTime[]) {
    const { reservedAt, reservationsSpaceId } = this.state.draft;
    const found = slots.find(slot => isAt(slot, reservedAt));
    // The day in view must be the stored one too, or the stored time would turn up among the times
    // of another day.
    const isStored = this.isAsStored() && writeDay(inShop(reservedAt)) === writeDay(this.state.day);
    if (!reservedAt || found?.reservationsSpaceIds.includes(reservationsSpaceId!)) return this.setState({ slots });
    // Moving or clearing waits until the new list is in the state, so the form is drawn with times
    // that belong together.
    if (!isStored) return this.setState({ slots }, found ? () => this.selectTime(found) : this.clearTime);
    // A time made up from the stored stay. Its own space comes first, followed by those the server
    // found free at the same moment; where no end can be worked out, it equals the start.
    const own = {
      start: reservedAt.toISOString(),
      end: (this.state.draft.endAt() ?? reservedAt).toISOString(),
      reservationsSpaceIds: [reservationsSpaceId!, ...(found?.reservationsSpaceIds ?? [])],
    };
    // The entry it replaces is taken out, so the same moment is not offered twice. If 18:00 is
    // stored for space 3 and the server reports 18:00 for space 5 only, one 18:00 remains, with 3
    // and 5.
    this.setState({ slots: [own, ...slots.filter(slot => slot !== found)] });
  }

  /**
   * Only the time goes; the day, the space and the party stay for the next choice.
   */
  private clearTime = () => this.change({ reservedAt: null });

  /** Where the party can sit at the chosen time. */
  private freeAt({ reservationsSpaceIds }: FreeTime) {
    // Sorting works in place, but filter has already made a new array, so the spaces in the state
    // keep their order.
    return this.state.spaces.filter(({ id }) => reservationsSpaceIds.includes(id!)).sort(bySeats);
  }

  /** They stay where they were to sit, if there is room. */
  private selectTime = (slot: FreeTime) => {
    const free = this.freeAt(slot);
    // With tables for 2, 4 and 6 free, guests at the table for 4 stay there; if theirs is taken,
    // they get the table for 2. The list is already sorted, so the first is the smallest.
    const space = free.find(one => one === this.space) ?? free[0];
    // When no known space is free at that time, only the time is set and the draft's space is left
    // as it was.
    this.change({ reservedAt: new Date(slot.start), ...(space && this.stayIn(space)) });
    // Folds the times back to the chosen one.
    this.setState({ choosesTime: false });
  };

  /**
   * The changes that go with sitting at a space. A new reservation of 60 minutes, usual at its
   * table, becomes 90 when moved to one where 90 is usual; had 75 been typed, it would stay 75.
   */
  private stayIn = (space: ReservationSpace): Partial<Reservation> => ({
    reservationsSpaceId: space.id,
    ...(this.staysAsUsual && { durationMinutes: usualMinutes(space) }),
  });

  private changeStay(changes: Partial<Reservation>) {
    this.change(changes);
    // Any sooner, a busy device would still ask for what was chosen before.
    this.forceUpdate(this.loadSlots);
  }

  private selectDay = (day: Date | null) => {
    // Compares days as written in the shop's time, so picking the day already set keeps the chosen
    // time.
    const isSame = !!day && writeDay(day) === writeDay(inShop(this.state.draft.reservedAt));
    // Must come before changeStay, because the times are then read for the day in the state.
    this.setState({ day });
    // A time belongs to its day, so another day drops it. Empty changes still lead to a new read.
    this.changeStay(isSame ? {} : { reservedAt: null });
  };

  private selectCustomer = (customer: Customer | null) => {
    const { draft } = this.state;
    // The guest fields are worked out from both the former customer and the new one, so the former
    // has to be read before it is replaced. Null takes the customer off again.
    this.change({ ...linkGuest(draft, draft.customer, customer), customer });
  };

  // Saving ---------------------------------------------------------------------------------------------------------------

  protected override problem({ guestName, customer, reservedAt }: Reservation) {
    // Either a name or a linked customer is enough to know who is coming.
    if (!guestName?.trim() && !customer) return texts.reservations_guest_required;
    if (reservedAt) return null;
    const { slots, unread } = this.state;
    // An empty list that was really read gets its reason told. While times are being read or the
    // read failed, the reason is unknown, and people are just asked for a time.
    return slots?.length === 0 && !unread ? this.describeNone() : texts.reservations_time_required;
  }

  async save({ businessId }: Owner, draft: Reservation) {
    const { reservationsSpaceId, reservedAt, partySize, source } = draft;
    // A customer not yet known to the server is sent there first, since the reservation refers to
    // it by id. Without a customer nothing is sent and customerId becomes null.
    const customer = draft.customer && (await CustomerManager.getInstance().trySyncUnsyncedCustomer(draft.customer));
    // The time can be asserted because problem has refused a draft without one. The duration is
    // the effective one, so an empty field is saved as the usual minutes of the space.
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
    // Only a creation carries the key; an edit is told apart by the draft's id.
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
    // Carries no spaceId, so the listeners take it as news of this one reservation. With DELETE,
    // it is what makes a detail page in focus go back.
    EventManager.getInstance().dispatchEvent(EventType.RESERVATION_CHANGED, { action, reservationId: id! });
  }

  /** After a delete there is no page to go back to. */
  protected override leave(_: Reservation, action: EventAction) {
    if (action === EventAction.DELETE) navigate(this.props.navigation, Screens.RESERVATION_LIST, {});
    else this.props.navigation.goBack();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderStay() {
    const { day } = this.state;
    // The last day on offer is two years from the shop's today: on 15 March 2025 that is 15 March
    // 2027. From 29 February the Date constructor rolls over to 1 March, as the year two years on
    // has no such day.
    const today = todayInShop();
    return (
      <Section title={texts.reservations_when} fields>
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
            onChange={partySize => this.changeStay({ partySize })}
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
    // Without the permission the card still explains the situation, but its button has no title.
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

  /** Why there is nothing to choose. */
  private describeNone() {
    const { spaces, draft } = this.state;
    const count = draft.partySize ?? 1;
    // A party fits a space if clamping leaves it unchanged: 5 fits bounds of 2 to 6, while 9 would
    // become 6. If some enabled space could take them, the times are all taken; otherwise the
    // party size is the reason. Disabled spaces do not count.
    const isTaken = spaces.some(space => space.enabled && clampParty(space, count) === count);
    return isTaken ? texts.reservations_times_none : fillText(texts.reservations_party_none, { count });
  }

  renderTimes() {
    const { slots, unread } = this.state;
    // The order matters: a failed read also leaves an empty list, so unread has to be looked at
    // before the length.
    if (!slots) return <ActivityIndicator color={this.colors.primaryAccent} />;
    if (unread)
      return (
        <>
          <Text style={this.styles.hint}>{texts.reservations_times_missing}</Text>
          <LinkButtonComponent title={texts.word_retry} onPress={this.loadSlots} testID="reservation-edit-retry" />
        </>
      );
    if (!slots.length) return <Text style={this.styles.hint}>{this.describeNone()}</Text>;
    const { chosen } = this;
    // Once a time is chosen it stands alone, with a link that brings back the rest. If the draft's
    // time is not among those offered, nothing is chosen and the full list shows.
    const isSettled = chosen && !this.state.choosesTime;
    return (
      <>
        <InventoryMovementChipSelector
          options={(isSettled ? [chosen] : slots).map(({ start }) => ({
            title: formatDateHour(inShop(start)),
            value: start,
          }))}
          selectedValue={chosen?.start ?? null}
          onSelect={start => this.selectTime(slots.find(slot => slot.start === start)!)}
          testID="reservation-edit-time"
        />
        {isSettled && (
          <LinkButtonComponent
            title={texts.reservations_time_other}
            onPress={() => this.setState({ choosesTime: true })}
            testID="reservation-edit-other-time"
          />
        )}
      </>
    );
  }

  /** Whoever calls is told at once which tables are free then, and large enough. */
  renderSpaces() {
    // Picking another space here leaves the times unread, because the chosen time already names
    // each space that is free then. The duration follows along if the guests stay as usual.
    const { chosen } = this;
    if (!chosen) return null;
    const options = this.freeAt(chosen).map(space => {
      // An unknown capacity or one of 0 adds no seats, and the title is then the name alone.
      const seats = space.capacity && fillText(texts.reservations_space_seats, { count: space.capacity });
      return { title: [space.name || texts.reservations_space, seats].filter(Boolean).join(' · '), value: space.id };
    });
    return (
      <Section title={fillText(texts.reservations_free_at, { time: formatDateHour(inShop(chosen.start)) })} fields>
        <InventoryMovementChipSelector
          options={options}
          selectedValue={this.state.draft.reservationsSpaceId}
          onSelect={id => this.change(this.stayIn(this.state.spaces.find(space => space.id === id)!))}
          testID="reservation-edit-space"
        />
      </Section>
    );
  }

  renderDeposit() {
    if (!this.chosen) return null;
    // Worked out from the present space and party, so it follows either of them at once. With
    // nothing due there is no notice.
    const due = reservationDepositDue(this.space, this.state.draft.partySize ?? 1);
    if (due <= 0) return null;
    const amount = formatAmount(session().getCurrency(), due);
    return <NoticeStrip icon="cash" text={fillText(texts.reservations_deposit_required, { amount })} />;
  }

  fields() {
    const { spaces, draft } = this.state;
    // Covers the whole form, as neither times nor guests are of use without a space. It gives way
    // to the fields once renewSpaces has brought one.
    if (!spaces.length) return this.renderNowhere();
    const { customer } = draft;
    return (
      <>
        {this.renderStay()}
        <Section title={texts.reservations_times} fields>
          {this.renderTimes()}
        </Section>
        {this.renderSpaces()}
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
