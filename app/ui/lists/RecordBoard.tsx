import React, { type ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { theme } from '../base/theme';
import { FLOATING_SPACE } from '../controls/FloatingButton';
import LinkButtonComponent from '../controls/LinkButtonComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import { TILE_GAP } from './DressedRow';
import type { Wait } from './Pages';
import type { Row } from './RowComponent';
import { RowList } from './RowList';

const texts = textsOf(page);

interface RecordBoardProps {
  /** None before the first answer. */
  rows: Row[] | null;
  waiting: Wait | null;
  /** What could not be loaded last. */
  missing: Wait | null;
  onRetry: () => void;
  /** Search and filters. They stay on tablets, and scroll away with the rows where height is dear. */
  tools?: ReactNode;
  /** Scrolls with the rows, above them. */
  head?: ReactNode;
  /** Stands in place of the rows where there are none. */
  nothing: ReactNode;
  /** What the rows were chosen by: another one starts at the top. */
  query?: unknown;
  columns?: number;
  isWide?: (row: Row) => boolean;
  /** The rows are a table, which takes the full width. */
  table?: boolean;
  /** They begin with a card, which keeps its distance from the header. */
  parted?: boolean;
  onEnd?: () => void;
  onRefresh?: () => void;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { flex: 1 },
  list: { flex: 1 },
  content: { flexGrow: 1 },
  column: theme(colors).tablet_center,
  // With half of the gap between them, the outer tiles end where other content does.
  tiles: { marginHorizontal: 24 - TILE_GAP / 2 },
  below_header: { marginTop: 16 },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  end: { minHeight: FLOATING_SPACE, alignItems: 'center', paddingTop: 16 },
});

/** Records as a screen, a picker or a panel shows them: the rows, or why there are none. */
class RecordBoard extends BaseComponent<RecordBoardProps> {
  private list = React.createRef<RowList>();

  override componentDidUpdate({ query }: RecordBoardProps) {
    if (query !== this.props.query) this.list.current?.scrollToOffset(0, false);
  }

  private get spinner() {
    return <ActivityIndicator color={isLiteFocus() ? LitePalette.icon : this.colors.primaryAccent} />;
  }

  /** The next page announces itself here, or another try for it. */
  renderEnd() {
    const { waiting, missing, onRetry, testID } = this.props;
    return (
      <View style={this.styles.end}>
        {waiting === 'next' && this.spinner}
        {missing === 'next' && (
          <LinkButtonComponent
            title={texts.word_retry}
            onPress={onRetry}
            lite={isLiteFocus()}
            testID={testID && `${testID}-next-retry`}
          />
        )}
      </View>
    );
  }

  renderMissing() {
    const { missing, onRetry, testID } = this.props;
    if (!missing) return <View style={this.styles.waiting}>{this.spinner}</View>;
    return (
      <InfoCardComponent
        icon="cloud-off-outline"
        title={texts.page_not_loaded}
        buttonTitle={texts.word_retry}
        onPress={onRetry}
        lite={isLiteFocus()}
        buttonTestID={testID && `${testID}-retry`}
      />
    );
  }

  override render() {
    const { rows, waiting, tools, head, nothing, columns, isWide, table, parted, onEnd, onRefresh, testID } =
      this.props;
    if (!rows) return this.renderMissing();
    return (
      <View style={this.styles.container}>
        {this.wide && tools}
        <RowList
          ref={this.list}
          rows={rows}
          columns={columns}
          isWide={isWide}
          header={
            <>
              {!this.wide && tools}
              {head}
            </>
          }
          footer={rows.length ? this.renderEnd() : nothing}
          onEndReached={onEnd}
          onRefresh={onRefresh}
          refreshing={waiting === 'refresh'}
          style={this.styles.list}
          contentStyle={this.styles.content}
          bodyStyle={[
            !table && this.styles.column,
            !!columns && columns > 1 && this.styles.tiles,
            parted && this.styles.below_header,
          ]}
          testID={testID}
        />
      </View>
    );
  }
}

export default withAppearance(RecordBoard, styles);
