/*
 * Creates, changes or deletes one adjustment of a schedule. What people enter about time lives in
 * the state's form, apart from the record: readAdjustment fills it at the start, and
 * writeAdjustment turns it back into moments whenever the view checks, compares or saves. The type
 * and the reason stay in the draft, and the two halves meet in written. The route brings the
 * adjustment in serialized form, together with the schedule's id and its owner.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import { todayInShop } from '@/foundation/format/shopDays';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import {
  ScheduleAdjustment,
  type ScheduleAdjustmentSerialized,
  ScheduleAdjustmentType,
} from '@/models/schedules/ScheduleAdjustment';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { type AdjustmentForm, frequencies, readAdjustment, writeAdjustment } from './adjustmentDates';
import { bookedWithin } from './bookedWithin';
import { accountOf, mayChange, ownerIds, type ScheduleOwnerParams } from './scheduleOwner';

const texts = textsOf(schedule);

interface Params extends ScheduleOwnerParams {
  /**
   * Carries new adjustments too: the list prepares one with its type and times before it opens
   * this screen.
   */
  scheduleAdjustmentSerialized: ScheduleAdjustmentSerialized;
  scheduleId: number;
}

/**
 * How far ahead the date fields reach.
 */
const YEARS = 10;

/** Hours that differ from the usual ones, once or again and again. */
class ScheduleAdjustmentDetailView extends RecordForm<
  ScheduleAdjustment,
  ScreenProps<Params>,
  { form: AdjustmentForm }
> {
  /**
   * Worked out once, when the view is made; saving, deleting and the check for bookings all use
   * this same owner.
   */
  private account = accountOf(this.props.route.params!);

  /**
   * The title follows the type of the record. None of the fields below changes that type, so it
   * has to be chosen before the screen opens.
   */
  about() {
    const isOpen = this.record.type === ScheduleAdjustmentType.AVAILABLE;
    return {
      name: 'ScheduleAdjustmentDetailView',
      title: isOpen ? texts.schedule_open_hours : texts.schedule_closed_hours,
      testID: 'schedule-adjustments-detail',
      event: 'SCHEDULE_ADJUSTMENT_CHANGED',
      key: 'scheduleAdjustment',
    } as const;
  }

  /**
   * A blank adjustment steps in only where the route has no params.
   */
  begin() {
    return this.props.route.params?.scheduleAdjustmentSerialized.deserialize() ?? new ScheduleAdjustment();
  }
  /**
   * Reads the record that begin supplied, so the form starts with the same hours that consequence
   * later compares against.
   */
  protected override extra() {
    return { form: readAdjustment(this.record) };
  }

  /** A first day after the last one takes that along. */
  private set(change: Partial<AdjustmentForm>) {
    // The updater form builds on the latest state, so two changes in quick succession do not
    // overwrite each other.
    this.setState(({ form: before }) => {
      const form = { ...before, ...change };
      const { date, lastDate } = form;
      // With 10 to 12 May chosen, a new first day of 15 May makes the last day 15 May as well,
      // while 11 May leaves the 12th alone. Changes that carry no date skip this.
      return { form: change.date && date && lastDate && lastDate < date ? { ...form, lastDate: date } : form };
    });
  }

  /**
   * Compares the moments that would be saved, not the raw fields, so whole days and hours pass the
   * same test. An end equal to the start is refused too.
   */
  protected override problem() {
    const { startAt, endAt } = writeAdjustment(this.state.form);
    return endAt > startAt ? null : texts.schedule_end_before_start;
  }

  /**
   * The form's values are spread last and win over those in the draft, which may still hold the
   * times from before the edit.
   */
  private written(draft: ScheduleAdjustment) {
    const { scheduleId } = this.props.route.params!;
    return draft.copyWith({ scheduleId, ...writeAdjustment(this.state.form) });
  }

  /** Only people can ask the customers whether another time will do. */
  protected override async consequence(_: unknown, draft: ScheduleAdjustment) {
    const adjustment = this.written(draft);
    // The unary plus turns dates into milliseconds, because two Date objects for the same moment
    // are not equal by themselves.
    const hours = ({ startAt, endAt, frequency }: ScheduleAdjustment) => `${+startAt!} ${+endAt!} ${frequency}`;
    // A new adjustment has no earlier hours to match, so it never counts as the same.
    const isSame = !this.isNew && hours(adjustment) === hours(this.record);
    // Bookings are looked up only when hours get blocked and when those hours are new or moved.
    // Extra opening hours, or a changed reason alone, end here without a request.
    if (!this.account || isSame || adjustment.type !== ScheduleAdjustmentType.UNAVAILABLE) return null;
    const { length: count } = await bookedWithin(this.account, adjustment);
    // A count of zero gives null, just like the early return above.
    return count ? fillText(texts.schedule_booked_then, { count }) : null;
  }

  /**
   * An id of null marks an adjustment that has not been stored yet and leads to creation. Either
   * way the server gets the result of written, not the bare draft, which lacks the form's times.
   */
  save(_: unknown, draft: ScheduleAdjustment) {
    const { scheduleId } = this.props.route.params!;
    const { userId, businessId } = ownerIds(this.account);
    const api = ConnectionManager.getInstance(SchedulesApi);
    const adjustment = this.written(draft);
    return draft.id === null
      ? api.createScheduleAdjustment(userId, businessId, scheduleId, adjustment)
      : api.updateScheduleAdjustment(userId, businessId, scheduleId, draft.id, adjustment);
  }

  /**
   * Takes the id from the record it is given and the schedule from the route, as nothing from the
   * form matters for deleting.
   */
  protected override remove(_: unknown, { id }: ScheduleAdjustment) {
    const { userId, businessId } = ownerIds(this.account);
    const { scheduleId } = this.props.route.params!;
    return ConnectionManager.getInstance(SchedulesApi).deleteScheduleAdjustment(userId, businessId, scheduleId, id);
  }

  protected override canSave() {
    return mayChange(this.account);
  }

  /**
   * Serves three dates of the form, which differ in placeholder and earliest day. The name is both
   * the key in the form and the place registered with the record form, so it must exist in
   * AdjustmentForm.
   */
  private renderDate(name: 'date' | 'lastDate' | 'finalizationDate', placeholder: string, minDate: Date) {
    // The latest day is counted from the shop's today. From 5 March 2025 it is 5 March 2035; from
    // 29 February 2024 it rolls over to 1 March 2034, as that year has no such day.
    const now = todayInShop();
    // The record's own fields lend their places: the form holds what people type.
    const { ref, testID } = this.register(name);
    return (
      <DateField
        key={name}
        ref={ref as never}
        value={this.state.form[name]}
        onChange={date => this.set({ [name]: date })}
        placeholder={placeholder}
        minDate={minDate}
        maxDate={new Date(now.getFullYear() + YEARS, now.getMonth(), now.getDate())}
        required
        testID={testID}
      />
    );
  }

  /**
   * A last day shows only for whole days that do not repeat, and it cannot be set before the first
   * day. Hours show only when whole days are off.
   */
  renderWhen() {
    const { date, wholeDays, startHour, endHour, allowFrequency } = this.state.form;
    const today = todayInShop();
    // The hours input sets startHour and endHour in the form; from the record's startAt it borrows
    // just the ref and the test id.
    const { ref, testID } = this.bindValue('startAt');
    return (
      <>
        <Section fields>
          {this.renderDate('date', texts.schedule_date, today)}
          {wholeDays && !allowFrequency && this.renderDate('lastDate', texts.schedule_last_date, date ?? today)}
          {!wholeDays && (
            <ScheduleInputComponent
              ref={ref as never}
              startHour={startHour}
              endHour={endHour}
              onChange={(start, end) => this.set({ startHour: start, endHour: end })}
              testIDPrefix={testID}
            />
          )}
        </Section>
        <Section>
          <SwitchRowComponent
            title={texts.schedule_whole_days}
            active={wholeDays}
            onChange={active => this.set({ wholeDays: active })}
            testID="schedule-adjustments-detail-whole-days"
          />
        </Section>
      </>
    );
  }

  /**
   * Switching repetition on or off clears the frequency, so people choose it anew each time. While
   * allowFinalization is true the repetition has no end: turning it on empties finalizationDate,
   * and turning it off puts in today, which the date field then shows.
   */
  renderRepetition() {
    const { allowFrequency, frequency, allowFinalization, date } = this.state.form;
    const { ref, testID } = this.bindValue('frequency');
    return (
      <>
        <Section>
          <SwitchRowComponent
            title={texts.schedule_repeat}
            active={allowFrequency}
            onChange={active => this.set({ allowFrequency: active, frequency: null })}
            testID="schedule-adjustments-detail-repeat"
          />
          {allowFrequency && (
            <SwitchRowComponent
              title={texts.schedule_no_end}
              active={allowFinalization}
              onChange={active =>
                this.set({ allowFinalization: active, finalizationDate: active ? null : todayInShop() })
              }
              testID="schedule-adjustments-detail-no-end"
            />
          )}
        </Section>
        {allowFrequency && (
          <Section fields>
            <ChoiceField
              ref={ref as never}
              value={frequency}
              onChange={value => this.set({ frequency: value })}
              options={frequencies()}
              placeholder={texts.schedule_frequency}
              required
              testID={testID}
            />
            {!allowFinalization && this.renderDate('finalizationDate', texts.schedule_finalize, date ?? todayInShop())}
          </Section>
        )}
      </>
    );
  }

  /**
   * The reason is bound straight to the draft, unlike the dates and hours, which go through set.
   */
  fields() {
    return (
      <>
        {this.renderWhen()}
        {this.renderRepetition()}
        <Section fields>
          <TextInputComponent {...this.bind('reason')} placeholder={texts.schedule_reason} multiline />
        </Section>
      </>
    );
  }
}

export default withAppearance(ScheduleAdjustmentDetailView);
