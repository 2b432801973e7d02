import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import type { Item } from '@/models/catalog/Item';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';

interface ItemPictureProps {
  item: Item;
  /**
   * Applied after the container's own style, so a borderRadius given here wins over the 6.
   */
  style?: StyleProp<ViewStyle>;
}

/**
 * The ground stops at 90: in a place 200 wide, the remaining 110 show only the faint tint.
 */
const styles = (colors: Palette) => ({
  container: { alignItems: 'center', justifyContent: 'center', borderRadius: 6, overflow: 'hidden' },
  /** Fills a wide place, whose middle holds the initials. */
  tint: { ...theme(colors).absolute_fill, opacity: 0.16 },
  ground: { width: '100%', maxWidth: 90, height: '100%', alignItems: 'center', justifyContent: 'center' },
  initials_text: { fontFamily: FontFamily.bold, fontSize: 19, color: colors.textOnDark },
});

/** The item's picture; without one, its initials in the colour of its category. */
class ItemPicture extends BasePureComponent<ItemPictureProps> {
  override render() {
    const { item, style } = this.props;
    // An item without a category, or whose category gives no colour, gets the muted icon colour.
    const color = item.itemCategory?.getColor() ?? this.colors.iconMuted;
    return (
      <View style={[this.styles.container, style]}>
        <RemoteImage address={resourceAddress(item.getImage(), ResourceResizeType.SMALL)}>
          <View style={[this.styles.tint, { backgroundColor: color }]} />
          <View style={[this.styles.ground, { backgroundColor: color }]}>
            <Text style={this.styles.initials_text} aria-hidden>
              {getInitialsFromName(item.getName()).toUpperCase()}
            </Text>
          </View>
        </RemoteImage>
      </View>
    );
  }
}

/**
 * Use the wrapped component rather than the class: the styles that render reads are handed over
 * here.
 */
export default withAppearance(ItemPicture, styles);
