/*
 * Shows the week around the chosen day as a row of day cells between two arrows. It stores no
 * choice of its own: a tap, an arrow or a swipe calls onChange, and the row moves once the parent
 * passes the new day back as value. Arrows and swipes share one path: target finds the day a week
 * away, held between first and last, and turn reports it if it is another day than value.
 */
import { Text, View } from 'react-native';
import { dayDifference, getPrettyDateForTitle, startOfDay } from '@/foundation/format/dates';
import { getDateWeekBoundaries } from '@/foundation/format/periods';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { followFinger } from '@/ui/base/followFinger';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import WeekDaysComponent from '../WeekDaysComponent';

interface DayStripProps {
  /** The chosen day, whose week is shown. */
  value: Date;
  /** The days that can be chosen. */
  first: Date;
  last: Date;
  onChange: (day: Date) => void;
  testID?: string;
}

const SWIPE = 40;
const DAYS = [0, 1, 2, 3, 4, 5, 6];

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'flex-end', paddingHorizontal: 4 },
  week: { flex: 1, touchAction: 'pan-y', userSelect: 'none' },
  days: { height: 44, flexDirection: 'row' },
  cell: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  day: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 17,
  },
  today: { borderColor: colors.thirdText },
  selected: { backgroundColor: colors.primaryAccent, borderColor: colors.primaryAccent },
  text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  selected_text: { color: colors.textOnDark },
  closed_text: { color: colors.thirdText },
});

/** One week, of which a day is chosen. A swipe or the arrows turn to the next one and keep the day of the week. */
class HorizontalCalendarComponent extends BaseComponent<DayStripProps> {
  private swipe = followFinger({
    // Taps and vertical scrolling are left alone: a move of 30 across and 12 down is claimed, one
    // of 30 across and 15 down is not.
    onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 10 && Math.abs(dx) > 2 * Math.abs(dy),
    // Dragging left leads forward, as when turning a page; a drag of exactly SWIPE still does
    // nothing. turn is declared further down, which works because it is looked up on release and
    // not while this field is set.
    onPanResponderRelease: (_, { dx }) => Math.abs(dx) > SWIPE && this.turn(dx < 0 ? 1 : -1),
  });

  /**
   * The result is midnight of a day within the limits. If first is Wednesday the 10th and value
   * Friday the 12th, one week back would be the 5th, so it gives the 10th.
   */
  private target(weeks: number) {
    const { value, first, last } = this.props;
    const day = startOfDay(value, 7 * weeks);
    return day < startOfDay(first) ? startOfDay(first) : day > last ? startOfDay(last) : day;
  }

  private turn = (weeks: number) => {
    const day = this.target(weeks);
    // At either limit the target is the current day again, so a swipe there reports nothing.
    if (dayDifference(day, this.props.value)) this.props.onChange(day);
  };

  renderArrow(weeks: 1 | -1) {
    const { value, testID } = this.props;
    const isBack = weeks < 0;
    return (
      <IconButton
        icon={isBack ? 'chevron-left' : 'chevron-right'}
        label={isBack ? texts.word_previous : texts.word_next}
        disabled={!dayDifference(this.target(weeks), value)}
        onPress={() => this.turn(weeks)}
        testID={testID && `${testID}-${isBack ? 'previous' : 'next'}`}
      />
    );
  }

  renderDay(day: Date) {
    const { value, first, last, onChange, testID } = this.props;
    // first may carry a time of day, such as now at 15:00. Without rounding it down, today's cell,
    // which stands at midnight, would be closed.
    const isOpen = day >= startOfDay(first) && day <= last;
    const isSelected = !dayDifference(day, value);
    // Seven days in a row have seven different weekdays, so getDay is unique as a key, and a cell
    // keeps its key when the week turns.
    return (
      <Touchable
        key={day.getDay()}
        style={this.styles.cell}
        disabled={!isOpen}
        aria-pressed={isSelected}
        accessibilityLabel={getPrettyDateForTitle(day)}
        onPress={() => !isSelected && onChange(day)}
        testID={testID && `${testID}-day`}
      >
        <View
          style={[
            this.styles.day,
            !dayDifference(day, new Date()) && this.styles.today,
            isSelected && this.styles.selected,
          ]}
        >
          <Text style={[this.styles.text, !isOpen && this.styles.closed_text, isSelected && this.styles.selected_text]}>
            {day.getDate()}
          </Text>
        </View>
      </Touchable>
    );
  }

  override render() {
    const isInitialMonday = ApplicationManager.getInstance().isInitialMonday();
    // The week starts on Monday or Sunday by the session's setting; the cells are then counted
    // from that first day.
    const { startDate } = getDateWeekBoundaries(this.props.value, isInitialMonday);
    return (
      <View style={this.styles.container}>
        {this.renderArrow(-1)}
        <View style={this.styles.week} {...this.swipe}>
          <WeekDaysComponent />
          <View style={this.styles.days}>{DAYS.map(day => this.renderDay(startOfDay(startDate, day)))}</View>
        </View>
        {this.renderArrow(1)}
      </View>
    );
  }
}

export default withAppearance(HorizontalCalendarComponent, styles);
