/*
 * Edits the hours of each weekday in a form whose draft holds a start and an end field for every
 * day. Switching a day, changing its times and copying it to others all end in one method that
 * writes both fields together. Hours of a day that is switched off move to the state beside the
 * draft, from where they return when the day is switched on again. Subclasses supply the hours for
 * a day that has none to return to.
 */
import React from 'react';
import { shownHour } from '@/foundation/format/clock';
import type { WeeklyHours } from '@/models/schedules/WeeklyHours';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import ScheduleCopySelectorComponent, { dayName, type WeekDay } from './ScheduleCopySelectorComponent';

export type Hours = { start: string; end: string };

/** The fields of one day; a day off has no hours. */
export const fieldsOf = (day: WeekDay, { start, end }: Hours | { start: null; end: null }) => ({
  [`${day}Start`]: start,
  [`${day}End`]: end,
});

/**
 * One missing end is enough to make the day count as off, so callers get a full pair or null.
 */
const hoursOf = (week: WeeklyHours, day: WeekDay): Hours | null => {
  const [start, end] = [week[`${day}Start`], week[`${day}End`]];
  return start === null || end === null ? null : { start, end };
};

/** A form for hours that are the same every week, where one day gives its hours to others. */
export abstract class WeekForm<Item extends WeeklyHours & { id: unknown }, P extends ScreenProps> extends RecordForm<
  Item,
  P,
  { kept: Partial<Record<WeekDay, Hours>> }
> {
  private copySheet = React.createRef<InstanceType<typeof ScheduleCopySelectorComponent>>();

  /** What a day begins with when it is switched on. */
  protected abstract usual(): Hours;

  /** The hours of days that were switched off, in case they come back. */
  protected override extra() {
    return { kept: {} };
  }

  /**
   * Merges the days into one object first, so copying to three days is a single change of six
   * fields.
   */
  private put(days: readonly WeekDay[], hours: Hours | { start: null; end: null }) {
    this.change(Object.assign({}, ...days.map(day => fieldsOf(day, hours))));
  }

  private changeDay(day: WeekDay, start: string, end: string, active: boolean) {
    const { draft, kept } = this.state;
    // A day already on takes the reported times. One just switched on ignores them: after 10:00 -
    // 14:00 was switched off it gets those hours back, and without any kept it gets the usual
    // ones.
    if (active) return this.put([day], hoursOf(draft, day) ? { start, end } : (kept[day] ?? this.usual()));
    this.setState({ kept: { ...kept, [day]: { start, end } } });
    this.put([day], { start: null, end: null });
  }

  private copy(from: WeekDay) {
    // Read once, before the sheet opens, so the days receive exactly the hours the sheet
    // displayed, even if the source day is off.
    const hours = hoursOf(this.state.draft, from) ?? this.usual();
    const text = `${dayName(from)}: ${shownHour(hours.start)} - ${shownHour(hours.end)}`;
    this.copySheet.current?.present({ day: from, hours: text }, days => this.put(days, hours));
  }

  protected renderDay = (day: WeekDay) => {
    const hours = hoursOf(this.state.draft, day);
    const { ref, testID } = this.bindValue(`${day}Start`);
    return (
      <ScheduleInputComponent
        key={day}
        ref={ref as never}
        title={dayName(day)}
        startHour={hours?.start}
        endHour={hours?.end}
        active={!!hours}
        optional
        onChange={(start, end, active) => this.changeDay(day, start, end, active)}
        onPressCopy={() => this.copy(day)}
        testIDPrefix={testID}
      />
    );
  };

  protected renderCopySheet() {
    return <ScheduleCopySelectorComponent ref={this.copySheet} />;
  }
}
