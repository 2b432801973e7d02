import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import { RowComponent } from '@/ui/lists/RowComponent';
import { getGridMetrics } from './launcherGrid';

const texts = textsOf(launcher);

interface LauncherSearchProps {
  searchText?: string;
  onChangeText: (text: string) => void;
  /** Shows every feature at once, where they do not stand there already. */
  onPressAll?: () => void;
  testIDPrefix?: string;
}

const HEIGHT = 66;

const styles = (colors: Palette) => ({
  card: {
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  search: { flex: 1, paddingHorizontal: 8 },
});

/** Finds a feature by its name. It stands above the launcher, as wide as one of its sections. */
class LauncherSearchComponent extends RowComponent<LauncherSearchProps> {
  getSize() {
    return HEIGHT;
  }

  /** The field stays the same while what surrounds it changes, or typing would end. */
  override getKey() {
    return 'search';
  }

  override render() {
    const { inset, margin, card } = getGridMetrics();
    const { onPressAll, ...search } = this.props;
    return (
      <View style={[this.styles.card, { width: card, marginLeft: inset + margin }]}>
        <SearchHeaderComponent
          {...search}
          placeholder={texts.launcher_search_placeholder}
          searchDelay={100}
          style={this.styles.search}
        />
        {onPressAll && (
          <IconButton icon="apps" label={texts.launcher_title} accent onPress={onPressAll} testID="home-everything" />
        )}
      </View>
    );
  }
}

export default withAppearance(LauncherSearchComponent, styles);
