/*
 * Lays categories out as a wrapping grid of tiles, each with a tinted sign holding its picture
 * and, next to it, its name. A tap gives the whole category back to the owner, which decides what
 * to look for.
 */
import { Text, View } from 'react-native';
import { tradeTint } from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';
import { cardGround } from './cards.styles';

interface TradeGridProps {
  categories: readonly BusinessCategory[];
  onPress: (category: BusinessCategory) => void;
}

/**
 * Tiles start from 150 wide and grow to fill their row. On a width of 400 the padding leaves 352:
 * two tiles and a gap need 312, three would need 474, so two fit and each grows to 170. A tile
 * alone in the last row takes all 352. The sign's padding leaves the picture 38 by 38.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, padding: 24 },
  tile: {
    ...cardGround(colors),
    flexGrow: 1,
    flexBasis: 150,
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingRight: 8,
  },
  sign: { width: 50, height: 62, paddingHorizontal: 6, paddingVertical: 12 },
  picture: { flex: 1 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
});

/** What shops around do, to look for those of one kind. */
class TradeGrid extends BasePureComponent<TradeGridProps> {
  /**
   * The sign's background depends on the category's colour as well as on the palette, so it is set
   * per tile and not in the shared styles. The contain mode shows the picture whole, without
   * cropping.
   */
  override render() {
    const { categories, onPress } = this.props;
    return (
      <View style={this.styles.container}>
        {categories.map(one => (
          <Touchable
            key={one.id}
            style={this.styles.tile}
            onPress={() => onPress(one)}
            testID={`home-customer-category-${one.id}`}
          >
            <View style={[this.styles.sign, { backgroundColor: tradeTint(this.colors, one.getColor()) }]}>
              <View style={this.styles.picture}>
                <RemoteImage address={resourceAddress(one.getImage(), ResourceResizeType.SMALL)} resizeMode="contain" />
              </View>
            </View>
            <Text style={this.styles.name} numberOfLines={2}>
              {one.getName()}
            </Text>
          </Touchable>
        ))}
      </View>
    );
  }
}

export default withAppearance(TradeGrid, styles);
