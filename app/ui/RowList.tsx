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

export interface RowListProps {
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
  testID?: string;
}

/** The lines that are drawn: `to` is the first that is not. */
interface Span {
  from: number;
  to: number;
}

/** Drawn beyond each edge of the window, so that a scroll meets finished rows. */
const MARGIN = 600;
/** The margins fill up a few lines a frame, or one large jump would cost one long frame. */
const LINES_A_FRAME = 4;
/** Points in one scroll event from which on the margins only cost time: they are passed at once. */
const FAST = 120;

/**
 * The one list of rows. Rows know their height, so it places all of them without measuring, draws only those near
 * the window.
 */
export class RowList extends React.PureComponent<RowListProps, Span> {
  private laidOut: Pick<RowListProps, 'rows' | 'columns' | 'isWide'> | null = null;
  private lines: Line[] = this.layOut();
  private scrollView = React.createRef<ScrollView>();
  private offset = 0;
  /** How far the last scroll event went: what is drawn now appears one frame further on. */
  private drift = 0;
  // Until it is measured; a page that is not shown yet has no height.
  private height = Dimensions.get('window').height || 800;
  private bodyTop = 0;
  private frame = 0;
  private atEnd = false;

  override state: Span = this.around(0);

  scrollToOffset(offset: number, animated = true) {
    this.scrollView.current?.scrollTo({ y: offset, animated });
  }

  override componentDidMount() {
    this.fill();
  }

  override componentDidUpdate(before: RowListProps) {
    if (before.rows === this.props.rows && before.columns === this.props.columns) return;
    this.atEnd = false;
    this.fill();
  }

  override componentWillUnmount() {
    cancelAnimationFrame(this.frame);
  }

  private around(margin: number): Span {
    const longest = Math.max(0, heightOf(this.lines) - this.height);
    const top = Math.min(this.offset - this.bodyTop, longest);
    const ahead = Math.abs(this.drift) < this.height ? this.drift : 0;
    return {
      from: lineAt(this.lines, top + Math.min(0, ahead) - margin),
      to: Math.min(this.lines.length, lineAt(this.lines, top + this.height + Math.max(0, ahead) + margin) + 1),
    };
  }

  /** Draws what the window needs at once, then grows towards the margins frame by frame. */
  private fill = () => {
    cancelAnimationFrame(this.frame);
    const seen = this.around(0);
    const fast = Math.abs(this.drift) > FAST;
    const wanted = this.around(fast ? 0 : MARGIN);
    const { state } = this;
    const jumped = state.to <= seen.from || state.from >= seen.to;
    const from = jumped ? seen.from : Math.max(wanted.from, Math.min(seen.from, state.from - LINES_A_FRAME));
    const to = jumped ? seen.to : Math.min(wanted.to, Math.max(seen.to, state.to + LINES_A_FRAME));
    if (from !== state.from || to !== state.to) this.setState({ from, to });
    if (fast || from !== wanted.from || to !== wanted.to) this.frame = requestAnimationFrame(this.calm);
    this.watchEnd();
  };

  /** Runs unless the list has been scrolled on in the meantime. */
  private calm = () => {
    this.drift = 0;
    this.fill();
  };

  private watchEnd() {
    const left = this.bodyTop + heightOf(this.lines) - this.offset - this.height;
    const atEnd = this.lines.length > 0 && left < this.height;
    if (atEnd && !this.atEnd) this.props.onEndReached?.();
    this.atEnd = atEnd;
  }

  private handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const offset = nativeEvent.contentOffset.y;
    this.drift = offset - this.offset;
    this.offset = offset;
    this.fill();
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
    }
    return this.lines;
  }

  override render() {
    const { header, footer, columns = 1, refreshKey, onRefresh, refreshing = false, testID } = this.props;
    const lines = this.layOut();
    const { from, to } = this.state;
    return (
      <ScrollView
        ref={this.scrollView}
        testID={testID}
        style={this.props.style}
        contentContainerStyle={this.props.contentStyle}
        scrollEventThrottle={16}
        onScroll={this.handleScroll}
        onLayout={this.handleLayout}
        keyboardShouldPersistTaps="handled"
        refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        {header}
        <View style={{ height: heightOf(lines) }} onLayout={this.handleBodyLayout}>
          {lines.slice(from, to).map(line => (
            <DrawnLine key={line.number} line={line} columns={columns} refreshKey={refreshKey} />
          ))}
        </View>
        {footer}
      </ScrollView>
    );
  }
}

interface DrawnLineProps {
  line: Line;
  columns: number;
  refreshKey: unknown;
}

class DrawnLine extends React.Component<DrawnLineProps> {
  override shouldComponentUpdate({ line, columns, refreshKey }: DrawnLineProps) {
    const now = this.props;
    return (
      columns !== now.columns ||
      refreshKey !== now.refreshKey ||
      line.top !== now.line.top ||
      line.height !== now.line.height ||
      line.rows.length !== now.line.rows.length ||
      line.rows.some((row, place) => row !== now.line.rows[place])
    );
  }

  override render() {
    const { line, columns } = this.props;
    const place: ViewStyle = { position: 'absolute', top: line.top, height: line.height, left: 0, right: 0 };
    if (line.wide) return <View style={place}>{line.rows[0].renderComponent()}</View>;
    return (
      <View style={[place, { flexDirection: 'row' }]}>
        {line.rows.map((cell, column) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell's column is what identifies it in its line
          <View key={column} style={{ width: `${100 / columns}%` }}>
            {cell.renderComponent()}
          </View>
        ))}
      </View>
    );
  }
}
