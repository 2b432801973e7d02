import React from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  PanResponder,
  Platform,
  RefreshControl,
  ScrollView,
  Text,
  View,
} from 'react-native';
import { formatDateHour } from '@/foundation/format/dates';
import type { Service } from '@/models/orders/Service';
import type { Schedule } from '@/models/schedules/Schedule';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { holdTouch } from '@/ui/base/holdTouch';
import { DAY_END_MINUTE, unavailableRangesForDay } from '../minuteRanges';
import { type GridColumn, placeServices, type ServiceDescriptor } from '../overlaps';
import type { Shake } from '../Shake';
import GridBackground from './GridBackground';
import GridCard from './GridCard';
import styles, { GUTTER, HEADER, TOP } from './HourGrid.styles';

/** Points a minute: a quarter of an hour has room for a line of text. */
export const HOUR_FACTOR = 1.6;
const HEIGHT = DAY_END_MINUTE * HOUR_FACTOR;
const STEP = 15;
/** Cards are drawn a little beyond the window, and anew after so much scrolling. */
const MARGIN = 300;

export interface TitledColumn extends GridColumn {
  /** Drawn above the column; none for a single one. */
  title?: React.ReactNode;
}

interface HourGridProps {
  services: readonly Service[];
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
  refreshing: boolean;
  onRefresh: () => void;
  /** It has a size now, and can be scrolled. */
  onReady: () => void;
  testID: string;
}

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
  held: Held | null;
}

const quantum = (offset: number) => Math.floor(offset / MARGIN) * MARGIN;

/** Hours from top to bottom, days or professionals side by side. What is closed is shaded. */
class HourGrid extends BaseComponent<HourGridProps, State> {
  override state: State = { width: 0, top: 0, left: 0, height: 800, held: null };
  private vertical = React.createRef<ScrollView>();
  private horizontal = React.createRef<ScrollView>();
  private header = React.createRef<ScrollView>();
  private endHold?: () => void;
  /** The finger that holds an appointment has moved. */
  private isCarried = false;
  /** How far it had moved before it was followed. */
  private lead = { dx: 0, dy: 0 };
  private placed?: { key: unknown[]; descriptors: ServiceDescriptor[] };
  private shaded?: { key: unknown[]; blocks: { key: string; x: number; y: number; height: number }[] };

  override componentDidUpdate(_: HourGridProps, { width: before }: State) {
    if (!before && this.state.width) this.props.onReady();
  }

  override componentWillUnmount() {
    this.endHold?.();
  }

  // Layout ---------------------------------------------------------------------------------------------------------------

  private get columnWidth() {
    const { columns, smallestColumn } = this.props;
    return Math.max(smallestColumn, (this.state.width - GUTTER) / Math.max(1, columns.length));
  }

  private get descriptors() {
    const { services, columns, now } = this.props;
    const { columnWidth } = this;
    const key = [services, columns, columnWidth, now];
    if (!this.placed || key.some((one, place) => one !== this.placed?.key[place]))
      this.placed = { key, descriptors: placeServices(services, columns, { columnWidth, hourFactor: HOUR_FACTOR }) };
    return this.placed.descriptors;
  }

  private get unavailableBlocks() {
    const { columns, scheduleOf, schedulesKey } = this.props;
    const { columnWidth } = this;
    const key = [columns, columnWidth, schedulesKey];
    if (!this.shaded || key.some((one, place) => one !== this.shaded?.key[place])) {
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
    this.look(this.state.left, quantum(nativeEvent.contentOffset.y));
  };

  private handleHorizontal = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { x } = nativeEvent.contentOffset;
    this.header.current?.scrollTo({ x, animated: false });
    this.look(quantum(x), this.state.top);
  };

  private look(left: number, top: number) {
    if (left !== this.state.left || top !== this.state.top) this.setState({ left, top });
  }

  private scrollTo(x: number, y: number, animated: boolean) {
    // What is jumped to is drawn at once.
    if (!animated) this.look(quantum(x), quantum(y));
    this.vertical.current?.scrollTo({ y, animated });
    this.horizontal.current?.scrollTo({ x, animated });
    this.header.current?.scrollTo({ x, animated });
  }

  /** Brings an appointment into sight. */
  scrollToService(id: number | null, animated: boolean) {
    const found = this.descriptors.find(({ service }) => service.id === id);
    if (found) this.scrollTo(Math.max(0, found.x - 24), Math.max(0, found.y + TOP - 48), animated);
  }

  scrollToColumn(key: string, animated: boolean) {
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
    this.scrollTo(0, Math.max(0, minute * HOUR_FACTOR - 24), false);
  }

  // Carrying an appointment ------------------------------------------------------------------------------------------------

  /** Lists must not take the finger away that holds something. */
  private handleContent = (view: View | null) => {
    this.endHold?.();
    this.endHold = view ? holdTouch(view, () => this.state.held !== null) : undefined;
  };

  private handleLongPress = (descriptor: ServiceDescriptor) => {
    if (this.props.onMove && descriptor.service.isEditable())
      this.setState({ held: { descriptor, x: descriptor.x, y: descriptor.y } });
  };

  private drop = () => {
    const { held } = this.state;
    this.isCarried = false;
    if (!held) return;
    this.setState({ held: null });
    const { descriptor } = held;
    const { date, column } = this.targetOf(held);
    const isSame = column === this.props.columns[descriptor.column];
    if (isSame && Math.abs(held.y - descriptor.y) < (STEP / 2) * HOUR_FACTOR) return;
    this.props.onMove?.(descriptor.service, date, column);
  };

  /** The nearest quarter of an hour, in the column under the middle of the card. */
  private targetOf({ x, y, descriptor }: Held) {
    const { columns } = this.props;
    const place = Math.floor((x + descriptor.width / 2) / this.columnWidth);
    const column = columns[Math.min(columns.length - 1, Math.max(0, place))];
    const minute = Math.round(y / HOUR_FACTOR / STEP) * STEP;
    const { date: day } = column;
    const last = DAY_END_MINUTE - STEP;
    const date = new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, Math.min(last, Math.max(0, minute)));
    return { date, column };
  }

  private pan = PanResponder.create({
    onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => {
      this.lead = { dx, dy };
      return this.state.held !== null;
    },
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: () => {
      this.isCarried = true;
    },
    onPanResponderMove: (_, { dx, dy }) =>
      this.setState(({ held }) =>
        held
          ? { held: { ...held, x: held.descriptor.x + this.lead.dx + dx, y: held.descriptor.y + this.lead.dy + dy } }
          : null,
      ),
    onPanResponderRelease: this.drop,
    onPanResponderTerminate: () => {
      this.isCarried = false;
      this.setState({ held: null });
    },
  });

  /** A long press that goes nowhere moves nothing. */
  private handleRelease = () => {
    if (this.state.held && !this.isCarried) this.setState({ held: null });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHeader(isWider: boolean) {
    const { columns } = this.props;
    if (!columns.some(({ title }) => title)) return null;
    const titles = columns.map(({ key, title }) => (
      <View key={key} style={{ width: this.columnWidth, height: HEADER }}>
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
    const { top, left, width: windowWidth, height: windowHeight } = this.state;
    return (
      y < top + windowHeight + 2 * MARGIN &&
      y + height > top - MARGIN &&
      x < left + windowWidth + 2 * MARGIN &&
      x + width > left - MARGIN
    );
  }

  private renderCards() {
    const { highlightedId, shake, onPress, onPressGroup } = this.props;
    const { held } = this.state;
    const { descriptors } = this;
    const groups = new Map<number, Service[]>();
    for (const { overlapGroupId, overlapStackIndex, service } of descriptors) {
      if (overlapGroupId === null) continue;
      const group = groups.get(overlapGroupId) ?? [];
      group[overlapStackIndex] = service;
      groups.set(overlapGroupId, group);
    }
    return descriptors.flatMap(descriptor => {
      if (descriptor.overlapStackIndex > 0 || !this.isSeen(descriptor)) return [];
      const { service, x, y, width, height, overlapGroupId } = descriptor;
      const group = overlapGroupId === null ? null : (groups.get(overlapGroupId) ?? null);
      const isHighlighted = highlightedId !== null && (group ?? [service]).some(({ id }) => id === highlightedId);
      const card = (
        <GridCard
          key={`service-${service.id}`}
          service={service}
          group={group}
          x={x}
          y={y}
          width={width}
          height={height}
          highlightedId={isHighlighted ? highlightedId : null}
          isHeld={held?.descriptor.service === service}
          onPress={onPress}
          onPressGroup={onPressGroup}
          onLongPress={this.handleLongPressService}
        />
      );
      if (!isHighlighted) return card;
      return (
        <Animated.View key={`service-${service.id}`} style={{ transform: [{ translateX: shake.offset }] }}>
          {card}
        </Animated.View>
      );
    });
  }

  private handleLongPressService = (service: Service) => {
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
          {formatDateHour(this.targetOf(held).date)}
        </Text>
      </View>
    );
  }

  override render() {
    const { columns, now, refreshing, onRefresh, testID } = this.props;
    const { width, held } = this.state;
    const contentWidth = Math.max(width - GUTTER, columns.length * this.columnWidth);
    const isWider = contentWidth > width - GUTTER + 1;
    return (
      <View style={this.theme.flex_1} onLayout={this.handleLayout} testID={testID}>
        {width > 0 && (
          <>
            {this.renderHeader(isWider)}
            <ScrollView
              ref={this.vertical}
              style={this.theme.flex_1}
              scrollEnabled={Platform.OS === 'web' || !held}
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
                  scrollEnabled={isWider && (Platform.OS === 'web' || !held)}
                  directionalLockEnabled
                  nestedScrollEnabled
                  showsHorizontalScrollIndicator={isWider}
                  scrollEventThrottle={16}
                  onScroll={this.handleHorizontal}
                >
                  <View
                    ref={this.handleContent}
                    style={{ width: contentWidth, height: HEIGHT }}
                    {...this.pan.panHandlers}
                    onTouchEnd={this.handleRelease}
                    {...(Platform.OS === 'web' && { onMouseUp: this.handleRelease })}
                  >
                    <GridBackground
                      kind="columns"
                      factor={HOUR_FACTOR}
                      columns={columns}
                      columnWidth={this.columnWidth}
                      blocks={this.unavailableBlocks}
                      now={now}
                    />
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
