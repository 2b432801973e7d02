import React from 'react';
import { Animated, Dimensions, type LayoutChangeEvent, type NativeSyntheticEvent, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, BasePureComponent, withAppearance } from '../base/BaseComponent';
import { followFinger } from '../base/followFinger';
import { theme } from '../base/theme';
import { Icon } from '../parts/Icon';
import type { Identified } from './Pages';
import { heightOfRow, type Row } from './RowComponent';
import { RowList } from './RowList';

interface SortBoardProps<Item> {
  items: Item[];
  rowOf: (item: Item) => Row;
  onSort: (items: Item[]) => void;
  testID: string;
}

/** Towards the edge of the list it moves on under the finger, the faster the further. */
const EDGE = 60;
const FASTEST = 40;

/** What the grip of a row tells the board. */
interface Grip<Item> {
  /** A finger lies on it. */
  hold(item: Item): void;
  /** Keyboards move the record that has the focus, by places. */
  step(item: Item, by: number): void;
}

interface SortCellProps {
  row: Row;
  item: any;
  grip: Grip<any>;
  /** The record is in somebody's hand, and this its place. */
  empty?: boolean;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, userSelect: 'none' },
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderColor: colors.borderContent,
  },
  content: { flex: 1, pointerEvents: 'none' },
  grip: { width: 60, height: 48, alignItems: 'center', justifyContent: 'center', touchAction: 'none', cursor: 'grab' },
  carried: { ...theme(colors).elevation4, position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
  empty: { opacity: 0 },
});

const STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };

/** A row with the grip by which it is moved. */
class SortCellComponent extends BasePureComponent<SortCellProps> {
  private handleOnHold = () => this.props.grip.hold(this.props.item);

  /** A browser takes the focus from what it puts elsewhere. */
  private handleOnKeyDown = (event: NativeSyntheticEvent<{ key: string; target: HTMLElement }>) => {
    const { key, target } = event.nativeEvent;
    if (!STEPS[key]) return;
    event.preventDefault();
    this.props.grip.step(this.props.item, STEPS[key]);
    requestAnimationFrame(() => target.focus());
  };

  override render() {
    const { row, empty, testID } = this.props;
    return (
      <View style={[this.styles.row, empty && this.styles.empty]}>
        <View style={[this.styles.content, { height: heightOfRow(row) }]}>{row.renderComponent()}</View>
        <View
          style={this.styles.grip}
          onTouchStart={this.handleOnHold}
          role="button"
          tabIndex={0}
          aria-label={texts.word_reorder}
          {...({ onMouseDown: this.handleOnHold, onKeyDown: this.handleOnKeyDown } as object)}
          testID={testID}
        >
          <Icon name="drag-horizontal-variant" color={this.colors.iconSecondary} />
        </View>
      </View>
    );
  }
}
const SortCell = withAppearance(SortCellComponent, styles);

/** The same for as long as nothing about it changes: then the list need not draw it again. */
class SortRow implements Row {
  constructor(readonly props: SortCellProps) {}
  getSize() {
    return this.props.row.getSize();
  }
  getKey() {
    return `sorted ${this.props.item.id}`;
  }
  renderComponent() {
    return <SortCell {...this.props} />;
  }
}

interface Carried<Item> {
  item: Item;
  /** Where it would go now. */
  place: number;
}

/** Records that are dragged into another order by the grip at their end; only those in view are drawn. */
class SortBoard<Item extends Identified> extends BaseComponent<
  SortBoardProps<Item>,
  { carried: Carried<Item> | null }
> {
  override state = { carried: null } as { carried: Carried<Item> | null };
  private list = React.createRef<RowList>();
  private held: Item | null = null;
  private rows = new Map<Item, SortRow>();
  /** Until it is measured. */
  private height = Dimensions.get('window').height;
  private offset = 0;
  /** From the top of all rows to the one that is carried: where it was taken up, how far the finger has gone, and now. */
  private from = 0;
  private way = 0;
  private top = new Animated.Value(0);
  private frame = 0;

  override componentWillUnmount() {
    cancelAnimationFrame(this.frame);
  }

  // Carrying -------------------------------------------------------------------------------------------------------------

  private get rowHeight() {
    return heightOfRow(this.props.rowOf(this.props.items[0]));
  }

  private moved(item: Item, place: number): Item[] {
    const sorted = this.props.items.filter(other => other !== item);
    sorted.splice(place, 0, item);
    return sorted;
  }

  private grip: Grip<Item> = {
    hold: item => {
      this.held = item;
    },
    step: (item, by) => {
      const place = this.props.items.indexOf(item) + by;
      if (this.props.items[place]) this.props.onSort(this.moved(item, place));
    },
  };

  private carry = () => {
    const place = this.props.items.indexOf(this.held!);
    this.from = place * this.rowHeight - this.offset;
    this.way = 0;
    this.setState({ carried: { item: this.held!, place } });
    this.frame = requestAnimationFrame(this.scrollOn);
  };

  private drop = () => {
    this.held = null;
    cancelAnimationFrame(this.frame);
    const { carried } = this.state;
    if (!carried) return;
    this.setState({ carried: null });
    if (this.props.items[carried.place] !== carried.item) this.props.onSort(this.moved(carried.item, carried.place));
  };

  /** The board follows the finger: a browser ends what a row does as soon as that has another place. */
  private pan = followFinger({
    onMoveShouldSetPanResponderCapture: () => this.held !== null,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: this.carry,
    onPanResponderMove: (_, { dy }) => {
      this.way = dy;
      this.follow();
    },
    onPanResponderRelease: this.drop,
    onPanResponderTerminate: this.drop,
  });

  /** In the window: the list may move meanwhile. */
  private get seenAt() {
    return this.from + this.way;
  }

  private follow = () => {
    const top = this.seenAt + this.offset;
    this.top.setValue(top);
    const place = Math.max(0, Math.min(this.props.items.length - 1, Math.round(top / this.rowHeight)));
    this.setState(({ carried }) => (carried && carried.place !== place ? { carried: { ...carried, place } } : null));
  };

  private scrollOn = () => {
    const above = Math.max(0, EDGE - this.seenAt);
    const below = Math.max(0, this.seenAt + this.rowHeight - (this.height - EDGE));
    // Whoever takes up a row at the edge wants to go nowhere yet.
    const step = this.way < 0 ? -above : this.way > 0 ? below : 0;
    if (step) this.list.current?.scrollToOffset(this.offset + Math.max(-FASTEST, Math.min(FASTEST, step / 2)), false);
    this.frame = requestAnimationFrame(this.scrollOn);
  };

  private handleOnScroll = (offset: number) => {
    this.offset = offset;
    if (this.state.carried) this.follow();
  };

  private handleOnLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    this.height = nativeEvent.layout.height;
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private rowFor = (item: Item): SortRow => {
    const known = this.rows.get(item);
    const empty = this.state.carried?.item === item;
    if (known && !!known.props.empty === empty) return known;
    const { rowOf, testID } = this.props;
    const row = new SortRow({ item, row: rowOf(item), grip: this.grip, empty, testID: `${testID}-grip` });
    this.rows.set(item, row);
    return row;
  };

  private renderCarried({ item }: Carried<Item>) {
    return (
      <Animated.View style={[this.styles.carried, { height: this.rowHeight, transform: [{ translateY: this.top }] }]}>
        <SortCell item={item} row={this.props.rowOf(item)} grip={this.grip} />
      </Animated.View>
    );
  }

  override render() {
    const { items, testID } = this.props;
    const { carried } = this.state;
    return (
      <View
        style={this.styles.container}
        onLayout={this.handleOnLayout}
        onTouchEnd={this.drop}
        {...({ onMouseUp: this.drop } as object)}
        {...this.pan}
      >
        <RowList
          ref={this.list}
          rows={(carried ? this.moved(carried.item, carried.place) : items).map(this.rowFor)}
          footer={carried && this.renderCarried(carried)}
          onScroll={this.handleOnScroll}
          contentStyle={this.theme.tablet_center}
          testID={testID}
        />
      </View>
    );
  }
}

export default withAppearance(SortBoard, styles) as typeof SortBoard;
