/*
 * Draws one month as a grid of days and lets the keyboard walk through it. Each render builds six
 * weeks, leaves the cells of neighbouring months blank and picks one open day as the tab stop.
 * Cells are kept by date as they mount, so that an arrow key can focus its target. If the target
 * is in another month, the parent is asked to show that month, and focus follows after the update.
 */
import { Text, View } from 'react-native';
import { getPrettyDateForTitle, localizedFormat } from '@/foundation/format/dates';
import { weekDayOffset } from '@/foundation/format/periods';
import { nowInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from './Touchable';

const styles = (colors: Palette) => ({
  container: { flex: 1 },
  week: { flex: 1, flexDirection: 'row' },
  weekdays: { height: 30, flexDirection: 'row', alignItems: 'center' },
  weekday_text: {
    flex: 1,
    fontFamily: FontFamily.regular,
    fontSize: 13,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  cell: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  day: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 21 },
  day_today: { borderWidth: 1, borderColor: colors.thirdText },
  day_selected: { backgroundColor: colors.primaryAccent, borderWidth: 0 },
  day_text: { fontFamily: FontFamily.medium, fontSize: 17, color: colors.primaryText },
  day_selected_text: { color: colors.textOnDark },
  day_closed_text: { fontFamily: FontFamily.regular, color: colors.thirdText },
});

interface CalendarMonthProps {
  /**
   * Must be the first day of a month, as the grid counts back from it. Changes are noticed by
   * object, not by date.
   */
  month: Date;
  selected: Date;
  /** The days that can be chosen. */
  first: Date;
  last: Date;
  onSelect: (day: Date) => void;
  /** The keyboard has left this month. */
  onShow: (month: Date) => void;
  testID: string;
}

/**
 * Up and down move by a whole week, which is one row of the grid.
 */
const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

export const monthOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), 1);
/**
 * Counts in calendar days rather than milliseconds, so a day of 23 or 25 hours does not shift the
 * result. Days past the end roll over: 31 May and 1 more gives 1 June.
 */
const dayAfter = (date: Date, days: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
const isSame = (one: Date, other: Date) => one.toDateString() === other.toDateString();

/** The days of one month under their weekdays. The arrow keys go from day to day, also into the next month. */
class CalendarMonth extends BaseComponent<CalendarMonthProps> {
  /**
   * Keyed by the date's text, since each render makes new Date objects that would not match as
   * keys.
   */
  private cells = new Map<string, View>();
  /**
   * The day the arrow keys last moved to, remembered because its cell may not exist until the next
   * month is drawn.
   */
  private focused: Date | null = null;

  override componentDidUpdate(before: CalendarMonthProps) {
    // By now the cells of the new month have been kept, so a day that had none when the key was
    // pressed can take the focus.
    if (before.month !== this.props.month && this.focused) this.cells.get(this.focused.toDateString())?.focus();
  }

  /**
   * Cells stand at the start of their day, so first has to be a start of day and last may be any
   * later time on its day for both ends to count.
   */
  private isOpen(day: Date) {
    return day >= this.props.first && day <= this.props.last;
  }

  /**
   * React calls this with null when a cell goes, and also before it hands over the new ref of a
   * later render; the entry is then set again.
   */
  private keepCell(day: Date, cell: View | null) {
    if (cell) this.cells.set(day.toDateString(), cell);
    else this.cells.delete(day.toDateString());
  }

  /**
   * Moves focus by a day or a week. ArrowRight on 31 May looks for 1 June, finds no cell and asks
   * for June instead.
   */
  private move(from: Date, event: { key: string; preventDefault(): void }) {
    const day = dayAfter(from, STEPS[event.key] ?? 0);
    // Other keys and steps to a closed day end here, before preventDefault, so they keep their
    // usual effect.
    if (!STEPS[event.key] || !this.isOpen(day)) return;
    event.preventDefault();
    this.focused = day;
    const cell = this.cells.get(day.toDateString());
    if (cell) cell.focus();
    else this.props.onShow(monthOf(day));
  }

  renderDay(day: Date, entry?: Date) {
    const { selected, onSelect, testID } = this.props;
    const isOpen = this.isOpen(day);
    // A chosen day outside the range is not marked as selected.
    const isSelected = isOpen && isSame(day, selected);
    return (
      <Touchable
        key={day.getDate()}
        ref={cell => this.keepCell(day, cell)}
        style={this.styles.cell}
        disabled={!isOpen}
        // Tab stops once in a month; from there the arrow keys lead on.
        tabIndex={entry && isSame(day, entry) ? 0 : -1}
        aria-pressed={isSelected}
        accessibilityLabel={getPrettyDateForTitle(day)}
        onPress={() => onSelect(day)}
        testID={`${testID}-${day.getDate()}`}
        {...({ onKeyDownCapture: (event: KeyboardEvent) => this.move(day, event) } as object)}
      >
        <View
          style={[
            this.styles.day,
            isSame(day, nowInShop()) && this.styles.day_today,
            isSelected && this.styles.day_selected,
          ]}
        >
          <Text
            style={[
              this.styles.day_text,
              isSelected && this.styles.day_selected_text,
              !isOpen && this.styles.day_closed_text,
            ]}
          >
            {day.getDate()}
          </Text>
        </View>
      </Touchable>
    );
  }

  override render() {
    const { month, selected } = this.props;
    // Goes back to the start of the week that holds the 1st. 1 May 2024 is a Wednesday, so with
    // weeks from Monday the offset is 2 and the grid starts on 29 April.
    const start = dayAfter(month, -weekDayOffset(month, ApplicationManager.getInstance().isInitialMonday()));
    // Six rows are the most a month can need: 31 days that begin on the last weekday take 6 + 31 =
    // 37 cells, more than the 35 of five rows. Using six for each month keeps the rows equally
    // high.
    const weeks = Array.from({ length: 6 }, (_, week) =>
      [0, 1, 2, 3, 4, 5, 6].map(day => dayAfter(start, 7 * week + day)),
    );
    // The grid also holds days of the neighbouring months, which are not drawn and must not become
    // the tab stop.
    const open = weeks.flat().filter(day => day.getMonth() === month.getMonth() && this.isOpen(day));
    // The selected day if it is open in this month, otherwise the first open one. Without any open
    // day no cell is a tab stop.
    const entry = open.find(day => isSame(day, selected)) ?? open[0];
    return (
      <View style={this.styles.container}>
        <View style={this.styles.weekdays} aria-hidden>
          {weeks[0].map(day => (
            <Text key={day.getDay()} style={this.styles.weekday_text}>
              {localizedFormat(day, 'EEEEEE')}
            </Text>
          ))}
        </View>
        {weeks.map(week => (
          <View key={week[0].toDateString()} style={this.styles.week}>
            {week.map(day =>
              day.getMonth() === month.getMonth() ? (
                this.renderDay(day, entry)
              ) : (
                <View key={day.toDateString()} style={this.styles.cell} />
              ),
            )}
          </View>
        ))}
      </View>
    );
  }
}

export default withAppearance(CalendarMonth, styles);
