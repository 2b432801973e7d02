import { Children, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { AppearanceContext, type AppearanceValue, inPanel } from '../base/AppearanceContext';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { COLUMN_WIDTH } from '../base/theme';
import { InPane } from './TwoColumns';

interface PanelProps {
  /** Draws a line between the children. */
  lines?: boolean;
  /** The children are fields, which keep their distance from each other and from the edge. */
  fields?: boolean;
  /** Right below the header, whose line it shares. */
  first?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const styles = (colors: Palette) => ({
  ground: { backgroundColor: colors.secondaryContent, borderColor: colors.borderContent },
  ground_lite: { backgroundColor: LitePalette.card, borderColor: LitePalette.cardBorder },
  edges: { borderTopWidth: 1, borderBottomWidth: 1 },
  edges_first: { borderTopWidth: 0 },
  card: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  card_first: { marginTop: 16 },
  fields: { gap: 16, paddingHorizontal: 24, paddingVertical: 24 },
  line: { height: 1, marginLeft: 24, backgroundColor: colors.borderContent },
  line_lite: { backgroundColor: LitePalette.line },
});

/**
 * The ground of rows, fields or facts that belong together. It reaches from edge to edge of phones and panes, and is a
 * card in a column that stands alone. What it holds keeps 24 from its sides in either case.
 */
class Panel extends BaseComponent<PanelProps> {
  renderChild = (child: ReactNode, place: number) => (
    <View key={place}>
      {this.props.lines && place > 0 && <View style={[this.styles.line, isLiteFocus() && this.styles.line_lite]} />}
      {child}
    </View>
  );

  renderGround(inPane: boolean) {
    const { fields, first, style, children } = this.props;
    const isCard = !inPane && this.theme.tablet_dimension_width.width === COLUMN_WIDTH;
    const shape = isCard ? 'card' : 'edges';
    return (
      <View
        style={[
          this.styles.ground,
          isLiteFocus() && this.styles.ground_lite,
          this.styles[shape],
          first && this.styles[`${shape}_first`],
          fields && this.styles.fields,
          style,
        ]}
      >
        {fields ? children : Children.toArray(children).map(this.renderChild)}
      </View>
    );
  }

  override render() {
    return (
      <AppearanceContext.Provider value={inPanel(this.context as AppearanceValue | null)}>
        <InPane.Consumer>{inPane => this.renderGround(inPane)}</InPane.Consumer>
      </AppearanceContext.Provider>
    );
  }
}

export default withAppearance(Panel, styles);
