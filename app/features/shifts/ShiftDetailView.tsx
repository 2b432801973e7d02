/*
 * Edits one shift, new or saved, as a form over a draft that WeekForm keeps in its state. The
 * draft starts in begin, fields draws it, and edits made here go back through change, which makes
 * the next drawing show them. A day's hours are read with hoursOf whatever the type of shift, then
 * written as lists of spans for a rotating shift or in the fixed form for the other. On saving,
 * the hours are written once more in the form that the type requires and gaps are filled, before
 * the shift goes to the server.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { dayName, type WeekDay } from '@/features/schedules/ScheduleCopySelectorComponent';
import { WeekForm } from '@/features/schedules/WeekForm';
import { EventAction } from '@/foundation/EventManager';
import { zoneOfShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import { Timezone } from '@/models/places/Timezone';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { Shift, type ShiftEntry, ShiftScheduleType, type ShiftSerialized } from '@/models/team/Shift';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import IconButton from '@/ui/controls/IconButton';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import SelectorTimezoneComponent from '@/ui/controls/SelectorTimezoneComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { hoursOf, toEntries, toFixed } from './weekHours';

const texts = textsOf(shiftPlans);

interface Params {
  /** A saved shift. */
  shiftSerialized?: ShiftSerialized;
}

/**
 * What usual hands to WeekForm, while MORNING below is what the plus button adds to a rotating
 * day.
 */
const USUAL: ShiftEntry = { start: '08:00', end: '17:00' };
const MORNING: ShiftEntry = { start: '08:00', end: '12:00' };

const styles = (colors: Palette) => ({
  day: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  day_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  hours: { flex: 1 },
});

/** When somebody works in this shift, and how clocking in and out goes. */
class ShiftDetailView extends WeekForm<Shift, ScreenProps<Params>> {
  about() {
    return {
      name: 'ShiftDetailView',
      title: this.isNew ? texts.shift_create_title : texts.shift_title,
      testID: 'shift-detail',
      event: 'SHIFT_CHANGED',
      key: 'shift',
    } as const;
  }

  begin() {
    // Opened without a saved shift, the screen has nothing to deserialize and goes on to build a
    // new one.
    const known = this.props.route.params?.shiftSerialized?.deserialize();
    // A saved zone is kept; the shop's zone steps in only where none was stored, so the required
    // zone field does not start empty.
    if (known) return known.copyWith({ timezone: known.timezone ?? zoneOfShop() });
    const { FIXED: scheduleType } = ShiftScheduleType;
    // Clocking starts switched on, which also makes the minute fields visible from the outset.
    return new Shift().copyWith({ scheduleType, timezone: zoneOfShop(), clockInClockOut: true });
  }

  protected usual() {
    return USUAL;
  }

  /**
   * The hours are rebuilt from the draft rather than sent as they stand. A fixed shift also sets
   * scheduleEntries to null, so spans from a time when it rotated do not stay behind.
   */
  save({ businessId }: Owner, draft: Shift) {
    const api = ConnectionManager.getInstance(TeamApi);
    // Days of which only one end is set are days off.
    const week = draft.isRotating()
      ? { scheduleEntries: toEntries(day => hoursOf(draft, day)) }
      : { ...toFixed(day => hoursOf(draft, day)), scheduleEntries: null };
    // The week comes after the draft's own values and overrides them. Minutes left unset become 0,
    // while a 0 that was typed stays as it is, and a switch that was never touched is sent as
    // false rather than undefined.
    const shift = draft.copyWith({
      ...week,
      killThresholdMinutes: draft.killThresholdMinutes ?? 0,
      earlyClockInMinutes: draft.earlyClockInMinutes ?? 0,
      lateClockOutGraceMinutes: draft.lateClockOutGraceMinutes ?? 0,
      freeTimeMinutes: draft.freeTimeMinutes ?? 0,
      clockInClockOut: draft.clockInClockOut === true,
      requiresCashReconciliation: draft.requiresCashReconciliation === true,
    });
    // Creating needs no id; updating takes it from the draft, which keeps the id of the record it
    // began as.
    return this.isNew
      ? api.createBusinessShift(businessId, shift)
      : api.updateBusinessShift(businessId, draft.id, shift);
  }

  protected override remove({ businessId }: Owner, { id }: Shift) {
    return ConnectionManager.getInstance(TeamApi).deleteBusinessShift(businessId, id);
  }

  /**
   * Deleting a shift that people work in deserves a clearer question. Of three members who name
   * this shift, one of them not active, the count is 2; with a count of 0 the inherited question
   * is asked instead. The members are those the session already holds, so no request is made.
   */
  protected override removeQuestion() {
    const members = ApplicationManager.getInstance().getBusinessUsers();
    const count = members.filter(({ shiftId, status }) => {
      return shiftId === this.record.id && status === BusinessUserStatus.ACTIVE;
    }).length;
    return count ? fillText(texts.shift_delete_question, { count }) : super.removeQuestion();
  }

  protected override leave(shift: Shift, action: EventAction) {
    const { navigation } = this.props;
    // A deleted shift has no summary to show, so the way leads back to the list; after saving, the
    // summary receives the shift in its serialized form.
    if (action === EventAction.DELETE) navigate(navigation, Screens.SHIFT_MANAGER, {});
    else leaveFor(navigation, Screens.SHIFT_SUMMARY, { shiftSerialized: shift.getSerialized() });
  }

  /**
   * Hours are read from the draft before the change, while it still has its old type, and are then
   * written in the form of the new one. Type and hours go into a single change, so no drawing sees
   * a rotating shift with fixed hours or the reverse.
   */
  private changeType = (scheduleType: ShiftScheduleType) => {
    const { draft } = this.state;
    const hours = (day: WeekDay) => hoursOf(draft, day);
    const isRotating = scheduleType === ShiftScheduleType.ROTATING;
    this.change({ scheduleType, ...(isRotating ? { scheduleEntries: toEntries(hours) } : toFixed(hours)) });
  };

  // Several spans a day --------------------------------------------------------------------------------------------------

  private changeEntries(day: WeekDay, entries: ShiftEntry[]) {
    // Replaces one day and copies the others. A shift that has no entries yet works too, since
    // spreading null or undefined adds nothing.
    this.change({ scheduleEntries: { ...this.state.draft.scheduleEntries, [day]: entries } });
  }

  /**
   * An arrow function, because fields passes it to map by itself and it would otherwise lose its
   * this.
   */
  private renderRotatingDay = (day: WeekDay) => {
    // An empty list leaves the day with its name and plus button alone, which is how a day off
    // looks.
    const entries = hoursOf(this.state.draft, day);
    const name = dayName(day);
    return (
      <View key={day}>
        <View style={this.styles.day}>
          <Text style={this.styles.day_text}>{name}</Text>
          <IconButton
            icon="plus-circle-outline"
            label={fillText(texts.shift_add_hours, { day: name })}
            accent
            onPress={() => this.changeEntries(day, [...entries, MORNING])}
            testID={`shift-detail-${day}-add`}
          />
        </View>
        {entries.map((entry, place) => this.renderEntry(day, entries, entry, place))}
      </View>
    );
  };

  private renderEntry(day: WeekDay, entries: ShiftEntry[], { start, end }: ShiftEntry, place: number) {
    // Each keeps its place among the fields, so that a wrong hour is found.
    const { ref } = this.bindValue(`${day}-${place}` as keyof Shift & string);
    // Spans are told apart by place, not by value: pressing plus twice gives two equal mornings,
    // and removing one must leave the other. Taking place 1 out of three leaves places 0 and 2,
    // which are numbered 0 and 1 at the next drawing. Test names count from 1, so the first span
    // on a day ends in -1.
    const others = entries.filter((_, at) => at !== place);
    return (
      <View key={place} style={this.styles.entry}>
        <ScheduleInputComponent
          ref={ref as never}
          startHour={start}
          endHour={end}
          onChange={(from, to) =>
            this.changeEntries(
              day,
              entries.map((entry, at) => (at === place ? { start: from, end: to } : entry)),
            )
          }
          style={this.styles.hours}
          testIDPrefix={`shift-detail-${day}-${place + 1}`}
        />
        <IconButton
          icon="close"
          label={`${texts.word_remove}: ${dayName(day)} ${start}`}
          onPress={() => this.changeEntries(day, others)}
          testID={`shift-detail-${day}-${place + 1}-remove`}
        />
      </View>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderMinutes(
    name: 'earlyClockInMinutes' | 'lateClockOutGraceMinutes' | 'freeTimeMinutes' | 'killThresholdMinutes',
    title: string,
  ) {
    // A value that is missing stays missing in the draft while she edits; save is what turns it
    // into 0.
    return <AmountField {...this.bindValue(name)} kind="count" placeholder={title} />;
  }

  /**
   * Which fields appear follows the draft: the cash switch and the minutes need clocking to be on.
   * Switching it off merely hides them, and their values stay in the draft, so they return when it
   * is switched on again.
   */
  fields() {
    const { draft } = this.state;
    // Only the ref and test name are taken from the binding, because the draft keeps a zone as its
    // code while the selector works with a Timezone. The code is wrapped on the way in and
    // unwrapped in onChange.
    const { ref, testID } = this.bindValue('timezone');
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.shift_name} required />
          <SelectorTimezoneComponent
            ref={ref as never}
            timezone={draft.timezone ? new Timezone().deserialize({ code: draft.timezone }) : null}
            onChange={({ code }) => this.change({ timezone: code })}
            required
            testID={testID}
          />
        </Section>
        <Section title={texts.shift_hours} fields>
          <SwitchTabComponent
            leftOption={{ label: texts.shift_fixed, icon: 'calendar-blank-outline', value: ShiftScheduleType.FIXED }}
            rightOption={{ label: texts.shift_rotating, icon: 'calendar-sync', value: ShiftScheduleType.ROTATING }}
            value={draft.scheduleType}
            onChange={this.changeType}
            flush
            testID="shift-detail-type"
          />
          {WEEK_DAYS.map(draft.isRotating() ? this.renderRotatingDay : this.renderDay)}
        </Section>
        <Section title={texts.shift_clocking}>
          <SwitchRowComponent {...this.bindSwitch('clockInClockOut')} title={texts.shift_clocks} />
          {draft.clockInClockOut && (
            <SwitchRowComponent {...this.bindSwitch('requiresCashReconciliation')} title={texts.shift_counts_cash} />
          )}
        </Section>
        {draft.clockInClockOut && (
          <Section fields>
            <Pair>
              {this.renderMinutes('earlyClockInMinutes', texts.shift_early)}
              {this.renderMinutes('lateClockOutGraceMinutes', texts.shift_late)}
            </Pair>
            <Pair>
              {this.renderMinutes('freeTimeMinutes', texts.shift_break)}
              {this.renderMinutes('killThresholdMinutes', texts.shift_forgotten)}
            </Pair>
          </Section>
        )}
        {this.renderCopySheet()}
      </>
    );
  }
}

export default withAppearance(ShiftDetailView, styles);
