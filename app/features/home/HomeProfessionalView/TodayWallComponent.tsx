import { Dimensions, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { home } from '@/foundation/texts/home';
import { textsOf } from '@/foundation/texts/Localization';
import type { ServiceResource } from '@/models/orders/ServiceResource';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { theme } from '@/ui/base/theme';
import SectionActionHeaderComponent from '@/ui/headers/SectionActionHeaderComponent';
import { RowComponent } from '@/ui/lists/RowComponent';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';

const texts = textsOf(home);

export const TODAY_WALL_MAX = 24;
const GAP = 8;

export const columnCount = () => (isTabletHorizontal() ? 4 : 2);
export const tileSize = () =>
  (Math.max(Dimensions.get('window').width - 72, 0) - GAP * (columnCount() - 1)) / columnCount();

export function getContainerHeight(count: number) {
  const lines = Math.ceil(Math.min(TODAY_WALL_MAX, Math.max(1, count)) / columnCount());
  return 64 + lines * tileSize() + GAP * (lines - 1) + 12;
}

const styles = (colors: Palette) => ({
  card: {
    ...theme(colors).elevation2,
    marginHorizontal: 24,
    marginBottom: 12,
    padding: 12,
    backgroundColor: colors.secondaryContent,
    borderRadius: 8,
  },
  header: { height: 40, minHeight: 40, justifyContent: 'center' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  tile: { borderRadius: 8, overflow: 'hidden' },
});

/** What was photographed today and may be shown. */
class TodayWallComponent extends RowComponent<{ resources: ServiceResource[]; onPressViewAll?: () => void }> {
  getSize() {
    return getContainerHeight(this.props.resources.length);
  }

  override getKey() {
    return 'wall';
  }

  override render() {
    const { resources, onPressViewAll } = this.props;
    const size = { width: tileSize(), height: tileSize() };
    return (
      <View style={this.styles.card}>
        <SectionActionHeaderComponent
          title={texts.home_wall}
          link={texts.word_view_all}
          onPress={onPressViewAll}
          style={this.styles.header}
          testID="home-wall"
        />
        <View style={this.styles.tiles}>
          {resources.slice(0, TODAY_WALL_MAX).map(resource => (
            <ResourceImageComponent
              key={resource.id}
              source={resource.resourceUrl}
              style={[this.styles.tile, size]}
              contentStyle={size}
            />
          ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(TodayWallComponent, styles);
