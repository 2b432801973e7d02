/*
 * Lays categories out as a wrapping grid of tiles and marks the chosen one. getGridSize works out
 * the width of a tile from the window, and the component keeps the result in its state. A change
 * of the window's dimensions measures again, which redraws the tiles. The choice itself belongs to
 * the parent, which passes it in and hears of presses.
 */
import { Dimensions, type StyleProp, View, type ViewStyle } from 'react-native';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { device } from '@/platform/device';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import CategoryVerticalComponent, { getContainerHeight } from './CategoryVerticalComponent';

interface WallProps {
  categories: readonly BusinessCategory[];
  /**
   * Compared by id, so a separately loaded copy of the same category still marks its tile.
   */
  selectedCategory?: BusinessCategory | null;
  onPressCategory?: (category: BusinessCategory) => void;
  style?: StyleProp<ViewStyle>;
}

const TILE = 240;

/** Two tiles with their margins fill the row of a phone; a tablet holds as many as it has room for. */
export function getGridSize(isTablet: boolean, screenWidth: number) {
  // On a tablet 1024 wide, 1024 / 240 gives 4 columns of 1024 / 4 - 24 = 232. At least one column
  // is kept, or a window under 240 would divide by zero. A phone 390 wide gets 163 a tile: two of
  // them with margins of 8 and the padding of 16 make 390.
  const columns = Math.max(1, Math.trunc(screenWidth / TILE));
  return { screenWidth, width: isTablet ? screenWidth / columns - 24 : screenWidth / 2 - 32 };
}

/** The wall on which people find what they do, each trade with its drawing and colour. */
class CategoryWallComponent extends BaseComponent<WallProps, ReturnType<typeof getGridSize>> {
  override state = this.measure();
  private subscription?: { remove(): void };

  private measure() {
    return getGridSize(device.profile().tablet, Dimensions.get('window').width);
  }

  override componentDidMount() {
    // Turning the device or resizing the window changes the width, and the tiles would otherwise
    // keep their old one.
    this.subscription = Dimensions.addEventListener('change', () => this.setState(this.measure()));
  }

  override componentWillUnmount() {
    // Without this the listener would outlive the wall and go on setting the state of an unmounted
    // component.
    this.subscription?.remove();
  }

  getSize() {
    return Math.ceil(this.props.categories.length / 2) * getContainerHeight();
  }

  override render() {
    const { categories, selectedCategory, onPressCategory, style } = this.props;
    // Both come from one measurement, so the row and its tiles cannot disagree while the window
    // changes.
    const { screenWidth, width } = this.state;
    return (
      <View style={[{ width: '100%' }, style]}>
        <View style={{ width: screenWidth, flexDirection: 'row', flexWrap: 'wrap', padding: 16 }}>
          {categories.map(category => (
            <CategoryVerticalComponent
              key={category.id}
              category={category}
              selected={!!selectedCategory && category.id === selectedCategory.id}
              onPress={onPressCategory}
              width={width}
              style={{ margin: 8 }}
              testID={`business-category-${category.id}`}
            />
          ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(CategoryWallComponent);
