import { Dimensions, ScrollView, Text, View } from 'react-native';
import { type Palette, themeColors } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ShortcutCardComponent, { getCompactContainerHeight } from '@/ui/parts/ShortcutCardComponent';
import type { SaleAction } from '../parts/SalePart';

const GAP = 12;
const SIDE = 16;
const HEAD = 72;

/** Read each time the sheet is drawn: some of it may become known while it is open. */
type GetActions = () => readonly SaleAction[];

const styles = (colors: Palette) => ({
  title: {
    height: HEAD - 28,
    paddingHorizontal: SIDE,
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, paddingHorizontal: SIDE, paddingBottom: SIDE },
});

/** Everything that is done now and then with a sale, large enough for hurried fingers. */
class OrderPosSelectorComponent extends AnswerSheet<object, GetActions, SaleAction> {
  override componentDidMount() {
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.releases.add(() => resized.remove());
  }

  override present(getActions: GetActions) {
    super.present(getActions, action => action.onPress());
  }

  private getColumns() {
    return ApplicationManager.getInstance().isTabletHorizontal() ? 4 : 2;
  }
  private getCardWidth(columns: number, width: number) {
    return Math.floor((width - SIDE * 2 - GAP * (columns - 1)) / columns);
  }

  protected override look(getActions: GetActions) {
    const rows = Math.max(1, Math.ceil(getActions().length / this.getColumns()));
    return {
      snapPoints: [HEAD + rows * (getCompactContainerHeight() + GAP) + SIDE],
      label: texts.word_actions,
      testID: 'order-sale-options',
    };
  }

  private renderAction = (action: SaleAction) => {
    const { title, subtitle, icon, color } = action;
    const width = this.getCardWidth(this.getColumns(), this.theme.tablet_dimension_width.width);
    return (
      <ShortcutCardComponent
        key={title}
        title={title}
        subtitle={subtitle ?? ''}
        icon={icon}
        color={themeColors[color]}
        compact
        onPress={() => this.answer(action)}
        style={{ width }}
        testID={`order-sale-options-${icon}`}
      />
    );
  };

  protected override content(getActions: GetActions) {
    return (
      <View style={this.theme.flex_1}>
        <Text style={this.styles.title} accessibilityRole="header" numberOfLines={1}>
          {texts.word_actions}
        </Text>
        <ScrollView contentContainerStyle={this.styles.grid}>{getActions().map(this.renderAction)}</ScrollView>
      </View>
    );
  }
}

export default withAppearance(OrderPosSelectorComponent, styles);
