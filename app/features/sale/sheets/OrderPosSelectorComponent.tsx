import { Dimensions, ScrollView, Text, View } from 'react-native';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ShortcutCardComponent, { getCompactContainerHeight, type Shortcut } from '@/ui/parts/ShortcutCardComponent';

const GAP = 12;
const SIDE = 16;
const HEAD = 72;

/** What it offers follows from the centres that a sale can be booked to. */
type PosActions = (centers: RevenueCenter[]) => Shortcut[];

interface PosProps {
  /** The centre that the sale is booked to now: it stays on offer after it was closed. */
  revenueCenterId?: number | null;
  allowArchivedRevenueCenter?: boolean;
}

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
class OrderPosSelectorComponent extends AnswerSheet<
  PosProps,
  PosActions,
  Shortcut,
  { revenueCenters: RevenueCenter[] }
> {
  override state = { revenueCenters: [] as RevenueCenter[] };

  override componentDidMount() {
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.releases.add(() => resized.remove());
  }

  override present(actions: PosActions) {
    super.present(actions, action => action.onPress());
  }

  /** Most shops have none; those that have are asked once. */
  protected override opened() {
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    const manager = RevenueCenterManager.getInstance();
    const revenueCenters = manager.getCached(businessId);
    if (revenueCenters) this.setState({ revenueCenters });
    else if (businessId)
      manager.load(businessId).then(
        loaded => this.setState({ revenueCenters: loaded }),
        failure => error('OrderPosSelectorComponent/loadRevenueCenters', failure),
      );
  }

  private selectableRevenueCenters() {
    const { revenueCenterId, allowArchivedRevenueCenter } = this.props;
    return this.state.revenueCenters.filter(
      ({ id, archived }) => !archived || allowArchivedRevenueCenter || (id !== null && id === revenueCenterId),
    );
  }

  private getColumns() {
    return ApplicationManager.getInstance().isTabletHorizontal() ? 4 : 2;
  }
  private getCardWidth(columns: number, width: number) {
    return Math.floor((width - SIDE * 2 - GAP * (columns - 1)) / columns);
  }

  protected override look(actions: PosActions) {
    const count = actions(this.selectableRevenueCenters()).length;
    const rows = Math.max(1, Math.ceil(count / this.getColumns()));
    return {
      snapPoints: [HEAD + rows * (getCompactContainerHeight() + GAP) + SIDE],
      label: texts.word_actions,
      testID: 'order-sale-options',
    };
  }

  protected override content(actions: PosActions) {
    const columns = this.getColumns();
    const width = this.getCardWidth(columns, this.theme.tablet_dimension_width.width);
    return (
      <View style={this.theme.flex_1}>
        <Text style={this.styles.title} accessibilityRole="header" numberOfLines={1}>
          {texts.word_actions}
        </Text>
        <ScrollView contentContainerStyle={this.styles.grid}>
          {actions(this.selectableRevenueCenters()).map(action => (
            <ShortcutCardComponent
              key={action.title}
              {...action}
              compact
              onPress={() => this.answer(action)}
              style={{ width }}
            />
          ))}
        </ScrollView>
      </View>
    );
  }
}

export default withAppearance(OrderPosSelectorComponent, styles);
