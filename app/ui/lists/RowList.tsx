import React from 'react';
import {
  Dimensions,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  RefreshControl,
  ScrollView,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import type { Row } from './RowComponent';
import { heightOf, type Line, layoutRows, lineAt } from './rowLayout';

interface RowListProps {
  rows: Row[];
  /** Cells side by side; a row for which `isWide` holds has a line of its own. Give `isWide` once, not at each render. */
  columns?: number;
  isWide?: (row: Row) => boolean;
  /** Rows that read something while they are drawn are drawn again when this changes. */
  refreshKey?: unknown;
  header?: React.ReactNode;
  footer?: React.ReactNode;
  /** Called when less than a screenful is left below, and again after more rows came or the end was left. */
  onEndReached?: () => void;
  onRefresh?: () => void;
  refreshing?: boolean;
  onScroll?: (offset: number) => void;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  /** Of what holds the rows, between header and footer. */
  bodyStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The lines that are drawn: `to` is the first that is not. */
interface Span {
  from: number;
  to: number;
}

/** Drawn beyond each edge of the window, so that a scroll meets finished rows. */
const MARGIN = 600;
/**
 * New cells in one frame, or a letter in the search or a large jump would cost one long frame. The window comes before
 * its margins.
 */
const CELLS_A_FRAME = 4;
/** After so long without a scroll event it has come to rest. */
const MOVING_MS = 50;

const weightOf = (row: Row) => row.getWeight?.() ?? 1;
const weightIn = (lines: readonly Line[]) => Math.max(1, ...lines.flatMap(({ rows }) => rows.map(weightOf)));

/** What a cell is known by, from one drawing to the next. */
const nameOf = (row: Row, line: Line, column: number) => row.getKey?.() ?? `place ${line.number}, ${column}`;

/**
 * The one list of rows. Rows know their height, so it places all of them without measuring, and draws only those near
 * the window.
 */
export class RowList extends React.PureComponent<RowListProps> {
  private laidOut: Pick<RowListProps, 'rows' | 'columns' | 'isWide'> | null = null;
  private lines: Line[] = this.layOut();
  private scrollView = React.createRef<ScrollView>();
  private offset = 0;
  private lastStep = 0;
  private scrolledAt = 0;
  // Until it is measured; a page that is not shown yet has no height.
  private height = Dimensions.get('window').height || 800;
  private bodyTop = 0;
  private frame = 0;
  private atEnd = false;

  private drawn = new Set<string>();
  /** What is drawn, or about to be. */
  private span = this.first();

  scrollToOffset(offset: number, animated = true) {
    // Browsers lay the whole page out before they find that there is no way to go.
    if (offset !== this.offset) this.scrollView.current?.scrollTo({ y: offset, animated });
  }

  /** Goes no further than it takes to see the whole row. */
  show(row: Row) {
    const line = this.lines.find(({ rows }) => rows.includes(row));
    if (!line) return;
    const top = this.bodyTop + line.top;
    this.scrollToOffset(Math.min(top, Math.max(this.offset, top + line.height - this.height)));
  }

  override componentDidMount() {
    this.fill();
  }

  override componentDidUpdate(before: RowListProps) {
    if (before.rows === this.props.rows && before.columns === this.props.columns) return;
    this.atEnd = false;
    this.fillSoon();
  }

  override componentWillUnmount() {
    cancelAnimationFrame(this.frame);
  }

  /** How far it goes on in the time that drawing takes: what is drawn now appears up to two frames later. */
  private get drift() {
    return Date.now() - this.scrolledAt < MOVING_MS ? 2 * this.lastStep : 0;
  }

  private around(margin: number): Span {
    const longest = Math.max(0, heightOf(this.lines) - this.height);
    const top = Math.min(this.offset - this.bodyTop, longest);
    const ahead = this.jumps ? 0 : this.drift;
    return {
      from: lineAt(this.lines, top + Math.min(0, ahead) - margin),
      to: Math.min(this.lines.length, lineAt(this.lines, top + this.height + Math.max(0, ahead) + margin) + 1),
    };
  }

  private get jumps() {
    return Math.abs(this.drift) > 2 * this.height;
  }

  /** The whole window at once, unless its rows take too long for that. */
  private first(): Span {
    this.span = this.around(0);
    return weightIn(this.lines.slice(this.span.from, this.span.to)) > 1 ? this.beginning() : this.span;
  }

  /** Once a frame, however much has happened. */
  private fillSoon() {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(this.fill);
  }

  /** Grows by a few cells a frame: down to the end of the window, up to its beginning, and then over its margins. */
  private fill = () => {
    const { span, jumps } = this;
    const seen = this.around(0);
    // While somebody jumps about, margins only cost time.
    const wanted = jumps ? seen : this.around(MARGIN);
    const away = span.to <= seen.from || span.from >= seen.to;
    let from = away ? seen.from : Math.max(wanted.from, span.from);
    let to = away ? seen.from : Math.min(wanted.to, span.to);
    const weight = weightIn(this.lines.slice(seen.from, seen.to));
    let left = Math.ceil(CELLS_A_FRAME / (this.props.columns ?? 1) / weight);
    for (const { from: first, to: end } of [seen, wanted]) {
      const below = Math.min(left, Math.max(0, end - to));
      const above = Math.min(left - below, Math.max(0, from - first));
      to += below;
      from -= above;
      left -= below + above;
    }
    if (from !== span.from || to !== span.to) {
      this.span = { from, to };
      this.forceUpdate();
    }
    if (jumps || from !== wanted.from || to !== wanted.to) this.fillSoon();
    this.watchEnd();
  };

  /** What is drawn of other rows at once: whatever is here already, and as many new cells as a frame may cost. */
  private beginning(): Span {
    const { lines, span, drawn } = this;
    const seen = this.around(0);
    const newIn = (line: Line) =>
      line.rows.reduce((sum, row, column) => sum + (drawn.has(nameOf(row, line, column)) ? 0 : weightOf(row)), 0);
    let { from, from: to } = seen;
    let left = CELLS_A_FRAME;
    for (const end = Math.min(lines.length, Math.max(seen.to, span.to)); to < end && left > 0; to++)
      left -= newIn(lines[to]);
    while (from > span.from && !newIn(lines[from - 1])) from--;
    return { from, to };
  }

  private watchEnd() {
    const left = this.bodyTop + heightOf(this.lines) - this.offset - this.height;
    const atEnd = this.lines.length > 0 && left < this.height;
    if (atEnd && !this.atEnd) this.props.onEndReached?.();
    this.atEnd = atEnd;
  }

  private handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const offset = nativeEvent.contentOffset.y;
    this.lastStep = offset - this.offset;
    this.scrolledAt = Date.now();
    this.offset = offset;
    this.fillSoon();
    this.props.onScroll?.(offset);
  };

  private handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    this.height = nativeEvent.layout.height;
    this.fill();
  };

  private handleBodyLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    this.bodyTop = nativeEvent.layout.y;
    this.fill();
  };

  /** Once for each list: thousands of rows take a while. */
  private layOut() {
    const { rows, columns, isWide } = this.props;
    const known = this.laidOut;
    if (known?.rows !== rows || known.columns !== columns || known.isWide !== isWide) {
      this.lines = layoutRows(rows, columns, isWide);
      this.laidOut = { rows, columns, isWide };
      if (known) this.span = this.beginning();
    }
    return this.lines;
  }

  private renderCells(lines: Line[]) {
    const { columns = 1, refreshKey } = this.props;
    const times = new Map<string, number>();
    this.drawn = new Set(lines.flatMap(line => line.rows.map((row, column) => nameOf(row, line, column))));
    return lines.flatMap(line =>
      line.rows.map((row, column) => {
        const name = nameOf(row, line, column);
        const known = times.get(name) ?? 0;
        times.set(name, known + 1);
        return (
          <DrawnCell
            key={known ? `${name} (${known})` : name}
            row={row}
            top={line.top}
            height={line.height}
            column={line.wide ? 0 : column}
            columns={line.wide ? 1 : columns}
            refreshKey={refreshKey}
          />
        );
      }),
    );
  }

  override render() {
    const { header, footer, onRefresh, refreshing = false, testID } = this.props;
    const lines = this.layOut();
    const { from, to } = this.span;
    return (
      <ScrollView
        ref={this.scrollView}
        testID={testID}
        style={this.props.style}
        contentContainerStyle={this.props.contentStyle}
        scrollEventThrottle={1}
        onScroll={this.handleScroll}
        onLayout={this.handleLayout}
        keyboardShouldPersistTaps="handled"
        refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        {header}
        <View style={[{ height: heightOf(lines) }, this.props.bodyStyle]} onLayout={this.handleBodyLayout}>
          {this.renderCells(lines.slice(from, to))}
        </View>
        {footer}
      </ScrollView>
    );
  }
}

interface DrawnCellProps {
  row: Row;
  top: number;
  height: number;
  column: number;
  columns: number;
  refreshKey: unknown;
}

/** A row in its place. It is pure: a list that grows or scrolls draws only what is new. */
class DrawnCell extends React.PureComponent<DrawnCellProps> {
  override render() {
    const { row, top, height, column, columns } = this.props;
    const share = 100 / columns;
    const place: ViewStyle = { position: 'absolute', top, height, left: `${column * share}%`, width: `${share}%` };
    return <View style={place}>{row.renderComponent()}</View>;
  }
}
