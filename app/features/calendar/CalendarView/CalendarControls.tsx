/*
 * Holds the two controls that steer the calendar: one for its period, one for its layout. Both are
 * controlled: they show the date or view type they are given and report a wish through onChange or
 * onPress, and the parent passes the new value back. The period selector steps by its mode or
 * opens a date picker; the view type is a pill with choices.
 */
import React from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { formatCompactDateRange, formatDateMonthYear, formatOrderDate, startOfDay } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { getDateWeekBoundaries } from '@/foundation/format/periods';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { isInitialMonday } from '@/shell/session/options';
import { CalendarViewType } from '@/shell/session/viewChoices';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import ChoicePill from '@/ui/controls/ChoicePill';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';

const texts = textsOf(calendar);

// The period -----------------------------------------------------------------------------------------------------------

type PeriodMode = 'day' | 'week' | 'month';

interface PeriodProps {
  mode: PeriodMode;
  date: Date;
  onChange: (date: Date) => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix: string;
}

const periodStyles = (colors: Palette) => ({
  container: { height: 60, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8 },
  date: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/**
 * How far the date picker reaches into the past and into the future.
 */
const YEARS = 5;

/** The day, week or month on show, with the way to the next one and to any other. */
class CalendarPeriodSelector extends BaseComponent<PeriodProps> {
  /**
   * Held so that handlePick can open the picker, which render mounts beside the arrows.
   */
  private calendar = React.createRef<InstanceType<typeof CalendarComponent>>();

  /**
   * Moves by one unit of the mode: a day, seven days or a month.
   */
  private step(by: 1 | -1) {
    const { mode, date, onChange } = this.props;
    // Goes to the first of the month, because a 31 January moved by a month would otherwise run
    // over into March. Date carries the year over too: December plus one is month 12, which is
    // January of the next year.
    if (mode === 'month') onChange(new Date(date.getFullYear(), date.getMonth() + by, 1));
    else onChange(startOfDay(date, by * (mode === 'week' ? 7 : 1)));
  }

  /**
   * The words between the arrows. A week is written in one of two ways, depending on whether it
   * crosses into another month.
   */
  private get text() {
    const { mode, date } = this.props;
    if (mode === 'month') return formatDateMonthYear(date);
    if (mode === 'day') return capitalize(formatOrderDate(date));
    // The bounds follow the setting for the first day of the week, as the calendar's own columns
    // do.
    const { startDate, endDate } = getDateWeekBoundaries(date, isInitialMonday());
    // The columns name the days: what people have to know is which month it is.
    if (startDate.getMonth() === endDate.getMonth())
      return `${formatDateMonthYear(startDate)} · ${startDate.getDate()} – ${endDate.getDate()}`;
    // Reached by a week such as 30 March to 5 April, where a single month name would be wrong for
    // some of its days.
    return formatCompactDateRange(startDate, endDate);
  }

  private handlePick = () => {
    // The bounds are whole years around the present one: in 2026 the picker runs from 1 January
    // 2021 to 31 December 2031.
    const now = new Date();
    this.calendar.current?.present({
      title: texts.word_date,
      date: this.props.date,
      minDate: new Date(now.getFullYear() - YEARS, 0, 1),
      maxDate: new Date(now.getFullYear() + YEARS, 11, 31),
      onSelectDate: this.props.onChange,
    });
  };

  override render() {
    const { style, testIDPrefix } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <IconButton
          icon="chevron-left"
          label={texts.word_previous}
          onPress={() => this.step(-1)}
          testID={`${testIDPrefix}-previous`}
        />
        <Touchable style={this.styles.date} onPress={this.handlePick} testID={`${testIDPrefix}-date`}>
          <FitText style={this.styles.text}>{this.text}</FitText>
        </Touchable>
        <IconButton
          icon="chevron-right"
          label={texts.word_next}
          onPress={() => this.step(1)}
          testID={`${testIDPrefix}-next`}
        />
        <CalendarComponent ref={this.calendar} testIDPrefix={`${testIDPrefix}-calendar`} />
      </View>
    );
  }
}
/**
 * The wrapped component is what other files use; the wrapper supplies the styles that periodStyles
 * makes from the palette.
 */
export const CalendarPeriodSelectorComponent = withAppearance(CalendarPeriodSelector, periodStyles);

// The view type ----------------------------------------------------------------------------------------------------------

interface ViewTypeProps {
  viewType: CalendarViewType;
  /** Offers the events of calendars that are kept elsewhere. */
  showExternal: boolean;
  onPress: (viewType: CalendarViewType) => void;
  testIDPrefix: string;
}

/**
 * A function, so the titles are read from texts at each drawing and not once when the module
 * loads.
 */
const views = () => [
  { value: CalendarViewType.TIMELINE, title: texts.calendar_day, icon: 'calendar-today' },
  { value: CalendarViewType.BUSY, title: texts.calendar_week, icon: 'calendar-week' },
  { value: CalendarViewType.MONTH, title: texts.calendar_month, icon: 'calendar-month-outline' },
  { value: CalendarViewType.SUMMARY, title: texts.calendar_summary, icon: 'format-list-bulleted' },
  { value: CalendarViewType.EXTERNAL, title: texts.calendar_external, icon: 'calendar-import' },
];

/** How the calendar is laid out, and the other ways. */
export const CalendarViewTypeInlineButtonComponent = ({
  viewType,
  showExternal,
  onPress,
  testIDPrefix,
}: ViewTypeProps) => (
  <ChoicePill
    label={texts.calendar_view}
    choices={views().filter(({ value }) => showExternal || value !== CalendarViewType.EXTERNAL)}
    value={viewType}
    onChange={onPress}
    testID={testIDPrefix}
  />
);
