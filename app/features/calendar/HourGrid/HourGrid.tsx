/*
 * Draws services as cards on a grid of minutes, and lets a long press pick one up and carry it to
 * another time or column. Until the outer view has been measured nothing is drawn in it; then
 * placeServices turns services into descriptors, and isSeen picks those near the window. Scroll
 * events write the exact offset to a field and a coarse one to the state, so that plain scrolling
 * renders anew just when the coarse one changes. A hold runs from handleLongPress through the
 * grant and moves of the pan to drop, which reports to onMove and changes no service itself. What
 * is held lives in a field for the gestures and in the state for drawing.
 */
import React from 'react';
import {
  Animated,
  type GestureResponderEvent,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  RefreshControl,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop, momentInShop } from '@/foundation/format/shopDays';
import type { Service } from '@/models/orders/Service';
import { DAY_END_MINUTE, unavailableRangesForDay } from '@/models/schedules/minuteRanges';
import type { Schedule } from '@/models/schedules/Schedule';
import { motion } from '@/platform/motion';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { followFinger } from '@/ui/base/followFinger';
import { holdTouch } from '@/ui/base/holdTouch';
import { letterScale } from '@/ui/base/letters';
import { type GridColumn, placeServices, type ServiceDescriptor } from '../overlaps';
import type { Shake } from '../Shake';
import GridBackground from './GridBackground';
import GridCard from './GridCard';
import styles, { BOTTOM, GUTTER, HEADER, TOP } from './HourGrid.styles';

/** Points a minute: a quarter of an hour has room for a line of text. */
const HOUR_FACTOR = 1.6 * letterScale();
const HEIGHT = DAY_END_MINUTE * HOUR_FACTOR;
/**
 * In minutes. A carried card goes to the nearest step, a press on free room to the step it lies
 * in. At a letter scale of 1 a step is 24 points high.
 */
const STEP = 15;
/** Cards are drawn a little beyond the window, and anew after so much scrolling. */
const MARGIN = 300;
/**
 * So long after the last update the cards around the window are added.
 */
const SURROUND_MS = 100;

export interface TitledColumn extends GridColumn {
  /** Drawn above the column; none for a single one. */
  title?: React.ReactNode;
  /** Several serve there, and only the appointments themselves can say who. */
  saysWho?: boolean;
}

interface HourGridProps {
  services: readonly Service[];
  /**
   * Compared by identity: a new array places the cards and the shading anew and draws just the
   * window at first, so pass the same one while nothing has changed.
   */
  columns: readonly TitledColumn[];
  /** Narrower ones scroll sideways. */
  smallestColumn: number;
  scheduleOf: (column: GridColumn) => Schedule | null;
  /** Changes when hours do. */
  schedulesKey: unknown;
  highlightedId: number | null;
  shake: Shake;
  now: Date;
  onPress: (service: Service) => void;
  onPressGroup: (services: Service[]) => void;
  /** A finger has carried an appointment to another time, or to a colleague. */
  onMove?: (service: Service, date: Date, column: GridColumn) => void;
  /** Somebody wants to book in a free quarter of an hour, with whom the column or lane is for. */
  onPressFree?: (date: Date, userId: number | null) => void;
  refreshing: boolean;
  onRefresh: () => void;
  /** It has a size now, and can be scrolled. */
  onReady: () => void;
  testID: string;
}

/**
 * The descriptor stays as it was when the finger took hold; x and y are where the card is now, in
 * points from the first column and from midnight. They are not kept within the grid, targetOf does
 * that.
 */
interface Held {
  descriptor: ServiceDescriptor;
  x: number;
  y: number;
}

interface State {
  width: number;
  /** The part of the grid whose cards are drawn. */
  top: number;
  left: number;
  height: number;
  /** For these columns the cards around the window are drawn too. */
  surrounded: readonly TitledColumn[] | null;
  held: Held | null;
}

/** So near the edge a held appointment draws the grid along, by so many points at a time. */
const EDGE = 56;
const DRAW = 6;
/**
 * With DRAW this makes 6 points every 16 ms, roughly 375 points a second.
 */
const FRAME_MS = 16;

/**
 * Rounds down to a multiple of MARGIN: 750 becomes 600, and -20, when the grid is pulled beyond
 * its start, becomes -300. The state thus changes once in 300 points and not with every scroll
 * event.
 */
const quantum = (offset: number) => Math.floor(offset / MARGIN) * MARGIN;

/** Hours from top to bottom, days or professionals side by side. What is closed is shaded. */
class HourGrid extends BaseComponent<HourGridProps, State> {
  /**
   * A width of 0 means not yet measured. The height is not drawn with before that either, as
   * handleLayout sets both together.
   */
  override state: State = { width: 0, top: 0, left: 0, height: 800, surrounded: null, held: null };
  private vertical = React.createRef<ScrollView>();
  private horizontal = React.createRef<ScrollView>();
  private header = React.createRef<ScrollView>();
  private endHold?: () => void;
  /** What is held now: on a busy device the state comes after it, and the finger may have let go before. */
  private held: Held | null = null;
  /** The finger that holds an appointment has moved. */
  private isCarried = false;
  /**
   * dx and dy are the way since the pan began and move the card; x and y are the place on the
   * screen and are compared with the edges.
   */
  private finger = { dx: 0, dy: 0, x: 0, y: 0 };
  /** How far the grid is scrolled: now, and when a finger took hold. */
  private offset = { x: 0, y: 0 };
  /**
   * Sharing the object is enough for a snapshot, because a scroll replaces offset and never
   * changes it in place.
   */
  private heldAt = this.offset;
  /** Where the grid stands in the window. */
  private frame = { x: 0, y: 0 };
  private container = React.createRef<View>();
  private drawing?: ReturnType<typeof setInterval>;
  private surrounding?: ReturnType<typeof setTimeout>;
  /**
   * The last result with what it was made from. Keys are compared one by one and by identity.
   */
  private placed?: { key: unknown[]; descriptors: ServiceDescriptor[] };
  private shaded?: { key: unknown[]; blocks: { key: string; x: number; y: number; height: number }[] };

  /**
   * The scroll views are mounted in the same update that brings the first width, so onReady may
   * call the scrollTo methods: their refs are set by now.
   */
  override componentDidUpdate(_: HourGridProps, { width: before }: State) {
    if (!before && this.state.width) this.props.onReady();
    this.surround();
  }

  /** What is seen comes first; the rest follows before a finger can scroll there. */
  private surround() {
    const { columns } = this.props;
    // Without the second test the setState below would lead to another update and another timer,
    // without end. An update that comes before the timer fires starts the wait anew.
    if (!this.state.width || this.state.surrounded === columns) return;
    clearTimeout(this.surrounding);
    this.surrounding = setTimeout(() => this.setState({ surrounded: columns }), SURROUND_MS);
  }

  override componentWillUnmount() {
    this.endHold?.();
    clearInterval(this.drawing);
    clearTimeout(this.surrounding);
  }

  // Layout ---------------------------------------------------------------------------------------------------------------

  private get columnWidth() {
    const { columns, smallestColumn } = this.props;
    // Columns share the room evenly until that makes them too narrow. With 300 points beside the
    // gutter and a smallest column of 100, two columns get 150 each, while seven get 100 each and
    // scroll over 700. The inner maximum avoids a division by zero when there are no columns.
    return Math.max(smallestColumn, (this.state.width - GUTTER) / Math.max(1, columns.length));
  }

  private get contentWidth() {
    return Math.max(this.state.width - GUTTER, this.props.columns.length * this.columnWidth);
  }

  /** How far the grid can be scrolled. */
  private get end() {
    // x needs no lower bound, as contentWidth is at least the room beside the gutter. y does: a
    // window taller than the whole day would give a negative end.
    const { width, height } = this.state;
    const seen = height - (this.hasHeader ? HEADER * letterScale() : 0);
    return { x: this.contentWidth - (width - GUTTER), y: Math.max(0, TOP + HEIGHT + BOTTOM - seen) };
  }

  private get descriptors() {
    const { services, columns, now } = this.props;
    const { columnWidth } = this;
    // A new Date in now places everything anew, even if the services are the same.
    const key = [services, columns, columnWidth, now];
    if (!this.placed || key.some((one, place) => one !== this.placed?.key[place]))
      this.placed = { key, descriptors: placeServices(services, columns, { columnWidth, hourFactor: HOUR_FACTOR }) };
    return this.placed.descriptors;
  }

  private get unavailableBlocks() {
    const { columns, scheduleOf, schedulesKey } = this.props;
    const { columnWidth } = this;
    // scheduleOf is left out, since its identity says nothing about the hours. A caller that
    // changes hours without changing schedulesKey keeps the old shading.
    const key = [columns, columnWidth, schedulesKey];
    if (!this.shaded || key.some((one, place) => one !== this.shaded?.key[place])) {
      // A range from minute 0 to 540 becomes a block at y 0 that is 864 points high at a letter
      // scale of 1. Blocks of the second column begin one columnWidth to the right.
      const blocks = columns.flatMap((column, place) =>
        unavailableRangesForDay(scheduleOf(column), column.date).map(({ start, end }) => ({
          key: `${column.key}-${start}-${end}`,
          x: place * columnWidth,
          y: start * HOUR_FACTOR,
          height: (end - start) * HOUR_FACTOR,
        })),
      );
      this.shaded = { key, blocks };
    }
    return this.shaded.blocks;
  }

  // Scrolling ------------------------------------------------------------------------------------------------------------

  private handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    if (width !== this.state.width || height !== this.state.height) this.setState({ width, height });
  };

  private handleVertical = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    // The offset must be written before look and follow: follow reads it to put the held card back
    // under the finger, and cards drawn without surroundings are picked by it.
    this.offset = { ...this.offset, y };
    this.look(this.state.left, quantum(y));
    this.follow();
  };

  private handleHorizontal = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { x } = nativeEvent.contentOffset;
    this.offset = { ...this.offset, x };
    // The header cannot be scrolled by hand, so the titles stay above their columns only because
    // they are moved along here.
    this.header.current?.scrollTo({ x, animated: false });
    this.look(quantum(x), this.state.top);
    this.follow();
  };

  private look(left: number, top: number) {
    if (left !== this.state.left || top !== this.state.top) this.setState({ left, top });
  }

  private scrollTo(wanted: { x: number; y: number }, animated: boolean) {
    const { end } = this;
    // Callers ask for places a little before their target, which may lie outside the grid.
    // Unclamped, offset and state would hold a place that the scroll views cannot reach, and the
    // wrong cards would be drawn.
    const [x, y] = [Math.min(end.x, Math.max(0, wanted.x)), Math.min(end.y, Math.max(0, wanted.y))];
    // What is jumped to is drawn at once.
    if (!animated) {
      this.offset = { x, y };
      this.look(quantum(x), quantum(y));
    }
    this.vertical.current?.scrollTo({ y, animated });
    this.horizontal.current?.scrollTo({ x, animated });
    this.header.current?.scrollTo({ x, animated });
  }

  /** Brings an appointment into sight. */
  scrollToService(id: number | null, animated: boolean) {
    // Does nothing for an id that is not among the descriptors. A descriptor's y counts from
    // midnight, which lies TOP below the start of the scrolled content; adding TOP and taking 48
    // away leaves the card 48 points below the upper edge, unless the grid ends before.
    const found = this.descriptors.find(({ service }) => service.id === id);
    if (found) this.scrollTo({ x: found.x - 24, y: found.y + TOP - 48 }, animated);
  }

  scrollToColumn(key: string, animated: boolean) {
    // findIndex gives -1 for an unknown key, which the maximum turns into the first column. The
    // vertical place is left as it is, and offset follows with the scroll event.
    const place = Math.max(
      0,
      this.props.columns.findIndex(column => column.key === key),
    );
    const x = place * this.columnWidth;
    this.horizontal.current?.scrollTo({ x, animated });
    this.header.current?.scrollTo({ x, animated });
  }

  /** Shows a time of the day at the top. */
  scrollToMinute(minute: number) {
    // Also goes back to the first column. Minute 540 at a letter scale of 1 scrolls to 840, and as
    // midnight lies TOP lower, the line of that minute appears 40 points below the edge.
    this.scrollTo({ x: 0, y: minute * HOUR_FACTOR - 24 }, false);
  }

  // Carrying an appointment ------------------------------------------------------------------------------------------------

  /** Lists must not take the finger away that holds something. */
  private handleContent = (view: View | null) => {
    // React calls this with null when the view goes, so the former hold always ends before another
    // begins. The test given to holdTouch reads the field, which is up to date before the state
    // is.
    this.endHold?.();
    this.endHold = view ? holdTouch(view, () => this.held !== null) : undefined;
  };

  /**
   * Field and state are set here and nowhere else, so that they cannot drift apart for longer than
   * a pending update.
   */
  private hold(held: Held | null) {
    this.held = held;
    this.setState({ held });
  }

  private handleLongPress = (descriptor: ServiceDescriptor) => {
    if (!this.props.onMove || !descriptor.service.isEditable()) return;
    // Taken at the moment of the long press: follow measures from here how far the grid has moved
    // since. The frame may arrive later, through the callback, and is needed just for drawing the
    // grid along.
    this.heldAt = this.offset;
    this.container.current?.measureInWindow((x, y) => {
      this.frame = { x, y };
    });
    this.hold({ descriptor, x: descriptor.x, y: descriptor.y });
  };

  /** Keeps what is held under the finger, also while the grid moves below it. */
  private follow() {
    // The new place is where the card was, plus the way of the finger, plus the way of the grid
    // since the hold. A card at 800, a finger 40 further down and a grid scrolled from 200 to 260
    // give 900. It always starts from the descriptor, so repeated calls add up no error.
    if (!this.isCarried || !this.held) return;
    const { dx, dy } = this.finger;
    const { descriptor } = this.held;
    const x = descriptor.x + dx + this.offset.x - this.heldAt.x;
    const y = descriptor.y + dy + this.offset.y - this.heldAt.y;
    this.hold({ descriptor, x, y });
  }

  /** What lies beyond an edge comes to the finger that waits there. */
  private drawAlong = () => {
    const { width, height } = this.state;
    const { x, y } = this.finger;
    // With edges at 64 and 400, a finger at 100 gives -6, one at 350 gives 6 and one at 200 gives
    // 0. A finger over the gutter or the header counts as before the first edge.
    const towards = (at: number, first: number, last: number) =>
      at < first + EDGE ? -DRAW : at > last - EDGE ? DRAW : 0;
    const top = this.frame.y + (this.hasHeader ? HEADER * letterScale() : 0);
    const across = towards(x, this.frame.x + GUTTER, this.frame.x + width);
    const down = towards(y, top, this.frame.y + height);
    // Just asks for the scroll. The scroll event then updates offset and calls follow, which moves
    // the card, and the next tick goes on from that offset.
    if (across) this.horizontal.current?.scrollTo({ x: Math.max(0, this.offset.x + across), animated: false });
    if (down) this.vertical.current?.scrollTo({ y: Math.max(0, this.offset.y + down), animated: false });
  };

  private release() {
    this.isCarried = false;
    clearInterval(this.drawing);
    this.hold(null);
  }

  private drop = () => {
    // Must be read before release, which clears it. release comes first in any case, so that the
    // timer stops even if nothing is held.
    const { held } = this;
    this.release();
    if (!held) return;
    const { descriptor } = held;
    const { service } = descriptor;
    const { date, column, place } = this.targetOf(held);
    // A column without a user of its own and without a lane names nobody, which counts as the same
    // professional and not as a change.
    const isSame =
      place === descriptor.column && (column.userId ?? service.professionalUserId) === service.professionalUserId;
    // Less than half a step, 12 points at a letter scale of 1, is a trembling finger. Without this
    // test the rounding to quarters could shift an appointment that does not begin on one.
    if (isSame && Math.abs(held.y - descriptor.y) < (STEP / 2) * HOUR_FACTOR) return;
    this.props.onMove?.(service, date, column);
  };

  /** The nearest quarter of an hour, in the column and the lane under the middle of the card. */
  private targetOf({ x, y, descriptor }: Held) {
    // At a letter scale of 1 a y of 1000 is minute 625, which is 41.67 steps, rounded to 42, so
    // 10:30. renderHeld shows the result of this same method, so the label and the drop agree.
    return this.timeAt(x + descriptor.width / 2, Math.round(y / HOUR_FACTOR / STEP) * STEP);
  }

  /**
   * Needs at least one column. An x beyond the sides goes to the nearest column, a minute beyond
   * the day to its first or last step.
   */
  private timeAt(x: number, minute: number) {
    const { columns } = this.props;
    // Counted in columns: x 250 with columns of 100 is 2.5, so place 2 and half of the way across
    // it. With two lanes that is index 1, the second lane. Beyond the sides the index can miss the
    // lanes, and then the lane is null.
    const middle = x / this.columnWidth;
    const place = Math.min(columns.length - 1, Math.max(0, Math.floor(middle)));
    const { lanes, ...own } = columns[place];
    const lane = lanes?.[Math.floor((middle - place) * lanes.length)] ?? null;
    // A user of the column itself goes before the lane. The lanes are not handed on.
    const column: GridColumn = { ...own, userId: own.userId ?? lane };
    const { date: day } = column;
    const last = DAY_END_MINUTE - STEP;
    // The constructor carries minutes over into hours, so 630 gives 10:30 by the clock, also on a
    // day when the clocks change.
    const shown = new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, Math.min(last, Math.max(0, minute)));
    return { date: momentInShop(shown), column, place };
  }

  private handlePressFree = ({ nativeEvent }: GestureResponderEvent) => {
    // Browsers have another name for the place within what was pressed.
    const { offsetX, offsetY } = nativeEvent as unknown as MouseEvent;
    const { locationX = offsetX, locationY = offsetY } = nativeEvent;
    // Rounded down and not to the nearest: at a letter scale of 1 a press at y 1030 lies in the
    // quarter from 10:30, and rounding would book 10:45. The pressed area fills the scrolled
    // content, so the offset must not be added.
    const { date, column } = this.timeAt(locationX, Math.floor(locationY / HOUR_FACTOR / STEP) * STEP);
    this.props.onPressFree?.(date, column.userId);
  };

  /**
   * Has to stand below drop: fields are set in order, and this.drop is read as soon as the object
   * is built. The pan takes moves just while something is held, so taps and scrolling reach the
   * cards and the lists otherwise.
   */
  private pan = followFinger({
    onMoveShouldSetPanResponderCapture: () => this.held !== null,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: (_, { dx, dy, x0: x, y0: y }) => {
      this.isCarried = true;
      this.finger = { dx, dy, x, y };
      // A timer left over from an earlier grant could no longer be stopped once its handle is
      // overwritten.
      clearInterval(this.drawing);
      this.drawing = setInterval(this.drawAlong, FRAME_MS);
    },
    onPanResponderMove: (_, { dx, dy, moveX: x, moveY: y }) => {
      this.finger = { dx, dy, x, y };
      this.follow();
    },
    onPanResponderRelease: this.drop,
    // The system took the gesture away: the card is let go without a call of onMove.
    onPanResponderTerminate: () => this.release(),
  });

  /** A long press that goes nowhere moves nothing. */
  private handleRelease = () => {
    // If the finger did move, the pan's release does the work. It does not matter which of the two
    // events comes first, as this one then finds isCarried set or nothing held.
    if (this.held && !this.isCarried) this.hold(null);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get hasHeader() {
    return this.props.columns.some(({ title }) => title);
  }

  private renderHeader(isWider: boolean) {
    const { columns } = this.props;
    if (!this.hasHeader) return null;
    const titles = columns.map(({ key, title }) => (
      <View key={key} style={{ width: this.columnWidth, height: HEADER * letterScale() }}>
        {title}
      </View>
    ));
    return (
      <View style={this.styles.header}>
        <View style={this.styles.corner} />
        <ScrollView
          ref={this.header}
          horizontal
          scrollEnabled={false}
          showsHorizontalScrollIndicator={false}
          style={isWider && { marginRight: 0 }}
        >
          {titles}
        </ScrollView>
      </View>
    );
  }

  private isSeen({ x, y, width, height }: ServiceDescriptor) {
    const { width: windowWidth, height: windowHeight, surrounded } = this.state;
    const isWhole = surrounded === this.props.columns;
    // Before the surroundings are drawn the exact offset counts, with TOP taken off because cards
    // are measured from midnight.
    const [left, top] = isWhole ? [this.state.left, this.state.top] : [this.offset.x, this.offset.y - TOP];
    // There is twice the margin after the window because the coarse place lags behind by up to one
    // MARGIN. At an offset of 890 it is 600, so cards are drawn until 1200 plus the height, still
    // 310 beyond what is seen.
    const [before, after] = isWhole ? [MARGIN, 2 * MARGIN] : [0, 0];
    return (
      y < top + windowHeight + after &&
      y + height > top - before &&
      x < left + windowWidth + after &&
      x + width > left - before
    );
  }

  private renderCards() {
    const { columns, highlightedId, shake, onPress, onPressGroup } = this.props;
    const { held } = this.state;
    const { descriptors } = this;
    const groups = new Map<number, Service[]>();
    // Members go to their stack index whatever order the descriptors come in. The card of index 0
    // then stands for the whole group, and the others are skipped below.
    for (const { overlapGroupId, overlapStackIndex, service } of descriptors) {
      if (overlapGroupId === null) continue;
      const group = groups.get(overlapGroupId) ?? [];
      group[overlapStackIndex] = service;
      groups.set(overlapGroupId, group);
    }
    return descriptors.flatMap(descriptor => {
      const { service, isRest, x, y, width, height, overlapGroupId } = descriptor;
      // A service can have a second card for its rest. Without the suffix both would have the same
      // key.
      const key = `service-${service.id}${isRest ? '-rest' : ''}`;
      const isHeld = !isRest && held?.descriptor.service.id === service.id;
      // The finger is lost with the card that it touched.
      if (descriptor.overlapStackIndex > 0 || !(isHeld || this.isSeen(descriptor))) return [];
      const group = overlapGroupId === null ? null : (groups.get(overlapGroupId) ?? null);
      // A group counts as highlighted if one of its members is, since the others have no card of
      // their own that could shake.
      const isHighlighted = highlightedId !== null && (group ?? [service]).some(({ id }) => id === highlightedId);
      const card = (
        <GridCard
          key={key}
          service={service}
          group={group}
          x={x}
          y={y}
          width={width}
          height={height}
          highlightedId={isHighlighted ? highlightedId : null}
          isHeld={isHeld}
          saysWho={columns[descriptor.column]?.saysWho === true}
          onPress={onPress}
          onPressGroup={onPressGroup}
          onLongPress={isRest ? undefined : this.handleLongPressService}
        />
      );
      // The wrapper needs the key too, as it is now the sibling in the list. Its type differs from
      // the bare card's, so React mounts the card anew when a highlight comes or goes.
      if (!isHighlighted) return card;
      return (
        <Animated.View key={key} style={{ transform: [{ translateX: shake.offset }] }}>
          {card}
        </Animated.View>
      );
    });
  }

  private handleLongPressService = (service: Service) => {
    // Looked up when pressed, so that one function serves all cards and the hold starts from the
    // current placement.
    const descriptor = this.descriptors.find(one => one.service === service);
    if (descriptor) this.handleLongPress(descriptor);
  };

  private renderHeld() {
    const { held } = this.state;
    if (!held) return null;
    const { descriptor, x, y } = held;
    return (
      <View
        style={[this.styles.held, { left: x, top: y, width: descriptor.width, height: descriptor.height }]}
        testID="calendar-view-held"
      >
        <Text style={this.styles.held_text} numberOfLines={1}>
          {formatDateHour(inShop(this.targetOf(held).date))}
        </Text>
      </View>
    );
  }

  override render() {
    const { columns, now, refreshing, onRefresh, onPressFree, testID } = this.props;
    const { width, held } = this.state;
    const { contentWidth } = this;
    // The one point of tolerance is for fractions: seven times a seventh of the room can come out
    // slightly wider than the room, and must not turn on sideways scrolling.
    const isWider = contentWidth > width - GUTTER + 1;
    // This stops scrolling by hand. The scrollTo calls of drawAlong still move the grid.
    const isStill = !!held && motion.scrollsWithCarrying;
    return (
      <View ref={this.container} style={this.theme.flex_1} onLayout={this.handleLayout} testID={testID}>
        {width > 0 && (
          <>
            {this.renderHeader(isWider)}
            <ScrollView
              ref={this.vertical}
              style={this.theme.flex_1}
              scrollEnabled={!isStill}
              showsVerticalScrollIndicator={false}
              scrollEventThrottle={16}
              onScroll={this.handleVertical}
              refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
            >
              <View style={this.styles.body}>
                <GridBackground kind="hours" factor={HOUR_FACTOR} />
                <ScrollView
                  ref={this.horizontal}
                  horizontal
                  scrollEnabled={isWider && !isStill}
                  directionalLockEnabled
                  nestedScrollEnabled
                  showsHorizontalScrollIndicator={isWider}
                  scrollEventThrottle={16}
                  onScroll={this.handleHorizontal}
                >
                  <View
                    ref={this.handleContent}
                    style={{ width: contentWidth, height: HEIGHT }}
                    {...this.pan}
                    onTouchEnd={this.handleRelease}
                    {...{ onMouseUp: this.handleRelease }}
                  >
                    <GridBackground
                      kind="columns"
                      factor={HOUR_FACTOR}
                      columns={columns}
                      columnWidth={this.columnWidth}
                      blocks={this.unavailableBlocks}
                      now={now}
                    />
                    {onPressFree && (
                      <Pressable
                        style={StyleSheet.absoluteFill}
                        focusable={false}
                        aria-hidden
                        onPress={this.handlePressFree}
                        testID={`${testID}-free`}
                      />
                    )}
                    {this.renderCards()}
                    {this.renderHeld()}
                  </View>
                </ScrollView>
              </View>
            </ScrollView>
          </>
        )}
      </View>
    );
  }
}

export default withAppearance(HourGrid, styles);
