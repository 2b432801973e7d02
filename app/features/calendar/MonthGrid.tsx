/*
 * Draws a month as rows of seven day cells, with the services and external events of each day cut
 * to what the cell has room for. The grid measures itself first and draws nothing before it has a
 * width; from that it derives one cell size for the whole month. Weeks scroll vertically, and on
 * narrow devices also sideways, with the row of names moved along by code. Cells are pure
 * components, so the grid takes care to hand them props that stay the same. The handlers pass
 * through unchanged from the grid to the cells, which call them with a service, an event or a day.
 */
import React from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  RefreshControl,
  ScrollView,
  Text,
  View,
} from 'react-native';
import { dayDifference, formatOrderDate, localizedFormat, startOfDay } from '@/foundation/format/dates';
import { shownInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { calendar } from '@/foundation/texts/calendar';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { CalendarEventBlock } from '@/models/calendar/externalCalendar';
import type { Service } from '@/models/orders/Service';
import { BaseComponent, BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { letterScale } from '@/ui/base/letters';
import { Touchable } from '@/ui/controls/Touchable';
import { CARD_PITCH, getMonthDayEventLayout } from './monthWeeks';
import ServiceCardComponent from './ServiceCardComponent';
import type { Shake } from './Shake';

const texts = textsOf(calendar);

/**
 * Seven of these make 1400 points, which is why the month scrolls sideways where the device is not
 * wide.
 */
const PHONE_COLUMN = 200;
const CARD = 45;
const NAMES = 28;
/**
 * Multiplied by the letter scale. If the weeks need more than the window has, the month scrolls
 * instead of shrinking further.
 */
const LEAST_HEIGHT = 110;

/**
 * Used by the grid and by the day cell, each through its own withAppearance.
 */
const styles = (colors: Palette) => ({
  names: {
    height: NAMES,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.secondaryContent,
  },
  name: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText, textAlign: 'center' },
  week: { flexDirection: 'row' },
  cell: {
    paddingTop: 4,
    paddingHorizontal: 4,
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderLeftWidth: 1,
    borderColor: colors.borderContent,
  },
  outside: { backgroundColor: colors.primaryBackground },
  // In the corner, so that it takes no room of the entries.
  badge: {
    position: 'absolute',
    top: 2,
    right: 2,
    zIndex: 1,
    minWidth: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryContent,
    borderRadius: 12,
    pointerEvents: 'none',
  },
  today: { backgroundColor: colors.primaryAccent },
  number: { fontFamily: FontFamily.bold, fontSize: 14, color: colors.primaryText },
  number_outside: { color: colors.secondaryText },
  number_today: { color: colors.textOnDark },
  entry: { height: CARD, marginBottom: CARD_PITCH - CARD, paddingRight: 24 },
  more: { height: 36, justifyContent: 'center', paddingHorizontal: 8 },
  more_text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.secondaryAccent },
  external: {
    flex: 1,
    justifyContent: 'center',
    paddingHorizontal: 8,
    backgroundColor: colors.primaryContent,
    borderLeftWidth: 4,
    borderRadius: 4,
  },
  external_text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.primaryText },
});

/** An appointment made here, or an event of a calendar that is kept elsewhere. */
type Entry = Service | CalendarEventBlock;
/**
 * Looks whether the field is there and not what it holds, so an external event must never get a
 * field of this name.
 */
const isService = (entry: Entry): entry is Service => 'serviceItems' in entry;

interface EntryHandlers {
  onPress: (service: Service) => void;
  onPressExternal: (event: CalendarEventBlock) => void;
  onPressMore: (day: Date) => void;
}

interface DayCellProps extends EntryHandlers {
  date: Date;
  isInMonth: boolean;
  isToday: boolean;
  entries: readonly Entry[];
  width: number;
  height: number;
  /**
   * Set just for the day that holds the highlighted service, null for the others.
   */
  highlightedId: number | null;
  shake: Shake;
}

/**
 * One shared array for days without entries. A new empty array at each render would look like a
 * changed prop and draw those pure cells again.
 */
const NOTHING: readonly Entry[] = [];

/** A day of the month with as many of its entries as it has room for. */
class MonthDayCell extends BasePureComponent<DayCellProps> {
  private renderExternal(event: CalendarEventBlock) {
    // Events with the status of an appointment get the accent colour on their edge, others a muted
    // one. For the text below, an empty title gives way to the client's name, and an empty name to
    // a fixed text.
    const color = event.status === 'appointment' ? this.colors.primaryAccent : this.colors.thirdText;
    return (
      <Touchable
        style={[this.styles.external, { borderLeftColor: color }]}
        activeOpacity={0.8}
        onPress={() => this.props.onPressExternal(event)}
        testID="calendar-view-external"
      >
        <Text style={this.styles.external_text} numberOfLines={1}>
          {event.title || event.clientName || texts.calendar_convert_title}
        </Text>
      </Touchable>
    );
  }

  /**
   * The key and the style go to the outer element, because that is the one in the list and the one
   * with the height of an entry. Just a highlighted entry is tied to the shake, so the rest stays
   * still.
   */
  private shaken(content: React.ReactElement, isHighlighted: boolean, key: React.Key, style?: object) {
    if (!isHighlighted)
      return (
        <View key={key} style={style}>
          {content}
        </View>
      );
    return (
      <Animated.View key={key} style={[style, { transform: [{ translateX: this.props.shake.offset }] }]}>
        {content}
      </Animated.View>
    );
  }

  renderEntry = (entry: Entry) => {
    const { highlightedId, onPress } = this.props;
    // External events are never highlighted. The word before the id keeps the keys apart, since a
    // service and an event may have the same number.
    if (!isService(entry))
      return this.shaken(this.renderExternal(entry), false, `event ${entry.id}`, this.styles.entry);
    const isHighlighted = highlightedId !== null && entry.id === highlightedId;
    return this.shaken(
      <ServiceCardComponent
        service={entry}
        height={CARD}
        highlighted={isHighlighted}
        onPress={onPress}
        testID="calendar-view-service-7"
      />,
      isHighlighted,
      `service ${entry.id}`,
      this.styles.entry,
    );
  };

  renderMore(count: number, hidden: readonly Entry[]) {
    const { date, highlightedId, onPressMore } = this.props;
    // A highlighted service that found no room has no card to shake, so the button that stands for
    // it shakes instead.
    const isHighlighted =
      highlightedId !== null && hidden.some(entry => isService(entry) && entry.id === highlightedId);
    return this.shaken(
      <Touchable
        style={this.styles.more}
        activeOpacity={0.8}
        accessibilityLabel={`${formatOrderDate(date)}: ${fillText(texts.calendar_overlap_more, { count })}`}
        onPress={() => onPressMore(date)}
        testID="calendar-view-control-7"
      >
        <Text style={this.styles.more_text} numberOfLines={1}>
          {fillText(texts.calendar_overlap_more, { count })}
        </Text>
      </Touchable>,
      isHighlighted,
      'more',
    );
  }

  override render() {
    const { date, isInMonth, isToday, entries, width, height } = this.props;
    // Dividing by the letter scale turns the height back into unscaled points: 165 at a scale of
    // 1.5 is counted as 110. The first visible entries are drawn, and those after them go to
    // renderMore.
    const { visible, more } = getMonthDayEventLayout(entries.length, height / letterScale());
    return (
      <View style={[this.styles.cell, { width, height }, !isInMonth && this.styles.outside]}>
        <View style={[this.styles.badge, !isInMonth && this.styles.outside, isToday && isInMonth && this.styles.today]}>
          <Text
            style={[
              this.styles.number,
              !isInMonth && this.styles.number_outside,
              isToday && isInMonth && this.styles.number_today,
            ]}
          >
            {date.getDate()}
          </Text>
        </View>
        {entries.slice(0, visible).map(this.renderEntry)}
        {more > 0 && this.renderMore(more, entries.slice(visible))}
      </View>
    );
  }
}
const DayCell = withAppearance(MonthDayCell, styles);

interface MonthGridProps extends EntryHandlers {
  /** The first day of the month. */
  month: Date;
  /**
   * Needs at least one week, as the names are read from the first. Each has seven days that begin
   * at midnight, otherwise the widths do not fit and today is not recognised.
   */
  weeks: Date[][];
  /**
   * May answer undefined for a day without entries. It should give the same array while nothing
   * has changed, or the cells are drawn again.
   */
  entriesOf: (day: Date) => readonly Entry[] | undefined;
  highlightedId: number | null;
  shake: Shake;
  now: Date;
  refreshing: boolean;
  onRefresh: () => void;
  /** It has a size now, and can be scrolled. */
  onReady: () => void;
}

/** A month in whole weeks. Phones see a few days of it at a time. */
class MonthGrid extends BaseComponent<MonthGridProps, { width: number; height: number }> {
  override state = { width: 0, height: 0 };
  private vertical = React.createRef<ScrollView>();
  private horizontal = React.createRef<ScrollView>();
  private names = React.createRef<ScrollView>();

  override componentDidUpdate(_: MonthGridProps, { width: before }: { width: number }) {
    // Called once the first width is there. The scroll views were mounted by that same update, so
    // scrollToDate works from now on.
    if (!before && this.state.width) this.props.onReady();
  }

  private get columnWidth() {
    return this.wide ? this.state.width / 7 : PHONE_COLUMN;
  }
  private get cellHeight() {
    // A height of 628 leaves 600 below the names: five weeks get 120 each, while six would get 100
    // and are raised to 110 at a letter scale of 1, so 660 in all has to scroll. Rounding down
    // keeps the weeks from growing past the window by a fraction.
    return Math.max(LEAST_HEIGHT * letterScale(), Math.floor((this.state.height - NAMES) / this.props.weeks.length));
  }

  scrollToDate(date: Date, animated = false) {
    // A date outside the weeks shown gives -1, and nothing moves.
    const week = this.props.weeks.findIndex(days => days.some(day => dayDifference(day, date) === 0));
    if (week < 0) return;
    const place = this.props.weeks[week].findIndex(day => dayDifference(day, date) === 0);
    // On a wide device all seven days are in sight, so x stays 0. On a phone the fifth day has
    // place 4 and is scrolled to 800.
    const x = this.wide ? 0 : place * PHONE_COLUMN;
    this.vertical.current?.scrollTo({ y: week * this.cellHeight, animated });
    this.horizontal.current?.scrollTo({ x, animated });
    // The names do not scroll by hand. They are sent along here, with the same animation as the
    // days.
    this.names.current?.scrollTo({ x, animated });
  }

  private handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    // Same size, no new state: layout events that change nothing must not draw the month again.
    if (width !== this.state.width || height !== this.state.height) this.setState({ width, height });
  };

  private handleHorizontal = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    this.names.current?.scrollTo({ x: nativeEvent.contentOffset.x, animated: false });

  renderNames() {
    return (
      <View style={this.styles.names} aria-hidden>
        <ScrollView ref={this.names} horizontal scrollEnabled={false} showsHorizontalScrollIndicator={false}>
          {this.props.weeks[0].map(day => (
            <Text key={day.getTime()} style={[this.styles.name, { width: this.columnWidth }]}>
              {localizedFormat(day, 'EEE')}
            </Text>
          ))}
        </ScrollView>
      </View>
    );
  }

  renderWeek = (week: Date[]) => {
    // The month is compared by its number alone, which is enough for the few weeks around it.
    // Today is worked out from the shop's day and compared to the millisecond, so each date has to
    // be the very start of its day.
    const { month, entriesOf, highlightedId, shake, now, onPress, onPressExternal, onPressMore } = this.props;
    return (
      <View key={week[0].getTime()} style={this.styles.week}>
        {week.map(date => {
          const entries = entriesOf(date) ?? NOTHING;
          // When the highlight moves, just the cell that had it and the cell that gets it see
          // another id. Handing the id to all of them would draw the whole month anew.
          const holds = highlightedId !== null && entries.some(one => isService(one) && one.id === highlightedId);
          return (
            <DayCell
              key={date.getTime()}
              date={date}
              isInMonth={date.getMonth() === month.getMonth()}
              isToday={startOfDay(shownInShop(now)).getTime() === date.getTime()}
              entries={entries}
              width={this.columnWidth}
              height={this.cellHeight}
              highlightedId={holds ? highlightedId : null}
              shake={shake}
              onPress={onPress}
              onPressExternal={onPressExternal}
              onPressMore={onPressMore}
            />
          );
        })}
      </View>
    );
  };

  override render() {
    // The vertical list is the outer one and carries the pull to refresh; the sideways one lies
    // within it, so that a week moves as a whole. The names stand above both and stay in sight
    // while the weeks scroll.
    const { weeks, refreshing, onRefresh } = this.props;
    return (
      <View style={this.theme.flex_1} onLayout={this.handleLayout} testID="calendar-view-month">
        {this.state.width > 0 && (
          <>
            {this.renderNames()}
            <ScrollView
              ref={this.vertical}
              style={this.theme.flex_1}
              showsVerticalScrollIndicator={false}
              refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
            >
              <ScrollView
                ref={this.horizontal}
                horizontal
                scrollEnabled={!this.wide}
                directionalLockEnabled
                nestedScrollEnabled
                showsHorizontalScrollIndicator={!this.wide}
                scrollEventThrottle={16}
                onScroll={this.handleHorizontal}
              >
                <View>{weeks.map(this.renderWeek)}</View>
              </ScrollView>
            </ScrollView>
          </>
        )}
      </View>
    );
  }
}

export default withAppearance(MonthGrid, styles);
