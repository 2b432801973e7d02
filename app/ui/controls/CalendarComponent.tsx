/*
 * Shows a sheet in which one day is chosen from a range, with a way through years and months when
 * the range is long. Opening it turns the options into whole days and puts the nearest month with
 * open days into the state; each render works the range out again from the same options. The state
 * says which month is shown and whether days, months or years are on offer, and the heading, the
 * arrows and the grids change it. A picked day closes the sheet and goes to the caller as a copy.
 */
import { Text, View } from 'react-native';
import { endOfDay, formatDateMonthYear, localizedFormat, startOfDay } from '@/foundation/format/dates';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import GridComponent from '../lists/GridComponent';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import { SheetComponent } from '../sheets/SheetComponent';
import styles, { getContainerHeight } from './CalendarComponent.styles';
import CalendarMonth, { monthOf } from './CalendarMonth';
import LinkButtonComponent from './LinkButtonComponent';
import { Touchable } from './Touchable';

export interface CalendarOptions {
  /** These three are today unless given. */
  date?: Date;
  minDate?: Date;
  maxDate?: Date;
  title?: string;
  /** Receives a date of its own, which it may change. */
  onSelectDate?: (date: Date) => void;
  /** Closed by its close control. */
  onPressClose?: () => void;
}

interface State {
  month: Date;
  /** What is chosen now: a day, or which month is shown. */
  choosing: 'day' | 'month' | 'year';
}

/**
 * Both ends belong to the range: first is the start of its day and last the end of its day.
 */
interface Range {
  first: Date;
  last: Date;
}

/** The month of that date, or the nearest one that has days to choose from. */
const within = ({ first, last }: Range, date: Date) => monthOf(new Date(Math.min(Math.max(+date, +first), +last)));

/** Asks for one day between two others. */
class CalendarComponent extends SheetComponent<{ testIDPrefix?: string }, CalendarOptions, State> {
  /**
   * Stands in until the sheet is opened, which sets both values from the options.
   */
  override state: State = { month: monthOf(new Date()), choosing: 'day' };

  override present(options: CalendarOptions = {}) {
    super.present(options);
  }

  /**
   * Turns options into whole days. From 10 May 18:00 to 20 May 9:00 becomes the start of 10 May to
   * the end of 20 May, so the hours given never close a day at either end.
   */
  private range({ date = new Date(), minDate = new Date(), maxDate = new Date() }: CalendarOptions) {
    const first = startOfDay(minDate);
    // The range holds at least one day: with a minDate of next week and no maxDate, today would be
    // the end and lie before the start, so the first day serves as the last too.
    return { first, last: endOfDay(maxDate < first ? first : maxDate), date: startOfDay(date) };
  }

  /**
   * Drops the month and the grid left from the time before. A date outside the range shows the
   * month of the nearer end.
   */
  protected override opened(options: CalendarOptions) {
    const range = this.range(options);
    this.setState({ month: within(range, range.date), choosing: 'day' });
  }

  /**
   * The height is 28 + 470 + 16 = 514. It reads the state, so content panning changes as soon as
   * the days give way to months or years.
   */
  protected override look({ title }: CalendarOptions) {
    return {
      snapPoints: [28 + getContainerHeight() + 16],
      label: title || texts.word_date,
      enableContentPanning: this.state.choosing === 'day',
      testID: this.testID('sheet'),
    };
  }

  private testID(role: string) {
    const { testIDPrefix = 'calendar' } = this.props;
    return `${testIDPrefix}-${role}`;
  }

  /**
   * Dismisses before telling the caller. The copy matters because the day belongs to the month
   * grid, and the caller may change what it receives.
   */
  private select(options: CalendarOptions, day: Date) {
    this.dismiss();
    options.onSelectDate?.(new Date(day));
  }

  /**
   * A picked day does not come through here, so onPressClose is not called for it.
   */
  private close(options: CalendarOptions) {
    this.dismiss();
    options.onPressClose?.();
  }

  private show = (month: Date) => this.setState({ month });

  /**
   * Draws one of the two arrows, which leads to the first day of the neighbouring month.
   */
  renderStep(step: 1 | -1, { first, last }: Range) {
    const { month } = this.state;
    // A month of -1 or 12 rolls over into the neighbouring year, so one step back from January
    // 2024 gives December 2023.
    const other = new Date(month.getFullYear(), month.getMonth() + step, 1);
    // Back is compared with the start of the first month, not with the first day: if that is 5
    // October, 1 October lies before it, yet October has days to choose. Forward, 1 March lies
    // after the end of 29 February and is refused.
    const disabled = other < monthOf(first) || other > last;
    return (
      <Touchable
        style={[this.theme.icon_button, disabled && { opacity: 0.3 }]}
        disabled={disabled}
        accessibilityLabel={`${step < 0 ? texts.word_previous : texts.word_next}: ${formatDateMonthYear(other)}`}
        onPress={() => this.show(other)}
        testID={this.testID(step < 0 ? 'previous' : 'next')}
      >
        <Icon name={step < 0 ? 'chevron-left' : 'chevron-right'} size={28} color={this.colors.primaryText} />
      </Touchable>
    );
  }

  /**
   * The month's name doubles as the switch between the days and the coarser grids.
   */
  renderHeading(range: Range) {
    const { month, choosing } = this.state;
    // With the whole range in one month there is nothing to switch to, so the heading is disabled
    // and loses its underline.
    const single = monthOf(range.first) >= monthOf(range.last);
    const sameYear = range.first.getFullYear() === range.last.getFullYear();
    // From the days it leads to the years, or straight to the months if the range stays within one
    // year. From either grid it leads back to the days without a change of month.
    const next = choosing !== 'day' ? 'day' : sameYear ? 'month' : 'year';
    return (
      <View style={this.styles.heading}>
        {this.renderStep(-1, range)}
        <Touchable
          style={this.styles.heading_button}
          disabled={single}
          aria-expanded={choosing !== 'day'}
          onPress={() => this.setState({ choosing: next })}
          testID={this.testID('month')}
        >
          <FitText style={[this.styles.heading_text, single && this.styles.heading_plain_text]}>
            {formatDateMonthYear(month)}
          </FitText>
        </Touchable>
        {this.renderStep(1, range)}
      </View>
    );
  }

  /**
   * Choosing a year keeps the month if the range allows it and then asks for the month. From
   * February 2024, choosing 2022 in a range that starts on 5 October 2022 gives October 2022.
   */
  renderYears(range: Range, width: number) {
    const { month } = this.state;
    const [from, to] = [range.first.getFullYear(), range.last.getFullYear()];
    // Both end years count: 2022 to 2024 makes 2024 - 2022 + 1 = 3 entries.
    const years = Array.from({ length: to - from + 1 }, (_, n) => from + n);
    return (
      <GridComponent
        key="years"
        data={years.map(value => ({ value, label: String(value) }))}
        size={Math.floor(width / 4)}
        height={60}
        selected={month.getFullYear()}
        onPressItem={({ value }) =>
          this.setState({ month: within(range, new Date(value, month.getMonth(), 1)), choosing: 'month' })
        }
        testID={this.testID('year')}
      />
    );
  }

  /**
   * Offers the months of the shown year that have at least one day in the range; choosing one
   * returns to the days.
   */
  renderMonths({ first, last }: Range, width: number) {
    const { month } = this.state;
    // Keeps all twelve, because an option's value is its month number and serves as the index
    // here. If the options start with October, its value is 9 and months[9] is still October; an
    // index into the filtered list would miss.
    const months = Array.from({ length: 12 }, (_, n) => new Date(month.getFullYear(), n, 1));
    return (
      <GridComponent
        key="months"
        data={months
          .filter(value => value >= monthOf(first) && value <= last)
          .map(value => ({ value: value.getMonth(), label: localizedFormat(value, 'LLL') }))}
        size={Math.floor(width / 3)}
        height={80}
        selected={month.getMonth()}
        onPressItem={({ value }) => this.setState({ month: months[value], choosing: 'day' })}
        testID={this.testID('month-option')}
      />
    );
  }

  protected override content(options: CalendarOptions) {
    const { month, choosing } = this.state;
    const range = this.range(options);
    // Takes off the container's padding of 16 on either side. The grids divide the rest by 3 or 4
    // and round down, so that a row of cells does not come out wider than this.
    const width = this.theme.tablet_dimension_width.width - 2 * 16;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
          {options.title}
        </Text>
        <View style={this.styles.area}>
          {this.renderHeading(range)}
          {choosing === 'day' && (
            <CalendarMonth
              month={month}
              selected={range.date}
              first={range.first}
              last={range.last}
              onSelect={day => this.select(options, day)}
              onShow={this.show}
              testID={this.testID('day')}
            />
          )}
          {choosing === 'month' && this.renderMonths(range, width)}
          {choosing === 'year' && this.renderYears(range, width)}
        </View>
        <View style={this.styles.controls}>
          <LinkButtonComponent
            title={texts.word_close}
            onPress={() => this.close(options)}
            lite={isLiteFocus()}
            testID={this.testID('close')}
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(CalendarComponent, styles);
