/*
 * Edits the rules, opening hours and deposit of one reservation space, or adds a new one. A space
 * id in the route decides between the two. The stored space stays in this.record while the
 * controls work on state.draft, and save compares both to send just the fields that differ. The
 * description and the weekly schedule need extra care: the first may carry a line the form hides,
 * and the second is an object that is compared by identity.
 */
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReservationsApi } from '@/api/reservations';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { type EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { getDayOfWeekByIndex } from '@/foundation/format/dates';
import { reservationServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { reservations } from '@/foundation/texts/reservations';
import { ReservationSpace, ReservationSpaceSchedule } from '@/models/reservations/ReservationSpace';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(reservations);

type Day = (typeof WEEK_DAYS)[number];
/**
 * Collects the names of the fields that hold a number or null: capacity passes, name becomes never
 * and drops out of the union. This way count cannot be given a text or switch field.
 */
type Count = {
  [Name in keyof ReservationSpace]: ReservationSpace[Name] extends number | null ? Name : never;
}[keyof ReservationSpace];

/**
 * Starting values of a new space. They reach the server even if nobody touches them, as save sends
 * every listed field of a new space.
 */
const NEW = { capacity: 4, defaultDurationMinutes: 90, slotIntervalMinutes: 15, minPartySize: 1, maxPartySize: 8 };
/**
 * Fills in for a missing start or end when a day is switched on.
 */
const USUAL: [start: string, end: string] = ['09:00', '17:00'];
/** What the form shows, and takes. */
const FIELDS = [
  ...['name', 'capacity', 'enabled', 'isDefault', 'defaultDurationMinutes', 'slotIntervalMinutes'],
  ...['minPartySize', 'maxPartySize', 'minAdvanceMinutes', 'maxAdvanceDays', 'requireStaffConfirm'],
  ...['depositRequired', 'depositAmount', 'depositPercent', 'cancelCutoffMinutes', 'schedule'],
] as (keyof ReservationSpace)[];

const styles = (colors: Palette) => ({
  hint: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 19, color: colors.secondaryText },
});

/** A space with its rules and hours. What nobody touches stays as it is stored. */
class ReservationSpaceEditView extends RecordForm<ReservationSpace, ScreenProps<{ spaceId?: number }>> {
  about() {
    return {
      name: 'ReservationSpaceEditView',
      title: this.props.route.params?.spaceId ? texts.reservations_space_edit : texts.reservations_space_add,
      testID: 'reservation-space-edit',
    };
  }

  begin() {
    return new ReservationSpace().copyWith(NEW);
  }
  /**
   * Uses the same test as the title in about, so the heading and the loading agree on whether the
   * space exists already.
   */
  protected override mustFetch() {
    return !!this.props.route.params?.spaceId;
  }
  protected override fetch({ businessId }: Owner) {
    const api = ConnectionManager.getInstance(ReservationsApi);
    return api.retrieveReservationSpace(businessId, this.props.route.params?.spaceId);
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: reservationServerErrorTitle(failure) });
  }

  protected override problem({ minPartySize, maxPartySize }: ReservationSpace) {
    // A missing limit is no error, and equal limits are allowed: 4 to 4 passes, 6 to 4 returns the
    // message.
    const isWrong = minPartySize !== null && maxPartySize !== null && minPartySize > maxPartySize;
    return isWrong ? texts.reservations_space_party_wrong : null;
  }

  /** The line that says what kind of space it is, which no form shows, stays before what was typed. */
  private description({ description }: ReservationSpace) {
    // The text as the form shows it, without the hidden line. It is the measure for whether
    // anything was typed.
    const shown = this.record.displayDescription();
    const stored = this.record.description ?? '';
    const typed = description?.trim() ?? '';
    // Untouched text returns the stored value exactly as it is, hidden line and spacing included.
    if (typed === shown) return this.record.description;
    // If the whole stored text is visible there is no line to keep. Otherwise its first line is
    // put back: with "kind\nBy the river" stored and "By the river" shown, typing "By the lake"
    // gives "kind\nBy the lake".
    const marker = stored.trim() === shown ? '' : `${stored.split(/\r?\n/)[0]}\n`;
    // Clearing the text leaves null where no line is kept, and that line alone where one is.
    return `${marker}${typed}` || null;
  }

  save({ businessId }: Owner, draft: ReservationSpace) {
    // Compares by identity, which suits plain values and notices a schedule once it is another
    // object. Changing the capacity of a stored space from 4 to 6 sends capacity and description
    // only. The description is missing from FIELDS because it must pass through its own method,
    // and it goes along with every save.
    const changed = FIELDS.filter(field => this.isNew || draft[field] !== this.record[field]);
    const body = {
      ...Object.fromEntries(changed.map(field => [field, draft[field]])),
      description: this.description(draft),
    };
    return ConnectionManager.getInstance(ReservationsApi).saveReservationSpace(businessId, draft.id, body);
  }

  protected override remove({ businessId }: Owner, { id }: ReservationSpace) {
    return ConnectionManager.getInstance(ReservationsApi).deleteReservationSpace(businessId, id);
  }
  protected override removeQuestion() {
    return texts.reservations_space_delete_confirm;
  }

  protected override announce({ id }: ReservationSpace, action: EventAction) {
    // Announced as a change of reservations, the event that both the reservation list and the
    // space list name in about.
    EventManager.getInstance().dispatchEvent(EventType.RESERVATION_CHANGED, { action, spaceId: id! });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private count(name: Count, placeholder: string) {
    return <AmountField {...this.bindValue(name)} kind="count" placeholder={placeholder} />;
  }

  /**
   * Leaving out the online section removes its controls, not its fields: they remain in FIELDS, so
   * a new space still sends them.
   */
  renderRules() {
    return (
      <>
        <Section title={texts.reservations_space_stay} fields>
          <Pair>
            {this.count('defaultDurationMinutes', texts.reservations_duration_minutes)}
            {this.count('slotIntervalMinutes', texts.reservations_space_interval)}
          </Pair>
          <Pair>
            {this.count('minPartySize', texts.reservations_space_party_min)}
            {this.count('maxPartySize', texts.reservations_space_party_max)}
          </Pair>
        </Section>
        {/* Guests book and cancel at the site of the shops alone, which not every build has. */}
        {!!DeveloperConstants.TANDREL_SHOP && (
          <Section title={texts.reservations_space_online} fields>
            {this.count('minAdvanceMinutes', texts.reservations_space_min_advance)}
            {this.count('maxAdvanceDays', texts.reservations_space_max_advance)}
            {this.count('cancelCutoffMinutes', texts.reservations_space_cutoff)}
          </Section>
        )}
      </>
    );
  }

  /**
   * The amounts are drawn only while a deposit is required. Nothing here clears them when the
   * switch goes off.
   */
  renderDeposit() {
    return (
      <>
        <Section title={texts.reservations_deposit}>
          <SwitchRowComponent {...this.bindSwitch('depositRequired')} title={texts.reservations_space_deposit} />
        </Section>
        {this.state.draft.depositRequired && (
          <Section fields>
            <Pair>
              <AmountField {...this.bindValue('depositAmount')} placeholder={texts.reservations_space_deposit_amount} />
              {this.count('depositPercent', texts.reservations_space_deposit_percent)}
            </Pair>
            <Text style={this.styles.hint}>{texts.reservations_space_deposit_text}</Text>
          </Section>
        )}
      </>
    );
  }

  /**
   * Needs a schedule in the draft, which holds because renderHours draws the days only when there
   * is one. The change goes through copyWith and change instead of an assignment, since the draft
   * may hold the very object that this.record holds.
   */
  private updateDay(day: Day, hours: [start: string | null, end: string | null]) {
    const [start, end] = hours;
    const schedule = this.state.draft.schedule!.copyWith({ [`${day}Start`]: start, [`${day}End`]: end });
    this.change({ schedule });
  }

  /**
   * WEEK_DAYS starts one day later than the numbering of getDayOfWeekByIndex, so position 0 asks
   * for index 1 and position 6 wraps round to index 0.
   */
  renderDay = (day: Day, at: number) => {
    const schedule = this.state.draft.schedule!;
    // A day counts as open only if both ends are set. Switching it off writes null to both;
    // switching it on keeps what the control hands over and fills gaps from USUAL, so an open day
    // without hours becomes 09:00 to 17:00.
    const [start, end] = [schedule[`${day}Start`], schedule[`${day}End`]];
    const { ref } = this.register(`schedule ${day}`);
    return (
      <ScheduleInputComponent
        key={day}
        ref={ref as never}
        title={getDayOfWeekByIndex((at + 1) % 7)}
        startHour={start}
        endHour={end}
        active={start !== null && end !== null}
        optional
        onChange={(from, to, active) => this.updateDay(day, active ? [from || USUAL[0], to || USUAL[1]] : [null, null])}
        testIDPrefix={`reservation-space-edit-${day}`}
      />
    );
  };

  renderHours() {
    const { schedule } = this.state.draft;
    // Off sets the schedule to null. On brings back the stored object itself, so switching off and
    // on again leaves nothing for save to send, but hours edited in between are gone. A space
    // without stored hours gets a new schedule.
    const toggle = (active: boolean) =>
      this.change({
        schedule: active ? (this.record.schedule ?? new ReservationSpaceSchedule()) : null,
      });
    return (
      <>
        <Section>
          <SwitchRowComponent
            title={texts.reservations_space_hours}
            subtitle={texts.reservations_space_hours_text}
            active={!!schedule}
            onChange={toggle}
            testID="reservation-space-edit-hours"
          />
        </Section>
        {schedule && <Section fields>{WEEK_DAYS.map(this.renderDay)}</Section>}
      </>
    );
  }

  fields() {
    const { description } = this.state.draft;
    // Until the description is edited, the field shows it without the hidden line. From then on
    // the draft holds just the typed text, shown as it is, and save adds the line again. The value
    // below must follow the spread of bind to take precedence over it.
    const shown = description === this.record.description ? this.record.displayDescription() : (description ?? '');
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.reservations_space_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <TextInputComponent
            {...this.bind('description')}
            value={shown}
            placeholder={texts.reservations_space_description}
            multiline
          />
          {this.count('capacity', texts.reservations_space_capacity)}
        </Section>
        <Section>
          <SwitchRowComponent {...this.bindSwitch('enabled')} title={texts.reservations_space_enabled} />
          <SwitchRowComponent {...this.bindSwitch('isDefault')} title={texts.reservations_space_default} />
          <SwitchRowComponent {...this.bindSwitch('requireStaffConfirm')} title={texts.reservations_space_confirm} />
        </Section>
        {this.renderRules()}
        {this.renderHours()}
        {this.renderDeposit()}
      </>
    );
  }
}

export default withAppearance(ReservationSpaceEditView, styles);
