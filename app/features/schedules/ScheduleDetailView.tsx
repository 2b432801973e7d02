import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SchedulesApi } from '@/api/schedules';
import AccountCardComponent from '@/features/accounts/AccountCardComponent';
import { getTimeZone } from '@/foundation/format/clock';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule } from '@/foundation/texts/schedule';
import { User } from '@/models/accounts/User';
import { Timezone } from '@/models/places/Timezone';
import { Schedule, type ScheduleSerialized } from '@/models/schedules/Schedule';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import SelectorTimezoneComponent from '@/ui/controls/SelectorTimezoneComponent';
import Section from '@/ui/parts/Section';
import ScheduleCopySelectorComponent, { dayName, type WeekDay } from './ScheduleCopySelectorComponent';
import { accountOf, mayChange, ownerIds, type ScheduleOwnerParams } from './scheduleOwner';

const texts = textsOf(schedule);

interface Params extends ScheduleOwnerParams {
  scheduleSerialized: ScheduleSerialized;
}

type Hours = { start: string; end: string };
/** What a day begins with when it is switched on. */
const USUAL: Hours = { start: '09:00', end: '18:00' };
const WORKING_DAYS: readonly WeekDay[] = ['mon', 'tue', 'wed', 'thu', 'fri'];

const hoursOf = (day: WeekDay, { start, end }: { start: string | null; end: string | null }) => ({
  [`${day}Start`]: start,
  [`${day}End`]: end,
});

/** The weekly hours of a business or a professional. */
class ScheduleDetailView extends RecordForm<Schedule, ScreenProps<Params>, { kept: Partial<Record<WeekDay, Hours>> }> {
  private account = accountOf(this.props.route.params!);
  private copySheet = React.createRef<InstanceType<typeof ScheduleCopySelectorComponent>>();

  about() {
    return {
      name: 'ScheduleDetailView',
      title: this.account instanceof User ? texts.schedule_title : texts.schedule_title_business,
      testID: 'schedule-detail',
      event: 'SCHEDULE_CHANGED',
      key: 'schedule',
    } as const;
  }

  /** A new one begins with an ordinary week. */
  begin() {
    const known = this.props.route.params?.scheduleSerialized.deserialize() ?? new Schedule();
    if (known.id !== null || WEEK_DAYS.some(day => known[`${day}Start`]))
      return known.copyWith({ timezone: known.timezone ?? getTimeZone() });
    const week = Object.assign({}, ...WORKING_DAYS.map(day => hoursOf(day, USUAL)));
    return known.copyWith({ ...week, timezone: getTimeZone() });
  }

  /** The hours of days that were switched off, in case they come back. */
  protected override extra() {
    return { kept: {} };
  }

  save(_: unknown, draft: Schedule) {
    const { userId, businessId } = ownerIds(this.account);
    const api = ConnectionManager.getInstance(SchedulesApi);
    return draft.id === null
      ? api.createSchedule(userId, businessId, draft)
      : api.updateSchedule(userId, businessId, draft.id, draft);
  }

  protected override canSave() {
    return mayChange(this.account);
  }

  private changeDay(day: WeekDay, start: string, end: string, active: boolean) {
    const { draft, kept } = this.state;
    if (active) {
      const isBack = draft[`${day}Start`] === null;
      return this.change(hoursOf(day, isBack ? (kept[day] ?? USUAL) : { start, end }));
    }
    this.setState({ kept: { ...kept, [day]: { start, end } } });
    this.change(hoursOf(day, { start: null, end: null }));
  }

  private copy(from: WeekDay) {
    const { draft } = this.state;
    const [start, end] = [draft[`${from}Start`], draft[`${from}End`]];
    this.copySheet.current?.present({ day: from, hours: `${dayName(from)}: ${start} - ${end}` }, days =>
      this.change(Object.assign({}, ...days.map(day => hoursOf(day, { start, end })))),
    );
  }

  private renderDay = (day: WeekDay) => {
    const { draft } = this.state;
    const { ref, testID } = this.bindValue(`${day}Start`);
    return (
      <ScheduleInputComponent
        key={day}
        ref={ref as never}
        title={dayName(day)}
        startHour={draft[`${day}Start`]}
        endHour={draft[`${day}End`]}
        active={draft[`${day}Start`] !== null}
        optional
        onChange={(start, end, active) => this.changeDay(day, start, end, active)}
        onPressCopy={() => this.copy(day)}
        testIDPrefix={testID}
      />
    );
  };

  fields() {
    const { ref, testID } = this.bindValue('timezone');
    const { timezone } = this.state.draft;
    return (
      <>
        {this.account && (
          <Section>
            <AccountCardComponent account={this.account} />
          </Section>
        )}
        <Section fields>{WEEK_DAYS.map(this.renderDay)}</Section>
        <Section fields>
          <SelectorTimezoneComponent
            ref={ref as never}
            timezone={timezone ? new Timezone().deserialize({ code: timezone }) : null}
            onChange={({ code }) => this.change({ timezone: code })}
            required
            testID={testID}
          />
        </Section>
        <ScheduleCopySelectorComponent ref={this.copySheet} />
      </>
    );
  }
}

export default withAppearance(ScheduleDetailView);
