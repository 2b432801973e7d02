import { createContext, type ReactNode } from 'react';
import { RefreshControl, ScrollView, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FLOATING_SPACE } from '../controls/FloatingButton';

/** True where one pane of several holds what is drawn: there panels reach from edge to edge, as on a phone. */
export const InPane = createContext(false);

interface TwoColumnsProps {
  /** A third of the width: what a record is. */
  side: ReactNode;
  /** What happened with it. */
  main: ReactNode;
  /** Both take half of the width. */
  equal?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row' },
  side: { flex: 1 },
  main: { flex: 2, borderLeftWidth: 1, borderLeftColor: colors.borderContent },
  main_equal: { flex: 1 },
  content: { paddingBottom: FLOATING_SPACE },
});

/** The two panes of a tablet held sideways. Each scrolls and refreshes alone. */
class TwoColumns extends BasePureComponent<TwoColumnsProps> {
  renderColumn(content: ReactNode, style: object) {
    const { onRefresh, refreshing = false } = this.props;
    return (
      <ScrollView
        style={style}
        contentContainerStyle={this.styles.content}
        refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      >
        {content}
      </ScrollView>
    );
  }

  override render() {
    const { side, main, equal } = this.props;
    return (
      <InPane.Provider value={true}>
        <View style={this.styles.container}>
          {this.renderColumn(side, this.styles.side)}
          {this.renderColumn(main, [this.styles.main, equal && this.styles.main_equal])}
        </View>
      </InPane.Provider>
    );
  }
}

export default withAppearance(TwoColumns, styles);
